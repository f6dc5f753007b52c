namespace lumet.tarn.ui;

// Textures are made when a picture is first drawn and given back when it hasn't been drawn for long, or when there
// are too many.
public sealed partial class Image
{
    public delegate Image CreateAsyncMethod();

    /// <summary>Reads a file from an archive, or with −1 from the built-in resources; null when it isn't there.</summary>
    public static Func<int, int, string, byte[]?>? FileReader;

    private const int LoadTries = 3;

    /// <summary>
    /// The pictures that may have to give their texture back, when there are too many or when they weren't drawn for long. The oldest comes first. Pictures
    /// whose texture always stays aren't here.
    /// </summary>
    internal static readonly List<Image> sourceImageList_ = [];
    internal static int sourceImagePixels_;
    private static int sourceImageMaxCount_, sourceImageMaxPixels_, sourceImageValidateFrames_;
    /// <summary>Milliseconds of this frame spent on pictures made for other threads; the application sets it back.</summary>
    public static long asyncImageTime_;
    private static readonly System.Threading.Lock asyncImageLock_ = new();

    internal bool lockExpiration_, isCreateImage_, isForceExpiration_;
    internal int localSourceImageValidateFrames_ = -1;
    /// <summary>The frame in which the picture was last drawn.</summary>
    internal int checkCount_;
    // Whether the picture's file is missing, so that it isn't asked for in every frame.
    private bool isMissing_;

    /// <summary>Decodes the picture unless that's done already.</summary>
    public void Use()
    {
        if (image_ != null || isMissing_ || src_ == null && file_ == null) return;
        if (!UiThread.IsHere)
        {
            UiThread.Run(Use);
            return;
        }
        byte[]? bytes = src_ ?? ReadSource();
        if (bytes == null)
        {
            isMissing_ = true;
            if (Config.PRINT) Log.Info("Image.use() 失敗 [" + name_ + "]" + (file_ != null ? " file=" + file_ : ""));
            return;
        }
        byte[]? options = optSrc_;
        if (options == null && file_ != null && optimize_ == null) options = ReadFile(GetOptionFile(file_)!);
        Texture? texture = TryDecode(bytes, out int alphaType);
        if (texture == null)
        {
            isMissing_ = true;
            return;
        }
        image_ = texture;
        if (options != null) LoadOptimize(options, null);
        if (alphaType_ == -1)
        {
            int told = GetAlphaType(bytes);
            alphaType_ = told != -1 ? told : alphaType;
        }
        width_ = texture.Width;
        height_ = texture.Height;
        checkCount_ = Config.checkCount_;
        AddSource(this);
        Evict();
        if (imageAtlasId_ != -1) PutIntoAtlas();
    }

    private Texture? TryDecode(byte[] bytes, out int alphaType)
    {
        alphaType = -1;
        for (int i = 1; i <= LoadTries; i++)
        {
            try
            {
                Texture texture = DecodeByteArray(bytes, Format.Default, Filter.Default, out alphaType);
                if (alphaType == -1) Log.Error("[" + name_ + "] isn't a picture that can be read.");
                return texture;
            }
            catch (OutOfMemoryException e)
            {
                if (i == LoadTries) Log.Error("[" + name_ + "] doesn't fit into the memory.", e);
                else CopeOutOfMemory(i, e);
            }
        }
        return null;
    }

    private byte[]? ReadSource()
    {
        byte[]? bytes = ReadFile(file_!);
        return bytes != null && paletteFile_ != null ? OverwritePaletteData(bytes, ReadFile(paletteFile_)) : bytes;
    }

    private byte[]? ReadFile(string file) => FileReader?.Invoke(rsId_, rcId_, file);

    private static void AddSource(Image image)
    {
        sourceImageList_.Add(image);
        sourceImagePixels_ += image.width_ * image.height_;
        if (Config.COUNT_ENABLE) Config.createImageArea_ += image.width_ * image.height_;
    }

    /// <summary>Decodes the picture for drawing. A failure is logged, and the picture stays empty.</summary>
    public void CheckUse()
    {
        if (image_ != null || atlasRegion_ is { Valid: true }) return;
        try
        {
            Use();
        }
        catch (Exception e)
        {
            isMissing_ = true;
            Log.Error("imageCheckUse", e);
        }
    }

    public void Unuse()
    {
        isMissing_ = false;
        if (image_ == null || !isCreateImage_ && src_ == null && file_ == null) return;
        if (!UiThread.IsHere)
        {
            UiThread.Run(Unuse);
            return;
        }
        Release();
        sourceImageList_.Remove(this);
        sourceImagePixels_ -= width_ * height_;
        if (Config.COUNT_ENABLE) Config.createImageArea_ -= width_ * height_;
        LeaveAtlas();
    }

    private void GiveBack()
    {
        if (isCreateImage_ || isForceExpiration_) Dispose();
        else Unuse();
    }

    // The picture just added keeps its texture. Of the others the one unused for longest gives its own back, and among equals the smaller one.
    private static void Evict()
    {
        int count = sourceImageMaxCount_, pixels = sourceImageMaxPixels_;
        while (sourceImageList_.Count >= 2
            && (count >= 1 && sourceImageList_.Count > count || pixels >= 1 && sourceImagePixels_ > pixels))
        {
            Image? worst = null;
            long most = long.MinValue;
            for (int i = 0; i < sourceImageList_.Count - 1; i++)
            {
                Image image = sourceImageList_[i];
                long score = (Config.checkCount_ - image.checkCount_) * 1000L - image.width_ * image.height_ / 100;
                if (score <= most) continue;
                most = score;
                worst = image;
            }
            if (Config.USE_UNUSE_CHECK && Config.checkCount_ - worst!.checkCount_ == 1) Log.Info("[" + worst.name_ + "] use-unuse");
            worst!.GiveBack();
            // A picture inside an atlas has no texture of its own to give back, so GiveBack leaves it in the list.
            sourceImageList_.Remove(worst);
        }
    }

    /// <summary>Gives back the textures of pictures that weren't drawn for too long; the application calls it once for each drawn frame.</summary>
    public static void UnuseExpirationImages()
    {
        for (int i = sourceImageList_.Count - 1; i >= 0; i--)
        {
            if (i >= sourceImageList_.Count) continue;
            Image image = sourceImageList_[i];
            int frames = image.localSourceImageValidateFrames_ == -1 ? sourceImageValidateFrames_ : image.localSourceImageValidateFrames_;
            if (frames < 1 || image.lockExpiration_ || Config.checkCount_ - image.checkCount_ <= frames) continue;
            image.GiveBack();
        }
    }

    /// <summary>Whether the picture gives its texture back, and after how many frames without being drawn; −1 stands for the usual number.</summary>
    public void SetExpiration(bool yes, int validateFrames)
    {
        if (src_ == null && file_ == null && !isCreateImage_)
        {
            isForceExpiration_ = true;
            if (!yes) sourceImageList_.Remove(this);
            else if (image_ != null && !sourceImageList_.Contains(this))
            {
                sourceImageList_.Add(this);
                checkCount_ = Config.checkCount_;
            }
        }
        lockExpiration_ = !yes;
        localSourceImageValidateFrames_ = validateFrames;
    }

    public static void SetSourceImageValidateFrames(int frames) => sourceImageValidateFrames_ = frames;

    /// <summary>
    /// Frees memory before loading is tried again: gives back the textures of pictures that aren't on the screen and can be decoded again later.
    /// </summary>
    public static void CopeOutOfMemory(int tryCount, Exception error)
    {
        for (int i = sourceImageList_.Count - 1; i >= 0; i--)
        {
            if (i >= sourceImageList_.Count) continue;
            Image image = sourceImageList_[i];
            if (!image.isCreateImage_ && !image.isForceExpiration_ && Config.checkCount_ - image.checkCount_ > 1) image.Unuse();
        }
        GC.Collect();
    }

    // Offered, but not used by this game.

    public static void SetSourceImageMaxCount(int max) => sourceImageMaxCount_ = max;
}
