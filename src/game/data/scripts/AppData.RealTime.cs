namespace main;

// The player's calendar and the game's clock, as conditions and pools read them.
public sealed partial class AppData
{
    private static DateTimeOffset RealNow => DateTimeOffset.FromUnixTimeMilliseconds(GetTimeMillis()).ToLocalTime();

    public int GetRealYear() => RealNow.Year;

    /// <summary>1 to 12.</summary>
    public int GetRealMonth() => RealNow.Month;

    public int GetRealDay() => RealNow.Day;

    /// <summary>1 is Sunday.</summary>
    public int GetRealDayOfWeek() => (int)RealNow.DayOfWeek + 1;

    /// <summary>The hour of the game's clock.</summary>
    public int GetHour() => save.ints![SAVEI_TIME] / 3600;

    public long GetPlayTimeMillis() => sysSave.lngs![SYSSAVEL_PLAY_TIME_MILLIS];
}
