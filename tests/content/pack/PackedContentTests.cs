using System.Linq;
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
    private static readonly CatalogueRow[] rows_ = CatalogueRow.Read(Repository.Path("content", "pictures", "catalogue.tsv"));

    public PackedContentTests()
    {
        Platform.Host = new NullHost();
        Config.PRINT = false;
        AssetReader.Root = Repository.Path("artifacts", "content");
        Encrypter.SetEncryptionKey(RecordKey.Get());
        AssetReader.SetSecurity(null, true);
    }

    public void Dispose() => AssetReader.SetSecurity(null, false);

    public static IEnumerable<object[]> Sets() => rows_.Where(row => row.Numbers.Any()).Select(row => row.Set).Distinct().Select(set => new object[] { set });

    [Theory]
    [MemberData(nameof(Sets))]
    public void EverythingInTheCatalogueIsThere(string set)
    {
        using ResourceManager resources = set == "title-chara" ? new ResourceManager("img_chara", "seb_chara") : new ResourceManager();
        string file = set switch { "title-chara" => "title.dat", "duzarezu" => set, _ => set + ".dat" };
        resources.Load(Storage.Read(Storage.MEDIA_RESOURCE, false, file)!, 3);
        foreach (CatalogueRow row in rows_.Where(row => row.Set == set))
            foreach (int id in row.Numbers)
                if (row.IsPicture) Assert.True(resources.GetImage(id) != null, $"picture {id} {row.Name}");
                else
                {
                    Seb? seb = resources.seb.ElementAtOrDefault(id);
                    Assert.True(seb is { Length: > 0 }, $"animation {id} {row.Name}");
                    if (!row.Frames.EndsWith('+')) Assert.Equal((id, row.FrameCount), (id, seb!.Length));
                    if (!row.Layers.EndsWith('+')) Assert.Equal((id, row.LayerCount), (id, seb!.GetLayersNum()));
                }
    }

    [Fact]
    public void SoundsLieLoose()
    {
        var lists = Array.ConvertAll(["snd.txt", "snd_first.txt"], name => JarInflater.GetResourceAsStream("sound/" + name));
        Assert.DoesNotContain(null, lists);
        string[] names = java.lang.JString.New(StreamUtil.Read(lists[0]!)).Split('\n');
        Assert.Equal(31, names.Length);
        foreach (string line in names) Assert.True(AssetReader.Exist("sound/" + line.Split('\t')[1]), line);
        Assert.Equal(["1\ttitle.ogg", "23\tse_click_low.ogg"], java.lang.JString.New(StreamUtil.Read(lists[1]!)).Split('\n'));
    }

    [Fact]
    public void TheListOfFilesIsComplete()
    {
        string data = Repository.Path("artifacts", "content", "Data");
        Assert.Equal(Directory.GetFiles(data, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(data, file).Replace('\\', '/')).Where(file => file != "filelist").Order(StringComparer.Ordinal),
            File.ReadAllLines(Path.Combine(data, "filelist")));
    }
}
