namespace lumet.tarn.util;

/// <summary>A place in a <see cref="FastLinkedList{T}"/>. Not to be kept once it has left the list: the next element gets it.</summary>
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
