namespace ecs;

public sealed class WallRemoveSystem(World world) : BaseWallSystem(world)
{
    protected override void OnPlaceMapChips(List<Entity>? entities)
    {
        if (entities == null) return;
        foreach (Entity e in entities)
        {
            if (!IsWallEnabled(e)) continue;
            bool bridge = IsBridge(e.mapChip.data);
            foreach (int dir in Direction.DIRECTIONS)
                if (GetNeighbor(e, dir, bridge) is { } neighbor
                    && (bridge ? IsBridge(neighbor.mapChip.data) : IsNeedless(e.mapChip.data, neighbor.mapChip.data, dir)))
                    RemoveWall(neighbor, Direction.Invert(dir));
        }
    }

    /// <summary>Whether a neighbour no longer needs its wall towards a new chip.</summary>
    private static bool IsNeedless(MapChipData data, MapChipData neighbor, int dir)
    {
        if (IsEntrance(neighbor)) return false;
        bool hasWalls = neighbor.Check(MapChipData.FLAG_WALL_PLACE);
        return data.type == MapChipData.TYPE_ENTRANCE && neighbor.category == MapChipData.CATEGORY_HOME_FLOOR && hasWalls
            || neighbor.id == data.id
            || dir is Direction.UP or Direction.LEFT && hasWalls;
    }

    protected override void OnDestructMapChips(List<Entity> entities, bool byAttack)
    {
        foreach (Entity e in entities)
            if (IsWallEnabled(e) && IsBridge(e.mapChip.data))
                foreach (int dir in Direction.DIRECTIONS) RemoveWall(e, dir);
    }

    public static void RemoveWall(Entity e, int dir)
    {
        List<Entity> children = (GetAncestor(e) ?? e).cell.children;
        for (int i = children.Count - 1; i >= 0; i--)
        {
            Entity child = children[i];
            if (child is not { isDestroyed: false, hasDirection: true, hasSeb: true } || child.direction.dir != dir || child.seb.res != AppData.RSRES_WALL)
                continue;
            children.RemoveAt(i);
            child.Destroy();
        }
    }

    /// <summary>The ground that lies under everything on a chip's cell. Null when the chip is that ground itself.</summary>
    public static Entity? GetAncestor(Entity child)
    {
        Entity? ancestor = null;
        for (Entity? e = child.cell.parent; e != null; e = e.cell.parent) ancestor = e;
        return ancestor;
    }
}
