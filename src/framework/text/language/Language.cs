using java.util;
using lumet.tarn.io;

namespace lumet.tarn.util;

/// <summary>
/// Which language the texts are in, and their translation. The code writes Japanese; everything else is looked up. Japanese and
/// English are built in, further languages come from packs.
/// </summary>
public static partial class Language
{
    public const int JAPANESE = 0;
    public const int ENGLISH = 1;

    private const string JapaneseCode = "ja-JP", EnglishCode = "en-US";

    private static readonly (string Prefix, Languages Language)[] prefixes_ =
    [
        ("ja", Languages.Japanese), ("en", Languages.English), ("ko", Languages.Korean), ("th", Languages.Thai), ("fr", Languages.French),
        ("de", Languages.German), ("it", Languages.Italian), ("es", Languages.Spanish), ("pt", Languages.Portuguese), ("ru", Languages.Russian),
        ("ar", Languages.Arabic), ("hi", Languages.Hindi), ("tr", Languages.Turkish), ("id", Languages.Indonesia),
    ];

    // language_ is −1 until it's worked out. priorityLanguage_ replaces it, unless priorityLanguage_ is −1.
    private static int language_ = -1, priorityLanguage_ = -1;
    private static bool translateEnable_ = true;
    [ThreadStatic] private static bool unuseResourceLanguage_;

    /// <summary>Whether strings are translated when they're drawn.</summary>
    public static bool InternalTranslateEnable { get; set; } = true;

    /// <summary>On this thread, whether resources come from the folders of the chosen language first.</summary>
    public static bool UseResourceLanguage
    {
        get => !unuseResourceLanguage_;
        set => unuseResourceLanguage_ = !value;
    }

    public static bool TranslateEnable
    {
        get => translateEnable_;
        set
        {
            if (translateEnable_ == value) return;
            translateEnable_ = value;
            TextLayout.ClearCache();
        }
    }

    /// <summary>0 is Japanese, 1 everything else.</summary>
    public static int Get()
    {
        if (Config.LANG_JP_ONLY) return JAPANESE;
        if (priorityLanguage_ != -1) return priorityLanguage_;
        if (language_ == -1)
            language_ = Config.LANGUAGE != -1 ? Config.LANGUAGE : Config.LANG_EN_ENABLE && Config.TRANSLATE ? Get(JLocale.GetDefault()) : JAPANESE;
        return language_;
    }

    public static int Get(JLocale locale) =>
        priorityLanguage_ != -1 ? priorityLanguage_ : locale == JLocale.JAPAN || locale == JLocale.JAPANESE ? JAPANESE : ENGLISH;

    public static bool Japanese() => Get() == JAPANESE;

    public static bool English() => Get() == ENGLISH;

    /// <summary>For example "en-US".</summary>
    public static string GetLanguageCode() => !string.IsNullOrEmpty(langPackCode_) ? langPackCode_ : Japanese() ? JapaneseCode : EnglishCode;

    public static Languages GetLanguage() => GetLanguage(GetLanguageCode());

    internal static Languages GetLanguage(string? code)
    {
        if (string.IsNullOrEmpty(code)) return Languages.Japanese;
        foreach ((string prefix, Languages language) in prefixes_)
            if (StartsWith(code, prefix)) return language;
        if (!StartsWith(code, "zh")) return Languages.Other;
        return code.Equals("zh-CN", StringComparison.OrdinalIgnoreCase) ? Languages.Chinese : Languages.TraditionalChinese;
    }

    private static bool StartsWith(string code, string prefix) => code.StartsWith(prefix, StringComparison.OrdinalIgnoreCase);

    private static bool StartsWithAny(string code, params ReadOnlySpan<string> prefixes)
    {
        foreach (string prefix in prefixes)
            if (StartsWith(code, prefix)) return true;
        return false;
    }

    /// <summary>Whether words stand apart, with blanks between them.</summary>
    public static bool IsWakachiStyle() => !StartsWithAny(GetLanguageCode(), "ja", "zh", "th");

    /// <summary>Words in a row, the last one behind an "and".</summary>
    public static string Enumerate(params string[] words) => words.Length < 2 ? string.Concat(words)
        : LT("<0> and <1>", string.Join(IsWakachiStyle() ? ", " : "、", words[..^1]) + "\t" + words[^1]);

    /// <summary>A text without its own line breaks, which were made for another box.</summary>
    public static string JoinLines(string text) => text.Replace("<br>", IsWakachiStyle() ? " " : "");

    /// <summary>Whether lines may break between any two characters.</summary>
    public static bool IsJapaneseStyleTextLayout() => StartsWithAny(GetLanguageCode(), "ja", "zh", "th", "ar");

    /// <summary>Whether texts are about as short as in Japanese.</summary>
    public static bool IsShortWords() => Japanese() || langPackScale_ >= 100;

    /// <summary>Whether the installed program is the Japanese edition.</summary>
    public static bool JapanesePackage()
    {
        string name = native.LumetPlugin.GetPackageName() ?? "";
        if (name.EndsWith("ja", StringComparison.OrdinalIgnoreCase) || name.EndsWith("jaL", StringComparison.OrdinalIgnoreCase)) return true;
        if (name.EndsWith("en", StringComparison.OrdinalIgnoreCase) || name.EndsWith("enL", StringComparison.OrdinalIgnoreCase)) return false;
        return Japanese();
    }

    /// <summary>Emulations for the maker's editor; never on in a program that people run.</summary>
    public static bool IsJoystickEmulation() => Emulates("joystick");

    private static bool Emulates(string device) =>
        Config.TARN_EDITOR && PlayerPrefs.GetString("JOYSTICK_EMULATION").Equals(device, StringComparison.OrdinalIgnoreCase);
}
