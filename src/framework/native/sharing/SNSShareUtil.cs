namespace lumet.tarn.native;

/// <summary>Hands texts and pictures to other programs on phones. A computer has no list of programs to choose from: nothing is shared.</summary>
public static class SNSShareUtil
{
    private const int PauseMs = 2000;

    public delegate void OnCaptureCompleted();

    public static void ShareText(string? text, string? url) { }

    public static void Share(string? text, string? url, string? imagePath) { }

    /// <summary>The caller goes on after the pause that taking the picture once took.</summary>
    public static void ShareScreenshot(string? text, string? url, OnCaptureCompleted? method)
    {
        Log.Info("ストレージにアクセス出来ないのでこの機能は廃止中");
        if (method != null) IApplication.GetCurrentApp()!.GetHandler().PostDelayed(() => method(), PauseMs);
    }

    public static void ShareScreenshot2(string? text, string? url, OnCaptureCompleted? method) => method?.Invoke();
}
