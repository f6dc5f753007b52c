namespace ai.pathfinding;

/// <summary>The path graph of raiding monsters: what it costs to enter a cell depends on what they would have to break there.</summary>
public sealed class AttackMapChipNodeGraph : MapChipNodeGraph
{
    /// <inheritdoc/>
    public AttackMapChipNodeGraph(int width, int height, World world, MapChipNodeGraph? ways = null) : base(width, height, world, ways) { }

    protected override int GetMapChipCost(MapChipData data) => data.targetCost;
}
