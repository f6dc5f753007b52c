using java.lang;
using java.util;
using lumet.tarn.native;

namespace lumet.tarn.form;

/// <summary>
/// Owns the stack of screens and drives it: <see cref="Execute"/> runs a frame's updates, <see cref="OnDraw"/> draws it.
/// Screens may be pushed, popped and replaced from any thread; the stack itself changes on the UI thread only.
/// </summary>
public partial class FormManagerBase
{
    public const int MODE_INIT = 0;
    public const int MODE_PREUPDATE = 1;
    public const int MODE_UPDATE = 2;
    public const int MODE_DRAW = 3;
    public const int MODE_FINISH = 4;

    public enum CallMethodType
    {
        Init, Update, Draw, Resume, Suspend, Finish,
    }

    public delegate void AsyncMethod(Graphics g, long elapsedMs);
    public delegate void OnCaptureCompleted(string[] files);

    private static FormManagerBase? instance_;

    protected readonly Vector<FormBase> formStack_ = new();
    private bool resume_;
    private bool drawall_ = true;
    private bool drawskip_;
    private bool softlabel_ = true;
    private FormBase? printForm_;
    private FormBase? currentForm_;
    private bool showTerminationDialog_;
    private bool termination_;
    private bool pause_;
    private bool pauseToast_;
    private bool frameAdvance_;
    private bool surfaceChanged_;
    private JThread? thread_;
    private bool serviceUpdate_;
    private bool lastVisibleActivity_ = true;
    private bool notifiedExitEvent_;
    private bool warning_;
    private long updateStartTime_;
    private long endUpdateTime_;
    private FormBase? endUpdateForm_;
    private int frameRateBuf_;
    private long oldTime_;
    private long fpsTime_;
    protected int tagFps_;
    private int fps_ = 1;
    private int frameCount_;
    private long profilerTime_;
    private int vibeTime_;
    private int vibeFlag_;
    private bool frameSkipped_;
    private int wait_;
    private FormBase? waitForm_;
    private bool slow_;
    private int slowCount_;
    private readonly List<(FormBase Form, bool IsGame)> formIsGame_ = [];
    private readonly Font fontBuf_ = new();

    public FormManagerBase() => instance_ = this;

    public static FormManagerBase? GetInstance() => instance_;

    // The stack

    public FormBase? GetTopForm() => formStack_.LastElement();
    public FormBase? Top => GetTopForm();
    public FormBase? Front => GetTopForm();
    public FormBase? GetDownForm() => formStack_.FirstElement();
    public FormBase? Down => GetDownForm();
    public FormBase? Back => GetDownForm();
    /// <summary>The form whose method runs now, else the top form.</summary>
    public FormBase? GetCurrentForm() => currentForm_ ?? GetTopForm();
    public FormBase? Current => GetCurrentForm();
    public FormBase GetForm(int index) => formStack_.ElementAt(index);
    public FormBase this[int index] => GetForm(index);
    public int GetFormsNum() => formStack_.Size();
    public int Count => GetFormsNum();
    public int GetFormIndex(FormBase form) => formStack_.IndexOf(form);

    // Hooks of the game

    protected virtual void PreUpdate() => Canvas.GetInstance().DecideKeyState();

    protected virtual void Updated()
    {
    }

    protected virtual void PreDraw()
    {
    }

    protected virtual void Drawn()
    {
    }

    protected virtual void OnWaitFinished()
    {
    }

    // Frame rate

    public int GetTargetFps()
    {
        if (IsFormChanging()) return ChangingFps;
        return GetTopForm() is { frameRate_: not -1 } top ? top.frameRate_ : tagFps_;
    }

    /// <summary>The frame rate while forms are changed, so that the loading screen moves smoothly.</summary>
    private const int ChangingFps = 120;

    public int GetFps() => fps_;
    public long GetUpdateStartTime() => updateStartTime_;

    // Pause and slow motion

    public void SetPause(bool pause)
    {
        pause_ = pause;
        if (!pause) return;
        if (!pauseToast_ && !ActionReplay.IsPlaying()) pauseToast_ = true;
        endUpdateForm_ = null;
    }

    public bool IsPause() => pause_;

    /// <summary>The next frame doesn't catch up on the time that was lost.</summary>
    public void Deactivate() => endUpdateForm_ = null;

    // Wait frames: no form updates, and forms above the waiting one aren't drawn.

    public bool IsWait() => wait_ > 0;

    public void ProcWait()
    {
        if (--wait_ != 0) return;
        OnWaitFinished();
        ExecuteInitAndFinish();
    }

    public void StopVibrator()
    {
        vibeTime_ = 0;
        vibeFlag_ = 0;
    }

    /// <summary>Says once which form answered false where a true was expected.</summary>
    private void Warn(FormBase form, string what)
    {
        if (warning_) return;
        warning_ = true;
        if (Config.DEBUG) LumetPlugin.ShowToast(form + what, 0);
        else Log.Info(form + what);
    }
}
