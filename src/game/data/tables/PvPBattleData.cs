namespace data;

/// <summary>A rank of the arena, which is the row's id.</summary>
public sealed class PvPBattleData : BaseData
{
    private const int MaxRankBonus = 25;

    public int levelUpBorder { get; set; }
    /// <summary>How many points must be lost to fall to the rank below.</summary>
    public int levelDownBorder { get; set; }
    public int plusPointBase { get; set; }
    public int minusPointBase { get; set; }
    /// <summary>The script that gives the reward for rising from this rank to the next.</summary>
    public int[][]? bonusItem { get; set; }

    public static PvPBattleData GetData(int rank) => Data.pvPBattleData[rank];

    /// <summary>The points of a battle. Stronger opponents bring more and cost less.</summary>
    public static int GetExp(bool win, int ownRank, int targetRank)
    {
        int bonus = Math.Clamp((targetRank - ownRank) * 2, 0, MaxRankBonus);
        PvPBattleData row = GetData(ownRank);
        return win ? Math.Max(bonus + row.plusPointBase, 0) : Math.Min(bonus - row.minusPointBase, 0);
    }

    /// <summary>Progress towards the next rank in percent; with negative points, towards the rank below.</summary>
    public static int GetRate(int rank, int points)
    {
        int scale = points >= 0 ? GetData(rank).levelUpBorder : GetData(rank).levelDownBorder;
        return scale == 0 ? 0 : points * 100 / scale;
    }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        row.skip();
        levelUpBorder = row.GetInt();
        levelDownBorder = row.GetInt();
        plusPointBase = row.GetInt();
        minusPointBase = row.GetInt();
        bonusItem = row.GetIntDoubleArray();
    }
}
