/*
 * Resizes a picture on the processor by sampling its texture into a new one. The shorter overloads
 * end in the last, which works on the UI thread and keeps the size fields and shared pixel totals
 * in step.
 */
namespace lumet.tarn.ui;

public sealed partial class Image
{
    /// <summary>Scales by a percentage.</summary>
    public void Resize(float scaleRatio) => Resize((int)(width_ * scaleRatio / 100), (int)(height_ * scaleRatio / 100));

    public void Resize(int width, int height) => Resize(width, height, 0, 0, width_, height_);

    /// <summary>Replaces the picture by a part of itself, smoothly scaled to another size.</summary>
    public void Resize(int width, int height, int srcX, int srcY, int srcWidth, int srcHeight)
    {
        if (atlasRegion_ != null) throw new InvalidOperationException("アトラス化されています");
        if (image_ == null || width <= 0 || height <= 0) return;
        if (!UiThread.IsHere)
        {
            UiThread.Run(() => Resize(width, height, srcX, srcY, srcWidth, srcHeight));
            return;
        }
        Texture old = image_;
        byte[] from = ReadOwn(), to = new byte[width * height * 4];
        // Multiplying before dividing keeps the fraction until the end. From 4 to 2 pixels,
        // columns sample at corners 0 and 2, rows at 2 and 4.
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                Mix(from, old.Width, old.Height, srcX + srcWidth * x / width, srcY + srcHeight * (y + 1) / height, to.AsSpan((y * width + x) * 4, 4));
        // Negative when shrinking. Unuse later subtracts the new size, so the total must change
        // with it.
        int grown = width * height - old.Width * old.Height;
        sourceImagePixels_ += grown;
        if (Config.COUNT_ENABLE) Config.createImageArea_ += grown;
        image_ = Texture.Create(width, height, old.Format, old.Filter, to);
        old.Dispose();
        width_ = width;
        height_ = height;
    }

    // A smooth sample at a pixel's corner takes a quarter of each of the four around it.
    private static void Mix(byte[] from, int w, int h, int x, int y, Span<byte> to)
    {
        // At the border the edge pixel is taken twice.
        int left = Math.Clamp(x - 1, 0, w - 1), right = Math.Clamp(x, 0, w - 1), top = Math.Clamp(y - 1, 0, h - 1), bottom = Math.Clamp(y, 0, h - 1);
        for (int k = 0; k < 4; k++)
        {
            // Adding 2 rounds to the nearest: 10, 10, 11 and 11 give 44 / 4 = 11.
            to[k] = (byte)((from[(top * w + left) * 4 + k] + from[(top * w + right) * 4 + k]
                + from[(bottom * w + left) * 4 + k] + from[(bottom * w + right) * 4 + k] + 2) / 4);
        }
    }
}
