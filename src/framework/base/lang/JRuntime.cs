namespace java.lang;

public sealed class JRuntime
{
    private static readonly JRuntime instance = new();

    private JRuntime()
    {
    }

    public static JRuntime GetRuntime() => instance;
    public void Exit(int status) => Environment.Exit(status);

    /// <summary>Bytes that the process may still take.</summary>
    public long FreeMemory() => GC.GetGCMemoryInfo() is var memory ? Math.Max(memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes, 0) : 0;

    public long TotalMemory() => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;
    public void Gc() => GC.Collect(0);
}
