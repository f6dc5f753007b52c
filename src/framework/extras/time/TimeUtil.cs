using System.Diagnostics;
using java.lang;

namespace lumet.tarn.util;

/// <summary>The present time as the framework counts it, and durations as texts.</summary>
public static partial class TimeUtil
{
    private const int Day = 86400, HOUR = 3600, MINUTE = 60;

    private static long stopwatch_;
    private static readonly string[] units_ = ["<0>日", "<0>時間", "<0>分", "<0>秒"];

    /// <summary>Milliseconds that are added to the time of <see cref="GetTimeMillis"/>. At present nothing sets them, so it's 0.</summary>
    public static long TimeOffset { get; set; }

    public static long GetTimeMillis() => ClockTime.GetTime() + TimeOffset;

    /// <summary>Milliseconds since the first call.</summary>
    public static float GetTimeMillisF()
    {
        if (stopwatch_ == 0) stopwatch_ = Stopwatch.GetTimestamp();
        return (float)Stopwatch.GetElapsedTime(stopwatch_).TotalMilliseconds;
    }

    public static TimeElements GetTimeElements(long time) => new(Math.Max(time, 0));

    private static string Fill(string text, long number) => Fill(text, JString.ValueOf(number));
    private static string Fill(string text, string number) => Language.LT(text).Replace("<0>", number);

    private static string Two(int number) => number.ToString("00");

    public static string GetTimeText(long time) => GetTimeText(time, digital: false);

    /// <summary>The time in words, in its two largest units. With digital it's written like 01:30:00.</summary>
    public static string GetTimeText(long time, bool digital)
    {
        var t = GetTimeElements(time);
        if (digital) return (t.Days > 0 ? t.Days + "d " : "") + $"{Two(t.Hour)}:{Two(t.Minute)}:{Two(t.Second)}";
        if (t.Days > 0) return Fill(units_[0], t.Days) + (t.Hour > 0 ? Fill("と<0>時間", t.Hour) : "");
        if (t.Hour > 0) return Fill(units_[1], t.Hour) + (t.Minute > 0 ? Fill("と<0>分", t.Minute) : "");
        if (t.Minute > 0) return Fill(units_[2], t.Minute) + (t.Second > 0 ? Fill("と<0>秒", t.Second) : "");
        return Fill(units_[3], t.Second);
    }

    /// <summary>The time written like 1:30:00. Hours and minutes show only where there are any, or where they're asked for.</summary>
    public static string GetTimeDigital(long time, bool hour, bool minute)
    {
        var t = GetTimeElements(time);
        if (t.Days > 0) return $"{t.Days}d {Two(t.Hour)}:{Two(t.Minute)}:{Two(t.Second)}";
        if (t.Hour > 0 || hour) return $"{t.Hour}:{Two(t.Minute)}:{Two(t.Second)}";
        return (t.Minute > 0 || minute ? t.Minute + ":" : "") + Two(t.Second);
    }

    /// <summary>
    /// The time in words, in at most unitMax units, the last one rounded up. With fig, the units after the first show zeros too, and are two digits wide: fill
    /// stands in front of a single digit.
    /// </summary>
    public static string GetTimeTextUnit(long time, bool useDay, int unitMax, bool fig, char fill)
    {
        int[] sizes = [useDay ? Day : 0, HOUR, MINUTE, 1];
        long[] counts = new long[sizes.Length];
        long[] rests = new long[sizes.Length];
        long left = Math.Max(time, 0) / 1000;
        for (int i = 0; i < sizes.Length; i++)
        {
            if (sizes[i] == 0) continue;
            counts[i] = left / sizes[i];
            rests[i] = left;
            left %= sizes[i];
        }
        while (RoundUp(sizes, counts, rests, unitMax))
        {
        }
        return Write(counts, unitMax, fig, fill);
    }

    /// <summary>
    /// Rounds up the last unit that is shown. True when that has changed the numbers: the caller then rounds again, as another unit can now be the last one
    /// shown.
    /// </summary>
    private static bool RoundUp(int[] sizes, long[] counts, long[] rests, int unitMax)
    {
        for (int i = 0, shown = 0; i < sizes.Length; i++)
        {
            if (shown == 0 && counts[i] == 0) continue;
            if (++shown < unitMax) continue;
            if (rests[i] <= counts[i] * sizes[i]) return false;
            counts[i]++;
            if (i > 0 && sizes[i - 1] > 0 && counts[i] * sizes[i] >= sizes[i - 1])
            {
                counts[i - 1]++;
                counts[i] = rests[i] = 0;
            }
            return true;
        }
        return false;
    }

    private static string Write(long[] counts, int unitMax, bool fig, char fill)
    {
        string text = "";
        for (int i = 0, written = 0; i < counts.Length && written < unitMax; i++)
        {
            if (!(fig && written > 0) && !(written == 0 && i == counts.Length - 1) && counts[i] == 0) continue;
            if (text.Length > 0 && !Language.Japanese()) text += " ";
            text += Fill(units_[i], fig && written > 0 ? StringUtil.FormatString(counts[i], 2, fill) : JString.ValueOf(counts[i]));
            written++;
        }
        return text;
    }
}
