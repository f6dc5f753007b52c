using Vector4 = System.Numerics.Vector4;

namespace lumet.tarn.ui;

/// <summary>How a label looks.</summary>
public sealed class GUIStyle
{
    public FontAsset? font;
    /// <summary>In dots.</summary>
    public int fontSize = 12;
    public int fontStyle;
    /// <summary>Whether the letters are made of the screen's pixels, not of the game's larger dots: see <see cref="Font.IsFine"/>.</summary>
    public bool fine;
    /// <summary>Pixels to a dot.</summary>
    public float scale = 1;
    public Vector4 textColor = new(0, 0, 0, 1);
    /// <summary>Has no effect: labels are drawn alike with and without it.</summary>
    public bool middle;

    public void Take(GUIStyle style)
    {
        font = style.font;
        fontSize = style.fontSize;
        fontStyle = style.fontStyle;
        fine = style.fine;
        scale = style.scale;
        textColor = style.textColor;
        middle = style.middle;
    }
}
