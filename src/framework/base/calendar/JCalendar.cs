/*
 * Keeps an instant in UTC and a zone, and works out local fields on demand. Reading adds the
 * zone's offset to the instant. Writing finds how far the field is from the wanted value, moves
 * the local time by that much and turns it back into UTC. The longer Set overloads and Add all go
 * through this one-field Set.
 */
using System.Runtime.CompilerServices;

namespace java.util;

/// <summary>An instant read and changed field by field in a time zone. Values beyond a field's range carry into the next larger one.</summary>
public partial class JCalendar
{
    public const int YEAR = 1, MONTH = 2, DATE = 5, DAY_OF_MONTH = 5, DAY_OF_YEAR = 6, DAY_OF_WEEK = 7, AM_PM = 9, HOUR = 10;
    public const int HOUR_OF_DAY = 11, MINUTE = 12, SECOND = 13, MILLISECOND = 14;

    public const int SUNDAY = 1, MONDAY = 2, TUESDAY = 3, WEDNESDAY = 4, THURSDAY = 5, FRIDAY = 6, SATURDAY = 7;

    /// <summary>
    /// Months count from 0, days of the month from 1.
    /// </summary>
    public const int JANUARY = 0, FEBRUARY = 1, MARCH = 2, APRIL = 3, MAY = 4, JUNE = 5, JULY = 6, AUGUST = 7, SEPTEMBER = 8;
    public const int OCTOBER = 9, NOVEMBER = 10, DECEMBER = 11;

    public const int AM = 0, PM = 1;

    private const int HalfDay = 12;

    private JDate date_ = new();
    private JTimeZone timezone_;

    public JCalendar() : this(JTimeZone.GetDefault())
    {
    }

    public JCalendar(JTimeZone zone) => timezone_ = zone;

    public static JCalendar GetInstance() => new();
    public static JCalendar GetInstance(JTimeZone zone) => new(zone);

    private TimeSpan Offset => TimeSpan.FromMilliseconds(timezone_.UtcOffset, 0);
    private DateTime Local => date_.GetDateTime() + Offset;

    public int Get(int field) => Get(field, Local);

    /// <summary>
    /// At 15:00 AM_PM is 15 / 12 = 1 and HOUR is 15 % 12 = 3. DayOfWeek starts with Sunday as 0,
    /// hence the 1 added.
    /// </summary>
    private static int Get(int field, DateTime local) => field switch
    {
        YEAR => local.Year,
        MONTH => local.Month - 1,
        DATE => local.Day,
        DAY_OF_YEAR => local.DayOfYear,
        DAY_OF_WEEK => (int)local.DayOfWeek + 1,
        AM_PM => local.Hour / HalfDay,
        HOUR => local.Hour % HalfDay,
        HOUR_OF_DAY => local.Hour,
        MINUTE => local.Minute,
        SECOND => local.Second,
        MILLISECOND => local.Millisecond,
        _ => throw new NotSupportedException(),
    };

    /// <summary>If a new month is too short for the day, the month's last day is taken: 31 March becomes 30 April.</summary>
    public void Set(int field, int value)
    {
        DateTime local = Local;
        // Setting MINUTE to 75 at 10:20 gives 75 - 20 = 55, which leads to 11:15. An unknown field
        // throws here, so only MILLISECOND reaches the last case below.
        int d = value - Get(field, local);
        DateTime moved = field switch
        {
            YEAR => local.AddYears(d),
            MONTH => local.AddMonths(d),
            DATE or DAY_OF_YEAR or DAY_OF_WEEK => local.AddDays(d),
            AM_PM => local.AddHours((double)d * HalfDay),
            HOUR or HOUR_OF_DAY => local.AddHours(d),
            MINUTE => local.AddMinutes(d),
            SECOND => local.AddSeconds(d),
            _ => local.AddMilliseconds(d),
        };
        // Changes the JDate in place, even one handed in through SetTime, and drops fractions of a
        // millisecond.
        date_.SetTime((moved - Offset - JDate.UNIX_TIME).Ticks / TimeSpan.TicksPerMillisecond);
    }

    /// <summary>
    /// One month back from January sets MONTH to -1, which is December of the year before.
    /// </summary>
    public void Add(int field, int value) => Set(field, Get(field) + value);

    public void Set(int year, int month, int date)
    {
        // The day must come last. From 10 February 2023, setting day 31 before the month would
        // already carry into 3 March. The time of day stays.
        Set(YEAR, year);
        Set(MONTH, month);
        Set(DATE, date);
    }

    public void Set(int year, int month, int date, int hourOfDay, int minute)
    {
        // Seconds and milliseconds keep their old values.
        Set(year, month, date);
        Set(HOUR_OF_DAY, hourOfDay);
        Set(MINUTE, minute);
    }

    public void Set(int year, int month, int date, int hourOfDay, int minute, int second)
    {
        Set(year, month, date, hourOfDay, minute);
        Set(SECOND, second);
    }

    /// <summary>Goes to the start of 1970 in this calendar's zone.</summary>
    public void Clear() => date_.SetTime(-timezone_.UtcOffset);

    public JDate GetTime() => date_.Clone();
    /// <summary>Takes this very date, not a copy: later changes of the calendar change it, too.</summary>
    public void SetTime(JDate date) => date_ = date;
    public long GetTimeInMillis() => date_.GetTime();
    public void SetTimeInMillis(long millis) => date_.SetTime(millis);

    /// <summary>
    /// The zone doesn't count: two calendars with different local times can be equal.
    /// </summary>
    public override bool Equals(object? obj) => obj is JCalendar other && GetTimeInMillis() == other.GetTimeInMillis();
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
