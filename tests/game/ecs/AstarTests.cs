/*
 * Tests the path search of Astar on small grids drawn as text. Grid turns the rows into a
 * NodeGraph, and Route runs a search and gives the path as pairs of column and row. The result of
 * the last search also stays in the static lastPath, so checks of it depend on the call before.
 * The random test compares the search with a plain flood through the same neighbours.
 */
using lumet.tarn.ai.pathfinding;

namespace tests.ecs;

public class AstarTests
{
    [Fact]
    public void Straight_strip()
    {
        var graph = new Grid("111");
        Assert.Equal([(0, 0), (1, 0), (2, 0)], Route(graph, 0, 0, 2, 0));
        Assert.Equal([(1, 0)], Route(graph, 1, 0, 1, 0));
        Assert.Single(Astar.lastPath);
        // Column 3 lies outside the strip. The search gives null and lastPath keeps the one node
        // of the search before.
        Assert.Null(Astar.FindPath(graph, 0, 0, 3, 0));
        Assert.Single(Astar.lastPath);
        // With through set, this search gives null although the way is open, and it empties
        // lastPath.
        Assert.Null(Astar.FindPath(graph, 0, 0, 2, 0, through: true));
        Assert.Empty(Astar.lastPath);
    }

    [Fact]
    public void Goes_round_what_is_closed_and_dear()
    {
        var graph = new Grid(
            "1#111",
            "1#1#1",
            "111#1");
        Assert.Equal(
            [(0, 0), (0, 1), (0, 2), (1, 2), (2, 2), (2, 1), (2, 0), (3, 0), (4, 0), (4, 1), (4, 2)], Route(graph, 0, 0, 4, 2));
        Assert.Null(Astar.FindPath(graph, 0, 0, 1, 0));
        // Straight across means entering the 9 and a 1, which costs 10; the four steps round it
        // cost 4.
        Assert.Equal([(0, 0), (0, 1), (1, 1), (2, 1), (2, 0)], Route(new Grid("191", "111"), 0, 0, 2, 0));
    }

    [Fact]
    public void Every_node_is_clean_after_a_search()
    {
        var graph = new Grid("11#1", "11#1");
        // One search fails and one succeeds, as both have to leave the nodes ready for the next.
        Assert.Null(Astar.FindPath(graph, 0, 0, 3, 0));
        Assert.NotNull(Astar.FindPath(graph, 0, 0, 1, 1));
        for (int i = 0; i < 8; i++)
        {
            Node node = graph.GetNode(i % 4, i / 4);
            Assert.Equal((0, 0, 0, false, false, null), (node.g_, node.h_, node.f_, node.opened_, node.closed_, node.parent_));
        }
    }

    [Fact]
    public void Cell_closed_later_can_be_left_but_not_entered()
    {
        var graph = new Grid("1111");
        graph.Rows[0] = "1#11";
        // Changing the row only changes text. This call renews the links that lead into the cell,
        // while its own way out to column 2 stays.
        graph.UpdateNeighborsConnection(graph.GetNode(1, 0));
        Assert.Equal([(1, 0), (2, 0)], Route(graph, 1, 0, 2, 0));
        Assert.Null(Astar.FindPath(graph, 0, 0, 1, 0));
        Assert.Null(Astar.FindPath(graph, 0, 0, 2, 0));
    }

    [Fact]
    public void Finds_a_connected_route_whenever_there_is_one()
    {
        // The fixed seed gives the same grids in each run, so a failure can be repeated.
        var random = new System.Random(5);
        for (int run = 0; run < 50; run++)
        {
            string[] rows = new string[12];
            for (int y = 0; y < rows.Length; y++)
                rows[y] = string.Concat(Enumerable.Range(0, 12).Select(_ => "1112359#"[random.Next(8)]));
            // Start and goal are opened, since either could have been drawn as #.
            rows[0] = "1" + rows[0][1..];
            rows[11] = rows[11][..11] + "1";
            var graph = new Grid(rows);
            Node[]? path = Astar.FindPath(graph, 0, 0, 11, 11);
            Assert.Equal(graph.IsReachable(0, 0, 11, 11), path != null);
            // Each node has to be a neighbour of the one before it. Without a path the comparison
            // with null is false and the loop is skipped.
            for (int i = 1; i < path?.Length; i++) Assert.Contains(path[i], graph.GetNeighbors(path[i - 1]));
        }
    }

    /// <summary>
    /// For routes that must exist: ConvertAll throws on a null path.
    /// </summary>
    private static (int, int)[] Route(NodeGraph graph, int x1, int y1, int x2, int y2) =>
        Array.ConvertAll(Astar.FindPath(graph, x1, y1, x2, y2)!, node => (node.xi_, node.yi_));

    /// <summary>A digit is the cost of a cell, # is closed.</summary>
    private sealed class Grid : NodeGraph
    {
        public Grid(params string[] rows) : base(rows[0].Length, rows.Length)
        {
            // Rows has to be set before Init, because the overrides below read it.
            Rows = rows;
            Init();
        }

        public string[] Rows { get; }

        public override bool CanConnectNode(Node node, int dir) => Rows[node.yi_][node.xi_] != '#';

        /// <summary>
        /// '7' - '0' is 7. A # gives -13, which is no real cost, as CanConnectNode closes such a
        /// cell.
        /// </summary>
        public override void UpdateNodeCost(int xi, int yi, bool updateConnection) => GetNode(xi, yi).cost_ = Rows[yi][xi] - '0';

        public bool IsReachable(int x1, int y1, int x2, int y2)
        {
            // A node is pushed only when it's new to seen, so the loop ends even where neighbours
            // lead back. Costs play no part.
            var seen = new HashSet<Node> { GetNode(x1, y1) };
            var open = new Stack<Node>(seen);
            while (open.TryPop(out Node? node))
                foreach (Node next in GetNeighbors(node))
                    if (seen.Add(next)) open.Push(next);
            return seen.Contains(GetNode(x2, y2));
        }
    }
}
