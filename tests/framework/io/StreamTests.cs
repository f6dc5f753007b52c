/*
 * Checks the stream helpers from both sides: the exact bytes that StreamUtil writes, and how it
 * reads old, cut, damaged or slowly arriving data. It also covers damaged packed data and the
 * guessing of text encodings. Most tests work on byte arrays in memory, and two measure allocation
 * on the current thread, so their work must stay on that thread.
 */
using System.Text;
using java.io;
using lumet.tarn.type;
using lumet.tarn.util;

namespace tests.io;

public class StreamTests
{
    [Fact]
    public void Numbers_in_memory_need_no_memory_of_their_own()
    {
        // Room for 100000 ints of four bytes, so the buffer needn't grow while allocation is
        // measured.
        var output = new ByteArrayOutputStream(4 * 100000);
        // A first short run gets one-time costs out of the way before the measuring starts.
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
        // The sum of 0 to 99999 is 99999 * 100000 / 2, too large for an int.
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
        // The first four bytes claim a length of 2147483647, but only three bytes follow.
        byte[] data = [0x7F, 0xFF, 0xFF, 0xFF, 1, 2, 3];
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.ThrowsAny<IOException>(() => StreamUtil.Read(new ByteArrayInputStream(data), size: true));
        Assert.ThrowsAny<IOException>(() => StreamUtil.ReadString(new ByteArrayInputStream(data)));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
    }

    [Fact]
    public void Damaged_packed_data_is_refused()
    {
        byte[] data = Compressor.Compress("abracadabra and so on"u8.ToArray())!;
        Assert.Equal("abracadabra and so on"u8.ToArray(), Compressor.Expand(data));
        // Packed data is refused when its tree has only one leaf, or no end.
        Assert.Null(Compressor.Expand([0, 0, 0, 64, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF]));
        // The count 0x10000 is 65536 bits, just what 8192 bytes hold, so the count itself is right
        // and the refusal must come from the tree.
        Assert.Null(Compressor.Expand([0, 1, 0, 0, .. new byte[8192]]));
        // A cut may give an error, null or some bytes. What matters is that each call comes to an
        // end.
        for (int i = 0; i < data.Length; i++) Record.Exception(() => Compressor.Expand(data[..i]));
    }

    /// <summary>Saves hold these very bytes.</summary>
    [Fact]
    public void The_bytes_of_values_are_fixed()
    {
        // Null points and sizes are written as these markers, one for each part. Null strings and
        // byte arrays have the length -1. The last argument of WriteArray is the width of its
        // count in bytes: two elements are 00000002 with 4 and 02 with 1, and a null array is FF
        // with 1. WriteDoubleIntArray starts with a byte that is 01 for null.
        const string Marker = "075BCD15", FloatMarker = "4CEB79A3";
        (Action<OutputStream> Write, string Bytes)[] cases =
        [
            (os => StreamUtil.WriteInt(os, -1), "FFFFFFFF"),
            (os => StreamUtil.WriteShort(os, 0x1234), "1234"),
            (os => StreamUtil.WriteLong(os, 1L), "0000000000000001"),
            (os => StreamUtil.WriteFloat(os, 1), "3F800000"),
            (os => StreamUtil.WriteDouble(os, 1), "3FF0000000000000"),
            (os => StreamUtil.WriteString(os, "abc"), "00000003616263"),
            (os => StreamUtil.WriteString(os, "町村"), "00000006E794BAE69D91"),
            (os => StreamUtil.WriteString(os, ""), "00000000"),
            (os => StreamUtil.WriteString(os, null), "FFFFFFFF"),
            (os => StreamUtil.WriteEnum(os, DayOfWeek.Monday), "000000064D6F6E646179"),
            (os => StreamUtil.WritePoint(os, new Point(1, 2, 3)), "000000010000000200000003"),
            (os => StreamUtil.WritePoint(os, Point.Null), Marker + Marker + Marker),
            (os => StreamUtil.WriteSizeF(os, SizeF.Null), FloatMarker + FloatMarker),
            (os => StreamUtil.WriteArray(os, new[] { 1, 2 }, 4), "000000020000000100000002"),
            (os => StreamUtil.WriteArray(os, new[] { "a", null }, 1), "020000000161FFFFFFFF"),
            (os => StreamUtil.WriteArray(os, new[] { new byte[] { 7 }, null }, 4), "000000020000000107FFFFFFFF"),
            (os => StreamUtil.WriteArray(os, null, 1), "FF"),
            (os => StreamUtil.WriteDoubleIntArray(os, [[7]]), "00000000010000000100000007"),
            (os => StreamUtil.WriteDoubleIntArray(os, null), "01"),
            (os => StreamUtil.WriteVersion(os, 2), "56455200000002"),
        ];
        foreach ((Action<OutputStream> write, string bytes) in cases)
        {
            var output = new ByteArrayOutputStream();
            write(output);
            Assert.Equal(bytes, Convert.ToHexString(output.ToByteArray()));
        }
    }

    private static ByteArrayInputStream Read(string hex) => new(Convert.FromHexString(hex));

    [Fact]
    public void Readers_keep_to_the_rules_of_older_data()
    {
        // Only the byte 01 is true; FF is false and not an error.
        Assert.Equal([true, false, false], new[] { "01", "02", "FF" }.Select(hex => StreamUtil.ReadBoolean(Read(hex))));
        Assert.Equal("request[4] read[1]", Assert.Throws<EOFException>(() => StreamUtil.ReadInt(Read("01"))).Message);
        // Two markers are not enough: with a third part of 0 this is a real point.
        Assert.False(StreamUtil.ReadPoint(Read("075BCD15075BCD1500000000")).IsEmpty);

        // A record that grew an array: what it lacks keeps its value.
        int[] old = [9, 9, 9];
        // An empty stream gives back the very array that was passed in.
        Assert.Same(old, StreamUtil.ReadArray(Read(""), old, 4));
        StreamUtil.ReadArray(Read("000000020000000100000002"), old, 4);
        // Two stored elements go into the given array itself, and the third keeps its 9.
        Assert.Equal([1, 2, 9], old);
        Assert.Null(StreamUtil.ReadArray(Read("FFFFFFFF"), old, 4));

        // No marker, or a number that's none: the record begins at once.
        foreach ((string hex, int version, int left) in new[] { ("5645520000000205", 2, 1), ("56455200 0003E9".Replace(" ", ""), 0, 7),
            ("564552000000", 0, 6) })
        {
            ByteArrayInputStream stream = Read(hex);
            using (StreamUtil.ReadVersion(stream)) Assert.Equal((version, left), (stream.Version, stream.Available()));
            // The version holds only until the scope is disposed.
            Assert.Equal(0, stream.Version);
        }
    }

    /// <summary>Gives a byte at a time, as files and connections may.</summary>
    private sealed class Trickle(byte[] data) : MemoryStream(data)
    {
        /// <summary>
        /// One Read may return less than was asked for, so readers must repeat it until they have
        /// enough. Both overloads are limited because a caller may use either.
        /// </summary>
        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, 1));

        public override int Read(Span<byte> buffer) => base.Read(buffer[..Math.Min(buffer.Length, 1)]);
    }

    [Fact]
    public void A_slow_source_is_read_to_the_end()
    {
        byte[] data = [0, 0, 0, 3, 1, 2, 3], buffer = new byte[7];
        new DataInputStream(InputStream.Wrap(new Trickle(data))).ReadFully(buffer);
        Assert.Equal(data, buffer);
        Assert.Equal([1, 2, 3], StreamUtil.Read(InputStream.Wrap(new Trickle(data)), size: true)!);
        // Eight bytes are asked of a source with seven: the end must raise an error, not leave a
        // part unfilled or wait forever.
        Assert.Throws<EOFException>(() => new DataInputStream(InputStream.Wrap(new Trickle(data))).ReadFully(new byte[8]));
        var record = new Property();
        // Property.Load takes a stream as well as an array, and must also cope with single bytes.
        record.Load(InputStream.Wrap(new Trickle(new Property(null, [7], null, ["x"], null).ToByteArray())));
        Assert.Equal((7, "x"), (record.ints![0], record.strs![0]));
    }

    [Fact]
    public void Texts_come_back_in_the_encoding_they_have()
    {
        byte[] emoji = Encoding.UTF8.GetBytes("Anna\U0001F33B");
        // The flower takes four bytes in UTF-8. Without the last one, the other three become a
        // single mark, and the text is still read as UTF-8.
        Assert.Equal("Anna\uFFFD", StringUtil.GetString(emoji[..^1]));
        // A mark that is really in the text is valid UTF-8 and must not make the reader try
        // another encoding.
        Assert.Equal("a\uFFFDb", StringUtil.GetString(Encoding.UTF8.GetBytes("a\uFFFDb")));
        // A character in Shift-JIS can be read, and half of one becomes the mark for unreadable characters.
        Assert.Equal("町", StringUtil.GetString([0x92, 0xAC]));
        Assert.Equal("\uFFFD", StringUtil.GetString([0x92]));
        // Bytes that fit no known encoding give null here instead of a guess.
        Assert.Null(StringUtil.GetCode([0xFF, 1]));
    }
}
