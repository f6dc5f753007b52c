/*
 * Moves projectiles along a parabola whose height is worked out anew from the frame number, while
 * x and z get a speed. FlightSystem.Update calls Fly for each projectile and handles the landing
 * once it answers false. Turn, Land and LeaveTrail also serve ProjectilePhysicsSystem, so a change
 * to them affects both kinds of flight.
 */
using lumet.tarn.m3d4.util3d;

namespace ecs;

/// <summary>Lets things fly along arcs that are planned from start to end.</summary>
public sealed class ProjectileSystem(World world) : FlightSystem(world)
{
    internal const int TrailFrames = 10;

    protected override bool Fly(Entity e, ProjectileComponent flight)
    {
        (PositionComponent position, SpeedComponent speed) = (e.position, e.speed);
        // Normalised over all three axes: an offset of (3, 4, 0) gives 0.6 along x, so a speed of
        // 10 sets vx to 6.
        Vector3 direction = (flight.end - flight.start).normalized;
        int frame = flight.frame;
        position.y = flight.start.y + Easing.Parabola(flight.maxHeight, flight.maxFrame, frame);
        // The height of the next frame less that of this one, so it is positive while the
        // projectile climbs.
        float rise = flight.start.y + Easing.Parabola(flight.maxHeight, flight.maxFrame, frame + 1) - position.y;
        speed.vx = direction.x * flight.speed;
        speed.vz = direction.z * flight.speed;
        Turn(e, speed.vx - speed.vz, (speed.vx + speed.vz) / 2 - rise, 90);
        if (flight.maxFrame > 0)
        {
            flight.frame++;
            // Flies on while climbing, in its first frame, or above the target's height. A flight
            // with a maxFrame of 0 doesn't get here and lands in its first update.
            if (rise > 0 || frame < 1 || position.y > flight.end.y)
            {
                // The trail starts at the position one frame back, which frame 0 doesn't have.
                if (e.hasAttack && frame > 0)
                    LeaveTrail(e, AppData.ToScreenPos(
                        e.world, position.x - speed.vx, flight.start.y + Easing.Parabola(flight.maxHeight, flight.maxFrame, frame - 1),
                        position.z - speed.vz, offsetsByCamera: false));
                return true;
            }
        }
        Land(e, flight);
        if (e.modifyAnimation is { type: ModifyAnimationComponent.Type.Rotate }) e.RemoveModifyAnimation();
        return false;
    }

    /// <summary>Turns the picture of something that flies to where it flies on the screen.</summary>
    internal static void Turn(Entity e, float right, float down, int offset)
    {
        if (e.modifyAnimation is { type: ModifyAnimationComponent.Type.Rotate } rotation)
            rotation.angle = (int)(FastMath.Atan2(right, down) + (down < 0 ? 180 : 0)) + offset;
    }

    /// <summary>
    /// Puts the entity exactly on its target, whatever the last step overshot, and stops it there.
    /// </summary>
    internal static void Land(Entity e, ProjectileComponent flight)
    {
        (e.position.x, e.position.y, e.position.z) = (flight.end.x, flight.end.y, flight.end.z);
        e.speed.vx = e.speed.vy = e.speed.vz = 0;
    }

    /// <param name="from">Where it was before, on the screen.</param>
    internal static void LeaveTrail(Entity e, Pos from) => e.world.CreateEffect(
        e.position.x, e.position.y, e.position.z, EffectComponent.TYPE_TRAIL, from.x, AppData.RSRES_EFFECT, ResEffect.EffectShared, maxFrame: TrailFrames,
        anim: false,
        value2: from.y);
}
