/*
 * Draws lists of triangles for the game and keeps track of the OpenGL state it has set. The
 * constructor links the programs, sets the state that stays fixed, then prepares the buffers and
 * the white texture. Each Draw uploads its vertices, chooses a program by the material's
 * enlarging, lets Apply send what differs from the last draw, and issues the call. That saving
 * rests on material_ and on each program's Shown, so code that changes the same state by other
 * means must set material_ to null.
 */
using System.Numerics;
using lumet.host;
using Silk.NET.OpenGL;
using HostBlend = lumet.host.Blend;
using HostStencil = lumet.host.Stencil;

namespace desktop;

/// <summary>Draws with OpenGL 3.3. State is set only where it changes.</summary>
internal sealed unsafe partial class GlGpu : IGpu
{
    private readonly GL gl_;
    private readonly IWindow window_;
    private readonly PictureProgram pictures_, enlarging_;
    /// <summary>
    /// A sampler object overrides the filter and wrapping of the texture bound with it. So even
    /// enlarging gets its linear filter without changing the texture.
    /// </summary>
    private readonly uint smoothly_;
    private readonly uint blurProgram_;
    private readonly int blurOffset_;
    /// <summary>
    /// Stands in where a material has no texture, so that the vertex colour alone decides.
    /// </summary>
    private readonly int white_;
    /// <summary>
    /// The id of the target drawn to; 0 is the window.
    /// </summary>
    private int target_;
    /// <summary>
    /// The material whose state is set now. Null means unknown and makes the next Apply send
    /// everything.
    /// </summary>
    private Material? material_;

    /// <summary>The context of the window must be current.</summary>
    public GlGpu(Func<string, nint> getProcedure, IWindow window)
    {
        gl_ = GL.GetApi(getProcedure);
        window_ = window;
        pictures_ = LinkPictures(PictureShader);
        enlarging_ = LinkPictures(EnlargingShader);
        smoothly_ = gl_.GenSampler();
        gl_.SamplerParameter(smoothly_, SamplerParameterI.MinFilter, (int)GLEnum.Linear);
        gl_.SamplerParameter(smoothly_, SamplerParameterI.MagFilter, (int)GLEnum.Linear);
        gl_.SamplerParameter(smoothly_, SamplerParameterI.WrapS, (int)GLEnum.ClampToEdge);
        gl_.SamplerParameter(smoothly_, SamplerParameterI.WrapT, (int)GLEnum.ClampToEdge);
        blurProgram_ = Link(VertexShader, BlurShader);
        blurOffset_ = gl_.GetUniformLocation(blurProgram_, "offset");
        gl_.Disable(EnableCap.CullFace);
        gl_.Disable(EnableCap.Dither);
        gl_.Disable(EnableCap.FramebufferSrgb);
        gl_.Disable(EnableCap.DepthTest);
        gl_.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl_.PixelStore(PixelStoreParameter.PackAlignment, 1);
        PrepareVertices();
        white_ = CreateTexture(1, 1, [255, 255, 255, 255]);
    }

    public string Version => gl_.GetStringS(StringName.Version) + ", " + gl_.GetStringS(StringName.Renderer);

    /// <summary>All draws use the same buffers, which stay bound.</summary>
    private void PrepareVertices()
    {
        // The vertex array must be bound first: it records the index buffer and the attributes.
        // Each attribute in turn records the vertex buffer bound at that moment.
        gl_.BindVertexArray(gl_.GenVertexArray());
        gl_.BindBuffer(BufferTargetARB.ArrayBuffer, gl_.GenBuffer());
        gl_.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl_.GenBuffer());
        uint stride = (uint)sizeof(Vertex);
        gl_.EnableVertexAttribArray(0);
        // The offsets repeat the layout of Vertex: three floats at 0, two floats at 12, four bytes
        // at 20. A change there must be made here too.
        gl_.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, normalized: false, stride, (void*)0);
        gl_.EnableVertexAttribArray(1);
        gl_.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, normalized: false, stride, (void*)12);
        gl_.EnableVertexAttribArray(2);
        // Normalized, so a byte of 255 reaches the shader as 1.0.
        gl_.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, normalized: true, stride, (void*)20);
    }

    /// <summary>
    /// Replaces the whole content of both buffers, so nothing of an earlier draw can be used again.
    /// </summary>
    private void Upload(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        const BufferUsageARB usage = BufferUsageARB.StreamDraw;
        fixed (Vertex* v = vertices) gl_.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(vertices.Length * sizeof(Vertex)), v, usage);
        fixed (int* i = indices) gl_.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * sizeof(int)), i, usage);
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Material material, in Matrix4x4 transform)
    {
        if (indices.IsEmpty) return;
        Upload(vertices, indices);
        bool isEven = material.Enlarging == Enlarging.Even;
        Apply(isEven ? enlarging_ : pictures_, material, transform);
        // Set for every draw, since Blur changes the sampler too and Apply doesn't keep track of
        // it.
        gl_.BindSampler(0, isEven ? smoothly_ : 0);
        gl_.DrawElements(PrimitiveType.Triangles, (uint)indices.Length, DrawElementsType.UnsignedInt, (void*)0);
    }

    /// <summary>
    /// The matrix is compared on its own, because it can change while the material stays the same.
    /// </summary>
    private void Apply(PictureProgram program, in Material m, in Matrix4x4 transform)
    {
        gl_.UseProgram(program.Id);
        if (program.Shown != transform)
        {
            program.Shown = transform;
            fixed (Matrix4x4* t = &transform) gl_.UniformMatrix4(program.Transform, 1, transpose: false, (float*)t);
        }
        // Tint and range belong to a program, yet one remembered material is enough: another
        // program means another Enlarging, and so another material.
        if (material_ == m) return;
        material_ = m;
        gl_.BindTexture(TextureTarget.Texture2D, textures_[m.Texture == 0 ? white_ : m.Texture]!.Id);
        gl_.ColorMask(m.ColorWrite, m.ColorWrite, m.ColorWrite, m.ColorWrite);
        SetBlend(m.Blend);
        SetStencil(m.Stencil);
        // Red is the highest byte here, unlike in Clear: 0xD94646 gives a red of 217 / 255.
        gl_.Uniform4(program.Tint, (m.TintRgb >> 16 & 255) / 255f, (m.TintRgb >> 8 & 255) / 255f, (m.TintRgb & 255) / 255f, m.TintRatio);
        (float low, float high) = m.AlphaTest switch
        {
            AlphaTest.AtLeast001 => (0.01f, 2f),
            AlphaTest.Above099 => (0.99001f, 2f),
            AlphaTest.UpTo099 => (-1f, 0.99001f),
            _ => (-1f, 2f),
        };
        // Alpha lies between 0 and 1, so -1 and 2 are limits that nothing fails. With 0.99001, an
        // alpha byte of 252 (0.988) counts as up to 0.99 and 253 (0.992) as above.
        gl_.Uniform2(program.Range, low, high);
    }

    private void Set(EnableCap what, bool on)
    {
        if (on) gl_.Enable(what);
        else gl_.Disable(what);
    }

    /// <summary>
    /// The first two factors are for colour, the last two for alpha. With Off the factors are left
    /// alone, as they have no effect then.
    /// </summary>
    private void SetBlend(HostBlend blend)
    {
        Set(EnableCap.Blend, blend != HostBlend.Off);
        const BlendingFactor zero = BlendingFactor.Zero, one = BlendingFactor.One, source = BlendingFactor.SrcAlpha, rest = BlendingFactor.OneMinusSrcAlpha;
        switch (blend)
        {
            case HostBlend.Alpha:
                // Alpha adds up as coverage: 0.5 over 0.5 gives 0.5 + 0.5 × 0.5 = 0.75.
                gl_.BlendFuncSeparate(source, rest, one, rest);
                break;
            case HostBlend.Darken:
                // The source's colour is dropped; only its alpha dims what is there.
                gl_.BlendFuncSeparate(zero, rest, one, rest);
                break;
            case HostBlend.Subtract0:
                gl_.BlendFuncSeparate(source, one, one, rest);
                break;
            case HostBlend.Add:
            case HostBlend.Subtract:
                // Both use the same factors and differ only in the equation set below.
                gl_.BlendFuncSeparate(source, one, source, one);
                break;
            case HostBlend.KeepDestination:
                // Leaves colour and alpha as they are, while the stencil can still be written.
                gl_.BlendFuncSeparate(zero, one, zero, one);
                break;
        }
        // Reverse subtraction is destination minus source: 0.8 less a source of 0.5 at alpha 0.4
        // leaves 0.6.
        gl_.BlendEquation(blend is HostBlend.Subtract0 or HostBlend.Subtract ? BlendEquationModeEXT.FuncReverseSubtract : BlendEquationModeEXT.FuncAdd);
    }

    /// <summary>
    /// Write0 and Write1 put their value wherever a pixel is drawn. Any other mode but Off draws
    /// only where the stencil isn't 0, and leaves it unchanged.
    /// </summary>
    private void SetStencil(HostStencil stencil)
    {
        Set(EnableCap.StencilTest, stencil != HostStencil.Off);
        bool write = stencil is HostStencil.Write0 or HostStencil.Write1;
        gl_.StencilFunc(write ? StencilFunction.Always : StencilFunction.Notequal, stencil == HostStencil.Write1 ? 1 : 0, 255);
        gl_.StencilMask(write ? 255u : 0u);
        gl_.StencilOp(StencilOp.Keep, StencilOp.Keep, write ? StencilOp.Replace : StencilOp.Keep);
    }
}
