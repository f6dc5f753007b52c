/*
 * Links a facility to a town, passing both as entities rather than ids.
 */
namespace ecs;

public sealed record BelongToTownEventArgs(Entity Facility, Entity Town);
