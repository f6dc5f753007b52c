using System.Numerics;
using lumet.host;
using Silk.NET.OpenGL;
using HostStencil = lumet.host.Stencil;

namespace desktop;

// Depths and stencil, which share their memory. The game's screen and map are painted from back to front and need neither.
internal sealed unsafe partial class GlGpu
{
    /// <summary>
    /// A target gets both when the first picture needs them: a processor that has to draw itself is twice as quick without. The window
    /// never has them.
    /// </summary>
    private void NeedDepths(in Material material)
    {
        if (textures_[target_] is not { } texture) return;
        if (texture.DepthStencil == 0) AddDepths(texture);
        texture.HasDepths |= material.DepthWrite;
        texture.HasStencil |= material.Stencil == HostStencil.Write1;
    }

    /// <summary>Clearing depths or stencil alone means to read and write each pixel, and takes longer than both. What is clean stays as it is.</summary>
    public void Clear(uint? rgba, bool depth, bool stencil)
    {
        ClearBufferMask what = 0;
        if (rgba is { } c)
        {
            gl_.ColorMask(true, true, true, true);
            gl_.ClearColor((c & 255) / 255f, (c >> 8 & 255) / 255f, (c >> 16 & 255) / 255f, (c >> 24) / 255f);
            what |= ClearBufferMask.ColorBufferBit;
        }
        if (textures_[target_] is { } texture && (depth && texture.HasDepths || stencil && texture.HasStencil))
        {
            if (depth || !texture.HasDepths) what |= ClearBufferMask.DepthBufferBit;
            if (stencil || !texture.HasStencil) what |= ClearBufferMask.StencilBufferBit;
            texture.HasDepths &= !depth;
            texture.HasStencil &= !stencil;
            gl_.DepthMask(true);
            gl_.ClearDepth(1);
            gl_.StencilMask(255);
            gl_.ClearStencil(0);
        }
        if (what != 0) gl_.Clear(what);
        material_ = null;
        if (target_ == 0 && stencil) ClearCut();
    }

    private int cut_;

    /// <summary>What figures cut out of the screen is rare, and goes through a copy of it that has a stencil.</summary>
    private void DrawCut(in Material material, in Matrix4x4 transform)
    {
        if (textures_[cut_] is not { } copy || (copy.Width, copy.Height) != (window_.Width, window_.Height))
        {
            DeleteTexture(cut_);
            cut_ = CreateTarget(window_.Width, window_.Height);
        }
        Copy(0, cut_);
        SetTarget(cut_);
        Draw(programs_[material.AlphaTest != AlphaTest.Off ? 1 : 0], material, transform, 0, stream_.Count);
        Copy(cut_, 0);
        SetTarget(0);
    }

    private void ClearCut()
    {
        if (cut_ == 0) return;
        SetTarget(cut_);
        Clear(null, depth: false, stencil: true);
        SetTarget(0);
    }

    /// <summary>The target must be the present one.</summary>
    private void AddDepths(Texture texture)
    {
        texture.DepthStencil = gl_.GenRenderbuffer();
        gl_.BindRenderbuffer(RenderbufferTarget.Renderbuffer, texture.DepthStencil);
        gl_.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)texture.Width, (uint)texture.Height);
        gl_.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer,
            texture.DepthStencil);
        texture.HasDepths = texture.HasStencil = true;
        Clear(null, depth: true, stencil: true);
    }

    /// <summary>Of the same size; 0 is the window.</summary>
    private void Copy(int from, int to)
    {
        gl_.BindFramebuffer(FramebufferTarget.ReadFramebuffer, textures_[from]?.Buffer ?? 0);
        gl_.BindFramebuffer(FramebufferTarget.DrawFramebuffer, textures_[to]?.Buffer ?? 0);
        (int width, int height) = (window_.Width, window_.Height);
        gl_.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }
}
