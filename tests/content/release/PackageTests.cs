using System.Buffers.Binary;
using System.Diagnostics;
using System.Formats.Tar;
using System.IO.Compression;
using System.Text;
using System.Xml.Linq;
using release;

namespace tests.release;

/// <summary>What systems look at in the files that players download.</summary>
public class PackageTests
{
    private static readonly DateTimeOffset time_ = DateTimeOffset.FromUnixTimeSeconds(1_800_000_000);

    private static Target Find(string name) => Array.Find(Target.All, target => target.Name == name)!;

    private static Entry[] Arrange(Target target, params string[] published) =>
        [.. Layout.Arrange(target, published.Select(path => new Entry(path, Encoding.UTF8.GetBytes(path))), Repository.Path("artifacts", "content", "icon"),
            "2.70")];

    private static Dictionary<string, TarEntry> Unpack(byte[] archive)
    {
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
        XElement[] words = [.. XDocument.Load(entries[contents + "Info.plist"].DataStream!).Root!.Element("dict")!.Elements()];
        string Read(string key) => words[Array.FindIndex(words, word => word.Value == key) + 1].Value;
        TarEntry program = entries[contents + "MacOS/" + Read("CFBundleExecutable")];
        Assert.Equal((UnixFileMode)0b111_101_101, program.Mode);
        Assert.Equal((UnixFileMode)0b110_100_100, entries[contents + "MacOS/libSDL3.dylib"].Mode);
        CheckIcns(((MemoryStream)entries[contents + $"Resources/{Read("CFBundleIconFile")}.icns"].DataStream!).ToArray());
        // The game looks beside itself.
        foreach (string place in (string[])["deployment.ini", "content"])
        {
            Assert.Equal("../Resources/" + place, entries[contents + "MacOS/" + place].LinkName);
            Assert.Contains(entries.Keys, name => name.StartsWith(contents + "Resources/" + place, StringComparison.Ordinal));
        }
    }

    private static void CheckIcns(byte[] icon)
    {
        Assert.Equal(icon.Length, BinaryPrimitives.ReadInt32BigEndian(icon.AsSpan(4)));
        var sizes = new Dictionary<string, int>();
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
        int count = BinaryPrimitives.ReadInt16LittleEndian(icon.AsSpan(4)), end = 6 + 16 * count;
        for (int i = 0; i < count; i++)
        {
            ReadOnlySpan<byte> head = icon.AsSpan(6 + 16 * i, 16);
            int length = BinaryPrimitives.ReadInt32LittleEndian(head[8..]), place = BinaryPrimitives.ReadInt32LittleEndian(head[12..]);
            Assert.Equal(end, place);
            end += length;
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
        if (!OperatingSystem.IsLinux()) return;
        string home = Directory.CreateTempSubdirectory().FullName, folder = Path.Combine(home, name, "Velmoria");
        try
        {
            Target target = Find("linux-x64");
            using (var archive = new GZipStream(new MemoryStream(Archive.Write(target, Arrange(target, "velmoria"), time_)), CompressionMode.Decompress))
                TarFile.ExtractToDirectory(archive, Directory.CreateDirectory(Path.Combine(home, name)).FullName, false);
            var start = new ProcessStartInfo(Path.Combine(folder, "add-to-menu")) { RedirectStandardOutput = true };
            start.Environment["XDG_DATA_HOME"] = home;
            using Process program = Process.Start(start)!;
            program.WaitForExit();
            Assert.Equal(0, program.ExitCode);
            var lines = File.ReadLines(Path.Combine(home, "applications", "velmoria.desktop")).Where(line => line.Contains('='))
                .ToDictionary(line => line.Split('=')[0], line => line[(line.IndexOf('=') + 1)..]);
            // First as any text of the file, then as a word in quotes, then its signs for files.
            string command = Plain(Plain(lines["Exec"])["env '".Length..^1]).Replace("%%", "%");
            Assert.Equal(Path.Combine(folder, "velmoria"), command);
            Assert.True(File.GetUnixFileMode(command).HasFlag(UnixFileMode.UserExecute));
            Assert.True(File.Exists(Plain(lines["Icon"])));
        }
        finally
        {
            Directory.Delete(home, true);
        }

        static string Plain(string text) => System.Text.RegularExpressions.Regex.Replace(text, @"\\(.)", "$1");
    }

    /// <summary>Wine runs it on Linux, whose programs for archives keep what stands in them.</summary>
    [Fact]
    public void Everybody_may_read_what_comes_out_of_a_ZIP()
    {
        Target target = Find("windows-x64");
        using var zip = new ZipArchive(new MemoryStream(Archive.Write(target, Arrange(target, "velmoria.exe"), time_)));
        Assert.All(zip.Entries, entry => Assert.Equal(0b110_100_100, entry.ExternalAttributes >> 16 & 0b111_111_111));
    }

    [Theory]
    [InlineData("linux-x64")]
    [InlineData("windows-x64")]
    public void The_same_files_give_the_same_archive(string system)
    {
        Target target = Find(system);
        Entry[] entries = Arrange(target, "velmoria", "velmoria.exe", "content/Data/xls.dat", "NOTICES.md");
        byte[] first = Archive.Write(target, entries, time_);
        Assert.Equal(first, Archive.Write(target, entries.Reverse(), time_.ToOffset(TimeSpan.FromHours(9))));
    }
}
