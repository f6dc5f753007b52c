using lumet.host;
using lumet.tarn.form;
using lumet.tarn.surface;

namespace lumet.tarn.native;

/// <summary>Hands texts and pictures to other programs: the text lies on the clipboard, a picture among the player's own.</summary>
public static class SNSShareUtil
{
    public delegate void OnCaptureCompleted();

    private static string Prepare(string? text) => string.IsNullOrEmpty(text) ? "" : Language.LT(text).Replace("<br>", "\n");

    public static void Share(string? text, string? url, string? imagePath)
    {
        string words = string.IsNullOrEmpty(url) ? text ?? "" : text + "\t" + url;
        if (words != "") Platform.Host.Device.Clipboard = words;
        LumetPlugin.ShowToast(
            imagePath == null ? Language.LT("Copied. Paste it wherever you like.") : Language.LT("The picture is saved, its text copied:<br><0>", imagePath),
            1);
    }

    /// <summary>Shares a picture of the screen with the text. If the picture can't be taken, nothing is shared.</summary>
    public static void ShareScreenshot2(string? text, string? url, OnCaptureCompleted? method)
    {
        text = Prepare(text);
        LumetPlugin.DeleteTmpCaptureDirectory();
        FormManagerBase.GetInstance()!.Capture(SurfaceManagerBase.CurrentSurface, GetCaptureTables(), files =>
        {
            method?.Invoke();
            if (files.Length > 0) Share(text, url, files[0]);
        });
    }

    public static string[] GetCaptureTables()
    {
        var canvas = Canvas.GetInstance();
        return [canvas.GetWidth() + ":" + canvas.GetHeight() + ",_share_screenshot"];
    }

    // Offered, but not used by this game.

    private const int PauseMs = 2000;

    public static void ShareText(string? text, string? url) => Share(Prepare(text), url, null);

    /// <summary>Shares nothing. The caller just goes on after a pause, as if a picture had been taken.</summary>
    public static void ShareScreenshot(string? text, string? url, OnCaptureCompleted? method)
    {
        Log.Info("ストレージにアクセス出来ないのでこの機能は廃止中");
        if (method != null) IApplication.GetCurrentApp()!.GetHandler().PostDelayed(() => method(), PauseMs);
    }
}
