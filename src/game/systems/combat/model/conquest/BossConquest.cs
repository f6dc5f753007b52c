namespace model.conquest;

/// <summary>The conquest of a boss, from its hiding place to its defeat.</summary>
public sealed class BossConquest : Conquest
{
    public enum State
    {
        Hidden = 0,
        Found = 1,
        WaitingForMember = 2,
        Battling = 3,
        Victory = 4,
        Lose = 5,
    }

    /// <summary>The area that the boss keeps; -1 in a surprise dungeon.</summary>
    public int areaDataId;
    public long bossId;
    /// <summary>The kinds of the monsters that fight beside the boss.</summary>
    public List<int>? followerDataIds;
    /// <summary>The boss of a surprise dungeon, else -1.</summary>
    public int spBossDataId;

    public override Type type => Type.Boss;

    public AreaData data => Data.areaData[areaDataId];

    public Entity? boss => Worlds.Instance.Main.GetEntity(bossId);

    public override int xi => boss!.cell.xi;

    /// <summary>The party gathers in front of the boss.</summary>
    public override int yi => boss!.cell.yi + 1;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, state);
        StreamUtil.WriteInt(stream, areaDataId);
        StreamUtil.WriteLong(stream, bossId);
        StreamUtil.WriteInt(stream, spBossDataId);
        StreamUtil2.WriteIntList(stream, followerDataIds);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        state = StreamUtil.ReadInt(stream);
        areaDataId = StreamUtil.ReadInt(stream);
        bossId = StreamUtil.ReadLong(stream);
        spBossDataId = StreamUtil.ReadInt(stream);
        followerDataIds = StreamUtil2.ReadIntList(stream);
    }
}
