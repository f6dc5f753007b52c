namespace form;

// Boxes in the colours that the menus share.
public abstract partial class SubForm
{
    protected const int DialogBoxX = 8, DialogBoxY = 33, ButtonY = 114;

    protected static readonly int remarkOuter_ = Graphics.GetColorOfRGB(233, 173, 73), remarkInner_ = Graphics.GetColorOfRGB(213, 160, 98),
        remarkFill_ = Graphics.GetColorOfRGB(253, 247, 203), specBorder_ = Graphics.GetColorOfRGB(192, 234, 248),
        specFill_ = Graphics.GetColorOfRGB(184, 255, 254),
        stripLight_ = Graphics.GetColorOfRGB(214, 213, 211);

    /// <summary>The box around lists and remarks.</summary>
    public static void DrawNoteBox(Graphics g, int x, int y, int w, int h) => Lib.FillBox3(g, x, y, w, h, remarkOuter_, remarkInner_, remarkFill_);

    /// <summary>The box that is drawn behind the content of a window.</summary>
    public static void DrawPanelBox(Graphics g, int x, int y, int w, int h) => Lib.FillBox2(g, x, y, w, h, frameOuter_, captionBox_);

    /// <summary>A remark at the window's lower edge.</summary>
    public void DrawNote(Graphics g, string text)
    {
        int left = (winW_ - 232) / 2;
        // The box is narrower than the text's area, so that it stays inside the window's cut corners.
        DrawNoteBox(g, left + 3, 163, 226, 48);
        g.PushFont(10);
        TextLayout.Draw(g, text, left, 163, 232, 48, Lib.BLACK, 3, anchor: Centre);
        g.PopFont();
    }

    /// <summary>A dark strip over a picture.</summary>
    public static void DrawStrip(Graphics g, int x, int y, int w, int h)
    {
        Lib.RectBox(g, x, y, w, h, [stripLight_]);
        Lib.FillAlpha(g, Lib.BLACK, x + 1, y + 1, w - 2, h - 2);
    }

    /// <summary>The box around the lists of menus such as the missions or the hall of the masters.</summary>
    public static void DrawHallBox(Graphics g, int x, int y, int w, int h) => Lib.FillBox2(g, x, y, w, h, hallBorder_, hallFill_);

    /// <summary>The box around something that a shop offers.</summary>
    public static void DrawOfferBox(Graphics g, int x, int y, int w, int h) => Lib.FillBox2(g, x, y, w, h, offerBorder_, offerFill_);

    /// <summary>The box for the price, within that of the offer.</summary>
    public static void DrawOfferPriceBox(Graphics g, int x, int y, int w, int h) => Lib.FillBox2(g, x, y, w, h, offerPriceBorder_, offerPriceFill_);

    /// <summary>A box with a frame of three colours, for festive scenes.</summary>
    public static void DrawGoldBox(Graphics g, int x, int y, int w, int h)
    {
        g.DrawRect2(x, y, w, h, boxBorder1_);
        Lib.FillBox3(g, x + 1, y + 1, w - 2, h - 2, boxBorder2_, boxBorder3_, boxInside_);
    }

    private static readonly int hallBorder_ = Graphics.GetColorOfRGB(204, 151, 87), hallFill_ = Graphics.GetColorOfRGB(251, 244, 198),
        offerBorder_ = Graphics.GetColorOfRGB(150, 133, 116), offerFill_ = Graphics.GetColorOfRGB(101, 80, 59),
        offerPriceBorder_ = Graphics.GetColorOfRGB(125, 93, 60), offerPriceFill_ = Graphics.GetColorOfRGB(140, 111, 81),
        boxBorder1_ = Graphics.GetColorOfRGB(121, 73, 29), boxBorder2_ = Graphics.GetColorOfRGB(187, 119, 35),
        boxBorder3_ = Graphics.GetColorOfRGB(234, 173, 25), boxInside_ = Graphics.GetColorOfRGB(255, 203, 78);

    protected static readonly int[] buildTabColors_ = [Graphics.GetColorOfRGB(227, 149, 75), Graphics.GetColorOfRGB(187, 114, 60)];
}
