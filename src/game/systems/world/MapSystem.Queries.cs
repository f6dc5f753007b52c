namespace ecs;

// What lies where. Cells outside the map have nothing.
public sealed partial class MapSystem
{
    private const int TallestBuilding = 120, TallestWall = 48;
    /// <summary>If a building rises fewer dots than this above the one that hides it, a touch on the hidden part still means the building.</summary>
    private const int LeastRoof = 8;

    /// <summary>The ground of a cell; if <paramref name="building"/> is true, what stands on it.</summary>
    public static Entity? GetMapChip(MapComponent map, int xi, int yi, bool building) =>
        building ? GetMapChipBuild(map, xi, yi) : xi < 0 || yi < 0 || xi >= map.width || yi >= map.height ? null : map.mapChips[yi][xi];

    public static Entity? GetMapChip(World world, int xi, int yi, bool building) => GetMapChip(world.map, xi, yi, building);

    public static Entity? GetMapChip(World world, Vector2D<int> loc, bool building) => GetMapChip(world.map, loc.x, loc.y, building);

    public static Entity? GetMapChip(World world, Location loc, bool building) => GetMapChip(world.map, loc.x, loc.y, building);

    /// <summary>Water, a hedge, or ground with bushes and the like: whoever stands there or behind it is hardly seen.</summary>
    internal static bool IsOvergrown(MapComponent map, int xi, int yi) => GetMapChipBuild(map, xi, yi) is { isDestroyed: false, hasMapChip: true } chip
        && chip.mapChip.data is { type: MapChipData.TYPE_BARRIER } or { type: MapChipData.TYPE_TERRAIN, category: not MapChipData.CATEGORY_GROUND };

    /// <summary>The building, furniture, house, road or bridge of a cell, else its ground. A log bridge counts as ground.</summary>
    public static Entity? GetMapChipBuild(MapComponent map, int xi, int yi)
    {
        if (GetMapChip(map, xi, yi, building: false) is not { } ground) return null;
        Entity? child = ground.isDestroyed ? null : ground.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_BUILDING, MapChipData.TYPE_FURNITURE,
            MapChipData.TYPE_HOUSE, MapChipData.TYPE_ROAD_WAY, MapChipData.TYPE_BRIDGE);
        return child == null || child.mapChip.data.category == MapChipData.CATEGORY_LOG_BRIDGE ? ground : child;
    }

    /// <summary>
    /// What the player means by touching a point of the map: what stands on the cell there, or a building in front that hides it. If the cell is empty, it's
    /// the nearest of the buildings in front whose roofs reach up to the point; without any, the ground.
    /// </summary>
    public static Entity? FindTouched(World world, int x, int y)
    {
        MapComponent map = world.map;
        Entity? ground = GetTouched(0);
        if (ground is not { isDestroyed: false, hasMapChip: true, mapChip.data.layer: MapChipData.LAYER_BOTTOM }
            || ground.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null) return ground == null ? null : FindCover(map, ground, x, y) ?? ground;
        (Entity touched, int nearest) = (ground, int.MaxValue);
        for (int below = map.stepZ / 2; below <= TallestBuilding; below += map.stepZ / 2)
            if (GetTouched(below) is { isDestroyed: false, hasMapChip: true, mapChip.data.type: MapChipData.TYPE_BUILDING } building
                && building.mapChip.data.Check(MapChipData.FLAG_SELECTABLE) && GetDistance(building, x, y) is { } distance && distance < nearest)
                (touched, nearest) = (building, distance);
        return touched;

        Entity? GetTouched(int below) => GetBuildAt(map, x, y + below);
    }

    /// <summary>
    /// The building in front that hides the given one at a point. A building that hides all of the given one doesn't count, or the given one could never be
    /// touched.
    /// </summary>
    private static Entity? FindCover(MapComponent map, Entity building, int x, int y)
    {
        if (building is not { isDestroyed: false, hasMapChip: true, hasSeb: true, mapChip.data.type: MapChipData.TYPE_BUILDING }) return null;
        for (int below = TallestBuilding / map.stepZ * map.stepZ; below > 0; below -= map.stepZ / 2)
            if (GetBuildAt(map, x, y + below) is { isDestroyed: false, hasMapChip: true, hasSeb: true, mapChip.data.type: MapChipData.TYPE_BUILDING } cover
                && cover != building && cover.mapChip.data.Check(MapChipData.FLAG_SELECTABLE) && GetTop(building) + LeastRoof <= GetTop(cover)
                && IsPaintedAt(cover, x, y)) return cover;
        return null;
    }

    private static int GetTop(Entity building) => GetFoot(building).Y + GetPicture(building).GetBoundingRect(building.seb.frame)[1];

    private static bool IsPaintedAt(Entity building, int x, int y)
    {
        (int footX, int footY) = GetFoot(building);
        return GetPicture(building).IsPaintedAt(building.seb.frame, x - footX, y - footY);
    }

    /// <summary>
    /// Finds what a touch means for a tool that works only on some things: the one of those things whose picture lies at the touched point. If there's none,
    /// answers what the touch would mean without a tool.
    /// </summary>
    public static Entity? FindTouched(World world, int x, int y, Predicate<Entity> isWanted)
    {
        MapComponent map = world.map;
        (Entity? touched, int nearest) = (null, int.MaxValue);
        for (int below = 0; below <= TallestBuilding; below += map.stepZ / 2)
        {
            if (GetBuildAt(map, x, y + below) is not { isDestroyed: false, hasMapChip: true } chip || !isWanted(chip)) continue;
            if (chip.mapChip.data.layer == MapChipData.LAYER_BOTTOM)
            {
                // What is flat is touched only where it lies, and where no roof hides it.
                if (below == 0 && !IsRoofSeenAt(world, x, y)) return chip;
                continue;
            }
            if (below == 0) return chip;
            if (GetDistance(chip, x, y) is { } distance && distance < nearest) (touched, nearest) = (chip, distance);
        }
        return touched ?? FindTouched(world, x, y);
    }

    /// <summary>The wall or hedge that is seen at a point, and hides what stands in the cell there.</summary>
    internal static Entity? FindWallSeenAt(World world, int x, int y)
    {
        MapComponent map = world.map;
        Entity? behind = GetBuildAt(map, x, y);
        for (int below = TallestWall; below > 0; below -= map.stepZ / 2)
            if (GetBuildAt(map, x, y + below) is { isDestroyed: false, hasMapChip: true, hasCell: true } wall && wall != behind
                && wall.mapChip.data.type is MapChipData.TYPE_BARRIER or MapChipData.TYPE_BARRIER_ENTRANCE
                // The chip of a wall is flat: only the parts that stand on it can hide something.
                && wall.cell.children.Exists(part => part is { isDestroyed: false, hasSeb: true, hasPosition: true } && IsPaintedAt(part, x, y))) return wall;
        return null;
    }

    private static Entity? GetBuildAt(MapComponent map, int x, int y)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(x, y, map.stepX, map.stepZ);
        return GetMapChipBuild(map, cell.x, cell.y);
    }

    /// <summary>How far beside the middle of a building's picture a point lies. Null when it lies outside.</summary>
    private static int? GetDistance(Entity building, int x, int y)
    {
        if (!building.hasSeb) return null;
        short[] rect = GetPicture(building).GetBoundingRect(building.seb.frame);
        (int footX, int footY) = GetFoot(building);
        int left = footX + rect[0];
        return LumetMath.CheckHitPointRect(x, y, left, footY + rect[1], rect[2], rect[3]) ? Math.Abs(x - left - rect[2] / 2) : null;
    }

    /// <summary>
    /// Finds the building that a touch on this point means. Returns the squared distance from the point to the middle of the building's picture.
    /// </summary>
    internal static long GetDistanceToTouched(World world, int x, int y)
    {
        if (FindTouched(world, x, y) is not { isDestroyed: false, hasSeb: true, hasMapChip: true } building
            || !building.mapChip.data.Check(MapChipData.FLAG_SELECTABLE)) return long.MaxValue;
        short[] rect = GetPicture(building).GetBoundingRect(building.seb.frame);
        (int footX, int footY) = GetFoot(building);
        long dx = footX + rect[0] + rect[2] / 2 - x, dy = footY + rect[1] + rect[3] / 2 - y;
        return dx * dx + dy * dy;
    }

    private static Seb GetPicture(Entity building) => apdat_.GetResourceManager(building.seb.res)!.seb[building.seb.id];

    /// <summary>Where a building's picture stands on the map.</summary>
    private static (int X, int Y) GetFoot(Entity building)
    {
        (int topX, int topY) = ((int)building.position.x, (int)building.position.z);
        return (Coordinate.TopViewToIsometricX(topX, topY), Coordinate.TopViewToIsometricY(topX, topY) - (int)building.position.y);
    }

    /// <summary>Whether a touch at this point means a building whose roof is seen there, and not what stands behind that roof.</summary>
    internal static bool IsRoofSeenAt(World world, int x, int y) => FindTouched(world, x, y) is { isDestroyed: false, hasSeb: true } building
        && building != GetBuildAt(world.map, x, y) && IsPaintedAt(building, x, y);

    public static void SetMapChip(MapComponent map, int xi, int yi, Entity mapChip)
    {
        if (CheckLocationInRange(map, xi, yi, 1, 1)) map.mapChips[yi][xi] = mapChip;
    }

    /// <summary>Whether a whole rectangle of cells lies on the map.</summary>
    public static bool CheckLocationInRange(MapComponent map, int xi, int yi, int width, int height) =>
        xi >= 0 && yi >= 0 && xi + width - 1 < map.width && yi + height - 1 < map.height;

    public static Location GetRandomLocation(MapComponent map, int xi, int yi, int radius) =>
        GetRandomLocation(map, xi - radius, yi - radius, 2 * radius, 2 * radius);

    public static Location GetRandomLocation(MapComponent map, int xi, int yi, int width, int height) =>
        new(Math.Clamp(xi + Random.Rand(width), 0, map.width - 1), Math.Clamp(yi + Random.Rand(height), 0, map.height - 1));

    /// <summary>The first chip of a kind in a rectangle, row by row: the ground itself or something on it.</summary>
    public static Entity? SearchMapChip(World world, int xi, int yi, int width, int height, int type, int category)
    {
        for (int y = yi; y < yi + height; y++)
            for (int x = xi; x < xi + width; x++)
            {
                if (GetMapChip(world.map, x, y, building: false) is not { isDestroyed: false, hasMapChip: true } ground) continue;
                MapChipData data = ground.mapChip.data;
                if (data.type == type && data.category == category) return ground;
                if (ground.cell.HasChildren() && ground.cell.SearchChildHasMapChipTypeAndCategoryOf(type, category) is { } child) return child;
            }
        return null;
    }

    /// <summary>What stands in a rectangle and is of one of the categories. The cells are only looked at as the caller goes through the result.</summary>
    public static IEnumerable<Entity> GetMapChipsOfCategoriesInRect(World world, int xi, int yi, int width, int height, IEnumerable<int> categories,
        IEnumerable<Entity>? excludeLocations, IEnumerable<Entity>? excludeLands, bool includesConstruction)
    {
        for (int y = yi; y < yi + height; y++)
            for (int x = xi; x < xi + width; x++)
            {
                if (GetMapChipBuild(world.map, x, y) is not { isDestroyed: false } chip) continue;
                MapChipData data = includesConstruction && chip.hasConstruction ? Data.mapChipData[chip.construction.mapChipDataId] : chip.mapChip.data;
                if (!categories.Contains(data.category) || excludeLocations?.Contains(chip) == true) continue;
                if (excludeLands != null && LandSystem.GetLandHits(world, x, y) is { } land && excludeLands.Contains(land)) continue;
                // Nobody goes to a gate that isn't part of a building.
                if (data.category == MapChipData.CATEGORY_GATE && chip.mapChip.data.facilityData.parentChipId == -1) continue;
                yield return chip;
            }
    }

    public static IEnumerable<Entity> GetMapChipsOfCategoriesInRadius(World world, int xi, int yi, int radius, IEnumerable<int> categories,
        IEnumerable<Entity>? excludeLocations, IEnumerable<Entity>? excludeLands, bool includesConstruction) =>
        GetMapChipsOfCategoriesInRect(world, xi - radius, yi - radius, 2 * radius + 1, 2 * radius + 1, categories, excludeLocations, excludeLands,
            includesConstruction);

    public static Entity? GetMapChipOfCategoriesInRadiusRandomly(World world, int xi, int yi, int radius, IEnumerable<int> categories,
        IEnumerable<Entity>? excludeLocations, IEnumerable<Entity>? excludeLands, bool includesConstruction)
    {
        List<Entity> found = [.. GetMapChipsOfCategoriesInRadius(world, xi, yi, radius, categories, excludeLocations, excludeLands, includesConstruction)];
        return found.Count == 0 ? null : found[Random.Rand(found.Count)];
    }

    public static Entity? GetNeighborMapChip(MapComponent map, int xi, int yi, int dir) =>
        GetMapChipBuild(map, xi + Direction.OFFSETS[dir].x, yi + Direction.OFFSETS[dir].y);

    /// <summary>The height at which things on this chip stand.</summary>
    public static int GetHeight(Entity? mapChip)
    {
        if (mapChip.IsNullOrDestroyed() || !mapChip.hasMapChip) return 0;
        int height = mapChip.mapChip.data.height + (int)mapChip.position.y;
        if (mapChip.cell.HasChildren())
            foreach (Entity child in mapChip.cell.children)
                if (child is { isDestroyed: false, hasMapChip: true }) height += child.mapChip.data.height;
        return height;
    }

    /// <summary>Where a building's entrance looks, −1 for things without one.</summary>
    public static int GetEntranceDir(Entity e)
    {
        if (e.hasDirection) return e.direction.dir;
        return e.hasSeb && e.hasMapChip && e.mapChip.data.type == MapChipData.TYPE_BUILDING ? GetEntranceDir(e.seb.layer) : -1;
    }

    public static int GetEntranceDir(int sebLayer) => sebLayer switch
    {
        0 => Direction.DOWN,
        1 => Direction.RIGHT,
        2 => Direction.UP,
        3 => Direction.LEFT,
        _ => -1,
    };

    // Offered, but not used by this game.

    public static Entity? GetMapChipBuild(World world, int xi, int yi) => GetMapChipBuild(world.map, xi, yi);

    public static Entity? GetMapChipBuild(World world, Location location) => GetMapChipBuild(world.map, location.x, location.y);

    /// <summary>The sprite layer that shows a building looking this way.</summary>
    public static int GetDirSebLayer(int dir) => GetEntranceDir(dir);
}
