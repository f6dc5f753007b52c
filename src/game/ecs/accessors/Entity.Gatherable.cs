/*
 * Attaches gatherable state to an entity and takes it off again, using one static set of spares
 * for both.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<GatherableComponent> gatherableComponents_ = ComponentSpares.Of<GatherableComponent>();

    public GatherableComponent gatherable => Get<GatherableComponent>(ComponentType.Gatherable);

    public bool hasGatherable => Holds(ComponentType.Gatherable);

    public Entity AddGatherable(Entity? carrier, int lifeFrame, Entity? town)
    {
        GatherableComponent component = gatherableComponents_.Take();
        // The carrier and the town may both be null; they are references to other entities, not
        // copies.
        component.carrier = carrier;
        component.lifeFrame = lifeFrame;
        component.town = town;
        return Add(ComponentType.Gatherable, component);
    }

    public Entity RemoveGatherable() => Remove(ComponentType.Gatherable, gatherableComponents_);
}
