using desktop;
using SDL;
using tests.screens;

namespace benchmarks;

// How closely the map follows the mouse that drags it, on a computer that has time for the game alone: its clock goes on only while this thread works,
// sleeps or waits for the display.
internal static partial class Limits
{
    private const int Speed = 600, DragMs = 1500, Drags = 5;

    private sealed class OwnClock : Clock
    {
        private double slept_;

        public override double Now => Limits.Now() + slept_;

        public override void SleepUntil(double time) => slept_ += Math.Max(0, time - Now);
    }

    /// <summary>Stands in for a display of 60 Hz, and for a mouse that drags the map aside at an even speed.</summary>
    private sealed class Desk(IHost host, OwnClock clock) : IHost, IWindow, IInput
    {
        private const double Refresh = 1000 / 60.0;

        private double pressed_ = double.MaxValue;
        private bool wasPressed_;

        /// <summary>When each picture was shown, and where the mouse ("hand") and the map were, in pixels.</summary>
        public List<(double Time, float Hand, float Map)> Shown { get; } = [];

        public IWindow Window => this;
        public IGpu Gpu => host.Gpu;
        public IInput Input => this;
        public IAudio Audio => host.Audio;
        public IDevice Device => host.Device;
        public int Width => host.Window.Width;
        public int Height => host.Window.Height;
        public bool Fullscreen { get; set; }
        public void Resize(int width, int height) { }
        public void SetVSync(bool on) { }

        public void Present()
        {
            host.Window.Present();
            clock.SleepUntil((Math.Floor(clock.Now / Refresh) + 1) * Refresh);
            if (pressed_ <= clock.Now) Shown.Add((clock.Now, Hand, -AppData.GetInstance().frmGame.SeenX * ScreenArea.Current.Scale));
        }

        public void Press() => pressed_ = clock.Now;

        public void Release() => pressed_ = double.MaxValue;

        private float Hand => MathF.Round(Width * 3 / 4 - (float)Math.Clamp(clock.Now - pressed_, 0, DragMs) * Speed / 1000);

        public (float X, float Y)? Dragging => pressed_ <= clock.Now ? (Hand, Height / 2) : null;

        public IReadOnlyList<InputEvent> Poll()
        {
            bool isPressed = pressed_ <= clock.Now;
            InputKind kind = isPressed == wasPressed_ ? InputKind.MouseMove : isPressed ? InputKind.MouseDown : InputKind.MouseUp;
            wasPressed_ = isPressed;
            return Events = [new InputEvent(kind, 0, Hand, Height / 2)];
        }

        public IReadOnlyList<InputEvent> Events { get; private set; } = [];
        public int PadCount => 0;
        public string PadName(int pad) => "";
        public bool PadButton(int pad, int button) => false;
        public float PadAxis(int pad, int axis) => 0;
        public void BeginText(int x, int y, int width, int height) { }
        public void EndText() { }
        public void Dispose() => host.Dispose();
    }

    /// <param name="drawer">"card", whose work costs this thread nothing, or "processor".</param>
    private static void Motion(string drawer)
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        var clock = new OwnClock();
        using var desk = new Desk(
            drawer == "card" ? new NullHost(1920, 1080) { IsLogging = false, KeepsPixels = false } : new Screen(new SdlHost("benchmark", (1920, 1080))), clock);
        using var run = new GameRun(screen: desk, clock: clock);
        World world = GrownRealm.Begin(run);
        GrownRealm.Grow(run, world);
        var state = AppData.GetInstance();
        state.debugAutoSaveOff = true;
        GrownRealm.Settle(run, 300);
        double rate = 0, lag = 0, uneven = 0, still = 0, dragged = 0;
        for (int i = 0; i < Drags;)
        {
            state.save.ints![AppData.SAVEI_TIME] = Noon;
            state.frmGame.SetCursor(0, world.map.stepZ * world.map.height / 2);
            GrownRealm.Settle(run, 20);
            double rest = Work(() => run.Play(30));
            desk.Shown.Clear();
            desk.Press();
            double drag = Work(() => run.Play(30));
            run.Play(5);
            // The map doesn't follow the first pixels of a drag, which only tell it from a click. So it stays behind by these, which is no delay.
            float lost = desk.Shown[^1].Hand - desk.Shown[^1].Map;
            desk.Release();
            run.Play(5);
            // When a message has covered the map, the map stands still behind it, and this drag doesn't count.
            if (FormManager.GetInstance().GetTopForm() != state.frmGame) continue;
            i++;
            still += rest;
            dragged += drag;
            List<(double Time, float Hand, float Map)> shown = desk.Shown.FindAll(one => one.Time > desk.Shown[0].Time + 300 && one.Time < desk.Shown[0].Time
                + DragMs);
            double time = shown[^1].Time - shown[0].Time;
            double[] ways = [.. shown.Zip(shown.Skip(1), (one, next) => (double)Math.Abs(next.Map - one.Map))];
            rate += ways.Count(way => way > 0) * 1000 / time / Drags;
            // Each picture stays on the display until the next one. On average it's half of that time old, which is part of the delay.
            lag += (shown.Average(one => Math.Abs(one.Hand - one.Map - lost)) * 1000 / Speed + time / ways.Length / 2) / Drags;
            uneven += ways.Max() / ways.Average() / Drags;
        }
        string what = $"map dragged at 1920 x 1080, the {drawer} draws: ";
        Tell(what + "pictures a second", rate, "", drawer == "card" ? 55 : 40, isLeast: true);
        Tell(what + "behind the hand", lag, "ms", 20);
        Tell(what + "longest way beside the mean", uneven, "times", 2);
        Tell(what + "work beside a still map", dragged / still, "times", 2);

        static double Work(Action play)
        {
            double start = Now();
            play();
            return Now() - start;
        }
    }
}
