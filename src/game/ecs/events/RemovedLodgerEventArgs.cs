/*
 * Names both the lodger and the land, mirroring AddedLodgerEventArgs.
 */
namespace ecs;

public sealed record RemovedLodgerEventArgs(Entity Lodger, Entity Land);
