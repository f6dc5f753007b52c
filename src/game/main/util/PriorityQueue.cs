using System.Collections;
using System.Text;

namespace ext.util;

/// <summary>
/// A binary heap: what the comparer ranks highest comes out first, so an ascending comparer gives the largest item. The order of
/// the heap is saved with the game.
/// </summary>
public class PriorityQueue<T> : IEnumerable<T>
{
    private const int DefaultCapacity = 16;

    private readonly List<T> heap_;
    private readonly IComparer<T> comparer_;

    /// <summary>An ordering function as a comparer.</summary>
    public class Comparer(Comparison<T> comparison) : IComparer<T>
    {
        public int Compare(T? x, T? y) => comparison(x!, y!);
    }

    public PriorityQueue() : this(DefaultCapacity)
    {
    }

    public PriorityQueue(int capacity) : this(capacity, Comparer<T>.Default)
    {
    }

    public PriorityQueue(IComparer<T> comparer) : this(DefaultCapacity, comparer)
    {
    }

    public PriorityQueue(Comparison<T> comparison) : this(new Comparer(comparison))
    {
    }

    public PriorityQueue(int capacity, IComparer<T> comparer)
    {
        heap_ = new List<T>(capacity);
        comparer_ = comparer;
    }

    public int Count => heap_.Count;
    public void Clear() => heap_.Clear();

    public void Enqueue(T item)
    {
        heap_.Add(item);
        CascadeUp(item, heap_.Count - 1);
    }

    public T Dequeue()
    {
        var top = Peek();
        heap_[0] = heap_[^1];
        heap_.RemoveAt(heap_.Count - 1);
        if (heap_.Count > 0) CascadeDown(heap_[0], 0);
        return top;
    }

    public T Peek() => heap_.Count > 0 ? heap_[0] : throw new InvalidOperationException("PriorityQueue<T> が空です。");

    public bool Contains(Predicate<T> predicate) => heap_.Exists(predicate);

    private void CascadeUp(T item, int index)
    {
        while (index > 0)
        {
            int parent = (index - 1) / 2;
            if (comparer_.Compare(heap_[parent], item) >= 0) return;
            (heap_[index], heap_[parent]) = (heap_[parent], heap_[index]);
            index = parent;
        }
    }

    private void CascadeDown(T item, int index)
    {
        while (index * 2 + 1 is var child && child < heap_.Count)
        {
            if (child + 1 < heap_.Count && comparer_.Compare(heap_[child + 1], heap_[child]) > 0) child++;
            if (comparer_.Compare(heap_[child], item) <= 0) return;
            (heap_[index], heap_[child]) = (heap_[child], heap_[index]);
            index = child;
        }
    }

    /// <summary>The items in the order of the heap, not of their ranks.</summary>
    public List<T>.Enumerator GetEnumerator() => heap_.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString()
    {
        var text = new StringBuilder("{ ");
        foreach (var item in heap_) text.Append(item).Append(", ");
        return text.Append('}').ToString();
    }

    // Offered, but not used by this game.

    /// <summary>Finds the place of a queued item anew after its rank changed.</summary>
    public void Update(T item)
    {
        int index = heap_.IndexOf(item);
        if (index < 0) return;
        if (index > 0 && comparer_.Compare(heap_[(index - 1) / 2], item) < 0) CascadeUp(item, index);
        else CascadeDown(item, index);
    }
}
