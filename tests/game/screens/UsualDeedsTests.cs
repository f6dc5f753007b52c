using lumet.tarn.form;

namespace tests.screens;

/// <summary>How few keys the usual deeds take, from the map and back to it.</summary>
public class UsualDeedsTests
{
    private const int Most = 5, Quiet = 40;

    private static AppData State => AppData.GetInstance();

    private static World World => Worlds.Instance.Main;

    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    [Fact]
    public void Five_keys_are_enough_for_what_one_does_each_day()
    {
        using var run = new GameRun();
        _ = Realm.MakeSample(run);
        for (int menu = 1; menu <= MenuSystem.MENUS.Length; menu++) State.OpenMenu(World, menu, reset: true);
        // The guide would choose what she wants.
        Realm.EndGuide();
        var keys = new KeyHands(run);
        ConstructionSystem sites = World.GetSystem<ConstructionSystem>();
        ResearchSystem studies = World.GetSystem<ResearchSystem>();

        for (int menu = 1; menu <= MenuSystem.MENUS.Length; menu++)
        {
            Rest(run);
            keys.Press(KeyCode.Alpha0 + menu);
            // The keys 1 to 7 press the round buttons of the map, each its own.
            Assert.True(run.Await(() => Top is SubForm, 20, seconds: 20), $"Nothing opens with {menu}.");
        }
        State.SetStartFlag((int)AppData.StartFlag.GachaStart, on: true);
        Rest(run);
        keys.Press(KeyCode.T);
        Assert.True(run.Await(() => Top is GachaTypeSelect, 20, seconds: 20), "T doesn't open the draws.");
        Rest(run);
        keys.Press(KeyCode.Escape);
        if (Top is GameForm) keys.Press(KeyCode.Escape);
        // Escape opens the menu.
        Assert.IsType<MainMenu>(Top);
        Rest(run);

        // What was built last is chosen when the list opens again.
        Build build = new();
        State.Push(build);
        run.Step(5);
        build.OpenTab(0);
        run.Step(2);
        MapChipData lamp = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TORCH)!;
        build.select2_ = Enumerable.Range(0, 100).First(i => build.GetChip(i) == lamp);
        build.scrollList_!.MoveTo(build.select2_);
        keys.Press(KeyCode.Return);
        run.Step(2);
        Assert.Same(lamp, World.GetSystem<ChipPlaceSystem>().GetMapChipData());
        Do("one more lamp", () => sites.GetConstructionCount(), KeyCode.Alpha5, KeyCode.Return, KeyCode.Return, KeyCode.F2);
        // The flask begins a study.
        Do("a study", studies.GetRunningResearchCount, KeyCode.Alpha3, KeyCode.Return, KeyCode.Return, KeyCode.Return, KeyCode.Escape);
        // The two heads send people on an outing.
        Do("an outing", () => World.GetSubSet(ComponentType.Resident).entities.ToArray().Count(e => e.human.Check(HumanComponent.FLAG_DISPATCH)), KeyCode.Alpha4,
            KeyCode.Return, KeyCode.Return, KeyCode.Return, KeyCode.Return);

        void Do(string deed, Func<int> count, params KeyCode[] pressed)
        {
            State.frmGame.ChangeState(GameForm.STATE_MAIN);
            Rest(run);
            Assert.InRange(pressed.Length, 1, Most);
            int before = count();
            List<string> way = [];
            foreach (KeyCode key in pressed)
            {
                keys.Press(key);
                run.Step(8);
                way.Add($"{key}: {Top} {World.GetSystem<ChipPlaceSystem>().GetMapChipData()?.name}");
            }
            Assert.True(count() > before, deed + " wants more keys.\n" + string.Join('\n', way));
            // After a usual deed the player is back on the map, where at most people have something to say.
            Assert.True(State.frmGame.state_ == GameForm.STATE_MAIN && Top is GameForm or SubForm { type_: SubForm.TYPE_TALK }, $"{deed} ends in {Top}.");
        }
    }

    /// <summary>What hangs over the hall is next to it, also for who doesn't wait for the map.</summary>
    [Fact]
    public void From_a_trip_to_the_hall_one_goes_on_at_once()
    {
        using var run = new GameRun();
        _ = Realm.MakeSample(run);
        for (int menu = 1; menu <= MenuSystem.MENUS.Length; menu++) State.OpenMenu(World, menu, reset: true);
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        var keys = new KeyHands(run);
        Rest(run);
        keys.Press(KeyCode.Alpha9);
        run.Step(Quiet);
        // The key that leads to the hall chooses nothing there. Tab then puts the focus frame on a sign over the hall.
        Assert.False(GameView.GetInstance().HasFocus);
        keys.Press(KeyCode.Tab);
        Assert.True(GameView.GetInstance().HasFocus);
        Rest(run);
        keys.Press(KeyCode.Alpha9);
        keys.Press(KeyCode.Alpha5);
        // A menu whose number is pressed while the view still travels opens on arrival.
        Assert.True(run.Await(() => Top is Build, 60, seconds: 20), "The build list doesn't open behind the hall.");
        // So does one whose number follows at once on the key that leaves another.
        keys.GoBack();
        Assert.True(run.Await(() => Top is GameForm, 20));
        keys.Press(KeyCode.Alpha5);
        Assert.True(run.Await(() => Top is Build, 60, seconds: 5), "The press after Escape is lost.");

        State.save.ints![AppData.SAVEI_MANU_FLAG] &= ~(1 << 7);
        World.GetSystem<MenuSystem>().ResetMenu(World);
        keys.GoBack();
        Assert.True(run.Await(() => Top is GameForm, 20));
        keys.Press(KeyCode.Alpha7);
        run.Step(12);
        keys.Press(KeyCode.Alpha9);
        // The number of a menu that isn't open yet doesn't hold up the keys that follow it.
        Assert.True(run.Await(() => Top is CameraMove, 10, seconds: 1), "The key to the hall is dead.");
    }

    /// <summary>Also where several towns could store it. Nobody is asked again who has read a question, however long that took.</summary>
    [Fact]
    public void Five_keys_are_enough_to_shop_and_to_take_somebody_in()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        for (int menu = 1; menu <= MenuSystem.MENUS.Length; menu++) State.OpenMenu(World, menu, reset: true);
        realm.FoundNeighbour();
        World.GetSystem<TownSystem>().SetCurrentTown(realm.Town);
        realm.Build(MapChipData.CATEGORY_COIN_BOX);
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        Rest(run);
        State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, 90);
        var keys = new KeyHands(run);
        int coins = CountCoins();
        Press(KeyCode.Alpha2, KeyCode.DownArrow, KeyCode.Return, KeyCode.Escape);
        Assert.IsType<GameForm>(Top);
        Press(KeyCode.Alpha2, KeyCode.Return, KeyCode.Return, KeyCode.Return, KeyCode.Escape);
        Assert.IsType<GameForm>(Top);
        // The town's coins pay for what was bought.
        Assert.InRange(CountCoins(), 0, coins - 1);

        int people = CountPeople();
        State.Push(SubForm.CreateNewResidentSelect(realm.Town));
        run.Step(20);
        Press(KeyCode.Return, KeyCode.Return, KeyCode.RightArrow, KeyCode.Return);
        Assert.Equal(people + 1, CountPeople());

        Rest(run);
        int glints = State.GetCoin();
        State.Push(SubForm.CreateCoinShop());
        run.Step(20);
        Press(KeyCode.Return);
        run.Step(200);
        // One press alone spends no glints.
        Assert.Equal(glints, State.GetCoin());
        Press(KeyCode.RightArrow, KeyCode.Return);
        // Who says yes pays.
        Assert.NotEqual(glints, State.GetCoin());

        int CountCoins() => State.GetCoinDeposit(realm.Town, ItemData.CopperCoinItem!);

        int CountPeople() => TownSystem.GetResidents(World, realm.Town, inFrined: false).Count();

        void Press(params KeyCode[] pressed)
        {
            foreach (KeyCode key in pressed)
            {
                keys.Press(key);
                run.Step(12);
            }
        }
    }

    /// <summary>Until nobody has anything more to tell.</summary>
    private static void Rest(GameRun run)
    {
        for (int quiet = 0; quiet < Quiet; quiet++)
        {
            run.Step();
            if (Top is GameForm { state_: GameForm.STATE_MAIN }) continue;
            State.PopAllSubForms();
            quiet = 0;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Time_runs_for_as_long_as_its_key_is_held(bool isPad)
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        if (isPad) run.Host.Pad = [];
        GrownRealm.Settle(run, 60);
        Hold(true);
        // Time runs fast while the key is held.
        Assert.True(State.IsFastForward);
        GrownRealm.Settle(run, 20);
        Assert.True(State.IsFastForward);
        // While time runs fast, the bar for it gets emptier.
        Assert.InRange(World.GetSystem<HighSpeedModeSystem>().rate, 80, 99);
        Hold(false);
        // Once the key is let go, time runs as usual.
        Assert.False(State.IsFastForward);
        // Who has let go can press it, or another key, again.
        Hold(true);
        Assert.True(State.IsFastForward);

        void Hold(bool isHeld)
        {
            if (!isPad) run.Host.Script.Enqueue([new InputEvent(isHeld ? InputKind.KeyDown : InputKind.KeyUp, (int)KeyCode.Alpha8)]);
            else run.Host.Pad = isHeld ? [PadHands.X] : [];
            GrownRealm.Settle(run, 6);
        }
    }

    [Theory]
    [InlineData("key")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void A_button_held_since_the_map_travelled_lets_time_run_on_arrival(string device)
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        if (device == "pad") run.Host.Pad = [];
        GrownRealm.Settle(run, 60);
        TouchComponent button = GameView.GetInstance().GetComponent(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON)!;
        State.Push(SubForm.CreateCameraMove(map.camX_, map.camY_, null, 15));
        run.Step(4);
        Assert.IsType<CameraMove>(Top);
        Hold(true);
        run.Step(40);
        Assert.IsType<GameForm>(Top);
        Assert.True(State.IsFastForward);
        Hold(false);
        run.Step(6);
        Assert.False(State.IsFastForward);

        void Hold(bool isHeld)
        {
            float scale = GameView.GetInstance().GetScaleRatio() / 100f;
            if (device == "pad") run.Host.Pad = isHeld ? [PadHands.X] : [];
            else
                run.Host.Script.Enqueue([device == "key" ? new InputEvent(isHeld ? InputKind.KeyDown : InputKind.KeyUp, (int)KeyCode.Alpha8)
                    : new InputEvent(isHeld ? InputKind.MouseDown : InputKind.MouseUp, 0, (button.x + 20) * scale, (button.y + 20) * scale)]);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_press_turns_what_a_tool_holds(bool isPad)
    {
        using var run = new GameRun();
        _ = Realm.MakeSample(run);
        Hands hands = isPad ? new PadHands(run) : new KeyHands(run);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        tool.SetMapChipData(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_SIGNBOARD));
        State.frmGame.ChangeState(GameForm.STATE_BUILD);
        GrownRealm.Settle(run, 20);
        Assert.Equal(Direction.UP, tool.HeldDir);
        if (hands is PadHands pad) pad.Press(PadHands.X);
        else ((KeyHands)hands).Press(KeyCode.R);
        run.Step(5);
        // R, or X on a gamepad, turns what is about to be built.
        Assert.NotEqual(Direction.UP, tool.HeldDir);
    }

    /// <summary>From wherever the frame is. The hammer and the shops, which show the triggers, open at once.</summary>
    [Fact]
    public void One_press_of_a_trigger_opens_any_round_button()
    {
        using var run = new GameRun();
        _ = Realm.MakeSample(run);
        for (int menu = 1; menu <= MenuSystem.MENUS.Length; menu++) State.OpenMenu(World, menu, reset: true);
        GrownRealm.LetNobodyTalk();
        GrownRealm.Settle(run, 40);
        run.Host.Pad = [];
        List<int> reached = [];
        foreach (int trigger in new[] { 5, 4 })
            for (int further = 0; further < (trigger == 5 ? 3 : 4); further++)
            {
                Rest(run);
                run.Host.PadAxes[trigger] = 1;
                run.Step(2 + 14 * further);
                run.Host.PadAxes[trigger] = 0;
                Assert.True(run.Await(() => Top is SubForm, 20, seconds: 20), $"Trigger {trigger} opens nothing after {further} buttons.");
                reached.Add(((SubForm)Top!).type_);
            }
        Assert.Equal(
            [
                SubForm.TYPE_BUILD, SubForm.TYPE_RESIDENT_LIST, SubForm.TYPE_RESEARCH_SELECT, SubForm.TYPE_SHOP_SELECT, SubForm.TYPE_RESIDENT_GROW,
                SubForm.TYPE_SUB_MENU, SubForm.TYPE_GACHA_TYPE_SELECT,
            ], reached);
    }
}
