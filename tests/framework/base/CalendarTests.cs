/*
 * Checks the Java-like calendar, date, time zone and locale classes. At builds a UTC calendar from
 * an ordinary date, and the tests then read, set or format its fields. The host and the default
 * locale are static, so the constructor sets them up before each test and Dispose clears them
 * after it, which keeps one test's locale from reaching the next.
 */
using java.native;
using java.util;
using lumet.host;

namespace tests.@base;

public class CalendarTests : IDisposable
{
    private static readonly JTimeZone UTC = new("UTC");

    public CalendarTests()
    {
        Platform.Host = new NullHost();
        JLocale.Reset();
    }

    public void Dispose()
    {
        Platform.Clear();
        JLocale.Reset();
    }

    private static JCalendar At(int year, int month, int day, int hour = 0, int minute = 0)
    {
        var calendar = new JCalendar(UTC);
        // The month here counts from 1, while the calendar's own MONTH counts from 0.
        calendar.SetTimeInMillis(new DateTimeOffset(year, month, day, hour, minute, 0, TimeSpan.Zero).ToUnixTimeMilliseconds());
        return calendar;
    }

    [Fact]
    public void Reads_fields_as_phones_do()
    {
        JCalendar calendar = At(2024, 1, 7, 12, 30); // a Sunday
        Assert.Equal(JCalendar.JANUARY, calendar.Get(JCalendar.MONTH));
        Assert.Equal(JCalendar.SUNDAY, calendar.Get(JCalendar.DAY_OF_WEEK));
        // HOUR is the hour of a half day, from 0 to 11, so half past noon reads as 0 with PM.
        Assert.Equal(0, calendar.Get(JCalendar.HOUR));
        Assert.Equal(JCalendar.PM, calendar.Get(JCalendar.AM_PM));
        Assert.Equal(7, calendar.Get(JCalendar.DAY_OF_YEAR));
        Assert.Throws<NotSupportedException>(() => calendar.Get(3));
        Assert.Throws<NotSupportedException>(() => calendar.Set(8, 1));
    }

    /// <summary>
    /// A new month or year cuts the day to the month's length, so 31 January becomes 29 February in
    /// 2024 and 28 in 2023. Values out of range carry over instead: day 32 of January is 1
    /// February, and hour -1 falls on the day before.
    /// </summary>
    [Theory]
    [InlineData("2024-01-31", JCalendar.MONTH, JCalendar.FEBRUARY, "2024-2-29")]
    [InlineData("2023-01-31", JCalendar.MONTH, JCalendar.FEBRUARY, "2023-2-28")]
    [InlineData("2024-02-29", JCalendar.YEAR, 2023, "2023-2-28")]
    [InlineData("2024-01-05", JCalendar.DATE, 32, "2024-2-1")]
    [InlineData("2024-03-10", JCalendar.DAY_OF_YEAR, 1, "2024-1-1")]
    [InlineData("2024-03-10", JCalendar.HOUR_OF_DAY, -1, "2024-3-9")]
    public void Setting_a_field_carries_into_the_others(string from, int field, int value, string expected)
    {
        var start = DateTime.Parse(from);
        JCalendar calendar = At(start.Year, start.Month, start.Day);
        calendar.Set(field, value);
        Assert.Equal(expected, calendar.GetString("[YYYY]-[M]-[D]"));
    }

    [Fact]
    public void Sets_year_then_month_then_day()
    {
        JCalendar calendar = At(2024, 1, 31);
        // Month 1 is February. The calendar starts on a 31st, which February lacks, and this must
        // not push the result into March.
        calendar.Set(2023, 1, 15);
        Assert.Equal("2023/02/15", calendar.GetString("[YYYY]/[MM]/[DD]"));
    }

    [Fact]
    public void Formats_tokens_and_leaves_the_rest()
    {
        JCalendar calendar = At(2024, 3, 5, 12, 8);
        // Doubled letters pad to two digits and single ones don't. The hour at noon is 12 for HH
        // but 00 for hh, and a token that isn't known, such as [x], stays as it stands.
        Assert.Equal("24/03/05 12:08 00 PM Tue. 火 UTC [x]", calendar.GetString("[YY]/[MM]/[DD] [HH]:[mm] [hh] [ap] [w] [wj] [tz] [x]"));
        Assert.Equal("3/5 12:8 000 " + calendar.GetTimeInMillis(), calendar.GetString("[M]/[D] [H]:[m] [ms] [date]"));
    }

    [Fact]
    public void Shares_only_the_date_that_it_was_given()
    {
        var date = new JDate(0);
        var calendar = new JCalendar(UTC);
        // The calendar keeps the very JDate it gets here, so later changes to the calendar, Clear
        // included, show in the caller's object. GetTime hands out a copy, so changing that one
        // has no effect.
        calendar.SetTime(date);
        calendar.SetTimeInMillis(5000);
        Assert.Equal(5000, date.GetTime());
        calendar.GetTime().SetTime(7);
        Assert.Equal(5000, date.GetTime());
        calendar.Clear();
        Assert.Equal(0, date.GetTime());
    }

    [Fact]
    public void A_date_beyond_the_calendar_leaves_it_as_it_was()
    {
        JCalendar calendar = At(2024, 3, 5);
        long time = calendar.GetTimeInMillis();
        // Year 11024 lies beyond what .NET dates can hold. The failed Add must leave the old time
        // in place, not a half-made one.
        Assert.ThrowsAny<ArgumentException>(() => calendar.Add(JCalendar.YEAR, 9000));
        Assert.Equal(time, calendar.GetTimeInMillis());
    }

    /// <summary>
    /// Offsets are in milliseconds without daylight saving: 5.5 hours are 19800000, and 3 hours 7
    /// minutes are 11220000. Old Java names are known too, and an unknown zone counts as UTC.
    /// </summary>
    [Theory]
    [InlineData("Asia/Kolkata", 19800000)]
    [InlineData("Asia/Tokyo", 32400000)]
    [InlineData("JST", 32400000)]
    [InlineData("Asia/Riyadh87", 11220000)]
    [InlineData("SystemV/PST8PDT", -28800000)]
    [InlineData("Nowhere/Town", 0)]
    public void Knows_the_offsets_of_zones(string zone, int offset)
    {
        Assert.Equal(offset, JavaPlugin.GetUtcOffset(zone));
        Assert.Equal(offset, new JTimeZone(zone).GetTimeZoneInfo().BaseUtcOffset.TotalMilliseconds);
    }

    [Fact]
    public void The_default_zone_agrees_with_the_systems_clock()
    {
        // The default zone's offset is the one in force now, daylight saving included, unlike the
        // base offsets of named zones.
        Assert.Equal(TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalMilliseconds, JTimeZone.GetDefault().UtcOffset);
        Assert.Null(JTimeZone.GetTimeZone(null));
        Assert.Null(JTimeZone.GetTimeZone(""));
    }

    [Theory]
    [InlineData("pt-BR", "pt", "BR")]
    [InlineData("zh-Hant-TW", "zh", "TW")]
    [InlineData("eo", "eo", "")]
    public void Takes_the_locale_of_the_computer(string name, string language, string country)
    {
        ((NullHost)Platform.Host).Locale = name;
        // The host's name is cut down to language and country, so the script in zh-Hant-TW is
        // dropped and eo has an empty country.
        var locale = JLocale.GetDefault();
        Assert.Equal((language, country), (locale.GetLanguage(), locale.GetCountry()));
        Assert.True(locale == new JLocale(language, country));
        // Codes are compared with regard to case: jp in small letters isn't JAPAN.
        Assert.True(JLocale.JAPAN != new JLocale("ja", "jp"));
        Assert.Equal(country == "" ? language : language + "-" + country, locale.ToString());
    }
}
