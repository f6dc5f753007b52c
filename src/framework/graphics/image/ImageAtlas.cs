using lumet.tarn.graphics;

namespace lumet.tarn.ui;

/// <summary>
/// One large picture that holds many small ones, packed while the game runs. A new one is put as near to the upper edge as
/// there's room, a pixel from the others, or into the room of a removed one that was as wide or as high, or almost so.
/// </summary>
public sealed partial class ImageAtlas : IDisposable
{
    public enum Types
    {
        Create,
        /// <summary>An atlas that was made in advance, and is loaded with its layout.</summary>
        Load,
    }

    /// <summary>A picture's place, or without a picture a free one.</summary>
    public sealed class AtlasRegion(ImageAtlas? atlas) : IDisposable
    {
        public ImageAtlas? Atlas = atlas;
        public Image? Image;
        public int X, Y, Width, Height;
        /// <summary>The picture's pixels, kept while it moves to another place in the atlas.</summary>
        internal int[]? Pixels;
        /// <summary>Whether the pixels are in the atlas by now.</summary>
        public bool Valid;
        /// <summary>Whether the place comes from a saved layout; X is −1 for a picture that stays out of the atlas.</summary>
        public bool Hint;
        public int AlphaType;

        public void Dispose()
        {
            if (Image != null) Image.atlasRegion_ = null;
            Pixels = null;
            Valid = Hint = false;
            Atlas = null;
            Image = null;
        }

        // Offered, but not used by this game.

        public bool IsValid() => Valid;
    }

    /// <summary>A corner that the next picture may take.</summary>
    public sealed class HeightPoint(int x, int y)
    {
        public int X = x, Y = y;

        public void Set(int x, int y) => (X, Y) = (x, y);

        public void Set(int y) => Y = y;
    }

    private const int BSP_WIDTH = 32;
    private const int BSP_HEIGHT = 32;
    private const int MARGIN = 1;
    // Pack scores the place of a removed picture by its spare width times its spare height. From this score on, fresh room is used if there's any.
    private const int GoodSpace = 5000;

    private readonly int id_;
    internal readonly OrderedDictionary<Image, AtlasRegion> regions_ = [];
    internal readonly List<AtlasRegion> spaces_ = [];
    internal Image? imgAtlas_;
    internal HeightPoint[] heightMap_ = [];
    private bool change_;
    internal bool reservedApply_;
    internal Types type_;
    private List<AtlasRegion>[][] bspMap_ = [];
    private readonly List<AtlasRegion> bspList_ = [];
    private readonly Rectangle GetBspRect_Result = new();

    private ImageAtlas(int id) => id_ = id;

    public static ImageAtlas CreateImageAtlas(int id, int width, int height, Image.Format format, Image.Filter filter)
    {
        width = Image.GetPowerOf2Value(width);
        height = Image.GetPowerOf2Value(height);
        if (format == Image.Format.Default) format = Image.Format.ARGB32;
        if (filter == Image.Filter.Default) filter = Image.DEFAULT_FILTER;
        var atlas = new ImageAtlas(id);
        if (!ImageAtlasManager.GetInstance().isAtlasLoading_)
        {
            atlas.imgAtlas_ = new Image(Texture.Create(width, height, format, filter)) { format_ = format, filter_ = filter };
            atlas.imgAtlas_.SetName("ImageAtlas" + id);
        }
        atlas.heightMap_ = new HeightPoint[width];
        for (int x = 0; x < width; x++) atlas.heightMap_[x] = new HeightPoint(x, 0);
        atlas.bspMap_ = new List<AtlasRegion>[Math.Max(1, height / BSP_HEIGHT)][];
        for (int y = 0; y < atlas.bspMap_.Length; y++)
        {
            atlas.bspMap_[y] = new List<AtlasRegion>[Math.Max(1, width / BSP_WIDTH)];
            for (int x = 0; x < atlas.bspMap_[y].Length; x++) atlas.bspMap_[y][x] = [];
        }
        return atlas;
    }

    public AtlasRegion ImageToAtlas(Image image) =>
        regions_.TryGetValue(image, out AtlasRegion? region) ? region : Pack(image, 0, 0);

    private AtlasRegion Pack(Image image, int width, int height)
    {
        var region = new AtlasRegion(this)
        {
            Image = image,
            Width = width == 0 ? image.width_ : width,
            Height = height == 0 ? image.height_ : height,
            // This is read from the picture's own pixels, which are gone once the picture lies in the atlas.
            AlphaType = image.GetAlphaType(),
        };
        regions_[image] = region;
        image.atlasRegion_ = region;
        Pack(region);
        return region;
    }

    private bool Pack(AtlasRegion region)
    {
        int w = region.Width, h = region.Height;
        if (hintRegions_.Count > 0 && hintRegions_.TryGetValue(GetKey(region.Image!.GetFullName(), w, h), out AtlasRegion? hint))
        {
            region.Hint = true;
            (region.X, region.Y) = (hint.X, hint.Y);
            if (hint.X != -1) Place(region);
            return true;
        }
        region.Valid = false;

        AtlasRegion? space = null;
        int least = int.MaxValue;
        foreach (AtlasRegion s in spaces_)
        {
            if (s.Width < w || s.Height < h) continue;
            int score = (s.Width - w) * (s.Height - h) * 1001;
            if (score >= least) continue;
            least = score;
            space = s;
        }
        if (least >= GoodSpace && FindPoint(w, h) is { } point)
        {
            (region.X, region.Y) = (point.X, point.Y);
            Place(region);
            foreach (HeightPoint p in heightMap_)
                if (p.X >= region.X && p.X < region.X + w) p.Set(region.Y + h + 1);
            Array.Sort(heightMap_, static (a, b) => (a.Y - b.Y) * 100 + a.X - b.X);
        }
        else if (space != null)
        {
            (region.X, region.Y) = (space.X, space.Y);
            Place(region);
            UnregistBSP(space);
            spaces_.Remove(space);
        }
        else
        {
            if (region.Pixels != null && region.Image!.image_ == null) GiveTexture(region.Image, region.Pixels, w, h);
            region.Pixels = null;
            change_ = true;
            return false;
        }
        RegistBSP(region);
        change_ = true;
        return true;
    }

    // Copies a picture's pixels into the atlas; it needs no texture of its own any more.
    private void Place(AtlasRegion region)
    {
        Image image = region.Image!;
        int w = region.Width, h = region.Height;
        int[] pixels = region.Pixels ?? ReadOwn(image, w, h);
        imgAtlas_!.SetARGBPixels(region.X, region.Y, w, h, pixels, 0);
        region.Pixels = null;
        region.Valid = true;
        if (image.image_ != null) image.Release();
    }

    private static int[] ReadOwn(Image image, int w, int h)
    {
        // Without its region the picture isn't read from the atlas, but from its own texture.
        AtlasRegion? region = image.atlasRegion_;
        image.atlasRegion_ = null;
        int[] pixels = image.GetARGBPixels(0, 0, w, h);
        image.atlasRegion_ = region;
        return pixels.Length == w * h ? pixels : new int[w * h];
    }

    private static void GiveTexture(Image image, int[] pixels, int w, int h)
    {
        image.image_ = Texture.Create(w, h, Image.Format.ARGB32, Image.Filter.Point);
        image.SetARGBPixels(0, 0, w, h, pixels, 0);
    }

    private HeightPoint? FindPoint(int w, int h)
    {
        int width = imgAtlas_!.width_, height = imgAtlas_.height_;
        foreach (HeightPoint p in heightMap_)
            if (p.X + w - 1 < width && p.Y + h - 1 < height && IsFree(p.X, p.Y, w, h)) return p;
        return null;
    }

    private bool IsFree(int x, int y, int w, int h)
    {
        Rectangle cells = GetBspRect(x, y, w, h);
        for (int row = cells.top; row <= cells.bottom; row++)
        {
            for (int column = cells.left; column <= cells.right; column++)
            {
                foreach (AtlasRegion r in bspMap_[row][column])
                {
                    if ((r.Valid || r.Hint) && x - MARGIN <= r.X + r.Width - 1 && y - MARGIN <= r.Y + r.Height - 1
                        && x + w - 1 + MARGIN >= r.X && y + h - 1 + MARGIN >= r.Y) return false;
                }
            }
        }
        return true;
    }

    /// <summary>The cells of the search grid (<see cref="bspMap_"/>) that a rectangle and its margin touch. The next call overwrites the result.</summary>
    public Rectangle GetBspRect(int x, int y, int w, int h)
    {
        GetBspRect_Result.Set(
            Math.Max((x - 1) / BSP_WIDTH, 0), Math.Max((y - 1) / BSP_HEIGHT, 0),
            Math.Min((x + w + BSP_WIDTH) / BSP_WIDTH, bspMap_[0].Length - 1), Math.Min((y + h + BSP_HEIGHT) / BSP_HEIGHT, bspMap_.Length - 1));
        return GetBspRect_Result;
    }

    public void RegistBSP(AtlasRegion region)
    {
        Rectangle cells = GetBspRect(region.X, region.Y, region.Width, region.Height);
        for (int row = cells.top; row <= cells.bottom; row++)
            for (int column = cells.left; column <= cells.right; column++) bspMap_[row][column].Add(region);
    }

    public void UnregistBSP(AtlasRegion region)
    {
        Rectangle cells = GetBspRect(region.X, region.Y, region.Width, region.Height);
        for (int row = cells.top; row <= cells.bottom; row++)
            for (int column = cells.left; column <= cells.right; column++) bspMap_[row][column].Remove(region);
    }

    /// <summary>Takes a picture out of the atlas and gives it a texture of its own again.</summary>
    public void AtlasToImage(Image? image)
    {
        if (image == null) return;
        if (!image.IsDisposed && image.image_ == null && regions_.TryGetValue(image, out AtlasRegion? region) && region.Valid)
        {
            int[] pixels = imgAtlas_!.GetARGBPixels(region.X, region.Y, region.Width, region.Height);
            GiveTexture(image, pixels, region.Width, region.Height);
        }
        RemoveAtlas(image);
    }

    public void AtlasToImages()
    {
        foreach (Image image in new List<Image>(regions_.Keys)) AtlasToImage(image);
    }

    public void RemoveAtlas(Image image)
    {
        if (regions_.TryGetValue(image, out AtlasRegion? region))
        {
            if (region.Valid)
            {
                var space = new AtlasRegion(null) { X = region.X, Y = region.Y, Width = region.Width, Height = region.Height, Valid = true };
                UnregistBSP(region);
                RegistBSP(space);
                spaces_.Add(space);
                imgAtlas_!.Clear(region.X, region.Y, region.Width, region.Height, 0);
                change_ = true;
            }
            region.Dispose();
            regions_.Remove(image);
        }
        image.imageAtlasId_ = -1;
    }

    /// <summary>Empties the atlas. Pictures that are to survive must be taken out before.</summary>
    public void Reset()
    {
        foreach (AtlasRegion region in regions_.Values) region.Dispose();
        regions_.Clear();
        ClearLayout();
        RegistHints();
        change_ = false;
    }

    private void ClearLayout()
    {
        spaces_.Clear();
        foreach (List<AtlasRegion>[] row in bspMap_)
            foreach (List<AtlasRegion> cell in row) cell.Clear();
        for (int x = 0; x < heightMap_.Length; x++) heightMap_[x].Set(x, 0);
    }

    /// <summary>Packs everything anew, the largest first.</summary>
    public void Compaction()
    {
        if (!change_) return;
        try
        {
            var regions = new List<AtlasRegion>(regions_.Values);
            foreach (AtlasRegion r in regions)
            {
                r.Pixels = r.Valid ? imgAtlas_!.GetARGBPixels(r.X, r.Y, r.Width, r.Height) : ReadOwn(r.Image!, r.Width, r.Height);
                r.Valid = false;
            }
            SortDown(regions, static r => r.Width + r.Height * 100);
            ClearLayout();
            imgAtlas_!.Clear(0);
            bool over = false;
            foreach (AtlasRegion r in regions) over |= !Pack(r);
            if (over)
            {
                RaiseHeightMap();
                foreach (AtlasRegion r in regions)
                    if (!r.Valid && !r.Hint) Pack(r);
            }
            change_ = false;
        }
        catch (OutOfMemoryException)
        {
            if (Config.PRINT) Log.Info("ImageAtlas.Compaction : OutOfMemory");
        }
    }

    /// <summary>The next pictures are put into new rows, beyond all that are in the atlas.</summary>
    public void RaiseHeightMap()
    {
        int highest = 0;
        foreach (HeightPoint p in heightMap_) highest = Math.Max(highest, p.Y);
        foreach (HeightPoint p in heightMap_) p.Set(highest);
        Array.Sort(heightMap_, static (a, b) => a.X - b.X);
    }

    /// <summary>High pictures first; those that aren't meant for an atlas last.</summary>
    public static void SortForAtlas(Image?[] images) =>
        SortDown(images, static i => i == null || i.imageAtlasId_ == -1 ? 0 : i.width_ + i.height_ * 100);

    // Equal ones keep their order.
    private static void SortDown<T>(IList<T> list, Func<T, int> key)
    {
        for (int i = 1; i < list.Count; i++)
        {
            T item = list[i];
            int own = key(item), k = i;
            for (; k > 0 && key(list[k - 1]) < own; k--) list[k] = list[k - 1];
            list[k] = item;
        }
    }

    public void Apply()
    {
        imgAtlas_?.Apply();
        reservedApply_ = false;
    }

    public void Dispose()
    {
        hintRegions_.Clear();
        if (type_ == Types.Create && IApplication.instance_ is not { termination_: true }) AtlasToImages();
        Reset();
        imgAtlas_?.Dispose();
        imgAtlas_ = null;
        type_ = Types.Create;
    }
}
