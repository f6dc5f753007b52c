namespace ecs;

// What is still being built can be taken back.
public sealed partial class DestructSystem
{
    /// <summary>The first cell of the site to which a chip belongs. Null when nothing is being built there, or a burnt building is being rebuilt.</summary>
    private static Entity? FindSite(Entity chip) =>
        chip is { hasConstruction: true, hasMapChip: true, mapChip.data.type: MapChipData.TYPE_CONSTRUCTION }
        && MapSystem.GetMapChip(chip.world.map, chip.construction.parentXi, chip.construction.parentYi, building: true)
            is { isDestroyed: false, hasConstruction: true, construction.range: not null } site ? site : null;

    /// <summary>What a chip is, or what a building site will be when it's finished.</summary>
    internal static MapChipData GetMeant(Entity chip) => FindSite(chip)?.construction.data ?? chip.mapChip.data;

    /// <summary>Whether a building site can be taken back. Sites of town halls can't, and neither can those on a plot.</summary>
    private static bool CanTakeBack(Entity site) => site.construction.data.category != MapChipData.CATEGORY_TOWN_HALL
        && LandSystem.GetLandHits(site.world, site.cell.xi, site.cell.yi) == null;

    /// <summary>Whether a chip is only a site on which nobody has worked yet.</summary>
    private static bool IsOnlyPlanned(Entity? chip) => chip != null && FindSite(chip) is { construction.passingFrame: 0 };

    /// <summary>Whether taking a site back costs nothing.</summary>
    internal static bool GivesAllBack(Entity chip) => IsOnlyPlanned(chip) && CanTakeBack(FindSite(chip)!);

    /// <summary>The building goes back into stock. What was paid comes back, too, as long as nobody has begun to build it.</summary>
    private static void TakeBack(Entity site)
    {
        (World world, ConstructionComponent work) = (site.world, site.construction);
        MapChipData data = work.data;
        List<Vector2D<int>> cells = work.range!;
        int[]? old = ConstructionSystem.KeepsItsGround(data) || data.Check(MapChipData.FLAG_WATER_ONLY) ? work.oldMapChipDataIds?.ToArray() : null;
        if (data.Check(MapChipData.FLAG_PLACABLE)) data.AddStock(1);
        Entity? town = world.GetSystem<TownSystem>().SearchTown(site.cell.xi, site.cell.yi);
        if (IsOnlyPlanned(site))
            foreach (Cost cost in data.facilityData.GetCosts(1))
                if (cost.Currency == AppData.CURRENCY_POINT) apdat_.StorePoint(cost.PointType, cost.Value, town);
        DestructChip(world, cells[0].x, cells[0].y, cells, rangeMode: true, addStock: false);
        for (int i = 0; i < cells.Count && i < old?.Length; i++)
            ChipPlaceSystem.PlaceChip(world, cells[i].x, cells[i].y, Direction.DOWN, Data.mapChipData[old[i]], [cells[i]]);
    }

    /// <returns>The cells where something stands already.</returns>
    private List<Vector2D<int>> TakeSitesBack(IEnumerable<Vector2D<int>> cells)
    {
        List<Vector2D<int>> others = [.. cells];
        HashSet<Entity> sites = [.. others.Select(cell => GetChip(cell.x, cell.y)).OfType<Entity>().Select(FindSite).OfType<Entity>()];
        others.RemoveAll(cell => GetChip(cell.x, cell.y) is { } chip && FindSite(chip) != null);
        foreach (Entity site in sites) TakeBack(site);
        return others;
    }
}
