using System.Diagnostics;
using System.Threading;

namespace tests.screens;

/// <summary>
/// The clock of all tests of the game. Nobody sets it, and on a busy machine it doesn't run out on messages that stand for seconds: when a
/// frame takes long, it slows down.
/// </summary>
internal static class GameTime
{
    /// <summary>As many milliseconds as a frame has in the game; what's beyond them counts for a fifth.</summary>
    private const int Usual = 50, Slowness = 5;

    private static readonly Lock lock_ = new();
    private static double time_ = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
    private static long frame_ = Stopwatch.GetTimestamp();
    private static bool isPlaying_;

    private static double Passed
    {
        get
        {
            double passed = Stopwatch.GetElapsedTime(frame_).TotalMilliseconds;
            return isPlaying_ && passed > Usual ? Usual + (passed - Usual) / Slowness : passed;
        }
    }

    public static void Start()
    {
        Turn(isPlaying: true);
        java.lang.JSystem.Clock = () =>
        {
            lock (lock_) return (long)(time_ + Passed);
        };
    }

    /// <summary>It goes on at the pace of the computer's until the next game: what was written down stays as long ago as it was.</summary>
    public static void End() => Turn(isPlaying: false);

    public static void BeginFrame() => Turn(isPlaying: true);

    private static void Turn(bool isPlaying)
    {
        lock (lock_) (time_, frame_, isPlaying_) = (time_ + Passed, Stopwatch.GetTimestamp(), isPlaying);
    }
}
