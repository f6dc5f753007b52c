namespace lumet.tarn.math;

// Powers, roots and sorted numbers.
public static partial class LumetMath
{
    /// <summary>1 for exponents below 1; wraps.</summary>
    public static int Pow(int x, int y)
    {
        int result = 1;
        for (int i = 0; i < y; i++) result *= x;
        return result;
    }

    /// <summary>The whole part of the root; one less than a square gives that square's root.</summary>
    public static long Sqrt(long c)
    {
        if (c <= 0) return 0;
        long a = (long)Math.Ceiling(Math.Sqrt(c));
        for (int i = 0; i < 10; i++) a = (a + c / a) / 2;
        return a;
    }

    public static float Cbrt(float c) => (float)Math.Cbrt(c);

    public static void Sort(int[] list) => Array.Sort(list);

    // The steps of a quick sort of rows by a column

    public static void QuickSort(int[][] a, int i, int j, int target)
    {
        while (i != j && Pivot(a, i, j, target) is var p and not -1)
        {
            int k = Partition(a, i, j, a[p][target], target);
            QuickSort(a, i, k - 1, target);
            i = k;
        }
    }

    /// <summary>The row with the larger of the first two keys that differ; −1 when all are equal.</summary>
    public static int Pivot(int[][] a, int i, int j, int target)
    {
        for (int k = i + 1; k <= j; k++)
            if (a[k][target] != a[i][target]) return a[i][target] < a[k][target] ? k : i;
        return -1;
    }

    /// <summary>Rows below x come first. Returns where the others begin.</summary>
    public static int Partition(int[][] a, int i, int j, int x, int target)
    {
        int l = i, r = j;
        while (l <= r)
        {
            while (l <= j && a[l][target] < x) l++;
            while (r >= i && a[r][target] >= x) r--;
            if (r < l) break;
            (a[l], a[r]) = (a[r], a[l]);
            l++;
            r--;
        }
        return l;
    }

    /// <summary>Sorts rows by one of their columns, upwards. Downwards gives a new, reversed array beside it.</summary>
    public static int[][] QSort(int[][] data, int target, bool upOrDown)
    {
        ArrayUtil.QuickSort(data, (x, y) => x[target].CompareTo(y[target]));
        if (upOrDown) return data;
        int[][] reversed = (int[][])data.Clone();
        Array.Reverse(reversed);
        return reversed;
    }
}
