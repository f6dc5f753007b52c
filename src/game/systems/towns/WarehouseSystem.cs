using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class WarehouseSystem(World world) : BaseSystem(world), IInitSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }
}
