namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly Stack<DirectionComponent> directionComponents_ = ComponentSpares.Of<DirectionComponent>();

    public DirectionComponent direction => Get<DirectionComponent>(ComponentType.Direction);

    public bool hasDirection => Holds(ComponentType.Direction);

    public Entity AddDirection(int dir)
    {
        DirectionComponent component = Take(directionComponents_);
        component.dir = dir;
        return Add(ComponentType.Direction, component);
    }
}
