using ecs;
using lumet.tarn.map;

namespace content.map;

/// <summary>The island as people draw it, a letter a cell, and what the game makes of it. The data tables must be loaded.</summary>
internal sealed class IslandMap : BaseMapGenerator
{
    public const string FileName = "map_160_160.map";

    /// <summary>The letters of the map's file, each at the number of the kind of land that it stands for.</summary>
    private const string Letters = "~.gsrcnw";
    /// <summary>For each kind of land, the soil that plain ground shows right beside it.</summary>
    private static readonly int[] soils_ =
        [TYPE_WATER, TYPE_GROUND, TYPE_GRASSLAND_SOIL, TYPE_DESERT_SOIL, TYPE_ROCKY_SOIL, TYPE_VOLCANO_SOIL, TYPE_SNOW_SOIL, TYPE_SWAMP_SOIL];

    /// <summary>
    /// How many pictures each kind of land has for the cells near its edge. They come first in its list, beginning with the outermost cells. The other pictures
    /// are mixed on the cells further inside.
    /// </summary>
    private const int Rims = 2;

    private readonly int[][] kinds_;

    /// <exception cref="FormatException">A line is too short or too long, or holds another letter.</exception>
    public IslandMap(string text)
    {
        string[] lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        for (int y = 0; y < lines.Length; y++)
        {
            if (lines[y].Length != lines.Length) throw new FormatException($"Line {y + 1} has {lines[y].Length} letters; there are {lines.Length} lines.");
            if (lines[y].FirstOrDefault(letter => !Letters.Contains(letter)) is not '\0' and char other)
                throw new FormatException($"Line {y + 1}: no land has the letter \"{other}\".");
        }
        kinds_ = [.. lines.Select(line => line.Select(letter => Letters.IndexOf(letter)).ToArray())];
    }

    public int Size => kinds_.Length;

    public int GetKind(int x, int y) => kinds_[y][x];

    /// <summary>The file that the game reads.</summary>
    public byte[] Write() => MapSystem.WriteMapData(Generate(Size, Size));

    public override Map Generate(int width, int height)
    {
        CollectTextures();
        int[][] depths = MeasureDepths();
        int[][][] chips = [.. kinds_.Select((row, y) => row.Select((kind, x) => GetRecord(kind, x, y, depths[y][x])).ToArray())];
        return new Map(chips, [.. kinds_.Select(row => new int[row.Length])]);
    }

    private int[] GetRecord(int kind, int x, int y, int depth)
    {
        if (kind == TYPE_WATER) return TEXTURES[kind][Math.Min(depth, TEXTURES[kind].Count - 1)];
        // The pictures are mixed, but in the same way in each build.
        uint dice = (uint)(x * 73856093 ^ y * 19349663) * 2654435761 >> 16;
        if (kind != TYPE_GROUND) return TEXTURES[kind][depth < Rims ? depth : Rims + (int)(dice % (uint)(TEXTURES[kind].Count - Rims))];
        int near = GetNeighbours(x, y).FirstOrDefault(other => other > TYPE_GROUND);
        if (near > 0) return TEXTURES[soils_[near]][0];
        return TEXTURES[TYPE_GROUND][(int)(dice % (uint)TEXTURES[TYPE_GROUND].Count)];
    }

    private IEnumerable<int> GetNeighbours(int x, int y)
    {
        for (int i = 0; i < 4; i++)
            if (x + DIRECT[i].X is var nx && y + DIRECT[i].Y is var ny && nx >= 0 && ny >= 0 && nx < Size && ny < Size)
                yield return kinds_[ny][nx];
    }

    /// <summary>How many cells lie between a cell and land of another kind.</summary>
    private int[][] MeasureDepths()
    {
        int[][] depths = [.. kinds_.Select(row => Enumerable.Repeat(int.MaxValue, row.Length).ToArray())];
        var next = new Queue<(int X, int Y)>();
        for (int y = 0; y < Size; y++)
            for (int x = 0; x < Size; x++)
                if (GetNeighbours(x, y).Any(kind => kind != kinds_[y][x]))
                {
                    depths[y][x] = 0;
                    next.Enqueue((x, y));
                }
        while (next.TryDequeue(out (int X, int Y) cell))
            for (int i = 0; i < 4; i++)
                if (cell.X + DIRECT[i].X is var x && cell.Y + DIRECT[i].Y is var y && x >= 0 && y >= 0 && x < Size && y < Size && depths[y][x] == int.MaxValue)
                {
                    depths[y][x] = depths[cell.Y][cell.X] + 1;
                    next.Enqueue((x, y));
                }
        return depths;
    }
}
