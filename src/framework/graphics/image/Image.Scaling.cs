namespace lumet.tarn.ui;

public sealed partial class Image
{
    /// <summary>Scales by a percentage.</summary>
    public void Resize(float scaleRatio) => Resize((int)(width_ * scaleRatio / 100), (int)(height_ * scaleRatio / 100));

    public void Resize(int width, int height) => Resize(width, height, 0, 0, width_, height_);

    /// <summary>Becomes a part of itself, drawn smoothly at another size.</summary>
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
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                Mix(from, old.Width, old.Height, srcX + srcWidth * x / width, srcY + srcHeight * (y + 1) / height, to.AsSpan((y * width + x) * 4, 4));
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
        int left = Math.Clamp(x - 1, 0, w - 1), right = Math.Clamp(x, 0, w - 1), top = Math.Clamp(y - 1, 0, h - 1), bottom = Math.Clamp(y, 0, h - 1);
        for (int k = 0; k < 4; k++)
        {
            to[k] = (byte)((from[(top * w + left) * 4 + k] + from[(top * w + right) * 4 + k]
                + from[(bottom * w + left) * 4 + k] + from[(bottom * w + right) * 4 + k] + 2) / 4);
        }
    }

    /// <summary>Scales a texture itself, smoothly unless the filter is 0.</summary>
    public static void Resize(Texture texture, int newWidth, int newHeight, int filter) => ThreadedScale(texture, newWidth, newHeight, filter != 0);

    /// <summary>Scales a texture itself on all processors.</summary>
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
}
