/*
 * Converts a rank's times for use in play, shortening the rank-up time by the percentage that
 * ValuableSystem reports.
 */
namespace data;

/// <summary>What a town of a rank may have.</summary>
public sealed partial class RankData : BaseData
{
    public long staminaProductTimeMillis => staminaProductTimeSeconds * 1000;

    public int GetRankupTimeSeconds()
    {
        int cut = ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_TIME_CUT_DOWN);
        // Multiplying before dividing keeps the precision: a cut of 20 turns 90 seconds into 80 *
        // 90 / 100 = 72. A cut of 100 still leaves 1 second.
        return Math.Max((100 - cut) * rankupTimeSeconds / 100, 1);
    }

    public long GetRankupTimeMillis() => GetRankupTimeSeconds() * 1000;
}
