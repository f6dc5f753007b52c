using lumet.tarn.io;

namespace lumet.tarn.ui;

// The records of other applications, and the keys to them.
public static partial class ApplicationManager
{
    // In the order in which they were registered.
    private static readonly List<(string Name, byte[] Key)> encryptionKeyTable_ = [];

    /// <summary>An application that has a key already keeps it.</summary>
    public static void RegisterEncryptionKey(string? assemblyName, byte[] key)
    {
        if (!string.IsNullOrWhiteSpace(assemblyName) && GetEncryptionKey(assemblyName) == null) encryptionKeyTable_.Add((assemblyName, key));
    }

    public static byte[]? GetEncryptionKey(string assemblyName) => encryptionKeyTable_.Find(entry => entry.Name == assemblyName).Key;

    /// <summary>All records of an application's first store: their number, then each with its length before it.</summary>
    public static byte[]? ReadSystemRecord(string assemblyName) => Call(assemblyName, _ =>
    {
        using var store = RecordStore.OpenRecordStore(0, assemblyName, GetEncryptionKey(assemblyName));
        var blob = new ByteArrayOutputStream();
        int count = store.GetNumRecords();
        StreamUtil.WriteInt(blob, count);
        for (int i = 0; i < count; i++)
        {
            byte[] body = ReadWithAnyKey(store, i, assemblyName);
            StreamUtil.WriteInt(blob, body.Length);
            blob.Write(body);
        }
        return blob.ToByteArray();
    });

    /// <summary>An application may have encrypted its records with another one's key. The key that fits stays in use for the next records.</summary>
    private static byte[] ReadWithAnyKey(RecordStore store, int record, string assemblyName)
    {
        try
        {
            return store.ReadRecord(record) ?? [];
        }
        catch (IllegalFileException)
        {
            foreach ((string name, byte[] key) in encryptionKeyTable_)
            {
                Encrypter.SetEncryptionKey(key);
                try
                {
                    byte[] body = store.ReadRecord(record) ?? [];
                    Log.Info("[ApplicationManager.ReadSystemRecord] " + assemblyName + "「" + name + "」の暗号化キーが適用されていました。");
                    return body;
                }
                catch (IllegalFileException)
                {
                    // This key doesn't decrypt the record, but the next one may.
                }
            }
            throw;
        }
    }

    // Offered, but not used by this game.

    /// <summary>Asks the application in this assembly for the key to its records, and registers the key.</summary>
    public static void RegisterEncryptionKey(string? assemblyName)
    {
        if (string.IsNullOrWhiteSpace(assemblyName) || GetEncryptionKey(assemblyName) != null || GetContainerPlugin(assemblyName) is not { } plugin) return;
        Encrypter.BackupKey();
        try
        {
            RegisterEncryptionKey(assemblyName, plugin.GetEncryptionKey());
        }
        finally
        {
            Encrypter.RestoreKey();
        }
    }

    public static string? SearchKeyAssembly(byte[] key) => encryptionKeyTable_.Find(entry => entry.Key.SequenceEqual(key)).Name;

    public static void WriteSystemRecord(string assemblyName, byte[] data) => Call<object>(assemblyName, _ =>
    {
        using var store = RecordStore.OpenRecordStore(0, assemblyName, GetEncryptionKey(assemblyName));
        var blob = new ByteArrayInputStream(data);
        int count = StreamUtil.ReadInt(blob);
        for (int i = 0; i < count; i++) store.WriteRecord(i, StreamUtil.Read(blob, size: true) ?? []);
        return null;
    });
}
