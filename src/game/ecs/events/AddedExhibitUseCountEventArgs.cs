/*
 * Pairs a shelf with a land in one immutable event payload.
 */
namespace ecs;

public sealed record AddedExhibitUseCountEventArgs(Entity Shelf, Entity Land);
