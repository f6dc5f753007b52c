using java.util;
using lumet.host;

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

    private const int ToastMs = 2000, LongToastMs = 3500;

    private sealed record ToastLine(string Text, long End);

    private static volatile ToastLine? toast_;

    /// <summary>Writes a line over whatever the screen shows. It goes by itself.</summary>
    /// <param name="duration">0 for two seconds, else a little longer.</param>
    public static void ShowToast(string text, int duration)
    {
        Log.Info(text);
        toast_ = new ToastLine(text, Environment.TickCount64 + (duration == 0 ? ToastMs : LongToastMs));
    }

    /// <summary>The line that shows now, or null.</summary>
    public static string? Toast => toast_ is { } line && Environment.TickCount64 < line.End ? line.Text : null;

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

    /// <summary>Some phones lose the sound when the game comes back.</summary>
    public static bool IsDeviceSoundStopOnResume() =>
        Config.GetPlatform() is { } model && Array.Exists(soundStopModels_, model.Contains);

    private static readonly string[] soundStopModels_ = ["SC-56B", "SM-A226B", "SM-A225F", "SM-A225M", "SCV48", "SC-41A", "SM-A415x"];
    private static readonly string[] REGION_NAMES = ["jp", "us", "eu", "asia", "hk", "ko", "tw"];

    public static int GetRegionIndex() => 0;

    public static string GetRegionName() => REGION_NAMES[GetRegionIndex()];

    public static string[] GetLanguageCode(bool reCheck) => ["ja", "JP"];

    public static int IsPB() => 0;

    public static long GetServerResponseTime() => 0;

    /// <summary>The time on the wall.</summary>
    public static string GetDT(string dateFormat) => JCalendar.GetInstance().GetString(dateFormat);

    public static string GetPF() => "android";

    public static string? GetPFUID() => null;

    public static string GetParam(string key) => "";

    public static void SetParam(string key, string value) { }
}
