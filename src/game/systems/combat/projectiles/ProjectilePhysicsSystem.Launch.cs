namespace ecs;

// Throwing things so that they come down on their target.
public sealed partial class ProjectilePhysicsSystem
{
    /// <summary>Throws an entity from where it is. One that flies already is left alone.</summary>
    public static Entity Fire(Entity e, Vector3 arrivalPos, float xAxisSpeed, Entity? parent)
    {
        if (e.hasProjectile) return e;
        var start = new Vector3(e.position.x, e.position.y, e.position.z);
        float time = Vector3.Distance(arrivalPos, start) / xAxisSpeed;
        // Aims above the target, by as much as gravity pulls the entity down on its way.
        Vector3 aim = arrivalPos + new Vector3(0, G / 2 * time * time, 0) - start;
        if (time > 0) (e.speed.vx, e.speed.vy, e.speed.vz) = (aim.x / time, aim.y / time, aim.z / time);
        e.AddProjectile(start, arrivalPos, (int)xAxisSpeed, 0, 0, parent: parent);
        ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.Rotate, 0, loop: true);
        return e;
    }
}
