using lumet.common.cfg;
using lumet.host;

namespace desktop;

internal static class Program
{
    private const string Title = "Velmoria";

    private static unsafe int Main(string[] args)
    {
        if (main.Developer.Read(args) is { } help)
        {
            Console.Error.WriteLine(help);
            return 2;
        }
        Deployment.Load(AppContext.BaseDirectory);
        SdlHost host;
        try
        {
            SdlDevice.CheckDataFolder();
            host = new SdlHost(Title, ScreenArea.Dots, 400);
        }
        catch (InvalidOperationException e)
        {
            Console.Error.WriteLine(e.Message);
            SdlDevice.Show(null, Title, e.Message, "OK");
            return 1;
        }
        using (host)
        {
            Platform.Host = host;
            new FrameLoop(host, new main.Main()).Run();
        }
        return 0;
    }
}
