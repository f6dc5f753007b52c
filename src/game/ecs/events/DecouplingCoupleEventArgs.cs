/*
 * Carries the couple as one object rather than as two entities.
 */
using model.resident;

namespace ecs;

public sealed record DecouplingCoupleEventArgs(Couple Couple);
