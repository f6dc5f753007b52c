namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly Stack<GarbageComponent> garbageComponents_ = ComponentSpares.Of<GarbageComponent>();

    public GarbageComponent garbage => Get<GarbageComponent>(ComponentType.Garbage);

    public bool hasGarbage => Holds(ComponentType.Garbage);

    public Entity AddGarbage(int frameToDestroy)
    {
        GarbageComponent component = Take(garbageComponents_);
        component.frame = frameToDestroy;
        return Add(ComponentType.Garbage, component);
    }
}
