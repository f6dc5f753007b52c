/*
 * Breaks the drawing of a primitive into passes that together give the present render mode.
 * GetRenderPass chooses how many are needed and fills ready-made pass objects. For each of them
 * Begin or BeginShape pushes the modes of the pass and returns the colours to multiply with,
 * GetPassMaterial finds the material, and End pops the modes again. Pass objects and colour arrays
 * are reused by all contexts, so finish with one result before asking for the next.
 */
using System.Numerics;

namespace lumet.tarn.ui;

public partial class Graphics
{
    /// <summary>One of the up to four times that a primitive is drawn for the present render mode.</summary>
    internal sealed class RenderPass
    {
        /// <summary>
        /// Result arrays by their length, shared between passes. What Begin returns may be
        /// overwritten by the next Begin with as many colours.
        /// </summary>
        private static readonly Dictionary<int, Vector4[]> ResultColors = [];
        private static readonly Vector4[] DefaultColors = [Vector4.One];

        /// <summary>
        /// Holds a copy of a single colour, so the caller may reuse its array. Longer arrays are
        /// kept as they are and mustn't change before Begin.
        /// </summary>
        private readonly Vector4[] OneColors = new Vector4[1];
        private Graphics g_ = null!;
        private Vector4[] Colors = DefaultColors;
        private Vector4[] resultColors_ = new Vector4[1];
        /// <summary>
        /// Remembers whether the tint was switched off, so that End pops a blend mode only if one
        /// was pushed.
        /// </summary>
        private bool pushBlendColor_;

        /// <summary>−1 leaves the context its own mode.</summary>
        public int RenderOperator { get; private set; }
        public int RenderSrcRatio { get; private set; }
        public int RenderDstRatio { get; private set; }
        /// <summary>
        /// Scales red, green and blue, while AlphaRatio scales alpha; 255 leaves them unchanged.
        /// </summary>
        public int ColorRatio { get; private set; }
        public int AlphaRatio { get; private set; }
        /// <summary>The material that the pass uses for everything it draws; null if the state of the context decides.</summary>
        public Material? Material { get; private set; }
        /// <summary>1 draws a picture's opaque pixels only, 2 the others, −1 all.</summary>
        public int OpaqueTransOrder { get; set; }

        public void Init(Graphics g, Material material, Vector4[]? colors)
        {
            Init(g, OP_REPL, 255, 0, 255, 255, colors);
            // Must follow the general Init, which sets the material to null.
            Material = material;
        }

        public void Init(Graphics g, int renderOperator, int renderSrcRatio, int renderDstRatio, int colorRatio, int alphaRatio, Vector4[]? colors)
        {
            g_ = g;
            RenderOperator = renderOperator;
            RenderSrcRatio = renderSrcRatio;
            RenderDstRatio = renderDstRatio;
            ColorRatio = colorRatio;
            AlphaRatio = alphaRatio;
            Material = null;
            pushBlendColor_ = false;
            // Pass objects are used again, so a 1 or 2 from an earlier picture has to be cleared.
            OpaqueTransOrder = -1;
            SetColors(colors);
        }

        private void SetColors(Vector4[]? colors)
        {
            // No colours means a single white, which leaves pixels as they are when multiplied.
            if (colors == null || colors.Length == 0) Colors = DefaultColors;
            else if (colors.Length == 1)
            {
                OneColors[0] = colors[0];
                Colors = OneColors;
            }
            else Colors = colors;
            if (resultColors_.Length == Colors.Length) return;
            if (!ResultColors.TryGetValue(Colors.Length, out Vector4[]? shared)) ResultColors[Colors.Length] = shared = new Vector4[Colors.Length];
            resultColors_ = shared;
        }

        public void Copy(RenderPass from)
        {
            Init(from.g_, from.RenderOperator, from.RenderSrcRatio, from.RenderDstRatio, from.ColorRatio, from.AlphaRatio, from.Colors);
            // Init has just reset this and the order, so both are copied after it.
            Material = from.Material;
            OpaqueTransOrder = from.OpaqueTransOrder;
        }

        private void _begin()
        {
            // A pass with its own material pushes nothing, and End skips the pops by the same
            // test.
            if (Material != null) return;
            if (RenderOperator != -1) g_.PushRenderMode(RenderOperator, RenderSrcRatio, RenderDstRatio);
            // A pass that only darkens what is there takes no tint.
            if (RenderSrcRatio != 0 || RenderDstRatio > 254 || g_.blendMode_ != BLEND_COLOR) return;
            pushBlendColor_ = true;
            g_.PushBlendMode(BLEND_NONE, 0);
        }

        /// <summary>Starts the pass and returns the colours with which a picture's pixels are multiplied.</summary>
        public Vector4[] Begin()
        {
            _begin();
            Vector4 ratio = Ratio();
            for (int i = 0; i < Colors.Length; i++) resultColors_[i] = Colors[i] * ratio;
            return resultColors_;
        }

        /// <summary>Starts the pass and returns the colours for shapes, with the tint in them.</summary>
        public Vector4[] BeginShape()
        {
            // Must run before the blend mode is read, because it may switch off the tint for this
            // pass.
            _begin();
            Vector4 ratio = Ratio(), blend = g_.blendColor_;
            bool tint = g_.blendMode_ == BLEND_COLOR;
            for (int i = 0; i < Colors.Length; i++)
            {
                Vector4 c = Colors[i];
                // Moves towards the tint by the tint's alpha but keeps the shape's own: white with
                // half-transparent red becomes (1, 0.5, 0.5), with alpha still 1.
                if (tint) c = Vector4.Lerp(c, blend with { W = c.W }, blend.W);
                resultColors_[i] = c * ratio;
            }
            return resultColors_;
        }

        private Vector4 Ratio()
        {
            float color = ColorRatio / 255f;
            var ratio = new Vector4(color, color, color, AlphaRatio / 255f);
            if (g_.blendMode_ != BLEND_LIGHT) return ratio;
            Vector4 light = g_.blendColor_;
            // The light dims colours only: (1, 0.5, 0) with an alpha of 0.5 multiplies them by
            // 0.5, 0.25 and 0, and alpha by 1.
            return ratio * new Vector4(light.X * light.W, light.Y * light.W, light.Z * light.W, 1);
        }

        /// <summary>
        /// Call it once after each Begin or BeginShape, or the pass's modes stay in force for
        /// whatever is drawn next.
        /// </summary>
        public void End()
        {
            if (Material != null) return;
            if (pushBlendColor_) g_.PopBlendMode();
            pushBlendColor_ = false;
            if (RenderOperator != -1) g_.PopRenderMode();
        }
    }

    /// <summary>
    /// Row n holds n passes, so the length of the returned array tells the caller how often to
    /// draw. Row 0 is for modes that draw nothing, such as a source of 0 with a target ratio of
    /// 300.
    /// </summary>
    private static readonly RenderPass[][] GetRenderPass_Buffer = MakePasses();
    private static readonly Vector4[] GetRenderPass_color = new Vector4[1];
    private Material? renderForceMaterial_;

    private static RenderPass[][] MakePasses()
    {
        var passes = new RenderPass[5][];
        for (int i = 0; i < passes.Length; i++)
        {
            passes[i] = new RenderPass[i];
            for (int k = 0; k < i; k++) passes[i][k] = new RenderPass();
        }
        return passes;
    }

    internal RenderPass[] GetRenderPass(Image? image, Vector4 color)
    {
        GetRenderPass_color[0] = color;
        return GetRenderPass(image, GetRenderPass_color);
    }

    /// <summary>The passes in which a primitive is drawn with the present settings. The next call overwrites them.</summary>
    internal RenderPass[] GetRenderPass(Image? image, Vector4[]? colors)
    {
        // Shapes have no image and get -1, so they are never split into opaque and translucent
        // pixels.
        int alphaType = image?.GetAlphaType() ?? -1;
        // What is painted from back to front needs no separate pass for translucent pixels.
        bool twice = alphaType == Image.ALPHATYPE_OPATRANS && !isGUI_ && GetMeshManager().offscreen_ == null;
        RenderPass[] passes = GetRenderPass_Buffer[1];
        if (renderForceMaterial_ != null)
        {
            passes[0].Init(this, renderForceMaterial_, colors);
            return passes;
        }
        int op = renderOperator_, src = renderSrcRatio_, dst = renderDstRatio_, count = 1;
        if (renderIsReplace_ || setFigureClip_ || op is not (OP_ADD or OP_SUB))
        {
            if (twice) passes = GetRenderPass_Buffer[2];
            // The context keeps its mode, and the source ratio goes into the colours: OP_REPL with
            // 128 draws the new pixels at about half brightness.
            passes[0].Init(this, renderOperator: -1, 255, 255, src, 255, colors);
        }
        else if (src + dst == 255)
        {
            if (twice) passes = GetRenderPass_Buffer[2];
            // Both ratios fit into one alpha: 128 / 255 for the new pixels leaves 127 / 255 for
            // the target.
            passes[0].Init(this, op, src, dst, 255, src, colors);
        }
        else
        {
            // One pass to darken the target and one for the new pixels, each only if it has an
            // effect. With 255 and 128 both are needed; with 100 and 255 just the second.
            count = (dst < 255 ? 1 : 0) + (src >= 1 ? 1 : 0);
            passes = GetRenderPass_Buffer[twice ? count * 2 : count];
            int i = 0;
            // Darkening comes first, or it would darken the new pixels as well. Its source ratio
            // of 0 is how _begin recognises it.
            if (dst <= 254) passes[i++].Init(this, op, 0, dst, 255, 255 - dst, colors);
            if (src >= 1) passes[i].Init(this, op, src, 255, 255, src, colors);
        }
        if (!twice) return passes;
        for (int i = 0; i < count; i++)
        {
            passes[i].OpaqueTransOrder = 1;
            // The second half repeats the first for the translucent pixels, so with a count of 2
            // passes 0 and 1 draw the opaque pixels, then 2 and 3 the others.
            passes[count + i].Copy(passes[i]);
            passes[count + i].OpaqueTransOrder = 2;
        }
        return passes;
    }

    /// <summary>
    /// Only a material chosen from the context's state takes the opaque or translucent order into
    /// account. Passes with their own material are never split, so they lose nothing.
    /// </summary>
    private Material GetPassMaterial(RenderPass pass, Image? image, float alpha) => pass.Material != null
        ? mateMan_.GetMaterial(pass.Material, image)
        : mateMan_.GetMaterial(this, image, alpha, clipRegion: false, pass.OpaqueTransOrder, clearDepth: false, clearColor: false, clearStencil: false);
}
