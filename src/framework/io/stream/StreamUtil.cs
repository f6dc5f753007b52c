/*
 * Reads and writes the basic values on which the other parts of the format are built. Reads of a
 * fixed size go through ReadExactly, which either fills its buffer or throws, so a short stream
 * never yields half a number. Blocks and texts have an int length in front, objects a flag byte.
 * Since nothing in the data tells what comes next, a change to the order or width of a write must
 * be made in the matching read as well.
 */
using System.Buffers.Binary;
using System.Text;
using lumet.tarn.type;

namespace lumet.tarn.util;

/// <summary>
/// The one binary format of the system: big-endian, without types, names or padding. Who reads must ask for exactly what was
/// written. A length of −1 stands for an absent value.
/// </summary>
public static partial class StreamUtil
{
    /// <summary>
    /// Serves as the length of a null block or text, and in WriteId as the id of null.
    /// </summary>
    private const int Absent = -1;
    private const int Chunk = 1024;

    // Blocks

    /// <summary>Exactly size bytes; null for −1.</summary>
    public static byte[]? Read(InputStream stream, int size)
    {
        // Only −1 means null; other negative lengths are taken as damage and throw.
        if (size == Absent) return null;
        if (size < 0) throw new IOException($"A block of {size} bytes can't be read.");
        stream.Require(size);
        // A damaged length could ask for all memory. If the stream can't check the length, a large block takes memory only as its data arrives.
        if (size > Chunk * Chunk && !stream.KnowsAvailable) return ReadCarefully(stream, size);
        byte[] bytes = new byte[size];
        ReadExactly(stream, bytes);
        return bytes;
    }

    /// <summary>
    /// Collects the block in pieces of at most 64 KiB. A damaged length of 2,000,000,000 on a
    /// stream that ends after 100 bytes thus costs little memory before the exception.
    /// </summary>
    private static byte[] ReadCarefully(InputStream stream, int size)
    {
        var output = new ByteArrayOutputStream();
        byte[] chunk = new byte[Chunk * 64];
        while (output.Size() < size)
        {
            // Asks for no more than is still missing, so bytes behind the block stay in the
            // stream. If 1,500,000 bytes arrive in full chunks, there are 22 of 65,536 and a last
            // one of 58,208.
            int count = stream.Fill(chunk.AsSpan(0, (int)Math.Min(chunk.Length, size - output.Size())));
            if (count == 0) throw new EOFException(size, output.Size());
            output.Write(chunk, 0, count);
        }
        return output.ToByteArray();
    }

    /// <summary>A block with its length in front, or all that is left.</summary>
    public static byte[]? Read(InputStream stream, bool size) => size ? Read(stream, ReadInt(stream)) : Read(stream);

    /// <summary>All that is left.</summary>
    public static byte[] Read(InputStream stream)
    {
        // What is available only sets the first capacity. The loop runs until Read returns a
        // negative count, so more data than announced is still read.
        var output = new ByteArrayOutputStream(Math.Max(stream.Available(), 0));
        byte[] chunk = new byte[Chunk];
        while (stream.Read(chunk) is var count and >= 0) output.Write(chunk, 0, count);
        return output.ToByteArray();
    }

    /// <summary>
    /// Returns the buffer it was given, so callers can decode it in the same expression.
    /// </summary>
    private static Span<byte> ReadExactly(InputStream stream, Span<byte> buffer)
    {
        int count = stream.Fill(buffer);
        // Fewer bytes than asked for mean that the data has ended; the exception carries the
        // wanted and the actual count.
        return count == buffer.Length ? buffer : throw new EOFException(buffer.Length, count);
    }

    public static void Write(OutputStream os, byte[] data) => os.Write(data, 0, data.Length);

    public static void Write(OutputStream os, byte[]? data, bool size)
    {
        // With a length, null is written as −1 and an empty array as 0, so the reader can tell
        // them apart.
        if (size) WriteInt(os, data?.Length ?? Absent);
        // Null ends after its length. Without a length there is no way to express null, so data
        // must not be null then.
        if (data != null || !size) Write(os, data!);
    }

    // Numbers and flags

    public static sbyte ReadByte(InputStream stream) => (sbyte)ReadUnsignedByte(stream);
    /// <summary>
    /// A stackalloc buffer avoids an array on the heap for each value; the number readers below do
    /// the same.
    /// </summary>
    public static byte ReadUnsignedByte(InputStream stream) => ReadExactly(stream, stackalloc byte[1])[0];
    /// <summary>Only a byte of 1 is true.</summary>
    public static bool ReadBoolean(InputStream stream) => ReadUnsignedByte(stream) == 1;
    public static short ReadShort(InputStream stream) => BinaryPrimitives.ReadInt16BigEndian(ReadExactly(stream, stackalloc byte[2]));
    public static ushort ReadUnsignedShort(InputStream stream) => (ushort)ReadShort(stream);
    /// <summary>
    /// Highest byte first: 00 00 01 00 gives 256.
    /// </summary>
    public static int ReadInt(InputStream stream) => BinaryPrimitives.ReadInt32BigEndian(ReadExactly(stream, stackalloc byte[4]));
    /// <summary>
    /// The same four bytes with another reading: FF FF FF FF is −1 in ReadInt and 4294967295 here.
    /// </summary>
    public static uint ReadUnsignedInt(InputStream stream) => (uint)ReadInt(stream);
    public static long ReadLong(InputStream stream) => BinaryPrimitives.ReadInt64BigEndian(ReadExactly(stream, stackalloc byte[8]));
    public static ulong ReadUnsignedLong(InputStream stream) => (ulong)ReadLong(stream);
    public static float ReadFloat(InputStream stream) => BinaryPrimitives.ReadSingleBigEndian(ReadExactly(stream, stackalloc byte[4]));
    public static double ReadDouble(InputStream stream) => BinaryPrimitives.ReadDoubleBigEndian(ReadExactly(stream, stackalloc byte[8]));
    /// <summary>
    /// Carries the raw Value as a long, with no conversion through float or double, so no precision
    /// is lost.
    /// </summary>
    public static FixedFloat ReadFixedFloat(InputStream stream) => new() { Value = ReadLong(stream) };

    public static void WriteByte(OutputStream os, int value)
    {
        // For a stream in memory the value goes straight into the bytes that Take hands out. The
        // cast keeps the low 8 bits, so 257 is written as 1.
        if (os is ByteArrayOutputStream memory) memory.Take(1)[0] = (byte)value;
        else os.Write(value);
    }

    public static void WriteBoolean(OutputStream os, bool value) => WriteByte(os, value ? 1 : 0);

    public static void WriteShort(OutputStream os, short value)
    {
        // In memory the number is encoded in place; other streams get it through a small buffer
        // and a single Write. Both ways must give the same bytes, so change them together.
        // WriteInt and WriteLong are built alike.
        if (os is ByteArrayOutputStream memory)
        {
            BinaryPrimitives.WriteInt16BigEndian(memory.Take(2), value);
            return;
        }
        Span<byte> bytes = stackalloc byte[2];
        BinaryPrimitives.WriteInt16BigEndian(bytes, value);
        os.Write(bytes);
    }

    public static void WriteShort(OutputStream os, ushort value) => WriteShort(os, (short)value);
    /// <summary>
    /// Keeps the low 16 bits, so 70000 is written as 4464. Callers must stay within the range of a
    /// short or ushort.
    /// </summary>
    public static void WriteShort(OutputStream os, int value) => WriteShort(os, (short)value);

    public static void WriteInt(OutputStream os, int value)
    {
        if (os is ByteArrayOutputStream memory)
        {
            BinaryPrimitives.WriteInt32BigEndian(memory.Take(4), value);
            return;
        }
        Span<byte> bytes = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, value);
        os.Write(bytes);
    }

    public static void WriteInt(OutputStream os, uint value) => WriteInt(os, (int)value);

    public static void WriteLong(OutputStream os, long value)
    {
        if (os is ByteArrayOutputStream memory)
        {
            BinaryPrimitives.WriteInt64BigEndian(memory.Take(8), value);
            return;
        }
        Span<byte> bytes = stackalloc byte[8];
        BinaryPrimitives.WriteInt64BigEndian(bytes, value);
        os.Write(bytes);
    }

    public static void WriteLong(OutputStream os, ulong value) => WriteLong(os, (long)value);
    /// <summary>
    /// Writes the bit pattern of the float through WriteInt, which gives the bytes that ReadFloat
    /// expects: 1.0 becomes 3F 80 00 00.
    /// </summary>
    public static void WriteFloat(OutputStream os, float value) => WriteInt(os, BitConverter.SingleToInt32Bits(value));
    public static void WriteDouble(OutputStream os, double value) => WriteLong(os, BitConverter.DoubleToInt64Bits(value));
    public static void WriteFixedFloat(OutputStream os, FixedFloat value) => WriteLong(os, value.Value);

    // Texts

    public static void WriteString(OutputStream os, string? text)
    {
        // Null is a length of −1 with nothing behind it, whereas an empty text has the length 0.
        if (text == null)
        {
            WriteInt(os, Absent);
            return;
        }
        if (Config.SAVEDATA_LOCALIZE) WriteTranslate(text);
        // The length counts UTF-8 bytes, not characters: "é" is written as 00 00 00 02 C3 A9.
        Write(os, Encoding.UTF8.GetBytes(text), size: true);
    }

    public static string? ReadString(InputStream stream)
    {
        if (Read(stream, size: true) is not { } bytes) return null;
        // The encoding is found from the bytes. UTF-8 is tried first, which fits what WriteString
        // writes; texts stored in Shift_JIS and some other encodings can be read too.
        string text = StringUtil.GetString(bytes);
        return Config.SAVEDATA_LOCALIZE ? ReadTranslate(text) : text;
    }

    // Objects

    public static void WriteObject(OutputStream os, ISerializable? obj)
    {
        WriteBoolean(os, obj != null);
        obj?.Serialize(os);
    }

    public static T? ReadObject<T>(InputStream stream) where T : ISerializable, new()
    {
        // A flag other than 1 gives default, which is null for a class. The type isn't stored, so
        // T must be the type that was written.
        if (!ReadBoolean(stream)) return default;
        var obj = new T();
        obj.Deserialize(stream);
        return obj;
    }

    /// <summary>Other than elsewhere, a first byte of 1 means that there's no array.</summary>
    public static void WriteDoubleIntArray(OutputStream os, int[][]? data)
    {
        // A reader must not take this byte for the usual flag, since ReadBoolean would return true
        // for null. An array with the single row { 5 } becomes a 0 byte and the ints 1, 1 and 5,
        // 13 bytes in all. Rows can't be null.
        WriteByte(os, data == null ? 1 : 0);
        if (data == null) return;
        WriteInt(os, data.Length);
        foreach (int[] row in data)
        {
            WriteInt(os, row.Length);
            foreach (int value in row) WriteInt(os, value);
        }
    }

    // Offered, but not used by this game.

    /// <summary>If the data has ended, as in an older record that lacks the object, <paramref name="obj"/> comes back unchanged.</summary>
    public static T? ReadObject<T>(InputStream stream, T obj) where T : class, ISerializable
    {
        if (stream.Available() <= 0) return obj;
        // A flag that is there but not 1 means that null was written, which differs from data that
        // has ended. Otherwise obj is filled in place and the same instance comes back.
        if (!ReadBoolean(stream)) return null;
        obj.Deserialize(stream);
        return obj;
    }

    /// <summary>Enumerators are written by name.</summary>
    public static void WriteEnum(OutputStream os, Enum value) => WriteString(os, value.ToString());
}
