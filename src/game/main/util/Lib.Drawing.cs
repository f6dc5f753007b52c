namespace ext.util;

// Placement, colours, boxes and texts.
public static partial class Lib
{
    /// <summary>Only <see cref="GetAnchorPos(int, int, int, int, int, int, int)"/> knows these two.</summary>
    public const int ANCHOR_WIDTH_CENTER = 256, ANCHOR_HEIGHT_CENTER = 512;

    public const int BLACK = unchecked((int)0xFF000000);
    public const int WHITE = unchecked((int)0xFFFFFFFF);

    private const int OPAQUE = 255;
    private const int Half = 128;
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    // Arrays that methods answer; their next call overwrites them
    private static readonly int[] ancPos_ = new int[2], clipAreaTmp_ = new int[4];

    private static AppData apdat_ = null!;
    public static int frame_;

    /// <summary>Sets the game whose pictures and view are used for drawing.</summary>
    public static void Setup(AppData apdat) => apdat_ = apdat;

    // Placement

    public static void SetOffsetPos(Graphics g, int x, int y) => g.SetOrigin(x, y);
    public static void AddOriginY(Graphics g, int offset) => g.SetOrigin(g.GetOriginX(), g.GetOriginY() + offset);

    /// <summary>
    /// Where an object lies in an area. When the anchors contradict one another, an edge counts rather than the middle, the right edge rather than the left,
    /// and the lower edge rather than the upper.
    /// </summary>
    public static int[] GetAnchorPos(int objW, int objH, int offX, int offY, int areaW, int areaH, int anchor)
    {
        int x = 0, y = 0, middleX = (areaW - objW) / 2, middleY = (areaH - objH) / 2;
        if (Has(Graphics.ANCHOR_CENTER)) (x, y) = (middleX, middleY);
        if (Has(ANCHOR_WIDTH_CENTER)) x = middleX;
        if (Has(ANCHOR_HEIGHT_CENTER)) y = middleY;
        if (Has(Graphics.ANCHOR_TOP)) y = 0;
        if (Has(Graphics.ANCHOR_BOTTOM)) y = areaH - objH;
        if (Has(Graphics.ANCHOR_LEFT)) x = 0;
        if (Has(Graphics.ANCHOR_RIGHT)) x = areaW - objW;
        (ancPos_[0], ancPos_[1]) = (x + offX, y + offY);
        return ancPos_;

        bool Has(int bit) => (anchor & bit) != 0;
    }

    /// <summary>Where an object of this size has its upper left corner when it lies in the middle of the map's view.</summary>
    public static int[] GetAnchorPos(int objW, int objH)
    {
        var view = GameView.GetInstance();
        int top = form.GameForm.VIEW_Y;
        return GetAnchorPos(objW, objH, 0, top, view.GetGameWidth(), view.GetGameHeight() - top, Graphics.ANCHOR_CENTER);
    }

    // Colours

    public static int GetColorOfRGB(int r, int g, int b, int a) =>
        Math.Clamp(a, 0, OPAQUE) << 24 | Math.Clamp(r, 0, OPAQUE) << 16 | Math.Clamp(g, 0, OPAQUE) << 8 | Math.Clamp(b, 0, OPAQUE);

    /// <summary>Makes a colour lighter, and opaque.</summary>
    public static int AddColor(int color, int addR, int addG, int addB) =>
        BLACK | AddChannel(color, 16, addR) << 16 | AddChannel(color, 8, addG) << 8 | AddChannel(color, 0, addB);

    private static int AddChannel(int color, int shift, int amount) => Math.Min((color >> shift & OPAQUE) + amount, OPAQUE);

    public static void ClearAlpha(Graphics g) => g.SetRenderMode(Graphics.OP_REPL, OPAQUE, 0);

    public static void FillRectAlpha(Graphics g, int x, int y, int w, int h) => FillRectAlpha(g, x, y, w, h, BLACK);
    public static void FillRectAlpha(Graphics g, int x, int y, int w, int h, int color) => FillRectAlpha(g, x, y, w, h, color, Half);

    public static void FillRectAlpha(Graphics g, int x, int y, int w, int h, int color, int alpha)
    {
        alpha = Math.Min(alpha, OPAQUE);
        g.SetRenderMode(Graphics.OP_ADD, alpha, OPAQUE - alpha);
        g.FillRect(x, y, w, h, color);
        ClearAlpha(g);
    }

    public static void FillAlpha(Graphics g, int color, int x, int y, int w, int h) => FillAlpha(g, color, x, y, w, h, Half);

    public static void FillAlpha(Graphics g, int color, int x, int y, int w, int h, int alpha)
    {
        g.SetRenderMode(Graphics.OP_ADD, alpha, OPAQUE - alpha);
        g.FillRect(x, y, w, h, BLACK | color);
        ClearAlpha(g);
    }

    public static void DrawScreenFilter(Graphics g, int color, int alpha)
    {
        var view = GameView.GetInstance();
        g.PushOrigin(0, 0, concat: false);
        if (alpha != OPAQUE) g.SetRenderMode(Graphics.OP_ADD, alpha, OPAQUE - alpha);
        g.FillRect(0, 0, view.GetGameWidth() + 1, view.GetGameHeight() + 1, color);
        g.PopOrigin();
        if (alpha != OPAQUE) ClearAlpha(g);
    }

    /// <summary>Draws a part of a picture at x, and repeats it on both sides up to the edges of the view. Its left and right sides must fit together.</summary>
    /// <param name="side">How many dots at the left and right of the part are repeated, so that its middle is seen only once; 0 repeats all of it.</param>
    public static void DrawAcross(Graphics g, Image? image, int x, int y, int u, int v, int w, int h, int side = 0)
    {
        if (side == 0) side = w;
        if (image == null || side < 1) return;
        int left = -g.GetOriginX(), right = left + GameView.GetInstance().GetGameWidth();
        g.DrawImage(image, x, y, u, v, w, h);
        for (int at = x; at > left;) g.DrawImage(image, at -= side, y, u, v, side, h);
        for (int at = x + w; at < right; at += side) g.DrawImage(image, at, y, u + w - side, v, side, h);
    }

    // Boxes

    public static void FillBox(Graphics g, int x, int y, int w, int h, int bgColor) => g.FillRect(x, y, w, h, bgColor);

    /// <summary>Borders from outside in; the last colour fills the rest, unless it's transparent.</summary>
    public static void FillBox(Graphics g, int x, int y, int w, int h, int[] colors)
    {
        if (colors.Length == 0) return;
        int n = colors.Length - 1;
        for (int i = 0; i < n; i++) g.DrawRect2(x + i, y + i, w - 2 * i, h - 2 * i, colors[i]);
        if ((colors[n] & BLACK) != 0) g.FillRect(x + n, y + n, w - 2 * n, h - 2 * n, colors[n]);
    }

    public static void RectBox(Graphics g, int x, int y, int w, int h, int[] colors)
    {
        for (int i = 0; i < colors.Length; i++) g.DrawRect2(x + i, y + i, w - 2 * i, h - 2 * i, colors[i]);
    }

    public static void FillBox2(Graphics g, int x, int y, int w, int h, int borderColor, int bgColor)
    {
        g.DrawRect2(x, y, w, h, borderColor);
        g.FillRect(x + 1, y + 1, w - 2, h - 2, bgColor);
    }

    public static void FillBox3(Graphics g, int x, int y, int w, int h, int border1, int border2, int bgColor)
    {
        g.DrawRect2(x, y, w, h, border1);
        FillBox2(g, x + 1, y + 1, w - 2, h - 2, border2, bgColor);
    }

    /// <summary>From top to bottom in bands; the end colour itself isn't reached.</summary>
    public static void FillGradationRectV(Graphics g, int x, int y, int w, int h, int startColor, int endColor, int step)
    {
        if (w <= 0 || h <= 0) return;
        step = Math.Max(step, 1);
        int top = 0, color = BLACK | startColor;
        for (; top < h - step; top += step)
        {
            int f = top * 100 / h;
            color = BLACK | Mix(16, f) << 16 | Mix(8, f) << 8 | Mix(0, f);
            g.FillRect(x, y + top, w, step, color);
        }
        g.FillRect(x, y + top, w, h - top, color);

        int Mix(int shift, int f)
        {
            int start = startColor >> shift & OPAQUE;
            return start + f * ((endColor >> shift & OPAQUE) - start) / 100;
        }
    }

    // Texts

    public static void DrawString2(Graphics g, string str, int x, int y, int w, int h, int anchor, int lineSpace) =>
        TextLayout.Draw(g, str, x, y, w, h, g.GetColor(), lineSpace, anchor);

    public static void DrawTextBox(Graphics g, string text, int color, int x, int y, int w, int h, int[] colors)
    {
        FillBox(g, x, y, w, h, colors);
        TextLayout.Draw(g, text, x, y, w, h, color, 2, anchor: Centred);
    }

    public static int StringWidth(Graphics g, string str) => g.StringWidth(str);
}
