/*
 * Attaches monster state to an entity: seven numbers stored as given under ComponentType.Monster,
 * without comparing level with maxLevel.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<MonsterComponent> monsterComponents_ = new();

    public MonsterComponent monster => Get<MonsterComponent>(ComponentType.Monster);

    public bool hasMonster => Holds(ComponentType.Monster);

    public Entity AddMonster(int dataId, int rank, int level, int maxLevel, int elapsedFrames, int exp, int flag)
    {
        MonsterComponent component = monsterComponents_.Take();
        component.dataId = dataId;
        component.rank = rank;
        component.level = level;
        component.maxLevel = maxLevel;
        // The field's name is spelled differently from the parameter's, so a search for one misses
        // the other.
        component.elpasedFrames = elapsedFrames;
        component.exp = exp;
        component.flag = flag;
        return Add(ComponentType.Monster, component);
    }
}
