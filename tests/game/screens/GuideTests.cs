using model.resident;
using static tests.residents.Life;

namespace tests.screens;

public class GuideTests
{
    [Fact]
    public void The_guides_words_never_lie_on_a_sign_that_is_to_be_touched()
    {
        using var realm = new Realm(1);
        Entity hall = realm.Town.town.townhall;
        MapChipData plot = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND });
        Realm.World.GetSystem<LandPlaceSystem>().Place(plot, hall.mapChipRect.xi - 2, hall.mapChipRect.yi + 7, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);

        // Wherever the player looks, the guide's words are in view.
        int seen = 0;
        for (int x = -120; x <= 120; x += 40)
            for (int y = -160; y <= 160; y += 40)
            {
                Assert.True(realm.Run.Await(() =>
                {
                    // Scenes of a young town come in between.
                    Realm.State.PopAllSubForms();
                    Realm.State.frmGame.SetCursor((int)(hall.position.x - hall.position.z) + x, (int)(hall.position.x + hall.position.z) / 2 + y);
                    return FindButtons(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON).Length > 0;
                }), realm.Run.Errors);
                realm.Run.Step(3);
                foreach (TouchComponent words in FindButtons(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON))
                    foreach (TouchComponent sign in FindButtons(GameView.VALUE_LAND_GIVE))
                    {
                        seen++;
                        // The guide's words lie on no sign.
                        Assert.False(LumetMath.CheckHitRect(words.x, words.y, words.width, words.height, sign.x, sign.y, sign.width, sign.height),
                            $"{words.x},{words.y} {words.width}x{words.height} on {sign.x},{sign.y}");
                    }
            }
        Assert.True(seen > 10);
        Assert.True(realm.Run.Errors == "", realm.Run.Errors);
    }

    [Fact]
    public void A_touch_on_the_guides_advice_leads_to_the_sign_that_it_speaks_of()
    {
        using var realm = new Realm(1);
        // All that's left to advise is to call somebody, at the hall.
        Realm.EndGuide();
        realm.Live(200);
        AssertWordsLeadTo(realm, realm.Town.town.townhall.cell);
    }

    [Fact]
    public void A_touch_on_the_guides_words_about_caves_leads_to_one()
    {
        using var realm = new Realm(1);
        CellComponent cave = combat.ConquestTests.PlaceCave(realm).dungeon!.cell;
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        guide.StartTutorial(Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.DungeonSortieCount, ..], ..]));
        realm.Live(200);
        AssertWordsLeadTo(realm, cave);
    }

    [Fact]
    public void A_touch_on_the_guides_words_about_an_idle_thinker_leads_to_the_shed()
    {
        using var realm = new Realm(1);
        Entity thinker = realm.People[0];
        Teach(thinker, SkillData.TYPE_RESEARCH);
        CellComponent shed = realm.Build(MapChipData.CATEGORY_LAB).cell;
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        guide.StartTutorial(Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.ResearchCount, ..], ..]));
        realm.Live(200);
        AssertWordsLeadTo(realm, shed);
    }

    /// <summary>A message in the middle of the screen is read as well as what she says there.</summary>
    [Fact]
    public void Messages_keep_off_the_guides_words()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Assert.True(realm.Live(() => guide.WordsPlace is { Width: > 0 }));
        (int left, int top, int width, int height) = guide.WordsPlace!.Value;
        for (int y = top - 30; y < top + height + 50; y++)
        {
            int start = game.ui.Toast.KeepOffWords(y, left + width - 5, 100), end = start - (int)game.ui.Toast.LifeMs / 100;
            Assert.True(start + 7 <= top || end - 7 >= top + height, $"From {y} it rises from {start} to {end}, over {top} to {top + height}.");
        }
        // Beside the guide's words a message stays where it is.
        Assert.Equal(top + height / 2, game.ui.Toast.KeepOffWords(top + height / 2, left + width + 5, 100));
    }

    [Fact]
    public void The_guide_makes_room_for_what_is_built()
    {
        using var realm = new Realm(0);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Assert.True(realm.Live(() => guide.WordsPlace != null));
        realm.Live(20);
        (int x, int y) = GetStand();
        CellComponent hall = realm.Town.town.townhall.cell;
        // The guide stands beside the hall of the first town.
        Assert.InRange(CellUtil.MeasureManhattanDistance(hall.xi, hall.yi, x, y), 1, 10);
        MapChipData plot = GuideSteps.FindPlot()!;
        Realm.World.GetSystem<LandPlaceSystem>().Place(plot, x - plot.sizeWidth + 1, y, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        Assert.NotNull(Realm.World.GetSystem<LandSystem>().SearchLand(x, y));
        realm.Live(20);
        (x, y) = GetStand();
        // The guide doesn't stand in a plot.
        Assert.Null(Realm.World.GetSystem<LandSystem>().SearchLand(x, y));
        MapChipData chip = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, category: MapChipData.CATEGORY_JOB });
        Assert.True(ChipPlaceSystem.PlaceChip(Realm.World, x, y, 0, chip, [new(x, y)], skipConstruction: true, force: true));
        realm.Live(20);
        Assert.NotEqual((x, y), GetStand());

        (int X, int Y) GetStand()
        {
            Vector2D<int> cell = Coordinate.IsometricToCellLocation(guide.Foot.X, guide.Foot.Y, Realm.World.map.stepX, Realm.World.map.stepZ);
            return (cell.x, cell.y);
        }
    }

    /// <summary>In an upright window her words are as wide as the view.</summary>
    [Fact]
    public void The_card_of_a_first_victory_keeps_off_the_guides_words()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        DefeatBonusSystem card = Realm.World.GetSystem<DefeatBonusSystem>();
        // Where much is being built there's no other place for the guide's words.
        MapChipData chip = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, category: MapChipData.CATEGORY_JOB });
        CellComponent hall = realm.Town.town.townhall.cell;
        foreach (Vector2D<int> cell in CellUtil.GetRange(hall.xi - 14, hall.yi - 14, 28, 28, Direction.DOWN))
            if (cell.x % 2 + cell.y % 2 == 0
                && MapSystem.GetMapChip(Realm.World, cell.x, cell.y, building: true)?.mapChip.data.type is MapChipData.TYPE_TERRAIN)
                ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, chip, [cell], skipConstruction: false);
        Assert.True(realm.Live(() => guide.WordsPlace is { Width: > 100 }));
        int seen = 0;
        foreach ((int x, int y) in ((int, int)[])[(-80, 90), (-40, 60), (-40, 90)])
        {
            Realm.State.frmGame.SetCursor(guide.Foot.X - x, guide.Foot.Y - y);
            realm.Live(20);
            card.AddPopup(monsterId: 0, "");
            for (int i = 0; i < 110; i++)
            {
                realm.Live(1);
                if (guide.WordsPlace is not var (left, top, width, height) || !card.NeedsDraw()) continue;
                seen++;
                // The card lies on none of the guide's words.
                Assert.False(LumetMath.CheckHitRect(left, top, width, height, 0, card.CardTop, 68, 92), $"{x}, {y}: {top} to {top + height}, {card.CardTop}");
            }
        }
        Assert.True(seen > 100);
    }

    [Fact]
    public void The_guide_counts_on_without_beginning_her_words_anew()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        guide.StartTutorial(Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.CloudRemovedNum, > 1, ..], ..]));
        ref int cleared = ref Realm.State.save.ints![AppData.SAVEI_CLOUD_REMOVED_NUM];
        cleared = 0;
        Assert.True(realm.Live(() => guide.SaidWords.Contains("(0 of")), guide.SaidWords);
        cleared = 1;
        realm.Live(1);
        // The guide says how much of the fog has been cleared so far.
        Assert.Contains("(1 of", guide.SaidWords);
        // Once enough of the fog is cleared, the guide's step is done.
        cleared = 1000;
        realm.Live(3);
        Assert.False(guide.isTutorialRunning);
    }

    /// <summary>The letter about the first town brings the sign over the hall.</summary>
    [Fact]
    public void The_guide_lets_somebody_be_called_once_the_sign_is_there()
    {
        using var realm = new Realm(0);
        TutorialData call = Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.ResidentsNum, ..]]);
        EventData letter = Data.eventData.First(row => row?.execScript?.Any(line => line is [(int)Script.Type.EnableResident]) == true);
        Assert.False(letter.isExecuted);
        Assert.False(Realm.State.CheckTerm(call.startTermScript, allowNoTerm: true));
        letter.AddExeCount(1);
        Assert.True(Realm.State.CheckTerm(call.startTermScript, allowNoTerm: true));
    }

    [Fact]
    public void The_guide_comes_back_to_her_words_without_beginning_anew()
    {
        using var realm = new Realm(0);
        var balloon = new GuideBalloon(Realm.World);
        for (int i = 0; i < 1000000 && balloon.SaidWords == ""; i++) balloon.Say("Call somebody.");
        balloon.Say("Somebody fell.");
        // New words begin letter by letter.
        Assert.Equal("", balloon.SaidWords);
        balloon.Say("Call somebody.");
        // When the guide comes back to words that she has said already, they are shown whole at once.
        Assert.Equal("Call somebody.", balloon.SaidWords);
    }

    /// <summary>A touch on her is one on her words, from near and far. Closed, her task is over, until the next touch on her.</summary>
    [Theory]
    [InlineData(100)]
    [InlineData(50)]
    public void A_touch_on_the_guide_brings_a_closed_task_back(int zoom)
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        GameForm map = Realm.State.frmGame;
        TutorialData task = Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.LandsNum, ..], ..]);
        foreach (TutorialData step in Data.tutorialData)
            if (step.id < task.id) guide.CompleteTutorial(step);
        map.SetScale(zoom);
        AwaitNextStep(realm);
        Await(task.firstExplain);
        TouchGuide();
        // After a touch on the guide her words are short.
        Await(task.everyExplain);
        // Who has forgotten how it goes asks her again.
        TouchGuide();
        Await(task.firstExplain);
        for (int i = 0; i < 2; i++)
        {
            // A task that the player has closed is over until the next touch on the guide.
            TouchComponent close = FindButtons(GameView.VALUE_TUTORIAL_COMPLETE_BUTTON)[0];
            Click(close.x + close.width / 2, close.y + close.height / 2);
            Await("...");
            Assert.True(task.isEnd);
            Assert.False(guide.isTutorialRunning);
            TouchGuide();
            Await(task.firstExplain);
        }
        // Where the guide is out of sight, she looks over her words: a touch on her head there counts, too.
        map.SetCursor(0, 0);
        realm.Run.Step(10);
        TouchComponent words = FindButtons(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON)[0];
        Click(words.x + 20, words.y - 12);
        Await(task.everyExplain);
        Assert.True(realm.Run.Errors == "", realm.Run.Errors);

        void Await(string words) => Assert.True(realm.Live(() => guide.SaidWords == Language.LT(words)), $"{words}: {guide.SaidWords}");

        void TouchGuide()
        {
            // Nobody stands before her.
            foreach (Entity e in Realm.World.GetSubSet(ComponentType.Human)) e.position.x = e.position.z = 0;
            map.SetCursor(guide.Foot.X, guide.Foot.Y);
            realm.Run.Step(10);
            Click((guide.Foot.X - map.camX_) * zoom / 100, (guide.Foot.Y - 12 - map.camY_) * zoom / 100);
        }

        void Click(int x, int y)
        {
            float scale = GameView.GetInstance().GetScaleRatio() / 100;
            // A notice that appears meanwhile would push her words away.
            realm.Run.Click((GameForm.VIEW_X + x) * scale, (GameForm.VIEW_Y + y) * scale, look: 0);
            realm.Run.Step(3);
        }
    }

    /// <summary>Waits only a moment for the guide's next step: if she didn't come, a wait for her words would take a minute.</summary>
    private static void AwaitNextStep(Realm realm) => Assert.True(
        realm.Live(() => Realm.World.GetSystem<TutorialSystem>().isTutorialRunning, 200), "Once a step of the guide is done, she comes with the next one.");

    [Fact]
    public void Once_a_step_of_the_guide_is_done_she_comes_with_the_next_one()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        (TutorialData fog, TutorialData plot) = (Find(Script.Type.CloudRemovedNum), Find(Script.Type.LandsNum));
        foreach (TutorialData step in Data.tutorialData)
            if (step != fog && step != plot) guide.CompleteTutorial(step);
        guide.StartTutorial(fog);
        Realm.State.save.ints![AppData.SAVEI_CLOUD_REMOVED_NUM] = 1000;
        // A step ends by itself as soon as the player has done what the guide asks for.
        Assert.True(realm.Live(() => fog.isEnd, 300), "A step of the guide ends when the player has done it.");
        AwaitNextStep(realm);
        // After a step the guide speaks of the next one.
        Assert.True(realm.Live(() => guide.SaidWords == Language.LT(plot.firstExplain)), guide.SaidWords);
    }

    private static TutorialData Find(Script.Type aim) =>
        Data.tutorialData.First(step => step.endTermScript is [[var type, ..], ..] && type == (int)aim);

    [Fact]
    public void After_a_closed_task_the_next_one_begins()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        TutorialData plot = Find(Script.Type.LandsNum), cave = Find(Script.Type.DungeonSortieCount);
        foreach (TutorialData step in Data.tutorialData)
            if (step != plot && step != cave) guide.CompleteTutorial(step);
        combat.ConquestTests.PlaceCave(realm);
        realm.Live(20);
        Press(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON | plot.id);
        Press(GameView.VALUE_TUTORIAL_COMPLETE_BUTTON | plot.id);
        AwaitNextStep(realm);
        Assert.True(realm.Live(() => guide.SaidWords == Language.LT(cave.firstExplain)), guide.SaidWords);

        void Press(int value)
        {
            realm.Live(20);
            Realm.Touch(value);
        }
    }

    /// <summary>Her words cover a piece of the town for half a minute. A touch brings them back.</summary>
    [Fact]
    public void Advice_makes_room_for_the_town_once_it_is_read()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        Assert.True(realm.Live(() => guide.SaidWords.Contains("room for one more")), guide.SaidWords);
        // The guide's words can be read for a while, and then make room.
        realm.Live(300);
        Assert.NotEqual("...", guide.SaidWords);
        Assert.True(realm.Live(() => guide.SaidWords == "..."), guide.SaidWords);
        // Advice that comes again soon is known already, and only three dots. Other advice isn't.
        FillPeople(realm);
        Assert.True(realm.Live(() => guide.SaidWords.Length > 3), guide.SaidWords);
        string others = guide.SaidWords;
        AISystem.RemoveResident(realm.People[0], destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        Assert.True(realm.Live(() => guide.SaidWords != "" && guide.SaidWords != others));
        Assert.True(guide.SaidWords == "...", "Advice that the player has just read comes back at full length.");
        // A touch on the guide brings her words back at full length.
        Realm.Touch(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON | GuideTalk.AdviceId);
        Assert.True(realm.Live(() => guide.SaidWords.Contains("room for one more")), guide.SaidWords);
        // The player can also close the guide's words at once.
        Realm.Touch(GameView.VALUE_TUTORIAL_COMPLETE_BUTTON | GuideTalk.AdviceId);
        realm.Live(30);
        Assert.Equal("...", guide.SaidWords);

        // Whoever has just closed the guide's words gets the next ones as three dots, too.
        FillPeople(realm);
        realm.Live(150);
        Assert.True(guide.SaidWords == "...", "Whoever has just closed her words gets the next ones at full length.");
    }

    [Fact]
    public void A_hand_points_at_the_button_that_the_guide_speaks_of_and_she_is_silent_while_one_builds()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        TutorialData task = Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.LandsNum, ..], ..]);
        foreach (TutorialData step in Data.tutorialData)
            if (step.id < task.id) guide.CompleteTutorial(step);
        Realm.State.OpenMenu(Realm.World, MenuSystem.BuildNumber, reset: true);
        AwaitNextStep(realm);
        Assert.True(realm.Live(() => guide.SaidWords == Language.LT(task.firstExplain)), guide.SaidWords);
        Realm.Touch(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON | task.id);
        realm.Live(30);
        Assert.Contains(realm.ReadPictures(), name => name.StartsWith("tutorial-hand"));
        Assert.NotEmpty(FindButtons(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON));
        Realm.State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        realm.Live(3);
        Assert.Empty(FindButtons(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON));
    }

    private static void AssertWordsLeadTo(Realm realm, CellComponent place)
    {
        World world = Realm.World;
        Realm.State.frmGame.SetCursor(0, 0);
        realm.Run.Step(3);
        Assert.False(IsInView());
        TouchComponent words = FindButtons(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON)[0];
        float scale = GameView.GetInstance().GetScaleRatio() / 100;
        // A press on the guide's words shows the place that she means.
        realm.Run.Click((words.x + words.width / 2) * scale, (words.y + words.height / 2) * scale);
        Assert.True(realm.Run.Await(() => !CameraScrollSystem.duringCamera), realm.Run.Errors);
        Assert.True(IsInView());

        bool IsInView()
        {
            Pos pos = AppData.ToScreenPos(world, place.xi, place.yi, world.map.stepX, world.map.stepZ);
            var view = GameView.GetInstance();
            return pos.x > 0 && pos.x < view.GetGameWidth() && pos.y > 0 && pos.y < view.GetGameHeight();
        }
    }

    /// <summary>What she speaks of is one key away, and so are her words, which lead to what is out of sight.</summary>
    [Fact]
    public void Tab_leads_to_the_sign_that_the_guide_speaks_of()
    {
        using var realm = new Realm(1);
        // All that's left to advise is to call somebody, at the hall.
        Realm.EndGuide();
        realm.Live(200);
        PositionComponent hall = realm.Town.town.townhall.position;
        var keys = new KeyHands(realm.Run);
        Realm.State.frmGame.SetCursor((int)(hall.x - hall.z), (int)(hall.x + hall.z) / 2);
        GrownRealm.Settle(realm.Run, 40);
        // Tab leads to the sign over the hall, with which somebody is called.
        Assert.Equal(resource.ButtonIds.AddResident << 16, PressTab());

        // Where the sign is out of sight, Tab leads to the guide's words.
        keys.Press(KeyCode.Escape);
        Realm.State.frmGame.SetCursor(0, 0);
        GrownRealm.Settle(realm.Run, 40);
        Assert.Equal(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON, PressTab());

        // Tab leads to the guide's sign also from the button of a menu that one comes back from.
        Realm.State.OpenMenu(Realm.World, BuildMenu, reset: true);
        GrownRealm.Settle(realm.Run, 40);
        keys.Press(KeyCode.Alpha5);
        Assert.True(realm.Run.Await(() => FormManager.GetInstance().GetTopForm() is Build, 20));
        GrownRealm.Settle(realm.Run, 40);
        Assert.Equal(GameView.VALUE_MENU_BUTTON | BuildMenu, (int)GameView.GetInstance().FocusKey);
        Assert.Equal(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON, PressTab());

        int PressTab()
        {
            keys.Press(KeyCode.Tab);
            return (int)GameView.GetInstance().FocusKey & ~0xFFFF;
        }
    }

    /// <summary>Wherever one was: the sign over the hall that one has pressed for the step before may be there still.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tab_leads_to_the_menu_at_which_the_guide_points(bool isSignLeft)
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        TutorialData task = Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.LandsNum, ..], ..]);
        PositionComponent hall = realm.Town.town.townhall.position;
        var keys = new KeyHands(realm.Run);
        Realm.EndGuide();
        realm.Live(200);
        Realm.State.OpenMenu(Realm.World, BuildMenu, reset: true);
        Realm.State.frmGame.SetCursor((int)(hall.x - hall.z), (int)(hall.x + hall.z) / 2);
        GrownRealm.Settle(realm.Run, 40);
        keys.Press(KeyCode.Tab);
        Assert.Equal(resource.ButtonIds.AddResident << 16, (int)GameView.GetInstance().FocusKey & ~0xFFFF);
        keys.Press(KeyCode.Return);
        Assert.True(realm.Run.Await(() => Realm.Top is SubForm, 40));
        if (!isSignLeft) FillPeople(realm);
        keys.Press(KeyCode.Escape);
        guide.StartTutorial(task);
        GrownRealm.Settle(realm.Run, 60);
        Assert.Equal(isSignLeft, FindButtons(resource.ButtonIds.AddResident << 16).Length > 0);
        keys.Press(KeyCode.Tab);
        Assert.Equal(GameView.VALUE_MENU_BUTTON | BuildMenu, (int)GameView.GetInstance().FocusKey);
    }

    /// <summary>The button that was pressed last can wait.</summary>
    [Fact]
    public void Tab_leads_to_the_plot_that_has_just_been_staked_out()
    {
        using var realm = new Realm(1);
        Realm.EndGuide();
        Realm.State.OpenMenu(Realm.World, BuildMenu, reset: true);
        realm.Live(200);
        var keys = new KeyHands(realm.Run);
        keys.Press(KeyCode.Alpha5);
        Assert.True(realm.Run.Await(() => Realm.Top is Build, 40));
        keys.Press(KeyCode.Escape);
        keys.Press(KeyCode.Escape);
        MapChipData plot = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND });
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        (int xi, int yi) = (hall.xi - 2, hall.yi + 7);
        Realm.World.GetSystem<LandPlaceSystem>().Place(plot, xi, yi, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        MapCursor.ShowInMiddle(Realm.World, new Plot(xi, yi, plot.sizeWidth, plot.sizeHeight));
        GrownRealm.Settle(realm.Run, 60);
        keys.Press(KeyCode.Tab);
        Assert.Equal(GameView.VALUE_LAND_GIVE, (int)GameView.GetInstance().FocusKey & ~0xFFFF);
    }

    /// <summary>They have no button of their own there.</summary>
    [Fact]
    public void On_a_gamepad_the_right_stick_leads_to_the_draws_that_the_guide_speaks_of()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        Realm.State.SetStartFlag((int)AppData.StartFlag.GachaStart, on: true);
        var pad = new PadHands(realm.Run);
        pad.Press(PadHands.Down);
        TutorialData step = Data.tutorialData.First(row => row.endTermScript is [[(int)Script.Type.Item, ..], ..]);
        Realm.State.AddItem(realm.Town, Data.itemData[step.endTermScript![0][1]], 1);
        guide.StartTutorial(step);
        Assert.True(realm.Live(() => guide.SaidWords.Contains("right stick")), guide.SaidWords);
        realm.Run.Host.PadAxes[2] = 1;
        realm.Run.Step(2);
        realm.Run.Host.PadAxes[2] = 0;
        Assert.Equal(TouchComponent.GetKey(GameView.ID_BUTTON, GachaSystem.ButtonValue), GameView.GetInstance().FocusKey);
    }

    [Fact]
    public void The_guide_shows_a_harbour_that_can_be_seen()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        AreaSystem areas = world.GetSystem<AreaSystem>();
        Entity[] harbours = [.. world.GetSystem<FacilitySystem>().GetFacilityList().Where(e => e.facility.data.id == Harbour)];
        Assert.True(harbours.Length > 1);
        Entity seen = harbours[^1];
        areas.CompleteArea(areas.GetArea(seen.cell.xi, seen.cell.yi)!.area.dataId, showEvent: false);
        realm.Run.Step(5);
        Realm.State.PopAllSubForms();
        Realm.State.ExecuteScript([[(int)Script.Type.CameraMoveFacility, Harbour, 0]]);
        Assert.True(realm.Run.Await(() => !CameraScrollSystem.duringCamera), realm.Run.Errors);
        Pos pos = AppData.ToScreenPos(world, seen.cell.xi, seen.cell.yi, world.map.stepX, world.map.stepZ);
        var view = GameView.GetInstance();
        Assert.InRange(pos.x, 0, view.GetGameWidth());
        Assert.InRange(pos.y, 0, view.GetGameHeight());
    }

    [Fact]
    public void Whoever_can_do_what_the_guide_asks_for_is_offered_first()
    {
        using var realm = new Realm(1);
        JobData thinker = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT }
            && Array.Exists(job.skills, id => id >= 0 && Data.skillData[id].type == SkillData.TYPE_RESEARCH));
        thinker.Find(true);
        thinker.AddStock(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        TutorialData study = Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.ResearchCount, ..], ..]);
        foreach (int menu in new[] { MenuSystem.BuildNumber, study.targetValue }) Realm.State.OpenMenu(Realm.World, menu, reset: false);
        guide.StartTutorial(study);
        // Without a shed nobody can study: the guide first points at the menu to build one, and not at the studies.
        Assert.Equal(MenuSystem.BuildNumber, guide.WantedMenu);
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB);
        Assert.Null(guide.WantedMenu);
        // While the guide asks for a study, newcomers who can study are first in the list.
        SubForm list = realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        Assert.Equal(thinker, ((NewResidentSelect)list).candidates_[0].human.job);

        // One thinker is enough.
        Entity human = Realm.World.CreateHuman(0, 0, 0, 1, thinker.id, 0, townEntity: realm.Town);
        TownSystem.AttachResident(Realm.World, realm.Town, human);
        Assert.Null(guide.wantedJob);
        // A thinker without a place in a shed can't study yet: the guide doesn't point at the studies.
        Assert.Null(guide.WantedMenu);
        // The guide says that a Thinker needs a shed to work in.
        Assert.Contains("needs a place", Ask(study));
        // Once the thinker has a shed, the guide points at the studies.
        human.ai.bl.Set(BKL.LAB_ENTITY_ID, shed.id);
        Assert.Equal(study.targetValue, guide.WantedMenu);
        Realm.StartStudy(human, shed);
        // While somebody studies, the guide says that the study is under way.
        Assert.Contains("under way", Ask(study));
        Assert.True(realm.Run.Errors == "", realm.Run.Errors);
    }

    [Fact]
    public void Whoever_clears_the_only_plot_is_asked_for_another()
    {
        using var realm = new Realm(1);
        World world = Realm.World;
        TutorialSystem guide = world.GetSystem<TutorialSystem>();
        MapChipData plot = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND });
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        world.GetSystem<LandPlaceSystem>().Place(plot, hall.xi - 2, hall.yi + 7, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        guide.StartTutorial(Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.HomeownerNum, ..], ..]));
        Assert.Null(guide.wantedChip);
        world.GetSystem<LandSystem>().DestroyLand(world.GetSystem<LandSystem>().SearchLand(hall.xi - 2, hall.yi + 7));
        Assert.Equal(plot, guide.wantedChip);
    }

    /// <summary>What she has to say to a step.</summary>
    private static string Ask(TutorialData step)
    {
        var talk = new GuideTalk(Realm.World);
        talk.Begin(step);
        talk.LookAround(isSaid: false);
        return talk.GetSpeech().Text;
    }

    [Fact]
    public void The_hammer_opens_at_what_is_asked_for_and_nothing_points_at_what_is_being_built_already()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        TutorialData step = Data.tutorialData.First(step => step.endTermScript is [[(int)Script.Type.Build, ..], ..]);
        guide.StartTutorial(step);
        MapChipData asked = Data.mapChipData[step.endTermScript![0][1]];
        Assert.Equal(asked, guide.wantedChip);
        var build = (Build)realm.Open(new Build());
        // The build menu opens at what the guide asks for.
        Assert.Equal(asked, build.GetChip(build.select2_));
        // A hand points at what the guide asks for.
        Assert.NotEqual(0, realm.CountSigns(ResCom.TutorialHand, -1));
        build.OpenTab((asked.tab + 1) % 4);
        realm.Run.Step(3);
        // On another tab, the hand points at the tab where the guide's wish is found.
        Assert.NotEqual(0, realm.CountSigns(ResCom.TutorialHand, -1));
        Realm.State.PopAllSubForms();
        Vector2D<int> cell = new(realm.Town.town.townhall.mapChipRect.xi - 2, realm.Town.town.townhall.mapChipRect.yi + 7);
        Assert.True(ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, asked, [cell], constructStart: true));
        Assert.Null(guide.wantedChip);
        // Once the building is placed, the guide says when the builders see to it.
        foreach ((int hour, string builders) in new[] { (12, "see to it"), (23, "when they're awake") })
        {
            SetHour(hour);
            Assert.Contains("That's the place!", Ask(step));
            Assert.Contains(builders, Ask(step));
        }
    }

    [Theory]
    [InlineData(false, "Stake out a plot")]
    [InlineData(true, "No plot fits in ")]
    public void The_guide_asks_for_no_plot_where_none_fits(bool isFull, string advice)
    {
        using var realm = new Realm(2);
        World world = Realm.World;
        TutorialSystem guide = world.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        FillPeople(realm);
        if (isFull) Flood(realm);
        Assert.Contains(advice, guide.FindAdvice()?.Text);
        Assert.NotEqual(isFull, guide.FindAdvice()?.Chip?.category == MapChipData.CATEGORY_LAND);
    }

    [Fact]
    public void Where_no_plot_fits_and_no_hall_is_left_the_guide_knows_which_district_brings_one()
    {
        using var realm = new Realm(2);
        World world = Realm.World;
        Realm.EndGuide();
        FillPeople(realm);
        Flood(realm);
        FacilityData halls = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!.facilityData;
        halls.SubStock(halls.stock);
        Assert.Contains("brings a Town Hall", new GuideAdvice(world, new GuideSteps(world)).Find(step: null)?.Text);
    }

    [Fact]
    public void The_guide_says_what_a_plot_waits_for()
    {
        using var realm = new Realm(2);
        World world = Realm.World;
        TutorialSystem guide = world.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        FillPeople(realm);
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        world.GetSystem<LandPlaceSystem>().Place(GuideSteps.FindPlot()!, hall.xi - 2, hall.yi + 7, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        Assert.Contains("A plot waits for somebody", guide.FindAdvice()?.Text);
        LandComponent plot = world.GetSystem<LandSystem>().SearchLand(hall.xi - 2, hall.yi + 7)!.land;
        plot.FlagOff(Land.FLAG_GIVE);
        plot.FlagOn(Land.FLAG_PLACE_ENTRANCE);
        Assert.Contains("A house waits for its door", guide.FindAdvice()?.Text);
        // The guide says that a house waits for its door also during her step about building one.
        Assert.Contains("A house waits for its door", guide.Advisor.Find(Data.tutorialData.First(step =>
            step.endTermScript is [[(int)Script.Type.HouseBuildNum, ..], ..]))?.Text);
    }

    /// <summary>No plot has room between the ponds.</summary>
    private static void Flood(Realm realm)
    {
        World world = Realm.World;
        int water = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id;
        foreach (Rect area in world.GetSystem<TownSystem>().EnumerateTownArea(realm.Town))
            foreach (Vector2D<int> cell in CellUtil.GetRange(area, Direction.DOWN))
                if ((cell.x + cell.y) % 3 == 0 && MapSystem.GetMapChip(world, cell, building: true)?.mapChip.data.layer == MapChipData.LAYER_BOTTOM)
                    MapSystem.ChangeMapChip(world.map, cell.x, cell.y, water);
    }

    /// <summary>Once she speaks of something.</summary>
    private static void TouchWords(Realm realm, string topic)
    {
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Assert.True(realm.Live(() => guide.SaidWords.Contains(topic)), guide.SaidWords);
        TouchComponent words = FindButtons(GameView.VALUE_TUTORIAL_EXECUTE_BUTTON)[0];
        float scale = GameView.GetInstance().GetScaleRatio() / 100;
        realm.Run.Click((words.x + words.width / 2) * scale, (words.y + words.height / 2) * scale);
        realm.Run.Step(5);
    }

    [Fact]
    public void Words_about_a_study_lead_to_it()
    {
        using var realm = new Realm(2);
        Realm.EndGuide();
        FillPeople(realm);
        Flood(realm);
        FacilityData hall = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!.facilityData;
        hall.SubStock(hall.stock);
        model.research.Research study = Realm.World.GetSystem<ResearchSystem>().researches.First(row => Script.Brings(row.data.effectScript, TownPlan.Widens));
        study.data.Find(isNew: false);
        TouchWords(realm, "Study");
        Assert.IsType<ResearchSelect>(Realm.Top);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        string? idea = guide.FindAdvice()?.Text;
        realm.Live(20);
        TouchWords(realm, "Study");
        // When the player comes back from a menu without following the guide's idea, a second touch on her words brings another idea.
        Assert.Equal((null, false), (Realm.Top, guide.FindAdvice()?.Text == idea));
    }

    [Fact]
    public void Words_about_a_ticket_lead_to_the_draws()
    {
        using var realm = new Realm(0);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        TutorialData step = Data.tutorialData.First(row => row.endTermScript is [[(int)Script.Type.Item, ..], ..]);
        Array.ForEach(Data.tutorialData[..step.id], guide.CompleteTutorial);
        Realm.State.AddItem(null, Data.itemData[step.endTermScript![0][1]], 1);
        guide.StartTutorial(step);
        TouchWords(realm, "Draws");
        Assert.IsType<GachaTypeSelect>(Realm.Top);
    }

    /// <summary>Touched, her idea makes way for the next one.</summary>
    [Fact]
    public void The_guide_goes_on_after_the_first_ranks_and_counts_no_points_while_the_hall_grows()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        TutorialSystem guide = world.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        Param.AddValue(realm.Town, Param.Rank, 11);
        FillPeople(realm);
        foreach (Entity e in TownSystem.GetResidents(world, realm.Town, inFrined: false)) e.resident.land = realm.Town;
        HashSet<string> heard = [];
        for (int i = 0; i < 40 && guide.FindAdvice()?.Text is { } idea; i++)
        {
            // When the player passes over the guide's advice, she gives other advice next, not the same again.
            Assert.True(heard.Add(idea), idea);
            guide.Advisor.PassOver();
        }
        // The guide has more than one idea after the first ranks.
        Assert.True(heard.Count > 1);

        Param.AddValue(realm.Town, Param.Rank, -9);
        Parameter rank = realm.Town.parameter[Param.Rank];
        (rank.exp, rank.maxExp) = (10, 10);
        world.GetSystem<UpgradeSystem>().StartUpgrade(realm.Town.town.townhall);
        CellComponent hall = realm.Town.town.townhall.cell;
        // While nobody is out exploring, the guide would speak of that instead of the hall.
        world.GetSystem<DispatchSystem>().Send([TownSystem.GetResidents(world, realm.Town, inFrined: false).First()], hall.xi, hall.yi);
        string ideas = tests.world.AdviceTests.Hear();
        // While the hall grows the guide says so, and counts no points.
        Assert.Contains("The hall grows", ideas);
        Assert.DoesNotContain("points", ideas);
    }

    [Fact]
    public void The_guide_has_advice_for_who_is_wounded_alone_and_for_who_had_company()
    {
        using var realm = new Realm(1);
        var talk = new GuideTalk(Realm.World);
        Realm.World.Send(EventType.Wound, realm.People[0]);
        // When somebody has fallen, the guide says so and what helps.
        Assert.Contains("go two by two", talk.GetSpeech().Text);
        Entity king = RealmSystem.GetKing(Realm.World)!;
        (king.cell.xi, king.cell.yi) = (realm.People[0].cell.xi, realm.People[0].cell.yi);
        king.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        talk = new GuideTalk(Realm.World);
        Realm.World.Send(EventType.Wound, realm.People[0]);
        Assert.Contains("better gear", talk.GetSpeech().Text);
        // The guide doesn't speak after each fall.
        for (int i = 0; i < 700; i++) talk.Frame();
        Realm.World.Send(EventType.Wound, realm.People[0]);
        Assert.DoesNotContain("fell", talk.GetSpeech().Text);
        king.human.FlagOff(HumanComponent.FLAG_DISPATCH);
        // Whoever has played for long needs no comfort.
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 11;
        talk = new GuideTalk(Realm.World);
        realm.People[0].human.FlagOn(HumanComponent.FLAG_DISPATCH);
        Realm.World.Send(EventType.Wound, realm.People[0]);
        // Of explorers who fall a line tells, at the edge of the map.
        Assert.True(Realm.Tells(Language.LT("<0> fell.<br>Train, or go two by two.", realm.People[0].human.name)));
        Assert.DoesNotContain("fell", talk.GetSpeech().Text);
    }

    [Fact]
    public void The_guide_says_what_the_next_rank_takes()
    {
        using var realm = new Realm(1);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        FillPeople(realm);
        foreach (Entity e in TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false)) e.resident.land = realm.Town;
        CellComponent hall = realm.Town.town.townhall.cell;
        Realm.World.GetSystem<DispatchSystem>().Send([realm.People[0]], hall.xi, hall.yi);
        Parameter rank = realm.Town.parameter[Param.Rank];
        rank.exp = rank.maxExp - 3;
        AssertAdvises(guide, "3 points to rank 2");

        rank.exp = rank.maxExp;
        Cost[] costs = [.. realm.Town.town.townhall.facility.data.GetLvupCosts(realm.Town.town.townhall.facility.limitLevel).Where(cost => cost.Value > 1)];
        Cost missing = costs.First(cost => cost.PointType != Param.Food);
        foreach (Cost cost in costs) Param.SetValue(realm.Town, cost.PointType, cost.PointType == Param.Food ? cost.Value : 1, force: true);
        AssertAdvises(guide, $"{Language.LT(Param.Names[missing.PointType])} x {missing.Value - 1}");
        foreach (Cost cost in costs) Param.SetValue(realm.Town, cost.PointType, cost.Value, force: true);
        AssertAdvises(guide, "arrow over the hall.");
        // A touch on the guide's words about the next rank leads to the hall.
        Assert.Equal((hall.xi, hall.yi), guide.FindAdvice()?.Place);
    }

    /// <summary>A wedding costs more than they have, until a date or two later.</summary>
    [Theory]
    [InlineData(false, 5000, "no Bell House")]
    [InlineData(true, 0, "would like to go out")]
    [InlineData(true, 5000, "can marry now")]
    [InlineData(true, 0, "Teach them Sweet Talk")]
    public void The_guide_knows_what_lovers_lack(bool hasBell, int glints, string advice)
    {
        using var realm = new Realm(2);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        FillPeople(realm);
        foreach (Entity e in TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false)) e.resident.land = realm.Town;
        HouseData bellHouse = Array.Find(Data.houseData, house => house?.category == HouseData.CATEGORY_CHURCH)!;
        bellHouse.Find(true);
        realm.Build(MapChipData.CATEGORY_DATE_SPOT);
        if (hasBell) realm.Build(Data.mapChipData[Define.CHURCH_DATA_ID]);
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        Couple couple = couples.CreateCouple(realm.People[0], realm.People[1]);
        couple.FriendlyValue = 500;
        couples.AddCouple(couple);
        SkillData talk = Data.skillData.First(skill => skill.type == SkillData.TYPE_FRIENDLY_RATE_UP);
        talk.AddStock(1);
        Realm.State.SubCoin(Realm.State.GetCoin(), 0);
        Realm.State.AddCoin(glints, 0);
        // The guide doesn't ask for a Bell House while no Ringer can be called who would run it.
        if (!hasBell) Assert.DoesNotContain(advice, tests.world.AdviceTests.Hear());
        // Once a Ringer can come, she says what the two lack.
        JobData ringer = Array.Find(Data.jobData, job => job != null && bellHouse.CheckJob(job))!;
        ringer.Find(true);
        ringer.AddRecruitChance(1);
        AssertAdvises(guide, advice);

        // What was done in a menu isn't advised once more.
        realm.Open(SubForm.Create(SubForm.TYPE_COIN_SHOP)!);
        talk.SubStock(1);
        Realm.State.PopAllSubForms();
        realm.Run.Step();
        Assert.DoesNotContain("Teach", guide.FindAdvice()?.Text ?? "");
    }

    [Fact]
    public void The_guide_knows_who_could_awaken_and_who_could_teach()
    {
        using var realm = new Realm(2);
        TutorialSystem guide = Realm.World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        FillPeople(realm);
        foreach (Entity e in TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false)) e.resident.land = realm.Town;
        Parameter health = realm.People[0].parameter[Param.HP];
        health.SetLevel(health.maxLevel);
        realm.People[0].human.job.AddStock(1);
        realm.Build(MapChipData.CATEGORY_INHERIT);
        AssertAdvises(guide, realm.People[0].human.name + " has reached a limit");
        AssertAdvises(guide, "three<br>lessons");
    }

    /// <summary>The guide must give this advice sooner or later: she gives one piece of advice after the other.</summary>
    private static void AssertAdvises(TutorialSystem guide, string advice)
    {
        string? idea = guide.FindAdvice()?.Text;
        for (int i = 0; i < 40 && idea?.Contains(advice) == false; i++)
        {
            guide.Advisor.PassOver();
            idea = guide.FindAdvice()?.Text;
        }
        Assert.Contains(advice, idea);
        // A touch on the guide's words opens the menu in which her advice can be followed.
        if (guide.FindAdvice() is { Opens: { } open }) Assert.True(open() != null, idea);
    }

    private static void FillPeople(Realm realm) =>
        realm.FillTown(Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, isKing: false }).id);

    private const int Harbour = 54, BuildMenu = 5;

    private static TouchComponent[] FindButtons(int kind)
    {
        var view = GameView.GetInstance();
        return [.. Enumerable.Range(0, view.GetComponentLength()).Select(i => view.GetComponent(i))
            .Where(area => area.id == GameView.ID_BUTTON && (area.value & ~0xFFFF) == kind)];
    }
}
