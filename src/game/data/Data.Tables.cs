/*
 * Registers the game's tables and gives typed access to their rows. One list pairs each row class
 * with its DataTypes value, and its order drives loading and both passes of InitAllData; a second
 * list holds the same table objects sorted by that value, for GetData's lookup by number. The rows
 * live in a static field of the generic Table class, one field per row class, so the entry that
 * fills it and the property that reads it need no other link. Until Load, or Set for a single
 * table, has run, a property gives null.
 */
namespace data;

public sealed partial class Data
{
    /// <summary>The tables in the order of loading.</summary>
    private static readonly Table[] tables_ =
    [
        new Table<ItemGroupData>(DataTypes.ItemGroup),
        new Table<StringData>(DataTypes.String),
        new Table<CharaData>(DataTypes.Chara),
        new Table<TalkData>(DataTypes.Talk),
        new Table<ManualData>(DataTypes.Manual),
        new Table<HintsData>(DataTypes.Hints),
        new Table<TutorialData>(DataTypes.Tutorial),
        new Table<EventMessageData>(DataTypes.EventMessage),
        new Table<EventData>(DataTypes.Event),
        new Table<ItemData>(DataTypes.Item),
        new Table<CampaignData>(DataTypes.Campaign),
        new Table<TrophyData>(DataTypes.Trophy),
        new Table<TreasureData>(DataTypes.Treasure),
        new Table<MissionData>(DataTypes.Mission),
        new Table<BalloonData>(DataTypes.Balloon),
        new Table<MapChipData>(DataTypes.MapChip),
        new Table<FacilityData>(DataTypes.Facility),
        new Table<SlotData>(DataTypes.Slot),
        new Table<MaterialShopData>(DataTypes.MaterialShop),
        new Table<AreaData>(DataTypes.Area),
        new Table<TerrainData>(DataTypes.Terrain),
        new Table<DungeonData>(DataTypes.Dungeon),
        new Table<HouseData>(DataTypes.House),
        new Table<SurveyData>(DataTypes.Survey),
        new Table<ResearchData>(DataTypes.Research),
        new Table<MonsterData>(DataTypes.Monster),
        new Table<SpecialBossData>(DataTypes.SpecialBoss),
        new Table<GuerrillaData>(DataTypes.Guerrilla),
        new Table<EggData>(DataTypes.Egg),
        new Table<MaterialData>(DataTypes.Material),
        new Table<JobData>(DataTypes.Job),
        new Table<JobGroupData>(DataTypes.JobGroup),
        new Table<EquipData>(DataTypes.Equip),
        new Table<ExchangeData>(DataTypes.Exchange),
        new Table<SkillData>(DataTypes.Skill),
        new Table<ValuableData>(DataTypes.Valuable),
        new Table<GachaJobData>(DataTypes.GachaJob),
        new Table<GachaChipData>(DataTypes.GachaChip),
        new Table<GachaEquipData>(DataTypes.GachaEquip),
        new Table<GachaItemData>(DataTypes.GachaItem),
        new Table<GachaFriendData>(DataTypes.GachaFriend),
        new Table<RankData>(DataTypes.Rank),
        new Table<PvPBattleData>(DataTypes.PvPBattle),
        new Table<ExpData>(DataTypes.Exp),
        new Table<NameData>(DataTypes.Name),
        new Table<WarehouseData>(DataTypes.Warehouse),
        new Table<VehicleData>(DataTypes.Vehicle),
        new Table<CollectionData>(DataTypes.Collection),
        new Table<WallData>(DataTypes.Wall),
        new Table<JobPairData>(DataTypes.JobPair),
    ];

    /// <summary>
    /// GetData uses the type number as an index here, so the sort gives the right table only while
    /// the DataTypes values of the entries run from 0 without gaps or repeats: with 0, 1 and 3,
    /// number 2 would return the table of 3. Static initializers run in textual order, so this
    /// field must stay below tables_. The sort runs once, before loading, but holds table objects
    /// and not rows, so GetData sees reloaded arrays.
    /// </summary>
    private static readonly Table[] byType_ = [.. tables_.OrderBy(table => table.Type)];

    /// <summary>
    /// The field is read at each access: after another Load this gives the new array, while one
    /// that a caller has kept still holds the old rows. AdjustData sets the length from the highest
    /// id, so ids 0, 2 and 2 give three places, with null at 1 and the later row at 2. A file
    /// without lines gives one place, holding null.
    /// </summary>
    public static ItemGroupData[] itemGroupData => Table<ItemGroupData>.rows;
    public static StringData[] stringData => Table<StringData>.rows;
    public static CharaData[] charaData => Table<CharaData>.rows;
    public static TalkData[] talkData => Table<TalkData>.rows;
    public static ManualData[] manualData => Table<ManualData>.rows;
    public static HintsData[] hintsData => Table<HintsData>.rows;
    public static TutorialData[] tutorialData => Table<TutorialData>.rows;
    public static EventMessageData[] eventMessageData => Table<EventMessageData>.rows;
    public static EventData[] eventData => Table<EventData>.rows;
    /// <summary>
    /// DataCache searches this from id 0 upwards for tickets and coins, so of two rows that match,
    /// the one with the lower id is used.
    /// </summary>
    public static ItemData[] itemData => Table<ItemData>.rows;
    public static CampaignData[] campaignData => Table<CampaignData>.rows;
    public static TrophyData[] trophyData => Table<TrophyData>.rows;
    public static TreasureData[] treasureData => Table<TreasureData>.rows;
    public static MissionData[] missionData => Table<MissionData>.rows;
    public static BalloonData[] balloonData => Table<BalloonData>.rows;
    public static MapChipData[] mapChipData => Table<MapChipData>.rows;
    public static FacilityData[] facilityData => Table<FacilityData>.rows;
    public static SlotData[] slotData => Table<SlotData>.rows;
    public static MaterialShopData[] materialShopData => Table<MaterialShopData>.rows;
    public static AreaData[] areaData => Table<AreaData>.rows;
    public static TerrainData[] terrainData => Table<TerrainData>.rows;
    public static DungeonData[] dungeonData => Table<DungeonData>.rows;
    public static HouseData[] houseData => Table<HouseData>.rows;
    public static SurveyData[] surveyData => Table<SurveyData>.rows;
    public static ResearchData[] researchData => Table<ResearchData>.rows;
    public static MonsterData[] monsterData => Table<MonsterData>.rows;
    public static SpecialBossData[] specialBossData => Table<SpecialBossData>.rows;
    public static GuerrillaData[] guerrillaData => Table<GuerrillaData>.rows;
    public static EggData[] eggData => Table<EggData>.rows;
    public static MaterialData[] materialData => Table<MaterialData>.rows;
    public static JobData[] jobData => Table<JobData>.rows;
    public static JobGroupData[] jobGroupData => Table<JobGroupData>.rows;
    public static EquipData[] equipData => Table<EquipData>.rows;
    public static ExchangeData[] exchangeData => Table<ExchangeData>.rows;
    public static SkillData[] skillData => Table<SkillData>.rows;
    public static ValuableData[] valuableData => Table<ValuableData>.rows;
    public static GachaJobData[] gachaJobData => Table<GachaJobData>.rows;
    public static GachaChipData[] gachaChipData => Table<GachaChipData>.rows;
    public static GachaEquipData[] gachaEquipData => Table<GachaEquipData>.rows;
    public static GachaItemData[] gachaItemData => Table<GachaItemData>.rows;
    public static GachaFriendData[] gachaFriendData => Table<GachaFriendData>.rows;
    public static RankData[] rankData => Table<RankData>.rows;
    /// <summary>
    /// The name of the DataTypes value also makes the file name, here PvPBattle.txt, so renaming
    /// the value changes which file Load looks for.
    /// </summary>
    public static PvPBattleData[] pvPBattleData => Table<PvPBattleData>.rows;
    public static ExpData[] expData => Table<ExpData>.rows;
    public static NameData[] nameData => Table<NameData>.rows;
    public static WarehouseData[] warehouseData => Table<WarehouseData>.rows;
    public static VehicleData[] vehicleData => Table<VehicleData>.rows;
    public static CollectionData[] collectionData => Table<CollectionData>.rows;
    public static WallData[] wallData => Table<WallData>.rows;
    /// <summary>
    /// A new table needs its entry in tables_ as well as a property: without the entry nothing
    /// loads its rows, and num, GetData and InitAllData pass it over.
    /// </summary>
    public static JobPairData[] jobPairData => Table<JobPairData>.rows;
}
