/*
 * Appends bytes to a list of 256-byte blocks and counts them in count_, from which the current
 * block and the place in it follow. Growing adds a block and copies nothing that's already
 * written. ToByteArray gathers a range from the blocks into one array.
 */
namespace lumet.tarn.io;

/// <summary>Collects any amount of bytes in blocks that are never moved, and hands out any part of them.</summary>
public sealed class ByteListOutputStream : OutputStream
{
    public const int BUFFER_SIZE = 256;

    private List<byte[]> list_ = [];
    private int count_;

    public ByteListOutputStream() : this(0)
    {
    }

    /// <param name="size">Room made in advance.</param>
    public ByteListOutputStream(int size)
    {
        // Rounds up, with one block at least: 0 and 256 give 1, 257 gives 2. Reset relies on that
        // first block.
        for (int i = Math.Max((size + BUFFER_SIZE - 1) / BUFFER_SIZE, 1); i > 0; i--) list_.Add(new byte[BUFFER_SIZE]);
    }

    public int Size() => count_;

    public override void Write(int b) => Write([(byte)b]);

    public override void Write(ReadOnlySpan<byte> bytes)
    {
        while (bytes.Length > 0)
        {
            // True when all blocks are full: 512 bytes in 2 blocks give 512 / 256 = 2.
            if (count_ / BUFFER_SIZE == list_.Count) list_.Add(new byte[BUFFER_SIZE]);
            Span<byte> room = list_[count_ / BUFFER_SIZE].AsSpan(count_ % BUFFER_SIZE);
            int step = Math.Min(room.Length, bytes.Length);
            bytes[..step].CopyTo(room);
            bytes = bytes[step..];
            count_ += step;
        }
    }

    public byte[] ToByteArray() => ToByteArray(0, count_);

    public byte[] ToByteArray(int index, int length, byte[]? dst = null)
    {
        dst ??= new byte[length];
        for (int done = 0; done < length;)
        {
            int at = index + done, step = Math.Min(BUFFER_SIZE - at % BUFFER_SIZE, length - done);
            // Past the last block copying stops, and the rest of dst stays as it was.
            if (at / BUFFER_SIZE >= list_.Count) break;
            list_[at / BUFFER_SIZE].AsSpan(at % BUFFER_SIZE, step).CopyTo(dst.AsSpan(done));
            done += step;
        }
        return dst;
    }

    public void Reset()
    {
        list_.RemoveRange(1, list_.Count - 1);
        count_ = 0;
    }

    public override void Flush() { }

    /// <summary>Lets all blocks go; nothing can be written afterwards.</summary>
    public override void Close() => list_ = null!;
}
