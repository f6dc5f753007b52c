using java.lang;
using lumet.tarn.io;
using lumet.tarn.surface;
using Vector4 = System.Numerics.Vector4;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class Image
{
    /// <summary>Made of opaque colours, row by row.</summary>
    public Image(int[] rgb, int width, int height, Format format, Filter filter)
    {
        Register();
        Take(CreateImage(width, height, format, filter));
        SetRGBPixels(0, 0, width, height, rgb, 0);
    }

    public static Image Load(InputStream stream, Format format, Filter filter) => Load(StreamUtil.Read(stream), format, filter);

    /// <summary>A file of the built-in resources; null without one.</summary>
    public static Image? Load(string path, Format format, Filter filter) =>
        Storage.Read(Storage.MEDIA_RESOURCE, security: false, path) is { } data ? Load(data, format, filter) : null;

    public static Texture DecodeByteArray(byte[] data, Format format, Filter filter) => DecodeByteArray(data, format, filter, out _);

    public void SetTransparentColor(int argb) => transparentColor_ = argb;

    public int GetTransparentColor() => transparentColor_;

    public int GetAlpha() => alpha_;

    /// <summary>The mixture of the four pixels around a place.</summary>
    public Vector4 GetPixelBilinear(float x, float y)
    {
        int left = (int)MathF.Floor(x - 0.5f), top = (int)MathF.Floor(y - 0.5f);
        float fx = x - 0.5f - left, fy = y - 0.5f - top;
        return Vector4.Lerp(Vector4.Lerp(GetPixel(left, top), GetPixel(left + 1, top), fx),
            Vector4.Lerp(GetPixel(left, top + 1), GetPixel(left + 1, top + 1), fx), fy);
    }

    public int GetRGBPixel(int x, int y) => Graphics.ColorToRgb(GetPixel(x, y));

    public int GetRGBPixelBilinear(float x, float y) => Graphics.ColorToRgb(GetPixelBilinear(x, y));

    public int GetARGBPixelBilinear(float x, float y) => Graphics.ColorToArgb(GetPixelBilinear(x, y));

    public void SetPixel(int x, int y, Vector4 color) => SetARGBPixel(x, y, Graphics.ColorToArgb(color));

    public void SetRGBPixel(int x, int y, int rgb) => SetARGBPixel(x, y, rgb | Graphics.BLACK);

    public void SetARGBPixel(int x, int y, int argb) => image_?.Update(x, y, 1, 1, [(byte)(argb >> 16), (byte)(argb >> 8), (byte)argb, (byte)(argb >>> 24)]);

    public void SetRGBPixels(int x, int y, int w, int h, int[] pixels, int off) =>
        SetARGBPixels(x, y, w, h, Array.ConvertAll(pixels, static p => p | Graphics.BLACK), off);

    public void SetPixels(int x, int y, int w, int h, Vector4[] pixels, int off) =>
        SetARGBPixels(x, y, w, h, Array.ConvertAll(pixels, Graphics.ColorToArgb), off);

    /// <summary>Writes a block of pixels that is given with its bottom row first.</summary>
    public void SetNativePixels(int x, int y, int w, int h, Vector4[] pixels) => SetPixels(x, y, w, h, TurnRows(pixels, w, h), 0);

    public void EraseColor(int r, int g, int b, int a) => Clear(Graphics.GetColorOfRGB(r, g, b, a));

    /// <summary>Gives every pixel this alpha.</summary>
    public void SetAlpha(int alpha)
    {
        if (image_ == null || alpha == alpha_) return;
        alpha_ = alpha;
        int[] pixels = GetARGBPixels(0, 0, width_, height_);
        for (int i = 0; i < pixels.Length; i++) pixels[i] = pixels[i] & 0xFFFFFF | Math.Clamp(alpha, 0, 255) << 24;
        SetARGBPixels(0, 0, width_, height_, pixels, 0);
        if (alpha >= 255) alphaType_ = -1;
        else if (alphaType_ is ALPHATYPE_OPAQUE or ALPHATYPE_ALPHATEST) alphaType_ = ALPHATYPE_TRANSPARENT;
    }

    /// <summary>Makes the pixels of the transparent colour transparent, or all pixels opaque.</summary>
    public void SetTransparentEnabled(bool enabled)
    {
        if (image_ == null) return;
        if (!UiThread.IsHere)
        {
            UiThread.Run(() => SetTransparentEnabled(enabled));
            return;
        }
        int[] pixels = GetARGBPixels(0, 0, width_, height_);
        if (enabled != image_.HasAlpha)
        {
            Filter filter = image_.Filter;
            image_.Dispose();
            image_ = Texture.Create(width_, height_, enabled ? Format.ARGB32 : Format.RGB24, filter);
        }
        if (!enabled) alphaType_ = ALPHATYPE_OPAQUE;
        else
        {
            for (int i = 0; i < pixels.Length; i++)
                if (((pixels[i] ^ transparentColor_) & 0xFFFFFF) == 0) pixels[i] &= 0xFFFFFF;
            if (alphaType_ == ALPHATYPE_OPAQUE) alphaType_ = ALPHATYPE_ALPHATEST;
        }
        SetARGBPixels(0, 0, width_, height_, pixels, 0);
    }

    /// <summary>Holds the files themselves, so that their archive isn't needed any more.</summary>
    internal void KeepFiles()
    {
        if (file_ == null) return;
        src_ ??= ReadSource();
        optSrc_ ??= ReadFile(GetOptionFile(file_)!);
    }

    internal void DropFiles() => src_ = optSrc_ = null;

    public bool IsExpiration() => !lockExpiration_;

    public static void SetSourceImageMaxPixels(int max) => sourceImageMaxPixels_ = max;

    // These do nothing. CopeOutOfMemory frees memory for a picture that doesn't fit, whatever is set here.

    public static void SetCopeOutOfMemoryEnable(bool enable) { }

    public static void DisposeBrightnessImages() { }

    /// <summary>The number that phones use for a render target whose pictures have this format.</summary>
    public static int GetRenderTextureFormat(Format format) => format switch { Format.ARGB4444 => 5, Format.RGB565 => 4, _ => 0 };

    /// <summary>An empty picture that is filled some time later, without taking much of any frame.</summary>
    public static Image CreateAsyncImage(CreateAsyncMethod method)
    {
        var image = new Image();
        new JThread(() =>
        {
            JThread.Sleep(50);
            while (asyncImageTime_ >= 10) JThread.Sleep(10);
            lock (asyncImageLock_)
            {
                long start = JSystem.CurrentTimeMillis();
                UiThread.Run(() => image.Take(method()));
                asyncImageTime_ += Math.Max(0, JSystem.CurrentTimeMillis() - start);
            }
        }).Start();
        return image;
    }

    // Takes over the texture and most data of the other picture, but not its place in an atlas.
    private void Take(Image from)
    {
        name_ = from.name_;
        (width_, height_) = (from.width_, from.height_);
        (format_, filter_, requestFormat_, requestFilter_) = (from.format_, from.filter_, from.requestFormat_, from.requestFilter_);
        (src_, optSrc_, file_, paletteFile_) = (from.src_, from.optSrc_, from.file_, from.paletteFile_);
        (rsId_, rcId_, useBin_, lockExpiration_) = (from.rsId_, from.rcId_, from.useBin_, from.lockExpiration_);
        (standardWidth_, standardHeight_) = (from.standardWidth_, from.standardHeight_);
        (optimize_, optimizeEx_, optimizeAccess_, optimizeAccessL_) = (from.optimize_, from.optimizeEx_, from.optimizeAccess_, from.optimizeAccessL_);
        (optimizeWidthNum_, optimizeHeightNum_, optimizePass_) = (from.optimizeWidthNum_, from.optimizeHeightNum_, from.optimizePass_);
        (optimizeBlockWidth_, optimizeBlockHeight_) = (from.optimizeBlockWidth_, from.optimizeBlockHeight_);
        (optimizeSeb_, optimizeSebEx_, images_) = (from.optimizeSeb_, from.optimizeSebEx_, from.images_);
        (checkCount_, transparentColor_, isDisposed_) = (from.checkCount_, from.transparentColor_, from.isDisposed_);
        (isCreateImage_, isForceExpiration_, alpha_, alphaType_) = (from.isCreateImage_, from.isForceExpiration_, from.alpha_, from.alphaType_);
        (renderQueue_, imageAtlasId_) = (from.renderQueue_, from.imageAtlasId_);
        image_ = from.image_;
        // This picture has the texture now, so it replaces the other one in the list of decoded pictures.
        int listed = sourceImageList_.IndexOf(from);
        if (listed >= 0) sourceImageList_[listed] = this;
        lock (all_) all_.Remove(from);
    }

    /// <summary>Scales a texture in place, smoothly unless the filter is 0.</summary>
    public static void Resize(Texture texture, int newWidth, int newHeight, int filter) => ThreadedScale(texture, newWidth, newHeight, filter != 0);

    /// <summary>Scales a texture in place, on all processors.</summary>
    public static void ThreadedScale(Texture texture, int newWidth, int newHeight, bool useBilinear)
    {
        int w = texture.Width, h = texture.Height;
        byte[] from = new byte[w * h * 4], to = new byte[newWidth * newHeight * 4];
        texture.Read(0, 0, w, h, from);
        float ratioX = useBilinear ? (w - 1f) / newWidth : (float)w / newWidth, ratioY = useBilinear ? (h - 1f) / newHeight : (float)h / newHeight;
        System.Threading.Tasks.Parallel.For(0, newHeight, y =>
        {
            int top = (int)(y * ratioY), bottom = Math.Min(top + 1, h - 1);
            float fy = useBilinear ? y * ratioY - top : 0;
            for (int x = 0; x < newWidth; x++)
            {
                int left = (int)(x * ratioX), right = Math.Min(left + 1, w - 1), at = (y * newWidth + x) * 4;
                float fx = useBilinear ? x * ratioX - left : 0;
                for (int k = 0; k < 4; k++)
                {
                    float upper = float.Lerp(from[(top * w + left) * 4 + k], from[(top * w + right) * 4 + k], fx);
                    float lower = float.Lerp(from[(bottom * w + left) * 4 + k], from[(bottom * w + right) * 4 + k], fx);
                    to[at + k] = (byte)(float.Lerp(upper, lower, fy) + 0.5f);
                }
            }
        });
        texture.Resize(newWidth, newHeight);
        texture.Update(0, 0, newWidth, newHeight, to);
    }

    public void AddTouchTask(SurfaceBase surface, TouchComponent component) =>
        Add(ref touchTasks_, ref touchTasksNum_, new TouchTask(surface, component));

    public Texture? GetTexture2D() => image_ is { IsTarget: true }
        ? throw new InvalidOperationException("GetTexture2D was called on a picture that is drawn into.")
        : image_;

    /// <summary>A context that draws into this picture; null without a texture.</summary>
    public Graphics? GetGraphics() => image_ == null ? null
        : UiThread.IsHere ? new Graphics(this, null) : UiThread.Run(GetGraphics);
}
