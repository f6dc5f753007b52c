namespace lumet.host;

/// <summary>The host that this process runs on. The desktop program or a test sets it before anything else runs.</summary>
public static class Platform
{
    private static IHost? host_;

    public static IHost Host
    {
        get => host_ ?? throw new InvalidOperationException("No host was set.");
        set
        {
            if (value != host_) Generation++;
            host_ = value;
        }
    }

    /// <summary>How many hosts this process has had. What belongs to an earlier one is gone with it.</summary>
    public static int Generation { get; private set; }

    public static bool HasHost => host_ != null;

    public static void Clear() => host_ = null;
}
