using lumet.host;

namespace main;

/// <summary>What the game itself asks of the device, such as writing a mail. On a computer there's nothing to prepare for it.</summary>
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
