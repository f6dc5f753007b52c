/*
 * Sends a resident with the dairy skill to a pasture of the home town and has the animal there
 * tended until it yields once. DecideBreeding changes the state, EnterBreeding picks pasture and
 * animal and keeps their ids on the blackboard, and UpdateBreeding looks the pasture up again on
 * each active update. Tend counts the time, Yield lays down the material and UseUp removes an
 * exhausted animal. The counts belong to the animal, so its progress outlasts a change of tender.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Tending an animal in its pasture until it gives something.
public sealed partial class AISystem
{
    /// <summary>
    /// DecideBreeding enters with phase 0, so Go must stay 0. OnTheWay has no case and is ended by
    /// a queued command.
    /// </summary>
    private static class BreedingStep { public const int Go = 0, OnTheWay = 1, Tending = 2, Done = 3; }

    // Of an animal: the updates that it was tended since its last yield, and its yields so far
    private static ref int YieldFrames(Entity animal) => ref animal.ai.work1;
    /// <summary>
    /// Stored in the work fields of the animal's AI, so other uses of work1 or work2 on a tended
    /// animal would spoil the counts.
    /// </summary>
    private static ref int Yields(Entity animal) => ref animal.ai.work2;

    internal static void ForgetYields(Entity animal) => YieldFrames(animal) = Yields(animal) = 0;

    private static readonly Occupation breeding_ = new(STATE_BREEDING, "動物育成中")
    {
        GivesWayTo = Occupation.Calls.Leaving,
        Enter = static (ai, e) => ai.EnterBreeding(e),
        Update = static (ai, e) => ai.UpdateBreeding(e),
        Exit = static (ai, e) => ai.ExitBreeding(e),
    };

    public static bool DecideBreeding(Entity e)
    {
        // A refusal leaves the state alone. True means that breeding was begun, even if
        // EnterBreeding then finds no pasture and lets the resident wander.
        if (!apdat_.IsHourBetween(11, 17) || !HasSkill(e, SkillData.TYPE_DAIRY_FARM)) return false;
        ChangeState(e, STATE_BREEDING, 0);
        return true;
    }

    public void EnterBreeding(Entity e)
    {
        if (ChoosePasture(e) is { } pasture && SearchKeptAnimalOn(pasture) is { } animal)
        {
            // Attached after both searches have succeeded, so a failed entry leaves no staff and
            // no ids behind.
            TownSystem.AttachStaff(pasture, e, 0);
            e.ai.bl[BKL.PASTURE_ENTITY_ID] = pasture.id;
            e.ai.bl[BKL.ANIMAL_ENTITY_ID] = animal.id;
        }
        else ChangeState(e, STATE_WANDER, 0);
    }

    private Entity? ChoosePasture(Entity e)
    {
        if (e.resident?.town is not { } town) return null;
        // The shared list is filled twice, first with blocks that have a free pasture, then with
        // the free chips of the chosen block. It must be cleared in between, or a block could be
        // returned as a pasture.
        found_.Clear();
        foreach (Entity block in world_.GetSystem<BlockSystem>().SearchBlocks(town.town.id, MapChipData.TYPE_PASTURE))
            if (block.block.entities.Exists(IsFreePasture)) found_.Add(block);
        if (PickFound() is not { } pasture) return null;
        found_.Clear();
        found_.AddRange(pasture.block.entities.Where(IsFreePasture));
        return PickFound();
    }

    /// <summary>
    /// UseUp sets the Animal value to 0, which takes a pasture out of the choice.
    /// </summary>
    private static bool IsFreePasture(Entity chip) =>
        chip is { isDestroyed: false, hasFacility: true } && Param.GetValue(chip, Param.Animal) > 0 && chip.facility.HasEmptyStaffSlot();

    private Entity? SearchKeptAnimalOn(Entity pasture)
    {
        AnimalSystem animals = world_.GetSystem<AnimalSystem>();
        // Searches the pasture's own cell; an animal standing in a neighbouring cell isn't found.
        // Wild animals there are passed over.
        foreach (Entity other in world_.GetSystem<CellCullingSystem>().GetCellEntities(pasture.cell.xi, pasture.cell.yi))
            if (other is { isDestroyed: false, hasMonster: true } && other.monster.data.type == MonsterData.TYPE_ANIMAL && animals.IsKept(other))
                return other;
        return null;
    }

    public void UpdateBreeding(Entity e)
    {
        AIComponent ai = e.ai;
        // Once the work is ended, a vanished pasture must not trigger another change of state.
        if (ai.phase == PhaseDone) return;
        // The pasture may be removed or replaced during the walk or the tending, so the chip is
        // checked again each time.
        if (Find(e, BKL.PASTURE_ENTITY_ID) is not { } pasture || !IsChipOf(pasture, MapChipData.CATEGORY_PASTURE))
        {
            ChangeState(e, STATE_WANDER, 0);
            return;
        }
        switch (ai.phase)
        {
            case BreedingStep.Go:
                ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
                ai.AddCommandMoveRoute(pasture.position);
                ai.AddCommandChangeAnime(BEHAVIOR_BREEDING);
                // Queued last, so tending starts after the walk and the change of animation.
                ai.AddCommandPhase(BreedingStep.Tending);
                ai.phase = BreedingStep.OnTheWay;
                break;
            case BreedingStep.Tending:
                Tend(e, pasture);
                break;
            case BreedingStep.Done:
                EndPhases(e);
                break;
        }
    }

    private void Tend(Entity e, Entity pasture)
    {
        if (e.ai.loopCounter % CheckInterval == 0 && Random.Hits(10)) FukidashiSystem.Say(e, BalloonFlags.CaptureAnimal);
        // The animal can disappear while it is tended, which ends the work without a yield.
        if (Find(e, BKL.ANIMAL_ENTITY_ID) is not { isDestroyed: false } animal)
        {
            EndPhases(e);
            return;
        }
        // If 30 updates made a second, an animal needing 5 seconds would yield on the 150th tended
        // update. An interrupted count is continued by the next tender.
        if (++YieldFrames(animal) < animal.monster.data.dropTakeTimeSeconds * FramesPerSecond) return;
        YieldFrames(animal) = 0;
        Yield(animal);
        // With a maximum of 3, the third yield uses the animal up. Yield runs before, as it still
        // needs the animal's data and cell.
        if (++Yields(animal) >= animal.monster.data.maxDropCount) UseUp(animal, pasture);
        // One yield ends the visit, whether or not the animal is used up.
        e.ai.phase = BreedingStep.Done;
    }

    private static void Yield(Entity animal)
    {
        MonsterData data = animal.monster.data;
        // Animals that drop something other than material leave nothing here, but Tend still
        // counts the yield.
        if (data.dropDataType != MonsterData.DROP_DATA_TYPE_MATERIAL || data.GetDropData<MaterialData>() is not { } material)
            return;
        World world = animal.world;
        Entity? pile = MaterialSystem.SearchMaterial(world, animal.cell.xi, animal.cell.yi, material.GetParamId(), excludeInvisible: true);
        // A visible pile of the same material in the cell grows, so repeated yields don't stack up
        // new entities.
        if (pile is { isDestroyed: false, hasStock: true }) pile.stock.num += data.dropNum;
        else
        {
            // Cells become world coordinates through the map's step: cell 3 with a step of 16 lies
            // at 48.
            pile = world.CreateMaterial(animal.cell.xi * world.map.stepX, 0, animal.cell.yi * world.map.stepZ, material.id, data.dropNum);
            ModifyAnimatinSystem.PopIn(pile);
        }
        world.CreateEffect(pile.position.x, pile.position.y + 10, pile.position.z, 0, 0, AppData.RSRES_COM, ResCom.SparkleOnce, depth: true);
    }

    private void UseUp(Entity animal, Entity pasture)
    {
        Param.SetValue(pasture, Param.Animal, 0, force: false);
        ShowEffect(animal, ResEffect.Images.Puff, 30);
        world_.GetSystem<AnimalSystem>().RemoveKeptAnimal(animal);
        // An animal already marked as garbage must not get the component a second time.
        if (!animal.hasGarbage) animal.AddGarbage(1);
    }

    public void ExitBreeding(Entity e)
    {
        // After a failed entry no id is stored, so there is nothing to detach.
        if (Find(e, BKL.PASTURE_ENTITY_ID) is { isDestroyed: false } pasture) TownSystem.DetachStaff(pasture, e);
        e.ai.bl.Remove(BKL.PASTURE_ENTITY_ID);
        e.ai.bl.Remove(BKL.ANIMAL_ENTITY_ID);
    }
}
