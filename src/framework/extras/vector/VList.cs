namespace java.util;

/// <summary>
/// A list with the method names of <see cref="Vector{T}"/>. Unlike a vector, it fails when it's asked for its first or last element and has none.
/// </summary>
public class VList<T> : List<T>
{
    public VList()
    {
    }

    public VList(int initialCapacity) : base(initialCapacity)
    {
    }

    public VList(int initialCapacity, int capacityIncrement) : base(initialCapacity)
    {
    }

    public VList(IEnumerable<T> elements) : base(elements)
    {
    }

    public void AddElement(T obj) => Add(obj);
    public T Get(int index) => this[index];
    public T ElementAt(int index) => this[index];
    public void SetElementAt(T obj, int index) => this[index] = obj;
    public void Set(T obj, int index) => this[index] = obj;
    public void InsertElementAt(T obj, int index) => Insert(index, obj);
    public T FirstElement() => this[0];
    public T LastElement() => this[Count - 1];
    public bool IsEmpty() => Count == 0;
    public int Size() => Count;
    public void RemoveAllElements() => Clear();
    public bool RemoveElement(T obj) => Remove(obj);
    public void RemoveElementAt(int index) => RemoveAt(index);
    public void Remove(int index) => RemoveAt(index);
}
