/*
 * Fixes the bytes of a Property record and the way Load merges stored data into an existing one.
 * Records hold five arrays, for nested records, ints, longs, strings and byte arrays, and older
 * data may have shorter ones than the record that reads it.
 */
using lumet.tarn.util;

namespace tests.io;

public class PropertyTests
{
    [Fact]
    public void The_bytes_of_a_record_are_fixed()
    {
        // An empty record is the number of arrays, 5, followed by the index and the length of
        // each, which makes 4 + 5 * 8 = 44 bytes.
        Assert.Equal(
            "0000000500000000000000000000000100000000000000020000000000000003000000000000000400000000",
            Convert.ToHexString(new Property().ToByteArray()));
        var record = new Property(null, [7], null, ["ab"], null);
        Assert.Equal(
            "00000005" + "0000000000000000" + "000000010000000100000007" + "0000000200000000" + "0000000300000001000000026162" + "0000000400000000",
            Convert.ToHexString(record.ToByteArray()));
        // The nested record is preceded by its size, 0x2C or 44, and the long -2 takes eight
        // bytes.
        var full = new Property([new Property()], null, [-2], null, [[1, 2, 3]]);
        Assert.Equal(
            "00000005" + "00000000000000010000002C" + Convert.ToHexString(new Property().ToByteArray()) + "0000000100000000"
            + "0000000200000001FFFFFFFFFFFFFFFE" + "0000000300000000" + "000000040000000100000003010203",
            Convert.ToHexString(full.ToByteArray()));
    }

    [Fact]
    public void A_record_is_read_over_its_defaults()
    {
        var old = new Property(null, [1, 2], null, ["x"], null);
        var today = new Property(null, [9, 9, 9], [5], ["a", "b"], [[4]]);
        today.Load(old.ToByteArray());
        // Stored elements replace those at the same index, and the 9 beyond them stays. Arrays
        // that are null in the old record keep their defaults too.
        Assert.Equal([1, 2, 9], today.ints!);
        Assert.Equal([5L], today.lngs!);
        Assert.Equal("x b", string.Join(" ", today.strs!));
        Assert.Equal([4], today.bins![0]!);

        var small = new Property(null, [0], null, null, null);
        small.Load(old.ToByteArray());
        // The length of the reading record wins: the stored 2 has no place and is dropped.
        Assert.Equal([1], small.ints!);
    }

    /// <summary>However a record is damaged, reading ends with an error or a record, not with all memory gone.</summary>
    [Fact]
    public void A_cut_record_is_refused()
    {
        byte[] data = new Property([new Property(null, [1], null, null, null)], [1, 2, 3], [4], ["text"], [[1, 2, 3, 4]]).ToByteArray();
        for (int length = 0; length < data.Length; length++)
        {
            var record = new Property([new Property(null, [7], null, null, null)], [0, 0, 0], null, [""], [[]]);
            byte[] before = record.ToByteArray();
            Assert.ThrowsAny<Exception>(() => record.Load(data[..length]));
            // A load that fails part of the way must not leave some arrays changed.
            Assert.Equal(before, record.ToByteArray());
        }
        for (int i = 0; i < data.Length; i++)
        {
            byte[] damaged = [.. data];
            damaged[i] ^= 0x7F;
            long before = GC.GetAllocatedBytesForCurrentThread();
            // Some changes still give a readable record, so an error is allowed but not required.
            // Only the memory taken is limited.
            Record.Exception(() => new Property().Load(damaged));
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
        }
    }
}
