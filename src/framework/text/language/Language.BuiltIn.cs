/*
 * Looks up framework texts by their source text, in a table made for the present language code.
 * TranslateBuiltInMultiLangText has the table rebuilt when the code has changed since it was made,
 * so callers needn't prepare it. MakeBuiltInMultiLangTable fills it from the built-in rows, then
 * lets messages from the pack archive overwrite them while a pack is in use. The same call makes
 * the table of console texts anew, so both belong to one language code.
 */
using System.Text;
using System.Text.RegularExpressions;
using lumet.tarn.io;

namespace lumet.tarn.util;

// Texts of the framework in several languages, and those that read otherwise on consoles.
public static partial class Language
{
    // For each language code: its column in the framework's table of texts, and what the language is called in the file and in the archive that have the
    // texts for consoles.
    private static readonly (string Pattern, int Column, string File, string Archive)[] columns_ =
    [
        ("^ja", 0, "ja", "ja"),
        ("^en(-us)?$", 1, "en", "en"),
        ("^zh(-cn|-sg)", 2, "zh-cn", "sc"),
        ("^zh(-tw|-hk|-mo)?", 3, "zh", "tc"),
        ("^ko", 4, "ko", "ko"),
        ("^th", 5, "th", "th"),
    ];

    private static Dictionary<string, string[]>? builtInLabels_;
    /// <summary>
    /// Empty for Japanese after a build, so that a lookup fails and the caller gets its text back.
    /// </summary>
    private static Dictionary<string, string>? builtInMultiLangTable_;
    private static string? builtInMultiLangCode_;
    private static Dictionary<string, string> consoleTextTable_ = [];

    /// <summary>The framework's own texts, Japanese and English, for the templates of the packs.</summary>
    internal static IEnumerable<string[]> GetBuiltInMessages() => BUILTIN_TRANSLATE_TABLE.Concat(BUILTIN_SOFTLABEL_TABLE);

    internal static string[][] GetMultiLanguageMessages() => BUILTIN_MULTI_LANG_TABLE;

    private static Dictionary<string, string[]> MakeLabels()
    {
        var labels = new Dictionary<string, string[]>();
        // Of rows with the same source text the first one wins. The rows aren't copied.
        foreach (string[] row in BUILTIN_SOFTLABEL_TABLE) labels.TryAdd(row[0], row);
        return labels;
    }

    public static void MakeBuiltInMultiLangTable()
    {
        string code = GetLanguageCode();
        builtInMultiLangCode_ = code;
        builtInMultiLangTable_ = [];
        // The first match wins: "zh-tw" and plain "zh" both fail the third pattern and get column
        // 3. "en-gb" matches nothing and leaves Pattern null.
        var found = Array.Find(columns_, c => Regex.IsMatch(code.ToLowerInvariant(), c.Pattern));
        if (found.Pattern == null) found = columns_[Japanese() ? 0 : 1];
        if (found.Column > 0)
        {
            // A row that is too short for the column, or has an empty cell there, gives its
            // English text, so a row needs at least two cells.
            foreach (string[] row in BUILTIN_MULTI_LANG_TABLE)
                builtInMultiLangTable_[row[0]] = found.Column < row.Length && row[found.Column] != "" ? row[found.Column] : row[1];
            if (pack_ != null)
                foreach ((string source, string translation) in GetBuiltInLanguagePack(code, jp: true)) builtInMultiLangTable_[source] = translation;
        }
        consoleTextTable_ = [];
        if (Config.IsConsole() || IsJoystickEmulation()) ReadConsoleTexts(found.File, found.Archive);
    }

    public static bool TranslateBuiltInMultiLangText(string text, out string to)
    {
        if (builtInMultiLangCode_ != GetLanguageCode()) MakeBuiltInMultiLangTable();
        to = text;
        if (builtInMultiLangTable_ == null || !builtInMultiLangTable_.TryGetValue(text, out string? found)
            && !builtInMultiLangTable_.TryGetValue(BreaksToTags(text), out found)) return false;
        to = found;
        return true;
    }

    private static void ReadConsoleTexts(string fileCode, string archiveCode)
    {
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, "console_" + fileCode + ".txt") is { } data)
        {
            // Lines go in pairs: A, B, C, D gives A to B and C to D. Blank lines and those with
            // "//" don't count, but one missing line would shift the pairs after it.
            string? source = null;
            foreach (string raw in StringUtil.GetString(data).Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                string line = raw;
                if (line.StartsWith("//")) continue;
                CutPlaceTag(ref line);
                if (source != null) consoleTextTable_[source] = line;
                source = source == null ? line : null;
            }
        }
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, PackArchive) is not { } bytes) return;
        using var archive = new JarInflater(bytes);
        if (!archive.Exist("cstext.txt") || archive.GetData("cstext.txt") is not { } texts) return;
        foreach (string line in Encoding.UTF8.GetString(texts).Split('\n'))
        {
            // In en:"Tap"=>"Press" the first colon gives start 3 and the last arrow 8, so "Tap"
            // becomes "Press". A source may therefore have an arrow in it, but a translation may
            // not. A line lacking either mark is skipped.
            int start = line.IndexOf(':') + 1, arrow = line.LastIndexOf("=>", StringComparison.Ordinal);
            if (!line.StartsWith(archiveCode, StringComparison.Ordinal) || start == 0 || arrow < start) continue;
            string source = Clean(line[start..arrow]), translation = Clean(line[(arrow + 2)..]);
            if (translation != "") consoleTextTable_[source] = translation;
        }

        static string Clean(string text) => PlaceTags.Replace(text.Trim().Trim('"'), "");
    }
}
