/*
 * Decodes numbers, characters and texts from the bytes of another stream. The reads of fixed size
 * ask Take for exactly the bytes they need, in a small stack buffer, and decode them big-endian,
 * except for ReadIntLE. ReadUTF takes its length and its bytes the same way. Closing this stream
 * closes the source too.
 */
using System.Buffers.Binary;
using System.Text;

namespace java.io;

/// <summary>Typed reads, big-endian, without a buffer of its own: reads through it and through its source may be mixed.</summary>
public class DataInputStream : InputStream
{
    private readonly InputStream source_;

    public DataInputStream(InputStream stream)
    {
        source_ = stream;
        Wrapped = new WrappedSystemStream(stream);
    }

    /// <summary>
    /// Fills the whole buffer or throws, so a decoder never gets a value that is cut short.
    /// ReadFully reports the same case with an EOFException, which matters to callers that catch
    /// only one of the two.
    /// </summary>
    private ReadOnlySpan<byte> Take(Span<byte> buffer)
    {
        if (source_.Fill(buffer) < buffer.Length) throw new EndOfStreamException();
        return buffer;
    }

    public bool ReadBoolean() => ReadUnsignedByte() != 0;
    public sbyte ReadByte() => (sbyte)ReadUnsignedByte();
    public int ReadUnsignedByte() => Take(stackalloc byte[1])[0];
    public char ReadChar() => (char)ReadUnsignedShort();
    public short ReadShort() => BinaryPrimitives.ReadInt16BigEndian(Take(stackalloc byte[2]));
    public int ReadUnsignedShort() => BinaryPrimitives.ReadUInt16BigEndian(Take(stackalloc byte[2]));
    public int ReadInt() => BinaryPrimitives.ReadInt32BigEndian(Take(stackalloc byte[4]));
    public int ReadIntLE() => BinaryPrimitives.ReadInt32LittleEndian(Take(stackalloc byte[4]));
    public long ReadLong() => BinaryPrimitives.ReadInt64BigEndian(Take(stackalloc byte[8]));
    public float ReadFloat() => BinaryPrimitives.ReadSingleBigEndian(Take(stackalloc byte[4]));
    public double ReadDouble() => BinaryPrimitives.ReadDoubleBigEndian(Take(stackalloc byte[8]));

    /// <summary>
    /// The length in front is unsigned and counts bytes, not characters, so it's 0 to 65535. Before
    /// any translation, the bytes 00 02 48 69 give "Hi".
    /// </summary>
    public string ReadUTF()
    {
        byte[] bytes = new byte[ReadUnsignedShort()];
        Take(bytes);
        string text = Encoding.UTF8.GetString(bytes);
        return Config.SAVEDATA_LOCALIZE ? StreamUtil.ReadTranslate(text)! : text;
    }

    public int SkipBytes(int n) => (int)source_.Skip(n);
    public void ReadFully(byte[] b) => ReadFully(b, 0, b.Length);

    /// <summary>Reads exactly <paramref name="len"/> bytes, and throws when the stream has fewer.</summary>
    public void ReadFully(byte[] b, int off, int len)
    {
        int count = source_.Fill(b.AsSpan(off, len));
        if (count < len) throw new EOFException(len, count);
    }

    public override void Close() => source_.Close();
}
