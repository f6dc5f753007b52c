using java.util;

namespace tests.main;

public class LibTests
{
    private static string Written(Action<OutputStream> write)
    {
        var os = new ByteArrayOutputStream();
        write(os);
        return Convert.ToHexString(os.ToByteArray());
    }

    private static InputStream Stream(string hex) => new ByteArrayInputStream(Convert.FromHexString(hex));

    [Fact]
    public void Saves_arrays_with_a_mark()
    {
        Assert.Equal("01", Written(os => Lib.WriteIntArray(os, null)));
        Assert.Equal("000000000100000007", Written(os => Lib.WriteIntArray(os, [7])));
        Assert.Equal("0000000002000000020000000100000002" + "00000000", Written(os => Lib.WriteIntDoubleArray(os, [[1, 2], []])));
        Assert.Null(Lib.ReadIntArray(Stream("020000000100000007")));
        Assert.Equal([[7]], Lib.ReadIntDoubleArray(Stream("02000000010000000100000007"))!);
        Assert.Equal("FFFFFFFF", Convert.ToHexString(Lib.IntArrayToByteArray(null)));
        Assert.Equal([5, -6], Lib.ByteArrayToIntArray(Lib.IntArrayToByteArray([5, -6]))!);
    }

    [Fact]
    public void Saves_arrays_with_sized_headers()
    {
        Assert.Equal("FF", Written(os => StreamUtil2.WriteIntArray(os, null, 1)));
        Assert.Equal("0000", Written(os => StreamUtil2.WriteIntArrayAsShortArray(os, [], 2)));
        Assert.Equal([-56, 56], StreamUtil2.ReadIntArrayFromByteArray(Stream(Written(os => StreamUtil2.WriteIntArrayAsByteArray(os, [200, -200], 4))), 4)!);
        Assert.Equal([1, -300], StreamUtil2.ReadIntArrayFromShortArray(Stream(Written(os => StreamUtil2.WriteIntArrayAsShortArray(os, [1, -300], 1))), 1)!);
        var full = Assert.Throws<ArgumentException>(() => Written(os => StreamUtil2.WriteIntArray(os, new int[127], 1)));
        Assert.Equal("StreamUtil2.WriteIntArray : out of range 127 >= 127", full.Message);
        Assert.Equal(127 * 2, Written(os => StreamUtil2.WriteIntArrayAsByteArray(os, new int[126], 1)).Length);
    }

    [Fact]
    public void Saves_lists_and_queues_of_numbers()
    {
        Assert.Equal("01000000020000000500000006", Written(os => StreamUtil2.WriteIntList(os, [5, 6])));
        Assert.Null(StreamUtil2.ReadIntList(Stream("")));
        Assert.Equal([5, 6], StreamUtil2.ReadQueue(Stream("01000000020000000500000006")));
        var arrays = StreamUtil2.ReadIntArrayList(Stream(Written(os => StreamUtil2.WriteList(os, [[1], null]))))!;
        Assert.Equal([1], arrays[0]!);
        Assert.Null(arrays[1]);
    }

    /// <summary>Damaged counts end at once instead of taking all memory.</summary>
    [Theory]
    [InlineData("007FFFFFFF00000001")]
    [InlineData("00000000030000000100000002")]
    public void Refuses_counts_beyond_the_data(string data)
    {
        Assert.Throws<EOFException>(() => Lib.ReadIntArray(Stream(data)));
        Assert.Throws<EOFException>(() => StreamUtil2.ReadIntArray(Stream(data[2..]), 4));
    }

    [Fact]
    public void Draws_rows_by_their_weight()
    {
        int[][] rows = [[0, 0], [1, 5], [2, 0]];
        for (int i = 0; i < 50; i++) Assert.Equal(1, Lib.GetLottayArray(rows, 1)![0]);
        Assert.Null(Lib.GetLottayArray([[0], [0]], 0));

        int[][] even = [[0, 1], [1, 3]];
        int[] drawn = new int[2];
        for (int i = 0; i < 4000; i++) drawn[Lib.GetLottayArray(even, 1)![0]]++;
        Assert.InRange(drawn[0], 800, 1200);
    }

    [Fact]
    public void Chances_hold_at_their_ends()
    {
        for (int i = 0; i < 300; i++)
        {
            Assert.False(Lib.Hits(0) || Lib.Lottery(0) || Lib.Choose(0, hit: true, miss: false));
            Assert.True(Lib.Hits(100) && Lib.Lottery(100) && Lib.Choose(100, hit: true, miss: false));
            Assert.InRange(Lib.Random(3, 7), 3, 7);
        }
        Assert.Equal(0, Lib.Random(0));
        Assert.Null(Lib.RandomElement(new Vector<string>()));
        Assert.Equal("array length is 0.", Assert.ThrowsAny<Exception>(() => Lib.RandomElement(Array.Empty<int>())).Message);
    }

    [Fact]
    public void Checks_indices_of_containers_that_may_be_missing()
    {
        int[]?[] rows = [null, [1, 2]];
        Assert.True(Lib.CheckLength(rows, 1, 1));
        Assert.False(Lib.CheckLength(rows, 1, 2) || Lib.CheckLength(rows, 1, index2: -1) || Lib.CheckLength(rows, 0, 0)
            || Lib.CheckLength(rows, index1: -1, 0));
        Assert.False(Lib.CheckLength((Vector<int>?)null, 0) || Lib.CheckLength(new int[3], 3));
    }

    [Fact]
    public void Sorts_by_keys_and_counts_in_ranges()
    {
        Assert.Equal([3, 2, 1], Lib.Sort(upsort: true, [1, 3, 2], x => (int)x!));
        Assert.Equal([1, 2, 3], Lib.Sort(upsort: false, [3, 1, 2], x => (int)x!));
        Assert.Equal((2, 2), (Lib.Count([1, 2, 1, 1], 1, 1, end: -1), Lib.Count([1, 2, 1, 1], 1, 0, 3)));
    }

    [Fact]
    public void Shuffles_lose_nothing()
    {
        var source = new Vector<int>();
        for (int i = 0; i < 40; i++) source.Add(i);
        Assert.Equal(source, Lib.Shuffle(source, null).Order());
        Vector<int> shuffled = source.Shuffle(null);
        Assert.Equal(source, shuffled.Order());
        Assert.NotEqual(source, shuffled.AsEnumerable());
    }

    [Fact]
    public void Pools_hand_the_same_array_out_again()
    {
        int[] array = Pools.RentIntArrayWith(1, 2, 3);
        Pools.Return(array);
        Pools.Return(null);
        Assert.Same(array, Pools.RentIntArray(3, inits: false));
        Assert.Equal([1, 2, 3], array);
        Pools.Return(array);
        Assert.Equal([0, 0, 0], Pools.RentIntArray(3, inits: true));
        Assert.NotSame(array, Pools.RentIntArray(3, inits: false));
    }

    [Fact]
    public void Cache_arrays_use_their_slots_again()
    {
        var list = new CacheArray<string>();
        foreach (string element in (string[])["a", "b", "c", "d"]) list.Add(element);
        list.RemoveElementAt(0);
        list.Remove("c");
        list.RemoveAt(2);
        list.Add("e");
        Assert.Equal(["b", "d", "e"], list.ToVector());
        list.Reverse();
        Assert.Equal("e", list.FirstElement());
        list.Reset();
        Assert.Equal("array out ", Assert.ThrowsAny<Exception>(() => list.ElementAt(0)).Message);
    }

    [Theory]
    [InlineData(new[] { 0, 1, 3 }, 2)]
    [InlineData(new[] { 1, 2 }, 0)]
    [InlineData(new int[0], 0)]
    [InlineData(new[] { 0, 0, 1, -5 }, 2)]
    public void Finds_the_smallest_free_id(int[] ids, int free) => Assert.Equal(free, IdUtil.SearchUnusedId(ids, id => id));

    [Theory]
    [InlineData(47 * 3600 + 3 * 60 + 5, "47:03:05")]
    [InlineData(3 * 60 + 35, "00:03:35")]
    public void Minutes_behind_hours_have_two_digits(int seconds, string text) =>
        Assert.Equal(text, AppData.GetInstance().FormatDateTime(seconds, 0, drawKanji: false, appendZero: false, removeSec: false));

    [Theory]
    [InlineData(999, "999")]
    [InlineData(1234567, "1,234,567")]
    public void Great_numbers_have_commas(long number, string text) => Assert.Equal(text, AppData.Unit(number, cs: true));

    [Fact]
    public void Works_in_order_beside_the_caller_also_after_a_failure()
    {
        var done = new List<object?>();
        using var end = new System.Threading.ManualResetEventSlim();
        ThreadPool.QueueThread(_ => throw new InvalidOperationException(), null);
        for (int i = 0; i < 20; i++) ThreadPool.QueueThread(done.Add, i);
        ThreadPool.QueueThread(_ => end.Set(), null);
        end.Wait();
        Assert.Equal(Enumerable.Range(0, 20).Cast<object?>(), done);
    }
}
