/*
 * Checks how translations reach the game's texts. Pack collects English texts from one data file
 * and from words of the code, Translate reads a translator's file, and Convert joins both into a
 * language pack and sends a file through it. The rest covers the reader's complaints, the numbers
 * of texts, and translations that would be translated a second time.
 */
using System.Text;
using content.pack;
using lumet.tarn.util;

namespace tests.pack;

public class LanguageTests
{
    private static readonly LangPackFormat tabs_ = new("Item.txt");

    /// <summary>
    /// Both words of the code are "Sword" in English but have different Japanese and subjects, so
    /// tests can tell a translation for one subject from one for both.
    /// </summary>
    private static LanguagePacker Pack(string items) => new([("Item.txt", items)], [new("剣\tSword", "arms"), new("刀\tSword", "museum")], [new("戻る\tBack")]);

    /// <summary>
    /// Translation.Read wants a path, hence the file. It is deleted even if reading throws, as it
    /// does in the test for wrong lines.
    /// </summary>
    private static Translation Translate(string text)
    {
        string file = Path.GetTempFileName();
        File.WriteAllText(file, text);
        try
        {
            return Translation.Read(file);
        }
        finally
        {
            File.Delete(file);
        }
    }

    /// <summary>
    /// The template holds the texts to look for and the pack their translations, so both must come
    /// from the same LanguagePacker for their texts to match.
    /// </summary>
    private static string Convert(LanguagePacker texts, Translation translation, string file, string data) =>
        Encoding.UTF8.GetString(new LanguagePack(texts.WriteTemplate(false), texts.WritePack(translation)).Convert(file, Encoding.UTF8.GetBytes(data), tabs_));

    [Fact]
    public void Translations_stand_wherever_their_text_does()
    {
        const string Items = "0\tSword\t5\n1\tBow \"long\"\tSword\n2\tAxe";
        LanguagePacker texts = Pack(Items);
        // The remark is skipped, and Axe with nothing behind its tab stays English. [text] serves
        // the words of the code whatever their subject, while [Item] serves the data file, there
        // in each column where the text stands.
        Translation german = Translate(
            "@title\tDeutsch\n@language\tde-DE\n# a remark\n[Item]\nSword\tSchwert\nBow \"long\"\t\"Langer\" Bogen\nAxe\t\n[text]\nSword\tKlinge\n");
        Assert.Equal("0\tSchwert\t5\n1\t\"Langer\" Bogen\tSchwert\n2\tAxe", Convert(texts, german, "Item.txt", Items));
        Assert.Equal("剣\tKlinge\n刀\tKlinge", Convert(texts, german, "text.txt", "剣\tSword\n刀\tSword"));
    }

    /// <summary>
    /// The sections carry the names of the subjects given in Pack, and the Japanese word in front
    /// decides which of them applies.
    /// </summary>
    [Fact]
    public void One_English_word_of_the_code_reads_differently_in_two_subjects() => Assert.Equal("剣\tSchwert\n刀\tKlinge",
        Convert(Pack("0\tAxe"), Translate("@title\tDeutsch\n@language\tde-DE\n[arms]\nSword\tSchwert\n[museum]\nSword\tKlinge\n"), "text.txt",
            "剣\tSword\n刀\tSword"));

    /// <summary>What a woman is called belongs to jobs alone.</summary>
    [Fact]
    public void A_name_with_two_forms_lends_the_first_one() => Assert.Equal("剣\tFechter",
        Convert(Pack("0\tSword"), Translate("@title\tDeutsch\n@language\tde-DE\n[Job]\nSword\tFechter|Fechterin\n"), "text.txt", "剣\tSword"));

    /// <summary>The game looks some texts up twice.</summary>
    [Theory]
    [InlineData("剣", "\"剣\" would show as \"刃\".")]
    [InlineData("斧", null)]
    public void A_translation_that_stands_for_another_word_is_named(string axe, string? fault)
    {
        // Axe becomes 剣, which is also the code's own word for Sword. Looked up again it would
        // turn into 刃, so the player would read the wrong thing. 斧 is no word of the code and
        // stays.
        Translation japanese = Translate($"@title\t日本語\n@language\tja\n[Item]\nAxe\t{axe}\n[arms]\nSword\t刃\n");
        Assert.Equal(fault, Pack("0\tAxe").FindTwiceTranslated(text => LanguagePacker.Find(japanese, text)).SingleOrDefault());
    }

    /// <summary>
    /// With no entry for Sword, the Japanese in front of the tab is used instead of the English
    /// behind it.
    /// </summary>
    [Fact]
    public void Japanese_has_the_words_of_the_code_already() => Assert.Equal("剣\t剣\n刀\t刀",
        Convert(Pack("0\tSword"), Translate("@title\t日本語\n@language\tja\n"), "text.txt", "剣\tSword\n刀\tSword"));

    [Fact]
    public void Numbers_with_line_breaks_between_them_are_no_text() =>
        Assert.DoesNotContain(Pack("0\tSword\t1,400<br>2,400").Texts, text => text.English.Contains("400"));

    /// <summary>Otherwise a player's own pack would show wrong texts after each new version.</summary>
    [Fact]
    public void A_text_keeps_its_number_when_others_come()
    {
        // Sword moves from the first row to the second, so a number taken from its position would
        // differ between the two.
        static int Find(LanguagePacker texts) => texts.Texts.Find(text => text is { File: "Item", English: "Sword" })!.Id;
        Assert.Equal(Find(Pack("0\tSword")), Find(Pack("0\tTeapot\n1\tSword\n2\tDeckchair")));
    }

    [Theory]
    [InlineData("@title\tDeutsch\n@language\tde\n[Item]\n<0> coins\tMünzen\n", ":4: <0>")]
    [InlineData("@title\tDeutsch\n@language\tde\n[Item]\nSword\n", ":4: An English text")]
    [InlineData("[Item]\nSword\tSchwert\n", "begins with")]
    public void A_wrong_line_is_named(string file, string message) => Assert.Contains(message, Assert.Throws<ContentException>(() => Translate(file)).Message);
}
