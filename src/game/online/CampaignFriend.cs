namespace game.friend;

/// <summary>What a friend has done for a campaign.</summary>
public sealed class CampaignFriend
{
    /// <summary>The day on which the friend's game sent this, as <see cref="AppData.GetDayNumber"/> counts them.</summary>
    public int dayNum_;
    public int friendId_;
    public int campaignId_ = -1;
    /// <summary>For each condition of the campaign, how many monsters the friend has defeated.</summary>
    public int[]? defeatCount_;

    public CampaignFriend()
    {
    }

    public CampaignFriend(int campaignId, int[] defeatCount) => (campaignId_, defeatCount_) = (campaignId, defeatCount);

    /// <summary>Whether this report of a friend counts for the campaign. The same campaign comes again and again, so old reports don't count.</summary>
    public bool CheckCampain(CampaignData campaign) => campaignId_ == campaign.id && defeatCount_?.Length == campaign.clearTerm.Length
        && Math.Abs(dayNum_ - AppData.GetDayNumber()) <= 2 * campaign.periodOfTime;

    /// <summary>Reads what <see cref="CampaignData.GetSendByteData"/> gives.</summary>
    public void DownloadDeserialize(byte[] bytes)
    {
        var stream = new ByteArrayInputStream(bytes);
        dayNum_ = StreamUtil.ReadInt(stream);
        campaignId_ = StreamUtil.ReadInt(stream);
        ReadDefeats(stream);
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, dayNum_);
        StreamUtil.WriteInt(stream, friendId_);
        StreamUtil.WriteInt(stream, campaignId_);
        StreamUtil.WriteShort(stream, (short)defeatCount_!.Length);
        foreach (int count in defeatCount_) StreamUtil.WriteInt(stream, count);
    }

    public void Deserialize(InputStream stream)
    {
        dayNum_ = StreamUtil.ReadInt(stream);
        friendId_ = StreamUtil.ReadInt(stream);
        campaignId_ = StreamUtil.ReadInt(stream);
        ReadDefeats(stream);
    }

    private void ReadDefeats(InputStream stream)
    {
        int[] counts = new int[StreamUtil.ReadShort(stream)];
        for (int i = 0; i < counts.Length; i++) counts[i] = StreamUtil.ReadInt(stream);
        defeatCount_ = counts;
    }
}
