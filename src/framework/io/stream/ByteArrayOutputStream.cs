using System.Text;

namespace java.io;

/// <summary>Collects bytes in memory. Closing it changes nothing.</summary>
public class ByteArrayOutputStream : OutputStream
{
    private const int FirstSize = 32;

    private byte[] buffer_;
    private int count_;

    public ByteArrayOutputStream() : this(0)
    {
    }

    public ByteArrayOutputStream(int bufferSize) => buffer_ = bufferSize == 0 ? [] : new byte[bufferSize];

    public long Size() => count_;

    public override void Write(int b)
    {
        if (count_ == buffer_.Length) Grow(1);
        buffer_[count_++] = (byte)b;
    }

    public override void Write(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length > buffer_.Length - count_) Grow(bytes.Length);
        bytes.CopyTo(buffer_.AsSpan(count_));
        count_ += bytes.Length;
    }

    /// <summary>Room for so many bytes, to be filled at once: numbers, of which a save has hundreds of thousands, are written this way.</summary>
    internal Span<byte> Take(int length)
    {
        if (length > buffer_.Length - count_) Grow(length);
        Span<byte> room = buffer_.AsSpan(count_, length);
        count_ += length;
        return room;
    }

    private void Grow(int more)
    {
        long size = Math.Max((long)buffer_.Length * 2, Math.Max(FirstSize, (long)count_ + more));
        Array.Resize(ref buffer_, (int)Math.Min(size, Array.MaxLength));
    }

    public byte[] ToByteArray() => buffer_.AsSpan(0, count_).ToArray();

    /// <summary>Hands the bytes over and begins anew. Without a copy when the size given at first was right.</summary>
    public byte[] TakeBytes()
    {
        byte[] bytes = count_ == buffer_.Length ? buffer_ : ToByteArray();
        (buffer_, count_) = ([], 0);
        return bytes;
    }

    /// <summary>The bytes written so far, without a copy; valid until the next write.</summary>
    public ReadOnlySpan<byte> WrittenBytes => buffer_.AsSpan(0, count_);

    /// <summary>Empties the stream, but keeps its buffer for the next writes.</summary>
    public void Reset() => count_ = 0;

    public override void Flush()
    {
    }

    public override void Close()
    {
    }

    public override string ToString() => Encoding.UTF8.GetString(buffer_, 0, count_);
}
