using System.Threading;

namespace tests.screens;

/// <summary>
/// The clock of a game that is tested. Nobody sets it, and on a busy machine it doesn't run out on messages that stand for seconds: when a
/// frame takes long, it slows down.
/// </summary>
internal static class GameTime
{
    /// <summary>As many milliseconds as a frame has in the game; what's beyond them counts for a fifth.</summary>
    private const int Usual = 50, Slowness = 5;

    private static readonly Lock lock_ = new();
    private static long time_ = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), frame_ = Environment.TickCount64;

    private static long Passed
    {
        get
        {
            long passed = Environment.TickCount64 - frame_;
            return passed > Usual ? Usual + (passed - Usual) / Slowness : passed;
        }
    }

    public static void Start() => java.lang.JSystem.Clock = () =>
    {
        lock (lock_) return time_ + Passed;
    };

    public static void BeginFrame()
    {
        lock (lock_) (time_, frame_) = (time_ + Passed, Environment.TickCount64);
    }
}
