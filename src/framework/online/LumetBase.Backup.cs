using java.lang;
using lumet.tarn.io;

namespace lumet.tarn.system;

// A copy of the saves on a server, made every few days without a word to the player.
public abstract partial class LumetBase
{
    /// <summary>Gives the saves for a backup; null while the game can't.</summary>
    public delegate byte[]? BackupDelegate();

    public const string BACKUP_AUTO_PREF = "BACKUP_AUTO", BACKUP_INTERVAL_PREF = "BACKUP_INTERVAL", BACKUP_LASTTIME_PREF = "BACKUP_LASTTIME",
        BACKUP_RESERVE_PREF = "BACKUP_RESERVE", BACKUP_LASTDATE_PREF = "BACKUP_LASTDATE";

    private const long SecondMs = 1000, RandomIntervalMin = 259_200_000, RandomIntervalSpan = 345_600_000;
    private const int MinuteMs = 60_000, PauseAfterSuccess = 3 * MinuteMs, PauseWithoutData = MinuteMs / 2;

    private static readonly int[] failurePauses_ = [5 * MinuteMs, 10 * MinuteMs, 30 * MinuteMs, 60 * MinuteMs];

    private long autoBackupInterval_, backupCheckTime_;
    private BackupDelegate? backupMethod_;
    private volatile JThread? thBackupThread_;
    private int failedBackupCount_;

    private static string SAVE_PUB => NormalizeHost(Deployment.SaveHost);
    private static string SAVE_DEV => NormalizeHost(Deployment.SaveHostDev);
    private static string SaveServer => IsDevelopment ? SAVE_DEV : SAVE_PUB;

    private static int Seconds => (int)(ClockTime.GetTime() / SecondMs);

    /// <summary>The player's choice. A backup that's due already is made in any case.</summary>
    public bool IsAutoBackup
    {
        get => PlayerPrefs.GetInt(BACKUP_AUTO_PREF, 1) == 1;
        set => Keep((BACKUP_AUTO_PREF, value ? 1 : 0));
    }

    private static void Keep(params (string Key, int Value)[] preferences) => RunOnEngine(() =>
    {
        foreach ((string key, int value) in preferences) PlayerPrefs.SetInt(key, value);
        PlayerPrefs.Save();
    });

    /// <param name="autoBackupInterval">In milliseconds; with 0 no backup is made automatically.</param>
    public void SetBackupMethod(BackupDelegate method, long autoBackupInterval)
    {
        (backupMethod_, autoBackupInterval_) = (method, autoBackupInterval);
        if (autoBackupInterval > 0 && !PlayerPrefs.HasKey(BACKUP_INTERVAL_PREF)) Keep((BACKUP_INTERVAL_PREF, (int)(autoBackupInterval / SecondMs)));
    }

    /// <summary>Called in each frame; looks once a second whether a backup is due.</summary>
    public void UpdateBackupReserve()
    {
        if (thBackupThread_ is not null || !start_ || backupMethod_ == null || OfflineMode) return;
        long time = JSystem.CurrentTimeMillis();
        if (time - backupCheckTime_ is >= 0 and < SecondMs) return;
        backupCheckTime_ = time;
        if (SaveServer == "") return;
        if (IsAutoBackup && autoBackupInterval_ > 0) CheckBackupTime();
        if (PlayerPrefs.GetInt(BACKUP_RESERVE_PREF, 0) != 1) return;
        thBackupThread_ = new JThread(RunBackup);
        thBackupThread_.Start();
    }

    private void CheckBackupTime()
    {
        int now = Seconds;
        if (!PlayerPrefs.HasKey(BACKUP_LASTTIME_PREF)) Keep((BACKUP_LASTTIME_PREF, now));
        int elapsed = now - PlayerPrefs.GetInt(BACKUP_LASTTIME_PREF, 0);
        // The clock was set back: the time until the next backup begins anew.
        if (elapsed < 0) Keep((BACKUP_LASTTIME_PREF, now));
        else if (elapsed > PlayerPrefs.GetInt(BACKUP_INTERVAL_PREF, (int)(autoBackupInterval_ / SecondMs)))
        {
            PlayerPrefs.DeleteKey(BACKUP_INTERVAL_PREF);
            Keep((BACKUP_RESERVE_PREF, 1), (BACKUP_LASTTIME_PREF, now));
        }
    }

    /// <summary>After an attempt, the thread sleeps until the next attempt may begin. No second backup thread starts before this one has ended.</summary>
    private void RunBackup()
    {
        try
        {
            JThread.Sleep(TryBackup());
        }
        finally
        {
            thBackupThread_ = null;
        }
    }

    /// <summary>Tries to make a backup. Returns for how many milliseconds to wait before the next attempt.</summary>
    internal int TryBackup()
    {
        RunOnEngine(() => PlayerPrefs.DeleteKey(BACKUP_RESERVE_PREF));
        try
        {
            if (BackupUpload())
            {
                failedBackupCount_ = 0;
                return PauseAfterSuccess;
            }
            RunOnEngine(Reserve);
            return PauseWithoutData;
        }
        catch (Exception e) when (e is not ThreadStopException)
        {
            Log.Info("The backup waits for another time.", e);
            RunOnEngine(Reserve);
            return failurePauses_[Math.Min(failedBackupCount_++, failurePauses_.Length - 1)];
        }

        static void Reserve() => PlayerPrefs.SetInt(BACKUP_RESERVE_PREF, 1);
    }

    /// <summary>Sends a backup of the saves. False when there's nothing to send; throws when the server refuses it.</summary>
    public bool BackupUpload()
    {
        byte[]? data = null;
        try
        {
            data = backupMethod_?.Invoke();
        }
        catch (Exception e)
        {
            Log.Info("The game can't give its saves.", e);
        }
        if (data == null) return false;
        ConnectSaveSet(data);
        PlayerPrefs.DeleteKey(BACKUP_RESERVE_PREF);
        Keep((BACKUP_LASTDATE_PREF, Seconds), (BACKUP_LASTTIME_PREF, Seconds));
        Save();
        return true;
    }

    /// <summary>The host that keeps this player's saves; empty for the common one.</summary>
    public string ConnectSaveServer() =>
        JString.New(Connect(SaveServer + "cgi/server.php" + MakeQuery("pid", Config.PID) + MakeQuery("userid", userId_))
            ?? throw new IOException("There's no answer."));

    public void ConnectSaveSet(byte[] data)
    {
        byte[] packed = Compress(data, verify: true);
        string host = ConnectSaveServer();
        if (host != "" && !(Uri.TryCreate($"https://{host}/", UriKind.Absolute, out Uri? address)
            && address is { UserInfo: "", PathAndQuery: "/", Fragment: "" }))
            throw new IOException("The server names no host for the saves.");
        Connect((host == "" ? SaveServer : "https://" + host + "/") + "cgi/savedata.php" + MakeQuery("mode", "set") + MakeQuery("pkg", GetPackageName())
            + MakeQuery("userid", userId_), packed);
    }
}
