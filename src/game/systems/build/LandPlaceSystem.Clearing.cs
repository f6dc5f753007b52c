namespace ecs;

// Where wild ground or hedges are in the plot's way, a touch of the button with the tick clears them. The next touch lays out the plot.
public sealed partial class LandPlaceSystem
{
    /// <summary>Whether the button with the tick can clear all that is in the plot's way.</summary>
    private bool IsOvergrown => cellLocations_.Exists(cell => !CheckPlace(cell)) && cellLocations_.TrueForAll(cell => CheckPlace(cell) || IsClearable(cell));

    internal bool IsClearable(Vector2D<int> cell) =>
        MapSystem.GetMapChip(map_, cell.x, cell.y, building: true) is { isDestroyed: false, hasMapChip: true } chip
        && chip.mapChip.data is { type: MapChipData.TYPE_TERRAIN, layer: MapChipData.LAYER_BOTTOM } or { type: MapChipData.TYPE_BARRIER }
        && IsInReach(cell.x, cell.y) && DestructSystem.CheckDestruct(world_, cell.x, cell.y, chip.mapChip.data);

    private void Clear()
    {
        foreach (IGrouping<MapChipData, Vector2D<int>> alike in cellLocations_.FindAll(cell => !CheckPlace(cell))
            .GroupBy(cell => MapSystem.GetMapChip(map_, cell.x, cell.y, building: true)!.mapChip.data))
            DestructSystem.DestructChip(world_, alike.First().x, alike.First().y, alike, rangeMode: true, addStock: alike.Key.type == MapChipData.TYPE_BARRIER);
        // Now that the ground is clear, the town to which it belongs is chosen: that town pays for the plot.
        UpdateCellLocations();
    }

    /// <summary>
    /// The town that has no room for the plot, and what to do about it. Null when the tool has left that town, or has come to a place where the plot fits.
    /// </summary>
    private (Entity Town, string Text)? FullHere =>
        full_ is { } full && TownSystem.IsTownTerritory(full.Town, cursorLocation.x, cursorLocation.y) && !CheckPlace(cellLocations_) ? full : null;

    /// <summary>
    /// Tells what is in the plot's way; null when nothing is. Things that the button with the tick can clear are only named if nothing else is in the way.
    /// </summary>
    private string? FindObstacle()
    {
        if (mode_ != MODE_REPLACE && !ChipPlaceSystem.HasRoomForSite(world_))
            return ChipPlaceSystem.Red("All builders are busy.<br>Close this to let them work.");
        List<Vector2D<int>> taken = cellLocations_.FindAll(cell => !CheckPlace(cell)), firm = taken.FindAll(cell => !IsClearable(cell));
        if (taken.Count == 0) return null;
        if (FullHere is { } full) return "<co=d02010>" + full.Text + "</co>";
        if (firm.Count > 0) return ChipPlaceSystem.GetObstacle(world_, firm, mapChipData_!);
        Entity[] chips = [.. taken.Select(cell => MapSystem.GetMapChip(map_, cell.x, cell.y, building: true)!)];
        // What the player would miss is named first: a hedge, then trees, and grass last.
        Entity? hedge = Array.Find(chips, chip => chip.mapChip.data.type == MapChipData.TYPE_BARRIER);
        return hedge == null && Array.Exists(chips, MaterialSystem.HasNatureChild) ? Language.LT("What grows here is in the way.<br>The tick clears it.")
            : Language.LT("In the way: <0>.<br>The tick clears it.", (hedge ?? chips[0]).mapChip.data.name);
    }
}
