/*
 * Declares no data of its own: having the component is what counts.
 */
namespace ecs;

[ComponentKind(ComponentType.Visible)]
public sealed class VisibleComponent : IComponent;
