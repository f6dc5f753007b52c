using lumet.host;

namespace main;

/// <summary>The game's own bridge to the device. A computer needs no preparation for it.</summary>
public static class AppPlugin
{
    public static void Init(int language, bool log)
    {
    }

    public static void Finish()
    {
    }

    public static void LaunchMailer(string subject, string text) =>
        IApplication.GetCurrentApp()?.RunOnUiThread((Action)(() => Platform.Host.Device.WriteMail(subject, text)), wait: true);
}
