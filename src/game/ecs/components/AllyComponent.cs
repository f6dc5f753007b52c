namespace ecs;

/// <summary>Marks a monster or fighter on the player's side.</summary>
[ComponentKind(ComponentType.Ally)]
public sealed class AllyComponent : IComponent;
