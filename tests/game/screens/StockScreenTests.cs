using lumet.tarn.form;
using lumet.tarn.io;
using lumet.tarn.native;

namespace tests.screens;

public class StockScreenTests
{
    private static void Press(GameRun game, int key)
    {
        Canvas.GetInstance().KeyClick(key);
        game.Step(3);
    }

    [Fact]
    public void Choose_language()
    {
        using var game = new GameRun();
        game.Step(5);
        LumetPlugin.StartLanguagePanel(["a", "b", "c", "d", "e", "f", "g"], 6, null, 0);
        game.Step(5);
        Assert.IsType<LanguageSelectForm>(FormManager.GetInstance().GetTopForm());
        // Seven languages stand in two columns: below the last one comes the second.
        Press(game, Canvas.KEY_DOWN);
        Press(game, Canvas.KEY_SELECT);
        Assert.Equal("1", LumetPlugin.GetLanguagePanelResult()[0]);
        // The panel of languages hands over an answer only once.
        Assert.Null(LumetPlugin.GetLanguagePanelResult()[0]);
    }

    [Fact]
    public void Deleting_needs_four_locks()
    {
        using var game = new GameRun();
        game.Step(5);
        RecordStore.WriteRecord(0, 7, [1, 2, 3]);
        bool isDeleted = false;
        var screen = new AccountDeleteForm(AccountDeleteForm.TYPE_GAME_ACCOUNT, "2", null, 2, 31) { deleteFunc_ = () => isDeleted = true };
        FormManager.GetInstance().Push(screen);
        game.Step(3);
        // As in all questions, "No" stands on the left.
        Assert.True(Find(AccountDeleteForm.SELECT_NO).x < Find(AccountDeleteForm.SELECT_YES).x);
        Yes();
        // Keys alone open no lock: they only lead back.
        Press(game, Canvas.KEY_SELECT);
        Yes();
        for (int i = 0; i < 4; i++) screen.SetTouchValue(LibraryFormBase.VALUE_BOOL, i);
        Yes();
        // With all locks open there's still one more question.
        Assert.False(isDeleted);
        Yes();
        // After the last yes all saves on the device are deleted.
        Assert.True(game.Await(() => isDeleted));
        game.Step(3);
        Assert.False(RecordStore.OpenRecordStore(0).ExistRecord(7));

        static TouchComponent Find(int answer) => GameView.GetInstance().GetComponent(2, LibraryFormBase.VALUE_SELECT | answer)!;

        void Yes()
        {
            screen.SetTouchValue(LibraryFormBase.VALUE_SELECT, AccountDeleteForm.SELECT_YES);
            Press(game, Canvas.KEY_SELECT);
        }
    }

    [Fact]
    public void Review_is_asked_for_once()
    {
        using var game = new GameRun();
        // The title sets the buttons below once it has loaded.
        game.AwaitTitle();
        ReviewManager.Reset();
        ReviewManager.Start(3);
        Assert.Equal((false, false, true, false), (ReviewManager.Update(), ReviewManager.Update(), ReviewManager.Update(), ReviewManager.Update()));
        // A window that has just appeared takes no keys.
        Assert.True(game.Await(() =>
        {
            Press(game, Canvas.KEY_SOFT2);
            return ReviewManager.IsFinish();
        }));
        ReviewManager.Start(0);
        // Who has been asked for a review isn't asked again.
        Assert.False(ReviewManager.Update());
    }
}
