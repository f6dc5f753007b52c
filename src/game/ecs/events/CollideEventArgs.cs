/*
 * Names two entities in a fixed order: for different a and b, (a, b) doesn't equal (b, a).
 */
namespace ecs;

public sealed record CollideEventArgs(Entity Entity1, Entity Entity2);
