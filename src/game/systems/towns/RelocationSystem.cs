using lumet.tarn.ecs;

namespace ecs;

public sealed partial class RelocationSystem(World world) : BaseSystem(world);
