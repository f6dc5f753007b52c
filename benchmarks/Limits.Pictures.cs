using System.Diagnostics;
using System.Globalization;
using desktop;
using SDL;
using tests.screens;

namespace benchmarks;

// A frame of a grown realm on a computer without a graphics card: all that the process works for it, on all threads.
internal static partial class Limits
{
    private const int Frames = 100;
    private static readonly int[] zooms_ = [200, 100, 70, 45];

    private static void Pictures()
    {
        // Side by side: whatever else the computer does slows both down.
        using Process small = DrawApart(480, 800), large = DrawApart(2560, 1440);
        foreach (int zoom in zooms_)
        {
            small.StandardInput.WriteLine();
            large.StandardInput.WriteLine();
            double least = Read(small), took = Read(large);
            Tell($"frame without a graphics card, 2560 x 1440, zoom {zoom}", took, "ms", 50);
            Tell("the same beside 480 x 800", took / least, "times", 2);
        }
        small.WaitForExit();
        large.WaitForExit();
    }

    /// <summary>Each window has a process of its own, compiled at once: else the compiler would go on working beside the frames.</summary>
    private static Process DrawApart(int width, int height)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(typeof(Limits).Assembly.Location);
        foreach (string word in new[] { "limits", $"{width}x{height}" }) start.ArgumentList.Add(word);
        start.Environment["DOTNET_TieredCompilation"] = "0";
        return Process.Start(start)!;
    }

    /// <summary>What the game says at its start isn't meant.</summary>
    private static double Read(Process process)
    {
        double value;
        while (!double.TryParse(process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The game has ended."), CultureInfo.InvariantCulture,
            out value))
        {
        }
        return value;
    }

    /// <summary>Only draws: the developer's own saves are none of its business.</summary>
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

    /// <summary>Writes the milliseconds of a frame at each zoom, each when it's asked for by a line.</summary>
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
        state.save.ints![AppData.SAVEI_TIME] = Noon;
        GrownRealm.Settle(run, 400);
        foreach (int zoom in zooms_)
        {
            state.frmGame.SetScale(zoom);
            state.frmGame.SetCursor(0, world.map.stepZ * world.map.height / 2);
            Console.ReadLine();
            GrownRealm.Settle(run, 30);
            Console.WriteLine(GetFrame(run).ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>The quickest tenth: others on the machine can only slow a frame down.</summary>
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
        return took[Frames / 10];
    }
}
