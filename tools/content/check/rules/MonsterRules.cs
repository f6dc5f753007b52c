/*
 * Tests monsters one by one, then the areas and eggs that depend on them. CheckMonster looks only
 * at a row's own figures, while CheckArea and CheckEgg search the monster table for rows that fit.
 * The limits on parameters and experience keep what the game calculates from them within the range
 * of an int.
 */
using data;
using parameter;

namespace content.check.rules;

/// <summary>Every district has its monsters, every egg hatches, and no monster's figures are so high that calculations with them overflow.</summary>
internal sealed class MonsterRules(TableSet tables)
{
    private const int HostOfTheArena = 119;
    private const int MostFollowers = 12;
    private const int EggCategories = 4;

    public static void Check(TableSet tables)
    {
        var rules = new MonsterRules(tables);
        foreach (MonsterData row in TableSet.Rows<MonsterData>()) rules.CheckMonster(row);
        if (!TableSet.Exists<MonsterData>(HostOfTheArena))
            tables.Fail<MonsterData>($"Row {HostOfTheArena} must be the host of the arena show.");
        foreach (AreaData row in TableSet.Rows<AreaData>()) rules.CheckArea(row);
        foreach (EggData row in TableSet.Rows<EggData>()) rules.CheckEgg(row);
    }

    private void CheckMonster(MonsterData row)
    {
        if (row.type != MonsterData.TYPE_ANIMAL && (row.group == -1 || row.terrain == -1))
            tables.Fail(row, nameof(row.terrain), "-1 fits everywhere; only animals may have it.");
        if (row.size is < 0 or > MonsterData.SIZE_XL) tables.Fail(row, nameof(row.size), "Sizes go from 0 to 3.");
        if (row.areaLevelMin > row.areaLevelMax)
            tables.Fail(row, nameof(row.areaLevelMin), $"No district has a level from {row.areaLevelMin} to {row.areaLevelMax}.");
        foreach (int id in MonsterData.PARAM_ID_TO_INDEX_TABLE.Keys)
        {
            int[] anchors = row.parameters[MonsterData.ParamIdToParamArrayIndex(id)];
            // The subtraction is done in long, since two ints far apart could overflow before
            // they're compared. After an anchor of 100, the next may be at most 2,386,100 in the
            // first test and 238,700 in the second. Each parameter needs at least four anchors
            // here.
            if ((long)anchors[2] - anchors[1] > 2_386_000 || (long)anchors[3] - anchors[2] > 238_600)
                tables.Fail(row, nameof(row.parameters), $"Parameter {id} rises too steeply: the values between overflow.");
        }
        if (row.parameters[MonsterData.ParamIdToParamArrayIndex(Param.Agility)].Any(value => value < 1))
            tables.Fail(row, nameof(row.parameters), "Agility is at least 1.");
        if (row.exps.Any(exp => exp > 14_300))
            tables.Fail(row, nameof(row.exps), "An entry above 14300 overflows at level 5000.");
    }

    private void CheckArea(AreaData area)
    {
        if (!TableSet.Rows<MonsterData>().Any(row => LivesIn(row, area)))
            tables.Fail(area, nameof(area.level), $"No monster lives on land of type {area.terrain} at level {area.level}.");
        // A boss of -1 stands for none, which only areas explored from the start may have.
        if (area.initState != AreaData.STATE_EXPLORED && area.boss == -1)
            tables.Fail(area, nameof(area.boss), "An area to be won needs a boss.");
        if (area.followersNum > MostFollowers)
            tables.Fail(area, nameof(area.followersNum), $"More than {MostFollowers} followers don't fit on the field.");
        if (area.level < 1) tables.Fail(area, nameof(area.level), "Levels begin at 1.");
    }

    /// <summary>
    /// Both ends of the level range are included: a monster for levels 3 to 5 lives in an area of
    /// level 5, but not of level 6. Only TYPE_MONSTER counts, so an area with nothing but animals
    /// fails.
    /// </summary>
    private static bool LivesIn(MonsterData row, AreaData area) =>
        row.type == MonsterData.TYPE_MONSTER && !row.Check(MonsterData.FLAG_FOR_ZOO | MonsterData.FLAG_UNRELEASED)
        && (row.terrain == -1 || row.terrain == area.terrain) && row.areaLevelMin <= area.level && area.level <= row.areaLevelMax;

    private void CheckEgg(EggData egg)
    {
        // Spare rows are left out, so they can't fill a gap in the brood.
        MonsterData[] brood = [.. TableSet.Rows<MonsterData>().Where(row => row.eggId == egg.id && !TableSet.IsSpare(row))];
        // The categories run from 0 to 3. An egg without any brood gets a failure for each of
        // them, and one more for the hatch basis below.
        for (int category = 0; category < EggCategories; category++)
            if (!Array.Exists(brood, row => row.hatchCategory == category))
                tables.Fail(egg, "id", $"No monster of the hatch category {category} comes from this egg.");
        if (!Array.Exists(brood, row => row.minHatchBasis == 0))
            tables.Fail(egg, "id", "One of its monsters must have the hatch basis 0, for eggs that were never fed.");
    }
}
