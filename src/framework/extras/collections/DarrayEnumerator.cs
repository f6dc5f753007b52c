/*
 * Moves an index over a Darray, beginning before the first element; MoveNext must come before
 * Current, and Dispose makes the list pop an enumerator from its stack.
 */
using System.Collections;

namespace lumet.tarn.collections.generic;

/// <summary>Walks an array in both directions.</summary>
public class DarrayEnumerator<T>(Darray<T> list) : IEnumerator<T>
{
    private int index_ = -1;

    public T Current => list[index_];
    object? IEnumerator.Current => Current;
    public bool MoveNext() => ++index_ < list.Count;
    public void MovePrev() => index_--;
    public void Reset() => index_ = -1;

    public void Dispose()
    {
        list.OnDisposeEnumerator();
        GC.SuppressFinalize(this);
    }
}
