/*
 * Paints boards on which someone can check the world painter's output at a glance. The boards of
 * land and houses fill a Town cell by cell and then draw it, some of them several towns onto one
 * canvas; the boards of single things hand labelled pictures to Sheet.Contact. Colours paints its
 * swatches straight onto a canvas. Each method starts from a new town or canvas, so they can run
 * in any order.
 */
using static painter.world.Scenery;

namespace painter.world;

/// <summary>Overviews of everything that the world painter makes.</summary>
static class Boards
{
    /// <summary>Each terrain as a field of 5 × 5 cells with what grows there.</summary>
    public static Canvas Terrain()
    {
        (string Name, Func<int, Sprite> Tile, Sprite[] On)[] kinds =
        [
            ("grass", i => Ground.Grass(i), [Nature.Tree(Hue.Leaf, 1).OnGround(Hue.Grass, 12), Nature.Bush(Hue.Leaf, 2, Hue.Red)]),
            ("sand", i => Ground.Sand(i), [Nature.Palm(1).OnGround(Hue.Sand, 7), Nature.Boulder(Hue.Sand, 3, 7).OnGround(Hue.Sand, 8)]),
            ("rock", i => Ground.Rock(i), [Nature.Ore(Hue.Yellow, 1), Nature.Ore(Hue.Purple, 2)]),
            ("snow", i => Ground.Snow(i), [Nature.Pine(Hue.Pine, 1, snow: true).OnGround(Hue.Snow, 10), Nature.Boulder(Hue.Snow, 5, 8).OnGround(Hue.Snow, 9)]),
            ("swamp", i => Ground.Swamp(i), [Nature.Tree(Hue.Swamp, 4), Nature.DeadTree(1)]),
            ("volcano", i => Ground.Volcano(i), [Nature.DeadTree(2), Nature.Boulder(Hue.Ash, 4, 10)]),
            ("meadow", i => Ground.Meadow(i), [Nature.Tree(Hue.Orange, 2).OnGround(Hue.Turf, 12), Nature.Bush(Hue.Grass, 4).OnGround(Hue.Turf, 9)]),
            ("soil", i => Ground.Soil(i), [Nature.Boulder(Hue.Earth, 2, 7), Nature.Tree(Hue.Leaf, 3, 0)]),
        ];
        var board = new Canvas(1000, 400).Fill((_, _) => Hue.Ink[1]);
        for (int k = 0; k < kinds.Length; k++)
        {
            var t = new Town();
            // The eight variants are painted once and shared by the 25 cells. R gets the same 8 as
            // its limit because its result is the index into this array: change both together.
            var tiles = Enumerable.Range(0, 8).Select(kinds[k].Tile).ToArray();
            for (int y = 0; y < 5; y++) for (int x = 0; x < 5; x++) t.Ground(tiles[R(x, y, 8)], x, y);
            // Uses two sprites per terrain, the first of them twice, so On needs at least two
            // entries.
            t.Add(kinds[k].On[0], 1, 2, 10); t.Add(kinds[k].On[1], 3, 1, 10); t.Add(kinds[k].On[0], 4, 4, 10);
            // Four fields to a row, each 250 by 200: k = 5 gives left = 250 and top = 200. The
            // board has room for exactly eight terrains; a ninth would land below its edge.
            int left = k % 4 * 250, top = k / 4 * 200;
            board.Draw(t.Draw(246, 180, 123, 48), left, top).Text(kinds[k].Name, left + 10, top + 170, Hue.Ink[5]);
        }
        return board;
    }

    /// <summary>Land under fog: the fog is high where nobody has been, low where people explore, and gone from the land that they have cleared.</summary>
    public static Canvas Fog()
    {
        var t = new Town();
        for (int y = 0; y < 26; y++)
            for (int x = 0; x < 26; x++)
            {
                t.Ground(Ground.Meadow(R(x, y, 8)), x, y);
                // Cells with x + y below 14 get the high fog, whose clouds start at Sky.Kinds,
                // with offsets from 5 down to -6. The low fog that follows has offsets from -6 to
                // 1 and leaves a hole wherever R gives 0.
                if (x + y < 14) t.Add(Sky.Cloud(Sky.Kinds + R(x, y, 4)), x, y, 31, 5 - R(x, y, 12));
                else if (x < 12 && y < 20 && R(x, y, 9) > 0) t.Add(Sky.Cloud(R(x, y, 4)), x, y, 31, R(x, y, 8) - 6);
                // With x and y swapped, the bushes don't follow the numbers that chose the ground
                // and fog of their cell. The test of x + y keeps them out of the high fog.
                if (R(y, x, 12) == 0 && x + y >= 14) t.Add(Nature.Bush(Hue.Leaf, 2, Hue.Red), x, y, 30);
            }
        return t.Draw(1000, 640, 500, 20);
    }

    /// <summary>How each gathering ground wears down, stage 0 to 3, two cells square each.</summary>
    public static Canvas Wear()
    {
        // The order here is the order of the columns. These methods take the variant and then the
        // stage, which Terrain leaves out.
        Func<int, int, Sprite>[] kinds = [Ground.Grass, Ground.Sand, Ground.Rock, Ground.Snow, Ground.Swamp, Ground.Volcano];
        var t = new Town();
        // One column of two cells per ground and one row of two cells per stage: k = 2, stage = 1,
        // i = 3 puts its tile at (5, 3).
        for (int k = 0; k < 6; k++)
            for (int stage = 0; stage < 4; stage++)
                for (int i = 0; i < 4; i++) t.Ground(kinds[k](i, stage), k * 2 + i % 2, stage * 2 + i / 2);
        return t.Draw(480, 260, 192, 24);
    }

    /// <summary>Roads, floors and fields, three cells square each.</summary>
    public static Canvas Paved()
    {
        // The argument is the tile's place in its patch, 0 to 8, row by row. The crops turn it
        // into i / 3, so each row of a patch shows the next stage of growth, 0 to 2; ripe wheat,
        // stage 3, has a patch to itself.
        Func<int, Sprite>[] kinds =
        [
            i => Paving.Dirt(i), _ => Paving.Cobble(Hue.Stone, 4, 1, 5, 8), _ => Paving.Cobble(Hue.Sand), _ => Paving.Cobble(Hue.Cream, 3),
            _ => Paving.Brick(Hue.Earth), _ => Paving.Slabs(Hue.Stone),
            _ => Paving.Boards(Hue.Wood), _ => Paving.Boards(Hue.Straw), _ => Paving.Slabs(Hue.Cream, 12, Hue.Teal), _ => Paving.Slabs(Hue.Cloud, 6, Hue.Pink),
            _ => Paving.Carpet(Hue.Red, Hue.Yellow), _ => Paving.Carpet(Hue.Blue, Hue.Cloud),
            i => Fields.Crop("wheat", i / 3), i => Fields.Crop("cabbage", i / 3), i => Fields.Crop("pumpkin", i / 3), _ => Fields.Crop("wheat", 3),
            i => Works.Site(0), i => Works.Site(3),
        ];
        var t = new Town();
        // Six patches to a row: k = 13, the cabbage, covers x = 3 to 5 and y = 6 to 8.
        for (int k = 0; k < kinds.Length; k++)
            for (int i = 0; i < 9; i++) t.Ground(kinds[k](i), k % 6 * 3 + i % 3, k / 6 * 3 + i / 3);
        return t.Draw(680, 350, 230, 24);
    }

    /// <summary>An island in the four frames of the water, to see depths, shores and their movement.</summary>
    public static Canvas Island()
    {
        string[] map = [".........", "..##.....", ".###.#...", ".#.##....", ".####..#.", "..##.....", "........."];
        // Water.Place gets this function and may ask about cells beyond the map, so everything
        // outside counts as water. The range is tested before the map is read, and the width comes
        // from the first row, so all rows must be equally long.
        bool Land(int x, int y) => y >= 0 && x >= 0 && y < map.Length && x < map[0].Length && map[y][x] == '#';
        var board = new Canvas(800, 416);
        for (int frame = 0; frame < Water.Frames; frame++)
        {
            var t = new Town();
            for (int y = 0; y < map.Length; y++)
                for (int x = 0; x < map[0].Length; x++)
                    if (Land(x, y)) t.Ground(Meadow(x, y), x, y);
                    else Water.Place(t, x, y, Land, frame);
            // Two frames to a row, with gaps of 8 across and 6 down. The right one ends at 404 +
            // 396 = 800, the full width, so the board has room for four frames and no more.
            board.Draw(t.Draw(396, 204, 176, 14), frame % 2 * 404, frame / 2 * 210);
        }
        return board;
    }

    public static Canvas Colours()
    {
        // The height grows with the list of ramps, but the width is fixed: 44 for the name and six
        // swatches of 36 make 260, with 2 left as a margin. More steps in a ramp need a wider
        // board.
        var board = new Canvas(262, Ramp.All.Count * 12 + 4).Fill((_, _) => Hue.Cream[4]);
        for (int i = 0; i < Ramp.All.Count; i++)
        {
            board.Text(Ramp.All[i].Name, 4, i * 12 + 6, Hue.Ink[0]);
            for (int k = 0; k < Ramp.Steps; k++) board.Rect(44 + k * 36, i * 12 + 3, 35, 11, Ramp.All[i][k]);
        }
        return board;
    }

    public static Canvas Plants() => Sheet.Contact(480, Hue.Turf[3],
    [
        .. Enumerable.Range(0, 3).Select(i => ($"leaf {i}", Nature.Tree(Hue.Leaf, 1, i))), ("grass", Nature.Tree(Hue.Grass, 3)),
        ("autumn", Nature.Tree(Hue.Orange, 2)), ("blossom", Nature.Tree(Hue.Pink, 5)),
        .. Enumerable.Range(0, 3).Select(i => ($"pine {i}", Nature.Pine(Hue.Pine, 3, snow: false, i))), ("snow pine", Nature.Pine(Hue.Pine, 2, snow: true)),
        ("palm", Nature.Palm(1)), ("dead tree", Nature.DeadTree(1)), ("swamp", Nature.Tree(Hue.Swamp, 4)),
        ("bush", Nature.Bush(Hue.Leaf, 1)), ("berries", Nature.Bush(Hue.Leaf, 2, Hue.Red)), ("stone", Nature.Boulder(Hue.Stone, 3, 8)),
        ("gold", Nature.Ore(Hue.Yellow, 1)), ("crystal", Nature.Ore(Hue.Purple, 2)), ("magic", Nature.Ore(Hue.Teal, 4)),
    ]);

    /// <summary>
    /// Models need Draw to become pictures, and its number picks a side. Harbour.Part, Works.Site
    /// and Sky.Cloud already return pictures and go in as they are.
    /// </summary>
    public static Canvas Built() => Sheet.Contact(640, Hue.Turf[3],
    [
        ("town hall", Buildings.TownHall().Draw()), ("warehouse 2", Buildings.Warehouse().Draw()), ("warehouse 1", Buildings.Warehouse().Draw(1)),
        ("cave", Buildings.Cave().Draw()), ("tower", Buildings.Tower().Draw()), ("tower 0", Buildings.Tower().Draw(0)),
        .. Enumerable.Range(0, 4).Select(i => ($"harbour {i}", Harbour.Part(i))), ("pier", Harbour.Pier().Draw()), ("ship", Harbour.Ship().Draw()),
        ("tent", Buildings.Tent(Hue.Red).Draw()), ("tent night", Buildings.Tent(Hue.Red, night: true).Draw()), ("signboard", Props.Signboard().Draw()),
        ("lamp", Props.Lamp().Draw()), ("well", Props.Well().Draw()), ("flowers", Props.Flowers(Hue.Pink, Hue.Yellow).Draw()),
        .. Enumerable.Range(0, 4).Select(i => ($"site {i}", Works.Site(i))), .. Enumerable.Range(0, 8).Select(i => ($"cloud {i}", Sky.Cloud(i))),
    ]);

    /// <summary>A sheet to look at: everything that stands in a town, each with its number in the map's table.</summary>
    public static Canvas Things() =>
        Sheet.Contact(760, Hue.Turf[3],
            [.. Catalogue.Buildings_.Concat(Catalogue.Furniture_).Select(thing => ($"{thing.Id} {thing.Name}", thing.Frames[0]().Draw()))]);

    /// <summary>
    /// Holds the methods, not models: a piece is built only when Houses places it.
    /// </summary>
    static readonly Func<Model>[] Trades =
    [
        Furniture.CrownStand, Furniture.TeaTable, Furniture.SeedCrates, Furniture.ToolRack, Furniture.BootRack, Furniture.Scales, Furniture.Globe,
            Furniture.DressForm,
        Furniture.Anvil, Furniture.HerbRack, Furniture.SwordRack, Furniture.CrystalBall, Furniture.Target, Furniture.JugglersDrum,
    ];

    /// <summary>Every kind of house as it stands in a street.</summary>
    public static Canvas Houses()
    {
        var t = new Town();
        // The + binds tighter than &, so this is (x * 7 + y * 3) & 7, plus 1: a variant from 1 to
        // 8. Unlike %, the & gives no negative result for cells below zero: (-14, -14) gives -140
        // & 7 = 4, so variant 5.
        for (int y = -14; y < 64; y++) for (int x = -14; x < 64; x++) t.Ground(Ground.Meadow((x * 7 + y * 3 & 7) + 1), x, y);
        int at = 0;
        foreach (var kind in Homes.All)
        {
            // A step to the next column adds 6 to left and takes 6 from top, so x + y stays the
            // same and the houses of a row stand side by side in the picture; a new row adds 7 to
            // both. The fourth house gets left = 18 and top = -2, which is why the ground starts
            // below zero.
            int row = at / 4, column = at++ % 4, left = column * 6 + row * 7, top = row * 7 - column * 6 + 16;
            // The counter has already moved on here, so the first house gets Trades[1], the tea
            // table.
            Scene.Home(t, left, top, 6, kind.Walls, kind.Floor(), kind.Fence, 2, kind.Door, (1, 1, Furniture.Bed(Hue.Red)), (4, 1, kind.Piece()),
                (4, 4, Trades[at % Trades.Length]()));
        }
        return t.Draw(1180, 900, 530, -160);
    }

    public static Canvas Home()
    {
        (string, Model)[] furniture =
        [
            ("bed", Furniture.Bed(Hue.Red)), ("workbench", Furniture.Workbench()), ("chest", Furniture.Chest()),
            ("shelf", Furniture.Shelf(Hue.Red, Hue.Yellow, Hue.Blue)),
            ("counter", Furniture.Counter()), ("table", Furniture.Table(Hue.Cream)), ("stove", Furniture.Stove()),
        ];
        // Walls, doors and gates come in pieces 0 to 3, fences in 0 to 4 and barriers in 0 to 15.
        // Each piece of furniture is built once above and drawn from its four sides here.
        return Sheet.Contact(480, Hue.Turf[3],
        [
            .. Enumerable.Range(0, 4).Select(i => ($"plaster {i}", House.Wall(House.Plaster, i))),
            .. Enumerable.Range(0, 4).Select(i => ($"blue {i}", House.Wall(House.Blue, i))),
            .. Enumerable.Range(0, 4).Select(i => ($"door {i}", House.Door(House.Plaster, i, 1, open: false, Hue.Wood))),
            .. Enumerable.Range(0, 4).Select(i => ($"open {i}", House.Door(House.Plaster, i, 1, open: true, Hue.Wood))),
            .. Enumerable.Range(0, 4).Select(i => ($"gate {i}", House.Gate(i, open: false))),
            .. Enumerable.Range(0, 4).Select(i => ($"open {i}", House.Gate(i, open: true))),
            .. Enumerable.Range(0, 5).Select(i => ($"hedge {i}", House.FencePiece(House.Fence.Hedge, i))),
            .. Enumerable.Range(0, 5).Select(i => ($"picket {i}", House.FencePiece(House.Fence.Picket, i))),
            .. Enumerable.Range(0, 5).Select(i => ($"border {i}", House.FencePiece(House.Fence.Border, i))),
            .. Enumerable.Range(0, 16).Select(i => ($"wall {i}", House.Barrier(i, Hue.Stone))),
            .. furniture.SelectMany(f => Enumerable.Range(0, 4).Select(i => ($"{f.Item1} {i}", f.Item2.Draw(i)))),
        ]);
    }
}
