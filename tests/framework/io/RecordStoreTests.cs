using lumet.tarn.io;
using lumet.tarn.util;

namespace tests.io;

public sealed class RecordStoreTests : IDisposable
{
    private readonly string folder_ = Directory.CreateTempSubdirectory("records").FullName;

    public RecordStoreTests()
    {
        Storage.DataPath = folder_;
        Encrypter.SetEncryptionKey([1, 2, 3]);
        RecordStore.SetResourceFiles(null);
        RecordStore.Setup();
    }

    public void Dispose()
    {
        Storage.DataPath = null!;
        Directory.Delete(folder_, true);
    }

    private string GetFile(string name) => Path.Combine(Directory.GetDirectories(folder_, "rs")[0], name);

    [Fact]
    public void A_record_is_its_checksum_and_its_data_under_the_cipher()
    {
        RecordStore.WriteRecord(0, 4, "abc"u8.ToArray());
        byte[] file = File.ReadAllBytes(GetFile("0004"));
        // 00 00 00 00 35 9A 67 D0 61 62 63, changed by 01 02 03 again and again.
        Assert.Equal("01020301379966D2626361", Convert.ToHexString(file));
        Assert.Equal("abc"u8.ToArray(), RecordStore.ReadRecord(0, 4));
    }

    [Fact]
    public void Damage_is_reported_and_the_backup_stays_readable()
    {
        byte[] data = new byte[300];
        new System.Random(5).NextBytes(data);
        RecordStore.WriteRecord(0, 1, data);
        Assert.True(RecordStore.Backup(0, 1));
        byte[] good = File.ReadAllBytes(GetFile("0001"));
        for (int i = 0; i < good.Length; i++)
        {
            byte[] flipped = [.. good];
            flipped[i] ^= (byte)(1 << i % 8);
            AssertDamaged(flipped);
            if (i > 0) AssertDamaged(good[..i]);
        }
        Assert.True(RecordStore.Restore(0, 1));
        Assert.Equal(data, RecordStore.ReadRecord(0, 1));

        void AssertDamaged(byte[] file)
        {
            File.WriteAllBytes(GetFile("0001"), file);
            Assert.Throws<IllegalFileException>(() => RecordStore.ReadRecord(0, 1));
            Assert.Equal(file, File.ReadAllBytes(GetFile("0001")));
        }
    }

    /// <summary>A crash leaves a part of the new record beside the old one.</summary>
    [Fact]
    public void A_broken_off_write_leaves_the_old_record()
    {
        RecordStore.WriteRecord(0, 1, [1, 2, 3]);
        File.WriteAllBytes(GetFile("tmp_0001"), [9]);
        Assert.Equal([1, 2, 3], RecordStore.ReadRecord(0, 1));
        using (RecordStore store = RecordStore.OpenRecordStore(0)) Assert.Equal(2, store.GetNumRecords());
        RecordStore.WriteRecord(0, 1, [4]);
        Assert.Equal([4], RecordStore.ReadRecord(0, 1));
        Assert.False(File.Exists(GetFile("tmp_0001")));
    }

    [Fact]
    public void A_damaged_block_of_records_changes_nothing()
    {
        RecordStore.WriteRecord(0, 0, [1]);
        RecordStore.WriteRecord(0, 1, [2]);
        byte[] all = RecordStore.ReadAllRecords(null, true);
        RecordStore.WriteRecord(0, 0, [7]);
        for (int i = 1; i < all.Length; i++)
        {
            byte[] cut = all[..i];
            if (Record.Exception(() => RecordStore.WriteAllRecords(cut)) != null) Assert.Equal([7], RecordStore.ReadRecord(0, 0));
            RecordStore.WriteRecord(0, 0, [7]);
        }
        RecordStore.WriteAllRecords(all);
        Assert.Equal([1], RecordStore.ReadRecord(0, 0));
    }
}
