using lumet.tarn.form;

namespace tests.screens;

public class SplashTests
{
    /// <summary>The game waits behind it; a key ends it, and does nothing else.</summary>
    [Fact]
    public void A_key_ends_the_splash_and_then_the_game_begins()
    {
        Config.SPLASH = 1;
        int ends = 0;
        SplashScreen.OnFinishedMethod = () => ends++;
        try
        {
            using var run = new GameRun();
            run.Step(5);
            int state = AppData.GetInstance().frmBoot_!.State;
            run.Step(5);
            // The game waits behind the splash.
            Assert.Equal((state, 0), (AppData.GetInstance().frmBoot_!.State, ends));
            run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.Return)]);
            run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.Return)]);
            run.AwaitTitle();
            // A key ends the splash.
            Assert.Equal(1, ends);
        }
        finally
        {
            Config.SPLASH = -1;
            SplashScreen.OnFinishedMethod = null;
        }
    }

    [Fact]
    public void A_message_over_the_game_is_answered_by_keys_and_takes_them_from_it()
    {
        using GameRun run = new GameRun().AwaitTitle();
        FormBase title = FormManager.GetInstance().GetTopForm()!;
        Assert.Equal(Dialog.BUTTON_NO, Answer(Dialog.DIALOG_YESNO, null, KeyCode.RightArrow, KeyCode.RightArrow, KeyCode.Return));
        Assert.Equal(Dialog.BUTTON_YES, Answer(Dialog.DIALOG_YESNO, null, KeyCode.Escape));
        Assert.Equal(2, Answer(99, "one,two,three", KeyCode.RightArrow, KeyCode.RightArrow, KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.Return));
        // The game below a message hears none of the keys that answer it.
        Assert.Equal(title, FormManager.GetInstance().GetTopForm());

        int Answer(int type, string? buttons, params KeyCode[] keys)
        {
            Main.GetInstance().StartGUI_Dialog(type, "Title", "A message that is longer than one line of the box can hold", buttons);
            // Waits until there was time to read the message.
            run.Step(12);
            foreach (KeyCode key in keys)
            {
                Assert.True(Main.GetInstance().IsGuiOpen);
                run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)key)]);
                run.Host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)key)]);
                run.Step(3);
            }
            // A message closes with the last of the keys that answer it.
            Assert.False(Main.GetInstance().IsGuiOpen);
            return Main.GetInstance().GetGUI_Result();
        }
    }
}
