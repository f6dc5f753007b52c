using System.Globalization;

namespace BuildInfos;

/// <summary>What tells one build from another.</summary>
public static class BuildInfo
{
    /// <summary>A game that players download has all code in the program itself: there it's the program's file.</summary>
    private static readonly string file_ = typeof(BuildInfo).Assembly.Location is { Length: > 0 } file ? file : Environment.ProcessPath!;

    public static readonly string BUILD_TIMESTAMP = File.GetLastWriteTime(file_).ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);
}
