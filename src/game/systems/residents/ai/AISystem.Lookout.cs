/*
 * Sends a creature up the tower that is its post, has it look about during the watch hours and
 * lets it sleep at other times. EnterLookout sends the wounded to recover first, else it queues
 * the climb, whose last command sets the phase OnWatch. UpdateLookout checks in every phase for a
 * conquest and a lost post, and does the rest in OnWatch. ExitLookout brings the creature down or
 * cancels the climb, while AbortLookout gives up the post.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Watch on a tower: by night awake, by day asleep.
public sealed partial class AISystem
{
    private static class LookoutStep { public const int Climbing = 0, OnWatch = 1, Attacked = 2; }

    /// <summary>The watch begins at 19 o'clock. Raiders come from 20 o'clock on, and only go for a tower if somebody stands on it by then.</summary>
    private static bool IsWatch() => apdat_.IsNight() || apdat_.GetHour() == AppData.HOUR_NIGHT;

    private static readonly Occupation onWatch_ = new(STATE_LOOKOUT, "見張中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers | Occupation.Callers.Rescuers | Occupation.Callers.Fighters,
        Uses = Occupation.Building.Worker,
        Ways = [LookoutStep.Climbing],
        IsDuty = true,
        IsPost = true,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterLookout(e),
        Update = static (ai, e) => ai.UpdateLookout(e),
        Exit = static (ai, e) => ai.ExitLookout(e),
    };

    /// <summary>
    /// A health rate of 99 or less leads to recovery first, if a facility is available. Otherwise
    /// even the wounded go on watch.
    /// </summary>
    public void EnterLookout(Entity e)
    {
        if (Param.GetRate(e, Param.HP) <= 99 && SearchAvailableRecoveryHpFacility(e) is { } facility)
        {
            e.ai.bl[BKL.RECOVERY_FACILITY_ENTITY_ID] = facility.id;
            ChangeState(e, STATE_RECOVERY, 0);
            return;
        }
        // IsChipOf is false for null, so a missing post or tower ends in AbortLookout. Who already
        // stands on the tower skips the climb.
        Entity? tower = e.human.staffId == -1 ? null : world_.GetEntity(e.human.staffId);
        if (!IsChipOf(tower, MapChipData.CATEGORY_TOWER) || GetChip(e) is not { } chip) AbortLookout(e);
        else if (chip == tower) e.ai.phase = LookoutStep.OnWatch;
        else ClimbTower(e, tower!);
    }

    private void ClimbTower(Entity e, Entity tower)
    {
        AIComponent ai = e.ai;
        MapComponent map = world_.map;
        MapChipData data = tower.mapChip.data;
        int dir = tower.direction.dir;
        // The ladder is on the side opposite to the tower's direction, so whoever turns to dir
        // there faces the tower.
        Vector2D<int> ladder = GetLadderPosition(map, tower, tower.cell.xi, tower.cell.yi, Direction.OFFSETS[Direction.Invert(dir)]);
        Animate(e, BEHAVIOR_EQUIP_WALK);
        ai.AddCommandMoveRoute(ladder.x, ladder.y);
        ai.AddCommandRotate(dir);
        // Stays on for the climb and the step onto the platform. If the climb is broken off,
        // ExitLookout has to clear it.
        ai.AddCommandFlagOn(FLAG_HEIGHT_NO_EFFECT);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_CLIMB);
        ai.AddCommandClimb(data.height);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        // Moves the standing point back on towers larger than one cell. With a width of 2 and a
        // stepX of 30, (int)(1 * 30 / 1.5) = 20 is subtracted; with a width of 1, nothing.
        ai.AddCommandMove(
            tower.cell.xi * map.stepX - (int)((data.sizeWidth - 1) * map.stepX / 1.5),
            tower.cell.yi * map.stepZ - (int)((data.sizeHeight - 1) * map.stepZ / 1.5));
        ai.AddCommandFlagOff(FLAG_HEIGHT_NO_EFFECT);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        ai.AddCommandRotate(Direction.Invert(dir));
        ai.AddCommandPhase(LookoutStep.OnWatch);
    }

    public void UpdateLookout(Entity e)
    {
        if (e.human.Check(FLAG_CONQUEST))
        {
            // The queued climb must go first, or its commands would run on in the new state.
            e.ai.RemoveAllCommands();
            StopCompletely(e);
            ChangeState(e, STATE_CONQUERING, 0);
        }
        else if (e.human.staffId == -1) AbortLookout(e);
        else if (e.ai.phase != LookoutStep.OnWatch) return;
        else if (!IsWatch())
        {
            // Who doesn't sleep just stays on the tower until the next watch.
            if (!e.human.IsDontSleep) Sleep(e);
        }
        else if (frame_ % CheckInterval == 0 && Random.Hits(30))
        {
            // Turning and speaking are drawn separately, so either can happen without the other.
            if (Random.Hits(50)) e.ai.AddCommandRotate(Random.Hits(50) ? Direction.RIGHT : Direction.DOWN);
            Animate(e, BEHAVIOR_EQUIP_LOOKOUT);
            if (Random.Hits(30)) FukidashiSystem.Say(e, BalloonFlags.Lookout);
        }
    }

    public void ExitLookout(Entity e)
    {
        // The phase alone isn't enough: the tower may no longer be under the creature, and then
        // there is no ladder to go down.
        if (e.ai.phase == LookoutStep.OnWatch && IsChipOf(GetChip(e), MapChipData.CATEGORY_TOWER)) DownLadder(e);
        else
        {
            // Who is called away while climbing up would walk on in the air, or climb for ever.
            e.human.FlagOff(FLAG_HEIGHT_NO_EFFECT);
            e.ai.RemoveAllCommands();
        }
    }

    public void AbortLookout(Entity e)
    {
        AIComponent ai = e.ai;
        // Cleared before the change of state below, so that no planned or preferred state is left
        // to lead back to the watch.
        ai.nextState = ai.priorityState = AIComponent.NoState;
        e.human.FlagOff(FLAG_LOOKOUT);
        ai.RemoveAllCommands();
        // The climb may have been under way, so the creature is put back on the ground.
        e.position.y = 0;
        StopCompletely(e);
        ToNextStateImmediate(e, 0);
    }
}
