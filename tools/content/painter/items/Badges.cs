/*
 * Paints four sheets of icons: skills, trophies, studies and kinds of land. The first three turn a
 * table into pairs of a cell number and a paint function; Icons.Lay runs these functions in
 * parallel and puts each result in its cell, so they must not draw on a shared canvas. An entry's
 * place in its table decides its cell, so a new entry in the middle shifts those after it. Skills
 * and trophies get their picture from Find, studies from a Draw of their own, and On lays it on a
 * plate. Lands has no plates and fills its sheet in a plain loop.
 */
using painter.ui;

namespace painter.items;

/// <summary>Signs on a plate: skills, trophies, studies.</summary>
static class Badges
{
    // ---- skills ----

    static readonly Dictionary<string, Canvas> extra = new()
    {
        ["hail"] = Read("....w....\n.w..w..w.\n..wAwAw..\n...AwA...\nwwwwwwwww\n...AwA...\n..wAwAw..\n.w..w..w.\n....w...."),
        ["note"] = Read("...bbbbb\n...bBBBb\n...b...b\n...b...b\n...b...b\n.bbb.bbb\nbBBbbBBb\nbBBbbBBb\n.bb..bb."),
        ["eye"] = Read("...WWWW...\n.WWWBBWWW.\nWWWBBkBWWW\nWWWBkkBWWW\n.WWWBBWWW.\n...WWWW..."),
        ["mirror"] = Read("..YYYYY..\n.YqqjjAY.\nYqqjjAAAY\nYqjjAAAjY\nYjjAAAjqY\nYjAAAjqqY\n.YAAjqqY.\n..YYYYY..\n....Y....\n...YYY..."),
        ["cloud"] = Read("...WWW....\n..WWWWWWW.\n.WWWWWWWWW\nWWWWWWWWWW\nZWWWWWWWZZ\n.ZZZZZZZZ."),
        ["brush"] = Read(".......rR.\n......rRR.\n.....SZr..\n....dSZ...\n...dDd....\n..dDd.....\n.dDd......\ndDd.......\n.d........"),
        ["speech"] = Read(".WWWWWWWW.\nWWWWWWWWWW\nWWkWWkWWkW\nWWWWWWWWWW\n.WWWWWWWW.\n..WW......\n..W......."),
        ["burst"] = Read("....G....\n.G..G..G.\n..GYGYG..\n...YQY...\nGGGQOQGGG\n...YQY...\n..GYGYG..\n.G..G..G.\n....G...."),
        ["flower"] = Read("...WW...\n.WWWWWW.\n.WWYYWW.\nWWYGGYWW\nWWYGGYWW\n.WWYYWW.\n.WWWWWW.\n...WW..."),
    };

    static Canvas Read(string rows) => PixelMap.Read(Signs.Key, rows);

    /// <summary>The skills by their rows: the colours of the plate and what is on it, given as a weapon's row or as the name of a sign or thing.</summary>
    static readonly (Ramp Plate, object Sign)[] skills =
    [
        (Hue.Red, 46), (Hue.Red, 42), (Hue.Red, 21), (Hue.Red, "swords"), (Hue.Red, 32), (Hue.Red, 31), (Hue.Red, "turn"), (Hue.Red, "burst"),
        (Hue.Purple, "pep"), (Hue.Purple, "hail"), (Hue.Purple, "vigour"), (Hue.Ink, "vigour"), (Hue.Purple, "bold"), (Hue.Purple, "note"),
        (Hue.Teal, "speech"), (Hue.Teal, "mint tea"), (Hue.Teal, "alarm clock"), (Hue.Blue, "tick"), (Hue.Blue, "defence"), (Hue.Blue, "attack"),
        (Hue.Blue, "mirror"), (Hue.Blue, "move"), (Hue.Blue, "eye"), (Hue.Blue, "hp"),
        (Hue.Leaf, "hammer"), (Hue.Yellow, "hammer"), (Hue.Pink, "hammer"), (Hue.Leaf, "grass"), (Hue.Leaf, "idea"), (Hue.Pink, "idea"), (Hue.Leaf, 14),
        (Hue.Leaf, 39), (Hue.Leaf, "padlock"), (Hue.Leaf, "skill"), (Hue.Pink, "skill"),
        (Hue.Leaf, "item"), (Hue.Leaf, "love"), (Hue.Leaf, "brush"), (Hue.Leaf, "move"), (Hue.Leaf, "flag"), (Hue.Leaf, "cloud"), (Hue.Leaf, "midnight snack"),
        (Hue.Leaf, "wits"), (Hue.Leaf, "bed"), (Hue.Leaf, "hourglass"),
        (Hue.Yellow, "speech"), (Hue.Leaf, 31), (Hue.Leaf, "slippers"), (Hue.Leaf, "luck"), (Hue.Straw, 18), (Hue.Straw, 46), (Hue.Straw, "defence"),
        (Hue.Orange, "flag"), (Hue.Orange, "crown"), (Hue.Orange, "fog lantern"),
        (Hue.Ink, "treasure"), (Hue.Yellow, "move"), (Hue.Yellow, "skill"), (Hue.Yellow, "turn"), (Hue.Yellow, "padlock"), (Hue.Teal, "cloud"),
        (Hue.Teal, "slippers"), (Hue.Teal, "plaster"), (Hue.Teal, "pillow"), (Hue.Teal, "bath salts"),
        (Hue.Orange, "item"), (Hue.Orange, "extra pocket"), (Hue.Orange, "turn"), (Hue.Orange, "swords"), (Hue.Orange, "town"),
    ];

    /// <summary>
    /// The order of the cases matters: a drawing from the table above wins over a sign, and a sign
    /// over a thing of the same name. A name found nowhere fails in the lookup of Icons.Thing; the
    /// exception here is for entries that are neither int nor string. Only things heed the size, so
    /// callers still have to fit the result. The drawings from the table get an empty dot on each
    /// side first, as room for the outline.
    /// </summary>
    static Canvas Find(object sign, int size) => sign switch
    {
        int weapon => Icons.Weapon(weapon),
        string name when extra.TryGetValue(name, out Canvas? own) => own.Cut(-1, -1, own.W + 2, own.H + 2).Outline(),
        string name when Signs.Names.Contains(name) => Signs.Of(name),
        string name => Icons.Thing(name, size),
        _ => throw new ArgumentException($"{sign}"),
    };

    /// <summary>
    /// The lit edge takes step 4, so a ramp needs at least five steps. Inside the two edge rings
    /// the upper eight rows are one step lighter than the rest.
    /// </summary>
    static Canvas Plate(Ramp ramp) =>
        Plates.Plate(16, 16, Corner.Cut, 3, (x, y, d, lit) => d == 0 ? ramp[0] : d == 1 ? ramp[lit > 0 ? 4 : 1] : ramp[y < 8 ? 3 : 2]);

    /// <summary>
    /// Draws into the plate itself, so each call needs a fresh one. Halves are dropped: a sign of
    /// 13 dots on a plate of 16 starts at 3 / 2 = 1 and leaves two dots at the right and below.
    /// </summary>
    static Canvas On(Canvas plate, Canvas sign) => plate.Draw(sign, (plate.W - sign.W) / 2, (plate.H - sign.H) / 2);

    /// <summary>
    /// The last of the 70 skills has id 69 and so lies in column 69 % 16 = 5 and row 69 / 16 = 4,
    /// at (80, 64). The cells after it stay empty.
    /// </summary>
    public static Canvas Skills() =>
        Icons.Lay(16, 16, 16, 16, skills.Select((s, id) => (id, (Func<Canvas>)(() => On(Plate(s.Plate), Find(s.Sign, 13).Fit(13, 13))))));

    // ---- trophies ----

    static readonly object[] deeds =
        ["people", "flag", "swords", "bold", "hammer", "town", "cave", "treasure", "purse", "flask", "egg", "rings", "hourglass", "cloud", "memoir", "love",
            "bone biscuit", "moon beetle", "grumpy perch", "portrait of a kettle", "feed bag"];
    /// <summary>
    /// From top to bottom in a trophy's column. Their number has to equal the stages in Trophies,
    /// or the metals would run into the next band of deeds.
    /// </summary>
    static readonly Ramp[] metals = [Hue.Orange, Hue.Stone, Hue.Yellow, Hue.Teal];

    /// <summary>Ten columns: first a locked one, then the deeds, each in four metals one below the other.</summary>
    public static Canvas Trophies()
    {
        // With the locked medal in slot 0, the 21 deeds take slots 1 to 21. That makes three bands
        // of ten slots, each four stages high, hence 12 rows, with room for 29 deeds.
        const int columns = 10, rows = 12, stages = 4, size = 25;
        // The rim is light where x + y is below 24, towards the upper left, and dark elsewhere.
        // Its second ring has the reverse slope of steps, 4 and 3 inside 5 and 2, which rounds it.
        // Step 5 means that a metal needs six steps.
        static Canvas Medal(Ramp metal, object sign) => On(Plates.Plate(size, size, Corner.Round, 12, (x, y, d, lit) =>
            d == 0 ? metal[0] : d < 3 ? metal[x + y < size - 1 ? d == 1 ? 5 : 4 : d == 1 ? 2 : 3] : d == 3 ? metal[1] : Hue.Cream[y < 12 ? 5 : 4]),
            Find(sign, 16).Fit(16, 16));
        // The band's first cell, plus ten for each stage, plus the column. For "egg", i is 10 and
        // the slot 11, so its third metal gets 1 * 40 + 2 * 10 + 1 = 61: column 1, row 6.
        return Icons.Lay(columns, rows, size, size, deeds.SelectMany((deed, i) => metals.Select((metal, stage) =>
            ((i + 1) / columns * stages * columns + stage * columns + (i + 1) % columns, (Func<Canvas>)(() => Medal(metal, deed)))))
            .Prepend((0, () => Medal(Hue.Ink, "padlock"))));
    }

    // ---- studies ----

    /// <summary>
    /// What the picture of each study shows, by the studies' rows: a thing by its name, something that stands on the map as "#" and its row, or a weapon as "@"
    /// and its row.
    /// </summary>
    static readonly string[] studies =
    [
        "#26", "ore cart", "#22", "moon cart", "chest", "pep tonic", "#158", "#153", "#44", "#21", "grumpy perch", "#87", "#148", "#86", "spare saddle",
        "herb bunch", "signed maps", "wet boot", "whistle", "ear trumpet",
        "pinwheel", "lucky bean", "#97", "bread cart", "portrait of a kettle", "ribbon", "full larder", "#142", "#115", "pillow", "straw hat", "reading lamp",
        "weights", "egg", "#139", "#103",
        "sword", "tall hat", "fork", "bulb", "hammer", "big soup", "loud clock", "tidy gnome",
        "signed maps", "@19", "#88", "hay cart", "#119", "#90", "tin waistcoat", "fog lantern", "nail bag", "#151", "@20", "sharp looks", "mint tea",
        "#152", "clerk's armour", "#159", "@26", "#154", "door wedge", "lucky spoon", "march drum", "sheep at noon", "@48", "#156", "@38", "colander",
        "#160", "bath salts", "small crown", "#161", "morning coat", "#155", "moon cart", "master plan", "morning bell", "@34", "@49", "dawn screw",
        "@45", "@21", "#157", "evergreen leaf", "old charter", "extra pocket", "memoir", "pillow", "garden peas", "folding chair",
        "#141",
    ];

    /// <summary>
    /// Rounds up, so that a row begun counts in full: 93 studies give 97 / 5 = 19. The 5 is the
    /// number of columns that Studies passes to Lay.
    /// </summary>
    public static int StudyRows => (studies.Length + 4) / 5;

    public static Canvas Studies()
    {
        // A picture of at most 36 x 34 keeps five dots free on each side: three for the frame and
        // two of blueprint.
        const int width = 46, height = 44;
        static Canvas Sheet(string study) =>
            On(Plates.Plate(width, height, Corner.Cut, 3,
                (x, y, d, lit) => d == 0 ? Hue.Wood[0] : d == 1 ? Hue.Cream[lit > 0 ? 5 : 3] : d == 2 ? Hue.Blue[1] : Boxes.Blueprint(x - 3, y - 3)),
            Draw(study).Fit(36, 34));
        // Unlike Find, this knows no signs: a name without a prefix must be that of a thing. After
        // "#" or "@" only a whole number can be parsed.
        static Canvas Draw(string study) => study[0] switch
        {
            '#' => world.Gallery.Draw(int.Parse(study[1..])),
            '@' => Double(Icons.Weapon(int.Parse(study[1..]))),
            _ => Icons.Thing(study, 34),
        };
        // Draws a picture twice as large and smooths its corners, so that its dots look as fine as those of the other signs.
        static Canvas Double(Canvas art) => new Canvas(2 * art.W, 2 * art.H).Fill((x, y) =>
        {
            // Each dot of the art becomes four; dx and dy are -1 or 1 and point from its centre to
            // the quarter being painted. For (4, 7) that is dot (2, 3), with dx = -1 and dy = 1.
            int i = x / 2, j = y / 2, dx = x % 2 * 2 - 1, dy = y % 2 * 2 - 1;
            var (side, above) = (art[i + dx, j], art[i, j + dy]);
            // A quarter takes the colour of its two nearest neighbours if they are equal and both
            // differ from the ones opposite. This fills the steps of slanted lines, while straight
            // edges and single dots on an even ground stay as they are.
            return Equals(side, above) && !Equals(side, art[i - dx, j]) && !Equals(above, art[i, j - dy]) ? side : art[i, j];
        });
        return Icons.Lay(5, StudyRows, width, height, studies.Select((study, id) => (id, (Func<Canvas>)(() => Sheet(study)))));
    }

    // ---- kinds of land ----

    /// <summary>A sign for each kind of land, below it a piece of that land.</summary>
    public static Canvas Lands()
    {
        const int size = 14;
        (int Chip, string Sign)[] lands =
            [(2, "A"), (0, "flower"), (32, "grass"), (33, "#33"), (34, "iron"), (37, "pep"), (35, "hail"), (36, "#36"), (38, "#38"), (39, "#39"), (40, "#40"),
                (41, "#41"), (42, "#42"), (43, "#43")];
        var sheet = new Canvas(lands.Length * size, 2 * size);
        for (int i = 0; i < lands.Length; i++)
        {
            Canvas tile = world.Gallery.Draw(lands[i].Chip).Fit(size, size);
            // For "#" the number after it isn't read: the sign is the tile of the same entry's
            // Chip, which therefore shows both above and below.
            Canvas sign = lands[i].Sign switch
            {
                "A" => Read("....a....\n...aA....\n...aA....\n..aAAa...\n..ajAAa..\n.aAjAAa..\n.aAAAAa..\n..aaaa...")
                .Cut(-1, -1, 11, 10).Outline(),
                ['#', ..] => tile,
                var name => Find(name, size)
            };
            sheet.Draw(sign.Fit(size, size).Centred(size, size), i * size, 0).Draw(tile.Centred(size, size), i * size, size);
        }
        return sheet;
    }
}
