/*
 * Keeps the edge sprites of water in step with the land around it, and makes water near new land
 * shallower. GetWaterEdgeIndex reads the eight neighbours of a cell into a bit mask, and
 * AddWaterEdge turns that mask into child chips of the water. The mask comes from map_, so a
 * change must be in the map before the shores are updated. Adding never clears older edges;
 * UpdateShores and UpdateAroundWaterEdge call RemoveWaterEdge first.
 */
namespace ecs;

// Shores, shallow places and how the sea darkens away from the land.
public sealed partial class MapSystem
{
    /// <summary>Four sides, then the corners between them.</summary>
    private static readonly (int X, int Y)[] DIRECTIONS = [(0, -1), (1, 0), (0, 1), (-1, 0), (1, -1), (1, 1), (-1, 1), (-1, -1)];
    /// <summary>The sprite layer for each combination of sides that are land.</summary>
    private static readonly int[] WATER_EDGE_SIDE_LAYERS = [19, 11, 12, 8, 13, 5, 9, 3, 14, 7, 6, 2, 10, 1, 4, 0];
    /// <summary>
    /// Follows the order of the last four DIRECTIONS, so both must be reordered together.
    /// </summary>
    private static readonly int[] WATER_EDGE_CORNER_LAYERS = [16, 17, 18, 15];

    private const int Sides = 4;
    private const int DecorationRate = 20;

    /// <summary>
    /// A null or destroyed chip isn't water, so GetWaterEdgeIndex counts such a cell as land.
    /// </summary>
    internal static bool IsWater(Entity? chip) => chip is { isDestroyed: false, hasMapChip: true } && chip.mapChip.data.category == MapChipData.CATEGORY_WATER;

    private void DecorateWater(World world, int x, int y)
    {
        if (GetMapChipBuild(map_, x, y) is not { } water || !IsWater(water)) return;
        RemoveWaterEdge(water);
        AddWaterEdge(water);
        // This comes after RemoveWaterEdge, which destroys water children of the cell.
        if (water.mapChip.dataId == Define.WATER_MAPCHIP_DATA_IDS[0] && Random.Hits(DecorationRate))
            CellSystem.AddChild(water,
                world.CreateMapChip(x, y, 0, AppData.RSRES_CHIP, ResChip.Ground, 0, 0, ResChip.Images.ShallowDecoration, map_.stepX, map_.stepZ,
                    animation: false, water.mapChip.dataId, extraDepth: 3));
    }

    /// <summary>A bit for each side that is land, and for each corner that is land while both sides beside it are water.</summary>
    public int GetWaterEdgeIndex(int xi, int yi)
    {
        int mask = 0;
        for (int i = 0; i < DIRECTIONS.Length; i++)
        {
            int x = xi + DIRECTIONS[i].X, y = yi + DIRECTIONS[i].Y;
            // Cells beyond the map set no bit, so its border gets no shore. The range check must
            // come before the array access.
            if (!CheckLocationInRange(map_, x, y, 1, 1) || IsWater(map_.mapChips[y][x])) continue;
            // Corner bit 4 lies between sides 0 and 1, and bit 7 between 3 and 0, hence the
            // modulo. With land above and to the right, the mask is 3 and bit 4 stays unset,
            // because the side sprite covers that corner.
            if (i >= Sides && (mask & (1 << i - Sides | 1 << (i - Sides + 1) % Sides)) != 0) continue;
            mask |= 1 << i;
        }
        return mask;
    }

    public void AddWaterEdge(Entity water)
    {
        int mask = GetWaterEdgeIndex(water.cell.xi, water.cell.yi);
        AddWaterEdgeSide(water, mask);
        AddWaterEdgeCorner(water, mask);
    }

    public void AddWaterEdgeSide(Entity water, int mask)
    {
        // Mask 3 picks layer 8, for example. Without land on a side nothing is added.
        if ((mask & 15) != 0) AddEdge(water, WATER_EDGE_SIDE_LAYERS[mask & 15]);
    }

    public void AddWaterEdgeCorner(Entity water, int mask)
    {
        for (int corner = 0; corner < Sides; corner++)
            if ((mask & 1 << corner + Sides) != 0) AddEdge(water, WATER_EDGE_CORNER_LAYERS[corner]);
    }

    private void AddEdge(Entity water, int layer) => CellSystem.AddChild(water,
        world_.CreateMapChip(water.cell.xi, water.cell.yi, 0, AppData.RSRES_CHIP, ResChip.WaterEdges, layer, 0, texId: -1, map_.stepX, map_.stepZ,
            animation: true, water.mapChip.dataId, extraDepth: 1));

    public static void RemoveWaterEdge(Entity water)
    {
        if (!water.cell.HasChildren()) return;
        // Runs backwards so that removing a child doesn't shift those still to be checked.
        for (int i = water.cell.children.Count - 1; i >= 0; i--)
            if (IsWater(water.cell.children[i])) CellSystem.DestroyChild(water, water.cell.children[i]);
    }

    /// <summary>The shores of a cell and of those around it.</summary>
    internal void UpdateShores(Entity ground)
    {
        if (IsWater(ground))
        {
            RemoveWaterEdge(ground);
            AddWaterEdge(ground);
        }
        // Neighbours are redone even if this cell isn't water, since their masks depend on it.
        UpdateAroundWaterEdge(ground);
    }

    public void UpdateAroundWaterEdge(Entity ground)
    {
        for (int dy = -1; dy <= 1; dy++)
            for (int dx = -1; dx <= 1; dx++)
            {
                if (dx == 0 && dy == 0 || GetMapChip(map_, ground.cell.xi + dx, ground.cell.yi + dy, building: false) is not { } water || !IsWater(water))
                    continue;
                RemoveWaterEdge(water);
                AddWaterEdge(water);
            }
    }

    /// <summary>Water near new land becomes shallow.</summary>
    public void UpdateAroundWaterDarkness(Entity ground)
    {
        for (int distance = 1; distance <= 3; distance++)
            for (int dy = -distance; dy <= distance; dy++)
            {
                // Each distance is a diamond: at distance 2, dy -1 gives dx 1 and two cells, while
                // dy -2 gives dx 0 and just one.
                int dx = distance - Math.Abs(dy);
                Lighten(ground.cell.xi - dx, ground.cell.yi + dy, distance);
                if (dx != 0) Lighten(ground.cell.xi + dx, ground.cell.yi + dy, distance);
            }
    }

    private void Lighten(int x, int y, int distance)
    {
        if (GetMapChipBuild(map_, x, y) is not { } water || !IsWater(water)) return;
        int oldId = water.mapChip.dataId, newId = Define.WATER_MAPCHIP_DATA_IDS[distance - 1];
        // Relies on ids that rise with the distance from land, so water only ever gets shallower.
        if (oldId < newId || oldId == newId) return;
        ChangeMapChip(map_, x, y, newId);
        AddWaterEdge(water);
        // OnChanged receives this too, but spreads only from ground, so water doesn't set off
        // another round.
        world_.Send<object[]>(EventType.ChangeMapChip, [water, oldId, newId]);
    }
}
