/*
 * Builds sample pictures by stacking draw calls on one Screen, where later calls cover earlier
 * ones, so the order of calls is the layering. Play, Talk and RankUp begin with View, a cut of the
 * village; Menu, Residents and Build begin with Desk, which itself starts from View; Shortage
 * paints over a finished RankUp; Start and Loading begin with an empty Screen. The shared widgets
 * draw into the Screen they are given: At moves the origin for its callback, while Clip keeps the
 * coordinates and only limits the area. Names and amounts are fixed in the code.
 */
namespace painter.ui;

/// <summary>Full screens of 240 x 400, put together as the game does, to judge its pictures side by side. None of them is packed for the game.</summary>
public static class Screens
{
    const uint White = 0xFFFFFF, Black = 0, Brown = 0x512D1B, Dark = 0x282828, Tan = 0xD3CA86;
    /// <summary>
    /// Static fields are initialised in the order they stand, so this must stay above world, whose
    /// initialiser uses it.
    /// </summary>
    static readonly people.Poses poses = new(Resource.Text("poses.txt"));
    static readonly Canvas world = people.Village.Town(poses).Cut(100, 10, 240, 400);

    static Screen View() => new Screen(240, 400).Draw(world, 0, 0);

    // ---- shared widgets ----

    /// <summary>A window's frame with its title. <paramref name="inside"/> draws the rest, with (0, 0) at the window's upper left corner.</summary>
    static Screen Window(Screen s, int w, int h, string title, int lower, Action<Screen> inside) =>
        s.At((240 - w) / 2, Math.Max(30, (s.H - h) / 2 + lower), g =>
    {
        g.Draw(Windows.Folder(w, h), 0, 0).Text(title, 25, 8, White, outline: Brown).Draw(Windows.Close(), w - 24, 2);
        // Runs after the frame and title are drawn, so the content lies on top of them, and on the
        // same shifted g, so its coordinates count from the window's corner.
        inside(g);
    });

    /// <summary>A resident with the feet at a point; facing 1 looks to the lower right, 2 to the lower left.</summary>
    static void Human(Screen s, string job, bool woman, int x, int y, string pose = "armed-wait", int facing = 1, int frame = 0)
    {
        // First throws if no job has exactly this name, so a misspelt job stops the whole screen.
        // The figure brings its own offset from the feet, which the next step adds to the point.
        var figure = people.Jobs.All.First(j => j.Name == job).Person(woman).Draw(poses.Get(pose, facing), frame);
        s.Draw(figure.Art, x + figure.X, y + figure.Y);
    }

    /// <summary>
    /// The point is the upper left corner and the word goes to the middle of the art: at (134, 135)
    /// with the default 98 x 24 label, the text is centred on (183, 147).
    /// </summary>
    static void Button(Screen s, string text, int x, int y, Canvas? art = null)
    {
        art ??= Buttons.Label(98, 24);
        s.Draw(art, x, y).Text(text, x + art.W / 2, y + art.H / 2, Black, anchor: 34, outline: White);
    }

    static void SoftKeys(Screen s, string left, string right)
    {
        // An empty word leaves out the whole key, not just its text. On a screen 400 high the keys
        // stand at y 358 and their words are centred at (30, 378) and (210, 378).
        foreach (var (word, x) in ((string, int)[])[(left, 0), (right, 180)])
            if (word != "") s.Draw(Buttons.Soft(), x, s.H - 42).Text(Type.Ten, word, x + 30, s.H - 42 + 20, White, 34);
    }

    static void AssistPopup(Screen s, string text)
    {
        // The bar shares its upper edge, H - 42, with the soft keys, so call this before SoftKeys
        // or the bar covers them. The text starts at x 25, which is why both callers leave the
        // left key empty.
        s.Draw(Bars.Assist(), 0, s.H - 42);
        Clerk.Draw(s, 9, s.H - 4);
        s.Lines(text, 25, s.H - 42 + 6, 150, 27, 0x505050, 12, 2, anchor: 32);
    }

    /// <summary>
    /// Returns the width taken by icon, gap and number, without any space after it, so that a
    /// caller can set several costs in a row. The type is an index into Materials and must lie
    /// within it.
    /// </summary>
    static int PointCost(Screen s, int x, int y, int type, int cost, bool enough = true, int padding = 0, int anchor = 17)
    {
        var digits = enough ? Digits.Standard : Digits.StandardRed;
        int wide = 12 + padding + 1 + digits.Width($"{cost}");
        // Bit 2 of the anchor centres the row on x and bit 64 lifts it above y. The default 17 has
        // neither bit, so the point stays the upper left corner.
        if ((anchor & 2) != 0) x -= wide / 2;
        if ((anchor & 64) != 0) y -= 9;
        s.Draw(Signs.Icon(Materials[type]), x, y);
        digits.Draw(s, $"{cost}", x + 12 + padding + 1, y + 1);
        return wide;
    }

    /// <summary>
    /// The position is the material number used in cost lists, and the word must be a key in Signs:
    /// (2, 100) means 100 wood. Moving an entry changes the icons on existing costs.
    /// </summary>
    static readonly string[] Materials = ["glint", "grass", "wood", "food", "iron", "moonstone", "pep"];

    /// <summary>The status panel over the map, with made-up numbers.</summary>
    static void Status(Screen s, int x, int y)
    {
        s.Draw(Hud.Status(), x, y);
        s.Draw(Hud.RankBar().Cut(0, 0, 45 * 64 / 100, 9), x + 18, y + 2);
        Digits.Panel.Draw(s, "7", x + 62, y + 2, 4);
        s.Clip(x + 2, y + 14, 60, 10, g => g.Text("Mosswick", x + 4, y + 19, 0x1E1E1E, 8, 32));
        Digits.Panel.Draw(s, "342", x + 80 - 13 + 47, y + 2, 4);
        (int Value, int Max)[] stock = [(86, 225), (225, 225), (140, 225), (48, 125), (12, 75)];
        // Counting from 1 leaves the upper left cell of the two-column grid to the town's name. So
        // i = 1 lands right in the first row, 2 left and 3 right in the second, 4 left and 5 right
        // in the third.
        for (int i = 1; i <= 5; i++)
        {
            int h = x + 18 + i % 2 * 62, l = y + 13 + i / 2 * 12;
            var (v, m) = stock[i - 1];
            Digits.Panel.Draw(s, $"{v}", h + 24, l, 4);
            Digits.PanelTiny.Draw(s, "/", h + 25, l + 2);
            Digits.PanelTiny.Draw(s, $"{m}", h + 47, l + 2, 4);
            // Multiplying before dividing matters in whole numbers: 86 of 225 gives 45 * 86 / 225
            // = 17 pixels, while 86 / 225 alone would be 0. The maximum must not be zero.
            s.Fill(h + 1, l + 9, 45, 2, 0x272E42).Fill(h + 1, l + 9, 45 * v / m, 2, 0x1CFF8A);
        }
        s.Draw(Marks.Plus, x + 115, 0);
    }

    /// <summary>The upper right corner of the world, which dialogs and talks show as well: panel and pep gauge.</summary>
    static void Corner(Screen s)
    {
        // The rate is a whole percentage and has to fit the digits drawn below: 115 of 160 is
        // 71.9, so 72. Gauge expects its layers in the order frame, bar, groove.
        Gauge(s, Bars.Pep(), 125, 50, 72);
        s.Draw(Marks.Plus, 227, 50);
        Digits.Small.Draw(s, "115", 180, 54, 4);
        Digits.Small.Draw(s, "/", 181, 54);
        Digits.Small.Draw(s, "160", 187, 54);
        Status(s, 112, 0);
    }

    /// <summary>Draws a gauge: its frame, its groove, then the bar, cut off on the right.</summary>
    static void Gauge(Screen s, Layer[] l, int x, int y, int rate) =>
        s.Draw(l[0].Art, x, y).Draw(l[2].Art, x + l[2].X, y + l[2].Y).Draw(l[1].Art.Cut(0, 0, l[1].Art.W * rate / 100, l[1].Art.H), x + l[1].X, y + l[1].Y);

    /// <summary>Experience gained, over somebody whose feet stand at a point.</summary>
    static void OverHead(Screen s, Canvas bar, int x, int y, int rate, string sign, int gain)
    {
        (x, y) = (x - 25, y - 50);
        // The bar picture holds two strips of 4 rows, the empty one above the filled one. At rate
        // 62 the filled part is 1 + 48 * 62 / 100 = 30 pixels wide; at rate 0 one pixel remains.
        s.Draw(bar.Cut(0, 0, 50, 4), x, y).Draw(bar.Cut(0, 4, 1 + 48 * rate / 100, 4), x, y);
        s.Draw(Signs.Icon(sign), x + 12, y - 13).Draw(Extra.Tiny("EXP", Hue.Yellow[4], Hue.Ink[0]), x + 26, y - 12);
        Digits.Standard.Draw(s, $"+{gain}", x + 25, y, 2);
    }

    /// <summary>
    /// The point is the centre of the disc, and the scale is a percentage that goes to disc and
    /// digits alike, so the number keeps fitting.
    /// </summary>
    static void NumberDisc(Screen s, int x, int y, int number, int scale = 100)
    {
        s.Draw(Marks.Disc(), x, y, 34, scale: scale);
        Digits.Standard.Draw(s, $"{number}", x + 1, y, 34, scale);
    }

    /// <summary>Full-screen menu: desk, words in the band, status panel.</summary>
    static Screen Desk(string title, int x = 25, int anchor = 17)
    {
        // The title starts at x 25 by default; Menu passes 120 with anchor 2 to centre it.
        var s = View().Draw(Windows.Desk(), 0, 0).Text(title, x, 57, White, 12, anchor, Brown);
        Status(s, 56, 0);
        return s.Draw(Marks.Arrow(false), 30, 24).Draw(Marks.Arrow(true), 210, 24);
    }

    static void ScrollBar(Screen s, int x, int y, int height, int max, int shown)
    {
        s.Fill(x, y, 6, height, 0xE1E1E1).Fill(x + 1, y + 1, 4, height - 2, 0);
        // Working in hundredths keeps the division from losing pixels. For height 275, 9 entries
        // and 7 shown: 27300 / 9 = 3033, times 7 / 100 = 212, plus 2 = 214. The knob hangs from
        // the upper end, as for a list not yet scrolled, and max must not be zero.
        int knob = (height * 100 - 200) / max * shown / 100 + 2;
        s.Fill(x + 1, y + 1, 4, knob, 0x009F21).Fill(x + 2, y + 2, 2, knob - 2, 0x00EB30);
    }

    // ---- the screens ----
    public static Screen Start(int h = 400)
    {
        var s = new Screen(240, h).Draw(Title.Landscape(), 120, h, 66);
        // Heights are measured from the lower edge, so the scene stays on the ground when h
        // changes. The hill comes after the clouds to cover them where they meet.
        s.Draw(Title.Cloud(0), 28, h - 384).Draw(Title.Cloud(1), -30, h - 288).Draw(Title.Cloud(2), 182, h - 272).Draw(Title.Hill(), 120, h, 66);
        // The y values are for a height of 400 and are shifted by h - 400 when drawn. The frame is
        // x / 9, here 10, 2 and 6, so the three do not walk in step.
        foreach (var (job, woman, x, y, facing) in ((string, bool, int, int,
            int)[])[("Shopkeeper", true, 94, 372, 2), ("Farmer", false, 24, 376, 1), ("Apprentice", true, 58, 383, 1)])
            Human(s, job, woman, x, y + h - 400, "walk", facing, x / 9);
        s.Draw(Title.Fence(), 240, h, 68).Draw(Hud.Rail(240), 0, h - 12);
        s.Draw(Logo.Paint(), 120, 20, 18);
        // Puts the button 25 above the midpoint between y 195 and the lower edge: for h = 400 that
        // is 400 - 102 - 25 = 273, since -205 / 2 is cut to -102.
        int menu = h + (20 - h + 175) / 2 - 25;
        s.Draw(Title.Button(), 120, menu, 34).Text("Start", 120, menu, 0x323232, 16, 34, White);
        s.Text("ver 2.65", 120, h - 22, White, 10, 2, 0);
        SoftKeys(s, "", "Quit");
        return s;
    }

    /// <summary>The main game screen.</summary>
    public static Screen Play()
    {
        var s = View();
        s.Draw(Hud.Balloon("rise"), 66, 118, 66).Draw(Hud.Balloon("chest"), 178, 214, 66);
        OverHead(s, Bars.Gauge(50, Hue.Yellow), 27, 234, 62, "gather", 6);
        s.Draw(Hud.Season(0), 112, 50);
        Corner(s);
        foreach (var (menu, x, y, count, fresh) in ((int, int, int, int,
            bool)[])[(1, 206, 64, 3, false), (2, 206, 102, 0, false), (3, 206, 140, 1, true), (4, 206, 178, 2, false), (5, 206, 216, 0, false),
            (6, 36, 1, 0, false), (7, 1, 1, 4, false)])
        {
            s.Draw(Hud.Medal(Hud.Menus[menu].Sign, Hud.Menus[menu].Enamel), x, y);
            // A count of zero draws no disc. The disc is half size and centred near the medal's
            // lower right, over the art just drawn.
            if (count > 0) NumberDisc(s, x + 26, y + 28, count, 50);
            if (fresh) s.Draw(Marks.Badge("NEW"), x + 8, y + 3, scale: 50);
        }
        int top = 388 - 24;                                               // upper edge of the notice
        for (int i = 0; i < 4; i++)
        {
            s.Draw(Hud.Shortcut(i == 0 ? 1 : i + 1), 70 + 22 * i, top - 22);
            if (i > 0) Digits.Small.Draw(s, $"{i + 1}", 70 + 22 * i + 3, top - 22 + 4);
        }
        Gauge(s, Hud.FastForward(), 200, top - 40, 80);
        s.Draw(Bars.Strip(24), 0, top).Lines("The Wood Store is full.", 16, top + 1, 200, 24, 0x323232, 10, 2, anchor: 32);
        // The feet stand at top + 28, below the clipped area of 23 rows, so only the clerk's upper
        // part peeps into the notice.
        s.Clip(220, top, 20, 23, g => Clerk.Draw(g, 228, top + 28, left: true));
        return s.Draw(Hud.Rail(240), 0, 388);
    }
    public static Screen Menu()
    {
        var s = Desk("Ada Pennywick", 120, 2);
        string[] entries = ["Save", "Residents", "Settings", "How to Play", "The Realm", "Curios", "Change Name", "High Scores", "Dozer Book", "Leave Game"];
        for (int i = 0; i < entries.Length; i++)
        {
            // Fills two columns row by row: entry 9 gets x = 24 + 98 = 122 and y = 78 + 4 * 28 =
            // 190.
            int x = 24 + i % 2 * 98, y = 78 + i / 2 * 28;
            s.Draw(Buttons.Drawer(94, 24), x, y).Text(entries[i], x + 47, y + 12, White, anchor: 34, outline: Black);
        }
        SoftKeys(s, "Save", "Back");
        return s;
    }
    public static Screen Residents()
    {
        var s = Desk("Mosswick  9 people  1/6");
        (string Name, string Job, int Level, int Hp, int Max, int Attack)[] people =
        [
            ("Ada Pennywick", "Raffle Winner", 12, 171, 180, 31), ("Gus Thimble", "Night Guard", 9, 122, 140, 29), ("Olla Marsh", "Farmer", 7, 88, 96, 14),
            ("Ned Crumb", "Carpenter", 7, 40, 96, 16),
            ("Mina Rook", "Apprentice", 6, 74, 82, 22), ("Sol Fiddle", "Smith", 5, 90, 90, 18), ("Cleo Doon", "Shopkeeper", 4, 66, 70, 9),
            ("Tam Nettle", "Neighbour", 3, 61, 64, 11),
        ];
        s.Clip(0, 79, 240, 275, g =>
        {
            for (int i = 0; i < people.Length; i++)
            {
                // Boxes are 36 high in steps of 37, which leaves one pixel between rows. The
                // eighth starts at 338 and is cut by the clip's end at 354, as in a list that goes
                // on.
                int x = 4, y = 79 + i * 37;
                var p = people[i];
                g.Box(x, y, 222, 36, 0x1E1E17, 0x3F3F32);
                // Even rows are women, and the mark beside the job uses the same test; change both
                // together. The inner clip keeps the figure inside its portrait corner.
                g.Clip(x + 2, y + 2, 25, 32, c => Human(c, p.Job, i % 2 == 0, x + 13, y + 32));
                g.Text(p.Name, x + 28, y + 4, White).Text(p.Job, x + 28, y + 23, White, 8).Draw(i % 2 == 0 ? Marks.Woman : Marks.Man, x + 94, y + 21);
                g.Text("Lv", x + 200, y + 4, Tan, anchor: 4).Text($"{p.Level}", x + 218, y + 4, White, anchor: 4);
                g.Text("HP", x + 112, y + 23, Tan, 8).Text($"{p.Hp}/{p.Max}", x + 168, y + 23, White, 8, 4).Text("At", x + 172, y + 23, Tan, 8)
                    .Text($"{p.Attack}", x + 218, y + 23, White, 8, 4);
            }
        });
        ScrollBar(s, 231, 79, 275, 9, 7);
        SoftKeys(s, "Order", "Back");
        return s;
    }
    public static Screen Talk()
    {
        var s = View();
        Corner(s);
        return s.At(6, 147, g =>
        {
            g.Draw(Windows.Counter(), 0, 0);
            g.Lines("Your Majesty, the Nap has let<br>go of a whole district. Please<br>sign here, here and here.", 17, 20, 192, 68, Dark, 12, 6, anchor: 0);
            Clerk.Draw(g, 38, 127);
            g.Text("Pim Quill", 114, 110, White, anchor: 2, outline: 0x878787).Draw(Marks.Next, 204, 87);
        });
    }

    /// <summary>What the next rank of a town hall costs.</summary>
    public static Screen RankUp()
    {
        var s = View();
        Status(s, 112, 0);
        Window(s, 236, 216, "Rank Up", 0, g =>
        {
            g.Text("Town Hall Lv.7/40", 13, 31, 0x431B08).Text("Mosswick", 232, 31, 0x431B08, anchor: 4);
            g.Draw(Strips.Quiet(), 2, 45).Clip(3, 46, 230, 116, c => c.Draw(painter.world.Buildings.TownHall().Draw(1).Art, 118, 157, 66));
            g.Text("Takes 3 min 45 s", 118, 48, White, 10, 2, Black);
            // Half-transparent black over the lower part of the picture, drawn after the building
            // and before the costs, so that the numbers stand out.
            g.Fill(3, 132, 230, 30, 0, 128);
            // Two materials share a column: type 2 goes to (50, 134) and type 3 below it to (50,
            // 148).
            foreach (var (type, cost, enough) in ((int, int,
                bool)[])[(2, 100, true), (3, 50, true)]) PointCost(g, type / 2 * 43 + 7, type % 2 * 14 + 134, type, cost, enough, 3);
            Button(g, "Rank Up", 134, 135);
            g.Draw(Hud.Balloon("rise"), 181, 91);
            g.Box(12, 163, 212, 51, 0xE9AD49, 0xD5A062, 0xFDF7CB);
            foreach (var (i, sign, have, need) in ((int, string, int, int)[])[(0, "coin", 12, 10), (1, "egg", 3, 3), (2, "item", 1, 2)])
            {
                int x = 12 + 34 * i + 5, y = 169;
                // Sixteen strips of two rows make the gradient. The divisor must be 30.0: it makes
                // the last strip, j = 30, reach exactly 1, and whole-number division would give 0
                // for the others.
                for (int j = 0; j < 32; j += 2) g.Fill(x, y + j, 32, 2, Mix(0x404764, 0x263252, j / 30.0));
                g.Draw(i == 0 ? Marks.Coin(0) : Signs.Of(sign), x + 12, y + 11, 34).Fill(x, y + 32, 32, 8, 0)
                    .Text(i == 0 ? "Pennies" : i == 1 ? "Egg" : "Nails", x + 16, y + 36, White, 8, 34);
                (have < need ? Digits.SmallRed : Digits.Small).Draw(g, $"{need}", x + 32, y + 25, 4);
                (have < need ? Digits.SmallRed : Digits.Small).Draw(g, $"x{have}", x + 32, y + 18, 4);
                // Having exactly enough counts as enough: 3 of 3 eggs gets the tick, 1 of 2 nails
                // the cross and red digits.
                g.Draw(have < need ? Marks.Cross : Marks.Tick, x + 23, y - 2);
            }
        });
        AssistPopup(s, "Materials come in from<br>the districts you wake.");
        SoftKeys(s, "", "Back");
        return s;
    }

    /// <summary>
    /// Blends each 8-bit channel by itself and cuts off the fraction; t runs from 0, giving a, to
    /// 1, giving b. Halfway from 0x404764 to 0x263252 is 0x333C5B. A t outside that range could
    /// spill into the neighbouring channel.
    /// </summary>
    static uint Mix(uint a, uint b, double t) => (uint)Enumerable.Range(0, 3).Sum(i => (int)((a >> 8 * i & 255) * (1 - t) + (b >> 8 * i & 255) * t) << 8 * i);

    /// <summary>Goods are short, glints would help. Each menu on the stack darkens what lies below it.</summary>
    public static Screen Shortage()
    {
        var s = RankUp().Fill(0, 0, 240, 400, 0, 64).Fill(0, 0, 240, 400, 0, 64);
        // Drawn after the darkening, so panel and gauge stay bright over the dimmed screen. The
        // Back key is drawn again at the end for the same reason.
        Corner(s);
        Window(s, 230, 146, "Notice", 13, g =>
        {
            g.Box(8, 33, 214, 75, 0xC5CDDB, 0xF5FBF7);
            g.Draw(Signs.Of("wood"), 60, 47).Text("20 short", 76, 48, Dark).Text("Settle the rest in glints?", 115, 78, Dark, anchor: 2);
            Button(g, "No", 8, 114);
            // Built by hand because Button only sets one centred word, and this one holds sign,
            // price and word. Its "Use" ends at 124 + 88, ten pixels inside the right edge.
            g.Draw(Buttons.Label(98, 24), 124, 114).Draw(Signs.Of("glint"), 130, 120);
            Digits.Medium.Draw(g, "60", 144, 122);
            g.Text("Use", 124 + 88, 126, Black, anchor: 36, outline: White);
        });
        SoftKeys(s, "", "Back");
        return s;
    }
    public static Screen Build()
    {
        // The title is empty because the tabs take its place in the band.
        var s = Desk("");
        string[] tabs = ["Outside", "Goods", "Works", "Indoor"];
        for (int i = 0; i < 4; i++)
        {
            int x = 5 + 58 * i;
            s.Box(x, 52, 57, 22, 0xE3954B, 0xBB723C).Text(tabs[i], x + 28, 64, White, 10, 34, Black);
            // Dims the tabs that are not chosen, leaving Goods bright. The badge follows, so that
            // it is not dimmed with its tab.
            if (i != 1) s.Fill(x, 52, 57, 22, 0, 128);
            if (i == 2) s.Draw(Marks.Badge("NEW"), x, 47);
        }
        (string Name, Canvas Art, int Stock, (int, int)[] Cost)[] chips =
        [
            ("Wood Store", painter.world.Buildings.Warehouse().Draw().Art, 0, [(2, 5)]),
            ("Warm Spring", painter.world.Props.Well().Draw().Art, 1, [(2, 4), (4, 3)]),
            ("Lookout", painter.world.Buildings.Tower().Draw().Art, 2, [(2, 8), (4, 4)]),
            ("Camp Tent", painter.world.Buildings.Tent(Hue.Red).Draw().Art, 3, [(1, 10)]),
            ("Flower Bed", painter.world.Props.Flowers(Hue.Pink, Hue.Yellow).Draw().Art, 3, [(1, 3)]),
            ("Street Lamp", painter.world.Props.Lamp().Draw().Art, 0, [(2, 1)]),
        ];
        s.Clip(0, 78, 240, 275, g =>
        {
            for (int i = 0; i < chips.Length; i++)
            {
                int x = 13 + i % 2 * 108, y = 78 + i / 2 * 76;
                var c = chips[i];
                g.Draw(Boxes.Build(), x, y).Clip(x + 2, y + 2, 98, 60, p => p.Draw(c.Art, x + 51, y + 58, 66));
                if (c.Stock > 0) Digits.Medium.Draw(g, $"x{c.Stock}", x + 99, y + 3, 4);
                g.Text(c.Name, x + 51, y + 60, White, 10, 66, Black);
                // Reckons 14 plus the digits for each cost to find where the centred row starts.
                // The row really takes 13 plus the digits each, with 3 between costs, so it is
                // within a pixel of the middle for one or two costs.
                int wide = c.Cost.Sum(k => 14 + Digits.Standard.Width($"{k.Item2}"));
                int at = x + 51 - wide / 2;
                foreach (var (type, cost) in c.Cost) at += PointCost(g, at, y + 63, type, cost) + 3;
            }
        });
        ScrollBar(s, 230, 78, 275, 9, 4);
        AssistPopup(s, "What shall we build?");
        SoftKeys(s, "", "Back");
        return s;
    }

    /// <summary>The box while the world loads.</summary>
    public static Screen Loading()
    {
        var s = new Screen(240, 400).Fill(0, 0, 240, 400, 0);
        return s.At(0, 140, g =>
        {
            g.Draw(Windows.Loading(), 0, 0).Text("Loading (1 / 2) 64%..", 70, 7, 0xF0F0F0, 10);
            g.Text("Pim Quill's Notes", 120, 30, 0x202020, 10, 2);
            g.Lines("People need a bed before<br>they need a throne.", 14, 46, 210, 64, 0x181818, 12, 2);
        });
    }
}
