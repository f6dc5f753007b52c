using java.io;
using lumet.tarn.util;

namespace tests.io;

public class StreamTests
{
    [Fact]
    public void Numbers_in_memory_need_no_memory_of_their_own()
    {
        var output = new ByteArrayOutputStream(4 * 100000);
        Write(10);
        output.Reset();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Write(100000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        var input = new ByteArrayInputStream(output.ToByteArray());
        before = GC.GetAllocatedBytesForCurrentThread();
        long sum = 0;
        for (int i = 0; i < 100000; i++) sum += StreamUtil.ReadInt(input);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(4999950000, sum);

        void Write(int count)
        {
            for (int i = 0; i < count; i++) StreamUtil.WriteInt(output, i);
        }
    }

    /// <summary>A length that the data can't hold is noticed before memory is taken for it.</summary>
    [Fact]
    public void A_damaged_length_ends_the_reading()
    {
        byte[] data = [0x7F, 0xFF, 0xFF, 0xFF, 1, 2, 3];
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.ThrowsAny<IOException>(() => StreamUtil.Read(new ByteArrayInputStream(data), true));
        Assert.ThrowsAny<IOException>(() => StreamUtil.ReadString(new ByteArrayInputStream(data)));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
    }

    [Fact]
    public void Damaged_packed_data_is_refused()
    {
        byte[] data = Compressor.Compress("abracadabra and so on"u8.ToArray())!;
        Assert.Equal("abracadabra and so on"u8.ToArray(), Compressor.Expand(data));
        // A tree of one leaf, and one without an end.
        Assert.Null(Compressor.Expand([0, 0, 0, 64, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF]));
        Assert.Null(Compressor.Expand([0, 1, 0, 0, .. new byte[8192]]));
        for (int i = 0; i < data.Length; i++) Record.Exception(() => Compressor.Expand(data[..i]));
    }
}
