namespace data;

public sealed partial class HouseData
{
    public const int TYPE_HOUSE = 0;
    public const int TYPE_STORE = 1;

    public const int CATEGORY_PRIVATE_HOUSE = 0;
    public const int CATEGORY_KING_HOUSE = 1;
    public const int CATEGORY_WEAPON = 2;
    public const int CATEGORY_ARMOR = 3;
    public const int CATEGORY_ITEM = 4;
    public const int CATEGORY_FURNITURE = 5;
    public const int CATEGORY_SKILL = 6;
    public const int CATEGORY_INN = 7;
    public const int CATEGORY_RESTAURANT = 8;
    public const int CATEGORY_ACCESSORY = 9;
    public const int CATEGORY_RECOVERY = 10;
    public const int CATEGORY_ANALYSIS = 11;
    public const int CATEGORY_RESEARCH = 12;
    public const int CATEGORY_CHURCH = 13;
    public const int CATEGORY_SURVEY = 14;
    public const int CATEGORY_INSECTARIUM = 15;
    public const int CATEGORY_AQUARIUM = 16;
    public const int CATEGORY_ZOO = 17;
    public const int CATEGORY_MUSEUM = 18;

    public const int CRAFT_CATEGORY_EQUIP = 0;
    public const int CRAFT_CATEGORY_ITEM = 1;
    public const int CRAFT_CATEGORY_SKILL = 2;
    public const int CRAFT_CATEGORY_FURNITURE = 3;
    public const int CRAFT_CATEGORY_COLLECTION = 4;

    public const int CRAFT_TYPE_WEAPON = 0;
    public const int CRAFT_TYPE_ARMOR = 1;
    public const int CRAFT_TYPE_ACCESSORY = 2;
    public const int CRAFT_TYPE_ITEM = 3;
    public const int CRAFT_TYPE_SKILL = 4;
    public const int CRAFT_TYPE_FURNITURE = 5;
    public const int CRAFT_TYPE_FOOD = 6;
    public const int CRAFT_TYPE_ART = 7;

    public const int EQUIP_EXP_TYPE_NONE = 0;
    public const int EQUIP_EXP_TYPE_WEAPON = 1;
    public const int EQUIP_EXP_TYPE_SHIELD = 2;
    public const int EQUIP_EXP_TYPE_HEAD = 3;
    public const int EQUIP_EXP_TYPE_ACCESSORY = 4;

    public const int FLAG_CRAFTABLE = 0x1;
    public const int FLAG_FIX_BUILD = 0x2;
    public const int FLAG_HIDE = 0x4;
    public const int FLAG_SILVER_PAYMENT = 0x8;
    public const int FLAG_ADVANCE_PAYMENT = 0x10;
    public const int FLAG_COLLECTABLE = 0x20;
    public const int FLAG_ADDITION_SHELF_FIXED = 0x40;

    public int type { get; set; }
    public int category { get; set; }
    public string name { get; set; } = "";
    /// <summary>Building cost per currency; index = currency number.</summary>
    public int[] costs { get; set; } = null!;
    /// <summary>Job group allowed in the building; -1 any.</summary>
    public int jobGroup { get; set; }
    /// <summary>Job category allowed; -1 any.</summary>
    public int jobCategory { get; set; }
    /// <summary>Residents the building holds, indexed by the size of its land plot (0 to 3).</summary>
    public int[] capacity { get; set; } = null!;
    /// <summary>How many beds for guests (category 29) the building may have, indexed by the size of its land plot.</summary>
    public int[] maxExtraBedPlacementNums { get; set; } = null!;
    /// <summary>How many store shelves (categories 31 and 104) the building may have, indexed by the size of its land plot.</summary>
    public int[] maxStoreShelfPlacementNums { get; set; } = null!;
    /// <summary>How many monster rooms (category 83) the building may have, indexed by the size of its land plot.</summary>
    public int[] maxMonsterRoomPlacementNums { get; set; } = null!;
    public int res { get; set; }
    public int img { get; set; }
    /// <summary>Map-chip id of the bed placed when the building is set up.</summary>
    public int bedId { get; set; }
    /// <summary>Map-chip id of its studio.</summary>
    public int studioId { get; set; }
    /// <summary>Map-chip id of its register (counter).</summary>
    public int regiId { get; set; }
    /// <summary>Map-chip id of its shelf; an exhibition shelf (category 104) placed on the plot must be this chip.</summary>
    public int shelfId { get; set; }
    /// <summary>Map-chip id of its storage.</summary>
    public int storageId { get; set; }
    public int floorId { get; set; }
    public int fenceId { get; set; }
    public int craftCategory { get; set; }
    public int craftType { get; set; }
    /// <summary>The material that its staff carry from a warehouse to the building's material place.</summary>
    public int materialType { get; set; }
    /// <summary>
    /// How much of <see cref="materialType"/> the building uses in a month of the realm's calendar. With less, its staff don't begin to work; and one trip
    /// carries at most so much.
    /// </summary>
    public int materialPoint { get; set; }
    /// <summary>Hour of the game clock at which it opens.</summary>
    public int openingHour { get; set; }
    public int closingHour { get; set; }
    /// <summary>Which equipment of a shopping customer gains experience.</summary>
    public int equipExpType { get; set; }
    /// <summary>Lowest job rank allowed; -1 any.</summary>
    public int jobRank { get; set; }
    /// <summary>What the building is good for, in two lines.</summary>
    public string explain { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        type = row.GetInt();
        category = row.GetInt();
        name = row.GetString();
        costs = row.GetIntArray()!;
        jobGroup = row.GetInt();
        jobCategory = row.GetInt();
        capacity = row.GetIntArray()!;
        maxExtraBedPlacementNums = row.GetIntArray()!;
        maxStoreShelfPlacementNums = row.GetIntArray()!;
        maxMonsterRoomPlacementNums = row.GetIntArray()!;
        res = row.GetInt();
        img = row.GetInt();
        bedId = row.GetInt();
        studioId = row.GetInt();
        regiId = row.GetInt();
        shelfId = row.GetInt();
        storageId = row.GetInt();
        floorId = row.GetInt();
        fenceId = row.GetInt();
        craftCategory = row.GetInt();
        craftType = row.GetInt();
        materialType = row.GetInt();
        materialPoint = row.GetInt();
        openingHour = row.GetInt();
        closingHour = row.GetInt();
        equipExpType = row.GetInt();
        jobRank = row.GetInt();
        flag = row.GetInt();
        explain = row.GetString();
    }
}
