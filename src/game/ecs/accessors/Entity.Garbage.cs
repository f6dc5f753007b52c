/*
 * Marks an entity with a garbage component; AddGarbage only stores frameToDestroy in its frame
 * field, and nothing here counts it down or destroys the entity.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<GarbageComponent> garbageComponents_ = ComponentSpares.Of<GarbageComponent>();

    public GarbageComponent garbage => Get<GarbageComponent>(ComponentType.Garbage);

    public bool hasGarbage => Holds(ComponentType.Garbage);

    public Entity AddGarbage(int frameToDestroy)
    {
        GarbageComponent component = garbageComponents_.Take();
        component.frame = frameToDestroy;
        return Add(ComponentType.Garbage, component);
    }
}
