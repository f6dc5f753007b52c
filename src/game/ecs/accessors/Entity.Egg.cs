/*
 * Attaches egg state to an entity: seven values go as given into a component from the static
 * spares, which is then stored under ComponentType.Egg.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<EggComponent> eggComponents_ = new();

    public EggComponent egg => Get<EggComponent>(ComponentType.Egg);

    public bool hasEgg => Holds(ComponentType.Egg);

    public Entity AddEgg(int dataId, int rank, int level, int monsterDataId, int exp, int itemChargeNum, long hatchTimeMillis)
    {
        EggComponent component = eggComponents_.Take();
        component.dataId = dataId;
        component.rank = rank;
        component.level = level;
        component.monsterDataId = monsterDataId;
        component.exp = exp;
        component.itemChargeNum = itemChargeNum;
        // Needs the long: an int counting milliseconds would overflow after about 24.8 days.
        component.hatchTimeMillis = hatchTimeMillis;
        return Add(ComponentType.Egg, component);
    }
}
