/*
 * Checks the formats in which texts and records are exchanged: quoted lists, bundles of pairs,
 * packed records, options of notices and ids by language. Each test gives a converter a small
 * example and compares the exact result, or reads it back through the matching parser.
 */
using lumet.tarn.ad;
using lumet.tarn.native;
using lumet.tarn.system.notification.ui;
using lumet.tarn.ui;
using StringUtil = lumet.tarn.native.util.StringUtil;

namespace tests.native;

/// <summary>Texts in the forms that other programs write and read.</summary>
public class HandedOverTextTests
{
    [Fact]
    public void Lists_of_texts_come_back_whole()
    {
        string?[] texts = ["a,b", "", null, "\"&@\\", "\\"];
        // Null and the empty text must stay distinct, and quotes, commas, @, & and backslashes
        // inside a text must not be taken for separators.
        Assert.Equal(texts, StringUtil.GetStrArray(StringUtil.GetString(texts)));
        // An empty text is a list with one null, not an empty list.
        Assert.Null(Assert.Single(StringUtil.GetStrArray("")!));
        // An escaped comma doesn't split and keeps its backslash; a comma at the end yields an
        // empty last part.
        Assert.Equal(["a\\,b", ""], StringUtil.Split("a\\,b,", ','));
        // @ separates the outer lists, & the middle ones and commas the texts.
        Assert.Equal([[["1"]], [["2", "3"], ["4"]]], StringUtil.GetStrArray3("\"1\"@\"2\",\"3\"&\"4\"")!);
    }

    [Fact]
    public void Bundles_hold_what_their_text_says()
    {
        (string, string)[] pairs = [("name", "the \"old\" one"), ("none", ""), ("age", "7"), ("formula", " a = b, c")];
        var bundle = new Bundle(LumetPlugin.MakeExtras(pairs));
        Assert.Equal(["name", "none", "age", "formula"], bundle.Keys);
        foreach ((string key, string value) in pairs) Assert.Equal(value, bundle.GetString(key));
        Assert.Equal((7, 3), (bundle.GetInt("age"), bundle.GetInt("name", 3)));
        // The default stands in for a value that is no number, as with "name" above, but not for a
        // missing key.
        Assert.Throws<KeyNotFoundException>(() => bundle.GetInt("height", 3));
        Assert.Equal(("2", "y"), (new Bundle("a=1,b=2 x=y").GetString("b"), new Bundle("a=1,b=2 x=y").GetString("x")));
        Assert.True(new Bundle("").IsEmpty);
        Assert.True(new Bundle("alone").IsEmpty);
    }

    [Fact]
    public void Records_are_packed_column_by_column()
    {
        byte[] packed = LumetPlugin.PackRecords(new Dictionary<string, object?> { ["a"] = 5, ["b"] = "ab", ["c"] = new byte[] { 1, 2 }, ["d"] = null });
        // Each column is the length of its name in four bytes, the name, a byte for the type and
        // the value. Type 00 is a number of four bytes, 01 a text and 02 bytes, both with their
        // length in front; 03 is null and has no value.
        Assert.Equal("0000000161" + "00" + "00000005" + "0000000162" + "01" + "000000026162" + "0000000163" + "02" + "000000020102" + "0000000164" + "03",
            Convert.ToHexString(packed));
        // A long is refused even though 5 would fit into an int.
        Assert.Throws<InvalidCastException>(() => LumetPlugin.PackRecords(new Dictionary<string, object?> { ["a"] = 5L }));
    }

    [Theory]
    [InlineData("", "@id 3 @level 0 ")]
    [InlineData("@level 2 x", "@id 3 @level 2 x")]
    public void Notices_tell_how_much_they_matter(string custom, string option) => Assert.Equal(option, NotifyManager.MakeOption(3, custom));

    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("@ja one @en two", "two")]
    [InlineData("@ja one", "")]
    public void An_id_may_differ_by_language(string setting, string id) => Assert.Equal(id, InterstitialAd.ChooseUnitId(setting));
}
