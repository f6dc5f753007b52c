using System.Runtime.CompilerServices;

namespace ecs;

/// <summary>Objects that are kept to be used again: the last one put in comes out first.</summary>
internal sealed class Pile<T> where T : class
{
    /// <summary>How many objects are kept at most; any further one is dropped. More are never needed, as no world has more entities.</summary>
    private const int Most = 1 << 17;

    private Place<T>[] places_ = [];

    public int Count { get; private set; }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Push(T what)
    {
        Place<T>[] places = places_;
        int count = Count;
        if ((uint)count >= (uint)places.Length)
        {
            if (count == Most) return;
            places = Grow();
        }
        places[count].Object = what;
        Count = count + 1;
    }

    /// <summary>Call it only while <see cref="Count"/> is above 0.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T Pop()
    {
        ref Place<T> last = ref places_[--Count];
        T what = last.Object;
        last = default;
        return what;
    }

    private Place<T>[] Grow()
    {
        Array.Resize(ref places_, Math.Max(4, places_.Length * 2));
        return places_;
    }
}
