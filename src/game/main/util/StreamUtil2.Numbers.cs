/*
 * Stores arrays, lists and queues of ints and longs as a length followed by the elements, and
 * builds them again from the stream. Arrays whose caller picks the width of the length go through
 * WriteLength and ReadLength; nested arrays start with a plain count, and the other collections
 * with a flag and a count. Nothing in the stream tells which layout was used, so a reader has to
 * match its writer in method, order and arrayLengthBytes, or all later reads are shifted. No state
 * is kept between calls except the stream's position.
 */
namespace ext.util;

// Arrays, lists and queues of numbers. Where the caller says how many bytes the length takes, a length of −1 stands for a missing array.
public static partial class StreamUtil2
{
    /// <summary>
    /// An empty array is written with length 0, so it comes back empty and not as null.
    /// </summary>
    private const int Absent = -1;

    /// <summary>A count in front of elements of a known size. A damaged count is noticed before any memory is taken for them.</summary>
    internal static int ReadCount(InputStream stream, int elementSize) => CheckCount(stream, StreamUtil.ReadInt(stream), elementSize);

    /// <summary>
    /// Compares the bytes the elements need with those left in the stream, so Available() has to
    /// report everything that is still to come. With 12 bytes left, a count of 3 ints passes, while
    /// 5 ints need 20 and throw. The count is a long so that a large int count doesn't wrap around
    /// when multiplied: 1,000,000,000 ints give 4,000,000,000 bytes.
    /// </summary>
    private static int CheckCount(InputStream stream, long count, int elementSize)
    {
        if (count < 0) throw new OverflowException($"{count} elements can't be read.");
        if (count * elementSize > stream.Available()) throw new EOFException($"request[{count * elementSize}] read[{stream.Available()}]");
        return (int)count;
    }

    /// <summary>
    /// Returns whether elements are to follow; on false the callers stop before they touch the null
    /// array. The range is checked before the first byte is written, so a refused array leaves the
    /// stream as it was.
    /// </summary>
    private static bool WriteLength(OutputStream os, int[]? array, int arrayLengthBytes, string operation)
    {
        // The limit itself is refused, too: a length of one byte allows 126 elements, and 127
        // throw. Any width other than 1, 2 or 8 counts as four bytes, here as in ReadLength.
        long limit = arrayLengthBytes switch { 1 => sbyte.MaxValue, 2 => short.MaxValue, 8 => long.MaxValue, _ => int.MaxValue };
        int length = array?.Length ?? Absent;
        if (length >= limit) throw new ArgumentException($"StreamUtil2.{operation} : out of range {length} >= {limit}");
        switch (arrayLengthBytes)
        {
            case 1: StreamUtil.WriteByte(os, length); break;
            case 2: StreamUtil.WriteShort(os, length); break;
            case 8: StreamUtil.WriteLong(os, length); break;
            default: StreamUtil.WriteInt(os, length); break;
        }
        return array != null;
    }

    private static int[]? ReadLength(InputStream stream, int arrayLengthBytes, int elementSize)
    {
        long length = arrayLengthBytes switch
        {
            1 => StreamUtil.ReadByte(stream),
            2 => StreamUtil.ReadShort(stream),
            8 => StreamUtil.ReadLong(stream),
            _ => StreamUtil.ReadInt(stream),
        };
        // Only −1 means null. Any other negative length goes on to CheckCount, which throws.
        return length == Absent ? null : new int[CheckCount(stream, length, elementSize)];
    }

    /// <summary>Only −128 to 127 survive.</summary>
    public static void WriteIntArrayAsByteArray(OutputStream os, int[]? array, int arrayLengthBytes)
    {
        if (!WriteLength(os, array, arrayLengthBytes, nameof(WriteIntArrayAsByteArray))) return;
        foreach (int value in array!)
        {
            // A value above 127 is only logged. Its byte is still written, because the length in
            // front has already promised one for each element.
            if (value > sbyte.MaxValue) Log.Println("StreamUtil2.WriteIntArrayAsByteArray : value is out of sbyte range.");
            StreamUtil.WriteByte(os, value);
        }
    }

    public static int[]? ReadIntArrayFromByteArray(InputStream stream, int arrayLengthBytes)
    {
        int[]? array = ReadLength(stream, arrayLengthBytes, sizeof(sbyte));
        // For a null array the comparison with its missing length is false, so the loop is skipped
        // and null is returned.
        for (int i = 0; i < array?.Length; i++) array[i] = StreamUtil.ReadByte(stream);
        return array;
    }

    /// <summary>
    /// Values have to fit into 16 bits to come back unchanged; they aren't checked here. Three
    /// elements with a one-byte length take 1 + 3 * 2 = 7 bytes.
    /// </summary>
    public static void WriteIntArrayAsShortArray(OutputStream os, int[]? array, int arrayLengthBytes)
    {
        if (!WriteLength(os, array, arrayLengthBytes, nameof(WriteIntArrayAsShortArray))) return;
        foreach (int value in array!) StreamUtil.WriteShort(os, value);
    }

    public static int[]? ReadIntArrayFromShortArray(InputStream stream, int arrayLengthBytes)
    {
        int[]? array = ReadLength(stream, arrayLengthBytes, sizeof(short));
        for (int i = 0; i < array?.Length; i++) array[i] = StreamUtil.ReadShort(stream);
        return array;
    }

    public static void WriteIntArray(OutputStream os, int[]? array, int arrayLengthBytes)
    {
        if (!WriteLength(os, array, arrayLengthBytes, nameof(WriteIntArray))) return;
        foreach (int value in array!) StreamUtil.WriteInt(os, value);
    }

    public static int[]? ReadIntArray(InputStream stream, int arrayLengthBytes)
    {
        int[]? array = ReadLength(stream, arrayLengthBytes, sizeof(int));
        for (int i = 0; i < array?.Length; i++) array[i] = StreamUtil.ReadInt(stream);
        return array;
    }

    // Nested arrays, of which none may be null

    public static void WriteDoubleIntArray(OutputStream os, int[][] array) => Lib.SerializeIntDoubleArray(os, array);
    public static int[][] ReadDoubleIntArray(InputStream stream) => Lib.DeserializeIntDoubleArray(stream);

    public static void WriteTripleIntArray(OutputStream os, int[][][] array)
    {
        StreamUtil.WriteInt(os, array.Length);
        foreach (int[][] plane in array) WriteDoubleIntArray(os, plane);
    }

    public static int[][][] ReadTripleIntArray(InputStream stream)
    {
        // How long a plane is isn't known yet, so the count is checked at four bytes for each
        // plane.
        int[][][] array = new int[ReadCount(stream, sizeof(int))][][];
        for (int i = 0; i < array.Length; i++) array[i] = ReadDoubleIntArray(stream);
        return array;
    }

    // Collections that begin with a flag and a count, as in the other part of this class

    public static void WriteIntList(OutputStream os, List<int>? list)
    {
        if (!WriteHeader(os, list?.Count)) return;
        foreach (int value in list!) StreamUtil.WriteInt(os, value);
    }

    public static List<int>? ReadIntList(InputStream stream)
    {
        int count = ReadHeader(stream);
        if (count < 0) return null;
        var list = new List<int>(count);
        for (int i = 0; i < count; i++) list.Add(StreamUtil.ReadInt(stream));
        return list;
    }

    public static void WriteLongList(OutputStream os, List<long>? list)
    {
        if (!WriteHeader(os, list?.Count)) return;
        foreach (long value in list!) StreamUtil.WriteLong(os, value);
    }

    public static List<long>? ReadLongList(InputStream stream)
    {
        int count = ReadHeader(stream);
        if (count < 0) return null;
        var list = new List<long>(count);
        for (int i = 0; i < count; i++) list.Add(StreamUtil.ReadLong(stream));
        return list;
    }

    public static void WriteList(OutputStream os, List<int[]?>? list)
    {
        if (!WriteHeader(os, list?.Count)) return;
        // Each inner array carries its own four-byte length, so null entries keep their place in
        // the list. ReadIntArrayList has to use the same width.
        foreach (int[]? array in list!) WriteIntArray(os, array, sizeof(int));
    }

    public static void WriteQueue(OutputStream os, Queue<int>? queue)
    {
        if (!WriteHeader(os, queue?.Count)) return;
        // Enumerating goes from the oldest element to the newest and removes none, so ReadQueue
        // restores the order by enqueuing as it reads.
        foreach (int value in queue!) StreamUtil.WriteInt(os, value);
    }

    public static Queue<int>? ReadQueue(InputStream stream)
    {
        // A stream that ends before the flag counts as having no queue, so this returns null
        // instead of reading past the end.
        if (stream.Available() < 1 || !StreamUtil.ReadBoolean(stream)) return null;
        int count = ReadCount(stream, sizeof(int));
        var queue = new Queue<int>(count);
        for (int i = 0; i < count; i++) queue.Enqueue(StreamUtil.ReadInt(stream));
        return queue;
    }

    // Offered, but not used by this game.

    public static void WriteLongArray(OutputStream os, long[]? array)
    {
        if (!WriteHeader(os, array?.Length)) return;
        foreach (long value in array!) StreamUtil.WriteLong(os, value);
    }

    public static long[]? ReadLongArray(InputStream stream)
    {
        if (!StreamUtil.ReadBoolean(stream)) return null;
        // The count is read only after a true flag, and is checked at eight bytes an element
        // before the array is created.
        long[] array = new long[ReadCount(stream, sizeof(long))];
        for (int i = 0; i < array.Length; i++) array[i] = StreamUtil.ReadLong(stream);
        return array;
    }

    public static List<int[]?>? ReadIntArrayList(InputStream stream)
    {
        int count = ReadHeader(stream);
        if (count < 0) return null;
        var list = new List<int[]?>(count);
        for (int i = 0; i < count; i++) list.Add(ReadIntArray(stream, sizeof(int)));
        return list;
    }
}
