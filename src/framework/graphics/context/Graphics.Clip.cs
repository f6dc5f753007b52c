using lumet.tarn.graphics;
using lumet.tarn.type;

namespace lumet.tarn.ui;

public partial class Graphics
{
    // The clip rectangles are in pixels of the target, with y downwards.
    private readonly float[] clipRect_ = new float[4];
    internal readonly Rectangle clipRegion_ = new();
    private int clipCount_;
    private readonly List<float[]> clipStack_ = [];

    // The clip region that was last passed to the batches.
    private readonly Rectangle clipRegionGL_ = new();
    private bool isClipRegionGL;

    internal bool clipEnable_;
    private int clipEnableCount_;
    private readonly List<bool> clipEnableStack_ = [];

    internal bool setFigureClip_, useFigureClip_, isFigureClipMask_;

    private readonly int[] renderRect_ = new int[4], renderRectOrigin_ = new int[4];

    private RectF culling_ = RectF.Null;
    private int cullingCount_;
    private readonly List<RectF> cullingStack_ = [];

    private static readonly RectangleF SetClip_tmp = new(), ClipRect_tmp = new();
    private readonly int[] getClip_tmp = new int[4];
    private readonly float[] getRenderRect_tmp = new float[4];

    private void _setClip(float x, float y, float w, float h)
    {
        (clipRect_[0], clipRect_[1], clipRect_[2], clipRect_[3]) = (x, y, w, h);
        clipRegion_.Set((int)(x + 0.01f), (int)(y + 0.01f), (int)(x + w + 0.01f), (int)(y + h + 0.01f));
        renderCache_.Reset();
    }

    public void SetClip(float x, float y, float w, float h)
    {
        bool moved = BeginRenderMatrix(ref x, ref y);
        RectangleF r = GetTransRect(x, y, w, h, SetClip_tmp);
        _setClip(r.left, r.top, r.Width(), r.Height());
        if (moved) EndRenderMatrix();
    }

    /// <summary>Cuts the clip down to what lies inside the rectangle.</summary>
    public void ClipRect(float x, float y, float width, float height, bool push = true)
    {
        if (push) PushClip();
        bool moved = BeginRenderMatrix(ref x, ref y);
        RectangleF r = GetTransRect(x, y, width, height, ClipRect_tmp);
        float left = Math.Max(r.left, clipRect_[0]), top = Math.Max(r.top, clipRect_[1]);
        float right = Math.Min(r.right, clipRect_[0] + clipRect_[2]), bottom = Math.Min(r.bottom, clipRect_[1] + clipRect_[3]);
        _setClip(left, top, Math.Max(right - left, 0), Math.Max(bottom - top, 0));
        if (moved) EndRenderMatrix();
    }

    public void PushClip()
    {
        if (clipCount_ == clipStack_.Count) clipStack_.Add(new float[4]);
        clipRect_.CopyTo(clipStack_[clipCount_++], 0);
    }

    public void PushClip(float x, float y, float w, float h)
    {
        PushClip();
        SetClip(x, y, w, h);
    }

    public void PopClip()
    {
        if (clipCount_ == 0) return;
        float[] r = clipStack_[--clipCount_];
        _setClip(r[0], r[1], r[2], r[3]);
    }

    /// <summary>Sets the clip back to the whole render rectangle.</summary>
    public void ClearClip() => _setClip(renderRect_[0], renderRect_[1], renderRect_[2], renderRect_[3]);

    /// <summary>The clip in whole pixels. The array is shared.</summary>
    public int[] GetClip()
    {
        int[] clip = getClip_tmp;
        for (int i = 0; i < 4; i++) clip[i] = (int)clipRect_[i];
        return clip;
    }

    /// <summary>Passes a changed clip to the batches. What they already hold was cut to the old clip when it was added, so it needn't be drawn first.</summary>
    private void UpdateGLClip()
    {
        if (isClipRegionGL && clipRegionGL_.left == clipRegion_.left && clipRegionGL_.top == clipRegion_.top
            && clipRegionGL_.right == clipRegion_.right && clipRegionGL_.bottom == clipRegion_.bottom) return;
        clipRegionGL_.Set(clipRegion_);
        isClipRegionGL = true;
        if (!isGUI_) return;
        if (clipEnable_) Batcher.SetClip(clipRegion_.left, height_ - clipRegion_.bottom, clipRegion_.right, height_ - clipRegion_.top);
        else Batcher.SetClip(0, 0, width_, height_);
    }

    /// <summary>The application calls this before a GUI pass. If an earlier pass has failed, this drops what it has left undrawn.</summary>
    public static void InitGUIGroup() => Batcher.Clear();

    /// <summary>The application calls this after a GUI pass.</summary>
    public static void EndGUIGroup() => Batcher.Flush();

    // The stencil holds one shape at a time. Before the shape changes, everything that was meant for the old one is drawn.
    private void FlushTarget()
    {
        if (offscreen_ != null) offscreen_.Flush();
        else if (isGUI_) Batcher.Flush();
    }

    internal void FillClipRect(float x, float y, float width, float height)
    {
        UpdateGLClip();
        DrawShape(GetTransRectGL(x, y, width, height, FillRect_Vertices, transform: false, gravityPoints: null), System.Numerics.Vector4.One);
    }

    public bool IsStencil() => true;

    public bool SetClipEnable(bool enable)
    {
        if (enable && !IsStencil()) return false;
        isClipRegionGL = false;
        clipEnable_ = enable;
        return true;
    }

    public void PushClipEnable() => Save(clipEnableStack_, ref clipEnableCount_, clipEnable_);

    public bool PushClipEnable(bool enable)
    {
        PushClipEnable();
        return SetClipEnable(enable);
    }

    public void PopClipEnable()
    {
        if (clipEnableCount_ == 0) return;
        bool enable = clipEnableStack_[--clipEnableCount_];
        if (enable && !IsStencil()) return;
        clipEnable_ = enable;
        isClipRegionGL = false;
    }

    public bool IsClipEnable() => clipEnable_;

    /// <summary>From now on, only this part of the target is drawn into, and (0, 0) is the part's upper left corner.</summary>
    public void SetRenderRect(int x, int y, int w, int h)
    {
        SetRect(renderRectOrigin_, x, y, w, h);
        ClearRenderRect();
        for (int i = 0; i < 4; i++) renderRect_[i] = (int)(scale_ * renderRectOrigin_[i] / 100 + 0.01f);
        SetOrigin(0, 0);
        ClearClip();
    }

    public void ClearRenderRect()
    {
        SetRect(renderRect_, 0, 0, width_, height_);
        SetOrigin(0, 0);
        ClearClip();
    }

    /// <summary>Pictures that don't touch the rectangle are skipped.</summary>
    public void SetCulling(float x, float y, float width, float height) => culling_ = new RectF(x, y, width, height);

    public void PopCulling()
    {
        if (cullingCount_ > 0) culling_ = cullingStack_[--cullingCount_];
    }

    public void ClearCulling() => culling_ = RectF.Null;

    // Offered, but not used by this game.

    /// <summary>
    /// What is drawn from here on isn't shown, but changes the clip. With clear, the clip is empty at first, otherwise it begins as the present rectangle.
    /// </summary>
    public void SetFigureClipBegin(bool clear)
    {
        if (!clipEnable_) return;
        FlushTarget();
        setFigureClip_ = true;
        isFigureClipMask_ = false;
        GLClear(clearDepth: true, clearColor: false, clearStencil: true, color: -1);
        renderCache_.Reset();
        if (!clear) FillClipRect(clipRegion_.left, clipRegion_.top, clipRegion_.Width(), clipRegion_.Height());
    }

    public void SetFigureClipEnd()
    {
        if (!clipEnable_) return;
        FlushTarget();
        setFigureClip_ = false;
        useFigureClip_ = true;
        isFigureClipMask_ = false;
        renderCache_.Reset();
    }

    /// <summary>Whether the figures drawn from here on are added to the clip; otherwise they are cut out of it.</summary>
    public void SetFigureClipMode(bool clip)
    {
        isFigureClipMask_ = !clip;
        renderCache_.Reset();
    }

    public void ClearFigureClip()
    {
        if (!clipEnable_) return;
        FlushTarget();
        useFigureClip_ = false;
        isClipRegionGL = false;
        renderCache_.Reset();
    }

    /// <summary>Answers the clip rectangle, in spite of the name. Each call fills the same array.</summary>
    public float[] GetRenderRect()
    {
        clipRect_.CopyTo(getRenderRect_tmp, 0);
        return getRenderRect_tmp;
    }
}
