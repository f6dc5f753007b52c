/*
 * Packs entries into a zip or a gzipped tar in memory and returns the bytes. Write sorts the
 * entries, lets the target's ending choose the format, and takes the bytes only after WriteZip or
 * WriteTar has returned, because closing their writers completes the archive.
 */
using System.Formats.Tar;
using System.IO.Compression;

namespace release;

/// <summary>Writes archives that depend on nothing but what is in them: always the same order, times and owners.</summary>
internal static class Archive
{
    public static byte[] Write(Target target, IEnumerable<Entry> entries, DateTimeOffset time)
    {
        // Ordinal order does not change with the machine's language; entries with equal paths keep
        // the order they came in.
        Entry[] sorted = [.. entries.OrderBy(entry => entry.Path, StringComparer.Ordinal)];
        var file = new MemoryStream();
        if (target.Ending == ".zip") WriteZip(file, sorted, time);
        else WriteTar(file, sorted, time);
        return file.ToArray();
    }

    private static void WriteZip(Stream file, Entry[] entries, DateTimeOffset time)
    {
        // The zip's directory is written when this is disposed, at the end of the method.
        using var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true);
        foreach (Entry entry in entries)
        {
            ZipArchiveEntry packed = zip.CreateEntry(entry.Path, CompressionLevel.SmallestSize);
            // Zip times carry no time zone, so the same moment given with another offset would
            // otherwise yield different bytes.
            packed.LastWriteTime = time.ToUniversalTime();
            // The Windows game may also be unpacked on Linux, to run in Wine: there everybody may read its files.
            packed.ExternalAttributes = Convert.ToInt32("100644", 8) << 16;
            using Stream stream = packed.Open();
            stream.Write(entry.Data);
        }
    }

    private static void WriteTar(Stream file, Entry[] entries, DateTimeOffset time)
    {
        using var packed = new GZipStream(file, CompressionLevel.SmallestSize, leaveOpen: true);
        // Disposed before the gzip stream, so that the tar's end still gets compressed.
        using var tar = new TarWriter(packed, TarEntryFormat.Ustar);
        foreach (Entry entry in entries)
        {
            const UnixFileMode read = UnixFileMode.UserRead | UnixFileMode.GroupRead | UnixFileMode.OtherRead | UnixFileMode.UserWrite;
            const UnixFileMode run = UnixFileMode.UserExecute | UnixFileMode.GroupExecute | UnixFileMode.OtherExecute;
            var written = new UstarTarEntry(entry.LinkTo == null ? TarEntryType.RegularFile : TarEntryType.SymbolicLink, entry.Path)
            {
                ModificationTime = time,
                Mode = entry.Runs || entry.LinkTo != null ? read | run : read,
            };
            // A link carries only its target: a tar entry of that type accepts no data stream, and
            // a regular file no link name.
            if (entry.LinkTo != null) written.LinkName = entry.LinkTo;
            else written.DataStream = new MemoryStream(entry.Data);
            tar.WriteEntry(written);
        }
    }
}
