/*
 * Pairs a lodger with a land; two payloads are equal when both members are.
 */
namespace ecs;

public sealed record AddedLodgerEventArgs(Entity Lodger, Entity Land);
