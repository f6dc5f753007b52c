using lumet.tarn.surface;
using lumet.tarn.ui;

namespace surface;

/// <summary>Lays out the game's surfaces on the screen: the game itself, the soft keys over it, and a place for a banner.</summary>
public sealed partial class SurfaceManager : SurfaceManagerBase
{
    private static SurfaceManager? instance_;

    public static GameView view_ => GameView.GetInstance();
    public static GamePad gpad_ => GamePad.GetInstance();

    public static SurfaceManager? GetInstance() => instance_;

    public static void Setup()
    {
        if (instance_ != null) return;
        instance_ = new SurfaceManager();
        Canvas.GetInstance().SetSurfaceManager(instance_);
        instance_.GetSurfaceList().AddElement(view_);
        instance_.GetSurfaceList().AddElement(gpad_);
    }

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Clear() => instance_ = null;

    public override void AdjustSurfaceLayout()
    {
    }
}
