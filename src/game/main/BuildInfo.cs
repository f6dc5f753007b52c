using System.Globalization;

namespace BuildInfos;

/// <summary>What tells one build from another.</summary>
public static class BuildInfo
{
    /// <summary>In a game that players download, all code lies in the program itself.</summary>
    private static readonly string file_ = typeof(BuildInfo).Assembly.Location is { Length: > 0 } file ? file : Environment.ProcessPath!;

    public static readonly string BUILD_TIMESTAMP = File.GetLastWriteTime(file_).ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);
}
