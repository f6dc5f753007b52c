namespace ecs;

public sealed class WallPlaceSystem(World world) : BaseWallSystem(world)
{
    private const int DoorClosed = 0;

    protected override void OnPlaceMapChips(List<Entity>? entities)
    {
        if (entities == null) return;
        foreach (Entity e in entities)
        {
            if (!IsWallEnabled(e)) continue;
            MapChipData data = e.mapChip.data;
            if (data.type == MapChipData.TYPE_ENTRANCE) PlaceHouseDoor(e, data);
            else if (data.type == MapChipData.TYPE_BARRIER_ENTRANCE) PlaceGateDoor(e, data);
            else if (IsBridge(data)) PlaceRails(e, data);
            else PlaceWallsAround(e, data);
        }
    }

    /// <summary>The cell beside an entrance. If an entrance stands there, too, the two make a double door.</summary>
    private static (int X, int Y) GetSide(int xi, int yi, int dir)
    {
        Vector2D<int> offset = Direction.OFFSETS[(dir + 1) % Direction.END % 2];
        return (xi + offset.x, yi + offset.y);
    }

    private void PlaceHouseDoor(Entity e, MapChipData data)
    {
        foreach (int dir in Direction.DIRECTIONS)
        {
            if (GetNeighbor(e, dir, building: false) is not { } floor || floor.mapChip.data.category != MapChipData.CATEGORY_HOME_FLOOR) continue;
            (int x, int y) = GetSide(e.cell.xi, e.cell.yi, e.direction.dir);
            bool isDouble = MapSystem.GetMapChip(map_, x, y, building: true) is { isDestroyed: false, hasMapChip: true } side
                && side.mapChip.data.type == MapChipData.TYPE_ENTRANCE;
            int texId = LandSystem.GetLandHits(world_, e.cell.xi, e.cell.yi) is { isDestroyed: false } land ? land.land.houseData.img : data.wallData.img;
            PlaceDoorWithTriggers(e, floor, dir, isDouble, texId);
        }
    }

    private void PlaceGateDoor(Entity e, MapChipData data)
    {
        foreach ((Entity outside, int facing, bool isDouble) in GetGateDoors(e.cell.xi, e.cell.yi, e.direction.dir))
            PlaceDoorWithTriggers(e, outside, Direction.Invert(facing), isDouble, data.wallData.img);
    }

    /// <summary>The doors of a gate in a hedge: they lead up and to the left, but never to another piece of hedge or another gate.</summary>
    internal IEnumerable<(Entity Outside, int Facing, bool IsDouble)> GetGateDoors(int xi, int yi, int gateDir)
    {
        foreach (int dir in (int[])[Direction.UP, Direction.LEFT])
        {
            if (MapSystem.GetNeighborMapChip(map_, xi, yi, dir) is not { isDestroyed: false, hasMapChip: true } outside
                || outside.mapChip.data.type is MapChipData.TYPE_BARRIER or MapChipData.TYPE_BARRIER_ENTRANCE) continue;
            (int x, int y) = GetSide(xi, yi, gateDir);
            if (!MapSystem.CheckLocationInRange(map_, x, y, 1, 1)) continue;
            bool isDouble = MapSystem.GetMapChip(map_, x, y, building: true) is { isDestroyed: false, hasMapChip: true } side
                && side.mapChip.data.type == MapChipData.TYPE_BARRIER_ENTRANCE;
            yield return (outside, Direction.Invert(dir), isDouble);
        }
    }

    private void PlaceDoorWithTriggers(Entity entrance, Entity neighbor, int dir, bool isDouble, int texId)
    {
        PlaceEntranceDoor(entrance, Direction.Invert(dir), isDouble ? 0 : 1, texId);
        if (!entrance.hasTrigger) entrance.AddTrigger(entrance, 0);
        if (!neighbor.hasTrigger) neighbor.AddTrigger(entrance, 0);
    }

    private void PlaceRails(Entity e, MapChipData data)
    {
        int sides = 0;
        foreach (int dir in Direction.DIRECTIONS)
            if (GetNeighbor(e, dir, building: true) is { } neighbor && neighbor.mapChip.data.category == MapChipData.CATEGORY_WATER)
                sides |= 1 << dir;
        PlaceWalls(e, sides, data.wallData.img, data.wallData.seb);
    }

    private void PlaceWallsAround(Entity e, MapChipData data)
    {
        int sides = 0;
        foreach (int dir in Direction.DIRECTIONS)
        {
            if (GetNeighbor(e, dir, building: true) is not { } neighbor) continue;
            MapChipData other = neighbor.mapChip.data;
            bool hasWalls = other.Check(MapChipData.FLAG_WALL_PLACE);
            if (hasWalls && other.id == data.id) continue;
            sides |= 1 << dir;
            if (hasWalls && !IsEntrance(other) && (dir == Direction.RIGHT || dir == Direction.DOWN)
                && !CheckChildHasWall(neighbor, Direction.Invert(dir)))
                PlaceWall(neighbor, Direction.Invert(dir), other.wallData.img, other.wallData.seb);
        }
        PlaceWalls(e, sides, data.wallData.img, data.wallData.seb);
    }

    /// <summary>The neighbours of a removed facility get walls on the sides that are open now.</summary>
    protected override void OnDestructMapChips(List<Entity> entities, bool byAttack)
    {
        foreach (Entity e in entities)
        {
            if (!IsWallEnabled(e) || !e.hasFacility) continue;
            foreach (int dir in Direction.DIRECTIONS)
            {
                if (GetNeighbor(e, dir, building: true) is not { hasFacility: true } neighbor || !IsWallEnabled(neighbor)) continue;
                MapChipData data = neighbor.mapChip.data;
                int facing = Direction.Invert(dir);
                if (data.type is not (MapChipData.TYPE_BARRIER or MapChipData.TYPE_BARRIER_ENTRANCE) && !CheckChildHasWall(neighbor, facing))
                    PlaceWalls(neighbor, 1 << facing, data.wallData.img, data.wallData.seb);
            }
        }
    }

    /// <returns>Null for chips whose walls have no picture.</returns>
    public Entity? PlaceWall(Entity e, int dir, int texId, int sebId)
    {
        if (texId == -1 || sebId == -1) return null;
        Entity wall = world_.CreateWall(e.cell.xi, e.cell.yi, e.mapChip.data.height, AppData.RSRES_WALL, sebId, texId, map_.stepX, map_.stepZ, dir,
            adjustDepth: true);
        ModifyAnimatinSystem.PopIn(wall);
        CellSystem.AddChild(e.cell.parent ?? e, wall);
        return wall;
    }

    /// <param name="directions">A bit for each side.</param>
    public void PlaceWalls(Entity e, int directions, int texId, int sebId)
    {
        foreach (int dir in Direction.DIRECTIONS)
            if ((directions & 1 << dir) != 0) PlaceWall(e, dir, texId, sebId);
    }

    public Entity PlaceEntranceDoor(Entity e, int dir, int frame, int texId)
    {
        Entity door = world_.CreateEntranceDoor(e.cell.xi, e.cell.yi, e.mapChip.data.height, AppData.RSRES_WALL, dir + 4, frame, texId, map_.stepX, map_.stepZ,
            dir);
        // Without a layer, the pictures of the closed and of the open door would both be shown.
        door.seb.layer = DoorClosed;
        ModifyAnimatinSystem.PopIn(door);
        CellSystem.AddChild(e, door);
        return door;
    }

    public static Entity? GetWall(Entity entity, int dir) => !entity.hasCell ? null
        : entity.cell.children.Find(child => child is { hasSeb: true, hasDirection: true } && child.seb.res == AppData.RSRES_WALL
        && child.direction.dir == dir);

    public static bool CheckChildHasWall(Entity entity, int dir) => GetWall(entity, dir).IsAlive();

    public static bool DestroyWall(Entity entity, int dir) => GetWall(entity, dir) is { } wall && CellSystem.DestroyChild(entity, wall);
}
