/*
 * Looks for content that no source in the tables hands out. The script lines of several tables are
 * collected once, when the instance is made, and the checks pick from them the ids that a given
 * command names. To these they add chests, lottery groups and the sources special to one kind of
 * content, then go through the rows and report those that no source and no exemption covers. A new
 * way to get something must be added to the matching check, or rows that have only this source are
 * reported.
 */
using data;
using Type = ext.util.Script.Type;

namespace content.check.rules;

/// <summary>Finds buildings, houses, jobs, items and skills that players have no way to get, or can miss for good.</summary>
internal sealed class SourceRules(TableSet tables)
{
    /// <summary>
    /// Script lines of all rows in one list: entry 0 is the number of the command and entry 1 the
    /// id it gives. Lines leaves out shorter lines, so both entries can be read without a test.
    /// </summary>
    private readonly int[][] commands_ =
    [
        .. Lines<EventData>(row => row.execScript),
        .. Lines<TutorialData>(row => row.firstTouchScript),
        .. Lines<ResearchData>(row => row.effectScript),
        .. Lines<SlotData>(row => row.execScript),
    ];

    public static void Check(TableSet tables)
    {
        var rules = new SourceRules(tables);
        rules.CheckChips();
        rules.CheckHouses();
        rules.CheckJobs();
        rules.CheckItems();
        rules.CheckSkills();
    }

    private static IEnumerable<int[]> Lines<T>(Func<T, int[][]?> script) where T : BaseData, new() =>
        TableSet.Rows<T>().SelectMany(row => script(row) ?? []).Where(line => line.Length > 1);

    /// <summary>
    /// Unites the ids that script lines with this command name and those that chests hold for this
    /// data type. Command and type are numbered separately, so a caller must pass the two that
    /// belong together, such as Type.Job and DataTypes.Job.
    /// </summary>
    private HashSet<int> Given(Type command, DataTypes type) =>
    [
        .. commands_.Where(line => line[0] == (int)command).Select(line => line[1]),
        .. TableSet.Rows<TreasureData>().SelectMany(GetContents).Where(content => content.DataType == (int)type).Select(content => content.DataId),
    ];

    private static IEnumerable<TreasureData.TreasureInfo> GetContents(TreasureData chest)
    {
        // NewGame has to run before treasureChanceList is read; the same order holds for the
        // lottery tables in GetGroups.
        chest.NewGame();
        return chest.treasureChanceList.Select(chance => chance.Info);
    }

    /// <summary>
    /// Gives the groups that a lottery can draw from, not ids, so callers compare them with
    /// row.group. Each pair is a group and its rate, and a group whose rate is 0 doesn't count: [4,
    /// 0] adds nothing, [4, 10] adds group 4.
    /// </summary>
    private static HashSet<int> GetGroups<T>() where T : BaseGacha, new() =>
    [
        .. TableSet.Rows<T>().SelectMany(pool =>
        {
            pool.NewGame();
            return pool.GroupRateTable.Concat(pool.GroupSRankExtraRateTable).Where(pair => pair[1] > 0).Select(pair => pair[0]);
        }),
    ];

    private void CheckChips()
    {
        // Only buildings that can be placed and aren't known from the start need a source. A
        // lottery covers a building through its group, the other sources through its id.
        HashSet<int> given = Given(Type.Building, DataTypes.MapChip);
        HashSet<int> groups = GetGroups<GachaChipData>();
        given.UnionWith(TableSet.Rows<AreaData>().Select(row => row.secretChipId));
        foreach (MapChipData row in TableSet.Rows<MapChipData>())
            if (row.Check(MapChipData.FLAG_PLACABLE) && !row.Check(MapChipData.FLAG_INIT_FIND) && !given.Contains(row.id)
                && !groups.Contains(row.group) && !row.IsCraftable)
                tables.Fail(row, "id", "No event, study, lottery, chest or district gives this building.");
    }

    private void CheckHouses()
    {
        HashSet<int> given = Given(Type.House, DataTypes.House);
        foreach (HouseData row in TableSet.Rows<HouseData>())
            if (row.Check(HouseData.FLAG_HIDE) && !given.Contains(row.id))
                tables.Fail(row, "id", "No event gives this hidden house.");
        // At least one ware must be craftable at studio level 1 or below. A craftCategory that
        // GetWares doesn't know yields no wares, so such a house is reported as well.
        foreach (HouseData row in TableSet.Rows<HouseData>())
            if (row.Check(HouseData.FLAG_CRAFTABLE) && !GetWares(row).Any(ware => ware is { IsCraftable: true, CraftTermStudioLevel: <= 1 }))
                tables.Fail(row, nameof(row.craftCategory), "Its owner can't make anything before the studio has been improved, and nobody says so.");
        // One row that meets all the conditions is enough. The value -1 in the three job columns
        // stands for no restriction, and a hidden house doesn't count even if an event gives it.
        if (!TableSet.Rows<HouseData>()
            .Any(row => !row.Check(HouseData.FLAG_HIDE) && row is { type: HouseData.TYPE_HOUSE, jobGroup: -1, jobCategory: -1, jobRank: -1 }))
            tables.Fail<HouseData>("The first residents need a house that is known from the start and takes everybody.");
    }

    /// <summary>
    /// For equipment, craftType is the category that the house makes. For items it only separates
    /// food from the rest: a food maker gets the cooked goods, any other type the items without
    /// that flag. The last three categories ignore craftType.
    /// </summary>
    private static IEnumerable<ICraft> GetWares(HouseData house) => house.craftCategory switch
    {
        HouseData.CRAFT_CATEGORY_EQUIP => TableSet.Rows<EquipData>().Where(row => row.category == house.craftType),
        HouseData.CRAFT_CATEGORY_ITEM => TableSet.Rows<ItemData>()
            .Where(row => row.Check(ItemData.FLAG_COOKED_GOODS) == (house.craftType == HouseData.CRAFT_TYPE_FOOD)),
        HouseData.CRAFT_CATEGORY_SKILL => TableSet.Rows<SkillData>(),
        HouseData.CRAFT_CATEGORY_FURNITURE => TableSet.Rows<MapChipData>(),
        HouseData.CRAFT_CATEGORY_COLLECTION => TableSet.Rows<CollectionData>(),
        _ => [],
    };

    private void CheckJobs()
    {
        HashSet<int> given = Given(Type.Job, DataTypes.Job);
        HashSet<int> groups = GetGroups<GachaJobData>();
        // The jobId of a district counts only where its reward is a job. Other districts may hold
        // a number there that gives nobody a job.
        given.UnionWith(TableSet.Rows<AreaData>().Where(row => row.rewardType == AreaData.REWARD_JOB).Select(row => row.jobId));
        foreach (JobData row in TableSet.Rows<JobData>())
            if (row.type == JobData.TYPE_RESIDENT && row.group != 0 && !row.Check(JobData.FLAG_INIT_FIND) && !given.Contains(row.id)
                && !groups.Contains(row.group) && row.saleCount < 1)
                tables.Fail(row, "id", "No event, lottery, chest, district or shop gives this job.");
    }

    private void CheckItems()
    {
        HashSet<int> given = Given(Type.Item, DataTypes.Item);
        HashSet<int> groups = GetGroups<GachaItemData>();
        given.UnionWith(TableSet.Rows<MaterialShopData>().Select(row => row.saleItemId));
        given.UnionWith(TableSet.Rows<MissionData>().Select(row => row.rewardId));
        // Being owned from the start, through initNum, counts as a source, as do harvest and the
        // coin shop.
        foreach (ItemData row in TableSet.Rows<ItemData>())
            if (!row.Check(ItemData.FLAG_INIT_FIND) && !row.IsCoinItem && row.initNum == 0 && !given.Contains(row.id) && !groups.Contains(row.group)
                && !row.IsCraftable && !row.isCoinShopItem && !row.Check(ItemData.FLAG_HARVEST))
                tables.Fail(row, "id", "No event, study, lottery, chest, errand, shop or craft gives this item.");
    }

    /// <summary>What lies in some of the chests that each realm has only once isn't for everybody.</summary>
    private void CheckSkills()
    {
        // Built by hand instead of with Given, which would count chests too. A skill that lies
        // only in a chest is therefore reported.
        HashSet<int> given =
        [
            .. commands_.Where(line => line[0] == (int)Type.Skill).Select(line => line[1]),
            .. TableSet.Rows<JobData>().SelectMany(row => row.skills ?? []),
        ];
        foreach (SkillData row in TableSet.Rows<SkillData>())
            if (!row.IsCraftable && !given.Contains(row.id) && !row.Check(SkillData.FLAG_FOR_BOW_NORMAL_ATTACK | SkillData.FLAG_FOR_GUN_NORMAL_ATTACK))
                tables.Fail(row, "id", "No school, study, letter or job gives this skill: a realm can miss it for good.");
    }
}
