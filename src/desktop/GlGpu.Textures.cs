/*
 * Keeps textures and targets in a list whose index is the id that callers hold, with 0 for the
 * window. A target is a texture made by CreateTexture to which CreateTarget adds a frame buffer
 * and a stencil; SetTarget sends the following draws to it. Blur draws twice, by way of a small
 * target of its own. Code that binds a texture or changes state here also forgets material_,
 * because Apply skips its work while the material seems unchanged. Methods that switch the target
 * for a while set the former one again at the end.
 */
using System.Buffers;
using lumet.host;
using Silk.NET.OpenGL;

namespace desktop;

// OpenGL keeps the bottom row first. Rows are turned over here, on their way in and out, so that pictures and targets
// need no special case anywhere else.
internal sealed unsafe partial class GlGpu
{
    private sealed class Texture
    {
        /// <summary>
        /// Buffer and Stencil stay 0 for a plain texture, which is how ReadTexture and
        /// DeleteTexture tell it from a target.
        /// </summary>
        public uint Id, Buffer, Stencil;
        public int Width, Height;
    }

    /// <summary>
    /// Index 0 is taken by null, so no texture gets the window's id. Deleted entries turn null and
    /// aren't filled again, so an old id can't come to mean another texture.
    /// </summary>
    private readonly List<Texture?> textures_ = [null];
    /// <summary>
    /// The target between the two steps of Blur; 0 until the first one, and replaced when the size
    /// needed changes.
    /// </summary>
    private int small_;

    /// <summary>
    /// Pixels are four bytes each, top row first. With empty rgba the memory is only reserved and
    /// its content is undefined.
    /// </summary>
    public int CreateTexture(int width, int height, ReadOnlySpan<byte> rgba, bool smooth = false, bool repeat = false)
    {
        var texture = new Texture { Id = gl_.GenTexture(), Width = width, Height = height };
        textures_.Add(texture);
        int id = textures_.Count - 1;
        gl_.BindTexture(TextureTarget.Texture2D, texture.Id);
        gl_.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        int filter = (int)(smooth ? GLEnum.Linear : GLEnum.Nearest), wrap = (int)(repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        // The default filter for shrinking expects mipmaps, and without them the texture would
        // count as incomplete, so both filters are set.
        gl_.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, filter);
        gl_.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, filter);
        gl_.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl_.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        material_ = null;
        if (!rgba.IsEmpty) UpdateTexture(id, 0, 0, width, height, rgba);
        return id;
    }

    /// <summary>
    /// The place is counted from the top left corner. Too few bytes in rgba end in an exception
    /// from Slice.
    /// </summary>
    public void UpdateTexture(int id, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        Texture texture = textures_[id]!;
        // The rented array may be longer than asked for, so offsets are reckoned from the height
        // and not from its end.
        byte[] turned = ArrayPool<byte>.Shared.Rent(width * height * 4);
        int row = width * 4;
        for (int i = 0; i < height; i++) rgba.Slice(i * row, row).CopyTo(turned.AsSpan((height - 1 - i) * row));
        gl_.BindTexture(TextureTarget.Texture2D, texture.Id);
        fixed (byte* p = turned)
        {
            // Turns the place over too: 20 rows at y = 10 in a texture 100 high start at 100 - 10
            // - 20 = 70 from the bottom.
            gl_.TexSubImage2D(TextureTarget.Texture2D, 0, x, texture.Height - y - height, (uint)width, (uint)height,
                PixelFormat.Rgba, PixelType.UnsignedByte, p);
        }
        ArrayPool<byte>.Shared.Return(turned);
        material_ = null;
    }

    /// <summary>
    /// Fills rgba with the top row first; id 0 reads the window.
    /// </summary>
    public void ReadTexture(int id, int x, int y, int width, int height, Span<byte> rgba)
    {
        int full = id == 0 ? window_.Height : textures_[id]!.Height;
        uint buffer = id == 0 ? 0 : textures_[id]!.Buffer, own = 0;
        if (id != 0 && buffer == 0)
        {
            // Only targets have a frame buffer. Any other texture gets one just for the reading.
            own = buffer = gl_.GenFramebuffer();
            gl_.BindFramebuffer(FramebufferTarget.ReadFramebuffer, own);
            gl_.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, textures_[id]!.Id, 0);
        }
        gl_.BindFramebuffer(FramebufferTarget.ReadFramebuffer, buffer);
        byte[] turned = ArrayPool<byte>.Shared.Rent(width * height * 4);
        fixed (byte* p = turned) gl_.ReadPixels(x, full - y - height, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        int row = width * 4;
        for (int i = 0; i < height; i++) turned.AsSpan((height - 1 - i) * row, row).CopyTo(rgba.Slice(i * row, row));
        ArrayPool<byte>.Shared.Return(turned);
        if (own != 0) gl_.DeleteFramebuffer(own);
        // The bindings for reading were changed without SetTarget, so the present target is bound
        // again.
        SetTarget(target_);
    }

    /// <summary>
    /// Does nothing for 0 or an id already deleted, so Blur may pass small_ before there is one.
    /// </summary>
    public void DeleteTexture(int id)
    {
        if (id == 0 || textures_[id] is not { } texture) return;
        gl_.DeleteTexture(texture.Id);
        if (texture.Buffer != 0) gl_.DeleteFramebuffer(texture.Buffer);
        if (texture.Stencil != 0) gl_.DeleteRenderbuffer(texture.Stencil);
        textures_[id] = null;
        material_ = null;
        // The frame buffer in use is gone, so drawing goes on in the window.
        if (target_ == id) SetTarget(0);
    }

    public int CreateTarget(int width, int height, bool smooth = false)
    {
        int id = CreateTexture(width, height, default, smooth);
        Texture texture = textures_[id]!;
        texture.Buffer = gl_.GenFramebuffer();
        gl_.BindFramebuffer(FramebufferTarget.Framebuffer, texture.Buffer);
        gl_.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture.Id, 0);
        texture.Stencil = gl_.GenRenderbuffer();
        gl_.BindRenderbuffer(RenderbufferTarget.Renderbuffer, texture.Stencil);
        gl_.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
        gl_.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer,
            texture.Stencil);
        // Whether a card accepts this combination and size shows only here. On failure all is
        // deleted and the former target bound again before the exception.
        GLEnum status = gl_.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (status != GLEnum.FramebufferComplete)
        {
            DeleteTexture(id);
            SetTarget(target_);
            throw new InvalidOperationException($"The graphics card can't draw into a picture of {width} × {height}: {status}");
        }
        // The new picture's memory holds anything at first, so it's cleared.
        int back = target_;
        SetTarget(id);
        Clear(0, stencil: true);
        SetTarget(back);
        return id;
    }

    /// <summary>
    /// The viewport becomes the whole target, whatever it was before.
    /// </summary>
    public void SetTarget(int id)
    {
        target_ = id;
        material_ = null;
        (int width, int height) = id == 0 ? (window_.Width, window_.Height) : (textures_[id]!.Width, textures_[id]!.Height);
        gl_.BindFramebuffer(FramebufferTarget.Framebuffer, id == 0 ? 0 : textures_[id]!.Buffer);
        gl_.Viewport(0, 0, (uint)width, (uint)height);
    }

    /// <summary>
    /// Red is the lowest byte: 0xFF0000FF is opaque red. Null leaves the colours as they are.
    /// </summary>
    public void Clear(uint? rgba, bool stencil)
    {
        if (rgba is { } c)
        {
            // Masks limit clearing as well as drawing. The last material may have switched off
            // colours or stencil, so both are opened first.
            gl_.ColorMask(red: true, green: true, blue: true, alpha: true);
            gl_.ClearColor((c & 255) / 255f, (c >> 8 & 255) / 255f, (c >> 16 & 255) / 255f, (c >> 24) / 255f);
        }
        gl_.StencilMask(255);
        gl_.Clear((rgba != null ? ClearBufferMask.ColorBufferBit : 0) | (stencil ? ClearBufferMask.StencilBufferBit : 0));
        material_ = null;
    }

    /// <summary>
    /// The source must be a texture, since the window has no entry to read from. One of 480 × 800
    /// passes through 120 × 200.
    /// </summary>
    public void Blur(int source, int destination)
    {
        int back = target_;
        Texture from = textures_[source]!;
        (int width, int height) = (Math.Max(1, from.Width / 4), Math.Max(1, from.Height / 4));
        if (textures_[small_] is not { } small || (small.Width, small.Height) != (width, height))
        {
            DeleteTexture(small_);
            small_ = CreateTarget(width, height, smooth: true);
        }
        // Blurs while the picture is shrunk to a quarter, and a little more while it's stretched back.
        Blur(source, small_, 1);
        Blur(small_, destination, 0.1f);
        SetTarget(back);
    }

    /// <summary>
    /// Reach is counted in texels of the source. When shrinking to a quarter, a reach of 1 puts the
    /// four samples on texel corners, so with a linear filter each averages 2 × 2 texels and
    /// together they cover all 16 under the pixel.
    /// </summary>
    private void Blur(int source, int destination, float reach)
    {
        Texture from = textures_[source]!;
        SetTarget(destination);
        // The corners are already in clip coordinates and fill the target, hence the identity
        // matrix below.
        ReadOnlySpan<Vertex> corners = [new(-1, -1, 0, 0, 0, ~0u), new(1, -1, 0, 1, 0, ~0u), new(1, 1, 0, 1, 1, ~0u), new(-1, 1, 0, 0, 1, ~0u)];
        Upload(corners, [0, 1, 2, 0, 2, 3]);
        material_ = null;
        // The result has to replace what the target holds, and not mix with it or be cut by a
        // stencil.
        gl_.Disable(EnableCap.Blend);
        gl_.Disable(EnableCap.StencilTest);
        gl_.ColorMask(red: true, green: true, blue: true, alpha: true);
        gl_.UseProgram(blurProgram_);
        // Draw may have left its linear sampler bound; 0 lets the texture's own filter count.
        gl_.BindSampler(0, 0);
        System.Numerics.Matrix4x4 whole = System.Numerics.Matrix4x4.Identity;
        gl_.UniformMatrix4(gl_.GetUniformLocation(blurProgram_, "transform"), 1, transpose: false, (float*)&whole);
        gl_.Uniform2(blurOffset_, reach / from.Width, reach / from.Height);
        gl_.BindTexture(TextureTarget.Texture2D, from.Id);
        gl_.DrawElements(PrimitiveType.Triangles, 6, DrawElementsType.UnsignedInt, (void*)0);
    }
}
