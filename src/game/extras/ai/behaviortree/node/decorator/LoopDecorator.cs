/*
 * Runs its child again and again, with the count of finished runs kept in each entity's blackboard
 * beside the node's status. With loopsNum 2 and a child that ends at once, tick 1 runs it, tick 2
 * counts 1 and resets it, tick 3 runs it again, and tick 4 counts 2 and reports the result.
 */
namespace lumet.tarn.ai.behaviortree.node.decorator;

/// <summary>
/// Repeats its child. It notices the child's end one tick later, and reports the child's last result at the end of all loops.
/// </summary>
public sealed class LoopDecorator(int loopsNum, BehaviorNode? child) : DecoratorNode("Loop", null, child)
{
    public LoopDecorator(BehaviorNode? child) : this(1, child) { }

    public int loopsNum { get; set; } = loopsNum;

    public bool infinite { get; set; }

    private string CounterKey => key + "_loopsCount";

    public override string GetPropertiesText() =>
        infinite ? "Loop: " + Language.LT("∞") : "Loop: " + loopsNum + " loops";

    public override BehaviorNodeStatus Update(Entity entity)
    {
        if (child == null) return BehaviorNodeStatus.Success;
        // Reset leaves the counter alone, so a Ready node has to set it to 0 here.
        if (PreUpdate(entity) == BehaviorNodeStatus.Ready) BlackboardOf(entity).SetValue(CounterKey, 0);
        else if (child.StatusOf(entity) is var result && IsFinished(result))
        {
            if (IsDone(entity)) return Store(entity, result);
            child.Reset(entity);
            return Store(entity, BehaviorNodeStatus.Running);
        }
        child.Update(entity);
        return Store(entity, BehaviorNodeStatus.Running);
    }

    private bool IsDone(Entity entity)
    {
        if (infinite || !BlackboardOf(entity).Contains(CounterKey)) return false;
        int count = BlackboardOf(entity).GetIntOrDefault(CounterKey, 0) + 1;
        BlackboardOf(entity).SetValue(CounterKey, count);
        // The child has already run when this is asked, so a loopsNum of 0 also gives one run.
        return count >= loopsNum;
    }
}
