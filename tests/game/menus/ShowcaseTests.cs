namespace tests.menus;

public class ShowcaseTests
{
    /// <summary>Whoever adds a menu that needs more than its type says in the showcase what it opens with.</summary>
    [Fact]
    public void Every_kind_of_menu_opens_and_draws()
    {
        using var run = new GameRun();
        var realm = new SampleRealm(GrownRealm.Begin(run));
        var failures = new List<string>();
        foreach ((string name, int type) in Showcase.Types)
        {
            try
            {
                if (Showcase.Create(realm, type) is not { } menu) continue;
                AppData.GetInstance().Push(menu);
                run.Step(30);
            }
            catch (Exception e)
            {
                failures.Add($"{name}: {e.GetType().Name} {e.Message} {e.StackTrace?.Split('\n').Take(3).Aggregate("", (a, b) => a + b)}");
            }
            AppData.GetInstance().PopAllSubForms();
            run.Step(2);
            if (run.Errors != "")
            {
                failures.Add(name + ": " + run.Errors);
                break;
            }
        }
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }
}
