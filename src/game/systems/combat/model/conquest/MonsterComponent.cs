namespace model.conquest;

public sealed class MonsterComponent : IComponent
{
    public const int FLAG_BOSS = 1;

    public int dataId;
    /// <summary>The ally monster; -1 for one of the dungeon's own.</summary>
    public long entityId;
    public int level;
    /// <summary>How much of the floor the party has crossed when it meets the monster, in percent.</summary>
    public int distanceRate;
    public int flag;
    public int state;

    public ComponentType type => ComponentType.Monster;

    public Entity? entity => Worlds.Instance.Main.GetEntity(entityId);

    public MonsterData data => Data.monsterData[dataId];

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, dataId);
        StreamUtil.WriteLong(stream, entityId);
        StreamUtil.WriteInt(stream, level);
        StreamUtil.WriteInt(stream, distanceRate);
        StreamUtil.WriteInt(stream, flag);
        StreamUtil.WriteInt(stream, state);
    }

    public void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadInt(stream);
        entityId = StreamUtil.ReadLong(stream);
        level = StreamUtil.ReadInt(stream);
        distanceRate = StreamUtil.ReadInt(stream);
        flag = StreamUtil.ReadInt(stream);
        state = StreamUtil.ReadInt(stream);
    }
}
