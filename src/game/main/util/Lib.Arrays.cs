using java.util;

namespace ext.util;

// Making, checking and searching arrays and vectors.
public static partial class Lib
{
    /// <summary>The key by which an element is sorted.</summary>
    public delegate double SortJudge(object? element);

    // Whether there is an element at an index. False for a missing array or vector.

    public static bool CheckLength<T>(T[]? ary, int index) => ary != null && (uint)index < (uint)ary.Length;
    public static bool CheckLength<T>(Vector<T>? vector, int index) => vector is not null && (uint)index < (uint)vector.Size();
    public static bool CheckLength<T>(T[]?[]? ary, int index1, int index2) => CheckLength(ary, index1) && CheckLength(ary![index1], index2);

    // Making arrays

    public static T[] CreateArray<T>(int length, T defaultValue)
    {
        var array = new T[length];
        Array.Fill(array, defaultValue);
        return array;
    }

    public static T[] CreateArray<T>(int length, Func<T> predicate)
    {
        var array = new T[length];
        for (int i = 0; i < length; i++) array[i] = predicate();
        return array;
    }

    // Changing the order

    /// <summary>Upwards puts the largest key first. Elements with equal keys may change places.</summary>
    public static List<T> Sort<T>(bool upsort, List<T> list, SortJudge judge)
    {
        for (int i = 0; i < list.Count - 1; i++)
            for (int j = list.Count - 1; j > i; j--)
            {
                double a = judge(list[i]), b = judge(list[j]);
                if (upsort ? a < b : a > b) (list[i], list[j]) = (list[j], list[i]);
            }
        return list;
    }

    /// <summary>Adds the elements in random order to the end of the second vector.</summary>
    public static FastVector<T> Shuffle<T>(Vector<T> source, FastVector<T>? v)
    {
        v ??= new FastVector<T>(source.Size());
        int start = v.Size();
        foreach (T element in source) v.Add(element);
        for (int n = source.Size(); n > 1;)
        {
            int k = start + Random(n--);
            (v[k], v[start + n]) = (v[start + n], v[k]);
        }
        return v;
    }

    // Counting

    /// <summary>How often a value stands from start up to end − 1; an end of −1 is that of the array.</summary>
    public static int Count<T>(T[]? ary, T value, int start, int end)
    {
        if (ary == null) return 0;
        if (end == -1) end = ary.Length;
        int count = 0;
        for (int i = start; i < end; i++)
            if (EqualityComparer<T>.Default.Equals(ary[i], value)) count++;
        return count;
    }

    // Offered, but not used by this game.

    /// <summary>0 for no values.</summary>
    public static int MaxValueIn(int[]? values)
    {
        if (values is not { Length: > 0 }) return 0;
        int max = values[0];
        foreach (int value in values) max = Math.Max(max, value);
        return max;
    }
}
