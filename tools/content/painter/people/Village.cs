using painter.world;
using static painter.world.Scenery;

namespace painter.people;

/// <summary>The world painter's scene with real people in place of its stand-ins.</summary>
static class Village
{
    static bool Sea(int x, int y) => x >= 13 + (y < 9 ? 1 : 0) + (y < 6 ? 1 : 0) || y > 17 && x > 9;
    static bool Road(int x, int y) => x == 3 && y is >= 5 and <= 18 || y == 6 && x is >= 3 and <= 12 || y == 12 && x is >= 3 and <= 12;
    static bool Cloudy(int x, int y) => x + y < 1 && x < 1 || x - y < -8 && x + y < 8 || x - y > 8 && x + y < 7;
    static bool Coast(int x, int y) => !Sea(x, y) && (Sea(x + 1, y) || Sea(x, y + 1) || Sea(x + 1, y + 1));

    /// <summary>Somebody at a place of the map, in cells; facings as in the game: 0 upper right, 1 lower right, 2 lower left, 3 upper left.</summary>
    readonly record struct Actor(string Job, bool Woman, double X, double Y, string Pose, int Facing, int Frame = 0, int Lift = 0, (string, Canvas)? With = null);

    const bool Man = false, Woman = true;
    static readonly Actor[] Cast =
    [
        new("Raffle Winner", Man, 3, 8.2, "armed-walk", 2, 3), new("Raffle Winner", Woman, 7.6, 6, "walk", 1, 3),
        new("Neighbour", Man, 5.3, 5.9, "cheer", 1, 6), new("Neighbour", Woman, 6.4, 5.8, "cheer", 1, 12), new("Neighbour", Woman, 9.2, 3.2, "hand", 3, 8),
        new("Farmer", Man, 6, 13.1, "strike", 1, 12, 0, ("weapon", Gear.Weapon(12))), new("Farmer", Woman, 7.3, 12, "carry", 2, 3, 0, ("load", Others.Load(1))), new("Farmer", Woman, 8, 15, "strike", 2, 8),
        new("Carpenter", Man, 10, 13.8, "strike", 1, 12), new("Carpenter", Woman, 10.1, 15.8, "strike", 0, 8), new("Carpenter", Man, 15, 13.4, "carry", 2, 6, 4, ("load", Others.Load(0))),
        new("Night Guard", Man, 12, 4, "armed-wait", 1, 0, 54), new("Night Guard", Woman, 4, 4, "armed-walk", 2, 6),
        new("Apprentice", Man, 3, 10.4, "magic", 1, 12), new("Apprentice", Woman, 4.5, 12, "walk", 3, 6),
        new("Shopkeeper", Man, 7.3, 2.9, "hand", 1, 8), new("Shopkeeper", Woman, 9.6, 12, "walk", 1, 0),
        new("Smith", Man, 8.2, 2, "strike", 0, 8), new("Smith", Woman, 18.4, 12, "sit", 2, 0, 5),
        new("Neighbour", Woman, 6, 1, "sleep", 1), new("Farmer", Man, 0, 6, "sleep", 1, 0, 0, ("blanket", Others.Blanket(Hue.Blue))),
        new("Apprentice", Woman, 11.3, 6, "ride", 1, 0),
    ];

    public static Canvas Town(Poses poses)
    {
        var t = new Town();
        for (int y = -14; y < 30; y++)
            for (int x = -14; x < 30; x++)
            {
                if (Sea(x, y)) Water.Place(t, x, y, (i, j) => !Sea(i, j));
                else t.Ground(Road(x, y) ? Cobble : Coast(x, y) ? Sand(x, y) : Meadow(x, y), x, y);
                if (Cloudy(x, y)) t.Add(Sky.Cloud(Cloudy(x + 1, y) && Cloudy(x, y + 1) && Cloudy(x + 1, y + 1) ? 1 : 0, R(x, y, 6)), x, y, 10, R(x, y, 12));
            }

        t.Add(Buildings.TownHall().Draw(), 7, 10);
        for (int y = 7; y <= 11; y++)
            for (int x = 4; x <= 8; x++)
                if (x is 4 or 8 || y is 7 or 11)
                    t.Add(House.FencePiece(House.Fence.Border, x is 4 or 8 && y is 7 or 11 ? 4 : x == 4 ? 3 : x == 8 ? 1 : y == 7 ? 0 : 2), x, y, 0);

        Scene.Home(t, 5, 0, 6, House.Blue, Paving.Slabs(Hue.Cream, 12, Hue.Teal), House.Fence.Hedge, 2,
            (1, 1, Furniture.Bed(Hue.Red)), (4, 1, Furniture.Stove()), (3, 1, Furniture.Workbench()), (4, 4, Furniture.Chest()),
            (1, 4, Furniture.Shelf(Hue.Red, Hue.Yellow, Hue.Blue)), (3, 3, Furniture.Counter()));
        Scene.Home(t, -1, 5, 4, House.Plaster, Paving.Boards(Hue.Wood), House.Fence.Picket, 1,
            (1, 1, Furniture.Bed(Hue.Blue)), (2, 1, Furniture.Workbench()), (2, 2, Furniture.Table(Hue.Cream)));

        t.Add(Buildings.Warehouse().Draw(), 11, 9);
        t.Add(Buildings.Tower().Draw(), 12, 4);
        t.Add(Buildings.Cave().Draw(), 3, 2);
        t.Add(Buildings.Tent(Hue.Red).Draw(), 2, 11);
        for (int i = 0; i < 4; i++) t.Add(Harbour.Part(i), 14 + i % 2 * 2, 11 + i / 2 * 2);
        t.Add(Harbour.Pier().Draw(), 20, 12);
        t.Add(Harbour.Ship().Draw(), 16, 16);
        for (int i = 0; i < 4; i++) t.Ground(Works.Site(2), 10 + i % 2, 14 + i / 2);

        string[] crops = ["wheat", "cabbage", "pumpkin"];
        for (int y = 0; y < 4; y++)
            for (int x = 0; x < 6; x++) t.Ground(Fields.Crop(crops[x / 2], Math.Min(2, 3 - y), x), 4 + x, 13 + y);

        foreach (var (x, y, s) in ((int, int, Sprite)[])
        [
            (-2, 3, Fir(1)), (-1, 3, Oak(2)), (0, 2, Fir(2)), (0, 3, Oak(1)), (1, 1, Oak(5)), (1, 2, Fir(5)), (2, 0, Fir(3)), (4, -1, Fir(4)), (4, 0, Oak(8)), (5, -1, Oak(3)),
            (6, -1, Fir(8)), (7, -2, Oak(6)), (8, -1, Oak(13)), (8, -2, Fir(9)), (9, -1, Fir(7)), (10, -1, Oak(10)), (6, -2, Fir(10)), (3, -1, Oak(14)), (5, -3, Oak(15)), (7, -3, Fir(11)),
            (12, 2, Blossom(5)), (12, 1, Oak(16)), (12, 3, Bush(4)), (9, 8, Bush(1)), (12, 13, Palm(1)), (10, 17, Palm(2)), (12, 15, Palm(3)), (2, 9, Bush(2)), (2, 13, Oak(7)), (0, 10, Oak(11)), (10, 7, Bush(3)),
        ]) t.Add(s, x, y, 10);
        foreach (var (x, y, s) in ((int, int, Model)[])
        [
            (4, 6, Props.Signboard()), (9, 7, Props.Lamp()), (4, 12, Props.Lamp()), (9, 11, Props.Well()), (9, 10, Props.Flowers(Hue.Pink, Hue.Yellow)),
        ]) t.Add(s.Draw(), x, y);

        foreach (var a in Cast)
        {
            var who = Jobs.All.First(j => j.Name == a.Job).Person(a.Woman);
            if (a.With is { } more) who = who.With(more);
            var s = who.Draw(poses.Get(a.Pose, a.Facing), a.Frame, 96, 96, 32);
            int x = (int)Math.Round(a.X), y = (int)Math.Round(a.Y);
            double dx = (a.X - x) * 24, dy = (a.Y - y) * 24;
            t.Walk(s with { X = s.X + (int)(dx - dy), Y = s.Y + (int)((dx + dy) / 2) }, x, y, a.Lift);
        }
        return t.Draw(480, 416, 240, 12);
    }

    /// <summary>Feet on each terrain that has shoes of its own: walking through grass, shallows, snow and swamp.</summary>
    public static Canvas Wading(Poses poses)
    {
        (string Shoes, Func<int, Sprite> Tile, string Job)[] kinds =
        [
            ("grass", i => Ground.Grass(i), "Farmer"), ("water", i => Water.Deep(1, i), "Neighbour"), ("snow", i => Ground.Snow(i), "Night Guard"), ("swamp", i => Ground.Swamp(i), "Apprentice"),
        ];
        var board = new Canvas(kinds.Length * 100, 96);
        for (int k = 0; k < kinds.Length; k++)
        {
            var t = new Town();
            for (int y = -4; y < 8; y++) for (int x = -4; x < 8; x++) t.Ground(kinds[k].Tile(R(x, y, 8)), x, y);
            var who = Jobs.All.First(j => j.Name == kinds[k].Job).Person(k % 2 == 1).With(("shoes", Limbs.Shoes(kinds[k].Shoes)));
            t.Walk(who.Draw(poses.Get("walk", 1), 0), 1, 2);
            t.Walk(who.Draw(poses.Get("armed-walk", 0), 3), 2, 1);
            t.Walk(who.Draw(poses.Get("walk", 2), 6), 3, 3);
            board.Draw(t.Draw(100, 96, 50, 10), 100 * k, 0);
        }
        return board;
    }
}
