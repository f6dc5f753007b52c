/*
 * Works out the velocity for a throw from a start, a target and either a speed or a flight time.
 * Shoot and ShootFixedSpeedInPlaneDirection turn a speed into a time and end in ShootFixedTime,
 * which gets a speed and an angle, joins them into a vector and stores it per frame on the entity.
 * The added projectile component then lets the flight systems pick the entity up.
 */
using lumet.tarn.m3d4.util3d;

namespace ecs;

// Offered, but not used by this game.
public sealed partial class ProjectilePhysicsSystem
{
    /// <summary>
    /// Below this length a direction counts as none, which avoids normalising a vector of about
    /// zero.
    /// </summary>
    private const float Near = 0.00001f;
    private const int FramesPerSecond = Define.UPDATES_PER_SECOND;

    public static Entity Shoot(Entity e, Vector3 startPos, Vector3 targetPos, float speed, Entity? parent) =>
        ShootFixedSpeedInPlaneDirection(e, startPos, targetPos, speed, parent);

    public static Entity ShootFixedSpeedInPlaneDirection(Entity e, Vector3 startPos, Vector3 targetPos, float speed, Entity? parent) =>
        ShootFixedTime(e, startPos, targetPos, MeasureInPlane(startPos, targetPos) / speed, parent);

    public static Entity ShootFixedTime(Entity e, Vector3 startPos, Vector3 targetPos, float time, Entity? parent)
    {
        // Something in flight keeps its speed and its target.
        if (e.hasProjectile) return e;
        float speed = CalcVectorFromTime(startPos, targetPos, time);
        Vector3 velocity = ConvertVectorToVector3(speed, CalcAngleFromTime(startPos, targetPos, time), startPos, targetPos);
        (e.speed.vx, e.speed.vy, e.speed.vz) = (velocity.x / FramesPerSecond, velocity.y / FramesPerSecond, velocity.z / FramesPerSecond);
        // The component gets the speed cut to a whole number; the exact velocity is in e.speed.
        return e.AddProjectile(startPos, targetPos, (int)speed, 0, 0, parent: parent);
    }

    /// <summary>The speed along the ground and upward.</summary>
    public static (float X, float Y) CalcVectorXYFromTime(Vector3 startPos, Vector3 targetPos, float time) =>
        (MeasureInPlane(startPos, targetPos) / time, (targetPos.y - startPos.y) / time + 0.5f * G * time);

    /// <summary>
    /// The time must be above zero, as both parts are divided by it. Parts of 3 and 4 give a speed
    /// of 5.
    /// </summary>
    public static float CalcVectorFromTime(Vector3 startPos, Vector3 targetPos, float time)
    {
        (float x, float y) = CalcVectorXYFromTime(startPos, targetPos, time);
        return MathF.Sqrt(x * x + y * y);
    }

    /// <summary>The angle above the ground at which something is thrown, in degrees.</summary>
    public static float CalcAngleFromTime(Vector3 startPos, Vector3 targetPos, float time)
    {
        (float x, float y) = CalcVectorXYFromTime(startPos, targetPos, time);
        // For a positive time x isn't negative, so the angle lies between -90 and 90; parts of 3
        // and 4 give about 53 degrees.
        return MathF.Atan2(y, x) * 180 / MathF.PI;
    }

    /// <summary>A speed and an angle as a velocity towards the target.</summary>
    public static Vector3 ConvertVectorToVector3(float speed, float angle, Vector3 startPos, Vector3 targetPos)
    {
        float along = speed * FastMath.Cos(angle), up = speed * FastMath.Sin(angle);
        var direction = new Vector3(targetPos.x - startPos.x, 0, targetPos.z - startPos.z);
        // With the target straight above or below there is no direction to normalise, so a fixed
        // one stands in.
        direction = direction.magnitude < Near ? Vector3.right : direction.normalized;
        return new Vector3(direction.x * along, up, direction.z * along);
    }

    private static float MeasureInPlane(Vector3 from, Vector3 to) =>
        MathF.Sqrt((to.x - from.x) * (to.x - from.x) + (to.y - from.y) * (to.y - from.y));
}
