using System.Collections;
using System.Numerics;

namespace lumet.tarn.collections.generic;

/// <summary>An array that only grows, to the next power of two. Elements can't be inserted or removed.</summary>
public class Darray<T> : IList<T>
{
    private int size_;
    private T[] array_ = [];
    /// <summary>One enumerator for each loop over the array that hasn't ended.</summary>
    private readonly Stack<DarrayEnumerator<T>> enumerators_ = [];

    public int Count => size_;
    public int Length => size_;
    public bool IsReadOnly => false;
    public T this[int index] { get => array_[index]; set => array_[index] = value; }

    public void Add(T item)
    {
        if (size_ == array_.Length) Array.Resize(ref array_, (int)BitOperations.RoundUpToPowerOf2((uint)size_ + 1));
        array_[size_++] = item;
    }

    public void Clear()
    {
        Array.Clear(array_, 0, size_);
        size_ = 0;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;
    public int IndexOf(T item) => Array.IndexOf(array_, item, 0, size_);
    /// <summary>Copies the elements from an index on, to the same places of the other array.</summary>
    public void CopyTo(T[] array, int arrayIndex) => Array.Copy(array_, arrayIndex, array, arrayIndex, size_ - arrayIndex);
    public bool Remove(T item) => false;
    public void Insert(int index, T item) => throw new NotImplementedException();

    public void RemoveAt(int index)
    {
    }

    public DarrayEnumerator<T> GetEnumerator()
    {
        var enumerator = new DarrayEnumerator<T>(this);
        enumerators_.Push(enumerator);
        return enumerator;
    }

    public void OnDisposeEnumerator() => enumerators_.Pop();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
