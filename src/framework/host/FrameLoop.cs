using System.Diagnostics;

namespace lumet.host;

/// <summary>
/// Runs an application, one step to a frame: input, update, late update, one pass for each pointer event, then the
/// picture. The host and its drawing belong to the thread that runs it.
/// </summary>
public sealed class FrameLoop(IHost host, IHostApp app)
{
    private long next_;
    private volatile bool isEnding_;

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
                case InputKind.KeyDown when events[i].Code == (int)KeyCode.F11:
                    host.Window.Fullscreen = !host.Window.Fullscreen;
                    break;
                case InputKind.Quit:
                    if (app.WantsToQuit()) IsRunning = false;
                    break;
            }
        }
        if (!IsRunning || app.IsQuitting)
        {
            IsRunning = false;
            app.Quit();
            return;
        }
        app.Update();
        app.LateUpdate();
        for (int i = 0; i < events.Count; i++)
            if (events[i].Kind is >= InputKind.MouseDown and <= InputKind.TouchCancel) app.Gui(events[i]);
        host.Gpu.SetTarget(0);
        host.Gpu.Clear(0xFF000000, stencil: true);
        app.Repaint();
        host.Window.Present();
    }

    /// <summary>From any thread: the system wants the program to end. What was played is saved at the next step.</summary>
    public void End() => isEnding_ = true;

    // The next frames make up for a late one, but not for a long stop.
    internal void Wait()
    {
        long frame = Stopwatch.Frequency / Math.Max(1, app.FrameRate), now = Stopwatch.GetTimestamp();
        next_ = Math.Max(next_ + frame, now - frame);
        long between = FindTimeBetween(now);
        while ((now = Stopwatch.GetTimestamp()) < next_)
        {
            if (now >= between)
            {
                if (app.RepaintMoving())
                {
                    host.Window.Present();
                    betweenTime_ = Math.Max(Stopwatch.GetTimestamp() - now, betweenTime_ - betweenTime_ / 8);
                }
                between = FindTimeBetween(Stopwatch.GetTimestamp());
                continue;
            }
            // Windows may sleep two milliseconds longer than asked; the others are on time.
            int rest = (int)((Math.Min(next_, between) - now) * 1000 / Stopwatch.Frequency) + (OperatingSystem.IsWindows() ? -2 : 1);
            if (rest > 0) System.Threading.Thread.Sleep(rest);
            else System.Threading.Thread.Yield();
        }
    }

    /// <summary>How long a picture between two updates takes.</summary>
    private long betweenTime_;

    /// <summary>When to show what moves on, after a picture at this time: as often as the display can, but no update waits for it.</summary>
    private long FindTimeBetween(long shown)
    {
        if (!app.MovesOn) return long.MaxValue;
        long picture = (long)(Stopwatch.Frequency / Math.Max(1, host.Window.RefreshRate)), latest = next_ - betweenTime_;
        // One that fills the screen waits for the display by itself.
        long due = shown + (host.Window.Fullscreen ? picture / 2 : picture);
        if (due <= latest) return due;
        if (latest - shown >= picture * 3 / 4) return latest;
        // Slow ones are tried again after a while.
        betweenTime_ -= betweenTime_ / 8;
        return long.MaxValue;
    }

    // Offered, but not used by this game.

    /// <summary>The application ends after this step.</summary>
    public void Stop() => IsRunning = false;
}
