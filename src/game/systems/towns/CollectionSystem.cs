using lumet.tarn.ecs;

namespace ecs;

public sealed partial class CollectionSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }
}
