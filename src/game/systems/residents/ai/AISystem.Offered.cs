/*
 * Offers small entry points for the resident AI. The Enter and Exit hooks for most states have
 * empty bodies. The others either forward to a helper of this class or make one short decision and
 * pass it on, through a returned entity, a written target or queued commands. Most of them work on
 * the entity they are given and keep nothing between calls.
 */
using static ecs.HumanComponent;
using Node = lumet.tarn.ai.pathfinding.Node;

namespace ecs;

// Offered, but not used by this game.
public sealed partial class AISystem
{
    private const int DungeonSearchRadius = 5;
    /// <summary>
    /// A side length, not a radius: half of it is subtracted from the resident's cell. A resident
    /// at xi 20 gets columns 15 to 24, before the rect is cut to the town's own.
    /// </summary>
    private const int TownSearchSize = 10;

    public void EnterConstruct(Entity e) { }

    public bool SearchAndDestroy(Entity e, int xi, int yi)
    {
        // The search runs only for someone exploring or wandering. On false nothing about the
        // entity has changed.
        if (e.ai.state is not (STATE_EXPLORE or STATE_WANDER)
            || MapSystem.SearchMapChip(
                world_, xi - DungeonSearchRadius, yi - DungeonSearchRadius, 2 * DungeonSearchRadius, 2 * DungeonSearchRadius,
                MapChipData.TYPE_BUILDING, MapChipData.CATEGORY_DUNGEON) is not { } dungeon)
            return false;
        // The target is stored before the state changes, so that whatever the change sets off
        // already finds it.
        e.human.targetXi_ = dungeon.cell.xi;
        e.human.targetYi_ = dungeon.cell.yi;
        ChangeState(e, STATE_DESTROYING, 0);
        return true;
    }

    public void EnterDestroying(Entity e) { }

    public void ExitDestroying(Entity e) { }

    public void EnterRescue(Entity e) { }

    public void EnterExplore(Entity e) { }

    public void EnterCaptureAnimal(Entity e) { }

    public void EnterLift(Entity e) { }

    public static Entity? SearchAvailableFurnitureRandomly(Entity e) => ChooseThing(e, atHome_);

    public static Entity? SearchAvailableOutdoorFacilityRandomly(Entity e) => ChooseThing(e, inTown_);

    public static void ChangeShieldImage(Entity e, int equipId) => ChangeShieldImage(e, Data.equipData[equipId]);

    public void EnterMining(Entity e) { }

    /// <summary>
    /// Null for an empty sequence. The comparison is strict, so the first of equals stays:
    /// priorities 3, 5, 5 give the second facility.
    /// </summary>
    public static Entity? GetHighestPriorityFacility(IEnumerable<Entity> facilities)
    {
        Entity? best = null;
        foreach (Entity facility in facilities)
            if (best == null || facility.facility.data.usePriority > best.facility.data.usePriority) best = facility;
        return best;
    }

    /// <summary>The part of the resident's town that lies around the resident.</summary>
    public static Rect? GetTownRectInRadius(Entity e) => e.resident?.town is { isDestroyed: false, town: var town }
        ? RectUtil.ClampMax(
            new Rect(e.cell.xi - TownSearchSize / 2, e.cell.yi - TownSearchSize / 2, TownSearchSize, TownSearchSize),
            new Rect(town.xi, town.yi, town.width, town.height))
        : null;

    public void ExitResearching(Entity e) { }

    public static List<int[]>? MakeRoute(
        World world, int startX, int startZ, int goalX, int goalZ, int offsetX, int offsetZ, Node[]? path) =>
        path == null ? null : MakeRoute(world.map, startX, startZ, goalX, goalZ, offsetX, offsetZ, path);

    public static void MoveToFrontOf(Entity e, int xi, int yi, int dir)
    {
        // The resident ends up facing dir, so the place to stand is on the opposite side. If the
        // inverted offset is (0, 1), the target (4, 7) sends the resident to (4, 8).
        Vector2D<int> front = Direction.OFFSETS[Direction.Invert(dir)];
        MoveRoute(e, xi + front.x, yi + front.y);
        // Queued after the route, so the turn comes on arrival.
        e.ai.AddCommandRotate(dir);
    }

    public static void GiveExpToHuman(Entity? e, int paramId, int exp) => ExpSystem.Give(e, paramId, exp);

    /// <summary>
    /// Does only a part of what leaving a state does: a sleeper wakes, a gatherer's item is free for others again, and whoever is wounded stops.
    /// </summary>
    public static void ExitHumanState(World world, Entity e, int currentState, int nextState)
    {
        if (currentState == STATE_SLEEP) WakeUp(e);
        else if (currentState == STATE_GATHER) CancelMaterialGatherReserve(world, e);
        // Only a change to STATE_DOWN drops the queued commands; for other next states they stay.
        if (nextState != STATE_DOWN) return;
        e.ai.RemoveAllCommands();
        StopCompletely(e);
    }

    public void EnterSupplyMaterial(Entity e) { }

    public void EnterDating(Entity e) { }

    public void EnterSurveying(Entity e) { }

    public void EnterVisitorGoGate(Entity e) { }

    public void EnterVisitorVisitTown(Entity e) { }

    public void EnterVisitorWandering(Entity e) { }

    public void EnterVisitorDown(Entity e) { }

    public void ExitVisitorGoGate(Entity e) { }

    public void ExitVisitorWandering(Entity e) { }

    public void ExitVisitorDown(Entity e) { }

    /// <summary>
    /// Visitors sleep by the residents' methods, so a change to those affects both.
    /// </summary>
    public void EnterVisitorSleeping(Entity e) => EnterSleep(e);

    public void UpdateVisitorSleeping(Entity e) => UpdateSleep(e);

    public void ExitVisitorSleeping(Entity e) => ExitSleep(e);
}
