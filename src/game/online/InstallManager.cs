using system.form;

namespace system.install;

/// <summary>
/// Glints for installing the maker's other games, at most once a day. The account server decides which installations count. This class keeps what the player
/// has been paid already.
/// </summary>
public abstract class InstallManager
{
    public const int LAYOUT_TYPE_ONEDAY_ONCE = 0, LAYOUT_LUMET_POINT_TASTE = 99, BONUS_MAX = 100;
    public const int STATE_NONE = -1, STATE_RECEIVE = 0, STATE_PROVISION = 1;
    public const int INSTALLSAVEB_INSTALL_BONUS = 0, INSTALLSAVEB_GAME_APPLI_STATE_LIST = 1, INSTALLSAVEB_END = 4;

    /// <summary>Tells the server how its page of games is laid out. The table of bonus rates depends on it, too.</summary>
    public static int LAYOUT_ID = LAYOUT_TYPE_ONEDAY_ONCE;

    protected static InstallManager? instance_;

    private readonly List<(int Gid, long GottenTime)> installList_ = [];
    private List<(int Gid, int Flag)> gameAppliStateList_ = [];
    private sbyte hasReceivedToday_ = 1;
    private long lastReceivedTimeMillis_;
    private int state_ = STATE_NONE;

    protected abstract string BonusName { get; }

    /// <summary>Sent as it is to the server, which knows what it means.</summary>
    protected abstract int[][] GetBonusItemRateTable();

    /// <summary>Gives the player what a bonus holds.</summary>
    protected abstract void Give(BonusItem item);

    public void Init()
    {
        (hasReceivedToday_, lastReceivedTimeMillis_, state_) = (1, 0, STATE_NONE);
        installList_.Clear();
        gameAppliStateList_ = [];
    }

    // What's saved

    // The bonuses belong to the player, whatever game is loaded: nothing of them is saved with a single game.

    public void NewGame(bool take) { }

    public void LoadGame(byte[]? data) { }

    public byte[] WriteGame() => [];

    private static Property CreateSave() => new([], [0], [], [""], [[], [], [], []]);

    public void Load(byte[]? data)
    {
        if (data is not { Length: > 0 }) return;
        Property save = CreateSave();
        save.Load(data);
        if (save.bins![INSTALLSAVEB_INSTALL_BONUS] is { Length: > 0 } bonus)
        {
            using var stream = new ByteArrayInputStream(bonus);
            hasReceivedToday_ = (sbyte)StreamUtil.ReadByte(stream);
            lastReceivedTimeMillis_ = StreamUtil.ReadLong(stream);
            state_ = StreamUtil.ReadInt(stream);
            installList_.Clear();
            for (int count = StreamUtil.ReadShort(stream); count > 0; count--) installList_.Add((StreamUtil.ReadInt(stream), StreamUtil.ReadLong(stream)));
        }
        if (save.bins[INSTALLSAVEB_GAME_APPLI_STATE_LIST] is { Length: > 0 } states)
            gameAppliStateList_ = BonusItem.ReadStates(new ByteArrayInputStream(states));
    }

    public byte[] Write()
    {
        using var bonus = new ByteArrayOutputStream();
        StreamUtil.WriteByte(bonus, hasReceivedToday_);
        StreamUtil.WriteLong(bonus, lastReceivedTimeMillis_);
        StreamUtil.WriteInt(bonus, state_);
        WriteInstalls(bonus);
        using var states = new ByteArrayOutputStream();
        WriteStates(states);
        Property save = CreateSave();
        save.bins![INSTALLSAVEB_INSTALL_BONUS] = bonus.ToByteArray();
        save.bins[INSTALLSAVEB_GAME_APPLI_STATE_LIST] = states.ToByteArray();
        return save.ToByteArray();
    }

    private void WriteInstalls(OutputStream os)
    {
        StreamUtil.WriteShort(os, installList_.Count);
        foreach ((int gid, long time) in installList_)
        {
            StreamUtil.WriteInt(os, gid);
            StreamUtil.WriteLong(os, time);
        }
    }

    private void WriteStates(OutputStream os)
    {
        StreamUtil.WriteInt(os, gameAppliStateList_.Count);
        foreach ((int gid, int flag) in gameAppliStateList_)
        {
            StreamUtil.WriteInt(os, gid);
            StreamUtil.WriteInt(os, flag);
        }
    }

    /// <summary>
    /// Describes the player for the account server, which decides by it about the bonus: the account, the table of bonus rates, and which bonuses the player
    /// has had.
    /// </summary>
    public byte[] WriteSendData(string? objId)
    {
        using var os = new ByteArrayOutputStream();
        StreamUtil.WriteString(os, string.IsNullOrEmpty(objId) ? " " : objId);
        StreamUtil.WriteInt(os, Config.PID);
        StreamUtil.WriteString(os, IApplication.GetCurrentApp()!.GetPackageName());
        StreamUtil.WriteByte(os, 0);
        int[][] table = GetBonusItemRateTable();
        StreamUtil.WriteInt(os, table.Length);
        foreach (int[] row in table)
        {
            StreamUtil.WriteInt(os, row.Length);
            foreach (int value in row) StreamUtil.WriteInt(os, value);
        }
        StreamUtil.WriteString(os, BonusName);
        StreamUtil.WriteByte(os, hasReceivedToday_);
        StreamUtil.WriteLong(os, lastReceivedTimeMillis_);
        StreamUtil.WriteInt(os, LAYOUT_ID);
        StreamUtil.WriteByte(os, 1);
        StreamUtil.WriteInt(os, state_);
        StreamUtil.WriteInt(os, BONUS_MAX);
        WriteInstalls(os);
        WriteStates(os);
        return os.ToByteArray();
    }

    // The bonus

    /// <summary>Whether another day has begun since the player's last bonus.</summary>
    public bool EnableTodayBonus() => lastReceivedTimeMillis_ == 0
        || lastReceivedTimeMillis_ > 0
        && DateTimeOffset.FromUnixTimeMilliseconds(ClockTime.GetTime()).LocalDateTime.Date > DateTimeOffset.FromUnixTimeMilliseconds(
        lastReceivedTimeMillis_).LocalDateTime.Date;

    /// <summary>Each installation counts once.</summary>
    public bool EnableBonusItemData(BonusItem item) => SearchInstallDataInfo(item.InstallDataGid) == null;

    /// <summary>When the player was paid for an installation; null if never.</summary>
    public long? SearchInstallDataInfo(int gid) => installList_.FindIndex(install => install.Gid == gid) is >= 0 and var i ? installList_[i].GottenTime : null;

    /// <summary>False when the player has had the bonus before.</summary>
    public bool ExecuteApplyBonus(BonusItem item)
    {
        if (!EnableBonusItemData(item)) return false;
        Give(item);
        Provisioning(item);
        return true;
    }

    /// <summary>Notes and saves that the player has had the bonus.</summary>
    private void Provisioning(BonusItem item)
    {
        // A time in the future would put off the next bonus until then.
        lastReceivedTimeMillis_ = Math.Max(lastReceivedTimeMillis_, Math.Min(item.ReceivedTimeMillis, ClockTime.GetTime()));
        if (state_ != STATE_PROVISION && item.State is STATE_NONE or STATE_RECEIVE) state_ = item.State;
        installList_.Add((item.InstallDataGid, item.ReceivedTimeMillis));
        gameAppliStateList_ = item.GameAppliStateList;
        LumetService.GetInstance().SaveAll();
    }

    // Offered, but not used by this game.

    /// <summary>How the server answered last, and what came with it.</summary>
    public (int Response, string Message) IbResult { get; private set; }
    public BonusItem? IbBonus { get; private set; }

    public void SetIbResult(int response, string message) => IbResult = (response, message);

    public void SetIbBonus(BonusItem? item) => IbBonus = item;

    public static string GetUserObjectId() => LoginForm.GetUsrObjId();
}
