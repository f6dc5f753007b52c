/*
 * Carries the entity alone; the level reached isn't part of the payload.
 */
namespace ecs;

public sealed record LeveledFacilityUpEventArgs(Entity Entity);
