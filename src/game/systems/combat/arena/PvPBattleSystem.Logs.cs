using game.multiplay;
using model.battle;
using system;
using system.friend.ui;

namespace ecs;

// The log of the arena: the player's attacks and defences. After a lost defence the player can take revenge.
public sealed partial class PvPBattleSystem
{
    public enum MatchLog
    {
        defence = 0,
        offence = 1,
        end = 2,
    }

    public const int MATCHLOGLIMITS = 30;

    private const int UnsentKey = -99;

    /// <summary>Among the defences the latest battle comes first, among the attacks it comes last.</summary>
    private readonly List<BattleLog>[] matchLog = [[], []];

    private List<BattleLog> Defences => matchLog[(int)MatchLog.defence];

    private List<BattleLog> Offences => matchLog[(int)MatchLog.offence];

    /// <summary>Counts a fight as lost when it begins, as whoever leaves it has lost it. The victory takes that back.</summary>
    public static void CountFight() => apdat_.save.ints![AppData.SAVEI_PVP_ATK_LOSE_COUNT]++;

    public static void CountVictory()
    {
        apdat_.save.ints![AppData.SAVEI_PVP_ATK_WIN_COUNT]++;
        apdat_.save.ints[AppData.SAVEI_PVP_ATK_LOSE_COUNT]--;
    }

    public static List<BattleLog> GetPvPLogData(MatchLog type) => Current.matchLog[(int)type];

    /// <summary>Until the battle is decided, it counts as lost.</summary>
    public void AddMatchOffenceLog(TeamMember myTeam, PvPUserData target)
    {
        int ownClass = apdat_.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_STAGE];
        var log = new BattleLog(BattleLog.LogType.Offence)
        {
            vsFriendid_ = target.friendId,
            timestamp_ = AppData.GetTimeMillis(),
            key_ = UnsentKey,
            data_ = target.data,
            myInfo_ = BattleLog.MakeInfo(
                myTeam.Leader, myTeam.Entities, FriendData.GetInstance().GetFriendName(), ownClass, apdat_.GetPvPTotalWin(), apdat_.GetPvPTotalLose()),
            vsInfo_ = BattleLog.MakeInfo(
                target.dispTeam_.Leader, target.dispTeam_.Entities, target.name ?? "", target.battleRank, target.win, target.lose),
            myScore_ = PvPBattleData.GetExp(win: false, ownClass, target.battleRank),
        };
        log.UnpackInfo();
        Offences.Add(log);
        if (Offences.Count > MATCHLOGLIMITS) Offences.RemoveRange(0, Offences.Count - MATCHLOGLIMITS);
    }

    /// <summary>Notes in the log of the last attack how it has ended.</summary>
    public void ProcessPvPBattleResult(int state, int changePt)
    {
        if (Offences is not [.., { decision_: false } log]) return;
        log.result_ = state;
        log.myScore_ = changePt;
        log.decision_ = log.isRevenge_ = true;
    }

    public bool IsRevengeTarget(int friendId) => Defences.Exists(log => log.vsFriendid_ == friendId && log.GetRevangeRemainTime() > 0);

    public void ProcessPvPRevenge(int friendId)
    {
        foreach (BattleLog log in Defences)
            if (log.vsFriendid_ == friendId) log.isRevenge_ = true;
    }

    /// <summary>Asks the server who has attacked. Answers how many battles are new.</summary>
    public int UpdateServerMatchLog()
    {
        // The server only sends attacks after this time. It's never in the future, or no more attacks would come.
        long latest = Defences.Count == 0 ? 0 : Math.Min(Defences.Max(log => log.timestamp_), AppData.GetTimeMillis());
        BattleLog[] received = GameNetwork.GetInstance().ConnectArenaLogList(latest);
        // The logs belong to the world, and so to the engine's thread.
        if (received.Length > 0) IApplication.GetCurrentApp()!.RunOnUiThread(() => TakeAttacks(received), wait: true);
        return received.Length;
    }

    /// <summary>
    /// Tells attacks apart, as an attacker whose report seemed lost sends it again. Each report says how many battles the attacker has won and lost so far, so
    /// no two are alike.
    /// </summary>
    private static (int, string) Identify(BattleLog log) => (log.vsFriendid_, log.vsInfo_ is { Length: > 0 } report ? report : $"{log.key_} {log.timestamp_}");

    private void TakeAttacks(BattleLog[] received)
    {
        // Two requests may have run at the same time; each attack counts once.
        received = [.. received.DistinctBy(Identify).ExceptBy(Defences.Select(Identify), Identify)];
        if (received.Length == 0) return;
        BattleLog[] logs = [.. Defences.Concat(received).OrderByDescending(log => log.timestamp_).Take(MATCHLOGLIMITS)];
        Defences.Clear();
        Defences.AddRange(logs);

        int won = received.Count(log => log.result_ == 1), lost = received.Length - won;
        apdat_.save.ints![AppData.SAVEI_PVP_DEF_LOSE_COUNT] += lost;
        apdat_.save.ints[AppData.SAVEI_PVP_DEF_WIN_COUNT] += won;
        apdat_.Show(SubForm.CreateArenaResultPointSrever(won, lost));
        apdat_.Save();
    }

    /// <summary>Tells the server of the player's attacks, the latest first.</summary>
    public void SendMatch()
    {
        foreach (BattleLog log in Offences.FindAll(log => !log.sendLog_).AsEnumerable().Reverse())
        {
            GameNetwork.GetInstance().ConnectArenaLogInsert(log);
            log.sendLog_ = true;
            apdat_.Save();
        }
    }

    // Offered, but not used by this game.

    public static void DebugClearPvPLog()
    {
        if (Config.DEBUG)
            foreach (List<BattleLog> logs in Current.matchLog) logs.Clear();
    }
}
