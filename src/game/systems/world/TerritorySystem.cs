using lumet.tarn.ecs;

namespace ecs;

public sealed partial class TerritorySystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
