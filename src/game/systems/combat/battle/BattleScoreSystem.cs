using model.battle;
using model.conquest;

namespace ecs;

/// <summary>
/// The points that the fights against monsters bring in a day. The player can enter them in a daily ranking, whose result
/// is known the day after.
/// </summary>
public sealed class BattleScoreSystem(World world) : BaseSystem(world), IInitSystem
{
    /// <param name="rank">0 until it's known.</param>
    public record struct BattleScoreLog(int entryDayNumber, long point, int rank);

    public const int MAX_SCORE_LOG_NUM = 30;

    private const int EVENT_BATTLE_SCORE_LATE = 58;
    /// <summary>The ranking is closed for so many minutes before and after midnight.</summary>
    private const int ClosedMinutes = 5;

    [NotSerialized] public readonly List<BattleScoreLog> battleScoreLogs_ = [];
    [NotSerialized] private long todayNumber_;
    private int frame_;

    /// <summary>Whether the result of yesterday's ranking has been looked for today, or there's none to look for.</summary>
    [NotSerialized] public bool IsBattleScoreChecked { get; set; }

    private static ref int SendDay => ref apdat_.save.ints![AppData.SAVEI_BATTLE_SCORE_SEND_DAY];

    private static ref int ScoreDay => ref apdat_.save.ints![AppData.SAVEI_BATTLE_SCORE_ADD_DAY];

    private static ref long Score => ref apdat_.save.lngs![AppData.SAVEL_BATTLE_SCORE];

    public void Init(World world) => todayNumber_ = AppData.GetDayNumber();

    /// <summary>Counts a blow on the map. It can't score more than the life that was left before it, so call this before the damage is taken off.</summary>
    /// <param name="allysAttack">Blows against the player's side cost points.</param>
    public void UpdateBattleScore(AttackResult<Entity> result, bool allysAttack) =>
        UpdateBattleScore(result.Damage, Param.GetValue(result.Receiver, Param.HP), allysAttack);

    /// <summary>Counts a blow inside a cave.</summary>
    public void UpdateBattleScore(AttackResult<GameObject> result, bool allysAttack) =>
        UpdateBattleScore(result.Damage, result.Receiver.battler.hp, allysAttack);

    public void UpdateBattleScore(int damage, int receiverHp, bool allysAttack)
    {
        int point = CalcBattlePoint(damage, receiverHp);
        AddBattleScore(allysAttack ? point : -point);
    }

    public static int CalcBattlePoint(int damage, int receiverHp) => Math.Min(damage, receiverHp) / 10;

    public void AddBattleScore(long point)
    {
        if (!apdat_.CheckStartFlag(AppData.StartFlag.DailyRankingStart)) return;
        if (AppData.GetDayNumber() != ScoreDay) ResetBattleScore();
        Score = Math.Max(Score + point, 0);
    }

    public void ResetBattleScore()
    {
        ScoreDay = AppData.GetDayNumber();
        Score = 0;
        apdat_.save.lngs![AppData.SAVEL_BATTLE_SCORE_SEND_POINT] = 0;
    }

    public long GetBattleScore() => Score;

    public List<BattleScoreLog> GetBattleScoreLog() => battleScoreLogs_;

    public bool IsSentBattleScoreToday()
    {
        int today = AppData.GetDayNumber();
        if (today == -1) return false;
        // If the clock was set back, SendDay may lie in the future: it then counts as today.
        SendDay = Math.Min(SendDay, today);
        return SendDay == today;
    }

    public static bool IsEnabledTime() => apdat_.GetRealHour() switch
    {
        0 => apdat_.GetRealMinute() >= ClosedMinutes,
        23 => apdat_.GetRealMinute() < 60 - ClosedMinutes,
        _ => true,
    };

    /// <summary>Of a day only the highest score is kept.</summary>
    public void AddBattleScoreLog(int day, long point)
    {
        int index = battleScoreLogs_.FindIndex(log => log.entryDayNumber == day);
        if (index >= 0)
            battleScoreLogs_[index] = battleScoreLogs_[index] with { point = Math.Max(battleScoreLogs_[index].point, point) };
        else battleScoreLogs_.Add(new BattleScoreLog(day, point, 0));
        ref long best = ref apdat_.save.lngs![AppData.SAVEL_BEST_BATTLE_SCORE_POINT];
        best = Math.Max(best, point);
        BattleScoreLog[] latest = [.. battleScoreLogs_.OrderByDescending(log => log.entryDayNumber).Take(MAX_SCORE_LOG_NUM)];
        battleScoreLogs_.Clear();
        battleScoreLogs_.AddRange(latest);
    }

    public void UpdateBattleScoreRanking(int dayNumber, int rank)
    {
        int index = battleScoreLogs_.FindIndex(log => log.entryDayNumber == dayNumber);
        if (index >= 0 && battleScoreLogs_[index].rank == 0)
            battleScoreLogs_[index] = battleScoreLogs_[index] with { rank = rank };
        ref int best = ref apdat_.save.ints![AppData.SAVEI_BEST_BATTLE_SCORE_RANK];
        if (rank > 0 && (best < 1 || rank < best)) best = rank;
    }

    /// <summary>Shows the result of yesterday's ranking, once a day.</summary>
    /// <param name="force">Whether to look for the result again if that was done today already.</param>
    public void CheckRanking(bool force)
    {
        int today = AppData.GetDayNumber();
        if (force || today != todayNumber_) IsBattleScoreChecked = false;
        todayNumber_ = today;
        int yesterday = today - 1, sent = SendDay;
        if (IsBattleScoreChecked || sent < 1) return;
        if (sent == yesterday)
        {
            // IsBattleScoreChecked isn't set here: the screen that shows the result does so.
            if (yesterday >= apdat_.save.ints![AppData.SAVEI_BATTLE_SCORE_RECIEVE_DAY])
                apdat_.Show(SubForm.CreateBattleScoreRankingResult());
            return;
        }
        if (sent < yesterday && sent == ScoreDay)
        {
            ResetBattleScore();
            apdat_.ExecEvent(EVENT_BATTLE_SCORE_LATE);
        }
        IsBattleScoreChecked = true;
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, frame_);
        StreamUtil.WriteInt(stream, battleScoreLogs_.Count);
        foreach (BattleScoreLog log in battleScoreLogs_)
        {
            StreamUtil.WriteInt(stream, log.entryDayNumber);
            StreamUtil.WriteInt(stream, log.rank);
            StreamUtil.WriteLong(stream, log.point);
        }
    }

    public override void Deserialize(InputStream stream)
    {
        frame_ = StreamUtil.ReadInt(stream);
        battleScoreLogs_.Clear();
        for (int count = EntityUtil.ReadCount(stream); count > 0; count--)
        {
            (int day, int rank) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
            battleScoreLogs_.Add(new BattleScoreLog(day, StreamUtil.ReadLong(stream), rank));
        }
    }

    // Offered, but not used by this game.

    public void SubBattleScore(long point) => AddBattleScore(-point);
}
