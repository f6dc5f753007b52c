/*
 * Runs two indoor duties, study at a laboratory and a ruler's audience, as small state machines
 * over ai.phase. The Enter methods queue the walk, the queued commands set the phase on arrival,
 * and the Update methods act on the phase they find. In an audience, ruler and visitor signal
 * through the visitor's phase: the visitor shows Calling, and the ruler answers by setting Served.
 * ExitWelcoming clears the flag, the count and the caller.
 */
using model.research;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Researchers at their lab, and kings at their audience.
public sealed partial class AISystem
{
    private static class ResearchStep { public const int OnTheWay = 0, Arrived = 1, Studying = 2, Done = 3; }
    /// <summary>
    /// SittingDown and Greeting fill the time until a queued phase command sets the next step;
    /// UpdateWelcoming returns at once for them.
    /// </summary>
    private static class AudienceStep { public const int OnTheWay = 0, Arrived = 1, SittingDown = 2, Waiting = 3, Greeting = 4, Ending = 5; }

    /// <summary>
    /// The count is raised before it is compared, so with 100 the ruler leaves on the 101st waiting
    /// update without a visitor.
    /// </summary>
    private const int AudienceFrames = 100;

    private static readonly Occupation researching_ = new(STATE_RESEARCHING, "研究中")
    {
        Ignores = Occupation.Callers.Farmers | Occupation.Callers.Rescuers | Occupation.Callers.Fighters,
        Uses = Occupation.Building.Worker,
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterResearching(e),
        Update = static (ai, e) => ai.UpdateResearching(e),
    };

    public void EnterResearching(Entity e)
    {
        AIComponent ai = e.ai;
        if (!ai.bl.ContainsKey(BKL.LAB_ENTITY_ID)) return;
        // An id whose entity is gone is forgotten, and no walk is queued. Whoever already stands
        // on the laboratory skips the walk.
        if (Find(e, BKL.LAB_ENTITY_ID) is not { } lab) ai.bl.Remove(BKL.LAB_ENTITY_ID);
        else if (GetChip(e) == lab) ai.phase = ResearchStep.Arrived;
        else WalkTo(e, lab.position, ResearchStep.Arrived);
    }

    public void UpdateResearching(Entity e)
    {
        // Researchers leave when they belong to a party, as the party waits for them. Their study goes on meanwhile.
        if (e.human.Check(FLAG_CONQUEST))
        {
            StopAndForget(e);
            ChangeState(e, STATE_CONQUERING, 0);
            return;
        }
        // The study may have ended while the researcher was away.
        if (IsCheckDue(e.ai.loopCounter) && world_.GetSystem<ResearchSystem>().SearchHumanResearch(e) is not { state: Research.State.Running })
            OnResearchCompleted(e);
        if (e.ai.phase == ResearchStep.Arrived)
        {
            // Researchers sit down in front of the desk, so that both can be seen.
            if (Find(e, BKL.LAB_ENTITY_ID) is { } lab)
            {
                e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
                e.ai.AddCommandMoveRoute(FacilitySystem.GetUserPosition(lab));
            }
            e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_SIT);
            // Set at once rather than by a queued command: if the phase stayed at Arrived, the
            // next update would queue the walk and the seat again.
            e.ai.phase = ResearchStep.Studying;
        }
        else if (e.ai.phase == ResearchStep.Done) ChangeState(e, STATE_WANDER, 0);
    }

    private static readonly Occupation welcoming_ = new(STATE_WELCOMING, "歓迎中")
    {
        GivesWayTo = Occupation.Calls.None,
        AlsoTo = [STATE_WELCOMING, STATE_DELETE, STATE_SHOPPING, STATE_SURVEYING, STATE_COLLECTING, STATE_RAIDING, STATE_TALKING, STATE_DATING],
        Enter = static (ai, e) => ai.EnterWelcoming(e),
        Update = static (ai, e) => ai.UpdateWelcoming(e),
        Exit = static (ai, e) => ai.ExitWelcoming(e),
    };

    public void EnterWelcoming(Entity e)
    {
        if (SearchInLand(e.resident?.land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_STUDIO) is not { } studio)
        {
            GiveUpWelcoming(e, "王の間が無い");
            return;
        }
        e.human.FlagOn(FLAG_DASH);
        Vector3 place = FacilitySystem.GetUserPosition(studio, studio.direction?.dir ?? -1);
        e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_DASH);
        e.ai.AddCommandMoveRoute(place);
        // Comes last in the queue, so the phase changes after the walk. A route that isn't found
        // adds no steps but doesn't stop the queue, so Arrived alone doesn't prove that the hall
        // was reached.
        e.ai.AddCommandPhase(AudienceStep.Arrived);
    }

    private void GiveUpWelcoming(Entity e, string reason)
    {
        Log.Info($"[歓迎中] {e.human.name} -> {reason} -> 歓迎あきらめる");
        EndPhases(e);
    }

    public void UpdateWelcoming(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == AudienceStep.OnTheWay)
        {
            // The walk ends with a phase command, so an empty queue in this step means that the
            // commands were lost. The state is started anew, as the ruler would otherwise stand
            // still.
            if (ai.scripts.Count == 0) ChangeState(e, STATE_WELCOMING, 0);
            return;
        }
        if (ai.phase is not (AudienceStep.Arrived or AudienceStep.Waiting or AudienceStep.Ending)) return;
        if (e.resident?.houseData is not { } house)
        {
            GiveUpWelcoming(e, "土地が無い");
            return;
        }
        switch (ai.phase)
        {
            case AudienceStep.Arrived:
                TakeThrone(e);
                break;
            case AudienceStep.Waiting:
                Receive(e, house);
                break;
            case AudienceStep.Ending:
                // Whoever is calling by the end of the greeting is served too, without a greeting
                // of their own.
                if (IsWaiting(Caller(e))) Caller(e)!.ai.phase = CustomerStep.Served;
                ai.AddCommandFukidashi(BalloonFlags.WelcomeEnd);
                Spent(e) = 0;
                ai.phase = AudienceStep.Waiting;
                break;
        }
    }

    private void TakeThrone(Entity e)
    {
        AIComponent ai = e.ai;
        if (GetChip(e) is not { } chip)
        {
            GiveUpWelcoming(e, "王の間が無い");
            return;
        }
        ai.AddCommandRotate(FacilitySystem.GetUserDirection(chip));
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_SIT);
        ai.AddCommandPhase(AudienceStep.Waiting);
        Spent(e) = 0;
        // Holds UpdateWelcoming back until the queued command sets Waiting; the throne would
        // otherwise be taken again on the next update.
        ai.phase = AudienceStep.SittingDown;
    }

    /// <summary>Whether a visitor has come to the head of the queue, and calls.</summary>
    private static bool IsWaiting(Entity? visitor) => visitor is { isDestroyed: false, ai: { state: STATE_VISIT_TOWN, phase: CustomerStep.Calling } };

    private void Receive(Entity e, HouseData house)
    {
        AIComponent ai = e.ai;
        // The time limit and the closed house are tested before the visitor, so somebody who calls
        // on the very update that exceeds the limit isn't received.
        if (++Spent(e) > AudienceFrames || house.isClosed)
        {
            // A ruler who was called from exploring goes out again.
            ai.priorityState = HasToExplore(e) ? STATE_EXPLORE : AIComponent.NoState;
            ToNextStateImmediate(e, 0);
        }
        else if (IsWaiting(Caller(e)))
        {
            Caller(e)!.ai.phase = CustomerStep.Served;
            ai.AddCommandFukidashi(BalloonFlags.WelcomeStart);
            ai.AddCommandWait(20);
            ai.AddCommandPhase(AudienceStep.Ending);
            ai.phase = AudienceStep.Greeting;
        }
    }

    public void ExitWelcoming(Entity e)
    {
        e.human.FlagOff(FLAG_DASH);
        Spent(e) = 0;
        Caller(e) = null;
    }
}
