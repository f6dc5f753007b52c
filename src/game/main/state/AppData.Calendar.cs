using java.util;

namespace main;

// The game's calendar: a day of 24 hours is a month, and the nights pass five times as fast.
public sealed partial class AppData
{
    public const int TIME_ZONE_EARLY_MORNING = 0;
    public const int TIME_ZONE_MORNING = 1;
    public const int TIME_ZONE_DAYTIME = 2;
    public const int TIME_ZONE_EVENING = 3;
    public const int TIME_ZONE_NIGHT = 4;
    public const int TIME_ZONE_MIDNIGHT = 5;

    public const int HOUR_EARLY_MORNING = 6;
    public const int HOUR_MORNING = 7;
    public const int HOUR_DAYTIME = 8;
    public const int HOUR_EVENING = 16;
    public const int HOUR_NIGHT = 19;
    public const int HOUR_MIDNIGHT = 21;

    public const int SEASON_SPRING = 0;
    public const int SEASON_SUMMER = 1;
    public const int SEASON_AUTUMN = 2;
    public const int SEASON_WINTER = 3;
    public const int SEASON_END = 4;

    public const int EVERYDAY = 0;
    public const int SUNDAY = 1;
    public const int MONDAY = 2;
    public const int TUESDAY = 3;
    public const int WEDNESDAY = 4;
    public const int THURSDAY = 5;
    public const int FRIDAY = 6;
    public const int SATURDAY = 7;

    public const int GAME_SPEED_NORMAL = 0;
    public const int GAME_SPEED_HIGH_SPEED = 1;

    /// <summary>Seconds of the game's clock in one update.</summary>
    public const int FRAME_TIME = 14;

    private static readonly string[] seasonKeys_ = ["春", "夏", "秋", "冬"];
    private static readonly string[] weekKeys_ = ["毎日", "日曜日", "月曜日", "火曜日", "水曜日", "木曜日", "金曜日", "土曜日"];

    // Translated when they are read: the text tables come later than this class.
    public static string[] WEEK_NAME => Array.ConvertAll(weekKeys_, Language.LT);

    public void AddYear(int year) => sysSave.ints![SYSSAVEI_YEAR] += year;

    /// <summary>0 to 11.</summary>
    public int GetMonth() => save.ints![SAVEI_MONTH];
    public int GetMinute() => save.ints![SAVEI_TIME] / 60 % 60;

    /// <summary>
    /// Whether the game's clock has reached the first hour, but not yet the second. The range may go across midnight. When both hours are the same, it's the
    /// whole day.
    /// </summary>
    public bool IsHourBetween(int from, int to) => from < to ? GetHour() >= from && GetHour() < to : GetHour() >= from || GetHour() < to;

    public int GetTimeZone() => GetHour() switch
    {
        < HOUR_EARLY_MORNING => TIME_ZONE_MIDNIGHT,
        < HOUR_MORNING => TIME_ZONE_EARLY_MORNING,
        < HOUR_DAYTIME => TIME_ZONE_MORNING,
        < HOUR_EVENING => TIME_ZONE_DAYTIME,
        < HOUR_NIGHT => TIME_ZONE_EVENING,
        < HOUR_MIDNIGHT => TIME_ZONE_NIGHT,
        _ => TIME_ZONE_MIDNIGHT,
    };

    /// <summary>How fast the game's clock goes now, in percent.</summary>
    public int GetAddTimeRate() => GetTimeZone() == TIME_ZONE_MIDNIGHT ? 500 : 100;

    /// <summary>Seconds of the game's clock that an update takes now.</summary>
    public int GetAddTime() => Math.Max(GetAddTimeRate() * FRAME_TIME / 100, 1);

    /// <summary>From 20 o'clock until 7 in the morning.</summary>
    public bool IsNight() => GetHour() is > HOUR_NIGHT or < HOUR_MORNING;
    public bool IsDaylight() => !IsNight();
    /// <summary>Each day is a season, and the map shows which. Until dawn it's still that of the day before.</summary>
    public int GetShownSeason() => (GetMonth() + (GetHour() < HOUR_EARLY_MORNING ? SEASON_END - 1 : 0)) % SEASON_END;
    public bool IsFullMoon() => GetMonth() % 4 == 3;

    // The player's clock

    private static int GetReal(int field, long timeMillis)
    {
        var calendar = JCalendar.GetInstance();
        calendar.SetTimeInMillis(timeMillis);
        return calendar.Get(field);
    }

    public int GetRealDay(long timeMillis) => GetReal(JCalendar.DATE, timeMillis);
    public int GetRealHour() => GetReal(JCalendar.HOUR_OF_DAY, GetTimeMillis());
    public int GetRealMinute() => GetReal(JCalendar.MINUTE, GetTimeMillis());

    public string GetFormattedPlayTime()
    {
        long seconds = GetPlayTimeMillis() / 1000;
        return $"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}";
    }

    /// <summary>A duration in seconds as hours, minutes and seconds.</summary>
    /// <param name="trimZero">1 leaves out missing hours, 2 also missing minutes.</param>
    /// <param name="drawKanji">With words instead of colons.</param>
    /// <param name="appendZero">Writes hours and minutes with at least two digits. Seconds, and minutes behind a colon, always have two.</param>
    public string FormatDateTime(long timeVal, int trimZero, bool drawKanji, bool appendZero, bool removeSec)
    {
        int time = (int)timeVal;
        string text = "";
        if (time >= 3600) text += (time < 36000 && appendZero ? "0" : "") + time / 3600 + Unit("時間");
        else if (trimZero < 1) text += "00" + Unit("時間");
        if (time >= 60) text += (time % 3600 < 600 && (appendZero || !drawKanji && text != "") ? "0" : "") + time % 3600 / 60 + Unit("分");
        else if (trimZero < 2) text += "00" + Unit("分");
        if (!removeSec) text += (time % 60 < 10 ? "0" : "") + time % 60 + (drawKanji ? Unit("秒") : "");
        return text.TrimEnd(':', ' ');

        string Unit(string word) => !drawKanji ? ":" : Language.IsWakachiStyle() ? " " + Language.LT(word) + " " : Language.LT(word);
    }

    // Offered, but not used by this game.

    public static string[] SEASON_STRS => Array.ConvertAll(seasonKeys_, Language.LT);
}
