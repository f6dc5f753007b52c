namespace ecs;

// Commands that bring a creature somewhere.
public sealed partial class AISystem
{
    private static bool ScrMove(Entity e, int[] command) => MoveByCommand(e, command[1], command[2], command[3]) && Finish(e);

    /// <summary>Running costs a little energy each time a point is reached.</summary>
    private static bool MoveByCommand(Entity e, int x, int z, int speed)
    {
        if (!Move(e.world, e, x, z, speed)) return false;
        Stop(e);
        if (e.human?.Check(HumanComponent.FLAG_DASH | HumanComponent.FLAG_DASH_ALWAYS) == true)
            Param.AddValue(e, Param.Energy, -1);
        return true;
    }

    private static bool ScrMoveRoute(Entity e, int[] command)
    {
        (int x, int z, int speed, bool searches) = (command[1], command[2], command[3], command[5] != 0);
        Finish(e);
        MapComponent map = e.world.map;
        if (UseTeleportIfSatisfyConditions(e, x / map.stepX, z / map.stepZ)) return true;
        if (CanMoveInAir(e))
        {
            PositionComponent position = e.position;
            e.ai.AddCommandFly(x, z, speed, (int)position.x, (int)position.y, (int)position.z, true);
        }
        else MoveStart(e, PathFindingSystem.graph_, x, z, speed, !searches);
        return true;
    }

    private static bool ScrMoveAttackRoute(Entity e, int[] command)
    {
        (int x, int z, int speed, bool searches) = (command[1], command[2], command[3], command[5] != 0);
        Finish(e);
        MoveStart(e, PathFindingSystem.attackGraph_, x, z, speed, !searches);
        return true;
    }

    private static bool ScrClimb(Entity e, int[] command)
    {
        if (!MoveVertical(e.world, e, command[1], 0)) return false;
        e.speed.vy = 0;
        return Finish(e);
    }

    /// <summary>Up in the first half of the way, down in the second.</summary>
    private static bool ScrFly(Entity e, int[] command)
    {
        bool arrived = MoveByCommand(e, command[1], command[2], command[3]);
        PositionComponent position = e.position;
        (int startX, int startY, int startZ) = (command[4], command[5], command[6]);
        int total = Math.Abs(command[1] - startX) + Math.Abs(command[2] - startZ);
        int progress = total - Math.Abs(command[1] - (int)position.x) - Math.Abs(command[2] - (int)position.z);
        int half = total / 2;
        if (progress < half)
        {
            command[7] = Easing.BackOut(startY, total / 10, half, progress);
            position.y = command[7];
        }
        else position.y = Easing.SineInOut(command[7], 0, total - half, progress - half);
        return arrived && Finish(e);
    }
}
