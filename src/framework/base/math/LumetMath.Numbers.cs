namespace lumet.tarn.math;

// Powers, roots and sorted numbers.
public static partial class LumetMath
{
    /// <summary>1 for exponents below 1. Results that are too large wrap around.</summary>
    public static int Pow(int x, int y)
    {
        int result = 1;
        for (int i = 0; i < y; i++) result *= x;
        return result;
    }

    /// <summary>The whole part of the root. But the number before a square gives that square's root already: 8 gives 3, as 9 does.</summary>
    public static long Sqrt(long c)
    {
        if (c <= 0) return 0;
        long a = (long)Math.Ceiling(Math.Sqrt(c));
        for (int i = 0; i < 10; i++) a = (a + c / a) / 2;
        return a;
    }

    // Offered, but not used by this game.

    /// <summary>Sorts the rows by one of their columns, in ascending order. Where descending order is wanted, it returns a reversed copy.</summary>
    public static int[][] QSort(int[][] data, int target, bool upOrDown)
    {
        ArrayUtil.QuickSort(data, (x, y) => x[target].CompareTo(y[target]));
        if (upOrDown) return data;
        int[][] reversed = (int[][])data.Clone();
        Array.Reverse(reversed);
        return reversed;
    }
}
