/*
 * Writes one fixed value into the entity's blackboard and succeeds at once.
 */
namespace lumet.tarn.ai.behaviortree.node.actions;

public sealed class SetBlackboardValue(string subjectKey, object? value) : ActionNode("Set Blackboard Value")
{
    public string subjectKey { get; } = subjectKey;

    public object? value { get; } = value;

    protected override BehaviorNodeStatus Execute(Entity entity)
    {
        // Storing null or false makes BlackboardDecorator count the key as not set.
        BlackboardOf(entity).SetValue(subjectKey, value);
        return BehaviorNodeStatus.Success;
    }
}
