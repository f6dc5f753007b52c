using painter.world;

namespace painter.ui;

/// <summary>Pictures of the title screen. Coordinates count from the corner of a view of 240 x 400, or of the area around it that is 560 wide; the sheets reach
/// to the edges of the widest window.</summary>
public static class Title
{
    public const int W = 1280;
    const int Left = (W - 240) / 2, From = Left - 160;                   // left edges on the wide sheets: the view's, and that of the 560 dots around it

    /// <summary>Height of a rolling line of hills at x.</summary>
    static double Roll(double x, double high, double length, int seed) =>
        high * (.5 * Math.Sin(x / length + seed) + .3 * Math.Sin(x / length * 2.3 + seed * 2) + .2 * Math.Sin(x / length * .45 + seed * 3));

    /// <summary>Meadow with a few bright patches, flat and calm.</summary>
    static Ink Meadow(int x, int y, int d) => Hue.Turf[d < 2 ? 5 : Noise.Soft(x / 9.0, y / 3.0, 4000, 4) > .8 ? 4 : 3];

    /// <summary>Sky, far hills and the town on its meadow: 1280 x 560, drawn from the bottom centre.</summary>
    public static Canvas Landscape()
    {
        const int top = 160;                                             // the view's upper edge on the sheet
        Ink[] sky = [Hue.Sea[3], Hue.Sea[4], Hue.Foam[1], Hue.Foam[2], Hue.Foam[3], Hue.Foam[4]];
        var art = new Canvas(W, 560).Fill((x, y) => sky[Math.Clamp((int)((y - top + 30) / 48.0 + (Noise.Dither(x, y) - .5) * .4), 0, 5)]);
        void Hills(double at, double high, double length, int seed, Func<int, int, int, Ink> paint)
        {
            for (int x = 0; x < W; x++)
                for (int y = top + (int)(at - Roll(x - From, high, length, seed)), d = 0; y < art.H; y++, d++) art[x, y] = paint(x - From, y, d);
        }
        Hills(176, 34, 26, 2, (x, y, d) => Hue.Cloud[d < 1 ? 4 : 3]);   // far ridges, pale with distance
        Hills(194, 22, 34, 5, (x, y, d) => Hue.Snow[d < 1 ? 3 : 2]);
        Hills(206, 10, 50, 8, (x, y, d) => Hue.Leaf[d < 2 ? 4 : 3]);
        for (int x = -20 - 17 * 22; x < W - From + 20; x += 17)         // wood behind the town
        {
            var tree = Noise.At(x, 1, 3) > .45 ? Nature.Pine(Hue.Pine, x) : Nature.Tree(Noise.At(x, 2, 3) > .5 ? Hue.Leaf : Hue.Grass, x);
            art.Draw(tree.Art, From + x, top + 221 + (int)(Noise.At(x, 3, 3) * 7) - tree.Art.H);
        }
        Hills(218, 5, 60, 3, Meadow);
        void Stand(Sprite s, int x, int foot) => art.Draw(s.Art, Left + x, top + foot - s.Art.H);
        Stand(Buildings.Tower().Draw(), -10, 243);
        Stand(Buildings.Warehouse().Draw(1), 148, 249);
        Stand(Nature.Tree(Hue.Leaf, 5), 121, 240);
        Stand(Buildings.TownHall().Draw(), 14, 262);
        Stand(Nature.Tree(Hue.Pink, 4), 205, 263);
        Stand(Nature.Bush(Hue.Leaf, 2, Hue.Red), 156, 263);
        Stand(Nature.Bush(Hue.Leaf, 4), -8, 262);
        foreach (int x in (int[])[-506, -462, -401, -343, -297, -258, -201, -150, -96, -40, 262, 318, 370, 421, 483, 529, 574, 638, 690, 741])
            Stand(Nature.Tree(x % 4 == 0 ? Hue.Grass : Hue.Leaf, x), x, 250 + x % 7);
        return art;
    }

    /// <summary>The hill in front, 1280 x 140, with a path and sheep; people walk before it.</summary>
    public static Canvas Hill()
    {
        var art = new Canvas(W, 140);
        double Path(int y) => Left + 120 + 24 * Math.Sin(y / 24.0 + 2) - y * .1;
        for (int x = 0; x < W; x++)
        {
            int top = (int)(44 - Roll(x - From, 14, 70, 1) + Math.Min(Math.Abs(x - W / 2), 280) * .04);
            for (int y = top, d = 0; y < 140; y++, d++)
            {
                double side = Math.Abs(x - Path(y)) - 5 - d * .16;
                art[x, y] = d == 0 ? Hue.Turf[1] : side < -1 ? Hue.Sand[Noise.Soft(x / 4.0, y / 2.0, 4000, 5) > .74 ? 4 : 3] : side < 0 ? Hue.Sand[2]
                    : Meadow(x - From, y, d);
            }
        }
        foreach (var (x, y, flip) in ((int, int,
            bool)[])[(-330, 74, true), (-204, 60, false), (34, 66, false), (60, 78, true), (196, 62, true), (418, 80, false), (446, 70, true),
            (620, 64, false)]) art.Draw(Sheep, Left + x, y, flip);
        for (int i = 0; i < 137; i++)
        {
            // The first flowers grow around the town, the others on both sides.
            int x = i < 60 ? From + (int)(Noise.At(i, 1, 6) * 560) : (int)(Noise.At(i, 1, 6) * (W - 564)) is var side && side < From ? side + 1 : side + 562,
                y = 60 + (int)(Noise.At(i, 2, 6) * 76);
            if (art[x, y].Ramp != Hue.Turf || Math.Abs(x - Path(y)) < 22) continue;
            var ink = (i % 3 == 0 ? Hue.Yellow : i % 3 == 1 ? Hue.Pink : Hue.Cloud)[4];
            art[x, y - 1] = art[x - 1, y] = art[x + 1, y] = art[x, y + 1] = ink;
            art[x, y] = Hue.Yellow[3];
        }
        return art;
    }

    static readonly Canvas Sheep = PixelMap.Read(Signs.Key, """
        ......wwwwww..
        ..kkwwwwwwwww.
        .kkkkwwwwwwwww
        .kWkkwwwwwwwwN
        .kkkkwwwwwwwNN
        ..kk.wwwwwwNN.
        ......NNNNNN..
        ......kk..kk..
        ......kk..kk..
        """).Cut(-1, -1, 16, 11).Outline(Hue.Ink[1]);

    /// <summary>The three drifting clouds.</summary>
    public static Canvas Cloud(int no)
    {
        Ball[] balls = no switch
        {
            0 => [new(70, 26, 17, .9), new(46, 30, 15, .9), new(92, 34, 13, .85), new(28, 38, 11, .8), new(60, 38, 18, .62), new(82, 41, 13, .6)],
            1 => [new(52, 24, 14, .9), new(34, 30, 11, .85), new(70, 32, 10, .8), new(50, 36, 16, .55)],
            _ => [new(40, 28, 11, .9), new(56, 33, 8, .8), new(26, 34, 7, .8), new(42, 36, 12, .5)],
        };
        return Forms.Puffs(130, 52, Hue.Cloud, balls).Outline(Hue.Cloud[3]).Trim();
    }

    /// <summary>Fence and leaves at the lower right corner.</summary>
    public static Canvas Fence()
    {
        var art = new Canvas(150, 70);
        for (int i = 0; i < 6; i++)
            art.Rect(30 + i * 21, 20 + i, 5, 44, Hue.Wood[3]).Rect(30 + i * 21, 20 + i, 2, 44, Hue.Wood[4]).Rect(30 + i * 21, 19 + i, 5, 2, Hue.Wood[5]);
        foreach (int y in (int[])[28, 42]) for (int x = 22; x < 150; x++) art.Rect(x, y + x / 21, 1, 5, Hue.Wood[2]).Rect(x, y + x / 21, 1, 2, Hue.Wood[4]);
        art.Outline();
        art.Draw(Nature.Bush(Hue.Leaf, 3, Hue.Pink).Art, 12, 44).Draw(Nature.Bush(Hue.Leaf, 6, Hue.Yellow).Art, 62, 46)
            .Draw(Nature.Bush(Hue.Leaf, 8, Hue.Pink).Art, 114, 44);
        return art;
    }

    /// <summary>Button of the title: a large label holder, 140 x 36.</summary>
    public static Canvas Button()
    {
        var seal = Windows.Seal();
        return Buttons.Label(140, 36, Hue.Straw).Draw(seal, 9, 7).Draw(seal, 110, 7);
    }
}
