using game.popupBar;

namespace tests.screens;

/// <summary>Where the frame goes that players without a mouse choose with.</summary>
public class KeyFocusTests
{
    private const int BuildMenu = 5;

    private static GameView View => GameView.GetInstance();

    private static long GetTab(int tab) => TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT | tab);

    /// <summary>Beside a list the arrow keys lead from tab to tab; the list keeps its choice until they come back to it.</summary>
    [Fact]
    public void Arrow_keys_lead_along_the_tabs_and_back_into_the_list()
    {
        using var run = new GameRun();
        SubForm menu = Showcase.Create(Realm.MakeSample(run), SubForm.TYPE_BUILD)!;
        AppData.GetInstance().Push(menu);
        run.Step(20);
        var keys = new KeyHands(run);
        keys.Press(KeyCode.RightArrow);
        int chosen = menu.select2_;
        Assert.Equal(1, chosen);
        while (View.FocusKey != GetTab(0)) keys.Press(KeyCode.Tab);
        keys.Press(KeyCode.RightArrow);
        Assert.Equal(GetTab(1), View.FocusKey);
        // Down leads back into the list, which has kept its choice.
        keys.Press(KeyCode.DownArrow);
        Assert.False(View.HasFocus);
        Assert.Equal(chosen, menu.select2_);
        // In the list Down leads from one row to the next.
        keys.Press(KeyCode.DownArrow);
        Assert.Equal(chosen + 2, menu.select2_);
    }

    [Fact]
    public void Each_tab_has_its_number_and_the_triggers_of_a_gamepad_lead_along_them()
    {
        const int leftTrigger = 4, rightTrigger = 5;
        using var run = new GameRun();
        SubForm menu = Showcase.Create(Realm.MakeSample(run), SubForm.TYPE_BUILD)!;
        AppData.GetInstance().Push(menu);
        run.Step(20);
        new KeyHands(run).Press(KeyCode.Alpha3);
        // The number keys open the tabs of a menu: the 3 opens the third.
        Assert.Equal(2, menu.select_);
        run.Host.Pad = [];
        foreach ((int trigger, int tab) in new[] { (leftTrigger, 1), (rightTrigger, 2) })
        {
            run.Host.PadAxes[trigger] = 1;
            run.Step();
            run.Host.PadAxes[trigger] = 0;
            run.Step(3);
            // The left trigger leads to the tab before, the right one to the next.
            Assert.Equal(tab, menu.select_);
        }
    }

    [Fact]
    public void Keys_and_triggers_lead_from_person_to_person_and_turn_the_pages_of_the_settings()
    {
        const int rightTrigger = 5;
        using var run = new GameRun();
        var people = (PersonMenu)Showcase.Create(Realm.MakeSample(run), SubForm.TYPE_RESIDENT_GROW)!;
        AppData.GetInstance().Push(people);
        run.Step(20);
        var keys = new KeyHands(run);
        int first = people.page_;
        // The 2 leads to the next person, the 1 to the one before.
        keys.Press(KeyCode.Alpha2);
        Assert.Equal(first + 1, people.page_);
        keys.Press(KeyCode.Alpha1);
        Assert.Equal(first, people.page_);

        var settings = new Settings();
        AppData.GetInstance().Push(settings);
        run.Step(20);
        run.Host.Pad = [];
        // The right trigger turns to the next page.
        run.Host.PadAxes[rightTrigger] = 1;
        run.Step();
        run.Host.PadAxes[rightTrigger] = 0;
        run.Step(3);
        Assert.Equal(1, settings.page_);
    }

    /// <summary>Where the button was that chose somebody, another one now sends them away.</summary>
    [Fact]
    public void After_a_choice_the_frame_lies_on_what_leads_on()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        var menu = (StaffMenu)Showcase.Create(realm, SubForm.TYPE_RESEARCHER_SETTING)!;
        AppData.GetInstance().Push(menu);
        run.Step(20);
        new KeyHands(run).Press(KeyCode.DownArrow);
        // While nobody works in the building, the frame first lies on the button that chooses somebody for the work.
        Assert.Equal(TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_USER1), View.FocusKey);
        TownSystem.AttachStaff(menu.building_, realm.People[0], 0);
        run.Step(10);
        // Once somebody is chosen to work in a building, the frame lies on the button that confirms the choice, not on the one that sends them away.
        Assert.Equal(TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_SELECT), View.FocusKey);
    }

    /// <summary>Beyond the last dish in sight there are more: they come to the frame.</summary>
    [Fact]
    public void Arrow_keys_lead_through_all_dishes()
    {
        using var run = new GameRun();
        SubForm menu = Showcase.Create(Realm.MakeSample(run), SubForm.TYPE_RESIDENT_GROW)!;
        AppData.GetInstance().Push(menu);
        run.Step(20);
        var keys = new KeyHands(run);
        keys.Confirm();
        run.Step(5);
        long dishes = View.FocusKey;
        // Up and down stay among the dishes, though the arrows beside the second row lie over its ends.
        keys.Press(KeyCode.DownArrow);
        Assert.Equal(dishes, View.FocusKey);
        keys.Press(KeyCode.UpArrow);
        Assert.Equal(dishes, View.FocusKey);
        // To the right the frame first goes to the last dish in sight; from then on the next ones come to it.
        for (int i = 0; i < 4; i++) keys.Press(KeyCode.RightArrow);
        Assert.Equal(0, ((FeedingMenu)menu).column_);
        for (int i = 1; i < 3; i++)
        {
            keys.Press(KeyCode.RightArrow);
            Assert.Equal((dishes, i), (View.FocusKey, ((FeedingMenu)menu).column_));
        }
    }

    /// <summary>Shift alone presses the button at the bottom; with Tab it only turns round.</summary>
    [Fact]
    public void Shift_and_Tab_go_back_from_button_to_button()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        SubForm menu = Showcase.Create(realm, SubForm.TYPE_BUILD)!;
        AppData.GetInstance().Push(menu);
        run.Step(20);
        var keys = new KeyHands(run);
        keys.Press(KeyCode.Tab);
        long first = View.FocusKey;
        keys.Press(KeyCode.Tab);
        Assert.NotEqual(first, View.FocusKey);
        // Tab with Shift leads back, and closes nothing.
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.RightShift)]);
        run.Step(3);
        keys.Press(KeyCode.Tab);
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.RightShift)]);
        run.Step(3);
        Assert.Equal((first, menu), (View.FocusKey, FormManager.GetInstance().GetTopForm()));

        AppData.GetInstance().Push(Showcase.Create(realm, SubForm.TYPE_REALM_INFO)!);
        run.Step(20);
        // Shift alone presses the button at the bottom, which closes the window.
        keys.Press(KeyCode.RightShift);
        run.Step(5);
        Assert.Same(menu, FormManager.GetInstance().GetTopForm());
    }

    /// <summary>The first press takes the question away, the second one leaves.</summary>
    [Fact]
    public void Back_leads_out_of_a_question_and_then_out_of_building()
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        GameForm map = AppData.GetInstance().frmGame;
        ChipPlaceSystem placing = map.world_.GetSystem<ChipPlaceSystem>();
        placing.SetMapChipData(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!);
        map.ChangeState(GameForm.STATE_BUILD);
        run.Step(5);
        placing.isConfirmMode = true;
        var keys = new KeyHands(run);
        // The first press only takes the question away.
        keys.GoBack();
        Assert.False(placing.isConfirmMode);
        Assert.Equal(GameForm.STATE_BUILD, map.state_);
        // The second press ends building.
        keys.GoBack();
        Assert.Equal(GameForm.STATE_MAIN, map.state_);
    }

    /// <summary>Who only wants back to the map isn't asked whether to leave the game. The menu has the way out.</summary>
    [Fact]
    public void Escape_leads_from_a_button_to_the_map_before_it_leads_out()
    {
        using var run = new GameRun();
        GrownRealm.Begin(run);
        GrownRealm.Settle(run, 60);
        var keys = new KeyHands(run);
        keys.Press(KeyCode.Tab);
        Assert.True(View.HasFocus);
        // Escape first leaves the buttons, and doesn't ask whether to end the game.
        keys.Press(KeyCode.Escape);
        Assert.False(View.HasFocus);
        Assert.Null(Dialog.Current);

        // What is told about somebody closes first, too.
        InfoSystem info = Worlds.Instance.Main.GetSystem<InfoSystem>();
        info.AddPopupBar(info.CreateAssistCommentBar("Bread"));
        run.Step(5);
        keys.Press(KeyCode.Escape);
        Assert.Null(Dialog.Current);
        // Escape closes the bar that tells of a touched thing.
        Assert.False(info.IsInfoOpen);
        // From the map Escape opens the menu, with a click, and doesn't ask whether to end the game.
        SoundBase click = AppData.GetInstance().resSound_!.sound[Sounds.SeClickLow]!;
        click.Stop();
        keys.Press(KeyCode.Escape);
        Assert.Null(Dialog.Current);
        Assert.IsType<MainMenu>(FormManager.GetInstance().GetTopForm());
        Assert.Equal(SoundBase.PLAYING, click.GetState());
        // From the menu Escape leads back to the map.
        keys.Press(KeyCode.Escape);
        Assert.True(run.Await(() => FormManager.GetInstance().GetTopForm() is GameForm, 100, seconds: 20));
    }

    /// <summary>Its lid lies over the building's ground.</summary>
    [Fact]
    public void What_has_the_frame_is_what_opens_also_at_the_foot_of_a_building()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        InfoSystem info = world.GetSystem<InfoSystem>();
        GameForm map = AppData.GetInstance().frmGame;
        Entity stage = realm.Build(MapChipData.CATEGORY_DUNGEON_DADOD), chest = world.CreateTreasure(0, 0, 0, 0);
        (int x, int y) = (0, 0);
        for (int further = 0; !IsStage(y - 9) || IsStage(y); further++)
        {
            (chest.position.x, chest.position.z) = (stage.position.x + further, stage.position.z + further);
            x = Coordinate.TopViewToIsometricX((int)chest.position.x, (int)chest.position.z);
            y = Coordinate.TopViewToIsometricY((int)chest.position.x, (int)chest.position.z);
        }
        var keys = new KeyHands(realm.Run);
        GrownRealm.Settle(realm.Run, 100);
        keys.Press(KeyCode.Tab);
        keys.Press(KeyCode.Escape);
        // The chest opens, though its lid lies over the building's ground.
        Touch(y - 9);
        Assert.IsType<AssistCommentBar>(info.SearchPopupBarTypeOf(PopupBarIds.TypeAssistComment));
        // A touch above the lid tells about the building.
        Touch(y - 24);
        Assert.IsType<FacilityInfoBar>(info.SearchPopupBarTypeOf(PopupBarIds.TypeFacilityInfo));
        keys.Press(KeyCode.Tab);
        // Whoever touches a building and goes on with the keys begins at the button that tells more about it.
        Assert.True(EntityBar.IsInfoButton(View.FocusKey));

        bool IsStage(int at) => MapSystem.FindTouched(world, x, at)?.mapChip.data.category == MapChipData.CATEGORY_DUNGEON_DADOD;

        void Touch(int at)
        {
            (int viewX, int viewY) = map.ToView(x, at);
            map.SlideView((viewX - View.GetGameWidth() / 2) * 100 / map.scale_, (viewY - View.GetGameHeight() / 2) * 100 / map.scale_);
            realm.Live(30);
            keys.Press(KeyCode.Return);
            realm.Live(10);
        }
    }

    [Fact]
    public void A_window_that_was_opened_with_keys_shows_where_they_lead()
    {
        using Realm realm = new Realm(0).Calm();
        new KeyHands(realm.Run).Press(KeyCode.UpArrow);
        realm.Open(SubForm.CreateNewTownhall(realm.Town));
        realm.Run.Step(10);
        Assert.True(View.HasFocus);
    }

    /// <summary>The map doesn't move meanwhile. Across the column the way leads back to it.</summary>
    [Fact]
    public void Arrow_keys_lead_along_the_buttons_of_the_map()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        var keys = new KeyHands(run);
        long hammer = TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | BuildMenu);
        for (int i = 0; i < 20 && View.FocusKey != hammer; i++) keys.Press(KeyCode.Tab);
        Assert.Equal(hammer, View.FocusKey);
        (int X, int Y) place = (map.camX_, map.camY_);
        // Up and down lead along the buttons, and the map stays where it is.
        keys.Press(KeyCode.UpArrow);
        Assert.NotEqual(hammer, View.FocusKey);
        Assert.True(View.HasFocus);
        keys.Press(KeyCode.DownArrow);
        Assert.Equal(hammer, View.FocusKey);
        Assert.Equal(place, (map.camX_, map.camY_));
        // The arrow key that leads across the column of buttons leads back to the map.
        keys.Press(KeyCode.LeftArrow);
        Assert.False(View.HasFocus);
    }

    /// <summary>While a trigger is held there's no hurry to let it go, and who comes back from the menu of the hammer goes on from there.</summary>
    [Fact]
    public void The_cross_leads_along_the_round_buttons()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        var pad = new PadHands(run);
        long hammer = TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | BuildMenu);
        run.Step(2);
        run.Host.PadAxes[5] = 1;
        run.Step(3);
        // The trigger of a gamepad puts the frame on the round button with the hammer.
        Assert.Equal(hammer, View.FocusKey);
        // The cross leads on to the next button.
        pad.Press(PadHands.Up);
        long next = View.FocusKey;
        Assert.True(View.HasFocus && next != hammer);
        // The choice stays, however long the trigger is held.
        run.Step(60);
        Assert.Equal(next, View.FocusKey);
        // Letting the trigger go opens what was chosen.
        run.Host.PadAxes[5] = 0;
        Assert.True(run.Await(() => FormManager.GetInstance().GetTopForm() is SubForm and not Build, 20, seconds: 20));
        Realm.State.PopAllSubForms();
        run.Step(20);

        // A short pull opens the menu of the hammer.
        run.Host.PadAxes[5] = 1;
        run.Step(3);
        run.Host.PadAxes[5] = 0;
        Assert.True(run.Await(() => FormManager.GetInstance().GetTopForm() is Build, 20, seconds: 20));
        // Who comes back from that menu goes on from the hammer.
        pad.GoBack();
        run.Step(20);
        Assert.Equal(hammer, View.FocusKey);
        pad.Press(PadHands.Up);
        Assert.Equal(next, View.FocusKey);
    }

    /// <summary>Down from the last skill, and up again.</summary>
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    public void Arrow_keys_reach_the_buttons_below_somebodys_skills(string device)
    {
        using var run = new GameRun();
        _ = Open(run, SubForm.TYPE_RESIDENT_PROFILE);
        var profile = (SubForm)FormManager.GetInstance().GetTopForm()!;
        var hands = (FrameHands)Hands.Make(device, run);
        for (int i = 0; i < profile.scrollList_!.elementsNum; i++)
        {
            // The arrow keys go through the list of skills without the focus frame.
            Assert.False(View.HasFocus);
            hands.PressArrow(isAcross: false, isOn: true);
        }
        // Down from the last skill come the buttons.
        Assert.Equal(GameView.ID_KEYCLICK, View.FocusKey >> 32);
        // Up from the buttons leads back to the last skill.
        hands.PressArrow(isAcross: false, isOn: false);
        Assert.False(View.HasFocus);
        Assert.Equal(profile.scrollList_.elementsNum - 1, profile.select_);
    }

    /// <summary>All that's left then is the purse and what travels, with the arrow that folds it away.</summary>
    [Fact]
    public void Tab_leads_nowhere_while_the_view_moves_by_itself()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        GrownRealm.Settle(run, 20);
        realm.World.GetSystem<CameraScrollSystem>().StartScrollCamera(10, 10);
        run.Step(3);
        new KeyHands(run).Press(KeyCode.Tab);
        Assert.False(View.HasFocus, $"{View.FocusKey:x}");
    }

    /// <summary>Nobody has gone to that button, so they are still on the map.</summary>
    [Fact]
    public void Arrow_keys_move_the_map_after_a_menu_was_opened_by_its_number()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        var keys = new KeyHands(run);
        keys.Press(KeyCode.Alpha0 + BuildMenu);
        // The key 5 presses the hammer: the build menu opens.
        Assert.True(run.Await(() => FormManager.GetInstance().GetTopForm() is Build, 100, seconds: 20));
        keys.Press(KeyCode.Escape);
        Assert.True(run.Await(() => FormManager.GetInstance().GetTopForm() is GameForm, 100, seconds: 20));
        run.Step(10);
        (int X, int Y) place = (map.camX_, map.camY_);
        keys.Press(KeyCode.UpArrow);
        Assert.False(View.HasFocus);
        Assert.NotEqual(place, (map.camX_, map.camY_));
    }

    /// <summary>A line is laid piece by piece. Who holds the key gets further.</summary>
    [Fact]
    public void A_tap_leads_what_is_placed_to_the_next_cell()
    {
        using var run = new GameRun();
        GameForm map = GrownRealm.ShowMap(run);
        map.world_.GetSystem<ChipPlaceSystem>().SetMapChipData(Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BARRIER }));
        map.ChangeState(GameForm.STATE_BUILD);
        run.Step(5);
        var pad = new PadHands(run);
        foreach (int length in new[] { 1, 3, 5 })
            foreach ((int button, int x, int y) in new[] { (PadHands.Right, 1, 0), (PadHands.Right, 1, 0), (PadHands.Down, 0, 1), (PadHands.Left, -1, 0),
                (PadHands.Up, 0, -1) })
            {
                Vector2D<int> before = MapCursor.GetCell(map.world_);
                pad.Hold(button, length);
                Vector2D<int> now = MapCursor.GetCell(map.world_);
                // However short the tap, it leads what is placed on by one cell.
                Assert.Equal((x, y), (now.x - before.x, now.y - before.y));
            }
        Vector2D<int> start = MapCursor.GetCell(map.world_);
        // Who holds the key gets further.
        pad.Hold(PadHands.Right, 40);
        Assert.True(MapCursor.GetCell(map.world_).x - start.x > 5);

        // Asked whether a hall's place is right, who leads it on means no.
        ChipPlaceSystem tool = map.world_.GetSystem<ChipPlaceSystem>();
        tool.isConfirmMode = true;
        pad.Hold(PadHands.Right, 1);
        Assert.False(tool.isConfirmMode);

        // Two arrows at once lead along a row of cells.
        start = MapCursor.GetCell(map.world_);
        run.Host.Pad = [PadHands.Left, PadHands.Up];
        run.Step(40);
        run.Host.Pad = [];
        run.Step(2);
        Vector2D<int> end = MapCursor.GetCell(map.world_);
        Assert.True(start.x - end.x > 5);
        Assert.Equal(start.y, end.y);
    }

    [Fact]
    public void The_right_stick_leads_on_while_it_is_held()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        run.Host.Pad = [];
        run.Step(2);
        run.Host.PadAxes[2] = 1;
        var stops = new HashSet<long>();
        for (int i = 0; i < 25; i++)
        {
            run.Step();
            // The stick waits for a moment before it leads on.
            if (i < 8) Assert.True(stops.Count <= 1);
            if (View.HasFocus) stops.Add(View.FocusKey);
        }
        run.Host.PadAxes[2] = 0;
        // While the stick is held, it leads from button to button.
        Assert.True(stops.Count > 2);
    }

    /// <summary>Whatever button was pressed last, and until one walks along the buttons.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(-1, false)]
    [InlineData(1, true)]
    public void The_right_stick_begins_at_the_sign_beside_the_pointer(int way, bool byTrigger)
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        // The guide would lead elsewhere.
        Realm.EndGuide();
        var pad = new PadHands(run);
        run.Step(2);
        if (byTrigger)
        {
            run.Host.PadAxes[5] = 1;
            run.Step(3);
            run.Host.PadAxes[5] = 0;
            run.Step(5);
        }
        else Assert.True(pad.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | BuildMenu)));
        run.Step(5);
        // The list of buildings opens with the hammer button, and also with the right trigger.
        Assert.IsType<Build>(FormManager.GetInstance().GetTopForm());
        pad.GoBack();
        run.Step(5);
        if (!byTrigger) pad.Press(PadHands.Left);
        // Whoever leaves the list of buildings is among the buttons again, and an arrow key leads from there to the map.
        Assert.Equal(byTrigger, View.HasFocus);
        const int sign = GameView.VALUE_UI_BUTTON + 90;
        Look(3);
        run.Host.PadAxes[2] = way;
        Look(1);
        run.Host.PadAxes[2] = 0;
        Look(1);
        // The stick leads to the nearest sign on the side it points to.
        Assert.Equal(TouchComponent.GetKey(GameView.ID_BUTTON, sign + way), View.FocusKey);

        // Shows signs around the middle of the view for some frames: two on each side.
        void Look(int frames)
        {
            int x = View.GetGameWidth() / 2, y = View.GetGameHeight() / 2;
            for (int i = 0; i < frames; i++)
            {
                foreach ((int value, int right) in new[] { (-2, -100), (-1, -70), (1, 55), (2, 75) })
                    GameView.AddTouchDelay(g: null, GameView.ID_BUTTON, x + right, y - 50, 16, 16, sign + value, opt: null);
                run.Step();
            }
        }
    }

    /// <summary>Who reads on once too often opens nothing. Who then waits for a moment does.</summary>
    [Fact]
    public void One_press_too_many_through_a_message_is_not_meant_for_the_map()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        var keys = new KeyHands(run);
        long hammer = TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | BuildMenu);
        for (int i = 0; i < 20 && View.FocusKey != hammer; i++) keys.Press(KeyCode.Tab);
        AppData.GetInstance().Push(SubForm.MakeDialog("?"));
        run.Step(GameRun.Look);
        for (int i = 0; i < 2; i++)
        {
            keys.Press(KeyCode.Return);
            run.Step(5);
            Assert.IsType<GameForm>(FormManager.GetInstance().GetTopForm());
        }
        // After a moment's wait a press counts again.
        run.Step(40);
        keys.Press(KeyCode.Return);
        Assert.True(run.Await(() => FormManager.GetInstance().GetTopForm() is Build, 20, seconds: 20));
    }

    /// <summary>Whoever sends one after the other out begins with those at home: on the others the select key would call them back.</summary>
    [Fact]
    public void The_list_of_explorers_begins_with_somebody_who_can_leave()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        var list = (ResidentList)SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true);
        AppData.GetInstance().Push(list);
        run.Step(5);
        Entity first = list.residents_[0];
        first.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        list.RefreshResidentList();
        Entity chosen = list.residents_[list.select_];
        Assert.False(chosen.human.Check(HumanComponent.FLAG_DISPATCH));
        Assert.NotNull(realm);
    }

    private static KeyHands Open(GameRun run, int type)
    {
        AppData.GetInstance().Push(Showcase.Create(Realm.MakeSample(run), type)!);
        run.Step(20);
        return new KeyHands(run);
    }

    /// <summary>Where the select key has nothing to choose, it goes to the button that leads on, not to the one that closes the window.</summary>
    [Fact]
    public void The_select_key_leads_on_from_a_list_without_a_choice_of_its_own()
    {
        using var run = new GameRun();
        KeyHands keys = Open(run, SubForm.TYPE_NEW_RESIDENT_SELECT);
        keys.Confirm();
        long welcome = TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_USER3);
        Assert.Equal(welcome, View.FocusKey);

        // A line that was reached from button to button leads on, too, and keeps the choice of man or woman.
        int person = GameView.Get(GameView.VALUE_1);
        for (int i = 0; i < 8; i++)
        {
            while (!KeyStop.IsListKey(View.FocusKey)) keys.Press(KeyCode.Tab);
            keys.Confirm();
            run.Step(5);
            Assert.Equal((welcome, person), (View.FocusKey, GameView.Get(GameView.VALUE_1)));
        }
    }

    /// <summary>Nothing else is there to go to.</summary>
    [Fact]
    public void Tab_leads_through_a_list_with_nothing_beside_it()
    {
        using var run = new GameRun();
        KeyHands keys = Open(run, SubForm.TYPE_COIN_SHOP);
        HashSet<long> passed = [];
        for (int i = 0; i < 3; i++)
        {
            keys.Press(KeyCode.Tab);
            Assert.True(passed.Add(View.FocusKey));
        }
    }

    private static GameRun ShowSettings()
    {
        var run = new GameRun();
        GrownRealm.Begin(run);
        AppData.GetInstance().Push(new Settings());
        run.Step(20);
        return run;
    }

    /// <summary>The first press shows the frame, the second one is on what the chosen setting has already.</summary>
    [Fact]
    public void The_select_key_twice_changes_no_setting()
    {
        using GameRun run = ShowSettings();
        int[] settings = [GameView.VALUE_QUALITY, GameView.VALUE_DRAW_NIGHT, GameView.VALUE_EVENT_CUT, GameView.VALUE_BGM_VOLUME, GameView.VALUE_SE_VOLUME];
        int[] before = [.. settings.Select(GameView.Get)];
        var keys = new KeyHands(run);
        for (int row = 0; row < 10; row++)
        {
            keys.Confirm();
            keys.Confirm();
            Assert.Equal(before, settings.Select(GameView.Get));
            View.LeaveFocus();
            keys.Press(KeyCode.DownArrow);
        }
    }

    /// <summary>Fingers have more room above the arrows in the head than below them.</summary>
    [Fact]
    public void Arrow_keys_follow_what_is_drawn_in_the_head_of_a_window()
    {
        using GameRun run = ShowSettings();
        var keys = new KeyHands(run);
        long left = TouchComponent.GetKey(GameView.ID_KEYPRESS, GameView.KEYID_USER1),
            right = TouchComponent.GetKey(GameView.ID_KEYPRESS, GameView.KEYID_USER2);
        keys.Confirm();
        long looks = View.FocusKey;
        // Right leads to the choice beside the marked one.
        keys.Press(KeyCode.RightArrow);
        Assert.Equal(looks ^ 1, View.FocusKey);
        // Up leads to the arrow in the head of the window.
        keys.Press(KeyCode.UpArrow);
        Assert.Equal(right, View.FocusKey);
        // From that arrow the frame can go further right.
        keys.Press(KeyCode.RightArrow);
        Assert.NotEqual(right, View.FocusKey);
        // Left leads to both arrows in the head of the window, one after the other.
        foreach (long next in (long[])[right, left])
        {
            keys.Press(KeyCode.LeftArrow);
            Assert.Equal(next, View.FocusKey);
        }
    }
}
