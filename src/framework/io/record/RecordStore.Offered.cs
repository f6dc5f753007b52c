/*
 * Appends and drops records at the end of a store, and fills the table of file names that store 1
 * reads from.
 */
namespace lumet.tarn.io;

// Offered, but not used by this game.
public partial class RecordStore
{
    public static bool ExistBackup(int rsId, int rcId) => IsSupportsBackup() && Root.Exists(GetBackupFileName(rsId, rcId));

    public static int CreateResource(string file)
    {
        int id = resourceFiles_?.Length ?? 0;
        RegistResource(id, file);
        return id;
    }

    public static void RegistResource(int id, string file)
    {
        // Grows the table just far enough; ids skipped over stay null, and reading such a resource
        // gives null.
        if (id >= (resourceFiles_?.Length ?? 0)) Array.Resize(ref resourceFiles_, id + 1);
        resourceFiles_![id] = file;
    }

    public int AddRecord(byte[] data)
    {
        if (IsResource) return -1;
        // One past the highest number in use, so gaps aren't filled: with records 0 and 4 the new
        // one is 5.
        int rcId = GetNumRecords();
        WriteRecord(rcId, data);
        return rcId;
    }

    /// <summary>Writes the holder's data into the record, and empties the holder to free its memory.</summary>
    public void WriteRecord(int rcId, byte[]?[] holder)
    {
        byte[] data = holder[0]!;
        holder[0] = null;
        WriteRecord(rcId, data);
    }

    public void RemoveLastRecord()
    {
        if (!IsResource && GetNumRecords() is var count and > 0) Files.Delete(GetName(rsId_, count - 1));
    }

    public int GetCapacity() => Capacity;
    public int GetSize() => 0;
}
