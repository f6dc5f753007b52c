/*
 * Attaches a direction to an entity; AddDirection sets dir first, and Add then files the component
 * under ComponentType.Direction, the key that the getter and hasDirection use.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<DirectionComponent> directionComponents_ = ComponentSpares.Of<DirectionComponent>();

    public DirectionComponent direction => Get<DirectionComponent>(ComponentType.Direction);

    public bool hasDirection => Holds(ComponentType.Direction);

    public Entity AddDirection(int dir)
    {
        DirectionComponent component = directionComponents_.Take();
        component.dir = dir;
        return Add(ComponentType.Direction, component);
    }
}
