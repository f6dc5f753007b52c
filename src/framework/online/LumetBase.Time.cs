using System.Text;
using java.lang;

namespace lumet.tarn.system;

// Time, versions, and playing without a server.
public abstract partial class LumetBase
{
    private const string OfflineVersion = "100";

    private string netUserId_ = "";

    /// <summary>Whether the game plays without a server. The client then answers some requests by itself, and the others fail at once.</summary>
    public static bool OfflineMode { get; set; }

    public static void SetOfflineMode(bool offline)
    {
        OfflineMode = offline;
        IsUpdateAppList = IsUpdateLineup = !offline;
        if (offline) Config.INTERNET = false;
    }

    public string CgiTime() => OfflineMode ? JSystem.CurrentTimeMillis().ToString() : Ask("time.php");

    /// <summary>Sets the trusted clock. Offline the device's clock goes on.</summary>
    public void ConnectTime()
    {
        if (OfflineMode) return;
        if (!TryReadTime(CgiTime(), out long time)) throw new IOException("The server doesn't tell the time.");
        ClockTime.SetTime(time, ClockPrecision);
    }

    /// <summary>Reads a time in milliseconds. False unless it's in this century: by any other time neither days nor requests could be dated.</summary>
    private static bool TryReadTime(string text, out long time) => long.TryParse(text, out time) && time is > 1_000_000_000_000 and < 4_102_444_800_000;

    public string CgiVersion() => OfflineMode ? OfflineVersion : Ask("version.php");

    public void ConnectVersion() => latestVersion_ = int.Parse(CgiVersion());

    private string Ask(string script) => Encoding.UTF8.GetString(HttpConnect(MakeUrl(script), null, check: true));
}
