using System.Diagnostics;
using System.Threading;

namespace lumet.host;

/// <summary>The time by which a frame loop goes, in milliseconds. Tests have one of their own.</summary>
public class Clock
{
    public virtual double Now => Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;

    /// <summary>Comes back at about this time.</summary>
    public virtual void SleepUntil(double time)
    {
        // On Windows a sleep can last two milliseconds longer than asked; other systems are on time.
        int rest = (int)(time - Now) + (OperatingSystem.IsWindows() ? -2 : 1);
        if (rest > 0) Thread.Sleep(rest);
        else Thread.Yield();
    }
}
