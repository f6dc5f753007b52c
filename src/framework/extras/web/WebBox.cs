using lumet.tarn.surface;
using lumet.tarn.type;
using native;

namespace lumet.tarn.ui;

/// <summary>
/// Shows a web page. Phones put it over the game's picture; a computer opens it in the browser, where the game has no say about it and
/// hears nothing of it.
/// </summary>
public sealed class WebBox : IDisposable
{
    public enum LoadingStates
    {
        None, Loading, Success, Failure,
    }

    public delegate void OnWebViewClosed();

    private readonly WebBoxFlags flag_;
    private bool disposed_;

    /// <param name="closed">For viewers that tell when the player closes them; a browser doesn't.</param>
    public WebBox(OnWebViewClosed? closed, WebBoxFlags flags = 0)
    {
        flag_ = flags;
        if (!IsOld(flags)) WebBoxPlugin.Create();
    }

    /// <summary>Null when there's no such viewer.</summary>
    public static WebBox? Create(OnWebViewClosed? closed, WebBoxFlags flags) => flags == 0 && WebBoxPlugin.Create() ? new WebBox(closed) : null;

    public Rect DisplayRect { get; set; } = new(0, 0, Canvas.GetInstance().GetWidth(), Canvas.GetInstance().GetHeight());
    public SurfaceBase? DisplaySurface { get; set; }
    public string? Url { get; private set; }
    public bool Visibility { get; private set; }
    public bool Fullscreen => flag_ == 0;
    /// <summary>Whether a page is hidden when it begins to load. It stays hidden until <see cref="SetVisible"/> shows it.</summary>
    public bool InvisibleLoading { get; set; }
    public LoadingStates LoadingState { get; private set; }

    public static bool IsOld(WebBoxFlags flags) => flags.HasFlag(WebBoxFlags.Old);
    public static bool IsGree(WebBoxFlags flags) => flags.HasFlag(WebBoxFlags.Gree);
    public bool IsGree() => IsGree(flag_);
    public bool IsDispose() => disposed_;

    /// <summary>The place of the page, in the units of the surface.</summary>
    public void SetViewRect(SurfaceBase surface, int x, int y, int width, int height) => SetViewRect(null, surface, x, y, width, height);

    public void SetViewRect(Graphics? g, SurfaceBase? surface, int x, int y, int width, int height)
    {
        if (g != null) (x, y) = (x + (int)g.GetOriginX(), y + (int)g.GetOriginY());
        if (surface != null)
        {
            float ratio = surface.GetScaleRatio();
            (x, y, width, height) = (surface.GetX() + Scale(x), surface.GetY() + Scale(y), Scale(width), Scale(height));

            int Scale(int value) => (int)(value * ratio / 100 + 0.01f);
        }
        (DisplaySurface, DisplayRect) = (surface, new Rect(x, y, width, height));
    }

    /// <summary>Pages come over a safe connection only.</summary>
    public void LoadUrl(string url)
    {
        Url = url.Replace("http://", "https://");
        SetVisible(!InvisibleLoading);
        if (IsOld(flag_)) WebBoxPluginOld.LoadUrl(Url);
        else WebBoxPlugin.LoadUrl(Url);
        LoadingState = LoadingStates.Success;
    }

    public void SetVisible(bool visible) => Visibility = visible;

    public bool Visible() => Visibility;

    public void SetJavaScriptEnabled(bool enabled) { }

    public static void OpenAuthWebView(string url, WebBoxFlags flags) { }

    public void Back() => Dispose();

    public void Dispose()
    {
        if (disposed_) return;
        disposed_ = true;
        Visibility = false;
        if (!IsOld(flag_)) WebBoxPlugin.Dispose();
    }
}
