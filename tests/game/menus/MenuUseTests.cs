using System.Threading;
using lumet.tarn.form;

namespace tests.menus;

/// <summary>Whatever can be clicked in a menu can also be reached and pressed with keys alone and with a gamepad alone, and each lets its player out again.</summary>
public class MenuUseTests
{
    private const int OpeningFrames = 25, Patience = 160, Parents = 2;

    private static FormManager Forms => FormManager.GetInstance();

    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void Everything_in_every_menu_can_be_chosen_with(string device)
    {
        var failures = new List<string>();
        string? only = Environment.GetEnvironmentVariable("MENU");
        GameRun run = Start();
        SampleRealm realm = new(GrownRealm.Begin(run));
        foreach ((string name, int type) in Showcase.Types)
        {
            if (only != null && !only.Split(',').Contains(name)) continue;
            Hands hands = device switch { "mouse" => new MouseHands(run), "keys" => new KeyHands(run), _ => new PadHands(run) };
            try
            {
                failures.AddRange(Use(run, realm, type, hands).Select(fault => $"{name}: {fault}"));
            }
            catch (Exception e)
            {
                failures.Add($"{name}: {e.GetType().Name} {e.Message} {e.StackTrace?.Split('\n').Take(6).Aggregate("", (a, b) => a + b)}");
            }
            if (run.Errors != "") failures.Add($"{name}: {run.Errors}");
            // Who chooses everything has also torn down the hall and left the game.
            if (run.Errors == "" && IsWhole(realm)) continue;
            try { run.Dispose(); } catch (InvalidOperationException) { }
            run = Start();
            realm = new SampleRealm(GrownRealm.Begin(run));
        }
        run.Dispose();
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    /// <summary>Whoever asks an opponent for friendship without a name of their own is told so.</summary>
    private static GameRun Start() => new GameRun().Expects<InvalidOperationException>();

    private static bool IsWhole(SampleRealm realm) => !Main.GetInstance().IsTermination() && Forms.GetFormIndex(AppData.GetInstance().frmGame) == 0
        && !realm.Town.isDestroyed && !realm.Hall.isDestroyed && realm.People.Take(Parents).All(e => !e.isDestroyed);

    /// <summary>Who has died of old age or left is followed by somebody of another's trade.</summary>
    private static void ReplaceLost(SampleRealm realm)
    {
        for (int i = Parents; i < realm.People.Count; i++)
        {
            if (!realm.People[i].isDestroyed) continue;
            Entity next = realm.World.CreateHuman(0, 0, 0, 1, realm.People[i % Parents].human.jobId, i % 2, townEntity: realm.Town);
            TownSystem.AttachResident(realm.World, realm.Town, next);
            realm.People[i] = next;
        }
    }

    private static IEnumerable<string> Use(GameRun run, SampleRealm realm, int type, Hands hands)
    {
        if (Open(run, realm, type) is not { } menu) yield break;
        List<long> choices = Hands.GetChoices();
        foreach (long key in choices)
        {
            if (!IsOpen(menu))
            {
                if (!IsWhole(realm) || Open(run, realm, type) is not { } again) yield break;
                menu = again;
            }
            // What was chosen before may have used it up.
            if (!Hands.GetChoices().Contains(key)) continue;
            if (!hands.Choose(key)) yield return $"area {key >> 32} {key & 0xFFFFFFFF:x} isn't reached";
            run.Step(3);
            if (!Leave(run, hands, menu)) yield return $"after area {key >> 32} {key & 0xFFFFFFFF:x} {Forms.GetTopForm()} keeps the player";
            if (Main.GetInstance().IsTermination()) yield break;
        }
        if (!IsOpen(menu) && (!IsWhole(realm) || (menu = Open(run, realm, type)!) == null)) yield break;
        if (!Leave(run, hands, null)) yield return $"{Forms.GetTopForm()} isn't left, open: {string.Join(' ', Forms.EnumerateForms().Select(f => f + ":" + (f as SubForm)?.processStep_))} {Main.GetInstance().IsGuiOpen}";
    }

    private static bool IsOpen(SubForm menu) => Forms.GetTopForm() == menu;

    private static SubForm? Open(GameRun run, SampleRealm realm, int type)
    {
        CloseAll(run);
        ReplaceLost(realm);
        if (Showcase.Create(realm, type) is not { } menu) return null;
        AppData.GetInstance().Push(menu);
        run.Step(OpeningFrames);
        return menu;
    }

    private static void CloseAll(GameRun run)
    {
        Main.GetInstance().CancelGUI_Dialog();
        while (Forms.GetTopForm() is { } top && top != AppData.GetInstance().frmGame)
        {
            top.Pop();
            run.Step(2);
        }
        if (AppData.GetInstance().frmGame is { } game && game.state_ != GameForm.STATE_MAIN) game.ChangeState(GameForm.STATE_MAIN);
        run.Step(2);
    }

    /// <summary>By the device alone, back to a menu or out of all of them: by the way back, by what closes messages, and where something must be chosen, by that.</summary>
    private static bool Leave(GameRun run, Hands hands, SubForm? menu)
    {
        var dice = new System.Random(1);
        for (int i = 0; i < Patience; i++)
        {
            if (Main.GetInstance().IsTermination()) return true;
            FormBase? top = Forms.GetTopForm();
            if (!Main.GetInstance().IsGuiOpen && (top == null || top == menu || top == AppData.GetInstance().frmGame)) return true;
            // Nobody leaves the game by the way.
            if (top is DialogForm or SubForm { dialogId_: SubForm.DLGID_EXIT }) hands.GoBack();
            else if (i % 4 == 3) hands.Confirm();
            else if (i > 8 && i % 3 == 1 && Hands.GetChoices() is { Count: > 0 } choices)
            {
                long chosen = choices[dice.Next(choices.Count)];
                // The first touch may only mark it.
                if (hands.Choose(chosen) && Forms.GetTopForm() == top) hands.Choose(chosen);
            }
            else hands.GoBack();
            run.Step(3);
            // Some texts are typed letter by letter.
            if (i > 20) Thread.Sleep(15);
        }
        return false;
    }
}
