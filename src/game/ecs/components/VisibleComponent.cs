using lumet.tarn.ecs;

namespace ecs;

[ComponentKind(ComponentType.Visible)]
public sealed class VisibleComponent : IComponent;
