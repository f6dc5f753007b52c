using lumet.tarn.ecs;

namespace ecs;

public sealed partial class ItemSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
