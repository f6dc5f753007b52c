/*
 * Decides, cell by cell, whether a chip may stand on the map. The instance overloads fill in what
 * the tool holds, namely its chip, its turn and the plot it is bound to, and lead to the static
 * one, which can also be asked about a chip that the tool doesn't hold. That one rules out closed
 * or occupied cells first, then asks about ground, towns, replacing, kind and furniture; the first
 * refusal ends it.
 */
namespace ecs;

// Where a chip may stand.
public sealed partial class ChipPlaceSystem
{
    /// <summary>Cells to which a placement is limited.</summary>
    public readonly record struct Rect(int X, int Y, int Width, int Height)
    {
        /// <summary>For placements that aren't limited to certain cells.</summary>
        public static readonly Rect Zero;

        public int Left => X;
        public int Top => Y;
        /// <summary>
        /// Right and Bottom are the last cells inside, not the first ones beyond: X 10 and Width 5
        /// give Right 14.
        /// </summary>
        public int Right => X + Width - 1;
        public int Bottom => Y + Height - 1;

        /// <summary>
        /// Zero has no width, so it contains no cell. Callers must test for Zero before they ask.
        /// </summary>
        public bool Contains(int x, int y) => x >= X && x < X + Width && y >= Y && y < Y + Height;

        public bool IsCorner(int x, int y) => (x == Left || x == Right) && (y == Top || y == Bottom);
    }

    public bool CheckPlace(Vector2D<int> cell) => CheckPlace(cell.x, cell.y);

    public bool CheckPlace(int xi, int yi) => CheckPlace(world_, xi, yi, dir_, mapChipData_, GetSpecifiedLand(), constructionEnd: false);

    /// <summary>
    /// A destroyed plot lifts the limit just as no plot does, because Zero stands for no limit.
    /// </summary>
    private Rect GetSpecifiedLand() =>
        specifiedLand is { isDestroyed: false } e ? new Rect(e.land.xi, e.land.yi, e.land.width, e.land.height) : Rect.Zero;

    /// <summary>Whether all cells are free, and enough for a whole chip.</summary>
    public bool CheckPlace(IReadOnlyCollection<Vector2D<int>> cells) => IsWholeChip(mapChipData_!, cells.Count) && cells.All(CheckPlace);

    internal static bool IsWholeChip(MapChipData data, int cells)
    {
        int unit = data.unitWidth * data.unitHeight;
        // With units of 2 x 1 cells and a size of 2 x 1, a chip needs 4 cells. So 4 and 6 pass, 2
        // is too few, and 5 would cut a unit in half.
        return cells >= unit * data.sizeWidth * data.sizeHeight && cells % unit == 0;
    }

    public static bool CheckPlace(World world, int xi, int yi, int dir, MapChipData? data, bool constructionEnd = false) =>
        CheckPlace(world, xi, yi, dir, data, Rect.Zero, constructionEnd);

    /// <param name="constructionEnd">A site becomes the finished building. Its cells were checked when the site was begun.</param>
    public static bool CheckPlace(World world, int xi, int yi, int dir, MapChipData? data, Rect rect, bool constructionEnd)
    {
        if (data == null) return false;
        // This must come before the tests below, as a cell that still holds its site would be
        // refused for hasConstruction.
        if (constructionEnd) return true;
        if (rect != Rect.Zero && !rect.Contains(xi, yi)) return false;
        if (MapSystem.GetMapChip(world.map, xi, yi, building: true) is not { isDestroyed: false, hasMapChip: true } target) return false;
        if (world.GetSystem<TerritorySystem>().IsOutOfTerritory(xi, yi)) return false;
        if (world.GetSystem<AreaSystem>().GetAreaState(xi, yi) != AreaData.STATE_EXPLORED || target.hasConstruction) return false;
        // An evolution takes the place of a standing facility, so the rules below are skipped for
        // it. The facility must name this very chip; -1 is refused before the ids are compared.
        if (data.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY))
            return target.hasFacility && target.facility.data.evolutionChipId is var evolution and not -1 && evolution == data.id;

        MapChipData under = target.mapChip.data;
        // Nothing is built over a chip of the top layer, not even by one that CheckOverride would
        // let replace it.
        return under.layer != MapChipData.LAYER_TOP
            && CheckGround(world, xi, yi, data, under)
            && CheckTowns(world, xi, yi, data, under)
            && CheckOverride(data, under)
            && CheckKind(world, xi, yi, dir, data, target, rect)
            && CheckFurniture(world, xi, yi, data);
    }

    private static bool CheckGround(World world, int xi, int yi, MapChipData data, MapChipData under)
    {
        bool onWater = under.category == MapChipData.CATEGORY_WATER;
        if (data.Check(MapChipData.FLAG_WATER_ONLY) ? !onWater : onWater && data.category != MapChipData.CATEGORY_RECLAIM) return false;
        if (data.Check(MapChipData.FLAG_FLOOR_ONLY) && (under.type != MapChipData.TYPE_FLOOR
            || world.GetSystem<LandSystem>().SearchLand(xi, yi) is not { isDestroyed: false } land || !land.land.isHouseSetupFinished)) return false;
        if (data.Check(MapChipData.FLAG_SOIL_ONLY) && under.type != MapChipData.TYPE_TERRAIN_BOUNDARY
            && under.category is not (MapChipData.CATEGORY_WASTELAND or MapChipData.CATEGORY_GROUND)) return false;
        if (!data.Check(MapChipData.FLAG_TERRAIN_ONLY) || under.type is MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY) return true;
        // Only terrain-only chips on something other than terrain get here. A signboard may still
        // stand on a road, and an overridable chip on one of its own type.
        return data.category == MapChipData.CATEGORY_SIGNBOARD
            ? under.type == MapChipData.TYPE_ROAD
            : data.Check(MapChipData.FLAG_OVERRIDABLE) && under.type == data.type;
    }

    /// <summary>Whether a cell belongs to no town. Where no town reaches any more, houses are still built and furnished on the plots that are left.</summary>
    private static bool IsOutside(World world, int xi, int yi) =>
        world.GetSystem<TownSystem>().IsOutOfTownTerritory(xi, yi) && LandSystem.GetLandHits(world, xi, yi) == null;

    private static bool CheckTowns(World world, int xi, int yi, MapChipData data, MapChipData under)
    {
        TownSystem towns = world.GetSystem<TownSystem>();
        if (!data.Check(MapChipData.FLAG_OUT_TERRITORY_OK) && IsOutside(world, xi, yi)) return false;
        if (data.category == MapChipData.CATEGORY_RECLAIM && under.category is not (MapChipData.CATEGORY_LOG_BRIDGE or MapChipData.CATEGORY_WATER))
            return false;
        bool expands = data.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND);
        if (expands && world.GetSystem<TerritorySystem>().IsTerritory(xi, yi) && towns.ContainsExpansionChip(xi, yi, containsConstruction: true)) return false;
        // CheckTownHallRing asks about the cells around a hall with the boundary chip, so hall and
        // boundary have to share this rule.
        if (data.category is MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_TOWNHALL_BOUNDARY
            && (under.category == MapChipData.CATEGORY_WATER || towns.IsTownTerritory(xi, yi)
                // The steps around a hall would take the place of a cave, or of a house that a fallen town has left.
                || under.layer != MapChipData.LAYER_BOTTOM || LandSystem.GetLandHits(world, xi, yi) != null)) return false;
        return !expands || IsExpansionInTerritory(world, xi, yi, data);
    }

    /// <summary>Whether all ground that a chip would add to a town belongs to the realm.</summary>
    private static bool IsExpansionInTerritory(World world, int xi, int yi, MapChipData data)
    {
        Rect gained = GetExpansion(xi, yi, data);
        TerritorySystem territory = world.GetSystem<TerritorySystem>();
        return CellUtil.GetRect(gained.X, gained.Y, gained.Width, gained.Height).All(cell => territory.IsTerritory(cell.x, cell.y));
    }

    /// <summary>
    /// The rectangle is laid around the cell that is asked about, so it shifts with each cell of a
    /// larger chip. With validRange 4, a sizeWidth of 1 gives width 9, from xi - 4 to xi + 4. A
    /// sizeWidth of 2 makes evenX 1 and the width 10, from xi - 4 to xi + 5. A town hall of odd
    /// width gets 11, from xi - 5 to xi + 5.
    /// </summary>
    private static Rect GetExpansion(int xi, int yi, MapChipData data)
    {
        int reach = 2 * data.facilityData.validRange + (data.category == MapChipData.CATEGORY_TOWN_HALL ? 3 : 1);
        int evenX = (data.sizeWidth + 1) % 2, evenY = (data.sizeHeight + 1) % 2;
        int width = evenX + reach, height = evenY + reach;
        return new(xi + evenX - width / 2, yi + evenY - height / 2, width, height);
    }

    private static bool IsReplacing(MapChipData data, MapChipData under) =>
        under.Check(MapChipData.FLAG_OVERRIDABLE) && data.Check(MapChipData.FLAG_OVERRIDABLE);

    /// <summary>
    /// The same chip isn't built on itself unless it is overridable. Another id passes here and is
    /// left to the other rules.
    /// </summary>
    private static bool CheckOverride(MapChipData data, MapChipData under) => IsReplacing(data, under) || under.id != data.id;

    private static bool CheckKind(World world, int xi, int yi, int dir, MapChipData data, Entity target, Rect rect)
    {
        MapChipData under = target.mapChip.data;
        // An entrance replaces a piece of fence that has fence on both sides. Corners are tested
        // separately only when rect gives the bounds of a plot.
        if (data.type == MapChipData.TYPE_ENTRANCE && (under.type != MapChipData.TYPE_LAND_BOUNDARY || rect != Rect.Zero && rect.IsCorner(xi, yi)
            || !AreSidesOf(world, xi, yi, dir, MapChipData.TYPE_LAND_BOUNDARY))) return false;
        if (data.Check(MapChipData.FLAG_LAND_ONLY) && under.type != MapChipData.TYPE_LAND && !(IsReplacing(data, under) && under.type == data.type))
            return false;
        if (data.type == MapChipData.TYPE_BARRIER_ENTRANCE
            && (under.type != MapChipData.TYPE_BARRIER || !AreSidesOf(world, xi, yi, dir, MapChipData.TYPE_BARRIER))) return false;
        return data.type != MapChipData.TYPE_DOOR || CheckDoor(world, xi, yi, dir, target);
    }

    /// <summary>Whether what stands left and right of an entrance is of this type. A side beyond the edge of the map counts, too.</summary>
    private static bool AreSidesOf(World world, int xi, int yi, int dir, int type)
    {
        // These are the quarter turns to either side. For dir 3 the sums are 4 and 6, which wrap
        // to 0 and 2.
        return IsSideOf(dir + 1) && IsSideOf(dir + 3);

        // A destroyed neighbour, or one without a chip, fails the pattern and so counts as a
        // fitting side.
        bool IsSideOf(int side) => MapSystem.GetNeighborMapChip(world.map, xi, yi, side % Direction.END) is not { isDestroyed: false, hasMapChip: true } chip
            || chip.mapChip.data.type == type;
    }

    private static bool CheckDoor(World world, int xi, int yi, int dir, Entity target)
    {
        Entity? front = MapSystem.GetNeighborMapChip(world.map, xi, yi, dir);
        if (front.IsAlive() && front.mapChip.data.type != MapChipData.TYPE_FLOOR) return false;
        // The wall between two cells may belong to either, so the cell in front is asked from its
        // own side. Without a living one, only the target's wall counts.
        return WallPlaceSystem.CheckChildHasWall(target, dir) || front.IsAlive() && WallPlaceSystem.CheckChildHasWall(front, Direction.Invert(dir));
    }

    private static bool CheckFurniture(World world, int xi, int yi, MapChipData data) => CheckFurniture(LandSystem.GetLandHits(world, xi, yi), data);

    /// <summary>Whether a house has room for one more piece of this kind of furniture.</summary>
    internal static bool CheckFurniture(Entity? land, MapChipData data)
    {
        // Only beds for guests are counted against this limit; a bed without the flag doesn't use
        // up any of it.
        if (data.category == MapChipData.CATEGORY_BED && data.facilityData.Check(FacilityData.FLAG_GUEST_USABLE))
            return LandSystem.CheckFurniturePlacementNum(land, house => house.maxExtraBedPlacementNums,
                e => e.mapChip.data is { category: MapChipData.CATEGORY_BED } bed && bed.facilityData.Check(FacilityData.FLAG_GUEST_USABLE));
        // All store shelves share one limit. An exhibition shelf must also be the one that the
        // house names, which is looked up only once the count has passed.
        if (MapChipData.IsShelfForStore(data.category))
            return LandSystem.CheckFurniturePlacementNum(land, house => house.maxStoreShelfPlacementNums,
                e => MapChipData.IsShelfForStore(e.mapChip.data.category))
                && (data.category != MapChipData.CATEGORY_EXHIBITION_SHELF || land!.land.houseData.shelfId == data.id);
        if (data.category == MapChipData.CATEGORY_MONSTER_ROOM)
            return LandSystem.CheckFurniturePlacementNum(land, house => house.maxMonsterRoomPlacementNums,
                e => e.mapChip.data.category == MapChipData.CATEGORY_MONSTER_ROOM);
        // Baby beds have a fixed limit instead of a number from the house. Categories not named in
        // this method pass without a look at the house.
        return data.category != MapChipData.CATEGORY_BABY_BED || LandSystem.CheckFurniturePlacementNum(land, _ => HouseData.MAX_BABYBED_PLACEMENT_NUMS,
            e => e.mapChip.data.category == MapChipData.CATEGORY_BABY_BED);
    }
}
