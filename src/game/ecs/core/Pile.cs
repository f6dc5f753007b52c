using System.Runtime.CompilerServices;

namespace ecs;

/// <summary>What lies here for later use, last in, first out.</summary>
internal sealed class Pile<T> where T : class
{
    /// <summary>No world has more entities: what comes on top of it is dropped.</summary>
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

    /// <summary>Only while there is something.</summary>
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
