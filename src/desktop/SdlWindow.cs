using lumet.host;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>A window of the operating system. The classes that derive from this one put the pictures into it.</summary>
internal abstract unsafe class SdlWindow : IWindow, IDisposable
{
    private SDL_Window* window_;
    private bool fullscreen_;
    private WindowPlace? place_;

    /// <summary>Nobody sees it before <see cref="Show"/>.</summary>
    protected SdlWindow(string title, int width, int height, SDL_WindowFlags flags)
    {
        flags |= SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        window_ = SDL_CreateWindow(title, width, height, flags);
        if (window_ == null) throw new InvalidOperationException("No window could be opened: " + SDL_GetError());
        SDL_SetWindowMinimumSize(window_, ScreenArea.MinWidth, ScreenArea.MinHeight);
        SetIcon();
    }

    public void Show() => SDL_ShowWindow(window_);

    private static readonly int[] sizes_ = [16, 24, 32, 48, 64, 256];

    /// <summary>Sets the icon in several sizes, of which the system takes what fits.</summary>
    private void SetIcon()
    {
        // X11 takes only the first of the icon's sizes, and shows it larger than Windows does.
        int first = OperatingSystem.IsWindows() ? 32 : 64;
        SDL_Surface* icon = Load(first);
        foreach (int size in sizes_.Where(size => size != first))
        {
            SDL_Surface* other = Load(size);
            SDL_AddSurfaceAlternateImage(icon, other);
            SDL_DestroySurface(other);
        }
        SDL_SetWindowIcon(window_, icon);
        SDL_DestroySurface(icon);

        static SDL_Surface* Load(int size)
        {
            using var picture = (UnmanagedMemoryStream)typeof(SdlWindow).Assembly.GetManifestResourceStream("icon/" + size)!;
            return SDL_LoadPNG_IO(SDL_IOFromConstMem((nint)picture.PositionPointer, (nuint)picture.Length), closeio: true);
        }
    }

    /// <summary>The size of the first window: 16 to 10, most of the main screen, and a whole number of the game's dots.</summary>
    public static (int Width, int Height) GetFirstSize()
    {
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) (free.w, free.h) = (1280, 800);
        // A tenth of the height is left for the window's title bar.
        int height = Math.Min(free.h, free.w * 10 / 16) * 9 / 10, width = height * 16 / 10, scale = ScreenArea.Of(width, height).Scale;
        return (width / scale * scale, height / scale * scale);
    }

    public SDL_Window* Handle => window_;

    public int Width => Size().Width;

    public int Height => Size().Height;

    private (int Width, int Height) Size()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window_, &width, &height);
        return (width, height);
    }

    public bool Fullscreen
    {
        get => fullscreen_;
        set
        {
            fullscreen_ = value;
            SDL_SetWindowFullscreen(window_, value);
            // Only a picture that fills the screen can tear. In a window the game waits for the display only while something moves: FrameLoop sees to that.
            SetVSync(value);
        }
    }

    /// <summary>The folder that keeps the window's place for the next start. Null keeps none.</summary>
    public string? Folder { get; set; }

    public void MoveTo(WindowPlace place)
    {
        SDL_SetWindowPosition(window_, place.X, place.Y);
        if (place.IsMaximized) SDL_MaximizeWindow(window_);
        place_ = place;
    }

    /// <summary>Called after each move of the window and each change of its size.</summary>
    public void RememberPlace()
    {
        const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED;
        if ((SDL_GetWindowFlags(window_) & Filling) != 0) return;
        int x, y, width, height;
        SDL_GetWindowPosition(window_, &x, &y);
        SDL_GetWindowSize(window_, &width, &height);
        place_ = new WindowPlace(x, y, width, height, IsMaximized: false);
    }

    private void KeepPlace()
    {
        if (Folder != null && place_ is { } place)
            (place with { IsMaximized = (SDL_GetWindowFlags(window_) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0 }).Write(Folder);
    }

    public void Resize(int width, int height)
    {
        SDL_SetWindowSize(window_, width, height);
        SDL_SyncWindow(window_);
    }

    public abstract void SetVSync(bool on);

    public abstract void Present();

    public float RefreshRate
    {
        get
        {
            SDL_DisplayMode* mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window_));
            return mode == null || mode->refresh_rate <= 0 ? 60 : mode->refresh_rate;
        }
    }

    public virtual void Dispose()
    {
        if (window_ == null) return;
        KeepPlace();
        SDL_DestroyWindow(window_);
        window_ = null;
    }
}
