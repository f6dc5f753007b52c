/*
 * Builds a flat world. Generate loads the terrain records, lets MakeLand settle the shape of the
 * land, gives each cell a ground or deep sea record, has PaintZone cover zone after zone, and
 * leaves the shore's shading to ShadeSea. MakeLand and PaintZone both run Simulate, the first on
 * land and water, the second on terrain within the land. CollectTextures must come first, since
 * the later steps draw on the static TEXTURES lists.
 */
using Lib = ext.util.Lib;

namespace lumet.tarn.map;

/// <summary>Grows land cell by cell, paints zones of terrain on it, and lets the sea darken away from the shore.</summary>
public sealed class CellularAutomatonMapGenerator : BaseMapGenerator
{
    /// <summary>The chance of a cell to live, by how many of its neighbours are dead.</summary>
    private static readonly int[] RATES = [100, 90, 80, 80, 70, 10, 10, 10, 0];

    /// <summary>
    /// Read as [row][column] from the top left; each number is a TYPE_ constant, and 1 leaves the
    /// zone as plain ground. Generate uses the row count for the columns too, so a table must be
    /// square.
    /// </summary>
    private static readonly int[][] Zones =
    [
        [5, 5, 6, 6, 7, 7, 7, 7], [5, 5, 6, 6, 7, 7, 7, 7], [6, 6, 6, 6, 4, 4, 4, 4], [6, 6, 6, 6, 4, 4, 4, 4],
        [3, 3, 3, 3, 3, 3, 4, 4], [3, 3, 3, 3, 3, 3, 2, 2], [2, 2, 2, 2, 2, 2, 2, 2], [2, 2, 2, 2, 2, 2, 2, 1],
    ];
    private static readonly int[][] SmallZones = [[2, 2, 2, 2], [2, 2, 2, 2], [2, 2, 2, 2], [2, 2, 2, 1]];

    private const int FullSize = 160;
    private const int Border = 3, LandRate = 56, LandSteps = 50, ZoneSteps = 10, MaxDepth = 4;
    private const int NONE = -1;

    public override Map Generate(int width, int height)
    {
        CollectTextures();
        int[][] land = MakeLand(width, height);
        int[][][] chips = Lib.CreateArray(height, () => new int[width][]);
        // Cells share the records in TEXTURES and must not get copies, because ShadeSea recognises
        // the deep sea by reference.
        ForEach(land, (x, y) => chips[y][x] = land[y][x] == 1 ? TEXTURES[TYPE_GROUND][Lib.Random(TEXTURES[TYPE_GROUND].Count)] : TEXTURES[TYPE_WATER][Deep]);
        // MAP_SIZE chooses the table, but width and height set the zones: 160 cells in 8 zones
        // make 20 each. The division drops a remainder, so spare cells at the right and lower
        // edges stay unpainted.
        int[][] zones = AppData.MAP_SIZE == FullSize ? Zones : SmallZones;
        for (int row = 0; row < zones.Length; row++)
            for (int column = 0; column < zones.Length; column++)
                if (zones[row][column] != TYPE_GROUND)
                    PaintZone(land, chips, zones[row][column], column * (width / zones.Length), row * (height / zones.Length), width / zones.Length,
                        height / zones.Length);
        ShadeSea(land, chips);
        return new Map(chips, Lib.CreateArray(height, () => new int[width]));
    }

    private static int[][] MakeLand(int width, int height)
    {
        int[][] initial = Lib.CreateArray(height, () => new int[width]);
        ForEach(initial, (x, y) =>
        {
            if (x >= Border && y >= Border && x < width - Border && y < height - Border) initial[y][x] = Random.Choose(LandRate, 1, 0);
        });
        int[][] land = Simulate(initial, 0, 0, width, height, 1, NONE, LandSteps);
        ForEach(land, (x, y) => AdjustState(land, x, y, 1, 0));
        // Comes last, as the steps above could turn the filled ground back to water.
        KeepTownsDry(land);
        return land;
    }

    /// <summary>
    /// The slices are copies, so initial stays as it was. Cells change in place, so each sees the
    /// neighbours above and to its left already renewed. The outermost cells keep their first
    /// value, which keeps the lookups of eight neighbours inside the grid.
    /// </summary>
    internal static int[][] Simulate(int[][] initial, int sxi, int syi, int width, int height, int alive, int immutable, int itelation)
    {
        int[][] states = new int[height][];
        for (int y = 0; y < height; y++) states[y] = initial[syi + y][sxi..(sxi + width)];
        for (int step = 0; step < itelation; step++)
            for (int y = 1; y < height - 1; y++)
                for (int x = 1; x < width - 1; x++) states[y][x] = GetState(states, x, y, alive, immutable);
        return states;
    }

    private static int GetState(int[][] states, int x, int y, int alive, int immutable)
    {
        if (states[y][x] == immutable) return immutable;
        int dead = 0;
        // Just 0 counts as dead. Water in a zone is 1, so a shore does not wear down the terrain
        // beside it. Four dead neighbours leave a 70 percent chance to live, five only 10.
        foreach ((int dx, int dy) in DIRECT)
            if (states[y + dy][x + dx] == 0) dead++;
        return Random.Choose(RATES[dead], alive, 0);
    }

    /// <summary>A cell whose neighbours are all of the other kind becomes like them.</summary>
    private static void AdjustState(int[][] states, int x, int y, int alive, int dead)
    {
        if (states[y][x] == dead && CheckNeighborAll(states, x, y, state => state == alive)) states[y][x] = alive;
        else if (states[y][x] == alive && CheckNeighborAll(states, x, y, state => state == dead)) states[y][x] = dead;
    }

    private static int GetSoil(int kind) => kind switch
    {
        TYPE_GRASS => TYPE_GRASSLAND_SOIL,
        TYPE_SAND => TYPE_DESERT_SOIL,
        TYPE_ROCK => TYPE_ROCKY_SOIL,
        TYPE_VOLCANO => TYPE_VOLCANO_SOIL,
        TYPE_SNOW => TYPE_SNOW_SOIL,
        _ => TYPE_SWAMP_SOIL,
    };

    /// <summary>Terrain grows from the middle of a zone, with a ring of soil around it.</summary>
    private static void PaintZone(int[][] land, int[][][] chips, int kind, int left, int top, int width, int height)
    {
        // A zone cell is 0 when dead, 1 for water, which Simulate leaves alone, or 2 for terrain.
        // The zone's outermost cells stay 0, so terrain stops short of the next zone.
        const int water = 1, alive = 2;
        int[][] initial = Lib.CreateArray(height, () => new int[width]);
        for (int y = 1; y < height - 1; y++)
            for (int x = 1; x < width - 1; x++) initial[y][x] = land[top + y][left + x] == 1 ? alive : water;
        int[][] zone = Simulate(initial, 0, 0, width, height, alive, water, ZoneSteps);
        ForEach(zone, (x, y) => AdjustState(zone, x, y, alive, 0));

        const int inside = -2, outside = -1;
        int[][] depths = Lib.CreateArray(height, () => new int[width]);
        ForEach(zone, (x, y) => depths[y][x] = zone[y][x] == alive ? inside : outside);
        // Each pass marks the inside cells that touch the ring before it, so a long strip five
        // cells wide gets 0, 1, 2, 1, 0 across. What is still inside afterwards takes MaxDepth,
        // hence a kind needs records up to index 4 for wide terrain.
        for (int ring = 0; ring <= MaxDepth; ring++)
            ForEach(depths, (x, y) =>
            {
                if (depths[y][x] == inside && CheckNeighborAny(depths, x, y, depth => depth == ring - 1)) depths[y][x] = ring;
            });
        // The outermost cells are 0 even over the sea, so land is asked again before soil is laid.
        ForEach(zone, (x, y) =>
        {
            if (zone[y][x] == alive) chips[top + y][left + x] = TEXTURES[kind][depths[y][x] == inside ? MaxDepth : depths[y][x]];
            else if (zone[y][x] == 0 && land[top + y][left + x] == 1 && CheckNeighborAny(zone, x, y, state => state == alive))
                chips[top + y][left + x] = TEXTURES[GetSoil(kind)][0];
        });
    }
}
