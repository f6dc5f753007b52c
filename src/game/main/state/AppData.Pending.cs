using lumet.tarn.ui;

namespace main;

// The list of what is drawn in the order of its depth: to come.
public sealed partial class AppData
{
    public const int ZSOP_TYPE_DYNAMIC = 0;
    public const int ZSOP_TYPE_STATIC = 1;

    public int maxDepthLayer_;

    public void ClearZSortObjects() { }
    public void DrawZSortObjects(Graphics g, int type, int baseDepthLayer) { }
}
