namespace lumet.tarn.native;

// Notices of the system, which appear while the game doesn't run. A computer shows and brings none.
public static partial class LumetPlugin
{
    public static void SendNotification(long delay, string text, string option) { }
    public static void CancelNotifications(bool notify, bool ararm) { }
    public static void ClearNotifications(bool notify, bool alarm) => CancelNotifications(notify, alarm);
    public static string? GetGCMRegistrationId() => null;
    public static void SetGCMRegistrationId(string regId) { }
    public static bool CheckPlayServices() => false;
    public static string[]? GetNotificationData() => null;
    public static string[] GetNotificationDataDirect() => [];
    public static void RemoveNotificationData() { }
    public static void SetNotificationFilter(int filterLevel) { }
    public static int GetNotificationFilter() => 0;
    public static void SetNotificationBackground(bool enable) { }
    public static bool CheckNotification() => true;
    public static void StartNotificationEnableDialog() { }
    public static void jumpNotificationSettings() { }
    public static void QuestionDialog_PushNotify() { }
}
