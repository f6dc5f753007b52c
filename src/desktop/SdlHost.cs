using lumet.host;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>The real computer: window and input by SDL, drawing by OpenGL or the processor, sound by our own mixer.</summary>
internal sealed class SdlHost : IHost
{
    private readonly SdlWindow window_;
    private readonly SdlInput input_;
    private readonly SdlSpeaker speaker_;

    /// <summary>
    /// Opens a window of this size, or as it was left, or one that suits the screen. Throws when there is no screen; sound and gamepads may be
    /// missing.
    /// </summary>
    public unsafe SdlHost(string title, (int Width, int Height)? size = null)
    {
        // The game draws the text that an input method composes; the list of candidates is drawn by the system.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // Touches aren't reported a second time as clicks of a mouse.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // The program itself handles the signals that end it. SDL would ask whether the game may end, but after a signal there's no time for questions.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO | SDL_InitFlags.SDL_INIT_EVENTS))
            throw new InvalidOperationException("There is no screen: " + SDL_GetError());
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        string? folder = size == null ? SdlDevice.MakeDataFolder() : null;
        WindowPlace? place = folder == null ? null : WindowPlace.Read(folder)?.FitScreen();
        (int width, int height) = size ?? (place is { } left ? (left.Width, left.Height) : SdlWindow.GetFirstSize());
        (window_, Gpu) = Open(title, width, height);
        window_.Folder = folder;
        if (place != null) window_.MoveTo(place.Value);
        window_.Show();
        var mixer = new Mixer();
        Audio = mixer;
        speaker_ = new SdlSpeaker(mixer);
        input_ = new SdlInput(window_, speaker_);
        Device = new SdlDevice(window_);
    }

    /// <summary>
    /// For trials, <c>DRAW_WITH=processor</c> or <c>DRAW_WITH=card</c> chooses what draws; the latter takes the card also where a driver only pretends to
    /// have one.
    /// </summary>
    private static (SdlWindow Window, IGpu Gpu) Open(string title, int width, int height)
    {
        string? choice = Environment.GetEnvironmentVariable("DRAW_WITH");
        if (choice != "processor" && OpenWithCard(title, width, height, takesAny: choice == "card") is { } open) return open;
        PreferX11();
        var window = new SoftWindow(title, width, height);
        var gpu = new SoftGpu(window.FindPixels);
        window.Finish = () => gpu.FillWindow();
        return (window, gpu);
    }

    /// <summary>
    /// Changes from Wayland to X11 if the computer has both. The processor can't paint into a window of Wayland: OpenGL would have to draw the finished
    /// picture once more.
    /// </summary>
    private static void PreferX11()
    {
        if (SDL_GetCurrentVideoDriver() != "wayland") return;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw new InvalidOperationException("There is no screen: " + SDL_GetError());
    }

    private static (SdlWindow Window, IGpu Gpu)? OpenWithCard(string title, int width, int height, bool takesAny)
    {
        GlWindow? window = null;
        try
        {
            window = new GlWindow(title, width, height);
            if (takesAny || window.HasCard) return (window, new GlGpu(name => SDL_GL_GetProcAddress(name), window));
        }
        catch (InvalidOperationException)
        {
            // The computer offers no OpenGL 3.3, so the processor will draw.
        }
        window?.Dispose();
        // Takes back the request for this version of OpenGL. SDL may need another version to show what the processor draws.
        SDL_GL_ResetAttributes();
        return null;
    }

    public IWindow Window => window_;
    public IGpu Gpu { get; }
    public IInput Input => input_;
    public IAudio Audio { get; }
    public IDevice Device { get; }

    public void Dispose()
    {
        speaker_.Dispose();
        window_.Dispose();
        SDL_Quit();
    }
}
