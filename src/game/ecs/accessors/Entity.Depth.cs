using ecs;

namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    public DepthComponent depth => Get<DepthComponent>(ComponentType.Depth);

    public bool hasDepth => Holds(ComponentType.Depth);

    public Entity AddDepth(int depth, int extra)
    {
        DepthComponent component = new();
        component.depth = depth;
        component.extra = extra;
        return Add(ComponentType.Depth, component);
    }
}
