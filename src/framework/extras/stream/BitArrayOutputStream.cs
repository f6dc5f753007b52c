namespace lumet.tarn.io;

/// <summary>Packs single bits into bytes, the lowest bit first.</summary>
public sealed class BitArrayOutputStream
{
    private readonly ByteListOutputStream blos_ = new();
    private int buf_, len_;

    /// <summary>The number of bytes that are complete.</summary>
    public int Size() => blos_.Size();

    public int BitCount() => 8 * blos_.Size() + len_;

    public void Write(int b)
    {
        buf_ |= (b & 1) << len_;
        if (++len_ == 8) Complete();
    }

    private void Complete()
    {
        if (len_ > 0) blos_.Write(buf_);
        buf_ = len_ = 0;
    }

    /// <summary>A byte that was begun is filled up with zeros.</summary>
    public byte[] ToByteArray()
    {
        Complete();
        return blos_.ToByteArray();
    }

    public byte[] ToByteArray(int index, int length, byte[]? dst = null)
    {
        Complete();
        return blos_.ToByteArray(index, length, dst);
    }

    /// <summary>Drops all complete bytes. The bits of a byte that was only begun stay.</summary>
    public void Reset() => blos_.Reset();

    public void Flush() { }

    public void Close() => blos_.Close();
}
