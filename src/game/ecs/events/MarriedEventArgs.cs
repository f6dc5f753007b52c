/*
 * Hands listeners the couple as one object, like DecouplingCoupleEventArgs.
 */
using model.resident;

namespace ecs;

public sealed record MarriedEventArgs(Couple Couple);
