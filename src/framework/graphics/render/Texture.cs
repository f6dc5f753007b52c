using System.Buffers;
using lumet.host;
using SkiaSharp;

namespace lumet.tarn.ui;

/// <summary>
/// A picture on the graphics card: a plain texture, or a target that can also be drawn into. Pixels go in and out as
/// red, green, blue, alpha bytes with the top row first. Small pictures share the card's texture with others, until somebody
/// changes them.
/// </summary>
public sealed class Texture : IDisposable
{
    private readonly int generation_ = Platform.Generation;
    private bool smooth_, repeat_;
    private TextureSheet? sheet_;
    private SeenPixels? seen_;

    private Texture(int width, int height, Image.Format format, Image.Filter filter, bool target)
    {
        Width = width;
        Height = height;
        Format = format;
        Filter = filter;
        IsTarget = target;
        smooth_ = filter > Image.Filter.Point;
    }

    /// <summary>
    /// The host's number of the texture; 0 once disposed. It changes when the texture is made anew: by <see cref="SetFilter"/>, <see cref="SetRepeat"/> and
    /// <see cref="Resize"/>, and by <see cref="Update"/> if the picture shares a texture with others.
    /// </summary>
    public int Id { get; private set; }
    public int Width { get; private set; }
    public int Height { get; private set; }
    /// <summary>Where the picture begins in the card's texture, from the upper left corner, and how large that texture is.</summary>
    public int SheetX { get; private set; }
    public int SheetY { get; private set; }
    public int SheetWidth => sheet_?.Width ?? Width;
    public int SheetHeight => sheet_?.Height ?? Height;
    public bool IsTarget { get; }
    /// <summary>The format that was asked for. The card always holds 32 bits; a format without alpha stays opaque.</summary>
    public Image.Format Format { get; }
    public Image.Filter Filter { get; private set; }
    public bool HasAlpha => Format is not (Image.Format.RGB24 or Image.Format.RGB565);

    /// <summary>The part of a rectangle in which there's something to see.</summary>
    public SeenPixels.Part GetSeenPart(float x, float y, float width, float height) => seen_?.Find(x, y, width, height) ?? SeenPixels.Part.Whole;

    /// <summary>Without pixels the texture starts fully transparent, or black when its format has no alpha.</summary>
    /// <param name="stays">Whether the picture is shown for long and hardly ever changed: then it may share a large texture with other pictures.</param>
    public static Texture Create(int width, int height, Image.Format format, Image.Filter filter, ReadOnlySpan<byte> rgba = default, bool stays = false)
    {
        var t = new Texture(width, height, format, filter, target: false);
        if (stays && !t.smooth_ && t.HasAlpha && TextureSheet.Fits(width, height))
        {
            t.sheet_ = TextureSheet.Add(width, height, rgba, out int x, out int y);
            (t.Id, t.SheetX, t.SheetY) = (t.sheet_.Id, x, y);
            t.seen_ = SeenPixels.Of(width, height, rgba);
            return t;
        }
        if (rgba.IsEmpty || !t.HasAlpha)
        {
            byte[] own = ArrayPool<byte>.Shared.Rent(width * height * 4);
            Span<byte> pixels = own.AsSpan(0, width * height * 4);
            if (rgba.IsEmpty) pixels.Clear();
            else rgba.CopyTo(pixels);
            if (!t.HasAlpha) Fill(pixels);
            t.Id = Platform.Host.Gpu.CreateTexture(width, height, pixels, t.smooth_);
            ArrayPool<byte>.Shared.Return(own);
        }
        else t.Id = Platform.Host.Gpu.CreateTexture(width, height, rgba, t.smooth_);
        return t;
    }

    public static Texture CreateTarget(int width, int height, Image.Format format, Image.Filter filter)
    {
        var t = new Texture(width, height, format, filter, target: true);
        t.Id = Platform.Host.Gpu.CreateTarget(width, height, t.smooth_);
        return t;
    }

    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        if (Id == 0 || width <= 0 || height <= 0) return;
        if (sheet_ != null) Remake();
        Batcher.Settle(Id);
        if (HasAlpha)
        {
            Platform.Host.Gpu.UpdateTexture(Id, x, y, width, height, rgba);
            return;
        }
        byte[] own = ArrayPool<byte>.Shared.Rent(width * height * 4);
        Span<byte> pixels = own.AsSpan(0, width * height * 4);
        rgba[..pixels.Length].CopyTo(pixels);
        Fill(pixels);
        Platform.Host.Gpu.UpdateTexture(Id, x, y, width, height, pixels);
        ArrayPool<byte>.Shared.Return(own);
    }

    public void Read(int x, int y, int width, int height, Span<byte> rgba)
    {
        if (Id == 0 || width <= 0 || height <= 0) return;
        Platform.Host.Gpu.ReadTexture(Id, SheetX + x, SheetY + y, width, height, rgba);
        if (!HasAlpha) Fill(rgba[..(width * height * 4)]);
    }

    private static void Fill(Span<byte> rgba)
    {
        for (int i = 3; i < rgba.Length; i += 4) rgba[i] = 255;
    }

    public void SetFilter(Image.Filter filter)
    {
        Filter = filter;
        bool smooth = filter > Image.Filter.Point;
        if (smooth == smooth_) return;
        smooth_ = smooth;
        Remake();
    }

    public void SetRepeat(bool repeat)
    {
        if (repeat == repeat_ || IsTarget) return;
        repeat_ = repeat;
        Remake();
    }

    /// <summary>How many pictures have left a shared texture. Meshes kept from before may then show another picture in its place, and are built anew.</summary>
    internal static int Moves { get; private set; }

    private void GiveBack()
    {
        if (sheet_ == null)
        {
            Batcher.Drop(Id);
            Platform.Host.Gpu.DeleteTexture(Id);
        }
        else
        {
            // The pixels stay in the shared texture until another picture takes their place, so the last screen can still be drawn once more.
            Batcher.Settle(Id);
            sheet_.Free(SheetX, SheetY, Width, Height);
            Moves++;
        }
        sheet_ = null;
        seen_ = null;
        SheetX = SheetY = 0;
    }

    // The host sets filter and repetition only when it makes a texture. So a change makes a new one, which happens a few times in a run at most.
    private void Remake()
    {
        if (Id == 0) return;
        IGpu gpu = Platform.Host.Gpu;
        byte[] pixels = new byte[Width * Height * 4];
        gpu.ReadTexture(Id, SheetX, SheetY, Width, Height, pixels);
        GiveBack();
        if (IsTarget)
        {
            Id = gpu.CreateTarget(Width, Height, smooth_);
            gpu.UpdateTexture(Id, 0, 0, Width, Height, pixels);
        }
        else Id = gpu.CreateTexture(Width, Height, pixels, smooth_, repeat_);
    }

    /// <summary>Pixels as a PNG file.</summary>
    public static byte[] EncodePng(ReadOnlySpan<byte> rgba, int width, int height)
    {
        using var map = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        rgba[..(width * height * 4)].CopyTo(map.GetPixelSpan());
        using SKData data = map.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose()
    {
        if (Id == 0) return;
        // After a change of the host, this texture's number stands for another texture.
        if (Platform.HasHost && Platform.Generation == generation_) GiveBack();
        Id = 0;
    }

    // Offered, but not used by this game.

    /// <summary>Takes another size; what was in it is gone.</summary>
    public void Resize(int width, int height)
    {
        if (Id == 0 || width == Width && height == Height) return;
        IGpu gpu = Platform.Host.Gpu;
        GiveBack();
        Width = width;
        Height = height;
        Id = IsTarget ? gpu.CreateTarget(width, height, smooth_) : gpu.CreateTexture(width, height, new byte[width * height * 4], smooth_, repeat_);
    }
}
