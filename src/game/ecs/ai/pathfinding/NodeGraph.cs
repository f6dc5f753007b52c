namespace lumet.tarn.ai.pathfinding;

/// <summary>A node for every cell of a grid, each joined with at most its four neighbours. A connection leads in one direction only.</summary>
public abstract class NodeGraph
{
    /// <summary>dx, dy and the direction of each neighbour, in the order in which they are tried.</summary>
    public static readonly int[][] CONNECT_DIRECTIONS =
        [[0, -1, Direction.UP], [1, 0, Direction.RIGHT], [0, 1, Direction.DOWN], [-1, 0, Direction.LEFT]];

    private readonly Node[][] nodes_;

    protected NodeGraph(int width, int height)
    {
        this.width = width;
        this.height = height;
        nodes_ = new Node[height][];
        for (int yi = 0; yi < height; yi++)
        {
            nodes_[yi] = new Node[width];
            for (int xi = 0; xi < width; xi++) nodes_[yi][xi] = new Node(xi, yi);
        }
    }

    public int width { get; }

    public int height { get; }

    /// <summary>With dir -1: whether the node may have connections at all; else whether a step in that direction may enter it.</summary>
    public abstract bool CanConnectNode(Node node, int dir);

    public abstract void UpdateNodeCost(int xi, int yi, bool updateConnection);

    public void Init()
    {
        ConnectAllNodes();
        UpdateAllNodesCost();
    }

    /// <summary>Copies the connections of a graph of the same size.</summary>
    protected void ConnectLike(NodeGraph other)
    {
        for (int yi = 0; yi < height; yi++)
            for (int xi = 0; xi < width; xi++)
                foreach (Node neighbor in other.nodes_[yi][xi].neighbors_) nodes_[yi][xi].neighbors_.Add(nodes_[neighbor.yi_][neighbor.xi_]);
    }

    public void ConnectAllNodes() => UpdateNeighborsConnection(0, 0, width, height);

    public void UpdateAllNodesCost()
    {
        for (int yi = 0; yi < height; yi++)
            for (int xi = 0; xi < width; xi++) UpdateNodeCost(xi, yi, updateConnection: false);
    }

    /// <summary>
    /// A cell that is closed now keeps the connections it had: whoever stands on it can still leave,
    /// but no neighbour leads into it any more.
    /// </summary>
    public void ConnectNeighbors(Node node)
    {
        if (!CanConnectNode(node, dir: -1)) return;
        List<Node> neighbors = GetNeighbors(node);
        foreach (int[] direction in CONNECT_DIRECTIONS)
        {
            int xi = node.xi_ + direction[0];
            int yi = node.yi_ + direction[1];
            if (!Contains(xi, yi)) continue;
            Node neighbor = nodes_[yi][xi];
            if (!CanConnectNode(neighbor, direction[2])) neighbors.Remove(neighbor);
            else if (!neighbors.Contains(neighbor)) neighbors.Add(neighbor);
        }
    }

    /// <summary>Connects the 3 × 3 cells around the node anew.</summary>
    public void UpdateNeighborsConnection(Node node) => UpdateNeighborsConnection(node.xi_ - 1, node.yi_ - 1, 3, 3);

    public void UpdateNeighborsConnection(int xi, int yi, int w, int h)
    {
        for (int y = Math.Max(yi, 0); y < Math.Min(yi + h, height); y++)
            for (int x = Math.Max(xi, 0); x < Math.Min(xi + w, width); x++) ConnectNeighbors(nodes_[y][x]);
    }

    public bool Contains(int xi, int yi) => (uint)xi < (uint)width && (uint)yi < (uint)height;

    public Node GetNode(int xi, int yi) => nodes_[yi][xi];

    public List<Node> GetNeighbors(Node node) => nodes_[node.yi_][node.xi_].neighbors_;
}
