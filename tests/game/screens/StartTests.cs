using form;
using global::main;
using lumet.tarn.ui;

namespace tests.screens;

public class StartTests
{
    private static AppData state_ => AppData.GetInstance();

    private static void ReachMenu(GameRun run) =>
        Assert.True(run.Await(() => state_.frmBoot_!.State == BootForm.STATE_MENU), $"state {state_.frmBoot_!.State}: {state_.frmBoot_.Failure}");

    [Fact]
    public void The_title_opens_its_menu()
    {
        using var run = new GameRun();
        ReachMenu(run);
        run.Step(50);
        Assert.True(run.Errors == "", run.Errors);
    }

    [Fact]
    public void The_start_button_can_be_clicked()
    {
        using var run = new GameRun();
        ReachMenu(run);
        run.Step(60);
        run.Click(240, 545);
        Assert.True(run.Await(() => state_.IsTopSubForm(SubForm.TYPE_NEW_GAME), 20));
    }

    [Fact]
    public void A_game_begins_on_the_map()
    {
        using var run = new GameRun();
        ReachMenu(run);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        Assert.True(run.Await(() => state_.IsTopSubForm(SubForm.TYPE_NEW_GAME), 20));
        ((SubForm)FormManager.GetInstance().GetTopForm()!).Pop(0);
        Assert.True(run.Await(state_.IsTopFormGame), $"state {state_.frmBoot_!.State}: {state_.frmBoot_.Failure}{run.Errors}");
        run.Step(100);
        Assert.True(run.Errors == "", run.Errors);
    }
}
