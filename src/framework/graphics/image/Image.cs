namespace lumet.tarn.ui;

/// <summary>
/// A picture that can be drawn. It's decoded only when it's drawn, and may give its texture back afterwards. Coordinates count from the upper left corner.
/// Some operations return an array that their next call overwrites: their comments say so.
/// </summary>
public sealed partial class Image : IDisposable
{
    public enum Format
    {
        Default = -1, ARGB4444 = 2, RGB24 = 3, ARGB32 = 5, RGB565 = 7,
    }

    public enum Filter
    {
        Default = -1, Point = 0, Bilinear = 1, Trilinear = 2,
    }

    /// <summary>What became of putting a picture into an atlas.</summary>
    public enum Result
    {
        Success, Failure, Over,
    }

    public const Format DEFAULT_FORMAT = Format.ARGB32;
    public const Filter DEFAULT_FILTER = Filter.Point;

    private static readonly List<Image> all_ = [];

    internal Texture? image_;
    internal string name_ = "";
    public int width_, height_;
    internal Format format_, requestFormat_ = Format.Default;
    internal Filter filter_, requestFilter_ = Filter.Point;

    /// <summary>The bytes of the encoded file and of its option file; null while they aren't kept in memory.</summary>
    internal byte[]? src_, optSrc_;
    internal string? file_, paletteFile_;
    /// <summary>The archive that holds the files; −1 for the built-in resources.</summary>
    internal int rsId_ = -1, rcId_ = -1;
    internal bool useBin_;

    /// <summary>The picture's size in dots, if its texture has several pixels for each dot. 0 if a pixel is a dot.</summary>
    public int standardWidth_, standardHeight_;
    /// <summary>In off-screen targets, a picture with a higher value covers others that have the same depth.</summary>
    public int renderQueue_;
    /// <summary>How its dots look on the screen where they take no whole number of pixels.</summary>
    public lumet.host.Enlarging Enlarging { get; set; }
    internal bool isDisposed_;

    public Image() => Register();

    public Image(Texture texture)
    {
        Register();
        image_ = texture;
        width_ = texture.Width;
        height_ = texture.Height;
        if (Config.COUNT_ENABLE) Config.createImageArea_ += width_ * height_;
    }

    /// <summary>The file is decoded on first use.</summary>
    public Image(byte[] src, Format format, Filter filter)
    {
        Register();
        src_ = src;
        requestFormat_ = format;
        requestFilter_ = filter;
        int[] size = GetAreaSize(src);
        width_ = size[0];
        height_ = size[1];
    }

    public Image(string file, Format format, Filter filter) : this(rsId: -1, rcId: -1, file, null, format, filter) { }

    public Image(string file, string? paletteFile, Format format, Filter filter) : this(rsId: -1, rcId: -1, file, paletteFile, format, filter) { }

    /// <summary>Loaded on first use; until then its size isn't known.</summary>
    public Image(int rsId, int rcId, string file, string? paletteFile, Format format, Filter filter)
    {
        Register();
        rsId_ = rsId;
        rcId_ = rcId;
        file_ = file;
        paletteFile_ = paletteFile;
        requestFormat_ = format;
        requestFilter_ = filter;
        width_ = height_ = 240;
    }

    private void Register()
    {
        lock (all_) all_.Add(this);
    }

    public static Image CreateImage(int width, int height, Format format, Filter filter)
    {
        if (!UiThread.IsHere) return UiThread.Run(() => CreateImage(width, height, format, filter));
        if (format == Format.Default) format = Format.RGB24;
        if (filter == Filter.Default) filter = DEFAULT_FILTER;
        var image = new Image(Texture.Create(width, height, format, filter))
        {
            isCreateImage_ = true,
            lockExpiration_ = true,
            checkCount_ = Config.checkCount_,
        };
        AddSource(image);
        return image;
    }

    /// <summary>
    /// Decodes the picture at once. Its texture stays in memory, as no file is kept from which the texture could be made again.
    /// </summary>
    public static Image Load(byte[] data, Format format, Filter filter)
    {
        if (!UiThread.IsHere) return UiThread.Run(() => Load(data, format, filter));
        var image = new Image(DecodeByteArray(data, format, filter, out int alphaType, stays: true)) { alphaType_ = alphaType };
        int type = GetAlphaType(data);
        if (type != -1) image.alphaType_ = type;
        return image;
    }

    public static List<Image> All => all_;

    public Texture? GetImage() => image_;

    public int GetWidth() => width_;

    public int GetHeight() => height_;

    public int Width => width_;

    public int Height => height_;

    public bool IsDisposed => isDisposed_;

    public void SetName(string name) => name_ = name;

    public string GetName() => name_;

    /// <summary>The name, with the folder of the resource set that the picture came with.</summary>
    public string GetFullName() => Resource?.GetFolderName() is { Length: > 0 } folder ? folder + "/" + name_ : name_;

    public ResourceManager? Resource { get; set; }

    public void SetStandardResolution(int width, int height) => (standardWidth_, standardHeight_) = (width, height);

    public void SetFilterMode(Filter filter)
    {
        if (UiThread.IsHere) image_?.SetFilter(filter);
        else UiThread.Run(() => SetFilterMode(filter));
    }

    public void SetWrapMode(bool repeat)
    {
        if (UiThread.IsHere) image_?.SetRepeat(repeat);
        else UiThread.Run(() => SetWrapMode(repeat));
    }

    /// <summary>Gives the texture back, unless it belongs to a prebuilt atlas.</summary>
    public void Release()
    {
        if (image_ == null) return;
        if (!UiThread.IsHere)
        {
            UiThread.Run(Release);
            return;
        }
        if (!IsAtlasTexture()) image_.Dispose();
        image_ = null;
    }

    public void Dispose()
    {
        if (isDisposed_) return;
        Unuse();
        if (Config.COUNT_ENABLE && image_ != null) Config.createImageArea_ -= width_ * height_;
        Release();
        LeaveAtlas();
        // Unuse may have left the picture in this list: it only removes what can be loaded again.
        sourceImageList_.Remove(this);
        DropTasks();
        images_ = null;
        optimize_ = null;
        src_ = optSrc_ = null;
        file_ = paletteFile_ = null;
        width_ = height_ = 0;
        isDisposed_ = true;
        lock (all_) all_.Remove(this);
    }

    public override string ToString() => "[" + name_ + "] " + GetType().FullName;
}
