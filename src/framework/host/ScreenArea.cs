namespace lumet.host;

/// <summary>
/// The game's screen inside the window, in window pixels from the upper left corner: always upright, always a whole
/// number of pixels to a dot. It is 240 dots wide and 320 to 540 high and stands in the middle.
/// </summary>
public readonly record struct ScreenArea(int X, int Y, int Width, int Height, int Scale)
{
    public const int Dots = 240, MinHeight = 320, MaxHeight = 540;

    public static ScreenArea Current => Platform.HasHost ? Of(Platform.Host.Window.Width, Platform.Host.Window.Height) : Of(Dots, MinHeight);

    public static ScreenArea Of(int windowWidth, int windowHeight)
    {
        int scale = Math.Max(1, Math.Min(windowWidth / Dots, windowHeight / MinHeight));
        int width = Dots * scale, height = Math.Clamp(windowHeight / scale, MinHeight, MaxHeight) * scale;
        return new ScreenArea((windowWidth - width) / 2, (windowHeight - height) / 2, width, height, scale);
    }
}
