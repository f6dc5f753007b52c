/*
 * Writes the calendar's local time into a format text. The time is read once, so that all the
 * fields belong to the same moment, and then one token after another is replaced in the same
 * string.
 */
namespace java.util;

// Dates as texts.
public partial class JCalendar
{
    private static readonly string[] Days = ["Sun.", "Mon.", "Tue.", "Wed.", "Thu.", "Fri.", "Sat."];
    private static readonly string[] DaysJapanese = ["日", "月", "火", "水", "木", "金", "土"];

    /// <summary>Replaces tokens such as [YYYY], [MM], [D], [HH], [mm], [w] and [tz]; a doubled letter pads with zeros.</summary>
    public string GetString(string format)
    {
        DateTime local = Local;
        int day = (int)local.DayOfWeek;
        string zone = timezone_.GetID();

        Replace("[YYYY]", Pad(local.Year, 4));
        Replace("[YY]", Pad(local.Year % 100, 2));
        ReplaceBoth("[MM]", "[M]", local.Month);
        ReplaceBoth("[DD]", "[D]", local.Day);
        ReplaceBoth("[HH]", "[H]", local.Hour);
        // Runs from 0 to 11: 15:00 gives 03, noon and midnight give 00.
        ReplaceBoth("[hh]", "[h]", local.Hour % HalfDay);
        Replace("[ap]", local.Hour < HalfDay ? "AM" : "PM");
        ReplaceBoth("[mm]", "[m]", local.Minute);
        ReplaceBoth("[ss]", "[s]", local.Second);
        Replace("[ms]", Pad(local.Millisecond, 3));
        Replace("[w]", Days[day]);
        Replace("[wj]", DaysJapanese[day]);
        Replace("[we]", Days[day]);
        Replace("[tz]", zone);
        Replace("[tzs]", zone);
        Replace("[tzd]", zone);
        // Milliseconds since 1970 UTC, so the zone has no influence here.
        Replace("[date]", Pad(GetTimeInMillis(), 1));
        return format;

        // Assigns to the parameter of GetString, so each replacement works on the result of the
        // one before.
        void Replace(string token, string text) => format = StringUtil.Replace(format, token, text);

        void ReplaceBoth(string padded, string plain, int value)
        {
            Replace(padded, Pad(value, 2));
            Replace(plain, Pad(value, 1));
        }

        static string Pad(long value, int width) => StringUtil.FormatString(value, width, '0');
    }
}
