/*
 * Runs each fighter as a state machine whose state, frame and attack gauge lie in the values of
 * its AI. Waiting and Charging decide anew in each update, while Moving, Attacking, UsingSkill and
 * Damaging run their course and then call Decide. A full gauge leads from Charging to a skill or a
 * plain blow. Whether a fighter has fallen is judged only at the end of Damaging, from where
 * people go to KnockingDown and monsters to Leaving.
 */
using model.battle;
using model.skill;

namespace ecs;

// What fighters do from one update to the next.
public sealed partial class FighterSystem
{
    /// <summary>How far a fighter moves in an update, in world units.</summary>
    public const float MOVE_SPEED = 4.46f;

    private const int BlowFrame = 11;
    private const int AttackFrames = 19;
    private const int FlinchFrames = 6;
    private const int SpinFrames = 20;
    private const int FallenFrames = 100;

    private readonly Action<Entity>[] enterStateTable_;
    private readonly Action<Entity>[] updateStateTable_;
    private readonly Action<Entity>[] exitStateTable_;

    private static void DoNothing(Entity e)
    {
    }

    private static void Stand(Entity e) => AnimationSet.ChangeAnimation(e, AnimationSet.BEHAVIOR_EQUIP_WAIT, playsOnce: false);

    /// <summary>What a fighter does when a state begins, in the order of the states.</summary>
    private Action<Entity>[] MakeEnterTable() =>
        [DoNothing, Stand, EnterMoving, Stand, EnterAttacking, EnterUsingSkill, EnterDamaging, EnterKnockingDown, EnterLeaving];

    private Action<Entity>[] MakeUpdateTable() =>
    [
        DoNothing, DecideAnew, UpdateMoving, UpdateCharging, UpdateAttacking, UpdateUsingSkill, UpdateDamaging, UpdateKnockingDown,
        e => Turn(e, 2),
    ];

    private Action<Entity>[] MakeExitTable() =>
        [DoNothing, DoNothing, ExitMoving, DoNothing, ExitAttacking, ExitUsingSkill, ExitDamaging, DoNothing, DoNothing];

    public static int GetState(Entity e) => e.ai.bi[BKI.BATTLE_STATE];

    /// <summary>Whether a fighter is still in the battle.</summary>
    public static bool IsStanding(Entity e) => GetState(e) is not (State.KnockingDown or State.Leaving);

    public void ChangeState(int state, Entity e)
    {
        // The exit action still sees the old state, the enter action the new one at frame 0. An
        // enter action may change the state again, as EnterUsingSkill does, so nothing may follow
        // it here.
        exitStateTable_[GetState(e)](e);
        e.ai.bi[BKI.BATTLE_STATE] = state;
        e.ai.bi[BKI.BATTLE_FRAME] = 0;
        enterStateTable_[state](e);
    }

    private static int GetFrame(Entity e) => e.ai.bi[BKI.BATTLE_FRAME];

    /// <summary>
    /// Enters the state even if it's the current one, with frame and animation started afresh.
    /// DecideAnew leaves a running state alone.
    /// </summary>
    private void Decide(Entity e) => ChangeState(DecideNextState(e), e);

    /// <summary>Decides what a fighter does next. It goes on as before when there's nothing better to do.</summary>
    private void DecideAnew(Entity e)
    {
        int next = DecideNextState(e);
        if (next != GetState(e)) ChangeState(next, e);
    }

    private void EnterMoving(Entity e)
    {
        PositionComponent position = e.position;
        // The path has two points, first along z and then along x. For a step within a column the
        // second point equals the first.
        e.ai.path = GetPath(
            new Vector3(position.x, 0, position.z), new Vector3(e.ai.bi[BKI.BATTLE_NEXT_POSITION_X], 0, e.ai.bi[BKI.BATTLE_NEXT_POSITION_Z]));
        e.animation.rate = 2;
        AnimationSet.ChangeAnimation(e, AnimationSet.BEHAVIOR_EQUIP_WALK, playsOnce: false);
    }

    private void UpdateMoving(Entity e)
    {
        if (e.ai.path is { Count: > 0 } path)
        {
            if (!AISystem.Move(world_, e, path.Peek().x, path.Peek().y, MOVE_SPEED)) return;
            e.speed.vx = e.speed.vz = 0;
            // The number of the place is read off the cell at each point, not just at the end of
            // the way.
            UpdateGrid(e);
            path.Dequeue();
            return;
        }
        e.direction.dir = Direction.Invert(GetDirection(e));
        // The state is still Moving here, so DecideNextState can't choose another step and gives
        // Charging or Waiting. A further step is decided from there.
        Decide(e);
    }

    private void ExitMoving(Entity e)
    {
        e.speed.vx = e.speed.vz = 0;
        e.animation.rate = 1;
        e.ai.path = null;
        // Also runs when a blow cuts the way short, so that the number fits the cell reached and
        // ExitDamaging can put the fighter there.
        UpdateGrid(e);
    }

    private void UpdateCharging(Entity e)
    {
        // While a fighter sleeps, its next blow comes no closer.
        if (BattleHelper.GetAffliction(e)?.type != SkillData.TYPE_SLEEP)
        {
            int interval = BattleHelper.CalcAttackIntervalFrame(Math.Max(Param.GetValue(e, Param.Agility), 1));
            // The blow is due when the gauge exceeds the interval: with 60, in the 61st update
            // from 0. If Strike finds nobody, the gauge stays full and the next update in this
            // state tries again. If it succeeds, the state has already changed and must not be
            // decided anew.
            if (++e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] <= interval || Strike(e)) return;
        }
        DecideAnew(e);
    }

    /// <summary>Strikes, with a skill or without. False when nobody is in reach.</summary>
    private bool Strike(Entity e)
    {
        // Skills go first; a plain blow is tried only when no skill is chosen.
        SkillTarget choice = SkillSystem.ChooseSkillByInvocationLevel(SkillSystem.ChooseSkillCandidates(e));
        if (!choice.IsNull)
        {
            e.ai.AddCommandSkill(choice.Target, choice.Info.Data);
            e.ai.bi[BKI.BATTLE_SKILL_ID] = choice.Info.DataId;
            ChangeState(State.UsingSkill, e);
            return true;
        }
        Team rivals = GetOpponentTeam(e);
        // Long range is tried first. A front fighter without a target there falls back on the
        // opponent in front, while one further back gets none.
        Entity? opponent = (CanAttackLongRangeNormally(e) ? GetNearestOpponentInRange(rivals, e) : null)
            ?? (IsMostFront(e) ? GetFrontOpponent(rivals, e) : null);
        e.ai.bl[BKL.BATTLE_TARGET_ENTITY_ID] = opponent?.id ?? -1;
        if (opponent == null) return false;
        ChangeState(State.Attacking, e);
        return true;
    }

    private static void EnterAttacking(Entity e) =>
        AnimationSet.ChangeAnimation(e, (e.hasEquip ? e.equip.weapon : null)?.motion ?? DataCache.emptyWeapon!.motion, playsOnce: false);

    private static void ExitAttacking(Entity e)
    {
        EndLunge(e);
        Stand(e);
    }

    private void UpdateAttacking(Entity e)
    {
        if (!e.hasEquip || e.equip.weapon?.Check(EquipData.FLAG_PROJECTILE) != true) Lunge(e);
        // The blow falls in this one frame. The target is looked up by id again because it may be
        // gone since Strike chose it; then nothing is hit and the gauge isn't emptied.
        if (GetFrame(e) == BlowFrame && world_.GetEntity(e.ai.bl.Get(BKL.BATTLE_TARGET_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false } target)
        {
            EquipData? weapon = e.hasEquip ? e.equip.weapon : null;
            bool isShot = weapon?.Check(EquipData.FLAG_PROJECTILE) == true;
            // A hand weapon's result is worked out at once and sent as an event, which
            // BattleSystem handles in OnAttack. A shot only sets off a projectile towards where
            // the target is now.
            if (!isShot) world_.Send(EventType.Attack, new[] { BattleHelper.Attack(e, target, null) });
            else if (GetShot(weapon!) is { } shot)
                SkillSystem.FireProjectile(e, new Vector3(target.position.x, target.position.y, target.position.z), shot);
            PlaySe(e.hasMonster ? Sounds.SeBtlAttackEnemy : isShot ? Sounds.SeBtlArrow : Sounds.SeBtlSlash, e);
            e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
        }
        // A blow in return may have felled the fighter, who then isn't attacking any more.
        if (GetFrame(e) > AttackFrames && GetState(e) == State.Attacking) Decide(e);
    }

    /// <summary>What a weapon fires when no skill is used.</summary>
    private static SkillData? GetShot(EquipData weapon) => weapon.type switch
    {
        EquipData.TYPE_BOW => DataCache.bowNormalAttack,
        EquipData.TYPE_GUN => DataCache.gunNormalAttack,
        _ => null,
    };

    private void EnterUsingSkill(Entity e)
    {
        int skillId = e.ai.bi.Get(BKI.BATTLE_SKILL_ID, defaultValue: -1);
        if (skillId == -1) Decide(e);
        else AnimationSet.ChangeAnimation(e, Data.skillData[skillId].motion, playsOnce: false);
    }

    private void UpdateUsingSkill(Entity e)
    {
        // The skill's command, queued in Strike, sets the length of this state; frames play no
        // part.
        if (e.ai.HasCommand(AISystem.SCR_SKILL)) return;
        e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
        Decide(e);
    }

    private static void ExitUsingSkill(Entity e)
    {
        // Cleared on exit as well, so that a skill cut short by a blow still costs the whole
        // gauge.
        e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
        e.ai.bi[BKI.BATTLE_SKILL_ID] = -1;
        e.ai.bl[BKL.BATTLE_TARGET_ENTITY_ID] = -1;
        Stand(e);
    }

    private static void EnterDamaging(Entity e)
    {
        e.ai.bi[BKI.BATTLE_OLD_POSITION_Z] = (int)e.position.z;
        AnimationSet.ChangeAnimation(e, AnimationSet.BEHAVIOR_DAMAGE, playsOnce: false);
    }

    private void UpdateDamaging(Entity e)
    {
        if (GetFrame(e) <= FlinchFrames) return;
        // A fighter without life flinches like the others first, and only then falls.
        if (Param.GetValue(e, Param.HP) > 0) Decide(e);
        else if (e.hasHuman) ChangeState(State.KnockingDown, e);
        else if (e.hasMonster)
        {
            if (e.hasEnemy && !Battle.isPvP)
                Worlds.Instance.Main.GetSystem<MonsterSystem>().OnMonsterDefeated(e.monster.data);
            ChangeState(State.Leaving, e);
        }
    }

    private void ExitDamaging(Entity e)
    {
        // Puts the fighter back on its place, since a blow may have caught it between two cells:
        // place 7 gives column 2, so x is 2 * stepX. For the fallen this runs before the enter
        // action changes the place, so their flight starts from the grid.
        e.position.x = GridToPositionX(GetGrid(e));
        e.position.z = GridToPositionZ(GetDirection(e), GetRowOffset(), GetGrid(e));
    }
}
