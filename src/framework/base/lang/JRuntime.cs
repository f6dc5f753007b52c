/*
 * Passes memory queries on to JavaPlugin through one shared instance; the private constructor
 * prevents others.
 */
using java.native;

namespace java.lang;

public sealed class JRuntime
{
    private static readonly JRuntime instance = new();

    private JRuntime()
    {
    }

    public static JRuntime GetRuntime() => instance;
    public long FreeMemory() => JavaPlugin.FreeMemory();
    public long TotalMemory() => JavaPlugin.TotalMemory();

    // Offered, but not used by this game.

    public void Exit(int status) => Environment.Exit(status);
    /// <summary>
    /// Collects generation 0 only, so objects in older generations stay.
    /// </summary>
    public void Gc() => GC.Collect(0);
}
