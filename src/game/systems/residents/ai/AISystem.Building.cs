/*
 * Covers two kinds of hammer work: raising a construction site and restoring the HP of damaged
 * facilities. A builder finds the site in ai.subject and goes from walking to building, and
 * EndConstruction either moves on to a next piece or leaves. A carpenter is given a facility by
 * DecideRepairing, which stores its id before changing the state because EnterRepairing reads it.
 * Construction progresses with each update and the strokes are for show, whereas a repair adds HP
 * on the strokes alone.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Builders raise what is new and mend what is damaged.
public sealed partial class AISystem
{
    /// <summary>
    /// OnTheWay and Done have no case in UpdateConstruct: a queued command ends the first, and the
    /// second idles while the closing commands play.
    /// </summary>
    private static class ConstructionStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Building = 3, Done = 4; }
    /// <summary>
    /// There is no step for setting out, because EnterRepairing queues the walk itself and phase 0
    /// already means walking.
    /// </summary>
    private static class RepairStep { public const int OnTheWay = 0, Arrived = 1, Repairing = 2; }

    private static readonly Occupation building_ = new(STATE_CONSTRUCT, "建築中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers | Occupation.Callers.Rescuers,
        GivesWayTo = Occupation.Calls.Leaving,
        Update = static (ai, e) => ai.UpdateConstruct(e),
        Exit = static (ai, e) => ai.ExitConstruct(e),
    };

    public void UpdateConstruct(Entity e)
    {
        AIComponent ai = e.ai;
        // A destroyed site is treated like none, so the steps below have to cope with null.
        Entity? site = ai.subject is { isDestroyed: false } subject ? subject : null;
        switch (ai.phase)
        {
            case ConstructionStep.Go:
                // Without a site the builder turns and arrives on the spot, and the later steps
                // decide.
                if (site != null) ai.AddCommandMoveRoute(site.position);
                ai.AddCommandRotate(Direction.DOWN);
                ai.AddCommandPhase(ConstructionStep.Arrived);
                ShowOwnWeapon(e);
                Animate(e, BEHAVIOR_EQUIP_WALK);
                ai.phase = ConstructionStep.OnTheWay;
                break;
            case ConstructionStep.Arrived:
                // Even if the skill completes the site at once, the phase goes on to Building,
                // where the answer of ProgressConstruction ends the work.
                TryToSkipConstruction(e, site);
                FukidashiSystem.Say(e, BalloonFlags.ConstructionStart);
                TakeHammer(e);
                Swing(e) = 0;
                ai.phase = ConstructionStep.Building;
                break;
            case ConstructionStep.Building:
                // The stroke test stands first so that the swing count rises even without a site;
                // it tests the count before the increase.
                if (IsStroke(Swing(e)++) && site != null)
                {
                    ShowHammerStroke(site);
                    apdat_.PlaySe(Sounds.SeHammer, site);
                }
                // Runs on every update of this step, not just on strokes.
                if (ConstructionSystem.ProgressConstruction(site, e)) EndConstruction(e, site);
                break;
        }
    }

    private static void TryToSkipConstruction(Entity e, Entity? site) => SkillSystem.UseActivitySkillIfSatisfyConditions(
        e, SkillData.TYPE_BUILD_SKIP, skill => ConstructionSystem.CompleteConstructionImmediately(site));

    private static void TakeHammer(Entity e)
    {
        // Without hammer data the builder keeps the present weapon and animation.
        if (DataCache.hammer is not { } hammer) return;
        ChangeWeaponImage(e, hammer);
        Animate(e, hammer.motion);
    }

    private static void PutToolAway(Entity e)
    {
        ShowOwnWeapon(e);
        Animate(e, BEHAVIOR_EQUIP_WAIT);
    }

    private void EndConstruction(Entity e, Entity? site)
    {
        AIComponent ai = e.ai;
        // Sought while the worker is still attached and the finished site is at hand as the
        // starting point.
        Entity? next = site is { isDestroyed: false, hasConstruction: true } ? world_.GetSystem<ConstructionSystem>().FindNextPiece(e, site) : null;
        ConstructionSystem.DetachWorker(site, e);
        PutToolAway(e);
        // With another piece waiting, the builder is attached to it and skips the farewell and the
        // change of state.
        if (next != null)
        {
            ConstructionSystem.AttachWorker(next, e);
            return;
        }
        ai.AddCommandFukidashi(BalloonFlags.ConstructionEnd);
        ai.AddCommandWait(10);
        // A builder who ends up outside any town walks to one next.
        if (world_.GetSystem<TownSystem>().SearchTown(e.cell.xi, e.cell.yi).IsNullOrDestroyed())
            ai.nextState = STATE_GO_TOWN;
        ToNextState(e, 0);
        // Stops Building from running again while the balloon and the wait are played.
        ai.phase = ConstructionStep.Done;
    }

    public void ExitConstruct(Entity e)
    {
        // Covers work broken off midway, so that the site doesn't keep a builder who has left.
        if (e.ai.subject is { isDestroyed: false, hasConstruction: true } site)
            ConstructionSystem.DetachWorker(site, e);
        ShowOwnWeapon(e);
    }

    private static readonly Occupation repairing_ = new(STATE_REPAIRING, "修理中")
    {
        IsDuty = true,
        GivesWayTo = Occupation.Calls.All,
        Enter = static (ai, e) => ai.EnterRepairing(e),
        Update = static (ai, e) => ai.UpdateRepairing(e),
        Exit = static (ai, e) => ai.ExitRepairing(e),
    };

    /// <summary>The damaged buildings from which carpenters choose.</summary>
    private readonly List<Entity> damaged_ = [];
    /// <summary>
    /// Starts a full interval back, so the first request already finds the list outdated and fills
    /// it.
    /// </summary>
    private int damagedSince_ = -ListInterval;

    private List<Entity> GetDamaged()
    {
        // The stamp is passed by reference so that the check can renew it. Between refreshes
        // callers share the same list, which may hold facilities mended or destroyed since.
        if (!IsOutdated(ref damagedSince_)) return damaged_;
        damaged_.Clear();
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility).Span)
            if (IsDamaged(facility)) damaged_.Add(facility);
        return damaged_;
    }

    /// <summary>
    /// Sites still under construction are left to the builders, and facilities without a maximum HP
    /// can't be damaged.
    /// </summary>
    private static bool IsDamaged(Entity facility) => facility is { isDestroyed: false, hasFacility: true, hasConstruction: false }
        && Param.GetMaxValue(facility, Param.HP) > 0 && Param.GetRate(facility, Param.HP) < 100;

    public static bool DecideRepairing(Entity e)
    {
        if (e.human.jobGroup?.id != Define.JOB_CARPENTER || e.resident?.town is not { } town) return false;
        found_.Clear();
        // Damage is tested again because the list can be older than the last repair.
        foreach (Entity facility in GetSystem().GetDamaged())
            if (IsDamaged(facility) && facility.facility.belongTown == town) found_.Add(facility);
        if (PickFound() is not { } damaged) return false;
        // Must be stored before the state change, since EnterRepairing looks the facility up by
        // it.
        e.ai.bl[BKL.REPAIRING_FACILITY_ENTITY_ID] = damaged.id;
        ChangeState(e, STATE_REPAIRING, 0);
        return true;
    }

    public void EnterRepairing(Entity e)
    {
        AIComponent ai = e.ai;
        if (Find(e, BKL.REPAIRING_FACILITY_ENTITY_ID) is not { } facility)
        {
            ai.nextState = STATE_WANDER;
            ToNextState(e, 0);
            return;
        }
        e.human.FlagOn(FLAG_DASH);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_DASH);
        ai.AddCommandMoveRoute(facility.position);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        // Until this queued command runs, the phase stays OnTheWay and UpdateRepairing returns at
        // once.
        ai.AddCommandPhase(RepairStep.Arrived);
    }

    public void UpdateRepairing(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase is not (RepairStep.Arrived or RepairStep.Repairing)) return;
        int frame = ai.bi.Get(BKI.REPAIRING_ELAPSED_FRAMES, 0);
        if (ai.phase == RepairStep.Repairing)
        {
            ai.bi[BKI.REPAIRING_ELAPSED_FRAMES] = frame + 1;
            // Between strokes nothing else is checked, so a facility that vanished is noticed at
            // the next stroke.
            if (!IsStroke(frame)) return;
        }
        // A facility that is gone or has no HP sends the carpenter off to wander.
        if (Find(e, BKL.REPAIRING_FACILITY_ENTITY_ID) is not { isDestroyed: false } facility || Param.Get(facility, Param.HP) == null)
        {
            ai.nextState = STATE_WANDER;
            ToNextStateImmediate(e, 0);
        }
        else if (ai.phase == RepairStep.Arrived) StartRepairing(e, facility);
        else Repair(e, facility);
    }

    private void StartRepairing(Entity e, Entity facility)
    {
        e.human.FlagOff(FLAG_DASH);
        // The skill fills the HP in one go, so neither hammer nor repairing step is needed.
        if (SkillSystem.UseActivitySkillIfSatisfyConditions(e, SkillData.TYPE_BUILD_SKIP, skill => Param.Full(facility, Param.HP)))
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        e.direction.dir = Direction.DOWN;
        TakeHammer(e);
        FukidashiSystem.Say(e, BalloonFlags.Repairing);
        // Starts the strokes afresh; UpdateRepairing tests this count before raising it.
        e.ai.bi[BKI.REPAIRING_ELAPSED_FRAMES] = 0;
        e.ai.phase = RepairStep.Repairing;
    }

    private void Repair(Entity e, Entity facility)
    {
        // Each stroke adds the carpenter's dexterity: from 40 of 100 HP, a dexterity of 12 gives
        // 52, 64, 76, 88 and 100, so the fifth stroke ends the work.
        Param.AddValue(facility, Param.HP, Param.GetValue(e, Param.Dexterity));
        ShowHammerStroke(facility);
        // Matches IsDamaged, which counts rates below 100, so a finished facility isn't chosen
        // again straight away.
        if (Param.GetRate(facility, Param.HP) <= 99) return;
        PutToolAway(e);
        ToNextStateImmediate(e, 0);
    }

    public void ExitRepairing(Entity e)
    {
        e.ai.bi.Remove(BKI.REPAIRING_ELAPSED_FRAMES);
        e.ai.bl.Remove(BKL.REPAIRING_FACILITY_ENTITY_ID);
        // Needed when the carpenter is called off on the way, before StartRepairing has ended the
        // dash.
        e.human.FlagOff(FLAG_DASH);
    }
}
