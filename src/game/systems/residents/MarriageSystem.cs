using lumet.tarn.ecs;

namespace ecs;

public sealed partial class MarriageSystem(World world) : BaseSystem(world);
