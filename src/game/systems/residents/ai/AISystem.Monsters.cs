/*
 * Holds the states of monsters and animals outside battle: sleep, patrol, idling, being carried
 * and recovery. AddMonsterStates enters their handlers in a table, and most handlers advance
 * ai.phase step by step, often by queuing commands that end with a phase change. What must last
 * between updates, such as a birthplace or the id of a gauge, is kept on the creature's
 * blackboards ai.bi and ai.bl. Effects made for a state are cleared by its exit handler, so a
 * state that is broken off leaves nothing behind.
 */
using lumet.tarn.ai;

namespace ecs;

// The days of monsters and animals.
public sealed partial class AISystem
{
    private static class MonsterSleepStep { public const int FallAsleep = 0, Asleep = 1; }
    private static class PatrolStep { public const int Go = 0, OnTheWay = 1, Done = 2; }
    /// <summary>
    /// OnTheWay is 0, the phase that callers pass to ChangeState, so EnterMonsterIdle needn't set
    /// it when it queues a route.
    /// </summary>
    private static class IdleStep { public const int OnTheWay = 0, InPlace = 1; }

    private const int PatrolRadius = 4;
    private const int PatrolRest = 20;
    /// <summary>Updates after which a wild animal leaves the map.</summary>
    private const int AnimalLife = Define.WILD_ANIMAL_STAY_TIME_SECONDS * FramesPerSecond;

    /// <summary>
    /// Each entry lists the handlers for entering, updating and leaving, in this order; null means
    /// there is nothing to do.
    /// </summary>
    private void AddMonsterStates()
    {
        monsterStates_[MonsterComponent.STATE_NONE] = new(null, UpdateMonsterNone, null);
        monsterStates_[MonsterComponent.STATE_SLEEP] = new(null, UpdateMonsterSleep, ExitMonsterSleep);
        monsterStates_[MonsterComponent.STATE_PATROL] = new(null, UpdateMonsterPatrol, null);
        monsterStates_[MonsterComponent.STATE_BATTLE] = new(null, UpdateMonsterBattle, ExitMonsterBattle);
        monsterStates_[MonsterComponent.STATE_ATTACK] = new(null, UpdateMonsterAttack, null);
        monsterStates_[MonsterComponent.STATE_IDLE] = new(EnterMonsterIdle, UpdateMonsterIdle, null);
        monsterStates_[MonsterComponent.STATE_CARRIED] = new(null, UpdateMonsterCarried, null);
        monsterStates_[MonsterComponent.STATE_RECOVERY] = new(null, UpdateMonsterRecovery, ExitMonsterRecovery);
    }

    /// <summary>Bosses stay where they are.</summary>
    public void UpdateMonsterNone(Entity e)
    {
        if (!e.monster.isBoss) ChangeState(e, MonsterComponent.STATE_PATROL, 0);
    }

    public void UpdateMonsterSleep(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == MonsterSleepStep.FallAsleep)
        {
            ai.bl[BKL.ZZZ_ENTITY_ID] = CreateZzz(e).id;
            ai.phase = MonsterSleepStep.Asleep;
        }
        else if (ai.phase == MonsterSleepStep.Asleep && apdat_.IsNight())
        {
            DestroyKept(e, BKL.ZZZ_ENTITY_ID);
            AddCommandStateOnce(ai, ai.priorityState != AIComponent.NoState ? ai.priorityState : MonsterComponent.STATE_PATROL, 0);
        }
    }

    /// <summary>
    /// Needed for sleepers who are called away, as only the regular end of sleep removes the effect
    /// itself.
    /// </summary>
    public void ExitMonsterSleep(Entity e) => DestroyKept(e, BKL.ZZZ_ENTITY_ID);

    public void UpdateMonsterPatrol(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == PatrolStep.Go)
        {
            if (ChoosePatrolCell(e) is { } cell)
            {
                MoveRoute(e, cell.x, cell.y);
                ai.AddCommandWait(Random.Rand(20, 30));
            }
            else ai.AddCommandWait(PatrolRest);
            // Queued after the walk and the rest, so Done is reached when both are over. Without a
            // suitable cell the round is just a rest.
            ai.AddCommandPhase(PatrolStep.Done);
            ai.phase = PatrolStep.OnTheWay;
        }
        else if (ai.phase == PatrolStep.Done)
        {
            // Age is looked at only between two rounds, so an animal may outstay AnimalLife by the
            // length of one. One already marked as garbage isn't sent off twice.
            if (e.monster.data.type == MonsterData.TYPE_ANIMAL && e.monster.elpasedFrames >= AnimalLife && !e.hasGarbage)
                LeaveMap(e);
            if (!apdat_.IsNight()) ChangeState(e, MonsterComponent.STATE_PATROL, 0);
            else ChangeState(e, ai.priorityState != AIComponent.NoState ? ai.priorityState : MonsterComponent.STATE_SLEEP, 0);
        }
        else if (ai.scripts.Count == 0) ai.phase = PatrolStep.Go;
    }

    /// <summary>A cell drawn at random near the monster's birthplace. Null when it lies in a town or can't be walked on.</summary>
    private Location? ChoosePatrolCell(Entity e)
    {
        BlackboardInt memory = e.ai.bi;
        // Both coordinates are needed. A monster without a birthplace never gets a cell and rests
        // in place, round after round.
        if (!memory.ContainsKey(BKI.BIRTHPLACE_XI) || !memory.ContainsKey(BKI.BIRTHPLACE_YI)) return null;
        // Drawn once per round. If the cell is unsuitable there is no second try until the next
        // round.
        Location cell = MapSystem.GetRandomLocation(world_.map, memory[BKI.BIRTHPLACE_XI], memory[BKI.BIRTHPLACE_YI], PatrolRadius);
        return !world_.GetSystem<TownSystem>().IsTownTerritory(cell.x, cell.y)
            && MapSystem.GetMapChipBuild(world_.map, cell.x, cell.y) is { isDestroyed: false } chip && IsStrollable(chip.mapChip.data)
            ? cell
            : null;
    }

    private static bool IsStrollable(MapChipData data) =>
        data.type != MapChipData.TYPE_BUILDING && !data.Check(MapChipData.FLAG_NO_TRAFFIC) && data.Check(MapChipData.FLAG_WANDER_TARGET);

    private void LeaveMap(Entity animal)
    {
        DestroyKept(animal, BKL.ZZZ_ENTITY_ID);
        ShowEffect(animal, ResEffect.Images.Puff, 30);
        // No victor is given, as nobody defeated the animal.
        world_.Send<Entity, Entity?>(EventType.MonsterDown, animal, null);
        // Checked after the event, since a receiver may have added the component already.
        if (!animal.hasGarbage) animal.AddGarbage(1);
    }

    private static Entity? GetAssignedFacility(Entity e) =>
        Find(e, BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID) is { isDestroyed: false, hasFacility: true } facility ? facility : null;

    public void EnterMonsterIdle(Entity e)
    {
        // Only an ally away from its assigned facility walks back. All others are in place at
        // once.
        if (e.hasAlly && GetAssignedFacility(e) is { } facility && GetChip(e) != facility)
        {
            e.ai.AddCommandMoveRoute(facility.position);
            e.ai.AddCommandPhase(IdleStep.InPlace);
        }
        else e.ai.phase = IdleStep.InPlace;
    }

    public void UpdateMonsterIdle(Entity e)
    {
        // Nothing happens during the walk back, and after that only at every CheckInterval-th
        // loop.
        if (e.ai.phase != IdleStep.InPlace || e.ai.loopCounter % CheckInterval != 0) return;
        MonsterData data = e.monster.data;
        // Kept animals stay only on the right ground: an exhibition shelf for those meant for a
        // zoo, a pasture for the others.
        if (data.type == MonsterData.TYPE_ANIMAL && e.monster.Check(MonsterComponent.FLAG_KEPT)
            && !IsChipOf(GetChip(e), data.Check(MonsterData.FLAG_FOR_ZOO) ? MapChipData.CATEGORY_EXHIBITION_SHELF : MapChipData.CATEGORY_PASTURE))
            LeaveMap(e);
        if (Random.Hits(25)) e.direction.dir = Random.Rand(4);
    }

    /// <summary>A carried animal is removed when whoever carries it no longer knows of it.</summary>
    public void UpdateMonsterCarried(Entity e)
    {
        // The carrier's note must hold this very id. A carrier without the note yields -1 and one
        // without AI yields null, and neither matches.
        if (e.position.parent is not { isDestroyed: false } carrier || carrier.ai?.bl.Get(BKL.ANIMAL_ENTITY_ID, defaultValue: -1) == e.id)
            return;
        if (!e.hasGarbage) e.AddGarbage(1);
        ChangeState(e, MonsterComponent.STATE_NONE, 0);
    }

    public void UpdateMonsterRecovery(Entity e)
    {
        AIComponent ai = e.ai;
        // During the walk there is nothing to do; the queued command sets Arrived.
        if (ai.phase is not (RecoveryStep.Go or RecoveryStep.Arrived or RecoveryStep.Resting or RecoveryStep.Rested)) return;
        // Also ends a recovery midway if the facility is destroyed or no longer assigned. The
        // value reached so far is kept.
        if (ai.phase == RecoveryStep.Rested || GetAssignedFacility(e) is not { } facility || !CanRecoverAt(facility))
        {
            ChangeState(e, MonsterComponent.STATE_IDLE, 0);
            return;
        }
        switch (ai.phase)
        {
            // This case must stand before the plain Go, which would otherwise queue a walk to
            // where the monster already is.
            case RecoveryStep.Go when GetChip(e) == facility:
                ai.phase = RecoveryStep.Arrived;
                break;
            case RecoveryStep.Go:
                ai.AddCommandMoveAttackRoute((int)facility.position.x, (int)facility.position.z);
                ai.AddCommandPhase(RecoveryStep.Arrived);
                ai.phase = RecoveryStep.OnTheWay;
                break;
            case RecoveryStep.Arrived:
                // One visit restores one value: HP where the facility heals them, otherwise MP.
                int paramId = facility.facility.GetRecoveryRate(Param.HP) > 0 ? Param.HP : Param.MP;
                ai.bi[BKI.RECOVERY_PARAM_ID] = paramId;
                ai.bi[BKI.RECOVERY_ELAPSED_TIME_FRAMES] = 0;
                // Recover works from this starting value, not from the current one.
                ai.bi[BKI.RECOVERY_PARAM_VALUE_AT_START] = Param.GetValue(e, paramId);
                ai.bl[BKL.RECOVERY_GAUGE_ENTITY_ID] = CreateRecoveryGauge(e, paramId).id;
                ai.phase = RecoveryStep.Resting;
                break;
            case RecoveryStep.Resting:
                if (Recover(e, facility.facility)) ai.phase = RecoveryStep.Rested;
                break;
        }
    }

    private static bool CanRecoverAt(Entity facility) =>
        facility.facility.GetRecoveryRate(Param.HP) != 0 || facility.facility.GetRecoveryRate(Param.MP) != 0;

    /// <summary>One step of a recovery that takes the facility's work time. True at its end.</summary>
    private static bool Recover(Entity e, FacilityComponent facility)
    {
        BlackboardInt memory = e.ai.bi;
        int paramId = memory.Get(BKI.RECOVERY_PARAM_ID, Param.HP);
        int start = memory.Get(BKI.RECOVERY_PARAM_VALUE_AT_START, 0), elapsed = memory.Get(BKI.RECOVERY_ELAPSED_TIME_FRAMES, 0);
        int max = Param.GetMaxValue(e, paramId);
        // The gain is a percentage of the maximum, capped at what is missing: with a maximum of
        // 200, a rate of 50 and a start of 150, it is 50 rather than 100. The product is taken as
        // long so that a large maximum can't overflow.
        int gain = Math.Min((int)((long)max * facility.GetRecoveryRate(paramId) / 100), max - start);
        int length = facility.data.GetWorkTimeFrames(facility.limitLevel);
        // Worked out from the start each time, so rounding errors don't add up; a change made by
        // others in the meantime is overwritten.
        Param.SetValue(e, paramId, start + Graph.Easing(0, gain, length, elapsed), force: false);
        memory[BKI.RECOVERY_ELAPSED_TIME_FRAMES] = ++elapsed;
        // elapsed has already been raised, so the step with elapsed equal to length still runs: a
        // length of 100 takes 101 calls.
        return elapsed > length;
    }

    public void ExitMonsterRecovery(Entity e)
    {
        ForgetRecovery(e);
        // The assigned facility is left on the blackboard, as idling uses it to find the way back.
        e.ai.bl.Remove(BKL.RECOVERY_FACILITY_ENTITY_ID);
    }
}
