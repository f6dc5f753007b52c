/*
 * Keeps elements in a list whose first count_ slots are in use, while the slots behind them are
 * spare and hold null. Adding fills a spare slot before the list grows. Removing empties a slot,
 * lowers the count and lets Sort close the gap, so that indices from 0 to count_ - 1 stay valid.
 */
using java.util;

namespace ext.util;

/// <summary>A list that keeps its slots when elements go, and uses them again.</summary>
public class CacheArray<T> where T : class
{
    private readonly List<T?> array_ = [];
    private int count_;

    public void AddElement(T element)
    {
        if (count_ < array_.Count) array_[count_] = element;
        else array_.Add(element);
        count_++;
    }

    public void Add(T element) => AddElement(element);
    public int Count => count_;
    public T? ElementAt(int index) => index >= count_ || index >= array_.Count ? throw new Exception("array out ") : array_[index];
    public T? FirstElement() => ElementAt(0);
    public void SetElementAt(T? element, int index) => array_[index] = element;
    public T? this[int index] { get => ElementAt(index); set => SetElementAt(value, index); }

    public void RemoveElementAt(int index)
    {
        // An index behind the elements is ignored, so the count can't drop for an empty slot.
        if (index >= count_) return;
        array_[index] = null;
        count_--;
        Sort();
    }

    public void RemoveAt(int index) => RemoveElementAt(index);

    public void RemoveElement(T element)
    {
        int index = array_.IndexOf(element);
        if (index < 0) return;
        array_[index] = null;
        count_--;
        Sort();
    }

    public void Remove(T element) => RemoveElement(element);

    /// <summary>
    /// Turns only the used part around; otherwise the spare slots would come to the front.
    /// </summary>
    public void Reverse() => array_.Reverse(0, count_);

    public void Reset()
    {
        // Lets go of the elements but keeps the slots for reuse.
        for (int i = 0; i < array_.Count; i++) array_[i] = null;
        count_ = 0;
    }

    public Vector<T> ToVector()
    {
        var vector = new Vector<T>(count_);
        for (int i = 0; i < count_; i++) vector.Add(array_[i]!);
        return vector;
    }

    /// <summary>Moves the empty slots behind the elements, which keep their order.</summary>
    private void Sort()
    {
        // next is the slot for the next element found. Null is assigned first, so an element
        // already in its place survives: [a, null, c] becomes [a, c, null].
        int next = 0;
        for (int i = 0; i < array_.Count; i++)
            if (array_[i] is { } element) (array_[i], array_[next++]) = (null, element);
    }

    public int Size() => count_;
    public bool IsEmpty() => count_ == 0;

    public void InsertElementAt(T element, int index)
    {
        // Moves everything from the index on back by one, spare slots included, so the list grows
        // even if some are free.
        array_.Insert(index, element);
        count_++;
    }

    public void Insert(int index, T element) => InsertElementAt(element, index);

    public void Clear() => Reset();
    public void RemoveAllElements() => Reset();
}
