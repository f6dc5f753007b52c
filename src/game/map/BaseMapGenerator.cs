namespace lumet.tarn.map;

/// <summary>
/// What all generators share. For each kind of terrain they choose from a list of cell records (see <see cref="Map"/>), ordered from its edge to its inside.
/// </summary>
public abstract class BaseMapGenerator : IMapGenerator
{
    public const int TYPE_WATER = 0, TYPE_GROUND = 1, TYPE_GRASS = 2, TYPE_SAND = 3, TYPE_ROCK = 4, TYPE_VOLCANO = 5, TYPE_SNOW = 6, TYPE_SWAMP = 7,
        TYPE_SNOW_SOIL = 8, TYPE_DESERT_SOIL = 9, TYPE_VOLCANO_SOIL = 10, TYPE_ROCKY_SOIL = 11, TYPE_SWAMP_SOIL = 12, TYPE_GRASSLAND_SOIL = 13, TYPE_END = 14;

    protected static readonly (int X, int Y)[] DIRECT = [(0, -1), (1, 0), (0, 1), (-1, 0), (1, -1), (1, 1), (-1, 1), (-1, -1)];

    protected static readonly List<int[]>[] TEXTURES = new List<int[]>[TYPE_END];

    /// <summary>The sea by its distance from the land.</summary>
    protected const int Coast = 0, Shallow = 1, Middle = 2, Deep = 3;
    /// <summary>
    /// The small worlds of developers begin with two towns. Both stand StartSite cells from the right edge: the first one StartSite cells from the lower edge,
    /// the second one SecondSite cells.
    /// </summary>
    internal const int StartSite = 23, SecondSite = 68;

    public abstract Map Generate(int width, int height);

    protected static void CollectTextures()
    {
        for (int kind = 0; kind < TYPE_END; kind++) TEXTURES[kind] = [];
        foreach (TerrainData? row in Data.terrainData)
            if (row is { type: >= 0 and < TYPE_END, category: TerrainData.CATEGORY_TERRAIN })
                TEXTURES[row.type].Add([row.type, row.img, row.seb, row.Check(TerrainData.FLAG_ANIMATION) ? 0 : 1, row.dataId]);
    }

    protected static void ForEach(int[][] grid, Action<int, int> action)
    {
        for (int y = 0; y < grid.Length; y++)
            for (int x = 0; x < grid[y].Length; x++) action(x, y);
    }

    protected static bool CheckNeighborAny<T>(T[][] grid, int x, int y, Predicate<T> test)
    {
        for (int i = 0; i < 4; i++)
            if (x + DIRECT[i].X is var nx && y + DIRECT[i].Y is var ny && ny >= 0 && ny < grid.Length && nx >= 0 && nx < grid[ny].Length && test(grid[ny][nx]))
                return true;
        return false;
    }

    protected static bool CheckNeighborAll<T>(T[][] grid, int x, int y, Predicate<T> test) => !CheckNeighborAny(grid, x, y, value => !test(value));

    /// <summary>The first towns must find dry ground.</summary>
    protected static void KeepTownsDry(int[][] land)
    {
        if (MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL) is not { } townHall) return;
        FillWaterWithGround(land, land[0].Length - StartSite, land.Length - StartSite, townHall);
        if (cfg.MyConfig.DEV_MODE) FillWaterWithGround(land, land[0].Length - StartSite, land.Length - SecondSite, townHall);
    }

    protected static void FillWaterWithGround(int[][] states, int x, int y, MapChipData data)
    {
        int range = data.facilityData.validRange;
        for (int row = Math.Max(y - range, 0); row < Math.Min(y + data.sizeHeight + range, states.Length); row++)
            for (int column = Math.Max(x - range, 0); column < Math.Min(x + data.sizeWidth + range, states[row].Length); column++)
                if (states[row][column] == 0) states[row][column] = 1;
    }

    protected static void ShadeSea(int[][] land, int[][][] chips)
    {
        List<int[]> sea = TEXTURES[TYPE_WATER];
        ForEach(land, (x, y) =>
        {
            if (land[y][x] == 0 && CheckNeighborAny(land, x, y, state => state != 0)) chips[y][x] = sea[Coast];
        });
        foreach ((int near, int next) in (ReadOnlySpan<(int, int)>)[(Coast, Shallow), (Shallow, Middle)])
            ForEach(land, (x, y) =>
            {
                if (chips[y][x] == sea[Deep] && CheckNeighborAny(chips, x, y, record => record == sea[near])) chips[y][x] = sea[next];
            });
    }
}
