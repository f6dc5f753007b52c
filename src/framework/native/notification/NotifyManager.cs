using lumet.tarn.io;

namespace lumet.tarn.system.notification.ui;

/// <summary>
/// Values that notifications have brought, kept until the game has dealt with them. A computer sends and receives none: only what is
/// still stored or put in by the game itself is here.
/// </summary>
public class NotifyManager
{
    public enum FilterLevel
    {
        None, Important, Middle, All,
    }

    public const string NOTIFY_DATA_PREFS = "_notification_data";

    protected static NotifyManager? instance_;

    private readonly List<string> values_ = [.. PlayerPrefs.GetString(NOTIFY_DATA_PREFS).Split('\n', StringSplitOptions.RemoveEmptyEntries)];
    private bool pushEnable_;
    private FilterLevel filterLevel_;

    public static NotifyManager? GetInstance() => instance_;

    protected virtual void OnNotify() { }

    protected virtual void OnReceiveValue() { }

    public void SendString(int id, long delay, string text, string customField) { }

    public void SendText(int id, long delay, string text, string customField) { }

    /// <summary>The game leaves the foreground.</summary>
    public void DoNotify()
    {
        if (LumetBase.GetInstance() is { isPlaying_: true }) OnNotify();
    }

    public void DoCancel() { }

    public void UpdateValues() { }

    public int GetValuesNum() => values_.Count;

    public string? GetValue(int index) => index >= 0 && index < values_.Count ? values_[index] : null;

    /// <summary>All indices count from before the call.</summary>
    public void RemoveValues(int[] indicies)
    {
        for (int i = values_.Count - 1; i >= 0; i--)
            if (Array.IndexOf(indicies, i) >= 0)
                values_.RemoveAt(i);
        SaveValues();
    }

    public void ClearValues()
    {
        values_.Clear();
        SaveValues();
    }

    public void SaveValues()
    {
        PlayerPrefs.SetString(NOTIFY_DATA_PREFS, string.Join('\n', values_));
        PlayerPrefs.Save();
    }

    public FilterLevel GetFilterLevel() => filterLevel_;

    public void SetFilterLevel(FilterLevel level) => filterLevel_ = level;

    public void SetPushEnable(bool enable) => pushEnable_ = enable;

    public bool IsPushEnable() => pushEnable_;
}
