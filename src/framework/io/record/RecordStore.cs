using System.Globalization;
using System.Threading;

namespace lumet.tarn.io;

/// <summary>
/// Numbered records in numbered stores. Each record is a file with a checksum in front, ciphered as a whole: a damaged or edited
/// one is refused when it's read. Store 1 serves the game's own resource files instead.
/// </summary>
public partial class RecordStore : IDisposable
{
    public const int CRC_SIZE = CRC64.SIZE;
    public const int RINFO_SIZE = 25;

    private const int RecordsMax = 1000;
    private const int ResourceStore = 1;
    private const int Capacity = 1048576;

    private static Storage? rootStorage_;
    private static string?[]? resourceFiles_;
    private static RecordStoreListener? listener_;

    private readonly int rsId_;
    private readonly Storage storage_;
    private readonly byte[]? encryptionKey_;

    private RecordStore(int rsId, Storage storage, byte[]? encryptionKey)
    {
        rsId_ = rsId;
        storage_ = storage;
        encryptionKey_ = encryptionKey;
    }

    /// <summary>Opens the record folder.</summary>
    public static bool Setup()
    {
        rootStorage_ = Storage.Open(Storage.MEDIA_RECORDSTORE, security: true);
        return true;
    }

    public static bool CreateRecordStore() => Setup();

    private static Storage Root
    {
        get
        {
            if (rootStorage_ == null) Setup();
            return rootStorage_!;
        }
    }

    public static RecordStore OpenRecordStore(int rsId)
    {
        var store = new RecordStore(rsId, Root, null);
        if (rsId == 0) OfferTestData(store);
        return store;
    }

    /// <summary>The store of an application that this program runs in turn with others: it has a folder of its own.</summary>
    public static RecordStore OpenRecordStore(int rsId, string? assemblyName, byte[]? encryptionKey) =>
        new(rsId, string.IsNullOrEmpty(assemblyName) ? Root : Storage.Open(Storage.MEDIA_RECORDSTORE, security: true, assemblyName)!, encryptionKey);

    public static void SetListener(RecordStoreListener? listener) => listener_ = listener;

    // The resource files of store 1

    public static void SetResourceFiles(string?[]? files) => resourceFiles_ = files;

    public static string? GetResourceFile(int id) => id < (resourceFiles_?.Length ?? 0) ? resourceFiles_![id] : null;

    private bool IsResource => rsId_ == ResourceStore && resourceFiles_ != null;

    // Records

    private static string GetName(int rsId, int rcId) => rsId + rcId.ToString("000", CultureInfo.InvariantCulture);

    public int GetNumRecords()
    {
        if (IsResource) return 0;
        int count = 0;
        foreach (string name in Files.GetFiles())
            if (name[0] == '0' + rsId_ && int.TryParse(Path.GetFileNameWithoutExtension(name), NumberStyles.None, CultureInfo.InvariantCulture, out int number))
                count = Math.Max(count, number % RecordsMax + 1);
        return count;
    }

    /// <summary>Adds an empty record and returns its number.</summary>
    public int AddRecord(int size)
    {
        if (IsResource) return -1;
        int rcId = GetNumRecords();
        Files.Write(GetName(rsId_, rcId), []);
        return rcId;
    }

    /// <summary>
    /// The array in which records are encrypted; the next save uses it again. The shared pool of arrays would keep one for each thread that has ever saved, and
    /// each has several megabytes.
    /// </summary>
    private static byte[]? room_;

    public void WriteRecord(int rcId, byte[] data) => WriteRecord(rcId, data.AsSpan());

    public void WriteRecord(int rcId, ReadOnlySpan<byte> data)
    {
        if (IsResource) return;
        int length = CRC_SIZE + data.Length;
        byte[] content = Interlocked.Exchange(ref room_, null) is { } room && room.Length >= length ? room : new byte[length + length / 8];
        EncodeUtil.LongToByteAry(CRC64.GetValue(data), content, endian: true);
        data.CopyTo(content.AsSpan(CRC_SIZE));
        if (encryptionKey_ == null) Encrypter.Encode(content.AsSpan(0, length));
        else Encrypter.Encode(content.AsSpan(0, length), encryptionKey_);
        Files.Write(GetName(rsId_, rcId), content.AsMemory(0, length));
        room_ = content;
    }

    /// <summary>The record's data; empty when there is none. A damaged record raises <see cref="IllegalFileException"/>.</summary>
    public byte[]? ReadRecord(int rcId)
    {
        if (IsResource) return ReadResource(rcId);
        byte[]? content = Files.Read(GetName(rsId_, rcId));
        if (content == null || content.Length == 0) return [];
        if (content.Length < CRC_SIZE) throw new IllegalFileException();
        if (encryptionKey_ == null) Encrypter.Decode(content);
        else Encrypter.Decode(content, encryptionKey_);
        var body = content.AsSpan(CRC_SIZE);
        return EncodeUtil.ByteAryToLong(content, endian: true) == CRC64.GetValue(body) ? body.ToArray() : throw new IllegalFileException();
    }

    /// <summary>Copies a record as it's stored, also when it's damaged.</summary>
    public void CopyRecord(int from, int to)
    {
        if (!IsResource) Files.Copy(GetName(rsId_, from), GetName(rsId_, to));
    }

    /// <summary>Moves a record, also one that can't be read. False when there is none.</summary>
    public bool MoveRecord(int from, int to) => !IsResource && Files.Move(GetName(rsId_, from), GetName(rsId_, to));

    /// <summary>Whether two records are alike, damaged or not.</summary>
    public bool IsSame(int record, int other) =>
        !IsResource && GetRecordSize(record) is > 0 and var size && size == GetRecordSize(other)
            && Files.Read(GetName(rsId_, record)).AsSpan().SequenceEqual(Files.Read(GetName(rsId_, other)));

    private static byte[]? ReadResource(int rcId)
    {
        if (GetResourceFile(rcId) is not { } file) return null;
        return Storage.Read(Storage.MEDIA_RESOURCE, security: false, file.EndsWith(".dat", StringComparison.Ordinal) ? file : file + ".dat");
    }

    public long GetRecordSize(int rcId) => IsResource ? 0 : Files.GetSize(GetName(rsId_, rcId));

    /// <summary>Deletes every file of the record folder: all stores and their backups.</summary>
    public void RemoveAllRecord()
    {
        if (IsResource) return;
        foreach (string name in Files.GetFiles()) Files.Delete(name);
    }

    public void CloseRecordStore()
    {
    }

    public void Dispose()
    {
        CloseRecordStore();
        GC.SuppressFinalize(this);
    }

    public int GetSizeAvailable() => Capacity;
    public static int GetRecordInfoSize() => CRC_SIZE + RINFO_SIZE;

    public static void WriteRecord(int rsId, int rcId, byte[] data)
    {
        using var store = OpenRecordStore(rsId);
        store.WriteRecord(rcId, data);
    }

    public static byte[]? ReadRecord(int rsId, int rcId)
    {
        using var store = OpenRecordStore(rsId);
        return store.ReadRecord(rcId);
    }

    // Offered, but not used by this game.

    public bool ExistRecord(int rcId) => IsResource || Files.Exists(GetName(rsId_, rcId));
}
