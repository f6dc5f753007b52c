using System.Text;
using lumet.tarn.io;

namespace lumet.tarn.ui;

/// <summary>The atlases by number.</summary>
public sealed class ImageAtlasManager : IDisposable
{
    private const int DefaultSize = 512;

    private static ImageAtlasManager? instance_;

    private readonly List<ImageAtlas?> imageAtlas_ = [];
    private bool enable_ = true, loadAtlas_;
    internal bool isAtlasLoading_;

    /// <summary>Has no effect: an atlas hands its changes to the graphics card at once.</summary>
    public bool LockApply { get; set; }

    public static ImageAtlasManager GetInstance() => instance_ ??= new ImageAtlasManager();

    /// <summary>While atlases are switched off, each picture keeps a texture of its own.</summary>
    public void SetEnable(bool enable) => enable_ = enable;

    public bool IsEnable() => enable_;

    public ImageAtlas? GetAtlas(int id) => imageAtlas_[id];

    // Runs the action on the engine thread. A caller on another thread waits until that's done.
    private static void Run(Action action)
    {
        if (UiThread.IsHere) action();
        else UiThread.Run(action);
    }

    public void CreateImageAtlas(int id, int width, int height, Image.Format format, Image.Filter filter)
    {
        if (!enable_) return;
        while (imageAtlas_.Count <= id) imageAtlas_.Add(null);
        Run(() =>
        {
            if (format == Image.Format.Default) format = Image.Format.ARGB32;
            if (filter == Image.Filter.Default) filter = Image.DEFAULT_FILTER;
            if (imageAtlas_[id] is { } old)
            {
                if (old.type_ == ImageAtlas.Types.Create) old.AtlasToImages();
                if (old.type_ == ImageAtlas.Types.Create && old.imgAtlas_ is { } image
                    && image.width_ == width && image.height_ == height && image.format_ == format)
                {
                    old.Reset();
                    image.SetFilterMode(filter);
                    return;
                }
                old.Dispose();
            }
            imageAtlas_[id] = ImageAtlas.CreateImageAtlas(id, width, height, format, filter);
        });
    }

    /// <summary>Makes an atlas of the given size unless there is one; below 1 any size will do.</summary>
    public void CheckAtlas(int id, int size)
    {
        if (id < imageAtlas_.Count && imageAtlas_[id]?.imgAtlas_ is { } image && (size < 1 || image.width_ == size && image.height_ == size)) return;
        if (size < 1) size = DefaultSize;
        CreateImageAtlas(id, size, size, Image.Format.ARGB32, Image.Filter.Default);
    }

    public Image.Result ImageToAtlas(int id, Image image)
    {
        if (!enable_) return Image.Result.Failure;
        var result = Image.Result.Failure;
        Run(() =>
        {
            try
            {
                CheckAtlas(id, 0);
                ImageAtlas.AtlasRegion region = imageAtlas_[id]!.ImageToAtlas(image);
                result = region.Hint || region.Valid ? Image.Result.Success : Image.Result.Over;
            }
            catch (Exception e)
            {
                Log.Error("ImageToAtlas", e);
            }
        });
        return result;
    }

    public void ImageToAtlas(int id, int size, Image?[] images, string? hint) => ImageToAtlas(id, 1, size, images, hint);

    /// <summary>Spreads pictures over up to max atlases, starting with the given one.</summary>
    public void ImageToAtlas(int id, int max, int size, Image?[] images, string? hint)
    {
        if (!enable_) return;
        LockApply = true;
        try
        {
            CheckAtlas(id, size);
            if (hint != null) imageAtlas_[id]!.SetHint(hint);
            ImageAtlas.SortForAtlas(images);
            List<Image> rest = Try(images, id);
            // Pictures that found no room are tried again in new rows of the same atlas, then in the next atlas.
            for (int last = id + max - 1; rest.Count > 0;)
            {
                imageAtlas_[id]!.RaiseHeightMap();
                rest = Try(rest, id);
                if (rest.Count == 0 || ++id > last) break;
                CheckAtlas(id, size);
                rest = Try(rest, id);
            }
        }
        finally
        {
            LockApply = false;
            foreach (ImageAtlas? atlas in imageAtlas_)
                if (atlas is { reservedApply_: true }) atlas.Apply();
        }
    }

    private static List<Image> Try(IEnumerable<Image?> images, int id)
    {
        var over = new List<Image>();
        foreach (Image? image in images)
            if (image != null && image.SetImageAtlasId(id) == Image.Result.Over) over.Add(image);
        return over;
    }

    /// <summary>Takes a picture out of its atlas, with a texture of its own.</summary>
    public void AtlasToImage(Image image)
    {
        if (image.atlasRegion_?.Atlas is not { } atlas) return;
        Run(() =>
        {
            if (image.image_ != null) atlas.RemoveAtlas(image);
            else atlas.AtlasToImage(image);
        });
    }

    public void RemoveAtlas(Image image)
    {
        if (image.atlasRegion_?.Atlas is { } atlas) Run(() => atlas.RemoveAtlas(image));
    }

    public void Dispose()
    {
        for (int i = imageAtlas_.Count - 1; i >= 0; i--) Dispose(i);
    }

    public void Dispose(int id)
    {
        if (id >= imageAtlas_.Count || imageAtlas_[id] is not { } atlas) return;
        Run(atlas.Dispose);
        imageAtlas_[id] = null;
    }

    /// <summary>The picture of a file from an atlas made in advance, or null.</summary>
    public Image? LoadImageFromAtlas(string file, byte[] data)
    {
        if (!loadAtlas_) return null;
        foreach (ImageAtlas? atlas in imageAtlas_)
            if (atlas?.LoadImageFromAtlas(file, data) is { } image) return image;
        return null;
    }

    // Offered, but not used by this game.

    public int GetAtlasCount() => imageAtlas_.Count;

    /// <summary>Packs an atlas anew, or all with −1.</summary>
    public void Compaction(int id)
    {
        if (!enable_) return;
        Run(() =>
        {
            for (int i = 0; i < imageAtlas_.Count; i++)
                if (id == -1 || id == i) imageAtlas_[i]?.Compaction();
        });
    }

    /// <summary>Takes over an atlas that was made in advance.</summary>
    public void LoadImageAtlas(int id, Image image, string hint, string[]? excludeFiles)
    {
        if (!enable_) return;
        isAtlasLoading_ = LockApply = true;
        try
        {
            int size = Image.GetPowerOf2Value(Math.Max(image.width_, image.height_));
            CreateImageAtlas(id, size, size, Image.Format.ARGB32, Image.Filter.Default);
            imageAtlas_[id]!.Load(image, hint, excludeFiles);
            loadAtlas_ = true;
        }
        catch (Exception e)
        {
            Log.Error("LoadImageAtlas", e);
        }
        finally
        {
            isAtlasLoading_ = LockApply = false;
        }
    }

    /// <summary>Writes all atlases and their layouts into the folder "atlas", to look at.</summary>
    public void SavePng()
    {
        ClearFolder();
        foreach (ImageAtlas? atlas in imageAtlas_)
            if (atlas is { regions_.Count: > 0 }) SavePng(atlas);
    }

    public void SavePng(int id)
    {
        ClearFolder();
        if (id < imageAtlas_.Count && imageAtlas_[id] is { regions_.Count: > 0 } atlas) SavePng(atlas);
    }

    private static void ClearFolder()
    {
        Storage.Delete(Storage.MEDIA_DATAFOLDER, "atlas/");
        Storage.Write(Storage.MEDIA_DATAFOLDER, security: false, "atlas/", null);
    }

    public static void SavePng(ImageAtlas atlas)
    {
        string name = "atlas/" + atlas.imgAtlas_!.GetName();
        Write(".png", atlas.GetPng(true));
        Write("_check.png", atlas.GetPng(false));
        Write(".txt", Encoding.UTF8.GetBytes(atlas.GetHint()));
        var over = new List<string>();
        var seen = new Dictionary<string, int>();
        var twice = new StringBuilder();
        foreach ((Image image, ImageAtlas.AtlasRegion r) in atlas.regions_)
        {
            string full = image.GetFullName();
            if (!r.Valid) over.Add(full);
            string key = full + "," + r.Width + "," + r.Height;
            int times = seen[key] = seen.GetValueOrDefault(key) + 1;
            if (full != "" && times == 2) twice.Append(full).Append(" (").Append(r.Width).Append('x').Append(r.Height).Append(")\n");
        }
        if (over.Count > 0) Write("_over.txt", Encoding.UTF8.GetBytes(string.Join('\n', over)));
        if (twice.Length > 0) Write("_重複.txt", Encoding.UTF8.GetBytes(twice.ToString()));

        void Write(string end, byte[] data) => Storage.Write(Storage.MEDIA_DATAFOLDER, security: false, name + end, data);
    }
}
