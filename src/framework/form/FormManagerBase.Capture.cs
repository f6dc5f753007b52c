using lumet.host;
using lumet.tarn.native;
using lumet.tarn.surface;

namespace lumet.tarn.form;

/// <summary>Pictures of the screen, in the sizes that the caller wants.</summary>
public partial class FormManagerBase
{
    private const int Smallest = 100;

    private bool capturing_;

    public bool IsCapturing => capturing_;

    /// <summary>
    /// Saves the next picture that's drawn, once for each entry "width:height,suffix"; without a size it's the view as it is.
    /// </summary>
    public void Capture(SurfaceBase? view, string[]? captureTables, OnCaptureCompleted? method, bool saveToTmpDirectory, bool fullscreen)
    {
        if (capturing_) return;
        capturing_ = true;
        bool paused = pause_;
        SetPause(true);
        IApplication.GetCurrentApp()!.GetHandler().PostDelayed(() =>
        {
            var files = new List<string>();
            try
            {
                foreach (string entry in captureTables ?? [""])
                    if (SavePicture(view, entry.Split(',', StringSplitOptions.TrimEntries)) is { } file)
                        files.Add(file);
            }
            catch (Exception e)
            {
                Log.Error("The screen couldn't be saved as a picture.", e);
            }
            finally
            {
                capturing_ = false;
                SetPause(paused);
            }
            method?.Invoke([.. files]);
        }, 0);
    }

    private static string? SavePicture(SurfaceBase? view, string[] entry)
    {
        ScreenArea area = ScreenArea.Current;
        byte[] pixels = new byte[area.Width * area.Height * 4];
        Platform.Host.Gpu.ReadTexture(0, area.X, area.Y, area.Width, area.Height, pixels);
        int x = 0, y = 0, width = area.Width, height = area.Height, toWidth, toHeight;
        if (width < Smallest && height < Smallest) return null;
        string[] size = entry[0].Split(':');
        if (size.Length == 2)
        {
            (toWidth, toHeight) = (int.Parse(size[0]), int.Parse(size[1]));
            // What the wanted shape doesn't hold is cut off below, what it has more stays black.
            height = (int)(width * (float)toHeight / toWidth + 0.1f);
        }
        else
        {
            if (view != null) (x, y, width, height) = (view.GetX(), view.GetY(), view.GetWidth(), view.GetHeight());
            (toWidth, toHeight) = (view?.GetGameWidth() ?? width, view?.GetGameHeight() ?? height);
        }
        byte[] picture = new byte[toWidth * toHeight * 4];
        for (int row = 0; row < toHeight; row++)
            for (int column = 0; column < toWidth; column++)
            {
                int from = ((y + row * height / toHeight) * area.Width + x + column * width / toWidth) * 4, to = (row * toWidth + column) * 4;
                if (from + 4 <= pixels.Length) pixels.AsSpan(from, 3).CopyTo(picture.AsSpan(to));
                picture[to + 3] = 255;
            }
        string name = "{date}_gm" + Config.PID.ToString("000") + (entry.Length > 1 ? entry[1] : "") + ".png";
        return LumetPlugin.SaveToSd(name, Texture.EncodePng(picture, toWidth, toHeight), out string? saved) ? saved : null;
    }
}
