/*
 * Tests lottery pools in two ways: by calendar, that some pool is open, and by prizes, that the
 * ranks a pool can give exist in its groups. Check hands CheckPools the lowest rank of a lottery
 * and the pairs of group and rank found in its prize table. The friends' lottery gets only the
 * calendar test, but through friendRanks_ its rates widen the ranks that the other pools must
 * cover.
 */
using data;
using game.gacha;

namespace content.check.rules;

/// <summary>On every day each lottery has a pool, and there's a prize of each rank that a pool can draw.</summary>
internal sealed class LotteryRules(TableSet tables)
{
    /// <summary>The ranks, counted from C, that a draw with friends' tickets can give. Its prizes come from the pools of all other lotteries.</summary>
    private readonly HashSet<int> friendRanks_ =
        [.. TableSet.Rows<GachaFriendData>().SelectMany(pool => pool.rankRates.Select((rate, rank) => rate > 0 ? rank : -1))];

    public static void Check(TableSet tables)
    {
        var rules = new LotteryRules(tables);
        rules.CheckPools<GachaJobData>(GachaPrize.RANK_C, Prizes<JobData>(row => row.group, row => row.jobRank));
        rules.CheckPools<GachaEquipData>(GachaPrize.RANK_D, Prizes<EquipData>(row => row.group, row => row.rank));
        rules.CheckPools<GachaChipData>(GachaPrize.RANK_D, Prizes<MapChipData>(row => row.group, row => row.rank));
        rules.CheckPools<GachaItemData>(GachaPrize.RANK_D, Prizes<ItemData>(row => row.group, row => row.rank));
        rules.CheckDays<GachaFriendData>();
    }

    private static HashSet<(int Group, int Rank)> Prizes<T>(Func<T, int> group, Func<T, int> rank) where T : BaseData, new() =>
        [.. TableSet.Rows<T>().Select(row => (group(row), rank(row)))];

    private void CheckPools<T>(int baseRank, HashSet<(int Group, int Rank)> prizes) where T : BaseGacha, new()
    {
        CheckDays<T>();
        foreach (T pool in TableSet.Rows<T>())
        {
            try
            {
                // NewGame has to come before CheckRanks, which reads the pool's rate tables. If it
                // fails on malformed text, the rank tests of this pool are skipped; other
                // exceptions pass through.
                pool.NewGame();
            }
            catch (Exception e) when (e is FormatException or OverflowException)
            {
                tables.Fail(pool, "groupRateTable", "is no list of pairs \"group,rate\" with \"<br>\" between them.");
                continue;
            }
            CheckRanks(pool, baseRank, prizes);
        }
    }

    private void CheckRanks(BaseGacha pool, int baseRank, HashSet<(int Group, int Rank)> prizes)
    {
        // Groups with a rate of 0 can't supply a prize: the pair [3, 50] yields group 3, and [3,
        // 0] is dropped.
        int[] groups = [.. pool.GroupRateTable.Where(pair => pair is [_, > 0, ..]).Select(pair => pair[0])];
        for (int rank = baseRank; rank <= GachaPrize.RANK_S; rank++)
            if (IsDrawn(pool, rank, baseRank) && !Array.Exists(groups, group => prizes.Contains((group, rank))))
                tables.Fail(pool, nameof(pool.rankRates), $"None of its groups has a prize of rank {GachaPrize.RANK_ALPHABETS[rank]}.");
        foreach (int[] pair in pool.GroupSRankExtraRateTable)
            if (!prizes.Contains((pair[0], GachaPrize.RANK_S)))
                tables.Fail(pool, "groupSRankExtraRate", $"Group {pair[0]} has no prize of rank S.");
    }

    /// <summary>
    /// The base rank counts as drawn whatever the rates say. It must be tested first, because
    /// rankRates starts at C, and a rank one below C would give the index -1.
    /// </summary>
    private bool IsDrawn(BaseGacha pool, int rank, int baseRank) =>
        rank == baseRank || pool.rankRates[rank - GachaPrize.RANK_C] > 0 || friendRanks_.Contains(rank - GachaPrize.RANK_C);

    private void CheckDays<T>() where T : BaseGacha, new()
    {
        // Only month and day are compared, so one leap year covers the calendar with its leap day.
        // The first day without a pool ends the search, so that a long gap gives one failure.
        for (var day = new DateTime(2024, 1, 1); day.Year == 2024; day = day.AddDays(1))
            if (!TableSet.Rows<T>().Any(pool => pool.IsDuringDay(day.Month, day.Day)))
            {
                tables.Fail<T>($"No pool runs on day {day.Day} of month {day.Month}.");
                return;
            }
    }
}
