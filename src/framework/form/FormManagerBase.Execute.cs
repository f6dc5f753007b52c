/*
 * Runs the updates of one frame by repeating RunPass until a pass reports that the frame is done.
 * A pass waits for any worker that holds the updates back, runs due Resume, Init and Finish calls,
 * and then updates the top form unless a pause, a wait, a panel or a worker prevents it. The
 * form's formProcMode_ leads from MODE_PREUPDATE over MODE_UPDATE to MODE_DRAW, where it stays
 * until OnDraw sets it back, so Execute and OnDraw have to alternate. EndPass closes the frame and
 * releases threads that wait for it.
 */
using java.lang;
using lumet.tarn.panel;
using lumet.tarn.system;
using lumet.tarn.system.notification.ui;

namespace lumet.tarn.form;

/// <summary>
/// A frame's updates. A normal frame is two passes: the first updates the top form, the second finds it waiting to be drawn
/// and closes the frame.
/// </summary>
public partial class FormManagerBase
{
    /// <summary>Slow motion updates the forms in every 20th pass.</summary>
    private const int SlowRate = 20;
    /// <summary>
    /// After a gap this long, GetUpdateCount makes up for no lost frames.
    /// </summary>
    private const int NoCatchUpMs = 1000;

    private static long Now() => JSystem.CurrentTimeMillis();

    /// <summary>Runs one frame of updates.</summary>
    public bool Execute()
    {
        while (!RunPass())
        {
        }
        endUpdateTime_ = Now();
        var top = GetTopForm();
        bool skips = top == null || top.formProcMode_ is MODE_INIT or MODE_FINISH
            || Config.DEBUG_SLOW && Canvas.GetInstance().CheckKeyState(Canvas.KEY_ASTERISK);
        // Null makes GetUpdateCount drop the remainder and the catching up, since it does both
        // only for the form that was on top at the end of the last frame.
        endUpdateForm_ = skips ? null : top;
        return true;
    }

    private bool RunPass()
    {
        bool entered = false;
        try
        {
            return _execute(ref entered);
        }
        catch
        {
            if (LumetBase.GetInstance() is { } client) client.reserveSaveEnable = true;
            throw;
        }
        finally
        {
            // Only a pass that got through EnterPass may leave. If the count of running passes
            // didn't return to zero, LockUpdate would keep a worker waiting.
            if (entered) LeavePass();
        }
    }

    /// <summary>
    /// True ends the frame, false asks for another pass. The entered flag tells RunPass whether
    /// EnterPass has been reached, also when an exception ends the pass.
    /// </summary>
    private bool _execute(ref bool entered)
    {
        var app = IApplication.GetCurrentApp()!;
        var canvas = Canvas.GetInstance();
        var surfaces = canvas.surfaceManager;
        thread_ = JThread.CurrentThread();
        // An empty stack has nothing to update, but a failed form change must still reach
        // ExecuteInitAndFinish, which rescues or throws, and an open dialog keeps the passes
        // going.
        if (formStack_.IsEmpty() && !HasFailed && !(Config.GUI_DIALOG && Dialog.Current != null)) return true;
        if (app.IsTermination()) return StopAll();
        lastVisibleActivity_ = app.Visibe();
        // While hidden, no pass is entered, and the sleep keeps the loop from spinning. Execute
        // still renews endUpdateTime_, so the hidden time isn't caught up later.
        if (!lastVisibleActivity_)
        {
            endUpdateForm_ = null;
            SoundPlayer.GetInstance().Suspend();
            IApplication.Sleep(100);
            return true;
        }
        SoundPlayer.GetInstance().Resume();
        // The forms prepare their next picture for the size that the window has now.
        surfaces?.DoAdjustSurfaceLayout();
        NotifyManager.GetInstance()?.UpdateValues();

        EnterPass();
        entered = true;
        // No two updates have the same time, however short the frames are: if the time has changed while the game was being saved, the game has gone on.
        updateStartTime_ = Math.Max(Now(), updateStartTime_ + 1);
        SaveRecorderBase.GetInstance()?.Lock();
        RunResume();
        ExecuteInitAndFinish();
        if (app.IsTermination()) return StopAll();
        if (showTerminationDialog_ && !AskTermination()) return true;
        // The first run finishes forms before it initializes others, so a form that an Init has
        // popped is still waiting for its Finish. This run handles it before the updates.
        ExecuteInitAndFinish();

        // Passes 1 to 19 end the frame here with touches still handled; the 20th goes on to the
        // update.
        if (slow_ && ++slowCount_ % SlowRate != 0)
        {
            canvas.DecideKeyState();
            DispatchTouches();
            return EndPass(app);
        }
        if (pause_ || asyncThread_ is not null)
        {
            PreUpdate();
            DispatchTouches();
            return EndPass(app);
        }
        // Set here and cleared in EndPass, so the client updates once per frame, not once per
        // pass. If it changed the top form, a new pass runs the Init first.
        if (!serviceUpdate_)
        {
            serviceUpdate_ = true;
            var top = GetTopForm();
            LumetBase.GetInstance()?.Update();
            if (GetTopForm() != top) return false;
        }
        for (int i = 0; i < formStack_.Size() - 1; i++) formStack_.ElementAt(i).continuousUpdate_ = 0;
        if (!ProcPanelAndWait() && !UpdateForms()) return false;
        // FrameAdvance has lifted the pause. This point is reached only once the forms need no
        // further pass, so the pause returns after one whole frame.
        if (frameAdvance_)
        {
            SetPause(true);
            frameAdvance_ = false;
        }
        return EndPass(app);
    }

    /// <summary>
    /// Empties the stack without calling Finish on the forms. The result is true, so that callers
    /// can end the frame with it.
    /// </summary>
    private bool StopAll()
    {
        StopAsyncThread();
        formStack_.RemoveAllElements();
        SaveRecorderBase.GetInstance()?.Unlock(true);
        return true;
    }

    /// <summary>
    /// The request stays set until a Resume returns true; a top form still in MODE_INIT or
    /// MODE_FINISH isn't called and leaves it for the next pass.
    /// </summary>
    private void RunResume()
    {
        if (!resume_ || GetTopForm() is not { } top) return;
        currentForm_ = top;
        try
        {
            if (top.formProcMode_ is not (MODE_INIT or MODE_FINISH) && DoMethod(top, CallMethodType.Resume)) resume_ = false;
            else Warn(top, " の Resume() で false が返されました。");
        }
        finally
        {
            currentForm_ = null;
        }
    }

    private void DispatchTouches()
    {
        Canvas.GetInstance().surfaceManager?.DoEvents();
        if (CheckInitOrFinish()) ExecuteInitAndFinish();
    }

    /// <summary>True when an open text panel or a wait keeps the forms from updating.</summary>
    private bool ProcPanelAndWait()
    {
        bool stopped = false;
        if (FepPanel.IsOpen())
        {
            if (FepPanel.GetInstance()!.Update()) ExecuteInitAndFinish();
            if (Config.GUI_INPUTPANEL)
            {
                PreUpdate();
                stopped = true;
            }
        }
        if (stopped || formStack_.IsEmpty() || wait_ < 1) return stopped;
        ProcWait();
        // Read again after ProcWait: if the wait has just ended, the forms update in this same
        // pass.
        return wait_ > 0;
    }

    /// <summary>False when the top form was updated and the frame needs another pass.</summary>
    private bool UpdateForms()
    {
        // Goes round again when the top form has finished or changed, so the form beneath gets its
        // update in the same pass. A form whose Finish returned false stays in MODE_FINISH and
        // ends the loop.
        while (GetTopForm() is { } top)
        {
            if (top.formProcMode_ == MODE_PREUPDATE)
            {
                Canvas.GetInstance().surfaceManager?.DoEvents();
                if (CheckInitOrFinish())
                {
                    ExecuteInitAndFinish();
                    if (wait_ > 0) return true;
                }
                // Touch handlers may have pushed or popped forms; the new top form then starts
                // from its own mode.
                if (GetTopForm() != top) continue;
                PreUpdate();
                top.formProcMode_ = MODE_UPDATE;
            }
            else if (top.formProcMode_ != MODE_UPDATE) return true;

            if (!UpdateForm(top, GetUpdateCount(top)))
            {
                top.continuousUpdate_++;
                return false;
            }
            ExecuteInitAndFinish();
            if (wait_ > 0) return true;
        }
        return true;
    }

    /// <summary>True when the form is finishing afterwards.</summary>
    private bool UpdateForm(FormBase form, int count)
    {
        bool finishing = false;
        currentForm_ = form;
        try
        {
            for (int i = 0; i < count; i++)
            {
                frameSkipped_ = i > 0;
                // An open text panel counts as a finished update, so the form moves on to
                // MODE_DRAW without its Update being called.
                bool done = FepPanel.IsOpen() || DoMethod(form, CallMethodType.Update);
                // An Update that popped its own form has set MODE_FINISH, which mustn't be
                // overwritten.
                if (done && form.formProcMode_ == MODE_UPDATE) form.formProcMode_ = MODE_DRAW;
                finishing = form.formProcMode_ == MODE_FINISH;
                if (GetTopForm() != form) break;
                // Back to MODE_UPDATE before a repeat, so that the last Update decides whether the
                // form is ready to be drawn.
                if (i + 1 < count && form.formProcMode_ == MODE_DRAW) form.formProcMode_ = MODE_UPDATE;
            }
        }
        finally
        {
            frameSkipped_ = false;
            currentForm_ = null;
        }
        return finishing;
    }

    /// <summary>How often the form updates in this pass: by its own rate, and more when frames were lost.</summary>
    private int GetUpdateCount(FormBase form)
    {
        int target = Math.Max(GetTargetFps(), 1);
        int rate = form.updateFrameRate_;
        if (form != endUpdateForm_) frameRateBuf_ = 0;
        int count = 1;
        // The remainder in milliseconds is carried along in frameRateBuf_. With rate 20 and target
        // 30, step is 50 and a frame 33: the remainders -17, -34 and -1 give the counts 1, 1 and
        // 0.
        if (rate > 0)
        {
            int step = Math.Max(1000 / rate, 1);
            int rest = frameRateBuf_ + 1000 / target - step;
            int more = rest / step;
            frameRateBuf_ = rest - more * step;
            count = more + Math.Max(1, rate / target);
        }
        if (form != endUpdateForm_ || !form.frameSkip_) return count;
        long lost = Now() - endUpdateTime_;
        if (lost >= NoCatchUpMs) return count;
        // At most two frames are made up for: 66 ms at target 30.
        lost = Math.Min(lost, 2000 / target);
        int updateRate = rate == -1 ? target : rate;
        // The 0.1 offsets the truncation: 66 / 33.3 is 1.98, which would become 1 but gives 2 this
        // way. A rate of 0 divides to infinity, adds nothing and leaves count as it is.
        return Math.Max(count, (int)(lost / (1000f / updateRate) + 0.1f));
    }

    /// <summary>Runs one life-cycle method of a form.</summary>
    public virtual bool DoMethod(FormBase form, CallMethodType type, Graphics? g = null)
    {
        switch (type)
        {
            case CallMethodType.Init: return form.Init();
            case CallMethodType.Resume: return form.Resume();
            case CallMethodType.Finish: return form.Finish();
            case CallMethodType.Suspend:
                form.Suspend();
                return true;
            case CallMethodType.Update:
                // Set before the call, so it holds even if Update throws.
                form.updated_ = true;
                if (!Profiler.enabled_) return form.Update();
                Profiler.ReadySample();
                using (new Profiler.Controller(Profiler.BeginSample(form.GetTypeName() + ".Update"))) return form.Update();
            case CallMethodType.Draw:
                if (!Profiler.enabled_)
                {
                    form.Draw(g!);
                    return true;
                }
                Profiler.ReadySample();
                using (new Profiler.Controller(Profiler.BeginSample(form.GetTypeName() + ".Draw"))) form.Draw(g!);
                return true;
            default: return true;
        }
    }

    /// <summary>
    /// Clearing waitLateUpdate_ releases a worker in WaitLateUpdate. Park comes after the frame's
    /// work, so a thread in BeginSynchronize gets its turn between two frames.
    /// </summary>
    private bool EndPass(IApplication app)
    {
        SaveRecorderBase.GetInstance()?.Unlock(true);
        waitLateUpdate_ = false;
        OnUpdated();
        serviceUpdate_ = false;
        Park();
        return !app.IsTermination() || StopAll();
    }

    protected void OnUpdated()
    {
        // A false softlabel_, as Move sets it, leaves out one refresh of the soft keys.
        if (softlabel_) Canvas.GetInstance().UpdateSoftLabel();
        softlabel_ = true;
        Canvas.BackLight(true);
        long now = Now();
        if (now - profilerTime_ >= 1000)
        {
            Profiler.SecondUpdate();
            profilerTime_ = now;
        }
        if (tagFps_ > 0) MeasureFrame(now);
        Updated();
    }

    private void MeasureFrame(long now)
    {
        // If the clock was set back, one frame's nominal length is used, 33 ms at 30 frames per
        // second. The caller has made sure that tagFps_ isn't 0.
        long elapsed = now < oldTime_ ? 1000 / tagFps_ : now - oldTime_;
        oldTime_ = now;
        if (now - fpsTime_ >= 1000)
        {
            fps_ = Math.Max(1, frameCount_);
            frameCount_ = 0;
            fpsTime_ = now;
        }
        else frameCount_++;
        // 1 asks for a start, 2 means running. The guard of case 2 also counts down: 100 ms at 33
        // ms a frame goes 67, 34, 1, -32 and stops in the fourth frame after the start.
        switch (vibeFlag_)
        {
            case 1:
                Canvas.Vibrator(50);
                vibeFlag_ = 2;
                break;
            case 2 when (vibeTime_ -= (int)elapsed) <= 0:
                StopVibrator();
                break;
        }
    }
}
