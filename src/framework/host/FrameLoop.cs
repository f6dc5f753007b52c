namespace lumet.host;

/// <summary>
/// Runs an application, one step to a frame: input, update, late update, one pass for each pointer event, then the
/// picture. The host and its drawing belong to the thread that runs it. Steps keep their pace however long a picture waits for the display.
/// </summary>
public sealed class FrameLoop(IHost host, IHostApp app, Clock? clock = null)
{
    private readonly Clock clock_ = clock ?? new Clock();
    private volatile bool isEnding_;
    private bool isUpdating_;

    public bool IsRunning { get; private set; }

    public void Run()
    {
        Start();
        while (IsRunning)
        {
            Step();
            Wait();
        }
    }

    public void Start()
    {
        IsRunning = true;
        Begin();
    }

    private void Begin()
    {
        app.Wake();
        app.Start();
        app.Focus(true);
    }

    public void Step()
    {
        if (app.Successor is { } next)
        {
            app = next;
            Begin();
        }
        if (isEnding_)
        {
            app.SaveNow();
            IsRunning = false;
            app.Quit();
            return;
        }
        IReadOnlyList<InputEvent> events = host.Input.Poll();
        for (int i = 0; i < events.Count; i++)
        {
            switch (events[i].Kind)
            {
                case InputKind.FocusLost:
                    host.Audio.Muted = true;
                    app.Focus(false);
                    break;
                case InputKind.FocusGained:
                    host.Audio.Muted = false;
                    app.Focus(true);
                    break;
                case InputKind.KeyDown when events[i].Code == (int)KeyCode.F11 || KInput.IsForWindow((KeyCode)events[i].Code):
                    host.Window.Fullscreen = !host.Window.Fullscreen;
                    break;
                case InputKind.Quit:
                    if (app.WantsToQuit()) IsRunning = false;
                    break;
                case InputKind.ScreenLost:
                    End();
                    return;
            }
        }
        if (!IsRunning || app.IsQuitting)
        {
            IsRunning = false;
            app.Quit();
            return;
        }
        isUpdating_ = true;
        app.Update();
        app.LateUpdate();
        for (int i = 0; i < events.Count; i++)
            if (events[i].Kind is >= InputKind.MouseDown and <= InputKind.TouchCancel) app.Gui(events[i]);
        isUpdating_ = false;
        host.Gpu.SetTarget(0);
        host.Gpu.Clear(0xFF000000, stencil: true);
        double start = clock_.Now;
        Foretell(painting_);
        app.Repaint();
        double end = clock_.Now;
        painting_ = end - start;
        if (app.KeepsPicture) return;
        // Pictures that wait for the display are left out while steps are late: else the world would slow down.
        if (due_ > 0 && end >= due_ + Frame && end - shown_ < 4 * waited_) return;
        Present();
        if (due_ > 0) delay_ += (Math.Min(shown_ - due_, Frame) - delay_) / 8;
    }

    /// <summary>From any thread: the system wants the program to end. What was played is saved at the next step.</summary>
    public void End() => isEnding_ = true;

    /// <summary>
    /// Saves at once, for when the program may end before the next step. To be called on the loop's own thread. During an update nothing is saved, as something
    /// may be half done.
    /// </summary>
    public void SaveNow()
    {
        if (IsRunning && !isUpdating_) app.SaveNow();
    }

    // What happens between two steps. All times are milliseconds of the clock.

    /// <summary>The longest time that counts as waiting for the display. If it took longer to show a picture, the computer has slept meanwhile.</summary>
    private const double LongestWait = 1000;

    /// <summary>When the present step was due; while <see cref="Wait"/> waits, one frame before the next step. 0 during the first step.</summary>
    private double due_;
    private double shown_;
    /// <summary>
    /// Three measured times: how long the last picture waited for the display, how long it took to draw the last picture of a step, and how long to draw the
    /// last one between two steps.
    /// </summary>
    private double waited_, painting_, drawing_;
    /// <summary>The average time from when a step is due until its picture is shown.</summary>
    private double delay_;
    private bool isMoving_;

    private double Frame => 1000.0 / Math.Max(1, app.FrameRate);

    /// <summary>The time between two pictures of the display.</summary>
    private double Refresh => 1000 / Math.Max(1, host.Window.RefreshRate);

    /// <summary>
    /// Tells the application when its next picture will be shown. Moving things are drawn where they are at that moment, or they would seem to jerk.
    /// </summary>
    private void Foretell(double work)
    {
        double ready = clock_.Now + work, refresh = Refresh;
        // When pictures have to wait for the display, the time from one picture to the next is a whole number of the display's refreshes.
        double time = waited_ > refresh / 4 ? shown_ + Math.Ceiling((ready - shown_) / refresh) * refresh : Math.Max(ready, shown_ + refresh);
        app.Passed = (float)Math.Clamp((time - due_ - delay_) / Frame, 0, 1);
    }

    private void Present()
    {
        double start = clock_.Now;
        host.Window.Present();
        shown_ = clock_.Now;
        waited_ = Math.Min(shown_ - start, LongestWait);
    }

    // Waits until the next step is due. When the loop is late, the next steps come sooner, until it has caught up. If it's late by more than one frame and the
    // time that the last picture waited for the display, the rest of the delay is never made up for.
    internal void Wait()
    {
        double frame = Frame, next = Math.Max(due_ + frame, clock_.Now - frame - waited_);
        due_ = next - frame;
        if (app.MovesOn != isMoving_)
        {
            isMoving_ = !isMoving_;
            // Movements must keep step with the display. Without any, the loop doesn't wait for the display, as the window may be covered.
            host.Window.SetVSync(isMoving_ || host.Window.Fullscreen);
        }
        // Pictures between two steps are left out where they take too long. After a while they are tried again.
        drawing_ *= 0.98;
        double picture = Refresh, between = shown_ + picture - drawing_ - waited_;
        for (double now; (now = clock_.Now) < next;)
        {
            // Between two steps a picture is only drawn if there's time for that. If the picture then has to wait for the display, the next step may be a
            // little late.
            if (!app.MovesOn || Math.Max(between, now) + drawing_ > next) clock_.SleepUntil(next);
            else if (now < between) clock_.SleepUntil(between);
            else
            {
                ShowMoving();
                // Where the processor draws, it has half of the time for other things.
                between = now + Math.Max(picture, 2 * drawing_);
            }
        }
        due_ = next;
    }

    private void ShowMoving()
    {
        double start = clock_.Now;
        Foretell(drawing_);
        if (!app.RepaintMoving()) return;
        drawing_ = clock_.Now - start;
        Present();
    }

    // Offered, but not used by this game.

    /// <summary>Ends the loop after this step.</summary>
    public void Stop() => IsRunning = false;
}
