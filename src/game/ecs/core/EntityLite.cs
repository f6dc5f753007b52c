namespace lumet.tarn.ecs;

/// <summary>Base of entities that keep their few components in named fields instead of a full row of slots.</summary>
public abstract class EntityLite : Entity
{
    protected EntityLite(long id, World world) : base(id, world) { }

    protected EntityLite(World world) : base(0, world) { }

    /// <summary>Stores a component without raising an event. False when the class has no field for the kind.</summary>
    public abstract bool SetComponent(int componentType, IComponent? component);
}
