using lumet.host;
using lumet.tarn.type;

namespace lumet.tarn.native;

// The screen is the upright area inside the window. It's asked for on every call: the window can be resized at any time.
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

    // Nothing is remembered that a change of the window could make wrong.

    public static void UpdateAppSize() { }

    public static void ResetAppSize() { }

    public static void ResetResolution() { }

    /// <summary>Never narrower than 4:3, and on request at most 2.5 times as wide as high.</summary>
    public static Size GetSteamScreenSize()
    {
        int w = GetWidth(), h = GetHeight();
        if (IApplication.screenLimit_ && w > h * 250 / 100) return new Size(h * 250 / 100, h);
        return new Size(w, w < h * 100 / 75 ? w * 75 / 100 : h);
    }

    /// <summary>Pixels to a dot, in percent, for a picture of this size in dots.</summary>
    public static float GetScaleRatio(int width, int height) => Math.Min(GetAppWidth() * 100f / width, GetAppHeight() * 100f / height);

    /// <summary>The window's own business: the player switches with a key or in the settings.</summary>
    public static bool IsFullscreen() => true;

    public static void Fullscreen(bool enable) { }

    public static int GetStatusBarHeight() => 0;

    public static int GetStatusBarPosition() => 0;

    public static int GetSystemBarHeight() => 0;

    public static bool IsTablet() => false;

    // Computers have no cut-out in the screen.

    public static bool IsBezelless() => false;

    public static int[]? GetSafeArea(bool asymmetrical) => null;

    public static int[]? GetAndroidSafeArea() => null;

    public static Alignment GetSensorHousing() => Alignment.None;

    public static int GetSDK() => 21;

    public static string GetRelease() => "5.0";

    public static string GetReleaseNumber() => GetRelease();

    /// <summary>The engine version without its dots.</summary>
    public static int GetTarnVarsion() => int.Parse(TarnUtil.TarnVersion.Replace(".", ""));

    public static string GetModel() => Environment.OSVersion.Platform.ToString();

    public static float Get_iOSVersionF() => 0;

    public static string Get_iOSVersionS() => "Unknown";

    public static string GetPackageName() => "";
}
