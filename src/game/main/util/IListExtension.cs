/// <summary>Random picks and moves within lists.</summary>
public static class IListExtension
{
    /// <summary>
    /// A missing list fails the pattern just as an empty one does, so null answers true.
    /// </summary>
    public static bool IsNullOrEmpty<T>(this IList<T>? source) => source is not { Count: > 0 };

    public static bool AddIfNotContains<T>(this IList<T> source, T item)
    {
        if (source.Contains(item)) return false;
        source.Add(item);
        return true;
    }

    public static T Random<T>(this IList<T> source)
    {
        // An extension method can be called on null, hence the check; callers with a possibly
        // empty list need RandomOrDefault.
        if (source == null) throw new NullReferenceException("source is null.");
        return source.Count > 0
            ? source[lumet.tarn.math.Random.Rand(source.Count)]
            : throw new InvalidOperationException("source length is 0.");
    }

    public static T RandomOrDefault<T>(this IList<T>? source, T defaultValue) =>
        source.IsNullOrEmpty() ? defaultValue : source!.Random();

    // Offered, but not used by this game.

    public static bool IsEmpty<T>(this IList<T> source) => source.Count == 0;

    public static bool IsNotEmpty<T>(this IList<T>? source) => source is { Count: > 0 };

    /// <summary>Compares the items by their own Equals.</summary>
    public static int IndexOf<T>(this IList<T> source, T element)
    {
        // A call written as list.IndexOf(x) takes the interface's own method, also in MoveForward
        // and MoveBackward; this one runs only when called through its class.
        for (int i = 0; i < source.Count; i++)
            if (source[i] is { } item ? item.Equals(element) : element is null) return i;
        return -1;
    }

    /// <summary>Moves an item to an index, and inserts it there if the list didn't have it.</summary>
    public static void Move<T>(this IList<T> source, int index, T item)
    {
        // The cast makes negative indices huge, so one comparison rejects both ends. The index
        // counts after the removal: moving a to 2 in a, b, c gives b, c, a.
        if ((uint)index >= (uint)source.Count) return;
        source.Remove(item);
        source.Insert(index, item);
    }

    /// <summary>
    /// The first item gives -1 and a missing one -2, so Move leaves the list alone.
    /// </summary>
    public static void MoveForward<T>(this IList<T> source, T item) => Move(source, source.IndexOf(item) - 1, item);

    /// <summary>
    /// The last item gives Count and stays; a missing one gives 0.
    /// </summary>
    public static void MoveBackward<T>(this IList<T> source, T item) => Move(source, source.IndexOf(item) + 1, item);

    public static void MoveFirst<T>(this IList<T> source, T item) => Move(source, 0, item);

    public static void MoveLast<T>(this IList<T> source, T item) => Move(source, source.Count - 1, item);
}
