using painter;

namespace content.pack;

/// <summary>What stands in for art that nobody has made yet: a coloured plate with a name on it.</summary>
internal static class Placeholder
{
    private const int LetterWidth = 4, LetterHeight = 6;

    private static readonly Ramp[] dyes_ = [Hue.Red, Hue.Blue, Hue.Orange, Hue.Teal, Hue.Purple, Hue.Leaf, Hue.Pink, Hue.Straw];

    public static Canvas Paint(int width, int height, string text)
    {
        int sum = 0;
        foreach (char letter in text) sum = sum * 31 + letter & 0xFFFF;
        Ramp dye = dyes_[sum % dyes_.Length];
        Canvas plate = new Canvas(width, height).Rect(0, 0, width, height, dye[4]).Frame(0, 0, width, height, dye[1]);
        int perLine = (width - 3) / LetterWidth;
        for (int at = 0, y = 2; perLine > 0 && at < text.Length && y + LetterHeight <= height; at += perLine, y += LetterHeight)
            plate.Text(text[at..Math.Min(text.Length, at + perLine)], 2, y, dye[0]);
        return plate;
    }
}
