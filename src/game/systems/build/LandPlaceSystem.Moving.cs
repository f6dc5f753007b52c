namespace ecs;

public sealed partial class LandPlaceSystem
{
    /// <summary>Exchanges a plot, with all that stands on it, for the plain ground of another place. The two places may overlap.</summary>
    private bool MoveLand(List<Vector2D<int>> cells)
    {
        if (srcLand_.IsNullOrDestroyed() || cells.Count == 0) return false;
        LandComponent land = srcLand_.land;
        (int sx, int sy) = (land.xi, land.yi);
        (int dx, int dy) = (cells[0].x - sx, cells[0].y - sy);
        if ((dx, dy) != (0, 0))
        {
            // Whoever uses something on the plot, or sleeps there, moves along with it.
            HashSet<Entity> users = [];
            foreach (Entity furniture in land.furnitures.FindAll(e => e is { isDestroyed: false, hasFacility: true }))
                AISystem.MoveUsers(furniture, dx, dy, users);
            foreach (Entity? resident in land.residents)
                if (resident is { isDestroyed: false, hasAI: true } && !users.Contains(resident) && !AISystem.GoHomeAnew(resident)
                    && resident.ai.state == HumanComponent.STATE_SLEEP && LandSystem.IsInLand(resident.cell, srcLand_))
                    Move(resident, dx, dy, users);
            MoveLand(sx, sy, dx, dy);
        }
        (land.xi, land.yi) = (sx + dx, sy + dy);
        world_.GetSystem<LandSystem>().ForgetCells();
        world_.GetSystem<AroundEffectSystem>().Renew(land.furnitures.FindAll(e => e is { isDestroyed: false, hasFacility: true }));
        srcLand_ = null;
        apdat_.frmGame.ChangeState(GameForm.STATE_MAIN);
        return true;
    }

    private void MoveLand(int sx, int sy, int dx, int dy)
    {
        List<Vector2D<int>> source = CellUtil.GetRange(sx, sy, width_, height_, Direction.DOWN);
        List<Vector2D<int>> covered = CellUtil.GetRange(sx + dx, sy + dy, width_, height_, Direction.DOWN).FindAll(cell => !IsInSource(cell.x, cell.y));
        foreach (Vector2D<int> cell in covered) MapSystem.DestroyChildren(world_, cell.x, cell.y);
        ChipPlaceSystem.PlaceChip(
            world_, covered[0].x, covered[0].y, Direction.DOWN, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND)!, covered, constructEnd: false,
            force: true);

        List<Entity> plot = source.ConvertAll(GetGround), fresh = covered.ConvertAll(GetGround);
        HashSet<Entity> moved = [];
        foreach (Entity ground in plot) Move(ground, dx, dy, moved);
        foreach (Entity ground in fresh)
        {
            // Ground that the plot displaces goes to where the plot was: as far back as the plot has moved, or several times as far where the plot's old and
            // new place overlap.
            int steps = 1;
            while (IsCovered(ground.cell.xi - steps * dx, ground.cell.yi - steps * dy)) steps++;
            Move(ground, -steps * dx, -steps * dy, moved);
            ground.position.y = 0;
        }
        foreach (Entity ground in plot) MapSystem.SetMapChip(map_, ground.cell.xi, ground.cell.yi, ground);
        foreach (Entity ground in fresh) MapSystem.SetMapChip(map_, ground.cell.xi, ground.cell.yi, ground);
        MapSystem mapSystem = world_.GetSystem<MapSystem>();
        foreach (Entity ground in plot.Concat(fresh)) mapSystem.UpdateModifyState(ground);

        PathFindingSystem.UpdateNodeCost(sx, sy, width_, height_);
        PathFindingSystem.UpdateNodeCost(sx + dx, sy + dy, width_, height_);

        bool IsCovered(int x, int y) => x >= sx + dx && x < sx + dx + width_ && y >= sy + dy && y < sy + dy + height_;
    }

    /// <summary>Exchanges the ground of two cells, with all that lies and stands on it. A cell without a facility first gets plain ground.</summary>
    internal static void ExchangeCells(World world, Vector2D<int> a, Vector2D<int> b)
    {
        if ((a.x, a.y) == (b.x, b.y)) return;
        MapComponent map = world.map;
        foreach (Vector2D<int> cell in (Vector2D<int>[])[a, b])
            if (MapSystem.GetMapChip(map, cell.x, cell.y, building: true) is { hasFacility: false })
                ChipPlaceSystem.PlaceChip(world, cell.x, cell.y, Direction.DOWN, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND)!, [cell],
                    constructEnd: false, force: true);
        Entity first = MapSystem.GetMapChip(map, a.x, a.y, building: false)!, second = MapSystem.GetMapChip(map, b.x, b.y, building: false)!;
        Move(first, b.x - a.x, b.y - a.y, []);
        Move(second, a.x - b.x, a.y - b.y, []);
        foreach (Entity ground in (Entity[])[first, second])
        {
            MapSystem.SetMapChip(map, ground.cell.xi, ground.cell.yi, ground);
            world.GetSystem<HeightSystem>().Forget(ground.cell);
        }
        foreach (Entity ground in (Entity[])[first, second])
        {
            world.GetSystem<MapSystem>().UpdateModifyState(ground);
            PathFindingSystem.UpdateNodeCostAround(ground);
            ModifyAnimatinSystem.PopIn(ground);
            world.CreateDummyGround(ground.cell.xi, ground.cell.yi, 20);
            world.GetSystem<BlockSystem>().Rejoin(ground);
        }
    }

    /// <summary>Whether a cell belongs to the plot that is being moved, which isn't in its own way.</summary>
    private bool IsInSource(int x, int y) => srcLand_ is { isDestroyed: false, land: var land }
        && x >= land.xi && x < land.xi + land.width && y >= land.yi && y < land.yi + land.height;

    private Entity GetGround(Vector2D<int> cell) => MapSystem.GetMapChip(map_, cell.x, cell.y, building: false)!;

    /// <summary>Moves a chip and all that stands on it by some cells. What covers several cells is a child of each of them, but moves only once.</summary>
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
