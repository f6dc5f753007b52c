/*
 * Builds the models of a map cell's stands and benches from three kinds of part: boxes placed by a
 * corner, rounds placed by their centre, and lofts that run from one rectangle to another higher
 * up. A cell measures 24 units each way, with x across, y up and z towards the viewer. A public
 * method starts from a fresh model, chains parts onto it with fixed coordinates and returns it, so
 * the methods depend on no earlier call. Colour comes from skins, functions of a place (s, t) on a
 * face, or from pixel pictures laid over them. The static pictures here are sized for the small
 * sign of Stand or the larger sheet of Board.
 */
namespace painter.world;

/// <summary>Stands, boards and machines of one cell: what the player touches to shop, swap and look things up.</summary>
static class Stands
{
    /// <summary>
    /// A higher step is a lighter shade. Parts here often pair a side at step 3 with a top at 4,
    /// and that difference is what makes the upper edge readable.
    /// </summary>
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    /// <summary>
    /// One cell with turf under it. It makes a new model on each call, which matters because the
    /// parts are then added to that very model.
    /// </summary>
    static Model Yard() => new(1, 1) { Ground = Hue.Turf };

    /// <summary>A counter under a striped roof, with a sign that tells the trade.</summary>
    public static Model Stand(Ramp stripe, Ramp wares, Canvas sign)
    {
        // The counter is 9 high, so 9 is also the y at which the wares below are set down.
        var m = Yard().Box(2, 0, 9, 20, 9, 8, Skins.Boards(Hue.Wood, 4), Skins.Boards(Hue.Wood, 5));
        // The back posts (z 3) rise to 24 and end inside the sloping roof, while the front ones (z
        // 17) stop at 19, below its lower rim at 20. A change of the roof's heights needs new post
        // heights, too.
        foreach (var (x, z) in ((int, int)[])[(2, 3), (20, 3), (2, 17), (20, 17)]) m.Box(x, 0, z, 2, z < 9 ? 24 : 19, 2, Flat(Hue.Wood, 4));
        // Three heaps at x 6.5, 12 and 17.5, so the middle one sits at the centre of the cell.
        // It's also one step lighter, to tell it from its neighbours.
        for (int i = 0; i < 3; i++) m.Round(6.5 + i * 5.5, 9, 13, 2, 3, 1.6, Flat(wares, i == 1 ? 4 : 3), corners: 8);
        // Stripes of three units: s 0 to 2 takes the trade's colour, 3 to 5 cream, and 6 starts
        // again.
        Skin cloth = (s, t) => s % 6 < 3 ? stripe[3] : Hue.Cream[4];
        // Both rectangles begin at z 2, but the depth shrinks from 19 to 8 on the way up: the back
        // stays upright and the front slopes from z 21 to z 10. The sign hangs before the lower
        // edge, and its 12 × 10 front must match the size that Plate paints.
        return m.Loft(new(1, 2, 22, 19), 20, new(1, 2, 22, 8), 27, cloth, cloth)
            .Box(6, 19, 21, 12, 10, 1, Plate(sign), Flat(Hue.Wood, 4));
    }

    /// <summary>A framed sign, 12 × 10.</summary>
    static Skin Plate(Canvas sign) =>
        Skins.Plain(default(Ink))
            .With(new Canvas(12, 10).Rect(0, 0, 12, 10, Hue.Wood[2]).Rect(1, 1, 10, 8, Hue.Cream[5]).Draw(sign, (12 - sign.W) / 2, (10 - sign.H) / 2), 0, 0);

    /// <summary>A board with a small roof and papers.</summary>
    public static Model Board(Ramp roof, Canvas papers) => Yard()
        .Box(3, 0, 10, 2, 24, 2, Flat(Hue.Wood)).Box(19, 0, 10, 2, 24, 2, Flat(Hue.Wood))
        .Box(3, 8, 12, 18, 14, 1.5, Flat(Hue.Wood, 4).With(papers, 1, 1), Flat(Hue.Wood, 4))
        .Gable(new(3, 9, 18, 5), 23, 2, Skins.Tiles(roof, 4, 3), Flat(Hue.Cream, 4), Flat(Hue.Wood), thick: 2);

    /// <summary>
    /// Each picture has a key of letters, each with a ramp and a step, and then its rows from the
    /// top; a dot stays see-through. The small ones are 6 wide and 4 to 6 high, so Plate can centre
    /// them inside its frame: Gem, 6 × 4, lands at (3, 3). Trophies and Papers are 16 × 12, which
    /// fills Board's 18 × 14 sheet but for a rim of one.
    /// </summary>
    public static readonly Canvas
        Gem = PixelMap.Read("f:foam5 F:foam3 b:blue4", ".ffff.\nfFbbFf\n.fbbf.\n..ff.."),
        Hammer = PixelMap.Read("s:stone4 S:stone2 w:wood1", "ssssS.\nssssS.\n..w...\n..w...\n..w..."),
        Hat = PixelMap.Read("b:ink2 r:red3", ".bbbb.\n.bbbb.\n.rrrr.\nbbbbbb"),
        Cog = PixelMap.Read("s:stone4 S:stone2", "s.ss.s\n.ssss.\nssSSss\nssSSss\n.ssss.\ns.ss.s"),
        Coins = PixelMap.Read("y:yellow4 s:cloud4 c:orange3", ".yy...\nyyyyss\n.yysss\n.cc.ss\ncccc..\n.cc..."),
        Purse = PixelMap.Read("w:earth2 W:earth4 y:yellow4", "..ww..\n.WWWW.\nWWyyWW\nWWyyWW\n.WWWW."),
        Swap = PixelMap.Read("r:red3 b:blue3", "..r...\nrrrr..\n..r...\n...b..\n..bbbb\n...b.."),
        Box = PixelMap.Read("w:straw4 W:straw2 r:red3", "wwrrww\nwwrrww\nWWWWWW\nwwrrww\nwwrrww"),
        Star = PixelMap.Read("y:yellow5 Y:yellow3", "..yy..\nyyyyyy\n.yyyy.\n.YYYY.\nYY..YY"),
        Seven = PixelMap.Read("r:red3", "rrrrr.\n...rr.\n..rr..\n..r...\n..r..."),
        Trophies = PixelMap.Read("y:yellow4 Y:yellow2 s:stone5 S:stone2 o:orange3 c:cream5", """
            cccccccccccccccc
            cYyyyYcssssccooo
            ccyyycccsscccooc
            ccYyYccSssSccooc
            cccyccccSccccocc
            ccyyycccssscoooc
            cccccccccccccccc
            cccccccccccccccc
            cYyYccoooccSssSc
            ccycccococcccscc
            cyyycooooccssssc
            cccccccccccccccc
            """),
        Papers = PixelMap.Read("c:cream5 C:cream3 k:ink3 r:red3 f:foam4", """
            .ccccc..ccccccc.
            .crrrc..ckkkkkc.
            .ckkkc..ckkkkcc.
            .ckkcc..cccccccc
            .ccccc.fffffff..
            .......fkkkkkf..
            cccccc.fkkkkff..
            crkkkc.fffffff..
            ckkkcc..........
            cccccc..cccccc..
            ........ckkkrc..
            ........cccccc..
            """);

    /// <summary>
    /// Question has the small size for Plate, Records the 16 × 12 of a board's sheet.
    /// </summary>
    public static readonly Canvas
        Question = PixelMap.Read("b:blue3", ".bbb..\nbb.bb.\n..bb..\n......\n..bb.."),
        Records = PixelMap.Read("c:cream5 y:yellow4 s:stone4 o:orange3 k:ink3 r:red3", """
            cccccccccccccccc
            cccrrrrrrrrrrccc
            cccccccccccccccc
            cyyckkkkkkcckkkc
            cyycccccccccccc.
            cccccccccccccccc
            csscckkkkcccckkc
            cssccccccccccccc
            cccccccccccccccc
            coockkkkkccccckc
            cooccccccccccccc
            cccccccccccccccc
            """);

    /// <summary>Rows of green things that smell, behind a low fence.</summary>
    public static Model HerbPatch()
    {
        // The top face is 20 × 17, so s 0 and 19 and t 0 and 16 form a wooden rim of one unit
        // around the soil. These limits have to follow the box's size.
        var m = Yard().Box(2, 0, 4, 20, 4, 17, Skins.Boards(Hue.Wood, 4),
            (s, t) => s < 1 || t < 1 || s > 18 || t > 15 ? Hue.Wood[4] : Hue.Earth[Noise.At(s, t, 6) > .6 ? 3 : 2]);
        // One ramp for each row, from the back to the front; the row loop must not run past this
        // list.
        Ramp[] herbs = [Hue.Leaf, Hue.Grass, Hue.Teal];
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 3; i++)
            {
                // A for loop has a single variable that all its lambdas share. This copy holds the
                // row's own ramp, so the colour stays right even if the skin is called after the
                // loop has moved on.
                Ramp herb = herbs[row];
                Skin leaves = (s, t) => herb[Noise.At(s, t, row + 4) > .5 ? 4 : 3];
                // Rows stand at z 7.5, 12.5 and 17.5 and are 5, 4 and 3 high, so the front ones
                // don't hide those behind.
                m.Round(6 + i * 6, 4, 7.5 + row * 5, 1.6, 3 + (2 - row), 2.6, leaves, leaves, corners: 8);
                // Only the middle row blooms. Its herbs start at 4 and are 4 high, hence the
                // blossoms at y 8.
                if (row == 1) m.Round(6 + i * 6, 8, 12.5, 1.4, 1.4, .8, Flat(i == 1 ? Hue.Pink : Hue.Purple, 4), corners: 6);
            }
        // A stake with a label before it. The leaf picture is 5 × 3 on a 7 × 5 face, which leaves
        // a margin of one all round.
        return m.Box(18, 0, 21, 1.4, 9, 1.4, Flat(Hue.Wood))
            .Box(15, 7, 22, 7, 5, 1, Flat(Hue.Cream, 5).With(PixelMap.Read("g:leaf3", ".g.g.\n..g..\n..g.."), 1, 1), Flat(Hue.Wood));
    }

    /// <summary>A bench where somebody makes something out of something else.</summary>
    public static Model OddsAndEnds() =>
        Yard().Box(2, 7, 6, 20, 2, 12, Flat(Hue.Wood), Skins.Boards(Hue.Wood, 5)).Box(3, 0, 7, 2, 7, 2, Flat(Hue.Wood, 2))
            .Box(19, 0, 7, 2, 7, 2, Flat(Hue.Wood, 2)).Box(3, 0, 15, 2, 7, 2, Flat(Hue.Wood, 2)).Box(19, 0, 15, 2, 7, 2, Flat(Hue.Wood, 2))
        .Box(3, 9, 6, 18, 12, 1.4,
        Skins.Boards(Hue.Teal, 4)
            .With(PixelMap.Read("s:stone5 w:wood4 y:yellow4", ".sss...y...w..w.\n..w...yyy..w..w.\n..w...yyy..wwww.\n..w....y....ww.."), 1, 4),
            Flat(Hue.Wood, 4))
        .Round(7, 9, 12, 2, 5, 2, Flat(Hue.Yellow, 4), Flat(Hue.Ink, 2), corners: 8).Round(7, 14, 12, 2.4, 1.4, .6, Flat(Hue.Ink, 2), corners: 8)
        .Round(13, 9, 13, 2.6, 2.4, 1.6, Flat(Hue.Orange, 4), corners: 8).Box(16, 9, 10, 4, 3, 5, Flat(Hue.Red), Flat(Hue.Red, 4))
        .Box(9, 0, 19, 6, 5, 4, Buildings.Crate, Buildings.Crate);

    /// <summary>A round pillar full of notices.</summary>
    public static Model NoticePillar()
    {
        // The pillar is 21 high, so this leaves a green band of two units at the foot and at the
        // top. Between them, notices fill squares of 7 × 7, and the sum of column and row picks
        // one of three kinds, so that a notice differs from the next one beside or above it. At s
        // 8, t 9 the sum is 1 + 1 = 2, the yellow kind, and t % 7 = 2 makes it a line of writing.
        Skin paper = (s, t) => t is < 2 or > 18 ? Hue.Leaf[2]
            : ((s / 7 + t / 7) % 3) switch
            {
                0 => t % 7 == 3 && s % 7 is > 0 and < 6 ? Hue.Ink[3] : Hue.Cream[5],
                1 => s % 7 is 2 or 3 or 4 && t % 7 is 2 or 3
            ? Hue.Cream[5] : Hue.Red[3],
                _ => t % 7 is 2 or 4 ? Hue.Ink[2] : Hue.Yellow[4]
            };
        // The parts are stacked by hand: foot to 3, papers to 24, brim to 26, cone to 32, knob on
        // top. If one height changes, the y of all parts above it must move along.
        return Yard().Round(12, 0, 12, 8, 3, 7.4, Skins.Stones(Hue.Stone, 5, 3), Flat(Hue.Stone, 4), corners: 12)
            .Round(12, 3, 12, 6.4, 21, 6.4, paper, corners: 12)
            .Round(12, 24, 12, 8, 2, 8, Flat(Hue.Leaf), Flat(Hue.Leaf, 4), corners: 12).Round(12, 26, 12, 7, 6, 1, Flat(Hue.Leaf, 4), corners: 12)
            .Round(12, 32, 12, 1.4, 2.4, .4, Flat(Hue.Yellow, 4), corners: 6);
    }

    /// <summary>A chest with a slit for coins. Its lid is made of the same metal as the coins.</summary>
    public static Model CoinBox(Ramp metal) => Yard()
        .Box(4, 0, 5, 16, 12, 13,
        Skins.Planks(Hue.Wood, 4).With(PixelMap.Read("a:cream5 b:ink1", ".aaaa.\naabbaa\naabbaa\n.aaaa.").Swap(Hue.Cream, metal), 5, 3))
        .Loft(new(3, 4, 18, 15), 12, new(5, 7, 14, 9), 17, Flat(metal), (s, t) => s is > 3 and < 10 && t is 4 or 5 ? Hue.Ink[1] : metal[4])
        .Box(3, 0, 18, 2, 13, 1, Flat(metal, 4)).Box(19, 0, 18, 2, 13, 1, Flat(metal, 4)).Round(17, 0, 21, 2, 1.4, 2, Flat(metal, 4), corners: 8)
        .Round(7, 0, 21.5, 2, 1.4, 2, Flat(metal, 4), corners: 8);

    /// <summary>
    /// The rim is two units wide on the 20 × 9 top, and the straw is painted inside it. The two
    /// heaps start at y 6, one below the top at 7, so they seem to lie in the trough and not on it.
    /// </summary>
    public static Model Trough() =>
        Yard().Box(2, 2, 8, 20, 5, 9, Skins.Planks(Hue.Wood, 4),
            (s, t) => s < 2 || s > 17 || t < 2 || t > 6 ? Hue.Wood[4] : Hue.Straw[Noise.At(s, t, 3) > .5 ? 4 : 3])
        .Box(4, 0, 10, 2, 2, 5, Flat(Hue.Wood, 2)).Box(18, 0, 10, 2, 2, 5, Flat(Hue.Wood, 2)).Round(8, 6, 12, 3, 3, 1, Flat(Hue.Straw, 4), corners: 7)
        .Round(15, 6, 13, 3.4, 3, 1, Flat(Hue.Straw), corners: 7);

    /// <summary>A pool of warm water with steam over it.</summary>
    public static Model Spring(Ramp rim, int size = 1)
    {
        // Centre and radius grow with the size: one cell gives 12 and 11, two give 24 and 22.
        double c = 12 * size, r = 11 * size;
        // The water is three units narrower than the rim and ends at 4.4, just above the rim's 4,
        // so that its surface isn't hidden. Dividing s by 3 before the noise stretches the ripples
        // sideways.
        var m = new Model(size, size) { Ground = Hue.Turf }.Round(c, 0, c, r, 4, r, Skins.Stones(rim, 5, 4), Flat(rim, 4), corners: 14)
            .Round(c, 3.2, c, r - 3, 1.2, r - 3, Flat(Hue.Foam, 2), (s, t) => Hue.Foam[Noise.At(s / 3, t, 2) > .7 ? 4 : 3], corners: 14);
        // A wisp is two rounds: the lower widens from 1.4 to 2.2, the upper starts where that
        // ends, four units up and one to the right, and closes to .4. So it leans as it rises.
        foreach (var (x, z, h) in ((double, double,
            double)[])[(9, 8, 14), (14, 11, 11), (10, 14, 8)]) m.Round(x, h, z, 1.4, 4, 2.2, Flat(Hue.Cloud, 4), corners: 7)
            .Round(x + 1, h + 4, z, 1.6, 3, .4, Flat(Hue.Cloud, 5), corners: 7);
        return m.Box(2, 0, 20, 4, 5, 3, Flat(Hue.Wood, 4));
    }

    /// <summary>
    /// The barrel narrows from 8 to 7, so the two hoops need different radii, 8.4 and 7.6, to stand
    /// out from it. The second ramp shows only on top of the barrel and of the cup below the spout.
    /// </summary>
    public static Model Pump(Ramp body, Ramp pep) => Yard()
        .Round(12, 0, 10, 8, 13, 7, Skins.Planks(Hue.Wood, 4), Flat(pep, 4), corners: 12).Round(12, 3, 10, 8.4, 1.4, 8.4, Flat(body), corners: 12)
        .Round(12, 10, 10, 7.6, 1.4, 7.6, Flat(body), corners: 12)
        .Round(12, 13, 10, 2.4, 12, 2, Flat(body), Flat(body, 4), corners: 8).Box(12, 22, 9.3, 10, 1.6, 1.6, Flat(body, 4))
        .Box(20.4, 18, 9.3, 1.6, 5, 1.6, Flat(Hue.Wood, 4)).Box(10.8, 16, 11, 2.4, 2, 6, Flat(body, 4))
        .Round(12, 0, 20, 2.8, 4, 3.4, Flat(body, 4), Flat(pep, 4), corners: 8);

    /// <summary>
    /// The bench top ends at 8, where the chest begins. Its 11 × 8 top is painted as a red rim
    /// around yellow, and the thin upright box along its back edge makes the lid look open.
    /// </summary>
    public static Model ChestBench() =>
        Yard().Box(2, 6, 6, 20, 2, 13, Flat(Hue.Wood), Skins.Boards(Hue.Wood, 5)).Box(3, 0, 7, 2, 6, 2, Flat(Hue.Wood, 2))
            .Box(19, 0, 7, 2, 6, 2, Flat(Hue.Wood, 2)).Box(3, 0, 16, 2, 6, 2, Flat(Hue.Wood, 2)).Box(19, 0, 16, 2, 6, 2, Flat(Hue.Wood, 2))
        .Box(5, 8, 8, 11, 5, 8, Skins.Planks(Hue.Red, 3), (s, t) => s is 0 or 10 || t is 0 or 7 ? Hue.Red[3] : Hue.Yellow[4])
        .Box(5, 13, 7, 11, 5, 2, Flat(Hue.Red), Flat(Hue.Yellow, 4)).Box(18, 8, 12, 1, 4, 1, Flat(Hue.Stone, 4));

    /// <summary>
    /// The loft widens from 4 × 4 to 12 × 10 on its way up, and its dark top reads as an opening.
    /// The post ends at 26, inside the loft that starts at 24, so no gap shows.
    /// </summary>
    public static Model Whistle() => Yard().Box(11, 0, 11, 2.4, 26, 2.4, Flat(Hue.Wood)).Box(8, 0, 8, 8, 3, 8, Skins.Stones(Hue.Stone, 4, 3))
        .Loft(new(10, 12, 4, 4), 24, new(6, 10, 12, 10), 33, Flat(Hue.Yellow), Flat(Hue.Ink, 1)).Box(13, 24, 12, 6, 3, 3, Flat(Hue.Yellow, 4));

    /// <summary>
    /// The right end is cut wood. The distance |s - 4| + |t - 4| is dark below 2 and at exactly 4,
    /// which gives a core and one ring: (4, 5) is 1 and dark, (6, 4) is 2 and light, (0, 4) is 4
    /// and dark again.
    /// </summary>
    public static Model BugLog() =>
        Yard().Box(3, 0, 8, 18, 8, 8, Skins.Planks(Hue.Wood, 4), Flat(Hue.Leaf),
            right: (s, t) => Math.Abs(s - 4) + Math.Abs(t - 4) is < 2 or 4 ? Hue.Wood[2] : Hue.Wood[4])
            .Box(5, 8, 9, 6, 2, 5, Flat(Hue.Leaf, 4), Buildings.Blossom)
        .Round(17, 0, 19, 1, 7, 1, Flat(Hue.Leaf, 2), corners: 6).Round(17, 7, 19, 2.6, 2, 1.4, Flat(Hue.Pink, 4), corners: 7)
        .Round(6, 0, 19, 1, 5, 1, Flat(Hue.Leaf, 2), corners: 6).Round(6, 5, 19, 2.4, 2, 1, Flat(Hue.Yellow, 4), corners: 7);

    /// <summary>A little jetty: it stands on water.</summary>
    public static Model FishingSpot()
    {
        // It starts from a bare model and not from Yard, as turf would cover the water.
        var m = new Model(1, 1);
        // The posts start at -3, below the surface, and end at 5, level with the top of the deck.
        foreach (var (x, z) in ((int, int)[])[(3, 3), (19, 3), (3, 19), (19, 19)]) m.Box(x, -3, z, 2, 8, 2, Flat(Hue.Wood, 2));
        return m.Box(2, 3, 2, 20, 2, 20, Flat(Hue.Wood), Skins.Boards(Hue.Wood, 5)).Round(9, 5, 9, 3, 4, 3, Flat(Hue.Red), Flat(Hue.Red, 4), corners: 8)
            .Round(17, 5, 7, 2.6, 4, 3, Flat(Hue.Foam), Flat(Hue.Sea, 3), corners: 8).Box(14, 5, 17, 1, 20, 1, Flat(Hue.Straw, 4));
    }

    public static Model DateBench()
    {
        // Halving s and t makes flecks of 2 × 2. The cases are tried in order: .8 is pink, .6 red,
        // and .55 or less stays leaf.
        Skin roses = (s, t) => Noise.At(s / 2, t / 2, 8) switch { > .7 => Hue.Pink[4], > .55 => Hue.Red[4], _ => Hue.Leaf[3] };
        // Two hedges of 24 carry a loft that narrows from 20 to 14, which together read as an
        // arch. The bench stands in the 14 units between them, from x 5 to 19.
        return Yard().Box(2, 0, 5, 3, 24, 4, roses, roses).Box(19, 0, 5, 3, 24, 4, roses, roses).Loft(new(2, 4, 20, 6), 24, new(5, 5, 14, 4), 29, roses, roses)
            .Box(5, 4, 9, 14, 2, 6, Flat(Hue.Cream, 4), Flat(Hue.Cream, 5)).Box(5, 6, 8, 14, 6, 1.4, Skins.Boards(Hue.Cream, 3))
            .Box(6, 0, 10, 2, 4, 4, Flat(Hue.Cream)).Box(16, 0, 10, 2, 4, 4, Flat(Hue.Cream));
    }
}
