using System.Globalization;
using System.Text.RegularExpressions;

namespace lumet.tarn.ui;

/// <summary>The tags that texts may hold, for example "&lt;co=d94646&gt;red&lt;/co&gt;".</summary>
public static partial class Markup
{
    public enum Tag
    {
        None, Color, EndColor, Size, EndSize, Style, EndStyle, Blink, EndBlink, Place, Pictograph, Bold, EndBold, Button, PageFeed, Particle,
        Emphasis, EndEmphasis, Ruby, EndRuby, Key,
    }

    /// <summary>A "&lt;" whose "&gt;" lies further away begins no tag, and isn't shown.</summary>
    public const int LongestTag = 32;

    /// <summary>Texts can come from other players, so none can ask for a larger size: one letter of this size fills the screen.</summary>
    public const int LargestSize = 200;

    // Tags whose name ends with "=" have an argument.
    private static readonly (string Name, Tag Tag)[] tags_ =
    [
        ("co=", Tag.Color), ("/co", Tag.EndColor), ("si=", Tag.Size), ("/si", Tag.EndSize), ("st=", Tag.Style), ("/st", Tag.EndStyle),
        ("bl=", Tag.Blink), ("/bl", Tag.EndBlink), ("po=", Tag.Place), ("pic=", Tag.Pictograph), ("bo=", Tag.Bold), ("/bo", Tag.EndBold),
        ("btn=", Tag.Button), ("ff", Tag.PageFeed), ("kr=", Tag.Particle), ("em", Tag.Emphasis), ("/em", Tag.EndEmphasis),
        ("ruby=", Tag.Ruby), ("/ruby", Tag.EndRuby), ("kbd=", Tag.Key),
    ];

    [GeneratedRegex(@"</?(co|si|st|bl|po|pic|bo|br)(=[a-zA-Z0-9\-\+,]+)?>")]
    private static partial Regex Tags { get; }

    [GeneratedRegex("<(co=[a-zA-Z0-9,]+|/co)>")]
    private static partial Regex Colors { get; }

    /// <summary>The tag that begins at a place and ends at its "&gt;"; none when it's ordinary text or doesn't end.</summary>
    public static Tag Read(string text, int start, int end, out string argument)
    {
        argument = "";
        if (end < start) return Tag.None;
        ReadOnlySpan<char> inside = text.AsSpan(start + 1, end - start - 1);
        foreach ((string name, Tag tag) in tags_)
        {
            if (name[^1] == '=' ? !inside.StartsWith(name) : !inside.SequenceEqual(name)) continue;
            argument = name[^1] == '=' ? inside[name.Length..].ToString() : "";
            return tag;
        }
        return Tag.None;
    }

    /// <summary>0 for what's no number.</summary>
    public static int ReadNumber(string? text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : 0;

    /// <summary>Six hexadecimal digits or three decimal numbers; always opaque.</summary>
    public static int ReadColor(string argument)
    {
        string[] parts = argument.Split(',');
        if (parts.Length > 1) return Graphics.GetColorOfRGB(ReadNumber(parts[0]), ReadNumber(parts[1]), parts.Length > 2 ? ReadNumber(parts[2]) : 0);
        return Graphics.BLACK | (int.TryParse(argument, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out int rgb) ? rgb & 0xFFFFFF : 0);
    }

    public static string Remove(string text) => Tags.Replace(text, "");

    public static string RemoveColors(string text) => Colors.Replace(text, "");

    // Offered, but not used by this game.

    [GeneratedRegex("<(po=[a-zA-Z0-9]+|/po)>")]
    private static partial Regex Places { get; }

    public static string RemovePlaces(string text) => Places.Replace(text, "");
}
