namespace ext.util;

/// <summary>
/// Whole collections on streams: a flag whether there is one, the count, the elements. At the end of the data, where an older save
/// lacks a collection, it reads as null.
/// </summary>
public static partial class StreamUtil2
{
    private static bool WriteHeader(OutputStream os, int? count)
    {
        StreamUtil.WriteBoolean(os, count != null);
        if (count is not { } n) return false;
        StreamUtil.WriteInt(os, n);
        return true;
    }

    /// <summary>The count, or −1 when there is no collection. Every element takes a byte at least, so a damaged count shows at once.</summary>
    private static int ReadHeader(InputStream stream)
    {
        if (stream.Available() < 1 || !StreamUtil.ReadBoolean(stream)) return -1;
        int count = StreamUtil.ReadInt(stream);
        if (count > stream.Available()) throw new EOFException($"request[{count}] read[{stream.Available()}]");
        return Math.Max(count, 0);
    }

    public static void WriteList<T>(OutputStream os, List<T>? list) where T : ISerializable
    {
        if (!WriteHeader(os, list?.Count)) return;
        foreach (var element in list!) element.Serialize(os);
    }

    public static List<T>? ReadList<T>(InputStream stream) where T : ISerializable, new()
    {
        int count = ReadHeader(stream);
        if (count < 0) return null;
        var list = new List<T>(count);
        for (int i = 0; i < count; i++)
        {
            var element = new T();
            element.Deserialize(stream);
            list.Add(element);
        }
        return list;
    }

    private static void WriteElement<T>(OutputStream os, T? element) where T : ISerializable => StreamUtil.WriteObject(os, element);

    private static T? ReadElement<T>(InputStream stream) where T : ISerializable, new()
    {
        if (stream.Available() < 1) throw new EOFException("request[1] read[0]");
        return StreamUtil.ReadObject<T>(stream);
    }

    public static void WriteQueue<T>(OutputStream os, Queue<T>? queue) where T : ISerializable
    {
        if (!WriteHeader(os, queue?.Count)) return;
        foreach (var element in queue!) WriteElement(os, element);
    }

    public static Queue<T>? ReadQueue<T>(InputStream stream) where T : ISerializable, new()
    {
        int count = ReadHeader(stream);
        if (count < 0) return null;
        var queue = new Queue<T>(count);
        for (int i = 0; i < count; i++) queue.Enqueue(ReadElement<T>(stream)!);
        return queue;
    }

    public static void WritePriorityQueue<T>(OutputStream os, PriorityQueue<T>? queue) where T : ISerializable
    {
        if (!WriteHeader(os, queue?.Count)) return;
        foreach (var element in queue!) WriteElement(os, element);
    }

    public static PriorityQueue<T>? ReadPriorityQueue<T>(InputStream stream, IComparer<T>? comparer) where T : ISerializable, new()
    {
        int count = ReadHeader(stream);
        if (count < 0) return null;
        var queue = new PriorityQueue<T>(count, comparer ?? Comparer<T>.Default);
        for (int i = 0; i < count; i++) queue.Enqueue(ReadElement<T>(stream)!);
        return queue;
    }

    // Offered, but not used by this game.

    /// <summary>A list of arrays.</summary>
    public static List<T?>? ReadArrayList<T>(InputStream stream) where T : class
    {
        int count = ReadHeader(stream);
        if (count < 0) return null;
        var list = new List<T?>(count);
        for (int i = 0; i < count; i++) list.Add(StreamUtil.ReadArray<T>(stream, 4));
        return list;
    }
}
