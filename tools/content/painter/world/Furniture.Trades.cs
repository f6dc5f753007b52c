/*
 * Builds the pieces that mark an owner's trade or a kind of house, each as a new one-cell Model
 * filled part by part. Repeated parts, such as crates, boots or puffs, come from loops over a
 * small table of positions or ramps, and flat detail is a pixel map laid over a skin. Ball shapes
 * are stacks of rounds whose radii and heights meet at each seam, so both sides of a seam must
 * change together. On rounds s can fall below 0, left of the front's middle, which matters to
 * skins that divide it or take a remainder.
 */
namespace painter.world;

// What people bring along when they move in: it tells their trade.
static partial class Furniture
{
    /// <summary>
    /// Skins shared by the pieces below. Their initialisers use only Skins and Hue, and should go
    /// on doing so: C# leaves open the order in which static fields of a partial class are set when
    /// they lie in different files, so one that used Wood could find it null.
    /// </summary>
    static readonly Skin Brass = Skins.Plain(Hue.Yellow), Bright = Skins.Plain(Hue.Yellow, 4), Iron = Skins.Plain(Hue.Ink, 3),
        Steel = Skins.Plain(Hue.Stone, 4);

    /// <summary>The crown sleeps on a cushion.</summary>
    public static Model CrownStand()
    {
        var m = new Model(1, 1).Box(6, 0, 6, 12, 8, 12, Skins.Boards(Hue.Wood, 4)).Box(5, 8, 5, 14, 3, 14, Skins.Plain(Hue.Purple), Skins.Plain(Hue.Purple, 4))
            .Round(12, 11, 12, 4.6, 3, 5, (s, t) => t == 1 && (s + 40) % 4 == 0 ? Hue.Red[4] : Hue.Yellow[4], Skins.Plain(Hue.Red, 2), corners: 10);
        for (int i = 0; i < 5; i++)
            m.Round(12 + 4 * Math.Sin(i * Math.Tau / 5 + .6), 14, 12 + 4 * Math.Cos(i * Math.Tau / 5 + .6), 1.5, 4, .3, Skins.Plain(Hue.Yellow, 4),
                Skins.Plain(Hue.Yellow, 5),
                corners: 5);
        return m;
    }

    public static Model TeaTable() => new Model(1, 1).Round(12, 0, 12, 2, 8, 2, Dark, corners: 6)
        .Round(12, 8, 12, 10, 1.6, 10, Skins.Plain(Hue.Cloud, 4), (s, t) => Hue.Cloud[(s / 3 + t / 3) % 2 == 0 ? 5 : 4], corners: 16)
        .Round(9, 9, 9, 3, 5, 2.4, Skins.Plain(Hue.Red), Skins.Plain(Hue.Red, 4), corners: 10).Round(9, 14, 9, .8, 1.6, .8, Bright, corners: 6)
        .Box(11, 11, 9, 3, 1.4, 1.4, Skins.Plain(Hue.Red, 4))
        .Round(16, 9, 14, 1.8, 2, 2.4, Skins.Plain(Hue.Blue, 4), Skins.Plain(Hue.Wood, 3), corners: 8)
        .Round(9, 9, 16.5, 1.8, 2, 2.4, Skins.Plain(Hue.Blue, 4), Skins.Plain(Hue.Wood, 3), corners: 8);

    /// <summary>Three boxes with what will be beans one day.</summary>
    public static Model SeedCrates()
    {
        var m = new Model(1, 1);
        foreach (var (x, y, z, earth, green) in ((int, int, int, int, int)[])[(2, 0, 3, 2, 1), (12, 0, 3, 2, 2), (7, 0, 13, 2, 3)])
        {
            m.Box(x, y, z, 9, 6, 8, Skins.Planks(Hue.Straw, 3), Skins.Plain(Hue.Earth, earth));
            // Sprouts stand at x + 2, 4.6 and 7.2, the middle one 3 further forward, as i % 2 * 3
            // is 0, 3, 0. The crate's stage, green, runs from 1 to 3 and adds to their height: 3,
            // 4 or 5.
            for (int i = 0; i < 3; i++) m.Round(x + 2 + i * 2.6, y + 6, z + 3 + i % 2 * 3, 1.4, 2 + green, .4, Skins.Plain(Hue.Leaf, 4), corners: 5);
        }
        return m;
    }

    static Model Board(Canvas tools) => new Model(1, 1).Box(3, 0, 7, 2, 24, 2, Dark).Box(19, 0, 7, 2, 24, 2, Dark)
        .Box(2, 8, 9, 20, 15, 1.4, Skins.Boards(Hue.Straw, 5).With(tools, 1, 1), Skins.Plain(Hue.Wood, 4));

    /// <summary>
    /// The closing quotes set how much indent is cut from each row of the drawing, so rows and
    /// quotes must be shifted together; a row that starts left of the quotes doesn't compile. The
    /// rows are 18 wide, which the 20 wide face in Board takes with a margin of one on both sides.
    /// </summary>
    public static Model ToolRack() => Board(PixelMap.Read("k:ink1 s:stone4 S:stone5 r:red3 w:wood2 b:blue3", """
        .sSs.....kkk..r...
        .sSs..b..sSSk.r...
        ..w...b..sss..r.SS
        ..w...b...w..sSss.
        ..w...k...w..s.s..
        ..w..kSk..w..sSs..
        ..w..kSk..w..s.s..
        ..w..k.k..w..sSs..
        ..w...........s...
        """)).Box(4, 0, 12, 16, 5, 8, Skins.Planks(Hue.Red, 5), Skins.Plain(Hue.Red, 4)).Box(9, 5, 15, 6, 2, 2, Iron);

    /// <summary>One pair for each kind of mud.</summary>
    public static Model BootRack()
    {
        var m = new Model(1, 1).Box(2, 0, 4, 20, 2, 16, Wood, Skins.Boards(Hue.Wood, 5)).Box(2, 11, 4, 20, 1.6, 8, Wood, Skins.Boards(Hue.Wood, 5))
            .Box(2, 2, 4, 1.6, 9, 8, Dark).Box(20.4, 2, 4, 1.6, 9, 8, Dark);
        int at = 0;
        foreach (var leather in (Ramp[])[Hue.Red, Hue.Earth, Hue.Leaf, Hue.Yellow])
        {
            // Here at is raised only in the last of the three, after x and y have read it, so the
            // order matters. Pair 3 gets x 13, y 12.6 and z 5 and leaves at 4. The y values are
            // the tops of the two shelves, 0 + 2 and 11 + 1.6; the lower pairs stand at z 12,
            // where the upper shelf ends.
            double x = 4 + at % 2 * 9, y = at / 2 == 0 ? 2 : 12.6, z = at++ / 2 == 0 ? 12 : 5;
            foreach (double side in (double[])[0, 3.6])
                m.Box(x + side, y, z, 2.8, 6, 3, Skins.Plain(leather), Skins.Plain(leather, 1))
                    .Box(x + side, y, z + 3, 2.8, 2.4, 3, Skins.Plain(leather), Skins.Plain(leather, 4));
        }
        return m;
    }

    /// <summary>
    /// The beam is level at y 20, and only the pans differ: the left cord starts at 14 and is 6
    /// long, the right one starts at 12 and is 8 long, so both end at the beam. To tip the scales
    /// further, change a pan's y, its cord's y and its cord's length together.
    /// </summary>
    public static Model Scales() => Legs(new Model(1, 1), 3, 6, 18, 12, 7).Box(2, 7, 5, 20, 2, 14, Wood, Skins.Boards(Hue.Wood, 5))
        .Round(12, 9, 11, 3, 1.6, 3, Brass, Bright, corners: 8).Box(11.4, 10, 10.4, 1.2, 11, 1.2, Brass).Box(3, 20, 10.4, 18, 1.2, 1.2, Bright)
        .Box(4.6, 14, 10.6, .8, 6, .8, Brass).Box(18.6, 12, 10.6, .8, 8, .8, Brass)
        .Round(5, 13, 11, 2, 1.6, 3.4, Brass, Skins.Plain(Hue.Orange, 4), corners: 10)
            .Round(19, 11, 11, 2, 1.6, 3.4, Brass, Skins.Plain(Hue.Cloud, 4), corners: 10)
        .Box(6, 9, 15, 8, .8, 3, Skins.Plain(Hue.Cream, 4), Skins.Plain(Hue.Cream, 5));

    /// <summary>All of it blue but for one island.</summary>
    public static Model Globe()
    {
        Skin land = (s, t) => Noise.Soft((s + 20) / 4.0, t / 3.0, 9, 2) > .55 ? Hue.Leaf[4] : Hue.Sea[3];
        return new Model(1, 1).Round(12, 0, 12, 7, 2, 5, Dark, Wood, corners: 8).Round(12, 2, 12, 1.4, 4, 1.4, Brass, corners: 6)
            .Round(12, 6, 12, 3.4, 3, 6.2, land, corners: 14).Round(12, 9, 12, 6.2, 5, 6.2, land, corners: 14).Round(12, 14, 12, 6.2, 3, 3.2, land, corners: 14)
            .Round(12, 17, 12, 1.2, 2.4, .6, Bright, corners: 6);
    }

    public static Model DressForm() => new Model(1, 1).Round(12, 0, 12, 6, 1.6, 5, Dark, corners: 8).Round(12, 1, 12, 1.2, 4, 1.2, Brass, corners: 6)
        .Round(12, 4, 12, 8, 8, 3.4, (s, t) => Hue.Pink[t < 2 ? 5 : (s + 30) % 5 == 0 ? 2 : 3], corners: 12)
        .Round(12, 12, 12, 3.4, 6, 5, (s, t) => t == 0 ? Hue.Yellow[4] : Hue.Pink[4], Skins.Plain(Hue.Cream, 4), corners: 12)
        .Round(12, 18, 12, 1.6, 3, 1.4, Skins.Plain(Hue.Cream), Wood, corners: 8);

    /// <summary>
    /// The horn is a loft that is 1 wide at y 11 and 5 wide at y 15, both times from x 18, the end
    /// of the anvil's face. So it tapers downwards while its top lies level with the face, on which
    /// the tools rest.
    /// </summary>
    public static Model Anvil() => new Model(1, 1).Round(12, 0, 12, 7.4, 6, 6.8, Skins.Boards(Hue.Wood, 4), (s, t) => Hue.Straw[(s + t) % 4 == 0 ? 3 : 4],
        corners: 12)
        .Box(7, 6, 9, 10, 2, 7, Iron).Box(9, 8, 10, 6, 3, 5, Skins.Plain(Hue.Ink, 2)).Box(4, 11, 8, 14, 4, 8, Iron, Steel)
        .Loft(new(18, 9.5, 1, 5), 11, new(18, 9, 5, 6), 15, Iron, Steel)
        .Box(8, 15, 11, 9, 1.6, 1.6, Wood, Skins.Plain(Hue.Wood, 4)).Box(6, 15, 9.4, 3, 3, 5, Skins.Plain(Hue.Red), Skins.Plain(Hue.Red, 4));

    public static Model HerbRack()
    {
        var m = new Model(1, 1).Box(3, 0, 6, 18, 9, 8, Skins.Boards(Hue.Cream, 4), Skins.Plain(Hue.Cream, 5)).Box(3, 9, 6, 1.6, 15, 2, Wood)
            .Box(19.4, 9, 6, 1.6, 15, 2, Wood)
            .Box(3, 23, 6, 18, 1.6, 2, Wood, Skins.Plain(Hue.Wood, 4));
        int at = 0;
        foreach (var herb in (Ramp[])[Hue.Leaf, Hue.Purple, Hue.Grass, Hue.Pink]) m.Round(6.4 + at++ * 3.8, 16, 7, .6, 7, 2, Skins.Plain(herb, 4), corners: 6);
        foreach (var (x, glass) in ((double, Ramp)[])[(6.5, Hue.Teal), (12, Hue.Red), (17.5, Hue.Yellow)])
            m.Round(x, 9, 11, 2, 3.4, 1.8, Skins.Plain(glass), Skins.Plain(glass, 4), corners: 8)
                .Round(x, 12.4, 11, .9, 1.6, .9, Skins.Plain(Hue.Cream, 4), corners: 6);
        return m;
    }

    public static Model SwordRack() => new Model(1, 1).Box(2, 0, 5, 20, 3, 9, Dark, Wood).Box(2, 3, 6, 2, 15, 2, Dark).Box(20, 3, 6, 2, 15, 2, Dark)
        .Box(2, 13, 6, 20, 2, 2, Wood, Skins.Plain(Hue.Wood, 4))
        .Box(6, 3, 9, 2, 17, 1, Steel, Skins.Plain(Hue.Stone, 5)).Box(4.6, 8, 9, 5, 1.6, 1.4, Brass).Box(16, 3, 9, 2, 19, 1, Wood)
            .Box(15, 18, 9, 4, 6, 1, Steel)
        .Box(8.6, 3, 11, 7.4, 9, 1.4, ((Skin)((s, t) => s is 3 or 4 || t is 4 or 5 ? Hue.Cream[4] : Hue.Red[3])), Skins.Plain(Hue.Red, 4));

    /// <summary>
    /// The ball is three rounds from y 10 to 18.6, its radius going 2.8, 5, 5, 2.4, with a higher
    /// shade of foam in each. The glint is 4 wide and laid at s -4, so it lies just left of the
    /// front's middle.
    /// </summary>
    public static Model CrystalBall() => new Model(1, 1).Round(12, 0, 12, 8.4, 8, 7.4, (s, t) => Hue.Purple[t < 2 ? 4 : (s + 40) % 5 == 0 ? 2 : 3],
        Skins.Plain(Hue.Purple, 4), corners: 14)
        .Round(12, 8, 12, 3.4, 2, 2.6, Brass, Bright, corners: 8)
        .Round(12, 10, 12, 2.8, 2.4, 5, Skins.Plain(Hue.Foam, 1), corners: 14)
        .Round(12, 12.4, 12, 5, 3.6, 5, Skins.Plain(Hue.Foam, 2).With(PixelMap.Read("w:foam5 p:pink4", ".w..\nww.p\n...."), -4, 0), corners: 14)
        .Round(12, 16, 12, 5, 2.6, 2.4, Skins.Plain(Hue.Foam, 3), Skins.Plain(Hue.Foam, 5), corners: 14);

    /// <summary>
    /// The front is a square board skinned with None, so only the drawing shows and the disc looks
    /// round; the drawing is 18 by 18, just as the face. Right side and top are None too, or the
    /// board's edges would show. The back gets a plain straw patch of 12 by 16, centred by its
    /// offset of 3 and 1.
    /// </summary>
    public static Model Target() => new Model(1, 1).Box(4, 0, 12, 2, 16, 2, Dark).Box(18, 0, 12, 2, 16, 2, Dark).Box(11, 0, 4, 2, 14, 2, Dark)
        .Box(3, 5, 13.4, 18, 18, 2.4, Skins.Plain(None).With(PixelMap.Read("s:straw3 S:straw5 r:red3 R:red4 w:cloud5 b:blue3 y:yellow4 k:ink2", """
            .....ssssssss.....
            ...ssSSSSSSSSss...
            ..sSSwwwwwwwwSSs..
            .sSwwwwwwwwwwwwSs.
            .sSwwwbbbbbbwwwSs.
            sSwwbbbbbbbbbbwwSs
            sSwwbbbrrrrbbbwwSs
            sSwwbbrRRRRrbbwwSs
            sSwwbbrRyyRkbbwwSs
            sSwwbbrRykRrbbwwSs
            sSwwbbrRkRRrbbwwSs
            sSwwbbbkrrrbbbwwSs
            sSwwbbkbbbbbbbwwSs
            .sSwwwbbbbbbwwwSs.
            .sSwwwwwwwwwwwwSs.
            ..sSSwwwwwwwwSSs..
            ...ssSSSSSSSSss...
            .....ssssssss.....
            """), 0, 0), Skins.Plain(None), right: Skins.Plain(None), back: Skins.Plain(None).With(new Canvas(12, 16).Rect(0, 0, 12, 16, Hue.Straw[3]), 3, 1));

    public static Model JugglersDrum()
    {
        // Stripes are 3 wide. The 40 keeps the sum above 0, as integer division rounds towards 0
        // and would make the stripe around s 0 too wide: both -2 / 3 and 2 / 3 are 0. With it, s
        // -1 to 1 give 13, which is cream, and s 2 to 4 give 14, which is red.
        var m = new Model(1, 1).Round(12, 0, 12, 8, 9, 8, (s, t) => t is 0 or 8 ? Hue.Yellow[4] : (s + 40) / 3 % 2 == 0 ? Hue.Red[3] : Hue.Cream[4],
            Skins.Plain(Hue.Teal, 4), corners: 14);
        foreach (var (x, z, ball) in ((double, double, Ramp)[])[(9, 9, Hue.Yellow), (15, 10, Hue.Blue), (11.5, 15, Hue.Pink)])
            m.Round(x, 9, z, 1.6, 1.6, 2.4, Skins.Plain(ball), corners: 8)
                .Round(x, 10.6, z, 2.4, 2.2, 1.2, Skins.Plain(ball, 4), Skins.Plain(ball, 5), corners: 8);
        return m;
    }

    // ---- what belongs to a kind of house ----

    public static Model FlowerTable()
    {
        var m = Legs(new Model(1, 1), 3, 5, 18, 14, 7).Box(2, 7, 4, 20, 2, 16, Wood, Skins.Boards(Hue.Wood, 5));
        foreach (var (x, z, pot, flower) in ((double, double, Ramp, Ramp)[])[(6, 8, Hue.Orange, Hue.Pink), (17, 8, Hue.Teal, Hue.Yellow),
            (7, 16, Hue.Red, Hue.Cloud)])
            m.Round(x, 9, z, 1.8, 3.4, 2.6, Skins.Plain(pot), Skins.Plain(Hue.Earth, 2), corners: 8)
                .Round(x, 12, z, 1.6, 3, 2.8, Skins.Plain(Hue.Leaf, 4), corners: 7)
                .Round(x, 15, z, 2.8, 3, 1, Skins.Plain(flower), Skins.Plain(flower, 5), corners: 7);
        return m.Round(16, 9, 16, 2.6, 4, 2.2, Skins.Plain(Hue.Blue), Skins.Plain(Hue.Blue, 1), corners: 8)
            .Box(18, 11, 15.5, 4, 1.2, 1.2, Skins.Plain(Hue.Blue, 4));
    }

    /// <summary>
    /// Both rectangles of the loft are 5 by 6; only z changes, from 14 at y 10 to 3 at y 24, which
    /// leans the tube back without thinning it.
    /// </summary>
    public static Model StarGlass() => new Model(1, 1).Box(5, 0, 15, 2, 11, 2, Dark).Box(17, 0, 15, 2, 11, 2, Dark).Box(11, 0, 5, 2, 12, 2, Dark)
        .Round(12, 10, 12, 3, 2, 3, Brass, corners: 8)
        .Loft(new(9.5, 14, 5, 6), 10, new(9.5, 3, 5, 6), 24, (s, t) => t is 3 or 4 or 11 or 12 ? Hue.Yellow[4] : Hue.Teal[3], Skins.Plain(Hue.Foam, 4),
            right: (s, t) => t is 3 or 4 or 11 or 12 ? Hue.Yellow[4] : Hue.Teal[3]);

    public static Model ShipsWheel() => new Model(1, 1).Box(8, 0, 7, 8, 3, 9, Dark, Wood)
        .Box(10, 3, 9, 4, 11, 4, Skins.Plain(Hue.Blue), Skins.Plain(Hue.Blue, 4))
        .Box(2, 2, 13.4, 20, 21, 1.4, Skins.Plain(None).With(PixelMap.Read("w:wood3 W:wood4 d:wood2 y:yellow4", """
            .........WW.........
            .........WW.........
            ...WW..wwwwww..WW...
            ...WWwwWWWWWWwwWW...
            .....WWw.WW.wWW.....
            ....wWwW.WW.WwWw....
            ...wWw..WWWW..wWw...
            ..wWw...dWWd...wWw..
            ..wW....WyyW....Ww..
            WWwWWWWWyyyyWWWWWwWW
            WWwWWWWWyyyyWWWWWwWW
            ..wW....WyyW....Ww..
            ..wWw...dWWd...wWw..
            ...wWw..WWWW..wWw...
            ....wWwW.WW.WwWw....
            .....WWw.WW.wWW.....
            ...WWwwWWWWWWwwWW...
            ...WW..wwwwww..WW...
            .........WW.........
            .........WW.........
            """), 0, 0), Skins.Plain(None), right: Skins.Plain(None));

    /// <summary>
    /// The squares make the record's pattern the same on both sides of 0: s 1, t 2 and s -1, t -2
    /// both give 5 and so the shade 3.
    /// </summary>
    public static Model MusicBox() => Legs(new Model(1, 1), 5, 6, 14, 12, 5)
        .Box(4, 5, 5, 16, 6, 14, Skins.Boards(Hue.Wood, 4).Above(4, Brass, 5), Skins.Plain(Hue.Red, 4))
        .Round(10, 11, 13, 4.6, .8, 4.6, Skins.Plain(Hue.Ink, 2), (s, t) => Hue.Ink[(s * s + t * t) % 5 == 0 ? 3 : 2], corners: 12)
        .Round(16, 11, 8, 1, 6, 1.4, Brass, corners: 6).Round(15, 16, 9, 1.6, 7, 6, (s, t) => Hue.Yellow[(s + 40) % 4 == 0 ? 3 : 4],
            Skins.Plain(Hue.Orange, 2), corners: 12);

    public static Model PearlShell()
    {
        // Ribs are one pixel in four. The upper shell is two lofts that share the rectangle at y
        // 15, so a change there must be made to both; the front of the lower loft gets stripes of
        // its own, and its back gets the ribs.
        Skin rib = (s, t) => Hue.Pink[Noise.Wrap(s, 4) == 0 ? 3 : 4];
        return new Model(1, 1).Round(12, 0, 12, 6, 3, 9.6, rib, Skins.Plain(Hue.Pink, 5), corners: 14)
            .Round(12, 3, 12, 8, 1, 8, Skins.Plain(Hue.Purple, 4), Skins.Plain(Hue.Purple, 4), corners: 14)
            .Round(12, 4, 13, 2, 1.4, 3.4, Skins.Plain(Hue.Cloud, 4), corners: 12).Round(12, 5.4, 13, 3.4, 2.4, 3, Skins.Plain(Hue.Cloud, 4), corners: 12)
            .Round(12, 7.8, 13, 3, 1.2, 1.2, Skins.Plain(Hue.Cloud, 5), Skins.Plain(Hue.Cloud, 5), corners: 12)
            .Loft(new(3, 3, 18, 4), 3, new(5, 1.6, 14, 3), 15, (s, t) => s % 4 == 0 ? Hue.Pink[2] : Hue.Pink[5], rib, back: rib)
                .Loft(new(5, 1.6, 14, 3), 15, new(9, 2, 6, 2), 19, rib, rib);
    }

    public static Model Hearth() => new Model(1, 1).Box(2, 0, 3, 20, 4, 18, Skins.Stones(Hue.Ash, 6, 4), Skins.Plain(Hue.Ash, 4))
        .Box(3, 4, 4, 18, 13, 11, Skins.Stones(Hue.Ash, 6, 4).With(PixelMap.Read("k:ink0 r:lava2 o:lava3 y:lava4 w:lava5", """
            ..kkkkkkkk..
            .kkkkkkkkkk.
            kkkkkrkkkkkk
            kkkkroorkkkk
            kkkrooyorkkk
            kkrooyyoorkk
            kkroyywyyork
            kroyywwwyyok
            kwwwwwwwwwwk
            """), 3, 0), Skins.Plain(Hue.Wood, 4))
        .Box(2, 17, 3, 20, 2, 14, Skins.Plain(Hue.Wood), Skins.Plain(Hue.Wood, 4))
            .Loft(new(6, 4, 12, 9), 19, new(9, 4, 7, 6), 30, Skins.Stones(Hue.Ash, 6, 4), Skins.Plain(Hue.Ink, 1))
        .Round(6, 19, 13, 1.4, 3, 1, Skins.Plain(Hue.Yellow, 4), corners: 6).Round(18, 19, 13, 1.4, 3, 1, Skins.Plain(Hue.Yellow, 4), corners: 6);

    public static Model IceSwan()
    {
        // Where s + t falls below 0 the remainder would too, and then it is less than 2 all along.
        // The 60 prevents that: a sum of -8 gives 52 % 9, which is 7, so shade 2 and not 5.
        Skin ice = (s, t) => Hue.Foam[(s + t + 60) % 9 < 2 ? 5 : 2];
        return new Model(1, 1).Round(12, 0, 12, 8, 3, 7, Skins.Plain(Hue.Snow, 3), Skins.Plain(Hue.Snow, 5), corners: 10)
            .Loft(new(7, 6, 10, 10), 3, new(5, 5, 14, 12), 8, ice).Loft(new(5, 5, 14, 12), 8, new(8, 3, 8, 8), 12, ice, ice)
            .Loft(new(5, 4, 3, 9), 8, new(4, 2, 2, 5), 18, ice).Loft(new(16, 4, 3, 9), 8, new(18, 2, 2, 5), 18, ice)
            .Round(12, 9, 16, 2, 9, 1.4, ice, corners: 8).Round(12, 18, 16, 1.6, 4, 2.2, ice, ice, corners: 8)
                .Box(11.2, 19, 18, 1.6, 1.6, 3, Skins.Plain(Hue.Orange, 4));
    }

    public static Model RockingSheep()
    {
        Skin wool = (s, t) => Hue.Cloud[Noise.At(s / 2, t / 2, 3) > .55 ? 5 : 4];
        var m = new Model(1, 1);
        // One turn for each side. The lofts at the runner's ends rise from y 0 to 4 while their
        // rectangle moves outwards, z 17 to 20 in front and 4 to 2 behind, which bends the runner
        // up. The legs reach y 6.6 and so end inside the body, which starts at 6.
        foreach (int x in (int[])[6, 16])
            m.Box(x, 0, 5, 2, 1.6, 14, Skins.Plain(Hue.Red), Skins.Plain(Hue.Red, 4)).Loft(new(x, 17, 2, 3), 0, new(x, 20, 2, 2), 4, Skins.Plain(Hue.Red))
                .Loft(new(x, 4, 2, 3), 0, new(x, 2, 2, 2), 4, Skins.Plain(Hue.Red))
                .Box(x, 1.6, 7, 2, 5, 2, Dark).Box(x, 1.6, 15, 2, 5, 2, Dark);
        return m.Loft(new(6, 5, 12, 13), 6, new(5, 4, 14, 15), 10, wool).Loft(new(5, 4, 14, 15), 10, new(8, 6, 8, 10), 15, wool, wool)
            .Box(7, 14, 8, 10, 2, 6, Skins.Plain(Hue.Blue), Skins.Plain(Hue.Blue, 4))
            .Box(8.5, 11, 18, 7, 8, 4, Skins.Plain(Hue.Ink, 2).With(PixelMap.Read("w:cloud5", "w...w"), 1, 4), Skins.Plain(Hue.Ink, 3)).Box(8, 18, 17, 8, 3, 4, wool, wool)
            .Box(4, 15, 19, 16, 1.6, 1.6, Skins.Plain(Hue.Yellow), Skins.Plain(Hue.Yellow, 4));
    }

    /// <summary>A cloud to sit on. Nobody knows how it's fastened.</summary>
    public static Model CloudSeat()
    {
        var m = new Model(1, 1);
        int at = 0;
        // A puff of radius r widens from .6 r to r, then narrows to .6 r again: with r 5 at y 9 it
        // is 5 wide at y 11 and 3 at y 13.5. The first four puffs carry the seat; the other four,
        // higher and further back, make the rest to lean on. Counting with at gives puffs 1, 4 and
        // 7 the lower shade.
        foreach (var (x, y, z, r) in ((double, double, double, double)[])[(12, 5, 12, 7), (6.4, 5, 13, 4.6), (17.6, 5, 12, 4.6), (12, 5, 17, 4.6),
            (8, 9, 7, 5), (15, 9, 6.6, 5.4), (5, 9, 10, 3.4), (19, 9, 10, 3.4)])
            m.Round(x, y, z, r * .6, r * .4, r, Skins.Plain(Hue.Cloud, 4), corners: 12)
                .Round(x, y + r * .4, z, r, r * .5, r * .6, Skins.Plain(Hue.Cloud, at++ % 3 == 1 ? 4 : 5), Skins.Plain(Hue.Cloud, 5), corners: 12);
        return m.Box(7, 12, 12, 9, 2.4, 6, Skins.Plain(Hue.Blue, 4), Skins.Plain(Hue.Blue, 5))
            .Box(9, 13, 5, 8, 5, 3, Skins.Plain(Hue.Pink, 4), Skins.Plain(Hue.Pink, 5));
    }

    public static Model GoldHeap()
    {
        // The arms are tested from the top, so the limits must go down: a noise of .9 is orange,
        // .6 yellow 4, .4 yellow 5 and .2 yellow 3. Halving s and t makes each coin 2 by 2 pixels.
        Skin coins = (s, t) => Noise.At(s / 2, t / 2, 6) switch { > .88 => Hue.Orange[3], > .5 => Hue.Yellow[4], > .3 => Hue.Yellow[5], _ => Hue.Yellow[3] };
        return new Model(1, 1).Round(12, 0, 12, 10.4, 3, 8.6, coins, coins, corners: 14).Round(12, 3, 11, 8, 4, 5, coins, coins, corners: 12)
            .Round(12, 7, 10, 4.4, 4, 1.6, coins, coins, corners: 10)
            .Box(15, 3, 14, 5, 4, 4, Skins.Planks(Hue.Red, 2), Skins.Plain(Hue.Red, 4))
                .Round(6, 3, 16, 1.6, 3.4, 2.6, Skins.Plain(Hue.Yellow), Skins.Plain(Hue.Purple), corners: 8)
            .Round(12, 10, 10, 2.8, 2, 3, Brass, Skins.Plain(Hue.Red, 3), corners: 8).Round(9.6, 12, 11, .9, 2.6, .2, Bright, corners: 5)
                .Round(14.4, 12, 11, .9, 2.6, .2, Bright, corners: 5).Round(12, 12, 8, .9, 2.6, .2, Bright, corners: 5)
            .Round(17, 3, 7, 1.6, 1.6, 1.8, Skins.Plain(Hue.Teal, 4), corners: 6).Round(17, 4.6, 7, 1.8, 1.6, .2, Skins.Plain(Hue.Teal, 5), corners: 6);
    }
}
