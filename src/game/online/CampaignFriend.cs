using data;
using java.io;
using lumet.tarn.util;
using main;

namespace game.friend;

/// <summary>What a friend has defeated for the friends' campaign.</summary>
public sealed class CampaignFriend
{
    public int dayNum_, friendId_, campaignId_ = -1;
    /// <summary>For each term of the campaign.</summary>
    public int[]? defeatCount_;

    public CampaignFriend() { }

    public CampaignFriend(int campaignId, int[] defeatCount) => (campaignId_, defeatCount_) = (campaignId, defeatCount);

    /// <summary>Whether it counts for this campaign.</summary>
    public bool CheckCampain(CampaignData campaign) =>
        campaignId_ == campaign.id && defeatCount_?.Length == campaign.clearTerm.Length && Math.Abs(dayNum_ - AppData.GetDayNumber()) <= 2 * campaign.periodOfTime;

    public void DownloadDeserialize(byte[]? data)
    {
        using var stream = new ByteArrayInputStream(data ?? throw new EndOfStreamException("This friend takes no part."));
        (int day, int campaign) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
        (dayNum_, campaignId_, defeatCount_) = (day, campaign, ReadCounts(stream));
    }

    private static int[] ReadCounts(InputStream stream)
    {
        int[] counts = new int[StreamUtil.ReadShort(stream)];
        for (int i = 0; i < counts.Length; i++) counts[i] = StreamUtil.ReadInt(stream);
        return counts;
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, dayNum_);
        StreamUtil.WriteInt(stream, friendId_);
        StreamUtil.WriteInt(stream, campaignId_);
        StreamUtil.WriteShort(stream, defeatCount_!.Length);
        foreach (int count in defeatCount_) StreamUtil.WriteInt(stream, count);
    }

    public void Deserialize(InputStream stream) =>
        (dayNum_, friendId_, campaignId_, defeatCount_) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), ReadCounts(stream));
}
