/*
 * Leads a fallen person from the collapse back to their feet, and a rescuer through fetching them.
 * Both sides are step machines in ai.phase, run by UpdateDown and UpdateRescue, and they write to
 * each other: the rescuer moves the wounded to Carried and later to Recovering, while the wounded
 * checks that the rescuer is still in STATE_RESCUE. SearchAndRescue ties the pair together, the
 * rescuer's subject2 pointing to the wounded and the wounded's subject to the rescuer. If the
 * clock runs out first, ReturnByItself takes a life and sends the person home or to the
 * end-of-life step.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// The fallen, and who carries them home.
public sealed partial class AISystem
{
    /// <summary>
    /// The order of the numbers matters: UpdateRescue takes anything above Lying to mean that the
    /// wounded is no longer there to be picked up.
    /// </summary>
    internal static class DownStep { public const int Fall = 0, Lying = 1, Carried = 2, Landed = 3, Recovering = 4, EndOfLife = 5; }
    private static class RescueStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, PickingUp = 3, TakeHome = 4, OnTheWayHome = 5, AtHome = 6; }

    private const int DownFrames = Define.WOUNDED_TIME_OUT_SECONDS * FramesPerSecond;
    private const int ComebackFrames = Define.WOUNDED_COMEBACK_TIME_SECONDS * FramesPerSecond;

    /// <summary>
    /// The field has two uses: for the wounded subject2 is the clock, for a rescuer it is the
    /// wounded person. Calling this or DestroyDownMarks on a rescuer would hit the wrong entity.
    /// </summary>
    private static ref Entity? Clock(Entity wounded) => ref wounded.ai.subject2;
    private static ref Entity? Stars(Entity wounded) => ref wounded.ai.subject4;

    /// <summary>Those for whom the screen of the last moments has opened. It opens again after loading.</summary>
    private readonly HashSet<Entity> dying_ = [];

    private static readonly Occupation lyingWounded_ = new(STATE_DOWN, "ダウン中")
    {
        Ignores = Occupation.Callers.All,
        KeepsCustomersWaiting = static _ => true,
        GivesWayTo = Occupation.Calls.None,
        Enter = static (ai, e) => ai.EnterDown(e),
        Update = static (ai, e) => ai.UpdateDown(e),
        Exit = static (ai, e) => ai.ExitDown(e),
        UpdateVisitor = static (ai, e) => ai.UpdateVisitorDown(e),
    };

    /// <summary>
    /// Only clears away what the person was doing. The marks and the Wound event come with the Fall
    /// step in UpdateDown.
    /// </summary>
    public void EnterDown(Entity e)
    {
        StopCompletely(e);
        // The stars over their head take its place.
        DropGatherableIfCarrying(e);
        // Who was given a post while they fell would get up and go there.
        e.ai.RemoveAllCommands(SCR_STATE);
        if (IsOnVehicle(e)) ReturnVehicle(e);
    }

    public void UpdateDown(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case DownStep.Fall:
                Collapse(e);
                ai.phase = DownStep.Lying;
                break;
            case DownStep.Lying:
                // The value is compared before it is lowered: from 2 the updates see 2, 1 and 0,
                // and the third sends the person home. A missing clock does so at once.
                if (Clock(e) is not { isDestroyed: false } clock || clock.effect.value1-- <= 0) ReturnByItself(e);
                break;
            case DownStep.Carried:
                // Carried serves both a flight home, which has a projectile, and a rescue. With
                // neither, the person falls anew, with fresh marks, a full clock and another Wound
                // event.
                if (!e.hasProjectile && GetRescuer(e) is not { ai.state: STATE_RESCUE })
                {
                    ai.phase = DownStep.Fall;
                    // Else the wounded would go on following a rescuer who has fallen, and whoever comes next couldn't take them up.
                    e.position.parent = null;
                    e.Show();
                }
                break;
            case DownStep.Landed:
                apdat_.AddReturnTownPopup(e);
                ai.bi[BKI.COMEBACK_COUNTER] = 0;
                e.Hide();
                ai.phase = DownStep.Recovering;
                break;
            case DownStep.Recovering:
                // SetDown enters Recovering without passing Landed, so the counter may not exist
                // yet and is read as 0. If ComebackFrames were 3, the counts 0, 1 and 2 would wait
                // and the fourth update would get the person up.
                int counter = ai.bi.Get(BKI.COMEBACK_COUNTER, 0);
                ai.bi[BKI.COMEBACK_COUNTER] = counter + 1;
                if (counter < ComebackFrames) break;
                // One hit point is enough to work: a town whose people have all fallen must be able to build its first spring.
                if (Param.GetValue(e, Param.HP) < 1) Param.SetValue(e, Param.HP, 1, force: false);
                e.Show();
                ToNextState(e, 0);
                break;
            case DownStep.EndOfLife:
                AwaitRevival(e);
                break;
            default:
                LieOn(e);
                break;
        }
    }

    /// <summary>Notes which monster felled somebody: if they die of it, the player reads its name.</summary>
    internal static void RememberFall(Entity human, MonsterData? monster)
    {
        // Without a monster an earlier id is left as it is; ExitDown is what clears it.
        if (monster != null) human.ai.bi[BKI.FELLED_BY] = monster.id;
    }

    internal static MonsterData? GetWhoFelled(Entity human) => human.ai.bi.ContainsKey(BKI.FELLED_BY) ? Data.monsterData[human.ai.bi[BKI.FELLED_BY]] : null;

    private void Collapse(Entity e)
    {
        PositionComponent position = e.position;
        Stars(e) = world_.CreateEffect(position.x, position.y + 17, position.z, EffectIds.PIYOPIYO, loop: true);
        Animate(e, BEHAVIOR_DOWN);
        // This effect is the timer as well as the picture, since Lying counts down its value1.
        // Destroying it while the person is still in Lying ends the wait.
        Clock(e) = world_.CreateEffect(
            position.x, position.y - 2, position.z, EffectComponent.TYPE_TIME, DownFrames, AppData.RSRES_COM, ResCom.DigitsClock, loop: true);
        e.ai.RemoveAllCommands();
        e.ai.AddCommandFukidashi(BalloonFlags.Down);
        world_.Send(EventType.Wound, e);
    }

    /// <summary>Called when nobody has rescued a resident, who then gets home without help. That costs a life.</summary>
    private void ReturnByItself(Entity e)
    {
        AIComponent ai = e.ai;
        // Taken off the list first, so that SearchAndRescue doesn't send somebody after a person
        // who is leaving.
        world_.GetSystem<TownSystem>().RemoveWounded(e);
        DestroyDownMarks(e);
        // A Life of -1 is not counted down. Otherwise 3 becomes 2 and the person flies home, while
        // 1 becomes 0 and leads to EndOfLife without a flight.
        if (Param.GetValue(e, Param.Life) != -1)
        {
            Param.SubValue(e, Param.Life, 1);
            if (Param.GetValue(e, Param.Life) < 1)
            {
                ai.phase = DownStep.EndOfLife;
                return;
            }
        }
        // The flight starts before the step changes, because Carried goes back to Fall if it finds
        // neither projectile nor rescuer.
        FlyToTown(e);
        ai.phase = DownStep.Carried;
    }

    /// <summary>Somebody without a life left gets the screen of the last moments, which removes them or gives them new lives.</summary>
    private void AwaitRevival(Entity e)
    {
        if (Param.GetValue(e, Param.Life) < 1)
        {
            // This step runs at every update, and Add is true only the first time, so the screen
            // opens once.
            if (dying_.Add(e)) Open(SubForm.CreateEndOfLife(e));
            return;
        }
        dying_.Remove(e);
        FlyToTown(e);
        e.ai.phase = DownStep.Carried;
    }

    private static Entity? GetRescuer(Entity e)
    {
        // Until TakeHome sets the parent, the rescuer is known only through ai.subject, which
        // SearchAndRescue fills in.
        Entity? rescuer = e.position.parent.IsAlive() ? e.position.parent : e.ai.subject;
        return rescuer is { isDestroyed: false, hasHuman: true } ? rescuer : null;
    }

    /// <summary>Gives the right step to somebody who is down, but in a step that isn't one of <see cref="DownStep"/>.</summary>
    private void LieOn(Entity e)
    {
        // The effect types are checked because these fields can hold entities other than the
        // marks. One surviving mark is enough for Lying; with none the person goes on to
        // Recovering.
        if (Clock(e) is { isDestroyed: false, effect.type: EffectComponent.TYPE_TIME }
            || Stars(e) is { isDestroyed: false, effect.type: EffectComponent.TYPE_NORMAL })
        {
            world_.Send(EventType.Wound, e);
            e.ai.phase = DownStep.Lying;
            return;
        }
        // A counter already under way is kept, so the recovery doesn't start over.
        if (!e.ai.bi.ContainsKey(BKI.COMEBACK_COUNTER)) e.ai.bi[BKI.COMEBACK_COUNTER] = 0;
        e.ai.phase = DownStep.Recovering;
    }

    private static void DestroyDownMarks(Entity e)
    {
        Clock(e)?.Destroy();
        Stars(e)?.Destroy();
        Clock(e) = Stars(e) = null;
    }

    /// <summary>
    /// The state can be left from any step, so this undoes whatever one of them may have set up:
    /// marks, parent, hiding and counters.
    /// </summary>
    public void ExitDown(Entity e)
    {
        DestroyDownMarks(e);
        dying_.Remove(e);
        e.ai.subject = null;
        e.position.parent = null;
        e.Show();
        e.ai.bi.Remove(BKI.COMEBACK_COUNTER);
        e.ai.bi.Remove(BKI.FELLED_BY);
        e.ai.phaseBackup = 0;
    }

    public bool SearchAndRescue(Entity e)
    {
        if (!CanRescue(e) || e.resident?.town is not { isDestroyed: false } town) return false;
        TownSystem towns = world_.GetSystem<TownSystem>();
        if (towns.GetWoundeds(town.town.id).Find(wounded => wounded.IsAlive()) is not { } wounded) return false;
        // Gathering holds a reservation and sleep has to be ended properly, so both are wound up
        // before the state changes.
        if (e.ai.state == STATE_GATHER) CancelMaterialGatherReserve(world_, e);
        else if (e.ai.state == STATE_SLEEP) WakeUp(e);
        towns.RemoveWounded(wounded);
        StopAndForget(e);
        e.ai.priorityState = e.ai.nextState = AIComponent.NoState;
        ChangeState(e, STATE_RESCUE, 0);
        // The links are written after the change of state, since exit handlers clear these fields,
        // as ExitRescue does with subject2.
        e.ai.subject2 = wounded;
        wounded.ai.subject = e;
        return true;
    }

    private static bool CanRescue(Entity e) =>
        !e.human.Check(FLAG_LOOKOUT | FlagsAway | FLAG_DISPATCH)
        && Occupation.Hears(e, Occupation.Callers.Rescuers)
        && e.ai.priorityState != STATE_EXPLORE
        && Param.GetValue(e, Param.HP) > 0;

    private static readonly Occupation rescuing_ = new(STATE_RESCUE, "救助中")
    {
        Ignores = Occupation.Callers.All,
        KeepsCustomersWaiting = static _ => true,
        GivesWayTo = Occupation.Calls.None,
        Update = static (ai, e) => ai.UpdateRescue(e),
        Exit = static (ai, e) => ai.ExitRescue(e),
    };

    public void UpdateRescue(Entity e)
    {
        AIComponent ai = e.ai;
        // The other steps are waits, ended by a queued phase command.
        if (ai.phase is not (RescueStep.Go or RescueStep.Arrived or RescueStep.TakeHome or RescueStep.AtHome)) return;
        // The wounded must still be down, and until the pick-up must also be lying there. After
        // Arrived the second test is dropped, because the rescuer has then set Carried themselves.
        if (ai.subject2 is not { isDestroyed: false, ai.state: STATE_DOWN } wounded || (ai.phase <= RescueStep.Arrived && wounded.ai.phase > DownStep.Lying))
        {
            ToNextState(e, 0);
            // The number after each acting step is one that the first check turns away, as with 2
            // to 3 or 6 to 7, so a rescue that was called off doesn't act again.
            ai.phase++;
            return;
        }
        switch (ai.phase)
        {
            case RescueStep.Go:
                ai.AddCommandMoveRoute(wounded.position);
                ai.AddCommandPhase(RescueStep.Arrived);
                e.human.FlagOn(FLAG_DASH);
                Animate(e, BEHAVIOR_EQUIP_DASH);
                ai.phase = RescueStep.OnTheWay;
                break;
            case RescueStep.Arrived:
                // The clock goes and the phase leaves Lying in the same step; a person still in
                // Lying without a clock would set off home alone.
                DestroyDownMarks(wounded);
                wounded.ai.phase = DownStep.Carried;
                ai.AddCommandChangeAnime(BEHAVIOR_HAND);
                ai.AddCommandFukidashi(BalloonFlags.Rescue);
                ai.AddCommandWait(20);
                ai.AddCommandPhase(RescueStep.TakeHome);
                ai.phase = RescueStep.PickingUp;
                break;
            case RescueStep.TakeHome:
                TakeHome(e, wounded);
                ai.phase = RescueStep.OnTheWayHome;
                break;
            case RescueStep.AtHome:
                SetDown(e, wounded);
                break;
        }
    }

    private static void TakeHome(Entity e, Entity wounded)
    {
        // The wounded is hidden and follows the rescuer as a child, while the head image in
        // IMG_LIFT shows who is being carried.
        wounded.position.parent = e;
        wounded.Hide();
        e.human.imgIds[IMG_LIFT] = wounded.human.job.imgHeads[wounded.human.gender];
        e.human.FlagOff(FLAG_DASH);
        Animate(e, BEHAVIOR_RESCUE_WALK);
        // Without a town hall no route is queued, and the wounded is set down where the rescuer
        // stands.
        if (GetTownhall(e)?.cell is { } home) MoveRoute(e, home.xi, home.yi);
        e.ai.AddCommandPhase(RescueStep.AtHome);
    }

    private static void SetDown(Entity e, Entity wounded)
    {
        wounded.position.parent = null;
        Param.SetValue(wounded, Param.HP, 1, force: false);
        wounded.ai.AddCommandFukidashi(BalloonFlags.Saved);
        // Set before the rescuer changes state: a person still in Carried would see a rescuer no
        // longer in STATE_RESCUE and fall again.
        wounded.ai.phase = DownStep.Recovering;
        Animate(e, BEHAVIOR_EQUIP_WALK);
        ChangeState(e, STATE_WANDER, 0);
    }

    /// <summary>
    /// The wounded is not touched here. If they were being carried, their own Carried step notices
    /// that the rescue is over.
    /// </summary>
    public void ExitRescue(Entity e)
    {
        e.ai.subject2 = null;
        e.human.FlagOff(FLAG_DASH);
    }
}
