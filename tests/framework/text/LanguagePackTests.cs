/*
 * Puts translations from a pack into game data, and reads the settings that choose languages. Most
 * tests go through Convert, which joins the shared Template with a small pack and sends a
 * tab-separated file through LanguagePack. The template tells where each numbered text stands and
 * what it was, the pack what it becomes. The tests that set Config.LANGUAGE change static state
 * and put it back to -1 afterwards.
 */
using System.Text;
using lumet.common.cfg;
using lumet.tarn.util;

namespace tests.text;

public class LanguagePackTests
{
    private const string Template = """
        1,text,0-1,Hello
        ,,,world
        2,text,1-1,<po=c>Sword</po>
        3,text,2-1,Sword+1
        4,text,3-1,Bow
        5,text,4-1,Axe
        """;

    private static readonly LangPackFormat tabs_ = new("text.txt");

    /// <summary>
    /// The path has a folder, a capital and an ending that the template's "text" lacks, and is
    /// still matched with it.
    /// </summary>
    private static string[] Convert(string pack, string data) =>
        Encoding.UTF8.GetString(new LanguagePack(Template, pack).Convert("folder/Text.txt", Encoding.UTF8.GetBytes(data), tabs_)).Split('\n');

    [Fact]
    public void Translations_take_the_places_of_their_texts()
    {
        // Text 3 follows two references: #4 leads to #5, which is Hache, MID takes off its last
        // letter, and '+1' is added, which makes Hach+1.
        string[] lines = Convert(
            "\"@title\",\"Français\"\n\"@language\",\"fr-fr\"\n\n\"#1\",\"Bonjour\"\n,\"monde\"\n\"#2\",\"Épée \"\"longue\"\"\"\n\"#3\",\"=MID(#4,1,-1)&'+1'\"\n\"#4\",\"=#5\"\n\"#5\",\"Hache\"",
            "a\tHello\tworld\tz\nb\tSword\nc\tSword+1\nd\tBow\ne\tAxe\nf\tnew");
        // The tag around text 2 comes from the template, as neither the pack nor the data has it.
        // Line f has no row in the template and stays.
        Assert.Equal(["a\tBonjour\tmonde\tz", "b\t<po=c>Épée \"longue\"</po>", "c\tHach+1", "d\tHache", "e\tHache", "f\tnew"], lines);
    }

    /// <summary>
    /// Texts 4 and 5 name each other, so neither ever gets words of its own, and both keep their
    /// source instead of failing.
    /// </summary>
    [Fact]
    public void A_circle_of_references_shows_the_sources() => Assert.Equal(["x\tHello", "b\tSword", "c\tSword+1", "d\tBow", "e\tAxe"],
        Convert("\"#4\",\"=#5\"\n\"#5\",\"=#4\"", "x\tHello\nb\tSword\nc\tSword+1\nd\tBow\ne\tAxe"));

    /// <summary>A data file that has changed since the pack was written stays readable.</summary>
    [Fact]
    public void A_place_that_is_gone_is_left_alone() => Assert.Equal(["Hello", "b"], Convert("\"#1\",\"Bonjour\"\n\"#2\",\"Épée\"", "Hello\nb"));

    [Fact]
    public void A_separator_behind_a_backslash_belongs_to_the_text()
    {
        string[] lines = Convert("\"#2\",\"x\"", "\na\tb\\\tc\td");
        Assert.Equal("a\t<po=c>x</po>\td", lines[1]);
    }

    /// <summary>
    /// A tab parts columns, so the one in the translation comes out as a space.
    /// </summary>
    [Fact]
    public void A_translators_tab_tears_no_table_apart() => Assert.Equal("b\t<po=c>long sword</po>", Convert("\"#2\",\"long\tsword\"", "\nb\tSword")[1]);

    [Fact]
    public void A_name_is_parted_where_its_translator_says()
    {
        // The soft hyphen marks the break. GetTranslation gives the name without it, and FindBreak
        // tells how many letters stand before it, here the 4 of "Lang", or -1 for a name it
        // doesn't know.
        var pack = new LanguagePack(Template, "\"#4\",\"Lang\u00adbogen\"");
        Assert.Equal("Langbogen", Assert.Single(pack.GetTranslation(4)!));
        Assert.Equal(4, pack.FindBreak("Langbogen"));
        Assert.Equal(-1, pack.FindBreak("Bogen"));
    }

    [Fact]
    public void Each_form_of_a_name_is_parted_by_itself()
    {
        var pack = new LanguagePack(Template, "\"#4\",\"Zauber\u00adlehrer|Zauberin\u00adlehrerin\"");
        // A bar parts the forms. Each is looked up alone and counts from its own start: 6 for
        // "Zauber", 8 for "Zauberin".
        Assert.Equal("Zauberlehrer|Zauberinlehrerin", Assert.Single(pack.GetTranslation(4)!));
        Assert.Equal((6, 8), (pack.FindBreak("Zauberlehrer"), pack.FindBreak("Zauberinlehrerin")));
    }

    /// <summary>
    /// A line without a comma, a number that the template lacks, and a start of 9 in a text that
    /// begins with the five letters of Hello. The data is empty, so the pack alone is refused.
    /// </summary>
    [Theory]
    [InlineData("no comma")]
    [InlineData("\"#99\",\"x\"")]
    [InlineData("\"#1\",\"=MID(#1,9,9)\"")]
    public void A_broken_pack_is_refused(string pack) => Assert.Throws<FormatException>(() => Convert(pack, ""));

    [Fact]
    public void A_message_without_translation_stays_English()
    {
        // Rows have two columns here, and the third one read below comes from TranslateMessages.
        // It finds the number of a message by its Japanese source, and takes the English where the
        // pack has nothing.
        string[][] messages = [["戻る", "Back"], ["終了", "Quit"]];
        new LanguagePack("1,lib.language,0-0,Back\n2,lib.language,0-0,Quit", "\"#2\",\"Quitter\"")
            .TranslateMessages("1,lib.language,0-0,戻る\n2,lib.language,0-0,終了", messages);
        Assert.Equal(["Back", "Quitter"], Array.ConvertAll(messages, row => row[2]));
    }

    [Fact]
    public void A_missing_pack_changes_nothing()
    {
        Config.LANGUAGE = Language.ENGLISH;
        Language.InitStaticFields();
        // The failed load returns false and sets IsPackLost, while the English code and the
        // built-in texts go on working.
        Assert.False(Language.SetLanguagePack("gone.csv", null, save: true));
        Assert.True(Language.IsPackLost);
        Assert.Equal("en-US", Language.GetLanguageCode());
        Assert.Equal("Message", Language.TranslateText("メッセージ", tabCheck: true));
        Config.LANGUAGE = -1;
        Language.InitStaticFields();
    }

    /// <summary>
    /// In the first row the section for English applies, "ja" also fits ja-JP, and priority 2 comes
    /// out as 202. In the second the section for Japanese is passed over with its unreadable line,
    /// and a bar joins two flags.
    /// </summary>
    [Theory]
    [InlineData("[config]\nversion = 2\n[Global Settings]\nflag=switch\n[language settings.en]\ncode = ja\npriority = 2\ncode=!ko\n", "ja-JP", 202,
        LanguageConfig.Flag.Switch)]
    [InlineData("[language settings.ja]\nrubbish\n[language settings]\ncode=fr\nflag=create|switch", "fr", 0,
        LanguageConfig.Flag.Create | LanguageConfig.Flag.Switch)]
    public void Settings_of_languages(string text, string code, int priority, LanguageConfig.Flag flag)
    {
        Config.LANGUAGE = Language.ENGLISH;
        var config = new LanguageConfig { enable_ = true };
        config.Load(Encoding.UTF8.GetBytes(text));
        LanguageConfig.Settings settings = config.GetLanguageSettings(code);
        // Put back before the assertion, so that a failing row leaves no language behind for other
        // tests.
        Config.LANGUAGE = -1;
        Assert.Equal((priority, flag), (settings.priority_, settings.flag_));
    }

    [Fact]
    public void Bad_settings_name_their_line()
    {
        // Lines count from 0 and empty ones count too, so the third line is number 2.
        var config = new LanguageConfig();
        FormatException error = Assert.Throws<FormatException>(() => config.Load("[config]\n\nversion = two"u8.ToArray()));
        Assert.Contains("2:version = two", error.Message);
    }
}
