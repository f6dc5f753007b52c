using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using lumet.tarn.io;

namespace lumet.tarn.util;

// The game's own translations: "text.txt" and "softkey.txt", lines of a Japanese text, a tab and its translation.
public static partial class Language
{
    public static readonly string[] FOLDERS = ["Japanese.lproj", "English.lproj"];

    private const string ResourceArchive = "xls.dat", TextFile = "text.txt", SoftLabelFile = "softkey.txt";

    private static Dictionary<string, string[]>? textTable_, builtInTextTable_;
    private static Dictionary<string, string>? softlabelTable_;
    private static Action? translateTableMethod_;

    [GeneratedRegex("<co=[0-9A-Fa-f]+>")]
    private static partial Regex HexColor { get; }

    [GeneratedRegex(@"<co=([0-9\s]+),([0-9\s]+),([0-9\s]+)>")]
    private static partial Regex DecimalColor { get; }

    public static string GetFolder() => GetFolder(Get());

    public static string GetFolder(int language) => FOLDERS[Math.Clamp(language, 0, FOLDERS.Length - 1)];

    public static void ClearTextTable() => SetTextTable(null);

    public static void ClearSoftLabelTable() => SetSoftLabelTable(null);

    /// <summary>Each row holds a text and its translation. Shorter rows are skipped.</summary>
    public static void SetTextTable(string[][]? rows)
    {
        textTable_ = rows == null ? null : MakeTextTable(rows);
        ClearCache();
    }

    public static void SetSoftLabelTable(string[][]? rows)
    {
        softlabelTable_ = null;
        if (rows != null)
        {
            softlabelTable_ = [];
            foreach (string[] row in rows)
                if (row.Length >= 2) softlabelTable_.TryAdd(row[0].Replace('\\', '¥'), row[1].Replace('\\', '¥'));
        }
        ClearCache();
    }

    /// <summary>
    /// The rows by their source text. Each row is also found by that text with its tags closed, and with the other kind of wave dash. If two rows have the same
    /// source text, the first one counts.
    /// </summary>
    private static Dictionary<string, string[]> MakeTextTable(string[][] rows)
    {
        var table = new Dictionary<string, string[]>(rows.Length * 2);
        foreach (string[] cells in rows)
        {
            if (cells.Length < 2) continue;
            string[] row = [.. cells];
            for (int i = 0; i < row.Length; i++)
            {
                CutPlaceTag(ref row[i]);
                if (i > 0) row[i] = AdjustMacroScope(row[i]);
                if (!Japanese()) row[i] = row[i].Replace('\\', '¥');
            }
            foreach (string source in (ReadOnlySpan<string>)[ColorsToHex(row[0]), AdjustMacroScope(ColorsToHex(row[0]))])
            {
                table.TryAdd(source, row);
                table.TryAdd(source.Replace('～', '〜'), row);
            }
        }
        return table;
    }

    /// <summary>Colours may be written as six hexadecimal digits or as three decimal numbers. This turns all of them into hexadecimal ones.</summary>
    private static string ColorsToHex(string text)
    {
        if (!text.Contains("<co=")) return text;
        text = HexColor.Replace(text, tag => tag.Value.ToLowerInvariant());
        return DecimalColor.Replace(text, tag => $"<co={Digits(tag.Groups[1])}{Digits(tag.Groups[2])}{Digits(tag.Groups[3])}>");

        static string Digits(Group number) => (TryReadNumber(number.Value, out int value) ? value : 0).ToString("x2", CultureInfo.InvariantCulture);
    }

    /// <summary>Where the game has a table in Japanese and in English, each English cell becomes the translation of the Japanese one in its place.</summary>
    private static void AddTablePairs()
    {
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, "xls.bytes") is not { } data) return;
        using var archive = new JarInflater(data);
        var pairs = new Dictionary<string, string>();
        foreach (string name in archive.GetFiles()!.Where(file => file.Contains('/')).Select(file => file[(file.LastIndexOf('/') + 1)..]).Distinct())
        {
            string source = "japanese.lproj/" + name, target = "english.lproj/" + name;
            if (!archive.Exist(source) || !archive.Exist(target)) continue;
            // The Japanese cells are read as they are: a language pack changes the English ones only.
            archive.UseLanguagePack = false;
            string[] from = Encoding.UTF8.GetString(archive.GetData(source)!).Split('\t');
            archive.UseLanguagePack = true;
            string[] to = Encoding.UTF8.GetString(archive.GetData(target)!).Split('\t');
            foreach ((string key, string text) in from.Zip(to))
                if (key != text && key.Length <= 127 && !key.Contains('\n') && key.AsSpan().ContainsAnyExceptInRange('\0', 'ÿ')) pairs[key] = text;
        }
        textTable_ ??= [];
        foreach ((string key, string text) in pairs) textTable_.TryAdd(key, [key, text]);
        ClearCache();
    }

    /// <summary>The translation of a text in the game's own table; null without one.</summary>
    public static string? _getLanguageCSV(string text)
    {
        if (textTable_ == null) return null;
        string place = CutPlaceTag(ref text);
        return textTable_.TryGetValue(ColorsToHex(text), out string[]? row) ? place + TranslateConsoleText(row[1]) : null;
    }

    public static void LoadTranslateTable()
    {
        if (translateTableMethod_ != null)
        {
            translateTableMethod_();
            return;
        }
        try
        {
            if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, ResourceArchive) is not { } data) return;
            using var archive = new JarInflater(data);
            LoadTranslateTable(archive);
        }
        catch (Exception e)
        {
            Log.Error("The translations can't be read.", e);
        }
    }

    public static void LoadTranslateTable(JarInflater archive)
    {
        if (ReadRows(archive, SoftLabelFile) is { } labels) SetSoftLabelTable(labels);
        if (ReadRows(archive, TextFile) is { } texts) SetTextTable(texts);
    }

    private static string[][]? ReadRows(JarInflater archive, string file)
    {
        using java.io.InputStream? stream = archive.GetInputStream(file);
        return stream == null ? null : ParseRows(file, StringUtil.GetString(StreamUtil.Read(stream)));
    }

    /// <summary>In "text.txt" the characters "\n" stand for a line break.</summary>
    internal static string[][] ParseRows(string file, string text) => Array.ConvertAll(text.Split('\n'),
        line => (file == TextFile ? line.Replace("\\n", "\n") : line).TrimEnd('\r').Split('\t'));
}
