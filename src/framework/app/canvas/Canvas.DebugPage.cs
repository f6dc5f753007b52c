/*
 * Draws a column of text lines about screen, window and input over the picture, in debug builds
 * while debugPage_ isn't 0. DrawDebugInfo gathers the lines, sets a font that grows with the
 * screen's scale, and has DrawStringBG draw each on its own bar. The page number changes only the
 * first line.
 */
using lumet.host;
using lumet.tarn.type;

namespace lumet.tarn.ui;

/// <summary>Development builds show what screen and input are like: Page Up and Page Down turn the page.</summary>
public partial class Canvas
{
    public const int DEBUG_PAGE_MAX = 2;

    /// <summary>
    /// The literal is larger than int.MaxValue, so the cast compiles only as unchecked.
    /// </summary>
    private const int HalfBlack = unchecked((int)0x80000000);

    private int debugPage_;

    public void DrawDebugInfo(Graphics g, int dx, int dy)
    {
        if (!Config.DEBUG || debugPage_ == 0) return;
        IApplication app = IApplication.GetCurrentApp()!;
        int scale = (int)app.GetScaleRatio(false), size = scale * 8 / 100;
        // −1 stands for the default place, 8 from the right and upper edges. x is the right end of
        // the lines, as they are anchored there.
        int x = dx == -1 ? GetWidth() - 8 : dx, y = dy == -1 ? 8 : dy;
        IWindow window = Platform.Host.Window;
        Point cursor = app.GetMouseCursor();
        string[] lines =
        [
            $"debugPage_[{debugPage_}]",
            $"Platform[{Environment.OSVersion.Platform}]",
            $"Tarn.Display({window.Width,4},{window.Height,4})",
            $"Tarn.Screen({GetWidth(),4},{GetHeight(),4})",
            $"IApplication.Size({app.GetWidth(),4},{app.GetHeight(),4})",
            $"Gameview.Size({FirstSurface?.GetWidth(),4},{FirstSurface?.GetHeight(),4})",
            $"app.GetScaleRatio()[{scale}]",
            $"InputDevice[{lastInputDevice_}]",
            $"Input.inputString[{KInput.InputString}]",
            $"hasJoystick_ = {hasJoystick_}",
            "",
            $"MOUSE_ENABLE[{Config.MOUSE_ENABLE}]",
            $"Input.mousePosition({KInput.MouseX,4},{GetHeight() - KInput.MouseY,4})",
            $"[Y反転]Input.mousePosition({KInput.MouseX,4},{KInput.MouseY,4})",
            "iApp.GetMouseCursor" + Describe(cursor),
            "[補正あり]view.GetMouseCursor" + Describe(FirstSurface?.GetMouseCursor() ?? Point.Null),
        ];
        g.PushFont(size);
        foreach (string line in lines)
        {
            // An empty line draws no bar but still moves y on, which leaves a gap between the
            // groups.
            if (line != "") DrawStringBG(g, line, x, y, size, Graphics.WHITE, HalfBlack, Graphics.ANCHOR_RIGHT);
            y += size + 2;
        }
        g.PopFont();
    }

    private static string Describe(Point point) => point.IsEmpty ? "( Point.Null )" : $"({point.X,4},{point.Y,4})";

    /// <summary>Draws a text on a bar.</summary>
    public void DrawStringBG(Graphics g, string text, int x, int y, int fontSize, int textColor, int bgColor, int anchor)
    {
        // Measured in the current font, so the caller must have pushed one of fontSize first, or
        // the bar won't fit the text.
        int width = g.StringWidth(text);
        g.FillRect((anchor & Graphics.ANCHOR_RIGHT) != 0 ? x - width : x, y + 1, width, fontSize, bgColor);
        g.DrawString(text, x, y, anchor, textColor);
    }
}
