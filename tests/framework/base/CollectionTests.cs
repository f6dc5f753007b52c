/*
 * Checks the linked list, the array with a two-way enumerator, the arrays indexed by enums and the
 * route finder. Walk reads a list from both ends and so tests the links in both directions as well
 * as the count. Route prepares a new PassFinder with Init before it searches, and returns the
 * cells as text, which lets the tests state whole routes.
 */
using java.io;
using lumet.tarn.collections.generic;
using lumet.tarn.graph;
using lumet.tarn.type;
using lumet.tarn.util;

namespace tests.@base;

public class CollectionTests
{
    private enum Metal
    {
        /// <summary>
        /// The gap before 3 matters: an array over this enum has four places, one of them without a
        /// name.
        /// </summary>
        Iron = 0, Gold = 1, Silver = 3,
    }

    private static string Walk(FastLinkedList<string> list)
    {
        string forward = "", backward = "";
        for (FastLinkedListNode<string>? node = list.First; node != null; node = node.Next) forward += node.Value;
        for (FastLinkedListNode<string>? node = list.Last; node != null; node = node.Previous) backward = node.Value + backward;
        Assert.Equal(forward, backward);
        // The length equals the count only because each value in these tests is a single letter.
        Assert.Equal(forward.Length, list.Count);
        return forward;
    }

    [Fact]
    public void A_linked_list_uses_its_nodes_again()
    {
        var list = new FastLinkedList<string>();
        // A null node stands for the list's edge: AddAfter works on an empty list, and AddBefore
        // puts its value at the front.
        list.AddAfter(null, "b");
        FastLinkedListNode<string> c = list.AddLast("c");
        list.AddBefore(null, "a");
        list.AddAfter(c, "e");
        list.AddBefore(list.Last, "d");
        Assert.Equal("abcde", Walk(list));
        list.Remove(list.Find("c"));
        // The removed node comes back with a new value, so a caller mustn't hold on to a node
        // after removing it.
        Assert.Same(c, list.AddFirst("x"));
        list.RemoveLast();
        Assert.Equal("xabd", Walk(list));
        list.Clear();
        // Removing from an empty list does nothing.
        list.RemoveFirst();
        for (int i = 0; i < 70; i++) list.AddLast("z");
        Assert.Equal(70, Walk(list).Length);
    }

    [Fact]
    public void A_walk_can_turn_back()
    {
        var array = new Darray<int> { 4, 5, 6 };
        using DarrayEnumerator<int> walk = array.GetEnumerator();
        while (walk.MoveNext())
        {
        }
        // Having run past the end, one step back lands on the last element.
        walk.MovePrev();
        Assert.Equal(6, walk.Current);
        int[] target = new int[3];
        array.CopyTo(target, 2);
        Assert.Equal([0, 0, 6], target);
        Assert.False(array.Remove(5));
    }

    [Fact]
    public void Enum_arrays_read_data_of_other_versions()
    {
        var stream = new ByteArrayOutputStream();
        new EnumInts<Metal>([5, 0, 7, -1]) { [Metal.Gold] = 9 }.Serialize(stream);
        byte[] data = stream.ToByteArray();
        // The number of places comes first, then each value in four bytes, big-endian; 9 has
        // replaced the 0 at Gold.
        Assert.Equal("00000004" + "00000005" + "00000009" + "00000007" + "FFFFFFFF", Convert.ToHexString(data));
        var days = new EnumInts<DayOfWeek>();
        days.Init(1);
        days.Deserialize(new ByteArrayInputStream(data));
        // Only four values were saved for seven days: these overwrite the first four, and the
        // later days keep the 1 from Init.
        Assert.Equal((9, -1, 1), (days[DayOfWeek.Monday], days[3], days[DayOfWeek.Saturday]));

        stream = new ByteArrayOutputStream();
        new EnumStrs<Metal>(["ab"]).Serialize(stream);
        // A text is its length and its bytes, and each of the three places not given is null,
        // written as length -1.
        Assert.Equal("00000004" + "000000026162" + "FFFFFFFFFFFFFFFFFFFFFFFF", Convert.ToHexString(stream.ToByteArray()));
    }

    private static string Route(int[][] map, Location goal, int priorityDir, out int cost)
    {
        var finder = new PassFinder();
        finder.Init(map);
        cost = 0;
        // Search gives null when there is no way, which becomes an empty text here.
        return string.Join(" ", Array.ConvertAll(finder.Search(default, goal, ref cost, priorityDir) ?? [], cell => cell.Xi + "" + cell.Yi));
    }

    [Fact]
    public void Finds_routes_with_few_turns()
    {
        int[][] open = [[1, 1, 1], [1, 1, 1], [1, 1, 1]];
        Assert.Equal("00 01 02 12 22", Route(open, new Location(2, 2), priorityDir: -1, out int cost));
        Assert.Equal(12, cost);
        // Both ways to (1, 1) have one turn and equal length, so the preferred direction decides
        // between them.
        Assert.Equal("00 01 11", Route(open, new Location(1, 1), priorityDir: -1, out _));
        Assert.Equal("00 10 11", Route(open, new Location(1, 1), Dir.RIGHT, out _));
        Assert.Equal("00", Route(open, default, priorityDir: -1, out _));
        // A map is read as rows of cells, and -1 is a wall. It blocks the only row here, which
        // also sets the cost to -1.
        Assert.Equal("", Route([[1, -1, 1]], new Location(2, 0), priorityDir: -1, out cost));
        Assert.Equal(-1, cost);
    }
}
