namespace lumet.tarn.util;

/// <summary>What was drawn in a frame, for people who look for a slow one. The next start of the logging empties the collections and uses them again.</summary>
public static partial class Log
{
    private const string Unknown = "unknown";

    private static readonly Dictionary<string, int> drawCallLog_ = [];
    private static readonly List<MeshLog> meshLog_ = [];

    public static bool IsLoggingDrawCall { get; private set; }
    public static bool IsLoggingMesh { get; private set; }

    public static void AddLogDrawCall(string? name, int count)
    {
        if (name != null) drawCallLog_[name] = drawCallLog_.GetValueOrDefault(name) + count;
    }

    public static Dictionary<string, int> EndLogDrawCall()
    {
        IsLoggingDrawCall = false;
        return drawCallLog_;
    }

    public static void AddLogMesh(string? imageName, float x, float y, float z) =>
        meshLog_.Add(new MeshLog(string.IsNullOrEmpty(imageName) ? Unknown : imageName, x, y, z));

    public static List<MeshLog> EndLogMesh()
    {
        IsLoggingMesh = false;
        return meshLog_;
    }

    // Offered, but not used by this game.

    public static void StartLogDrawCall()
    {
        drawCallLog_.Clear();
        IsLoggingDrawCall = true;
    }

    public static void StartLogMesh()
    {
        meshLog_.Clear();
        IsLoggingMesh = true;
    }
}
