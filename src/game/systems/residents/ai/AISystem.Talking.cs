/*
 * Runs two occupations for couples: a chat and an outing to the date spot. DecideTalking pairs a
 * resident with an idle partner, stores each one's id with the other and puts both into
 * STATE_TALKING. From then on each side runs UpdateTalking for itself, with its own ai.phase, and
 * watches the partner's phase and state to keep in step. Houseowners wait while the partner walks;
 * after the chat, the host's side raises the couple's friendly value. UpdateDating is simpler, as
 * it handles one resident without looking at the partner.
 */
using model.resident;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Couples chat when they meet, and go out together.
public sealed partial class AISystem
{
    /// <summary>
    /// Waiting has to be 0, the phase that DecideTalking hands to ChangeState: an owner simply
    /// stays in it.
    /// </summary>
    private static class TalkStep { public const int Waiting = 0, Go = 1, OnTheWay = 2, Together = 3, Chatting = 4, Done = 5; }
    private static class DateStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Away = 3; }

    /// <summary>
    /// Each side steps this far from the middle of its cell, in opposite directions, so two in the
    /// same cell stand 12 apart.
    /// </summary>
    private const int TalkDistance = 6;

    /// <summary>
    /// Shared by all calls of GetCouples: a result is good until the next call.
    /// </summary>
    private static readonly List<Couple> couples_ = [];

    private static readonly Occupation talking_ = new(STATE_TALKING, "会話中")
    {
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterTalking(e),
        Update = static (ai, e) => ai.UpdateTalking(e),
        Exit = static (ai, e) => ai.ExitTalking(e),
    };

    public static bool DecideTalking(Entity e)
    {
        // A cell without a surface is refused too, since null isn't true.
        if (FamilySystem.IsChild(e) || HeightSystem.GetSurface(e.world, e.cell.xi, e.cell.yi)?.Check(MapChipData.FLAG_WANDER_TARGET) != true)
            return false;
        found_.Clear();
        // This walks through couples_ itself, so nothing called in the loop may call GetCouples:
        // refilling the list would break the enumeration.
        foreach (Couple couple in GetCouples(e))
            if (CoupleSystem.CanGetCloser(couple) && GetPartner(couple, e) is { } candidate && IsIdle(candidate))
                found_.Add(candidate);
        if (PickFound() is not { } partner) return false;
        // Both ids must be in place before the first ChangeState, because EnterTalking gives up at
        // once when it finds no partner.
        e.ai.bl[BKL.TALK_PARTNER_ENTITY_ID] = partner.id;
        partner.ai.bl[BKL.TALK_PARTNER_ENTITY_ID] = e.id;
        // ChangeState leaves queued commands alone, so the partner's wandering has to be stopped
        // beforehand.
        StopAndForget(partner);
        ChangeState(e, STATE_TALKING, 0);
        ChangeState(partner, STATE_TALKING, 0);
        return true;
    }

    /// <summary>
    /// The couples that somebody can be part of. For somebody with a family, that's only the family's couple. The next call fills the same list anew.
    /// </summary>
    private static List<Couple> GetCouples(Entity e)
    {
        couples_.Clear();
        if (e.world.GetSystem<FamilySystem>().SearchFamilyOfResident(e) is not { } family)
            couples_.AddRange(e.world.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(e));
        else if (family.Couple is { } couple) couples_.Add(couple);
        return couples_;
    }

    /// <summary>
    /// Expects e to be one of the two: for a stranger it would answer Resident1.
    /// </summary>
    private static Entity? GetPartner(Couple couple, Entity e) => couple.Resident1 == e ? couple.Resident2 : couple.Resident1;

    /// <summary>
    /// Wandering isn't enough: somebody with a next state or a standing duty has plans that a chat
    /// would upset.
    /// </summary>
    private static bool IsIdle(Entity e) => e is { isDestroyed: false, ai: { state: STATE_WANDER, nextState: 0, priorityState: 0 } };

    public void EnterTalking(Entity e)
    {
        // ChangeState has set the phase before this runs, so raising it to Go here holds. An owner
        // keeps Waiting.
        if (Find(e, BKL.TALK_PARTNER_ENTITY_ID) == null) ToNextStateImmediate(e, 0);
        else if (LandSystem.IsHouseowner(e)) Animate(e, BEHAVIOR_EQUIP_WAIT);
        else e.ai.phase = TalkStep.Go;
    }

    public void UpdateTalking(Entity e)
    {
        AIComponent ai = e.ai;
        Entity? partner = Find(e, BKL.TALK_PARTNER_ENTITY_ID);
        // The partner's state matters while waiting and just before the chat. Later it may differ:
        // whoever finishes first goes off to think, and the other must still get to Done.
        if (partner == null || (ai.phase is TalkStep.Waiting or TalkStep.Together && partner.ai.state != STATE_TALKING))
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        switch (ai.phase)
        {
            // Owners wait at home. When both have a house, they'd wait for each other for ever.
            case TalkStep.Waiting when partner.ai.phase == TalkStep.Waiting:
                // The first of the two to be updated sets out; the other then sees a phase other
                // than Waiting and stays.
                ai.phase = TalkStep.Go;
                break;
            case TalkStep.Go:
                GoToPartner(e, partner);
                ai.AddCommandPhase(TalkStep.Together);
                ai.phase = TalkStep.OnTheWay;
                break;
            case TalkStep.Together:
                Chat(e, IsHost(e, partner));
                // Wakes an owner who has been waiting, whose next update then starts their half of
                // the chat. A partner still walking gets to Together by their own command.
                if (partner.ai.phase == TalkStep.Waiting) partner.ai.phase = TalkStep.Together;
                ai.phase = TalkStep.Chatting;
                break;
            case TalkStep.Done:
                // One side alone may do this, or a chat would count twice. Of two owners with the
                // ids 4 and 9, IsHost picks 4.
                if (IsHost(e, partner)) GetFriendlier(e, partner);
                ChangeState(e, STATE_THINKING, 0);
                break;
        }
    }

    private void GoToPartner(Entity e, Entity partner)
    {
        // The caller queues Together after this in any case, so a teleport leads on to the chat
        // like a walk. The goal is the partner's cell at this moment; later moves aren't followed.
        if (UseTeleportIfSatisfyConditions(e, partner.cell.xi, partner.cell.yi)) return;
        MapComponent map = world_.map;
        if (CanMoveInAir(e))
            e.ai.AddCommandFly(
                partner.cell.xi * map.stepX, partner.cell.yi * map.stepZ, 0, e.cell.xi * map.stepX, (int)e.position.y, e.cell.yi * map.stepZ, first: true);
        else MoveRoute(e, partner.cell.xi, partner.cell.yi);
        Animate(e, BEHAVIOR_EQUIP_WALK);
    }

    /// <summary>When both have a house, only one of them is the host.</summary>
    private static bool IsHost(Entity e, Entity partner) =>
        LandSystem.IsHouseowner(e) && !(LandSystem.IsHouseowner(partner) && partner.id < e.id);

    /// <summary>
    /// Both sides queue the same waits, 10 + 20 + 30, so that the halves last equally long. With
    /// the middle at z = 100, the host stands at 94 and the guest at 106.
    /// </summary>
    private void Chat(Entity e, bool isHost)
    {
        AIComponent ai = e.ai;
        int z = e.cell.yi * world_.map.stepZ;
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        ai.AddCommandMove(e.cell.xi * world_.map.stepX, isHost ? z - TalkDistance : z + TalkDistance);
        ai.AddCommandRotate(isHost ? Direction.DOWN : Direction.UP);
        ai.AddCommandChangeAnime(BEHAVIOR_TALK);
        ai.AddCommandWait(10);
        if (isHost) ai.AddCommandFukidashi(BalloonFlags.Talking);
        ai.AddCommandWait(20);
        if (LandSystem.IsLodger(e)) ai.AddCommandFukidashi(BalloonFlags.Talking);
        ai.AddCommandWait(30);
        ai.AddCommandPhase(TalkStep.Done);
    }

    private void GetFriendlier(Entity e, Entity partner)
    {
        // The couple is looked up afresh, and if it's gone by now, nothing rises.
        if (GetCouples(e).FirstOrDefault(couple => GetPartner(couple, e) == partner) is not { } couple) return;
        // Skill values of 2 and 3 give a rise of 6. The old value is kept for the log, as the next
        // call changes it.
        int rise = 1 + DateSystem.GetFriendlySkillValue(e) + DateSystem.GetFriendlySkillValue(partner), before = couple.FriendlyValue;
        CoupleSystem.IncreaseFriendlyValue(couple, rise);
        PositionComponent a = e.position, b = partner.position;
        world_.CreateEffect((a.x + b.x) / 2, (a.y + b.y) / 2 + 40, (a.z + b.z) / 2, ResEffect.Images.Hearts);
        Log.Info($"[親密度UP] {e.human.name} x {partner.human.name} +{rise} {before} -> {couple.FriendlyValue}");
    }

    /// <summary>
    /// Removes one side's id; the partner drops theirs on leaving the state.
    /// </summary>
    public void ExitTalking(Entity e) => e.ai.bl.Remove(BKL.TALK_PARTNER_ENTITY_ID);

    private Entity? SearchDateSpot()
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility).entities)
            if (facility.mapChip?.data.IsDateSpot == true) return facility;
        return null;
    }

    private static readonly Occupation dating_ = new(STATE_DATING, "デート中")
    {
        Ways = [DateStep.OnTheWay],
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        Update = static (ai, e) => ai.UpdateDating(e),
        Exit = static (ai, e) => ai.ExitDating(e),
    };

    /// <summary>Leads a resident to the date spot, where they fade from sight. If the realm has no date spot any more, they fade where they stand.</summary>
    public void UpdateDating(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase == DateStep.Go)
        {
            if (SearchDateSpot() is { } spot)
            {
                ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
                ai.AddCommandMoveRoute(spot.position);
            }
            ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
            // Also queued without a spot, so the phase moves on either way.
            ai.AddCommandPhase(DateStep.Arrived);
            ai.phase = DateStep.OnTheWay;
        }
        else if (ai.phase == DateStep.Arrived)
        {
            ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.FadeOutAndHide, 20);
            // Away has no step of its own: the resident stays hidden until something changes the
            // state, and ExitDating shows them again.
            ai.phase = DateStep.Away;
        }
    }

    public void ExitDating(Entity e)
    {
        ComeIntoSight(e);
        if (SearchDateSpot() is { } spot) e.position.Set(spot.position.x, spot.position.y, spot.position.z);
    }
}
