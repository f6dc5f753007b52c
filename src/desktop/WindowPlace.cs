using System.Globalization;
using lumet.host;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>Where the window was when it filled neither the screen nor its free part, in the system's units.</summary>
internal readonly record struct WindowPlace(int X, int Y, int Width, int Height, bool IsMaximized)
{
    private const string FileName = "window.txt";

    public static WindowPlace? Read(string folder)
    {
        string path = Path.Combine(folder, FileName);
        try
        {
            int[] numbers = File.Exists(path) ? [.. File.ReadAllText(path).Split(' ').Select(word => int.Parse(word, CultureInfo.InvariantCulture))] : [];
            return numbers is [var x, var y, >= ScreenArea.MinWidth and var width, >= ScreenArea.MinHeight and var height, var maximized]
                ? new WindowPlace(x, y, width, height, maximized == 1) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or OverflowException)
        {
            return null;
        }
    }

    public void Write(string folder)
    {
        try
        {
            File.WriteAllText(Path.Combine(folder, FileName), $"{X} {Y} {Width} {Height} {(IsMaximized ? 1 : 0)}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // If the window's place can't be saved, the next start simply opens the window somewhere else.
        }
    }

    /// <summary>Moves the window onto the screen and makes it no larger than that, as the screen may be another one today.</summary>
    public unsafe WindowPlace FitScreen()
    {
        var window = new SDL_Rect { x = X, y = Y, w = Width, h = Height };
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&window), &free) ? FitInto(free.x, free.y, free.w, free.h) : this;
    }

    internal WindowPlace FitInto(int left, int top, int freeWidth, int freeHeight)
    {
        int width = Math.Min(Width, freeWidth), height = Math.Min(Height, freeHeight);
        return this with
        {
            X = Math.Clamp(X, left, left + freeWidth - width),
            Y = Math.Clamp(Y, top, top + freeHeight - height),
            Width = width,
            Height = height
        };
    }
}
