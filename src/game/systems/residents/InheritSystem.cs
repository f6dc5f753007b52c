using lumet.tarn.ecs;

namespace ecs;

public sealed partial class InheritSystem(World world) : BaseSystem(world);
