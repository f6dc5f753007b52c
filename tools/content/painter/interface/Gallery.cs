/*
 * Lists the user interface's pictures and animations as Work items, each naming a set and an id
 * and holding delegates that make its frames, picture, animation or sheet. All joins the works
 * composed here with the Entry items that they do not replace. Nearly all drawing waits until a
 * delegate is called. Animations with a sheet of their own mostly go through Film, which hands
 * layers of frames to Lay; Lay packs their art into one sheet and writes keys that point into it.
 * Some works start from an entry's own frames, fetched with Find, and then take that entry's place
 * in All.
 */
namespace painter.ui;

/// <summary>The pictures and animations of the game's user interface.</summary>
static partial class Gallery
{
    /// <summary>
    /// Where Lay starts a new row, not a fixed width: the sheet is only as wide as its widest row,
    /// and a single piece wider than this gets a row to itself.
    /// </summary>
    const int SheetWidth = 256;

    /// <summary>The parameters whose signs the game shows, in the order of the frames of <see cref="Entry"/> 79 of the set "game".</summary>
    static readonly int[] Parameters = [.. Enumerable.Range(10, 13), 35, 40, 41, 42, 43];

    /// <summary>
    /// Each read builds new works, so what Film has cached in one list is not shared with the next.
    /// Keep the result when reading it more than once.
    /// </summary>
    public static IEnumerable<Work> All
    {
        get
        {
            // Gathered into an array first, because the filter below scans it once for every entry
            // and would otherwise run the iterators again each time.
            Work[] own =
            [
                Dialogs(), SettingsArrows(), PageArrows(), TownSign(), ParameterSigns(), Pep(), FastForward(), Shortcuts(),
                .. Library(), .. Title(), .. Talkers(), .. OverMap(), .. Windows(), .. Events(), .. Menus(), .. Scenes(), .. Expedition(), .. Pads(), .. Keys(),
                .. Away(),
            ];
            // An entry gives way only to an own work with the same set and id that is not a
            // Picture. A Picture may therefore share its id with an entry or an animation: "event"
            // 12 is both a bitmap and the animation that shows it.
            return
            [
                .. own,
                .. Entry.All.Where(e => !own.Any(w => w.Set == e.Set && w.Id == e.Id && w.Picture == null))
                    .Select(e => new Work(e.Set, e.Id) { Frames = () => e.Sheet }),
                new("system", "buttoneffect.png") { Picture = Controls.ButtonEffectPng },
                .. Entry.Pictures.Select(e => new Work(e.Set, e.Id) { Picture = () => e.Sheet[0].ToPng() }),
            ];
        }
    }

    /// <summary>
    /// Throws when no entry has this set and id, so the ids used below must exist in Entry.All.
    /// </summary>
    static Canvas[] Find(string set, string id) => Entry.All.First(e => e.Set == set && e.Id == id).Sheet;

    /// <summary>An animation by layers, each with what its frames show.</summary>
    static Work Film(string set, string id, Func<Layer?[][]> draw)
    {
        // Keys and sheet must come from the same packing, or the keys would cut out the wrong
        // parts. Whichever delegate is called first draws both, and the other reuses the result.
        var made = new Lazy<(Animation Animation, Canvas Sheet)>(() => Lay(draw()));
        return new(set, id) { Animation = () => made.Value.Animation, Sheet = () => made.Value.Sheet.ToPng() };
    }

    /// <summary>
    /// The outer array holds layers, the inner one the frames of a layer; null means that the layer
    /// shows nothing in that frame. At least one piece of art is needed, as Max throws on an empty
    /// set.
    /// </summary>
    static (Animation, Canvas) Lay(Layer?[][] layers)
    {
        var places = new Dictionary<Canvas, (int U, int V)>();
        int x = 0, y = 0, high = 0;
        // Art that recurs in several frames or layers is stored once, so reusing one canvas object
        // keeps the sheet small.
        foreach (var art in layers.SelectMany(l => l).Where(l => l != null).Select(l => l!.Art).Distinct())
        {
            // Pieces fill a row from the left, and the next row starts below the tallest piece.
            // Three pieces 100 wide and 20, 30 and 10 high land at (0, 0), (100, 0) and (0, 30),
            // as 200 + 100 exceeds 256. The test x > 0 stops an overwide piece from leaving an
            // empty row.
            if (x > 0 && x + art.W > SheetWidth) (x, y, high) = (0, y + high, 0);
            places[art] = (x, y);
            (x, high) = (x + art.W, Math.Max(high, art.H));
        }
        var sheet = new Canvas(places.Max(p => p.Value.U + p.Key.W), places.Max(p => p.Value.V + p.Key.H));
        foreach (var (art, at) in places) sheet.Draw(art, at.U, at.V);
        // The longest layer sets the number of frames; shorter layers get empty keys up to that
        // length.
        var animation = new Animation(layers.Max(l => l.Length));
        foreach (var layer in layers)
            animation.Add([.. Enumerable.Range(0, animation.Frames).Select(f => f < layer.Length && layer[f] is { } l
                ? new Key(0, Animation.Sheet, l.X, l.Y, l.Art.W, l.Art.H, places[l.Art].U, places[l.Art].V) : (Key?)null)]);
        return (animation, sheet);
    }

    /// <summary>
    /// Frame 0 has the nine pieces of the window and the three of its title bar. Frames 1 to 3 have three pieces each: of a plain button, of a chosen button,
    /// and of the mark for the language in use.
    /// </summary>
    static Work Dialogs() => Film("duzarezu", "14", () =>
    {
        // Buttons are drawn three pieces wide and then cut. The mark is higher than a piece, which
        // is why the cuts below take their height from the canvas.
        const int piece = 16, markHeight = 20;
        // The prefix is needed: inside this class, Windows alone means the method of that name,
        // and the same goes for Library and Title.
        var frame = ui.Windows.Pieces();
        Canvas[] buttons = [Boxes.Row(3 * piece, piece, chosen: false), Boxes.Row(3 * piece, piece, chosen: true),
            Plates.Plaque(3 * piece, markHeight, 4, (x, y, d, lit) => Hue.Leaf[3])];
        // Each window piece makes one layer. Piece 4 lies at (16, 16), the middle of the 3 x 3
        // grid; piece 10, of the title bar, at (16, 0). Only the first three layers also carry the
        // button pieces in frames 1 to 3.
        return [.. frame.Select((art, i) => (Layer?[])
        [
            i < 9 ? new(art, i % 3 * piece, i / 3 * piece) : new(art, (i - 9) * piece),
            .. buttons.Select(b => i < 3 ? new Layer(b.Cut(i * piece, 0, piece, b.H), i * piece) : null),
        ])];
    });

    static Work Frames(string set, int id, Func<Canvas[]> frames, int scale = 1) =>
        new(set, $"{id}") { Frames = () => [.. frames().Select(f => f.Enlarge(scale))] };
    static Work Still(string set, int id, Func<Canvas> art, int scale = 1) => Frames(set, id, () => [art()], scale);
    /// <summary>
    /// Takes the id as text because some pictures are known by a file name, such as "keypad01.png".
    /// </summary>
    static Work Picture(string set, string id, Func<Canvas> art, int scale = 1) => new(set, id) { Picture = () => art().Enlarge(scale).ToPng() };

    /// <summary>The framework's own pictures. A number at the end of a call enlarges the picture, as the game draws it that many times smaller.</summary>
    static IEnumerable<Work> Library() =>
    [
        Still("duzarezu", 0, () => ui.Library.Languages(), 2), Still("duzarezu", 11, () => ui.Library.Service(28, "go"), 2),
        Still("duzarezu", 5, () => ui.Library.Service(48, "trophy"), 2), Still("duzarezu", 28, () => Marks.Tool("bin"), 2),
        Still("duzarezu", 6, () => new Canvas(32, 32).Draw(Signs.Of("lock"), 8, 7), 2),
        Still("duzarezu", 7, () => new Canvas(32, 32).Draw(Signs.Of("unlock"), 8, 7), 2),
        Still("duzarezu", 1, ui.Library.Hub), Still("duzarezu", 2, ui.Library.Spinner), Frames("duzarezu", 3, ui.Library.Balloon),
        Frames("duzarezu", 21, ui.Library.New),
        Frames("duzarezu", 15, () => [ui.Library.Link("PRIVACY", pressed: false), ui.Library.Link("PRIVACY", pressed: true)]),
        Frames("duzarezu", 16, () => [.. new[] { false, true, false, true }.Select(pressed => ui.Library.Link(new string(' ', 25), pressed))]),
        Picture("duzarezu", "25", ui.Library.Ripple), Still("duzarezu", 24, ui.Library.Splash), Still("load", 0, ui.Library.Indicator, 4),
        Picture("system", "keypad01.png", ui.Library.PadBands),
        Picture("banner", "friend_banner_00.png", () => Strips.Banner("PLAY WITH FRIENDS"), 2),
        Picture("banner", "park_banner_00.png", () => Strips.Banner("VISIT OUR PAGE"), 2),
    ];

    /// <summary>Characters who talk. Their animations show parts of the assistant's picture; for another guide the game takes that guide's picture.</summary>
    static IEnumerable<Work> Talkers()
    {
        const int assistant = 28, cell = Speakers.Cell;
        yield return Picture("com_2", $"{assistant}", Speakers.Clerk);
        yield return Picture("com_2", "34", () => Speakers.Guide("Good Neighbour", woman: false));
        yield return Picture("com_2", "37", () => Speakers.Guide("Gentry", woman: false));
        yield return Picture("com_2", "38", () => Speakers.Guide("Neighbour", woman: true));
        yield return Picture("com_2", "140", Speakers.Crowd);
        // A gap in the portraits yields no work but still uses up its number, so the later ids
        // stay put.
        for (int i = 0; i < Speakers.Portraits.Length; i++)
            if (Speakers.Portraits[i] is { } portrait) yield return Picture("com_2", $"{Speakers.FirstPortrait + i}", portrait);

        (int Cell, int Frames, int Up)[] idle =
            [(Speakers.Stand, 10, 0), (Speakers.Talk, 3, 0), (Speakers.Stand, 3, 0), (Speakers.Talk, 3, 0), (Speakers.Stand, 8, 0), (Speakers.Blink, 2, 0)];
        (int Cell, int Frames, int Up)[] cheer = [(Speakers.CheerDown, 4, 0), (Speakers.CheerUp, 4, 0)];
        yield return Play(38, left: false, idle);
        yield return Play(39, left: true, idle);
        // The last number of each step lifts the figure: the jump rises 5, 8, 7 and 4 pixels over
        // four frames, out of 16 in all.
        yield return Play(41, false, (Speakers.Stand, 2, 0), (Speakers.Crouch, 2, 0), (Speakers.Jump, 1, 5), (Speakers.Jump, 1, 8), (Speakers.Jump, 1, 7),
            (Speakers.Jump, 1, 4), (Speakers.Crouch, 2, 0), (Speakers.Smile, 6, 0));
        yield return Play(43, left: false, cheer);
        yield return Play(44, left: true, cheer);
        yield return Play(91, false, (Speakers.HeadDown, 1, 0));
        yield return Play(140, false, (Speakers.Stand, 1, 0));
        yield return Film("game", "143", () =>
        {
            // The three moods are drawn once and shared by the 16 frames below, so the sheet holds
            // three cells. The offsets put the lower middle of the cell on the drawing point.
            Layer[] moods = [.. Enumerable.Range(0, 3).Select(mood => new Layer(Speakers.Mutter(mood), -cell / 2, -cell))];
            return [[.. new[] { 0, 0, 0, 0, 0, 0, 1, 1, 0, 0, 1, 1, 0, 0, 0, 2 }.Select(mood => moods[mood])]];
        });

        // Turns steps of (cell, number of frames, lift) into one key per frame. The keys name the
        // assistant's picture instead of a sheet, so the work has none.
        Work Play(int id, bool left, params (int Cell, int Frames, int Up)[] play) => new("com_2", $"{id}")
        {
            Animation = () =>
            {
                // The picture has six cells to a row: cell 8 is in column 2 of row 1. Repeating a
                // key holds the cell for that many frames.
                Key?[] keys = [.. play.SelectMany(
                    p => Enumerable.Repeat((Key?)new Key(0, $"{assistant}", -cell / 2, -cell - p.Up, cell, cell, p.Cell % 6 * cell,
                        p.Cell / 6 * cell) { Mirrored = (left, false) }, p.Frames))];
                return new Animation(keys.Length).Add(keys);
            },
        };
    }

    /// <summary>An animation that shows one half-transparent picture.</summary>
    static Work Soft(string set, int id, int w, int h, int x, int y, Func<byte[]> art) =>
        new(set, $"{id}") { Animation = () => new Animation(1).Add([new Key(0, Animation.Sheet, x, y, w, h)]), Sheet = art };

    /// <summary>
    /// "com" 4 borrows the frames of entry 3, and "gauge" 0 has no sheet: its two layers take
    /// strips 4 high from picture 5, one below the other.
    /// </summary>
    static IEnumerable<Work> OverMap() =>
    [
        Still("game", 59, Overlay.Ball), Still("game", 82, () => Plates.Plaque(130, 18, 4, (x, y, d, lit) => Hue.Cream[5])), Frames("game", 83, Overlay.Sleep),
        Frames("game", 85, Overlay.Tents), Frames("game", 87, Overlay.LevelUp),
        Still("game", 88, Overlay.Returned), Still("game", 90, () => Overlay.Button(28, 26, "people")), Still("game", 93, Overlay.Visitor),
        Still("game", 100, () => Overlay.Balloon(48, 40)),
        Still("game", 111, () => Overlay.Button(36, 30, "hourglass")), Still("game", 115, Overlay.Rescue),
        Frames("game", 117, () => [Overlay.Whistle(), Overlay.Grey(Overlay.Whistle())]),
        Still("game", 120, Overlay.Padlock), Still("game", 136, () => Overlay.Speech(50, closes: false)),
        Still("game", 137, () => Overlay.Speech(32, closes: true)), Still("game", 162, () => Marks.Badge("FULL", Hue.Orange), 2),
        Still("game", 168, () => new Canvas(64, 28).Draw(Boxes.Paper(64, 18), 0, 10)), Picture("game", "80", () => new Canvas(14, 10).Draw(Extra.Tiny("EXP", Hue.Yellow[4], Hue.Ink[0]), 0, 1)),
        Frames("game_2", 0, Overlay.CellMarks), Soft("game_2", 24, 120, 120, 0, 0, () => Overlay.Glow(120, 110)), Picture("game_2", "70", Festive.Sea),
        TownTiles(),
        Frames("com", 0, Overlay.Cursor), Frames("com", 4, () => Entry.All.First(e => e.Set == "com" && e.Id == "3").Sheet), Frames("com", 125, Sparkle),
        Frames("com", 139, Hand),
        Still("com", 269, () => new Canvas(16, 16).Draw(Signs.Icon("item"), 2, 4)), Frames("com", 299, () => Digits.Small.Cells()),
        Frames("effect", 37, () => [Signs.Of("pep"), Signs.Of("pep").Enlarge(2)]),
        new("gauge", "0") { Animation = () => new Animation(1).Add([new Key(0, "5", 0, 0, 50, 4)]).Add([new Key(0, "5", 0, 0, 50, 4, 0, 4)]) },
    ];

    /// <summary>Two half-transparent cells: one for the inside of a town's ground, one for its border.</summary>
    static Work TownTiles()
    {
        // Two diamonds of 48 x 24 side by side. The half added to x and y measures from the
        // pixel's middle, which keeps them symmetrical: the corner (0, 0) gives about 1.94 and
        // stays empty, (24, 12) gives about 0.06 and is filled.
        var cell = new Canvas(96,
            24).Fill((x, y) => Math.Abs(x % 48 + .5 - 24) / 24 + Math.Abs(y + .5 - 12) / 12 > 1 ? default : x < 48 ? Hue.Foam[3] : Hue.Yellow[4]);
        // The picture itself is solid; the keys' colours make it see-through, 0x28 for the first
        // cell and 0x70 for the second. The offsets centre the cell on the drawing point.
        return new("game_2", "72")
        {
            Animation = () => new Animation(2).Add(
                [.. new[] { 0, 48 }.Select(
                    (u, f) => (Key?)new Key(0, Animation.Sheet, -24, -12, 48, 24, u) { Blend = Blend.Alpha, Color = f == 0 ? 0x28FFFFFFu : 0x70FFFFFFu })]),
            Sheet = () => cell.ToPng(),
        };
    }

    /// <summary>The sparkle of the effects, cut to 40 x 40.</summary>
    static Canvas[] Sparkle()
    {
        // Found by name, so the effect must keep it: FindIndex gives -1 when nothing matches.
        int sparkle = Array.FindIndex(dozers.Effects.All, e => e.Name == "sparkle");
        return [.. Enumerable.Range(0, dozers.Effects.Frames).Select(f => dozers.Effects.Frame(sparkle, f).Cut(4, 4, 40, 40))];
    }

    /// <summary>A hand that points and points, at the button above it.</summary>
    static Canvas[] Hand()
    {
        var finger = Signs.Of("finger");
        // A quarter turn clockwise, which swaps width and height: what was at the left edge of the
        // sign is now at the top.
        var up = new Canvas(finger.H, finger.W).Fill((x, y) => finger[y, finger.H - 1 - x]);
        int[] push = [0, 0, 1, 2, 3, 3, 2, 1];
        // The hand starts 5 pixels down and rises to 2 at the height of the push, centred across
        // the cell.
        return [.. push.Select(p => new Canvas(20, 20).Draw(up, (20 - up.W) / 2, 5 - p))];
    }

    /// <summary>
    /// "com_2" 101 is a detail of the title's landscape, so changes to that picture show up here
    /// too.
    /// </summary>
    static IEnumerable<Work> Windows() =>
    [
        Picture("com", "147", () => Marks.Badge("NEW"), 4), Picture("com", "278", Festive.Square), Picture("com", "283", Festive.Pattern),
        Still("com_2", 101, () => ui.Title.Landscape().Cut(527, 290, 226, 145)),
    ];

    /// <summary>
    /// The animation of "event" 12 names the picture of the same id and shows 240 x 96 of it; its
    /// key has to follow if the banner changes size.
    /// </summary>
    static IEnumerable<Work> Events() =>
    [
        Frames("event", 0, Festive.Pair), Still("event", 1, Festive.Happy), Film("event", "3", Festive.Confetti), Still("event", 4, Festive.Frame),
        Still("event", 18, Festive.Prize),
        Picture("event", "12", Festive.Banner), new("event", "12") { Animation = () => new Animation(1).Add([new Key(0, "12", 0, 0, 240, 96)]) },
        Still("event", 16, Festive.ArrivalFront), Still("event", 17, Festive.ArrivalBack),
    ];

    static IEnumerable<Work> Title() =>
    [
        Still("title", 5, TitleLife.CloudsAbove), Film("title", "7", TitleLife.Bank), Film("title", "8", TitleLife.Birds), Film("title", "9", TitleLife.Leaves),
    ];

    /// <summary>
    /// Each arrow becomes a layer with a single frame, where the entry has them as frames.
    /// </summary>
    static Work SettingsArrows() => Film("com", "8", () => [.. Find("com", "8").Select(a => (Layer?[])[new(a)])]);

    /// <summary>The arrows move outwards by a pixel and back again.</summary>
    static Work PageArrows() => Film("com", "40", () => [.. Find("com", "40").Select((a, side) =>
        (Layer?[])[.. Enumerable.Range(0, 12).Select(f => new Layer(a, f < 6 ? 0 : side == 0 ? -1 : 1))])]);

    /// <summary>
    /// Ten empty frames come first, so the sign shows in frame 10 only.
    /// </summary>
    static Work TownSign() => Film("com", "232", () => [[.. new Layer?[10], new(Marks.TownSign())]]);

    /// <summary>The frame with a parameter's number shows its sign; the second layer is dark, for what can't be used.</summary>
    static Work ParameterSigns() => Film("game", "79", () =>
    {
        // The frame number is the parameter's number, so there are 44 frames, up to 43, most of
        // them empty.
        var plain = new Layer?[Parameters.Max() + 1];
        // Pairs by position: the order of Parameters must match the entry's frames, and Zip
        // silently drops what is left over on either side.
        foreach (var (art, id) in Find("game", "79").Zip(Parameters)) plain[id] = new(art);
        return [plain, [.. plain.Select(l => l == null ? null : new Layer(l.Art.Copy().Map(c => c.Lit(-2))))]];
    });

    static Work Pep() => Film("gauge", "1", () => [.. Bars.Pep().Select(l => (Layer?[])[l])]);

    /// <summary>
    /// Pairs the plain and the recharging version layer by layer: frame 0 is teal, frame 1 red.
    /// Moving all by 40, the button's width, puts its right edge on the drawing point.
    /// </summary>
    static Work FastForward() => Film("game", "103", () =>
        [.. Hud.FastForward().Zip(Hud.FastForward(true)).Select(p => (Layer?[])[p.First with { X = p.First.X - 40 }, p.Second with { X = p.Second.X - 40 }])]);

    /// <summary>
    /// Both layers have the same frames; the second has cream changed to yellow, on copies, so that
    /// the first keeps its colours.
    /// </summary>
    static Work Shortcuts() => Film("game", "163", () =>
        [[.. Find("game", "163").Select(a => new Layer(a))], [.. Find("game", "163").Select(a => new Layer(a.Copy().Swap(Hue.Cream, Hue.Yellow)))]]);
}
