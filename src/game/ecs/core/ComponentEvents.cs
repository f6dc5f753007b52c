/*
 * Signatures of the events an entity raises once a change to its components is already in place.
 */
namespace lumet.tarn.ecs;

public delegate void ComponentAddedEvent(Entity entity, int componentType, IComponent component);

public delegate void ComponentRemovedEvent(Entity entity, int componentType, IComponent component);

public delegate void ComponentChangedEvent(Entity entity, int componentType, IComponent oldComponent, IComponent newComponent);
