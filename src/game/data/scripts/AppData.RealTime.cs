using java.util;

namespace main;

// The player's calendar and the game's clock, as the conditions of events and the lotteries' pools read them.
public sealed partial class AppData
{
    public int GetRealYear() => GetReal(JCalendar.YEAR, GetTimeMillis());

    /// <summary>1 to 12.</summary>
    public int GetRealMonth() => GetReal(JCalendar.MONTH, GetTimeMillis()) + 1;

    public int GetRealDay() => GetRealDay(GetTimeMillis());

    /// <summary>1 is Sunday.</summary>
    public int GetRealDayOfWeek() => GetReal(JCalendar.DAY_OF_WEEK, GetTimeMillis());

    /// <summary>The hour of the game's clock.</summary>
    public int GetHour() => save.ints![SAVEI_TIME] / 3600;

    public long GetPlayTimeMillis() => sysSave.lngs![SYSSAVEL_PLAY_TIME_MILLIS];
}
