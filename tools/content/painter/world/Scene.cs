/*
 * Puts together one town as a test picture. Build lays ground, water and clouds cell by cell from
 * the rules Sea, Road, Coast and Cloudy, then adds buildings, plots, fields, plants and street
 * things at fixed cells; Town adds people and passes the result to Draw. Home sets up a fenced
 * house and can be used for other towns as well. Scenery keeps pictures that are needed often, so
 * that they are painted once and then shared.
 */
using static painter.world.Scenery;

namespace painter.world;

/// <summary>One view of the game with everything in it: the test that counts.</summary>
static class Scene
{
    // what the 480 × 400 view shows, by map cell; (0, 0) lies at the top of the picture
    static bool Sea(int x, int y) => x >= 13 + (y < 9 ? 1 : 0) + (y < 6 ? 1 : 0) || y > 17 && x > 9;
    /// <summary>
    /// One road along y through column 3, and two along x that branch off it at rows 6 and 12.
    /// </summary>
    static bool Road(int x, int y) => x == 3 && y is >= 5 and <= 18 || y == 6 && x is >= 3 and <= 12 || y == 12 && x is >= 3 and <= 12;
    static bool Cloudy(int x, int y) => x + y < 1 && x < 1 || x - y < -8 && x + y < 8 || x - y > 8 && x + y < 7;

    public static Canvas Town()
    {
        Town t = Build();
        // The fourth column's neighbour, lift, raises a figure above the ground of its cell: 54
        // puts one on the tower at 12, 4, while 4 and 5 suit the harbour. Every figure on an even
        // x + y is flipped, so that they don't all face one way.
        foreach (var (x, y, lift, shirt, hair) in ((int, int, int, Ramp, Ramp)[])
        [
            (3, 8, 0, Hue.Red, Hue.Wood), (6, 6, 0, Hue.Blue, Hue.Straw), (7, 6, 0, Hue.Yellow, Hue.Wood), (10, 12, 0, Hue.Teal, Hue.Orange),
            (14, 12, 4, Hue.Purple, Hue.Wood),
            (18, 12, 5, Hue.Red, Hue.Straw), (8, 2, 0, Hue.Teal, Hue.Wood), (6, 12, 0, Hue.Pink, Hue.Earth), (6, 14, 0, Hue.Blue, Hue.Wood),
            (5, 11, 0, Hue.Yellow, Hue.Earth), (12, 4, 54, Hue.Blue, Hue.Wood),
        ]) t.Walk(Props.Person(shirt, hair, (x + y) % 2 == 0), x, y, lift);
        return Draw(t);
    }

    public static Canvas Draw(Town town) => town.Draw(480, 416, 240, 12);

    /// <summary>The town without its people.</summary>
    public static Town Build()
    {
        // Each call makes a new town, so Town can add its people without changing what another
        // caller got.
        var t = new Town();
        for (int y = -14; y < 30; y++)
            for (int x = -14; x < 30; x++)
            {
                // The order decides: sea first, then road, so a road that meets the shore stays
                // cobbled, then sand, and meadow for what is left.
                if (Sea(x, y)) Water.Place(t, x, y, (i, j) => !Sea(i, j));
                else t.Ground(Road(x, y) ? Cobble : Coast(x, y) ? Sand(x, y) : Meadow(x, y), x, y);
                // A cell with cloud also at its right, below and diagonally takes a picture from
                // the second set, numbered from Sky.Kinds up; others take one from the first. R
                // picks within the set.
                if (Cloudy(x, y))
                    t.Add(Sky.Cloud((Cloudy(x + 1, y) && Cloudy(x, y + 1) && Cloudy(x + 1, y + 1) ? Sky.Kinds : 0) + R(x, y, Sky.Kinds)), x, y, 10,
                        R(x, y, 12));
            }

        // town hall in its border
        t.Add(Buildings.TownHall().Draw(), 7, 10);
        // Runs over five by five cells, but Side gives null for the inner nine, and the pattern
        // skips these. Sixteen pieces remain around the hall.
        for (int y = 7; y <= 11; y++)
            for (int x = 4; x <= 8; x++)
                if (Side(x - 4, y - 7, 4) is { } side) t.Add(House.FencePiece(House.Fence.Border, side), x, y, 0);

        // Furniture is placed by cells of the plot, not of the map: 1, 1 here is map cell 6, 1.
        // With size 6 the room has cells 1 to 4.
        Home(t, 5, 0, 6, House.Blue, Paving.Slabs(Hue.Cream, 12, Hue.Teal), House.Fence.Hedge, 2, Hue.Wood,
            (1, 1, Furniture.Bed(Hue.Red)), (4, 1, Furniture.Stove()), (3, 1, Furniture.Workbench()), (4, 4, Furniture.Chest()),
            (1, 4, Furniture.Shelf(Hue.Red, Hue.Yellow, Hue.Blue)), (3, 3, Furniture.Counter()));
        Home(t, -1, 5, 4, House.Plaster, Paving.Boards(Hue.Wood), House.Fence.Picket, 1, Hue.Wood,
            (1, 1, Furniture.Bed(Hue.Blue)), (2, 1, Furniture.Workbench()), (2, 2, Furniture.Table(Hue.Cream)));

        t.Add(Buildings.Warehouse().Draw(), 11, 9);
        t.Add(Buildings.Tower().Draw(), 12, 4);
        t.Add(Buildings.Cave().Draw(), 3, 2);
        t.Add(Buildings.Tent(Hue.Red).Draw(), 2, 11);
        // The parts lie two by two and are two cells wide each: 14, 11, then 16, 11, then 14, 13
        // and 16, 13.
        for (int i = 0; i < 4; i++) t.Add(Harbour.Part(i), 14 + i % 2 * 2, 11 + i / 2 * 2);
        t.Add(Harbour.Pier().Draw(), 20, 12);
        t.Add(Harbour.Ship().Draw(), 16, 16);
        for (int i = 0; i < 4; i++) t.Ground(Works.Site(2), 10 + i % 2, 14 + i / 2);

        string[] crops = ["wheat", "cabbage", "pumpkin"];
        // Each crop gets two columns. Growth falls from row to row as 2, 2, 1, 0, so that all
        // stages are seen side by side.
        for (int y = 0; y < 4; y++)
            for (int x = 0; x < 6; x++) t.Ground(Fields.Crop(crops[x / 2], Math.Min(2, 3 - y), x), 4 + x, 13 + y);

        foreach (var (x, y, s) in ((int, int, Sprite)[])
        [
            (-2, 3, Fir(1)), (-1, 3, Oak(2)), (0, 2, Fir(2)), (0, 3, Oak(1)), (1, 1, Oak(5)), (1, 2, Fir(5)), (2, 0, Fir(3)), (4, -1, Fir(4)), (4, 0, Oak(8)),
            (5, -1, Oak(3)),
            (6, -1, Fir(8)), (7, -2, Oak(6)), (8, -1, Oak(13)), (8, -2, Fir(9)), (9, -1, Fir(7)), (10, -1, Oak(10)), (6, -2, Fir(10)), (3, -1, Oak(14)),
            (5, -3, Oak(15)), (7, -3, Fir(11)),
            (12, 2, Blossom(5)), (12, 1, Oak(16)), (12, 3, Bush(4)), (9, 8, Bush(1)), (12, 13, Palm(1)), (10, 17, Palm(2)), (12, 15, Palm(3)), (2, 9, Bush(2)),
            (2, 13, Oak(7)), (0, 10, Oak(11)), (10, 7, Bush(3)),
        ]) t.Add(s, x, y, 10);
        foreach (var (x, y, s) in ((int, int, Model)[])
        [
            (4, 6, Props.Signboard()), (9, 7, Props.Lamp()), (4, 12, Props.Lamp()), (9, 11, Props.Well()), (9, 10, Props.Flowers(Hue.Pink, Hue.Yellow)),
        ]) t.Add(s.Draw(), x, y);
        return t;
    }

    /// <summary>
    /// Looking right, down and diagonally is enough, because here the sea only ever lies towards
    /// larger x and y.
    /// </summary>
    static bool Coast(int x, int y) => !Sea(x, y) && (Sea(x + 1, y) || Sea(x, y + 1) || Sea(x + 1, y + 1));

    /// <summary>The fence piece of a border cell: its side, 4 for a corner, null inside.</summary>
    static int? Side(int x, int y, int last) =>
        x == 0 || x == last ? y == 0 || y == last ? 4 : x == 0 ? 3 : 1 : y == 0 ? 0 : y == last ? 2 : null;

    /// <summary>A house on its plot: fence on the border cells, floor and walls inside, the door in the front.</summary>
    public static void Home(Town t, int left, int top, int size, House.Style style, Sprite floor, House.Fence fence, int door, Ramp paint, params (int X, int Y,
        Model What)[] furniture)
    {
        // door is a column of the front row and has to lie between 1 and last - 1, where the room
        // is; at a corner it would open onto no wall.
        int last = size - 1;
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                int cx = left + x, cy = top + y;
                bool inX = x > 0 && x < last, inY = y > 0 && y < last;
                if (inX && inY)
                {
                    t.Ground(floor, cx, cy);
                    // These are separate tests, not a chain, because a corner cell needs two
                    // walls: cell 1, 1 gets sides 0 and 3. The front wall is left out at the door,
                    // which the next row fills in.
                    if (y == 1) t.Wall(House.Wall(style, 0), cx, cy, 0);
                    if (x == 1) t.Wall(House.Wall(style, 3), cx, cy, 3);
                    if (x == last - 1) t.Wall(House.Wall(style, 1), cx, cy, 1);
                    if (y == last - 1 && x != door) t.Wall(House.Wall(style, 2), cx, cy, 2);
                }
                else if (y == last && x == door)
                {
                    // The door's cell is part of the border row, so the step replaces a piece of
                    // fence there.
                    t.Ground(House.Step(), cx, cy);
                    t.Add(House.Door(style, 2, 1, open: false, paint), cx, cy, 26);
                }
                else
                {
                    // Right of the door a corner piece ends the fence beside the gap. The value is
                    // never null here, since inner cells were handled above and Side gives a
                    // number for all on the border.
                    int side = y == last && x == door + 1 ? 4 : Side(x, y, last)!.Value;
                    t.Add(House.FencePiece(fence, side), cx, cy, 0);
                }
            }
        foreach (var (x, y, what) in furniture) t.Add(what.Draw(), left + x, top + y);
    }
}

/// <summary>Pictures that a scene uses again and again, each painted once.</summary>
static class Scenery
{
    /// <summary>
    /// Lives as long as the program and hands the same Sprite to all who ask, so callers must not
    /// paint into one.
    /// </summary>
    static readonly Dictionary<(string, int), Sprite> done = [];
    /// <summary>
    /// Paints only if name and number are new, then stores the picture and returns it in the same
    /// expression. Whatever changes the picture must therefore be part of the key.
    /// </summary>
    static Sprite Once(string name, int no, Func<Sprite> paint) => done.TryGetValue((name, no), out var s) ? s : done[(name, no)] = paint();

    /// <summary>A fixed random choice for a cell.</summary>
    public static int R(int x, int y, int n) => (int)(Noise.At(x, y, 77) * n);

    public static Sprite Cobble => Once("cobble", 0, () => Paving.Cobble(Hue.Stone, 4, 1, 5, 8));
    /// <summary>
    /// The number is both key and seed, so the many meadow cells share at most twelve pictures, and
    /// a cell looks the same each time.
    /// </summary>
    public static Sprite Meadow(int x, int y) => Once("meadow", R(x, y, 12), () => Ground.Meadow(R(x, y, 12)));
    public static Sprite Sand(int x, int y) => Once("sand", R(x, y, 8), () => Ground.Sand(R(x, y, 8), 3));
    /// <summary>
    /// The colour follows from the number, so the number alone is enough as a key: 6 is in
    /// Hue.Grass, 5 and 7 in Hue.Leaf.
    /// </summary>
    public static Sprite Oak(int no) => Once("oak", no, () => Nature.Tree(no % 3 == 0 ? Hue.Grass : Hue.Leaf, no).OnGround(Hue.Turf, 12));
    public static Sprite Blossom(int no) => Once("blossom", no, () => Nature.Tree(Hue.Pink, no).OnGround(Hue.Turf, 12));
    public static Sprite Fir(int no) => Once("fir", no, () => Nature.Pine(Hue.Pine, no).OnGround(Hue.Turf, 10));
    public static Sprite Palm(int no) => Once("palm", no, () => Nature.Palm(no).OnGround(Hue.Sand, 7));
    public static Sprite Bush(int no) => Once("bush", no, () => Nature.Bush(Hue.Leaf, no, Hue.Red).OnGround(Hue.Turf, 9));
}
