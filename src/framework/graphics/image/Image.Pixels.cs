/*
 * Moves pixels between the texture, which holds them as R, G, B, A bytes, and callers, who use
 * packed ARGB ints or Vector4 colours. Block reads go through GetARGBPixels and block writes
 * through SetARGBPixels; these two move to the UI thread themselves, so the methods built on them
 * only convert or reorder. It also sorts a picture by its alpha values and keeps the answer in
 * alphaType_. Without a texture, writes do nothing and reads give white, an empty array or the
 * caller's own array.
 */
using System.Buffers;
using Vector4 = System.Numerics.Vector4;

namespace lumet.tarn.ui;

// Reading and writing pixels. Reads follow a picture into its atlas, writes don't.
public sealed partial class Image
{
    public const int ALPHATYPE_OPAQUE = 0;
    /// <summary>Pixels are either opaque or fully transparent.</summary>
    public const int ALPHATYPE_ALPHATEST = 1;
    /// <summary>No pixel is opaque.</summary>
    public const int ALPHATYPE_TRANSPARENT = 2;
    /// <summary>Opaque and half-transparent pixels.</summary>
    public const int ALPHATYPE_OPATRANS = 3;

    /// <summary>
    /// An alphaType_ of -1 means not determined yet; GetAlphaType then looks at the pixels and
    /// stores what it finds.
    /// </summary>
    internal int alpha_ = 255, alphaType_ = -1, transparentColor_;

    public int Alpha => alpha_;

    public void SetAlphaType(int type) => alphaType_ = type;

    public int GetAlphaType()
    {
        // A picture-wide alpha below 255 decides alone and isn't stored: 0 gives
        // ALPHATYPE_ALPHATEST, 1 to 254 ALPHATYPE_TRANSPARENT.
        if (alpha_ < 255) return alpha_ == 0 ? ALPHATYPE_ALPHATEST : ALPHATYPE_TRANSPARENT;
        if (alphaType_ != -1) return alphaType_;
        alphaType_ = ALPHATYPE_OPAQUE;
        if (image_ == null) return alphaType_;
        if (!UiThread.IsHere) UiThread.Run(() => { alphaType_ = Classify(ReadOwn()); });
        else alphaType_ = Classify(ReadOwn());
        return alphaType_;
    }

    /// <summary>
    /// Needs a texture, and reads this picture's own one without following it into an atlas.
    /// </summary>
    private byte[] ReadOwn()
    {
        byte[] pixels = new byte[image_!.Width * image_.Height * 4];
        image_.Read(0, 0, image_.Width, image_.Height, pixels);
        return pixels;
    }

    private static int Classify(ReadOnlySpan<byte> rgba)
    {
        // Only the fourth byte of each pixel counts. Alphas 0 and 255 give ALPHATYPE_ALPHATEST,
        // 128 and 255 ALPHATYPE_OPATRANS, 0 and 128 ALPHATYPE_TRANSPARENT.
        bool clear = false, half = false, opaque = false;
        for (int i = 3; i < rgba.Length; i += 4)
        {
            // An alpha of 2 of 255 is less than a hundredth: such a pixel counts as fully transparent.
            if (rgba[i] <= 2) clear = true;
            else if (rgba[i] == 255) opaque = true;
            else half = true;
        }
        return !half ? clear ? ALPHATYPE_ALPHATEST : ALPHATYPE_OPAQUE : opaque ? ALPHATYPE_OPATRANS : ALPHATYPE_TRANSPARENT;
    }

    /// <summary>
    /// Turns a place in this picture into the place in the texture that holds it, adding the
    /// region's offset at each step: (3, 4) in a region at (100, 50) becomes (103, 54). An atlas
    /// that refers to itself ends the loop.
    /// </summary>
    private Image Follow(ref int x, ref int y)
    {
        Image image = this;
        while (image.atlasRegion_ is { Valid: true, Atlas.imgAtlas_: { } atlas } region && atlas != image)
        {
            x += region.X;
            y += region.Y;
            image = atlas;
        }
        return image;
    }

    public Vector4 GetPixel(int x, int y)
    {
        Image image = Follow(ref x, ref y);
        if (image.image_ == null) return Vector4.One;
        Span<byte> p = stackalloc byte[4];
        // The limits are those of the texture that Follow ended at, not of the region within it.
        image.image_.Read(Math.Clamp(x, 0, image.image_.Width - 1), Math.Clamp(y, 0, image.image_.Height - 1), 1, 1, p);
        return new Vector4(p[0], p[1], p[2], p[3]) / 255;
    }

    public int GetARGBPixel(int x, int y) => Graphics.ColorToArgb(GetPixel(x, y));

    /// <summary>Reads a block of pixels as ARGB, top row first, into the array from index off on, or into a new array when none is given.</summary>
    public int[] GetARGBPixels(int x, int y, int w, int h, int[]? pixels = null, int off = 0)
    {
        // This comes before Follow because the repeated call follows again; the other way round,
        // the region's offset would be added twice.
        if (!UiThread.IsHere) return UiThread.Run(() => GetARGBPixels(x, y, w, h, pixels, off));
        Image image = Follow(ref x, ref y);
        if (image.image_ == null) return pixels ?? [];
        pixels ??= new int[off + w * h];
        // A rented array can be longer than asked for, so the loop counts to w * h and not to its
        // length.
        byte[] rgba = ArrayPool<byte>.Shared.Rent(w * h * 4);
        image.image_.Read(x, y, w, h, rgba);
        // Bytes 10, 20, 30, 255 become 0xFF0A141E.
        for (int i = 0, p = 0; i < w * h; i++, p += 4) pixels[off + i] = rgba[p + 3] << 24 | rgba[p] << 16 | rgba[p + 1] << 8 | rgba[p + 2];
        ArrayPool<byte>.Shared.Return(rgba);
        return pixels;
    }

    public int[] GetRGBPixels(int x, int y, int w, int h, int[]? pixels, int off)
    {
        pixels = GetARGBPixels(x, y, w, h, pixels, off);
        // The check against the length matters without a texture, when the array may be empty.
        for (int i = off; i < off + w * h && i < pixels.Length; i++) pixels[i] |= Graphics.BLACK;
        return pixels;
    }

    public Vector4[] GetPixels(int x, int y, int w, int h, Vector4[]? pixels, int off)
    {
        int[] argb = GetARGBPixels(x, y, w, h);
        // An empty array means no texture or an empty block, so the caller's array goes back
        // untouched.
        if (argb.Length == 0) return pixels ?? [];
        pixels ??= new Vector4[off + w * h];
        for (int i = 0; i < argb.Length; i++) pixels[off + i] = Graphics.ArgbToColor(argb[i]);
        return pixels;
    }

    /// <summary>
    /// Takes w * h values from index off on, top row first, and replaces alpha as well instead of
    /// blending.
    /// </summary>
    public void SetARGBPixels(int x, int y, int w, int h, int[] pixels, int off)
    {
        if (image_ == null) return;
        if (!UiThread.IsHere)
        {
            UiThread.Run(() => SetARGBPixels(x, y, w, h, pixels, off));
            return;
        }
        byte[] rgba = ArrayPool<byte>.Shared.Rent(w * h * 4);
        for (int i = 0, p = 0; i < w * h; i++, p += 4)
        {
            int argb = pixels[off + i];
            rgba[p] = (byte)(argb >> 16);
            rgba[p + 1] = (byte)(argb >> 8);
            rgba[p + 2] = (byte)argb;
            rgba[p + 3] = (byte)(argb >>> 24);
        }
        // Cut to the block's size, as the rented array may have old bytes behind it.
        image_.Update(x, y, w, h, rgba.AsSpan(0, w * h * 4));
        ArrayPool<byte>.Shared.Return(rgba);
    }

    /// <summary>Reads a block of pixels, bottom row first; null without a texture.</summary>
    public Vector4[]? GetNativePixels(int x, int y, int w, int h)
    {
        Vector4[] pixels = GetPixels(x, y, w, h, pixels: null, 0);
        return pixels.Length == 0 ? null : TurnRows(pixels, w, h);
    }

    private static Vector4[] TurnRows(Vector4[] pixels, int w, int h)
    {
        // Row y goes to row h - 1 - y, so of three rows the first and last change places. Turning
        // twice restores the order, which lets reading and writing share this.
        var turned = new Vector4[w * h];
        for (int y = 0; y < h; y++) Array.Copy(pixels, y * w, turned, (h - 1 - y) * w, w);
        return turned;
    }

    public void Clear(int color) => Clear(0, 0, width_, height_, color);

    public void Clear(int x, int y, int w, int h, int color)
    {
        if (image_ == null || w <= 0 || h <= 0) return;
        int[] pixels = new int[w * h];
        Array.Fill(pixels, color);
        SetARGBPixels(x, y, w, h, pixels, 0);
    }

    public void EraseColor(int color) => Clear(color);

    // Offered, but not used by this game.

    public int TransparentColor
    {
        get => transparentColor_;
        set => transparentColor_ = value;
    }

    /// <summary>Does nothing, as changed pixels reach the graphics card at once.</summary>
    public void Apply() { }
}
