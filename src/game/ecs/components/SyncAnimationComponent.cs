namespace ecs;

/// <summary>Takes the frame from the shared frame of its animation, so that all chips of a kind move in step.</summary>
[ComponentKind(ComponentType.SyncAnimation)]
public sealed class SyncAnimationComponent : IComponent;
