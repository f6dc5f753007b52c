using System.Globalization;

namespace main;

// High scores, and the questions about them to the game's server.
public sealed partial class AppData
{
    public long GetHighScore() => sysSave.lngs![SYSSAVEL_HIGHSCORE];
    public void SetHighScore(long score) => sysSave.lngs![SYSSAVEL_HIGHSCORE] = score;

    /// <summary>The best score of this player that the server has.</summary>
    public long GetNetHighScore() => sysSave.lngs![SYSSAVEL_NET_HIGHSCORE];
    public void SetNetHighScore(long score) => sysSave.lngs![SYSSAVEL_NET_HIGHSCORE] = score;

    /// <summary>A part of a web address. It's left out when the parameter is missing, but not when that's an empty text.</summary>
    public static string MakeQuery(string query, string? param) => param == null ? "" : query + param;

    private static string Version => "&ver=" + APPLI_VERSION.ToString(CultureInfo.InvariantCulture);

    public static string CgiRegistScoreURL(string? m, string? s, string? r) =>
        Config.URL_REGIST_SCORE + Version + MakeQuery("&m=", m) + MakeQuery("&s=", s) + MakeQuery("&r=", r);

    public static string CgiRankingURL(string? m, string? r, string? p) =>
        Config.URL_RANKING + Version + MakeQuery("&m=", m) + MakeQuery("&r=", r) + MakeQuery("&p=", p);

    public static string CgiRegistURL(string? cm, string? r) => Config.URL_REGIST + Version + MakeQuery("&cm=", cm) + MakeQuery("&r=", r);
}
