/*
 * Rolls what a single monster leaves: at most one experience prize, then perhaps treasures.
 * RollPrizes is an iterator, so the dice fall while the caller enumerates, and enumerating the
 * result again rolls anew.
 */
namespace ecs;

public sealed partial class BattleSystem
{
    public enum PrizeType
    {
        Treasure = 0,
        Exp = 1,
    }

    /// <summary>What an opponent leaves: a treasure, or experience for one parameter.</summary>
    public record struct Prize(PrizeType type, int dataId, int paramId, int value);

    private const int BonusDropsMax = 3;

    /// <summary>What one of an area's monsters leaves.</summary>
    /// <param name="bonus">One of BONUS_CHANCE_….</param>
    internal static IEnumerable<Prize> RollPrizes(MonsterData data, int level, int bonus)
    {
        int paramId = data.RandomChoiceExpParamId(level);
        if (paramId != -1) yield return new Prize(PrizeType.Exp, 0, paramId, data.GetExp(paramId, level) * (bonus == BONUS_CHANCE_EXP ? 2 : 1));
        if (data.dropDataType != MonsterData.DROP_DATA_TYPE_TREASURE) yield break;
        bool isBonus = bonus == BONUS_CHANCE_TREASURE;
        // The treasure bonus replaces the rate and the number, but a monster without a treasure
        // drop has already left above.
        if (!Random.Hits(isBonus ? Define.BOSS_BATTLE_BONUS_CHANCE_TREASURE_DROP_RATE : data.dropRate)) yield break;
        for (int i = isBonus ? Random.Rand(1, BonusDropsMax) : 1; i > 0; i--)
            yield return new Prize(PrizeType.Treasure, data.dropDataId, parameter.Param.Treasure, 0);
    }
}
