namespace painter.world;

/// <summary>What lies about, is carried and stored: one small picture a kind, and the heap that many of them make.</summary>
static class Goods
{
    public const int Size = 16, Bundle = 24, High = 22;
    /// <summary>Where the bundles of a heap stand on their cell, the farthest first.</summary>
    public static readonly (int X, int Y)[] Places = [(0, -5), (-10, 0), (10, 0), (0, 5)];

    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    static Canvas Art(Model m) => m.Draw().Art.Trim();

    static Model Free() => new(1, 1) { Shadows = false };

    /// <summary>By the rows of the table of materials: grass, wood, food, iron, moonstone, pep, treasure, parcel, egg.</summary>
    static readonly Func<Canvas>[] Kinds =
    [
        () => Art(Free().Round(6, 0, 6, 4.4, 7, 4.4, Skins.Planks(Hue.Leaf, 3), Flat(Hue.Grass, 4), corners: 10)
            .Round(6, 3, 6, 4.8, 1.2, 4.8, Flat(Hue.Straw, 4), corners: 10)),
        () => Art(Free().Box(1, 0, 1, 4, 4, 10, Log, Skins.Planks(Hue.Wood, 2)).Box(5.4, 0, 1, 4, 4, 10, Log, Skins.Planks(Hue.Wood, 2))
            .Box(3, 4, 1, 4, 4, 10, Log, Skins.Planks(Hue.Wood, 2))),
        () => Art(Free().Round(6, 0, 6, 4, 4, 5, Skins.Planks(Hue.Straw, 2), Flat(Hue.Red, 4), corners: 10).Round(4, 4, 6, 1.8, 3, 1, Flat(Hue.Red), corners: 8)
            .Round(8, 4, 5, 1.8, 3, 1, Flat(Hue.Orange, 4), corners: 8).Round(6, 4, 8.4, 1.8, 3, 1, Flat(Hue.Leaf, 4), corners: 8)),
        () => Art(Free().Loft(new(1, 1, 8, 5), 0, new(2, 2, 6, 3), 4, Flat(Hue.Stone), Flat(Hue.Stone, 5))
            .Loft(new(4, 6, 8, 5), 0, new(5, 7, 6, 3), 4, Flat(Hue.Stone), Flat(Hue.Stone, 5))
            .Loft(new(3, 3, 8, 5), 4, new(4, 4, 6, 3), 8, Flat(Hue.Stone), Flat(Hue.Stone, 5))),
        () => Art(Free().Round(5, 0, 5, 3, 6, 3.4, Flat(Hue.Purple), corners: 6).Round(5, 6, 5, 3.4, 5, 0, Flat(Hue.Purple, 4), corners: 6)
            .Round(9, 0, 8, 2, 3, 2.2, Flat(Hue.Foam), corners: 5).Round(9, 3, 8, 2.2, 4, 0, Flat(Hue.Foam, 4), corners: 5)),
        () => Art(Free().Round(6, 0, 6, 3.6, 6, 3.6, Flat(Hue.Teal, 4).Above(5, Flat(Hue.Foam, 5)), corners: 10)
            .Round(6, 6, 6, 3.6, 2, 1.4, Flat(Hue.Foam, 4), corners: 10).Round(6, 8, 6, 1.6, 3, 1.6, Flat(Hue.Wood, 4), corners: 8)),
        () => Chest(Hue.Wood, Hue.Yellow, open: false),
        () => Art(Free().Box(1, 0, 1, 9, 7, 9, (s, t) => s is 4 or 5 ? Hue.Red[3] : Hue.Straw[3],
            (s, t) => s is 4 or 5 || t is 4 or 5 ? Hue.Red[4] : Hue.Straw[4])),
        () => Art(Free().Round(6, 0, 6, 2.6, 3, 4, Flat(Hue.Cream, 4), corners: 10).Round(6, 3, 6, 4, 4, 3.4, Flat(Hue.Cream, 4), corners: 10)
            .Round(6, 7, 6, 3.4, 4, .6, Flat(Hue.Cream, 4), corners: 10)),
    ];

    static Ink Log(int s, int t) => s is 0 or 3 || t is 0 or 3 ? Hue.Wood[2] : Hue.Straw[4];

    /// <summary>A chest in its colours, shut or open.</summary>
    public static Canvas Chest(Ramp wood, Ramp metal, bool open)
    {
        Skin side = (s, t) => s is 0 or 9 || t == 0 ? metal[3] : wood[t % 3 == 0 ? 2 : 3];
        var m = Free().Box(1, 0, 2, 10, 5, 7, side.With(PixelMap.Read("y:yellow5", "yy\nyy"), 4, 2), open
            ? (s, t) => s is 0 or 9 || t is 0 or 6 ? metal[4] : Hue.Yellow[5] : wood[4] is var c ? Skins.Plain(c) : default!);
        return Art(open ? m.Box(1, 5, 1, 10, 6, 2, Flat(wood), Flat(metal, 4)) : m.Loft(new(1, 2, 10, 7), 5, new(2, 4, 8, 3), 8.4, side, side));
    }

    static Canvas Cell(Canvas art, int w, int h) => new Canvas(w, h).Draw(art, (w - art.W) / 2, h - art.H);

    /// <summary>One piece, as it lies and is carried.</summary>
    public static Canvas Piece(int material) => Cell(Kinds[material - 1](), Size, Size);

    /// <summary>What a store of this material shows: first the crumbs in an empty one, then the four bundles in a full one, side by side.</summary>
    public static Canvas Heap(int material)
    {
        var art = Kinds[material - 1]();
        var sheet = new Canvas(Size + Places.Length * Bundle, High);
        // What is left when the store is empty: a few crumbs.
        for (int i = 0; i < 5; i++) sheet[3 + (int)(Noise.At(i, material, 3) * 10), 9 + (int)(Noise.At(i, material, 5) * 5)] = art[art.W / 2, art.H / 2];
        for (int i = 0; i < Places.Length; i++) sheet.Draw(Cell(i % 2 == 0 ? art : art.Flip(), Bundle, High), Size + i * Bundle, 0);
        return sheet;
    }

    /// <summary>A chest, shut and open, side by side.</summary>
    public static Canvas Box(Ramp wood, Ramp metal) =>
        new Canvas(2 * Size, Size).Draw(Cell(Chest(wood, metal, open: false), Size, Size), 0, 0)
            .Draw(Cell(Chest(wood, metal, open: true), Size, Size), Size, 0);
}
