namespace ecs;

/// <summary>Lets things fly as they were thrown, under gravity, until they are back down at the height of their end.</summary>
public sealed partial class ProjectilePhysicsSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    /// <summary>World units per frame and frame.</summary>
    public const float G = 9.81f;

    private Subset subset = null!;
    private readonly List<Entity> landedEntities = [];

    public void Init(World world) =>
        subset = world.GetSubSet(Filter.And(ComponentType.Projectile, ComponentType.Position, ComponentType.Speed));

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        RenderSystem view = world_.GetSystem<RenderSystem>();
        foreach (Entity e in subset)
            if (!Fly(e, e.projectile, view)) landedEntities.Add(e);
        foreach (Entity e in landedEntities)
        {
            world_.Send(EventType.ProjectileImpact, e);
            if (e.IsNullOrDestroyed()) continue;
            if (e.hasProjectile) e.RemoveProjectile();
            if (!e.hasGarbage) e.AddGarbage(1);
        }
        landedEntities.Clear();
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    private static bool Fly(Entity e, ProjectileComponent flight, RenderSystem view)
    {
        (PositionComponent position, SpeedComponent speed) = (e.position, e.speed);
        speed.vy -= G;
        float right = speed.vx - speed.vz, down = (speed.vx + speed.vz) / 2 - speed.vy;
        if (view.viewType == ViewType.Side) ProjectileSystem.Turn(e, -right, down, 85);
        else ProjectileSystem.Turn(e, right, down, 90);
        int frame = flight.frame++;
        if (speed.vy <= 0 && frame > 0 && position.y <= flight.end.y)
        {
            ProjectileSystem.Land(e, flight);
            return false;
        }
        ProjectileSystem.LeaveTrail(
            e, view.ToScreenPos(position.x - speed.vx, position.y - speed.vy - G, position.z - speed.vz, false));
        return true;
    }
}
