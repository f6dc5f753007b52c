using System.Threading;
using System.Threading.Tasks;
using global::main;
using java.lang;
using lumet.host;
using lumet.tarn.ui;

namespace tests.screens;

public class ShellTests
{
    [Fact]
    public void A_tap_between_two_frames_counts_once_and_keys_cost_no_memory()
    {
        using var run = new GameRun();
        run.Step(5);
        Canvas canvas = Canvas.GetInstance();
        Assert.True(run.Await(() => !canvas.CheckInputGuard()));
        run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.Return), new InputEvent(InputKind.KeyUp, (int)KeyCode.Return)]);
        int pulses = 0;
        for (int i = 0; i < 5; i++)
        {
            run.Host.Poll();
            KInput.Update();
            canvas.DecideKeyState();
            if (canvas.CheckKeyPulse(Canvas.KEY_SELECT)) pulses++;
        }
        Assert.Equal(1, pulses);
        Assert.False(canvas.CheckKeyState(Canvas.KEY_SELECT));

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) canvas.DecideKeyState();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public async Task Workers_get_their_results_and_nobody_waits_for_an_ended_game()
    {
        var run = new GameRun();
        run.Step();
        IApplication app = Main.GetInstance();
        int engine = Environment.CurrentManagedThreadId;
        Task<object?> answer = Task.Run(() => app.RunOnUiThread(() => Environment.CurrentManagedThreadId, true));
        Task failure = Task.Run(() => app.RunOnUiThread(() => throw new InvalidTimeZoneException(), true));
        while (!answer.IsCompleted || !failure.IsCompleted)
        {
            run.Step();
            Thread.Sleep(1);
        }
        Assert.Equal(engine, await answer);
        Assert.IsType<InvalidTimeZoneException>(failure.Exception!.InnerException);

        Task<object?> late = Task.Run(() => app.RunOnUiThread(() => 1, true));
        while (late.Status != TaskStatus.Running) Thread.Sleep(1);
        Thread.Sleep(20);
        run.Dispose();
        await Assert.ThrowsAsync<ThreadStopException>(() => late);
    }
}
