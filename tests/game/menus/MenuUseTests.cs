namespace tests.menus;

/// <summary>Whatever can be clicked in a menu can also be reached and pressed with keys alone and with a gamepad alone, and each lets its player out
/// again.</summary>
public class MenuUseTests
{
    private const int Parents = 2;

    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void Everything_in_every_menu_can_be_chosen_with(string device)
    {
        var failures = new List<string>();
        string? only = Environment.GetEnvironmentVariable("MENU");
        GameRun run = Start();
        SampleRealm realm = Realm.MakeSample(run);
        foreach ((string name, int type) in Showcase.Types)
        {
            if (only != null && !only.Split(',').Contains(name)) continue;
            try
            {
                failures.AddRange(new MenuUse(run, Hands.Make(device, run), () => IsWhole(realm)).Use(() =>
                {
                    ReplaceLost(realm);
                    return Showcase.Create(realm, type);
                }).Select(fault => $"{name}: {fault}"));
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
            realm = Realm.MakeSample(run);
        }
        run.Dispose();
        // Whatever can be clicked can be chosen with each device and left again, and who goes back from a question has changed nothing.
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    /// <summary>Whoever asks an opponent for friendship without a name of their own is told so.</summary>
    private static GameRun Start() => new GameRun().Expects<InvalidOperationException>();

    private static bool IsWhole(SampleRealm realm) =>
        !Main.GetInstance().IsTermination() && FormManager.GetInstance().GetFormIndex(AppData.GetInstance().frmGame) == 0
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
}
