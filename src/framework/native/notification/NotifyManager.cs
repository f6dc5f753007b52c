using System.Text.RegularExpressions;
using lumet.tarn.io;
using lumet.tarn.native;

namespace lumet.tarn.system.notification.ui;

/// <summary>
/// Values that notifications have brought, kept until the game has dealt with them. A computer sends and receives none: only what is
/// still stored or put in by the game itself is here.
/// </summary>
public partial class NotifyManager
{
    public enum FilterLevel
    {
        None, Important, Middle, All,
    }

    public const string NOTIFY_DATA_PREFS = "_notification_data";

    private const int PushId = 100;

    protected static NotifyManager? instance_;

    private readonly List<string> values_ = [.. PlayerPrefs.GetString(NOTIFY_DATA_PREFS).Split('\n', StringSplitOptions.RemoveEmptyEntries)];
    private bool pushEnable_;
    private FilterLevel filterLevel_ = (FilterLevel)LumetPlugin.GetNotificationFilter();

    public static NotifyManager? GetInstance() => instance_;

    protected virtual void OnNotify() { }

    protected virtual void OnReceiveValue() { }

    [GeneratedRegex(@"@level\s")]
    private static partial Regex Level();

    /// <summary>Notices carry their number, how much they matter and what the game adds.</summary>
    internal static string MakeOption(int id, string customField) => $"@id {id} {(Level().IsMatch(customField) ? "" : "@level 0 ")}{customField}";

    /// <summary>Sends a notice to another player's phone.</summary>
    /// <param name="id">−1 leaves the notice without a number of its own.</param>
    public void SendPushString(int id, string friendId, string text, string customField) =>
        LumetBase.ConnectNotificationSend(friendId, $"@id {id}@text {text} {(Level().IsMatch(customField) ? "" : "@level 1 ")}{customField}", id == -1 ? null
            : id.ToString());
    public void SendPushString(string friendId, string text, string customField) => SendPushString(PushId, friendId, text, customField);

    public void SendPushText(int id, string friendId, string text, string customField) =>
        SendPushString(friendId, text, $"@id {id} @multiline on {customField}");

    /// <summary>For phones: lets the game leave notices when it goes to the background. On a computer that never happens.</summary>
    public void DoNotify()
    {
        if (LumetBase.GetInstance() is not { isPlaying_: true }) return;
        LumetPlugin.CancelNotifications(notify: false, ararm: true);
        OnNotify();
    }

    public void DoCancel() => LumetPlugin.CancelNotifications(notify: true, LumetBase.GetInstance() is { isPlaying_: true });

    /// <summary>Adds the values that notifications have brought since the last call to those kept here, and saves them.</summary>
    public void UpdateValues()
    {
        if (LumetBase.GetInstance() == null || LumetPlugin.GetNotificationData() is not { Length: > 0 } data) return;
        values_.AddRange(data);
        SaveValues();
        LumetPlugin.RemoveNotificationData();
        OnReceiveValue();
    }

    public int GetValuesNum() => values_.Count;

    public string? GetValue(int index) => index >= 0 && index < values_.Count ? values_[index] : null;

    /// <summary>The indices are those that the values have before the call.</summary>
    public void RemoveValues(int[] indicies)
    {
        for (int i = values_.Count - 1; i >= 0; i--)
            if (Array.IndexOf(indicies, i) >= 0) values_.RemoveAt(i);
        SaveValues();
    }

    public void SaveValues()
    {
        PlayerPrefs.SetString(NOTIFY_DATA_PREFS, string.Join('\n', values_));
        PlayerPrefs.Save();
    }

    public bool IsPushEnable() => pushEnable_;

    // Offered, but not used by this game.

    public void SendString(int id, long delay, string text, string customField) => LumetPlugin.SendNotification(delay, text, MakeOption(id, customField));
    public void SendString(long delay, string text, string customField) => SendString(0, delay, text, customField);

    /// <summary>Sends a notice whose text may have several lines.</summary>
    public void SendText(int id, long delay, string text, string customField) => SendString(0, delay, text, $"@id {id} @multiline on {customField}");

    public void SendText(long delay, string text, string customField) => SendText(0, delay, text, customField);
    public void SendPushText(string friendId, string text, string customField) => SendPushText(PushId, friendId, text, customField);

    public void ClearValues()
    {
        values_.Clear();
        SaveValues();
    }

    public FilterLevel GetFilterLevel() => filterLevel_;

    public void SetFilterLevel(FilterLevel level)
    {
        filterLevel_ = level;
        LumetPlugin.SetNotificationFilter((int)level);
    }

    public void SetPushEnable(bool enable) => pushEnable_ = enable;
}
