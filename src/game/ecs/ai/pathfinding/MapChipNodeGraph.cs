using lumet.tarn.ai.pathfinding;

namespace ai.pathfinding;

/// <summary>The path graph of those who walk on the map: what stands on a cell decides whether and at what cost it's entered.</summary>
public class MapChipNodeGraph : NodeGraph
{
    private readonly World world_;

    /// <param name="ways">An up-to-date graph of the same map, whose connections are copied. The costs are worked out anew.</param>
    public MapChipNodeGraph(int width, int height, World world, MapChipNodeGraph? ways = null) : base(width, height)
    {
        world_ = world;
        if (ways == null) ConnectAllNodes();
        else ConnectLike(ways);
        UpdateAllNodesCost();
    }

    public override bool CanConnectNode(Node node, int dir)
    {
        Entity? chip = GetMapChipEntity(node.xi_, node.yi_, building: true);
        if (!chip.IsAlive() || !chip.hasMapChip || chip.mapChip.data.Check(MapChipData.FLAG_NO_TRAFFIC)) return false;
        if (dir == -1) return true;
        Vector2D<int> back = Direction.OFFSETS[Direction.Invert(dir)];
        Entity? from = GetMapChipEntity(node.xi_ + back.x, node.yi_ + back.y, building: false);
        Entity? here = GetMapChipEntity(node.xi_, node.yi_, building: false);
        if (!from.IsAlive() || !here.IsAlive() || !IsThreshold(from.mapChip.data.category, here.mapChip.data.category))
            return true;
        // People can step from a plot's edge onto the floor of its house only while the plot waits for its entrance. After that
        // they must go through the entrance.
        Entity? land = LandSystem.GetLandHits(world_, node.xi_, node.yi_);
        return land.IsAlive() && land.land.Check(Land.FLAG_PLACE_ENTRANCE);
    }

    public override void UpdateNodeCost(int xi, int yi, bool updateConnection)
    {
        Entity? chip = GetMapChipEntity(xi, yi, building: true);
        if (!chip.IsAlive() || !chip.hasMapChip) return;
        int cost = GetMapChipCost(IsHidden(chip) ? DataCache.hideData! : chip.mapChip.data);
        if (chip.mapChipRect is { } rect) Update(rect.xi, rect.yi, rect.width, rect.height);
        else Update(xi, yi, 1, 1);

        void Update(int left, int top, int width, int height)
        {
            for (int y = top; y < top + height; y++)
                for (int x = left; x < left + width; x++)
                {
                    Node node = GetNode(x, y);
                    node.cost_ = cost;
                    if (updateConnection) UpdateNeighborsConnection(node);
                }
        }
    }

    public Entity? GetMapChipEntity(int xi, int yi, bool building) =>
        Contains(xi, yi) ? MapSystem.GetMapChip(world_.map, xi, yi, building) : null;

    protected virtual int GetMapChipCost(MapChipData data) => data.movementCost;

    private static bool IsThreshold(int category1, int category2) =>
        (category1, category2) is (MapChipData.CATEGORY_LAND_BOUNDARY, MapChipData.CATEGORY_HOME_FLOOR)
            or (MapChipData.CATEGORY_HOME_FLOOR, MapChipData.CATEGORY_LAND_BOUNDARY);

    /// <summary>Whether unexplored ground covers the chip.</summary>
    private static bool IsHidden(Entity chip)
    {
        if (!chip.hasCell) return false;
        foreach (Entity child in chip.cell.children)
            if (child.IsAlive() && child.hasMapChip && child.mapChip.data.type == MapChipData.TYPE_HIDE) return true;
        return false;
    }
}
