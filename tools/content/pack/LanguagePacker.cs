using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using lumet.tarn.util;

namespace content.pack;

/// <summary>
/// Makes the language packs from the translations in <c>content/languages</c>, whose README describes them. The number of a text follows from the text alone,
/// so that a pack that a player has made stays right when other texts change.
/// </summary>
internal sealed partial class LanguagePacker
{
    public const string Messages = "lib.language";

    /// <summary>How a translator marks where a long name may be broken into two lines. Packs hold a soft hyphen instead.</summary>
    public const string Break = @"\-";

    /// <summary>A text's number stays below this, so that it has five digits at most.</summary>
    private const int Numbers = 99991;

    /// <summary>In a row of the code's texts, the cell with the English. The first cell is the Japanese key.</summary>
    private const int EnglishCell = 1;

    /// <summary>An English text of one file, with all places where that file has it. Texts of the code also have their Japanese.</summary>
    public sealed record Text(int Id, string File, string English, string? Japanese)
    {
        public List<(int Line, int Cell)> Places { get; } = [];

        /// <summary>The heading below which translators find this text: the name of its file, or for texts of the code their subject.</summary>
        public string Heading { get; init; } = File;

        /// <summary>For a text of the code: its line in the file below <c>content/texts</c>. Translators see these texts in the same order.</summary>
        public int SourceLine { get; init; }

        /// <summary>
        /// False for texts like "&lt;0&gt;/&lt;1&gt;". They needn't be translated, but can be, as some languages need a word or another order there.
        /// </summary>
        public bool HasLetters => Letter().IsMatch(English);
    }

    /// <summary>In the order of the files and of their lines.</summary>
    public List<Text> Texts { get; } = [];

    private readonly string[] files_;

    /// <param name="tables">the data tables as the game reads them</param>
    /// <param name="texts">the rows of "text.txt", each a Japanese key and its English</param>
    /// <param name="softKeys">the same for "softkey.txt"</param>
    public LanguagePacker(IEnumerable<(string File, string Text)> tables, TextPacker.Row[] texts, TextPacker.Row[] softKeys)
    {
        (string File, string Text)[] all = [.. tables];
        files_ = [.. all.Select(table => table.File), "text.txt", "softkey.txt"];
        var ids = new HashSet<int>();
        foreach ((string file, string text) in all) AddTable(ids, Path.GetFileNameWithoutExtension(file), text.Split('\n'));
        AddKeys(ids, "text", texts);
        AddKeys(ids, "softkey", softKeys);
        string[][] messages = [.. Language.GetBuiltInMessages()];
        foreach (string[] row in messages.Concat(Language.GetMultiLanguageMessages().Where(row => !Array.Exists(messages, message => message[0] == row[0]))))
            if (Word().IsMatch(row[1])) Add(ids, Messages, Escape(row[1]), Escape(row[0]), (0, 0));
    }

    private static string Escape(string text) => text.Replace("\n", "\\n");

    private void AddTable(HashSet<int> ids, string file, string[] lines)
    {
        var known = new Dictionary<string, Text>();
        for (int line = 0; line < lines.Length; line++)
        {
            string[] cells = lines[line].Split('\t');
            for (int cell = 0; cell < cells.Length; cell++)
            {
                if (!Word().IsMatch(cells[cell])) continue;
                if (known.TryGetValue(cells[cell], out Text? text)) text.Places.Add((line, cell));
                else known[cells[cell]] = Add(ids, file, cells[cell], null, (line, cell));
            }
        }
    }

    /// <summary>
    /// Adds texts that have a Japanese key. Each key gets a number of its own, also when several have the same English text. A text without words is left out
    /// if it's the same as its key.
    /// </summary>
    private void AddKeys(HashSet<int> ids, string file, TextPacker.Row[] rows)
    {
        for (int line = 0; line < rows.Length; line++)
        {
            string[] cells = rows[line].Text.Split('\t');
            if (cells[EnglishCell] != cells[0] || Word().IsMatch(cells[EnglishCell]))
                Add(ids, file, cells[EnglishCell], cells[0], (line, EnglishCell), rows[line]);
        }
    }

    private Text Add(HashSet<int> ids, string file, string english, string? japanese, (int, int) place, TextPacker.Row? source = null)
    {
        uint hash = 2166136261;
        foreach (char c in $"{file.ToLowerInvariant()}\t{english}\t{japanese}") hash = (hash ^ c) * 16777619;
        int id = (int)(hash % Numbers);
        while (!ids.Add(id)) id = (id + 1) % Numbers;
        var text = new Text(id, file, english, japanese) { Heading = source is { Subject: not "" } ? source.Subject : file, SourceLine = source?.Line ?? 0 };
        text.Places.Add(place);
        Texts.Add(text);
        return text;
    }

    /// <summary>All texts as a translator reads them: below their headings, in the order in which they were written.</summary>
    public IEnumerable<IGrouping<string, Text>> GetHeadings() => Texts.GroupBy(text => text.File)
        .SelectMany(file => file.OrderBy(text => text.Heading, StringComparer.Ordinal).ThenBy(text => text.SourceLine)).GroupBy(text => text.Heading);

    /// <summary>
    /// Finds translations that are also the key of another text. The game may look up again what it has translated already, and would then show that other
    /// text.
    /// </summary>
    public IEnumerable<string> FindTwiceTranslated(Func<Text, string?> translate)
    {
        var keys = new Dictionary<string, string>();
        foreach (Text text in Texts)
            if (text.Japanese != null) keys.TryAdd(text.Japanese, translate(text) ?? text.English);
        return Texts.Where(text => (translate(text) ?? text.English) != text.Japanese).Select(text => translate(text) ?? text.English).Distinct()
            .Where(text => keys.TryGetValue(text, out string? again) && again != text).Select(text => $"\"{text}\" would show as \"{keys[text]}\".");
    }

    /// <summary>
    /// The list of all texts that packs refer to, with the places where they stand. The Japanese one only has the texts of code, by their Japanese keys.
    /// </summary>
    public string WriteTemplate(bool japanese) => string.Join('\n', Texts.Where(text => !japanese || text.Japanese != null)
        .Select(text => $"{text.Id},{text.File},{string.Join('&', text.Places.Select(place => $"{place.Line}-{place.Cell}"))},{(japanese ? text.Japanese : text.English)}"));

    /// <summary>How the lines and cells of each file are parted.</summary>
    public string WriteFormats() => string.Join('\n', files_.Select(file => Path.GetFileNameWithoutExtension(file).ToLowerInvariant() + ",10,9"));

    public string WritePack(Translation translation)
    {
        var pack = new StringBuilder();
        foreach ((string key, string value) in (ReadOnlySpan<(string,
            string)>)[("@title", translation.Title), ("@language", translation.Code), ("@scale", "100%")])
            Write(key, value);
        foreach (Text text in Texts)
            if (Find(translation, text) is { } found)
                Write("#" + text.Id.ToString("00000", CultureInfo.InvariantCulture), found.Replace(Break, "\u00ad"));
        return pack.ToString();

        void Write(string key, string value) => pack.Append(pack.Length == 0 ? "" : "\n").Append($"\"{key}\",\"{value.Replace("\"", "\"\"")}\"");
    }

    /// <summary>The messages that the framework keeps in several languages, by their numbers. When no translation is given they are Japanese.</summary>
    public static string WriteMessages(Translation? translation) => string.Join('\n', Language.GetMultiLanguageMessages().Index()
        .Select(row => (row.Index, Text: translation == null ? Escape(row.Item[0]) : translation.Find(Messages, Escape(row.Item[1]))))
        .Where(row => row.Text != null).Select(row => $"\"{row.Index}\",\"{row.Text}\""));

    /// <summary>The translation of a text; null leaves it in English. Japanese has the code's texts already.</summary>
    public static string? Find(Translation translation, Text text) => FindWritten(translation, text) ??
        (translation.Code.StartsWith("ja", StringComparison.Ordinal) && text.Japanese != text.English ? text.Japanese : null);

    /// <summary>
    /// The translation of a text in the translator's own files, null without one. Older files have all texts of the code below one heading, so the text is
    /// looked for below other headings, too.
    /// </summary>
    public static string? FindWritten(Translation translation, Text text) =>
        translation.FindOwn(text.Heading, text.English) ?? translation.Find(text.File, text.English);

    /// <summary>
    /// Tells texts from the numbers with line breaks between them that tables also hold: a text has two letters side by side outside a tag, or one letter
    /// behind a placeholder such as "&lt;0&gt;".
    /// </summary>
    [GeneratedRegex(@"\p{L}\p{L}(?![^<]*>)|<\d+:\p{L}|<\d+>[^<]*\p{L}")]
    private static partial Regex Word();

    [GeneratedRegex(@"\p{L}(?![^<]*>)")]
    private static partial Regex Letter();
}
