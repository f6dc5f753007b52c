namespace ecs;

/// <summary>Sent before the entity loses its components.</summary>
public readonly record struct EntityDestroyedEventArgs(Entity Entity);
