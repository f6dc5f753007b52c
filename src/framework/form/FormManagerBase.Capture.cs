using lumet.host;
using lumet.tarn.native;
using lumet.tarn.surface;

namespace lumet.tarn.form;

/// <summary>Pictures of the screen, in the sizes that the caller wants.</summary>
public partial class FormManagerBase
{
    private const int Smallest = 100, RedrawingFrames = 10;

    private bool capturing_;

    public bool IsCapturing => capturing_;

    private Action? capture_;

    /// <summary>
    /// Saves what is shown, once for each entry "width:height,suffix"; without a size it's the view as it is. Without entries the sizes
    /// are those of the screenshots in app stores.
    /// </summary>
    public void Capture(SurfaceBase? view, string[]? captureTables, OnCaptureCompleted? method, bool saveToTmpDirectory = false, bool fullscreen = true)
    {
        if (capturing_) return;
        capturing_ = true;
        bool paused = pause_;
        SetPause(true);
        var files = new List<string>();
        IEnumerator<int> frames = SavePictures(view, captureTables ?? GetCaptureTables(), saveToTmpDirectory, files).GetEnumerator();
        capture_ += GoOn;

        void GoOn()
        {
            try
            {
                if (frames.MoveNext())
                {
                    capture_ += GoOn;
                    return;
                }
            }
            catch (Exception e)
            {
                Log.Error("The screen couldn't be saved as a picture.", e);
            }
            capturing_ = false;
            SetPause(paused);
            if (files.Count == 0) LumetPlugin.ShowToast(Language.LT("The picture couldn't be saved."), 0);
            method?.Invoke([.. files]);
        }
    }

    /// <summary>Takes several frames for each picture: the game first draws itself anew, in the picture's aspect ratio where that's possible.</summary>
    private IEnumerable<int> SavePictures(SurfaceBase? view, string[] entries, bool temporary, List<string> files)
    {
        var canvas = Canvas.GetInstance();
        foreach (string entry in entries)
        {
            string[] parts = entry.Split(',', StringSplitOptions.TrimEntries);
            if (ReadSize(parts[0]) is var (width, height) && CanShow(width, height)) canvas.SetAspectRatio(width, height);
            for (int frame = 0; frame < RedrawingFrames; frame++)
            {
                drawall_ = true;
                yield return frame;
            }
            try
            {
                if (SavePicture(view, parts, temporary) is { } file) files.Add(file);
            }
            catch (Exception e)
            {
                // The next picture may succeed.
                Log.Error("The screen couldn't be saved as a picture.", e);
            }
            finally
            {
                canvas.SetAspectRatio();
                drawall_ = true;
            }
        }
    }

    private static (int Width, int Height)? ReadSize(string text) => text.Split(':') is [var width, var height] ? (int.Parse(width), int.Parse(height)) : null;

    /// <summary>Whether the game can draw itself in this aspect ratio: at full width it must be less high than the screen, but high enough to play.</summary>
    private static bool CanShow(int width, int height)
    {
        ScreenArea area = ScreenArea.Current;
        int rows = area.Width * height / width;
        return rows < area.Height && rows >= ScreenArea.MinHeight * area.Scale;
    }

    /// <summary>Calls the method once, after the next frame is drawn and before it's shown: only then can the picture be read.</summary>
    internal void ReadPicture(Action read) => capture_ += read;

    private static string[] GetCaptureTables() => (ScreenArea.Current.Width, ScreenArea.Current.Height) switch
    {
        (1280, 720) => ["1280:720,_1280_720_switch", "1920:1080,_1920_1080_switch2"],
        (1920, 1080) => ["1920:1080,_1920_1080_androidLand"],
        var (width, height) => Config.LANDSCAPE_GAME || width > height ? ["2796:1290,_i67", "2732:2048,_iPro"] : ["1290:2796,_i67", "2048:2732,_iPro"],
    };

    /// <summary>Called after the drawing and before the picture is shown: afterwards it can't be read any more.</summary>
    private void TakePictures()
    {
        Action? capture = capture_;
        capture_ = null;
        capture?.Invoke();
    }

    private static string? SavePicture(SurfaceBase? view, string[] entry, bool temporary)
    {
        IWindow window = Platform.Host.Window;
        byte[] pixels = new byte[window.Width * window.Height * 4];
        Platform.Host.Gpu.ReadTexture(0, 0, 0, window.Width, window.Height, pixels);
        int x = 0, y = 0, width = window.Width, height = window.Height, toWidth, toHeight;
        if (width < Smallest && height < Smallest) return null;
        if (ReadSize(entry[0]) is var (wantedWidth, wantedHeight))
        {
            (toWidth, toHeight) = (wantedWidth, wantedHeight);
            // Where the wanted picture is flatter than the window, the lower part is cut off; where it's higher, the rest stays black.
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
                int from = ((y + row * height / toHeight) * window.Width + x + column * width / toWidth) * 4, to = (row * toWidth + column) * 4;
                if (from + 4 <= pixels.Length) pixels.AsSpan(from, 3).CopyTo(picture.AsSpan(to));
                picture[to + 3] = 255;
            }
        string name = "{date}_gm" + Config.PID.ToString("000") + (entry.Length > 1 ? entry[1] : "") + ".png";
        byte[] png = Texture.EncodePng(picture, toWidth, toHeight);
        return (temporary ? LumetPlugin.SaveToTmpCaptureDirectory(name, png, out string? saved) : LumetPlugin.SaveToSd(name, png, out saved)) ? saved : null;
    }
}
