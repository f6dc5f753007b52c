/*
 * Pins the behaviour of three list types where they differ from an ordinary List. A typed Vector
 * and its untyped view work on the same elements, Vector is lenient at its ends where VList
 * throws, and FastVector reads its slots without checking them against its size. The helpers Of
 * and Fast fill the vectors through AddElement and Add; the growth test inserts instead, to watch
 * the capacity.
 */
using java.util;
using lumet.tarn.util;

namespace tests.@base;

public class VectorTests
{
    private static Vector<string> Of(params string[] elements)
    {
        var vector = new Vector<string>();
        foreach (string element in elements) vector.AddElement(element);
        return vector;
    }

    [Fact]
    public void Views_share_the_elements()
    {
        Vector<string> typed = Of("a");
        Vector view = typed;
        // The element arrives through the view and is counted by the typed vector, since the
        // assignment above copied nothing.
        view.AddElement("b");
        Assert.Equal(2, typed.Size());
        Assert.True(typed == view);
        Assert.True(typed.Equals(view));
        // Equality means sharing the same elements, not having equal contents, so even two empty
        // vectors differ.
        Assert.False(Of().Equals(Of()));
        Assert.True(typed != null);
        // The view takes a number into a vector of strings; the error appears only when the typed
        // side reads it.
        view.AddElement(5);
        Assert.Throws<InvalidCastException>(() => typed.ElementAt(2));
    }

    [Fact]
    public void An_empty_vector_has_default_ends()
    {
        // FirstElement and LastElement give the default value on an empty Vector, while ElementAt
        // throws, and so does FirstElement of VList.
        Assert.Null(new Vector<string>().LastElement());
        Assert.Equal(0, new Vector<int>().FirstElement());
        Assert.ThrowsAny<ArgumentException>(() => new Vector<int>().ElementAt(0));
        Assert.ThrowsAny<ArgumentException>(() => new VList<int>().FirstElement());
    }

    [Fact]
    public void Removes_numbers_by_index()
    {
        var vector = new Vector<int>();
        for (int i = 5; i < 9; i++) vector.Add(i);
        // Remove takes an index even when the elements are numbers: 5, 6, 7, 8 loses the 6 at
        // index 1. RemoveElement takes the value, so 8 goes next.
        vector.Remove(1);
        Assert.True(vector.RemoveElement(8));
        Assert.Equal([5, 7], vector.ToArray());
        Assert.Equal((1, 0, -1), (vector.IndexOf(7), vector.LastIndexOf(5), vector.IndexOf(9)));
    }

    [Fact]
    public void Sizes_and_copies()
    {
        Vector<string> vector = Of("a", "b", "c");
        string[] target = new string[2];
        // A shorter target is filled as far as it goes, and a null target is ignored.
        vector.CopyInto(target);
        vector.CopyInto(null);
        Assert.Equal(["a", "b"], target);
        // Growing pads with null, shrinking cuts from the end.
        vector.SetSize(4);
        Assert.Null(vector.ElementAt(3));
        vector.SetSize(1);
        Assert.Equal(["a"], vector);
        // The refused size still empties the vector, which held "a" before the call.
        Assert.ThrowsAny<ArgumentException>(() => vector.SetSize(-1));
        Assert.True(vector.IsEmpty());
    }

    [Fact]
    public void A_change_ends_the_walk() => Assert.Throws<InvalidOperationException>(() =>
    {
        Vector<string> vector = Of("a", "b");
        // The enumerator notices the first Add when it is asked for the next element, so the loop
        // can't run forever.
        foreach (string element in vector) vector.Add(element);
    });

    [Fact]
    public void Makes_nested_arrays()
    {
        int[][][] array = JTool.MakeArray<int[][][]>([2, 3, 4])!;
        Assert.Equal((2, 3, 4), (array.Length, array[1].Length, array[1][2].Length));
        Assert.NotSame(array[0][0], array[0][1]);
        // Dimensions that aren't given stay null: [2] makes two empty places, and no dimensions
        // make no array at all.
        Assert.Null(JTool.MakeArray<int[][][]>([2])![0]);
        Assert.Null(JTool.MakeArray<int[]>([]));
    }

    private static FastVector<string> Fast(params string[] elements)
    {
        var vector = new FastVector<string>();
        foreach (string element in elements) vector.Add(element);
        return vector;
    }

    [Fact]
    public void A_fast_vector_keeps_what_stands_in_spare_slots()
    {
        FastVector<string> vector = Fast("a", "b", "c", "d");
        // The rest moves down one place, but the old last slot isn't cleared, so index 3 still
        // yields "d" although the size is 3.
        vector.RemoveElementAt(0);
        Assert.Equal(["b", "c", "d"], vector);
        Assert.Equal("d", vector.ElementAt(3));
        // Only the size goes to zero; the slots and their contents stay. RemoveAllElements drops
        // the array itself, hence the NullReferenceException below.
        vector.RemoveAllElementsKeep();
        Assert.Equal((0, 4, "b"), (vector.Size(), vector.Capacity(), vector.ElementAt(0)));
        vector.RemoveAllElements();
        Assert.Equal(0, vector.Capacity());
        Assert.Throws<NullReferenceException>(() => vector.ElementAt(0));
    }

    [Fact]
    public void A_fast_vector_grows_in_small_steps()
    {
        var vector = new FastVector<string>();
        var capacities = new List<int>();
        for (int i = 0; i < 5; i++)
        {
            // Inserting at the front shifts all others, and the capacity grows by two whenever it
            // is full: 2, 2, 4, 4, 6.
            vector.InsertElementAt("x" + i, 0);
            capacities.Add(vector.Capacity());
        }
        Assert.Equal([2, 2, 4, 4, 6], capacities);
        Assert.Equal("x4", vector.FirstElement());
        vector.TrimToSize();
        Assert.EndsWith(":size=5", vector.ToString());
        vector.SetSize(10);
        // SetSize to a smaller number gives up the capacity as well, unlike the removals tested
        // above.
        vector.SetSize(2);
        Assert.Equal((2, 2), (vector.Capacity(), vector.Size()));
    }

    [Fact]
    public void A_fast_vector_searches_by_equality_or_identity()
    {
        // Builds a string equal to the literal "b" but a different object, so IndexOf finds it and
        // IndexOfFast, which compares references, doesn't.
        string copy = new("b".AsSpan());
        FastVector<string> vector = Fast("a", "b", "b");
        Assert.Equal((1, 2, -1), (vector.IndexOf(copy), vector.LastIndexOf(copy), vector.IndexOfFast(copy)));
        Assert.Equal((-1, -1), (vector.IndexOf(null), vector.LastIndexOfFast(copy, start: -1)));
    }
}
