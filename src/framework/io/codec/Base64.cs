using System.Text;

namespace lumet.tarn.util;

public static class Base64
{
    public static string Encode(byte[] bytes) => Convert.ToBase64String(bytes);

    /// <summary>Null when the text isn't valid.</summary>
    public static byte[]? Decode(string text)
    {
        byte[] bytes = new byte[text.Length / 4 * 3 + 3];
        return Convert.TryFromBase64String(text, bytes, out int count) ? bytes[..count] : null;
    }

    // Offered, but not used by this game.

    public static string Encode(string text) => Encode(Encoding.UTF8.GetBytes(text));

    public static byte[]? Decode(byte[] bytes) => Decode(Encoding.UTF8.GetString(bytes));
}
