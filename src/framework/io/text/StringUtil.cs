using System.Text;
using System.Text.RegularExpressions;
using System.Text.Unicode;
using java.lang;

namespace lumet.tarn.util;

/// <summary>Replacing, splitting, padding and joining texts, and finding out how stored bytes are encoded.</summary>
public static partial class StringUtil
{
    private const string Utf8Text = "UTF-8", ShiftJis = "Shift_JIS", Utf16 = "UTF-16", JIS = "JIS";

    /// <summary>What switches the character set in the middle of a text, in one old encoding.</summary>
    private static readonly byte[][] jisEscapes_ =
        Array.ConvertAll(["$@", "$B", "(B", "(I", "(J", "$(D", "&@\x1B$B"], (string s) => Encoding.ASCII.GetBytes('\x1B' + s));

    [GeneratedRegex("(さん(</co>)?)さん")]
    private static partial Regex DoubledHonorific { get; }

    /// <summary>Whether the honorific that a text puts behind a name is left out when the name itself ends with one.</summary>
    public static bool SanSanRemove { get; set; }

    // Replacing

    /// <summary>Ordinal; inserted text isn't searched again.</summary>
    public static string Replace(string value, string? oldStr, string? newStr) =>
        value == null || oldStr == null || newStr == null ? value! : value.Replace(oldStr, newStr, StringComparison.Ordinal);

    /// <summary>Puts the translations of the tab-separated arguments into the places "&lt;0&gt;", "&lt;1&gt;" and so on.</summary>
    public static string Replace(string value, string? args)
    {
        if (value == null || string.IsNullOrEmpty(args)) return value!;
        string[] parts = args.Split('\t');
        value = Language.ChoosePlurals(value, parts);
        for (int i = 0; i < parts.Length; i++)
        {
            string part = Language.TranslateText(parts[i], tabCheck: false);
            bool mend = SanSanRemove && !DoubledHonorific.IsMatch(value) && !DoubledHonorific.IsMatch(part);
            value = value.Replace($"<{i}>", part, StringComparison.Ordinal);
            if (mend) value = DoubledHonorific.Replace(value, "$1");
        }
        return value;
    }

    // Splitting

    public static string[] Split(string? value, string sep) => Split(value, sep, trim: true, excludeZeroLength: false);

    /// <summary>With escapes on, a backslash keeps the separator behind it, and "\t", "\n" and "\\" stand for their characters.</summary>
    public static string[] Split(string? text, string sep, bool trim, bool excludeZeroLength, bool escape = false)
    {
        if (string.IsNullOrEmpty(text)) return [];
        var pieces = new List<string>();
        string pending = "";
        for (int start = 0; start <= text.Length;)
        {
            int end = text.IndexOf(sep, start, StringComparison.Ordinal);
            if (end >= 0 && escape && CountBackslashes(text, start, end) % 2 == 1)
            {
                pending += text[start..(end - 1)] + sep;
                start = end + sep.Length;
                continue;
            }
            string piece = pending + (end < 0 ? text[start..] : text[start..end]);
            pending = "";
            if (escape) piece = Escape(piece);
            if (trim) piece = Trim(piece);
            if (piece.Length > 0 || !excludeZeroLength) pieces.Add(piece);
            if (end < 0) break;
            start = end + sep.Length;
        }
        return [.. pieces];
    }

    private static int CountBackslashes(string text, int start, int end)
    {
        int count = 0;
        while (end - 1 - count >= start && text[end - 1 - count] == '\\') count++;
        return count;
    }

    /// <summary>Takes off blanks and control characters.</summary>
    private static string Trim(string text)
    {
        int start = 0, end = text.Length;
        while (start < end && text[start] <= ' ') start++;
        while (end > start && text[end - 1] <= ' ') end--;
        return text[start..end];
    }

    public static string Escape(string text)
    {
        if (!text.Contains('\\')) return text;
        var result = new StringBuilder(text.Length);
        for (int i = 0; i < text.Length; i++)
            if (text[i] != '\\') result.Append(text[i]);
            else if (++i < text.Length && text[i] is 't' or 'n' or '\\')
                result.Append(text[i] switch { 't' => '\t', 'n' => '\n', _ => '\\' });
        return result.ToString();
    }

    // Joining and padding

    public static string FormatString(string value, int len) => FormatString(value, len, ' ', left: false);
    public static string FormatString(string value, int len, char padding) => FormatString(value, len, padding, left: false);

    /// <summary>Pads to a number of UTF-8 bytes; left puts the value first.</summary>
    public static string FormatString(string value, int len, char padding, bool left)
    {
        int missing = len - Encoding.UTF8.GetByteCount(value);
        if (missing <= 0) return value;
        int width = Encoding.UTF8.GetByteCount([padding]);
        string pad = new string(padding, (missing + width - 1) / width);
        return left ? value + pad : pad + value;
    }

    public static string FormatString(long number, int len) => FormatString(JString.ValueOf(number), len);
    public static string FormatString(long number, int len, char padding) => FormatString(JString.ValueOf(number), len, padding);

    // Stored texts

    /// <summary>The lines of a UTF-8 text.</summary>
    public static string[] LoadStringArray(InputStream stream, bool zeroSkip) =>
        Split(JString.New(StreamUtil.Read(stream)), "\n", trim: false, zeroSkip);

    /// <summary>The encoding of a text; null when the bytes are no text.</summary>
    public static string? GetCode(byte[] bytes)
    {
        if (Utf8.IsValid(bytes)) return Utf8Text;
        if (IsShiftJis(bytes)) return ShiftJis;
        for (int i = 0; i + 1 < bytes.Length; i++)
            if (bytes[i] == 0 && bytes[i + 1] < 0x80) return Utf16;
        foreach (byte b in bytes)
            if (b is <= 6 or 0x7F or 0xFF) return null;
        return Array.Exists(jisEscapes_, escape => bytes.AsSpan().IndexOf(escape) >= 0) ? JIS : null;
    }

    /// <summary>False if a code has no character in Shift-JIS, which is read as U+0000, or if the bytes end with half a character, which throws.</summary>
    private static bool IsShiftJis(byte[] bytes)
    {
        try
        {
            return !JString.New(bytes, ShiftJis).Contains('\0');
        }
        catch (IndexOutOfRangeException)
        {
            return false;
        }
    }

    /// <summary>A text in whatever encoding it was stored; never an error.</summary>
    public static string GetString(byte[] bytes) => GetCode(bytes) switch
    {
        ShiftJis => JString.New(bytes, ShiftJis),
        Utf16 => JString.New(bytes, Utf16),
        JIS => JString.New(bytes, "iso-2022-jp"),
        _ => JString.New(bytes),
    };

    // Offered, but not used by this game.

    public static string[] Split(string? value, string sep, bool zeroSkip) => Split(value, sep, trim: true, zeroSkip);

    public static int[] SplitIntegers(string? src, string sep) => Array.ConvertAll(Split(src, sep, zeroSkip: true), JInteger.ParseInt);

    /// <summary>Missing values at the beginning bring no separators, later ones do.</summary>
    public static string Join(string sep, params object?[] values)
    {
        var builder = new StringBuilder();
        Join(builder, sep, values);
        return builder.ToString();
    }

    public static void Join(StringBuilder builder, string sep, params object?[] values)
    {
        foreach (object? value in values)
        {
            if (value is Array array)
            {
                foreach (object? element in array) Join(builder, sep, [element]);
                continue;
            }
            if (builder.Length > 0) builder.Append(sep);
            builder.Append(value);
        }
    }

    public static string FormatString(long number, int len, char padding, bool left) => FormatString(JString.ValueOf(number), len, padding, left);
    public static string Format(long number, int len) => FormatString(number, len);
    public static string Format(long number, int len, char padding) => FormatString(number, len, padding);
    public static string Format(long number, int len, char padding, bool left) => FormatString(number, len, padding, left);

    /// <summary>Full-width forms of the ASCII characters.</summary>
    public static string ToWideString(string text) =>
        string.Create(text.Length, text, (wide, from) =>
        {
            for (int i = 0; i < wide.Length; i++) wide[i] = from[i] is > ' ' and <= '~' ? (char)(from[i] + 0xFEE0) : from[i];
        });

    public static string[]? LoadStringArray(JarInflater jar, string fileName) => LoadStringArray(jar, fileName, zeroSkip: false);

    /// <summary>Null when the archive hasn't got the file.</summary>
    public static string[]? LoadStringArray(JarInflater jar, string fileName, bool zeroSkip)
    {
        using var stream = jar.GetInputStream(fileName);
        return stream == null ? null : LoadStringArray(stream, zeroSkip);
    }

    public static string[] LoadStringArray(InputStream stream) => LoadStringArray(stream, zeroSkip: false);
}
