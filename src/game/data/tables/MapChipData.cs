namespace data;

/// <summary>
/// Anything that occupies cells of the map: ground, roads, plants, buildings, furniture. Stock, price and crafting terms are
/// those of its facility row, so chips that refer to the same one share them.
/// </summary>
public sealed partial class MapChipData : BaseData, IName, IStock, IPrice, IGroup, IRank, ICraft
{
    public static readonly string[] TAB_NAMES = Define.BUILD_TAB_NAMES;

    private int craftCount_;

    /// <summary>The empty row when the chip is no facility.</summary>
    public FacilityData facilityData =>
        relatedDataType == RELATED_DATA_FACILITY && relatedDataId != -1 ? Data.facilityData[relatedDataId] : FacilityData.nullData;

    /// <summary>The terrain that the chip is; for a field the terrain of its crop. An empty row for all other chips.</summary>
    public TerrainData terrainData
    {
        get
        {
            if (category == CATEGORY_FARM && facilityData.dataId is var crop and not -1) return Data.terrainData[crop];
            return relatedDataType == RELATED_DATA_TERRAIN && relatedDataId != -1 ? Data.terrainData[relatedDataId] : TerrainData.nullData;
        }
    }

    public WallData wallData => facilityData.wall is var wall and not -1 ? Data.wallData[wall] : WallData.nullData;

    public int stock => facilityData.stock;

    public int maxStock => facilityData.maxStock;

    public void AddStock(int value) => facilityData.AddStock(value);

    public void SubStock(int value) => facilityData.SubStock(value);

    public int GetPrice(SellTarget target) => facilityData.GetPrice(target);

    public int CraftTimeSec => facilityData.craftTimeSeconds;

    public int CraftTermStudioLevel => facilityData.craftTermStudioLevel;

    public int CraftTermIntelligence => facilityData.craftTermIntelligence;

    public bool IsCraftable => facilityData.Check(FacilityData.FLAG_CRAFTABLE);

    public bool IsCrafted => craftCount_ > 0;

    public void AddCraftCount(int value) => craftCount_ += value;

    public int harvestHpMax => relatedDataId == -1 ? 0 : terrainData.hp;

    public bool needsConstruction => !Check(FLAG_NO_CONSTRUCTION);

    public int GetMaxHp(int limitLevel) =>
        relatedDataId == -1 ? 0 : category == CATEGORY_DUNGEON ? terrainData.hp : facilityData.GetMaxHp(limitLevel);

    public string GetExplain() => category switch
    {
        CATEGORY_DESTRUCT => Define.DESTRUCT_COMMAND_EXPLAIN,
        CATEGORY_REPLACE => Define.REPLACE_COMMAND_EXPLAIN,
        _ => facilityData.explain,
    };

    /// <summary>The explanation without its line breaks, which are made for narrow boxes.</summary>
    public string GetFlowingExplain() => Language.JoinLines(GetExplain());

    public bool IsFriendCenter => category == CATEGORY_FRIEND_CENTER;

    /// <summary>
    /// Whether the building needs other players, so that it does nothing while the game has no server. Hunts and the player's own
    /// records work without one.
    /// </summary>
    public bool needsServer => category is CATEGORY_FRIEND_CENTER or CATEGORY_TRIAL_SHOP or CATEGORY_COLOSSEUM or CATEGORY_RANKING || facilityData.forFriend;

    public bool IsMonterFarm => category == CATEGORY_MONSTER_FARM;
    public bool IsMonterMix => category == CATEGORY_MONSTER_MIX;
    public bool IsDadodDungeon => category == CATEGORY_DUNGEON_DADOD;
    public bool IsLumetDungeon => category == CATEGORY_DUNGEON_LUMET;
    public bool IsDateSpot => category == CATEGORY_DATE_SPOT;

    public static bool IsShelfForStore(int category) => category is CATEGORY_STORE_SHELF or CATEGORY_EXHIBITION_SHELF;

    public static MapChipData? FirstDataTypeOf(int type) => Array.Find(Data.mapChipData, row => row?.type == type);

    public static MapChipData? FirstDataCategoryOf(int category)
    {
        foreach (MapChipData? row in Data.mapChipData)
            if (row?.category == category) return row;
        return null;
    }

    public override void OnCreate()
    {
        base.OnCreate();
        craftCount_ = 0;
    }

    public override void NewGame()
    {
        if (Check(FLAG_INIT_FIND)) Find(true);
    }

    /// <summary>A chip that's known from the start is known as well in a game that began before there was such a chip.</summary>
    public override void Deserialized()
    {
        base.Deserialized();
        if (isUnfound) NewGame();
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, craftCount_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        craftCount_ = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    public bool IsValuableShop => category == CATEGORY_VALUABLESHOP;
    public bool IsRankBoard => category == CATEGORY_RANKING;
    public bool IsTrophy => category == CATEGORY_TROPHY;
    public bool IsMissoin => category == CATEGORY_MISSION;
    public bool IsBlacksmith => category == CATEGORY_BLACKSMITH;
    public bool IsCampaign => category == CATEGORY_CAMPAIGN;
    public bool IsJobShop => category == CATEGORY_JOB;
    public bool IsMaterialShop => category == CATEGORY_MATRIAL_SHOP;
    public bool IsTrialShop => category == CATEGORY_TRIAL_SHOP;
    public bool IsColosseum => category == CATEGORY_COLOSSEUM;
    public bool IsInherrit => category == CATEGORY_INHERIT;
    public bool IsCoinTrade => category == CATEGORY_COIN_TRADE;
    public bool IsMonterShop => category == CATEGORY_MONSTER_SHOP;
    public bool IsDungeonEndless => category == CATEGORY_DUNGEON_ENDLESS;
    public bool IsSlotHouse => category == CATEGORY_SLOT_HOUSE;
    public bool IsRelocationShop => category == CATEGORY_RELOCATION_SHOP;
    public bool IsEquipExchange => category == CATEGORY_EQUIP_EXCHANGE;
    public bool IsBuyerShop => category == CATEGORY_BUYER_SHOP;
    public bool IsCollectorHall => category == CATEGORY_COLLECTOR_HALL;
    public bool IsDayCareCenter => category == CATEGORY_DAY_CARE_CENTER;

    public int IsFull() => 5;

    public static int FirstIdTypeOf(int type) => FirstDataTypeOf(type)?.id ?? -1;

    public static MapChipData? FirstDataFlagOf(int flag) => Array.Find(Data.mapChipData, row => row?.Check(flag) == true);

    /// <summary>In how many directions the chip can stand.</summary>
    public int GetMaxDir() => rotation switch
    {
        ROTATION_2_WAY => 2,
        ROTATION_4_WAY => 4,
        _ => 1,
    };

    public static int FirstIdOf(int type, int category) =>
        Array.Find(Data.mapChipData, row => row?.type == type && row.category == category)?.id ?? -1;
}
