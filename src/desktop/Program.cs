using System.Globalization;
using System.Runtime.InteropServices;
using System.Threading;
using lumet.common.cfg;
using lumet.host;

namespace desktop;

internal static partial class Program
{
    private const string Title = "Velmoria";
    private const int SecondsToSave = 5;

    /// <summary>Windows lets players start a program in a ZIP file, and unpacks nothing but that.</summary>
    private const string Incomplete = "The files beside the game are missing.\n\n"
        + "Unpack the whole ZIP file first: right click on it, \"Extract All\". Then start the game in the new folder.";
    private const uint ErrorIcon = 0x10;

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint window, string text, string title, uint kind);

    private static unsafe int Main(string[] args)
    {
        // Saves, tables and figures on the screen are alike on every system; the player's language is chosen in the game.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (main.Developer.Read(args) is { } help)
        {
            Console.Error.WriteLine(help);
            return 2;
        }
        if (OperatingSystem.IsWindows() && !NativeLibrary.TryLoad("SDL3", typeof(SDL.SDL3).Assembly, null, out _))
        {
            MessageBox(0, Incomplete, Title, ErrorIcon);
            return 1;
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
            Session.BeforeItsEnd(((SdlWindow)host.Window).Handle, () =>
            {
                loop.SaveNow();
                loop.End();
            });
            loop.Run();
            ended.Set();
            foreach (PosixSignalRegistration signal in signals) signal.Dispose();

            // A computer that is switched off gives a few seconds, and ends the program when this returns.
            void End(PosixSignalContext context)
            {
                loop.End();
                // If the game hangs and its loop doesn't end in time, Cancel becomes false, and the system ends the program.
                context.Cancel = ended.Wait(SecondsToSave * 1000);
            }
        }
        return 0;
    }
}
