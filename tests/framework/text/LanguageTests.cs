/*
 * Looks up texts, labels, tags and language codes through the static Language class. The
 * constructor sets English and loads two small tables before each case, and Dispose takes the
 * language back, as these statics outlive the test object. InitStaticFields has to follow each
 * change of Config.LANGUAGE and come before the tables are set.
 */
using lumet.common.cfg;
using lumet.tarn.util;

namespace tests.text;

public class LanguageTests : IDisposable
{
    public LanguageTests()
    {
        Config.LANGUAGE = Language.ENGLISH;
        Language.InitStaticFields();
        // A row holds a source and its translation. Two rows are odd on purpose: one translation
        // leaves its tag open and is expected back closed, and one source has no translation and
        // is expected back as it was.
        Language.SetTextTable([["町", "Town"], ["<0>の<1>", "<1> of <0>"], ["<co=FF0000>赤</co>い", "<co=FF0000>red"], ["a～b", "a to b"], ["短い"],
            ["二行\nです", "Two\nlines"]]);
        // Labels have their own table. The key with a backslash is found by a text with a yen sign
        // below.
        Language.SetSoftLabelTable([["戻る", "Leave"], ["\\100", "\\1"]]);
    }

    public void Dispose()
    {
        Config.LANGUAGE = -1;
        Language.InitStaticFields();
    }

    [Theory]
    [InlineData("")]
    [InlineData("wood", "wood")]
    [InlineData("wood and food", "wood", "food")]
    [InlineData("wood, food and iron", "wood", "food", "iron")]
    public void Words_stand_in_a_row(string expected, params string[] words) => Assert.Equal(expected, Language.Enumerate(words));

    /// <summary>The game's table comes first, then the framework's own texts, then labels; what nobody knows stays.</summary>
    [Theory]
    [InlineData("町", "Town")]
    [InlineData("<po=c>町", "<po=c>Town")]
    [InlineData("町</co>", "Town</co>")]
    [InlineData("町\t町", "Town\tTown")]
    [InlineData("<co=ff0000>赤</co>い", "<co=FF0000>red</co>")]
    [InlineData("<co=255,0,0>赤</co>い", "<co=FF0000>red</co>")]
    [InlineData("a〜b", "a to b")]
    [InlineData("二行\nです", "Two\nlines")]
    [InlineData("メッセージ", "Message")]
    [InlineData("フフフ\nいらっしゃい。", "Heh heh,<br>welcome.")]
    [InlineData("ﾊｲｽｺｱ", "High Score")]
    [InlineData("ﾎﾞﾀﾝ", "ﾎﾞﾀﾝ")]
    [InlineData("短い", "短い")]
    [InlineData("\b町", "町")]
    [InlineData("C:\\Games", "C:\\Games")]
    [InlineData("", "")]
    public void Texts_are_looked_up(string source, string expected)
    {
        Assert.Equal(expected, Language.TranslateText(source, tabCheck: true));
        // Asked a second time, so that whatever the first lookup has kept gives the same answer.
        Assert.Equal(expected, Language.TranslateText(source, tabCheck: true));
    }

    /// <summary>
    /// Arguments are parted by tabs and looked up one by one: 町 becomes Town, 王 is unknown and
    /// stays, and the English order puts the second one first. Without arguments the places stay
    /// open, and one too many is ignored.
    /// </summary>
    [Theory]
    [InlineData("<0>の<1>", "町\t王", "王 of Town")]
    [InlineData("<0>の<1>", "", "<1> of <0>")]
    [InlineData("町", "x", "Town")]
    public void Arguments_are_translated_too(string source, string arguments, string expected) => Assert.Equal(expected, Language.LT(source, arguments));

    [Fact]
    public void A_mouse_clicks_what_a_finger_touches()
    {
        // The function gives pairs of words. Whole words are exchanged and case counts, so
        // "touchstone" stays as it is.
        Language.SetDeviceWords(_ => "Touch = Click, touch = click");
        Assert.Equal("Click it. A touchstone? Don't click.", Language.LT("Touch it. A touchstone? Don't touch."));
        // Null ends the exchange, which would otherwise stay on in static state.
        Language.SetDeviceWords(null);
        Assert.Equal("Touch it.", Language.LT("Touch it."));
    }

    [Fact]
    public void Soft_labels_have_words_of_their_own()
    {
        Assert.Equal("Leave", Language.TranslateSoftLabel("戻る"));
        // 決定 isn't in the label table, so the framework's own word is used, and that differs
        // between a label and a text.
        Assert.Equal("Confirm", Language.TranslateSoftLabel("決定"));
        Assert.Equal("OK", Language.TranslateText("決定", tabCheck: true));
        // Yen sign and backslash count as the same when the key is looked up, and the answer has
        // the yen sign.
        Assert.Equal("¥1", Language.TranslateSoftLabel("¥100"));
    }

    /// <summary>
    /// Missing ends are added in the order in which the tags were opened, not nested. A lone "&lt;"
    /// is no tag.
    /// </summary>
    [Theory]
    [InlineData("<co=1>a<si=9>b", "<co=1>a<si=9>b</co></si>")]
    [InlineData("<co=1>a</co>", "<co=1>a</co>")]
    [InlineData("a < b", "a < b")]
    public void Tags_are_closed(string text, string expected) => Assert.Equal(expected, Language.AdjustMacroScope(text));

    /// <summary>
    /// Case doesn't matter, the region decides between the two kinds of Chinese, an empty code
    /// means Japanese, and an unknown one Other.
    /// </summary>
    [Theory]
    [InlineData("zh-cn", Languages.Chinese)]
    [InlineData("zh-HK", Languages.TraditionalChinese)]
    [InlineData("pt-BR", Languages.Portuguese)]
    [InlineData("nl", Languages.Other)]
    [InlineData("", Languages.Japanese)]
    public void Codes_name_languages(string code, Languages language) => Assert.Equal(language, Language.GetLanguage(code));

    /// <summary>
    /// Plain "zh" gets the traditional name and zh-SG the simplified one. A language without a
    /// title gives null.
    /// </summary>
    [Theory]
    [InlineData("zh-SG", "中文(简体)")]
    [InlineData("zh", "中文(繁體)")]
    [InlineData("en-gb", null)]
    public void Languages_know_their_names(string code, string? title) => Assert.Equal(title, Language.GetTitle(code));
}
