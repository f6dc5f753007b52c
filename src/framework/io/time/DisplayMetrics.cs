using lumet.host;

namespace lumet.tarn.util;

/// <summary>What the game knows of its screen.</summary>
public static class DisplayMetrics
{
    public static float Density { get; set; } = 1.6f;
    public static int DensityDPI { get; set; } = 240;
    public static int WidthPixels { get; set; }
    public static int HeightPixels { get; set; }
    public static float ScaledDensity { get; set; } = 1.6f;
    public static float XDPI { get; set; } = 1.6f;
    public static float YDPI { get; set; } = 1.6f;

    /// <summary>Tells the size of the game's screen; the platform bridge sets it.</summary>
    public static Func<(int Width, int Height)> ScreenSize { get; set; } = () => (Platform.Host.Window.Width, Platform.Host.Window.Height);

    public static void Update() => (WidthPixels, HeightPixels) = ScreenSize();
}
