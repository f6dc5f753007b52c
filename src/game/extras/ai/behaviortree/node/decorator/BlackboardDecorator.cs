/*
 * Lets its child start only if a blackboard key is set, or isn't, as KeyQuery demands. UpdateIf
 * doesn't ask Check again while the node is Running, so a later change of the value doesn't stop
 * the child.
 */
namespace lumet.tarn.ai.behaviortree.node.decorator;

/// <summary>Asks whether a value of the blackboard is set. Null and false count as not set.</summary>
public sealed class BlackboardDecorator(string? subjectKey, BlackboardDecorator.Query query, BehaviorNode? child)
    : DecoratorNode("Blackboard Based Condition", null, child)
{
    public enum Query
    {
        IsSet,
        IsNotSet,
    }

    public string? subjectKey { get; set; } = subjectKey;

    public Query KeyQuery { get; set; } = query;

    public override string GetPropertiesText() =>
        "Blackboard: " + (subjectKey ?? "---") + " is " + (KeyQuery == Query.IsSet ? "Set" : "NotSet");

    public override BehaviorNodeStatus Update(Entity entity) => UpdateIf(entity, Check);

    private bool Check(Entity entity)
    {
        // A null key counts as not set. Values such as 0 or an empty string count as set.
        bool isSet = subjectKey != null && BlackboardOf(entity).GetValue(subjectKey) is not (null or false);
        return isSet == (KeyQuery == Query.IsSet);
    }
}
