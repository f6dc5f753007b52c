using lumet.host;

namespace lumet.tarn.native;

// Messages, clock, battery and the like.
public static partial class LumetPlugin
{
    /// <summary>Shows a message box of the system and returns the player's answer; −1 where the game shows its own boxes.</summary>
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

    private const int ToastMs = 2000, LongToastMs = 3500;

    private sealed record ToastLine(string Text, long End);

    private static volatile ToastLine? toast_;

    /// <summary>Writes a message over whatever the screen shows. The message disappears by itself.</summary>
    /// <param name="duration">0 for two seconds, else a little longer.</param>
    public static void ShowToast(string text, int duration)
    {
        Log.Info(text);
        toast_ = new ToastLine(text, Environment.TickCount64 + (duration == 0 ? ToastMs : LongToastMs));
    }

    /// <summary>The text of the toast that shows now, or null.</summary>
    public static string? Toast => toast_ is { } line && Environment.TickCount64 < line.End ? line.Text : null;

    public static void Vibrator(long[] pattern) { }

    public static bool SupportsDepth24() => true;

    /// <summary>No word is forbidden.</summary>
    public static bool CheckNgWord(string text) => false;

    private static readonly string[] soundStopModels_ = ["SC-56B", "SM-A226B", "SM-A225F", "SM-A225M", "SCV48", "SC-41A", "SM-A415x"];
    private static readonly string[] REGION_NAMES = ["jp", "us", "eu", "asia", "hk", "ko", "tw"];
}
