/*
 * Runs two jobs of residents: harvesting a field and bringing an animal to a pasture. A Decide
 * method picks the targets, and the Occupation records tie each state to the methods that run it.
 * Field work is queued whole as commands on entry, so its update only watches for an empty queue,
 * while the capture moves through ai.phase. Targets are kept as ids in ai.bl and looked up again
 * when needed, because an entity may be gone by then; the exit methods remove those ids.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Work in the fields and with animals.
public sealed partial class AISystem
{
    /// <summary>
    /// The order counts: capturing_ keeps customers waiting in phases above OnTheWay, so from
    /// AtFeed (2) on.
    /// </summary>
    private static class CaptureStep { public const int Go = 0, OnTheWay = 1, AtFeed = 2, TakeUp = 3, Carrying = 4, AtPasture = 5; }

    private static readonly Occupation farming_ = new(STATE_FARMING, "農業中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers,
        GivesWayTo = Occupation.Calls.Leaving,
        Enter = static (ai, e) => ai.EnterFarming(e),
        Update = static (ai, e) => ai.UpdateFarming(e),
        Exit = static (ai, e) => ai.ExitFarming(e),
    };

    public static bool DecideFarming(Entity e)
    {
        int hour = apdat_.GetHour();
        // Those with the farming skill want to work from 13 o'clock on. Others do so only in hours
        // 12 and 17, and then only if the roll hits.
        bool wantsTo = HasSkill(e, SkillData.TYPE_FARM) ? hour > 12 : hour is 12 or 17 && Random.Hits(20);
        if (!wantsTo || e.resident?.town is not { } town) return false;
        found_.Clear();
        found_.AddRange(e.world.GetSystem<FarmingSystem>().SearchAvailableFarms(town));
        if (PickFound() is not { } field) return false;
        FarmingSystem.AttachWorker(field, e);
        return true;
    }

    public void EnterFarming(Entity e)
    {
        AIComponent ai = e.ai;
        // The field may have been destroyed or harvested since it was chosen; CountHarvest takes
        // its gatherable away. Then the state is left at once, with no work queued.
        if (Find(e, BKL.FARMING_FACILITY_ENTITY_ID) is not { isDestroyed: false, hasGatherable: true } field)
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        ai.AddCommandMoveRoute(field.position);
        ai.AddCommandGather(leveling: true);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        ai.AddCommandWait(10);
        // Queued before it is known whether anything drops. ScrGather takes it out again if the
        // work ends without a find.
        ai.AddCommandLift();
        ai.AddCommandWait(10);
        ToNextState(e, 0);
    }

    public void UpdateFarming(Entity e)
    {
        // Queued commands mean that the work goes on. With an empty queue nothing would ever end
        // this state, so the next one is forced.
        if (e.ai.scripts.Count > 0) return;
        ToNextStateImmediate(e, 0);
        Log.Info("[農業中] はまった");
    }

    public void ExitFarming(Entity e)
    {
        e.human.FlagOff(FLAG_FARMING);
        if (Find(e, BKL.FARMING_FACILITY_ENTITY_ID) is { isDestroyed: false, hasGatherable: true } field)
            field.gatherable.Cancel(e);
        DropGatherableIfCarrying(e);
        Carried(e) = null;
        // Removed last, since the search for the field above needs it.
        e.ai.bl.Remove(BKL.FARMING_FACILITY_ENTITY_ID);
    }

    public static bool DecideCapturingAnimal(Entity e)
    {
        if (!apdat_.IsHourBetween(8, 12) || !HasSkill(e, SkillData.TYPE_DAIRY_FARM) || e.resident?.town is not { } town
            || e.world.GetSystem<AnimalSystem>().SearchFeedWithAnimals(false) is not { } feed
            || TownSystem.SearchEmptyPasture(town) is not { } pasture)
            return false;
        e.ai.bl[BKL.FEED_ENTITY_ID] = feed.id;
        e.ai.bl[BKL.PASTURE_ENTITY_ID] = pasture.id;
        ChangeState(e, STATE_CATPTURE_ANIMAL, 0);
        return true;
    }

    private static readonly Occupation capturing_ = new(STATE_CATPTURE_ANIMAL, "動物捕獲中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers | Occupation.Callers.Rescuers,
        KeepsCustomersWaiting = static ai => ai.phase > CaptureStep.OnTheWay,
        GivesWayTo = Occupation.Calls.Leaving,
        Update = static (ai, e) => ai.UpdateCaptureAnimal(e),
        Exit = static (ai, e) => ai.ExitCaptureAnimal(e),
    };

    public void UpdateCaptureAnimal(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case CaptureStep.Go:
                if (Find(e, BKL.FEED_ENTITY_ID) is not { } feed)
                {
                    EndPhases(e);
                    break;
                }
                WalkToCell(e, feed.cell.xi, feed.cell.yi, CaptureStep.AtFeed);
                // This phase has no case of its own: updates do nothing until the walk has set
                // AtFeed. Staying in Go would queue the walk again at each update.
                ai.phase = CaptureStep.OnTheWay;
                break;
            case CaptureStep.AtFeed:
                AnimalSystem animals = world_.GetSystem<AnimalSystem>();
                if (animals.GetNearestAnimal(e.cell.xi, e.cell.yi, forZoo: false) is not { } animal)
                {
                    EndPhases(e);
                    break;
                }
                animals.CaptureAnimal(animal);
                ai.bl[BKL.ANIMAL_ENTITY_ID] = animal.id;
                ai.phase = CaptureStep.TakeUp;
                break;
            case CaptureStep.TakeUp:
                if (Find(e, BKL.ANIMAL_ENTITY_ID) is { } captive && Find(e, BKL.PASTURE_ENTITY_ID) is { } pasture)
                {
                    TakeAnimal(e, captive);
                    GoToPasture(e, pasture);
                }
                else EndPhases(e);
                break;
            case CaptureStep.Carrying:
                if (ai.loopCounter % CheckInterval == 0 && Random.Hits(20)) FukidashiSystem.Say(e, BalloonFlags.CaptureAnimal);
                break;
            case CaptureStep.AtPasture:
                ArriveAtPasture(e);
                break;
        }
    }

    /// <summary>
    /// Queues the walk with AtPasture behind it, and sets Carrying for as long as the walk lasts.
    /// </summary>
    private static void GoToPasture(Entity e, Entity pasture)
    {
        MoveRoute(e, pasture.cell.xi, pasture.cell.yi);
        e.ai.AddCommandPhase(CaptureStep.AtPasture);
        e.ai.phase = CaptureStep.Carrying;
    }

    private void ArriveAtPasture(Entity e)
    {
        if (Find(e, BKL.ANIMAL_ENTITY_ID) is not { isDestroyed: false } animal)
        {
            EndPhases(e);
            return;
        }
        // Checked again on arrival, since others may have filled the pasture, or it may have been
        // rebuilt, during the walk. A rate of 100 means full.
        if (Find(e, BKL.PASTURE_ENTITY_ID) is { isDestroyed: false, hasConstruction: false } pasture
            && IsChipOf(pasture, MapChipData.CATEGORY_PASTURE) && Param.Get(pasture, Param.Animal) != null && Param.GetRate(pasture, Param.Animal) < 100)
        {
            Param.AddValue(pasture, Param.Animal, 1);
            LetGraze(animal);
        }
        else if (e.resident?.town is { } town && TownSystem.SearchEmptyPasture(town) is { } other)
        {
            // The phase goes back to Carrying with the new target, so the check above is repeated
            // there. The animal is released only when no other pasture is found.
            e.ai.bl[BKL.PASTURE_ENTITY_ID] = other.id;
            GoToPasture(e, other);
            return;
        }
        else ReleaseAnimal(e);
        Animate(e, BEHAVIOR_EQUIP_WAIT);
        EndPhases(e);
    }

    private void LetGraze(Entity animal)
    {
        Detach(animal);
        animal.direction.dir = Direction.RIGHT;
        ForgetYields(animal);
        ChangeState(animal, MonsterComponent.STATE_IDLE, 0);
        world_.GetSystem<AnimalSystem>().KeepAnimal(animal);
    }

    public void ExitCaptureAnimal(Entity e)
    {
        e.ai.bl.Remove(BKL.FEED_ENTITY_ID);
        e.ai.bl.Remove(BKL.PASTURE_ENTITY_ID);
        e.ai.bl.Remove(BKL.ANIMAL_ENTITY_ID);
    }
}
