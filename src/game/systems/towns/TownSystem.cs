using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class TownSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, ILateUpdateSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsLateUpdate() => false;

    public void LateUpdate() { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public static int GetMaxTownRank() => 0;
}
