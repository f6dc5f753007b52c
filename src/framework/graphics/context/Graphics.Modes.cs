/*
 * Holds the context's render mode, blend mode and render queue, each as a present value with a
 * stack of saved ones. A push saves the present value through Save, and a pop on an empty stack
 * changes nothing. Popped render and blend modes go through their setters, so that the fields
 * derived from them are worked out again. BeginState and EndState work one level higher: they note
 * the depth of many stacks and later pop each one back to it.
 */
using System.Numerics;

namespace lumet.tarn.ui;

public partial class Graphics
{
    public const int OP_REPL = 0;
    public const int OP_ADD = 1;
    public const int OP_SUB = 2;

    /// <summary>
    /// SetBlendMode checks the range from BLEND_NONE to BLEND_GRAYSCALE, so a new mode must lie
    /// between them or the check must change.
    /// </summary>
    public const int BLEND_NONE = 0;
    /// <summary>Tints towards the blend colour by its alpha.</summary>
    public const int BLEND_COLOR = 1;
    /// <summary>Multiplies by the blend colour times its alpha.</summary>
    public const int BLEND_LIGHT = 2;
    public const int BLEND_GRAYSCALE = 3;

    internal int renderOperator_, renderSrcRatio_, renderDstRatio_;
    /// <summary>
    /// True if new pixels simply cover the target; GetRenderPass then leaves out the blending
    /// passes.
    /// </summary>
    internal bool renderIsReplace_;
    /// <summary>
    /// The real depth of the stack. The list's own Count is the greatest depth reached so far,
    /// since pops don't shorten it.
    /// </summary>
    private int renderModeCount_;
    private readonly List<(int Op, int Src, int Dst)> renderModeStack_ = [];

    internal int blendMode_, blendRgba_;
    internal Vector4 blendColor_;
    private int blendModeCount_;
    private readonly List<(int Mode, int Color)> blendModeStack_ = [];

    internal int renderQueue_;
    private int renderQueueCount_;
    private readonly List<int> renderQueueStack_ = [];

    /// <summary>
    /// SetDepth passes on (offset + depth) * scale as a whole number, so with a scale of 100 two
    /// decimals of a depth still count.
    /// </summary>
    private float depthOffset_, depthScale_ = 100, setDepthValue_;
    private int depthOffsetCount_;
    private readonly List<float> depthOffsetStack_ = [];
    internal int cameraDepth_;

    private int stackStateCount_;
    private readonly List<StackState> stackState_ = [];

    /// <summary>How deep each stack was when a state began.</summary>
    public struct StackState
    {
        /// <summary>
        /// Matrix holds an index and not a count, so it is -1 while there is no local matrix.
        /// </summary>
        public int Clip, Font, RenderMode, Matrix, BlendMode, ClipEnable, Origin, RenderQueue, ImageClip, Culling;
        /// <summary>
        /// Also a depth of a stack, not the amount by which pictures are expanded.
        /// </summary>
        public float ImageExpand;
    }

    // Slots of a stack are written again and again; only a deeper push adds one.
    private static void Save<T>(List<T> stack, ref int count, T value)
    {
        if (count == stack.Count) stack.Add(value);
        else stack[count] = value;
        count++;
    }

    public void SetRenderMode() => SetRenderMode(OP_REPL, 255, 0);

    /// <summary>
    /// With OP_ADD the target keeps the rest: a srcRatio of 128 gives a dstRatio of 127, a plain
    /// cross-fade. The other operators leave the target at 255.
    /// </summary>
    public void SetRenderMode(int op, int srcRatio) => SetRenderMode(op, srcRatio, op == OP_ADD ? 255 - srcRatio : 255);

    /// <summary>
    /// The target's pixels are multiplied by dstRatio / 255, and the new pixels by srcRatio / 255. Then the new pixels are added or subtracted.
    /// With <see cref="OP_REPL"/> the new pixels cover the target's instead, and dstRatio has no effect.
    /// </summary>
    public void SetRenderMode(int op, int srcRatio, int dstRatio)
    {
        renderOperator_ = op;
        renderSrcRatio_ = srcRatio;
        // Halves given as 128 + 128 become 128 + 127. With a sum of exactly 255 GetRenderPass
        // manages with a single blend instead of darkening and adding separately.
        renderDstRatio_ = op == OP_ADD && srcRatio + dstRatio == 256 ? dstRatio - 1 : dstRatio;
        // Tests the corrected field, not the parameter: OP_ADD with 255 and 1 has become 255 and 0
        // and counts as replacing.
        renderIsReplace_ = srcRatio > 254 && (op == OP_REPL || op == OP_ADD && renderDstRatio_ == 0);
        renderCache_.Reset();
    }

    public int GetRenderModeOperator() => renderOperator_;

    public int GetRenderModeSrcRatio() => renderSrcRatio_;

    public int GetRenderModeDstRatio() => renderDstRatio_;

    public void PushRenderMode() => Save(renderModeStack_, ref renderModeCount_, (renderOperator_, renderSrcRatio_, renderDstRatio_));

    public void PushRenderMode(int op, int srcRatio, int dstRatio)
    {
        // The old mode must be saved before the new one is set, or the pop would bring back the
        // new one.
        PushRenderMode();
        SetRenderMode(op, srcRatio, dstRatio);
    }

    public void PopRenderMode()
    {
        if (renderModeCount_ == 0) return;
        (int op, int src, int dst) = renderModeStack_[--renderModeCount_];
        // The saved ratio is already corrected, so passing it through the setter again doesn't
        // change it: 128 + 127 stays as it is.
        SetRenderMode(op, src, dst);
    }

    public void SetBlendMode(int mode, int color)
    {
        // Checked before any field is written, so a wrong mode leaves the present one in force.
        if (mode is < BLEND_NONE or > BLEND_GRAYSCALE) throw new ArgumentException("There is no blend mode " + mode + ".");
        blendMode_ = mode;
        blendRgba_ = color;
        // The same colour as floats, ready for RenderPass to calculate with.
        blendColor_ = ArgbToColor(color);
        renderCache_.Reset();
    }

    public void SetBlendMode(int mode, int r, int g, int b, int a) => SetBlendMode(mode, GetColorOfRGB(r, g, b, a));

    public void PushBlendMode() => Save(blendModeStack_, ref blendModeCount_, (blendMode_, blendRgba_));

    public void PushBlendMode(int mode, int color)
    {
        PushBlendMode();
        SetBlendMode(mode, color);
    }

    public void PushBlendMode(int mode, int r, int g, int b, int a)
    {
        PushBlendMode();
        SetBlendMode(mode, r, g, b, a);
    }

    public void PopBlendMode()
    {
        if (blendModeCount_ == 0) return;
        (int mode, int color) = blendModeStack_[--blendModeCount_];
        SetBlendMode(mode, color);
    }

    public void PushRenderQueue() => Save(renderQueueStack_, ref renderQueueCount_, renderQueue_);

    public void PushRenderQueue(int queue)
    {
        PushRenderQueue();
        renderQueue_ = queue;
    }

    public void PopRenderQueue()
    {
        if (renderQueueCount_ > 0) renderQueue_ = renderQueueStack_[--renderQueueCount_];
    }

    public int GetDepthBits() => render_ != null ? Offscreen.DepthBits : DepthBits;

    /// <summary>
    /// In percent: StandOnGround divides it by 100, so 150 makes distances half as long again.
    /// </summary>
    public void Scale(float scaleRatio) => scale_ = scaleRatio;

    public float GetScale() => scale_;

    // Offered, but not used by this game.

    public int GetBlendMode() => blendMode_;

    public int GetBlendColor() => blendRgba_;

    /// <summary>Sets the queue of all that is drawn from now on. An off-screen layer draws materials with a higher queue later.</summary>
    public void SetRenderQueue(int queue) => renderQueue_ = queue;

    /// <summary>Remembers how deep every stack is, for <see cref="EndState"/> to go back to.</summary>
    public void BeginState() => Save(stackState_, ref stackStateCount_, new StackState
    {
        Clip = clipCount_,
        Font = fontCount_,
        RenderMode = renderModeCount_,
        Matrix = localMatrixIndex_,
        BlendMode = blendModeCount_,
        ClipEnable = clipEnableCount_,
        Origin = originCount_,
        RenderQueue = renderQueueCount_,
        ImageClip = imageClipCount_,
        Culling = cullingCount_,
        ImageExpand = imageExpandCount_,
    });

    /// <summary>
    /// Pops only what was pushed since BeginState: with 2 clips then and 4 now, PopClip runs twice.
    /// A stack that is shallower by now is left alone, and a value that was set without a push
    /// isn't brought back. The stacks for depth offsets and font textures aren't noted, so their
    /// pushes need pops of their own.
    /// </summary>
    public void EndState()
    {
        if (stackStateCount_ == 0) return;
        StackState state = stackState_[--stackStateCount_];
        while (clipCount_ > state.Clip) PopClip();
        while (fontCount_ > state.Font) PopFont();
        while (renderModeCount_ > state.RenderMode) PopRenderMode();
        while (localMatrixIndex_ > state.Matrix) PopMatrix();
        while (blendModeCount_ > state.BlendMode) PopBlendMode();
        while (clipEnableCount_ > state.ClipEnable) PopClipEnable();
        while (originCount_ > state.Origin) PopOrigin();
        while (renderQueueCount_ > state.RenderQueue) PopRenderQueue();
        while (imageClipCount_ > state.ImageClip) PopImageClip();
        while (cullingCount_ > state.Culling) PopCulling();
        while (imageExpandCount_ > state.ImageExpand) PopImageExpand();
    }
}
