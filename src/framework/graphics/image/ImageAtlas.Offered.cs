/*
 * Swaps in a finished atlas picture with its layout, and exports or measures what an atlas holds.
 * Load relies on SetHint for the layout; GetPng and GetAtlasInfo go through the regions and count
 * only valid ones as occupying pixels.
 */
namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class ImageAtlas
{
    /// <summary>Takes over the picture and the layout of an atlas that was made in advance.</summary>
    public void Load(Image image, string hint, string[]? excludeFiles)
    {
        // The atlas owns its picture: the old one is disposed here, the new one in Dispose.
        imgAtlas_?.Dispose();
        imgAtlas_ = image;
        image.SetName("ImageAtlas" + id_);
        type_ = Types.Load;
        SetHint(hint, excludeFiles);
        // With change_ unset, Compaction leaves the loaded layout alone.
        change_ = reservedApply_ = false;
    }

    public byte[] GetPng() => GetPng(false);

    /// <summary>The atlas as a PNG file, trimmed to what is used.</summary>
    public byte[] GetPng(bool trim)
    {
        int width = trim ? 0 : imgAtlas_!.width_, height = trim ? 0 : imgAtlas_!.height_;
        foreach (AtlasRegion r in regions_.Values)
        {
            // Only the right and lower edges are trimmed: a region at X 10 with width 20 needs 30
            // columns.
            if (!trim || !r.Valid) continue;
            width = Math.Max(width, r.X + r.Width);
            height = Math.Max(height, r.Y + r.Height);
        }
        if (width == 0 || height == 0) return GetPng(false);
        byte[] pixels = new byte[width * height * 4];
        imgAtlas_!.image_!.Read(0, 0, width, height, pixels);
        return Texture.EncodePng(pixels, width, height);
    }

    public Image? GetImage() => imgAtlas_;

    /// <summary>
    /// Rectangles that merely adjoin don't hit: 0 with width 10 ends at 9, short of 10.
    /// </summary>
    public static bool CheckHitRect(int x1, int y1, int w1, int h1, int x2, int y2, int w2, int h2) =>
        x2 + w2 - 1 >= x1 && y2 + h2 - 1 >= y1 && x1 + w1 - 1 >= x2 && y1 + h1 - 1 >= y2;

    public void GetAtlasInfo(out int totalPixels, out int usedPixels, out int fragmentPixels, out int totalImages, out int atlasImages)
    {
        totalPixels = imgAtlas_ == null ? 0 : imgAtlas_.width_ * imgAtlas_.height_;
        usedPixels = fragmentPixels = atlasImages = 0;
        totalImages = regions_.Count;
        foreach (AtlasRegion r in regions_.Values)
        {
            if (!r.Valid) continue;
            usedPixels += r.Width * r.Height;
            atlasImages++;
        }
        // Counts only the places of removed pictures, not room that was never used.
        foreach (AtlasRegion s in spaces_) fragmentPixels += s.Width * s.Height;
    }
}
