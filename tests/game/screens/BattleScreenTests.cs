namespace tests.screens;

public class BattleScreenTests
{
    [Fact]
    public void The_realm_waits_while_a_skirmish_goes_on_and_is_there_again_afterwards()
    {
        using var realm = new Realm(0);
        realm.Run.Step(20);
        int cursor = Realm.State.save.ints![global::main.AppData.SAVEI_CURSOR_X];
        var battle = ExpeditionBattleForm.Create();
        Realm.State.Push(battle);
        realm.Run.Step(60);
        Assert.True(Realm.State.IsTopForm(battle), realm.Run.Errors);
        Assert.False(Worlds.Instance.Main.Active);

        // The first job is ready after some frames.
        var jobs = Worlds.Instance.ExpeditionBattle!.GetSystem<ExpeditionBattleSystem>().Jobs;
        int left = jobs[0].Num;
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        Assert.Equal(left - 1, jobs[0].Num);

        // A tap on the picture asks whether to leave.
        realm.Run.Click(200, 200);
        Assert.IsType<SubForm>(FormManager.GetInstance().GetTopForm());
        Canvas.GetInstance().KeyClick(Canvas.KEY_RIGHT);
        realm.Run.Step(2);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        realm.Run.Step(20);
        Assert.True(Realm.State.IsTopFormGame(), FormManager.GetInstance().GetTopForm()?.ToString());
        Assert.True(Worlds.Instance.Main.Active);
        Assert.Null(Worlds.Instance.ExpeditionBattle);
        Assert.Equal(cursor, Realm.State.save.ints[global::main.AppData.SAVEI_CURSOR_X]);
        Assert.True(realm.Run.Errors == "", realm.Run.Errors);
    }
}
