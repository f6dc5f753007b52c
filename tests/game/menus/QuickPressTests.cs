namespace tests.menus;

/// <summary>A press belongs to what was there when the hand decided.</summary>
public class QuickPressTests
{
    /// <summary>Down and up at once, as many times, and so many updates from one to the next.</summary>
    private static void Click(GameRun run, float x, float y, int times = 1, int pause = 3)
    {
        for (int i = 0; i < times; i++)
        {
            run.Host.Script.Enqueue([new(InputKind.MouseMove, 0, x, y), new(InputKind.MouseDown, 0, x, y)]);
            run.Host.Script.Enqueue([new(InputKind.MouseUp, 0, x, y)]);
            run.Step(pause);
        }
    }

    /// <summary>Wood is short: glints would make up for it.</summary>
    private static int OpenPrice(Realm realm)
    {
        int coins = Realm.State.GetCoin();
        Realm.State.Push(SubForm.CreatePayCost(_ => { }, [new(Realm.State.GetPoint(Param.Wood) + 3, AppData.CURRENCY_POINT, Param.Wood)]));
        realm.Run.Await(() => GameView.GetInstance().GetComponent(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes) != null);
        return coins;
    }

    [Fact]
    public void Nobody_pays_for_a_question_that_they_have_not_read()
    {
        using var realm = new Realm(0);
        int coins = OpenPrice(realm);
        (float x, float y) = Realm.Locate(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes);
        // However often somebody clicks without a pause, nothing is paid for.
        Click(realm.Run, x, y, times: 12);
        Assert.Equal((SubForm.TYPE_DIALOG, coins), (Realm.Top?.type_, Realm.State.GetCoin()));
        realm.Run.Step(GameRun.Look);
        Click(realm.Run, x, y);
        realm.Run.Step(3);
        // Once there was time to read, one click pays.
        Assert.True(Realm.State.GetCoin() < coins);
        Assert.Null(Realm.Top);
    }

    /// <summary>As through the farewell before it. The answers of the question would come up there.</summary>
    [Fact]
    public void Who_clicks_on_at_one_place_says_goodbye_to_nobody()
    {
        using var realm = new Realm(2);
        Entity fallen = realm.People[0];
        Realm.State.Push(SubForm.CreateRevival(fallen, realm.People[1]));
        realm.Run.Step(GameRun.Look);
        (float x, float y) = Realm.Locate(GameView.ID_KEYCLICK, GameView.VALUE_KEY | SubForm.KEY_BIT_USER2);
        Click(realm.Run, x, y, times: 12, pause: 16);
        Assert.False(fallen.isDestroyed);
        Assert.IsType<MessageDialog>(Realm.Top);
        (x, y) = Realm.Locate(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes);
        Click(realm.Run, x, y);
        realm.Run.Step(3);
        // Whoever moves the mouse to an answer can give it at once.
        Assert.True(fallen.isDestroyed);
    }

    /// <summary>The next window welcomes them for good, and its button would come up there.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    [InlineData(1)]
    public void Who_clicks_on_at_one_place_takes_nobody_in(float part)
    {
        using var realm = new Realm(0);
        realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        realm.Run.Step(GameRun.Look);
        TouchComponent button = GameView.GetInstance().GetComponent(GameView.ID_KEYCLICK, GameView.VALUE_KEY | SubForm.KEY_BIT_USER3)!;
        (float x, float y) = Realm.Locate(button.id, button.value);
        x += (part - 0.5f) * (button.width - 1) * ScreenArea.Current.Scale;
        int people = TownSystem.CountResidents(Realm.World, realm.Town);
        Click(realm.Run, x, y, pause: 16);
        Assert.IsType<NewResident>(Realm.Top);
        Click(realm.Run, x, y, times: 3, pause: 16);
        Assert.Equal(people, TownSystem.CountResidents(Realm.World, realm.Town));
    }

    /// <summary>It lay below a scene, as after slippers have brought somebody home.</summary>
    [Fact]
    public void A_question_that_has_waited_does_not_come_up_under_the_hand_either()
    {
        using var realm = new Realm(0);
        SubForm question = SubForm.MakeDialog("?", SubForm.ButtonHaiIIe);
        realm.Open(question);
        realm.Run.Step(GameRun.Look);
        (float x, float y) = Realm.Locate(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes);
        Realm.State.PopAllSubForms();
        realm.Run.Step(GameRun.Look);
        Realm.State.Push(question = SubForm.MakeDialog("?", SubForm.ButtonHaiIIe));
        Realm.State.Push(SubForm.CreateMessageBelt((_, _, _) => { }));
        realm.Run.Step(20);
        Click(realm.Run, x, y, times: 5, pause: 16);
        Assert.Same(question, Realm.Top);
    }

    /// <summary>It's a way out, and no way into the menu that Escape opens on the map.</summary>
    [Fact]
    public void The_right_button_goes_back_from_what_has_been_seen()
    {
        using var realm = new Realm(0);
        realm.Run.Step(GameRun.Look);
        PressRight(200);
        Assert.Null(Realm.Top);
        var menu = SubForm.CreateGachaCountSelect((int)game.gacha.GachaType.Job);
        Realm.State.Push(menu);
        realm.Run.Step();
        PressRight(200);
        realm.Run.Step(GameRun.Look);
        // A press from before the window could be seen doesn't close it.
        Assert.Same(menu, Realm.Top);
        PressRight(300);
        // Dragging with the right button doesn't close a window either.
        Assert.Same(menu, Realm.Top);
        PressRight(200);
        Assert.Null(Realm.Top);

        void PressRight(float endX)
        {
            realm.Run.Host.Script.Enqueue([new(InputKind.MouseMove, 0, 200, 300), new(InputKind.MouseDown, 1, 200, 300)]);
            realm.Run.Host.Script.Enqueue([new(InputKind.MouseMove, 0, endX, 300), new(InputKind.MouseUp, 1, endX, 300)]);
            realm.Run.Step(4);
        }
    }

    [Fact]
    public void Keys_are_as_slow_to_answer()
    {
        using var realm = new Realm(0);
        int coins = OpenPrice(realm);
        foreach (KeyCode key in (KeyCode[])[KeyCode.RightArrow, KeyCode.Return])
        {
            realm.Run.Host.Script.Enqueue([new(InputKind.KeyDown, (int)key), new(InputKind.KeyUp, (int)key)]);
            realm.Run.Step(2);
        }
        // A question that has just come hears no keys: nothing is paid for.
        Assert.Equal((SubForm.TYPE_DIALOG, coins), (Realm.Top?.type_, Realm.State.GetCoin()));
        realm.Run.Step(GameRun.Look);
        realm.Run.Host.Script.Enqueue([new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return)]);
        realm.Run.Step(5);
        // Once the player has had time to read a question about a price, one press of a key pays.
        Assert.True(Realm.State.GetCoin() < coins);
    }

    /// <summary>The hand meant the map, and lets go where "yes" is by then.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 2)]
    [InlineData(true, 2)]
    public void A_window_that_comes_while_something_is_pressed_stays(bool byKey, int after)
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        SubForm window = Ask();
        run.Step(GameRun.Look);
        (float x, float y) = Realm.Locate(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes);
        Realm.State.PopAllSubForms();
        GrownRealm.Settle(run, 60);
        run.Host.Script.Enqueue(byKey ? [new(InputKind.KeyDown, (int)KeyCode.Return)] : [new(InputKind.MouseMove, 0, x, y), new(InputKind.MouseDown, 0, x, y)]);
        run.Step(after);
        window = Ask();
        run.Step(3);
        run.Host.Script.Enqueue(byKey ? [new(InputKind.KeyUp, (int)KeyCode.Return)] : [new(InputKind.MouseUp, 0, x, y)]);
        run.Step(GameRun.Look);
        Assert.Same(window, Realm.Top);
        (x, y) = Realm.Locate(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes);
        Click(run, x, y);
        run.Step(3);
        // A press that begins after the question came answers it.
        Assert.Equal((null, SubForm.Yes), (Realm.Top, window.result_));

        static SubForm Ask()
        {
            SubForm question = SubForm.MakeDialog("?", SubForm.ButtonHaiIIe);
            Realm.State.Push(question);
            return question;
        }
    }

    [Fact]
    public void Who_lets_go_of_the_button_for_time_skips_no_words()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        Realm.State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        GrownRealm.Settle(run, 60);
        (float x, float y) = Realm.Locate(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON);
        run.Host.Script.Enqueue([new(InputKind.MouseMove, 0, x, y), new(InputKind.MouseDown, 0, x, y)]);
        run.Step(20);
        TalkData letter = Data.talkData.First(row => row is { text.Length: > 1 });
        Realm.State.ExecuteScript([[(int)ext.util.Script.Type.Delay, 600], [(int)ext.util.Script.Type.Talk, letter.id]]);
        // The second rank has a letter, too.
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 2;
        run.Step(400);
        // While the player holds the button for fast-forward, people wait with what they have to say.
        Assert.Null(Realm.Top);
        run.Host.Script.Enqueue([new(InputKind.MouseUp, 0, x, y)]);
        run.Step(60);
        // People say what they have to say once the button for fast-forward is let go, and that doesn't skip their words.
        Assert.IsType<Talk>(Realm.Top);
    }

    [Fact]
    public void A_button_of_the_map_goes_dark_again_when_a_window_took_the_end_of_its_press()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        Entity hammer = Worlds.Instance.Main.GetSystem<MenuSystem>().GetMenu(5)!;
        (float x, float y) = Realm.Locate(GameView.ID_BUTTON, hammer.button.value);
        run.Host.Script.Enqueue([new(InputKind.MouseMove, 0, x, y), new(InputKind.MouseDown, 0, x, y)]);
        run.Step(3);
        Assert.True(hammer.button.isHover, "A button of the map isn't bright while it's pressed.");
        Realm.State.Push(SubForm.MakeDialog("?"));
        run.Step(3);
        run.Host.Script.Enqueue([new(InputKind.MouseUp, 0, x, y)]);
        run.Step(3);
        GrownRealm.Settle(run, 5);
        Assert.False(hammer.button.isHover);
    }

    /// <summary>Two presses in a second are calm.</summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(10, 2)]
    public void Who_reads_on_calmly_loses_no_press(int pause, int read)
    {
        using var realm = new Realm(0);
        var messages = new SubForm[4];
        for (int i = 0; i < messages.Length; i++) Realm.State.Push(messages[i] = SubForm.MakeDialog("?"));
        realm.Run.Step(GameRun.Look);
        Click(realm.Run, 30, 700, times: 2, pause);
        realm.Run.Step(2);
        // Two quick presses are one, but two calm ones close two messages.
        Assert.Equal(messages.Length - read, messages.Count(message => FormManager.GetInstance().GetFormIndex(message) >= 0));
    }

    [Fact]
    public void What_stands_there_hears_every_press()
    {
        using var realm = new Realm(0);
        Realm.State.Push(new Manual());
        realm.Run.Step(GameRun.Look);
        int page = Realm.Top!.page_;
        (float x, float y) = Realm.Locate(GameView.ID_KEYPRESS, GameView.KEYID_RIGHT);
        Click(realm.Run, x, y, times: 4, pause: 2);
        // Each press turns a page, however quick they are.
        Assert.Equal(page + 4, Realm.Top!.page_);
    }

    /// <summary>The other one has its way back at the same place.</summary>
    [Fact]
    public void A_double_click_on_the_way_back_leaves_one_menu()
    {
        using var realm = new Realm(0);
        SubForm below = realm.Open(new MainMenu());
        realm.Open(new RealmInfo());
        realm.Run.Step(GameRun.Look);
        TouchComponent back = GamePad.GetInstance().GetComponentId(GamePad.ID_SOFT2)!;
        float scale = GamePad.GetInstance().GetScaleRatio() / 100;
        (float x, float y) = ((back.x + back.width / 2) * scale, (back.y + back.height / 2) * scale);
        Click(realm.Run, x, y, times: 2);
        realm.Run.Step(2);
        Assert.Same(below, Realm.Top);
        realm.Run.Step(GameRun.Look);
        Click(realm.Run, x, y);
        realm.Run.Step(2);
        // A later press on the way back leaves the menu below, too.
        Assert.Null(Realm.Top);
    }

    /// <summary>Below the button that leads back lies one of the map, which uses something up.</summary>
    [Fact]
    public void A_second_press_on_the_way_back_reaches_nothing_below()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        Realm.State.Push(new MainMenu());
        run.Step(GameRun.Look);
        TouchComponent back = GamePad.GetInstance().GetComponentId(GamePad.ID_SOFT2)!;
        float scale = GamePad.GetInstance().GetScaleRatio() / 100;
        (float x, float y) = ((back.x + back.width / 2) * scale, (back.y + back.height / 2) * scale);
        int heard = 0;
        Worlds.Instance.Main.AddEventHandler<TouchEvent>(EventType.TouchEvent, e => heard += e.type == TouchEvent.TYPE_CLICK ? 1 : 0);
        Click(run, x, y, times: 2);
        run.Step(2);
        Assert.Equal((null, 0), (Realm.Top, heard));
        run.LookAround();
        Click(run, x, y);
        run.Step(2);
        // Once the player has looked at the map for a moment, the map hears presses again.
        Assert.NotEqual(0, heard);
        Assert.Equal("", run.Errors);
    }
}
