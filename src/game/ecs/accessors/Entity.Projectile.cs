/*
 * Attaches a flight from start to end to an entity and takes it off again; the component only
 * holds the numbers, and nothing here moves the entity.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ProjectileComponent> projectileComponents_ = ComponentSpares.Of<ProjectileComponent>();

    public ProjectileComponent projectile => Get<ProjectileComponent>(ComponentType.Projectile);

    public bool hasProjectile => Holds(ComponentType.Projectile);

    public Entity AddProjectile(Vector3 start, Vector3 end, int speed, int maxHeight, int maxFrame, int frame = 0, Entity? parent = null)
    {
        ProjectileComponent component = projectileComponents_.Take();
        component.start = start;
        component.end = end;
        component.speed = speed;
        component.maxHeight = maxHeight;
        component.maxFrame = maxFrame;
        // The default of 0 starts the flight at its beginning; another value starts it partway
        // towards maxFrame.
        component.frame = frame;
        component.parent = parent;
        return Add(ComponentType.Projectile, component);
    }

    public Entity RemoveProjectile() => Remove(ComponentType.Projectile, projectileComponents_);
}
