using System.Threading;

namespace lumet.tarn.io;

/// <summary>
/// Writes a file so that a crash at any moment leaves the old one or the new one: beside it, flushed, then renamed.
/// </summary>
public static class SafeFile
{
    /// <summary>Temporary names begin with a letter: names that begin with a digit belong to records.</summary>
    private const string Temporary = "tmp_";

    /// <summary>For tests: throws what a full disk would.</summary>
    internal static Action<string>? Disk { get; set; }

    /// <summary>How often a file that another program holds is tried, and the pause in between in milliseconds: together a second.</summary>
    private const int Tries = 20, PauseLength = 50;

    internal static Action<int> Pause { get; set; } = Thread.Sleep;

    public static void Write(string path, ReadOnlySpan<byte> data) => Write(path, data, Stream.Null);

    public static void Copy(string from, string to)
    {
        using var source = File.OpenRead(from);
        Write(to, [], source);
    }

    public static void Move(string from, string to)
    {
        Disk?.Invoke(to);
        Replace(from, to);
    }

    /// <summary>
    /// Tries several times, as on Windows a virus scanner, or a program that copies the saves elsewhere, may hold the file for a moment.
    /// </summary>
    private static void Replace(string from, string to)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                File.Move(from, to, overwrite: true);
                return;
            }
            catch (Exception e) when (tries < Tries && e is IOException or UnauthorizedAccessException)
            {
                Pause(PauseLength);
            }
        }
    }

    private static void Write(string path, ReadOnlySpan<byte> data, Stream source)
    {
        Disk?.Invoke(path);
        string folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
        string temporary = Path.Combine(folder, Temporary + Path.GetFileName(path));
        try
        {
            using (var stream = new FileStream(temporary, GetOptions()))
            {
                stream.Write(data);
                source.CopyTo(stream);
                // Wine writes what there's room for, and reports no error.
                if (stream.Length < data.Length + source.Length) throw new IOException("The disk is full.", DiskFullOnWindows);
                stream.Flush(flushToDisk: true);
            }
            Replace(temporary, path);
        }
        catch
        {
            // The unfinished file mustn't take up room on a full disk.
            File.Delete(temporary);
            throw;
        }
    }

    /// <summary>The files tell by what number the servers know the player, so other users of the computer may not read them.</summary>
    private static FileStreamOptions GetOptions()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None, BufferSize = 1 };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }

    private const int DiskFullOnWindows = unchecked((int)0x80070070);

    /// <summary>Whether there's no room left on the disk, or none for this player.</summary>
    public static bool IsDiskFull(Exception e) => e is IOException
        && (OperatingSystem.IsWindows() ? (e.HResult & 0xFFFF) is 39 or 112 or 1295 : e.HResult is 28 || e.HResult == (OperatingSystem.IsMacOS() ? 69 : 122));

    public static bool IsTemporary(string path) => Path.GetFileName(path).StartsWith(Temporary, StringComparison.Ordinal);
}
