/*
 * Chooses the form of a word that goes with a number, first inside texts through
 * StringUtil.Replace, then as a bare index through Language.GetPluralForm.
 */
using lumet.tarn.util;

namespace tests.text;

public class PluralTests
{
    /// <summary>
    /// A thousands comma is read as part of the number, and a word with a single form keeps it for
    /// 7.
    /// </summary>
    [Theory]
    [InlineData("<0> <0:place|places>", "1", "1 place")]
    [InlineData("<0> <0:place|places>", "0", "0 places")]
    [InlineData("<0> <0:place|places>", "1,001", "1,001 places")]
    [InlineData("<1> <1:glint|glints> for <0>", "2\t1", "1 glint for 2")]
    [InlineData("<0:sheep>", "7", "sheep")]
    public void Words_follow_their_number(string text, string numbers, string expected) => Assert.Equal(expected, StringUtil.Replace(text, numbers));

    [Theory]
    [InlineData("en-US", "10111111")]
    [InlineData("fr", "00111111")]
    [InlineData("ru", "20122202")]
    [InlineData("pl", "20122222")]
    public void Each_language_has_its_forms(string code, string expected)
    {
        // Each digit expected above belongs to the number at the same place here: Russian gives
        // form 0 for 21, Polish form 2.
        long[] numbers = [0, 1, 2, 5, 11, 12, 21, 112];
        Assert.Equal(expected, string.Concat(numbers.Select(number => Language.GetPluralForm(code, number))));
    }
}
