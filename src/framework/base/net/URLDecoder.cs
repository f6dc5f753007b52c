/*
 * Turns percent-encoded text back into plain text, gathering all bytes first and decoding them in
 * one go, so that a character spread over several groups, such as %C3%A9, comes out whole.
 */
using System.Globalization;
using System.Text;
using java.lang;

namespace java.net;

public static class URLDecoder
{
    private const string Utf8 = "UTF-8";

    public static string Decode(string s) => Decode(s, Utf8);

    /// <summary>Fails on a percent sign without two hexadecimal digits.</summary>
    public static string Decode(string s, string enc)
    {
        Encoding encoding = JString.GetEncoding(enc);
        var bytes = new MemoryStream(s.Length);
        for (int i = 0; i < s.Length;)
        {
            if (s[i] == '%')
            {
                bytes.WriteByte(byte.Parse(s.AsSpan(i + 1, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture));
                i += 3;
                continue;
            }
            // Only unescaped runs turn a plus into a space; %2B has become a byte above and stays
            // a plus.
            int end = s.IndexOf('%', i);
            if (end < 0) end = s.Length;
            bytes.Write(encoding.GetBytes(s[i..end].Replace('+', ' ')));
            i = end;
        }
        return encoding.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }
}
