namespace lumet.tarn.ai.behaviortree.node;

public abstract class CompositeNode : BehaviorNode
{
    private readonly List<BehaviorNode> children_;

    protected CompositeNode(string name, BehaviorNode[]? children) : base(name) => children_ = [.. children ?? []];

    public abstract int capacity { get; }

    public IReadOnlyList<BehaviorNode> children => children_;

    /// <summary>False when the node is full or has this child already.</summary>
    public bool AddChild(BehaviorNode node)
    {
        if (children_.Count >= capacity || children_.Contains(node)) return false;
        children_.Add(node);
        return true;
    }

    public override bool CanHaveChildren() => true;

    public override void Reset(Entity entity)
    {
        base.Reset(entity);
        foreach (BehaviorNode child in children_) child.Reset(entity);
    }

    public override BehaviorNodeStatus PreUpdate(Entity entity)
    {
        if (!HasStatus(entity)) Store(entity, BehaviorNodeStatus.Ready);
        foreach (BehaviorNode child in children_) child.PreUpdate(entity);
        return StatusOf(entity);
    }

    /// <summary>
    /// Runs the children in order past those that ended as <paramref name="passing"/>. The first other result is the
    /// node's own; when there is none, all have passed.
    /// </summary>
    protected BehaviorNodeStatus UpdateWhile(Entity entity, BehaviorNodeStatus passing)
    {
        BehaviorNodeStatus status = PreUpdate(entity);
        if (IsFinished(status)) return status;
        foreach (BehaviorNode child in children_)
        {
            if (child.StatusOf(entity) == passing) continue;
            status = child.Update(entity);
            if (status != passing) return Store(entity, status);
        }
        return Store(entity, passing);
    }

    public bool RemoveChild(BehaviorNode node) => children_.Remove(node);

    public void RemoveAllChildren() => children_.Clear();
}
