namespace data;

public sealed partial class FacilityData
{
    public const int COMBINATION_NONE = 0;
    public const int COMBINATION_STACK = 1;
    public const int COMBINATION_NEIGHBOR = 2;

    public const int QUEUE_INFINITE = -1;

    public const int COST_TYPE_INDEX = 0;
    public const int MIN_COST_NUM_INDEX = 1;
    public const int MAX_COST_NUM_INDEX = 2;

    public const int HP_TYPE_HP = 0;
    public const int HP_TYPE_STOCK = 1;

    public const int LEVEL_UP_TYPES_NUM_MAX = 4;
    public const int MAX_LEVEL = Define.FACILITY_MAX_LEVEL;

    public const int FLAG_INFINITE_STOCK = 0x1;
    public const int FLAG_TOWN_AREA_EXPAND = 0x2;
    public const int FLAG_USE = 0x4;
    public const int FLAG_CRAFTABLE = 0x8;
    public const int FLAG_INIT_LOCK = 0x10;
    public const int FLAG_NO_LVUP = 0x20;
    public const int FLAG_BELONG = 0x40;
    public const int FLAG_NO_FACILITY_COMPONENT = 0x80;
    public const int FLAG_GUEST_USABLE = 0x100;
    public const int FLAG_LAND_S = 0x200;
    public const int FLAG_LAND_M = 0x400;
    public const int FLAG_LAND_L = 0x800;
    public const int FLAG_LAND_XL = 0x1000;
    public const int FLAG_ASSIGNABLE = 0x2000;
    public const int FLAG_RESEARCHABLE = 0x4000;
    public const int FLAG_LODGER_ASSIGNABLE = 0x8000;
    public const int FLAG_MONSTER_EGG_SETTABLE = 0x10000;
    public const int FLAG_FOR_MONSTER = 0x20000;
    public const int FLAG_FOR_ADVENTURER = 0x40000;
    public const int FLAG_FOR_FRIEND = 0x80000;
    public const int FLAG_NO_VALUABLE_EFFECT = 0x100000;
    public const int FLAG_NO_AROUND_EFFECT = 0x200000;
    public const int FLAG_USER_FLIP_HORIZONTAL = 0x400000;
    public const int FLAG_USER_FLIP_FRONT_AND_BACK = 0x800000;
    public const int FLAG_TREASURE_ANALYZABLE = 0x1000000;
    public const int FLAG_SPECIAL_FACILITY = 0x2000000;
    public const int FLAG_FULL_RECOVERY_FACILITY = 0x4000000;
    public const int FLAG_EXTRA_RECOVERY_FACILITY = 0x8000000;
    public const int FLAG_SURVEYABLE = 0x10000000;
    public const int FLAG_AUTO_SERVICE = 0x20000000;
    public const int FLAG_EVOLUTION_ONLY = 0x40000000;

    /// <summary>
    /// The facility's kind, in the numbering of the map-chip categories: for example 17 warehouse, 35 town hall, 31 and 104 the
    /// two store-shelf kinds.
    /// </summary>
    public int type { get; set; }
    /// <summary>The table has this column, but nothing uses it.</summary>
    public int exp { get; set; }
    /// <summary>Build cost while the realm's best town has rank 1, one entry per point type; index = point type.</summary>
    public int[] minCosts { get; set; } = null!;
    public int[] maxCosts { get; set; } = null!;
    /// <summary>The prices for customers and for the player, indexed by <see cref="SellTarget"/>.</summary>
    public int[] prices { get; set; } = null!;
    /// <summary>A related row of another table; for the farm category it is the terrain row of the crop.</summary>
    public int dataId { get; set; }
    /// <summary>How the parts listed in <see cref="chips"/> are arranged, such as one on top of the other.</summary>
    public int combinatoin { get; set; }
    /// <summary>Map-chip id of the chip that this facility is a part of.</summary>
    public int parentChipId { get; set; }
    /// <summary>Map-chip ids of the extra chips that make up the facility, in placing order.</summary>
    public int[] chips { get; set; } = null!;
    /// <summary>Wall row drawn for the facility; -1 none.</summary>
    public int wall { get; set; }
    /// <summary>Construction time in frames.</summary>
    public int constructionTime { get; set; }
    /// <summary>Maximum hit points at level 1.</summary>
    public int minHp { get; set; }
    public int maxHp { get; set; }
    /// <summary>Stock at the start of a game.</summary>
    public int initNum { get; set; }
    /// <summary>Radius in cells within which the facility acts.</summary>
    public int validRange { get; set; }
    /// <summary>Priority when a resident chooses among facilities (highest first).</summary>
    public int usePriority { get; set; }
    /// <summary>The animation a resident plays while using, crafting at or recovering in the facility.</summary>
    public int motion { get; set; }
    /// <summary>Drawing offset along x. <see cref="GetOffsetX"/> turns it with the facility.</summary>
    public int offsetX { get; set; }
    public int offsetY { get; set; }
    /// <summary>Drawing offset along z. <see cref="GetOffsetZ"/> turns it with the facility.</summary>
    public int offsetZ { get; set; }
    /// <summary>Frames between two recovery steps of a resident using the facility (values below 1 count as 1).</summary>
    public int recoveryIntervalFrame { get; set; }
    /// <summary>Recovery per step for the parameters HP (10), MP (11) and Energy (12), in that order.</summary>
    public int[] recoveryRates { get; set; } = null!;
    /// <summary>One pair [base, increase per level] per parameter, row i for parameter id 10 + i.</summary>
    public int[][] bonusParameters { get; set; } = null!;
    public int aroundEffectCategory1 { get; set; }
    public int aroundEffectType1 { get; set; }
    public int aroundEffectMinValue1 { get; set; }
    public int aroundEffectMaxValue1 { get; set; }
    public int aroundEffectCategory2 { get; set; }
    public int aroundEffectType2 { get; set; }
    public int aroundEffectMinValue2 { get; set; }
    public int aroundEffectMaxValue2 { get; set; }
    public int aroundEffectCategory3 { get; set; }
    public int aroundEffectType3 { get; set; }
    public int aroundEffectMinValue3 { get; set; }
    public int aroundEffectMaxValue3 { get; set; }
    /// <summary>Row of the item-group table that lists the items a level-up consumes, per level.</summary>
    public int levelupItemGroupId { get; set; }
    /// <summary>Level-up cost at level 1, one entry per point type (index = point type).</summary>
    public int[] minLvupCosts { get; set; } = null!;
    public int[] maxLvupCosts { get; set; } = null!;
    /// <summary>Level-up time in seconds at level 1.</summary>
    public int minLvupTimeSeconds { get; set; }
    public int maxLvupTimeSeconds { get; set; }
    /// <summary>Production capacity at level 1.</summary>
    public int minProductCapacity { get; set; }
    public int maxProductCapacity { get; set; }
    /// <summary>Production time in seconds at level 1.</summary>
    public int minProductTimeSeconds { get; set; }
    public int maxProductTimeSeconds { get; set; }
    /// <summary>The point type that calling a ship to a port costs.</summary>
    public int workCostType { get; set; }
    public int minWorkCost { get; set; }
    public int maxWorkCost { get; set; }
    public int minWorkEffect { get; set; }
    public int maxWorkEffect { get; set; }
    /// <summary>Work time in seconds at level 1.</summary>
    public int minWorkTimeSeconds { get; set; }
    public int maxWorkTimeSeconds { get; set; }
    /// <summary>Number of staff places of one facility.</summary>
    public int capacity { get; set; }
    /// <summary>Longest queue of residents waiting to use it; QUEUE_INFINITE -1 means no limit.</summary>
    public int maxQueue { get; set; }
    /// <summary>Use-count limit at level 1.</summary>
    public int minUseCountLimit { get; set; }
    public int maxUseCountLimit { get; set; }
    /// <summary>Item that lifts a reached use-count limit; -1 none.</summary>
    public int useCountLimitUnlockItemId { get; set; }
    /// <summary>How many pieces of <see cref="useCountLimitUnlockItemId"/> it takes to lift the limit once.</summary>
    public int useCountLimitUnlockItemNum { get; set; }
    public int craftTermStudioLevel { get; set; }
    public int craftTermIntelligence { get; set; }
    public int craftTimeSeconds { get; set; }
    /// <summary>How readily attacking monsters choose the facility as a target. The effect of neighbours lowers it.</summary>
    public int attackPriority { get; set; }
    public int maxUseCountOneDay { get; set; }
    /// <summary>
    /// Craft group: a resident using the facility may make an item of the item table with the same craft group; -1 none.
    /// </summary>
    public int craftGroup { get; set; }
    /// <summary>Explanation shown in menus.</summary>
    public string explain { get; set; } = "";
    /// <summary>Event row offered as a hint at the facility, which then shows a hint mark; -1 none.</summary>
    public int hintEvent { get; set; }
    /// <summary>Map-chip id this facility can evolve into; -1 none.</summary>
    public int evolutionChipId { get; set; }
    /// <summary>Vehicle row rented out by the facility; -1 none.</summary>
    public int vehicleId { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        type = row.GetInt();
        exp = row.GetInt();
        minCosts = row.GetIntArray()!;
        maxCosts = row.GetIntArray()!;
        prices = row.GetIntArray()!;
        dataId = row.GetInt();
        combinatoin = row.GetInt();
        parentChipId = row.GetInt();
        chips = row.GetIntArray()!;
        wall = row.GetInt();
        constructionTime = row.GetInt();
        minHp = row.GetInt();
        maxHp = row.GetInt();
        initNum = row.GetInt();
        validRange = row.GetInt();
        usePriority = row.GetInt();
        motion = row.GetInt();
        offsetX = row.GetInt();
        offsetY = row.GetInt();
        offsetZ = row.GetInt();
        recoveryIntervalFrame = row.GetInt();
        recoveryRates = row.GetIntArray()!;
        bonusParameters = row.GetIntDoubleArray()!;
        aroundEffectCategory1 = row.GetInt();
        aroundEffectType1 = row.GetInt();
        aroundEffectMinValue1 = row.GetInt();
        aroundEffectMaxValue1 = row.GetInt();
        aroundEffectCategory2 = row.GetInt();
        aroundEffectType2 = row.GetInt();
        aroundEffectMinValue2 = row.GetInt();
        aroundEffectMaxValue2 = row.GetInt();
        aroundEffectCategory3 = row.GetInt();
        aroundEffectType3 = row.GetInt();
        aroundEffectMinValue3 = row.GetInt();
        aroundEffectMaxValue3 = row.GetInt();
        levelupItemGroupId = row.GetInt();
        minLvupCosts = row.GetIntArray()!;
        maxLvupCosts = row.GetIntArray()!;
        minLvupTimeSeconds = row.GetInt();
        maxLvupTimeSeconds = row.GetInt();
        minProductCapacity = row.GetInt();
        maxProductCapacity = row.GetInt();
        minProductTimeSeconds = row.GetInt();
        maxProductTimeSeconds = row.GetInt();
        workCostType = row.GetInt();
        minWorkCost = row.GetInt();
        maxWorkCost = row.GetInt();
        minWorkEffect = row.GetInt();
        maxWorkEffect = row.GetInt();
        minWorkTimeSeconds = row.GetInt();
        maxWorkTimeSeconds = row.GetInt();
        capacity = row.GetInt();
        maxQueue = row.GetInt();
        minUseCountLimit = row.GetInt();
        maxUseCountLimit = row.GetInt();
        useCountLimitUnlockItemId = row.GetInt();
        useCountLimitUnlockItemNum = row.GetInt();
        craftTermStudioLevel = row.GetInt();
        craftTermIntelligence = row.GetInt();
        craftTimeSeconds = row.GetInt();
        attackPriority = row.GetInt();
        maxUseCountOneDay = row.GetInt();
        craftGroup = row.GetInt();
        explain = row.GetString();
        hintEvent = row.GetInt();
        evolutionChipId = row.GetInt();
        vehicleId = row.GetInt();
        flag = row.GetInt();
    }
}
