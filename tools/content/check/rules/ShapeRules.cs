/*
 * Tests the shape of the loaded tables: whether rows are missing, and whether the lists in a row
 * have a fitting length. Check is the way in; it wraps the given TableSet in one instance and runs
 * the row tests, then the length tests. Each length rule is a one-line call with a lambda that
 * picks the list. The compiler also hands over the lambda's source text, and the column named in
 * the report is cut out of that. Broken rules are reported to the TableSet.
 */
using System.Runtime.CompilerServices;
using data;

namespace content.check.rules;

/// <summary>Lists that the game reads by index have the length it counts on, and tables that it goes through row by row have no gaps.</summary>
internal sealed class ShapeRules(TableSet tables)
{
    /// <summary>
    /// Serves as the exact length of a job's parameters and a monster's exps, but only as the upper
    /// limit for a facility's bonusParameters.
    /// </summary>
    private const int Params = 13;
    private const int Materials = 6;

    public static void Check(TableSet tables)
    {
        var rules = new ShapeRules(tables);
        rules.CheckIds();
        rules.CheckLengths();
    }

    private void CheckIds()
    {
        // Adds the fault directly, as there is no row to hand to Fail. Row 0 needs this test of
        // its own because CheckGaps begins at row 1.
        foreach (TableFormat format in TableFormat.All)
            if (Data.GetData((int)format.Type)![0] == null)
                tables.Faults.Add(new Fault(format.File, 0, "id", tables.Rule, "There is no row 0."));
        CheckGaps<MapChipData>();
        CheckGaps<JobData>();
        CheckGaps<EquipData>();
        CheckGaps<ItemData>();
        CheckGaps<SkillData>();
        CheckGaps<MonsterData>();
        CheckGaps<HouseData>();
        CheckGaps<CampaignData>();
        CheckGaps<HintsData>();
    }

    private void CheckGaps<T>() where T : BaseData, new()
    {
        // The search starts at index 1, and IndexOf gives -1 when no entry is null, so a full
        // table passes. Only the first gap is reported: with rows 3 and 5 missing the fault names
        // row 3, and row 5 shows up once row 3 is there.
        int gap = Array.IndexOf(Data.GetTable<T>(), null, 1);
        if (gap > 0) tables.Fail<T>($"Row {gap} is missing between others.");
    }

    private void CheckLengths()
    {
        Is<FacilityData>(row => row.prices, 2);
        Is<FacilityData>(row => row.recoveryRates, 3);
        AtMost<FacilityData>(row => row.bonusParameters, Params);
        Inner<FacilityData>(row => row.bonusParameters, 2);
        Same<FacilityData>(row => row.maxCosts, row => row.minCosts);
        Same<FacilityData>(row => row.maxLvupCosts, row => row.minLvupCosts);
        Same<ResearchData>(row => row.maxCosts, row => row.minCosts);
        Is<HouseData>(row => row.capacity, 4);
        Is<HouseData>(row => row.maxExtraBedPlacementNums, 4);
        Is<HouseData>(row => row.maxStoreShelfPlacementNums, 4);
        Is<HouseData>(row => row.maxMonsterRoomPlacementNums, 4);
        Is<JobData>(row => row.imgHeads, 2);
        Is<JobData>(row => row.imgBodys, 2);
        Is<JobData>(row => row.imgHands, 2);
        Is<JobData>(row => row.imgFoots, 2);
        Is<JobData>(row => row.parameters, Params);
        Inner<JobData>(row => row.parameters, 4);
        Is<JobGroupData>(row => row.equipAffinity, 15);
        Inner<EquipData>(row => row.parameters, 2);
        Is<EquipData>(row => row.prices, 2);
        Is<ItemData>(row => row.prices, 2);
        Is<SkillData>(row => row.prices, 2);
        // The length is taken from the game's own table, so this rule follows when that table
        // grows or shrinks.
        Is<MonsterData>(row => row.parameters, MonsterData.PARAM_ID_TO_INDEX_TABLE.Count);
        Inner<MonsterData>(row => row.parameters, 4);
        Is<MonsterData>(row => row.exps, Params);
        Is<MaterialData>(row => row.imgs, 2);
        Is<TutorialData>(row => row.explains, 2);
        Is<GachaJobData>(row => row.rankRates, 4);
        Is<GachaChipData>(row => row.rankRates, 4);
        Is<GachaEquipData>(row => row.rankRates, 4);
        Is<GachaItemData>(row => row.rankRates, 4);
        Is<GachaFriendData>(row => row.rankRates, 4);
        Is<GachaJobData>(row => row.numOfOccurrence, 5);
        Is<GachaChipData>(row => row.numOfOccurrence, 5);
        Is<GachaEquipData>(row => row.numOfOccurrence, 5);
        Is<GachaItemData>(row => row.numOfOccurrence, 5);
        AtLeast<RankData>(row => row.maxWarehouseNums, 10);
        AtLeast<AreaData>(row => row.materialPoints, Materials);
        AtLeast<ManualData>(row => row.texts, 1);
        AtLeast<DungeonData>(row => row.enemyTable, 1);
        AtLeast<DungeonData>(row => row.treasureTable, 1);
        AtLeast<SpecialBossData>(row => row.enemyTable, 1);
        AtLeast<GachaJobData>(row => row.groupRateTable, 1);
        AtLeast<GachaJobData>(row => row.groupSRankExtraRate, 1);
        // Each level but the highest says which items the next one takes.
        AtLeast<ItemGroupData>(row => row.items, FacilityData.MAX_LEVEL - 1);
    }

    /// <summary>
    /// The compiler fills in column at the call: for row =&gt; row.prices it holds just that text.
    /// Callers therefore leave it out.
    /// </summary>
    private void Is<T>(Func<T, Array?> list, int length, [CallerArgumentExpression(nameof(list))] string column = "") where T : BaseData, new() =>
        Test(list, column, actual => actual == length, $"needs {length} entries");

    private void AtLeast<T>(Func<T, Array?> list, int length, [CallerArgumentExpression(nameof(list))] string column = "") where T : BaseData, new() =>
        Test(list, column, actual => actual >= length, $"needs at least {length} entries");

    /// <summary>
    /// An empty list passes, but null doesn't: Test turns null into -1, which would slip under the
    /// upper limit without the comparison with zero.
    /// </summary>
    private void AtMost<T>(Func<T, Array?> list, int length, [CallerArgumentExpression(nameof(list))] string column = "") where T : BaseData, new() =>
        Test(list, column, actual => actual >= 0 && actual <= length, $"needs a list of {length} entries at most");

    /// <summary>
    /// A missing list counts as length -1, so it fails every kind of length rule here, although the
    /// message then speaks of 0 entries.
    /// </summary>
    private void Test<T>(Func<T, Array?> list, string column, Func<int, bool> fits, string need) where T : BaseData, new()
    {
        foreach (T row in TableSet.Rows<T>())
            if (!fits(list(row)?.Length ?? -1))
                tables.Fail(row, GetName(column), $"{need}, not {list(row)?.Length ?? 0}.");
    }

    /// <summary>
    /// Looks only at the inner lists. A null or empty outer list passes, so its own length needs a
    /// separate rule, as JobData.parameters has with Is.
    /// </summary>
    private void Inner<T>(Func<T, int[][]?> lists, int length, [CallerArgumentExpression(nameof(lists))] string column = "") where T : BaseData, new()
    {
        foreach (T row in TableSet.Rows<T>())
            if (lists(row)?.Any(list => list.Length != length) == true)
                tables.Fail(row, GetName(column), $"needs {length} numbers in each list.");
    }

    /// <summary>
    /// Lists that are both null fail too, not only those of unequal length. The fault goes to the
    /// column of the first lambda: 3 maxCosts beside 2 minCosts are reported under maxCosts.
    /// </summary>
    private void Same<T>(Func<T, Array?> list, Func<T, Array?> other, [CallerArgumentExpression(nameof(list))] string column = "") where T : BaseData, new()
    {
        foreach (T row in TableSet.Rows<T>())
            if (list(row) == null || list(row)!.Length != other(row)?.Length)
                tables.Fail(row, GetName(column), "needs as many entries as the lowest costs.");
    }

    /// <summary>
    /// Takes what follows the last dot, so the lambda has to end in the plain column name. Without
    /// a dot LastIndexOf gives -1, and the whole text comes back.
    /// </summary>
    private static string GetName(string expression) => expression[(expression.LastIndexOf('.') + 1)..];
}
