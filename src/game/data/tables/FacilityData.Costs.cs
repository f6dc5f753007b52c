namespace data;

// What building a facility and raising its level cost.
public sealed partial class FacilityData
{
    /// <summary>At most two costs, each as [point type, amount at the lowest rank, amount at the highest].</summary>
    [NotSerialized] private int[][] costTable_ = [];

    public int costTypeNum => costTable_.Length;

    private int[][] CreateCostTable()
    {
        var table = new List<int[]>(2);
        for (int i = 0; i < minCosts.Length && table.Count < 2; i++)
            if (minCosts[i] > 0 || maxCosts[i] > 0) table.Add([i, minCosts[i], maxCosts[i]]);
        return [.. table];
    }

    public int GetFirstCostType() => GetCostType(0);

    public int GetSecondCostType() => GetCostType(1);

    public int GetFirstCost() => GetCost(0);

    public int GetSecondCost() => GetCost(1);

    private int GetCostType(int index) => index < costTable_.Length ? costTable_[index][COST_TYPE_INDEX] : -1;

    private int GetCost(int index)
    {
        if (index >= costTable_.Length) return 0;
        int[] cost = costTable_[index];
        int rank = apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK];
        // The price is at its highest from rank 99 on.
        return ApplyValuableEffect(Graph.Easing(cost[MIN_COST_NUM_INDEX], cost[MAX_COST_NUM_INDEX], 98, rank - 1));
    }

    /// <summary>What it costs to place the facility <paramref name="units"/> times.</summary>
    public Cost[] GetCosts(int units = 1) =>
        [.. Enumerable.Range(0, costTable_.Length).Select(i => new Cost(units * GetCost(i), AppData.CURRENCY_POINT, GetCostType(i)))
            .Where(cost => cost.Value > 0)];

    /// <summary>A building cost after the discount that the owned valuables give.</summary>
    public int ApplyValuableEffect(int cost) => Cut(cost, ValuableData.VALUABLE_TYPE_BUILD_COST_DOWN);

    private static int Cut(int value, int effectType) => Math.Max((100 - ValuableSystem.GetSpEffect(effectType)) * value / 100, 1);

    /// <summary>What the next level costs: an amount for each point type, also where that's 0.</summary>
    public IEnumerable<int> EnumerateLvupCost(int limitLevel)
    {
        for (int i = 0; i < minLvupCosts.Length; i++) yield return Ease(minLvupCosts[i], maxLvupCosts[i], limitLevel);
    }

    /// <summary>What the next level costs, without the point types that aren't needed.</summary>
    public Cost[] GetLvupCosts(int limitLevel) =>
        [.. EnumerateLvupCost(limitLevel).Select((value, type) => new Cost(value, AppData.CURRENCY_POINT, type)).Where(cost => cost.Value > 0)];

    /// <summary>Pairs of an item's id and the amount needed.</summary>
    public IEnumerable<int[]> EnumerateLevelupItems(int limitLevel)
    {
        foreach (int[] item in Data.itemGroupData[levelupItemGroupId].items[LimitLevel(level_, limitLevel) - 1])
            yield return [item[0], item[1]];
    }

    public long GetLevelupTimeSeconds(int limitLevel) =>
        Cut(Ease(minLvupTimeSeconds, maxLvupTimeSeconds, limitLevel), ValuableData.VALUABLE_TYPE_TIME_CUT_DOWN);

    /// <summary>HP that the owned valuables add.</summary>
    public int extraHp => Check(FLAG_NO_VALUABLE_EFFECT) ? 0 : ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_ALL_FACILITIES_HP_UP);

    public long GetLevelupTimeMillis(int limitLevel) => GetLevelupTimeSeconds(limitLevel) * 1000;
}
