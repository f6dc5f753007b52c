namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    /// <summary>The tag has no data, so all entities share it.</summary>
    private static readonly SyncAnimationComponent syncAnimationComponent_ = new();

    public bool hasSyncAnimation => Holds(ComponentType.SyncAnimation);

    public Entity AddSyncAnimation() => Add(ComponentType.SyncAnimation, syncAnimationComponent_);

    public Entity RemoveSyncAnimation() => Remove(ComponentType.SyncAnimation);

    // Offered, but not used by this game.

    public SyncAnimationComponent syncAnimation => Get<SyncAnimationComponent>(ComponentType.SyncAnimation);
}
