using static main.AnimationSet;

namespace ecs;

// Carrying out the queued commands. Each command is an array, which also holds its counters. When a command is removed, its array goes back to the pool:
// read what you need from the array before you remove the command.
public sealed partial class AISystem
{
    /// <summary>Carries out the commands in a creature's queue, up to the first that takes time. False when the creature is to be removed.</summary>
    public static bool Script(Entity ent)
    {
        List<int[]> scripts = ent.ai.scripts;
        while (scripts.Count > 0)
        {
            int[] command = scripts[0];
            int opcode = command[0];
            if (opcode == SCR_REMOVE) return false;
            if (!Execute(ent, command) || opcode == SCR_QUEUE) break;
        }
        return true;
    }

    /// <summary>False while the command holds the queue. A command with an unknown number holds it for good.</summary>
    private static bool Execute(Entity e, int[] command) => command[0] switch
    {
        SCR_MOVE => ScrMove(e, command),
        SCR_MOVE_ROUTE => ScrMoveRoute(e, command),
        SCR_ROTATE => ScrRotate(e, command),
        SCR_STATE => ScrChangeState(e, command),
        SCR_WAIT => ScrWait(e, command),
        SCR_FUKIDASHI => ScrFukidashi(e, command),
        SCR_QUEUE => ScrQueue(e, command),
        SCR_FLAG_ON => ScrFlagOn(e, command),
        SCR_FLAG_OFF => ScrFlagOff(e, command),
        SCR_RETURN_QUEUE => ScrReturnQueue(e),
        SCR_SLEEP => ScrSleep(e, command),
        SCR_GATHER => ScrGather(e, command),
        SCR_CHANGE_ANIME => ScrChangeAnime(e, command),
        SCR_PICK_UP => ScrPickUp(e, command),
        SCR_DROP_OFF => ScrDropOff(e),
        SCR_LIFT => ScrLift(e, command),
        SCR_PHASE => ScrChangePhase(e, command),
        SCR_MOVE_ATTACK_ROUTE => ScrMoveAttackRoute(e, command),
        SCR_CLIMB => ScrClimb(e, command),
        SCR_EXP => ScrExp(e, command),
        SCR_FADE_IN => ScrFadeIn(e, command),
        SCR_FADE_OUT => ScrFadeOut(e, command),
        SCR_SKILL => ScrSkill(e, command),
        SCR_EQUIP_EXP => ScrEquipExp(e, command),
        SCR_FLY => ScrFly(e, command),
        SCR_PLAY_ANIME => ScrPlayAnime(e, command),
        _ => false,
    };

    /// <summary>Nothing is left to do: whoever comes to this command sleeps already.</summary>
    private static bool ScrSleep(Entity e, int[] command) => Finish(e);

    private static bool Finish(Entity e)
    {
        e.ai.RemoveFirstCommand();
        return true;
    }

    /// <summary>
    /// The command is removed first, as the new state may fill the queue anew. Changes of the step that still wait there were meant for the old state, so they
    /// are removed, too.
    /// </summary>
    private static bool ScrChangeState(Entity e, int[] command)
    {
        (int state, int phase) = (command[StateCommand.State], command[StateCommand.Phase]);
        Finish(e);
        e.ai.RemoveAllCommands(SCR_PHASE);
        ChangeState(e, state, phase);
        return true;
    }

    private static bool ScrChangePhase(Entity e, int[] command)
    {
        e.ai.phase = command[PhaseCommand.Phase];
        return Finish(e);
    }

    private static bool ScrWait(Entity e, int[] command) => --command[WaitCommand.Frames] <= 0 && Finish(e);

    private static bool ScrFukidashi(Entity e, int[] command)
    {
        long flags = command.Length == 2 ? command[BalloonCommand.Flags]
            : BitUtil.Join(command[BalloonCommand.Flags], command[BalloonCommand.LowFlags]);
        FukidashiSystem.Say(e, (BalloonFlags)flags);
        return Finish(e);
    }

    private static bool ScrQueue(Entity e, int[] command)
    {
        if (e.hasQueue) e.RemoveQueue();
        e.AddQueue(command[QueueCommand.Target], QueueSystem.QUEUETYPE_VISIT, command[QueueCommand.Xi], command[QueueCommand.Yi], command[QueueCommand.Time]);
        return Finish(e);
    }

    private static bool ScrReturnQueue(Entity e)
    {
        if (e.hasQueue) e.RemoveQueue();
        return Finish(e);
    }

    private static bool ScrFlagOn(Entity e, int[] command)
    {
        e.human.FlagOn(command[FlagCommand.Bits]);
        return Finish(e);
    }

    private static bool ScrFlagOff(Entity e, int[] command)
    {
        e.human.FlagOff(command[FlagCommand.Bits]);
        return Finish(e);
    }

    private static bool ScrChangeAnime(Entity e, int[] command)
    {
        Animate(e, command[AnimationCommand.Behavior]);
        return Finish(e);
    }

    private static bool ScrPlayAnime(Entity e, int[] command)
    {
        if (command[AnimationCommand.Frame] == 0)
        {
            command[AnimationCommand.Length] = GetAnimationLength(e, command[AnimationCommand.Behavior]);
            ChangeAnimation(e, command[AnimationCommand.Behavior], playsOnce: true);
        }
        return ++command[AnimationCommand.Frame] >= command[AnimationCommand.Length] && Finish(e);
    }

    private static int GetAnimationLength(Entity e, int behavior)
    {
        int sebId = e.monster is { } monster ? GetSebId(TYPE_MONSTER, behavior, monster.data.size) : GetSebId(TYPE_HUMAN, behavior, 0);
        return apdat_.GetResourceManager(e.seb.res)?.seb[sebId].GetMaxFrame() ?? 0;
    }

    private static bool ScrPickUp(Entity e, int[] command)
    {
        if (e.world.GetEntity(command[PickUpCommand.Item]) is { } item)
        {
            if (e.hasHuman && item.hasMaterial)
            {
                int image = item.material.data.GetDropImgId();
                e.human.frontImgIds[HumanComponent.IMG_LIFT] = image;
                e.human.backImgIds[1] = image;
            }
            item.position.parent = e;
            item.Hide();
        }
        return Finish(e);
    }

    private static bool ScrDropOff(Entity e)
    {
        Finish(e);
        return DropOff(e);
    }

    private static bool ScrFadeIn(Entity e, int[] command)
    {
        ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.ShowAndFadeIn, command[WaitCommand.Frames]);
        return Finish(e);
    }

    private static bool ScrFadeOut(Entity e, int[] command)
    {
        ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.FadeOutAndHide, command[WaitCommand.Frames]);
        return Finish(e);
    }

    /// <summary>Who must turn right round looks to one side first.</summary>
    private static bool ScrRotate(Entity e, int[] command)
    {
        if (command[RotateCommand.Delay] > 0)
        {
            command[RotateCommand.Delay]--;
            return false;
        }
        DirectionComponent direction = e.direction;
        if (Math.Abs(direction.dir - command[RotateCommand.Direction]) != 2)
        {
            direction.dir = command[RotateCommand.Direction];
            return Finish(e);
        }
        direction.dir = Direction.IsUpOrDown(direction.dir) ? Direction.RIGHT : Direction.DOWN;
        command[RotateCommand.Delay] = 1;
        return false;
    }
}
