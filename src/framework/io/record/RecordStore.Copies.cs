namespace lumet.tarn.io;

/// <summary>Backups beside the records, and the whole of store 0 as one block.</summary>
public partial class RecordStore
{
    private const string BackupEnd = "_backup";

    public static bool IsSupportsBackup() => Config.APPLI_TYPE is Config.APPLITYPE_ANDROID or Config.APPLITYPE_IPHONE;

    public static string GetBackupFileName(int rsId, int rcId) => GetName(rsId, rcId) + BackupEnd;

    /// <summary>Copies the record as it's stored; false when there is nothing to copy.</summary>
    public static bool Backup(int rsId, int rcId) => Copy(GetName(rsId, rcId), GetBackupFileName(rsId, rcId));

    /// <summary>Puts the backup in the record's place.</summary>
    public static bool Restore(int rsId, int rcId)
    {
        string backup = GetBackupFileName(rsId, rcId);
        if (!Copy(backup, GetName(rsId, rcId))) return false;
        Root.Delete(backup);
        return true;
    }

    private static bool Copy(string from, string to)
    {
        AwaitWriting();
        if (!IsSupportsBackup() || Root.Read(from) is not { Length: > 0 } data) return false;
        Root.Write(to, data);
        return true;
    }

    // Offered, but not used by this game.

    /// <summary>Answers a flag whether the rest is compressed, then each record's number and data, not ciphered.</summary>
    public static byte[] ReadAllRecords(int[]? exclude, bool compress)
    {
        using var store = OpenRecordStore(0);
        var output = new ByteArrayOutputStream();
        int count = store.GetNumRecords();
        for (int i = 0; i < count; i++)
        {
            if (exclude != null && Array.IndexOf(exclude, i) >= 0) continue;
            StreamUtil.WriteInt(output, i);
            StreamUtil.Write(output, store.ReadRecord(i), size: true);
        }
        byte[] data = output.ToByteArray();
        return [(byte)(compress ? 1 : 0), .. compress ? Compressor.Compress(data)! : data];
    }

    /// <summary>Writes the records of a block. It's checked as a whole first: a damaged one changes nothing.</summary>
    public static void WriteAllRecords(byte[] blob)
    {
        var records = new List<(int Id, byte[] Data)>();
        byte[] data = (blob[0] == 1 ? Compressor.Expand(blob[1..]) : blob[1..]) ?? throw new IllegalFileException();
        using (var input = new ByteArrayInputStream(data))
            while (input.Available() > 0)
            {
                int id = StreamUtil.ReadInt(input);
                if (id is < 0 or >= RecordsMax) throw new IllegalFileException($"There can be no record {id}.");
                if (StreamUtil.Read(input, size: true) is { } record) records.Add((id, record));
            }
        using var store = OpenRecordStore(0);
        foreach (var (id, record) in records)
        {
            while (id >= store.GetNumRecords()) store.AddRecord(0);
            store.WriteRecord(id, record);
        }
    }
}
