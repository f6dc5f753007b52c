using System.Globalization;

namespace ext.util;

// Times, durations and what it costs to shorten them. "Time" counts seconds of the game's clock.
public static partial class Lib
{
    private const int SecondsPerHour = 3600;

    public static int ConvertHourToTime(int hour) => hour * SecondsPerHour;
    public static int ConvertHourToMillis(int hour) => hour * SecondsPerHour * 1000;
    public static int SecToFrame(int seconds) => seconds * Define.UPDATES_PER_SECOND;

    /// <summary>hh:mm:ss</summary>
    public static string TimeToString(long timeSeconds) => $"{timeSeconds / 3600:00}:{timeSeconds / 60 % 60:00}:{timeSeconds % 60:00}";

    /// <summary>In words, without the parts that are zero.</summary>
    public static string SecondsToString(long timeSeconds)
    {
        if (timeSeconds == 0) return Language.LT("<0>秒", "0");
        string[] parts = [Part("<0>日", timeSeconds / 86400), Part("<0>時間", timeSeconds / 3600 % 24), Part("<0>分", timeSeconds / 60 % 60),
            Part("<0>秒", timeSeconds % 60)];
        return string.Join(Language.IsWakachiStyle() ? " " : "", parts.Where(part => part != ""));

        static string Part(string unit, long value) => value < 1 ? "" : Language.LT(unit, value.ToString());
    }

    public static string MilliSecondsToString(long timeMs) => SecondsToString(timeMs / 1000);

    /// <summary>In the player's time zone.</summary>
    public static string FormatDateString(long timeMs, string format) =>
        DateTimeOffset.FromUnixTimeSeconds(timeMs / 1000).ToLocalTime().ToString(format, CultureInfo.InvariantCulture);

    public static int Digit(int value) => value < 1 ? 1 : value.ToString().Length;

    /// <summary>
    /// The glints that finish a wait at once, after the discounts of the realm. A rate of [a, b] means b glints for every a
    /// minutes, and at least b.
    /// </summary>
    public static int CalcTimeShorteningCost(long remainingTimeSeconds, int[] costRate) =>
        apdat_.DiscountCoinCost(Math.Max((int)(remainingTimeSeconds / 60) / costRate[0] * costRate[1], costRate[1]));

    public static void Log(string str)
    {
        if (Config.DEBUG) lumet.tarn.util.Log.Info(str);
    }

    /// <summary>There are no adverts on this platform.</summary>
    public static void ShowInterstitialAd()
    {
    }
}
