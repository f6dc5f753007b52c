/*
 * Declares callback signatures for entity and component changes; a replacement passes the old and
 * new component together, so handlers can compare them.
 */
namespace lumet.tarn.ecs;

public delegate void EntityAddedEvent(Entity entity, int componentType, IComponent component);

public delegate void EntityRemovedEvent(Entity entity, int componentType, IComponent component);

public delegate void EntityComponentChangedEvent(Entity entity, int componentType, IComponent oldComponent, IComponent newComponent);
