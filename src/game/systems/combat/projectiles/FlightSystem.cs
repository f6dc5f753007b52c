namespace ecs;

/// <summary>Lets things fly until they land.</summary>
public abstract class FlightSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    private Subset subset = null!;
    private readonly List<Entity> landedEntities = [];

    public void Init(World world) =>
        subset = world.GetSubSet(Filter.And(ComponentType.Projectile, ComponentType.Position, ComponentType.Speed));

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        foreach (Entity e in subset)
            if (!Fly(e, e.projectile)) landedEntities.Add(e);
        // Landings come after the loop, as they may add and remove projectiles.
        foreach (Entity e in landedEntities)
        {
            world_.Send(EventType.ProjectileImpact, e);
            if (e.IsNullOrDestroyed()) continue;
            if (e.hasProjectile) e.RemoveProjectile();
            OnLanded(e);
        }
        landedEntities.Clear();
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <summary>Lets something fly on for an update. Answers false once it has come down.</summary>
    protected abstract bool Fly(Entity e, ProjectileComponent flight);

    protected virtual void OnLanded(Entity e) { }
}
