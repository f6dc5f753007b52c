using lumet.tarn.graphics;
using Matrix4x4 = System.Numerics.Matrix4x4;
using Vector3 = System.Numerics.Vector3;
using Vector4 = System.Numerics.Vector4;

namespace lumet.tarn.ui;

public partial class Graphics
{
    /// <summary>By how many dots pictures are drawn larger than they are, so that no gap shows between neighbours.</summary>
    public const float DefaultImageExpand = 0.24f;

    private static float imageExpand_ = DefaultImageExpand;
    private int imageExpandCount_;
    private readonly List<float> imageExpandStack_ = [];
    private bool linearFilter_;
    private bool callDrawBitmap_;

    private static readonly Vector3[] _drawBitmap_vertices = new Vector3[4];
    private static readonly RectangleF _drawBitmapGravity_ = new();
    private static readonly Font _drawBitmapFont = new();

    internal readonly RenderCache renderCache_ = new();
    private readonly List<GrayscaleImage> grayscaleImages_ = [];

    private static float DefaultExpand => Config.TARN_EDITOR ? 0.2f : DefaultImageExpand;

    /// <summary>What the last picture was drawn with: the next draw of the same one needs no look-up.</summary>
    internal sealed class RenderCache
    {
        public Image? Image;
        public int Texture, AlphaType, Count;
        public float SourceX, SourceY, SourceWidth, SourceHeight;
        /// <summary>Texture coordinates; v grows upwards.</summary>
        public float Left, Bottom, Right, Top;
        /// <summary>The part of the source that isn't transparent.</summary>
        public SeenPixels.Part Seen;
        public bool Valid, Empty = true;
        public readonly MeshBuilder?[] Meshes = new MeshBuilder?[4];
        public readonly lumet.host.Material[] States = new lumet.host.Material[4];
        public readonly uint[] Colors = new uint[4];

        public void Reset() => Empty = true;
    }

    private sealed record GrayscaleImage(Image Source, Image Image, int X, int Y, int Width, int Height);

    /// <summary>By how many dots pictures are drawn larger than they are, until the next paint begins.</summary>
    public static void SetImageExpand(float expand) => imageExpand_ = Config.TARN_EDITOR && expand == DefaultImageExpand ? 0.2f : expand;

    public void PushImageExpand() => Save(imageExpandStack_, ref imageExpandCount_, imageExpand_);

    public void PushImageExpand(float expand)
    {
        PushImageExpand();
        imageExpand_ = expand;
    }

    public void PopImageExpand()
    {
        if (imageExpandCount_ > 0) imageExpand_ = imageExpandStack_[--imageExpandCount_];
    }

    public void LinearFilter(bool enable) => linearFilter_ = enable;

    public bool IsLinearFilter() => linearFilter_;

    /// <summary>Draws a part of a picture as one quad. The part is given in dots, or in pixels if the picture is stored as a grid of blocks.</summary>
    internal void _drawBitmap(Image image, float dx, float dy, float width, float height, float sx, float sy, float swidth, float sheight) =>
        DrawBitmap(image, dx, dy, width, height, sx, sy, swidth, sheight, mirror: FLIP_NONE);

    private void DrawBitmap(Image image, float dx, float dy, float width, float height, float sx, float sy, float swidth, float sheight, int mirror)
    {
        image.CheckUse();
        if (image.optimizePass_ == 0 || image.optimizeSeb_ != null)
        {
            ToPixels(image.width_, image.standardWidth_, ref sx, ref swidth);
            ToPixels(image.height_, image.standardHeight_, ref sy, ref sheight);
        }
        float ownX = sx, ownY = sy;
        Image picture = FindPicture(image, ref sx, ref sy);
        if (blendMode_ == BLEND_GRAYSCALE && picture.GetImage() is { IsTarget: false })
        {
            if (GetGrayscale(image, picture, ownX, ownY, sx, sy, swidth, sheight) is not { } gray) return;
            picture = gray;
            sx = sy = 0;
        }
        if (picture.GetImage() is not { Id: > 0 } texture) return;

        float gx = dx, gy = dy;
        bool queue = image.renderQueue_ != 0;
        if (queue) PushRenderQueue(image.renderQueue_ + renderQueue_);
        bool moved = BeginRenderMatrix(ref dx, ref dy);
        try
        {
            if (!FindSource(picture, texture, sx, sy, swidth, sheight)) return;
            UpdateGLClip();
            if (isGUI_ && image.touchTasksNum_ > 0) RegistTouches(image, dx, dy, sx, sy);
            float expand = FindCorners(dx, dy, width, height, gx, gy);
            if (renderCache_.Empty) FillCache(picture);
            AddQuads(mirror, onlySeen: expand == 0, (ownX, ownY));
            if (Log.IsLoggingDrawCall) Log.AddLogDrawCall(picture, 1);
            if (isGUI_ && image.textRenderTasksNum_ + image.balloonRenderTasksNum_ > 0)
                DrawTasks(image, dx, dy, width, height, sx, sy, swidth, sheight);
        }
        finally
        {
            callDrawBitmap_ = false;
            if (moved) EndRenderMatrix();
            if (queue) PopRenderQueue();
        }
        if (Config.COUNT_ENABLE) CountImage(image, (int)(swidth * sheight));
        image.checkCount_ = picture.checkCount_ = Config.checkCount_;
    }

    /// <summary>The atlas that has the image, and where it lies there; else the image itself.</summary>
    private static Image FindPicture(Image image, ref float sx, ref float sy)
    {
        if (image.atlasRegion_ is not { Valid: true, Atlas.imgAtlas_: { } atlas } region) return image;
        atlas.SetAlphaType(image.GetAlphaType());
        sx += region.X;
        sy += region.Y;
        return atlas;
    }

    /// <summary>Where the picture's corners lie on the screen. Answers by how much it was made larger.</summary>
    private float FindCorners(float dx, float dy, float width, float height, float gravityX, float gravityY)
    {
        // At large scales a picture must not be enlarged into the next pixel.
        float e = Math.Min(imageExpand_, 98 / Math.Max(scale_, 1)) * 0.5f;
        RectangleF? gravity = null;
        if (beginFill_)
        {
            gravity = _drawBitmapGravity_;
            gravity.Set(gravityX, gravityY, gravityX + width, gravityY + height);
            callDrawBitmap_ = true;
        }
        GetTransRectGL(dx - e, dy - e, width + e * 2, height + e * 2, _drawBitmap_vertices, transform: true, gravity);
        callDrawBitmap_ = false;
        return e;
    }

    private void AddQuads(int mirror, bool onlySeen, (float X, float Y) cell)
    {
        RenderCache cache = renderCache_;
        float tu = cache.Left, tv = cache.Bottom, tw = cache.Right - tu, th = cache.Top - tv;
        if ((mirror & 1) != 0) (tu, tw) = (cache.Right, -tw);
        if ((mirror & 2) != 0) (tv, th) = (cache.Top, -th);
        if ((isGUI_ ? FigureDrawn : FigurePainted) is { } hear)
            NoteFigure(hear, _drawBitmap_vertices, cache.Seen.Mirror(mirror), cache.Image?.GetName() ?? "", cell, cache.Colors[0]);
        if (onlySeen && cache.Seen != SeenPixels.Part.Whole)
        {
            SeenPixels.Part seen = cache.Seen.Mirror(mirror);
            seen.Cut(_drawBitmap_vertices);
            tu += tw * seen.Left;
            tv += th * (1 - seen.Bottom);
            tw *= seen.Right - seen.Left;
            th *= seen.Bottom - seen.Top;
        }
        for (int i = 0; i < cache.Count; i++) AddQuad(cache, i, _drawBitmap_vertices, tu, tv, tw, th);
    }

    /// <summary>Something that was drawn: a picture, or a plain rectangle, whose name is empty.</summary>
    /// <param name="Cell">The upper left corner of the part that was taken from the picture.</param>
    /// <param name="Place">The area in which the figure can be seen, in pixels.</param>
    /// <param name="Rgba">The colour with which the picture's own colours are multiplied.</param>
    /// <param name="TextsWaiting">How many texts that come before the figure aren't drawn yet.</param>
    internal sealed record Figure(string Name, (float X, float Y) Cell, RectangleF Place, uint Rgba, int TextsWaiting)
    {
        public bool IsSolid => Rgba >> 24 > 200;
        public bool IsDark => (Rgba & 255) < 200;
    }

    /// <summary>
    /// Called for each picture, rectangle and line that's drawn on the screen, to find what covers a text. Not called for arcs, triangles and polygons.
    /// </summary>
    internal static Action<Figure>? FigureDrawn { get; set; }

    /// <summary>Called for each picture that's painted into another one, such as the map's layer. Positions are in dots of that other picture.</summary>
    internal static Action<Figure>? FigurePainted { get; set; }

    private void NoteFigure(Action<Figure> hear, Vector3[] corners, SeenPixels.Part seen, string name, (float X, float Y) cell, uint rgba)
    {
        Vector3[] c = [.. corners];
        seen.Cut(c);
        hear(new Figure(name, cell, new RectangleF(c.Min(p => p.X), height_ - c.Max(p => p.Y), c.Max(p => p.X), height_ - c.Min(p => p.Y)),
            rgba, glTextCount_));
    }

    /// <summary>Turns dots of the picture's standard size into pixels of its texture; 0 units stand for a picture without a standard size.</summary>
    private static void ToPixels(int pixels, int units, ref float start, ref float length)
    {
        if (units <= 0) return;
        float f = (float)pixels / units;
        start *= f;
        length *= f;
    }

    private static void CountImage(Image image, int area)
    {
        Config.drawImageCount_++;
        Config.drawImageArea_ += area;
        if (image.checkCount_ != Config.checkCount_) Config.drawSourceImageArea_ += image.width_ * image.height_;
    }

    /// <summary>Works out the texture coordinates unless the cache has them; false when the source lies outside the picture.</summary>
    private bool FindSource(Image picture, Texture texture, float sx, float sy, float swidth, float sheight)
    {
        RenderCache cache = renderCache_;
        int alphaType = picture.GetAlphaType();
        if (cache.Image != picture || cache.AlphaType != alphaType || cache.Texture != texture.Id)
        {
            cache.Image = picture;
            cache.AlphaType = alphaType;
            cache.Texture = texture.Id;
            cache.Empty = true;
        }
        else if (cache.SourceX == sx && cache.SourceY == sy && cache.SourceWidth == swidth && cache.SourceHeight == sheight) return cache.Valid;
        (cache.SourceX, cache.SourceY, cache.SourceWidth, cache.SourceHeight) = (sx, sy, swidth, sheight);
        if (sx < 0)
        {
            swidth += sx;
            sx = 0;
        }
        if (sx + swidth > picture.width_) swidth = picture.width_ - sx;
        if (sy < 0)
        {
            sheight += sy;
            sy = 0;
        }
        if (sy + sheight > picture.height_) sheight = picture.height_ - sy;
        cache.Seen = swidth > 0 && sheight > 0 ? texture.GetSeenPart(sx, sy, swidth, sheight) : default;
        cache.Valid = cache.Seen.Right > 0;
        float w = texture.SheetWidth, h = texture.SheetHeight;
        sx += texture.SheetX;
        sy += texture.SheetY;
        cache.Left = (sx + 0.005f) / w;
        cache.Right = (sx + swidth - 0.01f) / w;
        cache.Top = (h - sy - 0.005f) / h;
        cache.Bottom = (h - sy - sheight + 0.01f) / h;
        return cache.Valid;
    }

    private void FillCache(Image picture)
    {
        RenderCache cache = renderCache_;
        RenderPass[] passes = GetRenderPass(picture, Vector4.One);
        for (int i = 0; i < passes.Length; i++)
        {
            Vector4 color = passes[i].Begin()[0];
            try
            {
                Material material = GetPassMaterial(passes[i], picture, color.W);
                cache.Colors[i] = MeshBuilder.Pack(color);
                if (isGUI_) cache.States[i] = material.GetMaterial(useFigureClip_);
                else cache.Meshes[i] = GetMeshManager().GetMeshBuilder(material);
            }
            finally
            {
                passes[i].End();
            }
        }
        // A pass that switches the mode empties the cache, so the cache is only declared filled after the last pass.
        cache.Count = passes.Length;
        cache.Empty = false;
    }

    private void AddQuad(RenderCache cache, int pass, Vector3[] c, float tu, float tv, float tw, float th)
    {
        uint rgba = cache.Colors[pass];
        if (isGUI_)
        {
            ref lumet.host.Material state = ref cache.States[pass];
            if (c[0].Y == c[1].Y && c[0].X == c[3].X && c[1].X == c[2].X && c[2].Y == c[3].Y)
                Batcher.Rect(state, c[0].X, c[2].Y, c[1].X, c[0].Y, tu, tv, tu + tw, v1: tv + th, rgba);
            else Batcher.Convex(state, Corners(c, tu, tv, tw, th, rgba));
            return;
        }
        MeshBuilder builder = cache.Meshes[pass]!;
        if (clipEnable_ && offscreen_ != null) AddClipped(builder, Corners(c, tu, tv, tw, th, rgba));
        else builder.AddQuad(c, tu, tv, tw, th, rgba);
    }

    // Texts and balloons drawn into a picture are kept apart and drawn over it in the screen's own sharpness.
    private void DrawTasks(Image image, float dx, float dy, float width, float height, float sx, float sy, float swidth, float sheight)
    {
        float m = Math.Min(width / swidth, height / sheight);
        int color = color_;
        ClipRect(dx, dy, width, height);
        PushFont();
        Font.PushLocalizeSetting(false);
        try
        {
            for (int i = 0; i < image.textRenderTasksNum_; i++)
            {
                Image.TextRenderTask task = image.textRenderTasks_[i];
                _drawBitmapFont.Copy(task.Font);
                _drawBitmapFont.SetSize((int)(m * task.Font.GetHeight() + 0.01f), usePreset: false);
                SetFont(_drawBitmapFont);
                SetColor(task.Color);
                DrawString(task.Text, dx + m * (task.X - sx), dy + m * (task.Y - sy), task.Anchor);
            }
            if (!image.IsRenderBalloon) return;
            for (int i = 0; i < image.balloonRenderTasksNum_; i++)
            {
                Image.BalloonRenderTask task = image.balloonRenderTasks_[i];
                float scale = task.Balloon.scale2_;
                task.Balloon.scale2_ = scale * m;
                task.Balloon.Draw(this, dx + m * (task.X - sx), dy + m * (task.Y - sy), task.Offscreen?.dynamicTransform_ ?? Matrix4x4.Identity);
                task.Balloon.scale2_ = scale;
            }
        }
        finally
        {
            Font.PopLocalizeSetting();
            PopFont();
            SetColor(color);
            PopClip();
            // Draws the picture's texts and balloons at once, so that whatever is drawn later covers them, too.
            FlushGLRender(false);
        }
    }

    private Image? GetGrayscale(Image image, Image picture, float ownX, float ownY, float sx, float sy, float swidth, float sheight)
    {
        int x = (int)(ownX + 0.1f), y = (int)(ownY + 0.1f), w = (int)(swidth + 0.1f), h = (int)(sheight + 0.1f);
        for (int i = 0; i < grayscaleImages_.Count; i++)
        {
            GrayscaleImage known = grayscaleImages_[i];
            if (known.Source != image || known.X != x || known.Y != y || known.Width != w || known.Height != h) continue;
            if (!known.Image.IsDisposed) return known.Image;
            grayscaleImages_.RemoveAt(i);
            break;
        }
        if (sx >= picture.width_ || sy >= picture.height_ || w <= 0 || h <= 0) return null;
        int[] pixels = picture.GetARGBPixels((int)(sx + 0.1f), (int)(sy + 0.1f), w, h);
        for (int i = 0; i < pixels.Length; i++)
        {
            int p = pixels[i], mean = ((p >> 16 & 255) + (p >> 8 & 255) + (p & 255)) / 3;
            pixels[i] = p & BLACK | mean << 16 | mean << 8 | mean;
        }
        var gray = Image.CreateImage(w, h, Image.Format.ARGB32, Image.Filter.Default);
        gray.SetARGBPixels(0, 0, w, h, pixels, 0);
        gray.SetExpiration(yes: true, 20);
        gray.SetName(Path.GetFileNameWithoutExtension(image.GetName()) + "_grayscale");
        grayscaleImages_.RemoveAll(static g => g.Image.IsDisposed);
        grayscaleImages_.Add(new GrayscaleImage(image, gray, x, y, w, h));
        return gray;
    }

    // Touch areas that belong to what was drawn into a picture are registered where the picture is shown.
    private static void RegistTouches(Image image, float dx, float dy, float sx, float sy)
    {
        for (int i = 0; i < image.touchTasksNum_; i++)
        {
            Image.TouchTask task = image.touchTasks_[i];
            if (task.Surface.ExistTouchComponent(task.Component)) continue;
            task.Surface.AddTouchComponent(task.Component.CopyTo((int)(dx + task.Component.x - sx), (int)(dy + task.Component.y - sy)));
        }
    }
}
