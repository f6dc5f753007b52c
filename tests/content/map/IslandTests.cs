using content.check;
using content.map;
using data;
using ecs;
using lumet.tarn.map;

namespace tests.map;

/// <summary>What the game counts on when it opens the map.</summary>
public class IslandTests
{
    private const int Water = 0, Ground = 1, Grass = 2;
    private const int Home = 112, Town = 137, Territory = 13;

    private readonly IslandMap island_;

    public IslandTests()
    {
        TableSet.Load(file => File.ReadAllText(Repository.Path("content", "tables", file)));
        island_ = new IslandMap(File.ReadAllText(Repository.Path("content", "map", "island.txt")));
    }

    [Fact]
    public void The_first_land_is_dry_and_green()
    {
        Assert.Equal(160, island_.Size);
        int grass = 0;
        for (int y = Home; y <= Town + Territory; y++)
            for (int x = Home; x <= Town + Territory; x++)
            {
                Assert.NotEqual(Water, island_.GetKind(x, y));
                int away = Math.Max(Math.Abs(x - Town), Math.Abs(y - Town));
                if (away <= 6) Assert.Equal(Ground, island_.GetKind(x, y));
                if (away > Territory && island_.GetKind(x, y) == Grass) grass++;
            }
        Assert.True(grass >= 400, $"{grass} cells of grass around the first town");
    }

    /// <summary>Residents only pick what stands within five cells of where they stroll, and without wood nothing can be built.</summary>
    [Fact]
    public void The_first_town_finds_wood_beside_its_hall()
    {
        int green = 0;
        for (int y = Town - Territory; y <= Town + Territory; y++)
            for (int x = Town - Territory; x <= Town + Territory; x++)
                if (Math.Max(Math.Abs(x - Town), Math.Abs(y - Town)) <= 11 && island_.GetKind(x, y) == Grass) green++;
        Assert.True(green >= 70, $"{green} cells of grass beside the first hall");
        Assert.All(Data.terrainData.Where(row => row is { type: Grass, category: TerrainData.CATEGORY_TERRAIN }),
            row => Assert.True(row.materialPoints[2] > 0));
    }

    [Theory]
    [InlineData(36)]
    [InlineData(100)]
    public void Ships_find_their_harbour(int line)
    {
        for (int y = line; y < line + 4; y++)
        {
            Assert.NotEqual(Water, island_.GetKind(151, y));
            for (int x = 152; x < island_.Size; x++) Assert.Equal(Water, island_.GetKind(x, y));
        }
    }

    [Fact]
    public void Every_district_has_its_kind_of_land_and_room_for_a_cave()
    {
        for (int row = 0; row < 10; row++)
            for (int column = 0; column < 10; column++)
            {
                AreaData area = Data.areaData[MapSystem.GetAreaId(9 - column, 9 - row)];
                if (area.initState != AreaData.STATE_CLOSED) continue;
                (int x, int y)[] cells = [.. from y in Enumerable.Range(row * 16, 16) from x in Enumerable.Range(column * 16, 16) select (x, y)];
                Assert.True(cells.Any(cell => island_.GetKind(cell.x, cell.y) == area.terrain), $"District {area.id} has no land of kind {area.terrain}.");
                Assert.True(cells.Any(cell => cell.x % 16 < 13 && cell.y % 16 < 13 && IsDry(cell.x, cell.y)), $"District {area.id} has no room for a cave.");
            }
    }

    /// <summary>Nobody swims through the fog, and it's pushed back two cells from where somebody stands.</summary>
    [Fact]
    public void Every_landlord_can_be_reached_on_foot()
    {
        const int place = 10, reach = 2;
        var land = new HashSet<(int X, int Y)> { (137, 137) };
        var edge = new Queue<(int X, int Y)>(land);
        while (edge.TryDequeue(out (int X, int Y) cell))
            foreach ((int X, int Y) next in new[] { (cell.X + 1, cell.Y), (cell.X - 1, cell.Y), (cell.X, cell.Y + 1), (cell.X, cell.Y - 1) })
                if (next is { X: >= 0 and < 160, Y: >= 0 and < 160 } && island_.GetKind(next.X, next.Y) != Water && land.Add(next)) edge.Enqueue(next);
        for (int row = 0; row < 10; row++)
            for (int column = 0; column < 10; column++)
                Assert.True(land.Any(cell => Math.Abs(cell.X - 16 * column - place) + Math.Abs(cell.Y - 16 * row - place) <= reach),
                    $"The landlord of district {MapSystem.GetAreaId(9 - column, 9 - row)} lives in the sea.");
    }

    private bool IsDry(int left, int top)
    {
        for (int y = top; y < top + 4; y++)
            for (int x = left; x < left + 4; x++)
                if (island_.GetKind(x, y) == Water) return false;
        return true;
    }

    [Fact]
    public void The_game_reads_it()
    {
        Map map = MapSystem.ReadMapData(island_.Write());
        Assert.Equal((160, 160), (map.chips.Length, map.heights.Length));
        Assert.All(map.chips.SelectMany(row => row), record => Assert.NotNull(Data.mapChipData[record[Map.CHIP]]));
        // The sea deepens from the shore, and land is greener inside.
        Assert.Equal([1, 2, 3, 4],
            map.chips.SelectMany(row => row).Where(record => record[Map.KIND] == Water).Select(record => record[Map.CHIP]).Distinct().Order());
        Assert.Equal(5, map.chips.SelectMany(row => row).Where(record => record[Map.KIND] == Grass).Select(record => record[Map.IMAGE]).Distinct().Count());
    }

    [Theory]
    [InlineData("~~\n~", "Line 2 has 1 letters; there are 2 lines.")]
    [InlineData("~~\n~x", "Line 2: no land has the letter \"x\".")]
    public void Slips_of_the_pen_are_named(string text, string fault) => Assert.Equal(fault, Assert.Throws<FormatException>(() => new IslandMap(text)).Message);
}
