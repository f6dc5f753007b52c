/*
 * Runs the battle by one update per frame and by events. Init must come first: it fills the subset
 * and the jobs, places the bosses and registers the handlers. Update charges the jobs, lets
 * fighters act, adds fighters and boss shots by chance, and then reports entities that are close
 * as Collide events. OnCollide turns a shot's touch into TakeDamage, and OnTakeDamage lowers HP
 * and marks the fallen with garbage. The player's own fighters enter through OnPushJobButton.
 */
using model.battle;

namespace ecs;

/// <summary>
/// A skirmish on a lane seen from the side: fighters march from both ends and shoot at whoever is nearest, and the player
/// sends more of them by their jobs.
/// </summary>
[NotSerialized]
public sealed partial class ExpeditionBattleSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    /// <summary>A kind of fighter that the player can send.</summary>
    public sealed class Job(JobData data)
    {
        public JobData Data { get; } = data;

        /// <summary>How many fighters of this kind the player can still send.</summary>
        public int Num { get; set; } = 100;

        /// <summary>How ready the next fighter of this kind is, in percent. At 100 the player can send that fighter.</summary>
        public int Gauge { get; set; }

        public bool IsReady => Num > 0 && Gauge >= Full;
    }

    private const int Full = 100;
    private const int Charge = 7;
    private const int Rows = 3;
    private const int RowWidth = 10;
    private const int EnemyEnd = 54;
    private const int AllyEnd = 438;
    private const int MinZ = 24;
    private const int MaxZ = 480;
    private const int Reach = 24;
    private const int MarchSpeed = 2;
    private const int EnemyBossId = 119;
    /// <summary>
    /// The three shot numbers are indices into Data.skillData, looked up in Shoot.
    /// </summary>
    private const int FighterShot = 1;
    private const int AllyBossShot = 15;
    private const int EnemyBossShot = 5;

    private int loopCounter;
    private Job[] jobs = [];
    /// <summary>The enemy's boss and the player's. They stand still and never fall.</summary>
    private readonly Entity[] bosses = new Entity[2];
    /// <summary>
    /// Holds fighters (AI) and shots (Attack) together, so code that wants only fighters must check
    /// hasAI.
    /// </summary>
    private Subset subset = null!;

    public Job[] Jobs => jobs;

    public void Init(World world)
    {
        subset = world.GetSubSet(Filter.Or(ComponentType.AI, ComponentType.Attack));
        jobs = Array.ConvertAll(Data.jobData, row => new Job(row));
        // Both bosses stand in the middle row (x 10 of 0, 10 and 20), 24 behind the point where
        // their side's fighters start, and within MinZ to MaxZ, so Act doesn't remove them.
        bosses[0] = world.CreateEnemyMonster(10, 0, 30, Direction.RIGHT, EnemyBossId, enemybase: null, 1, 1, maxLevel: Define.MAX_MONSTER_LEVEL);
        bosses[1] = world.CreateHuman(10, 0, 462, Direction.DOWN, 0, Random.Rand(2));
        bosses[1].seb.id = ResMonster.MonsterWaterXl + Direction.DOWN;
        world.AddEventHandler<CollideEventArgs>(EventType.Collide, OnCollide);
        world.AddEventHandler<TakeDamageEventArgs>(EventType.TakeDamage, OnTakeDamage);
        world.AddEventHandler<Entity>(EventType.ProjectileImpact, OnProjectileImpact);
    }

    public Entity CreateHuman(int row, int jobId, int gender, bool isAlly)
    {
        Entity human = world_.CreateHuman(
            row * RowWidth, 0, isAlly ? AllyEnd : EnemyEnd, isAlly ? Direction.DOWN : Direction.RIGHT, jobId, gender, isAlly: isAlly);
        human.direction.dir = isAlly ? Direction.DOWN : Direction.RIGHT;
        human.seb.id = ResChara.Run;
        human.speed.vz = isAlly ? -MarchSpeed : MarchSpeed;
        human.animation.rate = MarchSpeed;
        return human;
    }

    private void Join(int jobId, bool isAlly)
    {
        Entity human = CreateHuman(Random.Rand(Rows), jobId, Random.Rand(2), isAlly);
        world_.CreateEffect(human.position.x, human.position.y + 26, human.position.z, EffectIds.LEVEL_UP);
    }

    public void OnPushJobButton(int index)
    {
        // The cast turns a negative index into a huge one, so a single comparison rejects both
        // ends.
        if ((uint)index >= (uint)jobs.Length || !jobs[index].IsReady) return;
        jobs[index].Num--;
        Join(jobs[index].Data.id, isAlly: true);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Wraps to 0 before the sum could overflow, so the drawing code never sees a negative
        // frame.
        loopCounter = (loopCounter + 1) % int.MaxValue;
        // A higher rank charges more slowly: rank 2 gains 5 per update and is full after 20. Rank
        // 7 gains nothing.
        foreach (Job job in jobs) job.Gauge = Math.Clamp(job.Gauge + Charge - job.Data.rank, 0, Full);
        // Loops over a copy, because Act creates shots and marks fighters, which may change the
        // subset.
        foreach (Entity e in subset.entities.ToArray())
            if (e.IsAlive() && e.hasAI) Act(e);
        // These fighters come free for either side: neither Num nor Gauge is checked or spent.
        if (Random.Hits(20)) Join(Random.Pick(jobs).Data.id, Random.Hits(50));
        // Shoot measures from the starting point, so this picks the enemy nearest to (0, 300,
        // 300), not the one nearest to the boss.
        if (Random.Hits(50)) Shoot(bosses[1], new Vector3(0, 300, 300), AllyBossShot, 50);
        if (Random.Hits(50)) Shoot(bosses[0], GetPoint(bosses[0]), EnemyBossShot, 50);
        SendCollisions();
    }

    /// <summary>A fighter vanishes at the end of the lane, and shoots now and then.</summary>
    private void Act(Entity e)
    {
        // The pattern takes in both ends before the && applies. The garbage check keeps the
        // firework from going off again on later updates.
        if (e.position.z is < MinZ or > MaxZ && !e.hasGarbage)
        {
            e.AddGarbage(1);
            world_.CreateEffect(e.position.x, e.position.y + 10, e.position.z, EffectIds.FIREWORK_00);
        }
        if (Random.Hits(10)) Shoot(e, GetPoint(e), FighterShot, 5);
    }

    private static Vector3 GetPoint(Entity e) => new(e.position.x, e.position.y + 10, e.position.z);

    /// <summary>Shoots at the nearest fighter of the other side.</summary>
    private void Shoot(Entity shooter, Vector3 from, int skillId, float speed)
    {
        Entity? target = subset.entities.Where(e => e.hasAI && e.hasAlly != shooter.hasAlly)
            .MinBy(e => Vector3.Distance(from, new Vector3(e.position.x, e.position.y, e.position.z)));
        // MinBy gives null when the other side has nobody, and then no shot is created.
        if (target == null) return;
        Entity shot = world_.CreateProjectile(from.x, from.y, from.z, Data.skillData[skillId]);
        ProjectilePhysicsSystem.Fire(shot, new Vector3(target.position.x, target.position.y, target.position.z), speed, shooter);
    }

    private void SendCollisions()
    {
        Entity[] all = subset.entities.ToArray();
        // Goes through ordered pairs, so two close entities are reported twice, once each way
        // round. OnCollide relies on this, as it takes only the first entity for the shot.
        // Destruction is checked anew for each pair, since handlers may destroy entities in
        // between.
        foreach (Entity first in all)
            foreach (Entity second in all)
                if (first != second && !first.isDestroyed && !second.isDestroyed && AreClose(first.position, second.position))
                    world_.Send(EventType.Collide, new CollideEventArgs(first, second));
    }

    /// <summary>
    /// Compares squares and so needs no root; the limit is 24 * 24 = 576. Offsets of 10 in x and 20
    /// in z give 500, which is close, so a shot can touch a fighter in the next row.
    /// </summary>
    private static bool AreClose(PositionComponent a, PositionComponent b) =>
        (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y) + (a.z - b.z) * (a.z - b.z) <= Reach * Reach;

    /// <summary>Shots go off at whomever they touch, but hurt only the other side.</summary>
    public void OnCollide(CollideEventArgs args)
    {
        (Entity shot, Entity target) = (args.Entity1, args.Entity2);
        if (!shot.hasProjectile) return;
        if (shot.hasAttack && target.hasAI && shot.projectile.parent is { isDestroyed: false } shooter && shooter.hasAlly != target.hasAlly)
        {
            // Passing null makes this a plain physical blow, whatever skill the shot carries. A
            // miss still sends the event, with damage 0.
            world_.Send(EventType.TakeDamage, new TakeDamageEventArgs(shot, target, BattleHelper.Attack(shooter, target, null).Damage));
            if (target.IsAlive()) AnimationSet.ChangeAnimation(target, AnimationSet.BEHAVIOR_DAMAGE, playsOnce: false);
        }
        OnProjectileImpact(shot);
    }

    public void OnProjectileImpact(Entity entity) => BattleHelper.ProcessProjectileImpact(entity, enabledAttackToHuman: false);

    public void OnTakeDamage(TakeDamageEventArgs args)
    {
        (Entity receiver, int damage) = (args.Receiver, args.Damage);
        if (receiver.IsNullOrDestroyed()) return;
        PositionComponent position = receiver.position;
        world_.CreateEffect(position.x, position.y + 10, position.z, EffectIds.ATTACK_HIT_02);
        // Shown before the boss check, so bosses display hits that cost them no HP. The scale
        // stays 100 up to 201 damage; 300 gives 150.
        world_.CreateEffect(
            position.x, position.y + 40, position.z, EffectComponent.TYPE_DAMAGE_NUM, damage, AppData.RSRES_COM, ResCom.DigitsMediumRed, maxFrame: 30,
            scale: Math.Max(damage / 2, 100));
        // Someone already at 0 HP stops here, so a further hit brings no second explosion.
        if (bosses.Contains(receiver) || Param.GetValue(receiver, Param.HP) < 1) return;
        Param.SubValue(receiver, Param.HP, damage);
        if (Param.GetValue(receiver, Param.HP) > 0) return;
        if (!receiver.hasGarbage) receiver.AddGarbage(1);
        world_.CreateEffect(position.x, position.y + 10, position.z, EffectIds.EXPLOSION).depth.extra = 100;
    }
}
