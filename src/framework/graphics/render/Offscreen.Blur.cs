using lumet.host;

namespace lumet.tarn.ui;

public sealed partial class Offscreen
{
    // The texture into which the picture is blurred. It then becomes the picture's own texture, and the former one serves for the next blur.
    private Texture? blurTarget_;
    private bool blur_, blurring_, guiSkip_;
    private int blurFrame_;

    /// <summary>
    /// Whether the picture is blurred. A new picture is blurred at once and again in the next frames, <see cref="BlurCount"/> times in all.
    /// </summary>
    public bool Blur
    {
        get => blur_;
        set
        {
            if (blur_ == value) return;
            blur_ = blurring_ = value;
            blurFrame_ = 0;
            if (!value) return;
            guiSkip_ = true;
            if (image_ != null) image_.textRenderTasksNum_ = image_.balloonRenderTasksNum_ = 0;
        }
    }

    /// <summary>How many times a picture is blurred in all. Each frame blurs it once more, until this number is reached.</summary>
    public int BlurCount { get; set; } = 2;

    /// <summary>Whether the picture that's shown is blurred. It stays so until it's drawn anew, even after <see cref="Blur"/> was switched off.</summary>
    public bool IsBlurred { get; private set; }

    private void StartBlur()
    {
        IsBlurred = false;
        if (!blur_) guiSkip_ = false;
        // The new picture is blurred for the first time in this very frame. That time is counted here, so that the picture is blurred as often as one that was
        // there before.
        else (blurring_, blurFrame_) = (true, 1);
    }

    private void CountBlur()
    {
        if (blur_ && blurring_ && ++blurFrame_ == BlurCount + 1) blurring_ = false;
    }

    private void ApplyBlur()
    {
        if (!blurring_ || image_?.GetImage() is not { } texture) return;
        blurTarget_ ??= Texture.CreateTarget(texture.Width, texture.Height, texture.Format, texture.Filter);
        Platform.Host.Gpu.Blur(texture.Id, blurTarget_.Id);
        (image_.image_, blurTarget_) = (blurTarget_, texture);
        IsBlurred = true;
    }

    private void DropBlur()
    {
        blurTarget_?.Dispose();
        blurTarget_ = null;
    }
}
