using lumet.tarn.form;
using resource;

namespace tests.screens;

/// <summary>
/// The first minutes with a gamepad alone: a player who does what the guide says, from the title to the first explorer in the fog. Where to
/// look is read from the game, all that's done is done with sticks and buttons.
/// </summary>
public class PadGameTests
{
    private const int FrameMs = 50, Minute = 1200, Longest = 12 * Minute, Look = 10, Second = 20;
    /// <summary>A morning in spring: draws and errands depend on the day.</summary>
    private const long FirstMorning = 1775800800000;

    private const int ExplorerTask = 6, TownButton = 0x24 << 16 | 1;

    private readonly System.Random dice_ = new(4);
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

    /// <summary>The guide's tasks from the hall to the explorer.</summary>
    private static bool IsDone => Data.tutorialData.Take(ExplorerTask + 1).All(task => task.isEnd);

    [Fact]
    public void A_gamepad_alone_leads_from_the_title_into_the_fog()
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
            Assert.True(run.Await(() => State.frmBoot_!.State == BootForm.STATE_MENU), run.Errors);
            run.Step(60);
            Begin(run, pad);
            frames_ = 0;
            while (!IsDone && frames_ < Longest && run.Errors == "") Act(run, pad);
            Assert.True(run.Errors == "", run.Errors);
            Assert.True(IsDone, $"After {frames_ / Minute} minutes nobody has gone into the fog. Last steps:\n{string.Join('\n', steps_)}");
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
        _ = new SampleRealm(GrownRealm.Begin(run));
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
        Assert.Equal(place, (Map.camX_, Map.camY_));
        // What the game has told meanwhile is read.
        GrownRealm.Settle(run, 20);
        new KeyHands(run).Press(KeyCode.M);
        Assert.True(run.Errors == "", run.Errors);
        Assert.True(State.IsTopSubForm(SubForm.TYPE_MENU), $"{Top}");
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
        // The button below the two figures.
        Assert.True(pad.Choose(GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | GameView.KEYID_USER1)));
        Assert.True(run.Await(() => FormManager.GetInstance().GetFormIndex(State.frmGame) >= 0), run.Errors);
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
        // The build menu comes back after its tool.
        if (frames_ < patience_ && State.IsTopSubForm(SubForm.TYPE_BUILD))
        {
            pad.GoBack();
            return;
        }
        if (Map.state_ != GameForm.STATE_MAIN && (State.IsTopSubForm(SubForm.TYPE_DIALOG) || State.IsTopSubForm(SubForm.TYPE_TALK)))
        {
            // A tool that asks or explains lacks something: later there's more of it.
            pad.GoBack();
            patience_ = frames_ + Minute / 4;
            return;
        }
        if (tries_ > 40 && tries_ % 5 == 0) pad.GoBack();
        else if (tries_ > 10 && tries_ % 3 == 0 && Hands.GetChoices() is { Count: > 0 } choices) pad.Choose(choices[dice_.Next(choices.Count)]);
        else pad.Confirm();
    }

    /// <summary>A tool offers a place. If that isn't taken, the next one is tried.</summary>
    private void Place(GameRun run, PadHands pad)
    {
        Note($"places, state {Map.state_} {World.GetSystem<ChipPlaceSystem>().GetMapChipData()?.name}");
        run.Step(3);
        if (frames_ < patience_ || tries_ > 60)
        {
            pad.GoBack();
            return;
        }
        pad.Press(PadHands.A);
        if (tries_ % 3 == 2) pad.Hold(dice_.Next(PadHands.Up, PadHands.Right + 1), dice_.Next(3, 25));
    }

    private void FollowGuide(GameRun run, PadHands pad)
    {
        run.Step(Look);
        if (Top != Map) return;
        if (Hands.GetChoices().Where(sign => IsSign(sign) && ignored_.GetValueOrDefault(sign) < frames_).Order().FirstOrDefault() is var sign and not 0)
        {
            bool isReached = pad.Choose(sign);
            Note($"touches the sign {sign & 0xFFFFFFFF:x}, {(isReached ? "reached" : "missed")}", true);
            // What leads nowhere now is left for later.
            run.Step(5);
            if (Top == Map && Map.state_ == GameForm.STATE_MAIN) ignored_[sign] = frames_ + Minute;
            return;
        }
        TutorialData? task = Data.tutorialData.FirstOrDefault(row => row is { isEnd: false } && State.CheckTerm(row.startTermScript, true) && !State.CheckTerm(row.endTermScript, true));
        int menu = task is { targetType: TutorialData.TARGET_TYPE_MENU } ? task.targetValue : 0;
        long button = GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | menu);
        if (menu == 0 || frames_ < patience_ || !Hands.GetChoices().Contains(button))
        {
            // Signs are seen near the town only: the button with the house leads there.
            if (tries_ % 10 == 9) pad.Choose(GetKey(GameView.ID_BUTTON, TownButton));
            run.Step(Second);
        }
        else
        {
            Note($"opens the menu {menu} for task {task?.id}", true);
            pad.Choose(button);
        }
    }

    /// <summary>Boards over plots, and the two signs over a hall.</summary>
    private static bool IsSign(long key) => key >> 32 == GameView.ID_BUTTON && (int)key is var value
        && ((value & ~0xFFFF) is GameView.VALUE_LAND_GIVE or GameView.VALUE_LAND_PLACE_ENTRANCE || value >> 16 is ButtonIds.RankTownUp or ButtonIds.CollectStamina
            || value >> 16 == ButtonIds.AddResident && TownSystem.IsResidentsEmpty(World, World.GetSystem<TownSystem>().currentTown!));
}
