/*
 * Keeps a date as separate small fields and leaves the arithmetic to JCalendar. Each setter builds
 * a whole new value by way of TimeUtil.MakeCalendar and reads the normalized parts back, so one
 * assignment can change several parts and the day of the week. GetTime turns the parts into
 * milliseconds in TimeUtil.TimeZone.
 */
using java.util;

namespace lumet.tarn.util;

/// <summary>A date and a time of day. A part that is set beyond its range carries into the next larger one.</summary>
public struct Calendar
{
    /// <summary>
    /// Added in the setter of DeyOfWeek to keep the difference from going below 0: from Friday, 5,
    /// to Monday, 1, it's (1 - 5 + 7) % 7 = 3 days. The same day adds 0, so the date stays.
    /// </summary>
    private const int Week = 7;

    private short year_;
    private sbyte month_, day_, hour_, minute_, second_;
    private short milisecond_;
    private sbyte deyOfWeek_;

    public Calendar(int year, int month, int day, int hour, int minute, int second, int ms)
        : this(TimeUtil.MakeCalendar(JTimeZone.GetDefault(), year, month, day, hour, minute, second, ms))
    {
    }

    internal Calendar(JCalendar calendar)
    {
        year_ = (short)calendar.Get(JCalendar.YEAR);
        // JCalendar counts months from 0 and days of the week from 1, Sunday. Here they run from 1
        // and from 0.
        month_ = (sbyte)(calendar.Get(JCalendar.MONTH) + 1);
        day_ = (sbyte)calendar.Get(JCalendar.DAY_OF_MONTH);
        hour_ = (sbyte)calendar.Get(JCalendar.HOUR_OF_DAY);
        minute_ = (sbyte)calendar.Get(JCalendar.MINUTE);
        second_ = (sbyte)calendar.Get(JCalendar.SECOND);
        milisecond_ = (short)calendar.Get(JCalendar.MILLISECOND);
        deyOfWeek_ = (sbyte)(calendar.Get(JCalendar.DAY_OF_WEEK) - 1);
    }

    public int Year { readonly get => year_; set => this = new(value, month_, day_, hour_, minute_, second_, milisecond_); }
    /// <summary>1 to 12.</summary>
    public int Month { readonly get => month_; set => this = new(year_, value, day_, hour_, minute_, second_, milisecond_); }
    /// <summary>
    /// Day 32 in January becomes 1 February. The same carry applies to Month: 31 January set to
    /// month 2 ends up in early March.
    /// </summary>
    public int Day { readonly get => day_; set => this = new(year_, month_, value, hour_, minute_, second_, milisecond_); }
    public int Hour { readonly get => hour_; set => this = new(year_, month_, day_, value, minute_, second_, milisecond_); }
    public int Minute { readonly get => minute_; set => this = new(year_, month_, day_, hour_, value, second_, milisecond_); }
    public int Second { readonly get => second_; set => this = new(year_, month_, day_, hour_, minute_, value, milisecond_); }
    public int Milisecond { readonly get => milisecond_; set => this = new(year_, month_, day_, hour_, minute_, second_, value); }

    /// <summary>0 is Sunday. Setting it goes on to the next such day.</summary>
    public int DeyOfWeek { readonly get => deyOfWeek_; set => Day += (value - deyOfWeek_ + Week) % Week; }

    public readonly long GetTime() => TimeUtil.GetCalendarTime(year_, month_, day_, hour_, minute_, second_, milisecond_);
}
