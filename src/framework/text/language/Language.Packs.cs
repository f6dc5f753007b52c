using System.Text;
using System.Text.RegularExpressions;
using lumet.tarn.io;

namespace lumet.tarn.util;

// The language pack in use. There are packs of the program, in one archive, and one that the player brought.
public static partial class Language
{
    public const string CUSTOM_LANG_FILE = "_custom_lang_pack.csv";

    private const string Maker = "Quorvane", EnglishTemplate = "language_pack_template_en.txt", JapaneseTemplate = "language_pack_template_ja.txt";

    private static LanguagePack? pack_;
    private static string? langPackCode_, langPackTitle_, langPackAuthor_, langPackFile_;
    private static int langPackScale_ = -1;
    // The source texts whose translation the pack changes.
    private static readonly HashSet<string> langPackDefines_ = [];

    [GeneratedRegex(@"^[a-zA-Z0-9_\-\(\)]+\.csv(,[a-zA-Z0-9_\-\(\)]+\.csv)?$")]
    private static partial Regex SystemPackName { get; }

    [GeneratedRegex("[^A-Za-z-]")]
    private static partial Regex NoCode { get; }

    [GeneratedRegex("[0-9.]+")]
    private static partial Regex VersionNumber { get; }

    /// <summary>
    /// Whether the game goes on in another language because the chosen one is missing or can't be read. The player should be told of it once.
    /// </summary>
    public static bool IsPackLost { get; set; }

    /// <summary>Where a long name may be parted; −1 for nowhere.</summary>
    public static int FindBreak(string name) => pack_?.FindBreak(name) ?? -1;

    public static string? GetLanguagePackFile() => langPackFile_;

    public static string[] GetLanguagePackFolders() => pack_?.Folders ?? [];

    /// <summary>The name of the pack that the player brought last.</summary>
    public static string? GetCustomLanguagePackLocation() =>
        PlayerPrefs.HasKey(PREF_CUSTOM_LANG_LOCATION) ? PlayerPrefs.GetString(PREF_CUSTOM_LANG_LOCATION) : null;

    internal static string CleanCode(string value) => NoCode.Replace(value, "");

    /// <summary>
    /// Changes the language: to a built-in one, to packs of the program by their file names, or to the player's own pack under any other name. Returns false
    /// when the pack can't be used: then the language stays as it was, and nothing is saved.
    /// </summary>
    public static bool SetLanguagePack(string? file, byte[]? data, bool save)
    {
        if (Config.PRINT) Log.Info("SetLanguagePack[" + (file ?? "null") + "]");
        bool builtIn = file is LUMET_JAPANESE or LUMET_ENGLISH, custom = !builtIn && !string.IsNullOrEmpty(file) && !SystemPackName.IsMatch(file);
        int priority = priorityLanguage_;
        try
        {
            string[] sources = builtIn ? [] : ReadSources(file, data, custom);
            if (custom && sources.Length == 0) return false;
            if (file != null) SetPriority(file);
            LoadLanguagePack(sources);
            if (builtIn) langPackCode_ = file == LUMET_JAPANESE ? JapaneseCode : EnglishCode;
            if (!custom) (langPackTitle_, langPackAuthor_) = (GetTitle(langPackCode_) ?? (builtIn ? null : langPackTitle_), Maker);
            if (save && custom) KeepCustomPack(file!, sources[0]);
            KeepChoice(save ? file ?? "" : null, byPlayer: file != null && initialized_);
            langPackFile_ = file;
            ClearCache();
            return true;
        }
        catch (Exception e)
        {
            priorityLanguage_ = priority;
            Log.Info("The language pack can't be used.", e);
            if (custom) ShowError(e);
            else IsPackLost = true;
            return false;
        }
    }

    private static string[] ReadSources(string? file, byte[]? data, bool custom)
    {
        if (data != null) return [Encoding.UTF8.GetString(data)];
        if (custom) return ReadCustomPack();
        return string.IsNullOrEmpty(file) ? [] : ReadSystemPacks(file);
    }

    private static void KeepCustomPack(string file, string source)
    {
        PlayerPrefs.SetString(PREF_CUSTOM_LANG_LOCATION, file);
        Storage.Write(Storage.MEDIA_DATAFOLDER, security: false, CUSTOM_LANG_FILE, Encoding.UTF8.GetBytes(source));
    }

    /// <summary>
    /// Called when the game can't be loaded with the language pack in use: changes to English, also for the next start. False when no pack is in use, as then
    /// something else is wrong.
    /// </summary>
    public static bool LetGoOfPack() => pack_ != null && (IsPackLost = SetLanguagePack(LUMET_ENGLISH, null, save: true));

    /// <summary>The present language goes on until the game ends.</summary>
    public static void ChooseForNextStart(string file) => KeepChoice(file, byPlayer: true);

    /// <summary>Saves the choice of a language. If that fails, as on a full disk, the game goes on in the chosen language.</summary>
    /// <param name="file">The language pack; null leaves the saved one.</param>
    private static void KeepChoice(string? file, bool byPlayer)
    {
        if (file != null) PlayerPrefs.SetString(PREF_LANG_PACK, file);
        if (byPlayer) PlayerPrefs.SetInt(PREF_USER_CHANGED, 1);
        try
        {
            PlayerPrefs.Save();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info("The choice of the language can't be kept.", e);
        }
    }

    /// <summary>The name of the language that the next start takes up.</summary>
    public static string GetNextTitle()
    {
        string choice = PlayerPrefs.GetString(PREF_LANG_PACK);
        return Array.Find(GetSystemLanguagePackFiles(), row => row.Files == choice)?.Title ?? langPackTitle_ ?? "English";
    }

    private static void ShowError(Exception e)
    {
        var dialog = new Dialog(Dialog.DIALOG_INFO, "Error");
        dialog.SetText(e.Message.Trim() is { Length: > 0 } message ? message : "An error has occurred.");
        dialog.Show(null);
    }

    /// <summary>The chosen language decides whether Japanese or English texts are shown, also where the program's edition would show the other ones.</summary>
    private static void SetPriority(string file)
    {
        priorityLanguage_ = -1;
        if (English() && file == LUMET_JAPANESE) priorityLanguage_ = JAPANESE;
        else if (Japanese() && file is not ("" or LUMET_JAPANESE)) priorityLanguage_ = ENGLISH;
    }

    private static string[] ReadCustomPack() =>
        Storage.Read(Storage.MEDIA_DATAFOLDER, security: false, CUSTOM_LANG_FILE) is { } data ? [Encoding.UTF8.GetString(data)] : [];

    private static string[] ReadSystemPacks(string names)
    {
        using var archive = new JarInflater(ReadAsset(PackArchive));
        return Array.ConvertAll(names.Split(','), name =>
            Encoding.UTF8.GetString(archive.GetData(name) ?? throw new FileNotFoundException("The language pack " + name + " is missing.")));
    }

    private static byte[] ReadAsset(string file) =>
        Storage.Read(Storage.MEDIA_RESOURCE, security: false, file) ?? throw new FileNotFoundException("The file " + file + " is missing.");

    /// <summary>
    /// Switches to the language pack that these sources make up, or to none without sources. Later sources replace texts of earlier ones. If the new pack can't
    /// be read, the former one stays in use.
    /// </summary>
    public static void LoadLanguagePack(params string[] sources)
    {
        LanguagePack? pack = null;
        string[][] messages = Array.ConvertAll(BUILTIN_TRANSLATE_TABLE, row => row[..2]), labels = Array.ConvertAll(BUILTIN_SOFTLABEL_TABLE, row => row[..2]);
        if (sources.Length > 0)
        {
            pack = new LanguagePack(StringUtil.GetString(ReadAsset(EnglishTemplate)), sources);
            pack.TranslateMessages(StringUtil.GetString(ReadAsset(JapaneseTemplate)), messages, labels);
        }
        string[][]? texts = null, softLabels = null;
        var defines = new List<string>();
        if (pack != null || !Japanese())
        {
            if (translateTableMethod_ == null && Storage.Read(Storage.MEDIA_RESOURCE, security: false, ResourceArchive) is { } data)
            {
                using var archive = new JarInflater(data) { UseLanguagePack = false };
                softLabels = ReadRows(archive, SoftLabelFile, pack, defines);
                texts = ReadRows(archive, TextFile, pack, defines);
            }
        }

        pack_ = pack;
        langPackCode_ = pack?.Code;
        langPackTitle_ = pack?.Title;
        langPackAuthor_ = pack?.Author ?? Maker;
        messages.CopyTo(BUILTIN_TRANSLATE_TABLE, 0);
        labels.CopyTo(BUILTIN_SOFTLABEL_TABLE, 0);
        builtInLabels_ = builtInTextTable_ = null;
        langPackDefines_.Clear();
        langPackDefines_.UnionWith(defines);
        SetSoftLabelTable(softLabels);
        SetTextTable(texts);
        Font.SetOffset(0);
        Font.SetScale(100);
        langPackScale_ = pack?.GetFontScale() ?? -1;
        if (pack != null) Font.SetScale(langPackScale_);
        adjustTextCacheTable_.Clear();
    }

    /// <summary>The rows of a table as the pack translates them; source texts whose translation it changes are added to <paramref name="defines"/>.</summary>
    private static string[][]? ReadRows(JarInflater archive, string file, LanguagePack? pack, List<string> defines)
    {
        string[][]? own = ReadRows(archive, file);
        if (own == null || pack == null) return own;
        byte[] data = pack.Convert(file, archive.GetData(file)!, langPackFormats_.GetValueOrDefault(LanguagePack.GetKey(file)));
        string[][] rows = ParseRows(file, Encoding.UTF8.GetString(data));
        for (int i = 0; i < Math.Min(own.Length, rows.Length); i++)
            if (own[i].Length > 1 && rows[i].Length > 1 && own[i][1] != rows[i][1]) defines.Add(rows[i][0]);
        return rows;
    }

    /// <summary>A resource text as the pack in use has it.</summary>
    public static byte[] ConvertLanguagePack(string file, byte[] data) =>
        pack_ == null || !file.TrimEnd('\r').EndsWith(".txt") ? data : pack_.Convert(file, data, langPackFormats_.GetValueOrDefault(LanguagePack.GetKey(file)));

    /// <summary>Reads the first lines of a pack, up to the first text.</summary>
    public static LanguagePackInfo GetLanguagePackInfo(byte[]? data)
    {
        var info = new LanguagePackInfo();
        if (data == null) return info;
        foreach (string line in Encoding.UTF8.GetString(data).TrimStart('\uFEFF').Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            int comma = line.IndexOf(',');
            if (comma < 0) break;
            string key = LanguagePack.Unquote(line[..comma].Trim()).Trim().ToLowerInvariant(), value = line[(comma + 1)..];
            if (value.Trim() is { Length: > 1 } quoted && quoted[0] == '"' && quoted[^1] == '"') value = quoted[1..^1];
            if (!key.StartsWith('@')) break;
            switch (key)
            {
                case "@title": info.Title = value; break;
                case "@language": info.Code = CleanCode(value); break;
                case "@scale": info.Scale = value; break;
                case "@appli": info.Appli = value; break;
                case "@version": info.Version = VersionNumber.Match(value) is { Success: true } version ? version.Value : value; break;
            }
        }
        info.Title = GetTitle(info.Code) ?? info.Title;
        info.Author = Maker;
        return info;
    }

    /// <summary>How the best known languages call themselves; null for others.</summary>
    public static string? GetTitle(string? code)
    {
        code = code?.ToLowerInvariant() ?? "";
        if (code.StartsWith("ja")) return "日本語";
        if (code is "en" or "en-us") return "English";
        if (StartsWithAny(code, "zh-cn", "zh-sg")) return "中文(简体)";
        if (code.StartsWith("zh-hk")) return "中文(香港繁體)";
        if (code.StartsWith("zh")) return "中文(繁體)";
        return code.StartsWith("ko") ? "한국어" : null;
    }
}
