/*
 * Attaches enemy state to an entity: a link to a base entity, which may be null, and an area
 * index, stored under ComponentType.Enemy.
 */
using Index = lumet.tarn.math.Index;

namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<EnemyComponent> enemyComponents_ = new();

    public EnemyComponent enemy => Get<EnemyComponent>(ComponentType.Enemy);

    public bool hasEnemy => Holds(ComponentType.Enemy);

    public Entity AddEnemy(Entity? enemyBase, int areaIndexX, int areaIndexY)
    {
        EnemyComponent component = enemyComponents_.Take();
        component.enemyBase = enemyBase;
        // Index is the alias declared above, not System.Index.
        component.areaIndex = new Index(areaIndexX, areaIndexY);
        return Add(ComponentType.Enemy, component);
    }
}
