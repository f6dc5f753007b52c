using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class AstarVisualizeSystem(World world) : BaseSystem(world), IDynamicDrawSystem
{
    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }
}
