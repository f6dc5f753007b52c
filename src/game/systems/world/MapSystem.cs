using lumet.tarn.ecs;

namespace ecs;

public sealed partial class MapSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }

    public static Entity? GetMapChip(MapComponent map, int xi, int yi, bool building) => null;
}
