/*
 * Treats Failure as the passing result of the shared child loop, so the first child that succeeds
 * or is Running decides the node's status.
 */
namespace lumet.tarn.ai.behaviortree.node;

/// <summary>Tries its children until one doesn't fail.</summary>
public sealed class SelectorNode(string name, BehaviorNode[]? children) : CompositeNode(name, children)
{
    public SelectorNode(params BehaviorNode[] children) : this("Selector", children) { }

    public override int capacity => int.MaxValue;

    public override NodeTypes GetNodeType() => NodeTypes.Selector;

    public override string GetPropertiesText() => "Selector";

    /// <summary>
    /// Children whose stored status is Failure are skipped on later ticks; with no children at all,
    /// the node fails.
    /// </summary>
    public override BehaviorNodeStatus Update(Entity entity) => UpdateWhile(entity, BehaviorNodeStatus.Failure);
}
