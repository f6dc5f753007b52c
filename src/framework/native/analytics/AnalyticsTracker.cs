using System.Globalization;
using System.Threading;
using java.lang;
using lumet.tarn.io;
using lumet.tarn.system;

namespace lumet.tarn.analytics;

/// <summary>
/// Requests to a counting service that earlier versions have left behind, sent one after another until none is left. The game itself
/// counts nothing any more.
/// </summary>
public static class AnalyticsTracker
{
    public enum HitType
    {
        PageView, ScreenView, Event, Transaction, Item, Social, Exception, Timing,
    }

    /// <summary>A request that hasn't been sent yet.</summary>
    public sealed class AnalyticsData(string url)
    {
        public string Url = url;
        /// <summary>How many times sending the request has failed.</summary>
        public int Retry;
        public long Date = ClockTime.GetTime();
    }

    public const string ANALYTICS_KEY = "_AnalyticsTracker";

    public static readonly string[] HIT_TYPES = ["pageview", "screenview", "event", "transaction", "item", "social", "exception", "timing"];

    private const string Format = "1";

    private static readonly Lock lock_ = new();
    private static List<AnalyticsData> analyticsBuffer_ = [];
    private static JThread? thread_;
    private static bool isSetup_;

    internal static bool IsSending
    {
        get { lock (lock_) return thread_ is not null; }
    }

    /// <summary>Forgets everything, as if nothing had been set up.</summary>
    internal static void Clear()
    {
        lock (lock_) (isSetup_, analyticsBuffer_) = (false, []);
    }

    /// <summary>Called once, when the application wakes.</summary>
    public static void Setup()
    {
        if (isSetup_) return;
        isSetup_ = true;
        if (Load()) DispatchPageView();
    }

    /// <summary>Reads the stored requests. One that can't be read is left out, with all that follow it.</summary>
    private static bool Load()
    {
        var hits = new List<AnalyticsData>();
        string stored = PlayerPrefs.GetString(ANALYTICS_KEY);
        bool isWhole = true;
        foreach (string line in stored.Length > Format.Length ? stored[Format.Length..].Split('\n') : [])
        {
            string[] parts = line.Split('\t');
            isWhole = parts.Length > 2 && int.TryParse(parts[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out _)
                && long.TryParse(parts[2], NumberStyles.Integer, CultureInfo.InvariantCulture, out _);
            if (!isWhole) break;
            hits.Add(new AnalyticsData(parts[0])
            {
                Retry = int.Parse(parts[1], CultureInfo.InvariantCulture),
                Date = long.Parse(parts[2], CultureInfo.InvariantCulture)
            });
        }
        lock (lock_) analyticsBuffer_ = hits;
        if (stored.Length == 0) Save();
        return isWhole;
    }

    /// <summary>Begins to send, unless it's under way or the game plays offline.</summary>
    public static void DispatchPageView()
    {
        lock (lock_)
        {
            if (!isSetup_ || analyticsBuffer_.Count == 0 || thread_ is not null || IsOffline) return;
            thread_ = new JThread(Run);
        }
        thread_.Start();
    }

    private static bool IsOffline => !Config.INTERNET || LumetBase.OfflineMode || Deployment.GameHost == "";

    private static void Run()
    {
        try
        {
            while (First() is { } hit)
            {
                try
                {
                    new HttpObject(false).Connect(hit.Url, null, check: false);
                }
                catch (Exception e) when (e is not ThreadStopException)
                {
                    hit.Retry++;
                    Save();
                    Log.Info("A page view couldn't be sent.", e);
                    return;
                }
                lock (lock_) analyticsBuffer_.Remove(hit);
                Save();
            }
        }
        finally
        {
            lock (lock_) thread_ = null;
        }
    }

    private static AnalyticsData? First()
    {
        lock (lock_) return analyticsBuffer_.FirstOrDefault();
    }

    public static void Save()
    {
        if (!isSetup_) return;
        string text;
        lock (lock_) text = Format
            + string.Join('\n', analyticsBuffer_.Select(hit => string.Create(CultureInfo.InvariantCulture, $"{hit.Url}\t{hit.Retry}\t{hit.Date}")));
        try
        {
            PlayerPrefs.SetString(ANALYTICS_KEY, text);
            PlayerPrefs.Save();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info("The page views couldn't be stored.", e);
        }
    }

    // Offered, but not used by this game.

    public static void TrackPageView(bool packageName, string id, params string[] p) { }

    public static string Encode(string text) => Uri.EscapeDataString(text);

    public static string MakeClientId() => Guid.NewGuid().ToString();

    /// <summary>The last part of the package's name.</summary>
    public static string GetApplicationName() => IApplication.GetCurrentApp()!.GetPackageName().Split('.')[^1];
}
