/*
 * Holds the columns of one row of the rank table. Load fills them by reading the cells one after
 * another, so its statements must stay in the table's column order. The class's other part derives
 * the stamina interval in milliseconds and the shortened rank-up time from the two time columns
 * here.
 */
namespace data;

public sealed partial class RankData
{
    public int rank { get; set; }
    public int exp { get; set; }
    /// <summary>Time to rise to the next rank, in seconds.</summary>
    public int rankupTimeSeconds { get; set; }
    public int maxResidents { get; set; }
    public int staminaPumpCapacity { get; set; }
    public int staminaCapacity { get; set; }
    /// <summary>Seconds per produced stamina.</summary>
    public int staminaProductTimeSeconds { get; set; }
    public int bonusCoin { get; set; }
    public int bonusCoin2 { get; set; }
    public int maxDangeons { get; set; }
    public int maxEnemies { get; set; }
    public int maxDangeonsEnemies { get; set; }
    public int maxTreasureCapacity { get; set; }
    public int maxItemCapacity { get; set; }
    /// <summary>How many warehouses of each kind a town can have at most.</summary>
    public int[] maxWarehouseNums { get; set; } = null!;

    public override void Load(StringArrayStream row)
    {
        // Each read moves on to the next cell, so a line added, dropped or moved here shifts every
        // value after it.
        id = row.GetInt();
        rank = row.GetInt();
        exp = row.GetInt();
        rankupTimeSeconds = row.GetInt();
        maxResidents = row.GetInt();
        staminaPumpCapacity = row.GetInt();
        staminaCapacity = row.GetInt();
        staminaProductTimeSeconds = row.GetInt();
        bonusCoin = row.GetInt();
        bonusCoin2 = row.GetInt();
        maxDangeons = row.GetInt();
        maxEnemies = row.GetInt();
        maxDangeonsEnemies = row.GetInt();
        maxTreasureCapacity = row.GetInt();
        maxItemCapacity = row.GetInt();
        // The ! has no effect at run time: a null array would be stored as it is and fail only
        // where it's first used.
        maxWarehouseNums = row.GetIntArray()!;
    }
}
