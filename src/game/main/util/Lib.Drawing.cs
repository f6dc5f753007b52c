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
    private const int LayoutSize = 240;
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const string BorderColor = "303030";

    // Answers that the next call overwrites
    private static readonly int[] ancPos_ = new int[2], clipAreaTmp_ = new int[4];

    private static AppData apdat_ => AppData.GetInstance();
    public static int frame_;

    public static void Frame() => frame_ = (frame_ + 1) % int.MaxValue;

    // Placement

    public static void SetOffsetPos(Graphics g, int x, int y) => g.SetOrigin(x, y);
    public static void AddOriginY(Graphics g, int offset) => g.SetOrigin(g.GetOriginX(), g.GetOriginY() + offset);

    public static void SetCenterOrigin(Graphics g)
    {
        var view = GameView.GetInstance();
        g.SetOrigin((view.GetGameWidth() - LayoutSize) / 2, (view.GetGameHeight() - LayoutSize) / 2);
    }

    /// <summary>Where an object goes in an area; of several anchors for one direction the last in this order counts.</summary>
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

    /// <summary>In the middle of the map's view.</summary>
    public static int[] GetAnchorPos(int objW, int objH)
    {
        var view = GameView.GetInstance();
        int top = form.GameForm.VIEW_Y;
        return GetAnchorPos(objW, objH, 0, top, view.GetGameWidth(), view.GetGameHeight() - top, Graphics.ANCHOR_CENTER);
    }

    /// <summary>What a clip leaves of a rectangle; null when it leaves nothing.</summary>
    public static int[]? ClipArea(int clipX, int clipY, int clipW, int clipH, int x, int y, int w, int h)
    {
        int left = Math.Max(x, clipX), top = Math.Max(y, clipY);
        int width = Math.Min(x + w, clipX + clipW) - left, height = Math.Min(y + h, clipY + clipH) - top;
        if (width < 1 || height < 1) return null;
        (clipAreaTmp_[0], clipAreaTmp_[1], clipAreaTmp_[2], clipAreaTmp_[3]) = (left, top, width, height);
        return clipAreaTmp_;
    }

    public static int[]? ClipArea(Graphics g, int x, int y, int w, int h)
    {
        int[] clip = g.GetClip();
        int scale = (int)g.GetScale();
        return ClipArea(clip[0] * 100 / scale - g.GetOriginX(), clip[1] * 100 / scale - g.GetOriginY(), clip[2] * 100 / scale,
            clip[3] * 100 / scale, x, y, w, h);
    }

    // Colours

    public static int GetColorOfRGB(int r, int g, int b) => GetColorOfRGB(r, g, b, OPAQUE);

    public static int GetColorOfRGB(int r, int g, int b, int a) =>
        Math.Clamp(a, 0, OPAQUE) << 24 | Math.Clamp(r, 0, OPAQUE) << 16 | Math.Clamp(g, 0, OPAQUE) << 8 | Math.Clamp(b, 0, OPAQUE);

    /// <summary>Lighter, and opaque.</summary>
    public static int AddColor(int color, int addR, int addG, int addB) =>
        BLACK | AddChannel(color, 16, addR) << 16 | AddChannel(color, 8, addG) << 8 | AddChannel(color, 0, addB);

    private static int AddChannel(int color, int shift, int amount) => Math.Min((color >> shift & OPAQUE) + amount, OPAQUE);

    /// <summary>Nothing changes for 0.</summary>
    public static void SetAlpha(Graphics g, int alpha)
    {
        alpha = Math.Clamp(alpha, 0, OPAQUE);
        if (alpha > 0) g.SetRenderMode(Graphics.OP_ADD, alpha, OPAQUE - alpha);
    }

    public static void SetHalfDarkAlpha(Graphics g) => g.SetRenderMode(Graphics.OP_REPL, Half, 0);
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

    public static void FillAlpha(Graphics g, bool force, int color, int x, int y, int w, int h) => FillAlpha(g, color, x, y, w, h);
    public static void FillAlpha(Graphics g, bool force, int color, int x, int y, int w, int h, int alpha) => FillAlpha(g, color, x, y, w, h, alpha);

    public static void DrawScreenFilter(Graphics g, int color, int alpha)
    {
        var view = GameView.GetInstance();
        g.PushOrigin(0, 0, false);
        if (alpha != OPAQUE) g.SetRenderMode(Graphics.OP_ADD, alpha, OPAQUE - alpha);
        g.FillRect(0, 0, view.GetGameWidth() + 1, view.GetGameHeight() + 1, color);
        g.PopOrigin();
        if (alpha != OPAQUE) ClearAlpha(g);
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

    public static void DrawShadowRect2(Graphics g, int x, int y, int w, int h, int borderColor, int shadowColor)
    {
        g.DrawRect2(x, y, w, h, shadowColor);
        g.DrawRect2(x, y, w - 1, h - 1, borderColor);
    }

    public static void DrawGradationBox(Graphics g, int x, int y, int w, int h, int border1, int border2, int startColor, int endColor, int step)
    {
        g.DrawRect2(x, y, w, h, border1);
        g.DrawRect2(x + 1, y + 1, w - 2, h - 2, border2);
        FillGradationRectV(g, x + 2, y + 2, w - 4, h - 4, startColor, endColor, step);
    }

    public static void FillGradationRect2(Graphics g, int x, int y, int w, int h, int color1, int startColor, int endColor)
    {
        g.DrawRect2(x, y, w, h, color1);
        FillGradationRectV(g, x + 1, y + 1, w - 2, h - 2, startColor, endColor, 2);
    }

    public static void FillGradationRect3(Graphics g, int x, int y, int w, int h, int color1, int color2, int startColor, int endColor) =>
        DrawGradationBox(g, x, y, w, h, color1, color2, startColor, endColor, 2);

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

    public static void DrawString2(Graphics g, string str, int x, int y, int anchor, int lineSpace) =>
        TextLayout.Draw(g, str, x, y, -1, -1, g.GetColor(), lineSpace, anchor, false);

    public static void DrawString2(Graphics g, string str, int x, int y, int w, int h, int anchor) => DrawString2(g, str, x, y, w, h, anchor, 0);

    public static void DrawString2(Graphics g, string str, int x, int y, int w, int h, int anchor, int lineSpace) =>
        TextLayout.Draw(g, str, x, y, w, h, g.GetColor(), lineSpace, anchor, false);

    public static void DrawString2(Graphics g, string str, int x, int y, int w, int h, int anchor, int lineSpace, bool bold) =>
        DrawString2(g, bold ? $"<bo={BorderColor}>{str}</bo>" : str, x, y, w, h, anchor, lineSpace);

    public static void DrawTextBox(Graphics g, string text, int color, int x, int y, int w, int h, int[] colors)
    {
        FillBox(g, x, y, w, h, colors);
        TextLayout.Draw(g, text, x, y, w, h, color, 2, Centred, false);
    }

    public static void DrawTextBox2(Graphics g, string text, int color, int x, int y, int w, int h, int[] colors)
    {
        FillBox(g, x, y, w, h, colors);
        g.SetColor(color);
        g.DrawString2(text, x + w / 2, y + h / 2, Centred);
    }

    public static void DrawButtonBox(Graphics g, string str, int x, int y, int w, int h, int fontColor, int buttonId, int[] colors)
    {
        FillBox(g, x, y, w, h, colors);
        g.SetColor(fontColor);
        g.DrawString(str, x + w / 2, y + h / 2, Centred);
        GameView.AddTouch(g, GameView.ID_BUTTON, x, y, w, h, buttonId | GameView.VALUE_BUTTON);
    }

    public static void DrawStringBold(Graphics g, Font font, string text, int x, int y, int color)
    {
        g.PushFont(font);
        g.DrawStringBold(text, x, y, color);
        g.PopFont();
    }

    public static void SetFontSize(Graphics? g, Font? font, int size)
    {
        if (g == null || font == null || size < 0) return;
        font.SetSize(size, true);
        g.SetFont(font);
    }

    public static int StringWidth(Graphics g, string str) => g.StringWidth(str);

    /// <summary>In half-width characters.</summary>
    public static int GetStringLength(string s)
    {
        int length = 0;
        foreach (char c in s) length += IsSimpleChara(c) ? 1 : 2;
        return length;
    }

    /// <summary>A half-width letter or kana.</summary>
    public static bool IsSimpleChara(char c) => c is >= ' ' and <= '~' or >= '｡' and <= 'ﾟ';
}
