namespace lumet.tarn.util;

/// <summary>Holds an element of a <see cref="FastLinkedList{T}"/>. Don't keep a node that was removed: the list uses it again for the next element.</summary>
public class FastLinkedListNode<T>
{
    public T Value = default!;
    public FastLinkedListNode<T>? Next;
    public FastLinkedListNode<T>? Previous;

    public FastLinkedListNode()
    {
    }

    public FastLinkedListNode(T value) => Value = value;
}
