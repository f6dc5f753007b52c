namespace lumet.tarn.io;

/// <summary>
/// Writes a file so that a crash at any moment leaves the old one or the new one: beside it, flushed, then renamed.
/// </summary>
public static class SafeFile
{
    /// <summary>Temporary names don't begin with a digit: those are records.</summary>
    private const string TEMPORARY = "tmp_";

    public static void Write(string path, byte[] data)
    {
        var folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
        var temporary = Path.Combine(folder, TEMPORARY + Path.GetFileName(path));
        try
        {
            using (var stream = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None, 1))
            {
                stream.Write(data);
                stream.Flush(flushToDisk: true);
            }
            File.Move(temporary, path, overwrite: true);
        }
        catch
        {
            // A full disk needs the room.
            File.Delete(temporary);
            throw;
        }
    }

    public static bool IsTemporary(string path) => Path.GetFileName(path).StartsWith(TEMPORARY, StringComparison.Ordinal);
}
