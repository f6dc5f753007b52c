namespace lumet.tarn.ai.pathfinding;

/// <summary>
/// The nodes waiting to be expanded, the lowest <see cref="Node.f_"/> first: a binary heap with the order rules of
/// <see cref="ext.util.PriorityQueue{T}"/>, in which each node knows its index. Where the cells of a map differ much in cost,
/// nodes are moved so often that it would take too long to search the heap for them.
/// </summary>
internal sealed class OpenList
{
    private Node[] heap_ = new Node[16];

    public int Count { get; private set; }

    public void Clear()
    {
        Array.Clear(heap_, 0, Count);
        Count = 0;
    }

    public void Enqueue(Node node)
    {
        if (Count == heap_.Length) Array.Resize(ref heap_, Count * 2);
        Rise(node, Count++);
    }

    public Node Dequeue()
    {
        Node top = heap_[0];
        Node last = heap_[--Count];
        heap_[Count] = null!;
        if (Count > 0) Sink(last, 0);
        return top;
    }

    /// <summary>Moves a node whose f has changed.</summary>
    public void Update(Node node)
    {
        int i = node.heapIndex_;
        if (i > 0 && heap_[(i - 1) / 2].f_ > node.f_) Rise(node, i);
        else Sink(node, i);
    }

    /// <summary>Moves a node up the heap, but never past a parent of equal f.</summary>
    private void Rise(Node node, int i)
    {
        while (i > 0)
        {
            int parent = (i - 1) / 2;
            if (heap_[parent].f_ <= node.f_) break;
            Put(heap_[parent], i);
            i = parent;
        }
        Put(node, i);
    }

    /// <summary>Moves a node down the heap, but never past a child of equal f. Of two equal children the left one takes its place.</summary>
    private void Sink(Node node, int i)
    {
        while (true)
        {
            int child = 2 * i + 1;
            if (child >= Count) break;
            if (child + 1 < Count && heap_[child + 1].f_ < heap_[child].f_) child++;
            if (heap_[child].f_ >= node.f_) break;
            Put(heap_[child], i);
            i = child;
        }
        Put(node, i);
    }

    private void Put(Node node, int i)
    {
        heap_[i] = node;
        node.heapIndex_ = i;
    }
}
