/*
 * Decodes bytes into strings and formats values as text. Shift_JIS goes its own way: when the
 * class is initialised, a decoder with SecondCodes as its fallback fills a table with one entry
 * per 16-bit code, and GetSJIS then only looks codes up there. Other encodings are left to the
 * Encoding class.
 */
using System.Globalization;
using System.Text;

namespace java.lang;

/// <summary>Texts from bytes and from values.</summary>
public static class JString
{
    private const string ShiftJis = "Shift_JIS";
    private const int CodePage = 932;

    /// <summary>
    /// Must stay above SJIS_UNICODE: static fields are initialised in the order of the text, and
    /// CreateTable already decodes with this one.
    /// </summary>
    private static readonly Encoding shiftJis_ = CreateShiftJis();

    /// <summary>The UTF-16 unit of each Shift_JIS code; 0 for codes without a character.</summary>
    private static readonly char[] SJIS_UNICODE = CreateTable();

    private static Encoding CreateShiftJis()
    {
        // Code page 932 isn't among the encodings .NET offers by default, so GetEncoding would
        // throw without this registration.
        Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);
        return Encoding.GetEncoding(CodePage, EncoderFallback.ReplacementFallback, new SecondCodes());
    }

    private static char[] CreateTable()
    {
        char[] table = new char[0x10000];
        for (int code = 1; code < 0x80; code++) table[code] = (char)code;
        // Single-byte katakana lie in one block in both codes: 0xA1 becomes U+FF61 and 0xDF
        // becomes U+FF9F.
        for (int code = 0xA1; code < 0xE0; code++) table[code] = (char)(0xFF61 + code - 0xA1);
        Span<byte> bytes = stackalloc byte[2];
        Span<char> text = stackalloc char[4];
        for (int first = 0x81; first <= 0xEA; first++)
            for (int second = 0x40; second <= 0xFC && IsLead(first); second++)
            {
                (bytes[0], bytes[1]) = ((byte)first, (byte)second);
                // A pair counts only when it decodes to exactly one unit; otherwise its entry
                // stays 0.
                if (shiftJis_.GetChars(bytes, text) == 1) table[first << 8 | second] = text[0];
            }
        return table;
    }

    /// <summary>
    /// The gap from 0xA0 to 0xDF belongs to single bytes. Table building and GetSJIS share this
    /// test, so both split bytes into codes alike.
    /// </summary>
    private static bool IsLead(int b) => b is >= 0x81 and <= 0x9F or >= 0xE0 and <= 0xEA;
    private static bool IsShiftJis(string enc) => string.Equals(enc, ShiftJis, StringComparison.OrdinalIgnoreCase);
    private static int GetMarkLength(byte[] bytes) => bytes is [0xEF, 0xBB, 0xBF, ..] ? 3 : 0;

    internal static Encoding GetEncoding(string name) => IsShiftJis(name) ? shiftJis_ : Encoding.GetEncoding(name);

    /// <summary>UTF-8, with or without a byte-order mark.</summary>
    public static string New(byte[] bytes) => Encoding.UTF8.GetString(bytes.AsSpan(GetMarkLength(bytes)));
    /// <summary>
    /// Unlike the overload for a whole array, this one keeps a byte-order mark within the range as
    /// U+FEFF.
    /// </summary>
    public static string New(byte[] bytes, int off, int len) => Encoding.UTF8.GetString(bytes, off, len);
    public static string New(byte[] bytes, string enc) =>
        IsShiftJis(enc) ? GetSJIS(bytes, 0, bytes.Length) : Encoding.GetEncoding(enc).GetString(bytes.AsSpan(GetMarkLength(bytes)));

    /// <summary>A byte or pair without a character becomes U+0000, never the replacement character.</summary>
    public static string GetSJIS(byte[] sjis_bytes, int offset, int length)
    {
        // Enough room in any case, as each code takes one or two bytes and gives one char.
        var text = new StringBuilder(length);
        int end = offset + length;
        for (int i = offset; i < end; i++)
        {
            int code = sjis_bytes[i];
            if (IsLead(code))
            {
                // Steps onto the second byte, so that the loop's own step moves past the pair.
                // 0x81 0x40 is looked up as 0x8140.
                if (++i == end) throw new IndexOutOfRangeException("The text ends in the middle of a character.");
                code = code << 8 | sjis_bytes[i];
            }
            text.Append(GetUnicode(code));
        }
        return text.ToString();
    }

    /// <summary>
    /// As unsigned numbers, negative codes are larger than the table's length, so one comparison
    /// catches both ends.
    /// </summary>
    public static char GetUnicode(int sjis) => (uint)sjis < (uint)SJIS_UNICODE.Length ? SJIS_UNICODE[sjis] : '\0';

    public static string ValueOf(long l) => l.ToString(CultureInfo.InvariantCulture);

    // Offered, but not used by this game.

    public static string New() => "";

    public static string New(byte[] bytes, int off, int len, string enc) =>
        IsShiftJis(enc) ? GetSJIS(bytes, off, len) : Encoding.GetEncoding(enc).GetString(bytes, off, len);

    public static string New(string value) => new(value.AsSpan());

    public static string ValueOf(bool b) => b ? "True" : "False";
    public static string ValueOf(char c) => c.ToString();
    public static string ValueOf(char[]? data) => data == null ? "" : new string(data);
    public static string ValueOf(char[] data, int offset, int count) => new(data, offset, count);
    public static string ValueOf(int i) => i.ToString(CultureInfo.InvariantCulture);
    public static string ValueOf(double d) => d.ToString();
    public static string ValueOf(float f) => f.ToString();
    public static string ValueOf(object? obj) => obj?.ToString() ?? "null";
}
