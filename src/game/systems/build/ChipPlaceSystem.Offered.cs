/*
 * Small entry points around the placing tool, with no common path: they pass work on to
 * DrawInCells or PlaceChip, hang a fence on a chip, set the land whose fence is searched for
 * entrances, or pack matching neighbours into bits that bitCheck reads back.
 */
namespace ecs;

// Offered, but not used by this game.
public sealed partial class ChipPlaceSystem
{
    public static void DrawInRange(Graphics g, World world, IEnumerable<Vector2D<int>> cells, DrawCellMethod drawFunc) =>
        DrawInCells(g, world, cells, drawFunc);

    public static Entity PlaceFence(Entity e, int dir, int texId, int sebId)
    {
        MapComponent map = e.world.map;
        Entity fence = e.world.CreateWall(e.cell.xi, e.cell.yi, e.mapChip.data.height, AppData.RSRES_CHIP, sebId, texId, map.stepX, map.stepZ, dir,
            adjustDepth: true);
        CellSystem.AddChild(e, fence);
        return fence;
    }

    public void SetSpecifiedLand(Entity? landEntity) => specifiedLand = landEntity;

    /// <summary>A bit for each side on which a chip of the same type stands.</summary>
    public int getConnectDir(int xi, int yi)
    {
        if (MapSystem.GetMapChip(map_, xi, yi, building: true) is not { isDestroyed: false, hasMapChip: true } chip) return 0;
        MapChipData data = chip.mapChip.data;
        // Steps start at chip.cell, so two directions must jump over the chip's own height or
        // width to reach the next chip. Matches in directions 0 and 3 give 1 + 8 = 9.
        ReadOnlySpan<int> distances = [data.sizeHeight, 1, 1, data.sizeWidth];
        int sides = 0;
        foreach (int dir in Direction.DIRECTIONS)
        {
            Vector2D<int> offset = Direction.OFFSETS[dir];
            Entity? neighbor = MapSystem.GetMapChip(map_, chip.cell.xi + offset.x * distances[dir], chip.cell.yi + offset.y * distances[dir], building: true);
            if (neighbor is { isDestroyed: false, hasCell: true, hasMapChip: true } && neighbor.mapChip.data.type == data.type) sides |= 1 << dir;
        }
        return sides;
    }

    /// <summary>Turns a carried chip into a placed one.</summary>
    public void OnDropoff(Entity entity)
    {
        if (!entity.hasMapChip) return;
        MapChipData data = entity.mapChip.data;
        (int x, int y) = (entity.cell.xi, entity.cell.yi);
        // The cells are checked, but constructStart stays false, so no building site is opened.
        PlaceChip(
            world_, x, y, Direction.UP, data, CellUtil.GetRange(x, y, data.sizeWidth, data.sizeHeight, Direction.DOWN), constructEnd: false, animation: true);
        entity.Destroy();
    }

    /// <summary>
    /// The first argument holds the bits, the second the position: bitCheck(9, 3) is true,
    /// bitCheck(9, 1) false.
    /// </summary>
    public static bool bitCheck(int dir, int v) => (dir >> v & 1) != 0;

    public static void ChangePlaceDir(Entity chip, int dir) { }
}
