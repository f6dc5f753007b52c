namespace lumet.tarn.ai.behaviortree.node.decorator;

/// <summary>Runs its one child only while a test on the entity holds. Once started, the child runs to its end.</summary>
public class DecoratorNode : CompositeNode
{
    private readonly Predicate<Entity>? func;

    public DecoratorNode() : this(null) { }

    public DecoratorNode(Predicate<Entity>? func) : this(func, null) { }

    public DecoratorNode(Predicate<Entity>? func, BehaviorNode? child) : this("Decorator", func, child) { }

    public DecoratorNode(string name, Predicate<Entity>? func, BehaviorNode? child) : base(name, child == null ? null : [child]) =>
        this.func = func;

    public override int capacity => 1;

    protected BehaviorNode? child => children.Count > 0 ? children[0] : null;

    public override NodeTypes GetNodeType() => NodeTypes.Decorator;

    public override BehaviorNodeStatus Update(Entity entity)
    {
        BehaviorNodeStatus status = PreUpdate(entity);
        if (IsFinished(status)) return status;
        if (status != BehaviorNodeStatus.Running && func?.Invoke(entity) != true)
            return Store(entity, BehaviorNodeStatus.Failure);
        return child == null ? BehaviorNodeStatus.Success : Store(entity, child.Update(entity));
    }

    /// <summary>For decorators with a test of their own. Without a child they succeed, whatever the test says.</summary>
    protected BehaviorNodeStatus UpdateIf(Entity entity, Predicate<Entity> test)
    {
        if (child == null) return BehaviorNodeStatus.Success;
        BehaviorNodeStatus status = PreUpdate(entity);
        if (IsFinished(status)) return status;
        bool runs = status == BehaviorNodeStatus.Running || test(entity);
        return Store(entity, runs ? child.Update(entity) : BehaviorNodeStatus.Failure);
    }
}
