/*
 * Base for leaves that do the work: Update calls OnStart while the entity's status is Ready, then
 * Execute, and stores the outcome for that entity.
 */
namespace lumet.tarn.ai.behaviortree.node;

public abstract class ActionNode : BehaviorNode
{
    protected ActionNode() : this("Action") { }

    protected ActionNode(string name) : base(name) { }

    /// <summary>Called before the first step. A failure skips the action.</summary>
    protected virtual BehaviorNodeStatus OnStart(Entity entity) => BehaviorNodeStatus.Ready;

    protected abstract BehaviorNodeStatus Execute(Entity entity);

    public override bool CanHaveChildren() => false;

    public override NodeTypes GetNodeType() => NodeTypes.Action;

    public override BehaviorNodeStatus PreUpdate(Entity entity) =>
        HasStatus(entity) ? StatusOf(entity) : Store(entity, BehaviorNodeStatus.Ready);

    public override BehaviorNodeStatus Update(Entity entity)
    {
        // The || skips OnStart once the status has left Ready, so a running action goes straight
        // on to Execute.
        bool started = StatusOf(entity) != BehaviorNodeStatus.Ready || OnStart(entity) != BehaviorNodeStatus.Failure;
        return Store(entity, started ? Execute(entity) : BehaviorNodeStatus.Failure);
    }
}
