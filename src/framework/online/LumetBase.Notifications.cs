/*
 * Sends a text as the UTF-8 body of a request whose query names sender and receiver.
 */
using System.Text;
using lumet.tarn.system.notification.ui;

namespace lumet.tarn.system;

// Notices that the server pushes to players' phones.
public abstract partial class LumetBase
{
    private const string NotificationScript = "notification.php";

    public static void ConnectNotificationSend(string friendId, string text, string? key)
    {
        // Offline, Connect would throw an IOException for this script.
        if (OfflineMode) return;
        // Without a manager the request still goes out; disabled push ends in a log entry, not an
        // exception.
        if (NotifyManager.GetInstance() is { } notices && !notices.IsPushEnable())
        {
            Log.Info("プッシュ通知が無効になっています。LumetBase.SetPushNotification で有効にしてください。");
            return;
        }
        Connect(NotificationScript + MakeQuery("friendid", GetInstance().friendId_) + MakeQuery("mode", "send") + MakeQuery("to_friendid", friendId)
            + MakeQuery("key", key),
            Encoding.UTF8.GetBytes(text));
    }
}
