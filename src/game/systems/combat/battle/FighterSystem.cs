/*
 * Drives a fight through state tables: on each update a living fighter's frame count, the handler
 * of its state and its AI script run in that order. Hits, cures and projectile impacts come in as
 * events registered in Init, and change HP, state or position. OnStart must hand over the teams
 * before anything asks for them, OnEnd takes those still standing out of their states, and OnRetry
 * restores only the own team.
 */
using model.battle;

namespace ecs;

/// <summary>Lets two teams fight on the grid of a battlefield. What a fighter is doing stands on the blackboard of its AI.</summary>
[NotSerialized]
public sealed partial class FighterSystem : BaseSystem, IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    public const int SE_PLAYING_RATE = 100;

    private const string Battlefield = Systems.Battle;

    /// <summary>
    /// Empty until a fight is set up; OwnTeam and RivalTeam throw before that, as they index it
    /// directly.
    /// </summary>
    private Team[] teams_ = [];
    private int loopCounter_;

    public FighterSystem(World world) : base(world)
    {
        (enterStateTable_, updateStateTable_, exitStateTable_) = (MakeEnterTable(), MakeUpdateTable(), MakeExitTable());
    }

    public Team OwnTeam => teams_[0];

    public Team RivalTeam => teams_[1];

    private BattleSystem Battle => world_.GetSystem<BattleSystem>();

    public static bool IsBattlefieldOf(World world) => world.Name == Battlefield;

    public void Init(World world)
    {
        world.AddEventHandler<Entity>(EventType.ProjectileImpact, OnProjectileImpact);
        world.AddEventHandler<AttackResult<Entity>[]>(EventType.Attack, OnAttack);
        world.AddEventHandler<CureResult<Entity>[]>(EventType.Cure, OnCure);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Frame counts, states and scripts all stand still in these two phases, since nothing
        // below runs.
        if (Battle.state is BattleSystem.STATE_STARTING or BattleSystem.STATE_BONUS_CHANCE) return;
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        foreach (Team team in teams_)
            foreach (Entity e in team.Member.Entities)
                if (e.IsAlive()) Update(e);
    }

    private void Update(Entity e)
    {
        // Counted before the state's handler runs, so the handler sees a number that includes this
        // update.
        e.ai.bi[BKI.BATTLE_FRAME]++;
        updateStateTable_[GetState(e)](e);
        AISystem.Script(e);
        if (IsStanding(e) && BattleHelper.IsGoodMatchAttribute(e)) DrawAura(e);
    }

    public void OnStart(Team[] teams)
    {
        InitFighters(teams);
        world_.GetSystem<RenderSystem>().stage = ToStage;
    }

    public void OnEnd()
    {
        // Fighters who no longer stand keep their state.
        foreach (Team team in teams_)
            foreach (Entity e in team.Member.Entities)
                if (IsStanding(e)) ChangeState(State.None, e);
    }

    /// <summary>The own team begins anew; the opponents stay as they are.</summary>
    public void OnRetry()
    {
        // The team is set up first; HP, MP and animation speed are then restored on top of that.
        InitFighters(OwnTeam);
        foreach (Entity e in OwnTeam.Member.Entities)
        {
            Param.Full(e, Param.HP);
            Param.Full(e, Param.MP);
            e.animation.rate = 1;
            StopFlight(e);
        }
    }

    private static void StopFlight(Entity e)
    {
        if (e.hasProjectile) e.RemoveProjectile();
        if (e.hasModifyAnimation) e.RemoveModifyAnimation();
    }

    public void OnProjectileImpact(Entity projectile) => BattleHelper.ProcessProjectileImpact(projectile, enabledAttackToHuman: true);

    public void OnAttack(AttackResult<Entity>[] results)
    {
        foreach (AttackResult<Entity> result in results)
        {
            Entity receiver = result.Receiver;
            // Who has fallen can't fall again.
            if (result.Miss || receiver.IsNullOrDestroyed() || !IsStanding(receiver)) continue;
            // HP falls before the state changes, so what runs on entering Damaging already sees
            // the reduced value. If one array hits the same receiver twice, the second hit counts
            // only while the receiver still stands.
            Param.SubValue(receiver, Param.HP, result.Damage);
            ChangeState(State.Damaging, receiver);
        }
    }

    public void OnCure(CureResult<Entity>[] results)
    {
        foreach (CureResult<Entity> result in results)
        {
            Entity receiver = result.Receiver;
            // Unlike in OnAttack, the receiver needn't be standing, so that a resurrection can
            // reach the fallen.
            if (receiver.IsNullOrDestroyed()) continue;
            Param.AddValue(receiver, Param.HP, result.Value);
            // Only a resurrection moves the receiver, back to its queueing position; other cures
            // leave it where it is.
            if (result.Skill.type == SkillData.TYPE_RESURRECTION) MoveTo(receiver, GetQueueingPosition(receiver));
        }
    }

    private static void PlaySe(int se, Entity e)
    {
        if (ext.util.Lib.Hits(SE_PLAYING_RATE)) apdat_.PlaySe(se, e);
    }
}
