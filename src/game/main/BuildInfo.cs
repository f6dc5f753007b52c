using System.Globalization;

namespace BuildInfos;

/// <summary>What tells one build from another.</summary>
public static class BuildInfo
{
    public static readonly string BUILD_TIMESTAMP =
        File.GetLastWriteTime(typeof(BuildInfo).Assembly.Location).ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);
}
