using lumet.tarn.ecs;

namespace ecs;

public sealed partial class BlockSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
