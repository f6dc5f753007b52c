using lumet.tarn.surface;
using lumet.tarn.ui;

namespace surface;

/// <summary>The soft keys as buttons on the screen.</summary>
public sealed partial class GamePad : SurfaceBase
{
    private static GamePad? instance_;

    public bool hide_;
    public bool visibleTouchRange_;

    private GamePad()
    {
    }

    public static GamePad GetInstance() => instance_ ??= new GamePad();

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Clear() => instance_ = null;

    public bool IsVisible => !hide_;

    public override bool IsGameSurface() => false;
    public override void RotateClear() { }
    public override void Draw(Graphics g) { }
    protected override void OnTouchEvent(TouchEvent e) { }
}
