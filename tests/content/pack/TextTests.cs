using System.Text.RegularExpressions;
using lumet.common.cfg;
using lumet.tarn.util;

namespace tests.pack;

public partial class TextTests
{
    // Logs, comments, and a text that is in Chinese already.
    [GeneratedRegex(@"Log(Time)?[.(]|if \(Config\.DEBUG|GeneratedRegex\(|Note\(|throw |Exception\(|^\s*//|呵呵|\bZh(CN)?\(\)")]
    private static partial Regex Hidden { get; }

    // Their texts go into logs or onto developers' screens, are parts of pictures, or stay Japanese.
    [GeneratedRegex(@"/obj/|/language/Language\.|/AISystem\.|/PatchSystem\.(Res|Tow)|Debug|/ReflectionUtil|\.Repairs|/FormManagerBase|/ImageAtlas|Graphics\.Images|/ItemData|NumberPainter|/TownSystem\.cs|TextBlock|/AnalyticsSender|/LumetBase\.Batching|/JCalendar\.")]
    private static partial Regex ForDevelopers { get; }

    [GeneratedRegex("\"((?:\\\\.|[^\"\\\\])*)\"")]
    private static partial Regex Literal { get; }

    [GeneratedRegex(@"(?:\bLT\(| Occupation \w+ = new\(\w+,)\s*""((?:\\.|[^""\\])*)""")]
    private static partial Regex Shown { get; }

    // Menus keep texts in tables, too, and translate them when they show, and so does the guide with her advice. A pattern with values in it is none of these.
    [GeneratedRegex(@"(?<![$@""\\])""((?:<\d> |[A-Z][a-z]*[ a-z])(?:\\.|[^""\\])*)""")]
    private static partial Regex Sentence { get; }

    // Marks such as <0> and <br> are no words.
    [GeneratedRegex("(?<![<A-Za-z])[A-Za-z]{2,}(?![^<]*>)")]
    private static partial Regex Word { get; }

    [GeneratedRegex(@"[\u3041-\u30FE\u4E00-\u9FFF\uFF66-\uFF9F]")]
    private static partial Regex Japanese { get; }

    /// <summary>The code writes its texts in Japanese: each needs a row in content/texts.</summary>
    [Fact]
    public void Every_text_of_the_game_has_its_English()
    {
        Config.LANGUAGE = Language.ENGLISH;
        Language.InitStaticFields();
        string folder = Repository.Path("content", "texts");
        Language.SetSoftLabelTable(Rows(folder, softKeys: true));
        Language.SetTextTable(Rows(folder, softKeys: false));
        var missing = new SortedSet<string>(StringComparer.Ordinal);
        foreach (string file in Directory.GetFiles(Repository.Path("src"), "*.cs", SearchOption.AllDirectories))
        {
            // In files for developers only the names of occupations count: the player reads what somebody is at.
            bool hidesAll = ForDevelopers.IsMatch(file);
            foreach (string line in File.ReadLines(file)
                .Where(line => Japanese.IsMatch(line) && !Hidden.IsMatch(line) && (!hidesAll || line.Contains(" Occupation "))))
                foreach (Match literal in Literal.Matches(line))
                {
                    string text = Regex.Unescape(literal.Groups[1].Value);
                    if (Japanese.IsMatch(text) && Japanese.IsMatch(Language.TranslateText(text, tabCheck: true)))
                        missing.Add(Path.GetFileName(file) + ": " + literal.Groups[1].Value);
                }
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    /// <summary>It shows without one, too, but stays English in every language.</summary>
    [Fact]
    public void Every_English_text_of_the_code_can_be_translated()
    {
        HashSet<string> known = [.. Rows(Repository.Path("content", "texts"), softKeys: false).Select(row => row[0])];
        string[] missing =
        [
            .. from file in Directory.GetFiles(Repository.Path("src", "game"), "*.cs", SearchOption.AllDirectories)
               let code = File.ReadAllText(file)
               from Match shown in Shown.Matches(code).Concat(HasSentences(file) ? FindSentences(code) : [])
               let text = Regex.Unescape(shown.Groups[1].Value)
               where !Japanese.IsMatch(text) && Word.IsMatch(text) && !known.Contains(text)
               select $"{Path.GetFileName(file)}: content/texts/plain.txt lacks \"{text}\"",
        ];
        Assert.True(missing.Length == 0, string.Join('\n', missing));
    }

    private static bool HasSentences(string file) => file.Contains("/game/menus/") || file.Contains("/systems/guide/");

    private static IEnumerable<Match> FindSentences(string code) =>
        code.Split('\n').Where(line => !Hidden.IsMatch(line)).SelectMany(line => Sentence.Matches(line));

    [Fact]
    public void A_place_that_got_lost_in_English_is_named()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, "towns.txt"), "住民<0>人\t<0> people\n建物<0>軒\tHouses\n");
        Assert.Contains("towns.txt:2: <0>", Assert.Throws<content.pack.ContentException>(() => content.pack.TextPacker.Join(folder, softKeys: false)).Message);
        Directory.Delete(folder, true);
    }

    private static string[][] Rows(string folder, bool softKeys) =>
        Array.ConvertAll(content.pack.TextPacker.Join(folder, softKeys), row => row.Replace("\\n", "\n").Split('\t'));
}
