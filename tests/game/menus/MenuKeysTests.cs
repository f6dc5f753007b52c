using lumet.tarn.form;

namespace tests.menus;

/// <summary>What players may rely on in every menu of the showcase, above all those without a mouse. With <c>MENU=NAME,NAME</c> only in these.</summary>
public class MenuKeysTests
{
    private const int OpeningFrames = 25, MostStops = 40, Patience = 60;

    private static GameView View => GameView.GetInstance();
    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    /// <summary>A town for the gift, a job for the child, somebody's life, and whether the square of the whole map is left: these want an answer.</summary>
    private static readonly HashSet<string> staying_ = ["item_add_to_town_select", "child_job_select", "child_grown", "revival", "world_domination"];

    /// <summary>Escape and the gamepad's B lead out.</summary>
    [Fact]
    public void The_way_back_leads_out() => TryAll((run, name, menu) =>
    {
        if (staying_.Contains(name)) return null;
        Hands hands = TakeTurns(run, menu);
        for (int i = 0; i < Patience && IsOpen(menu); i++)
        {
            hands.GoBack();
            run.Step(10);
            // Some texts are typed letter by letter.
            java.lang.JSystem.Skipped += 500;
        }
        return IsOpen(menu) ? "Escape or the way back doesn't leave it" : null;
    });

    [Fact]
    public void Passing_over_something_never_chooses_it_and_lists_end_where_they_are_seen() => TryAll((run, _, menu) =>
    {
        if (FindTouchBesideList(menu) is { } fault) return fault;
        var keys = new KeyHands(run);
        string before = Describe(menu);
        int stops = Math.Min(Hands.GetChoices().Count + 1, MostStops);
        for (int i = 0; i < stops; i++)
        {
            keys.Press(KeyCode.Tab);
            if (Top != menu) return $"Tab leaves it at stop {i}";
            if (Describe(menu) is var now && now != before)
                return $"Tab chooses something at stop {i}: was {before}, is {now}, {View.FocusKey >> 32} {View.FocusKey & 0xFFFFFFFF:x}";
        }
        return null;
    });

    /// <summary>Where there's nothing but a list, Tab leads through it as arrow keys do.</summary>
    private static string Describe(SubForm menu)
    {
        bool isList = Hands.GetChoices().TrueForAll(key => KeyStop.IsListKey(key) || Hands.FillsScreen(key));
        int own = isList ? menu.scrollList_?.ValueType ?? GameView.VALUE_SELECT : 0;
        return string.Join(' ', new[] { GameView.VALUE_SELECT, GameView.VALUE_SELECT2, GameView.VALUE_SELECT3, GameView.VALUE_PAGE, GameView.VALUE_FOCUS,
            GameView.VALUE_1 }
            .Where(value => value != own).Select(value => $"{value >> 16}:{menu.GetTouchValue(value, 0)}"));
    }

    /// <summary>Whoever has seen the frame once sees it after each further arrow key.</summary>
    [Fact]
    public void Arrow_keys_never_lose_the_frame() => TryAll((run, _, menu) =>
    {
        var keys = new KeyHands(run);
        bool wasSeen = false;
        foreach (KeyCode key in (KeyCode[])[.. Enumerable.Repeat(KeyCode.DownArrow, 7), .. Enumerable.Repeat(KeyCode.RightArrow, 7), KeyCode.UpArrow,
            KeyCode.UpArrow, KeyCode.LeftArrow])
        {
            keys.Press(key);
            if (Top != menu) return null;
            // A page may be empty.
            bool isSeen = IsFrameSeen(menu) || menu.scrollList_ is { elementsNum: 0 };
            if (wasSeen && !isSeen) return $"loses the frame at {key}, {menu.select_} {menu.select2_}";
            wasSeen |= isSeen;
        }
        return null;
    });

    /// <summary>Mark their choice in a way of their own.</summary>
    private static readonly HashSet<string> marking_ = ["resident_list_sort_config"];

    /// <summary>Who came with keys needn't search for the frame. Where any press goes on, there's none.</summary>
    [Fact]
    public void A_menu_opened_with_keys_shows_the_frame()
    {
        GameRun? known = null;
        // What comes by itself wasn't opened with keys: after it, the next game begins.
        TryAll((run, name, menu) => FindMissingFrame(run, name, menu, ref known), closesWaiting: false);
    }

    private static string? FindMissingFrame(GameRun run, string name, SubForm menu, ref GameRun? known)
    {
        if (marking_.Contains(name) || View.GoesOnByTouch() || Hands.GetChoices().Count == 0 || menu.scrollList_ is { elementsNum: 0 }) return null;
        // A game's first menu comes without a key, whatever another game has been played with.
        if (known != run || Canvas.GetInstance().GetCurrentInputDevice() != Canvas.InputDevices.Keyboard)
        {
            known = run;
            new KeyHands(run).Press(KeyCode.Tab);
            return null;
        }
        return IsFrameSeen(menu) ? null : "has no frame";
    }

    private static bool IsFrameSeen(SubForm menu)
    {
        for (int i = 0; i < View.GetComponentLength(); i++)
        {
            TouchComponent area = View.GetComponent(i);
            bool hasFrame = View.HasFocus ? area.GetKey() == View.FocusKey : menu.ShowsChoice(area.id) && GameView.Get(area.value) == (area.value & 0xFFFF);
            if (hasFrame && area.x + area.width > 4 && area.y + area.height > 4 && area.x < View.GetGameWidth() - 4 && area.y < View.GetGameHeight() - 4)
                return true;
        }
        return false;
    }

    /// <summary>Nothing beside a list, or out of its sight, takes a touch for it.</summary>
    private static string? FindTouchBesideList(SubForm menu)
    {
        if (menu.scrollList_ is not { } list || View.GetComponentId(GameView.ID_CAMERA) is not { } seen) return null;
        const int reach = 3;
        for (int i = 0; i < View.GetComponentLength(); i++)
            if (View.GetComponent(i) is { id: GameView.ID_LIST } area && (area.value & ~0xFFFF) == list.ValueType
                && (area.x < seen.x - reach || area.y < seen.y - reach || area.x + area.width > seen.x + seen.width + reach
                || area.y + area.height > seen.y + seen.height + reach))
                return $"line {area.value & 0xFFFF} takes touches beside its list: {area.x} {area.y} {area.width} {area.height}, not within "
                    + $"{seen.x} {seen.y} {seen.width} {seen.height}";
        return null;
    }

    /// <summary>Questions that tell what they cost, and the key of the button that pays it.</summary>
    private static readonly Dictionary<string, int> asking_ = new()
    {
        ["facility_lvup_confirm"] = Canvas.KEY_SELECT,
        ["new_resident"] = Canvas.KEY_USER2,
        ["valuable_confirm"] = Canvas.KEY_USER2,
        ["revival"] = Canvas.KEY_USER1,
    };

    /// <summary>They hear nobody who can't have read them, and need no second press from others.</summary>
    [Fact]
    public void A_question_is_only_answered_by_who_has_read_it() => TryAll((run, name, menu) =>
    {
        if (!menu.IsAsking) return "doesn't ask";
        int[] before = CountGoods();
        Click();
        if (Top != menu || HasLess(before) != null) return "is answered by somebody who can't have read it";
        run.Step(OpeningFrames);
        Click();
        return Top == menu && HasLess(before) == null ? "isn't answered by somebody who has read it" : null;

        void Click()
        {
            int key = System.Numerics.BitOperations.Log2((uint)asking_[name]);
            TouchComponent button = Enumerable.Range(0, View.GetComponentLength()).Select(i => View.GetComponent(i))
                .First(area => area.id == GameView.ID_KEYCLICK && (area.value & 0xFFFF) == key);
            float x = View.GetX() + (button.x + button.width / 2) * View.GetScaleRatio() / 100;
            float y = View.GetY() + (button.y + button.height / 2) * View.GetScaleRatio() / 100;
            run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y), new InputEvent(InputKind.MouseDown, 0, x, y)]);
            run.Host.Script.Enqueue([]);
            run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y)]);
            run.Step(6);
        }
    }, asking_.Keys, lumet.tarn.surface.PressJudge.DecisionUpdates + 1);

    /// <summary>Who opens a menu with Return, and presses it once more, has nothing to regret. Nor has who then chooses something else.</summary>
    [Fact]
    public void The_first_press_spends_nothing() => TryAll((run, name, menu) =>
    {
        if (asking_.ContainsKey(name)) return null;
        int[] before = CountGoods();
        var hands = (FrameHands)TakeTurns(run, menu);
        hands.Confirm();
        run.Step(10);
        if (Top == menu)
        {
            hands.PressArrow(isAcross: false, isOn: true);
            hands.Confirm();
            run.Step(5);
        }
        return HasLess(before);
    });

    private static string? HasLess(int[] before)
    {
        string[] losses = [.. before.Zip(CountGoods(), goods_).Where(pair => pair.First > pair.Second)
            .Select(pair => $"{pair.Third} {pair.First} → {pair.Second}")];
        return losses.Length == 0 ? null : string.Join(", ", losses);
    }

    /// <summary>The sample realm has more materials than room for them: the rest goes when some are added.</summary>
    private const int SmallStore = 20;

    private static readonly string[] goods_ = ["glints", "pep", "items", "gear", "rights to jobs", "materials", "people"];

    private static int[] CountGoods()
    {
        var state = AppData.GetInstance();
        Entity? town = Worlds.Instance.Main.GetSystem<TownSystem>().currentTown;
        return
        [
            state.GetCoin(), state.GetStamina(), Data.itemData.Sum(item => state.GetItemStock(town, item)), Data.equipData.Sum(equip => equip.stock),
            Data.jobData.Sum(job => job.recruitChancesNum), Enumerable.Range(Param.Grass, 4).Sum(type => Math.Min(state.GetPoint(type), SmallStore)),
            RealmSystem.CountResidnets(Worlds.Instance.Main, includeFriend: true),
        ];
    }

    /// <summary>It would buy or open what is chosen in its list.</summary>
    [Fact]
    public void Touching_the_open_tab_neither_spends_nor_opens_anything() => TryAll((run, _, menu) =>
    {
        var mouse = new MouseHands(run);
        if (menu.scrollList_ == null) return null;
        foreach (long tab in Hands.GetChoices().Where(key => key >> 32 == GameView.ID_DLGSEL && !menu.HasLine((int)key)))
            for (int i = 0; i < 2; i++)
            {
                if (menu.scrollList_.ChooseFirst() is >= 0 and var first) GameView.Set(menu.scrollList_.ValueType | first, null);
                int[] before = CountGoods();
                if (!mouse.Choose(tab)) return $"tab {tab & 0xFFFF} isn't reached";
                run.Step(5);
                if (Top != menu) return $"tab {tab & 0xFFFF} opens {Top}";
                if (HasLess(before) is { } loss) return $"tab {tab & 0xFFFF}: {loss}";
            }
        return null;
    });

    /// <summary>Around many there is room for fingers, which may reach far.</summary>
    [Fact]
    public void Each_button_answers_where_it_is_drawn() => TryAll((_, _, _) => Hands.FindStolenTouch());

    [Fact]
    public void The_buttons_at_the_bottom_do_something() => TryAll((run, _, menu) =>
    {
        var canvas = Canvas.GetInstance();
        foreach (int key in (ReadOnlySpan<int>)[Canvas.KEY_SOFT1, Canvas.KEY_SOFT2])
        {
            string? label = key == Canvas.KEY_SOFT1 ? canvas.GetSoftLabelL() : canvas.GetSoftLabelR();
            if (string.IsNullOrEmpty(label)) continue;
            canvas.KeyClick(key);
            for (int i = 0; i < 3; i++)
            {
                run.Step();
                if (Top == menu && canvas.CurrentKeypad.GetKeyPulse(key)) return $"\"{label}\" is dead";
            }
            if (Top != menu) return null;
        }
        return null;
    });

    /// <summary>Half of the menus are for the keyboard, the others for a gamepad: what they press becomes the same keys.</summary>
    private static Hands TakeTurns(GameRun run, SubForm menu) => menu.type_ % 2 == 0 ? new KeyHands(run) : new PadHands(run);

    private static bool IsOpen(FormBase menu) => FormManager.GetInstance().GetFormIndex(menu) >= 0;

    /// <summary>Whoever asks an opponent for friendship without a name of their own is told so.</summary>
    private static GameRun Start() => new GameRun().Expects<InvalidOperationException>();

    /// <summary>Whoever is asked on the way, such as a server, answers first: its work would disturb the next game.</summary>
    private static void CloseAll(GameRun run, bool closesWaiting)
    {
        Main.GetInstance().CancelGUI_Dialog();
        for (int i = 0; i < Patience && !IsCalm(); i++)
        {
            if (Top is system.form.ConnectForm connection) run.Await(() => Top != connection, 10, 10);
            else Top?.Pop();
            run.Step(2);
        }
        run.Step(2);

        // What was waiting behind a menu comes once the map is there.
        bool IsCalm()
        {
            if (closesWaiting && Top == AppData.GetInstance().frmGame) run.Step(2);
            return Top == null || Top == AppData.GetInstance().frmGame;
        }
    }

    private static void TryAll(Func<GameRun, string, SubForm, string?> trial, ICollection<string>? names = null, int opening = OpeningFrames,
        bool closesWaiting = true)
    {
        string? only = Environment.GetEnvironmentVariable("MENU");
        var failures = new List<string>();
        GameRun? run = Start();
        SampleRealm? realm = Realm.MakeSample(run);
        foreach ((string name, int type) in Showcase.Types)
        {
            if (only != null && !only.Split(',').Contains(name) || names?.Contains(name) == false) continue;
            if (run == null) realm = Realm.MakeSample(run = Start());
            if (Showcase.Create(realm!, type) is not { } menu) continue;
            AppData.GetInstance().Push(menu);
            run.Step(opening);
            if (Top == menu && trial(run, name, menu) is { } fault) failures.Add($"{name}: {fault}");
            if (run.Errors != "") failures.Add($"{name}: {run.Errors}");
            CloseAll(run, closesWaiting);
            // Some menus end somebody's days: the next ones need all of them.
            if (realm!.People.All(person => !person.isDestroyed) && run.Errors == "" && !Main.GetInstance().IsTermination() && GameRun.IsOnMap
                && Top == AppData.GetInstance().frmGame) continue;
            try { run.Dispose(); } catch (InvalidOperationException) { }
            run = null;
        }
        run?.Dispose();
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }
}
