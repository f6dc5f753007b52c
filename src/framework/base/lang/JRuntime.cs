using java.native;

namespace java.lang;

public sealed class JRuntime
{
    private static readonly JRuntime instance = new();

    private JRuntime()
    {
    }

    public static JRuntime GetRuntime() => instance;
    public void Exit(int status) => Environment.Exit(status);
    public long FreeMemory() => JavaPlugin.FreeMemory();
    public long TotalMemory() => JavaPlugin.TotalMemory();
    public void Gc() => GC.Collect(0);
}
