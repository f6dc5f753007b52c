using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;
using content.check;
using content.map;
using lumet.tarn.io;
using lumet.tarn.util;
using painter;

namespace content.pack;

/// <summary>
/// Turns the sources in <c>content</c> into the files that the game reads. A file is made again only when something that it's made of
/// has changed: its sources, or the program that makes it.
/// </summary>
internal sealed class ContentBuild
{
    /// <summary>The folder of written words as pictures, which the game itself paints with "./play debug caption TEXT".</summary>
    private const string Captions = "graphics_font";

    private const string Data = "Data", Digests = "digests", List = "filelist";

    /// <summary>The archive that a set goes into, and what the names of its lists end with where one archive has several sets.</summary>
    private static (string Archive, string Suffix) GetArchive(string set) => set == "title-chara" ? ("title", "_chara") : (set, "");

    /// <summary>The framework's own pictures. They aren't enciphered, as it reads them before it knows the key.</summary>
    public const string Library = "duzarezu";

    private sealed record Product(string File, string Digest, Func<byte[]> Make)
    {
        /// <summary>The pictures that have to be painted before this file can be made.</summary>
        public Func<IEnumerable<Work>> Works { get; init; } = () => [];
    }

    private readonly string project_, source_, target_;
    private readonly Dictionary<string, string> made_ = [];
    private readonly Lazy<TableSet> tables_;

    // Digests of the source code that makes the files: when one changes, its files are made again. Digests of built programs would differ between debug and
    // release builds.
    private readonly string tool_, painter_, checker_, map_;

    /// <param name="project">the folder of the whole project</param>
    public ContentBuild(string project)
    {
        (project_, source_, target_) = (project, Path.Combine(project, "content"), Path.Combine(project, "artifacts", "content"));
        (tool_, painter_) = (GetCode("tools/content/pack") + Convert.ToHexString(RecordKey.Get()), GetCode("tools/content/painter"));
        map_ = GetCode("tools/content/map");
        checker_ = GetCode("tools/content/check") + GetCode("src/game/data");
        tables_ = new Lazy<TableSet>(CheckTables);
    }

    private string Catalogue => Path.Combine(source_, "pictures", "catalogue.tsv");

    /// <summary>The pictures and animations that are still placeholders.</summary>
    public IEnumerable<CatalogueRow> GetMissing()
    {
        CatalogueRow[] rows = CatalogueRow.Read(Catalogue);
        Work[] works = [.. Gallery.All];
        return rows.Select(row => row.Set).Distinct().SelectMany(set => new SetPacker(source_, set, rows, works, new Archive()).Missing);
    }

    /// <summary>The pictures that rows of the tables show and nobody has made.</summary>
    public IEnumerable<string> GetMissingOfRows()
    {
        TableSet.Load(file => File.ReadAllText(Path.Combine(source_, "tables", file)));
        return new RowPictures(source_, CatalogueRow.Read(Catalogue), [.. Gallery.All]).GetMissing();
    }

    /// <summary>Returns how many files were made.</summary>
    public int Run(bool everything = false)
    {
        string digests = Path.Combine(target_, Digests);
        if (!everything && File.Exists(digests))
            foreach (string[] line in File.ReadLines(digests).Select(line => line.Split('\t'))) made_[line[0]] = line[1];
        Product[] products = [.. GetProducts()];
        Product[] changed = [.. products.Where(p => made_.GetValueOrDefault(p.File) != p.Digest || !File.Exists(GetPath(p.File)))];
        try
        {
            Paint(changed.SelectMany(p => p.Works()));
            ForEach(changed, p => Write(GetPath(p.File), p.Make()));
        }
        catch (AggregateException e) when (e.InnerExceptions.FirstOrDefault(inner => inner is ContentException) is { } fault)
        {
            throw fault;
        }
        foreach (var (name, data) in IconFiles.Make()) Write(Path.Combine(target_, "icon", name), data);
        Clean(products);
        Write(GetPath(List), Encoding.UTF8.GetBytes(string.Join('\n', products.Select(p => p.File).Order(StringComparer.Ordinal))));
        if (changed.Length > 0) File.WriteAllLines(digests, products.Select(p => p.File + "\t" + p.Digest));
        return changed.Length;
    }

    /// <summary>Keeps what was painted as long as the painter stays the same: packing again takes no time.</summary>
    private void Paint(IEnumerable<Work> works)
    {
        string folder = Path.Combine(target_, "painted"), stamp = Path.Combine(folder, "painter");
        if (!File.Exists(stamp) || File.ReadAllText(stamp) != painter_)
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, true);
            Directory.CreateDirectory(folder);
            File.WriteAllText(stamp, painter_);
        }
        ForEach(works, work =>
        {
            string file = Path.Combine(folder, work.Set + "-" + work.Id);
            if (File.Exists(file))
            {
                work.Painted = File.ReadAllBytes(file);
                return;
            }
            // A build that's broken off leaves no half of a picture for the next one.
            File.WriteAllBytes(file + ".new", work.Painted);
            File.Move(file + ".new", file, overwrite: true);
        });
    }

    /// <summary>Hands one thing after another to whichever processor is free, as some take much longer than others.</summary>
    private static void ForEach<T>(IEnumerable<T> things, Action<T> action) =>
        Parallel.ForEach(Partitioner.Create(things, EnumerablePartitionerOptions.NoBuffering), action);

    private string GetPath(string file) => Path.Combine(target_, Data, file);

    private static void Write(string path, byte[] data)
    {
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(data)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, data);
    }

    private void Clean(Product[] products)
    {
        HashSet<string> known = [Path.GetFullPath(GetPath(List)), .. products.Select(p => Path.GetFullPath(GetPath(p.File)))];
        foreach (string file in Directory.GetFiles(Path.Combine(target_, Data), "*", SearchOption.AllDirectories))
            if (!known.Contains(Path.GetFullPath(file))) File.Delete(file);
    }

    private string GetDigest(IEnumerable<string> files, params object[] also)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (object thing in also) hash.AppendData(Encoding.UTF8.GetBytes(thing + "\n"));
        foreach (string file in files.Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(project_, file)));
            hash.AppendData(File.ReadAllBytes(file));
        }
        return Convert.ToHexString(hash.GetHashAndReset(), 0, 16);
    }

    private string GetCode(string folder) => GetDigest(Directory.GetFiles(Path.Combine(project_, folder), "*", SearchOption.AllDirectories)
        .Where(file => !Path.GetRelativePath(project_, file).Split('/', '\\').Any(part => part is "bin" or "obj")));

    private string[] GetFiles(string folder, string pattern = "*") =>
        Directory.Exists(Path.Combine(source_, folder)) ? Directory.GetFiles(Path.Combine(source_, folder), pattern, SearchOption.AllDirectories) : [];

    private IEnumerable<Product> GetProducts()
    {
        foreach (Product table in MakeTables()) yield return table;
        foreach (Product language in MakeLanguages()) yield return language;
        yield return MakeAtlases();
        foreach (Product set in MakeSets()) yield return set;
        foreach (Product sound in MakeSounds()) yield return sound;
        foreach (string caption in GetFiles(Captions))
            yield return new Product(Path.GetRelativePath(source_, caption).Replace('\\', '/'), GetDigest([caption]), () => File.ReadAllBytes(caption));
    }

    /// <summary>An archive beside the program, enciphered as the game expects it.</summary>
    private static Product MakeArchive(string name, string digest, Action<Archive> fill) => new(name + ".dat", digest, () =>
    {
        var archive = new Archive();
        fill(archive);
        byte[] data = archive.Write();
        Encrypter.Encode(data, RecordKey.Get());
        return data;
    });

    /// <summary>Reads all tables, and throws if they have a fault. This also fills the game's own tables, which are needed to pack the map.</summary>
    private TableSet CheckTables()
    {
        string folder = Path.Combine(source_, "tables");
        TableSet tables = Checker.Check(folder);
        return tables.Faults.Count == 0 ? tables
            : throw new ContentException(string.Join('\n', tables.Faults.Select(fault => Path.Combine(folder, fault.ToString()))));
    }

    private IEnumerable<Product> MakeTables()
    {
        string[] tables = GetFiles("tables", "*.txt"), maps = GetFiles("map", "*.txt");
        string texts = Path.Combine(source_, "texts");
        yield return MakeArchive("xls", GetDigest([.. tables, .. GetFiles("texts", "*.txt")], tool_, checker_), archive =>
        {
            foreach ((string file, string text) in tables_.Value.Files) archive.Add(file, Encoding.UTF8.GetBytes(text));
            archive.Add("text.txt", TextPacker.Join(texts, softKeys: false));
            archive.Add("softkey.txt", TextPacker.Join(texts, softKeys: true));
        });
        yield return MakeArchive("map",
            GetDigest([.. maps, .. tables.Where(file => Path.GetFileName(file) is "Terrain.txt" or "MapChip.txt")], tool_, checker_, map_), archive =>
        {
            _ = tables_.Value;
            archive.Add(IslandMap.FileName, ReadIsland(Path.Combine(source_, "map", "island.txt")).Write());
        });
    }

    /// <summary>All texts that players read, with their places and numbers.</summary>
    public LanguagePacker ReadTexts() =>
        new(tables_.Value.Files, TextPacker.Read(Path.Combine(source_, "texts"), softKeys: false),
            TextPacker.Read(Path.Combine(source_, "texts"), softKeys: true));

    /// <summary>The packs of all languages but English, and the lists that tell the game which text stands where.</summary>
    private IEnumerable<Product> MakeLanguages()
    {
        string[] translations = [.. GetFiles("languages", "*.txt").Order(StringComparer.Ordinal)];
        string digest = GetDigest([.. GetFiles("tables", "*.txt"), .. GetFiles("texts", "*.txt"), .. GetFiles("languages")], tool_, checker_,
            GetCode("src/framework/text/language"));
        var texts = new Lazy<LanguagePacker>(ReadTexts);
        yield return MakeText("language_pack_template_en.txt", () => texts.Value.WriteTemplate(false));
        yield return MakeText("language_pack_template_ja.txt", () => texts.Value.WriteTemplate(true));
        yield return MakeText("language_pack_format.txt", () => texts.Value.WriteFormats());
        yield return MakeArchive("language", digest, archive =>
        {
            archive.Add("config.inf", File.ReadAllBytes(Path.Combine(source_, "languages", "config.inf")));
            foreach (string file in translations)
            {
                string name = Path.GetFileNameWithoutExtension(file) + ".csv";
                var translation = Translation.Read(file);
                if (texts.Value.FindTwiceTranslated(text => LanguagePacker.Find(translation, text)).ToArray() is { Length: > 0 } faults)
                    throw new ContentException($"{file}: These words already stand for others, so they need different ones: " + string.Join(' ', faults));
                archive.Add(name, Encoding.UTF8.GetBytes(texts.Value.WritePack(translation)));
                // The framework has its own messages in Japanese already: they need no translation.
                archive.Add("messages/" + name, Encoding.UTF8.GetBytes(LanguagePacker.WriteMessages(name == "ja.csv" ? null : translation)));
            }
        });

        Product MakeText(string file, Func<string> write) => new(file, digest, () => Encoding.UTF8.GetBytes(write()));
    }

    private static IslandMap ReadIsland(string file)
    {
        try
        {
            return new IslandMap(File.ReadAllText(file));
        }
        catch (FormatException e)
        {
            throw new ContentException($"{file}: {e.Message}");
        }
    }

    /// <summary>The game asks for a list of atlases. As no picture is in one, the list has a single atlas, and that is empty.</summary>
    private Product MakeAtlases() => MakeArchive("image_atlas", tool_, archive =>
    {
        archive.Add("scr.inf", ["0\tempty.txt"]);
        archive.Add("empty.txt", ["0", "0"]);
    });

    private IEnumerable<Product> MakeSets()
    {
        CatalogueRow[] rows = CatalogueRow.Read(Catalogue);
        var works = new Lazy<Work[]>(() => [.. Gallery.All]);
        CheckFolders(rows);
        foreach (IGrouping<string, string> sets in rows.Where(row => !row.Ids.StartsWith('*')).Select(row => row.Set).Distinct()
            .GroupBy(set => GetArchive(set).Archive))
        {
            string name = sets.Key;
            string digest = GetDigest(sets.SelectMany(set => GetFiles("pictures/" + set).Concat(GetFiles("animations/" + set))),
                [tool_, painter_, .. rows.Where(row => sets.Contains(row.Set))]);
            Action<Archive> fill = archive =>
            {
                foreach (string set in sets) new SetPacker(source_, set, rows, works.Value, archive).Pack(GetArchive(set).Suffix);
            };
            Product product = name != Library ? MakeArchive(name, digest, fill) : new Product(name, digest, () =>
            {
                var archive = new Archive();
                fill(archive);
                return archive.Write();
            });
            yield return product with { Works = () => works.Value.Where(work => work.Picture != null && sets.Contains(work.Set)) };
        }
    }

    /// <summary>A file with a wrong name would be left out without a word.</summary>
    private void CheckFolders(CatalogueRow[] rows)
    {
        HashSet<string> known = [.. rows.SelectMany(row => row.Numbers.Select(row.GetFileName).Append(row.Name).Select(name => Path.Combine(row.Set, name)))];
        foreach (string kind in (string[])["pictures", "animations"])
            foreach (string file in GetFiles(kind))
                if (Path.GetRelativePath(Path.Combine(source_, kind), file) is var path && Path.GetDirectoryName(path) != ""
                    && !known.Contains(Path.ChangeExtension(path, null)))
                    throw new ContentException($"{file}: The catalogue has no such set and name.");
    }

    /// <summary>Each sound is a file of its own, as it's read while it plays. The list "snd_first" names those that the title needs.</summary>
    private IEnumerable<Product> MakeSounds()
    {
        string folder = Path.Combine(source_, "sounds"), catalogue = Path.Combine(folder, "catalogue.tsv");
        string[][] rows = [.. File.ReadLines(catalogue).Skip(1).Select(line =>
            line.Split('\t') is { Length: 3 } row ? row
                : throw new ContentException($"{catalogue}: \"{line}\" isn't a number, a name and where it's first heard."))];
        yield return MakeList("snd", rows);
        yield return MakeList("snd_first", rows.Where(row => row[2] == "title"));
        foreach (string[] row in rows)
        {
            string file = Path.Combine(folder, row[1] + ".ogg");
            if (!File.Exists(file)) throw new ContentException($"{catalogue}: There's no recording of {row[1]}; \"sound render\" makes it from its text.");
            yield return new Product($"sound/{row[1]}.ogg", GetDigest([file]), () => File.ReadAllBytes(file));
        }

        Product MakeList(string name, IEnumerable<string[]> list) => new($"sound/{name}.txt", GetDigest([catalogue], tool_),
            () => Encoding.UTF8.GetBytes(string.Join('\n', list.Select(row => $"{row[0]}\t{row[1]}.ogg"))));
    }
}
