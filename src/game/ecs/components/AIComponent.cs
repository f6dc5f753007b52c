using lumet.tarn.ai;

namespace ecs;

/// <summary>
/// What a creature is doing: the variables of its state, and its queue of commands (see the other part of the class).
/// </summary>
[ComponentKind(ComponentType.AI)]
public sealed partial class AIComponent : IComponent
{
    /// <summary>Stands for "no state" in <see cref="priorityState"/> and <see cref="nextState"/>.</summary>
    public const int NoState = 0;

    /// <summary>A STATE of <see cref="HumanComponent"/> or <see cref="MonsterComponent"/>.</summary>
    public int state;
    /// <summary>The state to return to when the current one ends and <see cref="nextState"/> names none.</summary>
    public int priorityState;
    /// <summary>The state to take when the current one ends.</summary>
    public int nextState;
    /// <summary>The step within the state.</summary>
    public int phase;
    public int phaseBackup;
    /// <summary>What the current activity is about: a target, a partner, a facility.</summary>
    public Entity? subject;
    public Entity? subject2;
    public Entity? subject3;
    public Entity? subject4;
    public int work1;
    public int work2;
    public int work3;
    /// <summary>Counts the updates of this creature, for checks made every so often.</summary>
    public int loopCounter;
    public BlackboardInt bi = null!;
    public BlackboardLong bl = null!;
    public Queue<Vector2D<int>>? path;
    /// <summary>The command queue, head first. Its arrays come from Pools and go back there.</summary>
    public List<int[]> scripts = null!;
    /// <summary>Where a behaviour tree would keep its values. No creature of the game has one.</summary>
    public lumet.tarn.ai.behaviortree.Blackboard? blackboard;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, state);
        StreamUtil.WriteInt(stream, priorityState);
        StreamUtil.WriteInt(stream, nextState);
        StreamUtil.WriteInt(stream, phase);
        StreamUtil.WriteInt(stream, phaseBackup);
        EntityUtil.SerializeEntityRef(stream, subject);
        EntityUtil.SerializeEntityRef(stream, subject2);
        EntityUtil.SerializeEntityRef(stream, subject3);
        EntityUtil.SerializeEntityRef(stream, subject4);
        StreamUtil.WriteInt(stream, work1);
        StreamUtil.WriteInt(stream, work2);
        StreamUtil.WriteInt(stream, work3);
        StreamUtil.WriteInt(stream, loopCounter);
        StreamUtil.WriteObject(stream, bi);
        StreamUtil.WriteObject(stream, bl);
        StreamUtil2.WriteQueue(stream, path);
    }

    public override void Deserialize(InputStream stream)
    {
        state = StreamUtil.ReadInt(stream);
        priorityState = StreamUtil.ReadInt(stream);
        nextState = StreamUtil.ReadInt(stream);
        phase = StreamUtil.ReadInt(stream);
        phaseBackup = StreamUtil.ReadInt(stream);
        subject = EntityUtil.DeserializeEntityRef(stream);
        subject2 = EntityUtil.DeserializeEntityRef(stream);
        subject3 = EntityUtil.DeserializeEntityRef(stream);
        subject4 = EntityUtil.DeserializeEntityRef(stream);
        work1 = StreamUtil.ReadInt(stream);
        work2 = StreamUtil.ReadInt(stream);
        work3 = StreamUtil.ReadInt(stream);
        loopCounter = StreamUtil.ReadInt(stream);
        bi = StreamUtil.ReadObject<BlackboardInt>(stream)!;
        bl = StreamUtil.ReadObject<BlackboardLong>(stream)!;
        path = StreamUtil2.ReadQueue<Vector2D<int>>(stream);
    }

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, scripts.Count);
        foreach (int[] command in scripts) Lib.WriteIntArray(stream, command);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        int count = EntityUtil.ReadCount(stream);
        scripts = [];
        for (int i = 0; i < count; i++) scripts.Add(Lib.ReadIntArray(stream)!);
    }
}
