/*
 * Turns the catalogue line of a picture into an Image and looks after the archives that pictures
 * are read from. LoadImageLine has ReadOptions parse the line, then takes the picture from a
 * record, a folder or, through ReadImage, the open archive, and copies the options onto it.
 * PackAtlases runs later, since it groups the pictures by the atlas number set there.
 * StartAsyncTask is the slicing loop for both loading and disposing. The static constructor
 * connects Image.FileReader to the archives in jarCache_, which stay open until CloseJarCache
 * empties it.
 */
using System.Globalization;
using lumet.tarn.io;

namespace lumet.tarn.ui;

// Pictures: the options of their catalogue lines, and when they are in memory.
public sealed partial class ResourceManager
{
    private const int ResidencyTime = 200;

    /// <summary>
    /// Atlas is −1 when the line asks for none, because 0 is a number that "@" gives. Width 0 means
    /// that the line names no size.
    /// </summary>
    private struct ImageOptions
    {
        public Image.Format Format;
        public Image.Filter Filter;
        public bool Raw, FromFolder;
        public string? Palette;
        public int RenderQueue, Atlas, Width, Height;
    }

    private static ImageOptions ReadOptions(string[] line)
    {
        var options = new ImageOptions { Format = Image.Format.Default, Filter = Image.Filter.Default, Atlas = -1 };
        for (int i = 1; i < line.Length; i++)
        {
            // The lower-case form is for comparing; a palette's name is kept as it was written.
            string option = line[i].Trim(), lower = option.ToLowerInvariant();
            switch (lower)
            {
                case "bin": options.Raw = true; break;
                case "res": options.FromFolder = true; break;
                case "pt": options.Filter = Image.Filter.Point; break;
                case "bi": options.Filter = Image.Filter.Bilinear; break;
                case "tri": options.Filter = Image.Filter.Trilinear; break;
                case "24": options.Format = Image.Format.RGB24; break;
                case "565": options.Format = Image.Format.RGB565; break;
                case "32": options.Format = Image.Format.ARGB32; break;
                case "4444": options.Format = Image.Format.ARGB4444; break;
                default:
                    if (!ReadValue(ref options, option, lower) && Config.PRINT)
                        Log.Info("ｲﾒｰｼﾞのｵﾌﾟｼｮﾝが[bin][res][pt][bi][tri][24][32][565][4444][*.pal][q][@]のどれにも当てはまりません:" + string.Join(",", line));
                    break;
            }
        }
        return options;
    }

    /// <summary>
    /// Answers true also for an option that's understood but doesn't apply. The order of the tests
    /// counts: "box.pal" has an x, but must be taken as a palette. A number that can't be parsed
    /// throws, and LoadLine then logs the line as failed.
    /// </summary>
    private static bool ReadValue(ref ImageOptions options, string option, string lower)
    {
        if (lower.EndsWith(".pal")) options.Palette = option;
        else if (lower.StartsWith("q+") || lower.StartsWith("q-")) options.RenderQueue = Parse(lower.AsSpan(1));
        else if (lower.StartsWith('@')) options.Atlas = lower == "@" ? 0 : Parse(lower.AsSpan(1));
        else if (lower.IndexOf('x') is var by and > 0)
        {
            // A size with an e counts in English only: "160x120,e320x240" gives 320 by 240 there
            // and 160 by 120 elsewhere. In "e320x240" the x is at 4 and the number starts at 1, so
            // three characters make the width.
            bool english = lower[0] == 'e';
            if (english && !Language.English()) return true;
            int from = english ? 1 : 0;
            (options.Width, options.Height) = (Parse(lower.AsSpan(from, by - from)), Parse(lower.AsSpan(by + 1)));
        }
        // An option such as "a1" tells how the picture moves in pop-ups: the game reads it itself.
        else return lower.Length > 1 && lower[0] == 'a' && char.IsAsciiDigit(lower[1]);
        return true;

        static int Parse(ReadOnlySpan<char> text) => int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
    }

    private Image? LoadImageLine(JarInflater jar, string file, string[] line)
    {
        ImageOptions options = ReadOptions(line);
        Image? image;
        if (rsId_ != -1) image = new Image(rsId_, rcId_, file, options.Palette, options.Format, options.Filter);
        else if (options.FromFolder) image = new Image(directory_ + file, options.Format, options.Filter);
        else image = ReadImage(jar, file, options);
        if (image == null) return null;
        if (options.Width > 0) image.SetStandardResolution(options.Width, options.Height);
        image.Resource = this;
        image.useBin_ = options.Raw;
        image.renderQueue_ = options.RenderQueue;
        image.imageAtlasId_ = options.Atlas;
        if ((recordNameBits_ & 1) != 0) image.SetName(file);
        return image;
    }

    private Image? ReadImage(JarInflater jar, string file, ImageOptions options)
    {
        // While the first archive is loading, a missing file is an error that LoadLine logs; after
        // that it only gives null.
        if (jar.GetData(file) is not { } data) return loaded_ ? null : throw new FileNotFoundException(file);
        var atlases = ImageAtlasManager.GetInstance();
        // Atlases are asked by folder and name first, then by name alone. A hit returns at once,
        // so the line's palette, format and filter aren't applied to it.
        if (!options.Raw && ((folderName_ == null ? null : atlases.LoadImageFromAtlas(folderName_ + "/" + file, data))
            ?? atlases.LoadImageFromAtlas(file, data)) is { } ready)
            return ready;
        // The palette is written into the file's bytes, so this has to come before decoding. If
        // the archive lacks it, the data stays as it is.
        if (options.Palette != null && jar.GetData(options.Palette) is { } palette) data = Image.OverwritePaletteData(data, palette);
        if (options.Raw) return new Image(data, options.Format, options.Filter);
        Image image = LoadImage(data, options.Format, options.Filter);
        // When LoadImage can't read the data, it returns a picture of one transparent pixel. Here that counts as a failure.
        if (image.Width != 1 || image.Height != 1 || Image.GetAreaSize(data) is [1, 1]) return image;
        image.Dispose();
        throw new InvalidDataException("This picture can't be read.");
    }

    /// <summary>Joins pictures into large ones, where their catalogue lines ask for it.</summary>
    private void PackAtlases()
    {
        var atlases = ImageAtlasManager.GetInstance();
        if (!atlases.IsEnable()) return;
        // Sorted, so that the groups are packed in ascending order of their numbers.
        var groups = new SortedDictionary<int, List<Image>>();
        foreach (Image? image in img)
        {
            // LoadStart comes here after each archive, so pictures that have a region already are
            // left out.
            if (image is not { imageAtlasId_: not -1, atlasRegion_: null }) continue;
            if (!groups.TryGetValue(image.imageAtlasId_, out List<Image>? group)) groups[image.imageAtlasId_] = group = [];
            group.Add(image);
        }
        foreach ((int atlas, List<Image> group) in groups) UiThread.Run(() => atlases.ImageToAtlas(atlas, size: -1, [.. group], null));
    }

    /// <summary>Calls the step with 0, 1, 2 … until it answers false, on the engine thread and in slices of so many milliseconds.</summary>
    public static void StartAsyncTask(int yieldTime, Func<int, bool> method)
    {
        // Lives outside of Slice, so that each slice goes on where the last one stopped. The
        // caller waits until the step has answered false.
        int index = 0;
        while (UiThread.Run(Slice))
        {
        }

        bool Slice()
        {
            long start = java.lang.JSystem.CurrentTimeMillis();
            // The clock is read after a step, so a slice does at least one and may run over. With
            // 150 ms and steps of 60 ms it ends after the third, at 180.
            while (method(index++))
                if (java.lang.JSystem.CurrentTimeMillis() - start >= yieldTime) return true;
            return false;
        }
    }

    // Archives from which pictures are read again when they're needed; they stay open until the frame is drawn

    private static readonly List<(int RsId, int RcId, JarInflater Jar)> jarCache_ = [];

    /// <summary>
    /// An rsId of −1 marks a picture that isn't from a record: it's read by its path instead.
    /// </summary>
    static ResourceManager() => Image.FileReader = (rsId, rcId, file) => rsId == -1 ? AssetReader.GetData(file) : OpenJarCache(rsId, rcId).GetData(file);

    /// <summary>
    /// The archive belongs to the cache. A caller that closed it would leave a closed one here for
    /// the next.
    /// </summary>
    public static JarInflater OpenJarCache(int rsId, int rcId)
    {
        foreach ((int rs, int rc, JarInflater jar) in jarCache_)
            if (rs == rsId && rc == rcId) return jar;
        var opened = new JarInflater(ReadRecord(rsId, rcId));
        jarCache_.Add((rsId, rcId, opened));
        return opened;
    }

    public static void CloseJarCache()
    {
        for (int i = jarCache_.Count - 1; i >= 0; i--) jarCache_[i].Jar.Close();
        // Without this, OpenJarCache would go on handing out closed archives.
        jarCache_.Clear();
    }
}
