using System.Globalization;

namespace surface;

/// <summary>A key's label, written as "text|colour of the text|colour behind it". The colours can be left out, as the second is in "debug|200,0,0".</summary>
internal sealed record PadLabel(string Text, int Color, int Ground)
{
    private const int WHITE = -1;

    private static readonly Dictionary<string, PadLabel> labels_ = [];

    public static PadLabel Get(string label) => labels_.TryGetValue(label, out PadLabel? known) ? known : labels_[label] = Parse(label);

    private static PadLabel Parse(string label)
    {
        string[] parts = label.Split('|');
        return new PadLabel(parts[0], parts.Length > 1 ? ParseColor(parts[1]) : WHITE, parts.Length > 2 ? ParseColor(parts[2]) : 0);
    }

    private static int ParseColor(string text)
    {
        int[] parts = Array.ConvertAll(text.Split(','), part => int.Parse(part, CultureInfo.InvariantCulture));
        return Graphics.GetColorOfRGB(parts[0], parts[1], parts[2], parts.Length > 3 ? parts[3] : 255);
    }
}
