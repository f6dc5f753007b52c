namespace lumet.host;

/// <summary>
/// The game's screen, in pixels: the whole window, with a whole number of pixels to a dot. Dots at the right and the lower edge are cut off if they don't fit
/// in whole.
/// </summary>
public readonly record struct ScreenArea(int Width, int Height, int Scale)
{
    /// <summary>The smallest screen in dots: every menu has room in it.</summary>
    public const int MinWidth = 240, MinHeight = 300;
    /// <summary>
    /// With two pixels to a dot letters can be read. Dots only become larger than that if the window then still has EnoughRows rows of dots.
    /// </summary>
    private const int Readable = 2, EnoughRows = 340;

    public static ScreenArea Current => Platform.HasHost ? Of(Platform.Host.Window.Width, Platform.Host.Window.Height) : Of(MinWidth, MinHeight);

    public static ScreenArea Of(int windowWidth, int windowHeight)
    {
        int scale = Math.Max(1, Math.Min(windowWidth / MinWidth, windowHeight / MinHeight));
        if (scale > Readable) scale = Math.Max(Readable, Math.Min(scale, windowHeight / EnoughRows));
        return new ScreenArea(Cover(windowWidth, MinWidth, scale), Cover(windowHeight, MinHeight, scale), scale);
    }

    private static int Cover(int pixels, int least, int scale) => Math.Max((pixels + scale - 1) / scale, least) * scale;
}
