namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly Stack<EggComponent> eggComponents_ = new();

    public EggComponent egg => Get<EggComponent>(ComponentType.Egg);

    public bool hasEgg => Holds(ComponentType.Egg);

    public Entity AddEgg(int dataId, int rank, int level, int monsterDataId, int exp, int itemChargeNum, long hatchTimeMillis)
    {
        EggComponent component = Take(eggComponents_);
        component.dataId = dataId;
        component.rank = rank;
        component.level = level;
        component.monsterDataId = monsterDataId;
        component.exp = exp;
        component.itemChargeNum = itemChargeNum;
        component.hatchTimeMillis = hatchTimeMillis;
        return Add(ComponentType.Egg, component);
    }
}
