using lumet.host;
using lumet.tarn.form;
using lumet.tarn.type;

namespace lumet.tarn.surface;

/// <summary>Rectangle and scale, coordinates, insets, and the hooks that derived surfaces override.</summary>
public abstract partial class SurfaceBase
{
    public void SetScaleRatio(float scaleRatio) => scaleRatio_ = scaleRatio;
    public float GetScaleRatio() => scaleRatio_;
    public int GetX() => x_;
    public int GetY() => y_;
    public int GetWidth() => width_;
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
        // The field is read only once: another thread may ask for the size while the drawing begins or ends, which sets or clears the field.
        if (graphics_ is { } g && g.GetScale() is var scale && scale != scaleRatio_) size = (int)(size * 100 / (scale * 100 / scaleRatio_));
        return size;
    }

    private int ToLocal(float pixel, int origin)
    {
        double value = (pixel - origin) / (scaleRatio_ / 100.0);
        return double.IsInfinity(value) || double.IsNaN(value) ? int.MinValue : (int)value;
    }

    /// <summary>Where the mouse is, whether it touches anything or not.</summary>
    public (int X, int Y) MousePoint => FindPoint(KInput.MouseX, KInput.MouseY);

    /// <summary>A point of the screen, in local units.</summary>
    public (int X, int Y) FindPoint(float x, float y) => (ToLocal(x, x_), ToLocal(y, y_));

    public Point GetMouseCursor()
    {
        var cursor = IApplication.GetCurrentApp()!.GetMouseCursor();
        if (cursor.IsEmpty) return cursor;
        cursor.X = (int)((cursor.X - x_) * 100 / scaleRatio_);
        cursor.Y = (int)((cursor.Y - y_) * 100 / scaleRatio_);
        return cursor;
    }

    public virtual int GetMouseWheelMode() => 0;
    public virtual int GetMouseWheelOrientation() => 0;

    /// <summary>Whether the select key now touches an area of this surface: then the forms don't get it.</summary>
    public virtual bool TakesSelectKey => false;

    /// <summary>Whether the arrow keys now move this surface's focus frame: then the forms don't get them.</summary>
    public virtual bool TakesArrowKeys => false;

    public virtual void OnKeyDown(int key)
    {
    }

    public virtual void OnKeyDown(KeyCode keyCode, KeyEvent e)
    {
    }

    public virtual void OnKeyUp(int key)
    {
    }

    /// <summary>Whether a form below the top one may register areas as well.</summary>
    public virtual bool CanForceRegistTouch(FormBase? form) => false;
    public virtual bool CanRegistComponent(FormBase? form) => false;

    // Offered, but not used by this game.

    public virtual bool CanRegistComponent() => true;
}
