/*
 * Pins down the checksum, the packing, the cipher and the text form of data for other programs,
 * partly by fixed bytes and partly by round trips. The cipher's key is static state in Encrypter,
 * so the order of set, push and pop decides what each later Encode gives.
 */
using lumet.tarn.util;

namespace tests.io;

public class CodecTests
{
    /// <summary>
    /// A null result makes ToHexString throw, so it fails the test.
    /// </summary>
    private static string Hex(byte[]? bytes) => Convert.ToHexString(bytes!);

    [Fact]
    public void Checksums_are_those_of_stored_records()
    {
        (string Text, long Value)[] cases = [("", 0), ("abc", 0x359A67D0), ("123456789", 0xC6DD3518), ("\0", 0xFF000000)];
        foreach ((string text, long value) in cases) Assert.Equal(value, CRC64.GetValue(text.Select(c => (byte)c).ToArray()));

        // A checksum reckoned in two steps is the same as in one, whatever the length.
        byte[] data = [.. Enumerable.Range(0, 100).Select(i => (byte)(i * 37))];
        // Update works on the raw running value: it starts from 0xFFFFFFFF, and the last XOR turns
        // it into what GetValue returns.
        for (int cut = 0; cut < data.Length; cut++)
            Assert.Equal(CRC64.GetValue(data), CRC64.Update(CRC64.Update(0xFFFFFFFF, data, cut), data[cut..], data.Length - cut) ^ 0xFFFFFFFF);
    }

    /// <summary>Other programs read the packed form, bit for bit.</summary>
    [Fact]
    public void Packed_bytes_are_fixed()
    {
        // The first four bytes are a big-endian count of bits. Here 0x17 is 23, which fits into
        // the 24 bits of the three bytes behind it.
        Assert.Equal("00000017862946", Hex(Compressor.Compress([0x61, 0x61, 0x62])));
        Assert.Equal("00000018861906", Hex(Compressor.Compress([0x61, 0x61, 0x61, 0x61])));
        byte[] all = [.. Enumerable.Range(0, 256).Select(i => (byte)i)];
        // The samples cover every byte value once, a very uneven mix, and a single byte that
        // leaves only one value to encode.
        foreach (byte[] data in (byte[][])[all, [.. all, .. new byte[5000]], [5]]) Assert.Equal(data, Compressor.Expand(Compressor.Compress(data)));
    }

    /// <summary>A count that's too small once passed for an empty text.</summary>
    [Theory]
    [InlineData("7FFFFFFF862946")]
    [InlineData("80000000862946")]
    [InlineData("00000001862946")]
    [InlineData("0000001F862946")]
    public void A_damaged_count_is_noticed(string hex) => Assert.Null(Compressor.Expand(Convert.FromHexString(hex)));

    [Fact]
    public void The_cipher_repeats_its_key_and_remembers_those_before()
    {
        // The cipher is an XOR, so encoding zeros shows the repeated key itself.
        static string Cipher() { byte[] data = new byte[5]; Encrypter.Encode(data); return Hex(data); }

        Encrypter.SetEncryptionKey(new byte[] { 1, 2, 3 });
        Assert.Equal("0102030102", Cipher());
        Encrypter.PushEncryptionKey(new sbyte[] { -1 });
        Encrypter.PushEncryptionKey(new byte[] { 7 });
        Encrypter.PopEncryptionKey();
        Assert.Equal("FFFFFFFFFF", Cipher());
        Encrypter.PopEncryptionKey();
        // This is the third pop after two pushes: the key that was set first stays in force.
        Encrypter.PopEncryptionKey();
        Assert.Equal("0102030102", Cipher());

        // Long data goes another way than short data.
        byte[] key = [.. Enumerable.Range(3, 52).Select(i => (byte)i)], data = new byte[5000];
        // 5000 is 96 times 52 plus 8, so the data ends in the middle of the key.
        Encrypter.Encode(data, key);
        Assert.All(Enumerable.Range(0, data.Length), i => Assert.Equal(key[i % key.Length], data[i]));
    }

    [Fact]
    public void What_other_programs_get_comes_back_unless_it_was_changed()
    {
        byte[] data = "a town and its people"u8.ToArray();
        string text = IntentUtil.PackSendData(data);
        Assert.Equal(data, IntentUtil.UnpackReceivedData(text));
        Assert.DoesNotContain(Convert.ToBase64String(new byte[3]), text);
        for (int i = 0; i < text.Length; i++)
        {
            char[] changed = text.ToCharArray();
            changed[i] = changed[i] == 'A' ? 'B' : 'A';
            // Whichever character is changed, unpacking must throw rather than return other data.
            Assert.ThrowsAny<Exception>(() => IntentUtil.UnpackReceivedData(new string(changed)));
        }
    }
}
