using lumet.tarn.ecs;

namespace ecs;

public sealed record RemovingTownEventArgs(Entity Town);
