namespace ecs;

// Residents find their way by signboards and gates. The tool shows whether each of these has another one near it.
public sealed partial class ChipPlaceSystem
{
    private static readonly int[] WaypointCategories =
        [MapChipData.CATEGORY_SIGNBOARD, MapChipData.CATEGORY_BARRIER_ENTRANCE, MapChipData.CATEGORY_ENTRANCE];
    private static readonly int[] WaypointNeighborCategories = [.. WaypointCategories, MapChipData.CATEGORY_GATE, MapChipData.CATEGORY_AIR_DEPOT];

    /// <summary>
    /// The tool proposes the next signpost so many cells before the end of the last one's reach, as the player may have to place it a little further on.
    /// </summary>
    private const int Slack = 2;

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

    /// <summary>Moves the tool towards the town hall, as far as the signpost that was just placed leads: the next one should stand there.</summary>
    private void LeadOn(MapChipData signboard, Vector2D<int> origin)
    {
        if (FindNearestHall() is not { } hall) return;
        int reach = signboard.facilityData.validRange - 2 - Slack;
        (int dx, int dy) = (hall.cell.xi - origin.x, hall.cell.yi - origin.y);
        int distance = Math.Max(Math.Abs(dx), Math.Abs(dy));
        if (distance <= reach) return;
        Vector2D<int> next = new(origin.x + dx * reach / distance, origin.y + dy * reach / distance);
        MapCursor.Show(world_, next, new Plot(next.x, next.y, 1, 1));
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        if (chips.Exists(e => e.hasMapChip && WaypointNeighborCategories.Contains(e.mapChip.data.category)
            || e.hasConstruction && WaypointNeighborCategories.Contains(e.construction.data.category)))
            UpdateWaypointFacilityStatesCache();
    }
}
