/*
 * Drives the game's windows through key presses and steps of the running game, then checks what is
 * drawn, which form is on top and what the game state holds. Each test makes its own Realm and
 * disposes of it at the end, while Realm.State and Realm.Top are reached statically. Tests that
 * show several scenes in a row therefore call PopAllSubForms between them, or a form left over
 * would be on top or still be drawn. Steps between a press and a check matter too, because texts,
 * pictures and closing windows can need several of them.
 */
namespace tests.menus;

/// <summary>What the player is told, and what comes of reading it.</summary>
public class SceneTests
{
    [Fact]
    public void A_present_says_whether_it_is_new_and_news_can_be_read_one_by_one()
    {
        using var realm = new Realm(0);
        // The plan has to be one not found yet, because the Find below must change what the
        // present says.
        MapChipData plan = Data.mapChipData.First(chip => chip is { isFound: false, type: MapChipData.TYPE_BUILDING });
        var present = (GetEvent)SubForm.CreateGetEvent(GetEventType.Chip, plan.id, 1, 1);
        Assert.Equal((false, true), (present.IsSmall, present.Line.EndsWith("can be built now.")));
        // The same present is asked before and after this call: IsSmall and Line follow the plan's
        // state at the time of reading, not at the time the present was made.
        plan.Find(isNew: true);
        Assert.Equal((true, true), (present.IsSmall, present.Line.StartsWith("One more")));
        // A present says how many of a thing it brings.
        Assert.EndsWith(" x 3!", ((GetEvent)SubForm.CreateGetEvent(GetEventType.Chip, plan.id, 3, 1)).Line);

        // The glints stand last in the array's order of pushing but one, so the building present
        // is pushed on top of them, and the page of news is then opened over both.
        SubForm[] presents = [SubForm.CreateGetEvent(GetEventType.Coin, 0, 5, 2), present];
        foreach (SubForm piece in presents) Realm.State.Push(piece);
        realm.Open(SubForm.CreateNews(presents));
        int glints = Realm.State.GetCoin();
        realm.Press(Canvas.KEY_USER1);
        // A button opens the news one by one, and a present is given only once it's read.
        Assert.IsType<GetEvent>(Realm.Top);
        // The window of a present is already open here, yet the 5 glints from the list haven't
        // been added.
        Assert.Equal(glints, Realm.State.GetCoin());

        // On the page of news each present has its own picture.
        MapChipData[] plans = [.. Data.mapChipData.Where(chip => chip is { type: MapChipData.TYPE_BUILDING }).DistinctBy(chip => chip.iconU).Take(3)];
        // The three plans differ in iconU, so three different signs from the sheet of map icons
        // must be drawn. Fewer would mean that presents share a picture.
        realm.Open(SubForm.CreateNews([.. plans.Select(chip => SubForm.CreateGetEvent(GetEventType.Chip, chip.id, 1, 1))]));
        Assert.Equal(3, realm.ReadSigns(Realm.State.resCom.GetImage(ResCom.Images.IconsMapchip)!.GetName()!).Distinct().Count());

        // In passing it's told whom a present is from.
        Realm.State.PopAllSubForms();
        realm.Run.Step(3);
        var gift = (GetEvent)SubForm.CreateGetEvent(GetEventType.Coin, 0, 7, 2);
        gift.Source = "Ned";
        // This present is put into the queue of the game form instead of being opened, so it is
        // told without a window of its own.
        Realm.State.frmGame.delayForms_.AddElement(gift);
        realm.Run.Step(3);
        Assert.True(Realm.Tells(gift.Line + " (Ned)"));
    }

    [Fact]
    public void A_present_shows_what_it_is()
    {
        using var realm = new Realm(0);
        ItemData item = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, iconV: > 0 });
        EquipData gear = Data.equipData.First(row => row is { iconSheet: not null, iconU: > 0 } && !row.Check(EquipData.FLAG_EMPTY));
        SkillData skill = Data.skillData.First(row => row is { iconU: > 0 });
        MapChipData plot = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND });
        (GetEventType Kind, int Id, Func<bool> IsShown)[] presents =
        [
            (GetEventType.Item, item.id, () => realm.ShowsIcon(ResCom.Images.IconsItem, item.iconU, item.iconV)),
            (GetEventType.Equip, gear.id, () => realm.ShowsIcon(gear.iconSheet!.Value, gear.iconU, gear.iconV)),
            (GetEventType.Skill, skill.id, () => realm.ShowsIcon(ResCom.Images.IconsSkill, skill.iconU, skill.iconV)),
            (GetEventType.Coin, 0, () => realm.CountSigns(ResCom.CoinSmall, -1) > 0),
            (GetEventType.Point, Param.Wood, () => realm.CountSigns(ResCom.MaterialIcons, Param.Wood) > 0),
            (GetEventType.Chip, plot.id, () => realm.CountSigns(plot.seb, plot.frame) > 0),
        ];
        // The windows keep the order of the presents, which lets the check below pair them by
        // index.
        SubForm[] windows = [.. presents.Select(present => SubForm.CreateGetEvent(present.Kind, present.Id, 3, 1))];
        // Each present has its own picture on the page of news and in its window.
        realm.Open(SubForm.CreateNews(windows));
        // The kinds whose picture is missing are joined into one text, so a failure names them; an
        // empty text means that none is missing.
        Assert.Equal("", string.Join(", ", presents.Where(present => !present.IsShown()).Select(present => present.Kind)));
        // The filter does the work itself: string.Join pulls the presents through it one at a
        // time, and each clears the forms before it opens its own window.
        Assert.Equal("", string.Join(", ", presents.Where((present, i) =>
        {
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
            // The picture must be gone first, or finding it afterwards would prove nothing about
            // this window.
            Assert.False(present.IsShown());
            realm.Open(windows[i]);
            realm.Run.Step(10);
            // The line may be drawn in several pieces, so one piece that is part of it is enough.
            // Pieces of up to 5 characters don't count, since they could match by chance.
            return !present.IsShown() || !realm.Read().Exists(text => text.Length > 5 && ((GetEvent)windows[i]).Line.Contains(text));
        }).Select(present => present.Kind)));
    }

    [Fact]
    public void A_used_thing_says_what_all_of_it_has_done()
    {
        using var realm = new Realm(0);
        ItemData item = Data.itemData.First(row => row is { explain2: { } more } && more.Contains("<0>%") && row.GetRandomBonusValue() > 1);
        (int least, int most) = (item.bonusMinValue, item.bonusMaxValue);
        // The script names the item and how many of it are used, here three.
        realm.Open(SubForm.MakeEvent(EventMessageData.ID_USE_ITEM, scr: [item.id, 3], entity: realm.People));
        for (int i = 0; i < 5 && Realm.Top?.page_ == 0; i++)
        {
            realm.Run.Step(GameRun.Look);
            realm.Press(Canvas.KEY_SELECT);
        }
        realm.Run.Step(GameRun.Look);
        // Three uses add up to something from 3 * least to 3 * most: with 2 and 4, the range
        // starts at 6 and has 7 numbers, 6 to 12. The space before the number keeps 6% from being
        // found in 16%.
        Assert.Contains(realm.Read(), text => Enumerable.Range(3 * least, 3 * (most - least) + 1).Any(sum => text.Contains($" {sum}%")));
    }

    [Fact]
    public void A_new_button_is_shown_and_stays()
    {
        using var realm = new Realm(0);
        // The button must have a place in the menu and still be closed, or the scene would have
        // nothing new to show.
        int button = Enumerable.Range(0, 20).First(menu => MenuSystem.IndexOf(menu) >= 0 && !Realm.State.IsMenuOpen(menu));
        Assert.False(IsShown());
        realm.Open(SubForm.CreateOpenProduction(SubForm.PRODUCTION_MODE_MENU, button));
        Assert.True(realm.Run.Await(IsShown, 60, seconds: 0), "The new button isn't shown.");
        Assert.True(realm.Run.Await(() => Realm.Top == null, 100), "The scene of a new button never ends.");
        Assert.True(Realm.State.IsMenuOpen(button));

        bool IsShown() => realm.CountSigns(ResGame2.MainMenuButtons, button, Realm.State.resGame2) > 0;
    }

    [Fact]
    public void Whoever_talks_is_read_to_the_last_page()
    {
        using var realm = new Realm(0);
        // The first press shows a long page whole, and only the next one leads on.
        SubForm talk = realm.Open(SubForm.MakeTalkForm(0, string.Join(' ', Enumerable.Repeat("Bread", 60)) + "\tJam.", "", 0));
        realm.Run.Step(35);
        // After the first press the page is still 0, as the press only completes the text; the
        // second press leads to page 1.
        foreach (int page in new[] { 0, 1 })
        {
            realm.Press(Canvas.KEY_SELECT);
            Assert.Equal(page, talk.page_);
        }
        Realm.State.PopAllSubForms();

        realm.Open(SubForm.MakeTalkForm(0, "First.\tSecond.\tThird.", "", 0));
        List<string> read = [];
        // Each round reads the page before pressing, so the last page is caught before its press
        // closes the talk. The limit of 9 keeps a talk that doesn't end from hanging the test.
        for (int i = 0; i < 9 && Realm.Top is Talk; i++)
        {
            realm.Run.Step(GameRun.Look);
            read.AddRange(realm.Read());
            realm.Press(Canvas.KEY_SELECT);
        }
        Assert.Contains("Third.", read);
        Assert.Null(Realm.Top);

        // Whoever clicks on in haste sees the words at least.
        realm.Open(SubForm.MakeTalkForm(0, "Bread.", "", 0));
        // Three presses in quick succession leave even this single short page open; after 30 more
        // steps one press closes it.
        for (int i = 0; i < 3; i++) realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<Talk>(Realm.Top);
        realm.Run.Step(30);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Null(Realm.Top);

        // Those whom everybody knows are named.
        CharaData writer = Data.charaData.First(row => row is { type: CharaData.TYPE_SPECIAL });
        realm.Open(SubForm.MakeTalkForm(writer.id, "Jam.", "", writer.type));
        Assert.Contains(Language.LT(writer.name), realm.Read());
    }

    [Fact]
    public void A_wait_is_told_to_the_second_and_never_ended_for_nothing()
    {
        using var realm = new Realm(0);
        Assert.Equal("1 d 1 h 2 min 3 s", Lib.SecondsToString((int)new TimeSpan(1, 1, 2, 3).TotalSeconds));
        // To end a wait costs glints for each full step of it, here two for five minutes, and never nothing.
        int[] rate = [5, 2];
        // 30 seconds are less than one step of five minutes and still cost 2. 16 minutes hold
        // three full steps, so they cost 3 * 2 = 6, and the minute left over is free.
        Assert.Equal((2, 6), (Lib.CalcTimeShorteningCost(30, rate), Lib.CalcTimeShorteningCost(16 * 60, rate)));
    }

    [Fact]
    public void What_was_changed_in_a_window_is_saved()
    {
        using var realm = new Realm(0);
        realm.Open(SubForm.CreateNewTownhall(realm.Town));
        // Opening the window may not count: the reservation is cleared here, so the one found at
        // the end was made afterwards.
        Realm.State.ResetAutoSaveReservation();
        Canvas.GetInstance().KeyClick(Canvas.KEY_USER1);
        // The loop stops at the first step that leaves no window, so the reservation is looked at
        // right then.
        for (int i = 0; i < 5 && Realm.Top != null; i++) realm.Run.Step();
        Assert.Equal((null, true), (Realm.Top, Realm.State.IsReservedAutoSave()));
    }

    [Fact]
    public void Who_does_not_want_to_leave_the_game_stays()
    {
        using var realm = new Realm(0);
        realm.Open(new Exit());
        // The answer is left as the question offers it, so a bare press of the select key means
        // staying.
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(Realm.State.IsTopFormGame());
    }

    [Fact]
    public void Who_leaves_the_game_is_asked_first_and_finds_it_saved()
    {
        using Realm realm = new Realm(0).Calm();
        realm.Run.Expects<IOException>();
        // This name serves as a mark by which the stored save is recognised at the end.
        Realm.State.save.strs![AppData.SAVES_NAME] = "Wible";
        // The hook is static and makes saving fail until the finally block clears it; left in
        // place, it would also spoil the second leaving below and other tests.
        lumet.tarn.io.SafeFile.Disk = _ => throw new IOException("No space");
        try
        {
            Leave();
            // While the game can't be saved, it doesn't end without another question.
            Assert.Contains("No space", Assert.IsType<MessageDialog>(Realm.Top).text_);
            realm.Refuse();
            Assert.True(GameRun.IsOnMap);
        }
        finally
        {
            lumet.tarn.io.SafeFile.Disk = null;
        }
        realm.Live(3);
        Leave();
        // Whoever says yes leaves the game.
        Assert.Equal(0, FormManager.GetInstance().GetFormsNum());
        // The record is loaded into a new save, so the name must come from what was stored and not
        // from the running game's memory.
        var save = AppData.CreateSave();
        save.Load(lumet.tarn.io.RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
        // Leaving the game saves it.
        Assert.Equal("Wible", save.strs![AppData.SAVES_NAME]);

        void Leave()
        {
            realm.Open(new Exit());
            // Leaving the game asks first.
            MessageDialog question = Assert.IsType<MessageDialog>(Realm.Top);
            Assert.Equal(0, question.select_);
            question.select_ = SubForm.Yes;
            realm.Press(Canvas.KEY_SELECT);
        }
    }

    [Fact]
    public void Time_stands_still_while_a_menu_is_open()
    {
        using Realm realm = new Realm(0).Calm();
        // This is the game's own array and no copy, so later reads see the time as it has moved
        // on.
        int[] save = Realm.State.save.ints!;
        realm.Open(new RealmInfo());
        int time = save[AppData.SAVEI_TIME];
        realm.Run.Step(30);
        Assert.Equal(time, save[AppData.SAVEI_TIME]);
        realm.Live(5);
        // On the map time runs on.
        Assert.NotEqual(time, save[AppData.SAVEI_TIME]);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        // Time has run on since the first reading, so it's taken anew after the tool is in hand.
        time = save[AppData.SAVEI_TIME];
        realm.Run.Step(30);
        // With a tool in hand time stands still, too.
        Assert.Equal(time, save[AppData.SAVEI_TIME]);
    }

    [Fact]
    public void The_cross_in_the_corner_of_a_window_closes_it()
    {
        using var realm = new Realm(0);
        realm.Open(new RealmInfo());
        // The touch value holds the number of the key's bit, not the key's mask: Log2 turns a mask
        // of 8, for example, into 3.
        int cross = GameView.VALUE_KEY | System.Numerics.BitOperations.Log2((uint)Canvas.KEY_SOFT2);
        Assert.True(Hands.Make("mouse", realm.Run).Choose(TouchComponent.GetKey(GameView.ID_KEYCLICK, cross)), "The window has no cross.");
        realm.Run.Step(5);
        Assert.Null(Realm.Top);
    }

    [Fact]
    public void The_way_back_also_leads_out_of_a_window_that_only_has_a_button_of_its_own()
    {
        using var realm = new Realm(0);
        realm.Open(SubForm.CreateNewTownhall(realm.Town));
        // The test before this one closes the same window with KEY_USER1; here Escape has to do it
        // as well.
        new KeyHands(realm.Run).Press(KeyCode.Escape);
        Assert.Null(Realm.Top);
    }
}
