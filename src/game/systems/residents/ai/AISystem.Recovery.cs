/*
 * Sends hurt residents to a free healing facility of their own town and restores HP, MP and energy
 * there in steps. SearchAndRecovery remembers the facility on the blackboard and sets the next
 * state; EnterRecovery claims a place in it, UpdateRecovery handles the walk, the rest and the
 * end, and ExitRecovery gives the place back and clears what was remembered. The choice of
 * facility relies on a cached list of healers, which is dropped whenever facilities come or go.
 */
using static ecs.HumanComponent;

namespace ecs;

// The hurt rest at a facility of their town until they are well.
public sealed partial class AISystem
{
    private static class RecoveryStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Resting = 3, Rested = 4; }

    /// <summary>
    /// In percent of the maximum HP, and inclusive: 20 is weak, 21 is not.
    /// </summary>
    private const int WeakHpRate = 20;

    private Subset? facilities_;
    private Entity[]? healers_;

    /// <summary>
    /// The order settles ties in DecideRecoveryParamId: HP before MP before energy.
    /// </summary>
    private static readonly int[] recoverable_ = [Param.HP, Param.MP, Param.Energy];

    public bool SearchAndRecovery(Entity e)
    {
        // Sets only the next state, so the current one isn't broken off here. On false nothing is
        // written.
        if (!CanChangeToRecoveryState(e) || SearchAvailableRecoveryHpFacility(e) is not { } facility) return false;
        e.ai.bl[BKL.RECOVERY_FACILITY_ENTITY_ID] = facility.id;
        e.ai.nextState = STATE_RECOVERY;
        return true;
    }

    public bool CanChangeToRecoveryState(Entity e)
    {
        AIComponent ai = e.ai;
        int rate = Param.GetRate(e, Param.HP);
        bool isWeak = rate <= WeakHpRate;
        // Weakness lifts the tests for a next state and for being away, but not the one for
        // lookouts. At 15 percent a resident may go from anywhere; at 60 only with no next state,
        // no away flag and inside town territory.
        if (ai.state == STATE_RECOVERY || ai.nextState == STATE_RECOVERY || ai.priorityState == STATE_RECOVERY
            || rate > 99 || e.human.Check(FLAG_LOOKOUT) || (!isWeak && (ai.nextState != AIComponent.NoState || e.human.Check(FlagsAway))))
            return false;
        return isWeak || world_.GetSystem<TownSystem>().IsTownTerritory(e.cell.xi, e.cell.yi);
    }

    /// <summary>The facilities of all towns that heal people. The list is kept, as every hurt resident asks for it.</summary>
    private Entity[] GetHealers()
    {
        // Runs once, so the handlers are attached a single time. Each of them only drops the list,
        // and the next request builds it again.
        if (facilities_ == null)
        {
            facilities_ = world_.GetSubSet(ComponentType.Facility);
            facilities_.OnEntityAdded += (_, type, _) =>
            {
                if (type == ComponentType.Facility) ForgetHealers();
            };
            facilities_.OnEntityRemoved += (_, _, _) => ForgetHealers();
        }
        // The flags are read when the list is built, not when it's used. A facility that changes
        // its kind therefore needs ForgetHealers.
        return healers_ ??= [.. facilities_.entities.Where(e => e.facility.data.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY)
            && !e.facility.data.Check(FacilityData.FLAG_FOR_MONSTER))];
    }

    /// <summary>Call this when a facility turns into one of another kind.</summary>
    internal void ForgetHealers() => healers_ = null;

    /// <summary>
    /// Users are held as staff, so one that already has somebody is not offered.
    /// </summary>
    private static bool HealsFreely(FacilityComponent facility, Entity town) =>
        facility.belongTown == town && facility is { isUseCountLocked: false, isLocked: false } && facility.GetRecoveryRate(Param.HP) > 0
            && !facility.AnyStaff();

    public Entity? SearchAvailableRecoveryHpFacility(Entity e)
    {
        // Stays null for residents without a town. Among equal priorities the first in the list
        // wins.
        Entity? best = null;
        if (e.resident?.town is { } town)
            foreach (Entity facility in GetHealers())
                if (HealsFreely(facility.facility, town) && (best == null || facility.facility.data.usePriority > best.facility.data.usePriority))
                    best = facility;
        return best;
    }

    /// <summary>What a facility should restore for a user: the lowest parameter of those that it can. -1 for none.</summary>
    internal static int DecideRecoveryParamId(Entity user, Entity facility)
    {
        // Starting at 100 leaves out full parameters. With HP 80, MP 50 and energy 50 the answer
        // is MP, or energy if the facility restores no MP.
        int best = -1, lowest = 100;
        foreach (int id in recoverable_)
        {
            int rate = Param.GetRate(user, id);
            if (rate >= lowest || facility.facility.GetRecoveryRate(id) <= 0) continue;
            lowest = rate;
            best = id;
        }
        return best;
    }

    /// <summary>What one step of resting restores.</summary>
    public static int CalcRecoveryValue(Entity user, Entity facility, int paramId)
    {
        int skillType = paramId switch
        {
            Param.HP => SkillData.TYPE_FACILITY_HP_RECOVERY_UP,
            Param.MP => SkillData.TYPE_FACILITY_MP_RECOVERY_UP,
            _ => SkillData.TYPE_FACILITY_ENERGY_RECOVERY_UP,
        };
        int rate = facility.facility.GetRecoveryRate(paramId);
        // The skill adds percent of the rate, rounded down: rate 15 with skill value 10 gives 16.
        if (user.skill?.SearchSkillTypeOf(skillType) is { } skill) rate = rate * (100 + skill.value) / 100;
        int max = Param.GetMaxValue(user, paramId);
        // The product is taken as long so that large values don't overflow. Rate 15 of a maximum
        // of 200 is 30, but only 10 if just 10 are missing. The result is at least 1, even for a
        // full parameter or a rate of 0.
        return Math.Max(Math.Min((int)((long)rate * max / 100), max - Param.GetValue(user, paramId)), 1);
    }

    private static readonly Occupation recovering_ = new(STATE_RECOVERY, "回復中")
    {
        Ignores = Occupation.Callers.All,
        Uses = Occupation.Building.Guest,
        KeepsCustomersWaiting = static _ => true,
        GivesWayTo = Occupation.Calls.Leaving,
        Enter = static (ai, e) => ai.EnterRecovery(e),
        Update = static (ai, e) => ai.UpdateRecovery(e),
        Exit = static (ai, e) => ai.ExitRecovery(e),
    };

    public void EnterRecovery(Entity e)
    {
        Entity? facility = Find(e, BKL.RECOVERY_FACILITY_ENTITY_ID);
        // The remembered facility may be gone by now. The search then assigns facility, and null,
        // meaning none was found, ends recovery below.
        if (facility.IsNullOrDestroyed() && (facility = SearchAvailableRecoveryHpFacility(e)) != null)
            e.ai.bl[BKL.RECOVERY_FACILITY_ENTITY_ID] = facility.id;
        // The place is claimed before the walk, so that others searching meanwhile pass this
        // facility over; -1 means that the claim failed.
        if (facility?.hasFacility != true || facility.facility.AssignStaff(e) == -1) ToNextStateImmediate(e, 0);
    }

    public void UpdateRecovery(Entity e)
    {
        AIComponent ai = e.ai;
        Entity? facility = Find(e, BKL.RECOVERY_FACILITY_ENTITY_ID);
        // Lets the cases below use the facility without checking it again. OnTheWay is left out
        // because it handles a missing facility itself, once the walk's commands are used up.
        if (ai.phase <= RecoveryStep.Rested && ai.phase != RecoveryStep.OnTheWay && facility is not { isDestroyed: false, hasFacility: true })
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        switch (ai.phase)
        {
            case RecoveryStep.Go:
                Vector3 place = FacilitySystem.GetUserPosition(facility!);
                WalkTo(e, (int)place.x, (int)place.z, RecoveryStep.Arrived);
                ai.phase = RecoveryStep.OnTheWay;
                break;
            case RecoveryStep.OnTheWay:
                if (ai.scripts.Count == 0 && (facility == null || GetChip(e) != facility)) ToNextStateImmediate(e, 0);
                break;
            case RecoveryStep.Arrived:
                // The claim made on entering is checked again, as it may no longer hold after the
                // walk.
                if (facility!.facility.IsAssigned(e))
                {
                    StartResting(e, facility);
                    ai.phase = RecoveryStep.Resting;
                    break;
                }
                FukidashiSystem.Say(e, BalloonFlags.SomeoneUsing);
                ToNextStateImmediate(e, 0);
                break;
            case RecoveryStep.Resting:
                int elapsed = ai.bi.Get(BKI.RECOVERY_ELAPSED_TIME_FRAMES, 0) + 1;
                ai.bi[BKI.RECOVERY_ELAPSED_TIME_FRAMES] = elapsed;
                // An interval of 30 restores at 30, 60 and so on. The lower limit of 1 prevents a
                // division by zero.
                if (elapsed % Math.Max(facility!.facility.data.recoveryIntervalFrame, 1) != 0) break;
                // Each step restores all three, but HP alone decides when the rest is over, so MP
                // or energy may still be short then.
                foreach (int id in recoverable_) Param.AddValue(e, id, CalcRecoveryValue(e, facility, id));
                if (Param.GetRate(e, Param.HP) >= 100) ai.phase = RecoveryStep.Rested;
                break;
            case RecoveryStep.Rested:
                ToNextStateImmediate(e, 0);
                break;
            // A phase with any other number starts over from the walk, without an old gauge.
            default:
                ai.phase = RecoveryStep.Go;
                DestroyKept(e, BKL.RECOVERY_GAUGE_ENTITY_ID);
                break;
        }
    }

    private static void StartResting(Entity e, Entity facility)
    {
        AIComponent ai = e.ai;
        e.human.FlagOn(FLAG_RECOVERY);
        ai.bi[BKI.RECOVERY_PARAM_ID] = Param.HP;
        // Counting begins at zero, so the first step comes after one full interval.
        ai.bi[BKI.RECOVERY_ELAPSED_TIME_FRAMES] = 0;
        ai.bi[BKI.RECOVERY_PARAM_VALUE_AT_START] = Param.GetValue(e, Param.HP);
        TakePlace(e, facility);
        ai.bl[BKL.RECOVERY_GAUGE_ENTITY_ID] = CreateRecoveryGauge(e, Param.HP).id;
    }

    /// <summary>Puts a user onto a piece of furniture or an outdoor facility, in the pose that belongs to it.</summary>
    private static void TakePlace(Entity e, Entity facility)
    {
        if (IsChipOf(facility, MapChipData.CATEGORY_BED))
        {
            e.human.imgIds[IMG_FURNITURE] = facility.mapChip.data.img;
            // On a bed the pose knows only two directions, RIGHT for beds facing up or down and
            // DOWN for the others.
            e.direction.dir = Direction.IsUpOrDown(facility.direction.dir) ? Direction.RIGHT : Direction.DOWN;
        }
        else e.direction.dir = FacilitySystem.GetUserDirection(facility);
        Animate(e, facility.facility.data.motion);
        // Raises or lowers the user to fit the facility; ExitRecovery sets it back to 0. A
        // facility without a direction counts as direction 0.
        e.position.offsetY = facility.facility.GetOffsetY(facility.direction?.dir ?? 0, facility.mapChip.data.rotation);
    }

    public void ExitRecovery(Entity e)
    {
        AIComponent ai = e.ai;
        if (Find(e, BKL.RECOVERY_FACILITY_ENTITY_ID) is { isDestroyed: false, hasFacility: true } facility)
        {
            bool isBed = IsChipOf(facility, MapChipData.CATEGORY_BED);
            if (isBed) e.human.imgIds[IMG_FURNITURE] = NoImage;
            // A bed at home stays its owner's.
            if (!isBed || facility.mapChip.data.type != MapChipData.TYPE_FURNITURE) facility.facility.UnassignStaff(e);
        }
        // Done even if the facility is gone, so that no gauge or counter outlives the rest.
        ForgetRecovery(e);
        ai.bl.Remove(BKL.RECOVERY_FACILITY_ENTITY_ID);
        e.position.offsetY = 0;
    }

    private static void ForgetRecovery(Entity e)
    {
        DestroyKept(e, BKL.RECOVERY_GAUGE_ENTITY_ID);
        e.ai.bi.Remove(BKI.RECOVERY_PARAM_ID);
        e.ai.bi.Remove(BKI.RECOVERY_ELAPSED_TIME_FRAMES);
        e.ai.bi.Remove(BKI.RECOVERY_PARAM_VALUE_AT_START);
    }

    // Offered, but not used by this game.

    public IEnumerable<Entity> SearchAvailableRecoveryHpFacilities(Entity e)
    {
        if (e.resident?.town is not { } town) yield break;
        // Checked lazily, while the caller iterates, and in the order of the list, not by
        // priority.
        foreach (Entity facility in GetHealers())
            if (HealsFreely(facility.facility, town)) yield return facility;
    }
}
