/*
 * Checks the version scopes of VersionCode, the byte buffer ByteListOutputStream and the bit
 * streams. OpenRead puts the version it reads from the data in force until its result is disposed,
 * so nested scopes must end in reverse order.
 */
using lumet.common.ver;
using lumet.tarn.io;
using lumet.tarn.util;

namespace tests.io;

public class PackedStreamTests
{
    [Fact]
    public void The_version_of_the_innermost_record_is_in_force()
    {
        var version = new VersionCode(5);
        Assert.Equal([0, 0, 0, 5], version.OpenWrite().ToByteArray());
        using (version.OpenRead([0, 0, 0, 3]))
        {
            using (version.OpenRead([0, 0, 0, 2])) Assert.Equal(2, (int)version);
            Assert.Equal(3, (int)version);
        }
        Assert.Equal(5, (int)version);
        // Version 6 is newer than the 5 this code knows. It is refused, and the version in force
        // stays as it was.
        Assert.Contains("[6]", Assert.ThrowsAny<Exception>(() => version.OpenRead([0, 0, 0, 6])).Message);
        Assert.Equal(5, (int)version);
    }

    [Fact]
    public void Blocks_hand_out_any_part()
    {
        byte[] data = [.. Enumerable.Range(0, 700).Select(i => (byte)i)];
        var stream = new ByteListOutputStream();
        stream.Write(data[0]);
        stream.Write(data, 1, 299);
        stream.Write(data.AsSpan(300));
        Assert.Equal(data, stream.ToByteArray());
        // The arguments are an offset and a count: 280 bytes from 250 end before 530.
        Assert.Equal(data[250..530], stream.ToByteArray(250, 280));
        stream.Reset();
        Assert.Empty(stream.ToByteArray());
        StreamUtil.WriteInt(stream, 258);
        Assert.Equal([0, 0, 1, 2], stream.ToByteArray());
    }

    [Fact]
    public void Bits_come_back_in_their_order()
    {
        int[] bits = [1, 0, 1, 1, 0, 0, 0, 1, 1, 0, 1];
        var packed = new BitArrayOutputStream();
        foreach (int bit in bits) packed.Write(bit);
        Assert.Equal(11, packed.BitCount());
        byte[] bytes = packed.ToByteArray();
        // The first bit goes into the lowest place of a byte, so 1, 0, 1, 1, 0, 0, 0, 1 becomes
        // 10001101.
        Assert.Equal([0b10001101, 0b101], bytes);
        var read = new BitArrayInputStream(bytes);
        Assert.Equal(bits, bits.Select(_ => read.Read()));
        // Two bytes hold 16 bits and 11 are read, so only 5 can be skipped.
        Assert.Equal(5, read.Skip(20));
        Assert.Equal(-1, read.Read());
    }
}
