namespace main;

// Logins are counted once a day of the player's calendar.
public sealed partial class AppData
{
    private const int EVENT_LOGIN_ANNOUNCE = 56;

    /// <summary>Counts today's login, if it hasn't been counted yet.</summary>
    public void CheckLoginBonus()
    {
        if (!CheckLoginDaily()) return;
        UpdateLoginDaily();
        long count = sysSave.lngs![SYSSAVEL_LOGIN_DAILY_COUNT];
        if (count > 1 && ExecEvent(EVENT_LOGIN_ANNOUNCE, null, count.ToString()) is GetEvent coins)
            coins.Source = Language.LT("The crown pays by the visit");
        if (!CheckStartFlag(StartFlag.SlotHouse)) return;
        int[] ints = save.ints!;
        if (++ints[SAVEI_SLOT_LOGIN_DAY_COUNT] < Define.SLOT_ADD_LOGIN_COUNT) return;
        ints[SAVEI_SLOT_LOGIN_DAY_COUNT] = 0;
        ints[SAVEI_SLOT_STOCK_COUNT]++;
    }

    public bool CheckLoginDaily()
    {
        long now = GetTimeSeconds();
        if (now == -1) return false;
        ref long last = ref sysSave.lngs![SYSSAVEL_LAST_LOGIN_DATE];
        // A clock that was set back must not block the logins to come.
        last = Math.Min(last, now);
        return last < now && ToDate(last) != ToDate(now);

        static DateTime ToDate(long seconds) => DateTimeOffset.FromUnixTimeSeconds(seconds).ToLocalTime().Date;
    }

    public void UpdateLoginDaily()
    {
        sysSave.lngs![SYSSAVEL_LAST_LOGIN_DATE] = GetTimeSeconds();
        sysSave.lngs![SYSSAVEL_LOGIN_DAILY_COUNT]++;
    }
}
