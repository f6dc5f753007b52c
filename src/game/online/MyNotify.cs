using lumet.tarn.system.notification.ui;

namespace system.notification;

/// <summary>Notices of this game. A computer has no service that would push them.</summary>
public sealed class MyNotify : NotifyManager
{
    private MyNotify() { }

    public static new MyNotify GetInstance() => (MyNotify)(instance_ ??= new MyNotify());

    /// <summary>Forgets all, for tests.</summary>
    internal static void Reset() => instance_ = null;
}
