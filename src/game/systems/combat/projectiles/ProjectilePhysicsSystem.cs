namespace ecs;

/// <summary>Lets things fly as they were thrown, under gravity, until they have come down to the height of their target.</summary>
public sealed partial class ProjectilePhysicsSystem(World world) : FlightSystem(world)
{
    /// <summary>Gravity: in each frame, things fall faster by so many world units per frame.</summary>
    public const float G = 9.81f;

    protected override void OnLanded(Entity e)
    {
        if (!e.hasGarbage) e.AddGarbage(1);
    }

    protected override bool Fly(Entity e, ProjectileComponent flight)
    {
        RenderSystem view = world_.GetSystem<RenderSystem>();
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
            e, view.ToScreenPos(position.x - speed.vx, position.y - speed.vy - G, position.z - speed.vz, offsetsByCamera: false));
        return true;
    }
}
