/*
 * Keeps the size of the drawable area in pixels beside fixed density figures. The static
 * constructor fills them before first use; after that they are a snapshot, so Update must run
 * again before a new ScreenArea size shows here.
 */
using lumet.host;

namespace lumet.tarn.util;

/// <summary>The screen that the game may draw on, and how dense it is.</summary>
public static class DisplayMetrics
{
    static DisplayMetrics() => Update();

    public static float Density { get; set; }
    public static int DensityDPI { get; set; }
    public static int HeightPixels { get; set; }
    public static int WidthPixels { get; set; }
    public static float ScaledDensity { get; set; }
    public static float XDPI { get; set; }
    public static float YDPI { get; set; }

    /// <summary>
    /// Puts the densities back to their fixed figures too, so a value set from outside lasts only
    /// until the next call.
    /// </summary>
    public static void Update()
    {
        Density = ScaledDensity = XDPI = YDPI = 1.6f;
        DensityDPI = 240;
        ScreenArea area = ScreenArea.Current;
        WidthPixels = area.Width;
        HeightPixels = area.Height;
    }
}
