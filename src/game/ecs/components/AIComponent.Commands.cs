namespace ecs;

/// <summary>
/// A command is a short array: an opcode (SCR of <see cref="AISystem"/>), its operands, and counters that tell how far the AI system has carried it out. As the
/// counters are saved, too, a loaded game goes on in the middle of a command. The first command of the queue runs; <c>first</c> puts a new one in front of it.
/// </summary>
public sealed partial class AIComponent
{
    public void AddCommandFirst(int[] command) => scripts.Insert(0, command);

    public void AddCommandLast(int[] command) => scripts.Add(command);

    public void AddCommand(int[] command, bool first)
    {
        if (first) AddCommandFirst(command);
        else AddCommandLast(command);
    }

    public void RemoveCommandAt(int index)
    {
        if ((uint)index >= (uint)scripts.Count) return;
        Pools.Return(scripts[index]);
        scripts.RemoveAt(index);
    }

    public void RemoveFirstCommand() => RemoveCommandAt(0);

    /// <summary>Removes the first command with this opcode.</summary>
    public void RemoveCommand(int scr) => RemoveCommandAt(scripts.FindIndex(command => command[0] == scr));

    public void RemoveAllCommands()
    {
        while (scripts.Count > 0) RemoveFirstCommand();
    }

    public void RemoveAllCommands(int scr)
    {
        for (int i = 0; i < scripts.Count;)
            if (scripts[i][0] == scr) RemoveCommandAt(i);
            else i++;
    }

    /// <summary>Answers how many commands were removed. Their arrays don't go back to Pools.</summary>
    public int RemoveAllCommands(Predicate<int[]> match) => scripts.RemoveAll(match);

    public bool HasCommand(int scr)
    {
        foreach (int[] command in scripts)
            if (command[0] == scr) return true;
        return false;
    }

    /// <summary>Whether a switch to this state is queued.</summary>
    public bool HasCommandState(int state)
    {
        foreach (int[] command in scripts)
            if (command[0] == AISystem.SCR_STATE && command[AISystem.StateCommand.State] == state) return true;
        return false;
    }

    /// <param name="x">World units, as <paramref name="y"/>, which is the world's z.</param>
    /// <param name="rapid">Speed; 0 for the creature's own.</param>
    public void AddCommandMove(int x, int y, int rapid = 0, bool first = false) => Add(first, AISystem.SCR_MOVE, x, y, rapid);

    /// <param name="rapid">Has no effect, here and in the overloads: a route is walked at the creature's own speed.</param>
    public void AddCommandMoveRoute(int x, int y, int rapid = 0, bool first = false, bool abort = false) =>
        Add(first, AISystem.SCR_MOVE_ROUTE, x, y, 0, 0, abort ? 0 : 1);

    public void AddCommandMoveRoute(PositionComponent pos, int rapid = 0, bool first = false, bool abort = false) =>
        AddCommandMoveRoute((int)pos.x, (int)pos.z, rapid, first, abort);

    public void AddCommandMoveRoute(Vector3 pos, int rapid = 0, bool first = false, bool abort = false) =>
        AddCommandMoveRoute((int)pos.x, (int)pos.z, rapid, first, abort);

    public void AddCommandRotate(int dir, bool first = false) => Add(first, AISystem.SCR_ROTATE, dir, 0);

    public void AddCommandState(int state, int phase, bool first = false) => Add(first, AISystem.SCR_STATE, state, phase);

    public void AddCommandWait(int wait, bool stopAnimation = false, bool first = false) =>
        Add(first, AISystem.SCR_WAIT, wait, stopAnimation ? 1 : 0);

    public void AddCommandFukidashi(BalloonFlags flag) => Add(false, AISystem.SCR_FUKIDASHI, High((long)flag), Low((long)flag));

    public void AddCommandQueue(int targetModelId, int xi, int yi, int time) =>
        Add(false, AISystem.SCR_QUEUE, targetModelId, xi, yi, time);

    public void AddCommandFlagOn(int bits) => Add(false, AISystem.SCR_FLAG_ON, bits);

    public void AddCommandFlagOff(int bits) => Add(false, AISystem.SCR_FLAG_OFF, bits);

    public void AddCommandReturnQueue() => Add(false, AISystem.SCR_RETURN_QUEUE);

    public void AddCommandGather(bool leveling) => Add(false, AISystem.SCR_GATHER, 0, 60, leveling ? 0 : 1);

    public void AddCommandChangeAnime(int anime) => Add(false, AISystem.SCR_CHANGE_ANIME, anime);

    public void AddCommandDropOff(int subjectId, bool first = false) => Add(first, AISystem.SCR_DROP_OFF, subjectId);

    public void AddCommandLift(bool first = false) => Add(first, AISystem.SCR_LIFT, 0);

    public void AddCommandPhase(int phase, bool first = false) => Add(first, AISystem.SCR_PHASE, phase);

    /// <summary>A route planned as a raider: by what stands in the way, not by the comfort of the ground.</summary>
    public void AddCommandMoveAttackRoute(int x, int y, int rapid = 0, bool first = false, bool abort = false) =>
        Add(first, AISystem.SCR_MOVE_ATTACK_ROUTE, x, y, 0, 0, abort ? 0 : 1);

    public void AddCommandClimb(float y) => Add(false, AISystem.SCR_CLIMB, (int)y);

    public void AddCommandExp(int paramId, int exp, bool first = false) => Add(first, AISystem.SCR_EXP, 0, paramId, exp, 60);

    public void AddCommandFadeIn(int length, bool first = false) => Add(first, AISystem.SCR_FADE_IN, length);

    public void AddCommandSkill(Entity? opponent, SkillData skill, bool first = false)
    {
        long id = opponent.IsAlive() ? opponent.id : -1;
        int duration = AISystem.SkillTail + (skill.count == 1 ? 0 : skill.count * Define.SKILL_CONTINUITY_ATTACK_INTERVAL);
        Add(first, AISystem.SCR_SKILL, High(id), Low(id), skill.id, 0, duration, 0);
    }

    public void AddCommandEquipExp(EquipData equipData, int exp, bool first = false) =>
        Add(first, AISystem.SCR_EQUIP_EXP, 0, equipData.id, exp, exp / 5 + 35);

    public void AddCommandFly(int x, int z, int rapid, int sx, int sy, int sz, bool first) =>
        Add(first, AISystem.SCR_FLY, x, z, rapid, sx, sy, sz, sy);

    public void AddCommandPlayAnime(int behavior, bool first = false) => Add(first, AISystem.SCR_PLAY_ANIME, behavior, 0, 0);

    private static int High(long value) => (int)(value >> 32);

    private static int Low(long value) => (int)value;

    private void Add(bool first, params ReadOnlySpan<int> command)
    {
        int[] rented = Pools.RentIntArray(command.Length, inits: false);
        command.CopyTo(rented);
        AddCommand(rented, first);
    }
}
