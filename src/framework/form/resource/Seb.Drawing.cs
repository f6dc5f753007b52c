/*
 * Draws cells at a position, from a single cell up to the frame that the animation's counter
 * shows. The overloads lead to DrawFrame, which fetches each layer's cell and hands it at once to
 * the Draw that takes sp; that one sets position, blending and mirroring and undoes them
 * afterwards. With AutoAnimation on, drawing by the counter also enters the animation in a static
 * list. ThisFrameRenderAnimation moves the listed animations on, and ResetThisFrameRender must
 * follow it, since it empties the list.
 */
namespace lumet.tarn.ui;

// Cells, layers and frames on a drawing context.
public sealed partial class Seb
{
    private const int BlendAlpha = 1, BlendAdd = 2, BlendSub = 3;

    /// <summary>
    /// Added to the position of each cell that Draw paints, until ClearOffset; the tiling and
    /// stretching methods don't use it.
    /// </summary>
    private float offsetX_, offsetY_;
    /// <summary>
    /// True while this animation is in the static list, so that drawing it twice in a round
    /// advances it only once.
    /// </summary>
    private bool isThisFrameRedner_;
    private int lastRenderFrame_;

    public void SetOffset(float x, float y) => (offsetX_, offsetY_) = (x, y);

    public void ClearOffset() => offsetX_ = offsetY_ = 0;

    // The frame that the animation's own counter shows

    public void Draw(Graphics g, float x, float y) => Draw(g, x, y, img, Resource?.CustomImages, lineNo: -1);

    public void Draw(Graphics g, float x, float y, Image?[] img, Dictionary<int, Image>? customImages, int lineNo)
    {
        // Must come before currentFrame_ is read, because it may set the counter back to 0.
        PushThisFrameRender();
        DrawFrame(g, x, y, img, customImages, currentFrame_, lineNo);
    }

    // A given frame

    /// <summary>All layers of a frame.</summary>
    public void Draw(Graphics g, float x, float y, int frame) => Draw(g, x, y, frame, layer: -1);

    /// <summary>Draws a layer, or all with −1.</summary>
    public void Draw(Graphics g, float x, float y, int frame, int layer) => DrawFrame(g, x, y, img, Resource?.CustomImages, Wrap(frame), layer);

    public void DrawFrame(Graphics g, float x, float y, Image?[] img, int frame, int lineNo) => DrawFrame(g, x, y, img, customImages: null, frame, lineNo);

    public void DrawFrame(Graphics g, float x, float y, Image?[] img, Dictionary<int, Image>? customImages, int frame, int lineNo)
    {
        // −1 draws the layers in ascending order, so later ones cover earlier ones. The frame
        // number isn't wrapped here: a frame after a layer's last key cell shows nothing of that
        // layer.
        if (lineNo != -1)
        {
            if (lineNo < GetLayersNum()) Draw(g, x, y, img, customImages, GetSprite(frame, lineNo));
            return;
        }
        for (int layer = 0; layer < GetLayersNum(); layer++) Draw(g, x, y, img, customImages, GetSprite(frame, layer));
    }

    /// <summary>Draws one cell, whose values sp holds.</summary>
    public void Draw(Graphics g, float x, float y, Image?[] img, Dictionary<int, Image>? customImages, int[]? sp)
    {
        if (sp == null || sp[SP_TEX_ID] < 0 && sp[SP_TEX_ID] is not (TEXID_FRECT or TEXID_RECT or TEXID_LINE)) return;
        float dx = offsetX_ + sp[SP_TRANS_X], dy = offsetY_ + sp[SP_TRANS_Y];
        bool local = g.CheckLocalMatrix();
        // The cell's shift goes either into the matrix or into x and y, never into both, or it
        // would count twice.
        if (local) g.PushMatrix(Matrix.TranslateTemporary(dx, dy));
        else (x, y) = (x + dx, y + dy);
        bool blended = PushBlend(g, sp[SP_BLEND], sp[SP_COLOR] >>> 24);
        if (sp[SP_TEX_ID] < 0) DrawShape(g, x, y, sp);
        else
        {
            // Bit 0 mirrors horizontally and bit 1 vertically, so a cell mirrored both ways gives
            // 3.
            int flip = sp[SP_REVERS_U] + 2 * sp[SP_REVERS_V];
            if (flip != 0) g.SetFlipMode(flip);
            Image? image = customImages != null && customImages.TryGetValue(sp[SP_TEX_ID], out Image? custom) ? custom : GetImage(img, sp[SP_TEX_ID]);
            g.DrawImage(image, x, y, sp[SP_U], sp[SP_V], sp[SP_W], sp[SP_H]);
            if (flip != 0) g.SetFlipMode(Graphics.FLIP_NONE);
        }
        if (blended) g.PopRenderMode();
        if (local) g.PopMatrix();
    }

    /// <summary>
    /// Returns true only if it has pushed a mode, which the caller must then pop.
    /// </summary>
    private static bool PushBlend(Graphics g, int blend, int alpha)
    {
        if (blend is < BlendAlpha or > BlendSub) return false;
        int ratio = alpha;
        // Inside a translucent replace mode the two ratios are multiplied: alpha 128 under a
        // source ratio of 128 gives 16384 / 255 = 64. With BlendAlpha the background then keeps
        // 255 − 64 = 191.
        if (g.GetRenderModeOperator() == Graphics.OP_REPL && g.GetRenderModeSrcRatio() is var src and not 255)
            ratio = alpha * src >= 65280 ? 255 : alpha * src / 255;
        g.PushRenderMode(blend == BlendSub ? Graphics.OP_SUB : Graphics.OP_ADD, ratio, blend == BlendAlpha ? 255 - ratio : 255);
        return true;
    }

    private static void DrawShape(Graphics g, float x, float y, int[] sp)
    {
        g.SetColor(sp[SP_COLOR] | Graphics.BLACK);
        if (sp[SP_TEX_ID] == TEXID_LINE) g.DrawLine(x, y, x + sp[SP_W], y + sp[SP_H], 1);
        else if (sp[SP_TEX_ID] == TEXID_RECT) g.DrawRect(x, y, sp[SP_W], sp[SP_H]);
        else g.FillRect(x, y, sp[SP_W], sp[SP_H]);
    }

    public Image? GetImage(int texId) => Resource?.GetImage(texId);

    public Image? GetImage(Image?[] imgs, int texId)
    {
        if (texId < 0) return null;
        // For the resource's own array the picture is requested from the resource by its ID; any
        // other array is read directly.
        if (texId < imgs.Length) return Resource != null && imgs == Resource.img ? Resource.GetImage(texId) : imgs[texId];
        Log.Info(name_ + " のテクスチャIDが画像配列の範囲外を指しています。" + texId + "/" + imgs.Length);
        return null;
    }

    // Animations that run by themselves while they are drawn, if AutoAnimation is switched on

    private static readonly List<Seb> thisFrameRenderSebs_ = [];

    public static bool AutoAnimation { get; set; }

    public bool PushThisFrameRender()
    {
        if (!AutoAnimation || isThisFrameRedner_) return false;
        // A pause in drawing restarts the animation: last drawn at 100, it goes on at 101 but
        // begins again at 102.
        if (IApplication.TotalFrames - lastRenderFrame_ > 1) currentFrame_ = 0;
        lastRenderFrame_ = IApplication.TotalFrames;
        thisFrameRenderSebs_.Add(this);
        return isThisFrameRedner_ = true;
    }

    public static void ThisFrameRenderAnimation()
    {
        foreach (Seb seb in thisFrameRenderSebs_)
            if (seb.maxFrame_ > 0) seb.currentFrame_ = (seb.currentFrame_ + 1) % seb.maxFrame_;
    }

    public static void ResetThisFrameRender()
    {
        // Until its flag is cleared, an animation can't enter the list again.
        foreach (Seb seb in thisFrameRenderSebs_) seb.isThisFrameRedner_ = false;
        thisFrameRenderSebs_.Clear();
    }
}
