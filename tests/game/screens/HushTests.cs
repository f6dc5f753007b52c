namespace tests.screens;

/// <summary>What comes by itself doesn't take the press that was meant for the map.</summary>
public class HushTests
{
    /// <summary>More than what waits needs to ask again, and to open.</summary>
    private const int Soon = 12;

    private static AppData State => AppData.GetInstance();

    private static World World => Worlds.Instance.Main;

    /// <summary>Something new to build, a letter, and much to study.</summary>
    [Theory]
    [InlineData("present")]
    [InlineData("letter")]
    [InlineData("find")]
    public void News_waits_until_the_hands_rest_but_not_for_ever(string kind)
    {
        using var realm = new Realm(0);
        GameRun run = realm.Run;
        EventData letter = Data.eventData.First(row => row is { termScript: [[(int)Script.Type.Rank, 31, ..]] });
        Realm.EndGuide();
        foreach (EventData? row in Data.eventData)
            if (row != letter) row?.AddExeCount(1);
        realm.Live(450);
        State.delayEvents_.Clear();

        // A hand on the map: this key only moves it.
        Hold(true);
        Come();
        run.Step(3 * GameForm.Hush);
        // While a hand moves the map, nothing comes.
        Assert.False(HasCome());
        // News doesn't stop whoever lets time run fast, either.
        State.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_HIGH_SPEED;
        run.Step(Soon);
        Assert.False(HasCome());
        State.sysSave.ints[AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_NORMAL;
        // News comes a moment after the hand has let go.
        Hold(false);
        run.Step(GameForm.Hush - Soon);
        Assert.False(HasCome());
        run.Step(2 * Soon);
        Assert.True(HasCome());

        if (kind == "letter") return;
        // After a long wait news comes all the same.
        realm.Live(AppData.LetterPause);
        Hold(true);
        Come();
        run.Step(GameForm.LongestHush - Soon);
        Assert.False(HasCome());
        run.Step(2 * Soon);
        Assert.True(HasCome());

        bool HasCome() => Realm.Top != null
            || kind != "present" && (IsAtEdge(game.popupBar.PopupBarIds.TypePopup) || IsAtEdge(game.popupBar.PopupBarIds.TypeLetter));

        static bool IsAtEdge(int kind) => World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(kind) != null;

        void Hold(bool isHeld)
        {
            run.Host.Script.Enqueue([new InputEvent(isHeld ? InputKind.KeyDown : InputKind.KeyUp, (int)KeyCode.LeftArrow)]);
            run.Step(3);
        }

        void Come()
        {
            switch (kind)
            {
                case "present":
                    State.delayEvents_.Add(new DelayEvent([[(int)Script.Type.Delay, DelayEvent.LongPause],
                        [(int)Script.Type.Building, Data.mapChipData.First(row => row is { isUnfound: true, facilityData: not null })!.id, 1, 1]], 1, 1, null));
                    break;
                case "letter":
                    State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 31;
                    break;
                default:
                    foreach (var study in World.GetSystem<ResearchSystem>().researches.Take(4)) State.Show(SubForm.CreateResearchFind(study));
                    break;
            }
        }
    }

    /// <summary>A present, a better building and somebody whom a letter has announced leave nothing to decide.</summary>
    [Fact]
    public void Small_news_stands_at_the_edge_and_takes_no_press()
    {
        using var realm = new Realm(0);
        Entity farm = realm.Build(MapChipData.CATEGORY_FARM, type: Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_FARM).type);
        ItemData soup = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true })!;
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        realm.Live(450);
        State.delayEvents_.Clear();
        (int level, int had) = (farm.facility.data.level, State.GetItemStock(realm.Town, soup));
        JobData porter = Data.jobData.First(row => row is { isUnfound: true, type: JobData.TYPE_RESIDENT });

        World.GetSystem<UpgradeSystem>().StartUpgrade(farm);
        farm.facility.data.upgradeFinishTimeMillis = 0;
        State.delayEvents_.Add(new DelayEvent([[(int)Script.Type.Delay, 1], [(int)Script.Type.Item, soup.id, 2, 3], [(int)Script.Type.Job, porter.id, 1]],
            line: 1, wait: 1, argi: null));
        for (int i = 0; i < 10; i++)
        {
            realm.Run.Step();
            Assert.Null(Realm.Top);
        }
        // The better buildings and presents that small news tells of are there at once, without a press.
        Assert.Equal((level + 1, had + 2), (farm.facility.data.level, State.GetItemStock(realm.Town, soup)));
        Assert.True(porter.isFound);
        // A notice tells of small news.
        Assert.NotNull(World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup));
    }

    /// <summary>A few words with a present, and whatever was written for ranks passed long ago, stop nobody's game.</summary>
    [Theory]
    [InlineData(Script.Type.Rank, 1, 1, true)]
    [InlineData(Script.Type.Rank, 2, 1, true)]
    [InlineData(Script.Type.AreaOpenNum, 4, 1, false)]
    [InlineData(Script.Type.Rank, 2, 99, true)]
    public void Short_and_late_letters_stand_at_the_edge(Script.Type occasion, int pages, int rank, bool isAtEdge)
    {
        using var realm = new Realm(0);
        EventData letter = Data.eventData.First(row => row is { termScript: [[var type, ..]], execScript: [[(int)Script.Type.Talk, var talk], ..] }
            && type == (int)occasion && Data.talkData[talk].text.Length == pages && !AppData.OpensSomething(row.id));
        Realm.EndGuide();
        foreach (EventData? row in Data.eventData)
            if (row != letter) row?.AddExeCount(1);
        realm.Live(450);
        State.delayEvents_.Clear();
        State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = rank;
        State.ExecEvent(letter.id);
        realm.Run.Step();
        // Only a long letter about what has just happened stops the game.
        Assert.Equal(isAtEdge, World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeLetter) != null);
        Assert.Equal(isAtEdge, Realm.Top is not Talk);
    }

    /// <returns>A study that goes on, and where.</returns>
    private static (model.research.Research Study, Entity Shed) BeginStudy(Realm realm, Func<model.research.Research, bool> isMeant)
    {
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB);
        model.research.Research study = Realm.StartStudy(realm.People[0], shed, isMeant);
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        realm.Live(450);
        State.PopAllSubForms();
        return (study, shed);
    }

    [Fact]
    public void What_a_study_brings_comes_once_also_amid_other_news()
    {
        using var realm = new Realm(1);
        (model.research.Research study, _) = BeginStudy(realm, one => one.data.effectScript is [[(int)Script.Type.Building, ..]]);
        int[] gift = study.data.effectScript![0];
        int owned = Data.mapChipData[gift[1]].stock;
        World.AddEventHandler<Entity?>(EventType.ResearchCompleted, _ =>
        {
            for (int i = 0; i < 4; i++) State.Show(SubForm.CreateResearchNotice(study, null, null));
        });
        study.finishTimeMs = AppData.GetTimeMillis();
        Assert.True(realm.Run.Await(() => Realm.Top != null, 20, seconds: 20), realm.Run.Errors);
        Assert.IsType<News>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(owned + gift[2], Data.mapChipData[gift[1]].stock);
    }

    /// <summary>In the very moment somebody takes its shed, or its thinker, away.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_study_whose_time_is_over_is_not_lost(bool byThinker)
    {
        using var realm = new Realm(1);
        GameRun run = realm.Run;
        (model.research.Research study, Entity shed) = BeginStudy(realm, one => one.data.rebirthTimeSeconds == 0);
        State.PopAllSubForms();
        study.finishTimeMs = AppData.GetTimeMillis();
        if (byThinker) AISystem.RemoveResident(realm.People[0], destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        else DestructSystem.DestructChip(shed, addStock: true, smoke: false, playSe: false);
        run.Step(5);
        Assert.Equal(1, study.researchCount);
        Assert.Equal("", run.Errors);
    }

    /// <summary>Whoever lets go of fast-forward is told at once, so everything has one page.</summary>
    [Fact]
    public void What_has_waited_for_the_end_of_fast_forward_comes_together()
    {
        using var realm = new Realm(0);
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        realm.Live(450);
        State.delayEvents_.Clear();
        ref int speed = ref State.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED];
        speed = AppData.GAME_SPEED_HIGH_SPEED;
        var study = World.GetSystem<ResearchSystem>().researches.First();
        for (int i = 0; i < 2; i++)
        {
            State.Show(SubForm.CreateResearchNotice(study, null, null));
            State.Show(SubForm.CreateResearchFind(study));
        }
        // While a hand moves the map, nothing comes.
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.LeftArrow)]);
        realm.Run.Step(3);
        Assert.Null(Realm.Top);
        // Once the hand lets go, all news comes on one page.
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.LeftArrow)]);
        speed = AppData.GAME_SPEED_NORMAL;
        realm.Run.Step(3);
        Assert.IsType<News>(Realm.Top);
    }

    /// <summary>The hand was on its way to the map: the press gets there, and the letter goes on at the edge. Who presses later reads on, wherever that is.
    /// </summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(60, 0)]
    public void A_letter_makes_way_for_a_press_that_was_on_its_way(int stands, int reachesMap)
    {
        using var realm = new Realm(0);
        GameRun run = realm.Run;
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 400, 200)]);
        Calm(realm);
        int heard = 0;
        World.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, _ => heard++);
        State.delayEvents_.Add(new DelayEvent([[(int)Script.Type.Talk, 1]], 0, 1, null));
        Assert.True(run.Await(() => Realm.Top is Talk, 10, seconds: 20));
        for (int i = 0; i < 20 && Realm.Top is Talk; i++) run.Click(200, 200, stands);
        run.Step(12);
        // A press just after a letter has opened still reaches the map, and the letter goes on at the edge. A later press is for the letter.
        Assert.Null(Realm.Top);
        Assert.Equal(reachesMap, heard);
        Assert.Equal(reachesMap == 1, World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeLetter) != null);
    }

    /// <summary>The view comes back for them at once, and what it was to show is told. Nobody can mean what they don't see any more.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(75, 0)]
    public void A_glance_ends_for_whoever_presses_on(int after, int reachesMap)
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        run.Step(GameRun.Look + GameForm.Hush);
        GameForm map = State.frmGame;
        (int, int) home = (map.camX_, map.camY_);
        int heard = 0, seen = 0;
        World.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, _ => heard++);
        World.GetSystem<CameraScrollSystem>().Glance(2, 2, () => seen++);
        run.Step(after);
        Assert.True(CameraScrollSystem.duringCamera);
        // The view is back at once, what it was to show is told, and only a press that was on its way reaches the map.
        run.Click(200, 300, 0);
        run.Step(12);
        Assert.Equal((home, reachesMap, 1, false), ((map.camX_, map.camY_), heard, seen, CameraScrollSystem.duringCamera));
    }

    /// <summary>Nothing comes by itself any more, and people can be called.</summary>
    private static void Calm(Realm realm)
    {
        Realm.EndGuide();
        GrownRealm.LetNobodyTalk();
        State.SetStartFlag((int)AppData.StartFlag.ResidentAdd, on: true);
        realm.Live(450);
        State.delayEvents_.Clear();
    }

    [Fact]
    public void A_new_button_is_there_for_whoever_presses_on()
    {
        using var realm = new Realm(0);
        GameRun run = realm.Run;
        Calm(realm);
        int heard = 0, menu = Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.ResearchCount, ..], ..]).targetValue;
        World.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, _ => heard++);
        Assert.False(State.IsMenuOpen(menu));
        State.delayEvents_.Add(new DelayEvent([[(int)Script.Type.MenuOpen, menu]], 0, 1, null));
        Assert.True(run.Await(() => Realm.Top is OpenProduction, 10, seconds: 20));
        // A press that was on its way reaches the map, and the new button is there all the same.
        run.Click(200, 200, 3);
        run.Step(12);
        Assert.Equal((null, 1), (Realm.Top, heard));
        Assert.True(State.IsMenuOpen(menu));
    }

    /// <summary>It stands beside the window, and means nothing on the map.</summary>
    [Fact]
    public void Back_only_leaves_a_present()
    {
        using var realm = new Realm(0);
        GameRun run = realm.Run;
        Calm(realm);
        int heard = 0;
        World.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, _ => heard++);
        MapChipData chip = Data.mapChipData.First(row => row is { isFound: false, category: MapChipData.CATEGORY_LAB })!;
        State.ExecuteScript([[(int)Script.Type.Building, chip.id, 1, 1]]);
        Assert.True(run.Await(() => Realm.Top is GetEvent, 10, seconds: 20));
        run.Step(60);
        var view = GameView.GetInstance();
        TouchComponent back = Enumerable.Range(0, view.GetComponentLength()).Select(i => view.GetComponent(i))
            .First(area => area.id == GameView.ID_KEYCLICK && area.width < view.GetGameWidth());
        run.Click(view.GetX() + (back.x + 10) * view.GetScaleRatio() / 100, view.GetY() + (back.y + 10) * view.GetScaleRatio() / 100);
        run.Step(60);
        // A press on the button of a present's window closes it.
        Assert.Null(Realm.Top);
        // A press that closes a window does nothing on the map.
        Assert.Equal(0, heard);
        // A present is kept when its window is closed.
        Assert.True(chip.isFound);
    }

    /// <summary>What rises at the foot of the map takes only presses that were meant for it.</summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(40, 0)]
    public void A_bar_takes_no_press_that_was_on_its_way(int stands, int reachesMap)
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        run.Step(GameRun.Look);
        int heard = 0;
        World.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, _ => heard++);
        var view = GameView.GetInstance();
        InfoSystem.Explain(World, "Somebody waved.");
        run.Click(view.GetX() + 40 * view.GetScaleRatio() / 100, view.GetY() + (view.GetGameHeight() - 15) * view.GetScaleRatio() / 100, stands);
        run.Step(10);
        // Who touches a bar at the foot touches nothing of the map behind it, unless the press was on its way when the bar came.
        Assert.Equal(reachesMap, heard);
    }

    /// <summary>Whoever goes straight to what it tells of finds it there.</summary>
    [Fact]
    public void A_letter_that_makes_way_keeps_its_promises()
    {
        using var realm = new Realm(0);
        GameRun run = realm.Run;
        Calm(realm);
        EventData letter = Data.eventData.First(row => row is { termScript: [[(int)Script.Type.Rank, 2, ..]], execScript: [[(int)Script.Type.Talk, ..], ..] }
            && Array.Exists(row.execScript, line => line[0] == (int)Script.Type.Job));
        JobData job = Data.jobData[letter.execScript!.First(line => line[0] == (int)Script.Type.Job)[1]];
        MapChipData plot = Data.mapChipData[letter.execScript!.First(line => line[0] == (int)Script.Type.Building)[1]]!;
        int plots = plot.facilityData.stock;
        Assert.True(job.isUnfound);
        State.delayEvents_.Add(new DelayEvent(letter.execScript, 0, 1, null));
        Assert.True(run.Await(() => Realm.Top is Talk, 10, seconds: 20));
        // The letter makes way for the press, and what it has promised is there.
        run.Click(200, 200, 3);
        Assert.Null(Realm.Top);
        Assert.False(job.isUnfound);
        Assert.Equal(plots + 1, plot.facilityData.stock);
    }

    /// <summary>The words of a letter aren't lost to who still moves the map.</summary>
    [Fact]
    public void A_drag_turns_no_page()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        Drag(begin: true);
        State.ExecuteScript([[(int)Script.Type.Talk, 1]]);
        run.Step(60);
        Talk talk = Assert.IsType<Talk>(Realm.Top);
        Drag(begin: false);
        for (int i = 0; i < 3; i++)
        {
            run.Step(40);
            Drag(begin: true);
            Drag(begin: false);
        }
        Assert.Equal((talk, 0), (Realm.Top, talk.page_));
        // A click turns the page.
        for (int i = 0; i < 10 && talk.page_ == 0 && Realm.Top == talk; i++) run.Click(200, 300);
        Assert.True(talk.page_ > 0 || Realm.Top != talk);

        void Drag(bool begin)
        {
            if (begin)
            {
                run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 200, 300)]);
                run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, 200, 300)]);
                for (int x = 210; x <= 300; x += 30) run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, 300)]);
            }
            else run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 300, 300)]);
            run.Step(8);
        }
    }

    [Fact]
    public void Time_runs_on_behind_a_message_and_small_news_wait_until_the_button_is_let_go()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        run.Step(GameRun.Look);
        var view = GameView.GetInstance();
        TouchComponent fast = view.GetComponent(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON)!;
        (float x, float y) = (view.GetX() + (fast.x + 20) * view.GetScaleRatio() / 100, view.GetY() + (fast.y + 20) * view.GetScaleRatio() / 100);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y)]);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x, y)]);
        run.Step(5);
        Assert.True(State.IsFastForward);
        State.Push(new MainMenu());
        run.Step(3);
        State.PopAllSubForms();
        run.Step(3);
        // Time still runs fast once a menu has been closed.
        Assert.True(State.IsFastForward);
        bool isSeen = false;
        (int, int) home = (State.frmGame.camX_, State.frmGame.camY_);
        Worlds.Instance.Main.GetSystem<CameraScrollSystem>().Glance(2, 2, () => isSeen = true);
        Assert.False(isSeen);
        // The view comes back once it has shown what somebody has found.
        Assert.True(run.Await(() => isSeen && !CameraScrollSystem.duringCamera, 200), run.Errors);
        Assert.Equal(home, (State.frmGame.camX_, State.frmGame.camY_));
        run.Step(3);
        // Time still runs fast when the view has come back from what somebody has found.
        Assert.True(State.IsFastForward);

        State.Show(SubForm.CreateResearchNotice(World.GetSystem<ResearchSystem>().researches.First(), null, null));
        run.Step(5);
        // Time still runs fast behind a message.
        Assert.True(State.IsFastForward);
        // Small news waits until the button for fast-forward is let go.
        Assert.False(IsTold());
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y)]);
        Assert.True(run.Await(IsTold, 10, seconds: 20), run.Errors);
        Assert.False(State.IsFastForward);

        static bool IsTold() => World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup) != null;
    }

    [Fact]
    public void Many_new_studies_are_one_piece_of_news_and_wait_for_the_presents_of_a_new_rank()
    {
        using Realm realm = new Realm(0).Calm();
        State.frmGame.AwaitPresents();
        foreach (var study in World.GetSystem<ResearchSystem>().researches.Take(5)) State.Show(SubForm.CreateResearchFind(study));
        realm.Run.Step(6);
        Assert.False(IsTold());
        Assert.True(realm.Run.Await(IsTold, 60, seconds: 0), "Nobody says how many there are.");

        static bool IsTold() => Realm.Tells(Language.LT("New studies: <0>", "5"));
    }

    [Fact]
    public void What_is_in_view_needs_no_flight_and_the_world_waits_during_one()
    {
        using Realm realm = new Realm(1).Calm();
        CameraScrollSystem camera = World.GetSystem<CameraScrollSystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        realm.LookAt(hall.xi, hall.yi);
        int seen = 0;
        camera.Glance(hall.xi, hall.yi, () => seen++);
        Assert.Equal((1, false), (seen, CameraScrollSystem.duringCamera));

        PositionComponent walker = realm.People[0].position;
        Assert.True(realm.Live(() => Walks(1)));
        camera.StartScrollCamera(2, 2);
        Assert.False(Walks(8));
        Assert.True(CameraScrollSystem.duringCamera);

        bool Walks(int frames)
        {
            (float x, float z) = (walker.x, walker.z);
            realm.Run.Step(frames);
            return (x, z) != (walker.x, walker.z);
        }
    }

    [Fact]
    public void What_was_found_is_shown_once_the_hands_rest()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        run.Step(GameRun.Look);
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 50, 300)]);
        run.Step(2);
        // Side by side, both are seen at once.
        int seen = 0;
        for (int xi = 2; xi < 4; xi++) World.GetSystem<CameraScrollSystem>().Glance(xi, 2, () => seen++);
        run.Step(5);
        GameForm map = AppData.GetInstance().frmGame;
        (int, int) home = (map.camX_, map.camY_);
        // The view stays where it is until the hands rest.
        Assert.False(CameraScrollSystem.duringCamera);
        Assert.True(run.Await(() => CameraScrollSystem.duringCamera, 60, seconds: 20), run.Errors);
        // Once the player's hands rest, a single flight of the view shows both places where something was found.
        Assert.True(run.Await(() => seen > 0, 200), run.Errors);
        Assert.Equal(2, seen);
        // After the view has shown what was found, it flies back to where the player works.
        Assert.True(run.Await(() => !CameraScrollSystem.duringCamera, 200), run.Errors);
        Assert.Equal(home, (map.camX_, map.camY_));
    }

    [Fact]
    public void Only_talk_and_presents_wait_for_one_another()
    {
        int[] opening = [.. Data.eventData.Where(row => row?.execScript is { } script && script.Any(line => line[0] == (int)Script.Type.MenuOpen))
            .Select(row => row.id)];
        int[] talking = [.. Data.eventData.Where(row => row?.execScript is [[(int)Script.Type.Talk, _]]).Select(row => row.id)];
        Assert.NotEmpty(opening);
        Assert.NotEmpty(talking);
        // Soon after a letter another one comes only if it lets the player do something new. Letters that only talk wait.
        Assert.All(opening, id => Assert.True(AppData.OpensSomething(id)));
        Assert.All(talking, id => Assert.False(AppData.OpensSomething(id)));
    }
}
