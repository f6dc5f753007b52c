using lumet.tarn.ecs;

namespace ecs;

public sealed partial class WallPlaceSystem(World world) : BaseSystem(world);
