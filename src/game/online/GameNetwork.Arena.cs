/*
 * Finds opponents for the arena and exchanges battle logs with the server. Opponents come in two
 * steps: a search around the player's stage yields ids, then a second fetch brings the names,
 * teams and win counts for them. Those counts travel as one packed text, which is written and
 * parsed here. Requests check CanConnect first, which logs in when needed, so they have to run
 * where waiting is allowed. Row requests turn a later failure into a fallback through Try, while
 * log requests don't.
 */
using game.friend;
using game.multiplay;
using lumet.tarn.system;

namespace system;

// The arena: opponents, and who has attacked whom.
public sealed partial class GameNetwork
{
    /// <summary>
    /// The win and lose keys are part of the text stored in each player's row, so changing one
    /// makes rows already uploaded count as 0.
    /// </summary>
    public const string PVP_STRING_INFO_WIN = "win", PVP_STRING_INFO_LOSE = "lose", ARENALOG_CGI = "arena_log.php";

    /// <summary>
    /// The callback in GetSearchPvPUsers reads its rows by these names, so a column it needs has to
    /// be listed here.
    /// </summary>
    private const string OpponentColumns =
        $"{GAME_COL_NAME_FRIEND_NAME},{GAME_COL_NAME_PVP_INFO},{GAME_COL_NAME_TOWN_RANK},{GAME_COL_NAME_PVP_DATA},{GAME_COL_NAME_BATTLE_RANK}";
    private const long SecondMs = 1000;

    /// <summary>How many battles the player has won and lost in all, for others to read.</summary>
    public string PackDataPvPStringInfo() => $"{PVP_STRING_INFO_WIN},{apdat_.GetPvPTotalWin()}|{PVP_STRING_INFO_LOSE},{apdat_.GetPvPTotalLose()}";

    /// <summary>
    /// From "win,12|lose,3" the key "lose" gives "3". An absent key, or a part without a comma,
    /// gives null.
    /// </summary>
    public string? GetPvPStringInfo(string pvpInfo, string searchKey) =>
        pvpInfo.Split('|').Select(part => part.Split(',')).FirstOrDefault(part => part.Length > 1 && part[0] == searchKey)?[1];

    /// <summary>The player's own team as it was uploaded.</summary>
    public byte[]? FetchUsersPvPData() => !CanConnect() ? null : Try("The player's team can't be fetched.", null,
        () => zq.ConnectGameData(new GameDataRecord(0, GAME_COL_NAME_PVP_DATA, insert: true)).GetData(GAME_COL_NAME_PVP_DATA));

    /// <summary>Opponents of about the player's class; null when nobody answers.</summary>
    public List<PvPBattleSystem.PvPUserData>? GetSearchPvPDataList(int count) =>
        !CanConnect() ? null : Try<List<PvPBattleSystem.PvPUserData>?>("No opponent can be found.", null, () =>
    {
        string where = $"pid={Config.PID}, {GAME_COL_NAME_ALIVE}=1, {GAME_COL_NAME_REG_FRIEND}=1, {GAME_COL_NAME_PVP_DATA}=1, country{(Language.Japanese() ? "" : "!")}=JP";
        // The last opponent isn't offered again.
        if (apdat_.sysSave.ints![AppData.SYSSAVEI_LAST_PVP_FRIEND_ID] is var last and not 0) where += $", {GAME_COL_NAME_FRIEND_ID}!={last}";
        // The range widens by one for every five stages: stage 12 gives a width of 11 / 5 + 2 = 4,
        // so the search gets 8 and 16 as its bounds.
        int stage = apdat_.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_STAGE], width = (stage - 1) / 5 + 2, own = zq.GetFriendIdInt();
        // One row more than count is asked for, because the player's own may be among them and is
        // dropped below.
        GameDataRecord[] rows = zq.ConnectGameDataSearch(null, where, "upload DESC", GAME_COL_NAME_BATTLE_RANK, stage, stage - width, stage + width,
            (count + 1).ToString(), logic: 0);
        return GetSearchPvPUsers([.. rows.Select(row => row.GetFriendId()).Where(id => id != own).Take(count)]);
    });

    /// <summary>The players with these ids, with their teams. Null without a server.</summary>
    public List<PvPBattleSystem.PvPUserData>? GetSearchPvPUsers(List<int> friendIds)
    {
        if (!CanConnect()) return null;
        List<PvPBattleSystem.PvPUserData> found = [];
        // The list is also the fallback, so a failure midway returns the opponents added so far,
        // not null.
        return Try("The opponents can't be fetched.", found, () =>
        {
            GameFriendManager.RefreshGameData(friendIds, OpponentColumns, row =>
            {
                // A player without a team can't be fought and is left out, so the result may be
                // shorter than friendIds.
                if (row.GetData(GAME_COL_NAME_PVP_DATA) is not { } team) return;
                string info = row.GetString(GAME_COL_NAME_PVP_INFO) ?? "";
                found.Add(new PvPBattleSystem.PvPUserData
                {
                    friendId = row.GetFriendId(),
                    name = row.GetString(GAME_COL_NAME_FRIEND_NAME),
                    battleRank = row.GetInteger(GAME_COL_NAME_BATTLE_RANK),
                    data = team,
                    win = Count(PVP_STRING_INFO_WIN),
                    lose = Count(PVP_STRING_INFO_LOSE),
                });

                int Count(string key) => int.TryParse(GetPvPStringInfo(info, key), out int number) ? number : 0;
            }, refuseWhenFailed: false);
            return found;
        });
    }

    // Logs of battles. If a request fails, its exception goes on to the caller.

    public void ConnectArenaLogInsert(BattleLog log)
    {
        if (!CanConnect()) return;
        LumetBase.Connect(ARENALOG_CGI + LumetBase.MakeQuery("mode", "add") + Own + LumetBase.MakeQuery("vs_friendid", log.vsFriendid_)
            + LumetBase.MakeQuery("key", log.key_)
            + LumetBase.MakeQuery("info", log.myInfo_) + LumetBase.MakeQuery("result", log.result_) + LumetBase.MakeQuery("my_score", log.myScore_)
            + LumetBase.MakeQuery("vs_score", log.vsScore_), log.data_);
    }

    /// <summary>The attacks on the player's team since a time.</summary>
    public BattleLog[] ConnectArenaLogList(long time)
    {
        if (!CanConnect()) return [];
        // Milliseconds are divided before the cast, since today's wouldn't fit an int. No reply
        // throws, which keeps it apart from an empty list of attacks.
        byte[][] reply = LumetBase.Connect(ARENALOG_CGI + LumetBase.MakeQuery("mode", "list") + Own + LumetBase.MakeQuery("time", (int)(time / SecondMs)),
            split: true)
            ?? throw new IOException("There's no answer.");
        return Array.ConvertAll(reply, ReadLog);
    }

    private static BattleLog ReadLog(byte[] part)
    {
        using var stream = new ByteArrayInputStream(part);
        // The initializer runs from top to bottom, so the order of these fields is the order of
        // the bytes in the reply. Multiplying by a long keeps the timestamp from overflowing.
        var log = new BattleLog(BattleLog.LogType.Defence)
        {
            vsFriendid_ = StreamUtil.ReadInt(stream),
            key_ = StreamUtil.ReadInt(stream),
            result_ = StreamUtil.ReadInt(stream),
            myScore_ = StreamUtil.ReadInt(stream),
            vsScore_ = StreamUtil.ReadInt(stream),
            timestamp_ = StreamUtil.ReadInt(stream) * SecondMs,
            vsInfo_ = StreamUtil.ReadString(stream),
            new_ = true,
        };
        log.UnpackInfo();
        return log;
    }
}
