/*
 * Gives direct access to a font's style and face, and short forms for measuring markup and
 * drawing.
 */
namespace lumet.tarn.ui;

// Offered, but not used by this game.
public partial class Font
{
    public static GUIStyle? GetGUIStyle(int id) => id < guiStyleTable_.Count ? guiStyleTable_[id] : null;

    /// <summary>
    /// Adds a style to the shared table when the typeface has none yet.
    /// </summary>
    public static GUIStyle GetGUIStyle(FontAsset? font) => guiStyleTable_[GetGUIStyleId(font)];

    public void SetGUIStyle(FontAsset? font) => guiStyleId_ = GetGUIStyleId(font);

    /// <summary>The width of marked-up text.</summary>
    public int StringWidth2(string? text) => StringWidth2(null, text);

    public float StringWidthF2(string? text) => StringWidthF2(null, text);

    public int GetFace() => face_;

    public void SetFace(int face) => face_ = face;

    /// <summary>
    /// Uses this font for one string only; the pop brings back the context's former font.
    /// </summary>
    public void Draw(Graphics g, string text, float x, float y)
    {
        g.PushFont(this);
        g.DrawString(text, x, y);
        g.PopFont();
    }
}
