namespace main;

// The real time, unlike that of the game's clock, and the days that are counted by it.
public sealed partial class AppData
{
    /// <summary>When day 0 began, at midnight in Japan, in seconds since 1970.</summary>
    private const long baseTime = 1522508400;
    private const long daySec = 86400;

    // A developer can move the clock.
    public int debugRealTimeChangeYears;
    public int debugRealTimeChangeDays;
    public int debugRealTimeChangeHours;
    public int debugRealTimeChangeMinutes;

    /// <summary>Milliseconds since 1970; -1 while the clock isn't set.</summary>
    public static long GetTimeMillis()
    {
        long time = ClockTime.GetTime();
        return Config.DEBUG && time != -1 && apdat_ != null ? time + apdat_.GetClockShift() * 1000 : time;
    }

    private long GetClockShift() =>
        debugRealTimeChangeDays * daySec + debugRealTimeChangeYears * 365 * daySec
        + debugRealTimeChangeHours * 3600L + debugRealTimeChangeMinutes * 60L;

    public static long GetTimeSeconds() => GetTimeMillis() is var time and not -1 ? time / 1000 : -1;

    public static int GetDayNumber() => GetTimeSeconds() is var now and not -1 ? (int)((now - baseTime) / daySec) : -1;

    /// <summary>When a day begins, in seconds.</summary>
    public static long GetDateForDayNumber(int daynum) => daynum == -1 ? -1 : baseTime + daynum * daySec;
}
