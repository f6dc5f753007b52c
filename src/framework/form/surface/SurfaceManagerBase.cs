using java.util;
using lumet.host;
using lumet.tarn.form;
using lumet.tarn.native;

namespace lumet.tarn.surface;

/// <summary>
/// The ordered touch surfaces of the screen, bottom first. Their registered areas share one order of priority.
/// The game derives its manager from this class and lays the surfaces out.
/// </summary>
public abstract class SurfaceManagerBase
{
    private readonly Vector<SurfaceBase> surfaceList_ = new();
    private TouchComponent[] components_ = [];
    /// <summary>Whether areas react to the latest press, and the form that was on top when the press began.</summary>
    private bool pressCounts_ = true;
    private FormBase? pressedOn_;
    private readonly int[] getBoundingRect_tmp = new int[4];

    private static bool autoGLRender_, autoGLRenderClipEnable_;
    private static int[]? safeArea_;

    /// <summary>The surface that is being drawn: controls and forms register their areas on it.</summary>
    public static SurfaceBase? CurrentSurface { get; private set; }

    public Vector<SurfaceBase> GetSurfaceList() => surfaceList_;

    /// <summary>Says which presses count; null where all do.</summary>
    public PressJudge? Presses { get; protected init; }

    /// <summary>Places and sizes the surfaces for the current screen.</summary>
    public abstract void AdjustSurfaceLayout();

    public void DoAdjustSurfaceLayout() => AdjustSurfaceLayout();

    public void ClearTouchComponent()
    {
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).ClearTouchComponent();
    }

    public void BeginTouchRegist(Graphics g)
    {
        TouchOption.UnlockAll();
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).BeginTouchRegist(g);
    }

    public void EndTouchRegist(Graphics g)
    {
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).EndTouchRegist(g);
    }

    /// <summary>Turns the input since the last call into touch events for the areas of the last draw pass.</summary>
    public void DoEvents()
    {
        for (int i = 0; i < surfaceList_.Size(); i++) surfaceList_.ElementAt(i).DoBegin();
        int count = Gather(processTouchDown: true);
        if (Presses is { } judge) Judge(judge, components_.AsSpan(0, count));
        for (int i = count - 1; i >= 0; i--)
        {
            var area = components_[i];
            if (area.surface_!.DoEvent(area) || ClickByButton(area)) break;
        }
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).DoEnd();
    }

    /// <summary>
    /// If a press doesn't count, no area reacts to it. Only what lies behind the areas, such as the map or a list, may still be dragged. The same holds when
    /// another form has come on top since the press began: letting go must press nothing in that form.
    /// </summary>
    private void Judge(PressJudge judge, ReadOnlySpan<TouchComponent> areas)
    {
        judge.Note(areas);
        bool begins = false;
        for (int i = 0; i < surfaceList_.Size(); i++) begins |= surfaceList_.ElementAt(i).GetPressStart() != null;
        if (begins) (pressCounts_, pressedOn_) = (DoesCount(judge, areas), FormManagerBase.GetInstance()?.GetTopForm());
        bool ignores = !pressCounts_ || pressedOn_ != FormManagerBase.GetInstance()?.GetTopForm();
        for (int i = 0; i < surfaceList_.Size(); i++) surfaceList_.ElementAt(i).IgnoresPress = ignores;
    }

    private static bool DoesCount(PressJudge judge, ReadOnlySpan<TouchComponent> areas)
    {
        TouchComponent? pressed = null;
        for (int i = areas.Length - 1; i >= 0; i--)
        {
            TouchComponent area = areas[i];
            if (!area.surface_!.IsPressed(area)) continue;
            bool isGround = area.surface_.IsGround(area);
            if (!isGround || pressed == null) pressed = area;
            if (!isGround || !area.Check(TouchOption.FLAG_THROUGH)) break;
        }
        // A press beside all areas counts, unless the screen has only just come.
        return pressed?.surface_!.GetPressStart() is var (x, y) ? judge.Counts(pressed, x, y) : !judge.HasJustCome;
    }

    /// <summary>An area may name a controller button that clicks it.</summary>
    private static bool ClickByButton(TouchComponent area)
    {
        if (area.option is not { button: { } button, onTouchEvent: { } callback } option || button[0] == -1
            || !Joystick.CheckKeyPulse((Joystick.Buttons)button[0])) return false;
        callback(new TouchEvent(TouchEvent.TYPE_CLICK, area));
        option.onTouchEvent = null;
        return true;
    }

    /// <summary>Collects the areas of all surfaces, lowest priority first; of equals the later surface and area comes last.</summary>
    private int Gather(bool processTouchDown)
    {
        int count = 0;
        for (int s = 0; s < surfaceList_.Size(); s++)
        {
            var surface = surfaceList_.ElementAt(s);
            int length = surface.GetComponentLength();
            if (count + length > components_.Length) Array.Resize(ref components_, count + length);
            for (int i = 0; i < length; i++) components_[count++] = surface.GetComponent(i);
            if (processTouchDown) surface.ProcessTouchDown();
        }
        for (int i = 1; i < count; i++)
        {
            var area = components_[i];
            int priority = area.GetPriority();
            int at = i;
            for (; at > 0 && priority < components_[at - 1].GetPriority(); at--) components_[at] = components_[at - 1];
            components_[at] = area;
        }
        return count;
    }

    /// <summary>Whether a right click at this point of the screen lands on an area that takes one.</summary>
    public bool CheckTouchRightComponent(int x, int y)
    {
        for (int i = Gather(processTouchDown: false) - 1; i >= 0; i--)
            if (components_[i].Check(TouchOption.FLAG_RIGHT_CLICK) && components_[i].surface_!.CheckTouchComponent(components_[i], x, y))
                return true;
        return false;
    }

    public virtual void Draw(Graphics g)
    {
        for (int i = 0; i < surfaceList_.Size(); i++) DrawSurface(g, surfaceList_.ElementAt(i));
    }

    private static void DrawSurface(Graphics g, SurfaceBase surface)
    {
        Profiler.ReadySample();
        using var sample = new Profiler.Controller(Profiler.enabled_ && Profiler.BeginSample(surface.GetType().Name));
        g.ResetRender();
        if (autoGLRender_) g.BeginGLRender(autoGLRenderClipEnable_);
        CurrentSurface = surface;
        try
        {
            surface.OnDraw(g);
        }
        finally
        {
            CurrentSurface = null;
            if (autoGLRender_) g.EndGLRender(false);
        }
    }

    /// <summary>For development: shows the registered areas. Derived managers decide when.</summary>
    public virtual void DrawComponents(Graphics g)
    {
        for (int s = 0; s < surfaceList_.Size(); s++)
        {
            var surface = surfaceList_.ElementAt(s);
            float scale = surface.GetScaleRatio() / 100;
            for (int i = surface.GetComponentLength() - 1; i >= 0; i--)
            {
                var area = surface.GetComponent(i);
                int x = surface.GetX() + (int)(scale * area.x), y = surface.GetY() + (int)(scale * area.y);
                int width = (int)(scale * area.width), height = (int)(scale * area.height);
                g.SetRenderMode(Graphics.OP_ADD, 32, 223);
                g.SetColor(Graphics.AQUA);
                g.FillRect(x, y, width, height);
                g.SetRenderMode();
                g.SetColor(Graphics.RED);
                g.DrawRect(x, y, width - 1, height - 1);
            }
        }
    }

    // Keys reach every surface, the top one first.

    public void OnKeyDown(int key)
    {
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).OnKeyDown(key);
    }

    public void OnKeyUp(int key)
    {
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).OnKeyUp(key);
    }

    public void OnKeyDown(KeyCode keyCode, KeyEvent e)
    {
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).OnKeyDown(keyCode, e);
    }

    // Screens with a cut-out

    public static bool IsDrawAutoSafeArea()
    {
        if (Config.ANDROID_AUTO_SAFEAREA_ENABLE) return true;
        var canvas = Canvas.GetInstance();
        return Config.SAFEAREA_TYPE_BOTTOM switch
        {
            0 => false,
            1 => canvas.GetHeight() >= canvas.GetWidth(),
            2 => canvas.GetHeight() < canvas.GetWidth(),
            _ => true,
        };
    }

    public static void UpdateAutoSafeArea() => safeArea_ = IsDrawAutoSafeArea() ? LumetPlugin.GetSafeArea(false) : null;

    /// <summary>An inset in pixels: 0 left, 1 top, 2 right, 3 bottom.</summary>
    public static int GetAutoSafeArea(int safeIndex) => safeArea_ == null ? 0 : safeArea_[safeIndex % 4] * 3;

    public static bool IsAutoGLRender() => autoGLRender_;

    // Offered, but not used by this game.

    public void OnKeyUp(KeyCode keyCode, KeyEvent e)
    {
        for (int i = surfaceList_.Size() - 1; i >= 0; i--) surfaceList_.ElementAt(i).OnKeyUp(keyCode, e);
    }

    /// <summary>The union of all surfaces: x, y, width, height. The array is the same in every call.</summary>
    public int[] GetBoundingRect()
    {
        int[] rect = getBoundingRect_tmp;
        Array.Clear(rect);
        for (int i = 0; i < surfaceList_.Size(); i++)
        {
            var s = surfaceList_.ElementAt(i);
            int left = s.GetX(), top = s.GetY(), right = left + s.GetWidth(), bottom = top + s.GetHeight();
            if (i > 0)
            {
                right = Math.Max(right, rect[0] + rect[2]);
                bottom = Math.Max(bottom, rect[1] + rect[3]);
                left = Math.Min(left, rect[0]);
                top = Math.Min(top, rect[1]);
            }
            (rect[0], rect[1], rect[2], rect[3]) = (left, top, right - left, bottom - top);
        }
        return rect;
    }

    // These do nothing: the screen stands upright and isn't turned.

    public void CheckScreenRotation(bool skip = false) { }

    public void DisposeRotatingBuffer() { }

    public bool CheckRotatingBuffer() => false;

    public bool CheckNativeRotation() => true;

    public bool IsRotating() => false;

    public static void SetAutoGLRender(bool use, bool clipEnable)
    {
        autoGLRender_ = use;
        autoGLRenderClipEnable_ = clipEnable;
    }
}
