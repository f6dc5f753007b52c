/*
 * Moves a clerk behind the till, serves the customer who called, and then keeps the clerk standing
 * there for a while. Billing and standing are two occupations; a served customer leads from the
 * first to the second through nextState. Both walk with AddCommnadsToMoveToRegi and both keep the
 * till in ai.subject and the caller in ai.subject2. Each takes its own staff place with
 * AssignStaff, and LeaveTill gives it back on exit.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Clerks behind the till.
public sealed partial class AISystem
{
    /// <summary>
    /// Runs from OnTheWay to Done, but Serving falls back to OnTheWay if its queue runs dry. Done
    /// has no case, so nothing repeats while the last commands play.
    /// </summary>
    private static class ClerkStep { public const int OnTheWay = 0, AtTill = 1, Serving = 2, Served = 3, Done = 4; }
    private static class StandingStep { public const int OnTheWay = 0, AtTill = 1, Standing = 2; }

    /// <summary>
    /// Compared with a greater-than, so standing ends one update after this count is reached.
    /// </summary>
    private const int StandingFrames = Define.CLERK_STAND_BEHIND_REGI_TIME_SECONDS * FramesPerSecond;

    private static bool IsTill(Entity? chip) => IsChipOf(chip, MapChipData.CATEGORY_REGISTER);

    // Where a clerk serves, and who has called a clerk to the till or a ruler to the throne
    private static ref Entity? Till(Entity clerk) => ref clerk.ai.subject;
    /// <summary>
    /// Returned by reference so that LeaveTill can clear the field by assigning to it.
    /// </summary>
    private static ref Entity? Caller(Entity e) => ref e.ai.subject2;

    /// <summary>Sends a clerk behind the till of the house where the clerk lives. Whoever served there gives way.</summary>
    public bool AddCommnadsToMoveToRegi(Entity e)
    {
        AIComponent ai = e.ai;
        // Without a till that has a facility, the clerk is sent on to the next state and the
        // caller is told false.
        if (GetTill(e.resident?.land) is not { hasFacility: true } till)
        {
            ToNextState(e, 0);
            return false;
        }
        // HurryToTill looks the till up by this id to notice when it serves by itself.
        ai.bl[BKL.REGI_ENTITY_ID] = till.id;
        // Clears the place for this clerk, who is assigned later, on arrival, by CanServe or
        // UpdateStandBehindRegi.
        if (till.facility.AnyStaff() && !till.facility.IsAssigned(e)) till.facility.UnassignAllStaffs();
        Till(e) = till;
        Vector2D<int> back = GetBack(till);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_DASH);
        ai.AddCommandMoveRoute(back.x, back.y);
        // The clerk stands at the back and looks against the till's own direction.
        ai.AddCommandRotate(Direction.Invert(till.direction.dir));
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        // Works for both occupations because AtTill is 1 in ClerkStep and in StandingStep; the two
        // values must stay equal.
        ai.AddCommandPhase(ClerkStep.AtTill);
        e.human.FlagOn(FLAG_DASH);
        return true;
    }

    private static readonly Occupation billing_ = new(STATE_BILLING, "会計中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Rescuers | Occupation.Callers.Fighters | Occupation.Callers.Bed,
        KeepsCustomersWaiting = static ai => ai.phase == ClerkStep.OnTheWay,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterBilling(e),
        Update = static (ai, e) => ai.UpdateBilling(e),
        Exit = static (ai, e) => ai.ExitBilling(e),
    };

    public void EnterBilling(Entity e)
    {
        // A clerk already at a till on the home land skips the walk and starts at AtTill. One
        // without a home, or at a till that serves by itself, leaves the occupation at once.
        Entity? chip = GetChip(e);
        if (e.resident?.land is not { isDestroyed: false } home) ToNextStateImmediate(e, 0);
        else if (!LandSystem.IsInLand(e.cell, home) || !IsTill(chip)) AddCommnadsToMoveToRegi(e);
        else if (IsAutoService(chip)) ToNextStateImmediate(e, 0);
        else (Till(e), e.ai.phase) = (chip, ClerkStep.AtTill);
    }

    public void UpdateBilling(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case ClerkStep.OnTheWay:
                HurryToTill(e);
                break;
            // This guarded case has to precede the plain AtTill below, which ends the work when
            // there is nobody to serve. The guard also assigns the clerk to the till.
            case ClerkStep.AtTill when CanServe(e):
                // CanServe has just matched the caller, so it isn't null. Moving the customer on
                // from Calling keeps the same call from being served twice.
                Caller(e)!.ai.phase = CustomerStep.Served;
                HandleAndSay(ai, BalloonFlags.Payment, BEHAVIOR_EQUIP_WAIT);
                // Played after the payment, this ends Serving, which is set right below while the
                // queue still runs.
                ai.AddCommandPhase(ClerkStep.Served);
                ai.phase = ClerkStep.Serving;
                break;
            case ClerkStep.AtTill:
                EndPhases(e);
                break;
            // An empty queue in this step means that the command leading to Served got lost, so
            // the clerk starts over instead of waiting for ever.
            case ClerkStep.Serving when ai.scripts.Count == 0:
                ai.phase = ClerkStep.OnTheWay;
                if (Config.DEBUG) Log.Info(e.human.name + " 会計でハマった");
                break;
            case ClerkStep.Served:
                ai.AddCommandWait(10);
                ai.nextState = STATE_STAND_BEHIND_REGI;
                ToNextState(e, 0);
                // Keeps the next update from queueing the wait and the state change again.
                ai.phase = ClerkStep.Done;
                break;
        }
    }

    private void HurryToTill(Entity e)
    {
        AIComponent ai = e.ai;
        // Closing time or a lost home ends the walk even with commands left; otherwise the queue
        // has to be empty before the place is checked.
        if (e.resident?.land is not { isDestroyed: false } home || home.land.houseData.isPastClosing) EndPhases(e);
        else if (ai.scripts.Count == 0)
        {
            Entity? chip = GetChip(e);
            if (LandSystem.IsInLand(e.cell, home) && IsTill(chip)) (Till(e), ai.phase) = (chip, ClerkStep.AtTill);
            else if (!AddCommnadsToMoveToRegi(e)) ai.phase = PhaseDone;
        }
        // Checked on each update of the walk, so a till that starts to serve by itself stops a
        // clerk midway.
        if (!IsAutoService(Find(e, BKL.REGI_ENTITY_ID))) return;
        StopAndForget(e);
        ToNextStateImmediate(e, 0);
    }

    /// <summary>
    /// The till comes first, and -1 means that no place was given. A clerk may thus be assigned
    /// although no caller is waiting; LeaveTill undoes that on exit.
    /// </summary>
    private static bool CanServe(Entity e) =>
        Till(e) is { isDestroyed: false, hasFacility: true } till && till.facility.AssignStaff(e) != -1
        && Caller(e) is { isDestroyed: false, ai: { state: STATE_SHOPPING or STATE_VISIT_TOWN, phase: CustomerStep.Calling } };

    public void ExitBilling(Entity e)
    {
        LeaveTill(e);
        e.ai.bl.Remove(BKL.REGI_ENTITY_ID);
    }

    private static void LeaveTill(Entity e)
    {
        // Staff is released only where the chip is still a till, as it may have been removed or
        // replaced meanwhile.
        if (Till(e) is { isDestroyed: false, hasFacility: true } till && IsTill(till)) till.facility.UnassignStaff(e);
        Till(e) = Caller(e) = null;
        e.human.FlagOff(FLAG_DASH);
    }

    private static readonly Occupation atTill_ = new(STATE_STAND_BEHIND_REGI, "レジ待機中")
    {
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterStandBehindRegi(e),
        Update = static (ai, e) => ai.UpdateStandBehindRegi(e),
        Exit = static (ai, e) => ai.ExitStandBehindRegi(e),
    };

    public void EnterStandBehindRegi(Entity e)
    {
        Entity? chip = GetChip(e);
        if (!IsTill(chip))
        {
            // The answer isn't needed: on failure the call has already asked for the next state.
            AddCommnadsToMoveToRegi(e);
            return;
        }
        Till(e) = chip;
        e.ai.phase = StandingStep.AtTill;
    }

    public void UpdateStandBehindRegi(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == StandingStep.AtTill)
        {
            // Leaving billing gave up the staff place, so it is taken anew here; a refusal ends
            // the standing.
            if (Till(e) is { isDestroyed: false, hasFacility: true } till && till.facility.AssignStaff(e) != -1)
            {
                // Standing time counts from the assignment, not from the walk. It ends early when
                // the house closes or is gone.
                Spent(e) = 0;
                ai.phase = StandingStep.Standing;
            }
            else EndPhases(e);
        }
        else if (ai.phase == StandingStep.Standing && (++Spent(e) > StandingFrames || e.resident?.houseData is not { } house || house.isPastClosing))
            EndPhases(e);
    }

    public void ExitStandBehindRegi(Entity e)
    {
        LeaveTill(e);
        Spent(e) = 0;
    }
}
