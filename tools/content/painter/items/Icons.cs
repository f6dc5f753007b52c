using painter.people;
using painter.ui;

namespace painter.items;

/// <summary>The sheets of icons. A cell has the number of its row in the table, from left to right and down.</summary>
static class Icons
{
    const int Cell = 16, Columns = 16, FirstWear = 58, ChipRows = 17;

    /// <summary>
    /// The thing that is painted for each item, by the items' rows. Glints, tickets and coins are painted elsewhere, so they have no name here.
    /// </summary>
    static readonly string[] items =
    [
        "", "breakfast", "honey bun", "pepper stew", "fish pie", "midnight snack", "bath salts", "", "", "", "", "", "", "", "",
        "whistle", "alarm clock", "dinner bell", "pep tonic", "march drum", "tidy gnome", "big soup", "plaster", "mint tea", "pillow", "pinwheel",
        "evergreen leaf", "full larder",
        "hay cart", "log cart", "bread cart", "ore cart", "moon cart", "memoir", "extra pocket", "slippers", "nail bag", "rivet box", "brass hinge", "moon cog",
        "master plan", "dawn screw",
        "onion ring", "iron soup", "cabbage roll", "hot noodles", "lucky bean", "walnut loaf", "pretzel", "forest salad", "trail mix", "love muffin",
        "tin opener", "sock stretcher", "fog lantern", "door wedge", "folding chair", "alarm bell", "herb bunch", "garden peas", "bone biscuit", "feed bag",
        "fertiliser",
        "brave biscuit", "shy biscuit", "plain biscuit", "odd biscuit", "mixed biscuit", "pep drop", "old charter", "dozer thread",
    ];

    static readonly int[] realmItems = [.. Enumerable.Range(15, 27), 60, 61, 62, 69, 70, 6];

    static readonly Dictionary<string, Thing> things = new[] { Things.Food, Things.Tools, Things.Wear, Things.Finds, Things.Curios }.SelectMany(t => t)
        .ToDictionary(t => t.Name);

    /// <summary>Cells in rows, each painted on its own.</summary>
    public static Canvas Lay(int columns, int rows, int width, int height, IEnumerable<(int Id, Func<Canvas> Paint)> cells)
    {
        var sheet = new Canvas(columns * width, rows * height);
        foreach (var (id, art) in cells.AsParallel().AsOrdered().Select(c => (c.Id, c.Paint()))
            .ToArray()) sheet.Draw(art.Centred(width, height), id % columns * width, id / columns * height);
        return sheet;
    }

    static Canvas Lay(IEnumerable<(int, Func<Canvas>)> cells) => Lay(Columns, Columns, Cell, Cell, cells);

    public static Canvas Item(int id, int size) => id switch
    {
        0 => Signs.Of("glint"),
        >= 7 and < 12 => Marks.Ticket(id - 7),
        >= 12 and < 15 => Marks.Coin(id - 12),
        _ => things[items[id]].Draw(size, size),
    };

    public static Canvas Thing(string name, int size) => things[name].Draw(size, size);

    static Func<Canvas> Paint(int id, int size) => () => Item(id, size);

    public static Canvas Items() => Lay(items.Select((_, id) => (id, Paint(id, Cell))));

    /// <summary>The items for the whole realm are larger, on a sheet of their own without gaps.</summary>
    public static Canvas RealmItems() => Lay(8, 8, 32, 32, realmItems.Select((id, i) => (i, Paint(id, 32))));

    /// <summary>The icons for one kind of equipment, such as hats. In the table it has the rows from first to last.</summary>
    public static Canvas Worn(int first, int last) =>
        Lay(Things.Wear.Select((thing, i) => (i + FirstWear, (Func<Canvas>)(() => thing.Draw(Cell, Cell)))).Where(c => c.Item1 >= first && c.Item1 <= last));

    public static Canvas Weapon(int id) => Gear.Weapon(id).Cut(Gear.Size, 0, Gear.Size, Gear.Size).Trim();

    public static Canvas Weapons() => Lay(Gear.Painted.Select(id => (id, (Func<Canvas>)(() => Weapon(id).Fit(Cell, Cell)))));

    public static Canvas Shields() =>
        Lay(Enumerable.Range(Gear.FirstShield, Gear.LastShield - Gear.FirstShield + 1)
            .Select(id => (id, (Func<Canvas>)(() => Gear.Shield(id).Cut(0, 0, Cell, Cell)))));

    public static Canvas Chips() =>
        Lay(Columns, ChipRows, Cell, Cell, Enumerable.Range(0, Columns * ChipRows).Where(id => world.Gallery.Has(id))
            .Select(id => (id, (Func<Canvas>)(() => world.Gallery.Draw(id).Fit(Cell - 2, Cell - 2).Centred(Cell, Cell).Outline()))));
}
