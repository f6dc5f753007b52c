namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    /// <summary>The tag has no data, so all entities share it.</summary>
    private static readonly VisibleComponent visibleComponent_ = new();

    public VisibleComponent visible => Get<VisibleComponent>(ComponentType.Visible);

    public bool hasVisible => Holds(ComponentType.Visible);

    public Entity AddVisible() => Add(ComponentType.Visible, visibleComponent_);

    public Entity RemoveVisible() => Remove(ComponentType.Visible);
}
