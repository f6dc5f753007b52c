using System.Globalization;
using java.lang;
using java.util;
using lumet.tarn.io;

namespace analytics;

/// <summary>
/// Tells a counting service once through which link the game was installed. What couldn't be sent is kept for the next start.
/// Without the service's address nothing is ever sent.
/// </summary>
public static class AnalyticsSender
{
    public static readonly string[] HIT_TYPES = ["pageview", "screenview", "event", "transaction", "item", "social", "exception", "timing"];

    private const string Referrer = "_InstallReferrer", NoReferrer = "no_referrer";

    public static string MakeQuery(string query, string? param) => param == null ? "" : query + "=" + param;
    public static string MakeQuery(string query, int param) => MakeQuery(query, param.ToString(CultureInfo.InvariantCulture));

    public static string Encode(string url) => Uri.EscapeDataString(url);
    public static string MakeClientId() => Guid.NewGuid().ToString();

    /// <summary>The last part of the package's name.</summary>
    public static string GetApplicationName() => PackageName.Split('.')[^1];

    private static string PackageName => IApplication.GetCurrentApp()!.GetPackageName();

    /// <summary>False when it wasn't sent. Each message has a new client id, so that no player can be followed.</summary>
    public static bool SendData(int hitType, string id, string[] param)
    {
        if (Deployment.AnalyticsHost == "") return false;
        string url = $"http://{Deployment.AnalyticsHost}/collect?" + MakeQuery("&v", 1) + MakeQuery("&tid", id) + MakeQuery("&cid", MakeClientId())
            + MakeQuery("&t", HIT_TYPES[hitType]) + MakeQuery("&dl", Encode(Config.URL_SITE ?? "")) + MakeQuery("&an", GetApplicationName())
            + string.Concat(param) + MakeQuery("&z", new JRandom((int)ClockTime.GetTime()).NextInt());
        try
        {
            Http.Connect(url, null, check: false);
            return true;
        }
        catch (Exception e) when (e is not ThreadStopException)
        {
            Log.Info("AnalyticsSender.SendData: データの送信に失敗しました。", e);
            return false;
        }
    }

    public static bool SendReferrer(string? referrer)
    {
        if (referrer == null) Log.Info("AnalyticsSender.SendReferrer: referrer is null.");
        return SendData(0, AnalyticsTracker.ReferrerId, [MakeQuery("&dp", Encode("/" + PackageName + "/referrer/" + referrer))]);
    }

    // The link through which the game was installed, kept until it can be sent

    public static void SaveInstallReferrer(string referrer) => Run("AnalyticsSender.SaveInstallReferrer: リファラの保存に失敗しました。", () =>
    {
        PlayerPrefs.SetString(Referrer, referrer);
        PlayerPrefs.Save();
    });

    public static string? LoadInstallReferrer()
    {
        string? referrer = null;
        Run("AnalyticsSender.LoadInstallReferrer: リファラの読み込みに失敗しました。", () => referrer = PlayerPrefs.HasKey(Referrer) ? PlayerPrefs.GetString(Referrer) : null);
        return referrer;
    }

    public static void DeleteInstallReferrer() => Run("", () =>
    {
        PlayerPrefs.DeleteKey(Referrer);
        PlayerPrefs.Save();
    });

    private static void Run(string failure, Action action) => IApplication.GetCurrentApp()!.RunOnUiThread(
        (Action)(() =>
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Info(failure, e);
            }
        }),
        wait: true);

    /// <summary>
    /// Called once at each start: sends the link through which the game was installed, if that has failed before. True when there's none left to send.
    /// </summary>
    public static bool RetrySendInstallReferrer()
    {
        if (LoadInstallReferrer() is not { Length: > 0 } referrer) return true;
        if (!SendReferrer(referrer)) return false;
        DeleteInstallReferrer();
        return true;
    }

    // Offered, but not used by this game.

    public static void OnReceiveReferrer(string? referrer)
    {
        if (string.IsNullOrEmpty(referrer)) referrer = NoReferrer;
        new JThread(() =>
        {
            if (!SendReferrer(referrer)) SaveInstallReferrer(referrer);
        }).Start();
    }

    public static void RetrySendInstallReferrerAsync(Action<bool> callback) => new JThread(() => callback(RetrySendInstallReferrer())).Start();
}
