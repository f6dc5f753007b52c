/*
 * Keeps elements in an array that its users may read directly, so the array, its length and the
 * count are public. Slots below elementCount hold the elements; those above may hold defaults or
 * leftovers. Adding and inserting call Grow first, which swaps in a longer array when there is no
 * free slot, so a loop that has fetched elementData still sees the old one. RemoveAllElements
 * drops the array, while RemoveAllElementsKeep just resets the count for reuse.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace lumet.tarn.util;

/// <summary>
/// The growable vector for code that runs every frame: hot loops read its buffer and count directly, and it can empty itself
/// without giving the buffer up. Index access checks the buffer's length, not the count.
/// </summary>
public class FastVector<T> : IEnumerable<T>
{
    /// <summary>
    /// The slots added each time the buffer is full, so it must be at least 1. With 2, every second
    /// add copies the buffer; a fitting initial capacity avoids that.
    /// </summary>
    public int capacityIncrement = 2;
    public int elementCount;
    public T[]? elementData;
    /// <summary>
    /// Must equal elementData's length, or 0 while that is null, as Grow relies on it to find a
    /// free slot.
    /// </summary>
    public int bufSize_;

    public FastVector()
    {
    }

    public FastVector(int initialCapacity)
    {
        if (initialCapacity >= 1) Resize(initialCapacity);
    }

    public FastVector(int initialCapacity, int capacityIncrement) : this(initialCapacity) => this.capacityIncrement = capacityIncrement;

    private void Resize(int size)
    {
        var buffer = new T[size];
        // Copies no more than fits, and leaves elementCount to the caller.
        if (elementData != null) Array.Copy(elementData, buffer, Math.Min(elementCount, size));
        elementData = buffer;
        bufSize_ = size;
    }

    private void Grow()
    {
        // Makes room for one element: with 4 of 4 slots used the buffer becomes 6 long, with 3
        // used nothing happens.
        if (elementCount < bufSize_) return;
        var buffer = new T[bufSize_ + capacityIncrement];
        if (elementData != null) Array.Copy(elementData, buffer, bufSize_);
        elementData = buffer;
        bufSize_ = buffer.Length;
    }

    public void AddElement(T element)
    {
        Grow();
        elementData![elementCount] = element;
        elementCount++;
    }

    public void Add(T element) => AddElement(element);

    public void InsertElementAt(T element, int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(index, elementCount);
        Grow();
        // The tail moves up before the slot is written, or the element there would be lost.
        // Inserting at 1 into a, b, c moves two elements; at index 3 it moves none and appends.
        Array.Copy(elementData!, index, elementData!, index + 1, elementCount - index);
        elementData![index] = element;
        elementCount++;
    }

    /// <summary>
    /// An index from elementCount up to the buffer's end doesn't fail, but gives a leftover or
    /// default value.
    /// </summary>
    public T ElementAt(int index) => elementData![index];
    public T this[int index] { get => elementData![index]; set => elementData![index] = value; }
    public T FirstElement() => elementData![0];
    public int Size() => elementCount;
    public int Capacity() => bufSize_;

    // Searches by equality

    private static bool IsEqual(T? searched, T? stored) =>
        searched == null ? stored == null : ReferenceEquals(searched, stored) || searched.Equals(stored);

    public int IndexOf(T? element) => IndexOf(element, 0);

    /// <summary>
    /// A null is found where a null is stored; otherwise the searched element's Equals decides. A
    /// start at or past the count gives -1 without touching the buffer, which may be null.
    /// </summary>
    public int IndexOf(T? element, int start)
    {
        for (int i = start; i < elementCount; i++)
            if (IsEqual(element, elementData![i])) return i;
        return -1;
    }

    /// <summary>
    /// An empty vector starts at -1, so the loop doesn't run.
    /// </summary>
    public int LastIndexOf(T? element) => LastIndexOf(element, elementCount - 1);

    public int LastIndexOf(T? element, int start)
    {
        for (int i = start; i >= 0; i--)
            if (IsEqual(element, elementData![i])) return i;
        return -1;
    }

    // Searches by identity, without a call to any equality

    public int IndexOfFast(T? element) => IndexOfFast(element, 0);

    /// <summary>
    /// Meant for reference types: value types are boxed separately for the comparison, so equal
    /// values aren't found.
    /// </summary>
    public int IndexOfFast(T? element, int start)
    {
        for (int i = start; i < elementCount; i++)
            if (ReferenceEquals(element, elementData![i])) return i;
        return -1;
    }

    public int LastIndexOfFast(T? element, int start)
    {
        for (int i = start; i >= 0; i--)
            if (ReferenceEquals(element, elementData![i])) return i;
        return -1;
    }

    // Removing

    public void RemoveElementAt(int index)
    {
        elementData![index] = default!;
        // Removing a from a, b, c leaves b, c, c in the buffer with a count of 2. The index must
        // be below elementCount, as the array checks just its own length.
        if (index < elementCount - 1) Array.Copy(elementData, index + 1, elementData, index, elementCount - index - 1);
        elementCount--;
    }

    public void RemoveAllElements()
    {
        elementData = null;
        elementCount = bufSize_ = 0;
    }

    public void SetSize(int newSize)
    {
        // Makes a buffer of exactly newSize when the old one is too short or elements are cut off.
        // In between, the count alone moves: with 3 elements in 8 slots, SetSize(5) exposes two
        // slots as they are.
        if (bufSize_ < newSize || newSize < elementCount) Resize(newSize);
        elementCount = newSize;
    }

    public void TrimToSize()
    {
        if (elementCount == bufSize_) return;
        // An empty vector gives its buffer up altogether instead of keeping an array of length 0.
        if (elementCount == 0) RemoveAllElements();
        else Resize(elementCount);
    }

    /// <summary>Walks what the vector holds now, whatever is added meanwhile.</summary>
    public Enumerator GetEnumerator() => new(elementData, elementCount);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Walks without garbage.</summary>
    public struct Enumerator : IEnumerator<T>
    {
        /// <summary>
        /// Array and count are fixed when the walk begins. A write into the same array is still
        /// seen, but after the vector has grown the walk goes on in the old array.
        /// </summary>
        private readonly T[]? buffer_;
        private readonly int count_;
        private int index_ = -1;

        internal Enumerator(T[]? buffer, int count) => (buffer_, count_) = (buffer, count);

        public readonly T Current => buffer_![index_];
        readonly object? IEnumerator.Current => Current;
        public bool MoveNext() => ++index_ < count_;
        public readonly void Reset() => throw new NotSupportedException();

        public readonly void Dispose()
        {
        }
    }

    /// <summary>
    /// Hash and equality go by identity, so a vector used as a key stays findable while its
    /// contents change.
    /// </summary>
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
    public override bool Equals(object? obj) => ReferenceEquals(this, obj);
    public override string ToString() => base.ToString() + ":size=" + bufSize_;

    // Offered, but not used by this game.

    public void SetElementAt(T element, int index) => elementData![index] = element;
    public T LastElement() => elementData![elementCount - 1];
    public bool IsEmpty() => elementCount == 0;

    public bool Contains(T? element) => IndexOf(element) >= 0;

    public bool ContainsFast(T? element) => IndexOfFast(element) >= 0;

    public int LastIndexOfFast(T? element) => LastIndexOfFast(element, elementCount - 1);

    public bool RemoveElement(T? element) => RemoveFound(IndexOf(element));
    public bool Remove(T? element) => RemoveElement(element);
    public bool RemoveElementFast(T? element) => RemoveFound(IndexOfFast(element));

    /// <summary>
    /// Turns a search result into an answer: -1 means not found and changes nothing.
    /// </summary>
    private bool RemoveFound(int index)
    {
        if (index < 0) return false;
        RemoveElementAt(index);
        return true;
    }

    /// <summary>
    /// In a FastVector&lt;int&gt; a call such as Remove(5) picks this overload and takes 5 as an
    /// index; RemoveElement removes by value.
    /// </summary>
    public void Remove(int index) => RemoveElementAt(index);

    public void RemoveAll() => RemoveAllElements();
    public void Clear() => RemoveAllElements();

    public void EnsureCapacity(int minCapacity)
    {
    }

    public void CopyInto(T[] anArray)
    {
        // The target needs at least elementCount slots; a shorter one is filled and then the copy
        // throws.
        for (int i = 0; i < elementCount; i++) anArray[i] = elementData![i];
    }

    /// <summary>Keeps the buffer, with what stands in it, for the next elements.</summary>
    public void RemoveAllElementsKeep() => elementCount = 0;
}
