namespace ext.util;

/// <summary>The game's shared arrays, for code that needs small ones in every frame. Engine thread only.</summary>
public static class Pools
{
    public static int rentalsCount { get; private set; }
    public static int returnsCount { get; private set; }
    /// <summary>How many arrays are borrowed at present.</summary>
    public static int rentalIntArraysCount { get; private set; }
    public static ArrayPool<int> intArrayPool { get; } = new();

    public static int[] RentIntArray(int size, bool inits)
    {
        rentalsCount++;
        rentalIntArraysCount++;
        return intArrayPool.Rent(size, inits);
    }

    /// <summary>An array with these values.</summary>
    public static int[] RentIntArrayWith(params ReadOnlySpan<int> values)
    {
        int[] array = RentIntArray(values.Length, inits: false);
        values.CopyTo(array);
        return array;
    }

    public static void Return(int[]? array)
    {
        returnsCount++;
        rentalIntArraysCount--;
        intArrayPool.Return(array);
    }
}
