using game.friend;
using java.lang;
using lumet.tarn.system;
using system.coin;

namespace system;

/// <summary>
/// The game's requests to its server. They wait for the reply, so they belong on a worker's thread; a screen for that is
/// <see cref="form.ConnectForm"/>. Without a server each answers at once that nothing came of it.
/// </summary>
public sealed partial class GameNetwork
{
    // Columns of the player's row, which friends, opponents and rankings read.
    public const string GAME_COL_NAME_FRIEND_ID = "friendid", GAME_COL_NAME_FRIEND_NAME = "t_user.name", GAME_COL_NAME_TOWN_RANK = "v0",
        GAME_COL_NAME_BEST_DIA_NUM = "v1",
        GAME_COL_NAME_BILLING_COUNT = "v2", GAME_COL_NAME_HELPER_COUNT = "v3", GAME_COL_NAME_BATTLE_RANK = "v4",
        GAME_COL_NAME_TAPJOY_AND_LUMETLAND_COUNT = "v5",
        GAME_COL_NAME_APPLI_VERSION = "v6", GAME_COL_NAME_PVP_INFO = "s1", GAME_COL_NAME_FRIEND_CHARA = "d0", GAME_COL_NAME_CAMPAIGN_DATA = "d1",
        GAME_COL_NAME_PVP_DATA = "d2",
        GAME_COL_NAME_ALIVE = "is_alive", GAME_COL_NAME_REG_FRIEND = "reg_friend";

    private const int OwnMarker = -1;

    private static GameNetwork? selfInstance;

    private static AppData apdat_ => AppData.GetInstance();
    private static LumetBase zq => LumetBase.GetInstance();

    private GameNetwork()
    {
    }

    public static GameNetwork GetInstance() => selfInstance ??= new GameNetwork();

    /// <summary>Whether the game was set up with a server, which may be out of reach just now.</summary>
    public static bool IsServerNamed => Deployment.GameHost != "";

    /// <summary>
    /// Whether there's a server to ask. Finding that out sends nothing, so the engine's thread may do it. False in another player's realm: what the game would
    /// send from there isn't the player's, and what it received would be lost.
    /// </summary>
    public static bool HasServer => !LumetBase.OfflineMode && zq.CheckUserId() && !apdat_.IsVisiting;

    /// <summary>Logs in unless that's done already. The exception of a failed login goes to the caller.</summary>
    public bool CanConnect()
    {
        if (LumetBase.OfflineMode || apdat_.IsVisiting) return false;
        if (!zq.IsLogin()) zq.ConnectLogin(enforce: true, retry: false);
        return HasServer && zq.IsLogin();
    }

    /// <summary>Logs a failed request, and answers <paramref name="otherwise"/> in its place.</summary>
    private static T Try<T>(string what, T otherwise, Func<T> request)
    {
        try
        {
            return request();
        }
        catch (Exception e)
        {
            Log.Unanswered(what, e);
            return otherwise;
        }
    }

    /// <summary>Splits at "," into records, and those at "|" into fields.</summary>
    public static string[][] GetServerData(byte[]? reply) => reply == null ? [] : GetServerData(StringUtil.Split(JString.New(reply), ","));

    public static string[][] GetServerData(string[] records) => Array.ConvertAll(records, record => StringUtil.Split(record, "|"));

    // The player's row

    /// <param name="helperChara">Whom friends may take along.</param>
    public bool UpdateUserGameData(Entity? helperChara, byte[]? campginData = null, byte[]? pvpData = null) =>
        CanConnect() && Try("The player's row isn't sent.", otherwise: false, () =>
    {
        var record = new GameDataRecord(0, insert: true);
        record.Add(GAME_COL_NAME_TOWN_RANK, apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK]);
        record.Add(GAME_COL_NAME_BATTLE_RANK, apdat_.save.ints[AppData.SAVEI_BEST_PVP_BATTLE_RANK]);
        record.Add(GAME_COL_NAME_PVP_INFO, PackDataPvPStringInfo());
        record.Add(GAME_COL_NAME_ALIVE, 1);
        if (helperChara != null)
        {
            record.Add(GAME_COL_NAME_REG_FRIEND, 1);
            if (GameFriend.UploadSerialize(helperChara) is { Length: > 0 } helper) record.Add(GAME_COL_NAME_FRIEND_CHARA, helper);
        }
        if (campginData != null) record.Add(GAME_COL_NAME_CAMPAIGN_DATA, campginData);
        if (pvpData != null) record.Add(GAME_COL_NAME_PVP_DATA, pvpData);
        zq.ConnectGameData(record);
        return true;
    });

    /// <summary>Tells the server how the player came by glints.</summary>
    public bool UpdateUserGameDataOfDia() => CanConnect() && Try("The player's coins aren't told.", otherwise: false, () =>
    {
        var coins = MyCoin.GetInstance();
        var record = new GameDataRecord(0, insert: true);
        record.Add(GAME_COL_NAME_BEST_DIA_NUM, coins.GetLog().Count == 0 ? coins.GetCoin() : coins.GetLog().Max(entry => Math.Max(entry.Before, entry.After)));
        record.Add(GAME_COL_NAME_BILLING_COUNT, coins.GetCoinList().Count(batch => batch.ItemId != -1));
        record.Add(GAME_COL_NAME_TAPJOY_AND_LUMETLAND_COUNT, coins.GetLog().Count(entry => entry.Type is MyCoin.LOGTYPE_TAPJOY or MyCoin.LOGTYPE_INSTALL));
        record.Add(GAME_COL_NAME_APPLI_VERSION, AppData.APPLI_VERSION);
        record.Add(GAME_COL_NAME_ALIVE, 1);
        zq.ConnectGameData(record);
        return true;
    });

    public bool SendCampaignData(int campaignId) =>
        CanConnect() && campaignId != -1 && UpdateUserGameData(null, data.Data.campaignData[campaignId].GetSendByteData());

    /// <summary>Sends the player's team for the arenas of others.</summary>
    public bool SendPvPTeamData(byte[] send) => CanConnect() && UpdateUserGameData(null, null, send);

    // How often friends have taken a player's helper along, for which the player gets a present

    public bool AddHelperCount(int heplerId) => CanConnect() && SetHelperCount(heplerId, "v3+1", isAlive: true);

    /// <summary>How often a player's helper went along since the last reset; 0 or less when it isn't known.</summary>
    /// <param name="friendid">−1 is the player.</param>
    public int GetHelperCount(int friendid)
    {
        if (!CanConnect()) return 0;
        try
        {
            return zq.ConnectGameData(new GameDataRecord(OrOwn(friendid), 0, GAME_COL_NAME_HELPER_COUNT, insert: true)).GetInteger(GAME_COL_NAME_HELPER_COUNT);
        }
        catch (Exception e)
        {
            Log.Info("The thanks for a helper can't be counted.", e);
            return 0;
        }
    }

    /// <param name="friendid">−1 is the player.</param>
    public bool ResetHelperCount(int friendid) => CanConnect() && SetHelperCount(OrOwn(friendid), "0", isAlive: false);

    private static int OrOwn(int friendid) => friendid == OwnMarker ? zq.GetFriendIdInt() : friendid;

    private static bool SetHelperCount(int friendId, string value, bool isAlive)
    {
        try
        {
            var record = new GameDataRecord(friendId, 0, insert: true);
            record.Add(GAME_COL_NAME_HELPER_COUNT, value);
            if (isAlive) record.Add(GAME_COL_NAME_ALIVE, 1);
            zq.ConnectGameData(record);
            return true;
        }
        catch (Exception e)
        {
            Log.Info("The thanks for a helper can't be sent.", e);
            return false;
        }
    }
}
