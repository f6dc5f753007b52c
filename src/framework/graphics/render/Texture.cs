using System.Buffers;
using lumet.host;
using SkiaSharp;

namespace lumet.tarn.ui;

/// <summary>
/// A picture on the graphics card: a plain texture, or a target that can also be drawn into. Pixels go in and out as
/// red, green, blue, alpha bytes with the top row first.
/// </summary>
public sealed class Texture : IDisposable
{
    private readonly int generation_ = Platform.Generation;
    private bool smooth_, repeat_;

    private Texture(int width, int height, Image.Format format, Image.Filter filter, bool target)
    {
        Width = width;
        Height = height;
        Format = format;
        Filter = filter;
        IsTarget = target;
        smooth_ = filter > Image.Filter.Point;
    }

    /// <summary>The host's number of it; 0 once disposed. It changes with <see cref="SetFilter"/> and <see cref="SetRepeat"/>.</summary>
    public int Id { get; private set; }
    public int Width { get; private set; }
    public int Height { get; private set; }
    public bool IsTarget { get; }
    /// <summary>What the picture was made as. The card always holds 32 bits; a format without alpha stays opaque.</summary>
    public Image.Format Format { get; }
    public Image.Filter Filter { get; private set; }
    public bool HasAlpha => Format is not (Image.Format.RGB24 or Image.Format.RGB565);

    /// <summary>Without pixels the texture starts fully transparent, or black when its format has no alpha.</summary>
    public static Texture Create(int width, int height, Image.Format format, Image.Filter filter, ReadOnlySpan<byte> rgba = default)
    {
        var t = new Texture(width, height, format, filter, false);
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
        var t = new Texture(width, height, format, filter, true);
        t.Id = Platform.Host.Gpu.CreateTarget(width, height, t.smooth_);
        return t;
    }

    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        if (Id == 0 || width <= 0 || height <= 0) return;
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
        Platform.Host.Gpu.ReadTexture(Id, x, y, width, height, rgba);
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

    // The host fixes both settings when it makes a texture; they change a few times in a run at most.
    private void Remake()
    {
        if (Id == 0) return;
        IGpu gpu = Platform.Host.Gpu;
        byte[] pixels = new byte[Width * Height * 4];
        gpu.ReadTexture(Id, 0, 0, Width, Height, pixels);
        Batcher.Settle(Id);
        gpu.DeleteTexture(Id);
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
        // Another host has given the number to another texture.
        if (Platform.HasHost && Platform.Generation == generation_)
        {
            Batcher.Settle(Id);
            Platform.Host.Gpu.DeleteTexture(Id);
        }
        Id = 0;
    }

    // Offered, but not used by this game.

    /// <summary>Takes another size; what was in it is gone.</summary>
    public void Resize(int width, int height)
    {
        if (Id == 0 || width == Width && height == Height) return;
        Batcher.Settle(Id);
        IGpu gpu = Platform.Host.Gpu;
        gpu.DeleteTexture(Id);
        Width = width;
        Height = height;
        Id = IsTarget ? gpu.CreateTarget(width, height, smooth_) : gpu.CreateTexture(width, height, new byte[width * height * 4], smooth_, repeat_);
    }
}
