using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Researchers at their lab, and kings at their audience.
public sealed partial class AISystem
{
    private const int AudienceFrames = 100;

    public void EnterResearching(Entity e)
    {
        AIComponent ai = e.ai;
        if (!ai.bl.ContainsKey(BKL.LAB_ENTITY_ID)) return;
        if (Find(e, BKL.LAB_ENTITY_ID) is not { } lab) ai.bl.Remove(BKL.LAB_ENTITY_ID);
        else if (GetChip(e) == lab) ai.phase = 1;
        else WalkTo(e, lab.position, 1);
    }

    public void UpdateResearching(Entity e)
    {
        if (e.ai.phase == 1)
        {
            e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_SIT);
            e.ai.phase = 2;
        }
        else if (e.ai.phase == 3) ChangeState(e, STATE_WANDER, 0);
    }

    public void ExitResearching(Entity e) { }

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
        e.ai.AddCommandMoveRoute(place, 0, false, false);
        e.ai.AddCommandPhase(1, false);
    }

    private void GiveUpWelcoming(Entity e, string reason)
    {
        Log.Info($"[歓迎中] {e.human.name} -> {reason} -> 歓迎あきらめる");
        EndPhases(e);
    }

    public void UpdateWelcoming(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == 0)
        {
            if (ai.scripts.Count == 0) ChangeState(e, STATE_WELCOMING, 0);
            return;
        }
        if (ai.phase is not (1 or 3 or 5)) return;
        if (e.resident?.houseData is not { } house)
        {
            GiveUpWelcoming(e, "土地が無い");
            return;
        }
        switch (ai.phase)
        {
            case 1:
                TakeThrone(e);
                break;
            case 3:
                Receive(e, house);
                break;
            case 5:
                if (IsWaiting(ai.subject2)) ai.subject2!.ai.phase = 8;
                ai.AddCommandFukidashi(BalloonFlags.WelcomeEnd);
                ai.work1 = 0;
                ai.phase = 3;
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
        ai.AddCommandRotate(FacilitySystem.GetUserDirection(chip), false);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_SIT);
        ai.AddCommandPhase(3, false);
        ai.work1 = 0;
        ai.phase = 2;
    }

    /// <summary>A visitor at the head of its queue.</summary>
    private static bool IsWaiting(Entity? visitor) => visitor is { isDestroyed: false, ai: { state: STATE_VISIT_TOWN, phase: 7 } };

    private void Receive(Entity e, HouseData house)
    {
        AIComponent ai = e.ai;
        if (++ai.work1 > AudienceFrames || house.isClosed)
        {
            ai.priorityState = 0;
            ToNextStateImmediate(e, 0);
        }
        else if (IsWaiting(ai.subject2))
        {
            ai.subject2!.ai.phase = 8;
            ai.AddCommandFukidashi(BalloonFlags.WelcomeStart);
            ai.AddCommandWait(20, false, false);
            ai.AddCommandPhase(5, false);
            ai.phase = 4;
        }
    }

    public void ExitWelcoming(Entity e)
    {
        e.human.FlagOff(FLAG_DASH);
        e.ai.work1 = 0;
        e.ai.subject2 = null;
    }
}
