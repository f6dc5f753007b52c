namespace ext.util;

/// <summary>Hands arrays out again, by their exact length. An array must be returned only once.</summary>
public class ArrayPool<T>
{
    private readonly Dictionary<int, Stack<T[]>> pools_ = [];

    /// <summary>A kept array still holds what its last user left in it, unless it's to be initialised.</summary>
    public T[] Rent(int size, bool inits)
    {
        if (!pools_.TryGetValue(size, out Stack<T[]>? pool) || !pool.TryPop(out T[]? array)) return new T[size];
        return inits ? array.Init() : array;
    }

    public void Return(T[]? array)
    {
        if (array.IsNullOrEmpty()) return;
        if (!pools_.TryGetValue(array!.Length, out Stack<T[]>? pool)) pools_.Add(array.Length, pool = new Stack<T[]>());
        pool.Push(array);
    }
}
