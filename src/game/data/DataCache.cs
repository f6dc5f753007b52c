namespace data;

/// <summary>
/// Rows with a fixed part in the rules. The tables mark them by type, category or flags; each is looked for once. What isn't found
/// is looked for again at the next use.
/// </summary>
public static class DataCache
{
    private static MapChipData[]? groundData_;
    private static MapChipData? sideData_;
    private static MapChipData? hideData_;
    private static MapChipData? burnmarkData_;
    private static JobData? kingData_;
    private static EquipData? emptyWeapon_;
    private static EquipData? emptyShield_;
    private static EquipData? emptyBody_;
    private static EquipData? emptyHead_;
    private static EquipData? emptyAccessory_;
    private static EquipData? hammer_;
    private static ItemData? jobTicket_;
    private static ItemData? equipTicket_;
    private static ItemData? chipTicket_;
    private static ItemData? itemTicket_;
    private static ItemData? friendTicket_;
    private static ItemData? goldCoin_;
    private static ItemData? silverCoin_;
    private static ItemData? copperCoin_;
    private static MapChipData? dadodDungeon_;
    private static SkillData? bowNormalAttack_;
    private static SkillData? gunNormalAttack_;

    /// <summary>All kinds of ground.</summary>
    public static MapChipData[] groundData => groundData_ ??=
        [.. Data.mapChipData.Where(row => row is { type: MapChipData.TYPE_TERRAIN, category: MapChipData.CATEGORY_GROUND })];

    public static MapChipData? sideData => sideData_ ??= MapChipData.FirstDataTypeOf(MapChipData.TYPE_SIDE);

    public static MapChipData? hideData => hideData_ ??= MapChipData.FirstDataTypeOf(MapChipData.TYPE_HIDE);

    public static MapChipData? burnmarkData => burnmarkData_ ??= MapChipData.FirstDataTypeOf(MapChipData.TYPE_BURNMARK);

    public static JobData? kingData => kingData_ ??= Array.Find(Data.jobData, row => row?.isKing == true);

    /// <summary>What a hand without a weapon holds. The empty pieces of the other slots are told apart by type.</summary>
    public static EquipData? emptyWeapon => emptyWeapon_ ??= Array.Find(
        Data.equipData, row => row is { category: EquipData.CATEGORY_WEAPON } && row.Check(EquipData.FLAG_EMPTY));

    public static EquipData? emptyShield => emptyShield_ ??= FindEmpty(EquipData.TYPE_SHIELD);

    public static EquipData? emptyBody => emptyBody_ ??= FindEmpty(EquipData.TYPE_BODY);

    public static EquipData? emptyHead => emptyHead_ ??= FindEmpty(EquipData.TYPE_HEAD);

    public static EquipData? emptyAccessory => emptyAccessory_ ??= FindEmpty(EquipData.TYPE_ACCESSORY);

    /// <summary>What builders hold.</summary>
    public static EquipData? hammer => hammer_ ??= Array.Find(Data.equipData, row => row?.Check(EquipData.FLAG_BUILD) == true);

    public static ItemData? jobTicket => jobTicket_ ??= FindTicket(ItemData.TYPE_JOB_TICKET);

    public static ItemData? equipTicket => equipTicket_ ??= FindTicket(ItemData.TYPE_EQUIP_TICKET);

    public static ItemData? chipTicket => chipTicket_ ??= FindTicket(ItemData.TYPE_CHIP_TICKET);

    public static ItemData? itemTicket => itemTicket_ ??= FindTicket(ItemData.TYPE_ITEM_TICKET);

    public static ItemData? friendTicket => friendTicket_ ??= FindTicket(ItemData.TYPE_FRIEND_TICKET);

    public static ItemData? goldCoin => goldCoin_ ??= FindItem(ItemData.TYPE_COIN_GOLD);

    public static ItemData? silverCoin => silverCoin_ ??= FindItem(ItemData.TYPE_COIN_SILVER);

    public static ItemData? copperCoin => copperCoin_ ??= FindItem(ItemData.TYPE_COIN_COPPER);

    public static MapChipData? dadodDungeon => dadodDungeon_ ??= MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_DUNGEON_DADOD);

    public static SkillData? bowNormalAttack => bowNormalAttack_ ??= FindSkill(SkillData.FLAG_FOR_BOW_NORMAL_ATTACK);

    public static SkillData? gunNormalAttack => gunNormalAttack_ ??= FindSkill(SkillData.FLAG_FOR_GUN_NORMAL_ATTACK);

    private static EquipData? FindEmpty(int type) =>
        Array.Find(Data.equipData, row => row?.type == type && row.Check(EquipData.FLAG_EMPTY));

    private static ItemData? FindItem(int type) => Array.Find(Data.itemData, row => row?.type == type);

    private static ItemData? FindTicket(int type) =>
        Array.Find(Data.itemData, row => row?.type == type && row.category == ItemData.CATEGORY_TICKET);

    private static SkillData? FindSkill(int flag) => Array.Find(Data.skillData, row => row?.Check(flag) == true);

    /// <summary>Forgets all, for tests that load other tables.</summary>
    internal static void Reset()
    {
        groundData_ = null;
        sideData_ = hideData_ = burnmarkData_ = dadodDungeon_ = null;
        kingData_ = null;
        emptyWeapon_ = emptyShield_ = emptyBody_ = emptyHead_ = emptyAccessory_ = hammer_ = null;
        jobTicket_ = equipTicket_ = chipTicket_ = itemTicket_ = friendTicket_ = goldCoin_ = silverCoin_ = copperCoin_ = null;
        bowNormalAttack_ = gunNormalAttack_ = null;
    }
}
