namespace java.lang;

public static class JSystem
{
    /// <summary>Tells the device's model; the application sets it.</summary>
    public static string? DeviceModel { get; set; }

    /// <summary>Milliseconds since 1970, UTC.</summary>
    public static long CurrentTimeMillis() => (Clock?.Invoke() ?? DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()) + Skipped;

    /// <summary>Replaces the device's clock in games that run faster than real time; null leaves the device's.</summary>
    internal static Func<long>? Clock { get; set; }

    /// <summary>How many milliseconds tests have skipped instead of waiting.</summary>
    internal static long Skipped { get; set; }

    public static string? GetProperty(string key) => key is "microedition.platform" or "Platform" ? DeviceModel : null;

    // Offered, but not used by this game.

    public static void Arraycopy(Array src, int src_position, Array dst, int dst_position, int length) =>
        Array.Copy(src, src_position, dst, dst_position, length);

    public static void Exit(int status) => JRuntime.GetRuntime().Exit(status);
    public static void Gc() => JRuntime.GetRuntime().Gc();
}
