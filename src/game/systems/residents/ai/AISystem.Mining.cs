/*
 * Runs a miner's shift as a chain of phases, one call of UpdateMining per update. The walk is
 * queued as commands, the last of which sets the phase to Arrived; then the miner fades out, works
 * unseen until the work time is up, and reappears with a load taken from the mine's deposit. The
 * mine is looked up anew in each update before Done, so its loss is noticed on the way as well as
 * inside. After Done, the queued commands lead to the next state.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// A mine's staff work inside it, out of sight, and come out with a load.
public sealed partial class AISystem
{
    private static class MiningStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Mining = 3, Done = 4; }

    private const int FadeFrames = 5;

    private static Entity? GetMine(Entity e) =>
        e.human.staffId != -1 && e.world.GetEntity(e.human.staffId) is { isDestroyed: false, hasFacility: true } mine
            && IsChipOf(mine, MapChipData.CATEGORY_MINE) ? mine : null;

    /// <summary>
    /// The field is static and can't refer to instance methods directly, so the lambdas are handed
    /// the system as ai.
    /// </summary>
    private static readonly Occupation mining_ = new(STATE_MINING, "採掘中")
    {
        Ignores = Occupation.Callers.Farmers | Occupation.Callers.Rescuers,
        Uses = Occupation.Building.Worker,
        Ways = [MiningStep.OnTheWay],
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        Update = static (ai, e) => ai.UpdateMining(e),
        Exit = static (ai, e) => ai.ExitMining(e),
    };

    public void UpdateMining(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.phase > MiningStep.Mining)
        {
            // From here only queued commands lead on. A miner who has none would stand still for ever.
            if (ai.scripts.Count == 0) ToNextState(e, 0);
            return;
        }
        if (GetMine(e) is not { } mine)
        {
            LeaveLostMine(e);
            return;
        }
        switch (ai.phase)
        {
            case MiningStep.Go:
                WalkToMine(e, mine);
                ai.phase = MiningStep.OnTheWay;
                break;
            case MiningStep.Arrived:
                ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.FadeOutAndHide, FadeFrames);
                Spent(e) = 0;
                ai.phase = MiningStep.Mining;
                break;
            case MiningStep.Mining:
                Mine(e, mine);
                break;
        }
    }

    /// <summary>
    /// The miner may be hidden inside or still walking when this happens, so sight, height,
    /// movement and the command queue are all reset. The queue is emptied before ToNextState, so
    /// that no rest of the walk runs on.
    /// </summary>
    private void LeaveLostMine(Entity e)
    {
        e.Show();
        e.human.staffId = -1;
        e.ai.priorityState = AIComponent.NoState;
        e.position.y = 0;
        StopCompletely(e);
        e.ai.RemoveAllCommands();
        ToNextState(e, 0);
        e.ai.phase = MiningStep.Done;
    }

    private void WalkToMine(Entity e, Entity mine)
    {
        AIComponent ai = e.ai;
        bool hasWheelbarrow = HasSkill(e, SkillData.TYPE_LIFT);
        if (hasWheelbarrow) e.human.imgIds[IMG_VEHICLE] = ImgWheelbarrow;
        ai.AddCommandChangeAnime(hasWheelbarrow ? BEHAVIOR_WHEELBARROW : BEHAVIOR_EQUIP_WALK);
        ai.AddCommandMoveRoute(mine.cell.xi * world_.map.stepX + 8, mine.cell.yi * world_.map.stepZ + 8);
        ai.AddCommandPhase(MiningStep.Arrived);
    }

    private void Mine(Entity e, Entity mine)
    {
        AIComponent ai = e.ai;
        FacilityComponent facility = mine.facility;
        // A recovering mine sends the miner out without a load, however long the work has lasted.
        if (facility.isRecovering)
        {
            Reappear(e);
            ai.priorityState = AIComponent.NoState;
            ToNextState(e, 0);
            ai.phase = MiningStep.Done;
            return;
        }
        if (ai.loopCounter % 30 == 0 && Random.Hits(30)) FukidashiSystem.Say(e, BalloonFlags.Mining);
        if (++Spent(e) < facility.data.GetWorkTimeFrames(facility.limitLevel)) return;
        Reappear(e);
        // The load never exceeds what is left: with a work effect of 10 and a deposit of 4 it is
        // 4. At 0 the miner comes out with empty hands.
        int load = Math.Min(facility.data.GetWorkEffect(facility.limitLevel), Param.GetValue(mine, Param.Deposit));
        Param.SubValue(mine, Param.Deposit, load);
        if (load > 0)
        {
            Carried(e) = BringOut(e, Data.materialData[facility.data.dataId], load);
            ai.AddCommandLift();
        }
        ai.nextState = STATE_WANDER;
        ToNextState(e, 0);
        ai.phase = MiningStep.Done;
    }

    private static void Reappear(Entity e)
    {
        e.Show();
        ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.FadeIn, FadeFrames);
    }

    private static Entity BringOut(Entity e, MaterialData material, int load)
    {
        // Hidden piles count, too. The load joins a pile that is found, and the whole pile is then
        // carried: 3 lying there and a load of 4 make 7.
        Entity? pile = MaterialSystem.SearchMaterial(e.world, e.cell.xi, e.cell.yi, material.GetParamId(), excludeInvisible: false);
        if (pile is { isDestroyed: false, hasStock: true }) pile.stock.num += load;
        else
        {
            pile = e.world.CreateMaterial(e.position.x, 0, e.position.z, material.id, load);
            ModifyAnimatinSystem.PopIn(pile);
        }
        pile.Hide();
        return pile;
    }

    public void ExitMining(Entity e)
    {
        DropOffOnLeaving(e);
        ComeIntoSight(e);
    }
}
