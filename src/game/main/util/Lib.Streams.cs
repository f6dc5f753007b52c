namespace ext.util;

// Arrays in saved data. A byte in front tells whether there is one: 0 for yes, 1 for no.
public static partial class Lib
{
    private const sbyte NO = 1;
    internal const sbyte YES = 0;

    private static bool WriteMark(OutputStream os, Array? ary)
    {
        StreamUtil.WriteByte(os, ary == null ? NO : YES);
        return ary != null;
    }

    public static void WriteIntArray(OutputStream os, int[]? ary)
    {
        if (WriteMark(os, ary)) SerializeIntArray(os, ary);
    }

    public static int[]? ReadIntArray(InputStream stream) => StreamUtil.ReadByte(stream) == YES ? DeserializeIntArray(stream) : null;

    public static void WriteIntDoubleArray(OutputStream os, int[][]? ary)
    {
        if (WriteMark(os, ary)) SerializeIntDoubleArray(os, ary);
    }

    /// <summary>Null if the mark in the stream says that there's no array. After any other mark an array is read.</summary>
    public static int[][]? ReadIntDoubleArray(InputStream stream) =>
        StreamUtil.ReadByte(stream) == NO ? null : DeserializeIntDoubleArray(stream);

    // The following methods don't write whether there is an array. For a missing one they write nothing at all, so it can't be read back.

    public static void SerializeIntArray(OutputStream stream, int[]? ary)
    {
        if (ary == null) return;
        StreamUtil.WriteInt(stream, ary.Length);
        foreach (int value in ary) StreamUtil.WriteInt(stream, value);
    }

    public static int[] DeserializeIntArray(InputStream stream)
    {
        int[] ary = new int[StreamUtil2.ReadCount(stream, sizeof(int))];
        for (int i = 0; i < ary.Length; i++) ary[i] = StreamUtil.ReadInt(stream);
        return ary;
    }

    public static void SerializeIntDoubleArray(OutputStream stream, int[][]? ary)
    {
        if (ary == null) return;
        StreamUtil.WriteInt(stream, ary.Length);
        foreach (int[] row in ary) SerializeIntArray(stream, row);
    }

    public static int[][] DeserializeIntDoubleArray(InputStream stream)
    {
        int[][] ary = new int[StreamUtil2.ReadCount(stream, sizeof(int))][];
        for (int i = 0; i < ary.Length; i++) ary[i] = DeserializeIntArray(stream);
        return ary;
    }

    // Offered, but not used by this game.

    public static byte[] IntArrayToByteArray(int[]? array)
    {
        var os = new ByteArrayOutputStream();
        StreamUtil2.WriteIntArray(os, array, sizeof(int));
        return os.ToByteArray();
    }

    public static int[]? ByteArrayToIntArray(byte[] bytes) => StreamUtil2.ReadIntArray(new ByteArrayInputStream(bytes), sizeof(int));
}
