/*
 * Builds the text of a pack template in two passes. MakeLangPackTemplate first writes a header and
 * the numbered texts and stores that version; OptimizeLanguagePack then reads it back into
 * records, folds repeated names, fills in translations from archived packs and writes the records
 * out again. A text's number ties the passes together: it is the index in the arrays of records,
 * and references between translations name it. GetBuiltInLanguagePack stands apart and joins two
 * message files of the archive by number, for the table of built-in texts.
 */
using System.Text;
using System.Text.RegularExpressions;
using java.util;
using lumet.tarn.io;

namespace lumet.tarn.util;

// Makes the file that a translator fills in. Of names that differ only by numbers or signs at their end, just the first needs a translation.
public static partial class Language
{
    /// <summary>A name and the numbers and signs at its end: "Sword+2" is "Sword" and "+2".</summary>
    public readonly record struct NameElement(string Text, string Footer)
    {
        public static NameElement Split(string name)
        {
            // Walks back from the end, so numbers inside a name stay in Text. "12" has nothing
            // else and gives an empty Text.
            int end = name.Length;
            while (end > 0 && !IsLocalize(name[end - 1])) end--;
            return new NameElement(name[..end], name[end..]);
        }

        /// <summary>
        /// True for characters that need translating. The Roman numerals are the single characters
        /// Ⅰ to Ⅹ; letters such as "II" count as words.
        /// </summary>
        public static bool IsLocalize(char c) => c is not ('+' or '-' or (>= '0' and <= '9') or (>= 'Ⅰ' and <= 'Ⅹ'));

        public override string ToString() => Text + Footer;
    }

    /// <summary>
    /// One replacement takes off an opening tag at the start and a closing tag at the end, so
    /// nested tags take WriteText several rounds.
    /// </summary>
    [GeneratedRegex("^<po=[^>]+>|</po>$")]
    private static partial Regex OuterPlaceTag { get; }

    [GeneratedRegex(@"_([a-zA-Z]+)\.csv$")]
    private static partial Regex FileFooter { get; }

    [GeneratedRegex("[^A-Za-z0-9_]")]
    private static partial Regex NoFileName { get; }

    private static string ReadText(string asset) => StringUtil.GetString(ReadAsset(asset)).Replace("\r\n", "\n");

    /// <summary>
    /// Makes a language pack for translators to fill in. It has the texts of a built-in language or, for developers, those of the pack in use.
    /// With <paramref name="separate"/>, translations that were taken over from other packs go into a second file.
    /// </summary>
    public static void MakeLangPackTemplate(bool japanese, int version, out string file, out string orgData, out string? copyData, bool separate)
    {
        LanguagePack? source = Config.DEBUG ? pack_ : null;
        string template = ReadText(japanese ? JapaneseTemplate : EnglishTemplate);
        var output = new StringBuilder();
        WriteHeader(output, source, japanese, version);
        WriteTexts(output, source, template);
        orgData = output.ToString();
        // Stored before the second pass, so the stored file has the full text, whatever becomes of
        // the optimizing.
        Storage.Write(Storage.MEDIA_DATAFOLDER, security: false, TextFile, Encoding.UTF8.GetBytes(orgData));
        copyData = null;
        string? footer = null;
        try
        {
            // If this throws without DEBUG, orgData still holds the full text and copyData stays
            // null, because both are assigned after the call.
            OptimizeLanguagePack(orgData, template, out footer, out string original, out string copies, separate && japanese && pack_ == null);
            orgData = original;
            if (copies != "") copyData = copies;
        }
        catch (Exception e) when (!Config.DEBUG)
        {
            Log.Info("The language pack stays longer than it could be.", e);
        }
        // A footer from an archived pack's file name comes first, then the code of the pack in
        // use: "zh-tw" gives "zh_tw", as NoFileName would drop the hyphen. Without either, a
        // Japanese template gets "ja" and an English one nothing.
        footer ??= source != null && source.Code != EnglishCode ? source.Code.Replace('-', '_') : japanese ? "ja" : null;
        file = NoFileName.Replace(Config.OUTPUT_CSV_NAME + (footer == null ? "" : "_" + footer.TrimStart('_')), "") + ".csv";
    }

    private static void WriteHeader(StringBuilder output, LanguagePack? source, bool japanese, int version)
    {
        Write(output, "@title", source?.Title ?? (japanese ? "日本語" : "English"));
        Write(output, "@language", source?.Code ?? (japanese ? JapaneseCode : EnglishCode));
        Write(output, "@scale", "auto");
        Write(output, "@appli", Config.PID + " - Do not change");
        Write(output, "@version", $"{version / 100}.{version % 100:00} - Do not change");
        Write(output, "@author", "quorvane");
    }

    /// <summary>The template's texts, or their translations in the pack in use. A line without a number goes on with the text above it.</summary>
    private static void WriteTexts(StringBuilder output, LanguagePack? source, string template)
    {
        // True while the text above came from the pack in use. That translation brought all its
        // lines along, so the template's further lines are dropped.
        bool isTranslated = false;
        foreach (string line in template.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            // At most four fields, so commas in the text survive: "12,a,b,Yes, sir" gives "Yes,
            // sir".
            string[] fields = line.Split(',', 4);
            string id = fields[0].Trim(), text = fields[^1];
            if (id == "")
            {
                if (!isTranslated) WriteText(output, "", text);
                continue;
            }
            isTranslated = false;
            if (HasOwnTranslations(text)) continue;
            if (source?.GetTranslation(LanguagePack.ReadId(id)) is { Count: > 0 } translation)
            {
                // Doubled quotes are made single first, so that those doubled already don't end up
                // fourfold.
                for (int i = 0; i < translation.Count; i++) Write(output, i == 0 ? GetKey(id) : "", translation[i].Replace("\"\"", "\"").Replace("\"", "\"\""));
                isTranslated = true;
            }
            else WriteText(output, GetKey(id), text);
        }
    }

    private static bool HasOwnTranslations(string text) =>
        Array.Exists(BUILTIN_MULTI_LANG_TABLE, row => row[0] == text || row[0].Replace("\n", "\\n") == text);

    private static void WriteText(StringBuilder output, string key, string text)
    {
        while (OuterPlaceTag.IsMatch(text)) text = OuterPlaceTag.Replace(text, "");
        if (text != "") Write(output, key, text.Replace("\"", "\"\""));
    }

    private static string GetKey(string id) => "#" + id.PadLeft(5, '0');

    /// <summary>
    /// The line break goes before an entry, so none follows the last one. Quotes in the value must
    /// be doubled already.
    /// </summary>
    private static void Write(StringBuilder output, string key, string value)
    {
        if (output.Length > 0) output.Append('\n');
        if (key != "") output.Append('"').Append(key).Append('"');
        output.Append(",\"").Append(value).Append('"');
    }

    /// <summary>
    /// Turns repeated names into references, and takes over translations from the packs of <see cref="PackArchive"/> that are in the player's language.
    /// </summary>
    public static void OptimizeLanguagePack(string data, string templateSource, out string? fileFooter, out string originalText, out string copyText,
        bool separate)
    {
        fileFooter = null;
        // The header ends before the first key that begins with "#". The data needs at least one
        // numbered text after a header; without one the slice below throws.
        int end = data.IndexOf("\n\"#", StringComparison.Ordinal);
        string header = data[..end];
        LangPackRecord?[] records = ReadLangPackRecords(data);
        LanguagePack.ReadTemplate(templateSource, out LangPackRecord?[] templates);
        // The pack text has just numbers and translations. FoldNames and TakeTranslations need the
        // source lines and the file, which the template gives by number.
        foreach (LangPackRecord? record in records)
            if (record != null && record.Id < templates.Length && templates[record.Id] is { } template)
            {
                record.File = template.File;
                record.From.AddRange(template.From);
            }
        int total = Count(records);
        // Folding comes before translations are taken over: TakeTranslations passes over folded
        // names, so their references stay and follow whatever translation the first name gets.
        FoldNames(records);
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, PackArchive) is { } packs)
        {
            using var archive = new JarInflater(packs);
            // With packs from several folders, a later one can replace the header values, the
            // footer and the translations of an earlier one.
            foreach (string pack in FindPacks(archive))
            {
                string text = ReadEntry(archive, pack);
                header = string.Join('\n', Array.ConvertAll(header.Split('\n'), line => TakeHeader(line, text)));
                if (FileFooter.Match(pack) is { Success: true } footer) fileFooter = footer.Groups[1].Value;
                TakeTranslations(records, text, ReadEntry(archive, pack[..(pack.LastIndexOf('/') + 1)] + JapaneseTemplate));
            }
        }
        var main = new StringBuilder(header);
        var copies = new StringBuilder();
        foreach (LangPackRecord? record in records)
        {
            if (record == null) continue;
            // A reference goes where the name it refers to goes, so that its number can be found
            // there. One step is enough, since FoldNames doesn't fold the first record of a name.
            StringBuilder target = separate && (record.RefRecord ?? record).RefOther ? copies : main;
            for (int i = 0; i < record.To.Count; i++) Write(target, i == 0 ? GetKey(record.Id.ToString()) : "", record.To[i]);
        }
        if (Config.PRINT) Log.Info($"言語パックの最適化:{total} => {Count(records)} 文字");
        originalText = main.ToString();
        copyText = copies.Length > 0 ? header + "\n" + copies : "";
    }

    private static int Count(LangPackRecord?[] records)
    {
        int count = 0;
        foreach (LangPackRecord? record in records)
            foreach (string text in record?.To ?? []) count += text.Length;
        return count;
    }

    private static void FoldNames(LangPackRecord?[] records)
    {
        var first = new Dictionary<string, (LangPackRecord Record, string Footer)>();
        foreach (LangPackRecord? record in records)
        {
            if (record is not { From.Count: 1, To.Count: 1 }) continue;
            var name = NameElement.Split(record.From[0]);
            if (name.Text == "" || first.TryAdd(name.Text, (record, name.Footer))) continue;
            (LangPackRecord other, string footer) = first[name.Text];
            // If 12 is "Sword+2" and 13 is "Sword+3", 13 becomes =MID(#00012,1,-2)&'+3'. After a
            // plain "Sword" it would be =MID(#00012,1)&'+3', and an exact repeat of a plain name
            // becomes =#00012.
            string reference = GetKey(other.Id.ToString());
            // An earlier name has the same words. Its translation is used here, too, with the numbers and signs at its end replaced by those of this name.
            record.To = [footer == "" && name.Footer == "" ? "=" + reference
                : $"=MID({reference},1{(footer == "" ? "" : ",-" + footer.Length)})" + (name.Footer == "" ? "" : $"&'{name.Footer}'")];
            record.RefRecord = other;
        }
    }

    /// <summary>In each folder of the archive, the pack that fits the player's language best.</summary>
    private static List<string> FindPacks(JarInflater archive)
    {
        string locale = JLocale.GetDefault().ToString().ToLowerInvariant();
        var best = new Dictionary<string, (int Score, string Name)>();
        foreach (string name in archive.GetFiles() ?? [])
        {
            int slash = name.LastIndexOf('/');
            if (slash < 0 || !name.EndsWith(".csv", StringComparison.OrdinalIgnoreCase)) continue;
            string code = (GetLanguagePackInfo(archive.GetData(name)).Code ?? "").ToLowerInvariant();
            // For the locale "pt-br", a pack "pt-br" scores 2, "pt" 1 and others 0. A folder
            // without an entry counts as 0, so packs that don't fit never get in, and of equals
            // the first stays.
            int score = code == locale ? 2 : code != "" && code == locale.Split('-')[0] ? 1 : 0;
            if (score > best.GetValueOrDefault(name[..slash]).Score) best[name[..slash]] = (score, name);
        }
        return [.. System.Linq.Enumerable.Select(best.Values, x => x.Name)];
    }

    private static string ReadEntry(JarInflater archive, string name) => Encoding.UTF8.GetString(archive.GetData(name) ?? []).Replace("\r", "");

    private static string TakeHeader(string line, string pack)
    {
        string key = LanguagePack.ReadLine(line).Key;
        // The other lines of the header stay as WriteHeader made them.
        if (key is not ("@title" or "@language" or "@author")) return line;
        string own = Array.Find(pack.Split('\n'), l => l.Contains(',') && LanguagePack.ReadLine(l).Key == key) ?? ",";
        return $"\"{key}\",\"{LanguagePack.ReadLine(own).Value}\"";
    }

    private static void TakeTranslations(LangPackRecord?[] records, string pack, string template)
    {
        // A pack's numbers belong to the template in its own folder: the same text may be 40 there
        // and 52 here. So its translations are first put on that template's records by number,
        // then matched by file and source lines.
        Dictionary<string, List<LangPackRecord>> files = LanguagePack.ReadTemplate(template, out LangPackRecord?[] known);
        // References are skipped, as the numbers in them are those of the other pack.
        foreach (LangPackRecord? record in ReadLangPackRecords(pack))
            if (record != null && record.Id < known.Length && known[record.Id] is { } place && !record.To.Exists(text => text.StartsWith('=')))
                place.To = record.To;
        foreach (LangPackRecord? record in records)
        {
            if (record is not { RefRecord: null, File: not null } || !files.TryGetValue(record.File, out List<LangPackRecord>? candidates)) continue;
            if (candidates.Find(r => r.To.Count > 0 && System.Linq.Enumerable.SequenceEqual(r.From, record.From)) is not { } same) continue;
            record.RefOther = true;
            // The list is shared, not copied, so adding lines to one record could change others
            // with the same source.
            record.To = same.To;
        }
    }

    /// <summary>The translations of a pack, each at the index that is its number. References between translations are left as they are.</summary>
    public static LangPackRecord?[] ReadLangPackRecords(string langSource)
    {
        var records = new List<LangPackRecord?>();
        LangPackRecord? current = null;
        foreach (string line in langSource.Replace("\r", "").Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            (string key, string value) = LanguagePack.ReadLine(line);
            if (key.StartsWith('#') && TryReadNumber(key[1..], out _))
            {
                int id = LanguagePack.ReadId(key[1..]);
                // A number that occurs twice keeps one record, which gathers the lines of both.
                // Lines without a key go to the number last read, or nowhere before the first one.
                current = id < records.Count ? records[id] : null;
                if (current == null) LanguagePack.Put(records, id, current = new LangPackRecord(id, null));
                current.To.Add(value);
            }
            else if (key == "") current?.To.Add(value);
        }
        return [.. records];
    }

    /// <summary>The framework's messages in further languages: their Japanese or English text and its translation.</summary>
    public static Dictionary<string, string> GetBuiltInLanguagePack(string code, bool jp)
    {
        var texts = new Dictionary<string, string>();
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, PackArchive) is not { } packs) return texts;
        code = code.ToLowerInvariant();
        using var archive = new JarInflater(packs);
        string name = MessageFolder + (code == "zh" ? "zh-tw" : code) + ".csv";
        if (!archive.Exist(name)) name = MessageFolder + code.Split('-')[0] + ".csv";
        if (!archive.Exist(name)) return texts;
        Dictionary<string, string> translations = ReadNumbered(archive, name);
        // Texts without a translation are left out, so MakeBuiltInMultiLangTable keeps what it had
        // for them.
        foreach ((string number, string source) in ReadNumbered(archive, MessageFolder + (jp ? "ja.csv" : "en.csv")))
            if (translations.TryGetValue(number, out string? translation)) texts[source] = translation;
        return texts;
    }

    /// <summary>
    /// The line "12","Yes, sir" gives the key 12 and the text Yes, sir, because just the first
    /// comma parts it. Lines that have no comma or begin with one are skipped.
    /// </summary>
    private static Dictionary<string, string> ReadNumbered(JarInflater archive, string file)
    {
        var lines = new Dictionary<string, string>();
        foreach (string line in ReadEntry(archive, file).Split('\n'))
            if (line.IndexOf(',') is > 0 and var comma) lines[line[..comma].Trim('"')] = line[(comma + 1)..].Trim('"').Replace("\\n", "\n");
        return lines;
    }
}
