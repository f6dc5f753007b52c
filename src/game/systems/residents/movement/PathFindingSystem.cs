using ai.pathfinding;
using lumet.tarn.ai.pathfinding;
using Node = lumet.tarn.ai.pathfinding.Node;

namespace ecs;

/// <summary>
/// The ways over the main map: one graph for those who walk, one for those who raid. They follow every change of the map.
/// </summary>
public sealed partial class PathFindingSystem(World world) : BaseSystem(world), IInitSystem
{
    /// <summary>How many cells away from the sea a place is looked for on which things can lie.</summary>
    private const int FarthestShore = 16;

    public static NodeGraph graph_ = null!;
    public static NodeGraph attackGraph_ = null!;

    public void Init(World world)
    {
        var ways = new MapChipNodeGraph(world.map.width, world.map.height, world);
        graph_ = ways;
        attackGraph_ = new AttackMapChipNodeGraph(world.map.width, world.map.height, world, ways);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>>(EventType.ReplaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<IEnumerable<Location>>(EventType.DestructedMapChips, OnDestructedMapChips);
        world.AddEventHandler<Entity>(EventType.ToTerritory, OnToTerritory);
        world.AddEventHandler<object[]>(EventType.ChangeMapChip, OnChangeMapChip);
        world.AddEventHandler<object[]>(EventType.ChangeMapChips, OnChangeMapChips);
    }

    /// <inheritdoc cref="Astar.FindPath(NodeGraph, int, int, int, int, bool)"/>
    public static Node[]? FindPath(int startXi, int startYi, int goalXi, int goalYi, bool through = false) =>
        FindPath(graph_, startXi, startYi, goalXi, goalYi, through);

    /// <inheritdoc cref="Astar.FindPath(NodeGraph, int, int, int, int, bool)"/>
    public static Node[]? FindPath(NodeGraph graph, int startXi, int startYi, int goalXi, int goalYi, bool through) =>
        Astar.FindPath(graph, startXi, startYi, goalXi, goalYi, through);

    /// <summary>Whether anybody can walk onto a cell: not into the sea.</summary>
    public static bool CanEnter(int xi, int yi) => graph_.Contains(xi, yi) && graph_.CanConnectNode(graph_.GetNode(xi, yi), dir: -1);

    /// <summary>Where something lands so that people can fetch it: the nearest cell that they can walk onto, if there's one near.</summary>
    internal static Vector2D<int> FindShore(int xi, int yi) =>
        MapCursor.FindNearest(new(xi, yi), FarthestShore, cell => CanEnter(cell.x, cell.y)) ?? new(xi, yi);

    public static void UpdateNodeCostAround(Entity? e)
    {
        if (e.IsAlive()) UpdateNodeCost(e.cell.xi, e.cell.yi, 1, 1);
    }

    public static void UpdateNodeCost(int xi, int yi, int width, int height)
    {
        for (int y = yi; y < yi + height; y++)
            for (int x = xi; x < xi + width; x++)
            {
                graph_.UpdateNodeCost(x, y, updateConnection: true);
                attackGraph_.UpdateNodeCost(x, y, updateConnection: true);
            }
    }

    public void OnPlaceMapChips(List<Entity> entities)
    {
        foreach (Entity? e in entities) UpdateNodeCostAround(e);
    }

    /// <summary>A cell that is closed now would keep its connections to its neighbours, so they're removed first.</summary>
    public void OnDestructMapChips(List<Entity> entities, bool byAttack)
    {
        foreach (Entity e in entities) CutNode(e);
        OnPlaceMapChips(entities);
    }

    public void OnDestructedMapChips(IEnumerable<Location> cells)
    {
        var chips = new List<Entity>();
        foreach (Location cell in cells)
        {
            if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true) is not { } chip) continue;
            CutNode(chip);
            chips.Add(chip);
        }
        OnPlaceMapChips(chips);
    }

    public void OnToTerritory(Entity e) => UpdateNodeCostAround(e);

    public void OnChangeMapChip(Entity e) => UpdateNodeCostAround(e);

    public void OnChangeMapChip(object[] args)
    {
        if (args[0] is Entity e) OnChangeMapChip(e);
    }

    public void OnChangeMapChips(object[]? args)
    {
        if (args?[0] is List<Entity> entities) OnPlaceMapChips(entities);
    }

    private static void CutNode(Entity? e)
    {
        if (e.IsNullOrDestroyed() || !e.hasCell || !graph_.Contains(e.cell.xi, e.cell.yi)) return;
        graph_.GetNeighbors(graph_.GetNode(e.cell.xi, e.cell.yi)).Clear();
        attackGraph_.GetNeighbors(attackGraph_.GetNode(e.cell.xi, e.cell.yi)).Clear();
    }

    // Offered, but not used by this game.

    public static NodeGraph GetNodeGraph() => graph_;

    public static NodeGraph GetAttackNodeGraph() => attackGraph_;
}
