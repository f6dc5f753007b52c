/*
 * Writes a priority queue of ranked items to bytes, checks them exactly, then reads them back and
 * expects the largest rank first.
 */
namespace tests.util;

public class SavedCollectionTests
{
    private sealed class Item : ISerializable, IComparable<Item>
    {
        public int Rank;

        /// <summary>
        /// Only the low 16 bits are written, so a rank beyond a short's range comes back changed.
        /// </summary>
        public void Serialize(OutputStream stream) => StreamUtil.WriteShort(stream, (short)Rank);
        public void Deserialize(InputStream stream) => Rank = StreamUtil.ReadShort(stream);
        public int CompareTo(Item? other) => Rank.CompareTo(other!.Rank);
    }

    [Fact]
    public void A_priority_queue_is_saved_in_the_order_of_its_heap()
    {
        var queue = new PriorityQueue<Item>();
        foreach (int rank in (int[])[3, 1, 4, 1, 5]) queue.Enqueue(new Item { Rank = rank });
        var output = new ByteArrayOutputStream();
        StreamUtil2.WritePriorityQueue(output, queue);
        // The count takes four bytes, each rank two. Sifting up 3, 1, 4, 1, 5 gives 5, 4, 3, 1, 1.
        Assert.Equal("0100000005" + "010005" + "010004" + "010003" + "010001" + "010001", Convert.ToHexString(output.ToByteArray()));

        PriorityQueue<Item> read = StreamUtil2.ReadPriorityQueue<Item>(new ByteArrayInputStream(output.ToByteArray()), null)!;
        foreach (int rank in (int[])[5, 4, 3, 1, 1]) Assert.Equal(rank, read.Dequeue().Rank);
    }
}
