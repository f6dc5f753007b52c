using System.Diagnostics;
using System.Globalization;
using desktop;
using SDL;
using tests.screens;

namespace benchmarks;

// How long a frame of a grown realm takes on a computer without a graphics card: the processor time of all threads of the process.
internal static partial class Limits
{
    private const int Rounds = 15, Frames = 10;

    private static void Pictures()
    {
        using Process small = DrawApart(480, 800), large = DrawApart(2560, 1440);
        foreach (int zoom in new[] { 200, 100, 70, 45 })
        {
            double[] took = new double[Rounds], beside = new double[Rounds];
            // The windows draw in turn, so that whatever else the computer does slows both down.
            for (int i = 0; i < Rounds; i++)
            {
                double least = Ask(small, zoom);
                took[i] = Ask(large, zoom);
                beside[i] = took[i] / least;
            }
            Array.Sort(took);
            Array.Sort(beside);
            Tell($"frame without a graphics card, 2560 x 1440, zoom {zoom}", took[Rounds / 2], "ms", 50);
            Tell("the same beside 480 x 800", beside[Rounds / 2], "times", 2);
        }
        foreach (Process process in new[] { small, large })
        {
            process.StandardInput.Close();
            process.WaitForExit();
        }
    }

    /// <summary>
    /// Each window has a process of its own, in which every method is fully compiled at its first call: else the compiler would go on working beside the
    /// frames.
    /// </summary>
    private static Process DrawApart(int width, int height)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(typeof(Limits).Assembly.Location);
        foreach (string word in new[] { "limits", $"{width}x{height}" }) start.ArgumentList.Add(word);
        start.Environment["DOTNET_TieredCompilation"] = "0";
        return Process.Start(start)!;
    }

    /// <summary>Asks a window's process how many milliseconds a frame takes at a zoom. Other lines of the game are passed over.</summary>
    private static double Ask(Process process, int zoom)
    {
        process.StandardInput.WriteLine(zoom);
        double value;
        while (!double.TryParse(process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The game has ended."), CultureInfo.InvariantCulture,
            out value))
        {
        }
        return value;
    }

    /// <summary>Only the window and the drawing are real: files, sound and input aren't, so that the developer's own saves are left alone.</summary>
    private sealed class Screen(SdlHost host) : IHost
    {
        private readonly NullHost rest_ = new();

        public IWindow Window => host.Window;
        public IGpu Gpu => host.Gpu;
        public IInput Input => rest_;
        public IAudio Audio => rest_;
        public IDevice Device => rest_;

        public void Dispose()
        {
            rest_.Dispose();
            host.Dispose();
        }
    }

    /// <summary>Reads zooms, and writes the milliseconds of a frame at each.</summary>
    private static void Draw(int width, int height)
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        using var screen = new Screen(new SdlHost("benchmark", (width, height)));
        using var run = new GameRun(screen: screen);
        World world = GrownRealm.Begin(run);
        GrownRealm.Grow(run, world);
        var state = AppData.GetInstance();
        state.debugAutoSaveOff = true;
        GrownRealm.Settle(run, 400);
        for (int last = 0; int.TryParse(Console.ReadLine(), out int zoom); last = zoom)
        {
            // It's always noon, as at dusk the colours of everything change from frame to frame.
            state.save.ints![AppData.SAVEI_TIME] = Noon;
            while (CameraScrollSystem.duringCamera) GrownRealm.Settle(run, 1);
            if (zoom != last)
            {
                state.frmGame.SetScale(zoom);
                state.frmGame.SetCursor(0, world.map.stepZ * world.map.height / 2);
                GrownRealm.Settle(run, 30);
            }
            Console.WriteLine(GetFrame(run).ToString(CultureInfo.InvariantCulture));
        }
    }

    private static double GetFrame(GameRun run)
    {
        double[] took = new double[Frames];
        for (int i = 0; i < Frames; i++)
        {
            double start = Environment.CpuUsage.TotalTime.TotalMilliseconds;
            GrownRealm.Settle(run, 1);
            took[i] = Environment.CpuUsage.TotalTime.TotalMilliseconds - start;
        }
        Array.Sort(took);
        return took[Frames / 2];
    }
}
