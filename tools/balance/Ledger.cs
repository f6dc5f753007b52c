/*
 * Prints a snapshot of the running game to the console: one line for each town, then one for the
 * realm as a whole. Print reads the live state through Game's static accessors, so the realm must
 * be loaded first. DescribeHomes and Describe only turn houses and people into text for the town
 * lines.
 */
using model.conquest;

namespace balance;

/// <summary>How each town stands: its rank, its people and how strong they are, and what lies ahead.</summary>
internal static class Ledger
{
    /// <summary>
    /// A stock of Countless or more is left out of the plans, so 999 is listed and 1000 isn't.
    /// </summary>
    private const int Best = 5, Next = 12, Countless = 1000;
    /// <summary>
    /// Each id serves both as an index into PicKeys and as the point type whose stock and limit are
    /// read.
    /// </summary>
    private static readonly int[] materials_ = [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone];

    public static void Print()
    {
        foreach (Entity town in Game.Get<TownSystem>().townsCache)
        {
            Parameter rank = town.parameter[Param.Rank];
            // Sorted strongest first, because the line below takes its best people from the front.
            Entity[] people = [.. TownSystem.GetResidents(Game.World, town, inFrined: false).OrderByDescending(Player.GetStrength)];
            // Lodgers count as housed here. In the houses part, two houses of one size with 1 and
            // 2 residents and room for 2 each give "2:3/4"; the size itself isn't printed, and
            // sizes without houses are skipped.
            Console.WriteLine($"    {town.town.name}: rank {rank.value}, {rank.exp}/{rank.maxExp} points"
                + $"{(town.town.townhall.facility.isUpgrading ? ", builders at work" : "")}, {people.Length} of {TownSystem.GetMaxResidents(town)} people, "
                + $"{people.Count(e => !e.resident.isLivingHouse)} without a home, houses {DescribeHomes(town)}, "
                + $"{Game.State.GetCoinDeposit(town, ItemData.CopperCoinItem!)} pennies, "
                + $"{Game.State.GetCoinDeposit(town, ItemData.SilverCoinItem!)} bits, "
                + string.Join(", ", materials_.Select(id => $"{Param.PicKeys[id]} {Game.State.GetPoint(id, town)}/{Game.State.GetMaxPoint(id, town)}"))
                + $", the best: {string.Join(", ", people.Take(Best).Select(Describe))}");
        }
        AreaSystem areas = Game.Get<AreaSystem>();
        // Sleeping areas come in the order of the data, not by level, so the first Next needn't be
        // the easiest.
        Console.WriteLine($"    pep {Game.State.GetStamina()}/{Game.State.GetMaxStamina()}, {Game.State.GetCoin()} glints, parties of "
            + $"{BossConquestSystem.GetMaxMembersNum()}, asleep: "
            + string.Join(", ", Data.areaData.Where(row => areas.GetAreaState(row) != AreaData.STATE_EXPLORED).Take(Next)
                .Select(row => $"{row.id} (level {row.level})"))
            + "; plans in stock: " + string.Join(", ", Data.mapChipData.Where(row => row?.facilityData is { hasStock: true, stock: < Countless })
                .Select(row => $"{row.name} {row.facilityData.stock}"))
            + "; landlords: " + string.Join(", ", Game.Get<BossConquestSystem>().conquests.Where(conquest => conquest.state != (int)BossConquest.State.Hidden)
                .Select(conquest => $"{conquest.areaDataId} (level {conquest.level}, {(BossConquest.State)conquest.state})")));
    }

    /// <summary>By the size of the houses, small ones first: how many there are, how many people live in them, and how many could.</summary>
    private static string DescribeHomes(Entity town) => string.Join(' ', Player.GetHomes(town).GroupBy(home => home.land.size).OrderBy(homes => homes.Key)
        .Select(homes => $"{homes.Count()}:{homes.Sum(home => home.land.residents.Count)}/{homes.Sum(home => home.land.capacity)}"));

    /// <summary>
    /// Level, highest level and health rate all come from the HP parameter.
    /// </summary>
    private static string Describe(Entity e) => $"{e.human.job.name} {Player.GetStrength(e)} (level {e.parameter[Param.HP].level} of "
        + $"{e.parameter[Param.HP].maxLevel}, {Param.GetRate(e, Param.HP)}% well, {Param.GetValue(e, Param.Life)} lives)";
}
