using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>Links out of the game. Only web addresses leave it: anything else could start a program.</summary>
public partial class Canvas
{
    internal static int lastOpenBrowserFrame_ = -1;

    /// <summary>Opens an address in the player's browser, in the player's language.</summary>
    public static bool OpenBrowser(string? url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? uri) || uri.Scheme is not ("http" or "https") || uri.Host == "") return false;
        try
        {
            return UiThread.Run(() => Open(url));
        }
        catch (Exception e)
        {
            Log.Info("ブラウザの起動に失敗しました。" + url.Split('?')[0], e);
            return false;
        }
    }

    private static bool Open(string url)
    {
        FormManagerBase.ProcessEvent(AppEventType.Browser, [url]);
        lastOpenBrowserFrame_ = IApplication.TotalFrames;
        url = AddLanguage(url);
        // The part behind the question mark isn't logged, as it may hold secrets of the player.
        Log.Info("[OpenURL] " + url.Split('?')[0]);
        return Platform.HasHost && Platform.Host.Device.OpenUrl(url);
    }

    internal static string AddLanguage(string url)
    {
        string language = (url.Contains('?') ? "&" : "?") + "_lh=" + Language.GetLanguageCode();
        int fragment = url.LastIndexOf('#');
        return fragment < 0 ? url + language : url.Insert(fragment, language);
    }
}
