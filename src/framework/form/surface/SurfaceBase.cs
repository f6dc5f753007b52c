using java.util;
using lumet.tarn.component;
using lumet.tarn.form;

namespace lumet.tarn.surface;

/// <summary>
/// A touch layer of the screen. Screens register their touch areas on it while they draw; the next update pass matches the
/// pointer input received since then against those areas and delivers events: to an area's own callback, to the top form's
/// hook, or to <see cref="OnTouchEvent"/>. Areas and events are in the surface's local units.
/// </summary>
public abstract partial class SurfaceBase
{
    private readonly Vector<TouchComponent> componentBuffer_ = new();
    protected readonly Vector<TouchComponent> components_ = new();
    protected readonly Vector<TouchPoint> startTouchList_ = new();
    protected readonly Vector<TouchPoint> lastTouchList_ = new();
    private readonly Vector<TouchPoint> touchListBuffer_ = new();
    private int touchDownComponentId_ = -1;
    private bool delayEraseTouchDownComponentId_;
    private TouchComponent? touchDownComponent_;
    public bool touch_;
    private readonly Vector<TouchEvent> touchEvents_ = new();
    private readonly Vector<TouchEvent> taskBuffer_ = new();
    private readonly Vector<TouchEvent>[] touchEventBuffer_ = [new(), new()];
    private readonly int[] touchEventBufferNum_ = new int[2];
    private readonly MotionEventRecord start_ = new(), last_ = new(), last2_ = new();
    private MotionEventRecord[] delay_ = [];
    private int delayNum_;
    private bool lock_;
    private readonly bool multiTouchEnable_ = true;
    private readonly int[][] pinchPointer_ = [[0, 0, -1], [0, 0, -1]];
    private int pinchDistance_;
    private readonly int[][] pinchStartPoint_ = [new int[2], new int[2]];
    private bool pinchStart_;
    protected int x_, y_, width_, height_;
    protected float scaleRatio_ = 100;
    private readonly List<float> windowsScaleBackup_ = [];
    private readonly List<Graphics> windowsScaleGraphics_ = [];
    protected Graphics? graphics_;
    private int[]? scrollBarComponents_;
    private int scrollBgComponent_ = -1;
    protected int touchOffset_ = -18;
    public int lastTouchX, lastTouchY;
    private bool registTouch_;
    /// <summary>Drops every event until the next down, leave or cancel.</summary>
    public bool touchCancelOnce;
    private readonly List<TouchEventHook> touchEventHooks_ = [];
    private int invalidTouchFrames_;
    private bool clearTouchEvent_;
    private readonly object OnReceiveTouchEvent_lock1 = new(), OnReceiveTouchEvent_lock2 = new(), OnReceiveTrackballEvent_lock = new();
    private readonly MotionEventRecord onReceiveTouchEvent_tmp = new();

    private static readonly int[] screenTouchToLocal_result = new int[2];
    private static readonly int[] localTouchToScreen_result = new int[2];

    public MotionEventRecord Last => last_;

    public bool IsTouch() => touch_;

    protected abstract void OnTouchEvent(TouchEvent e);
    public abstract void Draw(Graphics g);
    public abstract bool IsGameSurface();

    /// <summary>Draws the surface. Whatever happens in there, no scale or context leaks into the next frame.</summary>
    public void OnDraw(Graphics g)
    {
        graphics_ = g;
        ClearWindows();
        try
        {
            Draw(g);
        }
        finally
        {
            graphics_ = null;
            ClearWindows();
        }
    }

    private void ClearWindows()
    {
        windowsScaleBackup_.Clear();
        windowsScaleGraphics_.Clear();
    }

    /// <summary>Whether areas may be registered now: between begin and end of the registration, and always while an off-screen picture is drawn.</summary>
    public bool registTouch
    {
        get => registTouch_ || Graphics.GetCurrent() is { } current && !current.IsGUI();
        set => registTouch_ = value;
    }

    /// <summary>Registers a touch area for this frame; null when registration is closed.</summary>
    public TouchComponent? AddTouchComponent(int id, int x, int y, int width, int height, int value, TouchOption? option = null)
    {
        if (id == scrollBgComponent_ && !PrepareScrollBg(ref x, ref y, ref width, ref height, ref option))
        {
            // While a touch is in progress, the background of a scroll bar isn't registered: the caller gets an area that nothing touches.
            return new TouchComponent
            {
                surface_ = this,
                id = id,
                x = x,
                y = y,
                width = width,
                height = height,
                value = value,
                option = option,
                isLock = true,
                component = UIComponent.Current,
            };
        }
        if (!registTouch) return null;
        var component = TakeComponent();
        if (Graphics.GetStretchArea() is { } stretch)
        {
            x = (int)(stretch.scale * x + stretch.x);
            width = (int)(stretch.scale * width);
        }
        component.surface_ = this;
        component.id = id;
        component.x = x;
        component.y = y;
        component.width = width;
        component.height = height;
        component.value = value;
        component.option = option;
        component.isLock = true;
        component.component = UIComponent.Current;
        AddTouchComponent(component);
        return component;
    }

    public TouchComponent? AddTouchComponent(TouchComponent component)
    {
        if (!registTouch) return null;
        if (CanRegistComponent()) components_.Add(component);
        return component;
    }

    private TouchComponent TakeComponent()
    {
        for (int i = 0; i < componentBuffer_.Size(); i++)
        {
            var free = componentBuffer_.ElementAt(i);
            if (free.isLock) continue;
            free.Init();
            return free;
        }
        var component = new TouchComponent();
        componentBuffer_.Add(component);
        return component;
    }

    /// <summary>Makes the touch area behind a scroll bar's handle as broad as the handle; false while a touch is in progress.</summary>
    private bool PrepareScrollBg(ref int x, ref int y, ref int width, ref int height, ref TouchOption? option)
    {
        int[] args = [option?.args is { Length: > 0 } given ? given[0] : 1, height < width ? 1 : 0];
        option ??= new TouchOption();
        option.args = args;
        if (touch_) return false;
        if (GetScrollBarComponent() is not { } bar) return true;
        if (width < height)
        {
            x = bar.x;
            width = bar.width;
        }
        else
        {
            y = bar.y;
            height = bar.height;
        }
        return true;
    }

    public virtual void BeginTouchRegist(Graphics g)
    {
        for (int i = 0; i < componentBuffer_.Size(); i++)
        {
            var component = componentBuffer_.ElementAt(i);
            if (component.hasCount < 1) component.isLock = false;
        }
        for (int i = 0; i < components_.Size(); i++) Lock(components_.ElementAt(i));
        for (int i = 0; i < startTouchList_.Size(); i++) Lock(startTouchList_.ElementAt(i).component);
        for (int i = 0; i < lastTouchList_.Size(); i++) Lock(lastTouchList_.ElementAt(i).component);
        registTouch_ = true;
    }

    private static void Lock(TouchComponent component)
    {
        component.isLock = true;
        if (component.option != null) component.option.Lock = true;
    }

    public virtual void EndTouchRegist(Graphics g) => registTouch_ = false;
    public virtual void SetTouchRegistEnable(bool enable) => registTouch_ = enable;

    public void ClearTouchComponent() => components_.RemoveAllElements();

    /// <summary>The next touch begins as if nothing had been touched before.</summary>
    public void ClearTouchPoints()
    {
        startTouchList_.RemoveAllElements();
        lastTouchList_.RemoveAllElements();
    }

    public bool ExistTouchComponent(TouchComponent component) => FindComponent(component.GetKey()) != null;

    private TouchComponent? FindComponent(long key)
    {
        for (int i = 0; i < components_.Size(); i++)
            if (components_.ElementAt(i).GetKey() == key) return components_.ElementAt(i);
        return null;
    }

    public TouchComponent? GetScrollBarComponent()
    {
        if (scrollBarComponents_ == null) return null;
        for (int i = 0; i < components_.Size(); i++)
            if (Array.IndexOf(scrollBarComponents_, components_.ElementAt(i).id) >= 0) return components_.ElementAt(i);
        return null;
    }

    public void RegistTouchEventHook(FormBase form, OnTouchEventDelegate method) => touchEventHooks_.Add(new TouchEventHook(form, method));

    public void UnregistTouchEventHook(FormBase form)
    {
        for (int i = touchEventHooks_.Count - 1; i >= 0; i--)
            if (touchEventHooks_[i].form_ == form) touchEventHooks_.RemoveAt(i);
    }

    /// <summary>Puts a touch down on the area with this id in the next frame, as if the finger had landed there.</summary>
    public void TouchDown(int componentId)
    {
        if (GetComponentId(componentId) is { } component) touchDownComponent_ = new TouchComponent(component);
    }

    /// <summary>Lets go of every held touch and ignores input for two frames.</summary>
    public void ClearTouchEvent()
    {
        if (KeepsTouches) return;
        invalidTouchFrames_ = 2;
        clearTouchEvent_ = true;
    }

    /// <summary>A key pad keeps its touches when the key buffer is cleared: the finger still rests on the key.</summary>
    protected virtual bool KeepsTouches => GetType().Name.Contains("Pad");

    // Offered, but not used by this game.

    public abstract void RotateClear();
}
