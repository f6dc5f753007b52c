/*
 * Checks the drawing state that decides how pixels are mixed: colour conversion, anchors, render
 * modes, blend modes, shader names and materials. Tests that need a Graphics get it from
 * DrawingContext.Screen, set a mode and read back what was stored or which passes come of it. The
 * last one follows the state into MaterialManager, where it ends up in the key of a material.
 */
using lumet.tarn.ui;
using Vector4 = System.Numerics.Vector4;

namespace tests.graphics;

public class ModeTests
{
    [Fact]
    public void Colours()
    {
        // Channels are held between 0 and 255: 300 becomes FF, -5 becomes 00 and 128 is 80, with
        // full alpha added.
        Assert.Equal(unchecked((int)0xFFFF0080), Graphics.GetColorOfRGB(300, -5, 128));
        // Half of 255 is 127.5 and is cut to 7F. Even so a colour taken to floats and back has to
        // come out unchanged, as the next line checks.
        Assert.Equal(unchecked((int)0xFFFF7F00), Graphics.ColorToArgb(new Vector4(1, 0.5f, 0, 1)));
        Assert.Equal(Graphics.TEAL, Graphics.ColorToArgb(Graphics.ArgbToColor(Graphics.TEAL)));
        // The centre wins over the right edge when both are given: 10 - 5 / 2 = 8 in whole
        // numbers. The bottom takes off the full height, 10 - 7 = 3.
        Assert.Equal([8, 3], Graphics.GetAnchorPosition(10, 10, 5, 7, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM));
        // The float version drops the half as well, so the result is -2 and not -2.5.
        Assert.Equal([-2, -2], Graphics.GetAnchorPositionF(0, 0, 5, 5, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE));
    }

    /// <summary>
    /// With OP_ADD, 128 + 128 and 255 + 1 both come to 256, and one is taken off the destination so
    /// that the pair makes 255. OP_SUB and OP_REPL keep what they're given. A full source over a
    /// destination of 0 counts as replacing.
    /// </summary>
    [Theory]
    [InlineData(Graphics.OP_ADD, 128, 128, 127, false)]
    [InlineData(Graphics.OP_ADD, 255, 1, 0, true)]
    [InlineData(Graphics.OP_SUB, 255, 1, 1, false)]
    [InlineData(Graphics.OP_REPL, 255, 77, 77, true)]
    public void Render_mode(int op, int src, int dst, int stored, bool replace)
    {
        Graphics g = DrawingContext.Screen();
        g.SetRenderMode(op, src, dst);
        Assert.Equal((stored, replace), (g.GetRenderModeDstRatio(), g.renderIsReplace_));
    }

    /// <summary>Operator, source, destination, colour and alpha ratio of each pass.</summary>
    [Theory]
    [InlineData(Graphics.OP_ADD, 128, 127, "1 128 127 255 128")]
    [InlineData(Graphics.OP_ADD, 100, 255, "1 100 255 255 100")]
    [InlineData(Graphics.OP_ADD, 100, 100, "1 0 100 255 155, 1 100 255 255 100")]
    [InlineData(Graphics.OP_SUB, 0, 0, "2 0 0 255 255")]
    [InlineData(Graphics.OP_REPL, 128, 0, "-1 255 255 128 255")]
    public void Passes(int op, int src, int dst, string expected)
    {
        Graphics g = DrawingContext.Screen();
        g.SetRenderMode(op, src, dst);
        // One pass does when the ratios add up to 255 or the destination stays whole. For 100 and
        // 100 the first pass only darkens what is there, with source 0 and alpha 255 - 100 = 155,
        // and the second adds the picture at 100.
        Assert.Equal(expected, string.Join(", ", Array.ConvertAll(g.GetRenderPass(null, Vector4.One),
            p => $"{p.RenderOperator} {p.RenderSrcRatio} {p.RenderDstRatio} {p.ColorRatio} {p.AlphaRatio}")));
    }

    [Fact]
    public void Wrong_blend_mode_changes_nothing()
    {
        Graphics g = DrawingContext.Screen();
        g.SetBlendMode(Graphics.BLEND_LIGHT, Graphics.RED);
        // The bad mode comes with another colour, 0, so the next line also shows that neither half
        // of the pair was stored before the exception.
        Assert.Throws<ArgumentException>(() => g.SetBlendMode(4, 0));
        Assert.Equal((Graphics.BLEND_LIGHT, Graphics.RED), (g.GetBlendMode(), g.GetBlendColor()));
    }

    /// <summary>
    /// The numbers are sums of flags, such as 276 = 256 + 16 + 4. The name has to be the same from
    /// GetName and on the shader that ToShader returns.
    /// </summary>
    [Theory]
    [InlineData(17, "Lumet/GUI/Texture")]
    [InlineData(11, "Lumet/GUI/Mask/Shape")]
    [InlineData(276, "Lumet/ClippedTexture-Opaque")]
    [InlineData(262144, "Lumet/Clear/Depth")]
    [InlineData(128 | 32768 | 512, "Lumet/Shape-Sub2-Trans")]
    public void Shader_names(int bits, string name)
    {
        Assert.Equal(name, ShaderBuilder.GetName(bits));
        Assert.Equal(name, ShaderBuilder.ToShader(bits).Name);
    }

    [Fact]
    public void Materials_are_shared()
    {
        Graphics g = DrawingContext.Screen();
        var manager = MaterialManager.GetInstance();
        Image a = Image.CreateImage(8, 8, Image.Format.ARGB32, Image.Filter.Point), b = Image.CreateImage(8, 8, Image.Format.ARGB32, Image.Filter.Point);
        // Everything but the picture is fixed here, so a different material can come only from the
        // picture or from the state of g.
        Material Get(Image i) => manager.GetMaterial(g, i, 1, clipRegion: false, opaTransOrder: -1, clearDepth: false, clearColor: false, clearStencil: false);
        Material first = Get(a);
        Assert.Same(first, Get(a));
        Assert.NotSame(first, Get(b));
        // The key doesn't contain the picture. Two pictures share a key and still get their own
        // materials, so a key alone doesn't identify one.
        Assert.Equal(first.Key, Get(b).Key);
        g.SetRenderQueue(-5);
        Assert.EndsWith(",q-5", Get(a).Key);
        Assert.Equal(first.RenderQueue - 5, Get(a).RenderQueue);
        g.SetRenderQueue(0);
        g.SetBlendMode(Graphics.BLEND_COLOR, unchecked((int)0x80FF0000));
        Material tinted = Get(a);
        // The alpha 0x80 is 128 / 255, written as 0.502. The material keeps the ratio itself and
        // not the rounded text.
        Assert.Contains(":RGBA(1.000, 0.000, 0.000, 0.502)", tinted.Key);
        Assert.Equal((0xFF0000u, 128 / 255f), (tinted.GetMaterial().TintRgb, tinted.GetMaterial().TintRatio));
        // One step of blue is 1 / 255, about 0.004, which still shows in three decimals. A coarser
        // key would hand out the wrong tint.
        g.SetBlendMode(Graphics.BLEND_COLOR, unchecked((int)0x80FF0001));
        Assert.NotSame(tinted, Get(a));
    }
}
