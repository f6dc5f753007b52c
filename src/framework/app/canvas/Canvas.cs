using lumet.tarn.native;
using lumet.tarn.surface;

namespace lumet.tarn.ui;

/// <summary>
/// The one screen: its painting, its soft keys and all that the player does to it. Parts of it live in files named after their
/// subject: keys, gamepads, pointers, overlays.
/// </summary>
public partial class Canvas
{
    public enum InputDevices
    {
        Unknown, Touch, Keyboard, Mouse, Joystick,
    }

    private static Canvas? instance_;

    /// <summary>Receives touches and keys.</summary>
    public SurfaceManagerBase? surfaceManager { get; private set; }

    private float aspectRatio_ = float.NaN;
    internal InputDevices lastInputDevice_, lastInputDeviceWork_;

    private Canvas()
    {
        InitValidKeys();
        InitJoystick();
        SetScreenPointer(GetWidth() / 2, GetHeight() / 2);
    }

    public static Canvas GetInstance() => instance_ ??= new Canvas();

    /// <summary>Null while there is no canvas, unless one is to be made.</summary>
    public static Canvas? GetInstance(bool make) => make ? GetInstance() : instance_;

    /// <summary>The next use makes a new canvas, as at the program's start.</summary>
    internal static void Clear() => instance_ = null;

    public void SetSurfaceManager(SurfaceManagerBase? manager) => surfaceManager = manager;

    public SurfaceManagerBase? GetSurfaceManager() => surfaceManager;

    private SurfaceBase? FirstSurface => surfaceManager?.GetSurfaceList() is { } list && list.Size() > 0 ? list.ElementAt(0) : null;

    // Size and look

    public int GetWidth() => LumetPlugin.GetWidth();

    public int GetHeight() => float.IsNaN(aspectRatio_) ? LumetPlugin.GetHeight() : (int)(aspectRatio_ * GetWidth() / 100 + 0.01f);

    /// <summary>Forces a height for the width that the screen has.</summary>
    public void SetAspectRatio(int width, int height) => aspectRatio_ = height * 100f / width;

    public void SetAspectRatio() => aspectRatio_ = float.NaN;

    public int GetStatusBarHeight() => LumetPlugin.GetStatusBarHeight();

    public int GetStatusBarPosition() => LumetPlugin.GetStatusBarPosition();

    public bool IsFullscreen() => LumetPlugin.IsFullscreen();

    public void Fullscreen(bool enable)
    {
        if (Forms is not { IsCapturing: true }) LumetPlugin.Fullscreen(enable);
    }

    public void SetBackground(int c) => background_ = c;

    // Input devices

    public InputDevices GetCurrentInputDevice() => lastInputDevice_;

    /// <summary>Whether a finger touches the screen. While a recording is replayed, its mouse buttons count as fingers.</summary>
    public bool IsFingerTouch() => KInput.Touches.Count > 0 || isReplayInput_;

    // A phone's services

    public static void Vibrator(long ms) => Vibrator([0, ms]);

    public static void Vibrator(long[] pattern) => LumetPlugin.Vibrator(pattern);

    public static void BackLight(bool on) { }

    private static long Now() => java.lang.JSystem.CurrentTimeMillis();
}
