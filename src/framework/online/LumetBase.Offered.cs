using System.Text;
using java.lang;
using java.util;
using lumet.tarn.io;

namespace lumet.tarn.system;

// Offered, but not used by this game.
public abstract partial class LumetBase
{
    /// <summary>Lets the method make backups at an interval of three to seven days, which is drawn at random.</summary>
    public void SetBackupMethod(BackupDelegate method) =>
        SetBackupMethod(method, Math.Abs(new JRandom(JSystem.CurrentTimeMillis()).NextInt() % RandomIntervalSpan) + RandomIntervalMin);

    /// <summary>A backup begins within a second. If there was an attempt just before, it begins once the pause after that is over.</summary>
    public void BackupUploadReserve() => Keep((BACKUP_RESERVE_PREF, 1));

    /// <summary>When the last backup was made, in milliseconds; 0 when there has been none.</summary>
    public long GetLastBackupTime() => PlayerPrefs.GetInt(BACKUP_LASTDATE_PREF, 0) * SecondMs;

    public static byte[]? RegistConnectBatching(string? url, byte[]? send, bool check) => First(RegistConnectBatching(url, send, check, split: false));

    public int[] ConnectGameDataNumbers(string? tbname)
    {
        if (OfflineMode) return [];
        byte[]? reply = Connect(Script + MakeQuery("mode", "num") + MakeQuery("tbname", tbname));
        return reply is { Length: > 0 } ? Array.ConvertAll(StringUtil.Split(Encoding.UTF8.GetString(reply), ","), int.Parse) : [];
    }

    public GameDataRecord[] ConnectGameDataSearch(string? get, string? where, string? order, string? count, int logic) =>
        ConnectGameDataSearch(null, get, where, order, count, logic);

    public GameDataRecord[] ConnectGameDataSearch(string? tbname, string? get, string? where, string? order, string? count, int logic) =>
        ConnectGameDataSearch(tbname, get, where, order, null, GameDataRecord.NO_VALUE, 0, 0, count, logic);

    public static byte[]? ConnectRegistScore(string? m, string? s, string? r, string? all) =>
        OfflineMode ? null : Connect("regist_score.php" + MakeQuery("m", m) + MakeQuery("s", s) + MakeQuery("r", r) + MakeQuery("all", all));

    public static byte[]? ConnectGetScore(string? m) => OfflineMode ? null : Connect("get_score.php" + MakeQuery("m", m));

    public static byte[]? ConnectRanking(string? m, string? r, string? p) =>
        OfflineMode ? null : Connect("ranking.php" + MakeQuery("m", m) + MakeQuery("r", r) + MakeQuery("p", p));

    public static byte[][]? ConnectLangPackLib() =>
        Connect(LangPackScript + MakeQuery("mode", "lib") + MakeQuery("lang", JLocale.GetDefault().ToString()), split: true);

    public static byte[][]? ConnectLangPackLib(string fromLang, string toLang) =>
        Connect(LangPackScript + MakeQuery("mode", "lib") + MakeQuery("from", fromLang) + MakeQuery("lang", toLang), split: true);

    /// <summary>The list of the maker's other games, and the time of that list. Null unless the server's list is newer than the given time.</summary>
    public static byte[][]? ConnectLineupList(string time) =>
        IsUpdateLineup && Connect(LineupScript + MakeQuery("mode", "list") + MakeQuery("time", time), null, split: true,
            autoLogin: false) is { Length: > 0 } reply ? reply : null;

    public static byte[][]? ConnectLineupImage(string files) =>
        Connect(LineupScript + MakeQuery("mode", "img") + MakeQuery("files", files), null, split: true, autoLogin: false);

    public int GetArgumentsNum() => arguments_.Length;

    /// <summary>Asks another host, without telling who asks.</summary>
    public static byte[]? SConnect(string host, string? cgi, byte[]? send) =>
        cgi == null ? null : Http.Connect(MakeUrl(null, ForeignVersion, "", NormalizeHost(host), cgi, send), send, check: true);

    /// <summary>Tells the server where this device gets its notices. This request can be sent while another one ends, so it logs nobody in.</summary>
    public void ConnectNotificationRegist(string gcmId)
    {
        if (!OfflineMode) HttpConnect(MakeUrl(NotificationScript + MakeQuery("friendid", friendId_) + MakeQuery("mode", "regist") + MakeQuery("gcmid", gcmId)),
            null, check: true);
    }

    protected void AddStartProcess(string name, int taskCount) => AddStartProcess(name, taskCount, taskCount);
    public void SetOnStartProgress(int progress) => prgStart_[1] = Math.Max(prgStart_[1], Math.Min(progress, 100));

    public static void SpOut(byte[]? data, string? name, string? infomation, Exception? error) => SpOut(new Progress(), data, name, infomation, error);

    public void SetNetUserId(string id) => netUserId_ = id;
    public string GetNetUserId() => netUserId_;
    public int GetNetUserIdInt() => ToNumber(netUserId_);
    public bool CheckNetUserId() => netUserId_ != "";

    /// <summary>Enciphers a text for developers, as numbers with commas between them.</summary>
    public static string Encode(string src)
    {
        if (!Config.DEBUG || Deployment.DebugTextKey == "") return "";
        byte[] bytes = Encoding.UTF8.GetBytes(Base64.Encode(src));
        Encrypter.Encode(bytes, Convert.FromHexString(Deployment.DebugTextKey));
        return string.Join(',', bytes);
    }

    public static string Decode(int[] src)
    {
        if (Deployment.DebugTextKey == "") return "";
        byte[] bytes = Array.ConvertAll(src, number => (byte)number);
        Encrypter.Decode(bytes, Convert.FromHexString(Deployment.DebugTextKey));
        return Encoding.UTF8.GetString(Base64.Decode(bytes) ?? []);
    }

    /// <summary>How much the server logs of a script; −1 is the usual.</summary>
    public void SetLogLevel(string cgi, int send, int recv, int query) =>
        cgiLogLevel_[cgi] = (send == -1 ? 2 : send) * 100 + (recv == -1 ? 2 : recv) * 10 + (query == -1 ? 3 : query);

    public virtual bool HandleActivityResult(int requestCode, int resultCode, object? data) => false;

    public void Restart() => Restart("");

    /// <summary>Starts anew as another player.</summary>
    public void Restart(string userId)
    {
        bool wasInit = init_;
        ExecuteAsyncConnects();
        Reset();
        if (!wasInit) return;
        init_ = start_ = login_ = false;
        (userId_, friendId_, flag_, netUserId_) = (userId, "", 0, "");
        var app = IApplication.GetCurrentApp();
        app?.RunOnUiThread(() => Init(appliVersion_, developHost_, publicHost_, null, networkLevel_), wait: true);
        if (app?.IsTermination() == true) return;
        Start();
        Save();
    }

    public bool CheckFriendId() => friendId_ != "";
    public void Off(int bit) => flag_ &= ~bit;

    public bool IsGamePlaying() => isPlaying_;

    public void SetReserveSave(bool all) => reserveSave = Math.Max(reserveSave, all ? SaveEverything : SaveSystem);
    public void SetReserveSaveEnable(bool enable) => reserveSaveEnable = enable;
}
