/*
 * Picks a point in the bands of land around a ranger's town, sends the ranger there and has the
 * cells around it visited one by one. DecideRaid stores the point on the blackboard and changes
 * the state; UpdateRaiding then moves from phase to phase, partly by itself and partly through
 * phase commands queued behind a walk. The cells still to visit wait in ai.path. Once they run
 * out, a new point is chosen near the last one or at random, and without one the raid ends.
 */
using lumet.tarn.ai;
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Rangers roam the land around their town, from one point to the next.
public sealed partial class AISystem
{
    /// <summary>The first steps are those of explorers, too: both fetch vehicles, gather and camp with the same methods.</summary>
    private static class RaidingStep
    {
        /// <summary>
        /// The shared steps must keep the numbers of ExploringStep, because methods used by both
        /// set those phases directly. Gathering has its own number, which must not meet one of
        /// theirs.
        /// </summary>
        public const int FetchVehicle = ExploringStep.FetchVehicle, Depart = ExploringStep.Depart, OnTheWay = ExploringStep.OnTheWay, Plan = ExploringStep.Plan,
            NextCell = ExploringStep.NextCell, ToCell = ExploringStep.ToCell, AtCell = ExploringStep.AtCell, Gathering = 8;
    }

    public static bool DecideRaid(Entity e)
    {
        // The point is chosen before anything is written, so a failed search leaves the ranger's
        // state and memory as they were.
        if (SelectRaidLocation(e) is not { } point) return false;
        AIComponent ai = e.ai;
        SetRaidPoint(e, point);
        ai.path?.Clear();
        // An existing standing duty is kept; raiding takes the place only if it's free.
        if (ai.priorityState == AIComponent.NoState) ai.priorityState = STATE_RAIDING;
        ChangeState(e, STATE_RAIDING, 0);
        Log.Info("遊撃地点設定");
        return true;
    }

    private static void SetRaidPoint(Entity e, Vector2D<int> point)
    {
        e.ai.bi[BKI.RAID_XI] = point.x;
        e.ai.bi[BKI.RAID_YI] = point.y;
    }

    private static Vector2D<int>? GetRaidPoint(Entity e)
    {
        BlackboardInt memory = e.ai.bi;
        // Both coordinates must be there; half a pair counts as no point.
        return memory.ContainsKey(BKI.RAID_XI) && memory.ContainsKey(BKI.RAID_YI)
            ? new Vector2D<int>(memory[BKI.RAID_XI], memory[BKI.RAID_YI])
            : null;
    }

    /// <summary>Where a ranger roams: above, left, right and below the ranger's town, up to as many cells away as the ranger's skill says.</summary>
    public static Rect[] GetRectsAroundTown(Entity e)
    {
        if (e.skill?.SearchSkillTypeOf(SkillData.TYPE_RAID) is not { } skill || e.resident?.town is not { isDestroyed: false } town
            || town.town.territoryChips.Count == 0)
            return [];
        // The bounds start inside out, so the first chip replaces all four. That works only
        // because a town without chips has already been turned away above.
        int minX = int.MaxValue, minY = int.MaxValue, maxX = int.MinValue, maxY = int.MinValue;
        foreach (Entity chip in town.town.territoryChips)
        {
            Rect rect = TownSystem.GetTownAreaExpansionRect(chip);
            minX = Math.Min(minX, rect.x);
            minY = Math.Min(minY, rect.y);
            // The maximum is the last cell inside, hence the minus one: x 10 with width 5 ends at
            // 14.
            maxX = Math.Max(maxX, rect.x + rect.width - 1);
            maxY = Math.Max(maxY, rect.y + rect.height - 1);
        }
        int depth = skill.value, width = maxX - minX + 1, height = maxY - minY + 1;
        // The upper and lower bands take the corners, so no cell lies in two bands. A town over
        // cells 10 to 19 both ways and a depth of 3 give (7, 7, 16, 3), (7, 10, 3, 10), (20, 10,
        // 3, 10) and (7, 20, 16, 3).
        return
        [
            new Rect(minX - depth, minY - depth, width + 2 * depth, depth),
            new Rect(minX - depth, minY, depth, height),
            new Rect(maxX + 1, minY, depth, height),
            new Rect(minX - depth, maxY + 1, width + 2 * depth, depth),
        ];
    }

    private static bool IsRaidPoint(World world, int xi, int yi) =>
        world.GetSystem<TerritorySystem>().IsTerritory(xi, yi) && world.GetSystem<AreaSystem>().GetAreaState(xi, yi) == AreaData.STATE_EXPLORED
        && !world.GetSystem<TownSystem>().IsTownTerritory(xi, yi) && PathFindingSystem.CanEnter(xi, yi);

    /// <summary>A point to roam to, in reach of the ranger's previous one. Null when there's no such point, or when there was no previous one.</summary>
    public static Vector2D<int>? SearchNearRaidLocation(Entity e, Rect[] bands)
    {
        if (GetRaidPoint(e) is not { } last) return null;
        int range = DispatchAreaSelectSystem.GetDispatchRange(e);
        // Cells outside the bands go first, then the rest are shuffled, so the first one that
        // passes IsRaidPoint is a random choice.
        return CellUtil.EnumerateRange(last.x - range, last.y - range, 2 * range, 2 * range, Direction.DOWN)
            .Where(cell => Array.Exists(bands, band => band.Contains(cell.x, cell.y)))
            .Shuffle()
            .FirstOrDefault(cell => IsRaidPoint(e.world, cell.x, cell.y));
    }

    public static Vector2D<int>? SelectRaidLocation(Entity e)
    {
        Rect[] bands = GetRectsAroundTown(e);
        if (SearchNearRaidLocation(e, bands) is { } near) return near;
        // Each band gets one random try, so null can come back although a fitting cell exists
        // somewhere.
        foreach (Rect band in bands.Shuffle())
        {
            // A skill value of 0 makes bands without depth, which have no cell to draw.
            if (band.width <= 0 || band.height <= 0) continue;
            var cell = new Vector2D<int>(band.x + Random.Rand(band.width), band.y + Random.Rand(band.height));
            if (IsRaidPoint(e.world, cell.x, cell.y)) return cell;
        }
        return null;
    }

    private static readonly Occupation raiding_ = new(STATE_RAIDING, "遊撃中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers | Occupation.Callers.Rescuers,
        IsDuty = true,
        GivesWayTo = Occupation.Calls.None,
        Ways = [ExploringStep.ToStable, RaidingStep.OnTheWay, RaidingStep.ToCell],
        Enter = static (ai, e) => ai.EnterRaiding(e),
        Update = static (ai, e) => ai.UpdateRaiding(e),
        Exit = static (ai, e) => ai.ExitRaiding(e),
    };

    public void EnterRaiding(Entity e)
    {
        // Only checks that there is a point; the trip itself is driven by UpdateRaiding.
        if (GetRaidPoint(e) == null) EndRaid(e);
    }

    /// <summary>Also ends raiding as the standing duty, which would otherwise begin it again.</summary>
    private void EndRaid(Entity e)
    {
        if (e.ai.priorityState == STATE_RAIDING) e.ai.priorityState = AIComponent.NoState;
        ToNextStateImmediate(e, 0);
    }

    public void UpdateRaiding(Entity e)
    {
        AIComponent ai = e.ai;
        // Compares by number, so the order of ExploringStep decides how long another duty can
        // still interrupt. Past NextCell the ranger first finishes with the current cell.
        if (ai.phase <= RaidingStep.NextCell && TurnToOtherDuty(e)) return;
        Vector2D<int>? point = GetRaidPoint(e);
        // The phase pattern binds before the null test. Depart and Plan therefore always have a
        // point below, while the other phases go on without one.
        if (ai.phase is RaidingStep.Depart or RaidingStep.Plan && point == null)
        {
            EndRaid(e);
            return;
        }
        switch (ai.phase)
        {
            case RaidingStep.FetchVehicle:
                FetchVehicle(e);
                break;
            case RaidingStep.Depart:
                RideReservedVehicle(e);
                TravelToRaidPoint(e, point!);
                ai.phase = RaidingStep.OnTheWay;
                break;
            case RaidingStep.Plan:
                PlanRaid(e, point!);
                ai.phase = RaidingStep.NextCell;
                break;
            case RaidingStep.NextCell:
                GoToNextRaidCell(e);
                break;
            case RaidingStep.AtCell:
                SearchSpecialTreasure(e);
                if (!SearchAndGather(e)) AttemptGathering(e);
                ai.phase = RaidingStep.Gathering;
                break;
            case RaidingStep.Gathering:
                // Waits while commands are still queued. If they end and the phase is still this
                // one, the ranger is moved on here, or the raid would stand still.
                if (ai.scripts.Count > 0) break;
                ai.phase = RaidingStep.NextCell;
                if (Config.DEBUG) Log.Info("[遊撃中にハマった] " + e.human.name);
                break;
        }
    }

    private static bool TurnToOtherDuty(Entity e)
    {
        int duty;
        // The order is a ranking: conquest goes before dispatch, and both before the loss of the
        // raid flag. That loss also clears the standing duty, so that it doesn't lead back to
        // raiding.
        if (e.human.Check(FLAG_CONQUEST)) duty = STATE_CONQUERING;
        else if (e.human.Check(FLAG_DISPATCH)) duty = STATE_EXPLORE;
        else if (!e.human.Check(FLAG_RAID))
        {
            duty = STATE_THINKING;
            if (e.ai.priorityState == STATE_RAIDING) e.ai.priorityState = AIComponent.NoState;
        }
        else return false;
        StopAndForget(e);
        ChangeState(e, duty, 0);
        return true;
    }

    /// <summary>Walks to the stable first, if it has a vehicle to lend.</summary>
    private static void FetchVehicle(Entity e)
    {
        AIComponent ai = e.ai;
        // Whoever already rides, or gets no vehicle, departs at once. Otherwise the reservation
        // has set ai.subject, which the route below relies on.
        if (IsOnVehicle(e) || !ReserveToRentVehicleAndSetAISubject(e))
        {
            ai.phase = ExploringStep.Depart;
            return;
        }
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        MoveRoute(e, ai.subject!.cell.xi, ai.subject.cell.yi);
        ai.AddCommandChangeAnime(BEHAVIOR_HAND);
        ai.AddCommandPhase(ExploringStep.Depart);
        // UpdateRaiding has no case for this phase, so it waits until the queued command sets
        // Depart.
        ai.phase = ExploringStep.ToStable;
    }

    private void RideReservedVehicle(Entity e)
    {
        if (!IsOnVehicle(e) && ReserveToRentVehicleAndSetAISubject(e)) Ride(e, e.ai.subject!);
    }

    private void TravelToRaidPoint(Entity e, Vector2D<int> point)
    {
        AIComponent ai = e.ai;
        // Teleporting is tried first, then flying, then walking. Flying takes map positions
        // instead of cells: cell 5 with a stepX of 20 gives 100.
        if (!UseTeleportIfSatisfyConditions(e, point.x, point.y))
        {
            MapComponent map = world_.map;
            if (CanMoveInAir(e))
                ai.AddCommandFly(
                    point.x * map.stepX, point.y * map.stepZ, 0, e.cell.xi * map.stepX, (int)e.position.y, e.cell.yi * map.stepZ, first: false);
            else MoveRoute(e, point.x, point.y);
        }
        Animate(e, BEHAVIOR_EQUIP_WALK);
        // Queued last for each way of travelling, so planning begins after the arrival.
        ai.AddCommandPhase(RaidingStep.Plan);
    }

    private void PlanRaid(Entity e, Vector2D<int> point)
    {
        TerritorySystem territory = world_.GetSystem<TerritorySystem>();
        Queue<Vector2D<int>> path = e.ai.path ??= new Queue<Vector2D<int>>();
        // The queue is reused and may hold cells around an earlier point. If no cell qualifies it
        // stays empty, and GoToNextRaidCell looks for another point.
        path.Clear();
        foreach (Vector2D<int>[] cell in CellUtil.GetRange(point.x, point.y, DispatchAreaSelectSystem.GetDispatchRange(e), includeCenter: true))
            if (DispatchAreaSelectSystem.IsExplorableChip(world_, cell[0].x, cell[0].y) && territory.IsTerritory(cell[0].x, cell[0].y)
                && PathFindingSystem.CanEnter(cell[0].x, cell[0].y))
                path.Enqueue(cell[0]);
    }

    private void GoToNextRaidCell(Entity e)
    {
        AIComponent ai = e.ai;
        if (ai.path == null) ai.phase = RaidingStep.Plan;
        else if (ai.path.TryDequeue(out Vector2D<int>? cell))
        {
            WalkArmed(e, cell, RaidingStep.AtCell);
            ai.phase = RaidingStep.ToCell;
        }
        else if (SelectRaidLocation(e) is { } point)
        {
            SetRaidPoint(e, point);
            // Enters raiding anew, so that the ranger travels to the new point before planning
            // cells there.
            ChangeState(e, STATE_RAIDING, 0);
            if (Config.DEBUG) Log.Info("遊撃地点変更");
        }
        else EndRaid(e);
    }

    public void ExitRaiding(Entity e) => DropOffOnLeaving(e);
}
