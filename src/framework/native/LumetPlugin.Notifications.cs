namespace lumet.tarn.native;

// The notices that a phone shows while the game doesn't run. A computer has none: these methods do nothing.
public static partial class LumetPlugin
{
    public static void CancelNotifications(bool notify, bool ararm) { }
    public static string[]? GetNotificationData() => null;
    public static void RemoveNotificationData() { }
    public static int GetNotificationFilter() => 0;
}
