using lumet.tarn.ecs;

namespace ecs;

public sealed partial class FencePlaceSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
