/*
 * Runs the outing of a dispatched resident: fetch a vehicle, travel, plan a lap, then visit its
 * cells one by one to gather or dispel smoke. UpdateExplore checks first that the order still
 * stands and hasn't changed, then acts on ai.phase. PlanLap fills the queue ai.path,
 * GoToNextExplorationCell empties it, and an empty queue ends the lap and leads back to planning.
 * When the time counted in ai.bl is used up, the explorer waits at the dispatch place for a new
 * order or a recall.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Dispatched residents explore the cells around a place, lap after lap.
public sealed partial class AISystem
{
    /// <summary>
    /// ToStable, OnTheWay, ToCell and Waiting have no case in UpdateExplore. The walking steps end
    /// through queued commands, and Waiting ends through the checks made before the switch.
    /// </summary>
    internal static class ExploringStep
    {
        public const int FetchVehicle = 0, ToStable = 1, Depart = 2, OnTheWay = 3, Plan = 4, NextCell = 5,
            ToCell = 6, AtCell = 7, Dispelling = 8, Gathering = 9, TimeIsUp = 12, Waiting = 13;
    }

    /// <summary>
    /// Compared with a counter that rises once per update in the Gathering step, so walking and
    /// dispelling don't use up this time.
    /// </summary>
    private const int ExplorationFrames = Define.MAX_EXPLORATION_TIME_SECONDS * FramesPerSecond;

    private static readonly Occupation exploring_ = new(STATE_EXPLORE, "探索中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers | Occupation.Callers.Rescuers,
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        AlsoTo = [STATE_CONQUERING, STATE_WELCOMING, STATE_WASTELAND_RESTORING, STATE_SCOUTING, STATE_REPAIRING, STATE_USE_OUTDOOR_FACILITY, STATE_DELETE,
            STATE_SHOPPING],
        Ways = [ExploringStep.ToStable, ExploringStep.OnTheWay, ExploringStep.ToCell, ExploringStep.Gathering],
        Update = static (ai, e) => ai.UpdateExplore(e),
        Exit = static (ai, e) => ai.ExitExplore(e),
    };

    public void UpdateExplore(Entity e)
    {
        AIComponent ai = e.ai;
        HumanComponent human = e.human;
        // The wish and the dispatch entry must both still be there. Losing either one ends the
        // outing at the next update, whatever the phase.
        if (ai.priorityState != STATE_EXPLORE || world_.GetSystem<DispatchSystem>().SearchDispatch(e) is not { } dispatch)
        {
            EndExploration(e);
            return;
        }
        // A changed destination starts the outing over from the vehicle. FLAG_NO_ROUTE makes
        // Depart travel there instead of planning the lap on the spot.
        if (human.dispatchXi != dispatch.xi || human.dispatchYi != dispatch.yi)
        {
            StopAndForget(e);
            human.dispatchXi = dispatch.xi;
            human.dispatchYi = dispatch.yi;
            human.FlagOn(FLAG_NO_ROUTE);
            ai.phase = ExploringStep.FetchVehicle;
        }
        if (human.Check(FLAG_RECALL))
        {
            DispatchSystem.RecallExplorer(e, immediately: false);
            return;
        }
        switch (ai.phase)
        {
            case ExploringStep.FetchVehicle:
                // Waits until earlier commands are done and the explorer is well enough. Both are
                // checked again on each update.
                if (ai.scripts.Count > 0 || RestBeforeOuting(e)) break;
                human.FlagOff(FLAG_EXPLORED_ROUND);
                FetchVehicle(e);
                break;
            case ExploringStep.Depart:
                Depart(e);
                break;
            case ExploringStep.Plan:
                PlanLap(e);
                break;
            case ExploringStep.NextCell:
                GoToNextExplorationCell(e);
                break;
            case ExploringStep.AtCell:
                ExploreCell(e);
                break;
            case ExploringStep.Dispelling:
                // The count starts at 0 in StartDispelling. IsStroke gets the value from before
                // the increase, so the first update passes 0.
                if (IsStroke(Swing(e)++)) Dispel(e);
                break;
            case ExploringStep.Gathering:
                ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES] = ai.bl.Get(BKL.EXPLORATION_ELAPSED_FRAMES, 0) + 1;
                break;
            case ExploringStep.TimeIsUp:
                SuspendExploration(e);
                break;
        }
    }

    /// <summary>Who was hurt goes out again only when well, and sits before the hall until then.</summary>
    private bool RestBeforeOuting(Entity e)
    {
        int max = Param.GetMaxValue(e, Param.HP), hp = Param.GetValue(e, Param.HP);
        // No flag records the rest: the sitting picture itself tells it. A different picture would
        // therefore switch back to the lower limit.
        bool isResting = GetBehaviorBySebId(TYPE_HUMAN, e.seb.id, 0) == BEHAVIOR_EQUIP_SIT;
        // There are two limits, one for starting to rest and one for ending it, so that a little
        // healing doesn't send them off at once. Percentages are compared without division: 45 of
        // 90 HP gives 4500, which equals 90 times a limit of 50. Outside their own town nobody
        // rests.
        if (hp * 100 >= max * (isResting ? Define.REST_UNTIL : Define.REST_BELOW) || !IsInOwnTown(e)) return false;
        if (!isResting) Animate(e, BEHAVIOR_EQUIP_SIT);
        // Heals once in FramesPerSecond frames, and by at least 1, so a small maximum can't stall
        // the recovery.
        if (frame_ % FramesPerSecond == 0) Param.AddValue(e, Param.HP, Math.Max(max * Define.REST_HEALS / 100, 1));
        return true;
    }

    private static bool IsInOwnTown(Entity e) => TownSystem.IsTownTerritory(e.resident?.town, e.cell.xi, e.cell.yi);

    private static void EndExploration(Entity e)
    {
        StopAndForget(e);
        e.ai.nextState = AIComponent.NoState;
        // Cleared only if it still asks for exploring, so a newer wish for another state survives.
        if (e.ai.priorityState == STATE_EXPLORE) e.ai.priorityState = AIComponent.NoState;
        ChangeState(e, e.human.Check(FLAG_CONQUEST) ? STATE_CONQUERING : STATE_GO_TOWN, 0);
    }

    private void Depart(Entity e)
    {
        AIComponent ai = e.ai;
        // Without the flag there is no journey to make, and the lap is planned from here.
        if (!e.human.Check(FLAG_NO_ROUTE))
        {
            RideReservedVehicle(e);
            ai.phase = ExploringStep.Plan;
            return;
        }
        // Setting out waits for a frame divisible by CheckInterval, so the search for a way isn't
        // run on every update.
        if (frame_ % CheckInterval != 0) return;
        RideReservedVehicle(e);
        (int xi, int yi) = (e.human.dispatchXi, e.human.dispatchYi);
        // For a building wider than one cell the goal is the cell to the right, such as 21 for 20.
        // The local xi changes and dispatchXi doesn't, or UpdateExplore would see a new
        // destination.
        if (MapSystem.GetMapChip(world_.map, xi, yi, building: true) is { isDestroyed: false, hasMapChipRect: true, mapChipRect.width: > 1 })
            xi++;
        if (!UseTeleportIfSatisfyConditions(e, xi, yi)) TravelTo(e, xi, yi);
        Animate(e, BEHAVIOR_EQUIP_WALK);
        // The journey counts as made once it is queued. Otherwise a later pass through Depart
        // would travel again.
        e.human.FlagOff(FLAG_NO_ROUTE);
        ai.AddCommandPhase(ExploringStep.Plan);
        ai.phase = ExploringStep.OnTheWay;
    }

    private void TravelTo(Entity e, int xi, int yi)
    {
        AIComponent ai = e.ai;
        PositionComponent position = e.position;
        int x = xi * world_.map.stepX, z = yi * world_.map.stepZ;
        // Flyers need no path. If no way on foot can be started, a wait of 20 stands in the queue
        // before the Plan step that Depart adds.
        if (CanMoveInAir(e)) ai.AddCommandFly(x, z, 0, (int)position.x, (int)position.y, (int)position.z, first: true);
        else if (!MoveStart(e, PathFindingSystem.graph_, x, z, 0, through: false)) ai.AddCommandWait(20);
    }

    private void PlanLap(Entity e)
    {
        AIComponent ai = e.ai;
        // Checked between laps: with the one-lap skill, the dispatch is cancelled after the first
        // full lap instead of planning a second.
        if (e.human.Check(FLAG_EXPLORED_ROUND) && HasSkill(e, SkillData.TYPE_DISPATCH_ONE_LAP))
        {
            world_.GetSystem<DispatchSystem>().CancelExplore(e);
            return;
        }
        Queue<Vector2D<int>> path = ai.path ??= new Queue<Vector2D<int>>();
        path.Clear();
        int range = DispatchAreaSelectSystem.GetDispatchRange(e);
        // Cells are visited in the order GetRange gives them. They are chosen anew for each lap,
        // so land that has become explorable since then is included.
        foreach (Vector2D<int>[] cell in CellUtil.GetRange(e.human.dispatchXi, e.human.dispatchYi, range, includeCenter: true))
            if (DispatchAreaSelectSystem.IsExplorableChip(world_, cell[0].x, cell[0].y)) path.Enqueue(cell[0]);
        ai.phase = ExploringStep.NextCell;
    }

    private static void GoToNextExplorationCell(Entity e)
    {
        AIComponent ai = e.ai;
        // The time is checked between cells, so work begun at a cell is finished even if the limit
        // passes meanwhile.
        if (ai.bl.Get(BKL.EXPLORATION_ELAPSED_FRAMES, 0) >= ExplorationFrames)
        {
            StopAndForget(e);
            Animate(e, BEHAVIOR_EQUIP_WAIT);
            ai.phase = ExploringStep.TimeIsUp;
        }
        else if (ai.path == null) ai.phase = ExploringStep.Plan;
        else if (ai.path.TryDequeue(out Vector2D<int>? cell))
        {
            WalkArmed(e, cell, ExploringStep.AtCell);
            ai.phase = ExploringStep.ToCell;
        }
        else
        {
            // The queue has run empty, so the lap is complete. PlanLap reads this flag.
            e.human.FlagOn(FLAG_EXPLORED_ROUND);
            ai.phase = ExploringStep.Plan;
        }
    }

    private void ExploreCell(Entity e)
    {
        AIComponent ai = e.ai;
        SearchSpecialTreasure(e);
        // Work found here comes before smoke, and smoke before loose material. The first that
        // applies ends the visit.
        if (SearchAndGather(e))
        {
            ai.phase = ExploringStep.Gathering;
            return;
        }
        // The pattern tests for a value, so direction 0 counts as found.
        if (ChooseDispelDirection(e) is { } dir)
        {
            StartDispelling(e, dir);
            return;
        }
        ai.phase = ExploringStep.Gathering;
        // Reserve comes last in the condition, so material isn't reserved for somebody who then
        // doesn't take it.
        if (!HasSkill(e, SkillData.TYPE_NON_GATHER)
            && MaterialSystem.SearchMaterial(world_, e.cell.xi, e.cell.yi, paramId: -1, excludeInvisible: true) is
            {
                isDestroyed: false,
                hasGatherable: true
            } material
            && material.gatherable.Reserve(e))
        {
            // Set before Carry, which isn't told what to pick up.
            Carried(e) = material;
            Carry(e, ExploringStep.NextCell);
        }
        else AttemptGathering(e);
    }

    private void SuspendExploration(Entity e)
    {
        HumanComponent human = e.human;
        // Walks back to the dispatch place unless already there. The explorer then stays in
        // Waiting until the order ends, changes or is recalled.
        if (e.cell.xi != human.dispatchXi || e.cell.yi != human.dispatchYi) GoTo(e, human.dispatchXi, human.dispatchYi);
        human.FlagOn(FLAG_EXPLORE_SUSPENDED);
        e.ai.phase = ExploringStep.Waiting;
    }

    public void ExitExplore(Entity e)
    {
        // Runs however the state is left, so neither the subject nor a load is taken along into
        // the next state.
        e.ai.subject = null;
        DropOffOnLeaving(e);
    }
}
