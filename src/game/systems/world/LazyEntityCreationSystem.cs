/*
 * Holds requests for people and monsters in a queue and carries them out later, in the order they
 * came. The Enqueue methods flatten their arguments into an int array beside a kind; CreateAll
 * empties the queue, sorts requests by kind and hands each array to the matching Create method.
 * That happens in Update and once more before the world is serialized. The array carries no names,
 * so the order of values in an Enqueue method and in the pattern of its Create method must change
 * together.
 */
namespace ecs;

/// <summary>Creates people and monsters that other systems ask for: not at once, but in this system's next update.</summary>
[NotSerialized]
public sealed class LazyEntityCreationSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public enum CreationType
    {
        Human,
        EnemyMonster,
        AllyMonster,
    }

    /// <summary>
    /// The array is kept by reference, so whoever builds a request directly must not change the
    /// array before CreateAll has used it.
    /// </summary>
    public readonly record struct LazyEntityCreation(int CreationType, int[] Parameters);

    private readonly Queue<LazyEntityCreation> queue_ = new();

    /// <summary>
    /// The casts cut coordinates to whole numbers toward zero: 12.9 becomes 12 and -0.5 becomes 0.
    /// </summary>
    public void EnqueueHumanCreation(float x, float y, float z, int dir, int jobId, int gender, int animSet, int flag) =>
        Enqueue(CreationType.Human, (int)x, (int)y, (int)z, dir, jobId, gender, animSet, flag);

    public void EnqueueEnemyMonsterCreation(
        float x, float y, float z, int dir, int dataId, int rank, int level, int maxLevel, int flag, int areaIndexX, int areaIndexY) =>
        Enqueue(CreationType.EnemyMonster, (int)x, (int)y, (int)z, dir, dataId, rank, level, maxLevel, flag, areaIndexX, areaIndexY);

    private void Enqueue(CreationType type, params int[] parameters) => Enqueue(new LazyEntityCreation((int)type, parameters));

    internal void Enqueue(LazyEntityCreation request) => queue_.Enqueue(request);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount) => CreateAll();

    /// <summary>Requests aren't saved, so all people and monsters that were asked for are created before the world is saved.</summary>
    public override void OnBeforeWorldSerialize() => CreateAll();

    private void CreateAll()
    {
        // Dequeues until nothing is left, so a request that is added while another is being
        // carried out is still handled in the same pass.
        while (queue_.TryDequeue(out LazyEntityCreation request))
            switch ((CreationType)request.CreationType)
            {
                case CreationType.Human: CreateHuman(request.Parameters); break;
                case CreationType.EnemyMonster: CreateEnemyMonster(request.Parameters); break;
                case CreationType.AllyMonster: CreateAllyMonster(request.Parameters); break;
                default: Log.Info("[LazyEntityCreationSystem] 未対応のエンティティです。"); break;
            }
    }

    private void CreateHuman(int[] p)
    {
        // The pattern fits only an array of exactly eight values; null or any other length ends
        // the request without creating anything.
        if (p is not [var x, var y, var z, var dir, var jobId, var gender, var animation, var flag]) return;
        Entity human = world_.CreateHuman(x, y, z, dir, jobId, gender, flag);
        ModifyAnimatinSystem.PopIn(human);
        human.human.FlagOn(flag);
        AnimationSet.ChangeAnimation(human, animation, playsOnce: false);
        world_.CreateEffect(x, y + 20, z, EffectIds.SMOKE);
    }

    private void CreateEnemyMonster(int[] p)
    {
        if (p is not [var x, var y, var z, var dir, var dataId, var rank, var level, var maxLevel, var flag, var areaX, var areaY]) return;
        Entity monster = world_.CreateEnemyMonster(x, y, z, dir, dataId, enemybase: null, rank, level, maxLevel, flag, areaIndexX: areaX, areaIndexY: areaY);
        ModifyAnimatinSystem.PopIn(monster);
        world_.CreateEffect(x, y + 20, z, ResEffect.Images.Puff);
        // A boss is also registered with BossConquestSystem. This comes before the aura check,
        // because that check returns early and a boss need not have an aura.
        if (monster.monster.isBoss)
        {
            monster.AddColor(0, 0, 0, 128);
            world_.GetSystem<BossConquestSystem>().AddConquest(monster);
        }
        // Everything below is for monsters with an aura only, including the switch to the patrol
        // state; steps meant for all enemy monsters belong above.
        if (!monster.monster.isAura) return;
        Entity aura = world_.CreateEffect(x, y, z, EffectIds.MONSTER_AURA, loop: true);
        aura.position.parent = monster;
        aura.position.offsetY = 30;
        monster.cell.children.Add(aura);
        AISystem.ChangeState(monster, MonsterComponent.STATE_PATROL, 0);
    }

    private void CreateAllyMonster(int[] p)
    {
        if (p is not [var x, var y, var z, var dir, var dataId, var rank, var level, var maxLevel, var flag]) return;
        ModifyAnimatinSystem.PopIn(world_.CreateAllyMonster(x, y, z, dir, dataId, rank, level, maxLevel, flag));
        world_.CreateEffect(x, y + 20, z, ResEffect.Images.Puff);
    }

    // Offered, but not used by this game.

    public void EnqueueAllyMonsterCreation(float x, float y, float z, int dir, int dataId, int rank, int level, int maxLevel, int flag) =>
        Enqueue(CreationType.AllyMonster, (int)x, (int)y, (int)z, dir, dataId, rank, level, maxLevel, flag);
}
