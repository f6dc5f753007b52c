/*
 * Attaches a velocity to an entity as three components, vx, vy and vz, and takes it off again;
 * nothing here applies it to the position.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<SpeedComponent> speedComponents_ = ComponentSpares.Of<SpeedComponent>();

    public SpeedComponent speed => Get<SpeedComponent>(ComponentType.Speed);

    public bool hasSpeed => Holds(ComponentType.Speed);

    public Entity AddSpeed(float vx, float vy, float vz)
    {
        SpeedComponent component = speedComponents_.Take();
        component.vx = vx;
        component.vy = vy;
        component.vz = vz;
        return Add(ComponentType.Speed, component);
    }

    public Entity RemoveSpeed() => Remove(ComponentType.Speed, speedComponents_);
}
