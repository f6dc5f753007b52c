using lumet.tarn.ecs;

namespace ecs;

public sealed partial class MapChipColorSystem(World world) : BaseSystem(world), IInitSystem, ILateUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsLateUpdate() => false;

    public void LateUpdate() { }
}
