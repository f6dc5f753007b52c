using System.Globalization;
using lumet.tarn.io;
using lumet.tarn.system.notification.ui;

namespace lumet.tarn.system;

/// <summary>
/// The client of the game's server: who the player is, what waits to be sent, and how the game starts. Without a server it answers
/// by itself, and the game doesn't notice.
/// </summary>
public abstract partial class LumetBase
{
    public const int NETLEVEL_LOW = 0, NETLEVEL_MIDDLE = 1, NETLEVEL_HIGH = 2;
    public const string PREF_RESET = "_zq_reset";

    /// <summary>Which server the player's number belongs to.</summary>
    private const int AccountUnknown = -1, AccountDevelop = 0, AccountPublic = 1;
    private const int SaveNone = 0, SaveSystem = 1, SaveEverything = 2;

    /// <summary>Stands in until the game has its own client.</summary>
    private sealed class LumetDummy : LumetBase
    {
        public override void Save() { }
        public override void SaveAll() { }
    }

    private static LumetBase? instance_, dummy_;

    private int reserveSave = SaveNone;
    /// <summary>Whether a reserved save may run.</summary>
    public bool reserveSaveEnable = true;

    private string host_ = "", pubHost_ = "", publicHost_ = "", developHost_ = "", userId_ = "", friendId_ = "";
    private int appliVersion_, latestVersion_, pkgId_ = -1, networkLevel_, startCount_, accountType_ = AccountUnknown;
    private volatile bool login_, init_, start_;
    /// <summary>Bits that callers set: the lower 16 are kept for this device, the upper ones in each saved game.</summary>
    private int flag_;

    /// <summary>Whether the player is in the game, not in its title.</summary>
    public bool isPlaying_;

    public static LumetBase GetInstance() => instance_ ?? (dummy_ ??= new LumetDummy());

    /// <summary>From now on this is the client.</summary>
    protected static void Register(LumetBase client) => instance_ = client;

    /// <summary>Forgets the registered client.</summary>
    public static void Clear() => instance_ = dummy_ = null;

    private static bool IsDevelopment => Config.DEBUG || ActionReplay.Mode != ActionReplay.Modes.None;

    // Methods that the game's own client overrides

    protected virtual void OnInit() { }
    protected virtual void OnStart() { }
    protected virtual void OnStart(string processName) { }
    public virtual void Finish() => start_ = false;

    public virtual void Update()
    {
        ClockTime.WatchSleep();
        UpdateBackupReserve();
    }

    /// <summary>Saves the settings at once, with this client's own data among them.</summary>
    public abstract void Save();
    /// <summary>Saves the game and the settings at once.</summary>
    public abstract void SaveAll();
    public virtual void OnSaveGameBegin() { }
    public virtual void OnSaveGameEnd() { }

    /// <param name="data">This client's own data from the system save.</param>
    public void Init(int ver, string devHost, string pubHost, byte[]? data, int networkLevel)
    {
        if (init_) return;
        bool isReset = PlayerPrefs.GetInt(PREF_RESET, 0) == 1;
        pubHost_ = pubHost;
        Finish();
        (appliVersion_, networkLevel_, publicHost_, developHost_, accountType_) = (ver, networkLevel, pubHost, devHost, AccountUnknown);
        ClearCounters();
        MakeProcessList();
        LoadAppList();
        Load(isReset ? null : data);

        bool develops = accountType_ == AccountDevelop || accountType_ == AccountUnknown && IsDevelopment;
        COMMON_SERVER = develops ? COM_DEV : COM_PUB;
        if (!OfflineMode) TellServer();
        host_ = NormalizeHost(develops ? devHost : pubHost);

        if (startCount_ == 0) AccessCounter(ACCESSCOUNT_COMMON, "first_boot", 1, save: false);
        AccessCounter(ACCESSCOUNT_COMMON, "boot", 1, save: false);
        if (startCount_ < int.MaxValue) startCount_++;
        init_ = true;
        Save();
        if (!isReset) return;
        PlayerPrefs.DeleteKey(PREF_RESET);
        PlayerPrefs.Save();
    }

    /// <summary>
    /// Tells the player when a released game uses the development server, or a development version the public server. The player's number decides which server
    /// is used.
    /// </summary>
    private void TellServer()
    {
        if (accountType_ == AccountUnknown || accountType_ == AccountDevelop == IsDevelopment) return;
        var dialog = new Dialog(Dialog.DIALOG_INFO, "ﾒｯｾｰｼﾞ");
        dialog.SetText(accountType_ == AccountDevelop
            ? "開発サーバーのユーザーIDです。\n開発サーバーへ接続します。"
            : "本番サーバーのユーザーIDです。\n本番サーバーへ接続します。");
        dialog.Show();
    }

    private static string NormalizeHost(string host)
    {
        if (host == "") return "";
        if (!host.StartsWith("http", StringComparison.Ordinal)) host = "http://" + host;
        return Http.GetHttpsUrl(host.EndsWith('/') ? host : host + "/");
    }

    public bool IsInit() => init_;
    public bool IsStart() => start_;
    public virtual bool IsLogin() => login_;

    /// <summary>At the game's next start the client forgets who the player is.</summary>
    public void Reset()
    {
        PlayerPrefs.SetInt(PREF_RESET, 1);
        PlayerPrefs.Save();
    }

    public void Reboot() => init_ = false;

    // Who plays

    public string GetUserId() => userId_;
    public string GetFriendId() => friendId_;
    /// <summary>−1 for a player whom the server doesn't know.</summary>
    public int GetUserIdInt() => ToNumber(userId_);
    public int GetFriendIdInt() => ToNumber(friendId_);
    public bool CheckUserId() => userId_ != "";
    public int GetAppliVersion() => appliVersion_;
    /// <summary>The version that the server has named as the latest; before that, the version of this program.</summary>
    public int GetLatestVersion() => latestVersion_ != 0 ? latestVersion_ : appliVersion_;

    private static int ToNumber(string id) => id == "" ? -1 : int.Parse(id);

    /// <summary>A player's number, or none yet.</summary>
    private static bool IsId(string id) => id == "" || int.TryParse(id, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _);

    public static bool CheckNetwork() => global::System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable();

    /// <summary>A server on this machine needs no network.</summary>
    private bool CanReachServer => CheckNetwork() || Uri.TryCreate(host_, UriKind.Absolute, out Uri? server) && server.IsLoopback;

    // Flags

    public bool Check(int bit) => (flag_ & bit) != 0;
    public void On(int bit) => flag_ |= bit;

    // Game and saves

    public virtual void SetGameState(bool playing)
    {
        if (playing == isPlaying_) return;
        isPlaying_ = playing;
        if (NotifyManager.GetInstance() is not { } notices) return;
        if (playing) notices.DoCancel();
        else notices.DoNotify();
    }

    // Offered, but not used by this game.

    public int GetPackageId() => pkgId_;

    public int GetStartCount() => startCount_;
}
