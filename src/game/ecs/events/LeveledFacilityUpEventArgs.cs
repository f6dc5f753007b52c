using lumet.tarn.ecs;

namespace ecs;

public sealed record LeveledFacilityUpEventArgs(Entity Entity);
