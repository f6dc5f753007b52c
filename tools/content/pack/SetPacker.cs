using System.Buffers.Binary;
using System.Globalization;
using painter;

namespace content.pack;

/// <summary>
/// Makes the pictures, animations and catalogues of one resource set. What has no file in <c>content/pictures/SET</c> or
/// <c>content/animations/SET</c> comes from the painter, and what the painter lacks gets a placeholder.
/// </summary>
internal sealed class SetPacker
{
    /// <summary>Sheets are laid out within this width where possible.</summary>
    private const int SheetWidth = 256;

    private readonly string set_, pictures_, animations_;
    /// <summary>
    /// An option behind each name in the list of the framework's own pictures. It tells the game to keep the picture's file in memory, so that a picture
    /// that was unloaded can be decoded again. Empty for other sets.
    /// </summary>
    private readonly string kept_;
    private readonly CatalogueRow[] rows_;
    private readonly Dictionary<string, Work> pictureWorks_, animationWorks_;
    private readonly Archive archive_;
    private readonly SortedDictionary<int, string> pictureLines_ = [], animationLines_ = [];
    private readonly Dictionary<string, (int Id, int Width, int Height)> sizes_ = [];
    private readonly HashSet<int> taken_ = [];

    public SetPacker(string source, string set, CatalogueRow[] rows, IEnumerable<Work> works, Archive archive)
    {
        set_ = set;
        kept_ = set == ContentBuild.Library ? ",bin" : "";
        (pictures_, animations_) = (Path.Combine(source, "pictures", set), Path.Combine(source, "animations", set));
        rows_ = [.. rows.Where(row => row.Set == set)];
        pictureWorks_ = works.Where(work => work.Set == set && work.Picture != null).ToDictionary(work => work.Id);
        animationWorks_ = works.Where(work => work.Set == set && work.Picture == null).ToDictionary(work => work.Id);
        archive_ = archive;
        foreach (CatalogueRow row in rows_.Where(row => row.IsPicture)) taken_.UnionWith(row.Numbers);
    }

    /// <summary>The rows of the catalogue for which nobody has made anything yet.</summary>
    public IEnumerable<CatalogueRow> Missing => rows_.Where(row => row.Numbers.Any()
        ? !row.Numbers.Any(id => HasArt(row, $"{id}", row.GetFileName(id)))
        : !row.Ids.StartsWith('*') && !HasArt(row, row.Ids, row.Name));

    /// <summary>Whether somebody has made the picture or animation with this number. Others in the same row of the catalogue don't count.</summary>
    public bool HasArt(bool isPicture, int id) =>
        Array.Find(rows_, row => row.IsPicture == isPicture && row.Numbers.Contains(id)) is { } row && HasArt(row, $"{id}", row.GetFileName(id));

    private bool HasArt(CatalogueRow row, string id, string file) => row.IsClear || File.Exists(Path.Combine(pictures_, file + ".png"))
        || !row.IsPicture && File.Exists(Path.Combine(animations_, file + ".txt"))
        || (row.IsPicture ? pictureWorks_ : animationWorks_).ContainsKey(id);

    /// <param name="suffix">what the names of the lists end with where one archive has several sets</param>
    public void Pack(string suffix = "")
    {
        CheckWorks();
        foreach (CatalogueRow row in rows_.Where(row => row.IsPicture))
            if (row.Numbers.Any()) PackPictures(row);
            else PackFile(row);
        foreach (CatalogueRow row in rows_.Where(row => !row.IsPicture)) PackAnimations(row);
        foreach (string language in painter.ui.Words.Languages) Gallery.Translate(language, works => PackWords(language, works));
        if (pictureLines_.Count + animationLines_.Count == 0) return;
        archive_.Add($"img{suffix}.inf", pictureLines_.Select(line => $"{line.Key}\t{line.Value}"));
        archive_.Add($"seb{suffix}.inf", animationLines_.Select(line => $"{line.Key}\t{line.Value}"));
    }

    /// <summary>Of two files with one name the game takes that in the folder of its language.</summary>
    private void PackWords(string language, IEnumerable<Work> works)
    {
        foreach (Work work in works.Where(work => work.Set == set_))
        {
            int id = int.Parse(work.Id, CultureInfo.InvariantCulture);
            CatalogueRow row = rows_.First(row => row.IsPicture == (work.Picture != null) && row.Numbers.Contains(id));
            string file = row.GetFileName(id);
            // What was drawn by hand stays as it is.
            if (File.Exists(Path.Combine(pictures_, file + ".png"))) continue;
            if (work.Picture != null)
            {
                archive_.Add($"{language}/{file}.png", work.Picture());
                continue;
            }
            (Animation animation, byte[]? sheet) = Play(row, work);
            if (sheet != null) archive_.Add($"{language}/{file}-sheet.png", sheet);
            archive_.Add($"{language}/{file}.seb", animation.Write(name => FindPicture(file, name)));
        }
    }

    private void CheckWorks()
    {
        foreach (Work work in pictureWorks_.Values.Concat(animationWorks_.Values))
            if (!rows_.Any(row => row.IsPicture == (work.Picture != null) && (row.Ids == work.Id || row.Numbers.Any(id => $"{id}" == work.Id))))
                throw new ContentException(
                    $"{set_}: the painter has a{(work.Picture != null ? " picture" : "n animation")} {work.Id} "
                    + "that content/pictures/catalogue.tsv doesn't name: add it to a range there.");
    }

    // Pictures

    private byte[]? GetPicture(string id, string file)
    {
        string path = Path.Combine(pictures_, file + ".png");
        return File.Exists(path) ? ReadPng(path) : pictureWorks_.GetValueOrDefault(id)?.Painted;
    }

    private static byte[] ReadPng(string path) =>
        File.ReadAllBytes(path) is { Length: > 24 } png && png.AsSpan(1, 3).SequenceEqual("PNG"u8) ? png
            : throw new ContentException($"{path}: This is no PNG.");

    /// <summary>A file that code reads by its name.</summary>
    private void PackFile(CatalogueRow row)
    {
        if (GetPicture(row.Ids, row.Name) is { } data) archive_.Add(row.Ids, data);
    }

    private void PackPictures(CatalogueRow row)
    {
        bool missing = false;
        foreach (int id in row.Numbers)
        {
            string file = row.GetFileName(id);
            if (GetPicture($"{id}", file) is { } data)
            {
                AddPicture(id, file, data, row.Options);
                continue;
            }
            // One placeholder serves all pictures of a range that nobody has made.
            if (!missing) archive_.Add(row.Name + ".png", MakePlate(row, row.Ids).ToPng());
            missing = true;
            pictureLines_[id] = row.Name + ".png" + kept_ + Join(row.Options);
        }
    }

    private void AddPicture(int id, string file, byte[] png, string options)
    {
        archive_.Add(file + ".png", png);
        pictureLines_[id] = file + ".png" + kept_ + Join(options);
        // Width and height stand at the same place in every PNG file.
        sizes_[file] = sizes_[$"{id}"] = (id, BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(16)), BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(20)));
    }

    private static string Join(string options) => options == "" ? "" : "," + options;

    private Canvas MakePlate(CatalogueRow row, string ids)
    {
        (int width, int height) = row.Size;
        if (row.IsClear) return new Canvas(width, height);
        return Placeholder.Paint(width, height, $"{set_} {ids.Split(',', '-')[0]}");
    }

    // Animations

    private void PackAnimations(CatalogueRow row)
    {
        bool missing = false;
        foreach (int id in row.Numbers)
        {
            string file = row.GetFileName(id);
            if (GetAnimation(row, id, file) is { } own)
            {
                Add(file, own.Animation, own.Sheet);
                animationLines_[id] = file + ".seb";
                continue;
            }
            if (!missing) Add(row.Name, Spread(row, row.FrameCount, row.LayerCount, _ => (0, 0), row.Size), MakePlate(row, row.Ids).ToPng());
            missing = true;
            animationLines_[id] = row.Name + ".seb";
        }

        void Add(string file, Animation animation, byte[]? sheet)
        {
            string sheetName = file + "-sheet";
            if (sheet != null) AddPicture(GetFreePicture(), sheetName, sheet, row.Options);
            archive_.Add(file + ".seb", AnimationRules.Check($"{set_} {file}", animation, GetSize).Write(name => FindPicture(file, name)));

            (int, int)? GetSize(string name) => sizes_.TryGetValue(name == Animation.Sheet ? sheetName : name, out var size) ? (size.Width, size.Height) : null;
        }
    }

    private (Animation Animation, byte[]? Sheet)? GetAnimation(CatalogueRow row, int id, string file)
    {
        string text = Path.Combine(animations_, file + ".txt"), picture = Path.Combine(pictures_, file + ".png");
        byte[]? sheet = File.Exists(picture) ? ReadPng(picture) : null;
        if (File.Exists(text)) return (AnimationText.Read(text, File.ReadAllText(text)), sheet);
        if (sheet != null) return (Spread(row, row.FrameCount, row.LayerCount, GetColumns(row, sheet), row.Size), sheet);
        return animationWorks_.TryGetValue($"{id}", out Work? work) ? Play(row, work) : null;
    }

    private static (Animation Animation, byte[]? Sheet) Play(CatalogueRow row, Work work) =>
        work.Frames is { } frames ? LaySheet(row, frames()) : (work.Animation!(), work.Sheet?.Invoke());

    /// <summary>The cells of a drawn sheet: frame after frame, in rows.</summary>
    private static Func<int, (int U, int V)> GetColumns(CatalogueRow row, byte[] png)
    {
        int columns = Math.Max(1, BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(16)) / row.Size.Width);
        return frame => (frame % columns * row.Size.Width, frame / columns * row.Size.Height);
    }

    /// <summary>An animation that shows one cell of its sheet in each frame, at the place that the catalogue tells.</summary>
    private static Animation Spread(CatalogueRow row, int frames, int layers, Func<int, (int U, int V)> cut, (int Width, int Height) size)
    {
        var animation = new Animation(frames);
        (int x, int y) = row.GetOffset(size.Width, size.Height);
        for (int i = 0; i < layers; i++)
            animation.Add([.. Enumerable.Range(0, frames).Select(cut)
                .Select(at => (Key?)new Key(0, Animation.Sheet, x, y, size.Width, size.Height, at.U, at.V))]);
        return animation;
    }

    private static (Animation, byte[]) LaySheet(CatalogueRow row, Canvas[] frames)
    {
        int width = frames.Max(frame => frame.W), height = frames.Max(frame => frame.H), columns = Math.Clamp(SheetWidth / width, 1, frames.Length);
        var sheet = new Canvas(columns * width, (frames.Length + columns - 1) / columns * height);
        var animation = new Animation(frames.Length);
        for (int i = 0; i < frames.Length; i++) sheet.Draw(frames[i], i % columns * width, i / columns * height);
        // Each frame of the animation keeps its own size: the game places texts and buttons by that size.
        return (animation.Add([.. frames.Select((frame, i) =>
        {
            (int x, int y) = row.GetOffset(frame.W, frame.H);
            return (Key?)new Key(0, Animation.Sheet, x, y, frame.W, frame.H, i % columns * width, i / columns * height);
        })]), sheet.ToPng());
    }

    private int GetFreePicture()
    {
        int id = 0;
        while (!taken_.Add(id)) id++;
        return id;
    }

    private int FindPicture(string file, string name)
    {
        if (name == Animation.Sheet) name = file + "-sheet";
        if (sizes_.TryGetValue(name, out var known)) return known.Id;
        if (int.TryParse(name, CultureInfo.InvariantCulture, out int id) && pictureLines_.ContainsKey(id)) return id;
        return pictureLines_.Where(line => line.Value == name + ".png" + kept_).Select(line => (int?)line.Key).FirstOrDefault()
            ?? throw new ContentException($"{set_} {file}: there's no picture \"{name}\" in this set.");
    }
}
