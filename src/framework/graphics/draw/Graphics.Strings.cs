using System.Globalization;
using lumet.tarn.graphics;

namespace lumet.tarn.ui;

public partial class Graphics
{
    private const int TopLeft = ANCHOR_LEFT | ANCHOR_TOP;

    /// <summary>Multi-line strings go through the text layout when it isn't 0.</summary>
    public static int lineSpacing_;

    internal static bool autoTextLayout_;
    [ThreadStatic] private static List<bool>? autoTextLayoutStack_;
    [ThreadStatic] private static int autoTextLayoutCount_;
    private static bool enableFontOffsetTarn6_;

    /// <summary>Whether strings whose anchor is their upper edge are moved by the font's own offset.</summary>
    public bool fontScaleOffsetEnable_ = true;

    private Font backupFont_ = null!;
    private readonly Font fontBuf_ = new();
    private int fontCount_;
    private readonly List<Font> fontStack_ = [];
    // Whether the label style already has the current font's typeface.
    private bool fontKeep_;
    private readonly float[] DrawString_tmp2 = new float[2];

    // Decimal texts of the numbers drawn last.
    private static readonly (long Value, string Text)[] numbers_ = new (long, string)[1024];

    /// <summary>The decimal text of a number, without a new string for those that come again.</summary>
    public static string NumberText(long v)
    {
        ref (long Value, string Text) known = ref numbers_[(int)((ulong)v * 0x9E3779B97F4A7C15 >> 54)];
        if (known.Text == null || known.Value != v) known = (v, v.ToString(CultureInfo.InvariantCulture));
        return known.Text;
    }

    public void DrawString(string? text, float x, float y) => DrawString(format: null, text, x, y, TopLeft);

    public void DrawString(string? text, float x, float y, int anchor) => DrawString(format: null, text, x, y, anchor);

    public void DrawString(TextFormat? format, string? text, float x, float y) => DrawString(format, text, x, y, TopLeft);

    public void DrawString(long v, float x, float y) => DrawString(format: null, NumberText(v), x, y, TopLeft);

    public void DrawString(long v, float x, float y, int anchor) => DrawString(format: null, NumberText(v), x, y, anchor);

    public void DrawString(string? text, float x, float y, int anchor, int color) => DrawString(format: null, text, x, y, anchor, color);

    public void DrawString(TextFormat? format, string? text, float x, float y, int anchor, int color)
    {
        int old = color_;
        SetColor(color);
        DrawString(format, text, x, y, anchor);
        SetColor(old);
    }

    /// <summary>Draws marked-up text.</summary>
    public void DrawString2(string? text, float x, float y) => DrawString2(format: null, text, x, y, TopLeft);

    public void DrawString2(string? text, float x, float y, int anchor) => DrawString2(format: null, text, x, y, anchor);

    public void DrawString2(TextFormat? format, string? text, float x, float y, int anchor) =>
        TextLayout.Draw(format, this, text ?? "null", x, y, color_, anchor, ruby: false);

    public void DrawString2(string? text, float x, float y, int anchor, int color) => DrawString2(format: null, text, x, y, anchor, color);

    public void DrawString2(TextFormat? format, string? text, float x, float y, int anchor, int color)
    {
        int old = color_;
        SetColor(color);
        DrawString2(format, text, x, y, anchor);
        SetColor(old);
    }

    /// <summary>
    /// Draws a string whose anchor is at (x, y). Tags in the string only work while the text layout is switched on. If the target is a picture, the string is
    /// only noted, and drawn together with that picture.
    /// </summary>
    public void DrawString(TextFormat? format, string? text, float x, float y, int anchor)
    {
        text ??= "null";
        if (Language.InternalTranslateEnable) text = Language.TranslateText(text, tabCheck: true);
        if (PeekAutoTextLayout() && text.Contains('<') || lineSpacing_ != 0 && text.Contains('\n'))
        {
            DrawString2(format: null, text, x, y, anchor);
            return;
        }
        bool locked = FitFont(format, ref x, ref y, ref anchor, out int size);
        bool moved = BeginRenderMatrix(ref x, ref y);
        try
        {
            if (isGUI_) DrawScreenString(text, x, y, anchor);
            else if (render_ != null) NoteString(text, x, y, anchor);
        }
        finally
        {
            if (moved) EndRenderMatrix();
            ResetFont(locked, size);
        }
    }

    /// <summary>
    /// Takes the font size and the position from the format, and makes the font smaller for languages that need it. Answers whether the font was made smaller:
    /// <see cref="ResetFont"/> has to know that.
    /// </summary>
    private bool FitFont(TextFormat? format, ref float x, ref float y, ref int anchor, out int size)
    {
        size = int.MinValue;
        if (format != null && !Language.Japanese())
        {
            int old = font_.GetSize();
            if (font_.ApplyFormat(format, japanese: false)) size = old;
            x = format.GetX(x);
            y = format.GetY(y);
            anchor = format.GetAnchor(anchor);
        }
        if (format != null && format.GetFont() != -1 || !font_.IsNeedLocalizeScale()) return false;
        if (size == int.MinValue) size = font_.GetSize();
        int used = font_.GetHeight();
        font_.SetSize(font_.GetLocalizeScale(), usePreset: true);
        if ((anchor & (ANCHOR_MIDDLE | ANCHOR_BOTTOM)) == 0) y += (used - font_.GetHeight()) * 0.5f;
        Font.LockLocalizeSetting();
        return true;
    }

    private void ResetFont(bool locked, int size)
    {
        if (locked) Font.UnlockLocalizeSetting();
        if (size != int.MinValue) font_.SetSize(size, usePreset: true);
    }

    private void DrawScreenString(string text, float x, float y, int anchor)
    {
        Font font = font_;
        int used = font.GetHeight();
        // Whole dots: half a dot would blur letters made of dots.
        if ((anchor & ANCHOR_CENTER) != 0) x -= MathF.Floor(font.StringWidthF(text) * 0.5f);
        else if ((anchor & ANCHOR_RIGHT) != 0) x -= font.StringWidthF(text);
        if ((anchor & ANCHOR_MIDDLE) != 0) y -= used * 0.5f;
        else if ((anchor & ANCHOR_BOTTOM) != 0) y -= used;
        else if (fontScaleOffsetEnable_) y += font.GetOffset() + (used * 100 / Math.Max(font.fontScale_, 1) - used) / 2;

        float[] m = screenMatrix_.mtx_;
        float sx = m[0] + 2 * m[3], sy = m[1] / 2 + m[4], scale = Math.Min(sx, sy);
        if (!(scale > 0) || used <= 0) return;
        y += (used - scale * used / sy) * 0.5f;
        GUIStyle style = guiStyle_;
        if (!fontKeep_)
        {
            style.font = font.GetFont();
            fontKeep_ = true;
        }
        style.fontStyle = font.GetStyle();
        style.fontSize = used;
        style.fine = font.IsFine;
        style.scale = scale;
        text = Language.AdjustTextCode(font, text);

        System.Numerics.Vector4 color = style.textColor;
        if (renderSrcRatio_ <= 254)
        {
            float ratio = renderSrcRatio_ / 255f;
            if (renderOperator_ == OP_REPL) style.textColor = new(color.X * ratio, color.Y * ratio, color.Z * ratio, color.W);
            else if (renderOperator_ == OP_ADD) style.textColor.W = color.W * ratio;
        }
        if (font.useFontTexture_) DrawFontTexture(text, x, y, scale);
        else
        {
            float[] p = GetTransPoint(x, y, DrawString_tmp2);
            int line = text.IndexOf('\n');
            if (line >= 0 && (anchor & ANCHOR_TOP) == 0 && style.font != null)
                p[1] -= (Typesetter.Get(text, style.font, used, style.fontStyle == Font.STYLE_BOLD, style.fine).Lines - 1) * used * scale * 0.5f;
            if (glRender_) QueueLabel(p[0], p[1], text);
            else
            {
                DrawLabel(p[0], p[1], text, style, clipRegion_);
                if (Log.IsLoggingDrawCall) Log.AddLogDrawCall("* DrawString", 1);
            }
        }
        style.textColor = color;
        if (Config.COUNT_ENABLE) Config.drawStringCount_++;
    }

    private void QueueLabel(float x, float y, string text)
    {
        if (glTextCount_ == glTextList_.Count) glTextList_.Add(new GLText());
        GLText label = glTextList_[glTextCount_++];
        label.X = x;
        label.Y = y;
        label.Text = text;
        label.Style.Take(guiStyle_);
        label.Clip.Set(clipRegion_);
        label.Log = Log.IsLoggingDrawCall;
        label.Footing = Batcher.Footing;
    }

    /// <summary>A text on the screen and the part of the screen that it was cut to, in pixels.</summary>
    internal sealed record Label(string Text, RectangleF Place, RectangleF Clip, System.Numerics.Vector4 Color);

    /// <summary>Called for every text that's drawn, to measure whether it fits.</summary>
    internal static Action<Label>? LabelDrawn { get; set; }

    /// <summary>Draws a label with its upper left corner at a place in pixels, cut to a region.</summary>
    private void DrawLabel(float x, float y, string text, GUIStyle style, Rectangle clip)
    {
        if (style.font == null) return;
        Batcher.SetClip(clip.left, height_ - clip.bottom, clip.right, height_ - clip.top);
        isClipRegionGL = false;
        TextRun run = Typesetter.Get(text, style.font, style.fontSize, style.fontStyle == Font.STYLE_BOLD, style.fine);
        float s = style.scale;
        // Dots of letters lie on the same grid as those of pictures.
        float grid = run.Detail > 1 ? 1 : s;
        if (s == MathF.Floor(s)) (x, y) = (MathF.Floor(x / grid + 0.5f) * grid, MathF.Floor(y / grid + 0.5f) * grid);
        Typesetter.Draw(run, x, height_ - y, s, style.fontSize, MeshBuilder.Pack(style.textColor));
        LabelDrawn?.Invoke(new Label(text, new RectangleF(x, y, x + run.Width * s, y + style.fontSize * s),
            new RectangleF(clip.left, clip.top, clip.right, clip.bottom), style.textColor));
    }

    private void NoteString(string text, float x, float y, int anchor)
    {
        Font font = GetFont(render_!.SpareFont);
        int used = font.GetHeight();
        float[] m = screenMatrix_.mtx_;
        float sy = m[1] / 2 + m[4], scale = Math.Min(m[0] + 2 * m[3], sy);
        float density = offscreen_?.useDensity_ ?? 1;
        font.SetSize((int)(scale * used), usePreset: false);
        int size = font.GetHeight();
        y += (size - scale * size / sy) * 0.5f;
        render_!.AddTextRenderTask(new Image.TextRenderTask(text, density * x, density * y, anchor, color_, font));
    }

    /// <summary>A copy of the current font.</summary>
    public Font GetFont(Font? copy)
    {
        copy ??= new Font();
        copy.Copy(font_);
        return copy;
    }

    public void SetFont(Font f)
    {
        fontKeep_ = false;
        bool texture = font_.useFontTexture_;
        font_.Copy(f);
        font_.useFontTexture_ = texture;
        font_.AdjustFontSize(scale_);
    }

    public void PushFont()
    {
        if (fontCount_ == fontStack_.Count) fontStack_.Add(new Font());
        fontStack_[fontCount_++].Set(font_);
    }

    public void PushFont(Font f)
    {
        PushFont();
        SetFont(f);
    }

    public void PushFont(int size)
    {
        fontBuf_.Copy(font_);
        fontBuf_.SetSize(size, usePreset: true);
        PushFont();
        SetFont(fontBuf_);
    }

    public void PopFont()
    {
        if (fontCount_ > 0) SetFont(fontStack_[--fontCount_]);
    }

    public int StringWidth(string? text) => font_.StringWidth(text);

    public float StringWidthF(string? text) => font_.StringWidthF(text);

    public static void SetAutoTextLayout(bool enable) => autoTextLayout_ = enable;

    /// <summary>Sends strings with markup to the text layout, on this thread, until popped.</summary>
    public static void PushAutoTextLayout(bool enable) => Save(autoTextLayoutStack_ ??= [], ref autoTextLayoutCount_, enable);

    public static bool PopAutoTextLayout() => autoTextLayoutCount_ > 0 ? autoTextLayoutStack_![--autoTextLayoutCount_] : autoTextLayout_;

    public static bool PeekAutoTextLayout() => autoTextLayoutCount_ > 0 ? autoTextLayoutStack_![autoTextLayoutCount_ - 1] : autoTextLayout_;

    /// <summary>
    /// Sets <see cref="GUIStyle.middle"/> if the engine's version is at least 6000, except in Thai. Labels are drawn alike with and without it.
    /// </summary>
    public static void SetEnableFontOffsetTarn6(bool enable)
    {
        bool value = enable && TarnUtil.CheckTarnVersion("6000.0.0")
            && Language.GetLanguageCode().Trim().Split('-')[0].ToLowerInvariant() != "th";
        if (value == enableFontOffsetTarn6_) return;
        enableFontOffsetTarn6_ = value;
        if (value && Config.PRINT) Log.Info("SetEnableFontOffsetTarn6(" + value + ")");
        ResetDefaultGUIStyleAlignment();
    }

    private static void ResetDefaultGUIStyleAlignment()
    {
        if (defaultGuiStyle_ != null) defaultGuiStyle_.middle = enableFontOffsetTarn6_;
    }
}
