/*
 * Runs RecordStore and SafeFile on real files in a temporary folder, checking the stored form,
 * damage, backups, broken-off writes and imports. The folder, the key and the pause between
 * attempts are static settings, so the constructor sets them and Dispose puts back the pause and
 * the path. xUnit makes a new instance for each test case, which gives each one an empty store.
 */
using System.Threading;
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
        // Attempts to write follow one another without waiting, which keeps the tests of failing
        // writes fast.
        SafeFile.Pause = _ => { };
    }

    public void Dispose()
    {
        SafeFile.Pause = Thread.Sleep;
        Storage.DataPath = null!;
        Directory.Delete(folder_, true);
    }

    /// <summary>
    /// Works only once the rs folder exists, so tests write a record first.
    /// </summary>
    private string GetFile(string name) => Path.Combine(Directory.GetDirectories(folder_, "rs")[0], name);

    [Fact]
    public void A_record_is_its_checksum_and_its_data_under_the_cipher()
    {
        RecordStore.WriteRecord(0, 4, "abc"u8.ToArray());
        // The name of the file is the store and the record: store 0, record 4 gives 0004.
        byte[] file = File.ReadAllBytes(GetFile("0004"));
        // A record is its checksum and its data, here 00 00 00 00 35 9A 67 D0 61 62 63, changed by 01 02 03 again and again.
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
        // Each byte gets one flipped bit, at a place that moves with i, so the checksum's leading
        // zeros are tested as well as the data.
        for (int i = 0; i < good.Length; i++)
        {
            byte[] flipped = [.. good];
            flipped[i] ^= (byte)(1 << i % 8);
            AssertDamaged(flipped);
            // A cut to length 0 is left out because an empty file counts as an empty record, not
            // as a damaged one.
            if (i > 0) AssertDamaged(good[..i]);
        }
        Assert.True(RecordStore.Restore(0, 1));
        Assert.Equal(data, RecordStore.ReadRecord(0, 1));

        void AssertDamaged(byte[] file)
        {
            File.WriteAllBytes(GetFile("0001"), file);
            Assert.Throws<IllegalFileException>(() => RecordStore.ReadRecord(0, 1));
            // Reading must leave the damaged file as it is and not replace it by the backup
            // unasked.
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
        // The count is the highest record number plus one, so record 1 alone gives 2. The leftover
        // tmp_0001 is not counted.
        using (var store = RecordStore.OpenRecordStore(0)) Assert.Equal(2, store.GetNumRecords());
        RecordStore.WriteRecord(0, 1, [4]);
        Assert.Equal([4], RecordStore.ReadRecord(0, 1));
        // The next write uses up the leftover, so it doesn't stay behind.
        Assert.False(File.Exists(GetFile("tmp_0001")));
    }

    [Fact]
    public void A_damaged_block_of_records_changes_nothing()
    {
        RecordStore.WriteRecord(0, 0, [1]);
        RecordStore.WriteRecord(0, 1, [2]);
        byte[] all = RecordStore.ReadAllRecords(null, compress: true);
        RecordStore.WriteRecord(0, 0, [7]);
        for (int i = 1; i < all.Length; i++)
        {
            byte[] cut = all[..i];
            // Some cuts may still be readable. Where one is refused, record 0 must hold its 7 and
            // not a part of the block.
            if (Record.Exception(() => RecordStore.WriteAllRecords(cut)) != null) Assert.Equal([7], RecordStore.ReadRecord(0, 0));
            // A cut that was accepted may have changed the record, so it is set again for the next
            // round.
            RecordStore.WriteRecord(0, 0, [7]);
        }
        RecordStore.WriteAllRecords(all);
        Assert.Equal([1], RecordStore.ReadRecord(0, 0));
    }

    [Fact]
    public void Stores_count_their_own_records_only()
    {
        foreach (string name in (string[])["0000", "0003", "1000", "0003_backup", "preferences"])
        {
            Directory.CreateDirectory(Path.GetDirectoryName(GetRecord(name))!);
            File.WriteAllBytes(GetRecord(name), []);
        }
        // Records 0 and 3 give 4 although 1 and 2 are missing. The first digit is the store, so
        // 1000 belongs to store 1, and 0003_backup is no record.
        Assert.Equal(4, RecordStore.OpenRecordStore(0).GetNumRecords());
        Assert.Equal(1, RecordStore.OpenRecordStore(1).GetNumRecords());
        Assert.Equal([], RecordStore.ReadRecord(0, 3)!);
        // A missing record has the size -1, while the empty file 0003 reads as an empty array.
        Assert.Equal(-1, RecordStore.OpenRecordStore(0).GetRecordSize(2));
    }

    /// <summary>
    /// Unlike GetFile, this doesn't look at the disk, so it also names files that don't exist yet.
    /// </summary>
    private string GetRecord(string name) => Path.Combine(folder_, "rs", name);

    /// <summary>Test data comes from outside: it may write records, and nothing else.</summary>
    [Theory]
    [InlineData("0007", true)]
    [InlineData("old/0007", true)]
    [InlineData("../0007", false)]
    [InlineData("old/../../0007", false)]
    [InlineData("/tmp/0007", false)]
    public void Test_data_stays_among_the_records(string name, bool isGood)
    {
        var data = new java.io.ByteArrayOutputStream();
        StreamUtil.Write(data, "TEST"u8.ToArray());
        StreamUtil.WriteInt(data, 2);
        // A good name comes first, so a bad second one shows whether the import had already begun
        // to write.
        foreach (string file in (string[])["0001", name])
        {
            StreamUtil.WriteString(data, file);
            StreamUtil.Write(data, [5], size: true);
        }
        Storage records = Storage.Open(Storage.MEDIA_RECORDSTORE, security: true)!;
        Exception? error = Record.Exception(() => RecordStore.ImportTestData(data.ToByteArray(), records));
        Assert.Equal(isGood, error == null);
        // One bad name refuses the whole import: 0001 isn't written either.
        Assert.Equal(isGood ? 2 : 0, records.GetFiles().Length);
        // For ../0007 or /tmp/0007 this path lies outside the records, where no file may appear.
        Assert.Equal(isGood, File.Exists(GetRecord(name)));
    }

    /// <summary>They tell servers who the player is.</summary>
    [Fact]
    public void Other_users_of_the_computer_do_not_read_the_files()
    {
        // Windows has no Unix file modes, and GetUnixFileMode throws there.
        if (OperatingSystem.IsWindows()) return;
        SafeFile.Write(GetRecord("0001"), [1]);
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(GetRecord("0001")));
    }

    [Fact]
    public void A_write_that_fails_leaves_the_old_file_and_no_rest()
    {
        string path = GetRecord("0001");
        // A folder with something in it can't be replaced by a file, so each attempt fails.
        Directory.CreateDirectory(Path.Combine(path, "in the way"));
        Assert.ThrowsAny<SystemException>(() => SafeFile.Write(path, [1]));
        // Only the folder in the way is left, without a temporary file beside it.
        Assert.Equal([path], Directory.GetFileSystemEntries(Path.GetDirectoryName(path)!));
    }

    /// <summary>As a virus scanner does on Windows.</summary>
    [Fact]
    public void Who_holds_a_file_for_a_moment_keeps_nobody_from_saving()
    {
        string path = GetRecord("0001");
        Directory.CreateDirectory(path);
        // The empty folder blocks the first attempt. The pause removes it, so the write succeeds
        // only if SafeFile pauses and then tries again.
        SafeFile.Pause = _ => Directory.Delete(path);
        SafeFile.Write(path, [1]);
        Assert.Equal([1], File.ReadAllBytes(path));
    }
}
