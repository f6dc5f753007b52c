using lumet.tarn.surface;
using lumet.tarn.ui;

namespace map.ui;

/// <summary>Icons on the map that open something. Their areas come last, above everything else that can be touched.</summary>
public sealed partial class Shortcut
{
    public static void AddShortcut(Graphics g, int type, int x, int y, int key, bool scaling, TouchMargin? margin) { }
    public static void AddShortcut(Graphics g, int type, int x, int y, int key, int frame, bool scaling, TouchMargin? margin) { }
    public static TouchMargin CreateTouchMargin(int left, int right, int top, int bottom) => new(left, right, top, bottom);
    public static void RegisterTouches(Graphics g) { }
    public static void removeAllShortcuts() { }
    public static void OnTouchEvent(TouchEvent e) { }

    public sealed record TouchMargin(int left_, int right_, int top_, int bottom_);
}
