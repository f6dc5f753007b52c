/*
 * Runs its child without a test and passes Running on unchanged.
 */
namespace lumet.tarn.ai.behaviortree.node.decorator;

/// <summary>Takes a failure of its child for a success.</summary>
public sealed class ForceSuccessDecorator(BehaviorNode? child) : DecoratorNode("Force Success", null, child)
{
    public override BehaviorNodeStatus Update(Entity entity)
    {
        if (child == null || IsFinished(PreUpdate(entity))) return BehaviorNodeStatus.Success;
        BehaviorNodeStatus status = child.Update(entity);
        // The child's stored status is changed too, so that the blackboard shows the same end for
        // child and node.
        if (status == BehaviorNodeStatus.Failure) status = child.Store(entity, BehaviorNodeStatus.Success);
        return Store(entity, status);
    }
}
