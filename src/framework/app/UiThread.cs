namespace lumet.tarn.ui;

/// <summary>Engine work from anywhere, also before there is an application. Callers on other threads wait for it.</summary>
internal static class UiThread
{
    public static bool IsHere => IApplication.instance_?.CheckUiThread() ?? true;

    public static void Run(Action action)
    {
        if (IApplication.instance_ is { } app) app.RunOnUiThread(action, wait: true);
        else action();
    }

    public static T Run<T>(Func<T> function) =>
        IApplication.instance_ is { } app ? (T)app.RunOnUiThread(() => function(), wait: true)! : function();
}
