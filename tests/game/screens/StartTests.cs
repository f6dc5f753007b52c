using System.Threading;
using lumet.tarn.io;

namespace tests.screens;

public class StartTests
{
    private static AppData state_ => AppData.GetInstance();

    [Fact]
    public void The_title_opens_its_menu_and_a_press_spares_the_wait()
    {
        using var run = new GameRun();
        Assert.True(run.Await(() => state_.frmBoot_!.State == BootForm.STATE_BLUR_OUT));
        // A press skips how the title comes in.
        foreach (int next in (int[])[BootForm.STATE_TITLE_IN, BootForm.STATE_MENU])
        {
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            run.Step(3);
            Assert.Equal(next, state_.frmBoot_!.State);
        }
        run.Step(50);
        // The title has its tune.
        Assert.Contains(run.Host.Heard, sound => sound.Loop);
        // The presses that skip how the title comes in begin no game.
        Assert.Equal((BootForm.STATE_MENU, state_.frmBoot_), (state_.frmBoot_!.State, FormManager.GetInstance().GetTopForm()));
        Assert.True(run.Errors == "", run.Errors);
    }

    private sealed class LoadingScreen() : MyFormBase(990)
    {
        public override void Draw(Graphics g) => system.form.ConnectForm.DrawLoading(g, system.form.ConnectForm.DISP_TYPE_LOAD, rate: -1);
    }

    [Fact]
    public void The_game_loads_on_when_the_clock_is_set_back()
    {
        using GameRun run = new GameRun().AwaitTitle();
        FormManager.GetInstance().Push(new LoadingScreen());
        run.Step(3);
        Func<long> clock = java.lang.JSystem.Clock!;
        java.lang.JSystem.Clock = () => clock() - 3_600_000;
        run.Step(3);
        // What tells that it loads is still drawn.
        Assert.Equal("", run.Errors);
    }

    [Fact]
    public void While_the_next_screen_loads_the_last_one_goes_between_two_frames()
    {
        using GameRun run = new GameRun().AwaitTitle();
        (FormManager forms, Main game, LoadingScreen last) = (FormManager.GetInstance(), Main.GetInstance(), new());
        forms.Push(last);
        run.Step(3);
        forms.ChangeCurrentForm(new LoadingScreen(), async: true);
        ((IHostApp)game).Update();
        // The last screen has ended, and what was pressed there is forgotten.
        Assert.True(SpinWait.SpinUntil(() => game.ExecuteUIMethods() > 0, 5000));
        Thread.Sleep(50);
        // Now a frame may be asking for the top screen. If one went meanwhile, the game would end.
        Assert.True(forms.GetFormIndex(last) >= 0);
        Assert.True(SpinWait.SpinUntil(() => game.ExecuteUIMethods() >= 0 && !forms.IsFormChanging(), 5000));
        Assert.Equal(-1, forms.GetFormIndex(last));
    }

    [Fact]
    public void The_start_button_can_be_clicked()
    {
        using GameRun run = new GameRun().AwaitTitle();
        run.Step(60);
        run.Click(240, 545);
        Assert.True(run.Await(() => state_.IsTopSubForm(SubForm.TYPE_NEW_GAME), 20, seconds: 20));
    }

    [Fact]
    public void A_ruler_is_named_before_the_game_begins_and_the_way_back_leads_out_after_a_question()
    {
        using GameRun run = new GameRun().AwaitTitle();
        run.Step(60);
        Press(Canvas.KEY_SELECT);
        // A new game first asks for the ruler's name and figure.
        NewGame rulers = Assert.IsType<NewGame>(FormManager.GetInstance().GetTopForm());
        Press(Canvas.KEY_USER2);
        run.Enter("Zed");
        run.Step(10);
        Assert.Contains("Zed", rulers.GetEnteredName());
        // The name stays, whichever figure is chosen.
        Assert.True(Hands.Make("mouse", run).Choose(TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_1 | 1)));
        Assert.Equal((1, true), (rulers.GetChosenGender(), rulers.GetEnteredName().Contains("Zed")));
        List<Graphics.Figure> figures = [];
        Graphics.FigureDrawn = figures.Add;
        run.Step();
        Graphics.FigureDrawn = null;
        // The figure that isn't chosen is pale.
        Assert.Equal((false, true), (figures.Find(drawn => drawn.Name == "player-king.png")!.IsSolid,
            figures.Find(drawn => drawn.Name == "player-queen.png")!.IsSolid));
        // Who goes back from the new ruler to the title has begun nothing.
        Press(Canvas.KEY_SOFT2);
        Assert.Equal((BootForm.STATE_MENU, state_.frmBoot_), (state_.frmBoot_!.State, FormManager.GetInstance().GetTopForm()));
        foreach ((int answer, int formsLeft) in ((int, int)[])[(0, 1), (SubForm.Yes, 0)])
        {
            Press(Canvas.KEY_SOFT2);
            // The way back from the title asks whether to end the game, and No is chosen first.
            MessageDialog question = Assert.IsType<MessageDialog>(FormManager.GetInstance().GetTopForm());
            Assert.Equal(0, question.select_);
            question.select_ = answer;
            Press(Canvas.KEY_SELECT);
            // Only who says yes ends the game.
            Assert.Equal(formsLeft, FormManager.GetInstance().GetFormsNum());
        }

        void Press(int key)
        {
            Canvas.GetInstance().KeyClick(key);
            run.Step(10);
        }
    }

    [Fact]
    public void The_game_speaks_another_language_as_soon_as_it_is_chosen_on_the_title()
    {
        using GameRun run = new GameRun().AwaitTitle();
        run.Step(60);
        string? before = Language.GetLanguagePackFile();
        Assert.True(Hands.Make("mouse", run).Choose(TouchComponent.GetKey(GameView.ID_DLGSEL, system.form.LanguageForm.TOUCH_VALUE)));
        run.Step(10);
        // The title has a button that lists the languages.
        Assert.IsType<lumet.tarn.form.LanguageSelectForm>(FormManager.GetInstance().GetTopForm());
        foreach (int key in (int[])[Canvas.KEY_DOWN, Canvas.KEY_SELECT])
        {
            Canvas.GetInstance().KeyClick(key);
            run.Step(5);
        }
        run.AwaitTitle();
        // The language that was chosen is spoken at once.
        Assert.NotEqual(before, Language.GetLanguagePackFile());
        Assert.True(run.Errors == "", run.Errors);
    }

    /// <summary>It flies in while the clouds part, and players are quick.</summary>
    [Fact]
    public void The_start_button_counts_before_the_title_is_ready()
    {
        using var run = new GameRun();
        Assert.True(run.Await(() => state_.frmBoot_!.State == BootForm.STATE_TITLE_IN));
        run.Step(41);
        Assert.Equal(BootForm.STATE_TITLE_IN, state_.frmBoot_!.State);
        run.Click(240, 545);
        Assert.True(run.Await(() => state_.IsTopSubForm(SubForm.TYPE_NEW_GAME), 20, seconds: 20));
    }

    [Fact]
    public void A_new_game_begins_by_clicks_alone()
    {
        using GameRun run = new GameRun().AwaitTitle();
        run.Step(60);
        run.Click(240, 545);
        Assert.True(run.Await(() => state_.IsTopSubForm(SubForm.TYPE_NEW_GAME), 20, seconds: 20));
        run.Step(200);
        // The queen brings her name.
        TouchComponent queen = GameView.GetInstance().GetComponent(GameView.ID_DLGSEL, GameView.VALUE_1 | 1)!;
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        run.Click((queen.x + queen.width / 2) * dot, (queen.y + queen.height / 2) * dot);
        run.Click(240, 590);
        // The button below the rulers to choose from begins the new game.
        Assert.True(run.Await(() => GameRun.IsOnMap), $"state {state_.frmBoot_!.State}: {run.Errors}");
        // The new game has the ruler who was chosen, with the name that she has brought.
        Assert.Equal((1, SubForm.LT(Define.DEFAULT_KING_NAME[1])), (state_.save.ints![AppData.SAVEI_GENDER], state_.save.strs![AppData.SAVES_NAME]));
    }

    [Fact]
    public void The_ruler_stands_alone_on_the_island_and_wonders_where_to_begin()
    {
        using var run = new GameRun();
        GrownRealm.ShowMap(run);
        state_.SetStartFlag((int)AppData.StartFlag.RealmStart, on: true);
        Assert.Contains(Language.LT("どうしようかな"), Read(run));
    }

    /// <summary>All that the screen says.</summary>
    private static List<string> Read(GameRun run)
    {
        List<string> texts = [];
        Graphics.LabelDrawn = drawn => texts.Add(drawn.Text);
        run.Step(3);
        Graphics.LabelDrawn = null;
        return texts;
    }

    /// <summary>The surf is another one each time.</summary>
    private static int CountChips()
    {
        int count = 0;
        foreach (lumet.tarn.ecs.Entity chip in Worlds.Instance.Main.GetSubSet(ComponentType.MapChip))
            if (chip.cell.parent == null) count++;
        return count;
    }

    [Fact]
    public void A_game_begins_on_the_map_and_goes_on_from_its_save()
    {
        using GameRun run = new GameRun().AwaitTitle();
        // Without a saved game the title offers to start one, else to continue it.
        List<string> title = Read(run);
        Assert.Contains(Language.LT("スタート"), title);
        // The title also says which version this is.
        Assert.Contains(title, text => text.StartsWith("ver "));
        run.ReachMap();
        // The player reads what the game tells at first.
        GrownRealm.Settle(run, 100);
        Assert.True(run.Errors == "", run.Errors);
        state_.save.ints![AppData.SAVEI_TIME] = 12345;
        int chips = CountChips();
        state_.SaveGame(auto: false, immediate: true);

        using GameRun next = new GameRun(run.Host).AwaitTitle();
        // Where a game is saved, the title offers to continue it.
        Assert.Contains("Continue", Read(next));
        next.ReachMap();
        // The saved game goes on at the same hour.
        Assert.InRange(state_.save.ints![AppData.SAVEI_TIME], 12345, 12445);
        // The island of a saved game is as it was.
        Assert.Equal(chips, CountChips());
        next.Step(50);
        Assert.True(next.Errors == "", next.Errors);
        new KeyHands(next).Press(KeyCode.M);
        Assert.True(state_.IsTopSubForm(SubForm.TYPE_MENU), "The menu key does nothing.");
    }

    /// <summary>Whoever has played on with a newer version elsewhere loses nothing here.</summary>
    [Fact]
    public void A_game_of_a_newer_version_is_never_written_over_unasked()
    {
        using GameRun run = new GameRun().ReachMap();
        state_.SaveGame(auto: false, immediate: true);
        Property save = AppData.CreateSave();
        save.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
        save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION + 1;
        byte[] newer = save.ToByteArray();
        RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1, newer);

        using GameRun next = new GameRun(run.Host).AwaitTitle();
        next.Step(60);
        for (int i = 0; i < 2; i++)
        {
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            next.Step(10);
            if (i == 0) Assert.Contains("newer version", Assert.IsType<MessageDialog>(FormManager.GetInstance().GetTopForm()).text_);
        }
        Assert.Equal((BootForm.STATE_MENU, state_.frmBoot_), (state_.frmBoot_!.State, FormManager.GetInstance().GetTopForm()));
        Assert.Equal(newer, RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1));
    }

    /// <summary>It was kept before the tables were read with it.</summary>
    [Fact]
    public void A_language_pack_that_breaks_the_tables_gives_way_to_English()
    {
        using GameRun run = new GameRun().AwaitTitle();
        string template = System.Text.Encoding.UTF8.GetString(Storage.Read(Storage.MEDIA_RESOURCE, security: false, "language_pack_template_en.txt")!);
        string id = template.Split('\n').First(line => line.Contains(",item,", StringComparison.OrdinalIgnoreCase)).Split(',')[0];
        // The language pack has a row with one cell too many.
        Storage.Write(Storage.MEDIA_DATAFOLDER, security: false, Language.CUSTOM_LANG_FILE,
            System.Text.Encoding.UTF8.GetBytes($"\"@language\",\"en-GB\"\n\"#{id}\",\"x\"\n,\"y\"\n"));
        PlayerPrefs.SetString(Language.PREF_LANG_PACK, "mine.txt");
        PlayerPrefs.Save();
        using GameRun next = new GameRun(run.Host).Expects<TableException>().AwaitTitle();
        Assert.Equal(Language.LUMET_ENGLISH, PlayerPrefs.GetString(Language.PREF_LANG_PACK));
        next.Step(10);
        Assert.True(next.Errors == "", next.Errors);
    }

    /// <summary>The tools that place things follow it.</summary>
    [Fact]
    public void The_cursor_tells_from_which_cell_to_which_it_moves()
    {
        using GameRun run = new GameRun().ReachMap();
        CursorRenderSystem cursor = Worlds.Instance.Main.GetSystem<CursorRenderSystem>();
        cursor.Update(0);
        var moves = new List<(int, int)>();
        Worlds.Instance.Main.AddEventHandler<lumet.tarn.math.Vector2D<int>, lumet.tarn.math.Vector2D<int>>(EventType.CursorCellChange,
            (from, to) => moves.Add((to.x - from.x, to.y - from.y)));
        state_.save.ints![AppData.SAVEI_CURSOR_X] += 48;
        cursor.Update(0);
        Assert.Equal([(1, -1)], moves);
    }
}
