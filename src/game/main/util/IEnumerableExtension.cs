using java.util;

/// <summary>Shuffles sequences, and turns them into other collections.</summary>
public static class IEnumerableExtension
{
    private static readonly JRandom random_ = new();

    /// <summary>The elements in random order; the source stays as it is.</summary>
    public static IEnumerable<T> Shuffle<T>(this IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        T[] elements = [.. source];
        for (int i = elements.Length - 1; i > 0; i--)
        {
            int j = (random_.NextInt() & int.MaxValue) % (i + 1);
            (elements[i], elements[j]) = (elements[j], elements[i]);
        }
        return elements;
    }

    public static Queue<T>? ToQueue<T>(this IEnumerable<T>? source) => source == null ? null : new Queue<T>(source);

    // Offered, but not used by this game.

    public static bool IsEmpty<T>(this IEnumerable<T> source)
    {
        ArgumentNullException.ThrowIfNull(source);
        using IEnumerator<T> elements = source.GetEnumerator();
        return !elements.MoveNext();
    }

    public static HashSet<T> ToHashSet<T>(this IEnumerable<T> source) => new(source);

    public static Vector ToVector<T>(this IEnumerable<T>? source)
    {
        var vector = new Vector();
        foreach (T element in source ?? []) vector.Add(element!);
        return vector;
    }
}
