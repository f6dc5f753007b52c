using System.Diagnostics.CodeAnalysis;
using java.util;

namespace ext.util;

// Making, checking and searching arrays and vectors.
public static partial class Lib
{
    /// <summary>The key by which an element is sorted.</summary>
    public delegate double SortJudge(object? element);

    // Whether there is an element at an index, also for a container that isn't there.

    public static bool CheckLength<T>(T[]? ary, int index) => ary != null && (uint)index < (uint)ary.Length;
    public static bool CheckLength<T>(Vector<T>? vector, int index) => vector is not null && (uint)index < (uint)vector.Size();
    public static bool CheckLength<T>(FastVector<T>? ary, int index) => ary != null && (uint)index < (uint)ary.elementCount;
    public static bool CheckLength<T>(T[]?[]? ary, int index1, int index2) => CheckLength(ary, index1) && CheckLength(ary![index1], index2);
    public static void CheckSizeAssert<T>(Vector<T>? v, int index) { }

    public static bool CheckSize<T>(Vector<T>? v, int index) => CheckLength(v, index);

    // New ones

    public static Vector<T> CloneVector<T>(Vector<T> source)
    {
        var vector = new Vector<T>(source.Size());
        foreach (T element in source) vector.Add(element);
        return vector;
    }

    [return: NotNullIfNotNull(nameof(src))]
    public static T[]? CopyArray<T>(T[]? src) => (T[]?)src?.Clone();

    [return: NotNullIfNotNull(nameof(list))]
    public static int[]? ArrayCopy(int[]? list) => CopyArray(list);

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

    public static T[][] CreateDoubleArray<T>(int length1, int length2, Func<T>? init) =>
        CreateArray(length1, () => init == null ? new T[length2] : CreateArray(length2, init));

    public static int[] CreateIntArray(int length, int defaultValue) => CreateArray(length, defaultValue);

    public static int[][] CreateIntDoubleArray(int length1, int length2, int defaultValue) =>
        CreateArray(length1, () => CreateArray(length2, defaultValue));

    public static int[][][] CreateIntTripleArray(int length1, int length2, int length3, int defaultValue) =>
        CreateArray(length1, () => CreateIntDoubleArray(length2, length3, defaultValue));

    public static long[][][] CreateLongTripleArray(int length1, int length2, int length3, long defaultValue) =>
        CreateArray(length1, () => CreateArray(length2, () => CreateArray(length3, defaultValue)));

    public static Vector<T>[] CreateVectorArray<T>(int length) => CreateArray(length, () => new Vector<T>());
    public static Vector[] CreateVectorArray(int length) => CreateArray(length, () => new Vector());

    // In place

    public static void InitArray<T>(T[]? ary, T value)
    {
        if (ary != null) Array.Fill(ary, value);
    }

    public static void ArrayInit(int[] list, int value) => Array.Fill(list, value);
    public static void ArrayInit(bool[] list, bool value) => Array.Fill(list, value);
    public static void ArrayChange(int[] list, int i, int j) => (list[i], list[j]) = (list[j], list[i]);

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

    /// <summary>The elements in any order, behind what the second vector holds already.</summary>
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

    // Questions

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

    public static int Search<T>(T[]? ary, T value) => ary == null ? -1 : Array.IndexOf(ary, value);

    /// <summary>Adds what fits to the vector.</summary>
    public static void Where<T>(T[][] src, Vector<T> dst, Func<T, bool> predicate)
    {
        foreach (T[] row in src)
            foreach (T element in row)
                if (predicate(element)) dst.Add(element);
    }

    /// <summary>0 for no values.</summary>
    public static int MaxValueIn(int[]? values)
    {
        if (values is not { Length: > 0 }) return 0;
        int max = values[0];
        foreach (int value in values) max = Math.Max(max, value);
        return max;
    }

    public static int Sum(int[]? ary)
    {
        int sum = 0;
        foreach (int value in ary ?? []) sum += value;
        return sum;
    }

    public static int SumIntDoubleArray(int[][] ary)
    {
        int sum = 0;
        foreach (int[] row in ary) sum += Sum(row);
        return sum;
    }

    public static int Min(int a, int b) => Math.Min(a, b);
    public static int Max(int a, int b) => Math.Max(a, b);

    /// <summary>False when either is missing, also when both are.</summary>
    public static bool CompareIntArrays(int[]? a, int[]? b) => a != null && b != null && a.AsSpan().SequenceEqual(b);
}
