using lumet.tarn.ecs;

namespace ecs;

public sealed partial class GarbageSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }
}
