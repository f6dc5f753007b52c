/*
 * Plays the game frame by frame through GameRun and checks what lies around its screens: key
 * input, calls from other threads, the closing window, full screen, a form that throws and
 * questions to a server. A test feeds events into the host's Script or clicks keys on Canvas,
 * steps the run, and then reads the singletons Main, FormManager and Canvas. The test's own thread
 * is the engine's, so calls queued by workers wait until the test steps. Two game runs can share
 * one host, which is how a stored setting is followed into the next start.
 */
using System.Collections;
using System.Threading;
using System.Threading.Tasks;
using java.lang;
using lumet.tarn.form;
using tests.online;

namespace tests.screens;

public class ShellTests
{
    [Fact]
    public void A_tap_between_two_frames_counts_once_and_keys_cost_no_memory()
    {
        using var run = new GameRun();
        run.Step(GameRun.Look);
        var canvas = Canvas.GetInstance();
        // The tap is queued only once the input guard is down, so that the guard can't be why a
        // pulse is missing.
        Assert.True(run.Await(() => !canvas.CheckInputGuard()));
        // Down and up stand in one batch and arrive in the same poll, so the key is already up
        // again when its state is decided.
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.Return), new InputEvent(InputKind.KeyUp, (int)KeyCode.Return)]);
        int pulses = 0;
        // The steps of a frame are made by hand to read the pulse after each round; the rounds
        // after the first show that it doesn't repeat.
        for (int i = 0; i < 5; i++)
        {
            run.Host.Poll();
            KInput.Update();
            canvas.DecideKeyState();
            if (canvas.CheckKeyPulse(Canvas.KEY_SELECT)) pulses++;
        }
        Assert.Equal(1, pulses);
        Assert.False(canvas.CheckKeyState(Canvas.KEY_SELECT));

        // The loop above has already called DecideKeyState, so what a first call may allocate
        // isn't counted here.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) canvas.DecideKeyState();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public async Task Workers_get_their_results_and_nobody_waits_for_an_ended_game()
    {
        // Without using, because the run is disposed of in the middle of the test, while two
        // workers still wait.
        var run = new GameRun();
        run.Step();
        IApplication app = Main.GetInstance();
        int engine = Environment.CurrentManagedThreadId;
        Task<object?> answer = Task.Run(() => app.RunOnUiThread(() => Environment.CurrentManagedThreadId, wait: true));
        Task failure = Task.Run(() => app.RunOnUiThread(() => throw new InvalidTimeZoneException(), wait: true));
        // Both calls are carried out on this thread as the game steps; waiting for the tasks
        // without stepping would never end.
        while (!answer.IsCompleted || !failure.IsCompleted)
        {
            run.Step();
            Thread.Sleep(1);
        }
        Assert.Equal(engine, await answer);
        Assert.IsType<InvalidTimeZoneException>(failure.Exception!.InnerException);

        Task<object?> late = Task.Run(() => app.RunOnUiThread(() => 1, wait: true));
        var forms = FormManager.GetInstance();
        Task<bool> save = Task.Run(forms.WaitLateUpdate);
        while (late.Status != TaskStatus.Running || save.Status != TaskStatus.Running) Thread.Sleep(1);
        // Running only says that a task has begun; the pause gives both time to reach their wait.
        // No step is made from here on, so only Dispose can release them.
        Thread.Sleep(20);
        run.Dispose();
        await Assert.ThrowsAsync<ThreadStopException>(() => late);
        await save.WaitAsync(TimeSpan.FromMinutes(1));
        // Nor does anybody work on the engine any more.
        bool ran = false;
        Exception? refusal = null;
        // The pool might lend this test's own thread, which was the engine's.
        var worker = new Thread(() =>
        {
            refusal = Record.Exception(() => app.RunOnUiThread(() => ran = true, wait: true));
            // This call stands outside Record.Exception: if it threw, the exception would go
            // unhandled on this thread and end the test process.
            app.RunOnUiThread(() => ran = true, wait: false);
        });
        worker.Start();
        worker.Join();
        // What another thread asks of a game that has ended is refused, and never runs.
        Assert.IsType<ThreadStopException>(refusal);
        Assert.False(ran);
    }

    [Fact]
    public void The_closed_window_asks_also_while_a_name_is_written()
    {
        using GameRun run = new GameRun().AwaitTitle();
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run.Step(5);
        var forms = FormManager.GetInstance();
        FormBase newGame = forms.GetTopForm()!;
        Canvas.GetInstance().KeyClick(Canvas.KEY_USER2);
        run.Step(5);
        Assert.True(Main.GetInstance().IsGuiOpen);
        run.Host.Script.Enqueue([new InputEvent(InputKind.Quit)]);
        run.Step(5);
        Assert.False(Main.GetInstance().IsGuiOpen);
        Assert.IsType<DialogForm>(forms.GetTopForm());
        // The way back is no answer that ends the game.
        Canvas.GetInstance().KeyClick(Canvas.KEY_SOFT2);
        Assert.True(run.Await(() => forms.GetTopForm() == newGame, 50, 1), "" + forms.GetTopForm());
        Assert.False(Main.GetInstance().IsTermination());
    }

    [Fact]
    public void The_screen_is_as_the_player_has_set_it()
    {
        // Declared outside the first run, so that the second one can start on the same host.
        NullHost host;
        using (var run = new GameRun())
        {
            host = run.Host;
            run.Step(5);
            MyFormBase settings = AppData.GetInstance().frmBoot_!;
            Assert.Equal((false, 1), (host.Fullscreen, settings.GetTouchValue(GameView.VALUE_SCREEN, 0)));
            host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.F11)]);
            run.Step();
            // F11 fills the screen with the game, and the setting shows it.
            Assert.Equal((true, 0), (host.Fullscreen, settings.GetTouchValue(GameView.VALUE_SCREEN, 0)));
            // Alt and Return do the same, and press no button.
            FormBase? title = FormManager.GetInstance().GetTopForm();
            foreach (bool isFull in (bool[])[false, true])
            {
                // Alt comes in a batch of its own, so it is already held when Return goes down.
                // The screen is full after F11, so the first round leads to the window and the
                // second back to full screen.
                host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.LeftAlt)]);
                host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.Return)]);
                host.Script.Enqueue([new InputEvent(InputKind.KeyUp, (int)KeyCode.Return), new InputEvent(InputKind.KeyUp, (int)KeyCode.LeftAlt)]);
                run.Step(20);
                Assert.Equal((isFull, title), (host.Fullscreen, FormManager.GetInstance().GetTopForm()));
            }
            settings.SetTouchValue(GameView.VALUE_SCREEN, 1);
            // The screen setting brings the game from full screen back into its window.
            Assert.False(host.Fullscreen);
            settings.SetTouchValue(GameView.VALUE_SCREEN, 0);
            AppData.GetInstance().SaveSystem();
        }
        // The window is restored by hand, so that only the saved setting can fill the screen in
        // the next run.
        host.Fullscreen = false;
        using var next = new GameRun(host);
        next.Step(5);
        // A game that was set to fill the screen does so again at its next start.
        Assert.True(host.Fullscreen);
    }

    private sealed class BrokenForm() : MyFormBase(99)
    {
        public override bool Update() => throw new InvalidTimeZoneException("worn out");
    }

    [Fact]
    public void A_failing_screen_is_logged_once_with_its_place_and_the_game_ends_when_the_player_has_read_of_it()
    {
        using var run = new GameRun().Expects<InvalidTimeZoneException>();
        run.Step(5);
        AppData.GetInstance().sysSave.strs![AppData.SYSSAVES_ERROR] = "";
        FormManager.GetInstance().Push(FormManager.GetInstance().GetTopForm()!, new BrokenForm());
        Assert.True(run.Await(() => Dialog.Current != null));
        // Ten more frames give a second failure time to be logged; equal first and last positions
        // of the text then prove that it stands there once.
        run.Step(10);
        Assert.Contains("worn out", run.Errors);
        Assert.Contains("BrokenForm.Update()", run.Errors);
        Assert.Equal(run.Errors.IndexOf("worn out", StringComparison.Ordinal), run.Errors.LastIndexOf("worn out", StringComparison.Ordinal));
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        Assert.True(run.Await(() => ((IHostApp)Main.GetInstance()).IsQuitting));
    }

    [Fact]
    public void A_server_is_asked_while_the_game_runs_on()
    {
        using var run = new GameRun();
        Config.HTTPS = false;
        using var hasSeenFrames = new ManualResetEventSlim();
        // The answer is held back until the event is set, so the three rounds below surely run
        // while the question is open.
        using var server = new StandInServer { Answer = (_, _) => hasSeenFrames.Wait(60000) ? "E121"u8.ToArray() : null };
        IEnumerator question = Main.GetInstance().DoProcOnSrv(server.Address, ["a b", "ü"]);
        for (int i = 0; i < 3; i++)
        {
            Assert.True(question.MoveNext());
            run.Step();
        }
        hasSeenFrames.Set();
        while (question.MoveNext()) run.Step();
        Assert.Equal("E121", IApplication.GetRetOfSrvProc());
        // Parameters are numbered from 1 and form-encoded: the space becomes a plus, and ü its two
        // UTF-8 bytes, C3 and BC.
        Assert.Equal("keyword1=a+b&keyword2=%C3%BC"u8.ToArray(), Assert.Single(server.Requests).Body);

        // An earlier answer isn't taken for one to this question.
        server.Dispose();
        // The result is static and still holds E121 from before, so a question that reaches no
        // server has to clear it.
        question = Main.GetInstance().DoProcOnSrv(server.Address, []);
        while (question.MoveNext()) run.Step();
        Assert.Equal("", IApplication.GetRetOfSrvProc());
    }
}
