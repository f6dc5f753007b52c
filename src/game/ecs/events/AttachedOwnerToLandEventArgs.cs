/*
 * Pairs an owner with a land; both are entities, so swapped arguments still compile.
 */
namespace ecs;

public sealed record AttachedOwnerToLandEventArgs(Entity Owner, Entity Land);
