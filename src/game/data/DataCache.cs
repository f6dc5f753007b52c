namespace data;

/// <summary>
/// Rows that the rules themselves need, such as the builders' hammer. Each is looked for once, by its type, category or flags.
/// What isn't found is looked for again at the next use.
/// </summary>
public static class DataCache
{
    private sealed class Found
    {
        public MapChipData[]? groundData;
        public MapChipData? sideData;
        public MapChipData? hideData;
        public MapChipData? burnmarkData;
        public JobData? kingData;
        public EquipData? emptyWeapon;
        public EquipData? emptyShield;
        public EquipData? emptyBody;
        public EquipData? emptyHead;
        public EquipData? emptyAccessory;
        public EquipData? hammer;
        public ulong? raisedParams;
        public ItemData? jobTicket;
        public ItemData? equipTicket;
        public ItemData? chipTicket;
        public ItemData? itemTicket;
        public ItemData? friendTicket;
        public ItemData? goldCoin;
        public ItemData? silverCoin;
        public ItemData? copperCoin;
        public MapChipData? dadodDungeon;
        public SkillData? bowNormalAttack;
        public SkillData? gunNormalAttack;
    }

    private static Found found_ = new();

    /// <summary>
    /// Called when the tables have been read anew, such as in another language or by a test: the rows found before belong to the
    /// old tables.
    /// </summary>
    internal static void Forget() => found_ = new Found();

    /// <summary>All kinds of ground.</summary>
    public static MapChipData[] groundData => found_.groundData ??=
        [.. Data.mapChipData.Where(row => row is { type: MapChipData.TYPE_TERRAIN, category: MapChipData.CATEGORY_GROUND })];

    public static MapChipData? hideData => found_.hideData ??= MapChipData.FirstDataTypeOf(MapChipData.TYPE_HIDE);

    public static MapChipData? burnmarkData => found_.burnmarkData ??= MapChipData.FirstDataTypeOf(MapChipData.TYPE_BURNMARK);

    public static JobData? kingData => found_.kingData ??= Array.Find(Data.jobData, row => row?.isKing == true);

    /// <summary>The piece of equipment that stands for an empty hand.</summary>
    public static EquipData? emptyWeapon => found_.emptyWeapon ??= Array.Find(
        Data.equipData, row => row is { category: EquipData.CATEGORY_WEAPON } && row.Check(EquipData.FLAG_EMPTY));

    public static EquipData? emptyShield => found_.emptyShield ??= FindEmpty(EquipData.TYPE_SHIELD);

    public static EquipData? emptyBody => found_.emptyBody ??= FindEmpty(EquipData.TYPE_BODY);

    public static EquipData? emptyHead => found_.emptyHead ??= FindEmpty(EquipData.TYPE_HEAD);

    public static EquipData? emptyAccessory => found_.emptyAccessory ??= FindEmpty(EquipData.TYPE_ACCESSORY);

    /// <summary>What builders hold.</summary>
    public static EquipData? hammer => found_.hammer ??= Array.Find(Data.equipData, row => row?.Check(EquipData.FLAG_BUILD) == true);

    /// <summary>A bit for each parameter that any piece of equipment raises. For all other parameters nobody's equipment needs to be looked at.</summary>
    public static ulong raisedParams => found_.raisedParams ??= Data.equipData.Aggregate(0UL, (all, row) => all | (row?.raisedParams ?? 0));

    public static ItemData? jobTicket => found_.jobTicket ??= FindTicket(ItemData.TYPE_JOB_TICKET);

    public static ItemData? equipTicket => found_.equipTicket ??= FindTicket(ItemData.TYPE_EQUIP_TICKET);

    public static ItemData? chipTicket => found_.chipTicket ??= FindTicket(ItemData.TYPE_CHIP_TICKET);

    public static ItemData? itemTicket => found_.itemTicket ??= FindTicket(ItemData.TYPE_ITEM_TICKET);

    public static ItemData? friendTicket => found_.friendTicket ??= FindTicket(ItemData.TYPE_FRIEND_TICKET);

    public static ItemData? goldCoin => found_.goldCoin ??= FindItem(ItemData.TYPE_COIN_GOLD);

    public static ItemData? silverCoin => found_.silverCoin ??= FindItem(ItemData.TYPE_COIN_SILVER);

    public static ItemData? copperCoin => found_.copperCoin ??= FindItem(ItemData.TYPE_COIN_COPPER);

    public static MapChipData? dadodDungeon => found_.dadodDungeon ??= MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_DUNGEON_DADOD);

    public static SkillData? bowNormalAttack => found_.bowNormalAttack ??= FindSkill(SkillData.FLAG_FOR_BOW_NORMAL_ATTACK);

    public static SkillData? gunNormalAttack => found_.gunNormalAttack ??= FindSkill(SkillData.FLAG_FOR_GUN_NORMAL_ATTACK);

    private static EquipData? FindEmpty(int type) =>
        Array.Find(Data.equipData, row => row?.type == type && row.Check(EquipData.FLAG_EMPTY));

    private static ItemData? FindItem(int type) => Array.Find(Data.itemData, row => row?.type == type);

    private static ItemData? FindTicket(int type) =>
        Array.Find(Data.itemData, row => row?.type == type && row.category == ItemData.CATEGORY_TICKET);

    private static SkillData? FindSkill(int flag) => Array.Find(Data.skillData, row => row?.Check(flag) == true);

    // Offered, but not used by this game.

    public static MapChipData? sideData => found_.sideData ??= MapChipData.FirstDataTypeOf(MapChipData.TYPE_SIDE);
}
