using lumet.host;

namespace lumet.tarn.ui;

/// <summary>
/// The drawing context that every screen draws with. It belongs to the screen, to an image or to a layer of an
/// off-screen target. Coordinates are dots of the target with y growing downwards, colours are 0xAARRGGBB. Results that
/// are arrays are shared and overwritten by the next call.
/// </summary>
public partial class Graphics
{
    /// <summary>The context that the canvas last began to paint with.</summary>
    public static Graphics? current_;
    /// <summary>Depth-buffer bits of the screen; the canvas measures them at start.</summary>
    public static int DepthBits;

    internal static MaterialManager mateMan_ = null!;

    public Image? render_;
    /// <summary>Size of the target in pixels.</summary>
    public int width_, height_;
    /// <summary>True for the screen's context only.</summary>
    public readonly bool isGUI_;
    /// <summary>The target whose moving layer (see <see cref="Offscreen"/>) this context draws; null for all other contexts.</summary>
    public readonly Offscreen? offscreen_;
    public MeshManager?[] meshManList_ = new MeshManager?[1];
    public int meshId_;

    public int color_;
    public int flipmode_;
    /// <summary>Percent.</summary>
    public float scale_ { get; set { field = value; UpdateWorldMatrix(); } } = 100;

    internal Font font_ = null!;
    internal GUIStyle guiStyle_ = new();
    private static GUIStyle? defaultGuiStyle_;

    /// <summary>The context of the screen.</summary>
    public Graphics()
    {
        isGUI_ = true;
        meshManList_[0] = new MeshManager(this, null, dynamic: true);
        Init(null, null, null);
    }

    public Graphics(Image img, object? camera)
    {
        render_ = img;
        meshManList_[0] = new MeshManager(this, null, dynamic: true);
        Init(null, img, camera);
    }

    /// <summary>The context of one of the two layers of an off-screen target.</summary>
    public Graphics(Offscreen offscreen, bool dynamic)
    {
        if (dynamic) offscreen_ = offscreen;
        render_ = offscreen.Image;
        meshManList_[0] = new MeshManager(this, offscreen, dynamic);
        Init(null, offscreen.Image, null);
    }

    /// <summary>Binds the context to a picture, or to the screen if <paramref name="img"/> is null. The other arguments have no effect.</summary>
    public void Init(object? g, Image? img, object? camera)
    {
        mateMan_ = MaterialManager.GetInstance();
        IApplication.instance_?.AddUpdatedEvent(RemoveExpiredFontTextures);
        imageExpand_ = DefaultExpand;
        render_ = img;
        MeasureTarget();
        SetRect(renderRect_, 0, 0, width_, height_);
        font_ ??= new Font();
        backupFont_ ??= new Font();
        font_.Init();
        SetFont(font_);
        linearFilter_ = true;
        scale_ = 100;
        UpdateWorldMatrix();
        SetRenderMode(OP_REPL, 255, 0);
        localMatrixIndex_ = -1;
        font_.useFontTexture_ = DefaultUseFontTexture;
        useFontTextureCount_ = localCoordinateCount_ = renderMatrixEnableCount_ = backupWorldMatrixCount_ = 0;
        ClearGravityPoints();
        fontKeep_ = false;
    }

    private void MeasureTarget()
    {
        if (render_ != null)
        {
            width_ = render_.GetWidth();
            height_ = render_.GetHeight();
            return;
        }
        ScreenArea area = ScreenArea.Current;
        width_ = area.Width;
        height_ = area.Height;
    }

    /// <summary>Back to the state that every paint starts with.</summary>
    public void ResetRender()
    {
        if (defaultGuiStyle_ == null)
        {
            defaultGuiStyle_ = new GUIStyle();
            ResetDefaultGUIStyleAlignment();
        }
        guiStyle_.Take(defaultGuiStyle_);
        Font.UnlockLocalizeSetting();
        Font.ClearLocalizeSettings();
        renderModeCount_ = blendModeCount_ = originCount_ = fontCount_ = clipCount_ = clipEnableCount_ = 0;
        renderQueueCount_ = imageClipCount_ = cullingCount_ = stackStateCount_ = 0;
        autoTextLayoutCount_ = 0;
        imageExpand_ = DefaultExpand;
        imageExpandCount_ = 0;
        fontScaleOffsetEnable_ = true;
        ClearImageClip();
        ClearCulling();
        if (IsStencil()) clipEnable_ = true;
        isClipRegionGL = false;
        ClearRenderRect();
        SetRenderMode(OP_REPL, 255, 0);
        flipmode_ = FLIP_NONE;
        SetColor(BLACK);
        ClearClip();
        renderQueue_ = 0;
        if (!isGUI_ || IsStencil())
        {
            clipEnable_ = isGUI_;
            isClipRegionGL = false;
        }
        TextLayout.pictographVisible_ = true;
        meshId_ = 0;
        SetBlendMode(BLEND_NONE, 0);
        originX_ = originY_ = 0;
        font_.Init();
        depthOffset_ = 0;
        depthOffsetCount_ = 0;
        cameraDepth_ = 0;
        setFigureClip_ = useFigureClip_ = false;
        localMatrixIndex_ = -1;
        localCoordinateCount_ = renderMatrixEnableCount_ = backupWorldMatrixCount_ = 0;
        renderCache_.Reset();
        scale_ = 100;
        UpdateWorldMatrix();
    }

    /// <summary>Gives the meshes back unless they are to be kept. The context isn't drawn with afterwards.</summary>
    public void Dispose(bool keep)
    {
        if (keep) return;
        for (int i = meshManList_.Length - 1; i >= 0; i--) meshManList_[i]?.Clear();
        meshManList_ = new MeshManager?[1];
    }

    public static Graphics? GetCurrent() => current_;

    public bool IsGUI() => isGUI_;

    private static void SetRect(int[] rect, int x, int y, int w, int h) => (rect[0], rect[1], rect[2], rect[3]) = (x, y, w, h);
}
