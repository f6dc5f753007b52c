/*
 * Treats Success as the passing result of the shared child loop, so the first child that fails or
 * is Running decides the node's status.
 */
namespace lumet.tarn.ai.behaviortree.node;

/// <summary>Runs its children until one doesn't succeed.</summary>
public sealed class SequenceNode(string name, BehaviorNode[]? children) : CompositeNode(name, children)
{
    public SequenceNode(params BehaviorNode[] children) : this("Sequence", children) { }

    public override int capacity => int.MaxValue;

    public override NodeTypes GetNodeType() => NodeTypes.Sequence;

    public override string GetPropertiesText() => "Sequence";

    /// <summary>
    /// Children whose stored status is Success are skipped on later ticks; with no children at all,
    /// the node succeeds.
    /// </summary>
    public override BehaviorNodeStatus Update(Entity entity) => UpdateWhile(entity, BehaviorNodeStatus.Success);
}
