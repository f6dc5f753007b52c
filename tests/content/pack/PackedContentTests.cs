/*
 * Loads the packed files under artifacts/content with the game's own classes and compares them
 * with the catalogue of pictures. It needs a finished build, for nothing is packed here. The
 * constructor sets up static state of the game before each test, and Load then opens one set by
 * its name. The later tests look at translated pictures, sounds and the list of files.
 */
using content.pack;
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.io;
using lumet.tarn.ui;
using lumet.tarn.util;

namespace tests.pack;

/// <summary>What the build has packed, read as the game reads it.</summary>
public sealed class PackedContentTests : IDisposable
{
    /// <summary>
    /// Static because Sets needs the rows before any instance of the class exists.
    /// </summary>
    private static readonly CatalogueRow[] rows_ = CatalogueRow.Read(Repository.Path("content", "pictures", "catalogue.tsv"));

    /// <summary>
    /// The test runner makes a new instance for each test, so this runs every time. The packed
    /// files are encrypted, so the key and the switch must be set before the first Load.
    /// </summary>
    public PackedContentTests()
    {
        Platform.Host = new NullHost();
        Config.PRINT = false;
        AssetReader.Root = Repository.Path("artifacts", "content");
        Encrypter.SetEncryptionKey(RecordKey.Get());
        AssetReader.SetSecurity(null, encrypt: true);
    }

    /// <summary>
    /// The switch is static and would otherwise make later tests in the same process expect
    /// encrypted files.
    /// </summary>
    public void Dispose() => AssetReader.SetSecurity(null, encrypt: false);

    private static ResourceManager Load(string set)
    {
        // The set title-chara has no file of its own: it shares title.dat and is told apart by its
        // own two lists. The name duzarezu goes without ".dat". Callers have to dispose of the
        // result.
        ResourceManager resources = set == "title-chara" ? new ResourceManager("img_chara", "seb_chara") : new ResourceManager();
        string file = set switch { "title-chara" => "title.dat", "duzarezu" => set, _ => set + ".dat" };
        resources.Load(Storage.Read(Storage.MEDIA_RESOURCE, security: false, file)!, 3);
        return resources;
    }

    /// <summary>
    /// Sets without any numbered row are left out, as there would be nothing to look up in them.
    /// </summary>
    public static IEnumerable<object[]> Sets() => rows_.Where(row => row.Numbers.Any()).Select(row => row.Set).Distinct().Select(set => new object[] { set });

    [Theory]
    [MemberData(nameof(Sets))]
    public void Everything_in_the_catalogue_is_there(string set)
    {
        using ResourceManager resources = Load(set);
        foreach (CatalogueRow row in rows_.Where(row => row.Set == set))
            foreach (int id in row.Numbers)
                if (row.IsPicture) Assert.True(resources.GetImage(id) != null, $"picture {id} {row.Name}");
                else
                {
                    // A number past the end gives null and so a message with the name of the row,
                    // not an exception about an index. A place without an animation may hold an
                    // empty one, hence the check of the length.
                    Seb? seb = resources.seb.ElementAtOrDefault(id);
                    Assert.True(seb is { Length: > 0 }, $"animation {id} {row.Name}");
                    // A "+" at the end of the catalogue's count leaves the number open, so it
                    // isn't compared. The id stands on both sides only to appear in the message.
                    if (!row.Frames.EndsWith('+')) Assert.Equal((id, row.FrameCount), (id, seb!.Length));
                    if (!row.Layers.EndsWith('+')) Assert.Equal((id, row.LayerCount), (id, seb!.GetLayersNum()));
                }
    }

    /// <summary>Texts, touch areas and neighbours are placed by the sizes and places of the catalogue.</summary>
    [Fact]
    public void Cells_have_their_size_and_place()
    {
        // Faults are gathered so that one run names all wrong cells, not just the first.
        var faults = new List<string>();
        foreach (string set in rows_.Select(row => row.Set).Distinct())
        {
            // Only rows with an exact size can be compared, and of several numbers only the first
            // is measured below.
            CatalogueRow[] rows = [.. rows_.Where(row => row.Set == set && row.IsSizeExact && row.Numbers.Any())];
            if (rows.Length == 0) continue;
            using ResourceManager resources = Load(set);
            foreach (CatalogueRow row in rows)
            {
                int id = row.Numbers.First();
                if (row.IsPicture)
                {
                    Image image = resources.GetImage(id)!;
                    if ((image.Width, image.Height) != row.Size) faults.Add($"{set} picture {id} {row.Name}: {row.Cell}, but {image.Width}x{image.Height}");
                    continue;
                }
                Seb seb = resources.seb[id];
                // The first frames may show nothing, so the first one with a width is measured. If
                // there is none, frame 0 is taken and its empty rectangle is reported as a fault.
                int frame = Enumerable.Range(0, seb.Length).FirstOrDefault(f => seb.GetBoundingRect(f)[2] > 0);
                short[] rect = seb.GetBoundingRect(frame);
                (int x, int y) = row.GetOffset(row.Size.Width, row.Size.Height);
                if ((rect[0], rect[1], rect[2], rect[3]) != (x, y, row.Size.Width, row.Size.Height))
                    faults.Add($"{set} {id} {row.Name}: {row.Cell} at {x},{y}, but {rect[2]}x{rect[3]} at {rect[0]},{rect[1]}");
            }
        }
        Assert.Empty(faults);
    }

    /// <summary>The game asks for a file in its language's folder first.</summary>
    [Theory]
    [InlineData("de")]
    [InlineData("ja")]
    public void Words_in_pictures_are_translated(string language)
    {
        string banner = rows_.First(row => row is { Set: "event", IsPicture: true } && row.Numbers.Contains(12)).Name + ".png";
        using var archive = new JarInflater(Storage.Read(Storage.MEDIA_RESOURCE, security: false, "event.dat")!);
        Assert.True(archive.Exist($"{language}/{banner}"));
        // The bytes are compared, so a mere copy of the untranslated picture in the language's
        // folder fails.
        Assert.NotEqual(archive.GetData(banner), archive.GetData($"{language}/{banner}"));
    }

    [Fact]
    public void Sounds_lie_loose()
    {
        var lists = Array.ConvertAll(["snd.txt", "snd_first.txt"], name => JarInflater.GetResourceAsStream("sound/" + name));
        Assert.DoesNotContain(null, lists);
        // Each line is a number, a tab and a file name. A line break at the end of the list would
        // give an empty last line, and the search for its second column would throw.
        string[] names = java.lang.JString.New(StreamUtil.Read(lists[0]!)).Split('\n');
        Assert.True(names.Length > 30);
        foreach (string line in names) Assert.True(AssetReader.Exist("sound/" + line.Split('\t')[1]), line);
        Assert.Equal(["1\ttitle.ogg", "20\tse_bu.ogg", "23\tse_click_low.ogg"], java.lang.JString.New(StreamUtil.Read(lists[1]!)).Split('\n'));
    }

    [Fact]
    public void The_list_of_files_is_complete()
    {
        string data = Repository.Path("artifacts", "content", "Data");
        // The order counts as well: the list is sorted by character codes, after backslashes have
        // become slashes, so that it is the same on each system. It doesn't name itself.
        Assert.Equal(Directory.GetFiles(data, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(data, file).Replace('\\', '/'))
            .Where(file => file != "filelist").Order(StringComparer.Ordinal),
            File.ReadAllLines(Path.Combine(data, "filelist")));
    }
}
