using System.Globalization;

namespace lumet.tarn.ui;

/// <summary>
/// Moves a text or gives it another size in languages other than Japanese: "10, -20, +1" is size 10, 20 dots to the left
/// and 1 down. What's left empty stays.
/// </summary>
public sealed class TextFormat
{
    private static TextFormat? textFormat_;

    private int font_, anchor_;
    // How the caller's x and y change. The first number is the operation: 0 replaces the value, 1 to 4 stand for + − × ÷. The second is ten times the operand.
    private int[]? x_, y_;

    public TextFormat() => Init(null);

    public TextFormat(string? format) => Init(format);

    /// <summary>A shared instance: use it before the next one is asked for.</summary>
    public static TextFormat Create(string? format)
    {
        textFormat_ ??= new TextFormat();
        textFormat_.Init(format);
        return textFormat_;
    }

    public void Init(string? format)
    {
        font_ = anchor_ = -1;
        x_ = y_ = null;
        if (format == null) return;
        string[] pieces = format.Split(',', StringSplitOptions.TrimEntries);
        for (int i = 0; i < Math.Min(pieces.Length, 4); i++)
        {
            if (pieces[i] == "") continue;
            switch (i)
            {
                case 0:
                    font_ = int.Parse(pieces[i], CultureInfo.InvariantCulture);
                    break;
                case 1:
                    x_ = Parse(pieces[i]);
                    break;
                case 2:
                    y_ = Parse(pieces[i]);
                    break;
                default:
                    anchor_ = int.Parse(pieces[i], CultureInfo.InvariantCulture);
                    break;
            }
        }
    }

    private static int[] Parse(string piece)
    {
        int operation = "+-*/".IndexOf(piece[0]) + 1;
        float value = float.Parse(operation > 0 ? piece[1..] : piece, CultureInfo.InvariantCulture) * 10;
        return [operation, float.IsFinite(value) ? (int)value : int.MinValue];
    }

    /// <summary>The font size, or −1 for the call's own.</summary>
    public int GetFont() => font_;

    public float GetX(float x) => GetXY(x, x_);

    public float GetY(float y) => GetXY(y, y_);

    public static float GetXY(float basis, int[]? element)
    {
        if (element == null) return basis;
        float v = element[1] / 10f;
        return element[0] switch { 0 => v, 1 => basis + v, 2 => basis - v, 3 => v * basis, _ => basis / v };
    }

    public int GetAnchor(int anchor)
    {
        if (anchor_ == -1) return anchor;
        if ((anchor_ & 7) != 0) anchor &= ~7;
        if ((anchor_ & 0x70) != 0) anchor &= ~0x70;
        return anchor | anchor_;
    }
}
