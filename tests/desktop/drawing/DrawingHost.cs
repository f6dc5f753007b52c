using desktop;
using lumet.host;
using SDL;
using static SDL.SDL3;

namespace tests.drawing;

/// <summary>
/// A real window with real OpenGL, without any display, beside which the processor draws the same; everything else is the null host's.
/// </summary>
public sealed unsafe class DrawingHost : IHost, IWindow
{
    // Without a display a window can't change its size: the tests use a part of a large one.
    private const int MaxWidth = 960, MaxHeight = 1280;

    private static DrawingHost? instance_;

    private readonly GlWindow window_;
    private Picture? screen_;
    private readonly NullHost rest_ = new();

    private DrawingHost()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new InvalidOperationException("video: " + SDL_GetError());
        window_ = new GlWindow("tests", MaxWidth, MaxHeight);
        Gpu = new TwinGpu(new GlGpu(name => SDL_GL_GetProcAddress(name), this), new SoftGpu(FindPixels));
    }

    private void FindPixels(Picture screen)
    {
        if (screen_ == null || (screen_.Width, screen_.Height) != (Width, Height)) screen_ = new Picture(Width, Height);
        screen.Lie(screen_.Start, Width, Height, Width);
    }

    /// <summary>One for all tests of this process.</summary>
    public static DrawingHost Get() => instance_ ??= new DrawingHost();

    /// <summary>What the system tells the real window.</summary>
    internal SdlInput ListenToWindow() => new(window_);

    public IWindow Window => this;
    public IGpu Gpu { get; }
    public IInput Input => rest_;
    public IAudio Audio => rest_;
    public IDevice Device => rest_;

    public int Width { get; private set; } = 240;
    public int Height { get; private set; } = 320;
    public bool Fullscreen { get; set; }

    public void Resize(int width, int height) => (Width, Height) = (width, height);

    public void SetVSync(bool on) { }

    public void Present() => window_.Present();

    public void Dispose() { }
}
