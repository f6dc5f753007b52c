using lumet.tarn.form;
using system.form;

namespace tests.menus;

/// <summary>Chooses everything in a menu once and leaves it again, with one device alone.</summary>
/// <param name="isWhole">Whether the game can still open menus: who chooses everything also tears down the hall.</param>
/// <param name="prepare">What belongs to a menu before it's used.</param>
internal sealed class MenuUse(GameRun run, Hands hands, Func<bool> isWhole, Action<FormBase>? prepare = null)
{
    private const int OpeningFrames = 25, Patience = 160;

    private static FormManager Forms => FormManager.GetInstance();
    private static FormBase? Top => Forms.GetTopForm();
    private static GameForm? Map => AppData.GetInstance().frmGame;

    /// <summary>What went wrong.</summary>
    /// <param name="create">Makes the menu, each time it's opened; null when there's nothing to show.</param>
    public IEnumerable<string> Use(Func<FormBase?> create)
    {
        if (Open(create) is not { } menu) yield break;
        foreach (long key in Hands.GetChoices())
        {
            if (Top != menu)
            {
                if (!isWhole() || Open(create) is not { } again) yield break;
                menu = again;
            }
            // What was chosen before may have used it up.
            if (!Hands.GetChoices().Contains(key)) continue;
            if (!hands.Choose(key)) yield return $"area {key >> 32} {key & 0xFFFFFFFF:x} isn't reached";
            run.Step(3);
            if (Top is MessageDialog { IsAsking: true } && ThinkAgain() is { Length: > 0 } changed)
                yield return $"after area {key >> 32} {key & 0xFFFFFFFF:x} who goes back from the question changes something: {changed}";
            if (!Leave(menu)) yield return $"after area {key >> 32} {key & 0xFFFFFFFF:x} {Top} keeps the player";
            if (Main.GetInstance().IsTermination()) yield break;
        }
        if (Top != menu && (!isWhole() || Open(create) == null)) yield break;
        if (!Leave(null)) yield return $"{Top} isn't left, open: {string.Join(' ', Forms.EnumerateForms().Select(f => f.ToString()))} {Main.GetInstance().IsGuiOpen}";
    }

    private FormBase? Open(Func<FormBase?> create)
    {
        CloseAll();
        if (create() is not { } menu) return null;
        Forms.Push(menu);
        run.Step(OpeningFrames);
        // Some close themselves at once: what can be chosen then belongs to the map.
        if (Top == Map) return null;
        prepare?.Invoke(menu);
        return menu;
    }

    private void CloseAll()
    {
        Main.GetInstance().CancelGUI_Dialog();
        while (Top is { } top && top != Map)
        {
            top.Pop();
            run.Step(2);
        }
        if (Map is { } game && game.state_ != GameForm.STATE_MAIN) game.ChangeState(GameForm.STATE_MAIN);
        run.Step(2);
    }

    /// <summary>Goes back from a question. What that has changed.</summary>
    private string ThinkAgain()
    {
        (Ledger Owned, int Places) before = Count();
        hands.GoBack();
        run.Step(3);
        (Ledger Owned, int Places) after = Count();
        return before.Owned.CompareWith(after.Owned) + (before.Places == after.Places ? "" : $"buildings and plots: {before.Places} | {after.Places}");
    }

    private static (Ledger Owned, int Places) Count()
    {
        World world = Worlds.Instance.Main;
        return (new Ledger(isExact: true), world.GetSystem<FacilitySystem>().GetFacilityList().Count + world.GetSystem<LandSystem>().landsCount);
    }

    /// <summary>A server is asked: nothing can be pressed.</summary>
    private static bool IsWaiting() => Top is ConnectForm or FriendForm or RankForm or MatchForm
        && Canvas.GetInstance() is var canvas && string.IsNullOrEmpty(canvas.GetSoftLabelL()) && string.IsNullOrEmpty(canvas.GetSoftLabelR())
        && Hands.GetChoices().Count == 0;

    /// <summary>By the device alone, back to a menu or out of all of them: by the way back, by what closes messages, and where something must be chosen, by
    /// that.</summary>
    private bool Leave(FormBase? menu)
    {
        var dice = new System.Random(1);
        for (int i = 0; i < Patience; i++)
        {
            run.Await(() => !IsWaiting(), 10, 10);
            if (Main.GetInstance().IsTermination()) return true;
            FormBase? top = Top;
            if (!Main.GetInstance().IsGuiOpen && (top == null || top == menu || top == Map)) return true;
            // Nobody leaves the game by the way.
            if (top is DialogForm or SubForm { dialogId_: SubForm.DLGID_EXIT }) hands.GoBack();
            else if (i % 4 == 3) hands.Confirm();
            else if (i > 8 && i % 3 == 1 && Hands.GetChoices() is { Count: > 0 } choices)
            {
                long chosen = choices[dice.Next(choices.Count)];
                // The first touch may only mark a choice: then the second one takes it.
                if (hands.Choose(chosen) && Top == top) hands.Choose(chosen);
            }
            else hands.GoBack();
            run.Step(3);
            // Some texts are typed letter by letter.
            java.lang.JSystem.Skipped += 150;
        }
        return false;
    }
}
