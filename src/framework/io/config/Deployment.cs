using System.Reflection;
using System.Text;

namespace lumet.common.cfg;

/// <summary>
/// Where the game's services are and what client and server share. Read at start from "deployment.ini" beside the program;
/// without it, or with empty hosts, the game plays offline. Nothing of it belongs into the log.
/// </summary>
public static class Deployment
{
    public const string FILE = "deployment.ini";

    /// <summary>The game's server. Empty: offline.</summary>
    public static string GameHost = "", GameHostDev = "";
    /// <summary>A domain that many servers share, and that some countries block: developers whose game server is in it are warned.</summary>
    public static string SharedHosting = "";
    public static string CommonHost = "", CommonHostDev = "", SaveHost = "", SaveHostDev = "", CoinLogHost = "";
    public static string SupportHost = "", SecretPath = "";
    public static string PortalHost = "", ReviewHost = "", AccountHost = "", AccountHostDev = "";
    public static string NotificationHost = "", NotificationHostDev = "";
    /// <summary>
    /// The beginning of the addresses of the terms of use, to which the game's number is added, and the page that helps when the game can't be updated.
    /// </summary>
    public static string TermsPages = "", TermsPagesEnglish = "", UpdateHelpPage = "";
    /// <summary>The addresses of web pages: answers to questions about premium coins, and how to make a language pack.</summary>
    public static string QuestionsPage = "", QuestionsPageEnglish = "", LanguageHelpPage = "";
    /// <summary>Where the translators' tables lie.</summary>
    public static string SheetHost = "";
    /// <summary>The program of the maker's club on phones, and the pages about it.</summary>
    public static string ClubPackage = "", ClubPage = "", ClubPageEnglish = "";
    /// <summary>The key that scrambles queries, what is put behind posted data, the key of developers' texts, and new names of old hosts.</summary>
    public static string QueryKey = "", PostMark = "", DebugTextKey = "", HttpsAliases = "";
    /// <summary>Outside services. AnalyticsIds holds two ids with a comma between them: one to report installations, one to report viewed pages.</summary>
    public static string OfferWallKey = "", AnalyticsHost = "", AnalyticsIds = "";
    /// <summary>Hexadecimal; replaces the built-in key of records and data files.</summary>
    public static string RecordKey = "";
    /// <summary>Hexadecimal; for data that other programs hand over.</summary>
    public static string ExchangeKeyText = "53C9C9D8DF6B64546C7E8BDEAF993DC84232BF425506B726267F44CE455CE56D3722537FA021843C7B1BF1C2";

    /// <summary>Reads lines of the form "Name = value"; what it doesn't know it ignores, what begins with ';' or '#' is a comment.</summary>
    public static void Load(string folder)
    {
        string file = Path.Combine(folder, FILE);
        foreach (string line in ReadLines(file))
        {
            int at = line.IndexOf('=');
            if (at < 0 || line.TrimStart() is [';' or '#', ..]) continue;
            var field = typeof(Deployment).GetField(line[..at].Trim(), BindingFlags.Public | BindingFlags.Static);
            if (field is { IsLiteral: false }) field.SetValue(null, line[(at + 1)..].Trim());
        }
    }

    private static string[] ReadLines(string file)
    {
        try
        {
            return File.Exists(file) ? File.ReadAllLines(file, Encoding.UTF8) : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.DebugLog($"{FILE} can't be read, so the game plays offline. {e.Message}");
            return [];
        }
    }

    // Offered, but not used by this game.

    public static byte[] ExchangeKey => Convert.FromHexString(ExchangeKeyText);
}
