/*
 * Builds the showpieces of one cell from stacked boxes, rounds and lofts, in units of which a cell
 * has 24 each way. Each public method starts from Yard, with grass, or from Lit, without, adds its
 * parts in code and returns the model; they share no changing state. Curved bodies are made of
 * slices whose end radius is the next one's start. Thin things such as letters and moths are boxes
 * with see-through faces that carry a picture. Where a model's Shadows flag is switched, the order
 * of the calls matters: it's meant for the parts that are added after it.
 */
namespace painter.world;

/// <summary>What only the highest ranks have. People come from the next town to look at it.</summary>
static class Wonders
{
    /// <summary>
    /// The see-through ink. A face skinned with it shows only the picture that is laid on it.
    /// </summary>
    static readonly Ink None = default;

    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    static Model Yard() => new(1, 1) { Ground = Hue.Turf };

    /// <summary>For what stays bright at night: it has no shadow on the grass, as that would be bright, too.</summary>
    static Model Lit() => new(1, 1);

    /// <summary>A piece of the fog that stayed. It's on a lead, and waters what is below it.</summary>
    public static Model PetCloud()
    {
        // The bed ends at y 2, where the stems start. Halving s and t before the noise gives clods
        // of 2 × 2.
        var m = Yard().Round(12, 0, 12, 10, 2, 9.4, Skins.Stones(Hue.Cream, 5, 2), (s, t) => Hue.Earth[Noise.At(s / 2, t / 2, 3) > .7 ? 3 : 2], corners: 12);
        // Counts the flowers, so that six of them go twice through the three colours.
        int at = 0;
        foreach (var (x, z) in ((double, double)[])[(6, 16), (12, 18.6), (18, 15), (17, 7), (8, 8), (12.4, 12)])
            m.Round(x, 2, z, .7, 4, .7, Flat(Hue.Leaf), corners: 5)
                .Round(x, 6, z, 1.2, 2.6, 1.9, Flat(((Ramp[])[Hue.Pink, Hue.Yellow, Hue.Purple])[at++ % 3], 4), corners: 7);
        // The drops hang in the air between bed and cloud and shouldn't darken the flowers. The
        // flag has to be on again before the cloud is added, as that does cast its shadow.
        m.Shadows = false;
        foreach (var (x, z, y) in ((double, double, double)[])[(6, 15, 12), (11, 18, 17), (18, 13, 14), (8, 10, 19), (17, 17, 18)])
            m.Box(x, y, z, 1, 3, 1, Flat(Hue.Foam, 3));
        m.Shadows = true;
        Skin fluff = Flat(Hue.Cloud, 4);
        // Each puff is three rounds that make a ball: it widens from .7 r to r, narrows to .92 r,
        // then closes to .4 r. Every y is the sum of the heights below it, so a puff is 1.25 r
        // high: the large one with r 7.4 goes from 24 to 33.25.
        foreach (var (x, y, z, r) in ((double, double, double, double)[])[(5.6, 26, 14, 4.8), (18, 25, 10, 5), (12, 24, 12, 7.4), (9, 30, 9, 4.6),
            (14, 31, 12, 5)])
            m.Round(x, y, z, r * .7, r * .4, r, fluff, corners: 14)
                .Round(x, y + r * .4, z, r, r * .4, r * .92, fluff, Flat(Hue.Cloud, 5), corners: 14)
                .Round(x, y + r * .8, z, r * .92, r * .45, r * .4, Flat(Hue.Cloud, 5), Flat(Hue.Cloud, 5), corners: 14);
        // The lead is a thin slanting loft. It starts at 8, within the peg that ends at 9, and
        // ends at 27, within the puff that starts at 26, so both ends are hidden.
        m.Round(2.6, 0, 20.4, 1.2, 9, 1, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 6).Loft(new(2.2, 20, .8, .8), 8, new(7, 15, .8, .8), 27, Flat(Hue.Red, 4));
        return m;
    }

    /// <summary>The moon came by to see who is awake, and took a seat.</summary>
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
        // The sickle is one disc less another: wide is the radius of the moon, hollow that of the
        // bite.
        const double wide = 12, hollow = 9.6;
        // The moon is built of 24 slices, each one unit high, from the bench's top at 7 upwards.
        // The count is twice the radius, and must stay so for a full disc.
        for (int row = 0; row < 24; row++)
        {
            // Measured at the middle of the slice, up runs from -11.5 to 11.5 and never reaches
            // 12, so the root is always of a positive number. The disc's centre is at x 13.
            double up = row + .5 - wide, half = Math.Sqrt(wide * wide - up * up), left = 13 - half, right = 13 + half;
            // The bite is centred at x 19.4, one unit above the moon's centre. Only slices that it
            // reaches are cut: for row 12, up is .5, the right edge comes to 19.4 - 9.59 = 9.81
            // and the left one is 1.01, so 8.8 units remain.
            if (Math.Abs(up - 1) < hollow) right = Math.Min(right, 19.4 - Math.Sqrt(hollow * hollow - (up - 1) * (up - 1)));
            if (right - left < 1) continue;
            // A slice shows just one row of the face, so the picture is moved against it. The 4 -
            // left cancels the slice's own start and keeps the face at x 4, and 10 - row spreads
            // its six rows over slices 10 to 15.
            m.Box(left, 7 + row, 10.6, right - left, 1, 4, light.With(face, (int)Math.Round(4 - left), 10 - row), light,
                right: Flat(Hue.Yellow, 4), back: light);
        }
        // a star on a thread beside the moon, which would look lonely alone
        m.Box(19.6, 20, 12.2, .8, 8, .8, Flat(Hue.Cloud, 4)).Round(20, 15.4, 12.6, .5, 2.2, 2.4, Flat(Hue.Foam, 4), corners: 5)
            .Round(20, 17.6, 12.6, 2.4, 2.4, .5, Flat(Hue.Foam, 5), corners: 5);
        return m;
    }

    /// <summary>A wedding cake. Somebody has already eaten some of it.</summary>
    public static Model TooMuchCake()
    {
        // On a side, t grows upwards, so the icing is the part above a line that hangs lower in
        // some columns. The pattern repeats every five: with high 9 the line is at 6.6, at 4.6 for
        // columns 1 and 2, and at 5.6 for 3. The value must equal the tier's height, or the icing
        // slips off the upper edge.
        static Skin Iced(Ramp dough, Ramp ice, double high) => (s, t) => t > high - 2.4 - (Noise.Wrap(s, 5) is 1 or 2 ? 2 : Noise.Wrap(s, 5) == 3 ? 1 : 0)
            ? ice[5] : dough[Noise.Wrap(s, 5) == 4 ? 3 : 4];
        // The layers of the cut: a red one at t 2 and a cream one at 5, with dough around them.
        Skin inside = (_, t) => t switch { 0 or 1 => Hue.Straw[4], 2 => Hue.Red[3], 3 or 4 => Hue.Straw[4], 5 => Hue.Cream[5], _ => Hue.Straw[4] };
        // The tiers stand on each other: 1.4 + 9 = 10.4, + 8 = 18.4, + 7 = 25.4. Clip slices along
        // a slanting plane and paints the cut with the layers; it comes before the upper tiers are
        // added, so they stay whole.
        var m = Yard().Round(12, 0, 12, 11, 1.4, 11, Flat(Hue.Cloud, 3), Flat(Hue.Cloud, 4), corners: 16)
            .Round(12, 1.4, 11, 9.6, 9, 9.6, Iced(Hue.Pink, Hue.Cloud, 9), Flat(Hue.Cloud, 5), corners: 16).Clip(new(.5, 0, 1), new(12, 0, 17.4), inside)
            .Round(11.6, 10.4, 10.4, 6.6, 8, 6.6, Iced(Hue.Straw, Hue.Pink, 8), Flat(Hue.Pink, 5), corners: 14)
            .Round(11.6, 18.4, 10.4, 4, 7, 4, Iced(Hue.Pink, Hue.Cloud, 7), Flat(Hue.Cloud, 5), corners: 12);
        for (int i = 0; i < 8; i++)
        {
            // The half step puts a pair of cherries beside the front instead of one right in the
            // middle. At 5.4 from the centre and 1 wide to each side, they fit on the ledge
            // between the top tier's radius 4 and the middle one's 6.6.
            double a = (i + .5) * Math.Tau / 8;
            m.Round(11.6 + 5.4 * Math.Sin(a), 18.4, 10.4 + 5.4 * Math.Cos(a), 1, 1.6, .8, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 6);
        }
        // Starts at 25.2, slightly sunk into the cake's top at 25.4, so no gap can show.
        return m.Round(11.6, 25.2, 10.4, 1.8, 1.6, 3, Flat(Hue.Red), corners: 10)
            .Round(11.6, 26.8, 10.4, 3, 1.8, 2.6, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 10)
            .Round(11.6, 28.6, 10.4, 2.6, 1.2, 1.2, Flat(Hue.Red, 4), Flat(Hue.Red, 5), corners: 10)
            .Loft(new(11.2, 10, .9, .9), 29.6, new(13, 9.4, .9, .9), 33, Flat(Hue.Leaf));
    }

    /// <summary>Two socks play on this stage, and two seats in the first row are always taken.</summary>
    public static Model SockTheatre()
    {
        // At 20 × 21 it covers the front of the box below exactly. The upper six rows have dots
        // beside the gable, which stay open; the lower 15 are solid.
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
        // The front is a thin board with see-through faces, so the gable's outline comes from the
        // picture alone. Its right edge is yellow only up to 15, where the solid rows end. The
        // back uses a recoloured copy, which leaves the front picture's colours as they are.
        var m = Lit().Box(1.4, 0, 3, 21, 4, 18, Skins.Boards(Hue.Wood, 4), Skins.Planks(Hue.Wood, 3))
            .Loft(new(3, 4, 18, 8), 4, new(3, 4, 18, 8), 15, Skins.Boards(Hue.Purple, 4))
            .Loft(new(2, 3, 20, 10), 15, new(3, 10, 18, 2), 18, Skins.Tiles(Hue.Teal, 5, 3))
            .Box(2, 4, 12, 20, 21, 1.6, Skins.Plain(None).With(stage, 0, 0), Skins.Plain(None), right: Flat(Hue.Yellow).Above(15, Skins.Plain(None)),
                back: Skins.Plain(None).With(stage.Copy().Map(_ => Hue.Purple[2]), 0, 0));
        for (int i = 0; i < 4; i++) m.Round(4.4 + i * 5, 4, 19.4, 1.2, 2, 1, Flat(Hue.Yellow, 5), Flat(Hue.Yellow, 5), corners: 6);
        return m;
    }

    /// <summary>A mirror ball over a dance floor, with moths around it.</summary>
    public static Model MothBall()
    {
        Ramp[] lights = [Hue.Pink, Hue.Yellow, Hue.Foam, Hue.Purple];
        // Dark lines every five units divide the floor into tiles. A step in s moves one colour on
        // and a step in t three, so tiles that share a side always differ: s 7, t 12 gives (1 + 2
        // * 3) % 4 = 3, purple.
        Skin floor = (s, t) => s % 5 == 0 || t % 5 == 0 ? Hue.Purple[1] : lights[(s / 5 + t / 5 * 3) % 4][3];
        var m = Lit().Box(1, 0, 1, 22, 2, 22, Flat(Hue.Purple, 2), floor);
        // Stays off for the rest, so that frame, ball and moths don't darken the bright floor.
        m.Shadows = false;
        foreach (double x in (double[])[1.4, 21]) m.Box(x, 2, 11.2, 1.6, 40, 1.6, Flat(Hue.Yellow), Flat(Hue.Yellow, 4));
        m.Box(1.4, 42, 11.2, 21.2, 1.6, 1.6, Flat(Hue.Yellow), Flat(Hue.Yellow, 4)).Box(11.5, 38, 11.5, .9, 4, .9, Flat(Hue.Yellow, 4));
        const double r = 8.2;
        const int rings = 6;
        for (int i = 0; i < rings; i++)
        {
            // The skin below needs its own copy: the loop's i is shared by all lambdas and changes
            // after each round.
            int ring = i;
            // The ball is cut by angle, 30 degrees a ring, from the lowest point to the highest.
            // Sines give the heights and cosines the radii: ring 3 goes from 0 to 30 degrees, so
            // it starts at y 30 with radius 8.2, is 4.1 high and ends with 7.1.
            double low = i * Math.PI / rings - Math.PI / 2, high = low + Math.PI / rings;
            // Every other ring is shifted by two, like bricks. The sum is made before the shift >>
            // 2, and as 60 is a multiple of 4, the colour changes just where the dark joints are.
            Skin glass = (s, t) => Noise.Wrap(s + ring % 2 * 2, 4) == 0 || t == 0 ? Hue.Foam[2]
                : Noise.At(s + ring % 2 * 2 + 60 >> 2, ring, 5) switch { > .84 => Hue.Pink[4], > .68 => Hue.Yellow[4], _ => Hue.Foam[4] };
            m.Round(12, 30 + r * Math.Sin(low), 12, r * Math.Cos(low), r * (Math.Sin(high) - Math.Sin(low)), r * Math.Cos(high), glass, corners: 16);
        }
        var wings = PixelMap.Read("w:cream5 k:wood2", """
            ww...ww
            wwwkwww
            .wwkww.
            .ww.ww.
            """);
        Skin clear = Skins.Plain(None);
        // These moths face the front: the box is as large as the picture, 7 × 4, and hardly has
        // any depth.
        foreach (var (x, y, z) in ((double, double, double)[])[(15.6, 32, 21.6), (1, 19, 21.6), (14, 21, 2)])
            m.Box(x, y, z, 7, 4, .6, clear.With(wings, 0, 0), clear);
        // The same moths turned by a quarter: the 7 is now the depth, so the picture goes on the
        // right face.
        foreach (var (x, y, z) in ((double, double, double)[])[(21.6, 16, 3), (2, 34, 3)]) m.Box(x, y, z, .6, 4, 7, clear, clear, clear.With(wings, 0, 0));
        return m;
    }

    /// <summary>Somebody forgot a letter box behind the hill. It took root.</summary>
    public static Model LetterTree()
    {
        var mail = PixelMap.Read("c:cloud5 s:cloud2 r:red3", """
            ccccccc
            cscccsc
            ccsrscc
            ccccccc
            ccccccc
            """);
        var slot = PixelMap.Read("k:ink1 y:yellow4 c:cream5", """
            yyyyy
            kkkkk
            .....
            ccccc
            ccccc
            ccccc
            """);
        // Shifting by one makes leaves of 2 × 2. The seed varies the pattern, so each layer of the
        // crown gets another one than the layer below it.
        Skin Crown(int seed) => (s, t) => Noise.At(s + 60 >> 1, t >> 1, seed) > .6 ? Hue.Leaf[4] : Hue.Leaf[3];
        var m = Yard();
        // Five roots, 72 degrees apart, start 8 units from the trunk's middle and meet in it at y
        // 5. The 11 is a corner: with a width of 2, the centre is 12.
        for (int i = 0; i < 5; i++)
            m.Loft(new(11 + 8 * Math.Sin(i * Math.Tau / 5), 11 + 8 * Math.Cos(i * Math.Tau / 5), 2, 2), 0, new(11, 11, 2, 2), 5, Flat(Hue.Wood, 2));
        // The picture is 5 wide and starts at -3, so it lies across s = 0 on the round side.
        m.Round(12, 1, 12, 4.6, 2, 4.6, Flat(Hue.Ink, 2), corners: 14)
            .Round(12, 3, 12, 4.2, 14, 4.2, Flat(Hue.Red).With(slot, -3, 5), corners: 14).Round(12, 17, 12, 5, 1.6, 5, Flat(Hue.Red, 4), corners: 14);
        // Four balls of three rounds each, every round starting at the height and radius where the
        // one below ends; each is 1.2 r or a little more in height.
        foreach (var (x, y, z, r, seed) in ((double, double, double, double, int)[])[(12, 19, 12, 9.4, 3), (7, 24, 15.4, 5.6, 4),
            (17, 24, 9, 5.6, 5), (12, 28, 11, 6.6, 6)])
            m.Round(x, y, z, r * .7, r * .35, r, Crown(seed), corners: 12).Round(x, y + r * .35, z, r, r * .4, r * .95, Crown(seed + 1), corners: 12)
                .Round(x, y + r * .75, z, r * .95, r * .5, r * .4, Crown(seed + 2), corners: 12);
        Skin clear = Skins.Plain(None), letter = clear.With(mail, 0, 0);
        // These letters face the front, with a 7 × 5 face that fits the picture.
        foreach (var (x, y, z) in ((double, double, double)[])[(5, 22, 20.4), (13, 26, 19.6), (7, 31, 16.6), (12, 21, 3), (4, 27, 3.4), (9, 33, 5)])
            m.Box(x, y, z, 7, 5, .8, letter, Flat(Hue.Cloud, 5), clear);
        // These face right, so width and depth change places and the picture moves to the third
        // skin.
        foreach (var (x, y, z) in ((double, double, double)[])[(20.4, 22, 11), (20.6, 27, 4), (17, 32, 8), (3, 22, 5), (2.4, 27, 11), (6, 32, 8)])
            m.Box(x, y, z, .8, 5, 7, clear, Flat(Hue.Cloud, 5), letter);
        return m;
    }
}
