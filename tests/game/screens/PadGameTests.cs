using lumet.tarn.form;
using resource;

namespace tests.screens;

/// <summary>
/// The first evening with a gamepad alone: a player who does what the guide says, from the title to a town of the second rank. Where to
/// look is read from the game, all that's done is done with sticks and buttons.
/// </summary>
public class PadGameTests
{
    private const int FrameMs = 50, Minute = 1200, Longest = 30 * Minute, Look = 10, Second = 20, Seed = 4;
    /// <summary>A morning in spring: draws and errands depend on the day.</summary>
    private const long FirstMorning = 1775800800000;

    private const int ExplorerTask = 6, GoalRank = 2, Healthy = 60, PeopleMenu = 4, TownButton = 0x24 << 16 | 1;

    private readonly System.Random dice_ = new(Seed);
    private readonly Queue<string> steps_ = new();
    private readonly Dictionary<long, int> ignored_ = [];
    private long clock_ = FirstMorning;
    private int frames_;
    private FormBase? last_;
    private int tries_, patience_;

    private static AppData State => AppData.GetInstance();
    private static FormBase? Top => FormManager.GetInstance().GetTopForm();
    private static GameForm Map => State.frmGame;
    private static World World => Worlds.Instance.Main;

    private static bool IsDone => State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] >= GoalRank;

    [Fact]
    public void A_gamepad_alone_leads_from_the_title_to_the_second_rank()
    {
        using var run = new GameRun();
        run.BeforeFrame = () =>
        {
            ClockTime.SetTime(clock_ += FrameMs, 0);
            frames_++;
        };
        try
        {
            var pad = new PadHands(run);
            run.AwaitTitle();
            run.Step(60);
            Random.SetSeed(Seed);
            Begin(run, pad);
            frames_ = 0;
            while (!IsDone && frames_ < Longest && run.Errors == "") Act(run, pad);
            Assert.True(run.Errors == "", run.Errors);
            Assert.True(IsDone, $"After {frames_ / Minute} minutes the town still has its first rank. Last steps:\n{string.Join('\n', steps_)}");
        }
        finally
        {
            ClockTime.Destroy();
        }
    }

    /// <summary>Pulled out with a button held, and back again: nothing stays pressed, and the keyboard goes on.</summary>
    [Fact]
    public void Gamepads_that_come_and_go_disturb_nothing()
    {
        using var run = new GameRun();
        _ = Realm.MakeSample(run);
        GrownRealm.Settle(run, 20);
        for (int i = 0; i < 60; i++)
        {
            run.Host.Pad = i % 3 == 0 ? null : [dice_.Next(PadHands.Up, PadHands.Right + 1)];
            run.Host.PadAxes[0] = i % 3 == 1 ? 1 : 0;
            run.Step(dice_.Next(1, 5));
        }
        run.Host.PadAxes[0] = 1;
        run.Host.Pad = null;
        run.Step(5);
        (int X, int Y) place = (Map.camX_, Map.camY_);
        run.Step(10);
        // Once the gamepad is pulled out, its stick no longer moves the map.
        Assert.Equal(place, (Map.camX_, Map.camY_));
        // The player reads what the game has told meanwhile.
        GrownRealm.Settle(run, 20);
        // A message that came just now takes the first press.
        for (int i = 0; i < 5 && !State.IsTopSubForm(SubForm.TYPE_MENU); i++) new KeyHands(run).Press(KeyCode.M);
        Assert.True(run.Errors == "", run.Errors);
        Assert.True(State.IsTopSubForm(SubForm.TYPE_MENU), $"{Top}");
    }

    /// <summary>What the buttons do is shown to those who use them.</summary>
    [Fact]
    public void Guides_come_with_the_gamepad_and_go_with_it_or_the_mouse()
    {
        using GameRun run = new GameRun().AwaitTitle();
        Assert.False(Joystick.IsShown());
        var pad = new PadHands(run);
        pad.Press(PadHands.Down);
        Assert.True(Joystick.IsShown());
        run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 200, 300)]);
        run.Step(3);
        Assert.False(Joystick.IsShown());
        pad.Press(PadHands.Down);
        Assert.True(Joystick.IsShown());
        run.Host.Pad = null;
        run.Step(3);
        Assert.False(Joystick.IsShown());
    }

    /// <summary>Also the first press, when the whole name is still marked for those who type.</summary>
    [Fact]
    public void One_press_changes_one_letter_of_a_name()
    {
        using var run = new GameRun();
        Entity town = Realm.MakeSample(run).Town;
        town.town.name = "Rosa";
        GrownRealm.Settle(run, 20);
        var pad = new PadHands(run);
        SubForm.ShowTownNameInputPanel(town, null);
        run.Step(5);
        foreach ((int button, string name) in new[]
            { (PadHands.Up, "Rosb"), (PadHands.Down, "Rosa"), (PadHands.Right, "Rosaa"), (PadHands.Left, "Rosa"), (PadHands.Left, "Ros") })
        {
            pad.Press(button);
            Assert.Equal(name, Main.GetInstance().GetGUI_InputText());
        }
    }

    private void Note(string step, bool always = false)
    {
        if (tries_ % 20 != 0 && !always) return;
        steps_.Enqueue($"{frames_ / Second} s: {step}, try {tries_}");
        if (steps_.Count > 200) steps_.Dequeue();
    }

    private static void Begin(GameRun run, PadHands pad)
    {
        for (int i = 0; i < 40 && !State.IsTopSubForm(SubForm.TYPE_NEW_GAME); i++) pad.Press(PadHands.A);
        Assert.True(State.IsTopSubForm(SubForm.TYPE_NEW_GAME), "The title doesn't begin a game.");
        run.Step(20);
        // The button below the two rulers to choose from begins the game.
        Assert.True(pad.Choose(GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_USER1)));
        Assert.True(run.Await(() => GameRun.IsOnMap), run.Errors);
    }

    private static long GetKey(int id, int value) => TouchComponent.GetKey(id, value);

    private void Act(GameRun run, PadHands pad)
    {
        tries_ = Top == last_ ? tries_ + 1 : 0;
        last_ = Top;
        if (Main.GetInstance().IsGuiOpen) pad.Confirm();
        else if (Top != Map) Answer(pad);
        else if (Map.state_ != GameForm.STATE_MAIN) Place(run, pad);
        else FollowGuide(run, pad);
        run.Step(3);
    }

    /// <summary>What's chosen already will do. Where the select button does nothing, some button on the screen will.</summary>
    private void Answer(PadHands pad)
    {
        Note($"{Top} {(Top as SubForm)?.text_}");
        // These come back after their tool or question.
        if (frames_ < patience_ && (State.IsTopSubForm(SubForm.TYPE_BUILD) || State.IsTopSubForm(SubForm.TYPE_FACILITY_LVUP_CONFIRM)))
        {
            pad.GoBack();
            return;
        }
        if (Map.state_ != GameForm.STATE_MAIN && (State.IsTopSubForm(SubForm.TYPE_DIALOG) || State.IsTopSubForm(SubForm.TYPE_TALK)) || Top is SubForm menu
            && OffersToPay(menu))
        {
            // Something is lacking: later there's more of it.
            pad.GoBack();
            patience_ = frames_ + Minute / 4;
            return;
        }
        // Whoever only presses on here changes the newcomer's name.
        if (State.IsTopSubForm(SubForm.TYPE_NEW_RESIDENT)) pad.Press(PadHands.Right);
        if (Top is ResidentList { isExplorerMode: true } list)
        {
            ChooseExplorer(pad, list);
            return;
        }
        if (tries_ > 40 && tries_ % 5 == 0) pad.GoBack();
        else if (tries_ > 10 && tries_ % 3 == 0 && Hands.GetChoices() is { Count: > 0 } choices) pad.Choose(choices[dice_.Next(choices.Count)]);
        else pad.Confirm();
    }

    private static bool OffersToPay(SubForm menu) => menu is MessageDialog dialog && dialog.selectButtons_.Any(button => button.Contains("<pic=money>"));

    /// <summary>Whoever can leave for the fog, or has come to the end of an outing and is to come home.</summary>
    private static bool IsToBeSent(Entity person) =>
        person.human.Check(HumanComponent.FLAG_DISPATCH) ? person.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED)
        : person.ai.state != HumanComponent.STATE_DOWN && Param.GetRate(person, Param.HP) > Healthy;

    /// <summary>Down to the first who is to be sent.</summary>
    private static void ChooseExplorer(PadHands pad, SubForm list)
    {
        int row = ((ResidentList)list).residents_.FindIndex(IsToBeSent);
        if (row < 0) pad.GoBack();
        else if (list.select_ == row) pad.Press(PadHands.A);
        else pad.Press(PadHands.Down);
    }

    /// <summary>A tool offers a place. If that isn't taken, the next one is tried, and in the end the guide is asked again.</summary>
    private void Place(GameRun run, PadHands pad)
    {
        Note($"places, state {Map.state_} {World.GetSystem<ChipPlaceSystem>().GetMapChipData()?.name}");
        run.Step(3);
        if (tries_ > 60) patience_ = frames_ + Minute / 4;
        if (frames_ < patience_)
        {
            pad.GoBack();
            return;
        }
        pad.Press(PadHands.A);
        if (tries_ % 3 == 2) pad.Hold(dice_.Next(PadHands.Up, PadHands.Right + 1), dice_.Next(3, 25));
    }

    private static bool CanSend() => World.GetSystem<TownSystem>().currentTown is { } town && State.GetStamina() > 0
        && TownSystem.GetResidents(World, town, inFrined: true).Any(IsToBeSent);

    private void FollowGuide(GameRun run, PadHands pad)
    {
        run.Step(Look);
        if (Top != Map) return;
        if (Hands.GetChoices().Where(sign => IsSign(sign) && ignored_.GetValueOrDefault(sign) < frames_).Order().FirstOrDefault() is var sign and not 0)
        {
            bool isReached = pad.Choose(sign);
            Note($"touches the sign {sign & 0xFFFFFFFF:x}, {(isReached ? "reached" : "missed")}", always: true);
            // A sign that leads nowhere now is left for later.
            run.Step(5);
            ignored_[sign] = frames_ + (Top == Map && Map.state_ == GameForm.STATE_MAIN ? Minute : Minute / 4);
            return;
        }
        TutorialData? task = Data.tutorialData.FirstOrDefault(row => row is { isEnd: false } && State.CheckTerm(row.startTermScript, allowNoTerm: true)
            && !State.CheckTerm(row.endTermScript, allowNoTerm: true));
        int menu = task is { targetType: TutorialData.TARGET_TYPE_MENU } ? task.targetValue : Data.tutorialData[ExplorerTask].isEnd && CanSend() ? PeopleMenu
            : 0;
        long button = GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | menu);
        if (menu == 0 || frames_ < patience_ || !Hands.GetChoices().Contains(button))
        {
            // Signs are seen near the town only: the button with the house leads there.
            if (tries_ % 10 == 9) pad.Choose(GetKey(GameView.ID_BUTTON, TownButton));
            run.Step(Second);
        }
        else
        {
            Note($"opens the menu {menu} for task {task?.id}", always: true);
            pad.Choose(button);
        }
    }

    /// <summary>Boards over plots, and the two signs over a hall.</summary>
    private static bool IsSign(long key) => key >> 32 == GameView.ID_BUTTON && (int)key is var value
        && ((value & ~0xFFFF) is GameView.VALUE_LAND_GIVE or GameView.VALUE_LAND_PLACE_ENTRANCE
        || value >> 16 is ButtonIds.RankTownUp or ButtonIds.CollectStamina
            || value >> 16 == ButtonIds.AddResident && TownSystem.IsResidentsEmpty(World, World.GetSystem<TownSystem>().currentTown!));
}
