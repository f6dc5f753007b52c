namespace lumet.tarn.ui;

/// <summary>Runs engine work on the engine's thread and waits for its end. Before there is an application, the caller's thread does the work.</summary>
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
