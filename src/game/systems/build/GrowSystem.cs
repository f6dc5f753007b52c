using lumet.tarn.ecs;

namespace ecs;

public sealed partial class GrowSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public void Pause(bool pauseStatus) { }
}
