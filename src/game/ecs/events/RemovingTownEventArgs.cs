/*
 * Carries the town entity itself, where RemovedTownEventArgs has just an id.
 */
namespace ecs;

public sealed record RemovingTownEventArgs(Entity Town);
