namespace lumet.tarn.native;

// Notices of the system, which appear while the game doesn't run. A computer shows and brings none.
public static partial class LumetPlugin
{
    public static void CancelNotifications(bool notify, bool ararm) { }
    public static string[]? GetNotificationData() => null;
    public static void RemoveNotificationData() { }
    public static int GetNotificationFilter() => 0;
}
