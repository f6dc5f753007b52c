using lumet.tarn.map;

namespace tests.world;

public class GeneratorTests
{
    /// <summary>Whatever grows there, the first town has dry ground and the sea is deep only far from land.</summary>
    [Fact]
    public void Generated_islands_can_be_settled()
    {
        using GameRun run = new GameRun().AwaitTitle();
        foreach ((int size, bool random) in new[] { (160, false), (96, false), (160, true), (210, true) }) Check(size, random);
    }

    private static void Check(int size, bool random)
    {
        int old = AppData.MAP_SIZE;
        AppData.MAP_SIZE = size;
        Map map;
        try
        {
            map = (random ? (IMapGenerator)new RandomMapGenerator() : new CellularAutomatonMapGenerator()).Generate(size, size);
        }
        finally
        {
            AppData.MAP_SIZE = old;
        }
        Map read = MapSystem.ReadMapData(MapSystem.WriteMapData(map));
        Assert.Equal(map.chips, read.chips);
        Assert.Equal(map.heights, read.heights);
        // One kind of island has hills, the other is flat.
        Assert.Equal(random ? 7 : 0, map.heights.Max(row => row.Max()));

        int land = 0;
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                if (!IsSea(x, y)) land++;
                else if (map.chips[y][x][Map.CHIP] == Define.WATER_MAPCHIP_DATA_IDS[^1])
                    // The sea is at its deepest only away from land.
                    Assert.DoesNotContain(CellUtil.GetRange(x - 1, y - 1, 3, 3, 2), cell => (cell.x == x || cell.y == y) && !IsSea(cell.x, cell.y));
            }
        // An island has land enough, and sea around it.
        Assert.InRange(land, size * size / 4, size * size * 19 / 20);
        // The first town has dry ground.
        Assert.DoesNotContain(CellUtil.GetRange(size - 23, size - 23, 3, 3, 2), cell => IsSea(cell.x, cell.y));

        bool IsSea(int x, int y) => x < 0 || y < 0 || x >= size || y >= size || map.chips[y][x][Map.KIND] == BaseMapGenerator.TYPE_WATER;
    }
}
