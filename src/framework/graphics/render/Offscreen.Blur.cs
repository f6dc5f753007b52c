using lumet.host;

namespace lumet.tarn.ui;

public sealed partial class Offscreen
{
    // The blurred picture is drawn here; then the two change places.
    private Texture? blurTarget_;
    private bool blur_, blurring_, guiSkip_;
    private int blurFrame_;

    /// <summary>Blurs every new picture, and for some frames more when nothing changes.</summary>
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

    /// <summary>How many times each picture is blurred, once in a frame.</summary>
    public int BlurCount { get; set; } = 2;

    /// <summary>Whether the picture that's shown was blurred, though that may have ended by now.</summary>
    public bool IsBlurred { get; private set; }

    private void StartBlur()
    {
        IsBlurred = false;
        if (!blur_) guiSkip_ = false;
        // A new picture is blurred in this frame already. That counts as the first time, so that it becomes as soft as a picture that was there before.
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
