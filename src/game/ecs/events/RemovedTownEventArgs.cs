/*
 * Carries a town's id instead of its entity, unlike RemovingTownEventArgs.
 */
namespace ecs;

public sealed record RemovedTownEventArgs(int TonwId);
