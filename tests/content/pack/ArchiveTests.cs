/*
 * Checks the archive that the packer writes, first byte by byte, then through JarInflater, which
 * reads it for the game. The last test cuts an archive at each possible length and lets the reader
 * fail only with an IOException.
 */
using System.Text;
using content.pack;
using lumet.tarn.util;

namespace tests.pack;

public class ArchiveTests
{
    [Fact]
    public void One_file()
    {
        // The 6 at the start matches the last block, a length of four bytes and the two of "hi".
        // The 1 is the number of files, and the 5 the length of the name.
        var archive = new Archive();
        archive.Add("a.txt", ["hi"]);
        Assert.Equal("000000000000000600000001" + "00000005612E747874" + "000000000000000200" + "000000026869", Convert.ToHexString(archive.Write()));
    }

    [Fact]
    public void The_game_reads_what_is_written()
    {
        var archive = new Archive();
        archive.Add("Empty.bin", Array.Empty<byte>());
        archive.Add("img.inf", ["0\tä.png", "1\tb.png,q-3"]);
        // Names are compared without regard to case, so "empty.bin" finds "Empty.bin" and
        // "EMPTY.bin" counts as a second file of that name. Lines are joined by a line break with
        // none after the last.
        using var jar = new JarInflater(archive.Write());
        Assert.Empty(jar.GetData("empty.bin")!);
        Assert.Equal("0\tä.png\n1\tb.png,q-3", Encoding.UTF8.GetString(jar.GetData("img.inf")!));
        Assert.Throws<ContentException>(() => archive.Add("EMPTY.bin", Array.Empty<byte>()));
    }

    [Fact]
    public void Damaged_archives()
    {
        var archive = new Archive();
        archive.Add("a.txt", ["a text of some length"]);
        archive.Add("b.txt", ["another"]);
        byte[] data = archive.Write();
        for (int length = 0; length < data.Length; length++)
        {
            // A cut that goes unnoticed passes as well, such as one that spares what is read. An
            // OutOfMemoryException is no IOException and fails the test.
            byte[] part = data[..length];
            // A damaged archive ends in the game's own error, and never in an endless wait or a huge block of memory.
            if (Record.Exception(() => Open(part)) is { } fault) Assert.IsAssignableFrom<IOException>(fault);
        }

        // Reading a file belongs to the check, since a cut may show only when the content is
        // unpacked.
        static void Open(byte[] part)
        {
            using var jar = new JarInflater(part);
            jar.GetData("a.txt");
        }
    }
}
