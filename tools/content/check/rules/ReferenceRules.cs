/*
 * Goes through the columns that hold ids and looks up each id in the table it belongs to. Four
 * methods list the columns by subject; each entry calls One for a column with a single id or Many
 * for a column with a list, and both end in Test, which reports a fault or hands the pair of rows
 * to found. An entry says with none that -1 is allowed, and with when which rows use the column
 * for that table. A new column with ids needs an entry here, or its ids go untested.
 */
using System.Runtime.CompilerServices;
using data;

namespace content.check.rules;

/// <summary>Tests that each id in the tables leads to a row, as the game looks the row up without asking whether there is one.</summary>
/// <param name="found">Called for each reference that leads somewhere, with the row, its column, and the row that it names.</param>
internal sealed class ReferenceRules(TableSet tables, Action<BaseData, string, BaseData>? found = null)
{
    /// <summary>
    /// Reports faults only. To receive the references that hold as well, make an instance with
    /// found and call its own Check.
    /// </summary>
    public static void Check(TableSet tables) => new ReferenceRules(tables).Check();

    public void Check()
    {
        CheckGoods();
        CheckPlaces();
        CheckPeople();
        CheckRewards();
    }

    private void CheckGoods()
    {
        // Flattens levels into items and takes the first number of each item. From [[[5, 1], [7,
        // 2]], [[5, 3]]] come 5, 7 and 5, so a repeated id is tested, and passed to found, each
        // time.
        Many<ItemGroupData, ItemData>(row => row.items, ids: row => row.items.SelectMany(level => level).Select(item => item[0]));
        // For other types this entry leaves the number alone, as it need not be the id of an
        // event.
        One<ItemData, EventData>(row => row.relatedDataId, none: true, when: row => row.type is ItemData.TYPE_SHARE or ItemData.TYPE_REVIEW);
        One<MaterialShopData, ItemData>(row => row.saleItemId, none: true);
        One<EquipData, EquipData>(row => row.unlockEquip, none: true);
        // Without none, -1 is looked up like any other id, so an exchange needs equipment at both
        // ends.
        One<ExchangeData, EquipData>(row => row.srcEquipId);
        One<ExchangeData, EquipData>(row => row.dstEquipId);
    }

    private void CheckPlaces()
    {
        // The same column leads to different tables, and relatedDataType tells which. Rows with
        // another type aren't tested by this pair of entries.
        One<MapChipData, FacilityData>(row => row.relatedDataId, when: row => row.relatedDataType == MapChipData.RELATED_DATA_FACILITY);
        One<MapChipData, TerrainData>(row => row.relatedDataId, when: row => row.relatedDataType == MapChipData.RELATED_DATA_TERRAIN);
        One<FacilityData, MapChipData>(row => row.parentChipId, none: true);
        // A list that is null has no ids to test, but a -1 inside a list is a fault.
        Many<FacilityData, MapChipData>(row => row.chips, ids: row => row.chips ?? []);
        One<FacilityData, WallData>(row => row.wall, none: true);
        // Only a facility with the flag against levelling up can do without a group of items.
        One<FacilityData, ItemGroupData>(row => row.levelupItemGroupId, when: row => !row.Check(FacilityData.FLAG_NO_LVUP));
        One<FacilityData, ItemData>(row => row.useCountLimitUnlockItemId, none: true);
        One<FacilityData, EventData>(row => row.hintEvent, none: true);
        One<FacilityData, MapChipData>(row => row.evolutionChipId, none: true);
        One<FacilityData, VehicleData>(row => row.vehicleId, none: true);
        One<FacilityData, TerrainData>(row => row.dataId, when: row => row.type == MapChipData.CATEGORY_FARM);
        // A material place appears in this entry and the next, so its dataId must exist in both
        // tables: with dataId 4 it needs warehouse 4 and material 4.
        One<FacilityData, WarehouseData>(row => row.dataId, when: row => row.type is MapChipData.CATEGORY_WAREHOUSE or MapChipData.CATEGORY_MATERIAL_PLACE);
        One<FacilityData, MaterialData>(row => row.dataId, when: row => row.type is MapChipData.CATEGORY_MATERIAL_PLACE or MapChipData.CATEGORY_MINE);
        One<FacilityData, ItemData>(row => row.dataId, when: row => row.type == MapChipData.CATEGORY_COIN_BOX);
        One<TerrainData, TerrainData>(row => row.natureId, none: true);
        // Nature is left out by when, and other terrain may still hold -1 for no chip.
        One<TerrainData, MapChipData>(row => row.dataId, none: true, when: row => row.category != TerrainData.CATEGORY_NATURE);
        One<TerrainData, EquipData>(row => row.weaponId, none: true);
        One<AreaData, MonsterData>(row => row.boss, none: true);
        One<AreaData, JobData>(row => row.jobId, none: true);
        One<AreaData, TreasureData>(row => row.treasureId, none: true);
        One<AreaData, MapChipData>(row => row.secretChipId, none: true);
        // Unlike the other columns of an area, this one may not be -1: each area that isn't spare
        // needs a dungeon.
        One<AreaData, DungeonData>(row => row.dungeonId);
        One<HouseData, JobGroupData>(row => row.jobGroup, none: true);
        One<HouseData, MapChipData>(row => row.bedId, none: true);
        One<HouseData, MapChipData>(row => row.studioId, none: true);
        One<HouseData, MapChipData>(row => row.regiId, none: true);
        One<HouseData, MapChipData>(row => row.shelfId, none: true);
        One<HouseData, MapChipData>(row => row.storageId, none: true);
        One<HouseData, MapChipData>(row => row.floorId, none: true);
        One<HouseData, WallData>(row => row.fenceId);
    }

    private void CheckPeople()
    {
        One<TalkData, CharaData>(row => row.charaId);
        One<JobData, JobGroupData>(row => row.group);
        One<JobData, EquipData>(row => row.weapon);
        One<JobData, EquipData>(row => row.shield);
        // Here none applies to the single ids, so a list may hold -1 in places without a skill.
        Many<JobData, SkillData>(row => row.skills, ids: row => row.skills, none: true);
        One<JobPairData, JobGroupData>(row => row.group1);
        One<JobPairData, JobGroupData>(row => row.group2);
        One<JobPairData, JobGroupData>(row => row.resultGroup);
        // What dropDataId names depends on dropDataType, so each type has its own entry; a new
        // type that drops rows of another table needs one too.
        One<MonsterData, MaterialData>(row => row.dropDataId, when: row => row.dropDataType == MonsterData.DROP_DATA_TYPE_MATERIAL);
        One<MonsterData, TreasureData>(row => row.dropDataId, when: row => row.dropDataType == MonsterData.DROP_DATA_TYPE_TREASURE);
        One<MonsterData, EggData>(row => row.eggId, none: true);
        One<MonsterData, SkillData>(row => row.skillId, none: true);
        One<MonsterData, ItemData>(row => row.skillAdditionItemId, when: row => row.type == MonsterData.TYPE_MONSTER);
        One<DungeonData, MonsterData>(row => row.boss);
        One<SpecialBossData, MonsterData>(row => row.boss);
        One<SpecialBossData, MapChipData>(row => row.chipId);
        Many<DungeonData, MonsterData>(row => row.enemyTable, ids: row => FirstOfPairs(row.enemyTable), none: true);
        Many<SpecialBossData, MonsterData>(row => row.enemyTable, ids: row => FirstOfPairs(row.enemyTable), none: true);
        // The id is the second number of a term. A term that is too short gives 0, which is then
        // tested as if row 0 had been named.
        Many<CampaignData, MonsterData>(row => row.clearTerm, ids: row => row.clearTerm.Select(term => term.ElementAtOrDefault(1)));
    }

    private void CheckRewards()
    {
        One<DungeonData, TreasureData>(row => row.rewardTreasure);
        Many<DungeonData, TreasureData>(row => row.treasureTable, ids: row => FirstOfPairs(row.treasureTable), none: true);
        One<SurveyData, TreasureData>(row => row.rewardTreasureId, none: true);
        One<SurveyData, JobGroupData>(row => row.jobGroupId, none: true);
        One<TrophyData, ItemData>(row => row.rewardId, none: true);
        // An errand must give an item, whereas a trophy may have -1 for its reward.
        One<MissionData, ItemData>(row => row.rewardId);
        // The type of the errand decides which table condTarget belongs to. The value -1 passes,
        // and ProgressRules likewise skips it when it looks for the monster's district.
        One<MissionData, MonsterData>(row => row.condTarget, none: true, when: row => row.condType == MissionData.TYPE_MONSTAER_DEFEAT);
        One<MissionData, MaterialData>(row => row.condTarget, none: true, when: row => row.condType == MissionData.TYPE_MATERIAL_GET);
        One<MissionData, ItemData>(row => row.condTarget, none: true, when: row => row.condType == MissionData.TYPE_ITEM_GET);
        One<TreasureData, EquipData>(row => row.equipId1, none: true);
        One<TreasureData, EquipData>(row => row.equipId2, none: true);
        One<TreasureData, EquipData>(row => row.equipId3, none: true);
        One<TreasureData, ItemData>(row => row.itemId1, none: true);
        One<TreasureData, ItemData>(row => row.itemId2, none: true);
        One<TreasureData, ItemData>(row => row.itemId3, none: true);
        One<TreasureData, MapChipData>(row => row.furnitureId, none: true);
        One<TreasureData, ValuableData>(row => row.valuableId, none: true);
        One<TreasureData, SkillData>(row => row.skillId, none: true);
        One<TreasureData, JobData>(row => row.jobId, none: true);
    }

    /// <summary>The ids in a table of pairs of an id and a chance. Only its first list counts.</summary>
    private static IEnumerable<int> FirstOfPairs(int[][][] table) => table.Length == 0 ? [] : table[0].Select(pair => pair[0]);

    /// <summary>
    /// Tests a column that holds one id. The compiler fills column with the text of the lambda
    /// passed as id, so callers leave it out and write a plain access such as row =&gt; row.boss.
    /// </summary>
    private void One<TRow, TTarget>(
        Func<TRow, int> id, bool none = false, Func<TRow, bool>? when = null, [CallerArgumentExpression(nameof(id))] string column = "")
        where TRow : BaseData, new() where TTarget : BaseData, new()
    {
        // Spare rows are passed over, and when is asked before the id is read.
        foreach (TRow row in TableSet.Rows<TRow>())
            if (!TableSet.IsSpare(row) && (when == null || when(row))) Test<TTarget>(row, id(row), none, column);
    }

    /// <param name="column">Never called: its expression only tells the name of the column that the ids come from.</param>
    private void Many<TRow, TTarget>(
        Func<TRow, object?> column, Func<TRow, IEnumerable<int>> ids, bool none = false, [CallerArgumentExpression(nameof(column))] string name = "")
        where TRow : BaseData, new() where TTarget : BaseData, new()
    {
        // Spare rows are tested too. The name can't be taken from ids, because its text may end in
        // a call: for the items of a group, the part after the last dot would be Select(item =>
        // item[0]).
        foreach (TRow row in TableSet.Rows<TRow>())
            foreach (int id in ids(row)) Test<TTarget>(row, id, none, name);
    }

    /// <summary>
    /// Decides on one id; both One and Many end here. A target must exist and must not be spare,
    /// and the second lookup in the message only tells these two cases apart.
    /// </summary>
    private void Test<TTarget>(BaseData row, int id, bool none, string column) where TTarget : BaseData, new()
    {
        // Only -1 stands for no row. Any other negative id is looked up and reported, even where
        // none is set.
        if (none && id == -1) return;
        // Cuts "row => row.boss" down to "boss". Without a dot LastIndexOf gives -1, so the text
        // is kept from position 0.
        column = column[(column.LastIndexOf('.') + 1)..];
        if (TableSet.Exists<TTarget>(id)) found?.Invoke(row, column, TableSet.Find<TTarget>(id)!);
        else
            tables.Fail(row, column,
                $"names row {id} of {TableFormat.GetName(typeof(TTarget))}, which {(TableSet.Find<TTarget>(id) == null ? "doesn't exist" : "is spare")}.");
    }
}
