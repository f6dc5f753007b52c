using System.Threading;
using lumet.host;

namespace java.native;

/// <summary>What the computer tells of its language, time zone and memory. Any thread may ask.</summary>
public static partial class JavaPlugin
{
    private static readonly Lock lock_ = new();
    private static bool init_;
    private static DateTimeOffset start_;

    /// <summary>Remembers when the program started. For the whole run, each time zone keeps the offset that it had then.</summary>
    public static void Init()
    {
        start_ = DateTimeOffset.UtcNow;
        init_ = true;
    }

    /// <summary>Language and country; the country may be "".</summary>
    public static string[] GetDefaultLocale()
    {
        string[] parts = (Platform.HasHost ? Platform.Host.Device.Locale : System.Globalization.CultureInfo.CurrentCulture.Name).Split('-', '_');
        return [parts[0], parts.Length > 1 ? parts[^1] : ""];
    }

    public static string GetDefaultTimeZone()
    {
        string id = TimeZoneInfo.Local.Id;
        return TimeZoneInfo.TryConvertWindowsIdToIanaId(id, out string? name) ? name : id;
    }

    /// <summary>
    /// Milliseconds from UTC as they are when the program starts, summer time included, so that the game's clock agrees with the
    /// one on the wall. 0 for a zone that nobody knows.
    /// </summary>
    public static int GetUtcOffset(string timezone)
    {
        if (!init_) Init();
        if (timezone == GetDefaultTimeZone()) return ToMillis(TimeZoneInfo.Local);
        if (TimeZoneInfo.TryFindSystemTimeZoneById(timezone, out TimeZoneInfo? zone)) return ToMillis(zone);
        lock (lock_)
        {
            if (utcOffsetTable_.Count == 0) CreateUtcOffsetTable();
            return utcOffsetTable_.GetValueOrDefault(timezone);
        }
    }

    private static int ToMillis(TimeZoneInfo zone) => (int)zone.GetUtcOffset(start_).TotalMilliseconds;

    /// <summary>Bytes that the process may still take.</summary>
    public static long FreeMemory() =>
        GC.GetGCMemoryInfo() is var memory ? Math.Max(memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes, 0) : 0;

    public static long TotalMemory() => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;
}
