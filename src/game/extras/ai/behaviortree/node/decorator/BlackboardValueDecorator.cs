namespace lumet.tarn.ai.behaviortree.node.decorator;

/// <summary>Compares a value of the blackboard. If the blackboard lacks the value, both IsEqual and IsNotEqual are false.</summary>
public sealed class BlackboardValueDecorator(
    string blackboardKey, BlackboardValueDecorator.Query query, object? value, BehaviorNode? child)
    : DecoratorNode("Blackboard Value", null, child)
{
    public enum Query
    {
        IsEqual,
        IsNotEqual,
    }

    public string BlackboardKey { get; set; } = blackboardKey;

    public object? value { get; set; } = value;

    public Query KeyQuery { get; set; } = query;

    public override BehaviorNodeStatus Update(Entity entity) => UpdateIf(entity, Compare);

    private bool Compare(Entity entity) =>
        BlackboardOf(entity).Contains(BlackboardKey)
        && Equals(BlackboardOf(entity).GetValue(BlackboardKey), value) == (KeyQuery == Query.IsEqual);
}
