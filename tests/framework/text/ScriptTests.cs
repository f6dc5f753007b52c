/*
 * Puts Thai and Hindi letters into the codes and the order in which they are drawn, and checks the
 * tables that take Hindi glyph codes out of a text's way. A last test covers the replacing of a
 * single place in a string.
 */
using lumet.tarn.util;

namespace tests.text;

public class ScriptTests
{
    /// <summary>
    /// The same mark, U+0E48, gets another code depending on the letters around it. Text without
    /// marks stays unchanged.
    /// </summary>
    [Theory]
    [InlineData("\u0E1B\u0E48", "\u0E1B\u0E96")]
    [InlineData("\u0E01\u0E34\u0E48", "\u0E01\u0E34\u0E76")]
    [InlineData("\u0E01\u0E48\u0E33", "\u0E01\u0E76\u0E33")]
    [InlineData("\u0E2C\u0E48", "\u0E2C\u0E66")]
    [InlineData("\u0E01\u0E01", "\u0E01\u0E01")]
    public void Thai_marks_find_their_height(string text, string expected) => Assert.Equal(expected, ThaiMarks.Place(text));

    /// <summary>
    /// In the first row the vowel sign is typed after its consonant but comes out in front of it.
    /// In the third the letter é keeps its code although it lies among those used for glyphs.
    /// </summary>
    [Theory]
    [InlineData("\u0915\u093F", "\u00E7\u00B7\u00A4")]
    [InlineData("\u0915\u0930\u094D\u092E\u093E", "\u00B7\u00A4\u00D7\u00E6\u00FC")]
    [InlineData("\u00E9\u0915", "\u00E9\u00B7\u00A4")]
    public void Hindi_is_written_as_it_is_seen(string text, string expected) => Assert.Equal(expected, Devanagari.Convert(text, fontCodes: false));

    [Fact]
    public void Hindi_glyphs_have_a_block_of_their_own() =>
        Assert.All(Devanagari.Convert("\u0915 \u092E", fontCodes: true), c => Assert.InRange(c, '\uA000', '\uA0C2'));

    /// <summary>Glyph codes in a text step aside and come back as they were; what isn't one stays.</summary>
    [Fact]
    public void Hindi_glyphs_can_be_looked_up()
    {
        Language.GetHindiEscapeEncode(out Dictionary<char, char> encode, out Dictionary<char, char> decode);
        Assert.Equal(Language.GetHindiMap().Keys, encode.Keys);
        // Decoding has to undo encoding for each pair, or a text would come back changed.
        Assert.All(encode, pair => Assert.Equal(pair.Key, decode[pair.Value]));
        Assert.Equal("a\uA000\uA0A5\uA0C0", Language.conv2("a\u00A0\u0152\u2219"));
    }

    /// <summary>
    /// The search starts at the given index: from 2 the hyphen at 3 is found, from 4 none.
    /// </summary>
    [Theory]
    [InlineData("a-b-c", 0, "a+b-c")]
    [InlineData("a-b-c", 2, "a-b+c")]
    [InlineData("a-b-c", 4, "a-b-c")]
    public void Only_one_place_is_replaced(string source, int begin, string expected) =>
        Assert.Equal(expected, Language.ReplaceOnce(source, begin, "-", "+"));
}
