/*
 * Short forms for common work on text; those that format or parse use the invariant culture, so
 * that numbers read and look alike under any language setting of the device.
 */
using System.Globalization;
using System.Text;

public static class StringExtension
{
    public static string FormatWith(this string format, params object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    // Offered, but not used by this game.

    public static bool IsNullOrEmpty(this string? s) => string.IsNullOrEmpty(s);
    public static string Join(this IEnumerable<string> strings, string separator) => string.Join(separator, strings);
    public static string FormatTo(this object value, string format) => string.Format(CultureInfo.InvariantCulture, format, value);
    public static int Parse(this string s) => int.Parse(s, CultureInfo.InvariantCulture);
    public static int ToInt(this string s) => s.Parse();
    public static void Println(this string s) => Log.Println(s);

    /// <summary>Puts a blank before each capital letter, so that a name like "TownHall" can be read.</summary>
    public static string SeparateUpperCase(this string s)
    {
        // Needs at least one character, or the constructor throws. The first is copied without a
        // blank, and twice the length is room enough even for capitals only: "HPBar" becomes "H P
        // Bar".
        var text = new StringBuilder(s, 0, 1, s.Length * 2);
        foreach (char c in s.AsSpan(1)) (char.IsUpper(c) ? text.Append(' ') : text).Append(c);
        return text.ToString();
    }

    /// <summary>
    /// Null and empty text come back unchanged, as there is no first letter to take.
    /// </summary>
    public static string? HeadToLowerCase(this string? s) => string.IsNullOrEmpty(s) ? s : char.ToLowerInvariant(s[0]) + s[1..];
}
