/*
 * Fits drawing into scaled windows, converts between screen and local units, works out insets for
 * a bezelless screen and searches the events in touchEvents_. BeginWindow puts a graphics object
 * and its old scale on two parallel lists; EndWindow restores the last pair and takes it off. The
 * event getters differ in what they match: those that return a Vector gather their matches through
 * Collect, the others return the first match or null.
 */
using java.util;
using lumet.host;
using lumet.tarn.form;
using lumet.tarn.native;
using lumet.tarn.type;

namespace lumet.tarn.surface;

// Offered, but not used by this game.
public abstract partial class SurfaceBase
{
    public TouchEvent CreateTouchEvent(int type) => CreateTouchEvent(type, null);

    public void SetX(int x) => x_ = x;
    public void SetY(int y) => y_ = y;
    public void SetWidth(int width) => width_ = width;
    public void SetHeight(int height) => height_ = height;

    public void BeginWindow(Graphics g)
    {
        int[] viewport = IApplication.GetCurrentApp()!.GetViewport();
        BeginWindow(g, viewport[0], viewport[1]);
    }

    /// <summary>Scales the drawing down until a view of the given size fits into the game area.</summary>
    public void BeginWindow(Graphics g, int viewWidth, int viewHeight)
    {
        // Whole percent, rounded down and capped at 100, so a small view is never enlarged. A game
        // area of 800×600 and a view of 1000×1200 give 80 and 50, so 50 is used. The view's sides
        // must not be 0, as they are divisors.
        int ratio = Math.Min(100, Math.Min(GetGameWidth() * 100 / viewWidth, GetGameHeight() * 100 / viewHeight));
        // At 100 nothing is scaled or recorded, so IsWindowMode stays as it was.
        if (ratio == 100) return;
        windowsScaleGraphics_.Add(g);
        windowsScaleBackup_.Add(g.GetScale());
        g.Scale(scaleRatio_ * ratio / 100);
    }

    public void EndWindow()
    {
        if (!IsWindowMode()) return;
        windowsScaleGraphics_[^1].Scale(windowsScaleBackup_[^1]);
        windowsScaleGraphics_.RemoveAt(windowsScaleGraphics_.Count - 1);
        windowsScaleBackup_.RemoveAt(windowsScaleBackup_.Count - 1);
    }

    public bool IsWindowMode() => windowsScaleGraphics_.Count > 0 && windowsScaleBackup_.Count > 0;

    /// <summary>The result is shared with all later calls: copy it.</summary>
    public int[] ScreenTouchToLocal(int x, int y)
    {
        // With x_ at 100 and a scale ratio of 200, screen x 300 becomes (300 − 100) / 2 = 100.
        // Only y takes the touch offset.
        screenTouchToLocal_result[0] = ToLocal(x, x_);
        screenTouchToLocal_result[1] = ToLocal(y + GetTouchOffset(), y_);
        return screenTouchToLocal_result;
    }

    /// <summary>The result is shared with all later calls: copy it.</summary>
    public int[] LocalTouchToScreen(int x, int y)
    {
        // Reverses ScreenTouchToLocal, so the offset is subtracted here. Fractions are cut off
        // both ways: at ratio 200 and x_ 100, screen x 301 becomes local 100, which leads back to
        // 300.
        double scale = scaleRatio_ / 100.0;
        localTouchToScreen_result[0] = (int)(x * scale + x_);
        localTouchToScreen_result[1] = (int)(y * scale + y_ - GetTouchOffset());
        return localTouchToScreen_result;
    }

    public bool IsBezelless()
    {
        if (!LumetPlugin.IsBezelless()) return false;
        var canvas = Canvas.GetInstance();
        // On a canvas taller than wide, the surface counts only if it reaches the bottom edge.
        return canvas.GetWidth() >= canvas.GetHeight() || y_ + height_ >= canvas.GetHeight();
    }

    /// <summary>Where the cut-out of the screen lies.</summary>
    public Alignment GetSensorHousing() => IsBezelless() ? LumetPlugin.GetSensorHousing() : Alignment.None;

    public Padding GetBezellessSafeArea()
    {
        if (!IsBezelless() || LumetPlugin.GetSafeArea(false) is not { } area) return new Padding(0, 0, 0, 0);
        // At a scale ratio of 200 the factor is 1.5, so a left area of 44 gives (44 − 14) × 1.5 =
        // 45. Only the side with the cut-out gets a side inset, and the last value is set only
        // when the canvas is wider than high.
        float factor = 300 / scaleRatio_;
        var housing = LumetPlugin.GetSensorHousing();
        var canvas = Canvas.GetInstance();
        return new Padding(
            housing == Alignment.Left ? (int)(Math.Max(area[0] - 14, 0) * factor) : 0,
            0,
            housing == Alignment.Right ? (int)(Math.Max(area[2] - 14, 0) * factor) : 0,
            canvas.GetHeight() < canvas.GetWidth() ? (int)(area[3] * factor) : 0);
    }

    /// <summary>Where the mouse pointer is in a view that is moved and enlarged; <see cref="Point.Null"/> while the button is held.</summary>
    public Point GetMouseCursor(int viewX, int viewY, int cursorX, int cursorY, int camX, int camY, int zoom)
    {
        // When the mouse position is known it replaces the cursor passed in; otherwise that one is
        // returned unchanged. With camX 50, viewX 10, zoom 200 and the mouse at 110, x is 50 + 100
        // × 100 / 200 = 100. A zoom of 0 gives the camera position instead of dividing by zero.
        if (KInput.GetMouseButton(0)) return Point.Null;
        if (GetMouseCursor() is { IsEmpty: false } c)
            (cursorX, cursorY) = (camX + (zoom == 0 ? 0 : (c.X - viewX) * 100 / zoom), camY + (zoom == 0 ? 0 : (c.Y - viewY) * 100 / zoom));
        return new Point(cursorX, cursorY);
    }

    /// <summary>
    /// The right and bottom edges lie outside: rx 10 with rw 5 covers 10 to 14, and a width of 0 is
    /// never hit.
    /// </summary>
    public static bool CheckHitPointRect(int x, int y, int rx, int ry, int rw, int rh) => x >= rx && x < rx + rw && y >= ry && y < ry + rh;

    public virtual void OnKeyUp(KeyCode keyCode, KeyEvent e)
    {
    }

    public virtual bool CanRegistTouch(FormBase? form) => true;
    /// <summary>
    /// Without a form manager the hook is asked with null.
    /// </summary>
    public bool CanForceRegistTouch() => CanForceRegistTouch(FormManagerBase.GetInstance()?.GetCurrentForm());

    public void OnReceiveTrackballEvent(MotionEvent e)
    {
        lock (OnReceiveTrackballEvent_lock)
        {
        }
    }

    /// <summary>
    /// True also when touchDownComponent_ has this id, even if the list holds no such touch.
    /// </summary>
    public bool CheckTouch(int id) => CheckTouch(lastTouchList_, id);

    public Vector<TouchEvent> GetTouchEventsId(int id) => GetTouchEventsId(id, AnyType);
    public Vector<TouchEvent> GetTouchEventsId(int id, int type) => Collect(e => e.component!.id == id, type);
    public Vector<TouchEvent> GetTouchEventsKey(long key) => GetTouchEventsKey(key, AnyType);
    public Vector<TouchEvent> GetTouchEventsKey(long key, int type) => Collect(e => e.component!.GetKey() == key, type);
    public Vector<TouchEvent> GetTouchEventsFlag(int flag) => GetTouchEventsFlag(flag, AnyType);
    public Vector<TouchEvent> GetTouchEventsFlag(int flag, int type) => Collect(e => e.component!.Check(flag), type);

    private Vector<TouchEvent> Collect(Predicate<TouchEvent> match, int type)
    {
        var found = new Vector<TouchEvent>();
        for (int i = 0; i < touchEvents_.Size(); i++)
        {
            var e = touchEvents_.ElementAt(i);
            // IsOf must come first: it rejects events without a component, which the match
            // functions read unchecked.
            if (IsOf(e, type) && match(e)) found.Add(e);
        }
        return found;
    }

    public TouchEvent? GetTouchEventId(int id) => GetTouchEventId(id, AnyType);

    public TouchEvent? GetTouchEventKey(long key) => GetTouchEventKey(key, AnyType);

    public TouchEvent? GetTouchEventFlag(int flag) => GetTouchEventFlag(flag, AnyType);

    public TouchEvent? GetTouchEventFlag(int flag, int type)
    {
        for (int i = 0; i < touchEvents_.Size(); i++)
            if (touchEvents_.ElementAt(i) is var e && IsOf(e, type) && e.component!.Check(flag)) return e;
        return null;
    }

    public bool IsMultiTouchEnable() => multiTouchEnable_;

    /// <summary>
    /// The array is kept, not copied, so later changes to it by the caller show here too.
    /// </summary>
    public void SetScrollComponent(int bgId, int[]? barIds)
    {
        scrollBgComponent_ = bgId;
        scrollBarComponents_ = barIds;
    }

    /// <summary>
    /// Looked up by id on each call, so it is null while no such area is registered.
    /// </summary>
    public TouchComponent? GetScrollBgComponent() => GetComponentId(scrollBgComponent_);
}
