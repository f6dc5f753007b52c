namespace lumet.tarn.ui;

// The part that drawing needs. The frame loop and the life cycle belong beside it.
public abstract partial class IApplication
{
    public static IApplication? instance_;
    public static bool screenLimit_;

    public bool termination_;
    public int totalFrames_;

    public static IApplication? GetCurrentApp() => instance_;

    /// <summary>Full updates since the start.</summary>
    public static int TotalFrames => instance_?.totalFrames_ ?? 0;
}
