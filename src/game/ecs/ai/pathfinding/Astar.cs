using System.Runtime.InteropServices;
using java.lang;

namespace lumet.tarn.ai.pathfinding;

/// <summary>
/// A search over a node graph. The estimate counts a cost of four for each cell up to the goal, so routes are found fast and are
/// good, but not always the shortest. Only one search can run at a time; at its end it resets every node that it has changed.
/// </summary>
public static class Astar
{
    public const int HeuristicCoefficient = 4;

    private static readonly OpenList openList_ = new();
    /// <summary>Every node that the running search touched.</summary>
    private static readonly List<Node> modifyList_ = [];
    private static Node[] route_ = [];
    private static int routeLength_;
    private static long oldTimeMillis_;

    /// <summary>For the developer's overlay: keeps the closed nodes in <see cref="historyList"/> and slows the search down.</summary>
    public static bool visualize { get; set; }

    /// <summary>The shortest time between two steps while <see cref="visualize"/> is on.</summary>
    public static long waitMillis { get; set; }

    /// <summary>The nodes that the search has closed so far. Lock the list while you read it.</summary>
    public static List<Node> historyList { get; } = [];

    /// <summary>The path of the last search, empty if it failed.</summary>
    public static Node[] lastPath => route_.AsSpan(0, routeLength_).ToArray();

    /// <summary>The nodes from the start to the goal, both included; null when there is no way.</summary>
    /// <param name="through">Whether to search nothing: then there's a way only when the start is the goal.</param>
    public static Node[]? FindPath(NodeGraph graph, int startXi, int startYi, int goalXi, int goalYi, bool through = false)
    {
        ReadOnlySpan<Node> route = FindRoute(graph, startXi, startYi, goalXi, goalYi, through);
        return route.IsEmpty ? null : route.ToArray();
    }

    /// <summary>
    /// As <see cref="FindPath(NodeGraph, int, int, int, int, bool)"/>, but without a new array each time: the answer is valid until
    /// the next search, and empty when there is no way.
    /// </summary>
    public static ReadOnlySpan<Node> FindRoute(NodeGraph graph, int startXi, int startYi, int goalXi, int goalYi, bool through)
    {
        if (!graph.Contains(startXi, startYi) || !graph.Contains(goalXi, goalYi)) return [];
        Node start = graph.GetNode(startXi, startYi);
        Node goal = graph.GetNode(goalXi, goalYi);
        ResetAllModifiedNodes();
        openList_.Clear();
        lock (historyList)
            historyList.Clear();
        routeLength_ = 0;
        if (graph.GetNeighbors(start).Count == 0 || graph.GetNeighbors(goal).Count == 0) return [];
        openList_.Enqueue(start);
        start.opened_ = true;
        modifyList_.Add(start);
        while (openList_.Count > 0)
        {
            if (visualize && waitMillis > 0) Pace();
            Node node = openList_.Dequeue();
            node.closed_ = true;
            if (node == goal)
            {
                KeepRoute(goal);
                break;
            }
            if (visualize)
                lock (historyList)
                    historyList.Add(node);
            if (!through) Expand(node, goal);
        }
        ResetAllModifiedNodes();
        return route_.AsSpan(0, routeLength_);
    }

    /// <summary>How many nodes the route to <paramref name="goal"/> has, start and goal included.</summary>
    public static int CountRouteNodes(Node? goal)
    {
        int count = 0;
        for (Node? node = goal; node != null; node = node.parent_) count++;
        return count;
    }

    public static void ResetAllModifiedNodes()
    {
        foreach (Node node in modifyList_) node.Init();
        modifyList_.Clear();
    }

    private static void Expand(Node node, Node goal)
    {
        foreach (Node neighbor in CollectionsMarshal.AsSpan(node.neighbors_))
        {
            if (neighbor.closed_) continue;
            int g = node.g_ + neighbor.cost_;
            if (neighbor.opened_ && g >= neighbor.g_) continue;
            neighbor.g_ = g;
            if (neighbor.h_ == 0)
                neighbor.h_ = neighbor.cost_
                    + HeuristicCoefficient * (Math.Abs(goal.xi_ - neighbor.xi_) + Math.Abs(goal.yi_ - neighbor.yi_));
            neighbor.f_ = g + neighbor.h_;
            neighbor.parent_ = node;
            if (neighbor.opened_) openList_.Update(neighbor);
            else
            {
                openList_.Enqueue(neighbor);
                neighbor.opened_ = true;
                modifyList_.Add(neighbor);
            }
        }
    }

    private static void KeepRoute(Node goal)
    {
        routeLength_ = CountRouteNodes(goal);
        if (route_.Length < routeLength_) route_ = new Node[Math.Max(routeLength_, route_.Length * 2)];
        int i = routeLength_;
        for (Node? node = goal; node != null; node = node.parent_) route_[--i] = node;
    }

    private static void Pace()
    {
        while (JSystem.CurrentTimeMillis() - oldTimeMillis_ < waitMillis) JThread.Sleep(1);
        oldTimeMillis_ = JSystem.CurrentTimeMillis();
    }

    // Offered, but not used by this game.

    /// <param name="start">Only the cells of the two nodes count: they may belong to another graph.</param>
    public static Node[]? FindPath(NodeGraph graph, Node start, Node goal, bool through) =>
        FindPath(graph, start.xi_, start.yi_, goal.xi_, goal.yi_, through);
}
