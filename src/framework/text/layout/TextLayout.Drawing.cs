/*
 * Draws laid-out texts and measures them. The static Draw and StringWidthF get a layout from the
 * cache by a key, so equal calls reuse the same blocks; the instance Draw paints the blocks as far
 * as pos_ allows. Shared settings of Graphics, Font and Language are switched for the time of a
 * call and put back in finally, so a new switch needs its counterpart there.
 */
using lumet.tarn.graphics;
using lumet.tarn.type;

namespace lumet.tarn.ui;

public sealed partial class TextLayout
{
    private const int TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;

    public static bool buttonVisible_ = true;

    private static bool renderRectVisible_;
    private static readonly Font fontBuf2_ = new();

    // How often the text was drawn: pictures in it move by that.
    private int draw_, textCheckSize_;

    /// <summary>Frames the boxes of all texts, for developers.</summary>
    public static void SetRenderRectVisible(bool visible) => renderRectVisible_ = visible;

    public static bool GetRenderRectVisible() => renderRectVisible_;

    public void Draw(Graphics g, float x, float y) => Draw(g, x, y, 0);

    /// <summary>Scrolled, the lines move up while the box stays.</summary>
    public void Draw(Graphics g, float x, float y, float scrollV)
    {
        // The blocks fit only the scale and input device that they were built for. Build leaves
        // pos_ alone, so a text that's shown letter by letter goes on from where it was.
        if (scaleRatio_ != g.scale_ || isButtonMacro_ && inputDevice_ != Canvas.GetInstance().GetCurrentInputDevice())
        {
            scaleRatio_ = g.scale_;
            inputDevice_ = Canvas.GetInstance().GetCurrentInputDevice();
            Build();
        }
        // A text that's stretched in width more than in height is narrowed, so that its letters keep their proportions.
        float narrowing = g.CheckLocalMatrix() ? GetNarrowing(g) : 1;
        if (narrowing < 1) g.PushMatrix(Matrix.ScaleTemporary(narrowing, 1, 0, 0));
        g.BeginLocalCoordination(ref x, ref y);
        if (renderRectVisible_ || textCheckSize_ != 0) DrawChecks(g, x, y);
        int color = g.GetColor();
        bool translate = Language.InternalTranslateEnable, adjust = Language.AdjustTextCodeEnable, clipped = overArea_;
        // Without a height limit, 4096 serves as the clip height. Outside Japanese a positive
        // height gets 2 more, so 40 clips at 42.
        if (clipped) g.ClipRect(x, y, width_, height_ == -1 ? 4096 : height_ + (Language.Japanese() || height_ <= 0 ? 0 : 2));
        // BuildBlocks has translated and adjusted the text already, so these switches are off
        // while the blocks draw.
        Graphics.PushAutoTextLayout(false);
        Font.PushLocalizeSetting(false);
        Language.InternalTranslateEnable = Language.AdjustTextCodeEnable = false;
        try
        {
            // Only whole letters count: pos_ 5500 gives 5 units. With blocks of 3 and 4 units the
            // first is given 5, the second the remaining 2, and a third isn't reached.
            long units = pos_ / Unit;
            foreach (TextBlock block in textBlocks_)
            {
                if (units <= 0) break;
                block.Draw(g, x, y - scrollV, y, height_, (int)units);
                units -= block.Units;
            }
        }
        finally
        {
            Language.InternalTranslateEnable = translate;
            Language.AdjustTextCodeEnable = adjust;
            Font.PopLocalizeSetting();
            Graphics.PopAutoTextLayout();
            if (clipped) g.PopClip();
            g.EndLocalCoordination();
            if (narrowing < 1) g.PopMatrix();
            g.SetColor(color);
        }
        // Stops at the highest int, since one more would turn the count negative.
        if (draw_ < int.MaxValue) draw_++;
    }

    private static readonly RectangleF unit_ = new();

    /// <summary>
    /// Compares how far a sample of the font's width and height is stretched each way. Doubled
    /// width at the same height gives 0.5, and Draw applies only results below 1. A ratio that's
    /// zero, negative or undefined counts as 1.
    /// </summary>
    private float GetNarrowing(Graphics g)
    {
        float width = font_.GetWidth(), height = font_.usedSize_;
        RectangleF unit = g.GetTransRectGUI(0, 0, width, height, unit_);
        float ratio = unit.Height() / height / (unit.Width() / width);
        return ratio > 0 ? ratio : 1;
    }

    private void DrawChecks(Graphics g, float x, float y)
    {
        if (width_ == -1 || height_ == -1) return;
        if (renderRectVisible_) g.DrawRect2(x - 2, y - 2, width_ + 4, height_ + 4, Graphics.GetColorOfRGB(0, 255, 0));
        int check = textCheckSize_ == -1 ? font_.usedSize_ : textCheckSize_, size = GetRenderingFontSize();
        // With font size 24 and check 20, a text drawn at 18 gets the red frame, one at 22
        // doesn't. A size of −1 means that there are no blocks.
        if (textCheckSize_ == 0 || !autoScale_ || size == -1 || size >= check || size == font_.usedSize_) return;
        for (int i = 2; i <= 3; i++) g.DrawRect2(x - i, y - i, width_ + 2 * i, height_ + 2 * i, Graphics.GetColorOfRGB(255, 0, 0));
    }

    // Drawing a text without a layout of the caller's own

    public static RectF Draw(TextFormat? lf, Graphics g, string? text, float x, float y, int color, int anchor, bool ruby) =>
        Draw(lf, g, text, x, y, -1, -1, color, lineSpace: Graphics.lineSpacing_, anchor, ruby);

    /// <summary>Draws a text into a box and shrinks it until it fits. Without a line space it stays one line.</summary>
    public static RectF Draw(Graphics g, string? text, float x, float y, float w, float h, int color, int lineSpace, int anchor, bool ruby = false) =>
        Draw(lf: null, g, text, x, y, w, h, color, lineSpace, anchor, ruby);

    /// <summary>Returns the place of the text, with the width that it takes.</summary>
    public static RectF Draw(TextFormat? lf, Graphics g, string? text, float x, float y, float w, float h, int color, int lineSpace, int anchor,
        bool ruby)
    {
        Font font = g.GetFont(fontBuf2_);
        if (anchor == 0) anchor = TopLeft;
        if (lf != null && !Language.Japanese())
        {
            font.ApplyFormat(lf, japanese: false);
            // The cast cuts decimals off; adding 0.01 first keeps a result such as 29.995 from
            // becoming 29.
            x = (int)(lf.GetX(x) + 0.01f);
            y = (int)(lf.GetY(y) + 0.01f);
            anchor = lf.GetAnchor(anchor);
        }
        bool smaller = (lf == null || lf.GetFont() == -1) && font.IsNeedLocalizeScale(), offset = g.fontScaleOffsetEnable_;
        if (smaller)
        {
            int used = font.usedSize_;
            font.SetSize(font.GetLocalizeScale(), usePreset: true);
            // A text at the top moves down by half of the height it lost: from 24 to 20 that's 2.
            if ((anchor & (Graphics.ANCHOR_MIDDLE | Graphics.ANCHOR_BOTTOM)) == 0) y += (used - font.usedSize_) * 0.5f;
            Font.LockLocalizeSetting();
        }
        if ((anchor & (Graphics.ANCHOR_MIDDLE | Graphics.ANCHOR_BOTTOM)) != 0) g.fontScaleOffsetEnable_ = false;
        try
        {
            // The key holds the size after the reduction above, and the current scale, so Draw
            // needn't build again for the scale. GetLayout flushes a new layout, which shows it
            // whole.
            TextLayout layout = GetLayout(new CacheKey(Replace(text ?? "", null), w, h, color, lineSpace, anchor, font.size_, g.scale_,
                MultiLine: lineSpace >= 1), ruby);
            TextBlock[] blocks = layout.textBlocks_;
            if (blocks.Length == 0) return new RectF(x, y, 0, h);
            if ((anchor & Graphics.ANCHOR_MIDDLE) != 0) y += (font.usedSize_ - blocks[0].Font.usedSize_) * 0.25f;
            layout.Draw(g, x, y, 0);
            // Blocks can start at different places, so the outermost edges count: one at 10 with
            // width 30 and one at 5 with width 50 give left 5 and width 50.
            float left = float.MaxValue, right = float.MinValue;
            foreach (TextBlock block in blocks)
            {
                left = Math.Min(left, block.X);
                right = Math.Max(right, block.X + block.Width);
            }
            return new RectF(x + left, y, right - left, h);
        }
        finally
        {
            g.fontScaleOffsetEnable_ = offset;
            if (smaller) Font.UnlockLocalizeSetting();
        }
    }

    // Widths

    public static int StringWidth(Font font, string? text) => StringWidth(null, font, text);

    public static int StringWidth(TextFormat? lf, Font font, string? text) => (int)(StringWidthF(lf, font, text) + 0.01f);

    /// <summary>The width that a text takes in one line.</summary>
    public static float StringWidthF(TextFormat? lf, Font font, string? text)
    {
        // Measuring changes the caller's own font, so its size is kept here and put back in
        // finally.
        int size = font.size_;
        font.ApplyFormat(lf, Language.Japanese());
        bool smaller = (lf == null || lf.GetFont() == -1) && font.IsNeedLocalizeScale();
        if (smaller)
        {
            font.SetSize(font.GetLocalizeScale(), usePreset: true);
            Font.LockLocalizeSetting();
        }
        try
        {
            // Fixed colour, scale and anchor let measurements of the same text and size share one
            // layout, which takes a place in the cache like a drawn one.
            return GetLayout(new CacheKey(Replace(text ?? "", null), 1000, font.usedSize_, Graphics.BLACK, 0, TopLeft, font.size_, 100, MultiLine: false),
                ruby: false).textWidth_;
        }
        finally
        {
            if (smaller) Font.UnlockLocalizeSetting();
            if (font.size_ != size) font.SetSize(size, usePreset: true);
        }
    }
}
