/// <summary>Further methods for arrays.</summary>
public static class ArrayExtension
{
    /// <summary>Empties every slot.</summary>
    public static T[] Init<T>(this T[] source)
    {
        source.AsSpan().Clear();
        return source;
    }

    public static T Random<T>(this T[] array) => lumet.tarn.math.Random.Pick(array);

    // Offered, but not used by this game.

    /// <summary>Fills every cell with a new object and reports each with its row and column.</summary>
    public static T[][]? Alloc<T>(this T[][]? source, Action<int, int, T>? predicate) where T : class, new()
    {
        for (int i = 0; i < source?.Length; i++)
            for (int j = 0; j < source[i].Length; j++)
            {
                source[i][j] = new T();
                predicate?.Invoke(i, j, source[i][j]);
            }
        return source;
    }

    public static T[]? Alloc1<T>(this T[]? source, Action<int, T>? predicate) where T : class, new()
    {
        for (int i = 0; i < source?.Length; i++)
        {
            source[i] = new T();
            predicate?.Invoke(i, source[i]);
        }
        return source;
    }

    /// <summary>The same elements in the same order; two missing arrays are equal.</summary>
    public static bool EqualElements<T>(this T[]? a, T[]? b) =>
        ReferenceEquals(a, b) || (a != null && b != null && a.AsSpan().SequenceEqual(b));
}
