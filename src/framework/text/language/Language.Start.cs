/*
 * Finds the languages the player can choose from and settles which one is used at the start. Init
 * drives it: FindLanguages gathers the built-in languages and the packs from the archive, sorted
 * by priority; a saved choice is kept if IsChoiceValid agrees, else ChooseByLocale saves a new
 * one; SetLanguagePack then takes it up. The choice passes between these steps through
 * PlayerPrefs, as the Files text of a PackRow. Init searches only while the language list is null,
 * so InitStaticFields has to run before a new search.
 */
using System.Globalization;
using java.util;
using lumet.tarn.io;

namespace lumet.tarn.util;

public static partial class Language
{
    public const string LUMET_JAPANESE = "*Japanese", LUMET_ENGLISH = "*English";

    public const string PREF_LANG_PACK = "_language_pack", PREF_LANG_MATCH = "_language_pack_match", PREF_LAST_LOCALE = "_language_pack_locale",
        PREF_CUSTOM_LANG_LOCATION = "_language_pack_location", PREF_CUSTOM_LANG_SEND = "_language_pack_send", PREF_LANG_NEW = "_language_pack_new",
        PREF_USER_CHANGED = "_language_pack_userchanged";

    private const string PackArchive = "language.dat", MessageFolder = "messages/", FormatFile = "language_pack_format.txt";

    /// <summary>A language to choose: its title, the pack files joined by commas, and its code.</summary>
    public sealed record PackRow(string Title, string Files, string Code);

    private static LanguageConfig langConfig_ = new();
    private static PackRow[]? systemLangPackFiles_;
    private static PackRow[] disableLangPackFiles_ = [];
    // How each resource file parts its texts, by the file's name in small letters, without folder and extension.
    private static Dictionary<string, LangPackFormat> langPackFormats_ = [];
    private static bool initialized_;

    /// <summary>The languages to choose from, the first one being offered first.</summary>
    public static PackRow[] GetSystemLanguagePackFiles() => systemLangPackFiles_ ?? [];

    /// <summary>Finds the languages, and takes up the one that was chosen last or that fits the player's system.</summary>
    public static void Init()
    {
        UseResourceLanguage = true;
        initialized_ = false;
        if (Config.MULTIPLE_PACKAGE)
        {
            InitStaticFields();
            Font.SetScale(100);
            Font.SetOffset(0);
        }
        if (systemLangPackFiles_ == null) FindLanguages();
        foreach (PackRow row in GetSystemLanguagePackFiles())
        {
            // One row with the flag is enough to set it for the whole configuration. IsChoiceValid
            // reads switchable_, so this has to come before the saved choice is checked.
            LanguageConfig.Settings settings = langConfig_.GetLanguageSettings(row.Code);
            langConfig_.switchable_ |= settings.Check(LanguageConfig.Flag.Switch);
            langConfig_.creatable_ |= settings.Check(LanguageConfig.Flag.Create);
        }

        string choice = PlayerPrefs.GetString(PREF_LANG_PACK);
        // Worked out before the key may be deleted below. A choice named like a system pack is
        // lost only if neither the offered nor the withheld languages have exactly its file names.
        IsPackLost = SystemPackName.IsMatch(choice) && !Array.Exists([.. GetSystemLanguagePackFiles(), .. disableLangPackFiles_], row => row.Files == choice);
        var locale = JLocale.GetDefault();
        if (PlayerPrefs.HasKey(PREF_LANG_PACK) && !IsChoiceValid(locale))
        {
            PlayerPrefs.DeleteKey(PREF_LANG_PACK);
            if (Config.PRINT) Log.Info("PlayerPrefs.DeleteKey(PREF_LANG_PACK)");
        }
        // Saved only after IsChoiceValid has compared the former value with the present locale;
        // saved earlier, a change of the system's language would go unnoticed.
        PlayerPrefs.SetString(PREF_LAST_LOCALE, locale.ToString());
        if (!PlayerPrefs.HasKey(PREF_LANG_PACK)) ChooseByLocale(locale);

        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, FormatFile) is { } formats)
        {
            langPackFormats_ = ReadFormats(StringUtil.GetString(formats));
            // If the saved choice can't be set, null is passed instead and the outcome is saved.
            // Without the format file, no pack is set here.
            if (!SetLanguagePack(PlayerPrefs.GetString(PREF_LANG_PACK), null, save: false)) SetLanguagePack(null, null, save: true);
            ClearCache();
        }
        if (textTable_ == null && !Japanese()) LoadTranslateTable();
        IApplication.GetCurrentApp()?.AddUpdatedEvent(RemoveExpiredTranslateCache);
        CheckNewLanguage();
        MakeBuiltInMultiLangTable();
        // Comes after the table is loaded, because AddTablePairs adds only texts that are still
        // missing and so leaves loaded translations in place.
        if ((Config.DEBUG || ActionReplay.Mode != ActionReplay.Modes.None) && PlayerPrefs.GetString("DEVCMD_FORCE_TRANSLATION") == "on")
            StartForceTranslation();
        initialized_ = true;
        KeyConfig.LoadKeyboard(locale.GetLanguage(), locale.GetCountry());
    }

    /// <summary>Forgets the language and all translations, so that <see cref="Init"/> can begin anew.</summary>
    public static void InitStaticFields()
    {
        language_ = priorityLanguage_ = -1;
        langConfig_ = new LanguageConfig();
        systemLangPackFiles_ = null;
        disableLangPackFiles_ = [];
        langPackFormats_ = [];
        pack_ = null;
        langPackCode_ = langPackTitle_ = langPackAuthor_ = langPackFile_ = null;
        langPackScale_ = 0;
        translateTableMethod_ = null;
        translateEnable_ = true;
        ClearTextTable();
        ClearSoftLabelTable();
        ClearCache();
        // Init adds this handler when it runs, so it's taken off here to keep a new start from
        // adding a second one.
        IApplication.GetCurrentApp()?.RemoveUpdatedEvent(RemoveExpiredTranslateCache);
    }

    /// <summary>The built-in languages are always found, even if the archive of language packs is missing or damaged.</summary>
    private static void FindLanguages()
    {
        // The built-in languages come first, and the sort below is stable, so they stay ahead of
        // packs with the same priority.
        var languages = new List<PackRow> { new("日本語", LUMET_JAPANESE, JapaneseCode) };
        langConfig_ = new LanguageConfig();
        if (!Config.LANG_JP_ONLY) languages.Add(new PackRow("English", LUMET_ENGLISH, EnglishCode));
        try
        {
            if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, PackArchive) is { } data)
            {
                using var archive = new JarInflater(data);
                langConfig_.enable_ = true;
                // Rows go straight into the list, so packs added before an exception remain in it,
                // though config.inf is then not loaded.
                if (!Config.LANG_JP_ONLY) AddPacks(languages, archive);
                if (archive.Exist("config.inf")) langConfig_.Load(archive.GetData("config.inf"));
            }
        }
        catch (Exception e)
        {
            Log.Error("The language packs can't be read; the built-in languages remain.", e);
        }

        var known = new List<(PackRow Row, LanguageConfig.Settings Settings)>();
        foreach (PackRow row in languages)
        {
            LanguageConfig.Settings settings = langConfig_.GetLanguageSettings(row.Code);
            if (IsSwitchedOff(settings.code_)) settings.flag_ |= LanguageConfig.Flag.Disable;
            known.Add((row, settings));
        }
        // Languages of the same priority keep their order.
        known = [.. System.Linq.Enumerable.OrderByDescending(known, x => x.Settings.priority_)];
        systemLangPackFiles_ = [.. known.FindAll(x => !x.Settings.Check(LanguageConfig.Flag.Disable)).ConvertAll(x => x.Row)];
        disableLangPackFiles_ = [.. known.FindAll(x => x.Settings.Check(LanguageConfig.Flag.Disable)).ConvertAll(x => x.Row)];
    }

    /// <summary>Packs of the same title, language and author are one choice for the player. A file with "(cpy)" in its name is laid over the others.</summary>
    private static void AddPacks(List<PackRow> languages, JarInflater archive)
    {
        // Leads from title, code and author to the row's index in languages, so a further file of
        // the same pack joins that row without moving it.
        var places = new Dictionary<(string?, string?, string?), int>();
        foreach (string name in archive.GetFiles() ?? [])
        {
            if (name.Contains('/') || !name.EndsWith(".csv", StringComparison.OrdinalIgnoreCase)) continue;
            LanguagePackInfo info;
            try
            {
                info = GetLanguagePackInfo(archive.GetData(name));
            }
            catch (Exception e)
            {
                Log.Error("The language pack " + name + " can't be read.", e);
                continue;
            }
            var key = (info.Title, info.Code, info.Author);
            if (places.TryGetValue(key, out int place))
            {
                string files = languages[place].Files;
                // Files with "(cpy)" go to the end, others to the front: a.csv, b(cpy).csv and
                // c.csv, read in turn, give "c.csv,a.csv,b(cpy).csv". This text is also what is
                // saved as the choice, so another set or order of files no longer equals an
                // earlier choice.
                languages[place] = languages[place] with { Files = name.Contains("(cpy)") ? files + "," + name : name + "," + files };
                continue;
            }
            places[key] = languages.Count;
            languages.Add(new PackRow(info.Title ?? name, name, info.Code ?? ""));
        }
    }

    /// <summary>
    /// Compares the whole code exactly, in small letters: "zh" does not cover "zh-cn". A code that
    /// isn't listed can still be withheld by the Disable flag in its settings.
    /// </summary>
    private static bool IsSwitchedOff(string code) => code switch
    {
        "zh-cn" => !Config.LANG_CN_ENABLE,
        "zh-hk" => !Config.LANG_HK_ENABLE,
        "zh" => !Config.LANG_TW_ENABLE,
        "th" => !Config.LANG_TH_ENABLE,
        "ko" => !Config.LANG_KR_ENABLE,
        "fr" => !Config.LANG_FR_ENABLE,
        "de" => !Config.LANG_DE_ENABLE,
        "it" => !Config.LANG_IT_ENABLE,
        "es" => !Config.LANG_ES_ENABLE,
        "pt" => !Config.LANG_PT_ENABLE,
        "ru" => !Config.LANG_RU_ENABLE,
        "ar" => !Config.LANG_AR_ENABLE,
        "hi" => !Config.LANG_HI_ENABLE,
        "tr" => !Config.LANG_TR_ENABLE,
        "id" => !Config.LANG_ID_ENABLE,
        _ => false,
    };

    /// <summary>Whether the language chosen last still holds: not if the system's language has changed since, nor if the chosen one is withheld now.</summary>
    private static bool IsChoiceValid(JLocale locale)
    {
        string choice = PlayerPrefs.GetString(PREF_LANG_PACK);
        bool matched = PlayerPrefs.GetInt(PREF_LANG_MATCH) != 0;
        // A pack file counts as the player's own choice, a built-in language only if
        // PREF_USER_CHANGED is set. So "*English" saved as a mere fallback, with no match and no
        // change by the player, is chosen anew at the next start. The test for "" comes first,
        // since choice[0] would throw on it.
        bool own = choice != "" && (choice[0] != '*' || PlayerPrefs.GetInt(PREF_USER_CHANGED) != 0);
        return langConfig_.switchable_ && (matched || own) && PlayerPrefs.GetString(PREF_LAST_LOCALE) == locale.ToString()
            && !Array.Exists(disableLangPackFiles_, row => row.Files == choice);
    }

    /// <summary>
    /// Prefers a row with the same language and country, then one with the same language, then the
    /// first on offer. The loop doesn't stop at a hit, so the last of several equal matches wins.
    /// For zh_HK it looks for "zh-tw"; without that, the last row with the language "zh" is taken.
    /// </summary>
    private static void ChooseByLocale(JLocale locale)
    {
        string language = locale.GetLanguage().ToLowerInvariant(), country = locale.GetCountry().ToLowerInvariant();
        if (language == "zh") country = country switch { "sg" => "ch", "hk" or "mo" => "tw", _ => country };
        PackRow? exact = null, near = null;
        foreach (PackRow row in GetSystemLanguagePackFiles())
        {
            string code = row.Code.ToLowerInvariant();
            if (code == language + "-" + country) exact = row;
            if (code.Split('-')[0] == language) near = row;
        }
        PackRow? choice = exact ?? near;
        // Set before the fallback below, so that the first language on offer isn't recorded as a
        // match for the locale.
        PlayerPrefs.SetInt(PREF_LANG_MATCH, choice != null ? 1 : 0);
        choice ??= Array.Find(GetSystemLanguagePackFiles(), _ => true);
        PlayerPrefs.SetString(PREF_LANG_PACK, choice?.Files ?? LUMET_JAPANESE);
    }

    /// <summary>Each line has the name of a file, and the codes of the two characters that end its lines and separate its texts.</summary>
    private static Dictionary<string, LangPackFormat> ReadFormats(string text)
    {
        var formats = new Dictionary<string, LangPackFormat>();
        foreach (string line in text.Replace("\r", "").Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            // The line "Menu,10,9" is stored under "menu", with a line feed to end lines and a tab
            // between texts. Further fields are ignored, a later line for the same name replaces
            // an earlier one, and a line that doesn't parse is logged and skipped.
            string[] fields = line.Split(',');
            if (fields.Length >= 3 && TryReadNumber(fields[1], out int lineCode) && TryReadNumber(fields[2], out int segmentCode))
                formats[fields[0].ToLowerInvariant()] = new LangPackFormat(fields[0], (char)lineCode, (char)segmentCode);
            else Log.Error(FormatFile + " の解析に失敗: " + line);
        }
        return formats;
    }

    /// <summary>
    /// Spaces around the number and a leading sign are accepted, whatever the system's culture. On
    /// failure or overflow, value is 0.
    /// </summary>
    internal static bool TryReadNumber(string text, out int value) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
}
