/*
 * Draws and measures text by handing it to Graphics and Font, without reading any markup. An
 * instance keeps its text until Draw writes it line by line, while the static Draw overloads keep
 * nothing and end in the one that places a text in a box. Flush, Frame and Dispose do nothing, so
 * no order of calls depends on them.
 */
using lumet.tarn.type;

namespace lumet.tarn.ui;

// Until markup is laid out, texts are drawn as plain strings.
public partial class TextLayout
{
    public static bool pictographVisible_ = true, buttonVisible_ = true;

    public int lineSpace, color, anchor;
    private string text_ = "";
    private int width_;

    public TextLayout() { }

    public TextLayout(bool ruby, bool color) { }

    public void SetSize(int width, int height) => width_ = width;

    public void SetText(string text) => text_ = text;

    public void Flush() { }

    public void Frame() { }

    public void Draw(Graphics g, float x, float y)
    {
        foreach (string line in text_.Split('\n'))
        {
            g.DrawString(line, x, y, Graphics.ANCHOR_LEFT, color);
            // With a lineSpace of 2, y moves by 12 per line; empty lines count too, since Split
            // keeps them.
            y += 10 + lineSpace;
        }
    }

    public void Dispose() { }

    public static void ClearCache() { }

    public static string RemoveColorTag(string text) => text;

    public static float StringWidthF(TextFormat? lf, Font font, string text)
    {
        // Each push needs its pop, or the setting would outlast this call.
        Graphics.PushAutoTextLayout(false);
        float width = font.StringWidthF(lf, text);
        Graphics.PopAutoTextLayout();
        return width;
    }

    /// <summary>
    /// The −1 for width and height means no box: x and y then stay as given.
    /// </summary>
    public static RectF Draw(TextFormat? lf, Graphics g, string text, float x, float y, int color, int anchor, bool ruby) =>
        Draw(lf, g, text, x, y, -1, -1, color, 0, anchor, ruby);

    public static RectF Draw(Graphics g, string text, float x, float y, float w, float h, int color, int lineSpace, int anchor, bool ruby) =>
        Draw(null, g, text, x, y, w, h, color, lineSpace, anchor, ruby);

    public static RectF Draw(TextFormat? lf, Graphics g, string text, float x, float y, float w, float h, int color, int lineSpace, int anchor,
        bool ruby)
    {
        Graphics.PushAutoTextLayout(false);
        // Moves x to the box's own anchor: in a box 100 wide, centred text gets x + 50 and text on
        // the right x + 100.
        if (w > 0) x += (anchor & Graphics.ANCHOR_CENTER) != 0 ? w / 2 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? w : 0;
        if (h > 0) y += (anchor & Graphics.ANCHOR_MIDDLE) != 0 ? h / 2 : (anchor & Graphics.ANCHOR_BOTTOM) != 0 ? h : 0;
        g.DrawString(lf, text, x, y, anchor, color);
        float width = g.StringWidthF(lf, text);
        Graphics.PopAutoTextLayout();
        return new RectF(x, y, width, g.GetFont(null).GetHeight());
    }
}
