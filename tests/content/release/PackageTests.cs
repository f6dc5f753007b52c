/*
 * Packs made-up programs for the systems in memory and reads the archives with other tools than
 * the packer's own. Arrange lets Layout place the files for a target, Archive.Write makes the
 * download from them, and the tests unpack it or walk through its bytes. The macOS tests follow
 * the bundle and its signature, the Linux test runs the script for the menu, and others look at
 * icons, rights and repeatable output. Icons come from artifacts/content/icon, so the content must
 * be built first.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Formats.Tar;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;
using release;

namespace tests.release;

/// <summary>What systems look at in the files that players download.</summary>
public class PackageTests
{
    /// <summary>
    /// Any fixed time will do, but it must not be the clock's, since archives are compared byte for
    /// byte.
    /// </summary>
    private static readonly DateTimeOffset time_ = DateTimeOffset.FromUnixTimeSeconds(1_800_000_000);

    private static Target Find(string name) => Array.Find(Target.All, target => target.Name == name)!;

    /// <summary>
    /// The content of a file is its own path, so files differ from each other. Only "velmoria" gets
    /// the bytes of a program for macOS, on every target, because signing has to find its way
    /// through them.
    /// </summary>
    private static Entry[] Arrange(Target target, params string[] published) =>
        [.. Layout.Arrange(target, published.Select(path => new Entry(path, path == "velmoria" ? MakeMacProgram() : Encoding.UTF8.GetBytes(path))),
            Repository.Path("artifacts", "content", "icon"), "2.70")];

    /// <summary>What stands in any program for macOS about its signature, and some pages.</summary>
    private static byte[] MakeMacProgram()
    {
        // Offsets in the file: __TEXT ends at start, __LINKEDIT runs from there to end, and the
        // room for the signature is its last part, 0x5100 - 0x5010 = 240 bytes.
        const int start = 0x4000, signature = 0x5010, end = 0x5100;
        using var program = new BinaryWriter(new MemoryStream(new byte[end]));
        void Write(params int[] numbers) => Array.ForEach(numbers, program.Write);
        void WriteSegment(string name, int from, int to)
        {
            Write(0x19, 72);
            program.Write(Encoding.ASCII.GetBytes(name.PadRight(16, '\0')));
            // Places and sizes take 64 bits, so each is written as a low half and a zero. With the
            // 8 bytes of the head and the 16 of the name, these 48 make up the 72 that the command
            // states.
            Write(from, 0, to - from, 0, from, 0, to - from, 0, 0, 0, 0, 0);
        }
        // The head announces 3 commands of 160 bytes together: two segments of 72 and the 16 of
        // the signature's command. A change to one of them must change this sum.
        Write(unchecked((int)0xFEEDFACF), 0, 0, 2, 3, 160, 0, 0);
        WriteSegment("__TEXT", 0, start);
        WriteSegment("__LINKEDIT", start, end);
        // The command that tells where the signature lies and how much room it has.
        Write(0x1D, 16, signature, end - signature);
        return ((MemoryStream)program.BaseStream).ToArray();
    }

    private static Dictionary<string, TarEntry> Unpack(byte[] archive)
    {
        // The data is copied because the entries are used after the reader is closed. Copies lie
        // in a MemoryStream, on which the casts in the tests depend. A name that comes twice makes
        // Add throw.
        using var tar = new TarReader(new GZipStream(new MemoryStream(archive), CompressionMode.Decompress));
        var entries = new Dictionary<string, TarEntry>();
        while (tar.GetNextEntry(copyData: true) is { } entry) entries.Add(entry.Name, entry);
        return entries;
    }

    [Fact]
    public void A_Mac_finds_program_icon_and_files_in_the_bundle()
    {
        Target target = Find("macos-arm64");
        var entries = Unpack(Archive.Write(target, Arrange(target, "velmoria", "libSDL3.dylib", "deployment.ini", "content/Data/xls.dat"), time_));
        const string contents = "Velmoria/Velmoria.app/Contents/";
        // In a property list each key is followed by its value as the next element, so Read takes
        // the one behind the key.
        XElement[] words = [.. XDocument.Load(entries[contents + "Info.plist"].DataStream!).Root!.Element("dict")!.Elements()];
        string Read(string key) => words[Array.FindIndex(words, word => word.Value == key) + 1].Value;
        TarEntry program = entries[contents + "MacOS/" + Read("CFBundleExecutable")];
        // The mode 755: everybody may start the program, and only its owner may change it.
        Assert.Equal((UnixFileMode)0b111_101_101, program.Mode);
        CheckIcns(((MemoryStream)entries[contents + $"Resources/{Read("CFBundleIconFile")}.icns"].DataStream!).ToArray());
        // The game finds its files beside the program, as links to where they lie.
        foreach (string place in (string[])["deployment.ini", "content", "libSDL3.dylib"])
        {
            Assert.Equal("../Resources/" + place, entries[contents + "MacOS/" + place].LinkName);
            // A folder may have no entry of its own, so any path that begins with its name will
            // do.
            Assert.Contains(entries.Keys, name => name.StartsWith(contents + "Resources/" + place, StringComparison.Ordinal));
        }
    }

    /// <summary>Otherwise it says that the download is damaged, and nothing but the Terminal helps.</summary>
    [Fact]
    public void A_Mac_finds_the_whole_bundle_as_it_was_signed()
    {
        Target target = Find("macos-arm64");
        const string contents = "Velmoria/Velmoria.app/Contents/", listed = "_CodeSignature/CodeResources";
        // Paths are cut to begin inside Contents, as the signature lists them. The "&" in a file
        // name shows whether the list is written as proper XML.
        var entries = Unpack(Archive.Write(target, Arrange(target, "velmoria", "libSDL3.dylib", "content/A & B.dat"), time_))
            .Where(entry => entry.Key.StartsWith(contents, StringComparison.Ordinal)).ToDictionary(entry => entry.Key[contents.Length..], entry => entry.Value);
        byte[] Read(string path) => ((MemoryStream)entries[path].DataStream!).ToArray();

        XElement[] lists = [.. XDocument.Load(new MemoryStream(Read(listed))).Root!.Element("dict")!.Elements()];
        XElement[] files = [.. lists[Array.FindIndex(lists, list => list.Value == "files2") + 1].Elements()];
        // Elements come in pairs of path and description. The last part of a description is the
        // hash, or the target if the file is a link.
        var seals = files.Chunk(2).ToDictionary(file => file[0].Value, file => ((XElement)file[1].LastNode!).Value.Trim());
        // Three files aren't in the list, as the program's own signature covers them: the checks
        // below find hashes of Info.plist, of the list and of the program's pages there. So the
        // list must be finished before the program is signed.
        Assert.Equal(entries.Keys.Except(["Info.plist", "MacOS/velmoria", listed]).Order(), seals.Keys.Order());
        foreach ((string path, string seal) in seals)
            Assert.Equal(entries[path].LinkName is { Length: > 0 } link ? link : Convert.ToBase64String(SHA256.HashData(Read(path))), seal);

        byte[] program = Read("MacOS/velmoria");
        // These four bytes begin the code directory, the part of the signature with the hashes.
        // Its numbers are big-endian, and its offsets count from here.
        int place = program.AsSpan().IndexOf((byte[])[0xFA, 0xDE, 0x0C, 0x02]);
        int ReadNumber(int at) => BinaryPrimitives.ReadInt32BigEndian(program.AsSpan(place + at));
        // The number at 16 is the place of page 0's hash, and each hash has 32 bytes. Hashes of
        // other files stand before it, so they have negative indexes: -1 for Info.plist and -3 for
        // the list of files.
        byte[] ReadHash(int index) => program.AsSpan(place + ReadNumber(16) + 32 * index, 32).ToArray();
        Assert.Equal(SHA256.HashData(Read("Info.plist")), ReadHash(-1));
        Assert.Equal(SHA256.HashData(Read(listed)), ReadHash(-3));
        // The number at 32 says how many bytes are hashed, and the one at 28 how many pages they
        // fill. The last page may be shorter and is hashed without padding: 0x5010 bytes would
        // make five full pages and one of 16 bytes.
        byte[][] pages = [.. program[..ReadNumber(32)].Chunk(4096)];
        Assert.Equal(pages.Select(page => SHA256.HashData(page)), Enumerable.Range(0, ReadNumber(28)).Select(ReadHash));
    }

    private static void CheckIcns(byte[] icon)
    {
        // The file's length stands behind its four-letter mark and includes the head of 8 bytes.
        Assert.Equal(icon.Length, BinaryPrimitives.ReadInt32BigEndian(icon.AsSpan(4)));
        var sizes = new Dictionary<string, int>();
        // The length of a part includes its own 8 bytes of mark and length, so adding it leads to
        // the next part. The picture behind them is a PNG, which has its width at 16.
        for (int at = 8; at < icon.Length; at += BinaryPrimitives.ReadInt32BigEndian(icon.AsSpan(at + 4)))
            sizes.Add(Encoding.ASCII.GetString(icon, at, 4), BinaryPrimitives.ReadInt32BigEndian(icon.AsSpan(at + 8 + 16)));
        Assert.Equal(
            new Dictionary<string, int>
            {
                ["ic11"] = 32,
                ["ic12"] = 64,
                ["ic07"] = 128,
                ["ic13"] = 256,
                ["ic08"] = 256,
                ["ic14"] = 512,
                ["ic09"] = 512,
                ["ic10"] = 1024
            }, sizes);
    }

    [Fact]
    public void Windows_finds_each_size_of_the_icon_where_its_head_says()
    {
        byte[] icon = File.ReadAllBytes(Repository.Path("artifacts", "content", "icon", "velmoria.ico"));
        // The head of 6 bytes is followed by 16 for each picture, so with 3 pictures the first
        // would begin at 6 + 48 = 54. From there "end" moves on by each length, which allows
        // neither gaps nor another order.
        int count = BinaryPrimitives.ReadInt16LittleEndian(icon.AsSpan(4)), end = 6 + 16 * count;
        for (int i = 0; i < count; i++)
        {
            ReadOnlySpan<byte> head = icon.AsSpan(6 + 16 * i, 16);
            int length = BinaryPrimitives.ReadInt32LittleEndian(head[8..]), place = BinaryPrimitives.ReadInt32LittleEndian(head[12..]);
            Assert.Equal(end, place);
            end += length;
            // The width has one byte, where 0 stands for 256. That picture is a PNG with a
            // big-endian width at 16, while the smaller ones are bitmaps with a little-endian
            // width at 4.
            if (head[0] == 0) Assert.Equal(256, BinaryPrimitives.ReadInt32BigEndian(icon.AsSpan(place + 16)));
            else Assert.Equal(head[0], BinaryPrimitives.ReadInt32LittleEndian(icon.AsSpan(place + 4)));
        }
        Assert.Equal(icon.Length, end);
    }

    /// <summary>Signs that mean something in a shell, in a command of such a file, or in any of its lines.</summary>
    [Theory]
    [InlineData("Spiele für alle")]
    [InlineData("100 % `\"$HOME\"` \\n 'x'")]
    public void A_Linux_menu_starts_the_game_in_whatever_folder_it_lies(string name)
    {
        // The script needs a Linux shell, so on other systems the test passes without checking
        // anything.
        if (!OperatingSystem.IsLinux()) return;
        string home = Directory.CreateTempSubdirectory().FullName, folder = Path.Combine(home, name, "Velmoria");
        try
        {
            Target target = Find("linux-x64");
            using (var archive = new GZipStream(new MemoryStream(Archive.Write(target, Arrange(target, "velmoria"), time_)), CompressionMode.Decompress))
                TarFile.ExtractToDirectory(archive, Directory.CreateDirectory(Path.Combine(home, name)).FullName, false);
            var start = new ProcessStartInfo(Path.Combine(folder, "add-to-menu")) { RedirectStandardOutput = true };
            // The script puts its entry below this folder, which keeps the test out of the real
            // menu of whoever runs it.
            start.Environment["XDG_DATA_HOME"] = home;
            using Process program = Process.Start(start)!;
            program.WaitForExit();
            Assert.Equal(0, program.ExitCode);
            // Only the first "=" divides a line, as a path may contain more of them.
            var lines = File.ReadLines(Path.Combine(home, "applications", "velmoria.desktop")).Where(line => line.Contains('='))
                .ToDictionary(line => line.Split('=')[0], line => line[(line.IndexOf('=') + 1)..]);
            // The menu reads the command first as any text of the file, then as a word in quotes, then its signs for files.
            string command = Plain(Plain(lines["Exec"])["env '".Length..^1]).Replace("%%", "%");
            // The command must lead back to the real path in spite of blanks, quotes, "$", "%" and
            // backslashes in the folder's name.
            Assert.Equal(Path.Combine(folder, "velmoria"), command);
            Assert.True(File.GetUnixFileMode(command).HasFlag(UnixFileMode.UserExecute));
            // The icon is no command, so one layer of backslashes is taken off instead of two.
            Assert.True(File.Exists(Plain(lines["Icon"])));
        }
        finally
        {
            Directory.Delete(home, true);
        }

        // Takes off one layer: a backslash goes and the sign behind it stays, even if that is a
        // backslash. A "$" written as \\$ becomes \$ after the first call and $ after the second.
        static string Plain(string text) => System.Text.RegularExpressions.Regex.Replace(text, @"\\(.)", "$1");
    }

    /// <summary>Wine runs it on Linux, whose programs for archives keep what stands in them.</summary>
    [Fact]
    public void Everybody_may_read_what_comes_out_of_a_ZIP()
    {
        Target target = Find("windows-x64");
        using var zip = new ZipArchive(new MemoryStream(Archive.Write(target, Arrange(target, "velmoria.exe"), time_)));
        // The upper 16 bits hold the Unix mode, and its last nine bits must be 644: everybody
        // reads, and only the owner writes.
        Assert.All(zip.Entries, entry => Assert.Equal(0b110_100_100, entry.ExternalAttributes >> 16 & 0b111_111_111));
    }

    [Theory]
    [InlineData("linux-x64")]
    [InlineData("windows-x64")]
    [InlineData("macos-arm64")]
    public void The_same_files_give_the_same_archive(string system)
    {
        Target target = Find(system);
        Entry[] entries = Arrange(target, "velmoria", "velmoria.exe", "content/Data/xls.dat", "NOTICES.md");
        byte[] first = Archive.Write(target, entries, time_);
        // The second call gets the files in reverse and the same moment in another time zone. The
        // writer must therefore sort the entries itself and must not let the offset into the
        // archive.
        Assert.Equal(first, Archive.Write(target, entries.Reverse(), time_.ToOffset(TimeSpan.FromHours(9))));
    }
}
