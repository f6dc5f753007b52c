/*
 * Holds a language code and a country code that never change, and compares locales by these two
 * texts. The default locale is found on first use and then kept: in the editor it can come from a
 * stored preference, otherwise the platform plugin is asked.
 */
using System.Runtime.CompilerServices;
using java.native;
using lumet.tarn.io;

namespace java.util;

/// <summary>A language and, where one is given, a country.</summary>
public sealed class JLocale(string language, string country)
{
    private const string Emulation = "LANGUAGE_EMULATION";

    public static readonly JLocale CANADA = new("en", "CA");
    public static readonly JLocale CANADA_FRENCH = new("fr", "CA");
    public static readonly JLocale CHINA = new("zh", "CN");
    public static readonly JLocale CHINESE = new("zh");
    public static readonly JLocale ENGLISH = new("en");
    public static readonly JLocale FRANCE = new("fr", "FR");
    public static readonly JLocale FRENCH = new("fr");
    public static readonly JLocale GERMAN = new("de");
    public static readonly JLocale GERMANY = new("de", "DE");
    public static readonly JLocale ITALIAN = new("it");
    public static readonly JLocale ITALY = new("it", "IT");
    public static readonly JLocale JAPAN = new("ja", "JP");
    public static readonly JLocale JAPANESE = new("ja");
    public static readonly JLocale KOREA = new("ko", "KR");
    public static readonly JLocale KOREAN = new("ko");
    /// <summary>
    /// A separate object from CHINA and SIMPLIFIED_CHINESE, but equal to both, as the codes are the
    /// same.
    /// </summary>
    public static readonly JLocale PRC = new("zh", "CN");
    public static readonly JLocale ROOT = new("");
    public static readonly JLocale SIMPLIFIED_CHINESE = new("zh", "CN");
    public static readonly JLocale TAIWAN = new("zh", "TW");
    public static readonly JLocale TRADITIONAL_CHINESE = new("zh", "TW");
    public static readonly JLocale UK = new("en", "GB");
    public static readonly JLocale US = new("en", "US");

    /// <summary>
    /// Null until the first GetDefault. A changed emulation text has no effect before Reset clears
    /// this.
    /// </summary>
    private static JLocale? defaultLocale;

    private readonly string language_ = language;
    private readonly string country_ = country;

    public JLocale(string language) : this(language, "")
    {
    }

    /// <summary>The player's locale, as it was when it was first asked for.</summary>
    public static JLocale GetDefault() => defaultLocale ??= FindDefault();

    private static JLocale FindDefault()
    {
        // An empty text means that nothing is emulated, which is the case whenever the game runs
        // outside the editor.
        string emulated = Config.TARN_EDITOR ? PlayerPrefs.GetString(Emulation, "") : "";
        string[] parts = emulated == "" ? JavaPlugin.GetDefaultLocale() : emulated.Split('-');
        // "en-US" gives language "en" and country "US", while "fr" alone gives an empty country.
        // The first part must exist.
        return new JLocale(parts[0], parts.Length > 1 ? parts[1] : "");
    }

    /// <summary>The next <see cref="GetDefault"/> asks the computer anew, for tests.</summary>
    internal static void Reset() => defaultLocale = null;

    public string GetLanguage() => language_;
    public string GetCountry() => country_;

    /// <summary>
    /// Tests with "is null", since == on two locales would call this operator again. Two nulls are
    /// equal, and a null never equals a locale.
    /// </summary>
    public static bool operator ==(JLocale? a, JLocale? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(JLocale? a, JLocale? b) => !(a == b);

    /// <summary>
    /// Upper and lower case matter: "US" and "us" are different countries.
    /// </summary>
    public override bool Equals(object? obj) => obj is JLocale other && language_ == other.language_ && country_ == other.country_;
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
    /// <summary>
    /// Gives "fr-CA" or just "fr", the same form that FindDefault splits.
    /// </summary>
    public override string ToString() => country_ == "" ? language_ : language_ + "-" + country_;
}
