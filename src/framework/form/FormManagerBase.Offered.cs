using System.Threading;

namespace lumet.tarn.form;

// Offered, but not used by this game.
public partial class FormManagerBase
{
    public void DrawAllForms(bool flush) => drawall_ = true;
    public bool IsDrawAll() => drawall_;
    public bool IsDrawSkip() => drawskip_;
    public void SurfaceChanged() => surfaceChanged_ = true;

    /// <summary>A form that lies above everything and takes no input; null removes it.</summary>
    public void SetPrintForm(FormBase? form)
    {
        if (printForm_ != null) DoMethod(printForm_, CallMethodType.Finish);
        printForm_ = form;
        if (form != null) DoMethod(form, CallMethodType.Init);
    }

    public void ProcessBackKey() => ProcessBackKey(true);

    /// <summary>Handles touches if the form on top is ready for them; otherwise runs the Init and Finish that are due. No form is updated.</summary>
    public void DoTouchEvents()
    {
        if (formStack_.IsEmpty() || GetTopForm()!.formProcMode_ == MODE_PREUPDATE) DispatchTouches();
        else if (CheckInitOrFinish()) ExecuteInitAndFinish();
    }

    public bool LockUpdate() => LockUpdate(null);

    /// <summary>Makes the engine thread wait between two passes of the updates until <see cref="EndSynchronize"/>. Work for the UI thread still runs.</summary>
    public void BeginSynchronize()
    {
        if (IApplication.GetCurrentApp() is not { } app || app.CheckUiThread()) return;
        while ((requestSynchronize_ || synchronizing_) && !app.IsTermination()) Thread.Sleep(PollMs);
        requestSynchronize_ = true;
        while (!synchronizing_ && !app.IsTermination()) Thread.Sleep(PollMs);
    }

    public void EndSynchronize() => requestSynchronize_ = false;

    /// <summary>Finishes the top form.</summary>
    public bool Pop() => Pop(null);

    public void MoveToTop(FormBase form) => Move(form, formStack_.Size() - 1);
    public void MoveToDown(FormBase form) => Move(form, 0);

    private void Move(FormBase form, int index)
    {
        if (!formStack_.RemoveElement(form)) return;
        formStack_.InsertElementAt(form, index);
        ShowSoftLabel(GetTopForm()!);
        drawall_ = true;
        softlabel_ = false;
    }

    /// <summary>Pops everything above the highest main window. The bottom form stays.</summary>
    public void RemoveAllDialogs()
    {
        for (int i = formStack_.Size() - 1; i > 0; i--)
        {
            var form = formStack_.ElementAt(i);
            if (form.CheckMainWindow()) return;
            Pop(form);
        }
    }

    public static bool CheckUsable(FormBase form) => form.formProcMode_ != MODE_FINISH;

    /// <summary>For an application to call when it comes back: the next update then calls the top form's Resume.</summary>
    public virtual void Resume()
    {
        resume_ = true;
        var canvas = Canvas.GetInstance();
        canvas.surfaceManager?.ClearTouchComponent();
        canvas.ClearKeyBuffer();
    }

    public void SetTargetFps(int fps) => tagFps_ = fps;
    public bool IsFrameSkipped() => frameSkipped_;

    public void FrameAdvance()
    {
        if (!pause_) return;
        SetPause(false);
        frameAdvance_ = true;
    }

    public void SetSlow(bool slow)
    {
        if (slow && !common.cfg.Config.DEBUG) return;
        slow_ = slow;
        slowCount_ = 0;
    }

    public bool IsSlow() => slow_;

    public void SetWait(int frames)
    {
        wait_ = frames;
        waitForm_ = GetCurrentForm();
    }

    public FormBase? GetWaitForm() => IsWait() ? waitForm_ : null;

    public void StartVibrator(int ms)
    {
        vibeTime_ = ms;
        vibeFlag_ = 1;
    }
}
