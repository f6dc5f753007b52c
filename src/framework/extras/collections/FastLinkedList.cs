namespace lumet.tarn.util;

/// <summary>A linked list that makes its nodes in advance and uses them again, so that steady use leaves no garbage.</summary>
public class FastLinkedList<T>
{
    private const int START = 10;
    private const int EXPAND = 50;

    private int bufIndex_;
    private FastLinkedListNode<T>[] buf_ = [];
    private readonly Stack<FastLinkedListNode<T>> invalidList_ = new(START);
    private int count_;

    public FastLinkedListNode<T>? First;
    public FastLinkedListNode<T>? Last;

    public FastLinkedList() => Grow(START);

    public int Count => count_;

    /// <summary>Empties the list and keeps all its nodes for new elements.</summary>
    public void Clear()
    {
        bufIndex_ = count_ = 0;
        invalidList_.Clear();
        First = Last = null;
    }

    private void Grow(int number)
    {
        int start = buf_.Length;
        Array.Resize(ref buf_, start + number);
        for (int i = start; i < buf_.Length; i++) buf_[i] = new FastLinkedListNode<T>();
    }

    private FastLinkedListNode<T> Add(T value, FastLinkedListNode<T>? previous, FastLinkedListNode<T>? next)
    {
        if (!invalidList_.TryPop(out FastLinkedListNode<T>? node))
        {
            if (bufIndex_ == buf_.Length) Grow(EXPAND);
            node = buf_[bufIndex_++];
        }
        (node.Value, node.Previous, node.Next) = (value, previous, next);
        if (previous == null) First = node;
        else previous.Next = node;
        if (next == null) Last = node;
        else next.Previous = node;
        count_++;
        return node;
    }

    public FastLinkedListNode<T> AddFirst(T value) => Add(value, null, First);
    public FastLinkedListNode<T> AddLast(T value) => Add(value, Last, null);
    /// <summary>Without a node to go behind, the value is added at the end.</summary>
    public FastLinkedListNode<T> AddAfter(FastLinkedListNode<T>? node, T value) => node == null || First == null ? AddLast(value) : Add(value, node, node.Next);
    /// <summary>Without a node to go before, the value is added at the start.</summary>
    public FastLinkedListNode<T> AddBefore(FastLinkedListNode<T>? node, T value) =>
        node == null || First == null ? AddFirst(value) : Add(value, node.Previous, node);

    /// <summary>The node must be in this list.</summary>
    public void Remove(FastLinkedListNode<T>? node)
    {
        if (node == null) return;
        if (node.Previous != null) node.Previous.Next = node.Next;
        if (node.Next != null) node.Next.Previous = node.Previous;
        if (node == First) First = node.Next;
        if (node == Last) Last = node.Previous;
        invalidList_.Push(node);
        count_--;
    }

    public void RemoveFirst() => Remove(First);
    public void RemoveLast() => Remove(Last);

    public FastLinkedListNode<T>? Find(T value)
    {
        FastLinkedListNode<T>? node = First;
        while (node != null && !EqualityComparer<T>.Default.Equals(node.Value, value)) node = node.Next;
        return node;
    }

    public FastLinkedListNode<T>? FindLast(T value)
    {
        FastLinkedListNode<T>? node = Last;
        while (node != null && !EqualityComparer<T>.Default.Equals(node.Value, value)) node = node.Previous;
        return node;
    }
}
