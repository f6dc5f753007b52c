using System.Text.RegularExpressions;

namespace lumet.tarn.util;

/// <summary>
/// Which languages the player may switch to, in which order they're offered and which are withheld. The settings text has sections
/// in square brackets, lines "key = value" and comments behind ";"; what it leaves open follows from the edition.
/// </summary>
public sealed partial class LanguageConfig
{
    [Flags]
    public enum Flag
    {
        None = 0,
        Switch = 1,
        Create = 2,
        Disable = 4,
        /// <summary>Not set.</summary>
        Empty = 255,
    }

    public sealed class Settings(string code, int priority, Flag flag)
    {
        public readonly string code_ = code.Trim().ToLowerInvariant();
        /// <summary>The highest is offered first; −1 is "not set".</summary>
        public int priority_ = priority;
        public Flag flag_ = flag;

        public Settings(Settings from) : this(from.code_, from.priority_, from.flag_) { }

        public bool Check(Flag flag) => (flag_ & flag) != 0;
    }

    private enum Section
    {
        Skipped, Config, Global, Language,
    }

    public int version_;
    public Flag flag_ = Flag.Empty;
    public readonly List<Settings> settings_ = [];
    /// <summary>Whether there's a language that the player may switch to, and one that the player may write a pack for.</summary>
    public bool switchable_, creatable_;
    /// <summary>Whether there are language packs.</summary>
    public bool enable_;
    // The settings that were asked for already, by the language's code.
    private readonly Dictionary<string, Settings> settingCache_ = [];

    internal void ClearCache() => settingCache_.Clear();

    [GeneratedRegex(@"\[\s*config\s*\]", RegexOptions.IgnoreCase)]
    private static partial Regex ConfigHeader { get; }

    [GeneratedRegex(@"\[\s*(global|language)\s*settings\s*.?(ja|en|mu)?\s*\]", RegexOptions.IgnoreCase)]
    private static partial Regex SettingsHeader { get; }

    [GeneratedRegex(@"([a-zA-Z0-9]+)\s*=\s*(.*)")]
    private static partial Regex Entry { get; }

    public void Load(byte[]? bytes)
    {
        if (bytes == null) return;
        flag_ = Flag.Empty;
        settings_.Clear();
        string edition = Config.LANGUAGE switch { Language.JAPANESE => "ja", Language.ENGLISH => "en", _ => "mu" };
        var section = Section.Skipped;
        var taken = new HashSet<Section>();
        int number = 0;
        foreach (string raw in StringUtil.GetString(bytes).Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string line = raw.Trim();
            number++;
            if (line == "" || line[0] == ';') continue;
            if (ConfigHeader.IsMatch(line)) section = Section.Config;
            else if (SettingsHeader.Match(line) is { Success: true } header)
            {
                section = header.Groups[1].Value.Equals("global", StringComparison.OrdinalIgnoreCase) ? Section.Global : Section.Language;
                string variant = header.Groups[2].Value.ToLowerInvariant();
                // A section that names no edition is skipped if a section of the same kind was read before it. The kinds are global and language settings.
                if (variant == "" ? taken.Contains(section) : variant != edition) section = Section.Skipped;
                else taken.Add(section);
            }
            else if (section != Section.Skipped && !Read(section, line))
                throw new FormatException("Failed to load language setting.\r\n" + number + ":" + line.Replace('\t', ' '));
        }
        // Of two languages of the same priority the earlier one comes first.
        for (int i = 0; i < settings_.Count; i++) settings_[i].priority_ += settings_.Count - i;
        ClearCache();
    }

    private bool Read(Section section, string line)
    {
        Match match = Entry.Match(line);
        if (!match.Success) return false;
        string key = match.Groups[1].Value.ToLowerInvariant(), value = match.Groups[2].Value.Trim();
        Settings? last = settings_.Count > 0 ? settings_[^1] : null;
        switch (section, key)
        {
            case (Section.Config, "version"):
                return TryReadInt(value, out version_);
            case (Section.Global, "flag"):
                return TryReadFlag(value, out flag_);
            case (Section.Language, "code"):
                settings_.Add(new Settings(value.Replace("!", ""), priority: -1, value.Contains('!') ? Flag.Disable : Flag.Empty));
                return true;
            case (Section.Language, "priority"):
                if (last == null || !TryReadInt(value, out int priority)) return false;
                last.priority_ = priority * 100;
                return true;
            case (Section.Language, "flag"):
                if (last == null || !TryReadFlag(value, out Flag flag)) return false;
                last.flag_ = last.flag_ == Flag.Empty ? flag : last.flag_ | flag;
                return true;
            default:
                return true;
        }
    }

    public static bool TryReadInt(string value, out int v)
    {
        v = -1;
        return value.Trim() == "" || Language.TryReadNumber(value, out v);
    }

    public static bool TryReadFlag(string value, out Flag v)
    {
        v = Flag.Empty;
        if (value.Trim() == "") return true;
        v = Flag.None;
        foreach (string word in value.Split('|', StringSplitOptions.RemoveEmptyEntries))
            switch (word.Trim().ToLowerInvariant())
            {
                case "switch": v |= Flag.Switch; break;
                case "create": v |= Flag.Create; break;
                case "disable": v |= Flag.Disable; break;
                default: return false;
            }
        return true;
    }

    /// <summary>The settings of a language, or of the whole family that its code begins with.</summary>
    public Settings GetLanguageSettings(string code)
    {
        if (settingCache_.TryGetValue(code, out Settings? known)) return known;
        string full = code.Trim().ToLowerInvariant(), family = full.Split('-')[0];
        Settings? entry = settings_.FindLast(s => s.code_ == full) ?? settings_.FindLast(s => s.code_ == family);
        Settings settings = entry != null ? new Settings(entry) : new Settings(full, priority: -1, Flag.Empty);
        if (settings.flag_ == Flag.Empty) settings.flag_ = flag_;
        (int priority, Flag flag) = GetDefaults(family);
        if (settings.priority_ == -1) settings.priority_ = priority;
        if (settings.flag_ == Flag.Empty) settings.flag_ = flag == Flag.Empty ? Flag.None : flag;
        return settingCache_[code] = settings;
    }

    private (int Priority, Flag Flag) GetDefaults(string family)
    {
        const Flag free = Flag.Switch | Flag.Create;
        bool ja = family == "ja", en = family == "en";
        if (Config.LANGUAGE == Language.JAPANESE || Config.LANGUAGE == -1 && !Config.LANG_EN_ENABLE)
            return !ja ? (0, Flag.Disable) : enable_ ? (200, Flag.Empty) : (0, Flag.None);
        if (Config.LANGUAGE == Language.ENGLISH)
            return enable_ ? (en ? 200 : ja ? 100 : 0, free) : (0, en ? Flag.None : Flag.Disable);
        if (Config.LANGUAGE != -1) return (0, Flag.None);
        bool current = en && Language.English() || ja && Language.Japanese();
        if (enable_) return (current ? 200 : en || ja ? 100 : 0, free);
        return current ? (200, Flag.None) : (0, Flag.Disable);
    }
}
