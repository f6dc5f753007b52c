/*
 * Builds small landmark models out of simple solids. Each public method takes a new one-tile lawn
 * from Yard, adds pieces and returns it; Round, Box and Loft change the model and hand it back, so
 * calls may be chained or their result ignored. Positions are x, height, z, and most pieces are
 * laid out around x 12, z 12. Round takes a lower radius, a height and an upper radius, and
 * stacked pieces start where the one below ends, so a changed height means moving everything above
 * it. Skins turn a surface cell (s, t) into a colour.
 */
namespace painter.world;

/// <summary>What a grown town builds because it can. Each is known by its outline.</summary>
static class Delights
{
    /// <summary>
    /// Goes under the pixel maps of the knight's shield and the mill's sails, and on the other
    /// faces of those boxes, so that the drawn cells alone give the outline.
    /// </summary>
    static readonly Ink None = default;

    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    /// <summary>
    /// Makes a new Model on every call, so a builder can add to it without touching another
    /// delight.
    /// </summary>
    static Model Yard() => new(1, 1) { Ground = Hue.Turf };

    /// <summary>
    /// Dividing by 2 gives patches of two by two cells one noise value. Integer division rounds
    /// toward zero, so s of -1, 0 and 1 share a patch. The arms are tried in order, so .9 has to
    /// stand before .55.
    /// </summary>
    static Skin Leaf(int seed) => (s, t) => Noise.At(s / 2, t / 2, seed) switch { > .9 => Hue.Red[4], > .55 => Hue.Leaf[4], _ => Hue.Leaf[3] };

    /// <summary>A cauldron with enough soup to feed everybody twice.</summary>
    public static Model SoupCauldron()
    {
        // From the ground up: a ring of stones, crossed logs, the fire, the pot and its steam.
        var m = Yard();
        // Nine stones stand 40 degrees apart. The step alternates between 3 and 4, but as nine is
        // odd, the last stone and the first are both 3.
        for (int i = 0; i < 9; i++)
            m.Round(12 + 8.6 * Math.Sin(i * Math.Tau / 9), 0, 12 + 8.6 * Math.Cos(i * Math.Tau / 9), 2.4, 2.6, 1.8, Flat(Hue.Stone, i % 2 + 3), corners: 6);
        // The flames end at height 6 and the pot starts at 5, so the tips lick around its base.
        m.Box(5, 1, 11, 14, 2, 2, Flat(Hue.Wood)).Box(11, 1, 5, 2, 2, 14, Flat(Hue.Wood))
            .Round(12, 2, 12, 6, 4, 2, Flat(Hue.Lava, 4), Flat(Hue.Lava, 5), corners: 7);
        // The pot widens from 5.6 to 9.2, and the rim then juts out to 10. The soup is the top
        // skin of that rim piece; its noise arms run from the highest limit down, or the red would
        // swallow the green.
        m.Round(12, 5, 12, 5.6, 4, 9, Flat(Hue.Ink, 2), corners: 14).Round(12, 9, 12, 9, 5, 9.2, Flat(Hue.Ink, 2), corners: 14)
            .Round(12, 14, 12, 10, 2, 10, Flat(Hue.Ink, 3), (s, t) => Noise.At(s / 2, t / 2, 6) switch
            {
                > .82 => Hue.Leaf[4],
                > .66 => Hue.Red[3],
                _ =>
                Hue.Orange[4]
            }, corners: 14);
        m.Round(3, 9, 12, 1.6, 3, 1.6, Flat(Hue.Yellow), corners: 6).Round(21, 9, 12, 1.6, 3, 1.6, Flat(Hue.Yellow), corners: 6);
        // The spoon starts at 15, one below the soup's surface at 16, so it looks dipped in.
        m.Loft(new(14, 10, 1.6, 1.6), 15, new(19, 7, 1.6, 1.6), 30, Flat(Hue.Wood, 4));
        // These tuples are ordered x, z, y: the last number is the height, so the puffs rise from
        // 20 over 26 to 31.
        foreach (var (x, z, y) in ((double, double, double)[])[(8, 12, 20), (11, 8, 26), (6, 9, 31)]) m.Round(x, y, z, 1.6, 2, 2.6, Flat(Hue.Cloud, 4),
            corners: 8)
            .Round(x, y + 2, z, 2.6, 2, 1, Flat(Hue.Cloud, 5), corners: 8);
        return m;
    }

    /// <summary>A cat with one riddle and a lot of time.</summary>
    public static Model RiddleCat()
    {
        // Dividing s by 3 and t by 2 stretches the noise into patches wider than they are high.
        Skin fur = (s, t) => Hue.Purple[Noise.At(s / 3, t / 2, 5) > .85 ? 3 : 2];
        // The question mark is only in the plinth's main side skin; the right face gets the same
        // stones without it. The head sits at z 13, in front of the body at 10, so the cat leans
        // forward. Its face is nine cells wide and placed at -4, which covers s from -4 to 4 and
        // centres it.
        return Yard().Box(3, 0, 3, 18, 8, 18, Skins.Stones(Hue.Sand, 9, 8)
            .With(PixelMap.Read("k:sand0", ".kkk.\nk..kk\n..kk.\n..k..\n.....\n..k.."), 6, 1), Flat(Hue.Sand, 4),
                right: Skins.Stones(Hue.Sand, 9, 8))
            .Round(12, 8, 10, 7, 5, 6.4, fur, corners: 12).Round(12, 13, 10.6, 6.4, 7, 3.6, fur, corners: 12)
            .Box(8, 8, 15, 3, 8, 3, fur, fur).Box(13, 8, 15, 3, 8, 3, fur, fur).Round(18.6, 8, 6, 1.6, 9, 1, fur, Flat(Hue.Purple, 3), corners: 6)
            .Round(12, 17.6, 12, 4.4, 1.4, 4.4, Flat(Hue.Yellow, 4), corners: 12)
            .Round(12, 19, 13, 4.8, 2, 6.4, fur, corners: 16).Round(12, 21, 13, 6.4, 4, 6.4, fur.With(PixelMap.Read("k:ink0 y:yellow4 p:pink4", """
                yyyk.yyyk
                yykk.yykk
                .yy...yy.
                ....p....
                """), -4, 0), corners: 16).Round(12, 25, 13, 6.4, 2, 4, fur, fur, corners: 16)
            .Round(7.6, 25, 13, 2.8, 6, .3, fur, corners: 5).Round(16.4, 25, 13, 2.8, 6, .3, fur, corners: 5);
    }

    /// <summary>A pole with ribbons for eight dancers.</summary>
    public static Model RibbonPole()
    {
        var m = Yard();
        // Must hold at least eight ramps, because the loop below uses its index for them.
        Ramp[] ribbons = [Hue.Red, Hue.Yellow, Hue.Blue, Hue.Pink, Hue.Teal, Hue.Orange, Hue.Purple, Hue.Cloud];
        for (int i = 0; i < 8; i++)
        {
            // The half step turns the ring by 22.5 degrees. For i = 0 the ribbon's foot is at
            // about x 15.7, z 20.9.
            double a = (i + .5) * Math.Tau / 8, x = 12 + 9.6 * Math.Sin(a), z = 12 + 9.6 * Math.Cos(a);
            // A Loft joins a rectangle at one height to another higher up. The rectangles start at
            // a corner, so half the width is taken off: 11.2 plus half of 1.6 is 12, the pole's
            // axis.
            m.Loft(new(x - 1, z - 1, 2, 2), 1, new(11.2 + Math.Sin(a) * 1.2, 11.2 + Math.Cos(a) * 1.2, 1.6, 1.6), 35, Flat(ribbons[i], 4));
            m.Round(x, 0, z, 1.8, 2, 1.2, Flat(Hue.Leaf), Flat(ribbons[i], 4), corners: 6);
        }
        m.Round(12, 0, 12, 3.4, 3, 2.6, Skins.Stones(Hue.Stone, 4, 3), Flat(Hue.Stone, 4), corners: 8)
            .Round(12, 3, 12, 1.4, 38, 1.2, (s, t) => (t + s) % 6 < 3 ? Hue.Red[3] : Hue.Cloud[5], corners: 8);
        // Nine flowers in three colours close the circle evenly, so no two neighbours match.
        for (int i = 0; i < 9; i++)
            m.Round(12 + 3.8 * Math.Sin(i * Math.Tau / 9), 34, 12 + 3.8 * Math.Cos(i * Math.Tau / 9), 1.6, 3, 1.2,
                Flat(i % 3 == 0 ? Hue.Pink : i % 3 == 1 ? Hue.Leaf : Hue.Yellow, 4), corners: 6);
        return m.Round(12, 41, 12, 2, 3, .4, Flat(Hue.Yellow, 4), corners: 6);
    }

    /// <summary>
    /// An eight-sided stage with a drum and a horn on it, under a striped roof. The posts start on
    /// the deck at 4 and are 18 high, which brings them exactly to the roof's edge at 22; change
    /// these numbers together.
    /// </summary>
    public static Model Bandstand()
    {
        var m = Yard().Round(12, 0, 12, 11, 4, 10.4, Skins.Boards(Hue.Cream, 3).Above(3, Flat(Hue.Red), 4), Skins.Boards(Hue.Wood, 5), corners: 8);
        // The drum is 4 high, so t of 0 and 3 are its lowest and highest rows and become the
        // yellow hoops.
        m.Round(8.6, 4, 9, 2.6, 4, 2.6, (_, t) => t is 0 or 3 ? Hue.Yellow[4] : Hue.Red[3], Flat(Hue.Cream, 5), corners: 10)
            .Round(15, 4, 9, 1, 5, 1.4, Flat(Hue.Yellow), corners: 6).Round(15, 9, 9, 1.4, 5, 3.6, Flat(Hue.Yellow, 4), Flat(Hue.Orange, 2), corners: 10);
        for (int i = 0; i < 8; i++)
        {
            double a = (i + .5) * Math.Tau / 8;
            m.Round(12 + 9.2 * Math.Sin(a), 4, 12 + 9.2 * Math.Cos(a), .9, 18, .9, Flat(Hue.Cloud, 4), corners: 6);
        }
        // On a round side s can be negative, and % in C# keeps that sign. Adding 60 first keeps
        // the stripes even across s = 0; without it, the division would make the stripe there
        // nearly twice as wide.
        return m.Round(12, 22, 12, 11.2, 2, 11.2, (s, _) => Hue.Cloud[(s + 60) % 4 < 2 ? 5 : 4], corners: 8)
            .Round(12, 24, 12, 11, 5, 6.6, (s, _) => (s + 60) / 4 % 2 == 0 ? Hue.Teal[3] : Hue.Cloud[4], corners: 8)
            .Round(12, 29, 12, 6.6, 8, .8, (s, _) => (s + 60) / 3 % 2 == 0 ? Hue.Teal[3] : Hue.Cloud[4], corners: 8)
            .Box(11.6, 36, 11.6, .9, 9, .9, Flat(Hue.Wood, 4)).Box(12.4, 40, 11.6, 6, 4, .8, Flat(Hue.Pink), Flat(Hue.Pink, 4));
    }

    /// <summary>Whoever runs in it stays where they are.</summary>
    public static Model RunningWheel()
    {
        var m = Yard().Box(3, 0, 3, 18, 2, 18, Skins.Planks(Hue.Wood, 2), Skins.Boards(Hue.Wood, 5));
        // Each pair of legs leans in from x 5 and x 17 to meet at x 11, height 15, next to the
        // axle. One pair stands behind the planks and one in front.
        foreach (int z in (int[])[4, 18]) m.Loft(new(5, z, 2, 2), 2, new(11, z, 2, 2), 15, Flat(Hue.Red))
            .Loft(new(17, z, 2, 2), 2, new(11, z, 2, 2), 15, Flat(Hue.Red));
        const int planks = 20;
        for (int i = 0; i < planks; i++)
        {
            // The wheel stands upright, so the circle runs through x and height around an axle at
            // 14.5. The lowest plank has its middle near 5 and its underside near 3.5, clear of
            // the base, which ends at 2.
            double a = (i + .5) * Math.Tau / planks, x = 12 + 9.6 * Math.Sin(a), y = 14.5 + 9.6 * Math.Cos(a);
            m.Box(x - 1.5, y - 1.5, 6, 3, 3, 12, Flat(Hue.Wood, i % 2 + 3), Flat(Hue.Wood, 4));
            // Picks i = 2, 7, 12 and 17, which lie at 45, 135, 225 and 315 degrees. Math.Max keeps
            // the upper end above the foot at 14.5: at 135 degrees y is about 7.7, so 14.6 is
            // used.
            if (i % 5 == 2) m.Loft(new(11.2, 17, 1.6, 1), 14.5, new(x - .8, 17, 1.6, 1), Math.Max(y, 14.6), Flat(Hue.Straw, 4));
        }
        return m.Round(12, 13, 19, 1.8, 3, 1.8, Flat(Hue.Yellow, 4), corners: 8);
    }

    /// <summary>Who walks through it finds something. Mostly the other side.</summary>
    public static Model LuckyArch()
    {
        var m = Yard().Box(2, 0, 7, 6, 4, 10, Skins.Stones(Hue.Stone, 5, 4), Flat(Hue.Stone, 4))
            .Box(16, 0, 7, 6, 4, 10, Skins.Stones(Hue.Stone, 5, 4), Flat(Hue.Stone, 4));
        // An odd number puts one piece, i = 8, exactly at the top.
        const int parts = 17;
        for (int i = 0; i < parts; i++)
        {
            // The angle runs from -2.5 to 2.5 radians, short of a half turn each way, so the
            // bottom stays open. The ends curl inward to x of about 7 and 17 at height 9.2, while
            // the sides reach 3.6 and 20.4.
            double a = (i - (parts - 1) / 2.0) * 2.5 / ((parts - 1) / 2.0), x = 12 + 8.4 * Math.Sin(a), y = 18 + 11 * Math.Cos(a);
            bool nail = i % 3 == 1;
            m.Box(x - 2, y - 2, 9.5, 4, 4.4, 5, (s, t) => nail && s is 1 or 2 && t is 1 or 2 && nail ? Hue.Wood[1] : Hue.Yellow[4], Flat(Hue.Yellow, 4));
        }
        // Four leaves, each one unit from the spot's middle, make a four-leaf clover.
        foreach (var (x, z) in ((double, double)[])[(4, 19), (20, 19), (20, 5), (4, 5), (12, 20)])
            foreach (var (i, j) in ((double, double)[])[(-1, 0), (1, 0), (0, -1), (0, 1)]) m.Round(x + i, .4, z + j, 1.1, 2.4, 1.3, Flat(Hue.Leaf, 4),
                Flat(Hue.Leaf, 5), corners: 6);
        return m;
    }

    /// <summary>A snowman in armour, who has sworn never to melt.</summary>
    public static Model SnowKnight()
    {
        Skin snow = (s, t) => Hue.Snow[Noise.At(s / 3, t / 2, 4) > .8 ? 4 : 5];
        // Body, scarf, head and helmet are stacked without gaps, from 0 to 30, with the plume on
        // top. The nose starts at z 17.4, inside the head, whose front is at 18, so no gap shows.
        // The shield's outline comes from its map, not from its box.
        return Yard().Round(12, 0, 12, 8.6, 3, 9.6, snow, corners: 14).Round(12, 3, 12, 9.6, 5, 8, snow, snow, corners: 14)
            .Round(12, 8, 12, 6, 3, 7.4, snow, corners: 14)
            .Round(12, 11, 12, 7.4, 4, 5, snow, snow, corners: 14).Round(12, 15, 12, 5.4, 1.6, 5.4, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 12)
                .Box(15, 9, 16, 2.4, 7, 1.6, Flat(Hue.Red))
            .Round(12, 16.6, 12, 5, 2, 6, snow, corners: 14).Round(12, 18.6, 12, 6, 5, 6,
                snow.With(PixelMap.Read("k:ink0", "kk..kk\nkk..kk\n......\n.k..k.\n..kk.."), -3, 0), corners: 14)
            .Box(11.2, 20, 17.4, 1.6, 1.6, 4, Flat(Hue.Orange, 4))
            .Round(12, 23.6, 12, 6.6, 1.4, 6.6, Flat(Hue.Stone, 4), corners: 12).Round(12, 25, 12, 5.4, 5, 5, Flat(Hue.Stone), Flat(Hue.Stone, 4), corners: 12)
            .Box(17, 27, 11.4, 5, 1.4, 1.4, Flat(Hue.Wood, 2)).Round(12, 30, 12, .9, 5, 2, Flat(Hue.Red, 4), corners: 6)
            .Box(2.6, 3, 18.4, 9, 11, 1.4, Skins.Plain(None).With(PixelMap.Read("s:stone5 b:blue3 B:blue4 y:yellow4", """
                sssssssss
                sBBByBBBs
                sBBByBBBs
                syyyyyyys
                sBBBybbbs
                sBBBybbbs
                .sBBybbs.
                .sBBybbs.
                ..sBybs..
                ...sss...
                """), 0, 0), Skins.Plain(None))
            .Box(20, 0, 13, 1.4, 33, 1.4, Flat(Hue.Wood, 4)).Round(20.7, 26, 13.7, 2.4, 6, 1, Flat(Hue.Straw), corners: 7);
    }

    /// <summary>A mill that grinds nothing and only waves.</summary>
    public static Model TulipMill()
    {
        // Stone foot to 3, tower to 22, roof to 28. The door and window map is four cells wide and
        // set at -2, which centres it on the front.
        var m = Yard().Round(12, 0, 12, 8, 3, 7.6, Skins.Stones(Hue.Stone, 5, 3), Flat(Hue.Stone, 4), corners: 8)
            .Round(12, 3, 12, 7, 19, 4.8, Skins.Plaster(Hue.Cream).With(PixelMap.Read("k:wood1 w:wood3 b:sea2 f:wood4", """
                .ff.
                fbbf
                fbbf
                .ff.
                ....
                ....
                .ww.
                wwww
                wwkw
                wwww
                """), -2, 0), corners: 8)
            .Round(12, 22, 12, 5.6, 6, 1, Skins.Tiles(Hue.Red, 4, 3), corners: 8);
        // The box is 22 by 22 and so is the map, one cell per unit; resize them together. The hub
        // lies at height 22, where the roof begins. At z 18.6 the sails clear the tower, whose
        // wall reaches only about 18.1 at their lower edge.
        m.Box(1, 11, 18.6, 22, 22, .8, Skins.Plain(None).With(PixelMap.Read("w:wood3 c:cloud5 C:cloud3 y:yellow4", """
            ..................cc..
            ccc..............wccc.
            cCcc............wcCcc.
            ccCcc..........wcCcc..
            .ccCcw........wcCcc...
            ..ccCcw......wcCcc....
            ...cccww....wwccc.....
            ....ccww...www.c......
            .....www..www.........
            ........wyyw..........
            ........yyyy..........
            ........yyyy..........
            ........wyyw..........
            .......www..www.......
            ....c.www...wwcc......
            ...cccww....wwccc.....
            ..ccCcw......wcCcc....
            .ccCcw........wcCcc...
            ccCcw..........wcCcc..
            cCcw............wcCcc.
            cccw.............cccc.
            .cc...............cc..
            """), 0, 0), Skins.Plain(None));
        // Counts the tulips to pick their colour: six flowers give each of the three ramps twice.
        int at = 0;
        foreach (var (x, z) in ((double, double)[])[(3.4, 20), (7, 21.4), (20.4, 20), (21, 12), (3, 8), (20, 4.4)])
            m.Round(x, 0, z, .6, 4, .6, Flat(Hue.Leaf), corners: 5).Round(x, 4, z, 1.1, 3, 1.7, Flat(((Ramp[])[Hue.Pink, Hue.Yellow, Hue.Red])[at++ % 3], 4),
                corners: 6);
        return m;
    }

    /// <summary>It keeps a little fog, so that it has something to bloom in.</summary>
    public static Model FogLily()
    {
        // The stem ends at 19 and the flower starts at 18, so the two overlap and no gap shows.
        var m = Yard().Round(12, 0, 12, 6, 6, 8, Skins.Stones(Hue.Purple, 6, 3), Flat(Hue.Earth, 2), corners: 10)
            .Round(12, 6, 12, 1.4, 13, 1.2, Flat(Hue.Leaf), corners: 6)
            .Loft(new(12, 11, 2, 3), 8, new(19, 10, 2, 4), 15, Flat(Hue.Leaf, 4)).Loft(new(10, 11, 2, 3), 9, new(3, 10, 2, 4), 17, Flat(Hue.Leaf, 4));
        // Two of every six columns are veins. Adding 60 keeps the remainder from going negative on
        // the round side.
        Skin petal = (s, t) => (s + 60) % 6 is 0 or 1 ? Hue.Foam[2] : t > 7 ? Hue.Pink[4] : Hue.Foam[4];
        m.Round(12, 18, 12, 1.6, 4, 4.4, petal, corners: 10).Round(12, 22, 12, 4.4, 7, 7.4, petal, Flat(Hue.Pink, 3), corners: 10);
        // The six petal tips start at 28, one below the cup's rim at 29, and bend outward from
        // radius 6.6 to 9.4.
        for (int i = 0; i < 6; i++)
            m.Loft(new(11 + 6.6 * Math.Sin(i * Math.Tau / 6), 11 + 6.6 * Math.Cos(i * Math.Tau / 6), 2.4, 2.4), 28, new(11.4 + 9.4 * Math.Sin(i * Math.Tau / 6),
                11.4 + 9.4 * Math.Cos(i * Math.Tau / 6), 1, 1), 32, Flat(Hue.Foam, 4));
        m.Round(12, 28, 12, 1, 6, 1.8, Flat(Hue.Yellow, 4), Flat(Hue.Yellow, 5), corners: 7);
        // The tuples are x, z and radius. A fog puff of radius 3 swells to 3.6 and then closes to
        // 1.5.
        foreach (var (x, z, r) in ((double, double, double)[])[(4, 17, 3), (8, 20, 2.6), (18.6, 18, 3), (20, 6, 2.6), (4.4, 6, 2.6)])
            m.Round(x, .4, z, r, 1.6, r + .6, Flat(Hue.Cloud, 4), corners: 8).Round(x, 2, z, r + .6, 1.8, r * .5, Flat(Hue.Cloud, 5), corners: 8);
        return m;
    }

    /// <summary>
    /// A barrel with a crank at its side, a funnel on top and a bucket in front, and bubbles
    /// floating above.
    /// </summary>
    public static Model BubbleMaker()
    {
        Skin glass = (s, t) => s == -1 && t == 1 ? Hue.Foam[5] : Hue.Foam[3];
        // The rows t = 1 and t = 9 are hoops near the two ends of the barrel, which is 11 high;
        // every seventh column is a seam between staves.
        var m = Yard().Round(12, 0, 11, 8, 2, 8, Skins.Planks(Hue.Wood, 2), Flat(Hue.Wood, 4), corners: 10)
            .Round(12, 2, 11, 7, 11, 7, (s, t) => t is 1 or 9 ? Hue.Yellow[4] : (s + 40) % 7 == 0 ? Hue.Pink[2] : Hue.Pink[3], Flat(Hue.Yellow), corners: 12)
            .Round(12, 13, 11, 6, 3, 2, Flat(Hue.Yellow), corners: 12).Round(12, 16, 11, 1.6, 4, 1.6, Flat(Hue.Yellow, 4), corners: 8)
            .Round(12, 20, 11, 1.6, 6, 5.4, (s, _) => Hue.Yellow[(s + 40) % 4 == 0 ? 3 : 4], Flat(Hue.Foam, 4), corners: 12)
            .Box(19, 6, 10, 3.4, 1.4, 1.4, Flat(Hue.Ink, 3)).Box(21, 6, 10, 1.4, 6, 1.4, Flat(Hue.Ink, 3))
                .Round(21.6, 12, 10.6, 1.4, 2, 1.4, Flat(Hue.Red, 4), corners: 6)
            .Round(5, 0, 20, 2.6, 4, 3, Flat(Hue.Blue), Flat(Hue.Foam, 4), corners: 10);
        // Here the height comes second. Each bubble is two mirrored cones, r * .5 to r and back,
        // with a total height of 1.4 times r.
        foreach (var (x, y, z, r) in ((double, double, double, double)[])[(10, 28, 12, 2.6), (15, 32, 9, 2), (7, 35, 9, 3), (14, 39, 13, 2.6),
            (18, 25, 14, 1.5), (9, 43, 11, 1.6)])
            m.Round(x, y, z, r * .5, r * .7, r, glass, corners: 10).Round(x, y + r * .7, z, r, r * .7, r * .5, glass, Flat(Hue.Foam, 4), corners: 10);
        return m;
    }

    /// <summary>Somebody wound wool for a hat, and nobody said stop.</summary>
    public static Model BigYarn()
    {
        // The two skins slant opposite ways, since one follows s + t and the other s - t. At s =
        // 5, t = 3 the sum 8 wraps to 0 and gives step 2, while the difference 2 gives step 4.
        Skin wool = (s, t) => Noise.Wrap(s + t, 4) == 0 ? Hue.Red[2] : Noise.Wrap(s + t, 4) == 2 ? Hue.Red[4] : Hue.Red[3],
            over = (s, t) => Noise.Wrap(s - t, 4) == 0 ? Hue.Red[2] : Noise.Wrap(s - t, 4) == 2 ? Hue.Red[4] : Hue.Red[3];
        // The middle layers, from 8 to 17, use the other slant, so the ball looks wound in two
        // directions.
        var m = Yard().Round(12, 0, 11, 6, 3, 8.6, wool, corners: 16).Round(12, 3, 11, 8.6, 5, 9.8, wool, corners: 16)
            .Round(12, 8, 11, 9.8, 5, 9.4, over, corners: 16)
            .Round(12, 13, 11, 9.4, 4, 7, over, corners: 16).Round(12, 17, 11, 7, 2.4, 3, wool, wool, corners: 16);
        // Each needle starts inside the ball on one side and ends on the other, so the two cross.
        // For side = 1 it goes from x 14.2 to 4.2, and the knob sits on its upper end.
        foreach (int side in (int[])[-1, 1])
            m.Loft(new(11.2 + 3 * side, 10, 1.6, 1.6), 14, new(11.2 - 7 * side, 8, 1.6, 1.6), 37, Flat(Hue.Straw, 4))
                .Round(12 - 7.2 * side, 36, 8.8, 2, 3, 1.6, Flat(Hue.Blue), Flat(Hue.Blue, 4), corners: 8);
        // the thread leads to the little that has been knitted so far
        return m.Box(2, 0, 19.4, 13, .9, 1, Flat(Hue.Red), Flat(Hue.Red, 4))
            .Box(15, 0, 18, 6, 2.4, 4, (s, _) => s % 3 == 0 ? Hue.Cloud[5] : Hue.Red[3], (s, _) => s % 3 == 0 ? Hue.Cloud[5] : Hue.Red[4]);
    }

    /// <summary>Somebody small lives in this oak, and has gathered food for the winter.</summary>
    public static Model HollowOak()
    {
        // Every fourth column is a dark furrow. Only t is divided, so the noise makes streaks four
        // cells long that run up the trunk.
        Skin bark = (s, t) => Hue.Wood[(s + 40) % 4 == 0 ? 1 : Noise.At(s, t / 4, 3) > .7 ? 3 : 2];
        var m = Yard().Round(12, 0, 12, 8, 3, 5.4, bark, corners: 10).Round(12, 3, 12, 5.4, 15, 4.6,
            bark.With(PixelMap.Read("k:ink1 y:yellow4 r:red3 R:red4 w:wood4", """
                ..ww..
                .wkkw.
                wkkkkw
                wkykyw
                wkkkkw
                .wwww.
                ......
                ..RR..
                .RRrr.
                .RRrr.
                .RRyr.
                .RRrr.
                """), -3, -2), corners: 10);
        // Each clump widens, stays broad and then closes, in three pieces that meet at r * .35 and
        // r * .75. With r = 9.6 from height 16 they meet at 19.36 and 23.2 and end at 28. The
        // trunk reaches 18, so it ends inside the first clump.
        foreach (var (x, y, z, r, seed) in ((double, double, double, double, int)[])[(12, 16, 12, 9.6, 3), (7, 21, 15, 5.6, 4), (17, 21, 9, 5.6, 5),
            (12, 26, 11, 6.4, 6)])
            m.Round(x, y, z, r * .7, r * .35, r, Leaf(seed), corners: 12).Round(x, y + r * .35, z, r, r * .4, r * .95, Leaf(seed + 1), corners: 12)
                .Round(x, y + r * .75, z, r * .95, r * .5, r * .4, Leaf(seed + 2), Leaf(seed), corners: 12);
        // The lamp's top at 9 meets the lower end of its cord, and both are centred on x 17.4, z
        // 16.
        m.Box(17, 9, 15.6, .8, 5, .8, Flat(Hue.Ink, 3)).Round(17.4, 6, 16, 1.2, 3, 1.6, Flat(Hue.Yellow, 5), Flat(Hue.Ink, 3), corners: 7);
        m.Round(5, 0, 19, 2.4, 3, 3, Skins.Planks(Hue.Straw, 2), Flat(Hue.Orange, 4), corners: 10).Round(4, 3, 19, 1, 1.6, .6, Flat(Hue.Red, 4), corners: 6)
            .Round(6, 3, 19.4, 1, 1.6, .6, Flat(Hue.Orange, 4), corners: 6);
        return m;
    }
}
