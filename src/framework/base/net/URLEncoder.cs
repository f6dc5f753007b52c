using System.Text;
using java.lang;

namespace java.net;

/// <summary>Percent-encodes letters and digits, too, as the servers expect.</summary>
public static class URLEncoder
{
    private const string Utf8 = "UTF-8";

    private static readonly Dictionary<char, string> convertTable_ = new()
    {
        [' '] = "+",
        ['*'] = "*",
        ['-'] = "-",
        ['.'] = ".",
        ['_'] = "_",
    };

    public static string Encode(string s) => Encode(s, Utf8);

    public static string Encode(string s, string enc)
    {
        Encoding encoding = JString.GetEncoding(enc);
        var text = new StringBuilder(s.Length * 3);
        Span<char> units = stackalloc char[2];
        Span<byte> bytes = stackalloc byte[encoding.GetMaxByteCount(units.Length)];
        // A character that takes two chars, as an emoji does, is encoded as a whole: its halves mean nothing alone.
        foreach (Rune rune in s.EnumerateRunes())
        {
            if (rune.IsBmp && convertTable_.TryGetValue((char)rune.Value, out string? plain))
            {
                text.Append(plain);
                continue;
            }
            int length = encoding.GetBytes(units[..rune.EncodeToUtf16(units)], bytes);
            foreach (byte b in bytes[..length]) text.Append('%').Append(b.ToString("X2"));
        }
        return text.ToString();
    }
}
