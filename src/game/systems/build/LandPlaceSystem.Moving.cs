namespace ecs;

public sealed partial class LandPlaceSystem
{
    /// <summary>Exchanges a plot, with all that stands on it, for the plain ground of another place.</summary>
    private bool MoveLand(List<Vector2D<int>> cells)
    {
        if (srcLand_.IsNullOrDestroyed() || cells.Count == 0) return false;
        LandComponent land = srcLand_.land;
        (int sx, int sy) = (land.xi, land.yi);
        (int dx, int dy) = (cells[0].x - sx, cells[0].y - sy);
        List<Vector2D<int>> source = CellUtil.GetRange(sx, sy, width_, height_, Direction.DOWN);
        List<Vector2D<int>> target = CellUtil.GetRange(sx + dx, sy + dy, width_, height_, Direction.DOWN);
        foreach (Vector2D<int> cell in target) MapSystem.DestroyChildren(world_, cell.x, cell.y);
        ChipPlaceSystem.PlaceChip(
            world_, sx + dx, sy + dy, Direction.DOWN, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND)!, target, constructEnd: false, force: true);

        List<Entity> plot = source.ConvertAll(GetGround), fresh = target.ConvertAll(GetGround);
        HashSet<Entity> moved = [];
        foreach (Entity ground in plot) Move(ground, dx, dy, moved);
        foreach (Entity ground in fresh)
        {
            Move(ground, -dx, -dy, moved);
            ground.position.y = 0;
        }
        foreach (Entity ground in plot) MapSystem.SetMapChip(map_, ground.cell.xi, ground.cell.yi, ground);
        foreach (Entity ground in fresh) MapSystem.SetMapChip(map_, ground.cell.xi, ground.cell.yi, ground);
        MapSystem mapSystem = world_.GetSystem<MapSystem>();
        foreach (Entity ground in plot.Concat(fresh)) mapSystem.UpdateModifyState(ground);

        PathFindingSystem.UpdateNodeCost(sx, sy, width_, height_);
        PathFindingSystem.UpdateNodeCost(sx + dx, sy + dy, width_, height_);
        (land.xi, land.yi) = (sx + dx, sy + dy);
        world_.GetSystem<LandSystem>().ForgetCells();
        srcLand_ = null;
        apdat_.frmGame.ChangeState(GameForm.STATE_MAIN);
        return true;
    }

    private Entity GetGround(Vector2D<int> cell) => MapSystem.GetMapChip(map_, cell.x, cell.y, false)!;

    /// <summary>Moves a chip and all that stands on it by some cells. What covers several cells hangs under each of them but moves once.</summary>
    internal static void Move(Entity? e, int dx, int dy, HashSet<Entity> moved)
    {
        if (e is not { isDestroyed: false, hasCell: true, hasPosition: true } || !moved.Add(e)) return;
        MapComponent map = e.world.map;
        int oldKey = CellCullingSystem.GetCellKey(map, e.cell.xi, e.cell.yi);
        e.cell.xi += dx;
        e.cell.yi += dy;
        e.position.x += dx * map.stepX;
        e.position.z += dy * map.stepZ;
        if (e.hasMapChipRect)
        {
            e.mapChipRect.xi += dx;
            e.mapChipRect.yi += dy;
        }
        e.world.Send(EventType.CellChange, e, oldKey);
        foreach (Entity child in e.cell.children) Move(child, dx, dy, moved);
    }
}
