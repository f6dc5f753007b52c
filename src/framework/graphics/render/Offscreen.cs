using lumet.host;
using Matrix4x4 = System.Numerics.Matrix4x4;

namespace lumet.tarn.ui;

/// <summary>
/// A picture that is drawn into instead of the screen. It has two layers: a moving one, drawn whenever its owner has something new, and a static one, which is
/// only moved and scaled until <see cref="RenderStatics"/> draws it anew. Everything runs on the engine thread; other threads wait for it.
/// </summary>
public sealed partial class Offscreen : IDisposable
{
    /// <summary>Draws a layer. The moving layer answers false when nothing has changed, to keep the last picture.</summary>
    public delegate bool RenderMethod(Graphics g, Offscreen offscreen);

    public delegate bool MultiRenderMethod(Graphics g, Offscreen offscreen, int id);

    /// <summary>Tells the size of the off-screen picture in dots, its format and its filter. Called once a frame.</summary>
    public delegate void GetLayoutMethod(out int width, out int height, out Image.Format format, out Image.Filter filterMode);

    private static readonly List<Offscreen> offscreenList_ = [];
    private static bool rendering_;
    private static float lowDepthScaling_ = 1;

    /// <summary>Depth-buffer bits of all targets; the canvas measures them at start.</summary>
    public static int DepthBits;

    public RenderMethod? DynamicRender, StaticRedner;
    public GetLayoutMethod? GetLayout;

    private readonly int order_;
    private Image? image_;
    private bool isEmpty_ = true, clear_ = true, dispose_, postRenderLocK_, staticRenderd_;
    private Graphics? graDynamics_, graStatics_;
    private int density_ = 1;

    internal int useDensity_ = 1;
    internal bool useLowDepthScaling_ = true;

    private Offscreen(int order) => order_ = order;

    public static Offscreen CreateOffscreen(RenderMethod? dynamicRender, RenderMethod? staticRender, GetLayoutMethod layout, int order, int density)
    {
        if (!UiThread.IsHere)
            return UiThread.Run(() => CreateOffscreen(dynamicRender, staticRender, layout, order, density));
        density = Math.Max(density, 1);
        var target = new Offscreen(order)
        {
            DynamicRender = dynamicRender,
            StaticRedner = staticRender,
            GetLayout = layout,
            density_ = density,
        };
        offscreenList_.Add(target);
        target.Adjust(true);
        target.graStatics_ = new Graphics(target, dynamic: false);
        return target;
    }

    public Image Image => image_!;

    /// <summary>Whether the picture is out of date.</summary>
    public bool IsEmpty => isEmpty_;

    /// <summary>While it's off, the target is neither asked for its size nor drawn.</summary>
    public bool Enabled { get; set; } = true;

    public int Width => image_?.GetWidth() ?? 0;

    public int Height => image_?.GetHeight() ?? 0;

    private bool IsAlive => image_ != null && !dispose_;

    private void Adjust(bool force)
    {
        if (GetLayout == null) return;
        GetLayout(out int width, out int height, out Image.Format format, out Image.Filter filterMode);
        useDensity_ = AdjustDensity(width, height, density_);
        if (image_ == null) MakePicture(width * useDensity_, height * useDensity_, format, filterMode);
        else Resize(width * useDensity_, height * useDensity_, format, filterMode, force);
        if (useDensity_ > 1) image_!.SetStandardResolution(Width / useDensity_, Height / useDensity_);
    }

    /// <summary>
    /// Makes the picture anew in the next power of two, at least 32, when its size or format has changed or it's forced.
    /// Tells whether it did.
    /// </summary>
    public bool Resize(int width, int height, Image.Format format, Image.Filter filterMode, bool force)
    {
        if (!UiThread.IsHere) return ResizeThere(width, height, format, filterMode, force);
        if (!IsAlive) return false;
        Texture texture = image_!.GetImage()!;
        if (!force && texture.Width == GetSide(width) && texture.Height == GetSide(height) && texture.Format == Normal(format))
        {
            texture.SetFilter(Normal(filterMode));
            image_.SetAlphaType(texture.HasAlpha ? Image.ALPHATYPE_ALPHATEST : Image.ALPHATYPE_OPAQUE);
            return false;
        }
        image_.Dispose();
        MakePicture(width, height, format, filterMode);
        return true;
    }

    // This is a method of its own, as a closure inside Resize would be made by every call, also on the engine thread, which needs none.
    private bool ResizeThere(int width, int height, Image.Format format, Image.Filter filterMode, bool force) =>
        UiThread.Run(() => Resize(width, height, format, filterMode, force));

    private static int GetSide(int length) => Math.Max(Image.GetPowerOf2Value(length), 32);

    private static Image.Format Normal(Image.Format format) => format == Image.Format.Default ? Image.Format.ARGB32 : format;

    private static Image.Filter Normal(Image.Filter filter) => filter == Image.Filter.Default ? Image.DEFAULT_FILTER : filter;

    private void MakePicture(int width, int height, Image.Format format, Image.Filter filterMode)
    {
        var texture = Texture.CreateTarget(GetSide(width), GetSide(height), Normal(format), Normal(filterMode));
        image_ = new Image(texture);
        image_.SetName("Offscreen");
        image_.SetAlphaType(texture.HasAlpha ? Image.ALPHATYPE_ALPHATEST : Image.ALPHATYPE_OPAQUE);
        DropBlur();
        graDynamics_?.Dispose(false);
        graDynamics_ = new Graphics(this, dynamic: true);
        isEmpty_ = clear_ = true;
    }

    /// <summary>Moves and scales the static layer, in dots; nothing is drawn anew for it.</summary>
    public void SetStaticsTransform(float x, float y, float depth, float scaleX, float scaleY) =>
        SetStaticsTransform(MakeTransform(x, y, depth, scaleX, scaleY));

    public void SetStaticsTransform(Matrix4x4 matrix)
    {
        staticTransformGen_ = matrix;
        staticTransform_.AsSpan().Fill(matrix);
    }

    private Matrix4x4 MakeTransform(float x, float y, float depth, float scaleX, float scaleY) => new(
        scaleX, 0, 0, 0,
        0, scaleY, 0, 0,
        0, 0, 1, 0,
        useDensity_ * x, -useDensity_ * y, -depth, 1);

    /// <summary>Fills the picture with a colour at once, depths stay.</summary>
    public void Clear(int color)
    {
        if (!IsAlive) return;
        isEmpty_ = true;
        if (!UiThread.IsHere)
        {
            UiThread.Run(() => Clear(color));
            return;
        }
        Texture texture = image_!.GetImage()!;
        if (!texture.HasAlpha) color |= Graphics.BLACK;
        Select();
        Platform.Host.Gpu.Clear(MeshBuilder.Pack(Graphics.ArgbToColor(color)), stencil: false);
    }

    public void Clear(int r, int g, int b, int a) => Clear(Graphics.GetColorOfRGB(r, g, b, a));

    /// <summary>The card draws into this picture from here on.</summary>
    internal void Select() => Platform.Host.Gpu.SetTarget(image_!.GetImage()!.Id);

    /// <summary>Disposes of the targets of a game that has ended, when another one begins in the same program.</summary>
    internal static void Clear() => offscreenList_.ToList().ForEach(offscreen => offscreen.Dispose());

    public void Dispose()
    {
        if (!UiThread.IsHere)
        {
            UiThread.Run(Dispose);
            return;
        }
        if (dispose_) return;
        dispose_ = true;
        offscreenList_.Remove(this);
        image_?.Dispose();
        DropBlur();
        graDynamics_?.Dispose(false);
        graStatics_?.Dispose(false);
        DynamicRender = StaticRedner = null;
        GetLayout = null;
        isEmpty_ = true;
    }

    public static void DisposeAll()
    {
        for (int i = offscreenList_.Count - 1; i >= 0; i--) offscreenList_[i].Dispose();
    }

    /// <summary>Whether this object sets the size of an off-screen picture.</summary>
    public static bool IsLaidOutBy(object owner)
    {
        foreach (Offscreen target in offscreenList_)
            if (target.GetLayout?.Target == owner) return true;
        return false;
    }

    public static float GetLowDepthScaling() => lowDepthScaling_;

    /// <summary>The application calls this once a frame, after all updates.</summary>
    public static void UpdateTargets()
    {
        for (int i = offscreenList_.Count - 1; i >= 0; i--)
        {
            Offscreen target = offscreenList_[i];
            if (!target.Enabled || !target.IsAlive) continue;
            target.Adjust(false);
            target.postRenderLocK_ = false;
        }
    }

    /// <summary>The application calls this once a frame, before the GUI pass: targets of a lower order are drawn first.</summary>
    public static void RenderTargets()
    {
        int last = int.MinValue;
        while (true)
        {
            int order = int.MaxValue;
            foreach (Offscreen target in offscreenList_)
                if (target.order_ > last && target.order_ < order) order = target.order_;
            if (order == int.MaxValue) return;
            for (int i = 0; i < offscreenList_.Count; i++)
                if (offscreenList_[i].order_ == order && offscreenList_[i].Enabled) offscreenList_[i].PostRender();
            last = order;
        }
    }

    /// <summary>Draws this target at once, even if it has been drawn in this frame already.</summary>
    public void Render()
    {
        if (!UiThread.IsHere)
        {
            UiThread.Run(Render);
            return;
        }
        postRenderLocK_ = false;
        PostRender();
    }

    // Offered, but not used by this game.

    public int Density => density_;

    public static void SetLowDepthScaling(float scale) => lowDepthScaling_ = scale;
}
