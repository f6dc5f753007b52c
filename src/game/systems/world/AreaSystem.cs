/*
 * Finds areas by cell, grid index or data, counts them by state and works out the peace they
 * bring. The grid belongs to the map and is stored row first, so an index (x, y) is read as
 * Areas[y][x]. Cell lookups divide by the area's size to get an index, check its range and then
 * read the grid. Init puts out the chests of areas explored from the start in a new world, and in
 * a loaded one moves chests out of the water.
 */
using Index = lumet.tarn.math.Index;

namespace ecs;

/// <summary>The areas into which the map is divided. Residents open them one by one, and each explored one brings peace to the realm.</summary>
public sealed partial class AreaSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    /// <summary>
    /// For how many updates the label over touched smoke stays.
    /// </summary>
    public const int HIDE_BALLOON_FRAME = 60;

    /// <summary>
    /// The smoke touched last, or null when no label is due. Update clears it when its time is up.
    /// </summary>
    [NotSerialized] private Entity? touchedHide_;
    /// <summary>
    /// Counts the label's updates from 0, and −1 means that it isn't running. The other counter
    /// runs on and makes the chest signs bob.
    /// </summary>
    [NotSerialized] private int frame_ = -1, loopCounter_;

    /// <summary>
    /// A map without areas acts as an empty grid: the counts are 0 and lookups give null.
    /// </summary>
    private Entity?[][] Areas => world_.map.areas ?? [];

    public int areaRowsNum => Areas.Length;

    /// <summary>
    /// Takes the first row's length for the whole grid, so the rows have to be equally long.
    /// </summary>
    public int areaColsNum => Areas.Length == 0 ? 0 : Areas[0].Length;

    public int areasNum => areaRowsNum * areaColsNum;

    public void Init(World world)
    {
        frame_ = -1;
        if (!world.isLoaded) PlaceFirstTreasures(world);
        else BringTreasuresAshore(world);
        if (Config.DEBUG) Log.Info($"エリア解放数 {CountExploredArea()}");
    }

    private void PlaceFirstTreasures(World world)
    {
        MapComponent map = world.map;
        for (int row = 0; row < areaRowsNum; row++)
            for (int column = 0; column < areaColsNum; column++)
            {
                Entity? area = Areas[row][column];
                // A missing area counts as closed, so it's skipped here before its data is read.
                // Areas not yet explored get their chest from PlaceContents when they open.
                if (GetAreaState(area) != AreaData.STATE_EXPLORED || area!.area.data.treasureId == -1) continue;
                // One cell before GetCenter's: in column 2 with areas 10 wide, x is 20 + 5 − 1 =
                // 24.
                HideTreasure(world, column * map.areaWidth + map.areaWidth / 2 - 1, row * map.areaHeight + map.areaHeight / 2 - 1, area.area.data.treasureId);
            }
    }

    /// <summary>Hides a chest in the middle of a district, or beside it where that's a lake: explorers don't swim.</summary>
    private static Entity HideTreasure(World world, int xi, int yi, int treasureId)
    {
        // Looks no further than half an area's width. If no dry cell is found, the chest lies at
        // the given place after all.
        Vector2D<int> place = MapCursor.FindNearest(new(xi, yi), world.map.areaWidth / 2, cell => !IsWater(world, cell.x, cell.y)) ?? new(xi, yi);
        return world.CreateTreasure(place.x * world.map.stepX, 0, place.y * world.map.stepZ, treasureId);
    }

    /// <summary>
    /// A cell with no living map chip counts as water, too, so no chest is put there.
    /// </summary>
    private static bool IsWater(World world, int xi, int yi) =>
        MapSystem.GetMapChip(world.map, xi, yi, building: true)
            is not { isDestroyed: false, hasMapChip: true, mapChip.data.category: not MapChipData.CATEGORY_WATER };

    /// <summary>For saves of earlier versions, in which chests may lie in the water.</summary>
    internal static void BringTreasuresAshore(World world)
    {
        // Goes through a copy, because the loop adds and destroys chests.
        foreach (Entity chest in world.GetSubSet(ComponentType.Treasure).entities.ToArray())
        {
            if (chest is not { isDestroyed: false, hasCell: true } || !AwaitsExplorer(chest) || !IsWater(world, chest.cell.xi, chest.cell.yi)) continue;
            Entity ashore = HideTreasure(world, chest.cell.xi, chest.cell.yi, chest.treasure.dataId);
            // The chest ashore is a new entity, so the dimming has to be carried over.
            if (chest.hasColor) ashore.AddColor(0, 0, 0, Dimmed);
            chest.Destroy();
        }
    }

    /// <summary>
    /// Rounds down: with areas of 10 × 10, cell (23, 7) lies in (2, 0).
    /// </summary>
    public Index AreaIndexOfContains(int xi, int yi) => new(xi / world_.map.areaWidth, yi / world_.map.areaHeight);

    public Location AreaIndexToLocation(Index index) => new(index.x * world_.map.areaWidth, index.y * world_.map.areaHeight);

    public bool IsOutOfAreaRange(Index index) => index.x < 0 || index.y < 0 || index.x >= areaColsNum || index.y >= areaRowsNum;

    public Entity? GetArea(Index index) => IsOutOfAreaRange(index) ? null : Areas[index.y][index.x];

    /// <summary>
    /// Negative cells are turned away before the division, which would round −3 / 10 to 0 and so
    /// find an area at the edge.
    /// </summary>
    public Entity? GetArea(int xi, int yi) => xi < 0 || yi < 0 ? null : GetArea(AreaIndexOfContains(xi, yi));

    public Entity? GetArea(AreaData data)
    {
        foreach (Entity?[] row in Areas)
            foreach (Entity? area in row)
                if (area.IsAlive() && area.area.dataId == data.id) return area;
        return null;
    }

    public Index? GetAreaIndex(Entity? area)
    {
        for (int row = 0; area != null && row < Areas.Length; row++)
            if (Array.IndexOf(Areas[row], area) is var column and not -1) return new Index(column, row);
        return null;
    }

    /// <summary>An area's secret facility is the player's once the area is won.</summary>
    public bool IsWon(MapChipData chip) => !chip.facilityData.Check(FacilityData.FLAG_SPECIAL_FACILITY)
        || Array.Find(Data.areaData, row => row?.secretChipId == chip.id) is not { } area || GetAreaState(area) == AreaData.STATE_EXPLORED;

    public int GetAreaState(int xi, int yi) => GetAreaState(GetArea(xi, yi));

    /// <summary>
    /// A missing or destroyed area counts as closed, also in CountAreaStateOf.
    /// </summary>
    public int GetAreaState(Entity? area) => area.IsAlive() ? area.area.state : AreaData.STATE_CLOSED;

    public int GetAreaState(AreaData data) => GetAreaState(GetArea(data));

    public int CountAreaStateOf(int state)
    {
        int count = 0;
        foreach (Entity?[] row in Areas)
            foreach (Entity? area in row)
                if (GetAreaState(area) == state) count++;
        return count;
    }

    public int CountExploredArea() => CountAreaStateOf(AreaData.STATE_EXPLORED);

    /// <summary>How many areas aren't explored yet: the game says that they are asleep.</summary>
    public int CountSleeping() => Data.areaData.Length - CountExploredArea();

    /// <summary>How much of the island is explored, in hundredths of a percent.</summary>
    public int CalcPeaceRate() => areasNum == 0 ? 0 : CountExploredArea() * RealmComponent.FullPeace / areasNum;

    /// <summary>
    /// What one completed area adds to the peace rate, rounded down: a full rate of 10000 over 16
    /// areas would give 625.
    /// </summary>
    public int GetPeaceRaiseRatePerArea() => areasNum == 0 ? 0 : RealmComponent.FullPeace / areasNum;

    /// <summary>The cells of an area, row by row.</summary>
    private IEnumerable<Location> EnumerateCells(Index index)
    {
        Location corner = AreaIndexToLocation(index);
        for (int y = corner.y; y < corner.y + world_.map.areaHeight; y++)
            for (int x = corner.x; x < corner.x + world_.map.areaWidth; x++) yield return new Location(x, y);
    }

    /// <summary>
    /// With an even size this is the later of the two middle cells: an area 10 wide that starts at
    /// 20 has its center at 25.
    /// </summary>
    private Location GetCenter(Index index)
    {
        Location corner = AreaIndexToLocation(index);
        return new Location(corner.x + world_.map.areaWidth / 2, corner.y + world_.map.areaHeight / 2);
    }

    private static Entity? FindSmoke(Entity? ground) =>
        ground.IsAlive() ? ground.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) : null;

    /// <summary>
    /// As unsigned, −1 becomes a huge number, so one comparison rejects both negative and too large
    /// ids. An empty row gives null as well.
    /// </summary>
    private static AreaData? FindData(int dataId) => (uint)dataId < (uint)Data.areaData.Length ? Data.areaData[dataId] : null;

    // Offered, but not used by this game.

    public void SetAreaState(int state, Entity? area)
    {
        // Changes the state alone: smoke, territory and contents stay as they were, unlike with
        // OpenArea or CompleteArea.
        if (area.IsAlive()) area.area.state = state;
    }

    public void SetAreaState(int state, int xi, int yi) => SetAreaState(state, GetArea(xi, yi));

    public void SetAreaState(int state, Index index) => SetAreaState(state, GetArea(index));
}
