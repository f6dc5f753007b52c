/*
 * Draws text with an outline or shadow, either at a point or laid out in a box, and finds the size
 * at which text fits a width. An outline is the same text drawn several times in the outline
 * colour at small offsets, with the text itself drawn last in the colour that was current before.
 * The point methods meet in DrawOutlined and the outlined box methods in DrawTextOutlined; both
 * take their offsets from GetOutlineStep. Drawing and measuring here start with FitFont and end
 * with ResetFont in a finally block, so the font is restored even after an exception. Outline
 * width and quality are static, so a change reaches every Graphics.
 */
namespace lumet.tarn.ui;

// Texts with an outline or a shadow, and texts in a box.
public partial class Graphics
{
    private static float outlineWidth_ = 1;
    /// <summary>
    /// Rings drawn in addition to the outermost one: 0 gives a single ring, and a negative value
    /// gives none.
    /// </summary>
    private static int outlineQuality_;

    /// <summary>
    /// Scratch font for trying smaller sizes without touching font_. DrawText and TextWidth both
    /// overwrite it, so its contents mean nothing between calls.
    /// </summary>
    private readonly Font DrawText_tmp = new();

    // Where the copies of an outline lie, by row.
    private static readonly (int X, int Y)[] around_ = [(-1, -1), (0, -1), (1, -1), (-1, 0), (1, 0), (-1, 1), (0, 1), (1, 1)];
    /// <summary>
    /// Only right and down, so that the copies show as a shadow at the lower right.
    /// </summary>
    private static readonly (int X, int Y)[] below_ = [(1, 0), (0, 1), (1, 1)];

    public void DrawStringBold(string? text, float x, float y, int color) => DrawStringBold(format: null, text, x, y, color, TopLeft);

    public void DrawStringBold(string? text, float x, float y, int color, int anchor) => DrawStringBold(format: null, text, x, y, color, anchor);

    /// <summary>A string in the current colour with an outline in another.</summary>
    public void DrawStringBold(TextFormat? format, string? text, float x, float y, int color, int anchor)
    {
        // A null text is drawn as the word "null". Translation comes before the test for '<',
        // because the translated text may hold markup that the given one lacks.
        text = Language.TranslateText(text ?? "null", tabCheck: true);
        if (PeekAutoTextLayout() && text.Contains('<')) DrawStringBold2(format, text, x, y, color, anchor);
        else DrawOutlined(format, text, x, y, color, anchor, around_, markup: false);
    }

    public void DrawStringBold2(string? text, float x, float y, int color, int anchor) => DrawStringBold2(format: null, text, x, y, color, anchor);

    /// <summary>
    /// Reads the text as markup whatever the automatic layout setting is, and doesn't translate it
    /// here.
    /// </summary>
    public void DrawStringBold2(TextFormat? format, string? text, float x, float y, int color, int anchor) =>
        DrawOutlined(format, text ?? "null", x, y, color, anchor, around_, markup: true);

    public void DrawStringShadow(string? text, float x, float y, int color) => DrawStringShadow(format: null, text, x, y, color, TopLeft);

    public void DrawStringShadow(string? text, float x, float y, int color, int anchor) => DrawStringShadow(format: null, text, x, y, color, anchor);

    /// <summary>
    /// Takes the same path as DrawStringBold, but with three copies a ring instead of eight.
    /// </summary>
    public void DrawStringShadow(TextFormat? format, string? text, float x, float y, int color, int anchor)
    {
        text = Language.TranslateText(text ?? "null", tabCheck: true);
        if (PeekAutoTextLayout() && text.Contains('<')) DrawStringShadow2(format, text, x, y, color, anchor);
        else DrawOutlined(format, text, x, y, color, anchor, below_, markup: false);
    }

    public void DrawStringShadow2(TextFormat? format, string? text, float x, float y, int color, int anchor) =>
        DrawOutlined(format, text ?? "null", x, y, color, anchor, below_, markup: true);

    /// <summary>
    /// Draws the copies, then the text on top. The order matters: copies drawn later would cover
    /// the letters.
    /// </summary>
    private void DrawOutlined(TextFormat? format, string text, float x, float y, int color, int anchor, (int X, int Y)[] places, bool markup)
    {
        int old = color_;
        // FitFont can change position and anchor through the ref parameters, so each run below
        // uses the adjusted values.
        bool locked = FitFont(format, ref x, ref y, ref anchor, out int size);
        bool buttons = TextLayout.buttonVisible_;
        try
        {
            SetColor(color);
            // This compares references, so only the around_ array itself matches. With a font
            // texture the whole outline is then one bold run; a shadow still goes through the
            // copies below.
            if (font_.useFontTexture_ && places == around_)
            {
                FontTextureBold_ = true;
                DrawRun(text, x, y, anchor, markup);
                FontTextureBold_ = false;
            }
            else
            {
                // Buttons in the text are hidden while the copies are drawn, else they would
                // appear once for each copy. The flag is static and has to be back before the last
                // run.
                TextLayout.buttonVisible_ = false;
                // The outline has a single colour, so colours in the markup are left out of it.
                string outline = markup ? Markup.RemoveColors(text) : text;
                // Rings go from the inside out. With quality 1 there are two, which makes 16
                // copies for an outline and 6 for a shadow.
                for (int i = 1; i <= outlineQuality_ + 1; i++)
                {
                    float c = GetOutlineStep(i);
                    foreach ((int dx, int dy) in places) DrawRun(outline, x + c * dx, y + c * dy, anchor, markup);
                }
                TextLayout.buttonVisible_ = buttons;
            }
            SetColor(old);
            DrawRun(text, x, y, anchor, markup);
        }
        finally
        {
            // Repeats the resets above for the case that a run throws, as these flags would
            // otherwise affect later texts.
            TextLayout.buttonVisible_ = buttons;
            FontTextureBold_ = false;
            SetColor(old);
            ResetFont(locked, size);
        }
    }

    /// <summary>Letters made of dots get an outline of whole dots: half a dot would cover the letter itself on one side.</summary>
    private float GetOutlineStep(int i)
    {
        // Divides the width evenly among the rings: width 1 and quality 1 give 0.5 and 1. For
        // letters made of dots both become 1.
        float step = outlineWidth_ * i / (outlineQuality_ + 1);
        return font_.GetFont() is { IsDots: true } ? MathF.Ceiling(step) : step;
    }

    /// <summary>
    /// Passes no format, because DrawOutlined has already applied it through FitFont.
    /// </summary>
    private void DrawRun(string text, float x, float y, int anchor, bool markup)
    {
        if (markup) DrawString2(format: null, text, x, y, anchor);
        else DrawString(format: null, text, x, y, anchor);
    }

    public float DrawText(string? text, float x, float y, float width, int anchor) => DrawText(format: null, text, x, y, width, anchor);

    /// <summary>Lays a text out in a box; a negative width reaches to the left. Returns the width drawn.</summary>
    public float DrawText(TextFormat? format, string? text, float x, float y, float width, int anchor)
    {
        text ??= "null";
        int inner = WithVertical(anchor);
        // Moves x to the left edge: x 100 with width -40 becomes 60, and the box is 40 wide.
        if (width < 0) x += width;
        bool locked = FitFont(format, ref x, ref y, ref inner, out int size);
        try
        {
            int used = font_.GetHeight();
            float w = Math.Abs(width);
            // The layout shrinks a text that is too wide for the box: it's aligned by the height that it then has.
            if ((anchor & (ANCHOR_MIDDLE | ANCHOR_BOTTOM)) != 0 && w < font_.StringWidth(text))
            {
                // Tries ever smaller sizes on the scratch font until the text fits, and stops at 3
                // at the latest. font_ keeps its size; only the height used for aligning changes.
                DrawText_tmp.Copy(font_);
                while (used >= 4 && DrawText_tmp.StringWidth(text) > w) DrawText_tmp.SetSize(--used, usePreset: false);
            }
            // Tests the caller's anchor, not inner: an anchor without a vertical flag leaves y
            // alone here. Where y is moved, the flag is taken out of inner so that the layout
            // doesn't align a second time.
            if ((anchor & ANCHOR_MIDDLE) != 0)
            {
                y -= used * 0.5f;
                inner &= ~ANCHOR_MIDDLE;
            }
            else if ((anchor & ANCHOR_BOTTOM) != 0)
            {
                y -= used;
                inner &= ~ANCHOR_BOTTOM;
            }
            return TextLayout.Draw(this, text, x, y, w, used, color_, lineSpacing_, anchor: inner).Width;
        }
        finally
        {
            ResetFont(locked, size);
        }
    }

    /// <summary>
    /// Adds ANCHOR_MIDDLE when the anchor names no vertical position, and leaves other anchors as
    /// they are.
    /// </summary>
    private static int WithVertical(int anchor) => (anchor & (ANCHOR_TOP | ANCHOR_MIDDLE | ANCHOR_BOTTOM)) == 0 ? anchor | ANCHOR_MIDDLE : anchor;

    public float DrawTextBold(string? text, float x, float y, float width, int color, int anchor) =>
        DrawTextBold(format: null, text, x, y, width, color, anchor);

    public float DrawTextBold(TextFormat? format, string? text, float x, float y, float width, int color, int anchor) =>
        DrawTextOutlined(format, text, x, y, width, color, anchor, around_);

    /// <summary>
    /// The counterpart of DrawOutlined for boxes: every copy gets the same width and height, so
    /// that its lines break like those of the final text.
    /// </summary>
    private float DrawTextOutlined(TextFormat? format, string? text, float x, float y, float width, int color, int anchor, (int X, int Y)[] places)
    {
        text ??= "null";
        int inner = WithVertical(anchor);
        bool locked = FitFont(format, ref x, ref y, ref inner, out int size);
        bool pictures = TextLayout.pictographVisible_;
        try
        {
            int used = font_.GetHeight();
            // Whole-number division keeps y on the same fraction: a height of 13 moves it by 6.
            if ((anchor & ANCHOR_MIDDLE) != 0) y -= used / 2;
            else if ((anchor & ANCHOR_BOTTOM) != 0) y -= used;
            // Pictographs are left out of the copies and shown only by the last drawing, whose
            // width is returned.
            TextLayout.pictographVisible_ = false;
            for (int i = 1; i <= outlineQuality_ + 1; i++)
            {
                float d = GetOutlineStep(i);
                foreach ((int dx, int dy) in places)
                    TextLayout.Draw(this, text, x + d * dx, y + d * dy, width, used, color, lineSpacing_, anchor: inner);
            }
            TextLayout.pictographVisible_ = pictures;
            return TextLayout.Draw(this, text, x, y, width, used, color_, lineSpacing_, anchor: inner).Width;
        }
        finally
        {
            TextLayout.pictographVisible_ = pictures;
            ResetFont(locked, size);
        }
    }

    public float TextWidth(string? text, float width) => TextWidth(null, text, width);

    /// <summary>How wide a text is in the largest size that fits the width.</summary>
    public float TextWidth(TextFormat? format, string? text, float width)
    {
        text ??= "null";
        // Placeholders for FitFont's ref parameters; only its effect on the font matters here.
        float x = 0, y = 0;
        int anchor = TopLeft;
        bool locked = FitFont(format, ref x, ref y, ref anchor, out int size);
        try
        {
            float measured = font_.StringWidthF(text), w = Math.Abs(width);
            if (w >= measured) return measured;
            Font font = DrawText_tmp;
            font.Copy(font_);
            // Measures before each step down, from the present height to 4. If even 4 is too wide,
            // the width at 4 is returned, which is then more than the width asked for.
            for (int used = font.GetHeight(); used > 3; font.SetSize(--used, usePreset: false))
            {
                measured = font.StringWidth(text);
                if (measured <= w) break;
            }
            return measured;
        }
        finally
        {
            ResetFont(locked, size);
        }
    }

    /// <summary>The largest smaller size in which all strings fit; −1 when they fit as they are.</summary>
    public int GetFontSize(int widthMax, string[] strings)
    {
        if (Fit(widthMax, strings)) return -1;
        int size = font_.GetHeight();
        // Goes down one at a time to 6. When none of these fits, the loop ends with size at 5,
        // which is returned untested.
        while (--size >= 6)
        {
            PushFont(size);
            bool fit = Fit(widthMax, strings);
            // Comes before the break so that the push is undone whether or not the strings fit.
            PopFont();
            if (fit) break;
        }
        return size;
    }

    /// <summary>
    /// Measures the strings as Language.LT returns them. An empty array fits, so GetFontSize gives
    /// -1 for it.
    /// </summary>
    private bool Fit(int widthMax, string[] strings)
    {
        foreach (string s in strings)
            if (StringWidth(Language.LT(s, "")) > widthMax) return false;
        return true;
    }

    /// <summary>
    /// Stays in force for later texts until it's set again.
    /// </summary>
    public static void SetOutlineWidth(float width) => outlineWidth_ = width;

    public static void SetOutlineQuality(int quality) => outlineQuality_ = quality;
}
