/*
 * Defines the columns of a valuable's table row, with the numbers that its type and flag columns
 * are compared against. Load fills the properties from a row, and the other half of the class
 * works on them: the sale checks read the flags and saleTerm, the price comes from coinPrice, and
 * each stock change is reported under bonusType.
 */
namespace data;

public sealed partial class ValuableData
{
    /// <summary>
    /// Ceiling for the owned pieces: adding 5 to a stock of 998 leaves 999, and a full stock also
    /// takes the valuable off sale.
    /// </summary>
    public const int MAX_STOCK = 999;

    public const int VALUABLE_CATEGORY_LIMIT = 1;
    public const int VALUABLE_COST_DOWN = 2;
    public const int VALUABLE_TIME_CUT_DOWN = 3;

    /// <summary>
    /// Values for bonusType. This one also ties the sale to whether towns can still raise their
    /// limit.
    /// </summary>
    public const int VALUABLE_TYPE_TOWN_RANK = 1;
    public const int VALUABLE_TYPE_ITEM_MAX = 2;
    public const int VALUABLE_TYPE_POTENTIAL_UP = 3;
    public const int VALUABLE_TYPE_BOSS_CONQUEST_MEMBERS_NUM_MAX = 4;
    public const int VALUABLE_TYPE_DUNGEON_CONQUEST_MEMBERS_NUM_MAX = 5;
    public const int VALUABLE_TYPE_CONSTRUCTION_UP = 6;
    public const int VALUABLE_TYPE_ALL_RESIDENTS_MAX_HP_UP = 7;
    public const int VALUABLE_TYPE_ALL_RESIDENTS_MAX_MP_UP = 8;
    public const int VALUABLE_TYPE_ALL_RESIDENTS_MAX_ENERGY_UP = 9;
    public const int VALUABLE_TYPE_ALL_RESIDENTS_ATTACK_UP = 10;
    public const int VALUABLE_TYPE_ALL_RESIDENTS_DEFENSE_UP = 11;
    public const int VALUABLE_TYPE_ALL_FACILITIES_HP_UP = 12;
    public const int VALUABLE_TYPE_DISPATCH_COST_DOWN = 13;
    public const int VALUABLE_TYPE_BUILD_COST_DOWN = 14;
    public const int VALUABLE_TYPE_TIME_CUT_DOWN = 15;
    public const int VALUABLE_TYPE_DIA_COST_DOWN = 16;
    /// <summary>
    /// One past the last type, so it has to move when a type is added.
    /// </summary>
    public const int VALUABLE_TYPE_END = 17;

    /// <summary>
    /// Bits that can be combined: a flag of 3 means on sale in the shop, but only until one has
    /// been bought or is in stock.
    /// </summary>
    public const int FLAG_SHOP_SALE = 0x1;
    public const int FLAG_SELL_ONLY_ONCE = 0x2;
    public const int FLAG_PRICE_RAISE = 0x4;

    public string name { get; set; } = "";
    public int type { get; set; }
    public int sortId { get; set; }
    public int rank { get; set; }
    public int iconU { get; set; }
    public int iconV { get; set; }
    /// <summary>Condition script that puts the valuable on sale.</summary>
    public int[][]? saleTerm { get; set; }
    /// <summary>The price in glints.</summary>
    public int coinPrice { get; set; }
    /// <summary>Condition script that a purchase must pass; its requirements are consumed on purchase.</summary>
    public int[][]? buyTerm { get; set; }
    public string explain { get; set; } = "";
    public int bonusCategory { get; set; }
    public int bonusType { get; set; }
    /// <summary>Smallest bonus value of one piece.</summary>
    public int bonusMinValue { get; set; }
    /// <summary>Largest bonus value of one piece.</summary>
    public int bonusMaxValue { get; set; }

    /// <summary>
    /// The reads follow the column order of the table, so a new column needs its read at the same
    /// position here. The flag comes last.
    /// </summary>
    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        type = row.GetInt();
        sortId = row.GetInt();
        rank = row.GetInt();
        iconU = row.GetInt();
        iconV = row.GetInt();
        saleTerm = row.GetIntDoubleArray();
        coinPrice = row.GetInt();
        buyTerm = row.GetIntDoubleArray();
        explain = row.GetString();
        bonusCategory = row.GetInt();
        bonusType = row.GetInt();
        bonusMinValue = row.GetInt();
        bonusMaxValue = row.GetInt();
        flag = row.GetInt();
    }
}
