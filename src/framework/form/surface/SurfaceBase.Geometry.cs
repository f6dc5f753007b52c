using lumet.host;
using lumet.tarn.form;
using lumet.tarn.native;
using lumet.tarn.type;

namespace lumet.tarn.surface;

/// <summary>Rectangle and scale, coordinates, insets, and the hooks that derived surfaces override.</summary>
public abstract partial class SurfaceBase
{
    public void SetScaleRatio(float scaleRatio) => scaleRatio_ = scaleRatio;
    public float GetScaleRatio() => scaleRatio_;
    public void SetX(int x) => x_ = x;
    public int GetX() => x_;
    public void SetY(int y) => y_ = y;
    public int GetY() => y_;
    public void SetWidth(int width) => width_ = width;
    public int GetWidth() => width_;
    public void SetHeight(int height) => height_ = height;
    public int GetHeight() => height_;

    public void SetLocation(int x, int y)
    {
        x_ = x;
        y_ = y;
    }

    public void SetSize(int width, int height)
    {
        width_ = width;
        height_ = height;
    }

    /// <summary>The width in local units; within a scaled window, in the units of that window.</summary>
    public virtual int GetGameWidth() => ToGame(width_);
    public virtual int GetGameHeight() => ToGame(height_);

    private int ToGame(int pixels)
    {
        int size = (int)(pixels * 100 / scaleRatio_ + 0.01f);
        // Workers ask too, while a picture begins or ends.
        if (graphics_ is { } g && g.GetScale() is var scale && scale != scaleRatio_) size = (int)(size * 100 / (scale * 100 / scaleRatio_));
        return size;
    }

    public void BeginWindow(Graphics g)
    {
        int[] viewport = IApplication.GetCurrentApp()!.GetViewport();
        BeginWindow(g, viewport[0], viewport[1]);
    }

    /// <summary>Scales the drawing down until a view of the given size fits into the game area.</summary>
    public void BeginWindow(Graphics g, int viewWidth, int viewHeight)
    {
        int ratio = Math.Min(100, Math.Min(GetGameWidth() * 100 / viewWidth, GetGameHeight() * 100 / viewHeight));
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

    private int ToLocal(float pixel, int origin)
    {
        double value = (pixel - origin) / (scaleRatio_ / 100.0);
        return double.IsInfinity(value) || double.IsNaN(value) ? int.MinValue : (int)value;
    }

    /// <summary>The result is shared with all later calls: copy it.</summary>
    public int[] ScreenTouchToLocal(int x, int y)
    {
        screenTouchToLocal_result[0] = ToLocal(x, x_);
        screenTouchToLocal_result[1] = ToLocal(y + GetTouchOffset(), y_);
        return screenTouchToLocal_result;
    }

    /// <summary>The result is shared with all later calls: copy it.</summary>
    public int[] LocalTouchToScreen(int x, int y)
    {
        double scale = scaleRatio_ / 100.0;
        localTouchToScreen_result[0] = (int)(x * scale + x_);
        localTouchToScreen_result[1] = (int)(y * scale + y_ - GetTouchOffset());
        return localTouchToScreen_result;
    }

    public bool IsBezelless()
    {
        if (!LumetPlugin.IsBezelless()) return false;
        var canvas = Canvas.GetInstance();
        return canvas.GetWidth() >= canvas.GetHeight() || y_ + height_ >= canvas.GetHeight();
    }

    /// <summary>Where the cut-out of the screen lies.</summary>
    public Alignment GetSensorHousing() => IsBezelless() ? LumetPlugin.GetSensorHousing() : Alignment.None;

    public Padding GetBezellessSafeArea()
    {
        if (!IsBezelless() || LumetPlugin.GetSafeArea(false) is not { } area) return new Padding(0, 0, 0, 0);
        float factor = 300 / scaleRatio_;
        var housing = LumetPlugin.GetSensorHousing();
        var canvas = Canvas.GetInstance();
        return new Padding(
            housing == Alignment.Left ? (int)(Math.Max(area[0] - 14, 0) * factor) : 0,
            0,
            housing == Alignment.Right ? (int)(Math.Max(area[2] - 14, 0) * factor) : 0,
            canvas.GetHeight() < canvas.GetWidth() ? (int)(area[3] * factor) : 0);
    }

    public Point GetMouseCursor()
    {
        var cursor = IApplication.GetCurrentApp()!.GetMouseCursor();
        if (cursor.IsEmpty) return cursor;
        cursor.X = (int)((cursor.X - x_) * 100 / scaleRatio_);
        cursor.Y = (int)((cursor.Y - y_) * 100 / scaleRatio_);
        return cursor;
    }

    /// <summary>Where the pointer is in a view that is moved and enlarged; while it presses, nowhere.</summary>
    public Point GetMouseCursor(int viewX, int viewY, int cursorX, int cursorY, int camX, int camY, int zoom)
    {
        if (KInput.GetMouseButton(0)) return Point.Null;
        if (GetMouseCursor() is { IsEmpty: false } c)
            (cursorX, cursorY) = (camX + (zoom == 0 ? 0 : (c.X - viewX) * 100 / zoom), camY + (zoom == 0 ? 0 : (c.Y - viewY) * 100 / zoom));
        return new Point(cursorX, cursorY);
    }

    public virtual int GetMouseWheelMode() => 0;
    public virtual int GetMouseWheelOrientation() => 0;

    /// <summary>While the select key touches something here, it's no key for the forms.</summary>
    public virtual bool TakesSelectKey => false;

    public virtual void OnKeyDown(int key)
    {
    }

    public virtual void OnKeyDown(KeyCode keyCode, KeyEvent e)
    {
    }

    public virtual void OnKeyUp(int key)
    {
    }

    public virtual void OnKeyUp(KeyCode keyCode, KeyEvent e)
    {
    }

    public virtual bool CanRegistComponent() => true;
    public virtual bool CanRegistTouch(FormBase? form) => true;
    /// <summary>Whether a form below the top one may register areas as well.</summary>
    public virtual bool CanForceRegistTouch(FormBase? form) => false;
    public virtual bool CanRegistComponent(FormBase? form) => false;
    public bool CanForceRegistTouch() => CanForceRegistTouch(FormManagerBase.GetInstance()?.GetCurrentForm());
}
