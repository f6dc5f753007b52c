using lumet.tarn.form;
using lumet.tarn.io;
using resource;

namespace tests.screens;

/// <summary>
/// The first half hour with a gamepad alone: a player who does what the guide says, from the title to a town of rank 2. Where to look is
/// read from the game, all that's done is done with sticks and buttons.
/// </summary>
public class PadGameTests
{
    private const int FrameMs = 50, Minute = 1200, Longest = 40 * Minute, Look = 10, Second = 20, FirstMenu = 5;
    /// <summary>A morning in spring: draws and errands depend on the day.</summary>
    private const long FirstMorning = 1775800800000;

    private readonly System.Random dice_ = new(4);
    private readonly Queue<string> steps_ = new();
    private long clock_ = FirstMorning;
    private int frames_;
    private FormBase? last_;
    private int tries_;

    private static AppData State => AppData.GetInstance();
    private static FormBase? Top => FormManager.GetInstance().GetTopForm();
    private static GameForm Map => State.frmGame;
    private static World World => Worlds.Instance.Main;

    [Fact]
    public void A_gamepad_alone_leads_from_the_title_to_rank_2()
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
            while (State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] < 2 && frames_ < Longest && run.Errors == "") Act(run, pad);
            Assert.True(run.Errors == "", run.Errors);
            Assert.True(State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] >= 2, $"After {frames_ / Minute} minutes the town has still rank 1. Last steps:\n{string.Join('\n', steps_)}");
        }
        finally
        {
            ClockTime.Destroy();
        }
    }

    private void Note(string step)
    {
        steps_.Enqueue($"{frames_ / Second} s: {step}");
        if (steps_.Count > 60) steps_.Dequeue();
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
        Note($"{Top}, try {tries_}");
        if (tries_ > 40 && tries_ % 5 == 0) pad.GoBack();
        else if (tries_ > 10 && tries_ % 3 == 0 && Hands.GetChoices() is { Count: > 0 } choices) pad.Choose(choices[dice_.Next(choices.Count)]);
        else pad.Confirm();
    }

    /// <summary>A tool offers a place. If that isn't taken, the next one is tried.</summary>
    private void Place(GameRun run, PadHands pad)
    {
        Note($"places, state {Map.state_}, try {tries_}");
        run.Step(3);
        pad.Press(PadHands.A);
        if (tries_ % 3 == 2) pad.Hold(dice_.Next(PadHands.Up, PadHands.Right + 1), dice_.Next(3, 25));
        if (tries_ > 60) pad.GoBack();
    }

    private void FollowGuide(GameRun run, PadHands pad)
    {
        run.Step(Look);
        if (Top != Map) return;
        if (Hands.GetChoices().Where(IsSign).Order().FirstOrDefault() is var sign and not 0)
        {
            Note($"touches the sign {sign >> 32} {sign & 0xFFFFFFFF:x}");
            pad.Choose(sign);
            return;
        }
        TutorialData? task = Data.tutorialData.FirstOrDefault(row => row is { isEnd: false } && State.CheckTerm(row.startTermScript, true) && !State.CheckTerm(row.endTermScript, true));
        int menu = task is { targetType: TutorialData.TARGET_TYPE_MENU } ? task.targetValue : frames_ / Minute % 2 == 0 ? FirstMenu : 0;
        long button = GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | menu);
        if (menu == 0 || !Hands.GetChoices().Contains(button)) run.Step(Second);
        else
        {
            Note($"opens the menu {menu} for task {task?.id}");
            pad.Choose(button);
        }
    }

    /// <summary>Boards over plots, and the two signs over a hall.</summary>
    private static bool IsSign(long key) => key >> 32 == GameView.ID_BUTTON && (int)key is var value
        && ((value & ~0xFFFF) is GameView.VALUE_LAND_GIVE or GameView.VALUE_LAND_PLACE_ENTRANCE || value >> 16 == ButtonIds.RankTownUp
            || value >> 16 == ButtonIds.AddResident && TownSystem.IsResidentsEmpty(World, World.GetSystem<TownSystem>().currentTown!));
}
