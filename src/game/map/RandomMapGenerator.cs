using Lib = ext.util.Lib;

namespace lumet.tarn.map;

/// <summary>A square island with a hill in its middle, whose shore is worn by chance. On maps with less than 210 cells a side all of it is smaller.</summary>
public sealed class RandomMapGenerator : BaseMapGenerator
{
    private const int FullSize = 210;
    private const int Island = 100, ShoreBegin = 60, Hill = 33;
    private const int HillSteps = 7, GroundRate = 90, Smoothings = 2;
    /// <summary>With so many neighbours of the other kind a cell becomes like them.</summary>
    private const int Many = 5;

    public override Map Generate(int width, int height)
    {
        CollectTextures();
        int size = Math.Min(Math.Min(width, height), FullSize);
        int[][] land = Lib.CreateArray(height, () => new int[width]), heights = Lib.CreateArray(height, () => new int[width]);
        ForEach(land, (x, y) =>
        {
            int radius = GetRadius(x, y);
            if (radius >= Scale(Island)) return;
            land[y][x] = Random.Choose(GroundRate, TYPE_GROUND, TYPE_ROCK);
            // Towards the sea the shore turns to sand, and in its outer half to water.
            int shore = Scale(Island) - Scale(ShoreBegin), way = radius - Scale(ShoreBegin);
            if (way >= 0 && Random.Hits(Graph.Easing(0, 100, shore / 2, way))) land[y][x] = TYPE_SAND;
            if (way >= shore / 2 && Random.Hits(Graph.Easing(0, 100, shore / 2, way - shore / 2))) land[y][x] = TYPE_WATER;
        });
        for (int i = 0; i < Smoothings; i++) SmoothShore(land);
        KeepTownsDry(land);
        ForEach(land, (x, y) =>
        {
            if (GetRadius(x, y) >= Scale(Hill)) return;
            heights[y][x] = (int)MathF.Round(HillSteps * GetSlope(x - width / 2) * GetSlope(y - height / 2));
            if (heights[y][x] > 0) land[y][x] = TYPE_GROUND;
        });

        int[][][] chips = Lib.CreateArray(height, () => new int[width][]);
        ForEach(land, (x, y) => chips[y][x] = land[y][x] switch
        {
            TYPE_WATER => TEXTURES[TYPE_WATER][Deep],
            TYPE_GROUND => TEXTURES[TYPE_GROUND][Lib.Random(TEXTURES[TYPE_GROUND].Count)],
            var kind => TEXTURES[kind][0],
        });
        ShadeSea(land, chips);
        return new Map(chips, heights);

        int Scale(int cells) => cells * size / FullSize;
        int GetRadius(int x, int y) => Math.Max(Math.Abs(x - width / 2), Math.Abs(y - height / 2));
        float GetSlope(int way) => MathF.Cos(way * MathF.PI / 2 / Scale(Hill));
    }

    private static void SmoothShore(int[][] land) => ForEach(land, (x, y) =>
    {
        if (x == 0 || y == 0 || y == land.Length - 1 || x == land[y].Length - 1) return;
        int sea = DIRECT.Count(offset => land[y + offset.Y][x + offset.X] == TYPE_WATER);
        if (land[y][x] != TYPE_WATER && sea >= Many) land[y][x] = TYPE_WATER;
        else if (land[y][x] == TYPE_WATER && DIRECT.Length - sea >= Many) land[y][x] = TYPE_SAND;
    });
}
