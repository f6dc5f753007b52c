/*
 * Attaches two mining times to an entity, the last update and the last collection, both in
 * milliseconds as longs; the clock is the caller's, as none is read here.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<MiningComponent> miningComponents_ = new();

    public MiningComponent mining => Get<MiningComponent>(ComponentType.Mining);

    public bool hasMining => Holds(ComponentType.Mining);

    public Entity AddMining(long lastUpdateTimeMillis, long lastCollectTimeMillis)
    {
        MiningComponent component = miningComponents_.Take();
        component.lastUpdateTimeMillis = lastUpdateTimeMillis;
        component.lastCollectTimeMillis = lastCollectTimeMillis;
        return Add(ComponentType.Mining, component);
    }
}
