using System.Globalization;
using System.Runtime.InteropServices;
using System.Threading;
using lumet.common.cfg;
using lumet.host;

namespace desktop;

internal static class Program
{
    private const string Title = "Velmoria";
    private const int SecondsToSave = 5;

    private static unsafe int Main(string[] args)
    {
        // Saves, tables and figures on the screen are alike on every system; the player's language is chosen in the game.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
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
            SdlDevice.LockDataFolder();
            host = new SdlHost(Title, main.Developer.Size);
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
            var loop = new FrameLoop(host, new main.Main());
            using var ended = new ManualResetEventSlim();
            PosixSignalRegistration[] signals =
                [.. Array.ConvertAll(new[] { PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGINT },
                    signal => PosixSignalRegistration.Create(signal, End))];
            XServer.BeforeItsEnd(loop.SaveNow);
            loop.Run();
            ended.Set();
            foreach (PosixSignalRegistration signal in signals) signal.Dispose();

            // A computer that is switched off gives a few seconds, and ends the program when this returns.
            void End(PosixSignalContext context)
            {
                loop.End();
                // A game that hangs doesn't hear of it: the system ends it.
                context.Cancel = ended.Wait(SecondsToSave * 1000);
            }
        }
        return 0;
    }
}
