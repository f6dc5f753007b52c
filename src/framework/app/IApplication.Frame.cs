using System.Threading;
using java.lang;
using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>The passes of a frame, in the order in which the host runs them.</summary>
public abstract partial class IApplication
{
    private const int MetricsMs = 1001;
    private const int TemplateFrame = 5;

    /// <summary>The game waits until the splash screen has gone.</summary>
    private SplashScreen? splash_;
    private int delayQuitFrames_;
    private long lastUpdateDisplayMetrics_;
    private long frameBegin_, renderBeginTime_, renderTime_, updateTime_;
    private Action? updateFrame_, lateUpdateFrame_, drawFrame_;

    public virtual int FrameRate => splash_ != null ? SplashScreen.Fps : Math.Max(GetFormManager()?.GetTargetFps() ?? 0, 20);

    public void Update()
    {
        if (bootError_ != null)
        {
            UpdateBootError();
            return;
        }
        Profiler.FrameUpdate();
        bool sampled = Profiler.BeginSample("Update");
        try
        {
            Guard(updateFrame_ ??= UpdateFrame);
        }
        finally
        {
            if (sampled) Profiler.EndSample();
        }
    }

    private void UpdateFrame()
    {
        frameBegin_ = JSystem.CurrentTimeMillis();
        XboxManager.Update();
        KInput.Update();
        if (splash_ == null && HandleShortcuts()) return;
        // When the game quits in the frame that opened a web page, it waits for some frames until the browser has the address.
        if (delayQuitFrames_ > 0)
        {
            quitting_ = --delayQuitFrames_ == 0;
            return;
        }
        if (TerminateCheck(false))
        {
            if (totalFrames_ != Canvas.lastOpenBrowserFrame_) return;
            delayQuitFrames_ = 3;
            quitting_ = false;
            return;
        }
        Image.asyncImageTime_ = 0;
        totalFrames_++;
        commonFramesUpdate_ = true;
        long begin = JSystem.CurrentTimeMillis();
        if (begin - lastUpdateDisplayMetrics_ >= MetricsMs)
        {
            DisplayMetrics.Update();
            lastUpdateDisplayMetrics_ = begin;
        }
        update_ = true;
        try
        {
            if (splash_ != null)
            {
                splash_.Update();
                RaiseUpdated();
                return;
            }
            if (totalFrames_ >= TemplateFrame && !Balloon.HasTemplate()) Balloon.MakeTemplate();
            SoundPlayer.GetInstance().UpdateJingle();
            ExecuteUIMethods();
            ExecuteUpdateMethods();
            CheckReturn();
            StepRoutines();
            OnUpdate();
            RaiseUpdated();
        }
        catch (Exception e)
        {
            Error(e);
        }
        finally
        {
            update_ = false;
        }
        updateTime_ = JSystem.CurrentTimeMillis() - begin;
    }

    public void LateUpdate()
    {
        if (bootError_ != null || quitting_) return;
        Guard(lateUpdateFrame_ ??= () =>
        {
            if (splash_ == null) ExecuteUIMethods();
            Offscreen.UpdateTargets();
        });
    }

    /// <summary>Called for each pointer event. Only runs what waits for the UI thread: open text boxes and message boxes read the event in UpdateGUI.</summary>
    public void Gui(in InputEvent e)
    {
        if (bootError_ == null && splash_ == null) ExecuteUIMethods();
    }

    /// <summary>Draws the frame.</summary>
    public void Repaint()
    {
        renderBeginTime_ = JSystem.CurrentTimeMillis();
        if (bootError_ != null)
        {
            DrawBootError();
            return;
        }
        if (quitting_) return;
        rendering_ = true;
        try
        {
            Guard(drawFrame_ ??= DrawFrame);
        }
        finally
        {
            rendering_ = false;
        }
        renderTime_ = JSystem.CurrentTimeMillis() - renderBeginTime_;
        ReportDrawing();
        if (Config.FAST_LOADER) ServeWorkers();
    }

    public float Passed
    {
        set => Batcher.Passed = value;
    }

    public bool KeepsPicture => FormManagerBase.GetInstance()?.KeepsPicture == true;

    public bool MovesOn => Batcher.MovesOn && !quitting_ && !KeepsPicture;

    public bool RepaintMoving()
    {
        try
        {
            return Batcher.DrawAgain();
        }
        catch (Exception e)
        {
            // This picture only moves the map on between two frames. Without it the map stands still until the next frame, which draws everything anew.
            Log.Error(e);
            Batcher.Break();
            return false;
        }
    }

    /// <summary>Loading goes on in the rest of the frame, as long as there's something to do.</summary>
    private void ServeWorkers()
    {
        long budget = 1000 / FrameRate, now = JSystem.CurrentTimeMillis();
        for (long idleSince = now; now - frameBegin_ < budget && now - idleSince < budget / 2; now = JSystem.CurrentTimeMillis())
        {
            Thread.Sleep(1);
            if (ExecuteUIMethods() > 0) idleSince = JSystem.CurrentTimeMillis();
        }
    }

    private void DrawSplash(SplashScreen splash)
    {
        try
        {
            if (!splash.IsDisposed) splash.Draw();
        }
        catch (Exception e)
        {
            Log.Error("The splash failed.", e);
            splash.End();
        }
        if (splash.IsDisposed) splash_ = null;
    }

    private void DrawFrame()
    {
        if (splash_ != null)
        {
            DrawSplash(splash_);
            return;
        }
        Offscreen.RenderTargets();
        Graphics.InitGUIGroup();
        ExecuteUIMethods();
        // A text box is updated by its opener, who keeps asking whether it has closed. Nobody does that for a message box, so it's updated here.
        if (guiMode_ == GUI_MODE_DIALOG) UpdateGUI();
        if (!IsGuiOpen) Canvas.GetInstance().OnInputUpdate();
        if (termination_) return;
        if (commonFramesUpdate_) Seb.ThisFrameRenderAnimation();
        Seb.ResetThisFrameRender();
        try
        {
            OnDraw();
        }
        catch (Exception e)
        {
            Error(e);
            GetFormManager()?.RemoveAllForms();
        }
        if (Config.GUI_INPUTPANEL) DrawGUI();
        Graphics.EndGUIGroup();
    }
}
