namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    /// <summary>The tag has no data, so all entities share it.</summary>
    private static readonly InvisibleComponent invisibleComponent_ = new();

    public InvisibleComponent invisible => Get<InvisibleComponent>(ComponentType.Invisible);

    public bool hasInvisible => Holds(ComponentType.Invisible);

    public Entity AddInvisible() => Add(ComponentType.Invisible, invisibleComponent_);

    public Entity RemoveInvisible() => Remove(ComponentType.Invisible);
}
