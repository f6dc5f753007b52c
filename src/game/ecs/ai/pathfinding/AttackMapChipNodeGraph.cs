namespace ai.pathfinding;

/// <summary>The ways of raiding monsters, who go by what they would have to break.</summary>
public sealed class AttackMapChipNodeGraph : MapChipNodeGraph
{
    public AttackMapChipNodeGraph(int width, int height, World world) : base(width, height, world) { }

    protected override int GetMapChipCost(MapChipData data) => data.targetCost;
}
