using lumet.tarn.ecs;

namespace ecs;

public sealed partial class WallRemoveSystem(World world) : BaseSystem(world);
