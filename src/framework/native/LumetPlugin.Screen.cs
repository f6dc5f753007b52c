using lumet.host;

namespace lumet.tarn.native;

// The screen is the window. It's asked for on every call: the window can be resized at any time.
public static partial class LumetPlugin
{
    public const int SAFEAREA_LEFT = 0;
    public const int SAFEAREA_TOP = 1;
    public const int SAFEAREA_RIGHT = 2;
    public const int SAFEAREA_BOTTOM = 3;
    public const int SAFEAREA_MAX = 4;

    public static int GetWidth() => ScreenArea.Current.Width;

    public static int GetHeight() => ScreenArea.Current.Height;

    public static int GetAppWidth() => GetWidth();

    public static int GetAppHeight() => GetHeight();

    // No value is kept between calls, as a change of the window could make it wrong.

    /// <summary>Pixels of the screen for each dot of the game, in percent, for a menu of this size in dots.</summary>
    public static float GetScaleRatio(int width, int height) => ScreenArea.Current.Scale * 100f * ScreenArea.MinWidth / Math.Max(width, height);

    /// <summary>Always true, so that the game never waits for full screen: only the player switches to it.</summary>
    public static bool IsFullscreen() => true;

    public static void Fullscreen(bool enable) { }

    public static int GetStatusBarHeight() => 0;

    public static int GetStatusBarPosition() => 0;

    // Computers have no cut-out in the screen.

    public static int[]? GetSafeArea(bool asymmetrical) => null;

    public static string GetModel() => Environment.OSVersion.Platform.ToString();

    public static string GetPackageName() => "";
}
