/*
 * Pins URL encoding in both directions: what the encoder writes must decode to the same text, and
 * the decoder must also take forms that the encoder doesn't write.
 */
using java.net;

namespace tests.@base;

public class UrlTests
{
    /// <summary>
    /// A space becomes "+", so a real plus has to be escaped. Letters and digits are escaped too,
    /// and other characters byte by byte in UTF-8; the emoji's two chars must be encoded together
    /// to give four bytes.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("a b", "%61+%62")]
    [InlineData("1.5-x_y*", "%31.%35-%78_%79*")]
    [InlineData("+", "%2B")]
    [InlineData("é", "%C3%A9")]
    [InlineData("Ａ", "%EF%BC%A1")]
    [InlineData("😀", "%F0%9F%98%80")]
    public void Encodes_all_but_five_characters(string text, string encoded)
    {
        Assert.Equal(encoded, URLEncoder.Encode(text));
        Assert.Equal(text, URLDecoder.Decode(encoded));
    }

    /// <summary>
    /// Lower-case escapes and raw characters are accepted, and a byte that isn't UTF-8 becomes
    /// U+FFFD instead of an error.
    /// </summary>
    [Theory]
    [InlineData("abc", "abc")]
    [InlineData("a+b", "a b")]
    [InlineData("%e3%81%82", "あ")]
    [InlineData("x😀%2B", "x😀+")]
    [InlineData("%FF", "\uFFFD")]
    public void Decodes_what_others_write(string encoded, string text) => Assert.Equal(text, URLDecoder.Decode(encoded));

    [Fact]
    public void Refuses_half_an_escape()
    {
        Assert.ThrowsAny<ArgumentException>(() => URLDecoder.Decode("100%"));
        Assert.ThrowsAny<ArgumentException>(() => URLDecoder.Decode("100%2"));
        // A cut-off escape and one with wrong digits fail with unrelated exception types, so a
        // caller has to catch both.
        Assert.Throws<FormatException>(() => URLDecoder.Decode("%zz"));
        Assert.ThrowsAny<ArgumentException>(() => URLEncoder.Encode("a", "no such encoding"));
    }
}
