namespace lumet.tarn.ai.behaviortree.node;

/// <summary>A node has no fields for its status: each entity's blackboard keeps that under the node's key.</summary>
public abstract class BehaviorNode
{
    private static int createdNodesNum_;

    protected BehaviorNode(string name)
    {
        this.name = name;
        key = createdNodesNum_++.ToString();
    }

    public string name { get; set; }

    public string comment { get; set; } = "";

    public string key { get; }

    public virtual void Reset(Entity entity) => Store(entity, BehaviorNodeStatus.Ready);

    /// <summary>Prepares the status of the node and of its children, and answers the node's own.</summary>
    public abstract BehaviorNodeStatus PreUpdate(Entity entity);

    public abstract BehaviorNodeStatus Update(Entity entity);

    public abstract NodeTypes GetNodeType();

    public abstract bool CanHaveChildren();

    public virtual string GetPropertiesText() => "";

    protected static Blackboard BlackboardOf(Entity entity) => entity.ai.blackboard!;

    protected static bool IsFinished(BehaviorNodeStatus status) =>
        status is BehaviorNodeStatus.Success or BehaviorNodeStatus.Failure;

    internal bool HasStatus(Entity entity) => BlackboardOf(entity).Contains(key);

    internal BehaviorNodeStatus StatusOf(Entity entity) =>
        BlackboardOf(entity).GetValue(key) is BehaviorNodeStatus status ? status : BehaviorNodeStatus.Ready;

    internal BehaviorNodeStatus Store(Entity entity, BehaviorNodeStatus status)
    {
        BlackboardOf(entity).SetValue(key, status);
        return status;
    }
}
