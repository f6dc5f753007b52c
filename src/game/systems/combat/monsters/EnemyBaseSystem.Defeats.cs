/*
 * Turns the defeat of a wild monster into what it leaves. OnMonsterDown handles the MonsterDown
 * event and first has DropItem roll for a chest. After that an aura monster may drop an egg, while
 * an ordinary one may bring a stronger aura monster elsewhere in the realm. DropTreasure is public
 * and makes the chest without a roll.
 */
namespace ecs;

// What fallen monsters leave behind.
public sealed partial class EnemyBaseSystem
{
    private const int AuraLevels = 10;

    public void OnMonsterDown(Entity monster, Entity attacker)
    {
        // Allies and monsters already destroyed leave nothing and call no aura monster.
        if (monster.IsNullOrDestroyed() || monster.hasAlly) return;
        DropItem(monster);
        MonsterData data = monster.monster.data;
        // The count is kept in the data of the kind, not in the single monster. With an interval
        // of 50, say, counts 50 and 100 call an aura monster, while 0 is ruled out by the check
        // for more than 0.
        if (monster.monster.isAura)
        {
            if (data.eggId != -1) DropEgg(monster, data);
            CellSystem.DestroyChildren(monster);
        }
        else if (data.type == MonsterData.TYPE_MONSTER && data.defeatCount > 0 && data.defeatCount % Define.AURA_ENEMY_APPEAR_DEFEAT_COUNT_INTERVAL == 0)
            EnqueueAura(monster);
    }

    private static void DropItem(Entity monster)
    {
        MonsterData data = monster.monster.data;
        if (data.type == MonsterData.TYPE_MONSTER && data.dropDataType != MonsterData.DROP_DATA_TYPE_NONE && Random.Hits(data.dropRate))
            DropTreasure(monster);
    }

    private void DropEgg(Entity monster, MonsterData data)
    {
        PositionComponent position = monster.position;
        Entity egg = world_.CreateEgg(position.x, position.y, position.z, data.eggId, data.id, monster.monster.level);
        ModifyAnimatinSystem.PopIn(egg);
        world_.CreateEffect(position.x, position.y, position.z, EffectIds.SMOKE);
        world_.Send(EventType.DropEgg, egg);
    }

    private void EnqueueAura(Entity monster)
    {
        // Without a dry cell outside the towns, no aura monster is queued for this defeat.
        if (ChooseWildCell() is not { } cell) return;
        MonsterComponent fallen = monster.monster;
        // The cell is random, but the area index is still that of the fallen monster.
        world_.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(
            cell.x * world_.map.stepX, 0, cell.y * world_.map.stepZ, monster.direction.dir, fallen.dataId, 1, fallen.level + AuraLevels,
            Define.MAX_MONSTER_LEVEL,
            MonsterComponent.FLAG_AURA, areaIndexX: monster.enemy.areaIndex.x, areaIndexY: monster.enemy.areaIndex.y);
    }

    /// <summary>Lets a fallen monster's chest hop up from the ground. Null when the monster has no chest.</summary>
    public static Entity? DropTreasure(Entity monster)
    {
        MonsterData data = monster.monster.data;
        if (data.dropDataType != MonsterData.DROP_DATA_TYPE_TREASURE) return null;
        World world = monster.world;
        MapComponent map = world.map;
        float x = KeepOnMap(monster.position.x, monster.cell.xi, map.width, map.stepX);
        float z = KeepOnMap(monster.position.z, monster.cell.yi, map.height, map.stepZ);
        float y = monster.position.y;
        world.CreateEffect(x, y + 10, z, EffectIds.SMOKE);
        Entity treasure = world.CreateTreasure(x, y, z, data.dropDataId);
        int frames = Random.Rand(20, 40);
        // Both points are the same, so the chest comes down where it rose.
        treasure.AddProjectile(new Vector3(x, y, z), new Vector3(x, y, z), 1, 2 * frames, frames);
        return treasure;
    }

    /// <summary>
    /// Goes by the cell, not the position. With 50 cells of step 20, cell 50 gives 20 * 49 = 980
    /// and cell -1 gives 0; for cells 0 to 49 the exact position stays.
    /// </summary>
    private static float KeepOnMap(float position, int cell, int cells, int step) =>
        cell >= cells ? step * (cells - 1) : cell < 0 ? 0 : position;
}
