using System.Text;

namespace lumet.tarn.native.util;

/// <summary>Lists of texts as one text, the way other programs hand them over: in quotes, parted by commas.</summary>
public static class StringUtil
{
    private const string ESCAPES = ",&@\\";

    public static string Escape(string? str)
    {
        if (str == null) return "";
        var text = new StringBuilder("\"");
        foreach (char c in str)
        {
            if (ESCAPES.Contains(c)) text.Append('\\');
            text.Append(c);
        }
        return text.Append('"').ToString();
    }

    public static string? Unescape(string str)
    {
        if (str.Length == 0) return null;
        var text = new StringBuilder();
        for (int i = 1; i < str.Length - 1; i++)
        {
            if (ESCAPES.Contains(str[i]) && ++i == str.Length - 1) break;
            text.Append(str[i]);
        }
        return text.ToString();
    }

    /// <summary>Splits the text at each separator, except those behind a backslash.</summary>
    public static string[] Split(string src, char sep)
    {
        var parts = new List<string>();
        int start = 0;
        for (int i = 0; i < src.Length; i++)
            if (src[i] == '\\') i++;
            else if (src[i] == sep)
            {
                parts.Add(src[start..i]);
                start = i + 1;
            }
        return [.. parts, src[start..]];
    }

    public static string? GetString(string?[]? texts) => texts == null ? null : string.Join(',', texts.Select(Escape));

    public static string?[]? GetStrArray(string? text) => text == null ? null : Array.ConvertAll(Split(text, ','), Unescape);
    public static string?[][]? GetStrArray2(string? text) => text == null ? null : Array.ConvertAll(Split(text, '&'), row => GetStrArray(row)!);
    public static string?[][][]? GetStrArray3(string? text) => text == null ? null : Array.ConvertAll(Split(text, '@'), plane => GetStrArray2(plane)!);

    public static string? GetString(string?[][]? texts) => texts == null ? null : string.Join(',', texts.Select(row => string.Join('&', row.Select(Escape))));

    public static string? GetString(string?[][][]? texts) =>
        texts == null ? null : string.Join(',', texts.Select(plane => string.Join('&', plane.Select(row => string.Join('@', row.Select(Escape))))));
}
