using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>A window whose pixels lie in memory, where the processor paints them.</summary>
internal sealed unsafe class SoftWindow : SdlWindow
{
    /// <summary>Our own pixels, for a window that has none, as can happen while it's minimized, or that keeps its pixels in another format.</summary>
    private SDL_Surface* own_;

    public SoftWindow(string title, int width, int height) : base(title, width, height, 0)
    {
        // By default these two video drivers show the picture through OpenGL. Without a graphics card the processor would then draw everything twice. Windows
        // doesn't use OpenGL for this anyway, and Wayland can't do without it.
        if (SDL_GetCurrentVideoDriver() is "x11" or "offscreen") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        if (SDL_GetWindowSurface(Handle) == null) throw new InvalidOperationException("The window can't show a picture: " + SDL_GetError());
    }

    /// <summary>Called before the picture is shown, to fill what nobody has painted.</summary>
    public Action? Finish { get; set; }

    /// <summary>Tells the screen's picture at which address the window's pixels are stored now.</summary>
    public void FindPixels(Picture screen)
    {
        SDL_Surface* surface = SDL_GetWindowSurface(Handle);
        if (surface == null || surface->format is not (SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888))
            surface = GetOwn(Math.Max(Pixels.Step, Width), Math.Max(1, Height));
        else DropOwn();
        screen.Lie((uint*)surface->pixels, surface->w, surface->h, surface->pitch / sizeof(uint));
    }

    private SDL_Surface* GetOwn(int width, int height)
    {
        if (own_ != null && (own_->w, own_->h) == (width, height)) return own_;
        DropOwn();
        own_ = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        return own_;
    }

    private void DropOwn()
    {
        SDL_DestroySurface(own_);
        own_ = null;
    }

    public override void SetVSync(bool on) => SDL_SetWindowSurfaceVSync(Handle, on ? 1 : 0);

    public override void Present()
    {
        Finish?.Invoke();
        if (own_ != null && SDL_GetWindowSurface(Handle) is var surface && surface != null) SDL_BlitSurface(own_, null, surface, null);
        SDL_UpdateWindowSurface(Handle);
    }

    public override void Dispose()
    {
        DropOwn();
        base.Dispose();
    }
}
