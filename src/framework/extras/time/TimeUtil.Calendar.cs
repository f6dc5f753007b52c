using java.util;

namespace lumet.tarn.util;

// Dates in a time zone.
public static partial class TimeUtil
{
    private static JTimeZone? timezone_;

    /// <summary>For all dates; the device's unless somebody sets another one.</summary>
    public static JTimeZone TimeZone
    {
        get => timezone_ ??= JTimeZone.GetDefault();
        set => timezone_ = value;
    }

    public static Calendar GetCalendar() => GetCalendar(GetTimeMillis());

    public static Calendar GetCalendar(long time)
    {
        var calendar = JCalendar.GetInstance(TimeZone);
        calendar.SetTimeInMillis(Math.Max(time, 0));
        return new Calendar(calendar);
    }

    /// <summary>Milliseconds since 1970, UTC. The first month is 1.</summary>
    public static long GetCalendarTime(int year, int month, int day, int hour, int minute, int second, int ms) =>
        MakeCalendar(TimeZone, year, month, day, hour, minute, second, ms).GetTimeInMillis();

    /// <summary>Values beyond their range carry into the next larger part: 70 minutes are an hour and 10 minutes.</summary>
    internal static JCalendar MakeCalendar(JTimeZone zone, int year, int month, int day, int hour, int minute, int second, int ms)
    {
        var calendar = JCalendar.GetInstance(zone);
        calendar.SetTimeInMillis(GetTimeMillis());
        calendar.Set(year, month - 1, day, hour, minute, second);
        calendar.Set(JCalendar.MILLISECOND, ms);
        return calendar;
    }
}
