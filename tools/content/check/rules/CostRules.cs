using System.Runtime.CompilerServices;
using data;
using ext.util;
using lumet.tarn.graph;
using parameter;

namespace content.check.rules;

/// <summary>Whatever the player is asked for can be paid, and is shown as it's charged.</summary>
internal sealed class CostRules(TableSet tables)
{
    /// <summary>A higher cost would overflow when the game calculates a percentage of it.</summary>
    private const int Highest = 21_474_836;
    /// <summary>A longer time would overflow when the game turns it into milliseconds.</summary>
    private const int HighestSeconds = 2_147_483;
    private const int HighestRank = 99;
    /// <summary>What a town keeps of each material without any store.</summary>
    private const int TownRoom = 25;

    private readonly Gifts gifts_ = new();

    /// <summary>A new town's stock, by point type.</summary>
    private static readonly int[] firstStock_ =
        [0, Define.INITIAL_GRASS, Define.INITIAL_WOOD, Define.INITIAL_FOOD, Define.INITIAL_IRON, Define.INITIAL_MAGIC_STONE];

    public static void Check(TableSet tables)
    {
        var rules = new CostRules(tables);
        foreach (FacilityData row in TableSet.Rows<FacilityData>()) rules.CheckFacility(row);
        foreach (ResearchData row in TableSet.Rows<ResearchData>()) rules.CheckResearch(row);
        foreach (HouseData row in TableSet.Rows<HouseData>())
            if (row.costs.Skip(1).Any(cost => cost != 0))
                tables.Fail(row, nameof(row.costs), "Only the first entry, premium coins, can be paid.");
        rules.CheckSizes();
    }

    private void CheckFacility(FacilityData row)
    {
        CheckKinds(row, row.minCosts, row.maxCosts, nameof(row.minCosts));
        if (row.minLvupCosts.Length > 0 && (row.minLvupCosts[0] != 0 || row.maxLvupCosts[0] != 0))
            tables.Fail(row, nameof(row.minLvupCosts), "Premium coins would be charged without being shown.");
        if (TableSet.Find<MapChipData>(row.id) is { } chip && chip.Check(MapChipData.FLAG_INIT_FIND))
            for (int type = Param.Grass; type < Math.Min(row.minCosts.Length, firstStock_.Length); type++)
                if (row.minCosts[type] > firstStock_[type])
                    tables.Fail(row, nameof(row.minCosts),
                        $"is known from the start and costs {row.minCosts[type]} of point type {type}; a new town has {firstStock_[type]}.");
        CheckRoom(row, row.minCosts, row.maxCosts, 98, rank => rank, nameof(row.maxCosts), gifts_.GetFirstRank(row.id) ?? 1);
        // The next rank of a town hall has to fit into the stores that its town has by then. Other buildings can wait until the town is larger.
        bool isTownHall = row.type == MapChipData.CATEGORY_TOWN_HALL;
        if (!row.Check(FacilityData.FLAG_NO_LVUP))
            CheckRoom(row, row.minLvupCosts, row.maxLvupCosts, 99, level => isTownHall ? level : HighestRank, nameof(row.maxLvupCosts));
    }

    private void CheckKinds(BaseData row, int[] min, int[] max, string column)
    {
        if (Enumerable.Range(0, Math.Min(min.Length, max.Length)).Count(i => min[i] > 0 || max[i] > 0) > 2)
            tables.Fail(row, column, "has more than two kinds of cost; the third is never charged.");
    }

    /// <summary>No cost may be more than the town's stores hold at the rank that has to pay it. The first such cost is reported.</summary>
    /// <param name="first">The first step that has to be paid for.</param>
    private void CheckRoom(BaseData row, int[] min, int[] max, int steps, Func<int, int> getRank, string column, int first = 1)
    {
        for (int type = Param.Grass; type < Math.Min(Math.Min(min.Length, max.Length), Param.Stamina); type++)
            for (int step = first; step <= HighestRank; step++)
            {
                int cost = Graph.Easing(min[type], max[type], steps, step - 1, 0);
                int rank = getRank(step);
                if (GetRoom(type, rank) is not { } room || cost <= room) continue;
                tables.Fail(row, column, $"costs {cost} of point type {type} at rank {rank}, whose stores hold {room}.");
                break;
            }
    }

    /// <summary>
    /// How much of a material a town can store once it has built all the stores that this rank allows and that the player has been given by then. Null when
    /// the tables don't say.
    /// </summary>
    private int? GetRoom(int type, int rank)
    {
        if (TableSet.Find<RankData>(rank) is not { } row || row.maxWarehouseNums.Length <= type) return null;
        int room = TownRoom, allowed = row.maxWarehouseNums[type];
        foreach (MapChipData chip in TableSet.Rows<MapChipData>().Where(chip => chip.type == MapChipData.TYPE_WAREHOUSE))
            if (TableSet.Find<FacilityData>(chip.id) is { } store && TableSet.Find<WarehouseData>(store.dataId) is { } kind && kind.materialType == type)
                room += kind.capacity * (store.infiniteStock ? allowed : Math.Min(allowed, store.initNum + gifts_.Count(chip.id, rank)));
        return room;
    }

    private void CheckResearch(ResearchData row)
    {
        CheckKinds(row, row.minCosts, row.maxCosts, nameof(row.minCosts));
        if (!row.maxCosts.Any(cost => cost > 0))
            tables.Fail(row, nameof(row.maxCosts), "costs nothing and can never be started.");
        // What a study costs has to fit into the stores that a town has at the rank at which the study is found.
        if (Gifts.GetRank(row) is { } rank)
            for (int type = Param.Grass; type <= row.minCosts.Length && type < Param.Stamina; type++)
                if (GetRoom(type, rank) is { } room && row.minCosts[type - 1] > room)
                    tables.Fail(row, nameof(row.minCosts), $"costs {row.minCosts[type - 1]} of point type {type} at rank {rank}, whose stores hold {room}.");
        if (Math.Max(row.minTimeSeconds, row.maxTimeSeconds) > HighestSeconds || row.rebirthTimeSeconds > HighestSeconds)
            tables.Fail(row, nameof(row.maxTimeSeconds), $"takes more than {HighestSeconds} seconds.");
    }

    private void CheckSizes()
    {
        AtMost<FacilityData>(row => row.maxCosts.Concat(row.minCosts));
        AtMost<FacilityData>(row => row.maxLvupCosts.Concat(row.minLvupCosts));
        AtMost<FacilityData>(row => [row.minLvupTimeSeconds, row.maxLvupTimeSeconds], column: nameof(FacilityData.maxLvupTimeSeconds));
        AtMost<FacilityData>(row => [row.minHp, row.maxHp], column: nameof(FacilityData.maxHp));
        AtMost<ResearchData>(row => row.maxCosts.Concat(row.minCosts));
        AtMost<ValuableData>(row => [row.coinPrice], column: nameof(ValuableData.coinPrice));
        AtMost<RankData>(row => [row.rankupTimeSeconds], HighestSeconds, nameof(RankData.rankupTimeSeconds));
    }

    private void AtMost<T>(Func<T, IEnumerable<int>> values, int highest = Highest, [CallerArgumentExpression(nameof(values))] string column = "")
        where T : BaseData, new()
    {
        int start = column.IndexOf("row.", StringComparison.Ordinal);
        string name = start < 0 ? column : column[(start + 4)..].Split('.')[0];
        foreach (T row in TableSet.Rows<T>())
            if (values(row).Any(value => value > highest))
                tables.Fail(row, name, $"goes above {highest}, which overflows.");
    }
}
