using lumet.tarn.surface;
using lumet.tarn.ui;

namespace surface;

// The first tap on a line of a list marks it, the second one chooses it.
public sealed partial class GameView
{
    private const long NONE = -1;

    private long markComponentKey_ = NONE;

    public static void ClearMarker()
    {
        if (instance_ == null) return;
        instance_.markComponentKey_ = NONE;
    }

    public static bool CheckMarker(int id, int value) => CheckMarker(TouchComponent.GetKey(id, value));
    public static bool CheckMarker(long key) => instance_?.markComponentKey_ == key;

    public override void OnKeyDown(int key) => ClearMarker();
    public override void RotateClear() => ClearMarker();
}
