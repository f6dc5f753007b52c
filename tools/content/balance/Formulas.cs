using content.check;
using data;

namespace content.balance;

/// <summary>The tables whose figures follow a rule. Change the rule here and run "balance": it writes them anew.</summary>
internal static class Formulas
{
    private const int HighestLevel = 5000, HighestTownRank = 99, HighestArenaRank = 100;
    /// <summary>The last job group whose people can have children; the groups behind it are guests.</summary>
    private const int LastParentGroup = 32;

    public static readonly (string Table, Func<IEnumerable<TableRow>> GetRows)[] All =
    [
        ("Exp", GetLevels), ("Rank", GetTownRanks), ("PvPBattle", GetArenaRanks), ("JobPair", GetPairs), ("Area", Districts.GetRows),
    ];

    private static IEnumerable<TableRow> GetLevels() =>
        Enumerable.Range(0, HighestLevel + 1)
            .Select(n => new TableRow { ["id"] = n, ["note"] = "", ["exp"] = GetExperience(n), ["hatchTimeSeconds"] = 60 + 20 * n });

    /// <summary>The experience that a level takes. From level 40 on it grows slowly, so that people keep up with the monsters of the outer districts.</summary>
    private static int GetExperience(int level)
    {
        int steps = Math.Min(level, 40) - 1;
        return level == 0 ? 0 : 20 + 10 * steps + steps * steps / 25 + 5 * Math.Max(level - 40, 0);
    }

    /// <summary>Row 0 repeats rank 1.</summary>
    private static IEnumerable<TableRow> GetTownRanks() => Enumerable.Range(0, HighestTownRank + 1).Select(id =>
    {
        int n = Math.Max(id, 1), common = 2 + n / 3;
        return new TableRow
        {
            ["id"] = id,
            ["rank"] = n,
            ["exp"] = GetRankPoints(n),
            ["rankupTimeSeconds"] = GetRankupSeconds(n),
            ["maxResidents"] = n <= 10 ? n + 2 : 12 + 2 * (n - 10) / 3,
            // High ranks have far more pep, as landlords live further away by then.
            ["staminaPumpCapacity"] = 30 + 5 * (n - 1) + 10 * Math.Max(n - 15, 0) + 20 * Math.Max(n - 30, 0),
            ["staminaCapacity"] = 100 + 10 * (n - 1) + 10 * Math.Max(n - 15, 0) + 25 * Math.Clamp(n - 30, 0, 20) + 5 * Math.Max(n - 50, 0),
            ["staminaProductTimeSeconds"] = 600,
            ["bonusCoin"] = (n % 10 == 0 ? 100 : n % 5 == 0 ? 50 : 20) + 2 * Math.Clamp(n - 20, 0, 10),
            ["bonusCoin2"] = 10,
            ["maxDangeons"] = Math.Min(1 + n / 5, 8),
            // From rank 40 on the number of Dozers hardly grows: by then each can knock a resident out, whom others must carry home.
            ["maxEnemies"] = 6 + Math.Min(n, 40) + Math.Max(n - 40, 0) / 3,
            ["maxDangeonsEnemies"] = 2 + n / 10,
            ["maxTreasureCapacity"] = 10 + n,
            ["maxItemCapacity"] = 30 + 2 * n,
            ["maxWarehouseNums"] = new[] { 0, common, common, common, 1 + n / 4, 1 + n / 5, 1 + n / 5, 2 + n / 5, 2 + n / 4, 1 + n / 6 },
        };
    });

    /// <summary>
    /// The points that a rank takes. The first ranks leave time for what they bring: a first study, a shop, a cave. From rank 30 on, each takes a little less
    /// than a district brings, so that ranks and districts go on together. The last ranks take less, as hardly any fog is left to bring points.
    /// </summary>
    private static int GetRankPoints(int rank)
    {
        int steps = Math.Min(rank, 20) - 2;
        return rank <= firstRankPoints_.Length ? firstRankPoints_[rank - 1]
            : 60 + 8 * steps + steps * steps + 26 * Math.Clamp(rank - 20, 0, 5) + 4 * Math.Max(rank - 25, 0)
            + 18 * Math.Clamp(rank - 30, 0, 20) + 12 * Math.Clamp(rank - 50, 0, 20) + 6 * Math.Clamp(rank - 70, 0, 10)
            - 24 * Math.Max(rank - 80, 0);
    }

    private static readonly int[] firstRankPoints_ = [0, 10, 19, 40, 80, 150, 176, 202, 228, 254, 280];

    /// <summary>
    /// Builders are quick at first. From rank 5 on, finishing their work at once costs at least as many glints as most ranks bring. From rank 25 on, most of a
    /// rank's time is spent on building, so realms with few fighters rise nearly as fast as others.
    /// </summary>
    private static int GetRankupSeconds(int rank) =>
        rank < 5 ? (int)(10 * Math.Pow(rank, 1.6))
            : 300 + 20 * (Math.Min(rank, 10) - 5) + 9 * Math.Clamp(rank - 10, 0, 15);

    private static IEnumerable<TableRow> GetArenaRanks() =>
        Enumerable.Range(0, HighestArenaRank + 1)
            .Select(n => new TableRow
            {
                ["id"] = n,
                ["note"] = "",
                ["levelUpBorder"] = 30 + 3 * n,
                ["levelDownBorder"] = 30 + 2 * n,
                ["plusPointBase"] = 10,
                ["minusPointBase"] = 5 + n / 10,
                ["bonusItem"] = n > 0 && n % 10 == 0 ? "[[6, 20]]" : "[]",
            });

    /// <summary>Which trade the child of two trades gets. Magic runs in families first, then courage; everybody else's child is a citizen.</summary>
    private static IEnumerable<TableRow> GetPairs()
    {
        int id = 0;
        for (int a = 0; a <= LastParentGroup; a++)
            for (int b = a; b <= LastParentGroup; b++)
            {
                int result = Any(a, b, JobGroupData.FLAG_CAN_EQUIP_ATTACK_MAGIC_SKILL) ? 15 : Any(a, b, JobGroupData.FLAG_CAN_EQUIP_ATTACK_SKILL) ? 13 : 1;
                int affinity = a == b ? 90 : 50 + 10 * ((a + 3 * b) % 6);
                yield return new TableRow { ["id"] = id++, ["group1"] = a, ["group2"] = b, ["resultGroup"] = result, ["affinity"] = affinity };
            }
    }

    private static bool Any(int a, int b, int flag) => TableSet.Find<JobGroupData>(a)!.Check(flag) || TableSet.Find<JobGroupData>(b)!.Check(flag);
}
