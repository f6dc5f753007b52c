/*
 * Serves bytes straight from the caller's array, so later changes to that array show in what is
 * read. Positions are kept as indexes into the whole array, with start_ <= at_ <= end_: reads and
 * Skip move at_ forward and stop at end_, while Mark and Reset store and restore it.
 */
namespace java.io;

/// <summary>Reads a byte array, or a part of one, in place.</summary>
public class ByteArrayInputStream(byte[] data, int off, int len) : InputStream
{
    private byte[]? data_ = data;
    private readonly int start_ = Check(data, off, len), end_ = off + len;
    private int at_ = off;
    /// <summary>
    /// Reset without an earlier Mark returns to the start of the part.
    /// </summary>
    private int mark_ = off;

    public ByteArrayInputStream(byte[] data) : this(data, 0, data.Length)
    {
    }

    private static int Check(byte[] data, int off, int len)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(off);
        ArgumentOutOfRangeException.ThrowIfNegative(len);
        // Subtracting can't overflow as off + len could, and it refuses an off beyond the array
        // too.
        ArgumentOutOfRangeException.ThrowIfGreaterThan(len, data.Length - off);
        return off;
    }

    /// <summary>
    /// After Close, taking bytes throws here.
    /// </summary>
    private byte[] Data => data_ ?? throw new ObjectDisposedException(nameof(ByteArrayInputStream));

    public override int Available() => end_ - at_;
    public override bool KnowsAvailable => true;
    public override int Read() => at_ < end_ ? Data[at_++] : -1;

    public override int Read(byte[] b, int off, int len)
    {
        int count = Fill(b.AsSpan(off, len));
        return count > 0 ? count : -1;
    }

    internal override int Fill(Span<byte> buffer)
    {
        int count = Math.Min(buffer.Length, end_ - at_);
        Data.AsSpan(at_, count).CopyTo(buffer);
        at_ += count;
        return count;
    }

    public override long Skip(long cnt)
    {
        int count = (int)Math.Clamp(cnt, 0, end_ - at_);
        at_ += count;
        return count;
    }

    public override void Mark(int readlimit) => mark_ = at_;
    public override bool MarkSupported() => true;
    public override void Reset() => at_ = mark_;
    public override bool CanSeek() => true;

    public override long Position
    {
        // Counted from the part's start: with off 4, index 6 is position 2.
        get => at_ - start_;
        set => at_ = start_ + (int)Math.Clamp(value, 0, end_ - start_);
    }

    public override void Close() => data_ = null;
}
