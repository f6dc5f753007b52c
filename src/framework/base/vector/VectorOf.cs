/*
 * Wraps a List of objects, so that vectors of different element types can share one list.
 * Converting a typed vector to Vector passes that list on without copying, and changes made
 * through either are seen by both. Elements are cast back to T when read, and value types are
 * boxed on the way in. Equality compares the lists by reference, not the elements.
 */
using System.Collections;

namespace java.util;

/// <summary>
/// The growable vector that most of the system uses. Two vectors are equal when they share their backing list, as a typed
/// vector and its untyped views do.
/// </summary>
public class Vector<T> : IVector, IEnumerable<T>
{
    /// <summary>
    /// Holds object rather than T because the untyped view needs this very list. It is readonly, so
    /// views stay joined for good.
    /// </summary>
    private readonly List<object?> list_;

    public Vector() => list_ = [];
    public Vector(int initialCapacity) => list_ = new List<object?>(initialCapacity);

    /// <summary>
    /// The increment has no effect: the list decides itself how far to grow.
    /// </summary>
    public Vector(int initialCapacity, int capacityIncrement) : this(initialCapacity)
    {
    }

    /// <summary>
    /// Takes the list over as it is; copying it here would break the link between a view and its
    /// source.
    /// </summary>
    protected Vector(List<object?> shared) => list_ = shared;

    public IList List => list_;

    public void AddElement(T obj) => list_.Add(obj);
    public void Add(T obj) => list_.Add(obj);
    public void Add(int index, T obj) => list_.Insert(index, obj);
    public void InsertElementAt(T obj, int index) => list_.Insert(index, obj);
    /// <summary>
    /// An untyped view can add an object of another type. That succeeds, and the cast here throws
    /// when the element is read.
    /// </summary>
    public T ElementAt(int index) => (T)list_[index]!;
    public T this[int index] { get => ElementAt(index); set => SetElementAt(value, index); }
    public void SetElementAt(T obj, int index) => list_[index] = obj;
    /// <summary>The default value when the vector is empty.</summary>
    public T? FirstElement() => list_.Count == 0 ? default : ElementAt(0);
    /// <summary>The default value when the vector is empty.</summary>
    public T? LastElement() => list_.Count == 0 ? default : ElementAt(list_.Count - 1);
    public int Size() => list_.Count;
    public bool IsEmpty() => list_.Count == 0;
    public bool Contains(T? elem) => list_.Contains(elem);
    /// <summary>
    /// Compares with the elements' Equals, so equal but distinct objects are found.
    /// </summary>
    public int IndexOf(T? elem) => list_.IndexOf(elem);
    public int LastIndexOf(T? elem) => list_.LastIndexOf(elem);
    /// <summary>
    /// Removes the first equal element and reports whether there was one. In a Vector&lt;int&gt;,
    /// RemoveElement(5) looks for the value 5, while Remove(5) takes index 5.
    /// </summary>
    public bool RemoveElement(T? obj) => list_.Remove(obj);
    public void RemoveElementAt(int index) => list_.RemoveAt(index);
    public void Remove(int index) => list_.RemoveAt(index);
    public void RemoveAllElements() => list_.Clear();

    /// <summary>
    /// Pads with default(T), not null, so that new slots of a Vector&lt;int&gt; hold a boxed 0
    /// which the cast can read. Shrinking takes elements from the end.
    /// </summary>
    public void SetSize(int newSize)
    {
        while (list_.Count < newSize) list_.Add(default(T));
        while (newSize < list_.Count) list_.RemoveAt(list_.Count - 1);
    }

    /// <summary>Copies as much as fits.</summary>
    public void CopyInto(T[]? anArray)
    {
        // A null array counts as length 0, so nothing is copied.
        for (int i = 0; i < Math.Min(list_.Count, anArray?.Length ?? 0); i++) anArray![i] = ElementAt(i);
    }

    public T[] ToArray()
    {
        var array = new T[list_.Count];
        CopyInto(array);
        return array;
    }

    public Enumerator GetEnumerator() => new(list_);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Walks without garbage. Any change of the elements ends the walk with an error.</summary>
    public struct Enumerator : IEnumerator<T>
    {
        /// <summary>
        /// Must not be readonly: MoveNext changes this struct, and on a readonly field it would
        /// advance a temporary copy, so the walk would not progress.
        /// </summary>
        private List<object?>.Enumerator elements_;

        internal Enumerator(List<object?> list) => elements_ = list.GetEnumerator();

        public readonly T Current => (T)elements_.Current!;
        readonly object? IEnumerator.Current => elements_.Current;
        public bool MoveNext() => elements_.MoveNext();
        public readonly void Reset() => throw new NotSupportedException();

        public readonly void Dispose()
        {
        }
    }

    /// <summary>
    /// A typed vector and its view are equal, but two vectors with the same contents in separate
    /// lists aren't.
    /// </summary>
    public override bool Equals(object? obj) => obj is IVector other && other.List == List;
    public override int GetHashCode() => base.GetHashCode();
    public override string? ToString() => list_.ToString();

    /// <summary>
    /// Handles null on the left first; a null on the right then fails the type test in Equals and
    /// gives false.
    /// </summary>
    public static bool operator ==(Vector<T>? a, Vector? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(Vector<T>? a, Vector? b) => !(a == b);

    /// <summary>A view of the same elements.</summary>
    public static implicit operator Vector(Vector<T> vector) => new(vector.list_);

    // Offered, but not used by this game.

    public T Get(int index) => (T)list_[index]!;
    public void Set(T obj, int index) => list_[index] = obj;
    public int IndexOf(T? elem, int index) => list_.IndexOf(elem, index);
    /// <summary>
    /// Searches backwards from index, which must lie below Size() when there are elements.
    /// </summary>
    public int LastIndexOf(T? elem, int index) => list_.LastIndexOf(elem, index);
    public bool Remove(T? obj) => list_.Remove(obj);
    public void Clear() => list_.Clear();

    public int Capacity() => list_.Capacity;

    public void EnsureCapacity(int minCapacity)
    {
        // The check keeps this from shrinking the list: setting Capacity below the count throws.
        if (list_.Capacity < minCapacity) list_.Capacity = minCapacity;
    }

    public void TrimToSize() => list_.Capacity = list_.Count;
}
