namespace ecs;

// Residents on their way follow signboards and gates; the tool shows which of them have another one near.
public sealed partial class ChipPlaceSystem
{
    private static readonly int[] WaypointCategories =
        [MapChipData.CATEGORY_SIGNBOARD, MapChipData.CATEGORY_BARRIER_ENTRANCE, MapChipData.CATEGORY_ENTRANCE];
    private static readonly int[] WaypointNeighborCategories = [.. WaypointCategories, MapChipData.CATEGORY_GATE, MapChipData.CATEGORY_AIR_DEPOT];

    private (Entity Facility, bool HasNeighbor)[] waypointFacilityStates_ = [];

    public void UpdateWaypointFacilityStatesCache()
    {
        if (MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_SIGNBOARD) is not { } signboard) return;
        int radius = signboard.facilityData.validRange - 2;
        List<(Entity, bool)> states = [];
        foreach (Entity e in world_.GetSubSet(Filter.And(ComponentType.Facility, ComponentType.MapChip)))
            if (WaypointCategories.Contains(e.mapChip.data.category))
                states.Add((e, MapSystem.GetMapChipsOfCategoriesInRadius(world_, e.cell.xi, e.cell.yi, radius, WaypointNeighborCategories, [e], null,
                    includesConstruction: true).Any()));
        waypointFacilityStates_ = [.. states];
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        if (chips.Exists(e => e.hasMapChip && WaypointNeighborCategories.Contains(e.mapChip.data.category)
            || e.hasConstruction && WaypointNeighborCategories.Contains(e.construction.data.category)))
            UpdateWaypointFacilityStatesCache();
    }
}
