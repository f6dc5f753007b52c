using System.Diagnostics.CodeAnalysis;

namespace lumet.tarn.ai.pathfinding;

/// <summary>One cell of a path graph, with its part in the running search.</summary>
public sealed class Node
{
    public int xi_;
    public int yi_;
    /// <summary>What it costs to step into the cell.</summary>
    public int cost_;
    /// <summary>The cost of the best route from the start so far.</summary>
    public int g_;
    /// <summary>The estimated cost from here to the goal; 0 until it's computed.</summary>
    public int h_;
    public int f_;
    public bool opened_;
    public bool closed_;
    public Node? parent_;
    /// <summary>Where the node stands in the open list.</summary>
    internal int heapIndex_;
    /// <summary>The nodes that can be stepped into from here.</summary>
    internal readonly List<Node> neighbors_ = new(4);

    public Node() { }

    public Node(int xi, int yi) => SetCellLocation(xi, yi);

    public int xi => xi_;

    public int yi => yi_;

    /// <summary>Forgets the last search. The cell and its cost stay.</summary>
    public void Init()
    {
        parent_ = null;
        g_ = 0;
        h_ = 0;
        f_ = 0;
        opened_ = false;
        closed_ = false;
    }

    public void SetCellLocation(int xi, int yi)
    {
        xi_ = xi;
        yi_ = yi;
    }

    public override string ToString() => f_.ToString();

    /// <summary>Two nodes are equal only when they are the same object.</summary>
    public sealed class EqualityComparer : IEqualityComparer<Node>
    {
        public static readonly EqualityComparer instance = new();

        public bool Equals(Node? x, Node? y) => ReferenceEquals(x, y);

        public int GetHashCode([DisallowNull] Node obj) => obj.yi_ * 31744 + obj.xi_ * 31;
    }

    // Offered, but not used by this game.

    public void CalculateCost(Node goal)
    {
        g_ = (parent_?.g_ ?? 0) + cost_;
        h_ = (Math.Abs(goal.xi_ - xi_) + Math.Abs(goal.yi_ - yi_)) * Astar.HeuristicCoefficient;
    }
}
