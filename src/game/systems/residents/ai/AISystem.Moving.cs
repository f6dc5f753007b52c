using lumet.tarn.m3d4.util3d;
using static ecs.HumanComponent;

namespace ecs;

// How fast a creature is, and one step towards a point. MoveSystem carries the step out.
public sealed partial class AISystem
{
    private const float BaseSpeed = 2.23f;
    private const float MinSpeed = 0.01f;
    /// <summary>Callers that give a speed between 0 and this one get the creature's own speed instead.</summary>
    private const float OwnSpeed = 0.1f;

    /// <summary>How far the creature moves in one update, in world units. Also sets the pace of its legs.</summary>
    public static float GetMoveSpeed(World world, Entity e)
    {
        float speed = BaseSpeed;
        if (IsSpeedAffectedByChip(e) && HeightSystem.GetSurface(world, e.cell.xi, e.cell.yi) is { } ground)
            speed = Math.Max(ground.moveSpeedRate * BaseSpeed / 100, MinSpeed);
        if (e.hasHuman) speed = GetHumanSpeed(e, speed);
        else if (e.hasMonster)
        {
            if (e.ai.state == MonsterComponent.STATE_ATTACK) speed *= 2;
            if (e.monster.Check(MonsterComponent.FLAG_DASH)) speed *= 2;
        }
        if (e.skill?.SearchSkillTypeOf(SkillData.TYPE_LAND_SPEED_UP) is { } skill) speed += skill.value;
        if (e.hasAnimation && !CanMoveInAir(e)) e.animation.rate = Math.Max((int)(speed * 0.5f), 1);
        return speed;
    }

    private static float GetHumanSpeed(Entity e, float speed)
    {
        HumanComponent human = e.human;
        if (IsOnVehicle(e)) speed = speed * (GetVehicle(e)?.speedRate ?? Define.HORSE_SPEED_RATE) / 100;
        else if (human.imgIds[IMG_VEHICLE] != NoImage && e.skill?.HasSkillTypeOf(SkillData.TYPE_LIFT) == true)
            speed *= 1.5f;
        if (human.Check(FLAG_DASH | FLAG_DASH_ALWAYS)) speed = speed * Define.DASH_SPEED_RATE / 100;
        else if (Param.GetValue(e, Param.Energy) < 1) speed *= 0.5f;
        if (apdat_.save_?.ints![AppData.SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES] > 0)
            speed = speed * Define.RESIDENT_SPEED_UP_RATE / 100;
        return speed;
    }

    /// <summary>How many minutes somebody still needs to get to a cell, rounded up: by their route, or straight on while they have none.</summary>
    internal static int GetMinutesTo(Entity e, int xi, int yi)
    {
        (float x, float z, float way) = (e.position.x, e.position.z, 0);
        foreach (int[] script in e.ai.scripts)
            if (script[0] is SCR_MOVE or SCR_FLY) Go(script[MoveCommand.X], script[MoveCommand.Z]);
        Go(xi * e.world.map.stepX, yi * e.world.map.stepZ);
        return (int)MathF.Ceiling(way / GetHumanSpeed(e, BaseSpeed) / (60 * FramesPerSecond));

        void Go(float toX, float toZ)
        {
            way += MathF.Sqrt((toX - x) * (toX - x) + (toZ - z) * (toZ - z));
            (x, z) = (toX, toZ);
        }
    }

    public static bool IsSpeedAffectedByChip(Entity e) => !CanMoveInAir(e);

    public static bool CanMoveInAir(Entity e) => IsOnVehicle(e) && GetVehicle(e)?.Check(VehicleData.FLAG_AIR_MOVEMENT) == true;

    /// <summary>After how many updates a walker's pace is worked out anew. The pace depends on too many things to do that in each update.</summary>
    private const int PaceInterval = 4;

    private static bool IsPaceDue(int updates) => updates % PaceInterval == 0;

    /// <summary>Whether a walker just goes on as in the last update.</summary>
    private static bool IsOnTheWay(Entity e, float x, float z)
    {
        if (IsPaceDue(e.ai.loopCounter)) return false;
        (float vx, float vz, float dx, float dz) = (e.speed.vx, e.speed.vz, x - e.position.x, z - e.position.z);
        float step = vx * vx + vz * vz;
        return step > 0 && vx * dx + vz * dz > 0 && dx * dx + dz * dz > step;
    }

    /// <summary>A horizontal step. True on arrival.</summary>
    /// <param name="speed">0 for the creature's own; below 0 it's there at once.</param>
    public static bool Move(World world, Entity e, float x, float z, float speed)
    {
        if (!MoveBase(world, e, x, z, speed)) return false;
        if (e.hasAnimation) e.animation.rate = 1;
        return true;
    }

    public static bool MoveBase(World world, Entity e, float x, float z, float speed)
    {
        speed = ResolveSpeed(world, e, speed);
        PositionComponent position = e.position;
        float dx = x - position.x, dz = z - position.z;
        float square = dx * dx + dz * dz;
        if (speed < 0 || square <= speed * speed)
        {
            position.x = x;
            position.z = z;
            return true;
        }
        float factor = speed / FastMath.Sqrt(square);
        e.speed.vx = dx * factor;
        e.speed.vz = dz * factor;
        return false;
    }

    /// <param name="speed">0 for a quarter of the creature's own.</param>
    public static bool MoveVertical(World world, Entity e, float y, float speed) =>
        MoveVerticalBase(world, e, y, speed <= 0 ? 0.25f * GetMoveSpeed(world, e) : speed);

    public static bool MoveVerticalBase(World world, Entity e, float y, float speed)
    {
        speed = ResolveSpeed(world, e, speed);
        float dy = y - e.position.y;
        if (speed < 0 || dy * dy <= speed * speed)
        {
            e.position.y = y;
            return true;
        }
        e.speed.vy = Math.Sign(dy) * speed;
        return false;
    }

    private static float ResolveSpeed(World world, Entity e, float speed) =>
        speed is >= 0 and < OwnSpeed ? GetMoveSpeed(world, e) : speed;
}
