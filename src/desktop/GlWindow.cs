using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>A window that OpenGL draws into.</summary>
internal sealed unsafe class GlWindow : SdlWindow
{
    /// <summary>Names of drivers that only pretend to be a graphics card. Our own drawing with the processor is quicker than theirs.</summary>
    private static readonly string[] pretenders_ = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "GDI Generic", "Microsoft Basic Render", "Software"];

    private SDL_GLContextState* context_;

    /// <summary>Throws where the computer offers no OpenGL 3.3.</summary>
    public GlWindow(string title, int width, int height) : base(title, width, height, Prepare())
    {
        context_ = SDL_GL_CreateContext(Handle);
        if (context_ == null)
        {
            string reason = SDL_GetError() ?? "";
            Dispose();
            throw new InvalidOperationException("The graphics card offers no OpenGL 3.3: " + reason);
        }
        SetVSync(false);
    }

    private static SDL_WindowFlags Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        // macOS gives no core context without this flag.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        return SDL_WindowFlags.SDL_WINDOW_OPENGL;
    }

    /// <summary>Whether a graphics card draws, and not the processor in its place.</summary>
    public bool HasCard
    {
        get
        {
            const uint Renderer = 0x1F01;
            string name = Marshal.PtrToStringUTF8((nint)((delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString"))(Renderer)) ?? "";
            return !Array.Exists(pretenders_, pretender => name.Contains(pretender, StringComparison.OrdinalIgnoreCase));
        }
    }

    /// <summary>Never adaptive: that lets late pictures tear, and as a map at rest has only 20 pictures a second, each of them would count as late.</summary>
    public override void SetVSync(bool on) => SDL_GL_SetSwapInterval(on ? 1 : 0);

    public override void Present() => SDL_GL_SwapWindow(Handle);

    public override void Dispose()
    {
        if (context_ != null) SDL_GL_DestroyContext(context_);
        context_ = null;
        base.Dispose();
    }
}
