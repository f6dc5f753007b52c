/*
 * Lists and paints the parts of which menus are put together: rows, cards, gauges, labels, arrows
 * and small plates. Menus() ties each set and number to a paint function, mostly a short chain
 * that starts with a plate from Boxes, Buttons or Plates and lays signs, words or fields on it.
 * Sign, Field and Word take a canvas, paint on it and hand it on, so the order in a chain is the
 * order from back to front. Pictures with more to them have methods of their own further down.
 * Nothing is remembered between calls.
 */
using static painter.ui.Plates;

namespace painter.ui;

// Rows, cards, buttons and plates of the menus. Each is made of one of the interface's materials: paper to read, slate for numbers, lacquer
// for titles, brass round what can be pressed.
static partial class Gallery
{
    /// <summary>Draws a sign with its middle at (x, y).</summary>
    static Canvas Sign(this Canvas art, string sign, int x, int y)
    {
        // Halves are rounded down, so a sign of 13 dots has its seventh exactly on x, while one of
        // 12 has six dots on either side of the line before x.
        var s = Signs.Of(sign);
        return art.Draw(s, x - s.W / 2, y - s.H / 2);
    }

    /// <summary>A field cut into a plate, for a picture that the game puts there.</summary>
    static Canvas Field(this Canvas art, int x, int y, int w, int h, Ramp ramp) =>
        art.Rect(x, y, w, h, ramp[3]).Rect(x, y, w, 1, ramp[2]).Rect(x, y, 1, h, ramp[2]);

    /// <summary>
    /// Writes a word with its middle at (x, y), in the same light colours whatever the rim. The rim
    /// gives the word its meaning, as with the red and green results of a fight.
    /// </summary>
    static Canvas Word(this Canvas art, string word, int x, int y, Ramp? rim = null)
    {
        // Only entry 0 of the ramp is used for the rim; without a ramp it comes from Hue.Ink.
        var w = Words.Paint(word, Hue.Cloud[5], Hue.Cream[4], (rim ?? Hue.Ink)[0]);
        return art.Draw(w, x - w.W / 2, y - w.H / 2);
    }

    /// <summary>
    /// A tiny word in the lightest entry of a ramp with entry 0 as its rim, on an empty canvas of
    /// fixed size, so that labels with words of different length can take the same place.
    /// </summary>
    static Canvas Label(string word, Ramp ramp)
    {
        Canvas label = Extra.Tiny(word, ramp[5], ramp[0]);
        // 17 and 5 are half of 34 and 10 and have to change with them. A word wider than 34 would
        // begin left of the canvas and lose both ends.
        return new Canvas(34, 10).Draw(label, 17 - label.W / 2, 5 - label.H / 2);
    }

    /// <summary>
    /// The position in a list is the frame number, and the order of states differs between entries:
    /// 229, 249 and 268 begin with the plain row, whereas 250, 272 and 273 begin with the chosen
    /// one. Check the entry itself before reordering or copying. Some entries repeat a picture
    /// because several frames look alike, as 302 does with four calm babies and two others. Entry
    /// 270 cuts parcels out of the sheet of Capsule: cell 8 is the closed and cell 9 the open one
    /// of the last rank, so a change of its cell width of 64 must be repeated here.
    /// </summary>
    static IEnumerable<Work> Menus() =>
    [
        // the daily mission
        Film("com", "130", () => Meter(190, 11, Hue.Blue, 1)), Still("com", 131, () => Bars.Slate(26)),
        Still("com", 274, () => Bars.Slate(30).Draw(Plaque(88, 22, 4, (x, y, d, lit) => Hue.Red[2]), 150, 5).Sign("tick", 16, 16)),
        Still("com", 132, () => new Canvas(12, 12).Draw(PixelMap.Read(Signs.Key, """
            kkkkkkkkk
            kWWWWWWWk
            kWlWBBBWk
            kWWWWWWWk
            kWlWBBBWk
            kWWWWWWWk
            kWRWBBBWk
            kWWWWWWWk
            kkkkkkkkk
            """), 1, 2)), Frames("com", 133, () => [.. Digits.Small.Cells().Select(cell => new Canvas(cell.W, cell.H + 3).Draw(cell, 0, 3))]),
            Still("com", 167, () => Boxes.Row(206, 46, chosen: false)), Still("com", 168, () => Buttons.Label(54, 20)),
        Frames("com", 110, () => Digits.Small.Cells()),

        // research and finds
        Film("com", "228", () => Meter(92, 12, Hue.Leaf)),
        Frames("com", 229, () => [Boxes.Row(210, 46, chosen: false).Field(3, 3, 46, 40, Hue.Sand),
            Boxes.Row(210, 46, chosen: true).Field(3, 3, 46, 40, Hue.Straw)]),
        Frames("com", 230, () => [Overlay.Grey(Buttons.Label(50, 28)), Buttons.Label(50, 28)]),
        Still("com", 239, () => Boxes.Title(220, 100).Draw(Boxes.Paper(212, 76), 4, 20).Field(10, 27, 32, 32, Hue.Sand)),
        Still("com", 79, () => Marks.Disc(11, Hue.Leaf)),
        Still("game", 121, () => Boxes.Title(214, 96).Draw(Boxes.Paper(206, 48), 4, 27).Draw(Boxes.Slate(206, 16), 4, 77)),

        // lotteries and prizes
        Still("com", 216, () => Buttons.Label(60, 30)), Still("com", 219, () => Buttons.Label(90, 48).Rect(3, 30, 84, 1, Hue.Yellow[2])),
        Still("com", 220, () => Plaque(200, 144, 6, (x, y, d, lit) => Boxes.Blueprint(x, y))),
        Still("com", 221, () => Boxes.Slate(36, 26)), Still("com", 222, () => Boxes.Row(200, 60, chosen: false)),
        Still("com", 46, () => new Canvas(24, 24).Sign("glint", 8, 16).Sign("glint", 17, 17).Sign("glint", 12, 8)),
        Still("com", 248, () => Signs.Of("glint").Enlarge(2) is var glint ? new Canvas(32, 32).Draw(glint, 16 - glint.W / 2, 16 - glint.H / 2) : glint),
        Still("com", 280, () => Plaque(110, 120, 6, (x, y, d, lit) => Hue.Cream[y < 56 ? 5 : 4]).Draw(Boxes.Slate(98, 17, null, 3), 6, 101)),
        Still("com", 276, () => Plaque(60, 60, 6, (x, y, d, lit) => Hue.Sand[y < 42 ? 4 : 3])),
        Frames("com", 214, () => [.. new[] { "coin", "chest", "egg", "info" }.Select(s => Buttons.Label(50, 25).Sign(s, 25, 12))]),

        // shops and exchange
        Still("com", 242, () => Boxes.Title(218, 22)),
        Still("com", 244, () => Plate(80, 22, Corner.Cut, 4, (x, y, d, lit) => d == 0 ? Line : Hue.Yellow[lit < 0 ? 3 : 4])),
        Still("com", 271, () => Buttons.Label(48, 22)),
        Frames("com", 272, () => [Boxes.Row(222, 37, chosen: true).Field(2, 2, 56, 32, Hue.Straw),
            Boxes.Row(222, 37, chosen: false).Field(2, 2, 56, 32, Hue.Sand)]),
        Frames("com", 273, () => [Boxes.Tab(58, 25, chosen: true), Boxes.Tab(58, 25, chosen: false)]),
        Frames("com", 277, () => [Boxes.Slate(45, 24), Boxes.Slate(45, 24, Hue.Teal)]),
        Frames("com", 249, () => [Boxes.Row(222, 50, chosen: false).Field(4, 4, 40, 40, Hue.Sand),
            Boxes.Row(222, 50, chosen: true).Field(4, 4, 40, 40, Hue.Straw).Draw(Buttons.Label(46, 22), 171, 23)]),
            Frames("com", 250, () => [Boxes.Tab(102, 36, chosen: true), Boxes.Tab(102, 36, chosen: false)]),
        Glass(), Picture("com", "157", () => Bars.Strip(78).Cut(0, 0, 230, 78)), Picture("com", "114", () => Boxes.Slate(72, 21)),
        Picture("game", "110", () => Boxes.Slate(64, 20, null, 3).Draw(Signs.Icon("pep"), 5, 4)),
        Still("com", 261, () => new Canvas(24, 20).Sign("draw", 12, 12)),
        Still("com", 233, () => new Canvas(24, 20).Sign("hourglass", 8, 10).Sign("coin", 17, 12)),

        // levels, ranks, trophies
        Frames("com", 190, () => [Boxes.Slate(31, 11, null, 2), Boxes.Slate(31, 11, Hue.Orange, 2)]),
        Still("com", 191, () => Plaque(98, 60, 4, (x, y, d, lit) => y < 26 ? ui.Windows.Lacquer(x, y, 2, 26) : Hue.Stone[0])),
        Picture("com", "169", () => new Canvas(32, 16).Draw(Marks.Badge("MAX"), 1, 2), 2),
        Picture("com", "178", () => new Canvas(64, 32).Word("LEVEL UP", 32, 16, Hue.Orange)),
        Still("com", 267, Shelf),
        Frames("com", 268, () => [Boxes.Row(110, 40, chosen: false), Boxes.Row(110, 40, chosen: true), Overlay.Grey(Boxes.Row(110, 40, chosen: false))]),
        Still("com", 275, () => Boxes.Slate(62, 14, null, 2).Draw(Signs.Icon("hourglass"), 2, 1)),
        Picture("com", "254", () => Plaque(96, 112, 5, (x, y, d, lit) => Hue.Cream[y < 56 ? 5 : 4])),
        Frames("com", 270, () => [Boxes.Row(72, 98, chosen: false), Boxes.Row(72, 98, chosen: true).Draw(Capsule(0).Cut(8 * 64 + 6, 14, 52, 52), 10, 24),
            Overlay.Grey(Boxes.Row(72, 98, chosen: false).Draw(Capsule(0).Cut(9 * 64 + 6, 0, 52, 66), 10, 14))]),
        Still("game", 102, () => Banner(240, 68, "trophy")),

        // friends, couples, children
        Still("com", 241, () => Boxes.Row(40, 45, chosen: false).Field(4, 4, 32, 30, Hue.Turf)), Still("com", 252, () => Hud.Balloon("people")),
        Still("com", 253, () => Marks.Tool("love")), Still("com", 254, () => new Canvas(18, 12).Sign("tick", 9, 6)),
        Still("com", 255, () => Boxes.Paper(228, 160)), Still("com", 291, () => Overlay.Button(48, 45)),
        Frames("com", 292, () => [Overlay.Grey(Marks.Tool("star", 36, -6)), Marks.Tool("star", 36, -6)]),
        Film("com", "300", Hearts),
        Frames("com", 301, () => [Signs.Icon("rings").Cut(0, 0, 14, 12), Signs.Icon("rings").Cut(0, 0, 14, 12).Rect(11, 9, 2, 2, Hue.Pink[4]),
            Signs.Icon("rings").Cut(0, 0, 14, 12).Rect(11, 9, 2, 2, Hue.Pink[4]).Rect(8, 9, 2, 2, Hue.Blue[4])]),
        Frames("com", 302, () => [Baby(0), Baby(0), Baby(0), Baby(0), Baby(1), Baby(1)]), Still("com", 303, () => Overlay.Button(72, 71)),
        Still("com", 304, () => Signs.Icon("egg").Cut(0, 0, 14, 12)), Still("game", 170, () => new Canvas(14, 14).Sign("love", 7, 7)),
        Still("com_2", 109, () => Boxes.Paper(212, 96).Field(6, 6, 76, 76, Hue.Turf)), Still("game", 156, () => Hud.Balloon("bed")),

        // Dozers and fights
        Frames("com", 283, () => [Boxes.Slate(64, 108), Boxes.Slate(27, 42).Cut(0, 0, 64, 108)]),
        Still("com", 262, () => Boxes.Paper(66, 90).Field(3, 9, 60, 62, Hue.Turf)),
        Still("com", 290, () => Plaque(220, 60, 6, (x, y, d, lit) => Hue.Purple[y < 30 ? 1 : 0])),
        Still("com_2", 143, () => Boxes.Slate(214, 34)), Still("com_2", 145, () => Boxes.Slate(228, 28)),
        Still("com_2", 144, () => Boxes.Row(104, 72, chosen: false).Field(3, 3, 38, 66, Hue.Turf)),
        Still("com_2", 146, () => Boxes.Row(68, 70, chosen: false).Field(3, 3, 62, 49, Hue.Turf)),
        Frames("com_2", 147, () => [Boxes.Slate(18, 18, null, 3), Boxes.Slate(18, 18, null, 3).Sign("egg", 9, 9)]), Picture("com_2", "110", Arena),
        Frames("game", 91, () => [Boxes.Slate(26, 11, null, 2).Text("LV", 3, 3, Hue.Yellow[4]), Boxes.Slate(32, 11, null, 2).Text("LV", 3, 3, Hue.Yellow[4])]),
        Still("game", 95, () => Boxes.Slate(26, 11, Hue.Teal, 2)),
        Still("game", 92, () => new Canvas(40, 24).Word("BOSS", 20, 12, Hue.Red)),
        Still("game", 104, () => Boxes.Title(120, 30).Draw(Boxes.Paper(97, 25), 20, 2)),
        Frames("game", 126, () => [.. new (string,
            Ramp)[] { ("MISS", Hue.Stone), ("GUARD", Hue.Blue), ("CURE", Hue.Leaf), ("WEAK", Hue.Purple), ("CRITICAL", Hue.Red), ("DEF v", Hue.Orange),
            ("SLEEP", Hue.Sea) }.Select(w => new Canvas(58, 14).Word(w.Item1, 29, 7, w.Item2))]),
        Still("game", 151, () => new Canvas(20,
            20).Fill((x, y) => Math.Sqrt((x - 9.5) * (x - 9.5) + (y - 9.5) * (y - 9.5)) is > 7 and < 9.3 || (x is 9 or 10) != (y is 9 or 10)
            && (x is < 5 or > 14 || y is < 5 or > 14) ? Hue.Red[3] : default)),
        Frames("game", 160, () => [Plate(90, 22, Corner.Round, 6, (x, y, d, lit) => d == 0 ? Line : Hue.Cream[5]),
            Plate(90, 22, Corner.Round, 6, (x, y, d, lit) => d == 0 ? Hue.Purple[0] : Hue.Purple[4])]),
        Frames("game", 161, () => [new Canvas(32, 32).Sign("star", 16, 20), new Canvas(32, 32).Sign("defence", 16, 20).Rect(22, 22, 6, 2, Hue.Red[3])]),
        Still("game", 164, () => Boxes.Slate(36, 14, null, 2).Draw(Signs.Icon("bold"), 2, 1)),
        Film("gauge", "2", FighterBars),
        Frames("game", 153, () => [Boxes.Title(64, 16).Draw(Marks.Tick, 3, 3), Boxes.Title(64, 16).Draw(Marks.Cross.Swap(Hue.Red, Hue.Cream), 4, 3)]),
        Still("game", 123, () => new Canvas(22, 21).Sign("flag", 11, 10)),

        // buttons and small plates
        Still("com", 257, () => Buttons.Label(48, 35)), Still("com", 265, () => Boxes.Title(200, 18)), Still("com", 245, () => Boxes.Title(96, 16)),
        Still("com", 260, () => Boxes.Title(220, 22)), Still("com", 286, () => Plaque(130, 40, 5, (x, y, d, lit) => ui.Windows.Lacquer(x, y, 2, 39))),
        Still("com", 175, () => Overlay.Balloon(30, 18)), Still("com", 223, Burst),
        Still("com", 138, () => Label("SHORT", Hue.Red)),
        Still("com", 225, () => Label("USE", Hue.Leaf)),
        Still("com", 136, () => Signs.Of("padlock")), Still("com", 236, () => Signs.Icon("treasure").Cut(1, 2, 10, 10)), Still("com", 235, Stool),
        Still("com", 289, () => Plaque(190, 42, 5, (x, y, d, lit) => y is > 7 and < 34 ? Hue.Ink[1] : Hue.Red[2])),
        Still("com", 263, () => Strips.Quiet().Cut(0, 49, 232, 69)), Still("com", 264, () => Counter("hammer")), Still("com", 297, () => new Canvas(16, 16)),
        Still("com", 94, Tile),
        Film("com", "189", () => [.. new[] { false,
            true }.Select(right => (Layer?[])[.. Enumerable.Range(0, 8).Select(f => new Layer(ListArrow(right), f < 4 ? 0 : right ? 1 : -1))])]),
        Picture("com", "23", () => new Canvas(7, 21).Fill((x, y) => y is > 9 and < 20 && x == 5 - (y - 10) / 2 ? Hue.Wood[1] : default)),
        Picture("com", "42", () => new Canvas(12, 12).Draw(Marks.Next.Cut(1, 1, 10, 6), 1, 6)),
        Still("game", 4, () => Bars.Strip(24).Cut(0, 0, 233, 24)), Still("game", 54, () => Boxes.Slate(82, 20)),
        Still("game", 89, () => new Canvas(60, 32).Draw(Overlay.Button(24, 20, "house"), 2, 2)), Still("game", 106, () => Marks.Tool("ticket", 32), 4),
        Still("game", 107, () => Boxes.Slate(64, 18).Sign("pep", 11, 9)), Still("game", 116, () => Overlay.Balloon(50, 60)),
        Still("game", 132, () => Overlay.Balloon(90, 24).Cut(0, 0, 90, 20)), Still("game", 159, () => new Canvas(32, 32).Sign("agility", 16, 16)),
        Frames("game", 2, () => [.. Enumerable.Range(0, 3).Select(i => Hud.Medal("town", Hue.Teal).Cut(-5, -5, 45, 45))], 2),
        Still("game", 20, () => Boxes.Slate(92, 38)), Film("game", "55", Entrances), Frames("game", 58, Directions),
        Frames("game", 96, () => [.. Overlay.Tents().Select(t => t.Cut(-6, 10, 60, 30))]), Still("game", 154, () => painter.world.Paving.Slabs(Hue.Purple).Art),
        Picture("game", "15", () => new Canvas(54, 36).Sign("love", 27, 18).Sign("quill", 40, 20)),
        Picture("game_2", "79", () => Boxes.Slate(80, 44)),
        Frames("game_2", 73, () => [Overlay.CellMarks()[10], Overlay.CellMarks()[6], Overlay.CellMarks()[8]]),
    ];

    /// <summary>The layers of a gauge: frame, bar and groove. The game cuts the bar off on the right.</summary>
    static Layer?[][] Meter(int w, int h, Ramp fill, int shade = 3) =>
    [
        [new(Plate(w, h, Corner.Cut, 2, (x, y, d, lit) => d == 0 ? Line : default))],
        [new(new Canvas(w - 2, h - 2).Fill((x, y) => fill[shade + (y == 0 ? 2 : y < h / 2 ? 1 : 0)]), 1, 1)],
        [new(new Canvas(w - 2, h - 2).Fill((x, y) => Hue.Ink[y == 0 ? 0 : 2]), 1, 1)],
    ];

    /// <summary>
    /// Three rows of five bars, in the order of the rows in Meter: frame, bar and groove. Here only
    /// the middle row has colours; the first and third are plain ink. The rows need equal length,
    /// as a column belongs to one gauge.
    /// </summary>
    static Layer?[][] FighterBars()
    {
        // One dot high and 18 wide, in the middle tone of its ramp. No call passes another width.
        Layer Bar(Ramp ramp, int w = 18) => new(new Canvas(w, 1).Rect(0, 0, w, 1, ramp[3]));
        // The column decides which gauge gets the colour, so grey stands in two places to keep
        // leaf, yellow and blue in columns 1, 3 and 4.
        Ramp[] fills = [Hue.Stone, Hue.Leaf, Hue.Stone, Hue.Yellow, Hue.Blue];
        return [[.. fills.Select(_ => Bar(Hue.Ink))], [.. fills.Select(f => Bar(f))], [.. fills.Select(_ => Bar(Hue.Ink))]];
    }

    /// <summary>A heart that fills from below: empty and in three colours.</summary>
    static Layer?[][] Hearts() =>
        [.. new[] { Hue.Stone, Hue.Pink, Hue.Red,
            Hue.Yellow }.Select(ramp => (Layer?[])[new(new Canvas(22, 14).Draw(Signs.Of("hp").Swap(Hue.Red, ramp), 5, 1))])];

    /// <summary>
    /// Puts its Work together by hand, since the key carries a blend mode and a colour besides its
    /// place and size.
    /// </summary>
    static Work Glass()
    {
        // Painted at once when the list is built, unlike its neighbours, and held by the function
        // for the sheet. Two diagonal streaks, 7 and 3 dots wide, cross the pane. Every dot gets a
        // colour: how much shines through is left to the key.
        var glass = new Canvas(40, 40).Fill((x, y) => Math.Abs(x - y + 6) < 4 || Math.Abs(x - y - 8) < 2 ? Hue.Cloud[5] : Hue.Foam[3]);
        return new("com", "251")
        {
            Animation =
            () => new Animation(1).Add([new Key(0, Animation.Sheet, 0, 0, 40, 40) { Blend = Blend.Alpha, Color = 0x60FFFFFF }]),
            Sheet = () => glass.ToPng()
        };
    }

    /// <summary>
    /// Mood 0 has its eyes in the upper of two rows, any other mood one row lower. The inserted
    /// pieces must stay two letters long, as otherwise these rows would no longer be 16 wide like
    /// the rest. The cut then sets the 16 x 12 drawing into 20 x 20 with space on all sides for the
    /// outline.
    /// </summary>
    static Canvas Baby(int mood) => PixelMap.Read(Signs.Key, $"""
        .....FFFFFF.....
        ....FFFFFFFFf...
        ...FFFFFoFFFFf..
        ...F{(mood == 0 ? "kk" : "FF")}FFFF{(mood == 0 ? "kk" : "FF")}Ff..
        ...F{(mood == 0 ? "FF" : "kk")}FFFF{(mood == 0 ? "FF" : "kk")}Ff..
        ...FIFFrrFFIFf..
        ..JWWFFFFFFWWJ..
        .JIJWWWWWWWWJIJ.
        .IJIJIJIJIJIJIJ.
        .JIJIJIJIJIJIJI.
        ..JIJIJIJIJIJI..
        ...IJIJIJIJIJ...
        """).Cut(-2, -5, 20, 20).Outline();

    /// <summary>
    /// A star with 14 points, stretched to the shape of the canvas, in red with a yellow rim.
    /// </summary>
    static Canvas Burst() => new Canvas(64, 38).Fill((x, y) =>
    {
        // Dividing by 31 and 18 turns the ellipse into a circle of radius 1, so that one distance
        // serves both directions. The whole part of a counts the points, and its fraction tells
        // where between two notches a dot lies: at 0 the edge is at .78, at .5 it is at .98. As
        // the tips stay below 1, none is cut off.
        double dx = (x - 31.5) / 31, dy = (y - 18.5) / 18, a = Math.Atan2(dy, dx) / Math.Tau * 14, r = Math.Sqrt(dx * dx + dy * dy),
            edge = .78 + .2 * (1 - 2 * Math.Abs(a - Math.Floor(a) - .5));
        // The rim is measured in the same stretched units, so it is wider at the sides, about 2.8
        // dots, than above and below, about 1.6.
        return r > edge ? default : r > edge - .09 ? Hue.Yellow[4] : Hue.Red[2];
    });

    /// <summary>
    /// The seat and legs fill 18 x 8. The cut adds two columns on either side, five rows above and
    /// one below; that one row is just enough for the outline under the feet.
    /// </summary>
    static Canvas Stool() => PixelMap.Read(Signs.Key, """
        RRRRRRRRRRRRRRRRRR
        rrrrrrrrrrrrrrrrrr
        EEEEEEEEEEEEEEEEEE
        .Dd............Dd.
        .Dd............Dd.
        .DdEEEEEEEEEEEEDd.
        .Dd............Dd.
        .Dd............Dd.
        """).Cut(-2, -5, 22, 14).Outline();

    /// <summary>
    /// Two sets of diagonals, 16 dots apart, form a lattice. The size of 32 is a multiple of 16, so
    /// the lines meet when tiles are laid side by side; another size would have to be a multiple
    /// too.
    /// </summary>
    static Canvas Tile() => new Canvas(32, 32).Fill((x, y) => Noise.Wrap(x + y, 16) == 0 || Noise.Wrap(x - y, 16) == 0 ? Hue.Pine[2] : Hue.Pine[1]);

    /// <summary>
    /// An arrowhead that points left, or right when flipped. The list above moves it by one dot in
    /// the direction it points during the second half of its eight frames.
    /// </summary>
    static Canvas ListArrow(bool right)
    {
        // The tip lies in column 1, three dots high, and the head grows by two per column to 17 in
        // column 8. Column 0 stays empty so that the outline can go round the tip.
        var art = new Canvas(9, 27).Fill((x, y) => Math.Abs(y - 13) < x + 1 && x > 0 ? Hue.Yellow[y < 13 ? 5 : 3] : default);
        // Flipping changes only left and right, so the light still comes from above on both
        // arrows.
        return (right ? art.Flip() : art).Outline();
    }

    /// <summary>Lacquer with a medal in the middle of its upper edge.</summary>
    static Canvas Banner(int w, int h, string sign) => Plaque(w, h, 6, (x, y, d, lit) => ui.Windows.Lacquer(x, y, 2, h)).Sign(sign, 24, h / 2);

    /// <summary>The place of whoever waits in the arena, in a light from above; below it three buttons.</summary>
    static Canvas Arena()
    {
        // The three areas are told apart by height: dark above row 62, the stage down to row 137,
        // and sand for the buttons from there on.
        var art = Plaque(240, 210, 6, (x, y, d, lit) =>
        {
            // These two tests come first, so neither the light nor the floor has to be limited to
            // the rows of the stage.
            if (y >= 138) return Hue.Sand[4];
            if (y < 62) return Hue.Purple[0];
            // The lit floor is an ellipse round (158.5, 104), 42 dots to either side and 9 up and
            // down.
            double dx = (x - 158.5) / 42, dy = (y - 104) / 9.0;
            // The beam is 12 dots wide to each side at row 62 and widens by .7 per row to nearly
            // 41 at row 103, where it meets the ellipse of 42. Moving the floor means adjusting
            // the slope and the limit of 104 too. The ellipse is tested first and so stays
            // brighter than the beam over it.
            return Hue.Purple[dx * dx + dy * dy < 1 ? 3 : y < 104 && Math.Abs(x - 158.5) < 12 + (y - 62) * .7 ? 2 : 1];
        });
        // Left edge and width of each button. The gaps are three dots: 10 + 60 = 70 before 73, and
        // 73 + 74 = 147 before 150.
        foreach (var (x, w) in new[] { (10, 60), (73, 74), (150, 74) }) art.Draw(Buttons.Label(w, 57), x, 142);
        return art;
    }

    /// <summary>Trophies on a shelf, over a lacquer band for the title.</summary>
    static Canvas Shelf()
    {
        // The board takes rows 35 to 38. Its dark lower edge and the bright row above it are
        // tested before the range, which includes row 37 as well and would otherwise swallow the
        // bright line. The lacquer begins at 51, under the dividing line.
        var art = Plaque(240, 76, 6,
            (x, y, d, lit) => y < 50 ? Hue.Wood[y is 38 ? 1 : y is 37 ? 5 : y is > 34 and < 38 ? 4 : 2] : y == 50 ? Line : ui.Windows.Lacquer(x, y, 51, 76));
        var trophy = Signs.Of("trophy");
        // Six trophies from 40 to 200. Subtracting their height from 36 puts their lowest row on
        // row 35, the first of the board, whatever the size of the sign.
        for (int x = 40; x <= 200; x += 32) art.Draw(trophy, x - trophy.W / 2, 36 - trophy.H);
        return art;
    }

    /// <summary>A sheet with room for two lines of dark text, and below it a lacquer band for a line of light text.</summary>
    static Canvas Counter(string sign) =>
        Plaque(240, 76, 6, (x, y, d, lit) => y < 50 ? Hue.Wood[3] : y == 50 ? Line : ui.Windows.Lacquer(x, y, 51, 76))
            .Draw(Boxes.Row(230, 43, chosen: false), 5, 4).Sign(sign, 18, 25);

    /// <summary>Arrows on the ground, one layer for each side.</summary>
    static Layer?[][] Entrances() => [.. Enumerable.Range(0, 4).Select(facing => (Layer?[])[new(Arrow(facing), -12, -8)])];

    /// <summary>
    /// The middle of the same arrows, 12 x 8 of 24 x 16, with the tips cut off. The order of the
    /// sides is that of Entrances, as both count through the values of Arrow.
    /// </summary>
    static Canvas[] Directions() => [.. Enumerable.Range(0, 4).Select(facing => Arrow(facing).Cut(6, 4, 12, 8))];

    /// <summary>
    /// An arrow that lies on the ground, which is seen at an angle: two dots across count as much
    /// as one down. The sides go clockwise from 0, the upper right, over lower right and lower left
    /// to 3, the upper left.
    /// </summary>
    static Canvas Arrow(int facing)
    {
        // The signs mirror one arrow into four. Side 1 has both positive and points to the lower
        // right.
        int sx = facing < 2 ? 1 : -1, sy = facing is 1 or 2 ? 1 : -1;
        return new Canvas(24, 16).Fill((x, y) =>
        {
            // Halving x undoes the slant of the ground. For side 1 the dot (15, 9) gives u = (1.75
            // + 1.5) / 2 = 1.625 and v = (1.75 - 1.5) / 2 = .125.
            double u = ((x - 11.5) * sx / 2 + (y - 7.5) * sy) / 2, v = ((x - 11.5) * sx / 2 - (y - 7.5) * sy) / 2;       // along the way, and across it
            // The shaft is the part with u up to 0, and the head narrows from there to a tip at u
            // = 4. In the example v may reach 4 - 1.625 = 2.375, so the dot belongs to the head.
            // The tip lies 8 dots across and 4 down from the middle, which leaves room for the
            // outline.
            return u is > -4 and <= 0 && Math.Abs(v) < 1.3 || u is > 0 and < 4 && Math.Abs(v) < 4 - u ? Hue.Yellow[4] : default;
        }).Outline();
    }
}
