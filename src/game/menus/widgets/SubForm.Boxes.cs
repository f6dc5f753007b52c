namespace form;

// Boxes in the colours that the menus share.
public sealed partial class SubForm
{
    private static readonly int remarkOuter_ = Graphics.GetColorOfRGB(233, 173, 73), remarkInner_ = Graphics.GetColorOfRGB(213, 160, 98),
        remarkFill_ = Graphics.GetColorOfRGB(253, 247, 203), specBorder_ = Graphics.GetColorOfRGB(192, 234, 248), specFill_ = Graphics.GetColorOfRGB(184, 255, 254),
        stripLight_ = Graphics.GetColorOfRGB(214, 213, 211);

    /// <summary>Holds lists and remarks.</summary>
    public static void DrawNoteBox(Graphics g, int x, int y, int w, int h) => Lib.FillBox3(g, x, y, w, h, remarkOuter_, remarkInner_, remarkFill_);

    /// <summary>Lies below the content of a window.</summary>
    public static void DrawPanelBox(Graphics g, int x, int y, int w, int h) => Lib.FillBox2(g, x, y, w, h, captionBorder_, captionBox_);

    /// <summary>A remark at the window's lower edge.</summary>
    public void DrawNote(Graphics g, string text)
    {
        int left = (winW_ - 232) / 2;
        DrawNoteBox(g, left, 163, 232, 51);
        g.PushFont(10);
        TextLayout.Draw(g, text, left, 163, 232, 51, Lib.BLACK, 3, Centre, false);
        g.PopFont();
    }

    /// <summary>A dark strip over a picture.</summary>
    public static void DrawStrip(Graphics g, int x, int y, int w, int h)
    {
        Lib.RectBox(g, x, y, w, h, [stripLight_]);
        Lib.FillAlpha(g, Lib.BLACK, x + 1, y + 1, w - 2, h - 2);
    }
}
