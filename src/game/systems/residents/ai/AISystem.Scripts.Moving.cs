/*
 * Carries out the queued commands that walk, climb or fly a creature to a point. The route
 * commands take no time themselves: they leave the queue and put steps at its head, which ScrMove
 * or ScrFly then carry out update by update. ScrMoveRoute tries a teleport first, then flight,
 * then a path over cells.
 */
namespace ecs;

// Commands that bring a creature somewhere.
public sealed partial class AISystem
{
    private static bool ScrMove(Entity e, int[] command) =>
        MoveByCommand(e, command[MoveCommand.X], command[MoveCommand.Z], command[MoveCommand.Speed]) && Finish(e);

    /// <summary>Running costs a little energy each time a point is reached.</summary>
    private static bool MoveByCommand(Entity e, int x, int z, int speed)
    {
        // A negative speed skips the test of IsOnTheWay, so Move is called on every update.
        if (speed >= 0 && IsOnTheWay(e, x, z) || !Move(e.world, e, x, z, speed)) return false;
        Stop(e);
        if (e.human?.Check(HumanComponent.FLAG_DASH | HumanComponent.FLAG_DASH_ALWAYS) == true)
            Param.AddValue(e, Param.Energy, value: -1);
        return true;
    }

    private static bool ScrMoveRoute(Entity e, int[] command)
    {
        (int x, int z, int speed) = (command[MoveCommand.X], command[MoveCommand.Z], command[MoveCommand.Speed]);
        bool searches = command[MoveCommand.Searches] != 0;
        // Comes before the new steps go in: they are put at the head of the queue, where Finish
        // would remove one of them instead.
        Finish(e);
        MapComponent map = e.world.map;
        if (UseTeleportIfSatisfyConditions(e, x / map.stepX, z / map.stepZ)) return true;
        if (CanMoveInAir(e))
        {
            PositionComponent position = e.position;
            e.ai.AddCommandFly(x, z, speed, (int)position.x, (int)position.y, (int)position.z, first: true);
        }
        else MoveStart(e, PathFindingSystem.graph_, x, z, speed, !searches);
        // True even if MoveStart found no way: the commands behind then run from where the
        // creature stands.
        return true;
    }

    private static bool ScrMoveAttackRoute(Entity e, int[] command)
    {
        (int x, int z, int speed) = (command[MoveCommand.X], command[MoveCommand.Z], command[MoveCommand.Speed]);
        bool searches = command[MoveCommand.Searches] != 0;
        Finish(e);
        MoveStart(e, PathFindingSystem.attackGraph_, x, z, speed, !searches);
        return true;
    }

    private static bool ScrClimb(Entity e, int[] command)
    {
        if (!MoveVertical(e.world, e, command[ClimbCommand.Height], 0)) return false;
        e.speed.vy = 0;
        return Finish(e);
    }

    /// <summary>Whoever flies rises in the first half of the way, and sinks in the second.</summary>
    private static bool ScrFly(Entity e, int[] command)
    {
        bool arrived = MoveByCommand(e, command[FlyCommand.X], command[FlyCommand.Z], command[FlyCommand.Speed]);
        PositionComponent position = e.position;
        (int startX, int startY, int startZ) = (command[FlyCommand.StartX], command[FlyCommand.StartY], command[FlyCommand.StartZ]);
        int total = Math.Abs(command[FlyCommand.X] - startX) + Math.Abs(command[FlyCommand.Z] - startZ);
        // The way covered, as the sum of both axes. From (0, 0) to (100, 60) the total is 160 and
        // half is 80; at (50, 40) 70 remain, so progress is 90 and the creature sinks.
        int progress = total - Math.Abs(command[FlyCommand.X] - (int)position.x) - Math.Abs(command[FlyCommand.Z] - (int)position.z);
        int half = total / 2;
        if (progress < half)
        {
            // Kept in the command, so that the sinking starts from the height last reached.
            command[FlyCommand.Height] = Easing.BackOut(startY, total / 10, half, progress);
            position.y = command[FlyCommand.Height];
        }
        else position.y = Easing.SineInOut(command[FlyCommand.Height], 0, total - half, progress - half);
        return arrived && Finish(e);
    }
}
