using System.Text;
using System.Text.RegularExpressions;

namespace lumet.tarn.util;

/// <summary>
/// A language pack: translations by the numbers that a template gives to all texts of the resources. Resource texts are patched
/// while they're read. A value "=#12" takes over the translation of record 12; "=MID(#12,1,-2)&amp;'+1'" a part of it with an addition.
/// </summary>
public sealed partial class LanguagePack
{
    private const string MessageFile = "lib.language";

    public string Author = "Quorvane", Code = "en-US", Title = "English";
    /// <summary>The scale of the fonts, in percent; −1 works it out from the lengths of the texts.</summary>
    public int Scale = -1;

    /// <summary>Shows where a long name may be parted. It's drawn nowhere.</summary>
    private const char Break = '\u00ad';

    private readonly LangPackRecord?[] records_;
    private readonly Dictionary<string, int> breaks_ = [];
    private readonly Dictionary<string, List<LangPackRecord>> files_;
    // The records of each line of each file, the last cell first: a translation with more or fewer cells than the source moves all cells behind it.
    private readonly Dictionary<string, Dictionary<int, List<(int Segment, LangPackRecord Record)>>> lines_ = [];

    [GeneratedRegex(@"^(<po=[^>]+>)?\s*=.*#[0-9]+")]
    private static partial Regex Formula { get; }

    [GeneratedRegex(@"^\s*=\s*#([0-9]+)\s*$")]
    private static partial Regex Reference { get; }

    [GeneratedRegex("^(?:<po=[^>]+>)+")]
    private static partial Regex PlaceTag { get; }

    [GeneratedRegex(@"MID\s*\(([^)]*)\)|&\s*'([^']*)'", RegexOptions.IgnoreCase)]
    private static partial Regex Term { get; }

    /// <summary>Lays the sources over each other, the last one on top.</summary>
    public LanguagePack(string template, params ReadOnlySpan<string> sources)
    {
        files_ = ReadTemplate(template, out records_);
        foreach (string source in sources) Read(source);
        Resolve();
        string[] parts = Code.Split('-');
        if (parts.Length == 2) Code = parts[0].ToLowerInvariant() + "-" + parts[1].ToUpperInvariant();
        if (Title == "") Title = Code;
        foreach ((string file, List<LangPackRecord> records) in files_)
        {
            var lines = lines_[file] = [];
            foreach (LangPackRecord record in records)
                foreach ((int line, int segment) in record.Positions)
                {
                    if (!lines.TryGetValue(line, out var places)) lines[line] = places = [];
                    places.Add((segment, record));
                }
            foreach (var places in lines.Values) places.Sort((a, b) => b.Segment.CompareTo(a.Segment));
        }
    }

    /// <summary>The folders that may hold resources in this language, the closest one first: "pt-BR", then "pt".</summary>
    public string[] Folders
    {
        get
        {
            var folders = new List<string> { Code };
            if (Code == "zh-SG") folders.Add("zh-CN");
            if (Code is "zh-HK" or "zh-MO") folders.Add("zh-TW");
            if (Code.Contains('-')) folders.Add(Code.Split('-')[0]);
            return [.. folders];
        }
    }

    /// <summary>
    /// Reads lines "id,file,line-cell&amp;line-cell,text": a text and all places where the file has it. A line ",,,text" adds the text of the next cell.
    /// Answers the texts by file; <paramref name="records"/> has each at the index of its id.
    /// </summary>
    public static Dictionary<string, List<LangPackRecord>> ReadTemplate(string template, out LangPackRecord?[] records)
    {
        var files = new Dictionary<string, List<LangPackRecord>>();
        var all = new List<LangPackRecord?>();
        LangPackRecord? current = null;
        foreach (string line in template.Replace("\r", "").Split('\n'))
        {
            if (line == "") continue;
            string[] fields = line.Split(',', 4);
            if (fields.Length < 4) throw new FormatException("The template of the language packs has a line without its four fields: " + line);
            string id = fields[0].Trim(), file = fields[1].ToLowerInvariant();
            if (id == "")
            {
                current?.From.Add(fields[3]);
                continue;
            }
            current = new LangPackRecord(ReadId(id), file) { From = { fields[3] } };
            foreach (string place in fields[2].Trim().Split('&', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] pair = place.Split('-');
                current.Positions.Add((ReadNumber(pair[0]), ReadNumber(pair[^1])));
            }
            Put(all, current.Id, current);
            if (!files.TryGetValue(file, out List<LangPackRecord>? list)) files[file] = list = [];
            list.Add(current);
        }
        records = [.. all];
        return files;
    }

    internal static void Put(List<LangPackRecord?> records, int id, LangPackRecord record)
    {
        while (records.Count <= id) records.Add(null);
        records[id] = record;
    }

    private static int ReadNumber(string text) =>
        Language.TryReadNumber(text, out int value) ? value : throw new FormatException("A number was expected in a language pack: " + text);

    internal static int ReadId(string text) =>
        ReadNumber(text) is >= 0 and < 1_000_000 and var id ? id : throw new FormatException("A language pack has no text of the number " + text);

    /// <summary>The two fields of a pack's line, without their quotes.</summary>
    internal static (string Key, string Value) ReadLine(string line)
    {
        int comma = line.IndexOf(',');
        if (comma < 0) throw new FormatException("A line of the language pack has no comma: " + line);
        return (Unquote(line[..comma]), Unquote(line[(comma + 1)..]));
    }

    internal static string Unquote(string text) => text.Length >= 2 && text[0] == '"' && text[^1] == '"' ? text[1..^1] : text;

    private void Read(string source)
    {
        LangPackRecord? current = null;
        foreach (string line in source.TrimStart('\uFEFF').Replace("\r", "").Split('\n'))
        {
            if (line == "") continue;
            (string key, string value) = ReadLine(line);
            if (key == "") current?.To.Add(Decorate(current, value));
            else if (key[0] == '#' && Language.TryReadNumber(key[1..], out int id))
            {
                if (id < 0 || id >= records_.Length) throw new FormatException("A language pack has no text of the number " + id);
                current = records_[id];
                if (current != null) current.To = [Decorate(current, value)];
            }
            else ReadHeader(key, value);
        }
    }

    private void ReadHeader(string key, string value)
    {
        switch (key)
        {
            case "@author": Author = value; break;
            case "@language": Code = Language.CleanCode(value); break;
            case "@title": Title = value; break;
            case "@scale":
                value = value.EndsWith('%') ? value[..^1] : value;
                Scale = value.Equals("auto", StringComparison.OrdinalIgnoreCase) ? -1 : Language.TryReadNumber(value, out int scale) ? scale : 100;
                break;
        }
    }

    /// <summary>A translation keeps the position tags of its source.</summary>
    private string Decorate(LangPackRecord record, string value)
    {
        if (value.Contains(Break)) value = string.Join('|', Array.ConvertAll(value.Split('|'), TakeBreak));
        string source = record.From.Count > 0 ? record.From[0] : "";
        if (source.StartsWith("<po=") && source.IndexOf('>') is > 0 and var end) value = source[..(end + 1)] + PlaceTag.Replace(value, "");
        if (source.EndsWith("</po>") && !value.EndsWith("</po>")) value += "</po>";
        return value.Replace("\"\"", "\"");
    }

    /// <summary>Takes the mark for a line break out of a name, and notes where it was. Singular and plural have a mark each.</summary>
    private string TakeBreak(string name)
    {
        if (name.IndexOf(Break) is >= 0 and var place) breaks_[name = name.Remove(place, 1)] = place;
        return name;
    }

    /// <summary>Where a name may be parted; −1 when its translator didn't say.</summary>
    public int FindBreak(string name) => breaks_.GetValueOrDefault(name, -1);

    public List<string>? GetTranslation(int id) => id < records_.Length ? records_[id]?.To : null;

    // References and formulas

    private void Resolve()
    {
        var waiting = new Queue<LangPackRecord>();
        foreach (LangPackRecord? record in records_)
            if (record != null) waiting.Enqueue(record);
        // A record that refers to an unresolved one waits for another round. If a round resolves none, the waiting records refer to each other in a circle:
        // their source texts are shown instead.
        for (int idle = 0; waiting.Count > 0 && idle < waiting.Count;)
        {
            LangPackRecord record = waiting.Dequeue();
            if (Resolve(record)) idle = 0;
            else
            {
                waiting.Enqueue(record);
                idle++;
            }
        }
        foreach (LangPackRecord record in waiting) record.To = [];
    }

    private LangPackRecord? Find(string id) => Language.TryReadNumber(id, out int number) && number < records_.Length ? records_[number] : null;

    private bool Resolve(LangPackRecord record)
    {
        for (int i = 0; i < record.To.Count; i++)
        {
            if (!Formula.IsMatch(record.To[i])) continue;
            string front = PlaceTag.Match(record.To[i]).Value, text = record.To[i][front.Length..], back = text.EndsWith("</po>") ? "</po>" : "";
            text = text[..^back.Length];
            if (Reference.Match(text) is { Success: true } reference)
            {
                if (Find(reference.Groups[1].Value) is not { } other) continue;
                if (other.To.Count > 0 && Formula.IsMatch(other.To[0])) return false;
                record.To = front + back == "" || other.To.Count != 1 ? other.To : [Decorate(record, other.To[0])];
                return true;
            }
            foreach (Match id in Number.Matches(text))
                if (Find(id.Groups[1].Value) is { To.Count: > 0 } other && other != record && Formula.IsMatch(other.To[0])) return false;
            record.To[i] = front + Evaluate(text) + back;
        }
        return true;
    }

    [GeneratedRegex("#([0-9]+)")]
    private static partial Regex Number { get; }

    private string Evaluate(string formula)
    {
        var result = new StringBuilder();
        foreach (Match term in Term.Matches(formula))
        {
            if (!term.Groups[1].Success)
            {
                result.Append(term.Groups[2].Value);
                continue;
            }
            string[] arguments = term.Groups[1].Value.Split(',', StringSplitOptions.TrimEntries);
            string text = Number.Match(arguments[0]) is { Success: true } id && Find(id.Groups[1].Value) is { To.Count: > 0 } record ? record.To[0]
                : arguments[0];
            int start = arguments.Length > 1 ? ReadNumber(arguments[1]) : 1;
            start = start < 0 ? text.Length + start : start - 1;
            int length = arguments.Length > 2 ? ReadNumber(arguments[2]) : text.Length - start;
            if (length < 0) length += text.Length - start;
            if (start < 0 || length < 0 || start + length > text.Length)
                throw new FormatException("A formula of the language pack reaches outside its text: " + formula);
            result.Append(text, start, length);
        }
        return result.ToString();
    }

    // Using the pack

    /// <summary>A resource text with its translations; the data itself when the pack has none for it.</summary>
    public byte[] Convert(string file, byte[] data, LangPackFormat? format)
    {
        string key = GetKey(file);
        if (format == null || !lines_.TryGetValue(key, out var lines)) return data;
        string[] rows = StringUtil.GetString(data).Split(format.LineCode);
        foreach ((int line, var places) in lines)
        {
            if (line >= rows.Length) continue;
            List<string> cells = SplitCells(rows[line], format.SegCode);
            foreach ((int segment, LangPackRecord record) in places)
            {
                if (record.To.Count == 0) continue;
                if (segment + record.From.Count > cells.Count)
                {
                    Log.Error($"{file}: line {line} has no place for text {record.Id} of the language pack.");
                    continue;
                }
                cells.RemoveRange(segment, record.From.Count);
                // A translator's tab or line end would tear the table apart.
                cells.InsertRange(segment, record.To.ConvertAll(text => text.Replace(format.SegCode, ' ').Replace(format.LineCode, ' ')));
            }
            rows[line] = string.Join(format.SegCode, cells);
        }
        return Encoding.UTF8.GetBytes(string.Join(format.LineCode, rows));
    }

    internal static string GetKey(string file) => Path.GetFileNameWithoutExtension(file.Replace("\r", "")).ToLowerInvariant();

    /// <summary>A backslash before the separator keeps it in the text.</summary>
    private static List<string> SplitCells(string line, char separator)
    {
        if (!line.Contains("\\" + separator)) return [.. line.Split(separator)];
        var cells = new List<string>();
        int start = 0;
        for (int i = 0; i < line.Length; i++)
        {
            if (line[i] != separator || i > 0 && line[i - 1] == '\\') continue;
            cells.Add(line[start..i]);
            start = i + 1;
        }
        if (start < line.Length) cells.Add(line[start..]);
        return cells;
    }

    /// <summary>
    /// Adds the pack's translations to the framework's messages: each row has a message in Japanese and English, and gets the translation as its third cell. A
    /// message that the Japanese template has is found by its number there, any other by its English text.
    /// </summary>
    public void TranslateMessages(string japaneseTemplate, params ReadOnlySpan<string[][]> tables)
    {
        if (!files_.TryGetValue(MessageFile, out List<LangPackRecord>? messages)) return;
        var ids = new Dictionary<string, List<int>>();
        foreach (LangPackRecord record in ReadTemplate(japaneseTemplate, out _).GetValueOrDefault(MessageFile) ?? [])
        {
            if (!ids.TryGetValue(record.From[0], out List<int>? list)) ids[record.From[0]] = list = [];
            list.Add(record.Id);
        }
        // A record of the pack translates as many rows of the tables as it has places in the resource file.
        var left = new List<(LangPackRecord Record, int Places)>(messages.ConvertAll(r => (r, Math.Max(1, r.Positions.Count))));
        foreach (string[][] table in tables)
            for (int i = 0; i < table.Length; i++)
            {
                string japanese = table[i][0].Replace("\n", "\\n"), english = table[i][1].Replace("\n", "\\n");
                int found = ids.TryGetValue(japanese, out List<int>? known)
                    ? left.FindIndex(x => x.Record.Id == known.Find(id => left.Exists(y => y.Record.Id == id)))
                    : left.FindLastIndex(x => x.Record.From[0] == english && x.Record.To.Count > 0);
                if (found < 0) continue;
                (LangPackRecord record, int places) = left[found];
                table[i] = [table[i][0], table[i][1], record.To.Count > 0 ? record.To[0].Replace("\\n", "\n") : table[i][1]];
                if (places > 1) left[found] = (record, places - 1);
                else left.RemoveAt(found);
            }
    }

    /// <summary>How large the fonts are so that translations take the room of their sources, in percent.</summary>
    public int GetFontScale()
    {
        int scale = Scale;
        if (scale == -1 && files_.TryGetValue("text", out List<LangPackRecord>? texts))
        {
            List<LangPackRecord> samples = texts.FindAll(r => r.From.Count == 1 && r.To.Count == 1 && r.From[0].Length is >= 50 and < 200);
            var font = new Font();
            int sum = 0, count = 0;
            for (int i = 0; i < samples.Count; i += Math.Max(1, samples.Count / 20))
            {
                int width = font.StringWidth(Markup.Remove(samples[i].To[0]));
                if (width == 0) continue;
                sum += font.StringWidth(Markup.Remove(samples[i].From[0])) * 100 / width;
                count++;
            }
            scale = count > 0 ? sum / count : 100;
            scale = scale >= 96 ? 100 : Math.Max(scale, 75);
            if (Code.StartsWith("th", StringComparison.OrdinalIgnoreCase)) scale = (int)(scale * 0.85f);
        }
        return scale <= 0 ? 100 : scale;
    }
}
