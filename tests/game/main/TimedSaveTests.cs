using lumet.tarn.io;

namespace tests.main;

/// <summary>Nobody loses more than a minute, wherever they stay, and no save catches the game in the middle of a deed.</summary>
public sealed class TimedSaveTests : IDisposable
{
    private const int Minute = 60 * Define.UPDATES_PER_SECOND;

    private readonly GameRun run_ = new();
    private readonly SampleRealm realm_;

    public TimedSaveTests()
    {
        realm_ = Realm.MakeSample(run_);
        // What the realm has to tell is read, and the first save done.
        GrownRealm.Settle(run_, 100);
        Save();
    }

    private static AppData State => AppData.GetInstance();

    private static GameForm Map => State.frmGame;

    public void Dispose() => run_.Dispose();

    /// <summary>What the record of the game holds, but for the time at which it was written.</summary>
    private static byte[] ReadSave()
    {
        Property save = AppData.CreateSave();
        save.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
        save.lngs![AppData.SAVEL_SAVEDATA_DATE] = 0;
        return save.ToByteArray();
    }

    private static byte[] Save()
    {
        Assert.Null(State.SaveAndWait());
        return ReadSave();
    }

    private static string ReadName()
    {
        Property save = AppData.CreateSave();
        save.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
        return save.strs![AppData.SAVES_NAME]!;
    }

    private void AssertSavedWithinAMinute(string where)
    {
        State.save.strs![AppData.SAVES_NAME] = where;
        run_.Step(Minute);
        Assert.Equal(where, ReadName());
    }

    [Fact]
    public void What_was_paid_with_glints_is_saved_soon()
    {
        State.AddCoin(1, system.coin.MyCoin.LOGTYPE_GAME);
        State.ResetAutoSaveReservation();
        Assert.True(State.PayCost(1, AppData.CURRENCY_COIN, pointType: -1));
        Assert.True(State.IsReservedAutoSave());
    }

    [Fact]
    public void Who_watches_or_builds_or_stays_in_a_menu_is_saved_every_minute()
    {
        // Every minute the game saves itself: on the map at the next quiet moment.
        State.ResetAutoSaveReservation();
        for (int i = 0; i < Minute; i++) State.SaveInTime();
        Assert.True(State.IsReservedAutoSave());
        Map.ChangeState(GameForm.STATE_BUILD);
        AssertSavedWithinAMinute("building");
        AssertSavedWithinAMinute("still building");
        // A save doesn't take the tool out of the player's hand.
        Assert.Equal(GameForm.STATE_BUILD, Map.state_);
        State.ResetAutoSaveReservation();
        Map.ChangeState(GameForm.STATE_MAIN);
        // The game saves as soon as a building tool is put away.
        Assert.True(State.IsReservedAutoSave());
        // Who stays in a menu is saved, too.
        State.Push(new MainMenu());
        AssertSavedWithinAMinute("reading");
        State.Push(Showcase.Create(realm_, SubForm.TYPE_RESIDENT_GROW));
        AssertSavedWithinAMinute("training");
        Assert.True(run_.Errors == "", run_.Errors);
    }

    /// <summary>What is paid for, and not yet given, would be lost with it.</summary>
    [Fact]
    public void No_save_catches_what_is_being_given()
    {
        State.Push(SubForm.CreateGetEvent(GetEventType.Coin, 0, 5, 0));
        State.save.strs![AppData.SAVES_NAME] = "gift";
        run_.Step(2 * Minute);
        Assert.NotEqual("gift", ReadName());
    }

    /// <summary>The first present asks for a save, and the map makes it while the next one comes.</summary>
    [Fact]
    public void No_save_catches_presents_that_follow_one_another()
    {
        MapChipData plan = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BUILDING });
        // A plan that nobody has found yet is shown as a present, like a curio.
        plan.OnCreate();
        State.ExecuteScript(
        [
            [(int)Script.Type.Building, plan.id, 1, 1], [(int)Script.Type.Delay, 1], [(int)Script.Type.Talk, 0],
            [(int)Script.Type.Delay, 1], [(int)Script.Type.Valuable, 0, 1, 3],
        ]);
        var first = Assert.IsType<GetEvent>(FormManager.GetInstance().GetTopForm());
        for (int i = 0; i < 500 && (FormManager.GetInstance().GetTopForm() is not GetEvent next || next == first); i++)
        {
            State.save.strs![AppData.SAVES_NAME] = "update " + i;
            if (i % 10 == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            run_.Step();
        }
        // Once the player has closed the first present, the second one is shown.
        Assert.NotSame(first, Assert.IsType<GetEvent>(FormManager.GetInstance().GetTopForm()));
        State.CheckSave(waits: true);
        // The game doesn't save by itself while a present is shown.
        Assert.NotEqual(State.save.strs![AppData.SAVES_NAME], ReadName());
    }

    [Fact]
    public void A_gift_isnt_lost_when_the_game_is_closed_over_it()
    {
        int coins = State.GetCoin(), item = Data.itemData.First(row => row is { IsRequiredSelectTownWhenGet: true })!.id,
            items = State.GetItemStock(realm_.Town, Data.itemData[item]);
        State.Push(SubForm.CreateGetEvent(GetEventType.Coin, 0, 5, 0));
        run_.Step(3);
        State.Push(SubForm.CreateGetEvent(GetEventType.Item, item, 2, 0));
        Assert.Null(State.SaveBeforeEnd());
        Assert.Equal((coins + 5, items + 2), (State.GetCoin(), State.GetItemStock(realm_.Town, Data.itemData[item])));
        // The list of payments says how the glints have come.
        Assert.Equal("Received", system.coin.MyCoin.Describe(system.coin.MyCoin.GetInstance().GetLog()[^1]));
        // Who goes on playing doesn't get the gift twice.
        run_.Step(3);
        Assert.True(State.IsTopFormGame());
    }

    [Fact]
    public void A_survey_is_done_when_the_game_is_closed_over_its_report()
    {
        SurveySystem surveys = realm_.World.GetSystem<SurveySystem>();
        Subset finds = realm_.World.GetSubSet(ComponentType.Gatherable);
        SurveyData place = Data.surveyData.First(row => row != null);
        (place.minSuccessRate, place.maxSuccessRate) = (100, 100);
        Entity surveyor = realm_.People[3];
        surveys.StartSurvey([place], surveyor, new Location(realm_.Hall.cell.xi + 4, realm_.Hall.cell.yi));
        State.PopAllSubForms();
        int lying = finds.entities.Count();
        surveys.CompleteSurvey(surveys.runningSurveys[0]);
        run_.Step(3);
        // Until its report is read a survey isn't over.
        Assert.Equal((true, lying), (surveyor.human.Check(HumanComponent.FLAG_SURVEY), finds.entities.Count()));
        // When the game is closed over the report of a survey, it's saved with the surveyor free and the find lying on the map.
        Assert.Null(State.SaveBeforeEnd());
        Assert.Equal((false, lying + 1), (surveyor.human.Check(HumanComponent.FLAG_SURVEY), finds.entities.Count()));
    }

    /// <summary>In a quiet menu nothing waits to be done: it can be left, and the game is as it was saved.</summary>
    [Fact]
    public void Quiet_menus_are_left_as_they_were_saved()
    {
        // The map below lets nobody live meanwhile.
        var pause = new Pause();
        State.Push(pause);
        run_.Step(3);
        foreach (int type in MenuAttribute.QuietTypes)
        {
            if (Showcase.Create(realm_, type) is not { } menu) continue;
            FormManager.GetInstance().Push(pause, menu);
            run_.Step(5);
            byte[] open = Save();
            State.PopAllSubForms();
            run_.Step(2);
            Assert.True(open.AsSpan().SequenceEqual(Save()), $"Menu {type} has done something when it went.");
        }
        Assert.True(run_.Errors == "", run_.Errors);
    }

    private sealed class Pause() : MyFormBase(AppData.FORMID_DEBUG);

    /// <summary>A tool that is out leaves no trace in the save.</summary>
    [Theory]
    [InlineData(GameForm.STATE_BUILD)]
    [InlineData(GameForm.STATE_DESTRUCT)]
    [InlineData(GameForm.STATE_REPLACE)]
    [InlineData(GameForm.STATE_LAND_PLACE)]
    [InlineData(GameForm.STATE_DISPATCH)]
    public void A_tool_in_hand_isnt_saved(int state)
    {
        // A tool also puts the notices at the lower edge away, so it's taken before both saves.
        Map.ChangeState(state);
        byte[] busy = Save();
        Map.ChangeState(GameForm.STATE_MAIN);
        // A tool that's out leaves no trace in the save.
        Assert.True(busy.AsSpan().SequenceEqual(Save()));
    }
}
