namespace painter.world;

/// <summary>What only the highest ranks have. People come from the next town to look at it.</summary>
static class Wonders
{
    static readonly Ink None = default;

    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    static Model Yard() => new(1, 1) { Ground = Hue.Turf };

    /// <summary>It stays bright at night, so it has no shadow on the grass.</summary>
    static Model Lit() => new(1, 1);

    /// <summary>A piece of the fog that stayed. It's on a lead, and waters what is below it.</summary>
    public static Model PetCloud()
    {
        var m = Yard().Round(12, 0, 12, 10, 2, 9.4, Skins.Stones(Hue.Cream, 5, 2), (s, t) => Hue.Earth[Noise.At(s / 2, t / 2, 3) > .7 ? 3 : 2], corners: 12);
        int at = 0;
        foreach (var (x, z) in ((double, double)[])[(6, 16), (12, 18.6), (18, 15), (17, 7), (8, 8), (12.4, 12)])
            m.Round(x, 2, z, .7, 4, .7, Flat(Hue.Leaf), corners: 5)
                .Round(x, 6, z, 1.2, 2.6, 1.9, Flat(((Ramp[])[Hue.Pink, Hue.Yellow, Hue.Purple])[at++ % 3], 4), corners: 7);
        m.Shadows = false;
        foreach (var (x, z, y) in ((double, double, double)[])[(6, 15, 12), (11, 18, 17), (18, 13, 14), (8, 10, 19), (17, 17, 18)])
            m.Box(x, y, z, 1, 3, 1, Flat(Hue.Foam, 3));
        m.Shadows = true;
        Skin fluff = Flat(Hue.Cloud, 4);
        foreach (var (x, y, z, r) in ((double, double, double, double)[])[(5.6, 26, 14, 4.8), (18, 25, 10, 5), (12, 24, 12, 7.4), (9, 30, 9, 4.6),
            (14, 31, 12, 5)])
            m.Round(x, y, z, r * .7, r * .4, r, fluff, corners: 14)
                .Round(x, y + r * .4, z, r, r * .4, r * .92, fluff, Flat(Hue.Cloud, 5), corners: 14)
                .Round(x, y + r * .8, z, r * .92, r * .45, r * .4, Flat(Hue.Cloud, 5), Flat(Hue.Cloud, 5), corners: 14);
        m.Round(2.6, 0, 20.4, 1.2, 9, 1, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 6).Loft(new(2.2, 20, .8, .8), 8, new(7, 15, .8, .8), 27, Flat(Hue.Red, 4));
        return m;
    }

    /// <summary>It came by to see who is awake, and took a seat.</summary>
    public static Model SittingMoon()
    {
        var m = Lit().Box(4, 0, 8, 2, 5, 2, Flat(Hue.Blue, 2)).Box(18, 0, 8, 2, 5, 2, Flat(Hue.Blue, 2)).Box(4, 0, 15, 2, 5, 2, Flat(Hue.Blue, 2))
            .Box(18, 0, 15, 2, 5, 2, Flat(Hue.Blue, 2)).Box(2, 5, 7, 20, 2, 11, Flat(Hue.Blue), Skins.Boards(Hue.Blue, 5));
        var face = PixelMap.Read("k:wood1 p:orange4 m:red2", """
            kk...
            ..k..
            .....
            pp...
            pp..m
            ...m.
            """);
        Skin light = Flat(Hue.Yellow, 5);
        const double wide = 12, hollow = 9.6;
        for (int row = 0; row < 24; row++)
        {
            double up = row + .5 - wide, half = Math.Sqrt(wide * wide - up * up), left = 13 - half, right = 13 + half;
            if (Math.Abs(up - 1) < hollow) right = Math.Min(right, 19.4 - Math.Sqrt(hollow * hollow - (up - 1) * (up - 1)));
            if (right - left < 1) continue;
            m.Box(left, 7 + row, 10.6, right - left, 1, 4, light.With(face, (int)Math.Round(4 - left), 10 - row), light,
                right: Flat(Hue.Yellow, 4), back: light);
        }
        // a star on a thread, so that it has company
        m.Box(19.6, 20, 12.2, .8, 8, .8, Flat(Hue.Cloud, 4)).Round(20, 15.4, 12.6, .5, 2.2, 2.4, Flat(Hue.Foam, 4), corners: 5)
            .Round(20, 17.6, 12.6, 2.4, 2.4, .5, Flat(Hue.Foam, 5), corners: 5);
        return m;
    }

    /// <summary>It was meant for a wedding. Somebody has begun.</summary>
    public static Model TooMuchCake()
    {
        static Skin Iced(Ramp dough, Ramp ice, double high) => (s, t) => t > high - 2.4 - (Noise.Wrap(s, 5) is 1 or 2 ? 2 : Noise.Wrap(s, 5) == 3 ? 1 : 0)
            ? ice[5] : dough[Noise.Wrap(s, 5) == 4 ? 3 : 4];
        Skin inside = (_, t) => t switch { 0 or 1 => Hue.Straw[4], 2 => Hue.Red[3], 3 or 4 => Hue.Straw[4], 5 => Hue.Cream[5], _ => Hue.Straw[4] };
        var m = Yard().Round(12, 0, 12, 11, 1.4, 11, Flat(Hue.Cloud, 3), Flat(Hue.Cloud, 4), corners: 16)
            .Round(12, 1.4, 11, 9.6, 9, 9.6, Iced(Hue.Pink, Hue.Cloud, 9), Flat(Hue.Cloud, 5), corners: 16).Clip(new(.5, 0, 1), new(12, 0, 17.4), inside)
            .Round(11.6, 10.4, 10.4, 6.6, 8, 6.6, Iced(Hue.Straw, Hue.Pink, 8), Flat(Hue.Pink, 5), corners: 14)
            .Round(11.6, 18.4, 10.4, 4, 7, 4, Iced(Hue.Pink, Hue.Cloud, 7), Flat(Hue.Cloud, 5), corners: 12);
        for (int i = 0; i < 8; i++)
        {
            double a = (i + .5) * Math.Tau / 8;
            m.Round(11.6 + 5.4 * Math.Sin(a), 18.4, 10.4 + 5.4 * Math.Cos(a), 1, 1.6, .8, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 6);
        }
        return m.Round(11.6, 25.2, 10.4, 1.8, 1.6, 3, Flat(Hue.Red), corners: 10)
            .Round(11.6, 26.8, 10.4, 3, 1.8, 2.6, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 10)
            .Round(11.6, 28.6, 10.4, 2.6, 1.2, 1.2, Flat(Hue.Red, 4), Flat(Hue.Red, 5), corners: 10)
            .Loft(new(11.2, 10, .9, .9), 29.6, new(13, 9.4, .9, .9), 33, Flat(Hue.Leaf));
    }

    /// <summary>Two seats in the first row are always taken.</summary>
    public static Model SockTheatre()
    {
        var stage = PixelMap.Read("y:yellow4 Y:yellow3 r:red3 R:red4 d:red2 k:purple0 p:purple1 w:cloud5 s:red4 e:ink0 b:cream5", """
            .........yy.........
            .......yyddyy.......
            ......yyddddyy......
            ....yydddbbdddyy....
            ...yyddddbbddddyy...
            .yyddddddbbbbddddyy.
            yyyyyyyyyyyyyyyyyyyy
            yRrdRrdRrdRrdRrdRrdy
            yRrdRrdRrdRrdRrdRrdy
            yyRyyRyyRyyRyyRyyRyy
            yRrdppppppppppppRrdy
            yRrdppppppppppppRrdy
            yRrdpsssppppsssppRdy
            yRrppsessppssessppdy
            yRrppssppppppssppprY
            yRrppwwppppppwwppprY
            yRrppssppppppssppprY
            yRrppwwppppppwwppprY
            yRrppssppppppssppprY
            yRrppwwppppppwwppprY
            yRrkkkkkkkkkkkkkkkrY
            """);
        var m = Lit().Box(1.4, 0, 3, 21, 4, 18, Skins.Boards(Hue.Wood, 4), Skins.Planks(Hue.Wood, 3))
            .Loft(new(3, 4, 18, 8), 4, new(3, 4, 18, 8), 15, Skins.Boards(Hue.Purple, 4))
            .Loft(new(2, 3, 20, 10), 15, new(3, 10, 18, 2), 18, Skins.Tiles(Hue.Teal, 5, 3))
            .Box(2, 4, 12, 20, 21, 1.6, Skins.Plain(None).With(stage, 0, 0), Skins.Plain(None), right: Flat(Hue.Yellow).Above(15, Skins.Plain(None)),
                back: Skins.Plain(None).With(stage.Copy().Map(_ => Hue.Purple[2]), 0, 0));
        for (int i = 0; i < 4; i++) m.Round(4.4 + i * 5, 4, 19.4, 1.2, 2, 1, Flat(Hue.Yellow, 5), Flat(Hue.Yellow, 5), corners: 6);
        return m;
    }
}
