using lumet.tarn.ai.behaviortree.node;

namespace lumet.tarn.ai.behaviortree;

/// <summary>
/// A tree of decisions, run once per tick for one entity at a time. Any number of entities share it: all that changes
/// is kept in each entity's blackboard (of its AI component). No creature of the game has one: what they do stands in AISystem.
/// </summary>
public sealed class BehaviorTree(string name, BehaviorNode? rootNode)
{
    public string name { get; } = name;

    public BehaviorNode? rootNode { get; } = rootNode;

    /// <summary>A finished tree starts afresh at the next tick.</summary>
    public BehaviorNodeStatus Update(Entity entity)
    {
        if (rootNode == null) return BehaviorNodeStatus.Success;
        BehaviorNodeStatus status = rootNode.Update(entity);
        if (status is BehaviorNodeStatus.Success or BehaviorNodeStatus.Failure) rootNode.Reset(entity);
        return status;
    }
}
