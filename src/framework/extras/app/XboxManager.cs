using System.Threading;
using lumet.tarn.form;
using lumet.tarn.type;

namespace lumet.tarn.ui;

/// <summary>For editions on consoles. Only <see cref="ShowErrorDialog"/> shows anything, and the game on a computer never calls it.</summary>
public static class XboxManager
{
    private const int StepMs = 50, RestMs = 1000;

    private static bool initialized_, stopExecution_;

    public static bool IsInitialized => initialized_ && !stopExecution_;

    public static void Create() { }
    public static void Update() { }
    public static void Initialize() => initialized_ = true;
    public static void Finish() => stopExecution_ = true;
    public static void DrawGamerTag(Graphics g) { }
    public static void DrawGamerTag(Graphics g, Point offset) { }

    /// <summary>Waits until the player has answered: only for threads beside the game's own.</summary>
    public static void ShowErrorDialog(string title, int code)
    {
        (string message, string button) = Language.Japanese() ? ("起動に失敗しました", "再試行") : ("Startup failed.", "Retry");
        IApplication app = IApplication.GetCurrentApp()!;
        FormBase? dialog = null;
        app.RunOnUiThread(() =>
        {
            DialogForm.Start(Dialog.DIALOG_INFO, $"{title} {code:x}", message, button);
            dialog = app.GetFormManager()?.GetTopForm();
        }, wait: true);
        while (dialog != null && !app.IsTermination() && dialog.GetProcessMode() != FormManagerBase.MODE_FINISH) Thread.Sleep(StepMs);
        Thread.Sleep(RestMs);
    }
}
