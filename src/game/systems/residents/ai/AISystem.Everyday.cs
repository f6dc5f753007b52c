/*
 * Moves people through three everyday states: strolling, going home and returning to town. Each
 * Occupation ties a state to its enter, update and exit methods, and the update methods work
 * through ai.phase. A step queues a walk, puts the command that sets the next phase or state
 * behind it, and sets a waiting phase so that the next update doesn't queue the walk again. On the
 * way to town, ai.subject holds the goal, either a stable or the town hall, until ExitGoTown
 * clears it.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Strolling, going home and coming back to town.
public sealed partial class AISystem
{
    /// <summary>
    /// Values of ai.phase, valid within their own state: 2 means Done when strolling, AtHome when
    /// going home and Arrived when going to town. A phase left over from another state can
    /// therefore be misread.
    /// </summary>
    private static class WanderStep { public const int Go = 0, OnTheWay = 1, Done = 2; }
    private static class GoHomeStep { public const int Go = 0, OnTheWay = 1, AtHome = 2, ToBed = 3; }
    private static class GoTownStep { public const int Go = 0, OnTheWay = 1, Arrived = 2; }

    private static readonly Occupation strolling_ = new(STATE_WANDER, "うろつき中")
    {
        GivesWayTo = Occupation.Calls.All,
        Update = static (ai, e) => ai.UpdateWander(e),
        UpdateVisitor = static (ai, e) => ai.UpdateVisitorWandering(e),
    };

    public void UpdateWander(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case WanderStep.Go:
                // With no fitting cell near by, the resident is probably outside town, so they are
                // sent back there instead of trying again.
                if (ChooseWanderCell(e) is not { } cell)
                {
                    ChangeState(e, STATE_GO_TOWN, 0);
                    return;
                }
                // Rand(n) stays below n, as its use as a list index in ChooseWanderCell shows, so
                // the rest is 25 to 29.
                Stroll(e, cell, 25 + Random.Rand(5));
                // Queued behind the walk and the rest, so Done is reached when both are over.
                ai.AddCommandPhase(WanderStep.Done);
                ai.phase = WanderStep.OnTheWay;
                break;
            case WanderStep.Done:
                ChangeState(e, STATE_THINKING, 0);
                break;
            default:
                // An empty queue in this phase means that the commands were dropped before Done
                // was set. Without the restart the resident would stand still for good.
                if (ai.scripts.Count == 0) ai.phase = WanderStep.Go;
                break;
        }
    }

    /// <summary>Queues a walk to a cell and a rest there.</summary>
    private static void Stroll(Entity e, Location cell, int rest)
    {
        // Sets no phase: the caller has to queue the command that ends the step.
        AIComponent ai = e.ai;
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        MoveRoute(e, cell.x, cell.y);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        if (Random.Hits(20)) ai.AddCommandFukidashi(BalloonFlags.Wandering);
        ai.AddCommandWait(rest);
    }

    /// <summary>
    /// Kept between calls to save a new list for each search. Its contents mean nothing outside
    /// ChooseWanderCell, which clears it first.
    /// </summary>
    private readonly List<Location> wanderCells_ = [];

    /// <summary>A cell near by, in any town, on which people walk about; null when there is none.</summary>
    private Location? ChooseWanderCell(Entity e)
    {
        // The square around the entity is cut down to the radius: radius 2 looks at 5 × 5 = 25
        // cells and keeps those that IsInRadius accepts.
        int radius = Random.Rand(1, 5), xi = e.cell.xi, yi = e.cell.yi;
        List<Location> cells = wanderCells_;
        cells.Clear();
        for (int y = yi - radius; y <= yi + radius; y++)
            for (int x = xi - radius; x <= xi + radius; x++)
                if (CellUtil.IsInRadius(xi, yi, x, y, radius)) cells.Add(new Location(x, y));
        // Tries cells at random until one fits. Checking all cells first would take much longer.
        TownSystem towns = world_.GetSystem<TownSystem>();
        while (cells.Count > 0)
        {
            int drawn = Random.Rand(cells.Count);
            Location cell = cells[drawn];
            if (IsWanderTarget(cell.x, cell.y) && towns.IsTownTerritory(cell.x, cell.y)) return cell;
            // The last cell takes the place of the rejected one, which avoids shifting the list.
            // From A, B, C, D with B drawn, A, D, C remain. No entry is tried twice, so the loop
            // ends.
            cells[drawn] = cells[^1];
            cells.RemoveAt(cells.Count - 1);
        }
        return null;
    }

    /// <summary>
    /// A cell without a surface fails the pattern. Otherwise the ground must be no building, be
    /// open to traffic and be marked as a target for strolls.
    /// </summary>
    private bool IsWanderTarget(int xi, int yi) => HeightSystem.GetSurface(world_, xi, yi) is { type: not MapChipData.TYPE_BUILDING } ground
        && !ground.Check(MapChipData.FLAG_NO_TRAFFIC) && ground.Check(MapChipData.FLAG_WANDER_TARGET);

    /// <summary>A resident's plot, or the inn where a friend's character stays.</summary>
    private static Entity? GetHome(Entity e) => e.hasOwnerPlayer ? Find(e, BKL.FRIEND_STAYING_INN_ENTITY_ID) : e.resident?.land;

    /// <summary>
    /// Residents and visitors have separate methods for each stage. STATE_WELCOMING is listed
    /// because OnKingCall may want to change to it on the way home.
    /// </summary>
    private static readonly Occupation goingHome_ = new(STATE_GO_HOME, "帰宅中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers,
        AlsoTo = [STATE_WELCOMING],
        Enter = static (ai, e) => ai.EnterGoHome(e),
        Update = static (ai, e) => ai.UpdateGoHome(e),
        Exit = static (ai, e) => ai.ExitGoHome(e),
        EnterVisitor = static (ai, e) => ai.EnterVisitorGoHome(e),
        UpdateVisitor = static (ai, e) => ai.UpdateVisitorGoHome(e),
        ExitVisitor = static (ai, e) => ai.ExitVisitorGoHome(e),
    };

    public void EnterGoHome(Entity e)
    {
        Entity? home = GetHome(e);
        // Whoever already stands on the home plot skips the run to the entrance. A missing or
        // destroyed home gives Go, and UpdateGoHome then deals with it.
        e.ai.phase = home.IsAlive() && LandSystem.IsInLand(e.cell, home) ? GoHomeStep.AtHome : GoHomeStep.Go;
    }

    public void UpdateGoHome(Entity e)
    {
        AIComponent ai = e.ai;
        // The present step may be one that the occupation before has left behind.
        if (ai.phase is not (GoHomeStep.Go or GoHomeStep.AtHome))
        {
            // OnTheWay and ToBed wait here for their commands. If the queue runs empty without a
            // change of phase or state, or the phase is a foreign one, the way home starts again
            // at Go.
            if (ai.scripts.Count == 0) ai.phase = GoHomeStep.Go;
            return;
        }
        Entity? home = GetHome(e);
        // The home may have been destroyed since the state was entered, so it is checked again
        // before each step that uses it.
        if (home.IsNullOrDestroyed()) ToNextStateImmediate(e, 0);
        else if (ai.phase == GoHomeStep.Go) HurryToEntrance(e, home);
        else GoToBed(e, home, GoHomeStep.ToBed);
    }

    private static void HurryToEntrance(Entity e, Entity home)
    {
        Entity? entrance = SearchInLand(home, MapChipData.TYPE_ENTRANCE, MapChipData.CATEGORY_ENTRANCE);
        if (entrance.IsNullOrDestroyed())
        {
            // A home without an entrance isn't an error: the next update goes on to bed from
            // wherever the resident stands.
            e.ai.phase = GoHomeStep.AtHome;
            return;
        }
        // GoToBed takes this flag off on arrival, and ExitGoHome does so if the run is broken off.
        e.human.FlagOn(FLAG_DASH);
        e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_DASH);
        e.ai.AddCommandMoveRoute(entrance.position);
        e.ai.AddCommandPhase(GoHomeStep.AtHome);
        e.ai.phase = GoHomeStep.OnTheWay;
    }

    /// <summary>Sends somebody to their own bed, or, if they have none, to any place in the house.</summary>
    private static void GoToBed(Entity e, Entity home, int phase)
    {
        AIComponent ai = e.ai;
        LandComponent land = home.land;
        Entity? bed = SearchBed(e, land);
        e.human.FlagOff(FLAG_DASH);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        // Without a bed the goal is an inner cell of the plot. With land.xi 10 and width 5, 11 +
        // Rand(3) gives 11 to 13, so the edge columns 10 and 14 are left out. Rows work alike.
        if (bed != null)
        {
            MoveRoute(e, bed.cell.xi, bed.cell.yi);
            ai.AddCommandRotate(bed.direction.dir == Direction.UP ? Direction.RIGHT : Direction.UP);
        }
        else MoveRoute(e, land.xi + 1 + Random.Rand(land.width - 2), land.yi + 1 + Random.Rand(land.height - 2));
        // Sleep is queued behind the walk, and ToBed keeps UpdateGoHome waiting until then.
        ai.AddCommandState(STATE_SLEEP, 0);
        ai.phase = phase;
    }

    /// <summary>The bed that belongs to a resident.</summary>
    internal static Entity? SearchBed(Entity e, LandComponent land)
    {
        // Takes the first bed in the list that is assigned to the resident and isn't locked by its
        // use count. Null makes GoToBed choose a place on the floor.
        foreach (Entity furniture in land.furnitures)
            if (IsChipOf(furniture, MapChipData.CATEGORY_BED) && !furniture.facility.isUseCountLocked && furniture.facility.IsAssigned(e))
                return furniture;
        return null;
    }

    public void ExitGoHome(Entity e) => e.human.FlagOff(FLAG_DASH);

    private static readonly Occupation goingToTown_ = new(STATE_GO_TOWN, "帰還中")
    {
        AlsoTo = [STATE_WELCOMING],
        Enter = static (ai, e) => ai.EnterGoTown(e),
        Update = static (ai, e) => ai.UpdateGoTown(e),
        Exit = static (ai, e) => ai.ExitGoTown(e),
    };

    public void EnterGoTown(Entity e)
    {
        // A recalled explorer is brought back at once on entering this state, without waiting for
        // the walk.
        if (e.human.Check(FLAG_RECALL)) DispatchSystem.RecallExplorer(e, immediately: true);
    }

    /// <summary>Back from an outing, first to the stable if a vehicle is to be returned.</summary>
    public void UpdateGoTown(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case GoTownStep.Go:
                // Riders head for a rental stable. If none is found they get off here, and
                // WalkBack takes them to the town hall on foot.
                ai.subject = IsOnVehicle(e) ? vehicleRentalSystem_.SearchRentalFacility(e) : null;
                if (IsOnVehicle(e) && ai.subject.IsNullOrDestroyed()) GetOff(e);
                WalkBack(e);
                break;
            case GoTownStep.Arrived:
                if (IsOnVehicle(e))
                {
                    // The stable may have been destroyed during the ride. Then nothing is
                    // returned, but the rider still gets off.
                    if (ai.subject.IsAlive()) vehicleRentalSystem_.Return(ai.subject);
                    GetOff(e);
                    Animate(e, BEHAVIOR_EQUIP_WAIT);
                }
                // Whoever still isn't in a town has found no way home, such as from land that was cut off: they are put beside their hall.
                if (IsLost(e)) DispatchSystem.RecallExplorer(e, immediately: true);
                else ToNextStateImmediate(e, 0);
                break;
        }
    }

    /// <summary>
    /// Applies to residents whose town still stands. Those without a town have no hall to be put
    /// beside and go on to their next state.
    /// </summary>
    private bool IsLost(Entity e) =>
        e.resident?.town is { isDestroyed: false } && world_.GetSystem<TownSystem>().SearchTown(e.cell.xi, e.cell.yi) == null;

    private void WalkBack(Entity e)
    {
        AIComponent ai = e.ai;
        bool toStable = ai.subject.IsAlive();
        // A living stable comes before the hall. Arrived treats both goals alike, since it checks
        // for the vehicle itself.
        ai.subject = toStable ? ai.subject : GetTownhall(e);
        if (ai.subject == null)
        {
            ToNextStateImmediate(e, 0);
            return;
        }
        CellComponent cell = ai.subject.cell;
        MapComponent map = world_.map;
        // The route ends on the stable's own cell, but one cell to the right of the hall's: a hall
        // at xi 12 gives 13 * stepX.
        ai.AddCommandMoveRoute((toStable ? cell.xi : cell.xi + 1) * map.stepX, cell.yi * map.stepZ, first: true);
        ai.AddCommandPhase(GoTownStep.Arrived);
        Animate(e, BEHAVIOR_EQUIP_WALK);
        ai.phase = GoTownStep.OnTheWay;
    }

    /// <summary>
    /// The next state may use subject for something else and mustn't find the stable or hall in it.
    /// </summary>
    public void ExitGoTown(Entity e) => e.ai.subject = null;
}
