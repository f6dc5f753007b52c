/*
 * Answers the calls of a web view but shows nothing: Create and Visible return false and the other
 * methods do nothing, so callers can use them without asking first.
 */
namespace native;

/// <summary>The web view over the game's picture, which only phones have.</summary>
public static class WebBoxPluginOld
{
    public static bool Create() => false;

    public static void SetViewRect(int x, int y, int width, int height)
    {
    }

    public static void LoadUrl(string url)
    {
    }

    public static void Dispose()
    {
    }

    public static bool Visible() => false;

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
