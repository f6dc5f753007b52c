using lumet.tarn.type;

namespace lumet.tarn.graph;

/// <summary>
/// The cheapest way over a grid to one of several cells. Turns cost a little, and the first step can have a preferred direction.
/// </summary>
public class PassFinder
{
    public const int ONE_STEP_COST = 10;

    private int[][]? graph_;
    private PassNode[][] route_ = [];
    /// <summary>Open cells, the most promising first.</summary>
    private readonly List<PassNode> routeQueue_ = [];

    /// <summary>Rows of weights; a negative one blocks its cell.</summary>
    public void Init(int[][]? map)
    {
        graph_ = map;
        route_ = new PassNode[map?.Length ?? 0][];
        for (int y = 0; y < route_.Length; y++)
        {
            route_[y] = new PassNode[map![0].Length];
            for (int x = 0; x < route_[y].Length; x++) route_[y][x] = new PassNode(x, y);
        }
    }

    public Location[]? Search(int xi1, int yi1, int xi2, int yi2, int priorityDir) =>
        Search(new Location(xi1, yi1), new Location(xi2, yi2), priorityDir);

    public Location[]? Search(int xi1, int yi1, int xi2, int yi2, ref int routeCost, int priorityDir) =>
        Search(new Location(xi1, yi1), new Location(xi2, yi2), ref routeCost, priorityDir);

    public Location[]? Search(Location start, Location goal, int priorityDir) => Search(start, [goal], priorityDir);

    public Location[]? Search(Location start, Location goal, ref int routeCost, int priorityDir) =>
        Search(start, [goal], ref routeCost, priorityDir);

    public Location[]? Search(int xi, int yi, Rect goal, int priorityDir) => Search(new Location(xi, yi), goal, priorityDir);

    public Location[]? Search(int xi, int yi, Rect goal, ref int routeCost, int priorityDir) =>
        Search(new Location(xi, yi), goal, ref routeCost, priorityDir);

    public Location[]? Search(Location start, Rect goal, int priorityDir) => Search(start, GetCells(goal), priorityDir);

    public Location[]? Search(Location start, Rect goal, ref int routeCost, int priorityDir) =>
        Search(start, GetCells(goal), ref routeCost, priorityDir);

    public Location[]? Search(Location start, List<Location> goals, int priorityDir)
    {
        int routeCost = 0;
        return Search(start, goals, ref routeCost, priorityDir);
    }

    private static List<Location> GetCells(Rect rect)
    {
        var cells = new List<Location>();
        for (int y = rect.Y; y < rect.Bottom; y++)
            for (int x = rect.X; x < rect.Right; x++) cells.Add(new Location(x, y));
        return cells;
    }

    /// <summary>
    /// The cells from the start to a goal, or null. routeCost adds up, for each cell of the route, the cost of the way from the
    /// start to that cell; it's −1 without a route.
    /// </summary>
    public Location[]? Search(Location start, List<Location> goals, ref int routeCost, int priorityDir)
    {
        routeCost = -1;
        if (graph_ == null) throw new InvalidOperationException("グラフが設定されていません");
        if (!IsInside(start.Xi, start.Yi)) return null;
        foreach (PassNode[] row in route_)
            foreach (PassNode cell in row) cell.Reset();
        foreach (Location goal in goals) route_[goal.Yi][goal.Xi].Flag |= PassNode.FLAG_GOAL;

        PassNode first = route_[start.Yi][start.Xi];
        first.Cost = first.Hcost = 0;
        routeQueue_.Clear();
        routeQueue_.Add(first);
        PassNode? best = null;
        while (routeQueue_.Count > 0)
        {
            PassNode node = routeQueue_[0];
            routeQueue_.RemoveAt(0);
            node.Flag = (sbyte)(node.Flag & ~PassNode.FLAG_QUEUE | PassNode.FLAG_FIX);
            if (node.IsGoal && (best == null || node.Cost < best.Cost)) best = node;
            if (best == null || node.Hcost < best.Hcost) Expand(node, goals, priorityDir);
        }
        if (best == null) return null;

        var route = new List<Location>();
        routeCost = 0;
        for (PassNode? node = best; node != null; node = node.From)
        {
            route.Add(new Location(node.Xi, node.Yi));
            routeCost += node.Cost / ONE_STEP_COST;
        }
        route.Reverse();
        return [.. route];
    }

    private bool IsInside(int x, int y) => (uint)y < (uint)route_.Length && (uint)x < (uint)route_[0].Length;

    private void Expand(PassNode node, List<Location> goals, int priorityDir)
    {
        for (int dir = 0; dir < Dir.END; dir++)
        {
            int dx = Dir.CELL_OFFSET[dir][0], dy = Dir.CELL_OFFSET[dir][1], x = node.Xi + dx, y = node.Yi + dy;
            if (!IsInside(x, y) || graph_![y][x] < 0) continue;
            int weight = graph_[y][x];
            if (node.From is { } from) weight += node.Xi - from.Xi == dx && node.Yi - from.Yi == dy ? 0 : 1;
            else if (priorityDir != -1 && dir != priorityDir) weight += (dir - priorityDir) % 2 == 0 ? 2 : 1;

            int rest = int.MaxValue;
            foreach (Location goal in goals) rest = Math.Min(rest, Math.Abs(goal.Xi - x) + Math.Abs(goal.Yi - y));
            int cost = node.Cost + ONE_STEP_COST * weight, hcost = cost + ONE_STEP_COST * rest;
            PassNode next = route_[y][x];
            if (hcost > next.Hcost) continue;
            (next.From, next.Cost, next.Hcost, next.Dist) = (node, cost, hcost, (short)(node.Dist + 1));
            Enqueue(next);
        }
    }

    /// <summary>
    /// Puts a cell into the queue, which is sorted by estimated cost. Among equal costs a new cell comes last, and a cell that was in the queue before comes
    /// first.
    /// </summary>
    private void Enqueue(PassNode node)
    {
        int index;
        if (node.IsQueue)
        {
            routeQueue_.Remove(node);
            index = routeQueue_.FindIndex(other => other.Hcost >= node.Hcost);
        }
        else index = routeQueue_.FindLastIndex(other => other.Hcost <= node.Hcost) + 1;
        routeQueue_.Insert(index < 0 ? routeQueue_.Count : index, node);
        node.Flag |= PassNode.FLAG_QUEUE;
    }
}
