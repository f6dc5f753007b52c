/*
 * Looks for table rows with which the game's random choice of contents, chests or monsters could
 * find nothing. Check goes through chests, chest groups, caves, the endless cave and special
 * bosses, and goes on after a fault, so that one run shows them together. The rows come from the
 * game's shared Data, so the tables must be loaded first; the faults go to the TableSet that is
 * passed in.
 */
using data;

namespace content.check.rules;

/// <summary>
/// Every chest can hold something, and every cave can be filled: the game throws dice until it finds what to put in, which must not take for ever.
/// </summary>
internal sealed class ChestRules(TableSet tables)
{
    /// <summary>
    /// Included in the range: CheckGroups asks for a chest at each level from 1 to 500.
    /// </summary>
    private const int HighestAreaLevel = 500;
    private const int DungeonPlaces = 17;

    public static void Check(TableSet tables)
    {
        var rules = new ChestRules(tables);
        foreach (TreasureData row in TableSet.Rows<TreasureData>()) rules.CheckChest(row);
        rules.CheckGroups();
        foreach (DungeonData row in TableSet.Rows<DungeonData>()) rules.CheckDungeon(row);
        rules.CheckEndless();
        foreach (SpecialBossData row in TableSet.Rows<SpecialBossData>()) rules.CheckBoss(row);
    }

    private void CheckChest(TreasureData row)
    {
        // Must stay ahead of the reads of treasureChanceList, which is tested as NewGame leaves
        // it.
        row.NewGame();
        // The certain content may stand anywhere in the list; an empty list fails.
        if (!row.treasureChanceList.Exists(chance => chance.Rate >= 100))
            tables.Fail(row, "equipRate1", "One of the contents must be certain (100 %).");
        foreach (TreasureData.TreasureChance chance in row.treasureChanceList)
        {
            // 2 to 2 passes; 0 to 5 and 3 to 2 fail. The fault names the first content's column,
            // whichever content is wrong.
            if (chance.MinNum < 1 || chance.MaxNum < chance.MinNum)
                tables.Fail(row, "minItemNum1", "Each content needs a number of at least 1, and the smallest first.");
        }
    }

    private void CheckGroups()
    {
        // Terrains that share a group are tested once, and the first of them gets the fault; -1
        // stands for no group here.
        foreach (IGrouping<int, TerrainData> land in TableSet.Rows<TerrainData>().Where(row => row.dropGroupId != -1).GroupBy(row => row.dropGroupId))
            for (int level = 1; level <= HighestAreaLevel; level++)
                if (!TableSet.Rows<TreasureData>().Any(row => row.group == land.Key && row.minLevel <= level && level <= row.maxLevel))
                {
                    tables.Fail(land.First(), nameof(TerrainData.dropGroupId), $"Group {land.Key} has no chest for level {level}.");
                    // One fault a group is enough: with chests for levels 1–100 and 150–500, only
                    // level 101 is told.
                    break;
                }
    }

    private void CheckDungeon(DungeonData row)
    {
        if (row.enemyRate < 1 || row.treasureRate < 1)
            tables.Fail(row, nameof(row.enemyRate), "With a rate of 0 its floors are never finished.");
        // The two minimums share the places: 10 and 7 pass, 10 and 8 don't.
        if (row.minEnemyHitCount + row.minTreasureHitCount > DungeonPlaces)
            tables.Fail(row, nameof(row.minEnemyHitCount), $"has {DungeonPlaces} places for monsters and chests together.");
        if (row.distance < 1) tables.Fail(row, nameof(row.distance), "needs a length.");
        CheckCertain(row, row.enemyTable, nameof(row.enemyTable));
        CheckCertain(row, row.treasureTable, nameof(row.treasureTable));
    }

    private void CheckCertain(BaseData row, int[][][] table, string column)
    {
        // Tests the first list alone. Its last entry must be a pair: [[3, 50], [7, 100]] passes,
        // while [[3, 100], [7, 50]] fails, and so does a last entry that begins with -1.
        if (table[0] is not [.., [>= 0, >= 100]]) tables.Fail(row, column, "The last entry must be certain (100 %).");
    }

    private void CheckEndless()
    {
        DungeonData? endless = TableSet.Rows<DungeonData>().FirstOrDefault(row => row.Check(DungeonData.FLAG_ENDLESS));
        if (endless == null)
        {
            tables.Fail<DungeonData>("There is no endless dungeon (flag 1).");
            // The test below needs this cave's terrain, so it can't go on without one.
            return;
        }
        // Each flag needs a monster of its own terrain or of terrain -1, which fits whatever land
        // the cave has.
        foreach (int flag in new[] { MonsterData.FLAG_ENDLESS_MONSTER, MonsterData.FLAG_ENDLESS_BOSS })
            if (!TableSet.Rows<MonsterData>().Any(row => row.Check(flag) && (row.terrain == -1 || row.terrain == endless.monsterTerrain)))
                tables.Fail(endless, nameof(endless.monsterTerrain), $"No monster with the flag {flag} lives there.");
    }

    private void CheckBoss(SpecialBossData row)
    {
        CheckCertain(row, row.enemyTable, nameof(row.enemyTable));
        if (row.difficulty is < 0 or > 3) tables.Fail(row, nameof(row.difficulty), "Difficulties go from 0 to 3.");
        // One chest of the group will do, whatever its levels.
        if (!TableSet.Rows<TreasureData>().Any(chest => chest.group == row.rewardGroupId))
            tables.Fail(row, nameof(row.rewardGroupId), $"Group {row.rewardGroupId} has no chest.");
    }
}
