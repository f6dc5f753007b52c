/*
 * Reads a byte array bit by bit, the lowest first, moving at_, a position counted in bits from the
 * array's start.
 */
namespace lumet.tarn.io;

/// <summary>Reads what <see cref="BitArrayOutputStream"/> has packed.</summary>
public sealed class BitArrayInputStream(byte[] buf, int offset = 0)
{
    private byte[] buf_ = buf;
    private long at_ = 8L * offset;

    /// <summary>−1 at the end.</summary>
    public int Read() => at_ / 8 >= buf_.Length ? -1 : buf_[at_ / 8] >> (int)(at_++ % 8) & 1;

    public long Skip(long n)
    {
        // With 12 bits left, 100 moves 12; a negative n moves nothing.
        long step = Math.Clamp(n, 0, 8L * buf_.Length - at_);
        at_ += step;
        return step;
    }

    public void Close() => buf_ = null!;
}
