namespace lumet.tarn.ecs;

/// <summary>Base of entities that can have only a few kinds of component.</summary>
public abstract class EntityLite : Entity
{
    protected EntityLite(long id, World world) : base(id, world) { }

    protected EntityLite(World world) : base(0, world) { }

    // Offered, but not used by this game.

    /// <summary>Stores a component without raising an event. False when entities of this class can't have a component of that type.</summary>
    public bool SetComponent(int componentType, IComponent? component)
    {
        if (!CanHold(componentType)) return false;
        Set(componentType, component);
        return true;
    }
}
