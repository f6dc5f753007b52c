/*
 * Checks the sorting, searching, copying and measuring helpers of ArrayUtil. Exchanges runs one of
 * the two sorts with a callback that performs and records each swap, so tests can fix the exact
 * steps and not just the result. The remaining tests call the helpers directly, mostly at their
 * edges: empty lists, equal elements, missing comparisons and indices out of range.
 */
using lumet.tarn.type;
using lumet.tarn.util;

namespace tests.@base;

public class ArrayUtilTests
{
    private static string Exchanges(int[] list, bool quick)
    {
        var made = new List<string>();
        // A sort given a change callback leaves the swapping to it, so the callback must really
        // exchange the elements.
        ArrayUtil.ChangeMethod change = (x, y) =>
        {
            made.Add(x + "" + y);
            (list[x], list[y]) = (list[y], list[x]);
        };
        if (quick) ArrayUtil.QuickSort(list, null, change);
        else ArrayUtil.Sort(list, null, change);
        Assert.Equal(list.Order(), list);
        return string.Join(" ", made);
    }

    /// <summary>
    /// Pairs are the two indices swapped. For 3 1 2 the quick sort swaps 0 and 2, giving 2 1 3,
    /// then 0 and 1; the plain one swaps neighbours only. Sorted or equal input must cause no swap.
    /// </summary>
    [Theory]
    [InlineData(new[] { 3, 1, 2 }, "02 01", "01 12")]
    [InlineData(new[] { 3, 2, 1 }, "02", "12 01 12")]
    [InlineData(new[] { 1, 2, 3 }, "", "")]
    [InlineData(new[] { 5, 5, 5 }, "", "")]
    public void Sorts_with_known_exchanges(int[] list, string quick, string plain)
    {
        // Both sorts work in place, so each gets its own clone.
        Assert.Equal(quick, Exchanges((int[])list.Clone(), quick: true));
        Assert.Equal(plain, Exchanges((int[])list.Clone(), quick: false));
    }

    [Fact]
    public void Sorts_large_lists_and_ranges_of_them()
    {
        var random = new System.Random(1);
        // 2000 numbers below 300 force many duplicates, and the fixed seed repeats the same list.
        // Sorting from index 2 with length -1 runs to the end and leaves the first two alone.
        int[] list = [.. Enumerable.Range(0, 2000).Select(_ => random.Next(300))];
        int[] expected = [list[0], list[1], .. list.Skip(2).Order()];
        ArrayUtil.QuickSort(list, 2, length: -1);
        Assert.Equal(expected, list);
    }

    [Fact]
    public void A_callback_may_sort_something_else()
    {
        int[] list = [4, 1, 3, 1, 2];
        ArrayUtil.QuickSort(list, (x, y) =>
        {
            int[] other = [2, 3, 1];
            // A sort started inside a comparison must not disturb the one that is waiting, so the
            // sort can't keep its progress in shared fields.
            ArrayUtil.QuickSort(other);
            Assert.Equal([1, 2, 3], other);
            return x - y;
        });
        Assert.Equal([1, 1, 2, 3, 4], list);
    }

    [Fact]
    public void The_slow_sort_keeps_equal_elements_in_order()
    {
        string[] list = ["b2", "a1", "b1", "a2"];
        // Only the first letter is compared, so b2 must stay ahead of b1 as in the input.
        ArrayUtil.Sort(list, (x, y) => x[0] - y[0]);
        Assert.Equal(["a1", "a2", "b2", "b1"], list);
    }

    [Fact]
    public void Asks_for_a_comparison_before_it_touches_the_list()
    {
        Rect[] list = [new(2, 0, 0, 0), new(1, 0, 0, 0)];
        Assert.Equal("比較メソッドを指定してください。", Assert.ThrowsAny<Exception>(() => ArrayUtil.Sort(list)).Message);
        // The order is unchanged, so the missing comparison was noticed before the first swap.
        Assert.Equal(2, list[0].X);
        Assert.Equal(-1, ArrayUtil.Search(new List<int>(), 5));
        Assert.Equal(1, ArrayUtil.Search(["x", "y", "y"], "y"));
        Assert.Equal(2, ArrayUtil.Search(["a", "bb", "ccc"], 3, (x, length) => x.Length == length));
    }

    [Fact]
    public void Edits_copies()
    {
        string[] list = ["a", "b", "c"];
        Assert.Equal(["a", "c"], ArrayUtil.Remove(list, 1));
        Assert.Equal(["a", "b", "c", "x"], ArrayUtil.Add(list, "x"));
        Assert.Equal(["x", "a", "b", "c"], ArrayUtil.Insert(list, 0, "x"));
        Assert.Equal(["a", "b"], ArrayUtil.Expand(list, 2));
        Assert.Equal([1, 2, 3, 0, 0], ArrayUtil.Expand([1, 2, 3], 5));
        // Adding to null gives null, not a new array of one element.
        Assert.Null(ArrayUtil.Add((string[]?)null, "x"));
        Assert.ThrowsAny<ArgumentException>(() => ArrayUtil.Remove(list, 3));
        Assert.Equal(["a", "b", "c"], list);
    }

    [Fact]
    public void Cuts_empty_edges_off()
    {
        // The callback answers true for an empty cell. Only cells 1 and 2 of row 1 are filled,
        // hence x 1, y 1, width 2, height 1; with nothing filled, x and y are -1.
        Assert.Equal(new Rect(1, 1, 2, 1), ArrayUtil.GetTrimArea(4, 3, (x, y) => y != 1 || x is 0 or 3));
        Assert.Equal(new Rect(-1, -1, 1, 1), ArrayUtil.GetTrimArea(4, 3, (_, _) => true));
    }

    [Fact]
    public void Finds_the_extremes_of_numbers()
    {
        Assert.Equal([1, 2], ArrayUtil.GetHighIndices([2, 5, 5, 1]));
        Assert.Equal((1, 3), (ArrayUtil.GetHighIndex([2, 5, 5, 1]), ArrayUtil.GetLowIndex([2, 5, 5, 1])));
        // An empty list has no lowest number: the index is -1 and the value int.MaxValue, so a
        // caller must tell that from a real result.
        Assert.Equal((-1, int.MaxValue), (ArrayUtil.GetLowIndex([]), ArrayUtil.GetLow([])));
    }
}
