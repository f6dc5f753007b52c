/*
 * Runs FrameLoop against made-up hosts, apps and clocks and checks its pace, its order of calls
 * and how it ends. SetClock is moved by the updates and drawing of Walker and by the waits of
 * SlowDisplay, so minutes pass without real waiting and with the same result on each run. Recorder
 * only writes down what it's told, for the tests about order. The loop is driven by Start and then
 * by Step, with Wait after each Step where time matters.
 */
using lumet.host;

namespace tests.host;

public class FrameLoopTests
{
    private sealed class Recorder : IHostApp
    {
        public readonly List<string> Calls = [];
        public bool MayQuit;
        public Action? OnUpdate;
        public bool IsQuitting => false;
        /// <summary>
        /// At 1000 steps a second a step is due after one millisecond, which suits the tests that
        /// call Step without Wait on the loop's own clock.
        /// </summary>
        public int FrameRate => 1000;
        public void Wake() => Calls.Add("wake");
        public void Start() => Calls.Add("start");
        public void SaveNow() => Calls.Add("save");
        /// <summary>
        /// A test's own action replaces the entry, so "update" isn't written down while OnUpdate is
        /// set.
        /// </summary>
        public void Update() => (OnUpdate ?? (() => Calls.Add("update")))();
        public void LateUpdate() => Calls.Add("late");
        public void Gui(in InputEvent e) => Calls.Add("gui " + e.Kind);
        public void Repaint() => Calls.Add("repaint");
        public void Focus(bool on) => Calls.Add("focus " + on);
        public void Pause(bool on) => Calls.Add("pause " + on);
        public bool WantsToQuit() => MayQuit;
        public void Quit() => Calls.Add("quit");
    }

    /// <summary>Time passes only where somebody works, sleeps or waits.</summary>
    private sealed class SetClock : Clock
    {
        public double Time = 5;
        public override double Now => Time;
        /// <summary>
        /// A time already past leaves the clock where it is. Without the Max a late loop would turn
        /// time back.
        /// </summary>
        public override void SleepUntil(double time) => Time = Math.Max(Time, time);
    }

    /// <summary>A display that lets each picture wait: for these times in turn, or until it shows the next one.</summary>
    private sealed class SlowDisplay(SetClock clock, float rate, params double[] waits) : IHost, IWindow
    {
        private readonly NullHost rest_ = new();
        private int count_;

        public Action? OnShown;
        public IWindow Window => this;
        public IGpu Gpu => rest_;
        public IInput Input => rest_;
        public IAudio Audio => rest_;
        public IDevice Device => rest_;
        public int Width => 240;
        public int Height => 320;
        public bool Fullscreen { get; set; }
        public float RefreshRate => rate;
        public void Resize(int width, int height) { }
        public void SetVSync(bool on) { }
        public void Dispose() => rest_.Dispose();

        public void Present()
        {
            // Without waits the clock goes to the next refresh strictly after now: at 60 Hz and 20
            // ms that is (1 + 1) × 1000 / 60 = 33.3. A picture that is ready exactly on a refresh
            // waits for the one after it.
            clock.Time = waits.Length > 0 ? clock.Time + waits[count_++ % waits.Length] : (Math.Floor(clock.Time * rate / 1000) + 1) * 1000 / rate;
            // The clock is moved first, so the callback reads the time at which the picture is
            // seen.
            OnShown?.Invoke();
        }
    }

    /// <summary>Something that goes on by one with each update, and is seen on its way.</summary>
    private sealed class Walker(SetClock clock, double work, double drawing) : IHostApp
    {
        public int Updates;
        public float Place;
        public float Passed { get; set; }
        public bool MovesOn { get; set; } = true;
        public bool IsQuitting => false;
        public int FrameRate => 20;
        public void Wake() { }
        public void Start() { }
        public void LateUpdate() { }
        public void Gui(in InputEvent e) { }
        public void Focus(bool on) { }
        public void Pause(bool on) { }
        public bool WantsToQuit() => true;
        public void Quit() { }

        public void Update()
        {
            Updates++;
            clock.Time += work;
        }

        public void Repaint() => Draw();

        public bool RepaintMoving()
        {
            Draw();
            return true;
        }

        private void Draw()
        {
            // The place is whole updates plus Passed, the share the loop has set. It's noted
            // before the drawing time is added, so it belongs to the moment when drawing began.
            Place = Updates + Passed;
            clock.Time += drawing;
        }
    }

    [Theory]
    [InlineData(60, 55, "")]
    [InlineData(120, 55, "")]
    [InlineData(144, 55, "")]
    [InlineData(30, 20, "")]
    [InlineData(60, 55, "0")]
    [InlineData(60, 55, "4")]
    [InlineData(60, 55, "7")]
    [InlineData(60, 40, "17")]
    [InlineData(60, 20, "33")]
    [InlineData(60, 20, "4 33")]
    [InlineData(144, 20, "33 4 17 0 7")]
    [InlineData(60, 0, "1000")]
    [InlineData(60, 3, "0 0 0 300")]
    public void However_long_pictures_wait_for_the_display_the_world_takes_20_steps_a_second(float rate, int least, string waiting)
    {
        // "4 33" becomes waits of 4 and 33 ms in turn. An empty text gives no waits, and the
        // display then keeps to its refresh rate.
        double[] waits = Array.ConvertAll(waiting.Split(' ', StringSplitOptions.RemoveEmptyEntries), double.Parse);
        foreach (double work in (double[])[1, 8, 30])
            foreach (bool moves in (bool[])[true, false])
            {
                var clock = new SetClock();
                var display = new SlowDisplay(clock, rate, waits);
                var app = new Walker(clock, work, drawing: 2) { MovesOn = moves };
                var loop = new FrameLoop(display, app, clock);
                List<(double Time, float Place)> shown = [];
                display.OnShown = () => shown.Add((clock.Time, app.Place));
                loop.Start();
                const int Seconds = 60;
                for (double end = clock.Time + Seconds * 1000; clock.Time < end; loop.Wait()) loop.Step();
                string what = $"{rate} Hz, waits {waiting}, work {work}, moves {moves}";
                // A minute should bring 60 × 20 = 1200 updates. The room of 22 is about one
                // second's worth, either way.
                Assert.True(Math.Abs(app.Updates - Seconds * 20) <= 22, $"{what}: {app.Updates} updates");
                double pictures = shown.Count / (double)Seconds;
                // The full number of pictures is asked for only when things move and updates are
                // short. Otherwise 10 a second will do, or fewer where the row itself expects
                // fewer.
                Assert.True(pictures >= (moves && work < 10 ? least : Math.Min(least, 10)), $"{what}: {pictures} pictures a second");
                // A still picture is shown once for each step.
                Assert.True(moves || pictures <= 20.1, $"{what}: {pictures} pictures a second");
                // What is seen keeps to the clock, and never goes back.
                for (int i = shown.Count / 2; moves && i < shown.Count; i++)
                {
                    // Both are in steps of 50 ms, so an even way equals the time. The loop starts
                    // halfway through, which leaves the start-up out and keeps i - 1 valid.
                    double way = shown[i].Place - shown[i - 1].Place, time = (shown[i].Time - shown[i - 1].Time) / 50;
                    // The place may be off by one step plus the longest wait, so a wait of 300 ms
                    // allows 1 + 6 = 7 steps.
                    Assert.True(way >= 0 && Math.Abs(way - time) <= 1 + waits.DefaultIfEmpty().Max() / 50, $"{what}: {way} in {time} at {shown[i].Time}");
                    // What moves on the screen doesn't jump, as long as the display keeps its rate and each step is ready for the next picture.
                    Assert.True(work + 2 > 1000 / rate || waits.DefaultIfEmpty().Max() > 1000 / rate + 1 || way <= 2 * 20 / pictures, $"{what}: {way} at {shown[i].Time}");
                }
            }
    }

    /// <summary>Wherever the loop was when somebody closed the lid. On a slow computer each step is late from then on, and must be seen all the same.</summary>
    [Theory]
    [InlineData(true, 5)]
    [InlineData(true, 60)]
    [InlineData(false, 5)]
    [InlineData(false, 60)]
    public void A_computer_that_has_slept_for_an_hour_makes_up_for_a_second_at_most(bool duringPicture, double work)
    {
        var clock = new SetClock();
        var display = new SlowDisplay(clock, 60);
        var app = new Walker(clock, work, drawing: 2);
        var loop = new FrameLoop(display, app, clock);
        const double Hour = 3_600_000;
        int shown = 0;
        loop.Start();
        Play(2);
        if (duringPicture)
            display.OnShown = () =>
            {
                // The hour passes while the picture waits for the display. The callback then
                // removes itself, or each further picture would take an hour too.
                clock.Time += Hour;
                display.OnShown = null;
            };
        else clock.Time += Hour;
        // This step meets the hour that has passed, which is 72000 steps of 50 ms. Counting starts
        // only after it, so what follows shows whether the loop still tries to catch up.
        loop.Step();
        loop.Wait();
        display.OnShown = () => shown++;
        int before = app.Updates;
        Play(10);
        // At most a second is made up: 200 updates plus 22. The lower end follows the slower of
        // step and work: 10000 / 50 = 200 for 5 ms, and 10000 / 80 = 125 for 60 ms.
        Assert.InRange(app.Updates - before, 10 * 1000 / Math.Max(work + 20, 50), 10 * 20 + 22);
        Assert.True(shown > 50, $"{shown} pictures");

        void Play(int seconds)
        {
            for (double end = clock.Time + seconds * 1000; clock.Time < end; loop.Wait()) loop.Step();
        }
    }

    /// <summary>Windows may say so at any moment, on the loop's own thread.</summary>
    [Fact]
    public void Whoever_ends_the_session_gets_a_save_at_once_but_never_of_half_an_update()
    {
        var app = new Recorder();
        var loop = new FrameLoop(new NullHost(), app);
        loop.Start();
        // No update is running here, so the save comes during the call itself.
        loop.SaveNow();
        Assert.Equal("save", app.Calls[^1]);
        app.Calls.Clear();
        // The save is now asked for from inside Update, when the world is only half moved on, and
        // the step must end without one.
        app.OnUpdate = loop.SaveNow;
        loop.Step();
        Assert.DoesNotContain("save", app.Calls);
    }

    [Fact]
    public void One_frame_after_another()
    {
        var host = new NullHost();
        var app = new Recorder();
        var loop = new FrameLoop(host, app);
        loop.Start();
        // Each entry holds the input for one Step. The key press doesn't show up among the gui
        // calls expected below, while both mouse events do, after the update and before the
        // repaint.
        host.Script.Enqueue([new(InputKind.KeyDown, 'a'), new(InputKind.MouseDown, 0, 1, 1), new(InputKind.MouseUp, 0, 1, 1)]);
        host.Script.Enqueue([new(InputKind.FocusLost)]);
        host.Script.Enqueue([new(InputKind.FocusGained), new(InputKind.Quit)]);
        loop.Step();
        Assert.Equal(["wake", "start", "focus True", "update", "late", "gui MouseDown", "gui MouseUp", "repaint"], app.Calls);
        loop.Step();
        Assert.True(host.Muted);
        // The game may keep the window open.
        loop.Step();
        // Regaining focus has switched the sound back on. MayQuit is still false, so the request
        // to quit was refused and the loop goes on.
        Assert.Equal((false, true), (host.Muted, loop.IsRunning));
        app.MayQuit = true;
        host.Script.Enqueue([new(InputKind.Quit)]);
        app.Calls.Clear();
        loop.Step();
        // Once the app agrees, the step does nothing but quit: no update and no repaint. That's
        // why the host has shown 3 frames after four steps.
        Assert.Equal(["quit"], app.Calls);
        Assert.False(loop.IsRunning);
        Assert.Equal(3, host.Frames);
    }
}
