namespace data;

/// <summary>A campaign in which friends defeat monsters together. The campaigns follow one another in the order of the rows.</summary>
[NotSerialized]
public sealed class CampaignData : BaseData
{
    private int[] defeateCount_ = [];
    private sbyte rewardGet_;

    public string name { get; set; } = "";
    public int sortId { get; set; }
    /// <summary>In days.</summary>
    public int periodOfTime { get; set; }
    /// <summary>The script that gives the player the campaign's reward.</summary>
    public int[][]? bonusScript { get; set; }
    /// <summary>The second number of a condition is the monster to defeat.</summary>
    public int[][] clearTerm { get; set; } = null!;

    /// <summary>How many monsters the player has defeated for each condition, as a copy.</summary>
    public int[] defeateCount => [.. defeateCount_];

    public bool IsRewardGet => rewardGet_ == 1;

    public void ResetData()
    {
        defeateCount_ = new int[clearTerm?.Length ?? 0];
        rewardGet_ = 0;
    }

    public void AddDefeatCount(int number, int add) => defeateCount_[number] += add;

    public void ReceiveReward() => rewardGet_ = 1;

    public MonsterData? GetDefeatTarget(int number) => number < clearTerm.Length ? Data.monsterData[clearTerm[number][1]] : null;

    /// <summary>What friends get to know of the monsters that the player has defeated.</summary>
    public byte[] GetSendByteData()
    {
        using var stream = new ByteArrayOutputStream();
        StreamUtil.WriteInt(stream, AppData.GetDayNumber());
        StreamUtil.WriteInt(stream, id);
        WriteDefeats(stream);
        return stream.ToByteArray();
    }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        sortId = row.GetInt();
        periodOfTime = row.GetInt();
        bonusScript = row.GetIntDoubleArray();
        clearTerm = row.GetIntDoubleArray()!;
    }

    public override void NewGame() => ResetData();

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, rewardGet_);
        WriteDefeats(stream);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        rewardGet_ = StreamUtil.ReadByte(stream);
        defeateCount_ = new int[StreamUtil.ReadShort(stream)];
        for (int i = 0; i < defeateCount_.Length; i++) defeateCount_[i] = StreamUtil.ReadInt(stream);
    }

    private void WriteDefeats(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, defeateCount_.Length);
        foreach (int count in defeateCount_) StreamUtil.WriteInt(stream, count);
    }
}
