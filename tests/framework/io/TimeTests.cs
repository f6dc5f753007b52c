/*
 * Checks how TimeUtil turns durations into text, how Calendar and TimeElements carry between their
 * parts, and how ClockTime runs on from a given time. The host, the time zone and the clock are
 * static, so the constructor sets the first two and Dispose clears the zone and the clock.
 */
using java.util;
using lumet.host;
using lumet.tarn.util;

namespace tests.io;

public sealed class TimeTests : IDisposable
{
    /// <summary>
    /// Times are in milliseconds.
    /// </summary>
    private const long Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;

    public TimeTests()
    {
        Platform.Host = new NullHost();
        // A fixed zone keeps the expected dates the same on computers in other places.
        TimeUtil.TimeZone = new JTimeZone("UTC");
    }

    public void Dispose()
    {
        ClockTime.Destroy();
        TimeUtil.TimeZone = null!;
    }

    [Fact]
    public void Durations_read_as_clocks()
    {
        Assert.Equal("00:59:59", TimeUtil.GetTimeText(Hour - Second, digital: true));
        Assert.Equal("1d 01:01:01", TimeUtil.GetTimeText(Day + Hour + Minute + Second, digital: true));
        // The flags force a unit to be shown even when it is 0. Without them 65 seconds still show
        // a minute, but 5 seconds are just 05.
        Assert.Equal(["1:05", "05", "0:00:05", "0:05"],
            [TimeUtil.GetTimeDigital(65 * Second, hour: false, minute: false), TimeUtil.GetTimeDigital(5 * Second, hour: false, minute: false),
            TimeUtil.GetTimeDigital(5 * Second, hour: true, minute: false), TimeUtil.GetTimeDigital(5 * Second, hour: false, minute: true)]);
    }

    /// <summary>The last unit that's shown is rounded up.</summary>
    [Theory]
    [InlineData(59 * Minute + 30 * Second, 1, "1")]
    [InlineData(59 * Minute + 30 * Second, 2, "59 30")]
    [InlineData(2 * Hour, 1, "2")]
    [InlineData(2 * Hour + Second, 1, "3")]
    [InlineData(23 * Hour + 59 * Minute + Second, 1, "1")]
    [InlineData(-5, 2, "0")]
    public void Durations_are_rounded_up(long time, int units, string numbers)
    {
        // Rounding can carry into a larger unit: with one unit, 59 minutes 30 seconds become 60
        // minutes and so 1 hour, and 23:59:01 becomes 1 day. A time below zero counts as 0.
        string text = TimeUtil.GetTimeTextUnit(time, useDay: true, units, fig: false, ' ');
        // Only the numbers are compared, not the words for the units.
        Assert.Equal(numbers, string.Join(' ', System.Text.RegularExpressions.Regex.Matches(text, "[0-9]+")));
    }

    [Fact]
    public void Parts_of_dates_carry_into_the_next()
    {
        Calendar date = TimeUtil.GetCalendar(TimeUtil.GetCalendarTime(2024, 2, 29, 23, 30, 5, 250));
        // Months count from 1, and the weekday 4 is a Thursday, so Sunday is 0.
        Assert.Equal((2024, 2, 29, 23, 30, 5, 250, 4), (date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Second, date.Milisecond, date.DeyOfWeek));
        Assert.Equal(1709249405250, date.GetTime());

        // Setting Hour replaces the 1 hour: 2 days and 30 hours make 3 days and 6 hours.
        TimeElements duration = new(2 * Day + Hour) { Hour = 30 };
        Assert.Equal((3, 6), (duration.Days, duration.Hour));
    }

    [Fact]
    public void The_next_weekday_is_never_before_the_date()
    {
        var date = new Calendar(2024, 2, 28, 12, 0, 0, 0);
        // The 28th is already a Wednesday, day 3, so the date stays.
        date.DeyOfWeek = 3;
        Assert.Equal((28, 3), (date.Day, date.DeyOfWeek));
        // Tuesday is behind, so the date goes six days on, over the 29th of February into March.
        date.DeyOfWeek = 2;
        Assert.Equal((3, 5, 2), (date.Month, date.Day, date.DeyOfWeek));
    }

    [Fact]
    public void The_servers_time_goes_on_by_itself()
    {
        const long Told = 1_000_000_000_000;
        ClockTime.SetTime(Told, 10);
        long first = ClockTime.GetTime();
        System.Threading.Thread.Sleep(20);
        Assert.InRange(first, Told, Told + Minute);
        // The lower limit is a little under the 20 ms of sleep because clocks are coarse, and the
        // upper one allows for a slow computer.
        Assert.InRange(ClockTime.GetTime() - first, 15, Minute);
    }
}
