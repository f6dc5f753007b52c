using lumet.common.cfg;
using lumet.host;
using lumet.tarn.ui;
using lumet.tarn.util;

namespace lumet.tarn.native;

// Messages, clock, battery and the like.
public static partial class LumetPlugin
{
    /// <summary>A message box of the system; −1 while the game shows its own.</summary>
    public static int ShowDialog(int type, string title, string msg, string? buttons)
    {
        IApplication.GetCurrentApp()?.Deactivate();
        if (Config.GUI_DIALOG || !Platform.HasHost) return -1;
        int[] results = type switch
        {
            Dialog.DIALOG_YESNO => [Dialog.BUTTON_YES, Dialog.BUTTON_NO],
            Dialog.DIALOG_YESNOCANCEL => [Dialog.BUTTON_YES, Dialog.BUTTON_NO, Dialog.BUTTON_CANCEL],
            _ => [Dialog.BUTTON_OK],
        };
        string[] captions = buttons?.Split(',') ?? (results.Length == 1 ? ["OK"] : results.Length == 2 ? ["Yes", "No"] : ["Yes", "No", "Cancel"]);
        int answer = UiThread.Run(() => Platform.Host.Device.Message(title, msg, captions));
        return answer >= 0 && answer < results.Length ? results[answer] : answer;
    }

    /// <summary>Nobody may wait for typed text: it comes back as it is.</summary>
    public static string ImeOnBlock(string text, int displayMode, int inputMode) => text;

    public static void ShowToast(string text, int duration) => Log.Info(text);

    public static void Vibrator(long[] pattern) { }

    public static bool SetClockTime(long time, int precision) => false;

    public static long GetClockTime() => java.lang.JSystem.CurrentTimeMillis();

    /// <summary>2 while it's charging, and the percentage.</summary>
    public static int[] GetBatteryInfo() => Platform.HasHost && Platform.Host.Device.Battery is var (percent, charging) ? [charging ? 2 : 0, percent] : [0, 0];

    public static bool SupportsDepth24() => true;

    public static bool IsOwner() => true;

    public static long GetSerialNumberForUser() => 0;

    public static bool IsWeakDrawDevice() => false;

    public static bool IsTapjoyRestriction() => false;

    /// <summary>No word is forbidden.</summary>
    public static bool CheckNgWord(string text) => false;

    public static string GetLaunchArguments() => "";

    public static string GetParam(string key) => "";

    public static void SetParam(string key, string value) { }
}
