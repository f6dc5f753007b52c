/*
 * Searches a world, the shared data tables and AppData for states that no play may lead to, and
 * fails the test with a sentence for each. Check joins iterators that yield one text per fault and
 * nothing when all is well. A new rule therefore needs either a line in one of them or another
 * iterator that is joined in Check.
 */
namespace tests.screens;

/// <summary>What is true of every realm at any time, whatever its player does.</summary>
internal static class RealmTruths
{
    public static void Check(World world)
    {
        // The iterators are lazy and Take stops them after ten faults, so with many faults the
        // earlier groups hide the later ones.
        string[] faults = [.. GetStockFaults().Concat(GetPeopleFaults(world)).Concat(GetPlaceFaults(world)).Concat(GetPictureFaults(world))
            .Concat(GetTimeFaults(world)).Take(10)];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    private static IEnumerable<string> GetStockFaults()
    {
        // Empty rows and rows without a stock are passed over. Both 0 and exactly maxStock are
        // allowed.
        foreach (BaseData?[] table in (BaseData?[][])[Data.itemData, Data.equipData, Data.skillData, Data.valuableData, Data.collectionData, Data.jobData,
            Data.mapChipData, Data.monsterData])
            foreach (BaseData? row in table)
                if (row is IStock goods && (goods.stock < 0 || goods.stock > goods.maxStock))
                    yield return $"{row.GetType().Name} {row.id} has {goods.stock} of {goods.maxStock} in stock.";
        // Covers the types below Param.Stamina, without that one itself. A balance of 0 is fine.
        for (int type = 0; type < Param.Stamina; type++)
            if (AppData.GetInstance().GetPoint(type) is var points and < 0) yield return $"There are {points} points of {type}.";
    }

    private static IEnumerable<string> GetPeopleFaults(World world)
    {
        // A town that has been destroyed counts as none. People who are destroyed themselves are
        // passed over.
        foreach (Entity person in RealmSystem.GetResidents(world, includeFriend: true))
            if (person is { isDestroyed: false, resident.town: null or { isDestroyed: true } }) yield return $"{person.human.name} ({person.id}) has no town.";
    }

    /// <summary>A clock that was ahead leaves nothing that takes longer than weeks.</summary>
    private static IEnumerable<string> GetTimeFaults(World world)
    {
        // 40 days are 3,456,000,000 milliseconds, more than an int holds, so the L is needed.
        long latest = AppData.GetTimeMillis() + 40L * 24 * 3600 * 1000;
        // The later of the two times decides. One that has passed is no fault.
        foreach (Entity e in world.GetSubSet(ComponentType.Facility))
            if (Math.Max(e.facility.recoveryFinishTimeMillis, e.facility.upgradeFinishTimeMillis) > latest)
                yield return $"{e.mapChip?.data.name} ({e.id}) is never ready.";
        foreach (Entity e in world.GetSubSet(ComponentType.Egg))
            if (e.egg.hatchTimeMillis > latest) yield return $"Egg {e.id} never hatches.";
    }

    private static IEnumerable<string> GetPictureFaults(World world)
    {
        // Frames count from 0: a picture of 8 frames allows 0 to 7. Entities with a synchronous
        // animation, or whose picture isn't found, are left out.
        foreach (Entity e in world.GetSubSet(ComponentType.Seb))
            if (!e.hasSyncAnimation && AppData.GetInstance().GetResourceManager(e.seb.res)?.seb.ElementAtOrDefault(e.seb.id) is { } picture
                && e.seb.frame >= picture.GetMaxFrame())
                yield return $"{e.mapChip?.data.name} ({e.id}) is drawn in frame {e.seb.frame} of {picture.GetMaxFrame()}.";
    }

    private static IEnumerable<string> GetPlaceFaults(World world)
    {
        // A plot with a capacity of 0 may still have one resident.
        foreach (Entity plot in world.GetSubSet(ComponentType.Land))
            if (plot.land is { residents: { } people } land && people.Count > Math.Max(land.capacity, 1))
                yield return $"{people.Count} live on plot {land.id} for {land.capacity}.";
        // A value below 0 is a fault even without a maximum, as && binds tighter than ||. The
        // upper limit is asked for each building.
        foreach (Entity building in world.GetSubSet(Filter.And(ComponentType.Parameter, ComponentType.Facility)))
            foreach (Parameter held in building.parameter.values)
                if (held.value < 0 || held.hasMaxValue && held.value > Param.GetMaxValue(building, held.id))
                    yield return $"{building.mapChip.data.name} ({building.id}) has {held.value} of {held.maxValue} {held.name}.";
        // A farm that is exactly full is fine, and so is a full relocation shop below.
        MonsterSystem monsters = world.GetSystem<MonsterSystem>();
        if (monsters.monstersNumInFarm > monsters.farmMaxCapacity) yield return $"The farm has {monsters.monstersNumInFarm} of {monsters.farmMaxCapacity}.";
        RelocationSystem shop = world.GetSystem<RelocationSystem>();
        if (shop.relocatorsCount > shop.RelocationShopMaxCapacity) yield return $"{shop.relocatorsCount} of {shop.RelocationShopMaxCapacity} wait to move.";
    }
}
