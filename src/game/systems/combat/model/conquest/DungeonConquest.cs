namespace model.conquest;

/// <summary>The conquest of a cave or of an endless dungeon, with all that goes on inside.</summary>
public sealed class DungeonConquest : Conquest
{
    public enum State
    {
        None = 0,
        WaitingForMember = 1,
        Advancing = 2,
        EnemyAppearing = 3,
        Battling = 4,
        MemberAttacking = 5,
        EnemyAttacking = 6,
        MemberKnockedOut = 7,
        EnemyKnockedOut = 8,
        FormationToFront = 9,
        GettingTreasure = 10,
        Lose = 11,
        Victory = 12,
        Completed = 13,
        FadeShift = 14,
        GettingExp = 15,
    }

    /// <summary>The current floor's row in the table of dungeons.</summary>
    public int dataId;
    /// <summary>The cave; for an endless dungeon the building that leads to it.</summary>
    public long dungeonId;
    /// <summary>Steps on the current floor.</summary>
    public int travelDistance;
    /// <summary>Floors left behind.</summary>
    public int travelDepth;
    /// <summary>The party, the fighter at the front first.</summary>
    public Queue<GameObject>? memberQueue;
    /// <summary>The monsters and treasures ahead, the nearest first.</summary>
    public PriorityQueue<GameObject>? dungeonObjectQueue;
    public readonly EffectManager effectList = new();
    /// <summary>What the party has picked up.</summary>
    public Queue<int>? gotTreasureDataIds;
    /// <summary>The experience that the fighter at the front gets for the monster beaten last.</summary>
    public int gainExp;
    public int gainExpParamId;

    public override Type type => Type.Dungeon;

    public DungeonData data => Data.dungeonData[dataId];

    public Entity? dungeon => Worlds.Instance.Main.GetEntity(dungeonId);

    public bool isThere => !dungeon.IsNullOrDestroyed();

    public override int xi => dungeon!.cell.xi;

    public override int yi => dungeon!.cell.yi;

    /// <summary>How much of the floor lies behind the party, in percent.</summary>
    public int progressRate => data.distance == 0 ? 0 : Math.Clamp(travelDistance * 100 / data.distance, 0, 100);

    public bool isEndlessDungeon => data.Check(DungeonData.FLAG_ENDLESS);

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, state);
        StreamUtil.WriteInt(stream, dataId);
        StreamUtil.WriteLong(stream, dungeonId);
        StreamUtil.WriteInt(stream, travelDistance);
        StreamUtil.WriteInt(stream, travelDepth);
        StreamUtil2.WriteQueue(stream, memberQueue);
        StreamUtil2.WritePriorityQueue(stream, dungeonObjectQueue);
        StreamUtil2.WriteList(stream, effectList.effects);
        StreamUtil2.WriteQueue(stream, gotTreasureDataIds);
        StreamUtil.WriteInt(stream, gainExp);
        StreamUtil.WriteInt(stream, gainExpParamId);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        state = StreamUtil.ReadInt(stream);
        dataId = StreamUtil.ReadInt(stream);
        dungeonId = StreamUtil.ReadLong(stream);
        travelDistance = StreamUtil.ReadInt(stream);
        travelDepth = StreamUtil.ReadInt(stream);
        memberQueue = StreamUtil2.ReadQueue<GameObject>(stream);
        dungeonObjectQueue = StreamUtil2.ReadPriorityQueue(stream, new GameObjectComparer());
        effectList.effects.AddRange(StreamUtil2.ReadList<GameObject>(stream) ?? []);
        gotTreasureDataIds = StreamUtil2.ReadQueue(stream);
        gainExp = StreamUtil.ReadInt(stream);
        gainExpParamId = StreamUtil.ReadInt(stream);
    }

    public override string ToString() =>
        "id : " + id + "|state : " + state + "|dataId : " + dataId + "|dungeonId : " + dungeonId + "|level : " + level
        + "|travelDistance : " + travelDistance + "|memberIds : " + memberIds + "|data : " + data + "|progressRate : " + progressRate
        + "|dungeon : " + dungeon + "|";
}
