/*
 * Turns a context's drawing state into an integer of feature bits, and those bits into a name and
 * a card state. Init copies the state into fields and adjusts it, GetNameId packs the fields into
 * bits, and the static GetName and ToShader work from the bits alone. So Init must come first;
 * bits already taken keep their meaning after the next Init, while the fields change. Clearing
 * takes precedence over writing a clip shape to the stencil, and that over ordinary drawing, which
 * the stencil may limit.
 */
using System.Numerics;
using System.Text;
using lumet.host;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>
/// Works out how a primitive is drawn from the state of its context: the feature bits, their name, and the card's
/// state behind them. One instance is shared; use its answers before the next <see cref="Init(Graphics, Image?, float, bool, int, bool, bool, bool)"/>.
/// </summary>
public sealed class ShaderBuilder
{
    public const int NAMEBIT_GUI = 1;
    public const int NAMEBIT_SETCLIP = 2;
    public const int NAMEBIT_USECLIP = 4;
    public const int NAMEBIT_MASKMODE = 8;
    public const int NAMEBIT_TEXTURE = 16;
    public const int NAMEBIT_BLEND = 32;
    public const int NAMEBIT_ADD = 64;
    public const int NAMEBIT_SUB = 128;
    public const int NAMEBIT_OPAQUE = 256;
    public const int NAMEBIT_TRANSPARENT = 512;
    public const int NAMEBIT_ALPHATEST = 1024;
    public const int NAMEBIT_OPATRANS1 = 2048;
    public const int NAMEBIT_OPATRANS2 = 4096;
    /// <summary>
    /// Set only beside ADD or SUB, and read together with them: INDEX1 selects Blend.Add with one
    /// and Blend.Subtract with the other.
    /// </summary>
    public const int NAMEBIT_INDEX0 = 8192;
    public const int NAMEBIT_INDEX1 = 16384;
    public const int NAMEBIT_INDEX2 = 32768;
    public const int NAMEBIT_UNTICOLOR = 65536;
    public const int NAMEBIT_CLEAR_COLOR = 131072;
    public const int NAMEBIT_CLEAR_DEPTH = 262144;
    public const int NAMEBIT_CLEAR_STENCIL = 524288;
    public const int NAMEBIT_CLEAR = NAMEBIT_CLEAR_COLOR | NAMEBIT_CLEAR_DEPTH | NAMEBIT_CLEAR_STENCIL;

    /// <summary>
    /// The order here is the order of the words in a name. A bit that changes the state but has no
    /// text would give two variants one name, and ShaderManager, which goes by name, would keep
    /// only the later one.
    /// </summary>
    private static readonly (int Bit, string Text)[] parts_ =
    [
        (NAMEBIT_UNTICOLOR, "Unc/"), (NAMEBIT_USECLIP, "Clipped"), (NAMEBIT_TEXTURE, "Texture"), (NAMEBIT_BLEND, "Blend"),
        (NAMEBIT_ADD, "-Add"), (NAMEBIT_SUB, "-Sub"), (NAMEBIT_INDEX0, "0"), (NAMEBIT_INDEX1, "1"), (NAMEBIT_INDEX2, "2"),
        (NAMEBIT_OPAQUE, "-Opaque"), (NAMEBIT_TRANSPARENT, "-Trans"), (NAMEBIT_ALPHATEST, "-Alpha"),
        (NAMEBIT_OPATRANS1, "OT1"), (NAMEBIT_OPATRANS2, "OT2"),
    ];

    private static readonly Dictionary<int, string> nameCache_ = [];

    public bool setClip, useClip, maskMode, useTexture, useBlendColor, isGUI, untiColor, clearDepth, clearColor, clearStencil;
    public int renderOperator, renderSrcAlpha, renderDstAlpha, alphaType, opaTransOrder;

    /// <summary>
    /// Goes by the vertex colours too: untiColor survives only if red, green and blue are at least
    /// 1 in each of them. Alpha isn't looked at, and an empty span leaves the flag as it was.
    /// </summary>
    public void Init(Graphics g, Image? img, ReadOnlySpan<Vector4> colors, float alpha, bool clipRegion, int opaTransOrder,
        bool clearDepth, bool clearColor, bool clearStencil)
    {
        Init(g, img, alpha, clipRegion, opaTransOrder, clearDepth, clearColor, clearStencil);
        if (!untiColor) return;
        foreach (Vector4 c in colors)
        {
            if (c.X >= 1 && c.Y >= 1 && c.Z >= 1) continue;
            untiColor = false;
            return;
        }
    }

    public void Init(Graphics g, Image? img, float alpha, bool clipRegion, int opaTransOrder, bool clearDepth, bool clearColor, bool clearStencil)
    {
        useTexture = img != null;
        renderOperator = g.renderOperator_;
        renderSrcAlpha = g.renderSrcRatio_;
        renderDstAlpha = g.renderDstRatio_;
        // On the screen, what is drawn later covers what was drawn before. So the screen always takes the shaders without depth.
        isGUI = g.isGUI_;
        // Adding the full source to nothing of the destination is plain replacement. This has to
        // come before untiColor and alphaType are worked out, as both depend on the operator.
        if (renderOperator == Graphics.OP_ADD && renderSrcAlpha >= 255 && renderDstAlpha == 0) renderOperator = Graphics.OP_REPL;

        setClip = clipRegion || g.setFigureClip_;
        useClip = g.clipEnable_;
        // A clip region alone marks where drawing is allowed; only a figure clip can be a mask,
        // which writes 0 to the stencil instead of 1.
        maskMode = setClip && g.setFigureClip_ && g.isFigureClipMask_;
        useBlendColor = !setClip && g.blendMode_ == Graphics.BLEND_COLOR;
        untiColor = !setClip && img != null && alpha >= 0.99f && renderOperator == Graphics.OP_REPL && renderSrcAlpha >= 255
            && g.blendMode_ == Graphics.BLEND_NONE;

        this.clearDepth = clearDepth;
        this.clearColor = clearColor;
        this.clearStencil = clearStencil;
        this.opaTransOrder = opaTransOrder;
        // An order of 1 or 2 is taken as the alpha type itself and overrides the picture's;
        // without a picture the type is -1. The operator and alpha below can still replace it.
        alphaType = opaTransOrder is 1 or 2 ? opaTransOrder : img?.GetAlphaType() ?? -1;
        // Any operator but replacement needs what lies beneath, so the picture counts as
        // transparent. With replacement, an alpha of 0.5 makes even an opaque picture transparent,
        // while 0.995 leaves its type alone.
        if (renderOperator != Graphics.OP_REPL) alphaType = Image.ALPHATYPE_TRANSPARENT;
        else if (alpha < 0.01f)
        {
            // Nearly invisible, an opaque picture must not be drawn with blending off. As
            // ALPHATEST it loses the OPAQUE bit, and off-screen it gets an alpha test.
            if (alphaType == Image.ALPHATYPE_OPAQUE) alphaType = Image.ALPHATYPE_ALPHATEST;
        }
        else if (alpha <= 0.99f) alphaType = Image.ALPHATYPE_TRANSPARENT;
    }

    public int GetNameId()
    {
        int clear = Bit(clearDepth, NAMEBIT_CLEAR_DEPTH) | Bit(clearColor, NAMEBIT_CLEAR_COLOR) | Bit(clearStencil, NAMEBIT_CLEAR_STENCIL);
        if (clear != 0) return clear;
        int common = Bit(isGUI, NAMEBIT_GUI) | Bit(useTexture, NAMEBIT_TEXTURE);
        // Clip shapes leave out operator, blend and depth bits, since ToShader gives them a fixed
        // state. Contexts that differ only in those share one variant.
        if (setClip) return common | NAMEBIT_SETCLIP | Bit(maskMode, NAMEBIT_MASKMODE);
        common |= Bit(useClip, NAMEBIT_USECLIP) | Bit(useBlendColor, NAMEBIT_BLEND) | Bit(untiColor, NAMEBIT_UNTICOLOR) | GetOperatorBits();
        return isGUI ? common : common | GetDepthBits();
    }

    private static int Bit(bool has, int bit) => has ? bit : 0;

    /// <summary>
    /// The bits that tell how new pixels are combined with those that are there already. When they're added or subtracted, an INDEX bit tells in which of three
    /// ways.
    /// </summary>
    private int GetOperatorBits()
    {
        // Ratios of 100 and 155 add up to 255 and give INDEX0. Adding with 255 and 255 gives
        // INDEX1, with 128 and 0 INDEX2. The sum is tested first, so subtracting with 255 and 0 is
        // INDEX0, not INDEX1.
        bool shared = renderSrcAlpha + renderDstAlpha == 255;
        return renderOperator switch
        {
            Graphics.OP_SUB => NAMEBIT_SUB | (shared ? NAMEBIT_INDEX0 : renderSrcAlpha >= 1 ? NAMEBIT_INDEX1 : NAMEBIT_INDEX2),
            Graphics.OP_ADD => NAMEBIT_ADD | (shared ? NAMEBIT_INDEX0 : renderDstAlpha == 255 ? NAMEBIT_INDEX1 : NAMEBIT_INDEX2),
            _ => Bit(alphaType == Image.ALPHATYPE_OPAQUE, NAMEBIT_OPAQUE),
        };
    }

    /// <summary>The bits that tell how transparent the picture is. They matter only in off-screen layers, where depths decide what covers what.</summary>
    private int GetDepthBits() =>
        Bit(alphaType == Image.ALPHATYPE_ALPHATEST, NAMEBIT_ALPHATEST) | Bit(alphaType == Image.ALPHATYPE_TRANSPARENT, NAMEBIT_TRANSPARENT)
        | Bit(opaTransOrder == 1, NAMEBIT_OPATRANS1) | Bit(opaTransOrder == 2, NAMEBIT_OPATRANS2);

    public string GetName() => GetName(GetNameId());

    public static string GetName(int nameBits)
    {
        if (nameCache_.TryGetValue(nameBits, out string? known)) return known;
        var name = new StringBuilder("Lumet/");
        if ((nameBits & NAMEBIT_CLEAR) != 0)
        {
            name.Append("Clear/");
            if ((nameBits & NAMEBIT_CLEAR_COLOR) != 0) name.Append("Color");
            if ((nameBits & NAMEBIT_CLEAR_DEPTH) != 0) name.Append("Depth");
            if ((nameBits & NAMEBIT_CLEAR_STENCIL) != 0) name.Append("Stencil");
        }
        else
        {
            if ((nameBits & NAMEBIT_GUI) != 0) name.Append("GUI/");
            if ((nameBits & NAMEBIT_SETCLIP) != 0) name.Append((nameBits & NAMEBIT_MASKMODE) != 0 ? "Mask/" : "Clip/");
            foreach ((int bit, string text) in parts_)
            {
                // A missing texture is named as well, in the texture's place. Bits 273 (GUI,
                // TEXTURE, OPAQUE) give "Lumet/GUI/Texture-Opaque"; without TEXTURE, 257 gives
                // "Lumet/GUI/Shape-Opaque".
                if ((nameBits & bit) != 0) name.Append(text);
                else if (bit == NAMEBIT_TEXTURE) name.Append("Shape");
            }
        }
        return nameCache_[nameBits] = name.ToString();
    }

    /// <summary>The card's state for a set of feature bits.</summary>
    public static Shader ToShader(int bits)
    {
        string name = GetName(bits);
        if (Has(bits, NAMEBIT_CLEAR))
        {
            return new Shader(name, Shader.Geometry,
                new HostMaterial(0, Blend.Off, Has(bits, NAMEBIT_CLEAR_STENCIL) ? Stencil.Write0 : Stencil.Off, ColorWrite: Has(bits, NAMEBIT_CLEAR_COLOR)));
        }
        // Leaves the colours alone and writes only the stencil, which USECLIP variants test later.
        // The alpha test keeps transparent pixels of the shape from marking it.
        if (Has(bits, NAMEBIT_SETCLIP))
        {
            return new Shader(name, Shader.Transparent, new HostMaterial(0, Blend.KeepDestination,
                Has(bits, NAMEBIT_MASKMODE) ? Stencil.Write0 : Stencil.Write1, AlphaTest.AtLeast001));
        }
        Stencil stencil = Has(bits, NAMEBIT_USECLIP) ? Stencil.DrawWhereNot0 : Stencil.Off;
        // Puts these variants one place ahead of others of their kind, such as 2999 instead of
        // 3000 for transparent ones.
        int queue = Has(bits, NAMEBIT_INDEX2) ? -1 : 0;
        if (Has(bits, NAMEBIT_GUI))
            return new Shader(name, Shader.Geometry + queue, new HostMaterial(0, GetBlend(bits), stencil));
        return new Shader(name, GetQueue(bits) + queue,
            new HostMaterial(0, GetBlend(bits), stencil, GetAlphaTest(bits)));
    }

    private static bool Has(int bits, int bit) => (bits & bit) != 0;

    private static int GetQueue(int bits) =>
        Has(bits, NAMEBIT_TRANSPARENT) ? Shader.Transparent : Has(bits, NAMEBIT_ALPHATEST) ? Shader.AlphaTest : Shader.Geometry;

    /// <summary>
    /// The two OPATRANS bits come first because they split one picture between two passes at an
    /// alpha of 0.99: the first draws what is above, the second the rest.
    /// </summary>
    private static AlphaTest GetAlphaTest(int bits)
    {
        if (Has(bits, NAMEBIT_OPATRANS1)) return AlphaTest.Above099;
        if (Has(bits, NAMEBIT_OPATRANS2)) return AlphaTest.UpTo099;
        return Has(bits, NAMEBIT_ALPHATEST) && !Has(bits, NAMEBIT_TRANSPARENT) ? AlphaTest.AtLeast001 : AlphaTest.Off;
    }

    /// <summary>
    /// INDEX0 means ordinary alpha blending when adding, but a subtraction of its own when
    /// subtracting; INDEX2 darkens in both. Without an operator bit, only OPAQUE turns blending
    /// off.
    /// </summary>
    private static Blend GetBlend(int bits)
    {
        if (Has(bits, NAMEBIT_ADD)) return Has(bits, NAMEBIT_INDEX1) ? Blend.Add : Has(bits, NAMEBIT_INDEX2) ? Blend.Darken : Blend.Alpha;
        if (Has(bits, NAMEBIT_SUB)) return Has(bits, NAMEBIT_INDEX0) ? Blend.Subtract0 : Has(bits, NAMEBIT_INDEX1) ? Blend.Subtract : Blend.Darken;
        return Has(bits, NAMEBIT_OPAQUE) ? Blend.Off : Blend.Alpha;
    }

    public override bool Equals(object? obj) => obj switch
    {
        Shader shader => shader.Name == GetName(),
        string name => name == GetName(),
        _ => ReferenceEquals(this, obj),
    };

    /// <summary>
    /// Matches Equals, which compares names. Both follow the current fields, so the hash can change
    /// with each Init.
    /// </summary>
    public override int GetHashCode() => GetName().GetHashCode();

    // Offered, but not used by this game.

    public Shader ToShader() => ToShader(GetNameId());
}
