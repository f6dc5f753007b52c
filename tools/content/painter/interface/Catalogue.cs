/*
 * Ties each catalogue id to the frames painted for it, and tests their sizes against a table. All
 * looks up the current language in a cache, and on the first request Paint builds the whole list;
 * Pictures is built just once, with the type. Words.Language therefore has to be set before All is
 * read. Frames keep the size that players see, while Sheet gives the enlarged form, which is also
 * what Check measures.
 */
using System.Collections.Concurrent;

namespace painter.ui;

/// <summary>
/// Pictures of the interface under their id in the catalogue. They are painted in the size in which players see them. The game's archive gets them enlarged, as
/// the game draws them at <c>Scale</c> percent.
/// </summary>
public sealed record Entry(string Set, string Id, int Scale, params Canvas[] Frames)
{
    /// <summary>
    /// The factor is a whole-number division: 100 gives 1, 50 gives 2 and 25 gives 4, so a canvas
    /// of 19 x 9 at 25 percent becomes 76 x 36. A Scale that doesn't divide 100 would be cut down,
    /// 40 to 2 for instance. The frames are enlarged anew at each access, so keep the result if
    /// it's needed more than once.
    /// </summary>
    public Canvas[] Sheet => [.. Frames.Select(f => f.Enlarge(100 / Scale))];

    /// <summary>
    /// These helpers fix the set and the scale of 100, and turn the number into text, because Id
    /// also has to hold names such as "keypad_mini.png".
    /// </summary>
    static Entry Com(int id, params Canvas[] frames) => new("com", $"{id}", 100, frames);
    static Entry Com2(int id, params Canvas[] frames) => new("com_2", $"{id}", 100, frames);
    static Entry Game(int id, params Canvas[] frames) => new("game", $"{id}", 100, frames);
    static Entry Game2(int id, params Canvas[] frames) => new("game_2", $"{id}", 100, frames);
    /// <summary>
    /// The plural keeps the name Title free: a method called Title would hide the class whose
    /// pictures Paint asks for.
    /// </summary>
    static Entry Titles(int id, params Canvas[] frames) => new("title", $"{id}", 100, frames);
    static Canvas[] Icons(params string[] names) => [.. names.Select(Signs.Icon)];
    /// <summary>
    /// One frame for each name, in the order given. A repeated name gives a repeated frame, as with
    /// the three nests of game 155.
    /// </summary>
    static Canvas[] Balloons(params string[] names) => [.. names.Select(n => Hud.Balloon(n))];
    /// <summary>
    /// For pictures shown at a quarter of their stored size: Sheet enlarges them four times. The
    /// set is a parameter because several sets have such entries.
    /// </summary>
    static Entry Quarter(string set, int id, params Canvas[] frames) => new(set, $"{id}", 25, frames);

    /// <summary>
    /// One list for each language, with null stored under "". Threads that ask at the same time may
    /// each create a Lazy, but GetOrAdd hands all of them the stored one, so the painting runs
    /// once. If it throws, the Lazy keeps the exception and throws it again at later reads. Callers
    /// share the array and its canvases, so drawing on one of them would change it for everybody.
    /// </summary>
    static readonly ConcurrentDictionary<string, Lazy<Entry[]>> painted = new();

    /// <summary>All pictures, with the words of the language that's being painted.</summary>
    public static Entry[] All => painted.GetOrAdd(Words.Language ?? "", _ => new(Paint)).Value;

    /// <summary>
    /// A frame's place in its entry is its number, so keep the order and the count when changing a
    /// picture. In com 77 the cell with index 10, the "x" in the order of Digits.Cells, is replaced
    /// by a colon cut to 3 x 7. Cells(7) widens the panel's digits, which are 6 wide with their
    /// rim, to 7. The same number may occur in different sets, as 78 does in com and game.
    /// </summary>
    static Entry[] Paint() =>
    [
        // windows
        Com2(16, Windows.Folder(236, 216)), Com2(20, Windows.Folder(230, 146)), Com2(19, Windows.Counter()), Com2(31, Windows.Panel()),
        Com2(149, Windows.Desk()), Com2(106, Boxes.Slate(66, 68)),
        Com(193, Windows.Curtain()), Com(33, Windows.Close().Gleam()), new("connect", "0", 100, Windows.Loading()),
        new("duzarezu", "14", 100, Windows.Pieces()),
        // buttons
        Com(150, Buttons.Label(98, 24)), Com(147, Buttons.Drawer(94, 24)), Com(162, Buttons.Label(70, 19)), Com(234, Boxes.Title(120, 32)),
        Com(192, Buttons.Label(82, 60)), Com(32, Boxes.BarButton()),
        Com(215, Marks.Plus), Com(134, Marks.Remove), Com(256, Boxes.Title(58, 18), Boxes.Title(58, 18)), Game2(81, Boxes.Title(92, 28)),
        Game2(13, Marks.Tool("tick"), Marks.Tool("info"), Marks.Tool("cross"), Marks.Tool("turn"), Marks.Tool("shift"), Marks.Tool("quill"),
            Marks.Tool("tent")),
        // boxes and strips
        Com(17, Boxes.Tab(57, 22, chosen: true)), Com(18, Boxes.Build()), Com(152, Boxes.Slate(63, 47)), Com(155, Boxes.Title(208, 30)),
        Com(156, Boxes.Slate(208, 100)), Com(161, Boxes.Row(104, 27, chosen: false), Boxes.Row(104, 27, chosen: true)),
        Com(163, new Canvas(42, 20).Draw(Boxes.Paper(42, 14), 0, 3)), Com(177, Bars.Strip(64)), Com(178, Boxes.Paper(209, 101)), Com(179, Boxes.Slate(230, 44)),
        Com(180, Boxes.Row(202, 30, chosen: false)), Com(181, Boxes.Slate(206, 32)),
        Com(182, Boxes.Picture(106, 52)), Com(184, Boxes.Row(175, 57, chosen: false)),
        Com(185, Boxes.Tab(58, 23, chosen: true), Boxes.Tab(58, 23, chosen: false)), Com(186, Boxes.Goods()), Com(187, Boxes.Title(222, 49)),
        Com(188, Bars.Strip(46)),
        Com(240, Boxes.Use()), Com(246, Boxes.Slate(175, 57)), Com(266, Boxes.Goods(false)), Com(173, Strips.Quiet().Cut(0, 49, 232, 69)),
        Com(160, Strips.Quiet().Cut(0, 40, 230, 78)),
        new("event", "2", 100, Strips.Quiet()),
        // words, marks, signs
        Com(2, Signs.Of("finger")), Com(3, Signs.Of("quill"), Signs.Of("quill").Cut(0, -1, 13, 13)), Com(8, Marks.SmallArrow(false), Marks.SmallArrow(true)),
        Com(40, Marks.Arrow(false), Marks.Arrow(true)), Com(47, Marks.Next, Marks.Next.Cut(0, -1, 12, 10)),
        Com(28, Boxes.SpeechPieces()), Com(158, Boxes.SpeechMini()), Com(29, Marks.Disc(), Marks.Disc(18, Hue.Blue), Marks.Disc(18, Hue.Leaf)),
        Com(258, Marks.Disc(11)),
        Com(55, Signs.Of("glint").Gleam()), Com(59, Marks.Man, Marks.Woman), Com(62, Signs.Of("padlock")), Com(65, Marks.Badge("NEW").Gleam()),
        Com(87, Marks.Badge("LEVEL UP", Hue.Orange).Gleam()),
        Com(107, Marks.Plot("S", 18), Marks.Plot("M", 21), Marks.Plot("L", 24), Marks.Plot("XL", 27), Marks.Command("hammer"), Marks.Command("shift"),
            Marks.Command("shovel")),
        Com(114, Icons("house", "odd", "coin", "move")), Com(146, Words.Paint("MAX", Hue.Cloud[5], Hue.Yellow[4], Hue.Red[1], 0)),
        Quarter("com", 170, new Canvas(19, 9).Rect(3, 1, 16, 8, Hue.Red[1]).Draw(Extra.Tiny("MAX", Hue.Yellow[5], Hue.Red[1]), 5, 1)),
        Quarter("com", 154, Marks.Badge("NEW")),
        Com(151, Signs.Of("flag")), Com(153, Extra.Tiny("LV", Hue.Yellow[4], Hue.Ink[0])), Com(159, Marks.Tick, Marks.Cross),
        Com(171, Signs.Of("move"), Signs.Of("lock")), Com(226, Marks.Badge("FULL", Hue.Orange)), Com(282, Marks.Badge("SAVING", Hue.Blue)),
        Com(166, [.. Icons("glint", "grass", "wood", "food", "iron", "moonstone", "pep", "treasure", "item"), .. Enumerable.Range(0, 5).Select(Marks.Ticket),
            Signs.Of("egg")]),
        Com(195, Marks.RankStar()), Com(217, Marks.MiniStar), new("com", "218", 50, [.. Enumerable.Range(0, 7).Select(Marks.Rank)]),
        Com(224, [.. Enumerable.Range(0, 3).Select(Marks.Coin)]), Com(232, Marks.TownSign()),
        // the parameters' signs, which have the frames 10 to 22, 35, and 40 to 43
        Game(79, Icons("hp", "mp", "vigour", "attack", "defence", "agility", "luck", "purse", "wits", "skill", "gather", "move", "love", "star", "bold", "calm",
            "even", "odd")),
        Game(80, Extra.Tiny("EXP", Hue.Yellow[4], Hue.Ink[0])), Game(78, Extra.Tiny("HEAL", Hue.Grass[5], Hue.Ink[0])),
        // digits
        Com(26, Digits.Standard.Cells()), Com(52, Digits.StandardYellow.Cells()), Com(112, Digits.StandardRed.Cells()), Com(78, Digits.Medium.Cells()),
        Com(111, Digits.MediumRed.Cells()), Com(279, Digits.MediumGreen.Cells()),
        Com(77, [.. Digits.Clock.Cells().Select((c, i) => i == 10 ? Digits.Clock.Glyph(':')!.Cut(0, 0, 3, 7) : c)]), Com(99, Digits.Small.Cells()),
        Com(231, Digits.SmallGold.Cells()), Com(293, Digits.SmallRed.Cells()), Com(237, Digits.Critical.Cells()),
        Quarter("num", 0, Digits.PanelTiny.Cells()), Quarter("num", 2, Digits.Panel.Cells(7)), Quarter("num", 3, Digits.PanelRed.Cells(7)),
        new("num", "4", 100, Digits.Gather.Cells()),
        // over the map
        new("game_2", "70", 50, Hud.Status(), Hud.Status(1)), new("game", "84", 50, Hud.RankBar()), new("game", "65", 50, Hud.RankBar(true).Gleam()),
        Quarter("game_2", 71, [.. Hud.Menus.Select(m => Hud.Medal(m.Sign, m.Enamel))]),
        Game(131, [.. Enumerable.Range(0, 4).Select(Hud.Season)]), new("gauge", "1", 100, [.. Bars.Pep().Select(l => l.Art)]),
        Game(103, [.. Hud.FastForward().Concat(Hud.FastForward(true)).Select(l => l.Art)]), Game(163, [.. Enumerable.Range(0, 5).Select(Hud.Shortcut)]),
        Game(171, Hud.Rail(Title.W)),
        Game(94, Hud.Balloon("newcomer"), Hud.Balloon("nobody")), Game(109, Balloons("rise")), Game(112, Balloons("ship")), Game(113, Balloons("town")),
        Game(114, Balloons("unlock")), Game(118, Balloons("nobody")), Game(119, Balloons("go")),
        Game(122, Balloons("swords")), Game(128, [.. Hud.PlaceSigns.SelectMany(sign => new[] { Hud.Place(sign), Hud.Place(sign, isFolded: true) })]),
        Game(130, Balloons("chest", "love")), Game(134, Balloons("bed")), Game(135, Balloons("ask")), Game(152, Balloons("trophy")),
        Game(155, Balloons("nest", "nest", "nest")),
        Game(165, Balloons("tent", "tent")), Game(167, Balloons("canvas")), Game(169, Balloons("rings")), Game(108, Hud.Balloon("pep").Cut(-1, 5, 50, 36)),
        Game(66, Bars.Strip(48, Hue.Straw)), Game(127, Bars.Strip(48)), Game(86, Bars.Assist()), Game(97, Bars.Info()),
        Game(98, Marks.Tool("no", 16), Marks.Tool("info", 22)), Game(99, Bars.Strip(24)), Game(105, Bars.Strip(38)),
        Game(101, Boxes.Sign(102, 30)), Game2(74, Boxes.LandBoard()), Game(110, Boxes.Slate(40, 12, null, 2)), Game(129, Boxes.Slate(62, 18, null, 3)),
        Game(133, Boxes.Slate(96, 20, null, 3)),
        // title
        Titles(0, Title.Landscape()), Titles(1, Title.Button()), new("title", "2", 50, Logo.Paint()), Titles(3, Title.Fence()), Titles(4, Title.Hill()),
        Titles(6, Title.Cloud(0), Title.Cloud(1), Title.Cloud(2)), Titles(12, Hud.Rail(Title.W)),
    ];

    /// <summary>Rows of kind "image": bars that the game cuts itself, and the files of system.dat (these are enlarged already).</summary>
    public static readonly Entry[] Pictures =
    [
        .. (((int Id, int Wide, Ramp Fill)[])[(5, 50, Hue.Grass), (6, 50, Hue.Yellow), (7, 50, Hue.Orange), (9, 100, Hue.Yellow), (10, 90, Hue.Pink),
            (11, 43, Hue.Purple), (12, 100, Hue.Red), (13, 50, Hue.Blue), (14, 50, Hue.Red)])
            .Select(g => new Entry("gauge", $"{g.Id}", 100, Bars.Gauge(g.Wide, g.Fill, g.Id == 11 ? 3 : 4))),
        new("event", "2", 100, Strips.Quiet()), new("com", "144", 100, Buttons.Label(98, 24)), new("com", "152", 100, Boxes.Title(208, 30)),
        new("system", "keypad_mini.png", 100, Controls.Keypad()), new("system", "touch_effect.png", 100, Controls.Touch()),
    ];

    /// <summary>
    /// Compares the sizes of the pictures with those in catalogue.tsv, and names the pictures that differ. Where the size in the table is only
    /// approximate, a picture may differ by a fifth.
    /// </summary>
    public static IEnumerable<string> Check(string table)
    {
        // The key is set, kind and id from the first three columns, and the size comes from the
        // fifth. A line with fewer columns or a key that occurs twice throws. As this is an
        // iterator, the table is read, and such errors appear, only when the caller starts to
        // enumerate.
        var cells = File.ReadLines(table).Select(l => l.Split('\t')).ToDictionary(c => (c[0], c[1], c[2]), c => c[4]);
        // The kind belongs to the key because both lists may use the same id: com 152 is a slate
        // field in All and a title plate in Pictures. The loop starts from the pictures, so a
        // table row without a picture isn't reported.
        foreach (var (e, kind) in All.Select(e => (e, "seb")).Concat(Pictures.Select(e => (e, "image"))))
        {
            if (!cells.TryGetValue((e.Set, kind, e.Id), out string? cell)) { yield return $"{e.Set} {e.Id}: not in the table"; continue; }
            // "~48x48" and "48x48" both give 48 and 48. A cell that isn't two whole numbers round
            // an "x", an empty one included, is passed over without a message.
            if (cell.TrimStart('~').Split('x') is not [var w, var h] || !int.TryParse(w, out int wide) || !int.TryParse(h, out int high)) continue;
            // Only the first frame is measured, in its enlarged size.
            var art = e.Sheet[0];
            // The first character can be read here, as an empty cell has been passed over above.
            // The divisor sets the tolerance in whole pixels: with "~", 48 / 5 allows 9, so 39 to
            // 57 pass. Without it, 48 / 1000 is 0 and the size must match exactly; from 1000
            // pixels on, the division leaves room for one or more.
            int room = cell[0] == '~' ? 5 : 1000;
            if (Math.Abs(art.W - wide) > wide / room || Math.Abs(art.H - high) > high / room)
                yield return $"{e.Set} {e.Id}: table {cell}, painted {art.W}x{art.H}";
        }
    }
}
