using form;
using global::main;

namespace tests.screens;

public class StartTests
{
    [Fact]
    public void From_the_title_to_the_map()
    {
        using var run = new GameRun();
        AppData state = AppData.GetInstance();
        Assert.True(run.Await(() => state.frmBoot_!.State == BootForm.STATE_MENU), "state " + state.frmBoot_!.State + " " + state.frmBoot_.Failure);
        lumet.tarn.ui.Canvas.GetInstance().KeyClick(lumet.tarn.ui.Canvas.KEY_SELECT);
        Assert.True(run.Await(() => state.IsTopFormGame()), "state " + state.frmBoot_!.State + " " + state.frmBoot_.Failure + run.Errors[..Math.Min(run.Errors.Length, 3000)]);
        run.Step(100);
        Assert.True(run.Errors == "", run.Errors[..Math.Min(run.Errors.Length, 3000)]);
    }
}
