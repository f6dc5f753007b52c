/*
 * Plays the title screen of a game that has been moved away: while the migration state is
 * MIGRATION_START the game can't be entered, and back at MIGRATION_NONE it can. Press sends a key
 * and lets five frames pass, so that the forms have reacted before the next check.
 */
using lumet.tarn.system;
using system.migration;

namespace tests.online;

public sealed class MovedGameTests : IDisposable
{
    private readonly GameRun run_ = new();

    public void Dispose()
    {
        Deployment.GameHost = "";
        run_.Dispose();
    }

    private void Press(int key)
    {
        Canvas.GetInstance().KeyClick(key);
        run_.Step(5);
    }

    [Fact]
    public void A_game_that_has_gone_can_only_be_called_back()
    {
        BootForm title = AppData.GetInstance().frmBoot_!;
        Assert.True(run_.Await(() => title.State == BootForm.STATE_MENU), run_.Errors);
        // The label of the ordinary title is kept, to recognise that title again at the end.
        string? quit = Canvas.GetInstance().GetSoftLabelR();
        Deployment.GameHost = "x";
        MyMigration.GetInstance().SetState(LumetBase.MIGRATION_START, "AB12");
        run_.Step(2);
        Press(Canvas.KEY_SELECT);
        Assert.Same(title, FormManager.GetInstance().GetTopForm());

        // Without the server it stays gone: nobody knows whether another device has it already.
        Press(Canvas.KEY_SOFT2);
        Press(Canvas.KEY_LEFT);
        Press(Canvas.KEY_SELECT);
        Assert.True(run_.Await(() => FormManager.GetInstance().GetTopForm() is SubForm));
        Assert.True(MyMigration.IsMigrationStarted());
        Press(Canvas.KEY_SELECT);

        // The state is set by hand, as if the server had given the game back.
        MyMigration.GetInstance().SetState(LumetBase.MIGRATION_NONE, "");
        run_.Step(2);
        // A game that was called back can be played again.
        Assert.Equal(quit, Canvas.GetInstance().GetSoftLabelR());
        Press(Canvas.KEY_SELECT);
        Assert.NotSame(title, FormManager.GetInstance().GetTopForm());
    }
}
