using System.Diagnostics.CodeAnalysis;
using lumet.tarn.type;

namespace lumet.tarn.util;

/// <summary>Arrays that grow and shrink by copies, searches, sorts with callbacks.</summary>
public static partial class ArrayUtil
{
    /// <summary>True when a cell is empty.</summary>
    public delegate bool CheckTrimMethod(int xi, int yi);

    // Copies; the array itself stays as it is

    /// <summary>A smaller length cuts the end off.</summary>
    public static T[] Expand<T>(T[] ary, int newLength)
    {
        var array = new T[newLength];
        Array.Copy(ary, array, Math.Min(ary.Length, newLength));
        return array;
    }

    [return: NotNullIfNotNull(nameof(ary))]
    public static T[]? Insert<T>(T[]? ary, int index, T item)
    {
        if (ary == null) return null;
        var array = new T[ary.Length + 1];
        Array.Copy(ary, array, index);
        Array.Copy(ary, index, array, index + 1, ary.Length - index);
        array[index] = item;
        return array;
    }

    [return: NotNullIfNotNull(nameof(ary))]
    public static T[]? Add<T>(T[]? ary, T item) => ary == null ? null : Insert(ary, ary.Length, item);

    [return: NotNullIfNotNull(nameof(ary))]
    public static T[]? Remove<T>(T[]? ary, int index)
    {
        if (ary == null) return null;
        var array = new T[ary.Length - 1];
        Array.Copy(ary, array, index);
        Array.Copy(ary, index + 1, array, index, array.Length - index);
        return array;
    }

    // Questions

    /// <summary>Whether both have the same elements in the same order; two missing arrays are equal.</summary>
    public static bool Equals<T>(T[]? a, T[]? b) => ReferenceEquals(a, b) || (a != null && b != null && a.AsSpan().SequenceEqual(b));

    public static int GetHigh(int[] ary)
    {
        int high = int.MinValue;
        foreach (int value in ary) high = Math.Max(high, value);
        return high;
    }

    public static int GetLow(int[] ary)
    {
        int low = int.MaxValue;
        foreach (int value in ary) low = Math.Min(low, value);
        return low;
    }

    private static int[] GetIndices(int[] ary, int value)
    {
        var indices = new List<int>();
        for (int i = 0; i < ary.Length; i++)
            if (ary[i] == value) indices.Add(i);
        return [.. indices];
    }

    /// <summary>What remains of a grid when its empty edges are cut off; (−1, −1, 1, 1) when the whole grid is empty.</summary>
    public static Rect GetTrimArea(int width, int height, CheckTrimMethod method)
    {
        int left = -1, top = -1, right = -1, bottom = -1;
        for (int x = 0; x < width && left < 0; x++)
            if (HasColumn(x)) left = x;
        for (int x = width - 1; x >= 0 && right < 0; x--)
            if (HasColumn(x)) right = x;
        for (int y = 0; y < height && top < 0; y++)
            if (HasRow(y)) top = y;
        for (int y = height - 1; y >= 0 && bottom < 0; y--)
            if (HasRow(y)) bottom = y;
        return new Rect(left, top, right - left + 1, bottom - top + 1);

        bool HasColumn(int x)
        {
            for (int y = 0; y < height; y++)
                if (!method(x, y)) return true;
            return false;
        }

        bool HasRow(int y)
        {
            for (int x = 0; x < width; x++)
                if (!method(x, y)) return true;
            return false;
        }
    }

    // Offered, but not used by this game.

    public static int GetHighIndex(int[] ary) => Array.IndexOf(ary, GetHigh(ary));

    public static int GetLowIndex(int[] ary) => Array.IndexOf(ary, GetLow(ary));

    public static int[] GetHighIndices(int[] ary) => GetIndices(ary, GetHigh(ary));
}
