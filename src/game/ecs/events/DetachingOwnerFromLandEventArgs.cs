/*
 * Has the same members as AttachedOwnerToLandEventArgs, but as a separate type the two never
 * compare equal.
 */
namespace ecs;

public sealed record DetachingOwnerFromLandEventArgs(Entity Owner, Entity Land);
