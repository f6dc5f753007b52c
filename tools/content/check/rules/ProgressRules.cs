/*
 * Tests whether the numbers in the tables let a player get on: levels, ranks and areas without
 * gaps, values that rise, and goals that can be met. Check makes one instance and runs the tests
 * in turn; none hands a result to the next, so their order only sets the order of the faults. Rows
 * are read through static methods of TableSet, so the tables must be filled beforehand, while the
 * instance passed in only takes the faults. A test goes on after a fault, except for the search
 * for missing rows, which stops at the first gap.
 */
using data;

namespace content.check.rules;

/// <summary>Levels and ranks are complete, and what is to be reached can be reached.</summary>
internal sealed class ProgressRules(TableSet tables)
{
    /// <summary>
    /// The highest id and not a count: row 0 is needed too, which makes 5001 rows.
    /// </summary>
    private const int HighestLevel = 5000;
    private const int HighestTownRank = 99;
    private const int HighestArenaRank = 100;
    /// <summary>
    /// A count, unlike the three numbers above, so the last id asked for is 99.
    /// </summary>
    private const int Areas = 100;
    private const int SlotPlaces = 80;
    /// <summary>The type of land that every district has.</summary>
    private const int PlainGround = 1;

    public static void Check(TableSet tables)
    {
        var rules = new ProgressRules(tables);
        rules.CheckComplete<ExpData>(HighestLevel);
        rules.CheckComplete<RankData>(HighestTownRank);
        rules.CheckComplete<PvPBattleData>(HighestArenaRank);
        rules.CheckComplete<AreaData>(Areas - 1);
        rules.CheckRising();
        rules.CheckNews();
        rules.CheckValuables();
        rules.CheckSlots();
        rules.CheckHunts();
        rules.CheckFog();
        rules.CheckTasks();
    }

    /// <summary>
    /// Looks up the ids from 0 to last and returns at the first gap, so a table that ends early
    /// gives one fault instead of thousands. Rows beyond last aren't looked at.
    /// </summary>
    private void CheckComplete<T>(int last) where T : BaseData, new()
    {
        for (int id = 0; id <= last; id++)
            if (TableSet.Find<T>(id) == null)
            {
                tables.Fail<T>($"Row {id} is missing; the rows go from 0 to {last}.");
                return;
            }
    }

    private void CheckRising()
    {
        // Compares each row with the one just before it in the table, so the rows must come in
        // rising order. Row 0 is exempt: with an experience of 0, 10 and 10, only row 2 is
        // reported.
        ExpData? level = null;
        foreach (ExpData row in TableSet.Rows<ExpData>())
        {
            if (row.id > 0 && row.exp <= (level?.exp ?? 0))
                tables.Fail(row, nameof(row.exp), "Each level takes more experience than the one before.");
            level = row;
        }
        RankData? rank = null;
        foreach (RankData row in TableSet.Rows<RankData>())
        {
            // For the first row rank is null, and a comparison with null is false, so nothing is
            // reported. Equal numbers pass; only a drop is a fault.
            if (row.maxResidents < rank?.maxResidents)
                tables.Fail(row, nameof(row.maxResidents), "A town would lose residents by rising.");
            if (row.staminaPumpCapacity < 1 || row.staminaProductTimeSeconds < 1)
                tables.Fail(row, nameof(row.staminaPumpCapacity), "Capacity and time of the pump are at least 1.");
            rank = row;
        }
    }

    /// <summary>A rank without an event or a study of its own is only a wait for the next.</summary>
    private void CheckNews()
    {
        // Gathers the second number of the conditions on the rank, whatever their comparison. A
        // script that is null counts as empty, and the pattern drops lines with fewer than two
        // numbers, so line[1] exists.
        HashSet<int> ranks = [.. TableSet.Rows<EventData>().Select(row => row.termScript)
            .Concat(TableSet.Rows<ResearchData>().Select(row => row.findTermScript))
            .SelectMany(script => script ?? []).Where(line => line is [(int)ext.util.Script.Type.Rank, _, ..]).Select(line => line[1])];
        foreach (RankData row in TableSet.Rows<RankData>())
            if (row.rank > 1 && !ranks.Contains(row.rank)) tables.Fail(row, nameof(row.rank), "No event and no study comes with this rank.");
    }

    private void CheckValuables()
    {
        foreach (ValuableData row in TableSet.Rows<ValuableData>())
        {
            if (row.bonusMinValue != row.bonusMaxValue)
                tables.Fail(row, nameof(row.bonusMaxValue), "must equal the smallest value: it's drawn anew after each load.");
            if (row.buyTerm is not { Length: > 0 })
                tables.Fail(row, nameof(row.buyTerm), "An empty list gives the valuable away.");
        }
        for (int type = ValuableData.VALUABLE_TYPE_DISPATCH_COST_DOWN; type <= ValuableData.VALUABLE_TYPE_DIA_COST_DOWN; type++)
        {
            // Assumes a player who owns all there is to buy: a valuable sold only once counts
            // once, any other maxStock times. One of 5 % with a stock of 10 and one of 50 % sold
            // once make 100, which is already a fault.
            int total = TableSet.Rows<ValuableData>().Where(row => row.bonusType == type)
                .Sum(row => row.bonusMaxValue * (row.Check(ValuableData.FLAG_SELL_ONLY_ONCE) ? 1 : row.maxStock));
            if (total >= 100)
                tables.Fail<ValuableData>($"The savings of type {type} add up to {total} %, which leaves nothing to pay.");
        }
    }

    private void CheckSlots()
    {
        if (TableSet.Rows<SlotData>().Sum(row => row.rate) < SlotPlaces)
            tables.Fail<SlotData>($"The rates must add up to {SlotPlaces} at least: so many places has the reel.");
        if (!TableSet.Rows<SlotData>().Any(row => row.Check(SlotData.FLAG_INIT_MISS)))
            tables.Fail<SlotData>("There is no miss (flag 1).");
    }

    /// <summary>
    /// Takes the second number of a term as the id of a monster; a term without one gives 0. Ids
    /// without a row pass here, because ReferenceRules reports them.
    /// </summary>
    private void CheckHunts()
    {
        // The first districts have less and less wild ground: from about rank 60 on, hardly any Dozers come from it.
        foreach (CampaignData row in TableSet.Rows<CampaignData>())
            foreach (MonsterData? prey in row.clearTerm.Select(term => TableSet.Find<MonsterData>(term.ElementAtOrDefault(1))))
                if (prey is not (null or { terrain: PlainGround, areaLevelMin: <= 1 }))
                    tables.Fail(row, nameof(row.clearTerm), $"{prey.name} doesn't come to young and old realms alike: some can't win such a hunt.");
    }

    private void CheckFog()
    {
        // Explorers clear a little more before they find a district's landlord. Once it's beaten, the rest of the fog goes by itself.
        const int cellsPerDistrict = 55;
        // Districts that start explored have no fog to clear. With 99 others, most is 55 * 99 =
        // 5445, so a trophy for 5445 cells passes and one for 5446 fails.
        int most = cellsPerDistrict * TableSet.Rows<AreaData>().Count(area => area.initState != AreaData.STATE_EXPLORED);
        foreach (TrophyData row in TableSet.Rows<TrophyData>())
            if (row.termScript is [[(int)ext.util.Script.Type.CloudRemovedNum, var cells, ..], ..] && cells > most)
                tables.Fail(row, nameof(row.termScript), $"Whoever wakes the island quickly has cleared {most} cells when no fog is left.");
    }

    private void CheckTasks()
    {
        foreach (MissionData row in TableSet.Rows<MissionData>())
        {
            if (row.condValueMin < 1) tables.Fail(row, nameof(row.condValueMin), "There must be something to do.");
            if (row.condType is MissionData.TYPE_FRIEND_CONQUEST or MissionData.TYPE_TOURIST)
                tables.Fail(row, nameof(row.condType), "Friends may be away and nobody counts guests: such an errand can't be done.");
            // A target of -1 names no monster, and one without a row is left to ReferenceRules. A
            // single district is enough, if its level lies within the monster's range, both ends
            // included, and its terrain matches; monsters of plain ground match any terrain.
            if (row is { condType: MissionData.TYPE_MONSTAER_DEFEAT, condTarget: not -1 } && TableSet.Find<MonsterData>(row.condTarget) is { } prey
                && !TableSet.Rows<AreaData>().Any(area => prey.areaLevelMin <= area.level && area.level <= prey.areaLevelMax
                    && (prey.terrain == PlainGround || prey.terrain == area.terrain)))
                tables.Fail(row, nameof(row.condTarget), $"{prey.name} lives in no district: such an errand can't be done.");
        }
        // Null counts as having no conditions, just like an empty list.
        if (!TableSet.Rows<MissionData>().Any(row => row.challengeScr is not { Length: > 0 }))
            tables.Fail<MissionData>("One errand at least must have no conditions, for the first days.");
        if (!TableSet.Rows<CampaignData>().Any(row => row.periodOfTime > 0))
            tables.Fail<CampaignData>("One campaign at least must last a day.");
        // One hint may meet both demands, or two hints one each.
        if (!TableSet.Rows<HintsData>().Any(row => row.rate > 0) || !TableSet.Rows<HintsData>().Any(row => row.Check(HintsData.FLAG_FIXED_AT_FIRST_GAME)))
            tables.Fail<HintsData>("One hint at least needs a rate, and one the flag 1 for the first game.");
    }
}
