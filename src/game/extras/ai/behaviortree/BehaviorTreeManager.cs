namespace lumet.tarn.ai.behaviortree;

public sealed class BehaviorTreeManager
{
    public static readonly BehaviorTreeManager instance = new();

    private readonly Dictionary<string, BehaviorTree> behaviorTrees_ = [];

    /// <summary>False when a tree of this name is there already.</summary>
    public bool Add(BehaviorTree tree) => behaviorTrees_.TryAdd(tree.name, tree);

    public BehaviorTree? Get(string name) => behaviorTrees_.GetValueOrDefault(name);
}
