/*
 * Gives an entity a depth component: AddDepth fills one taken from the static spares, then stores
 * it under ComponentType.Depth, the key that depth and hasDepth look up.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<DepthComponent> depthComponents_ = ComponentSpares.Of<DepthComponent>();

    public DepthComponent depth => Get<DepthComponent>(ComponentType.Depth);

    public bool hasDepth => Holds(ComponentType.Depth);

    public Entity AddDepth(int depth, int extra)
    {
        DepthComponent component = depthComponents_.Take();
        component.depth = depth;
        component.extra = extra;
        return Add(ComponentType.Depth, component);
    }
}
