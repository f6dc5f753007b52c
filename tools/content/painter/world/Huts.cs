/*
 * Describes each building as a model put together from boxes, rounds, gables and lofts; drawing is
 * left to the caller. Most methods begin with Yard, which lays the ground, and chain their parts
 * onto it, since each call hands back the model. Gabled adds walls, door, windows and roof in one
 * step; Small builds on it, and the sheds on Small. Shelter does the same for the open roofs.
 * Height is the second number of a box, and a larger z lies nearer to the front, where the doors
 * are. A flag named away leaves out whoever or whatever is gone and keeps the rest in place.
 */
namespace painter.world;

/// <summary>Houses, halls and sheds that stand on their own: one description each, seen from all four sides.</summary>
static class Huts
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    /// <summary>
    /// It is 8 wide and 12 high. Gabled centres it with a fixed 8, so another width has to be
    /// changed there too.
    /// </summary>
    static readonly Canvas Door = PixelMap.Read("k:wood1 w:wood2 W:wood3 y:yellow4", """
        .kkkkkk.
        kWwWwWwk
        kWwWwWwk
        kWwWwWwk
        kWwWwWwk
        kWwWwWyk
        kWwWwWwk
        kWwWwWwk
        kWwWwWwk
        kWwWwWwk
        kWwWwWwk
        kWwWwWwk
        """);
    /// <summary>
    /// A square of 6. Gabled hangs it 5 above the ground, so its walls need a height of at least 11
    /// to hold it whole.
    /// </summary>
    static readonly Canvas Pane = PixelMap.Read("k:wood1 g:foam3 G:foam4", """
        kkkkkk
        kGgkgk
        kgGkgk
        kkkkkk
        kggkGk
        kkkkkk
        """);

    /// <summary>Four walls with a door in front and a tiled roof.</summary>
    public static Model Gabled(this Model m, Plan plan, double high, Skin wall, Ramp roof, bool alongX = true, int over = 2, Ramp? trim = null,
        Canvas? sign = null)
    {
        // A plan 18 wide puts the door at (18 - 8) / 2 = 5. The cast comes before the division, so
        // an odd rest is dropped and the door stays on whole columns.
        var front = wall.With(Door, (int)(plan.W - 8) / 2, 0);
        // The gable ends are as wide as the plan is deep when the roof runs along x, otherwise as
        // wide as the plan itself. The sign is centred on that width by its own, and without one
        // the end is bare wall.
        var end = sign == null ? wall : wall.With(sign, (int)((alongX ? plan.D : plan.W) - sign.W) / 2, 1);
        // The box ends at the given height and the roof starts there. The left wall gets neither
        // door nor window.
        return m.Box(plan.X, 0, plan.Z, plan.W, high, plan.D, front, right: wall.With(Pane, (int)(plan.D - 6) / 2, 5),
            back: wall.With(Pane, (int)(plan.W - 6) / 2, 5), left: wall)
            .Gable(plan, high, over, Skins.Tiles(roof, 5, 4), Flat(trim ?? Hue.Cream, 4), end, alongX, 2);
    }

    /// <summary>
    /// One cell is 24 units, so a yard of 2 offers 48 in each direction, and the parts are measured
    /// to fit that.
    /// </summary>
    static Model Yard(int cells = 1, Ramp? ground = null) => new(cells, cells) { Ground = ground ?? Hue.Turf };

    /// <summary>The heart of a town, on 2 × 2 cells: a hall with a clock tower.</summary>
    public static Model TownHall(Ramp? tiles = null, Ramp? flag = null)
    {
        var wall = Skins.Plaster(Hue.Cream).Above(0, Skins.Stones(Hue.Stone, 7, 4), 5);
        // Shaft, ledge and roof all take their place from this plan, but the peak of the roof at
        // 23, 31 is written out and has to be moved along with it.
        var tower = new Plan(16, 24, 15, 15);
        // A plinth 2 high carries everything, hence the starts at 2. The tower goes up from there
        // to 48, its ledge overlaps it by one and ends at 49, where the roof begins. The flagpole
        // starts at 65, below the peak at 67, so that no gap shows.
        var m = Yard(2)
            .Box(1, 0, 1, 46, 2, 46, Skins.Stones(Hue.Stone, 8, 4), (s, t) => Hue.Cream[s % 8 < 1 || t % 8 < 1 ? 3 : 4])
            .Box(4, 2, 5, 40, 25, 25, wall.Row(Decor.Arch, 2, 8, 31, 2), right: wall.Row(Decor.Arch, 3, 8, 11, 2), back: wall.Row(Decor.Arch, 4, 8, 12, 3))
            .Gable(new(4, 5, 40, 25), 27, 3, Skins.Tiles(tiles ?? Hue.Blue, 6, 5), Flat(Hue.Yellow), Skins.Plaster(Hue.Cream).With(Decor.Round, 9, 3))
            .Box(tower.X, 2, tower.Z, 15, 46, 15, wall.With(Door, 4, 0).With(Decor.Clock, 2, 32).With(Decor.Round, 4, 19),
            right: wall.With(Decor.Clock, 2, 32).With(Decor.Round, 4, 19))
            .Box(tower.X - 1, 47, tower.Z - 1, 17, 2, 17, Flat(Hue.Cream, 4))
            .Loft(tower.Grow(3), 49, new(23, 31, 1, 1), 67, Skins.Tiles(tiles ?? Hue.Blue, 5, 5))
            .Box(23, 65, 31, 1.6, 15, 1.6, Flat(Hue.Wood, 4))
            .Box(24.5, 72, 31.3, 11, 7, 1, (s, t) => t == 3 || s == 3 ? Hue.Yellow[4] : (flag ?? Hue.Red)[3], Flat(flag ?? Hue.Red));
        // The two flower beds end at 14 and begin at 34, so the tower with its door, from 16 to
        // 31, stays free between them.
        foreach (int x in (int[])[3, 34]) m.Box(x, 2, 33, 11, 3, 8, (s, t) => Hue.Leaf[t < 1 ? 2 : 3], Buildings.Blossom);
        return m;
    }

    /// <summary>A stage with a red curtain, behind which a cave begins.</summary>
    public static Model Stage()
    {
        // Columns 13 to 19 are dark up to row 14, which is the cave; its lowest three rows are a
        // little lighter. Elsewhere the folds repeat every 4 columns as dark, middle, light,
        // middle.
        Skin curtain = (s, t) => s is > 12 and < 20 && t < 15 ? Hue.Ink[t < 3 ? 1 : 0] : Hue.Red[s % 4 == 0 ? 2 : s % 4 == 2 ? 4 : 3];
        // The boards end at height 7, so curtain, posts and lamps start there. The beam lies at
        // 31, where the curtain ends.
        return Yard(2)
            .Box(3, 0, 6, 42, 7, 36, Skins.Boards(Hue.Wood, 5), Skins.Boards(Hue.Wood, 4))
            .Box(7, 7, 8, 34, 24, 4, curtain, Flat(Hue.Yellow), right: Flat(Hue.Red), back: Skins.Boards(Hue.Wood, 4))
            .Box(4, 7, 8, 4, 28, 5, Flat(Hue.Yellow)).Box(40, 7, 8, 4, 28, 5, Flat(Hue.Yellow))
            .Box(4, 31, 7, 40, 6, 7, (s, t) => s % 8 < 4 ? Hue.Red[3] : Hue.Yellow[4], Flat(Hue.Yellow))
            .Round(10, 7, 38, 2, 3, 2, Flat(Hue.Yellow, 4), corners: 8).Round(24, 7, 38, 2, 3, 2, Flat(Hue.Yellow, 4), corners: 8)
            .Round(38, 7, 38, 2, 3, 2, Flat(Hue.Yellow, 4), corners: 8)
            .Box(19, 0, 42, 10, 3, 4, Flat(Hue.Wood, 4));
    }

    /// <summary>A square hole with steps that get darker and darker.</summary>
    public static Model Stairs()
    {
        var stone = Skins.Stones(Hue.Stone, 7, 4);
        // The depth is only painted on a flat slab. Each 9 rows the colour falls by one step: rows
        // 0 to 8 take 3, 9 to 17 take 2, 18 to 26 take 1, and beyond that it is black. Every fifth
        // row is darker as the edge of a stair.
        Skin down = (s, t) => t > 26 ? Hue.Ink[0] : Hue.Purple[t % 5 == 0 ? 1 : Math.Clamp(3 - t / 9, 1, 3)];
        // Low walls close three sides; the front stays open for the gate that follows.
        var m = Yard(2).Box(4, 0, 4, 40, 1, 40, stone, down)
            .Box(4, 0, 4, 40, 8, 4, stone, Flat(Hue.Stone, 4)).Box(4, 0, 8, 4, 8, 36, stone, Flat(Hue.Stone, 4))
            .Box(40, 0, 8, 4, 8, 36, stone, Flat(Hue.Stone, 4));
        // Each cone is centred on its pillar: x + 2.5 is the middle of a width of 5, and 26 is the
        // pillar's height.
        foreach (int x in (int[])[4, 39])
            m.Box(x, 0, 38, 5, 26, 5, stone, Flat(Hue.Stone, 4)).Round(x + 2.5, 26, 40.5, 3, 5, 1, Flat(Hue.Purple, 4), corners: 6);
        return m.Box(4, 20, 39, 40, 4, 3, Flat(Hue.Stone, 4).With(Moon, 17, 0), Flat(Hue.Stone, 4));
    }

    /// <summary>
    /// It is 4 high, just like the beam of the gate that carries it.
    /// </summary>
    static readonly Canvas Moon = PixelMap.Read("p:purple4", ".pp.\npp..\npp..\n.pp.");

    /// <summary>A crooked brick house with papers before its door.</summary>
    public static Model BackRoom() => Yard(2)
        .Gabled(new(7, 6, 34, 28), 22, Skins.Stones(Hue.Red, 6, 4), Hue.Purple, trim: Hue.Ink)
        .Box(31, 24, 10, 6, 20, 6, Skins.Stones(Hue.Red, 5, 4), Flat(Hue.Ink, 2))
        .Box(5, 0, 38, 8, 4, 6, Flat(Hue.Cream, 4), Flat(Hue.Cream, 5)).Box(6, 4, 39, 6, 3, 5, Flat(Hue.Cream, 3), Flat(Hue.Cream, 4))
        .Box(36, 0, 37, 6, 7, 6, Flat(Hue.Cream, 4), Flat(Hue.Cream, 5)).Box(30, 0, 40, 5, 2, 4, Flat(Hue.Cream, 3), Flat(Hue.Cream, 5));

    /// <summary>A landing stage in the air, with a wind sock.</summary>
    public static Model AirDepot()
    {
        var m = Yard(2);
        // The posts end at 20, where the platform begins. Its top is at 24, which is why all that
        // stands on it starts there.
        foreach (var (x, z) in ((int, int)[])[(4, 4), (40, 4), (4, 40), (40, 40)]) m.Box(x, 0, z, 4, 20, 4, Flat(Hue.Wood, 2));
        m.Box(2, 20, 2, 44, 4, 44, Skins.Planks(Hue.Wood, 4), Skins.Boards(Hue.Wood, 5));
        // Each step lies 3.4 higher and .6 further back than the one before. The last starts at 17
        // and at z 43, under the edge of the platform.
        for (int i = 0; i < 6; i++) m.Box(18, 0 + i * 3.4, 46 - i * .6, 12, 1.4, 2, Flat(Hue.Wood, 4));
        // The hut is 14 high on the platform at 24, so its roof begins at 38. The wind sock
        // narrows from 4 to 3 in depth as it rises and touches the pole at x 41.
        return m.Box(6, 24, 6, 14, 14, 12, Skins.Boards(Hue.Blue, 4).With(Pane, 4, 4), right: Skins.Boards(Hue.Blue, 4))
            .Gable(new(6, 6, 14, 12), 38, 2, Skins.Tiles(Hue.Cream, 5, 4), Flat(Hue.Blue, 4), Flat(Hue.Cream), thick: 2)
            .Box(39, 24, 8, 2, 30, 2, Flat(Hue.Cream, 4)).Loft(new(41, 7, 5, 4), 48, new(41, 7.5, 5, 3), 52, (s, t) => s < 2 ? Hue.Orange[3] : Hue.Cream[4])
            .Box(28, 24, 30, 8, 7, 8, Buildings.Crate, Buildings.Crate).Box(37, 24, 33, 6, 5, 6, Buildings.Crate, Buildings.Crate);
    }

    /// <summary>A small house on one cell: its roof and what hangs at it tell whose it is.</summary>
    public static Model Small(Ramp wall, Ramp roof, bool boards = false, double high = 15) =>
        Yard().Gabled(new(3, 3, 18, 15), high, boards ? Skins.Boards(wall, 4) : Skins.Plaster(wall).Above(0, Skins.Stones(Hue.Stone, 5, 3), 3), roof);

    /// <summary>
    /// The chimney starts at 22, inside the roof, so that its foot is hidden. The yellow top sits
    /// on it at 31 and is centred on its 3 × 3 plan.
    /// </summary>
    public static Model ThinkingShed() => Small(Hue.Blue, Hue.Purple, boards: true)
        .Box(15, 22, 7, 3, 9, 3, Flat(Hue.Stone)).Round(16.5, 31, 8.5, 3.4, 6, 2, Flat(Hue.Yellow, 4), corners: 8);

    /// <summary>
    /// The poles change colour every 3 rows: 0 to 2 are red, 3 to 5 white. They stand at z 20, in
    /// front of the house, which ends at 18.
    /// </summary>
    public static Model SurveyorsHut() => Small(Hue.Cream, Hue.Teal)
        .Box(2, 0, 20, 1.5, 14, 1.5, (s, t) => t / 3 % 2 == 0 ? Hue.Red[3] : Hue.Cloud[4])
        .Box(20.5, 0, 20, 1.5, 14, 1.5, (s, t) => t / 3 % 2 == 0 ? Hue.Red[3] : Hue.Cloud[4])
        .Box(11, 22, 10, 1.4, 12, 1.4, Flat(Hue.Wood, 4)).Box(12.4, 28, 10.2, 7, 5, 1, Flat(Hue.Teal, 4));

    /// <summary>A wide barn with a round door and a basket before it.</summary>
    public static Model DozerHouse(Ramp wall, Ramp roof, Canvas sign) => Yard(2)
        .Box(2, 0, 2, 44, 1, 44, Flat(Hue.Sand), (s, t) => Hue.Straw[Noise.At(s / 2, t / 2, 9) > .6 ? 4 : 3])
        .Box(6, 1, 5, 36, 20, 28, Skins.Boards(wall, 5).With(Burrow, 10, 0), right: Skins.Boards(wall, 5).Row(Decor.Round, 4, 9, 12, 2),
        back: Skins.Boards(wall, 5))
        .Gable(new(6, 5, 36, 28), 21, 3, Skins.Tiles(roof, 6, 5), Flat(Hue.Cream, 4), Skins.Boards(wall, 5).With(sign, 14, 4), alongX: false)
        .Round(8, 1, 41, 4, 3, 5, Skins.Planks(Hue.Straw, 2), Flat(Hue.Cloud, 4), corners: 10);

    /// <summary>
    /// It is 16 wide and DozerHouse sets it at 10 on a wall of 36, which leaves 10 on either side.
    /// The corners without colour let the boards show around the arch.
    /// </summary>
    static readonly Canvas Burrow = PixelMap.Read("k:wood1 w:wood4 i:ink1 I:ink0", """
        .....wwwwww.....
        ...wwkkkkkkww...
        ..wkkIIIIIIkkw..
        .wkIIIIIIIIIIkw.
        .wkIIIIIIIIIIkw.
        wkIIIIIIIIIIIIkw
        wkIIIIIIIIIIIIkw
        wkIIIIIIIIIIIIkw
        wkIIIIIIIIIIIIkw
        wkIIIiiiiiiIIIkw
        wkIiiiiiiiiiiIkw
        wkiiiiiiiiiiiikw
        """);

    /// <summary>
    /// All are 6 wide, small enough for a gable. Gabled centres a sign by its real width, while
    /// DozerHouse puts it at a fixed 14, 4, so a wider one would sit off the middle there.
    /// </summary>
    public static readonly Canvas
        Paw = PixelMap.Read("c:cream5", ".c.c..\nc.c.c.\n......\n.ccc..\nccccc.\n.ccc.."),
        Shield = PixelMap.Read("r:red3 c:cream5", "rcccr.\nrcccr.\nrrcrr.\n.rcr..\n..r..."),
        Spool = PixelMap.Read("w:wood4 p:pink4 P:pink3", "wwwwww\n.pPpP.\n.PpPp.\n.pPpP.\nwwwwww"),
        Heart = PixelMap.Read("r:red4", ".r.r..\nrrrrr.\nrrrrr.\n.rrr..\n..r...");

    /// <summary>A hall under glass, full of finds.</summary>
    public static Model FindersHall()
    {
        var stone = Skins.Stones(Hue.Cream, 5, 4);
        // Bars stand every 5 columns and lie every 6 rows; between them a diagonal in 7 shines.
        // Walls and roof share this skin, so the bars have the same spacing in both.
        Skin glass = (s, t) => s % 5 == 0 || t % 6 == 5 ? Hue.Cream[4] : Hue.Foam[(s + t) % 7 == 0 ? 5 : 3];
        // The door is lowered by 2 because its 12 rows would be too many for a glass wall 10 high.
        // The roof begins at 13, on top of the 3 of stone and the 10 of glass.
        return Yard().Box(2, 0, 2, 20, 3, 18, stone).Box(3, 3, 3, 18, 10, 16, glass.With(Door, 5, -2), right: glass, back: glass)
            .Loft(new(2, 2, 20, 18), 13, new(7, 7, 10, 8), 20, glass, Flat(Hue.Cream, 4)).Round(12, 20, 11, 2, 3, 0, Flat(Hue.Yellow, 4), corners: 8);
    }

    public static Model DayCare()
    {
        // Stripes are 4 columns wide and come back after 16: columns 0 to 3 are pink, 4 to 7
        // yellow, 8 to 11 foam, 12 to 15 cream.
        Skin wall = (s, t) => (s / 4 % 4) switch { 0 => Hue.Pink[4], 1 => Hue.Yellow[4], 2 => Hue.Foam[4], _ => Hue.Cream[4] };
        return Yard().Gabled(new(3, 3, 18, 14), 13, wall, Hue.Orange)
            .Box(2, 0, 19, 4, 4, 4, Flat(Hue.Red)).Box(6.5, 0, 19.5, 3.5, 3.5, 3.5, Flat(Hue.Blue)).Box(3.5, 4, 19.5, 3.5, 3.5, 3.5, Flat(Hue.Yellow))
            .Round(19, 0, 21, 1.5, 4, 1.5, Flat(Hue.Red, 4), corners: 8);
    }

    /// <summary>Posts and a roof: what stands below it changes.</summary>
    static Model Shelter(Ramp roof)
    {
        var m = Yard().Box(1, 0, 1, 22, .8, 22, Flat(Hue.Sand, 2), Flat(Hue.Sand));
        // The posts are 17 high, and the roof below is set at the same 17; both numbers have to
        // change together.
        foreach (var (x, z) in ((int, int)[])[(2, 2), (20, 2), (2, 18), (20, 18)]) m.Box(x, 0, z, 2, 17, 2, Flat(Hue.Wood, 4));
        return m.Gable(new(2, 2, 20, 18), 17, 2, Skins.Tiles(roof, 5, 4), Flat(Hue.Cream, 4), Flat(Hue.Wood), thick: 2);
    }

    public static Model CartPark(bool away)
    {
        var m = Shelter(Hue.Teal);
        // Without the cart the bare shelter is returned, so the two states differ in nothing but
        // the cart and its load.
        return away ? m : m.Box(6, 4, 6, 12, 5, 12, Skins.Planks(Hue.Wood, 3), Flat(Hue.Wood, 2)).Round(6, 0, 17, 3.4, 7, 3.4, Flat(Hue.Wood, 2), corners: 10)
            .Round(18, 0, 17, 3.4, 7, 3.4, Flat(Hue.Wood, 2), corners: 10).Box(9, 9, 8, 6, 4, 7, Flat(Hue.Straw), Flat(Hue.Straw, 4));
    }

    public static Model Stall(bool away, Ramp roof, Ramp coat, bool antlers = false)
    {
        // Rail and straw belong to the stall and stay when the animal is away. The order of what
        // follows matters: away ends the method first, so antlers have no effect on an empty
        // stall.
        var m = Shelter(roof).Box(3, 0, 4, 18, 5, 1, Flat(Hue.Wood, 4)).Box(15, 1, 5, 5, 3, 5, Flat(Hue.Straw), Flat(Hue.Straw, 4));
        if (away) return m;
        // The body rests at 6 on legs that reach from 1 to 6. The head ends at 17, where both ears
        // begin. Eyes are two dots in row 4 of the face, and the rest of that little picture
        // leaves the coat visible.
        m.Box(7, 6, 8, 6, 6, 11, Flat(coat), Flat(coat, 4)).Box(7, 1, 9, 2, 5, 2, Flat(coat, 2)).Box(11, 1, 16, 2, 5, 2, Flat(coat, 2))
            .Box(7.5, 10, 17, 5, 7, 4, Flat(coat).With(PixelMap.Read("k:ink1", "k..k"), 0, 4), Flat(Hue.Cream, 4)).Box(8, 17, 17, 1, 2, 1, Flat(coat, 4))
            .Box(11.5, 17, 17, 1, 2, 1, Flat(coat, 4));
        if (!antlers) return m;
        // The second box is the side branch. On the left it starts at 3.5, ahead of the stem at
        // 5.5, and on the right at the stem itself, so both branches point outwards.
        foreach (double x in (double[])[5.5, 13])
            m.Box(x, 13, 22, 1.4, 5, 1, Flat(Hue.Cream, 5)).Box(x < 10 ? 3.5 : 13, 15, 22, 3.4, 1.2, 1, Flat(Hue.Cream, 5));
        return m.Box(9, 11, 21, 2, 2, 1, Flat(Hue.Red, 4));
    }

    /// <summary>A perch high over the roofs, with a kite on it unless somebody flies it.</summary>
    public static Model KiteRoost(bool away)
    {
        var m = Yard().Box(6, 0, 6, 12, 3, 12, Skins.Stones(Hue.Stone, 5, 3), Flat(Hue.Stone, 4)).Box(10.5, 3, 10.5, 3, 19, 3, Skins.Planks(Hue.Wood, 4))
            .Box(3, 22, 5, 18, 2, 14, Flat(Hue.Wood), Skins.Boards(Hue.Wood, 5)).Box(3, 5, 13.5, 5, 1.4, 1.4, Flat(Hue.Wood, 4))
            .Box(16, 11, 13.5, 5, 1.4, 1.4, Flat(Hue.Wood, 4));
        // The kite is a box of 20 × 20, just the size of its picture, and one unit thick. Its top
        // and sides have an empty colour, so only the picture on front and back is seen. It stands
        // at 24, the top of the perch.
        return away ? m : m.Box(2, 24, 11.5, 20, 20, 1, Kite, Skins.Plain(default(Ink)), right: Skins.Plain(default(Ink)), back: Kite,
            left: Skins.Plain(default(Ink)))
            .Box(15, 24, 14, 3, 1.4, 2, Flat(Hue.Yellow, 4)).Box(11, 24, 15, 3, 1.4, 2, Flat(Hue.Red, 4)).Box(7, 24, 14, 3, 1.4, 2, Flat(Hue.Yellow, 4));
    }

    /// <summary>Four fields and a face.</summary>
    static readonly Skin Kite = Skins.Plain(default(Ink)).With(PixelMap.Read("r:red3 y:yellow4 c:cream5 k:ink1", """
        .........cc.........
        ........cryc........
        .......crryyc.......
        ......crrryyyc......
        ....ccrrrryyyycc....
        ...ccrrrrryyyyycc...
        ..ccrrkrrryyykyycc..
        .ccrrrkrrryyykyyycc.
        ccyyyyyyyyrrrrrrrrcc
        .cyyyyyyyyrrrrrrrrc.
        ..cyyyyykkkkrrrrrc..
        ..ccyyyyyyrrrrrrcc..
        ...ccyyyyyrrrrrcc...
        ....ccyyyyrrrrcc....
        .....ccyyyrrrcc.....
        ......cyyyrrrc......
        .......cyyrrc.......
        .......ccyrcc.......
        ........cccc........
        .........cc.........
        """), 0, 0);

    /// <summary>Boards, ropes and a gong: two parties fit in.</summary>
    public static Model Arena()
    {
        // The floor is 42 wide, so 21 is its middle. The ring takes the points more than 11 and
        // less than 13 away from there, and column 21 is the line that parts the two sides. On the
        // outer faces a yellow rim lies above red and cream stripes of 6.
        var m = Yard(2).Box(3, 0, 3, 42, 7, 42, (s, t) => t > 5 ? Hue.Yellow[4] : s % 12 < 6 ? Hue.Red[3] : Hue.Cream[4],
            (s, t) => Math.Sqrt((s - 21) * (s - 21) + (t - 21) * (t - 21)) is > 11 and < 13 || s == 21 ? Hue.Cream[5]
                : Hue.Sand[Noise.At(s / 2, t / 2, 5) > .6 ? 4 : 3]);
        // Each height gets four ropes, one along every side, and their ends run into the corner
        // posts set below.
        foreach (double rope in (double[])[12, 16.5])
            m.Box(6, rope, 5, 36, 1, 1, Flat(Hue.Cream, 5)).Box(5, rope, 6, 1, 1, 36, Flat(Hue.Cream, 5)).Box(42, rope, 6, 1, 1, 36, Flat(Hue.Cream, 4))
                .Box(6, rope, 42, 36, 1, 1, Flat(Hue.Cream, 4));
        // Corners with equal x and z, at 4 and at 41, are red and the other two blue, so each
        // colour holds two opposite corners.
        foreach (var (x, z) in ((int, int)[])[(4, 4), (41, 4), (4, 41), (41, 41)])
            m.Box(x, 7, z, 3, 13, 3, Flat(x == z ? Hue.Red : Hue.Blue), Flat(x == z ? Hue.Red : Hue.Blue, 4))
                .Round(x + 1.5, 20, z + 1.5, 2, 3, .6, Flat(Hue.Yellow, 4), corners: 6);
        // The step reaches from z 45, the edge of the floor, to 48, the very end of the two cells.
        return m.Box(18, 0, 45, 12, 3, 3, Flat(Hue.Wood, 4));
    }

    /// <summary>
    /// Walls of 12 are just enough: the windows from Gabled end at 11.
    /// </summary>
    public static Model WildGuide() => Yard().Gabled(new(4, 3, 14, 12), 12, Skins.Planks(Hue.Wood, 4), Hue.Leaf)
        .Box(20, 0, 8, 1.4, 20, 1.4, Flat(Hue.Wood, 4)).Box(17.5, 19, 8, 6, 1.4, 1.4, Flat(Hue.Stone, 4)).Box(20, 0, 14, 1.4, 18, 1.4, Flat(Hue.Wood, 4))
        .Box(18.6, 17, 14, 4, 4, 1, Flat(Hue.Stone));

    /// <summary>
    /// The plan shrinks in width from 18 to 1 but keeps its depth, which makes a tent with a ridge.
    /// The entrance is a triangle around the middle at 8.5: in row 0 it covers columns 5 to 12, in
    /// row 10 only 8 and 9, and from row 12 on nothing.
    /// </summary>
    public static Model ExpeditionHut() => Yard()
        .Loft(new(2, 3, 18, 18), 0, new(10.5, 3, 1, 18), 18, (s, t) => Math.Abs(s - 8.5) < 4 - t * .3 ? Hue.Ink[1] : Hue.Leaf[t < 1 ? 2 : 3],
        right: (s, t) => Hue.Leaf[s % 9 == 0 ? 2 : 3])
        .Box(17, 0, 18, 5, 6, 4, Flat(Hue.Orange), Flat(Hue.Orange, 4)).Round(19.5, 6, 20, 2, 2, 2, Flat(Hue.Blue, 4), corners: 8)
        .Box(10, 16, 3, 1.5, 14, 1.5, Flat(Hue.Wood, 4)).Box(11.5, 24, 3.2, 7, 5, 1, Flat(Hue.Yellow, 4));
}
