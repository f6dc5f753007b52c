using lumet.tarn.ecs;

namespace ecs;

public sealed partial class TriggerSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
