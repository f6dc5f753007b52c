/*
 * Copying, filling, swapping, shuffling and lowest-value helpers. Init, Change and Shuffle alter
 * the list they are given, while Copy, MakeArray and GetLowIndices answer with arrays.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using java.util;

namespace lumet.tarn.util;

// Offered, but not used by this game.
public static partial class ArrayUtil
{
    /// <summary>
    /// Only the array is copied: elements that are references point to the same objects in both.
    /// </summary>
    [return: NotNullIfNotNull(nameof(ary))]
    public static T[]? Copy<T>(T[]? ary) => (T[]?)ary?.Clone();

    public static T? MakeArray<T>(int[] counts) where T : class => JTool.MakeArray<T>(counts);

    public static void Init<T>(T[] ary, T value) => Array.Fill(ary, value);

    public static void Init<T>(IList<T> ary, T value)
    {
        for (int i = 0; i < ary.Count; i++) ary[i] = value;
    }

    public static void Change(Vector list, int index1, int index2) => (list[index1], list[index2]) = (list[index2], list[index1]);

    public static void Change(FastVector list, int index1, int index2)
    {
        object?[] data = list.elementData!;
        (data[index1], data[index2]) = (data[index2], data[index1]);
    }

    public static void Change(IList list, int index1, int index2) => (list[index1], list[index2]) = (list[index2], list[index1]);

    public static void Shuffle<T>(IList<T> ary)
    {
        for (int i = 0; i < ary.Count; i++)
        {
            // Drawn from the whole list, so j can equal i and the exchange then changes nothing.
            int j = System.Random.Shared.Next(ary.Count);
            (ary[i], ary[j]) = (ary[j], ary[i]);
        }
    }

    /// <summary>
    /// Ascending: {3, 1, 1} gives {1, 2}, and an empty array gives an empty one.
    /// </summary>
    public static int[] GetLowIndices(int[] ary) => GetIndices(ary, GetLow(ary));
}
