/*
 * Marks an entity by its mere presence: it has no fields and writes nothing of its own to a save.
 */
namespace ecs;

[ComponentKind(ComponentType.Invisible)]
public sealed class InvisibleComponent : IComponent;
