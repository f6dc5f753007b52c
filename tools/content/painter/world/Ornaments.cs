/*
 * Builds town ornaments by chaining simple solids onto a Model, each placed by x, height and
 * depth, with one-cell models centred on 12 and the two-cell board on 24. A Skin gives the colour
 * for a point (s, t) of a face, and With lays a small picture over it. Parts are stacked by hand:
 * the start height of one is mostly the start plus the height of another, so changing one part
 * means moving those above it. Flag and RankingBoard give a finished Canvas instead of a Model.
 */
namespace painter.world;

/// <summary>Things that make a town pretty and help what stands around them.</summary>
static class Ornaments
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    /// <summary>
    /// The common start for one-cell things on grass. TowerClock and MoonLantern begin with a bare
    /// Model instead and so set no Ground.
    /// </summary>
    static Model Yard() => new(1, 1) { Ground = Hue.Turf };

    public static Model Bench() =>
        Yard().Box(3, 4, 9, 18, 2, 6, Flat(Hue.Wood), Skins.Boards(Hue.Wood, 5)).Box(3, 6, 8, 18, 7, 1.4, Skins.Planks(Hue.Wood, 3), Flat(Hue.Wood, 4))
        .Box(4, 0, 9, 2, 4, 6, Flat(Hue.Ink, 2)).Box(18, 0, 9, 2, 4, 6, Flat(Hue.Ink, 2));

    /// <summary>
    /// The water's top lies at 4 + 1.4 = 5.4, just above the basin's closed top at 5; any lower
    /// than that and the basin would hide it. The side jets stand 4.4 from the middle, at 7.6 and
    /// 16.4, and the third is as far to the front.
    /// </summary>
    public static Model Fountain() =>
        Yard().Round(12, 0, 12, 11, 5, 11, Skins.Stones(Hue.Cream, 5, 5), Flat(Hue.Cream, 4), corners: 14)
            .Round(12, 4, 12, 8.6, 1.4, 8.6, Flat(Hue.Sea, 3), (s, t) => Hue.Foam[(s + t) % 5 == 0 ? 5 : 3], corners: 14)
        .Round(12, 5, 12, 2, 8, 2, Flat(Hue.Cream), corners: 8).Round(12, 13, 12, 2, 2, 5, Flat(Hue.Cream, 4), Flat(Hue.Foam, 4), corners: 10)
        .Round(12, 15, 12, 1.2, 7, .8, Flat(Hue.Foam, 5), corners: 6)
        .Round(7.6, 6, 12, .8, 7, .6, Flat(Hue.Foam, 4), corners: 6).Round(16.4, 6, 12, .8, 7, .6, Flat(Hue.Foam, 4), corners: 6)
        .Round(12, 6, 16.4, .8, 7, .6, Flat(Hue.Foam, 4), corners: 6);

    /// <summary>
    /// The sleeves, from 13 to 17, wrap the arm pole, from 14 to 16. The face picture is four wide
    /// and placed at -2, which centres it on s = 0.
    /// </summary>
    public static Model Scarecrow() => Yard().Box(11, 0, 11, 2, 22, 2, Flat(Hue.Wood)).Box(3, 14, 11, 18, 2, 2, Flat(Hue.Wood, 4))
        .Box(7, 9, 9.5, 10, 9, 5, (s, t) => s / 3 % 2 == t / 3 % 2 ? Hue.Blue[3] : Hue.Blue[4]).Box(3, 13, 10, 4, 4, 4, Flat(Hue.Blue))
        .Box(17, 13, 10, 4, 4, 4, Flat(Hue.Blue))
        .Round(12, 18, 12, 4, 7, 4, Flat(Hue.Straw, 4).With(PixelMap.Read("k:ink1", "k..k\n....\n.kk."), -2, 1), corners: 10)
        .Round(12, 25, 12, 7, 1, 7, Flat(Hue.Wood), Flat(Hue.Wood, 4), corners: 10).Round(12, 26, 12, 4, 4, 2, Flat(Hue.Wood, 4), corners: 8);

    /// <summary>
    /// The bell is two rounds that meet at radius 4.4 and height 13. Its widest radius of 5 spans 7
    /// to 17, which leaves one unit to each post; the clapper hangs below the mouth, from 9 to 11.
    /// </summary>
    public static Model BellPost() =>
        Yard().Box(8, 0, 8, 8, 3, 8, Skins.Stones(Hue.Stone, 4, 3), Flat(Hue.Stone, 4)).Box(4, 3, 11, 2, 21, 2, Flat(Hue.Wood))
            .Box(18, 3, 11, 2, 21, 2, Flat(Hue.Wood)).Box(4, 0, 11, 2, 4, 2, Flat(Hue.Wood)).Box(18, 0, 11, 2, 4, 2, Flat(Hue.Wood))
        .Gable(new(3, 7, 18, 10), 24, 1, Skins.Tiles(Hue.Red, 5, 3), Flat(Hue.Cream, 4), Flat(Hue.Wood), thick: 2)
        .Round(12, 11, 12, 5, 2, 4.4, Flat(Hue.Yellow), corners: 10).Round(12, 13, 12, 4.4, 7, 2, Flat(Hue.Yellow, 3), corners: 10)
        .Round(12, 9, 12, 1.4, 2, 1.4, Flat(Hue.Ink, 2), corners: 6);

    /// <summary>
    /// The last ramp colours the stone base, not the legs. The two halves of the body share one
    /// rectangle at height 12, so they must change together; the body starts at 8 and the legs end
    /// at 9, which hides the joints.
    /// </summary>
    public static Model Sheep(Ramp wool, Ramp face, Ramp foot)
    {
        Skin curls = (s, t) => wool[Noise.At(s / 2, t / 2, 3) > .55 ? 4 : 3];
        return Yard().Box(3, 0, 4, 18, 5, 17, Skins.Stones(foot, 6, 5), Flat(foot, 4)).Box(7, 5, 7, 2, 4, 2, Flat(face, 2))
            .Box(14, 5, 7, 2, 4, 2, Flat(face, 2)).Box(7, 5, 14, 2, 4, 2, Flat(face, 2)).Box(14, 5, 14, 2, 4, 2, Flat(face, 2))
            .Loft(new(6, 6, 12, 12), 8, new(4.5, 5, 15, 14), 12, curls).Loft(new(4.5, 5, 15, 14), 12, new(7, 7, 10, 10), 18, curls, curls)
            .Box(8.5, 13, 17, 7, 7, 4, Flat(face).With(PixelMap.Read("k:ink1", "k...k"), 1, 3), Flat(face, 4)).Box(8, 19, 16, 8, 3, 4, curls, curls)
            .Box(6, 17, 17, 2.4, 1.6, 2, Flat(face, 2)).Box(15.6, 17, 17, 2.4, 1.6, 2, Flat(face, 2));
    }

    /// <summary>
    /// The figure is a flat picture on a box whose own skins are empty, so only the letters show.
    /// The picture is 14 wide like the box, and its seven rows, placed at 1, leave one of the nine
    /// free on either side.
    /// </summary>
    public static Model Vane() =>
        Yard().Box(8, 0, 8, 8, 4, 8, Skins.Stones(Hue.Stone, 4, 4), Flat(Hue.Stone, 4)).Box(11, 4, 11, 2, 24, 2, Flat(Hue.Ink, 2))
            .Box(6, 21, 11.5, 12, 1.2, 1, Flat(Hue.Ink, 3)).Box(11.5, 21, 6, 1, 1.2, 12, Flat(Hue.Ink, 3))
        .Box(5, 27, 11.5, 14, 9, 1, Skins.Plain(default(Ink)).With(PixelMap.Read("y:yellow4 Y:yellow3 r:red3", """
            ...........r..
            yy........yyy.
            yyy......yyyYY
            .yyyyyyyyyyy..
            ..yyyyyyyyy...
            ...yyyyyyy....
            .....yy.......
            """), 0, 1), Skins.Plain(default(Ink)));

    public static Model BigClock()
    {
        var stone = Skins.Stones(Hue.Cream, 6, 5);
        // The clock is on all four walls, the round piece only on the first. The knob starts at
        // 47, one below the roof's point at 48, so that it sits on the tip without a gap.
        return Yard().Box(4, 0, 4, 16, 4, 16, Skins.Stones(Hue.Stone, 6, 4), Flat(Hue.Stone, 4))
            .Box(6, 4, 6, 12, 30, 12, stone.With(Decor.Clock, 1, 17).With(Decor.Round, 3, 5), right: stone.With(Decor.Clock, 1, 17),
            back: stone.With(Decor.Clock, 1, 17), left: stone.With(Decor.Clock, 1, 17))
            .Box(5, 34, 5, 14, 2, 14, Flat(Hue.Yellow)).Loft(new(4, 4, 16, 16), 36, new(11.5, 11.5, 1, 1), 48, Skins.Tiles(Hue.Red, 5, 4))
            .Round(12, 47, 12, 1.4, 3, 0, Flat(Hue.Yellow, 4), corners: 6);
    }

    /// <summary>The lower storey of a tower. Another storey can be set on it, at the height that the building's row in the table gives.</summary>
    public static Model TowerFoot() =>
        Yard().Box(3, 0, 3, 18, 4, 18, Skins.Stones(Hue.Stone, 6, 4), Flat(Hue.Stone, 4))
            .Box(5, 4, 5, 14, 19, 14, Skins.Stones(Hue.Cream, 6, 5).With(Decor.Round, 4, 6))
        .Box(4, 23, 4, 16, 2, 16, Flat(Hue.Wood), Flat(Hue.Wood, 4));

    public static Model TowerClock()
    {
        var wall = Skins.Planks(Hue.Blue, 4).With(Decor.Clock, 1, 3);
        // Heights count from this storey's own floor at 0. The wall is 13 wide and centred, so it
        // fits on the 16 wide ledge that ends TowerFoot.
        return new Model(1, 1).Box(5.5, 0, 5.5, 13, 17, 13, wall, right: wall, back: wall, left: wall).Box(4.5, 17, 4.5, 15, 2, 15, Flat(Hue.Cream, 4))
            .Loft(new(3.5, 3.5, 17, 17), 19, new(11.5, 11.5, 1, 1), 33, Skins.Tiles(Hue.Teal, 5, 4))
            .Round(12, 32, 12, 1.4, 3, 0, Flat(Hue.Yellow, 4), corners: 6);
    }

    /// <summary>It shines at night, so it has no shadow on the grass: that would shine, too.</summary>
    public static Model MoonLantern() =>
        new Model(1, 1).Round(12, 0, 12, 5, 4, 4, Skins.Stones(Hue.Purple, 4, 4), Flat(Hue.Purple, 4), corners: 8)
            .Round(12, 4, 12, 1.6, 13, 1.6, Flat(Hue.Purple), corners: 8)
        .Round(12, 17, 12, 2, 4, 6, Flat(Hue.Foam, 4), corners: 10).Round(12, 21, 12, 6, 4, 6, Flat(Hue.Foam, 5), corners: 10)
        .Round(12, 25, 12, 6, 4, 2, Flat(Hue.Foam, 4), corners: 10).Round(12, 29, 12, 3, 3, 0, Flat(Hue.Purple), corners: 8);

    public static Model Topiary()
    {
        Skin leaf = (s, t) => Hue.Leaf[Noise.At(s / 2, t / 2, 4) > .6 ? 4 : 3];
        // Two rounds get a leaf top as well, because their upper edge is wider than the part set
        // on them and leaves a ledge in view: 6 against 4, and 3.4 against 2.
        return Yard().Box(6, 0, 6, 12, 6, 12, Skins.Boards(Hue.Cream, 4), Flat(Hue.Earth)).Round(12, 6, 12, 1.4, 5, 1.4, Flat(Hue.Wood), corners: 6)
            .Round(12, 9, 12, 4, 3, 7, leaf, corners: 12).Round(12, 12, 12, 7, 4, 6, leaf, leaf, corners: 12).Round(12, 16, 12, 4, 2, 5, leaf, corners: 12)
            .Round(12, 18, 12, 5, 4, 3.4, leaf, leaf, corners: 12).Round(12, 22, 12, 2, 5, 0, leaf, corners: 8);
    }

    /// <summary>
    /// The ropes run from 7 to 25: they start inside the seat, whose top is at 7.2, and end at the
    /// underside of the crossbar.
    /// </summary>
    public static Model Swing() =>
        Yard().Box(3, 0, 4, 2, 26, 2, Flat(Hue.Red)).Box(3, 0, 18, 2, 26, 2, Flat(Hue.Red)).Box(19, 0, 4, 2, 26, 2, Flat(Hue.Red))
            .Box(19, 0, 18, 2, 26, 2, Flat(Hue.Red)).Box(3, 26, 4, 18, 2, 16, Skins.Plain(default(Ink)), Skins.Plain(default(Ink)))
        .Box(2, 25, 11, 20, 2.4, 2.4, Flat(Hue.Red, 4)).Box(3, 25, 4, 2, 2, 16, Flat(Hue.Red, 4)).Box(19, 25, 4, 2, 2, 16, Flat(Hue.Red, 4))
        .Box(8, 7, 13, .8, 18, .8, Flat(Hue.Cream, 4)).Box(15.4, 7, 13, .8, 18, .8, Flat(Hue.Cream, 4))
        .Box(7, 5.6, 10.5, 10, 1.6, 5, Flat(Hue.Wood, 4), Flat(Hue.Wood, 5));

    /// <summary>
    /// The picture of holds is 14 wide and placed at 2, so the 18 wide wall keeps an equal margin
    /// on both sides. The rope hangs right before the wall and ends level with its top at 16.
    /// </summary>
    public static Model WallCourse() =>
        Yard().Box(3, 0, 4, 18, 16, 3,
            Skins.Boards(Hue.Wood, 4)
                .With(PixelMap.Read("r:red3 b:blue3 y:yellow4",
                "..r.......y...\n..............\n......b.......\n..............\n..y.......r...\n..............\n......b......."), 2, 5), Flat(Hue.Wood, 4))
        .Box(5, 0, 15, 3, 6, 3, Flat(Hue.Red), Flat(Hue.Red, 4)).Box(11, 0, 17, 3, 9, 3, Flat(Hue.Yellow), Flat(Hue.Yellow, 4))
        .Box(17, 0, 14, 3, 4, 3, Flat(Hue.Blue), Flat(Hue.Blue, 4)).Box(9, 3, 7, .8, 13, 1, Flat(Hue.Straw, 4));

    public static Model Mirror()
    {
        // The frame is tested by the last pixel of a 14 by 22 face, so 13 and 21 must follow the
        // size of the box below.
        Skin fog = (s, t) => s is 0 or 13 || t is 0 or 21 ? Hue.Yellow[4] : Hue.Foam[Noise.Soft(s / 4.0, t / 4.0, 9, 3) > .5 ? 5 : 3];
        return Yard().Box(4, 0, 9, 16, 3, 7, Flat(Hue.Purple), Flat(Hue.Purple, 4)).Box(5, 3, 11, 14, 22, 2, fog, Flat(Hue.Yellow), back: Flat(Hue.Purple))
            .Round(12, 25, 12, 3, 4, 0, Flat(Hue.Yellow, 4), corners: 8);
    }

    /// <summary>
    /// The pointer is a wedge: its depth shrinks from 8 to 1 while the edge at depth 8 stays
    /// upright. It starts at 11.6, the top of the plate.
    /// </summary>
    public static Model MoonDial() =>
        Yard().Round(12, 0, 12, 10, 3, 10, Skins.Stones(Hue.Purple, 5, 3), (s, t) => Hue.Cream[s % 6 == 0 || t % 6 == 0 ? 3 : 4], corners: 14)
            .Round(12, 3, 12, 4, 7, 3, Flat(Hue.Cream), corners: 8).Round(12, 10, 12, 6.4, 1.6, 6.4, Flat(Hue.Yellow), Flat(Hue.Cream, 5), corners: 12)
        .Loft(new(11.5, 8, 1, 8), 11.6, new(11.5, 8, 1, 1), 19, Flat(Hue.Yellow, 4));

    /// <summary>A flag in the wind. After eight steps its movement begins again.</summary>
    public static Canvas Flag(Ramp cloth, int step)
    {
        var art = new Canvas(22, 40).Rect(2, 4, 2, 35, Hue.Wood[4]).Rect(3, 4, 1, 35, Hue.Wood[2]).Rect(1, 2, 4, 3, Hue.Yellow[4]);
        for (int x = 0; x < 16; x++)
        {
            // One wave is 16 columns long and each step moves it by two, so eight steps make a
            // full turn. The factor deep grows from 0 at the pole to 1 at column 5, which keeps
            // the cloth fastened there.
            double wave = Math.Sin((x - step * 2) * Math.PI / 8), deep = Math.Min(1, x / 5.0);
            int top = 6 + (int)Math.Round(wave * 1.6 * deep) + x / 8;
            // The cloth narrows from 13 rows at the pole to 10 at its free end.
            for (int y = 0; y < 13 - x / 4; y++)
                art[4 + x, top + y] = y is > 3 and < 7 ? Hue.Cream[wave > 0 ? 4 : 3] : cloth[wave > .4 ? 4 : wave > -.5 ? 3 : 2];
        }
        return art.Outline();
    }

    /// <summary>Tall board on two posts; its paper stays free for a number.</summary>
    public static Canvas RankingBoard()
    {
        // The paper skin fits a 42 by 42 face: a dark line at 3 and 38 encloses a clear field of
        // 34 by 34, from 4 to 37. Resizing the board means changing these numbers too.
        Skin wood = Skins.Boards(Hue.Wood, 6),
            paper = (s, t) => s is > 3 and < 38 && t is > 3 and < 38 ? Hue.Cream[5] : Hue.Wood[s is 3 or 38 || t is 3 or 38 ? 2 : 4];
        var m = new Model(2, 2) { Ground = Hue.Turf }.Box(4, 0, 22, 3, 56, 3, wood).Box(41, 0, 22, 3, 56, 3, wood)
            .Box(3, 14, 25, 42, 42, 2, paper, Skins.Plain(Hue.Wood, 4))
            .Gable(new(3, 19, 42, 10), 56, 3, Skins.Tiles(Hue.Red), Skins.Plain(Hue.Cream, 4), Skins.Plain(Hue.Wood))
            .Round(24, 66, 24, 4, 8, 1, Skins.Plain(Hue.Yellow, 4));
        var s = m.Draw();
        // Aligned to the bottom, so the foot of the drawing stays at the canvas's last row
        // whatever its height.
        return new Canvas(96, 128).Draw(s.Art, 0, 128 - s.Art.H);
    }
}
