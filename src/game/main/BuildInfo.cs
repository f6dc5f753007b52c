using System.Globalization;

namespace BuildInfos;

/// <summary>What tells one build from another.</summary>
public static class BuildInfo
{
    /// <summary>
    /// The file whose date is that of the build. In the game that players download, all code is in the program itself, so it's the
    /// program's file.
    /// </summary>
    private static readonly string file_ = typeof(BuildInfo).Assembly.Location is { Length: > 0 } file ? file : Environment.ProcessPath!;

    public static readonly string BUILD_TIMESTAMP = File.GetLastWriteTime(file_).ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);
}
