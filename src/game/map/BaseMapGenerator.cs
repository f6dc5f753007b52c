namespace lumet.tarn.map;

/// <summary>What generators paint with: for each kind of terrain the records of its looks, from its edge to its inside.</summary>
public abstract class BaseMapGenerator : IMapGenerator
{
    public const int TYPE_WATER = 0, TYPE_GROUND = 1, TYPE_GRASS = 2, TYPE_SAND = 3, TYPE_ROCK = 4, TYPE_VOLCANO = 5, TYPE_SNOW = 6, TYPE_SWAMP = 7,
        TYPE_SNOW_SOIL = 8, TYPE_DESERT_SOIL = 9, TYPE_VOLCANO_SOIL = 10, TYPE_ROCKY_SOIL = 11, TYPE_SWAMP_SOIL = 12, TYPE_GRASSLAND_SOIL = 13, TYPE_END = 14;

    protected static readonly (int X, int Y)[] DIRECT = [(0, -1), (1, 0), (0, 1), (-1, 0), (1, -1), (1, 1), (-1, 1), (-1, -1)];

    protected static readonly List<int[]>[] TEXTURES = new List<int[]>[TYPE_END];

    public abstract Map Generate(int width, int height);

    protected static void CollectTextures()
    {
        for (int kind = 0; kind < TYPE_END; kind++) TEXTURES[kind] = [];
        foreach (TerrainData? row in Data.terrainData)
            if (row is { type: >= 0 and < TYPE_END, category: TerrainData.CATEGORY_TERRAIN })
                TEXTURES[row.type].Add([row.type, row.img, row.seb, row.Check(TerrainData.FLAG_ANIMATION) ? 0 : 1, row.dataId]);
    }
}
