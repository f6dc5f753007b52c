namespace ai.pathfinding;

/// <summary>The ways of raiding monsters, who go by what they would have to break.</summary>
public sealed class AttackMapChipNodeGraph : MapChipNodeGraph
{
    /// <inheritdoc/>
    public AttackMapChipNodeGraph(int width, int height, World world, MapChipNodeGraph? ways = null) : base(width, height, world, ways) { }

    protected override int GetMapChipCost(MapChipData data) => data.targetCost;
}
