/*
 * Writes the layout as lines of text and reads it back, so that Pack can give a picture its former
 * place when full name and size match. SetHint empties the atlas, has ReadHint parse the text and
 * lets RegistHints reserve the places in the search grid. Reset calls RegistHints too, so loaded
 * hints outlast a later reset. In an atlas of type Load, LoadImageFromAtlas makes pictures
 * straight from the hints.
 */
using System.Globalization;
using System.Text;

namespace lumet.tarn.ui;

// A layout written down, so that the next run packs the same way.
public sealed partial class ImageAtlas
{
    /// <summary>
    /// Keyed by full name, width and height, so a picture whose size has changed finds no hint and
    /// is packed afresh.
    /// </summary>
    private readonly Dictionary<string, AtlasRegion> hintRegions_ = [];
    private HeightPoint[] hintHeightMap_ = [];

    private static string GetKey(string name, int width, int height) => name + "," + width + "," + height;

    /// <summary>
    /// The text holds the number of height points, a line x,y for each, the number of regions, then
    /// their lines: a picture "a" of 30 by 20 at 5, 7 with alpha type 1 gives a,5,7,30,20,1.
    /// </summary>
    public string GetHint()
    {
        var text = new StringBuilder();
        text.Append(heightMap_.Length);
        foreach (HeightPoint p in heightMap_) text.Append('\n').Append(p.X).Append(',').Append(p.Y);
        // Collected apart, because the count goes before these lines and is known only after the
        // loop.
        var lines = new StringBuilder();
        int count = 0;
        foreach ((Image image, AtlasRegion r) in regions_)
        {
            if (image.name_ == "")
            {
                if (Config.PRINT) Log.Info("GetHint : 名前が設定されてないイメージがあります");
                continue;
            }
            count++;
            (int x, int y) = r.Valid ? (r.X, r.Y) : (-1, -1);
            lines.Append('\n').Append(GetKey(image.GetFullName(), x, y)).Append(',').Append(r.Width).Append(',').Append(r.Height)
                .Append(',').Append(image.GetAlphaType());
        }
        return text.Append('\n').Append(count).Append(lines).ToString();
    }

    public void SetHint(string data) => SetHint(data, null);

    /// <summary>Takes over a layout. The atlas is emptied first. A layout that can't be read counts as none.</summary>
    public void SetHint(string data, string[]? excludeFiles)
    {
        // Emptied before Reset, which would otherwise register the old hints again.
        hintRegions_.Clear();
        hintHeightMap_ = [];
        Reset();
        try
        {
            ReadHint(data, excludeFiles ?? []);
        }
        catch (Exception e) when (e is FormatException or IndexOutOfRangeException or OverflowException)
        {
            Log.Error("SetHint", e);
            // Reading may have stopped halfway, so the hints taken so far are dropped too.
            hintRegions_.Clear();
            hintHeightMap_ = [];
            Reset();
            return;
        }
        RegistHints();
    }

    private void ReadHint(string data, string[] excludeFiles)
    {
        var excluded = new HashSet<string>();
        foreach (string file in excludeFiles)
        {
            excluded.Add(file);
            if (!file.Contains('.')) excluded.Add(file + ".png");
        }
        string[] lines = data.Split('\n');
        int points = Number(lines[0]);
        // Checked before the array is made, so that a bad count can't cause a huge allocation.
        if (points < 0 || points >= lines.Length) throw new FormatException("The hint ends early.");
        hintHeightMap_ = new HeightPoint[points];
        for (int i = 0; i < points; i++)
        {
            string[] point = lines[i + 1].Split(',');
            hintHeightMap_[i] = new HeightPoint(Number(point[0]), Number(point[1]));
        }
        int count = Number(lines[points + 1]);
        for (int i = 0; i < count; i++)
        {
            string[] f = lines[points + 2 + i].Split(',');
            // An excluded file matches by its full name or by the part after the last slash.
            if (excluded.Contains(f[0]) || excluded.Contains(f[0][(f[0].LastIndexOfAny(['/', '\\']) + 1)..])) continue;
            // This is the key that GetKey builds from name and size; a later line with the same
            // key replaces the earlier one.
            hintRegions_[f[0] + "," + f[3] + "," + f[4]] = new AtlasRegion(this)
            {
                X = Number(f[1]),
                Y = Number(f[2]),
                Width = Number(f[3]),
                Height = Number(f[4]),
                AlphaType = f.Length > 5 ? Number(f[5]) : 0,
                Hint = true,
            };
        }
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private void RegistHints()
    {
        // IsFree treats a hinted region as taken even before its picture arrives, which keeps
        // other pictures off its place.
        foreach (AtlasRegion region in hintRegions_.Values)
            if (region.X != -1) RegistBSP(region);
        // The saved map may have another length if the atlas width differs; points beyond the
        // shorter one stay as they are.
        for (int i = 0; i < Math.Min(hintHeightMap_.Length, heightMap_.Length); i++) heightMap_[i].Set(hintHeightMap_[i].X, hintHeightMap_[i].Y);
    }

    /// <summary>The picture of a file without decoding it, or null when this atlas hasn't got it.</summary>
    public Image? LoadImageFromAtlas(string file, byte[] data)
    {
        if (type_ != Types.Load || imgAtlas_?.image_ == null) return null;
        int[] size = Image.GetAreaSize(data);
        if (!hintRegions_.TryGetValue(GetKey(file, size[0], size[1]), out AtlasRegion? hint) || hint.X == -1) return null;
        // The constructor takes over the size of the whole atlas texture, so the hint's size has
        // to replace it.
        var image = new Image(imgAtlas_.image_) { width_ = hint.Width, height_ = hint.Height, imageAtlasId_ = id_ };
        image.SetName(file);
        image.SetAlphaType(hint.AlphaType);
        var region = new AtlasRegion(this)
        {
            Image = image,
            X = hint.X,
            Y = hint.Y,
            Width = hint.Width,
            Height = hint.Height,
            AlphaType = hint.AlphaType,
            Valid = true,
            Hint = true,
        };
        regions_[image] = region;
        image.atlasRegion_ = region;
        RegistBSP(region);
        return image;
    }
}
