using lumet.host;

namespace native;

/// <summary>Shows web pages in the browser, where the game has no say about place, visibility and scripts.</summary>
public static class WebBoxPlugin
{
    public static bool Create() => !Config.TARN_EDITOR;

    public static void SetViewRect(int x, int y, int width, int height)
    {
    }

    /// <summary>Only web pages: the system would open files and programs as well.</summary>
    public static void LoadUrl(string url)
    {
        if (Config.TARN_EDITOR) return;
        bool isWeb = Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address is { Scheme: "http" or "https", Host.Length: > 0 };
        if (!isWeb || !Platform.Host.Device.OpenUrl(url)) Log.Println("WebBoxPlugin.LoadUrl: not opened");
    }

    public static void Dispose()
    {
    }

    public static bool Visible() => true;

    public static void SetVisible(bool visible)
    {
    }

    public static void SetJavaScriptEnabled(bool enabled)
    {
    }

    public static void OpenAuthWebView(string url)
    {
    }
}
