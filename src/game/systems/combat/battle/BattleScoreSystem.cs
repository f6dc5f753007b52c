using lumet.tarn.ecs;
using model.battle;
using model.conquest;

namespace ecs;

public sealed partial class BattleScoreSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }

    public void UpdateBattleScore(AttackResult<Entity> result, bool allysAttack) { }

    public void UpdateBattleScore(AttackResult<GameObject> result, bool allysAttack) { }

    public void AddBattleScore(long point) { }

    public void SubBattleScore(long point) => AddBattleScore(-point);

    public void ResetBattleScore() { }

    public long GetBattleScore() => 0;

    public bool IsSentBattleScoreToday() => false;

    public void AddBattleScoreLog(int day, long point) { }

    public void UpdateBattleScoreRanking(int dayNumber, int rank) { }

    public static bool IsEnabledTime() => true;

    public void CheckRanking(bool force) { }

    public bool IsBattleScoreChecked { get; set; }
}
