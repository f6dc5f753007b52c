namespace tests.online;

public class PackTemplateTests
{
    /// <summary>Whoever translates gets each text once, under its number. Unchanged, it's a pack that can be used.</summary>
    [Theory]
    [InlineData(false, "Velmoria.csv", "\"@language\",\"en-US\"")]
    [InlineData(true, "Velmoria_ja.csv", "\"@language\",\"ja-JP\"")]
    public void A_translator_gets_every_text_once(bool japanese, string name, string language)
    {
        using var run = new GameRun();
        Language.MakeLangPackTemplate(japanese, AppData.APPLI_VERSION, out string file, out string text, out _, separate: false);
        Assert.Equal(name, file);
        string[] lines = text.Split('\n');
        Assert.Equal(language, lines[1]);
        string[] numbers = [.. lines.Where(line => line.StartsWith("\"#")).Select(line => line[..8])];
        Assert.True(numbers.Length > 1000);
        Assert.Equal(numbers.Length, numbers.Distinct().Count());
        // The file that a translator gets can be used as a language pack even before anything in it is changed.
        Assert.True(Language.SetLanguagePack("mine.txt", System.Text.Encoding.UTF8.GetBytes(text), save: false));
        Language.SetLanguagePack(null, null, save: false);
    }
}
