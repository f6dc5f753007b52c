/*
 * Holds one player's defeat counts for a campaign and moves them through streams in two layouts:
 * the stored one, written by Serialize and read by Deserialize, and the downloaded one, which
 * lacks the friend's number. Both end with the counts, read by ReadDefeats. CheckCampain then
 * accepts a report up to twice the campaign's period away, before or after today: 14 days for a
 * period of 7.
 */
using data;
using java.io;
using lumet.tarn.util;
using main;

namespace game.friend;

/// <summary>What a friend has done for a campaign.</summary>
public sealed class CampaignFriend : ISerializable
{
    /// <summary>When it was told.</summary>
    public int dayNum_;
    public int friendId_ = -1;
    public int campaignId_ = -1;
    /// <summary>One number for each of the campaign's conditions.</summary>
    public int[]? defeatCount_;

    public CampaignFriend()
    {
    }

    /// <summary>
    /// Keeps the caller's array itself, not a copy. The day and the friend are left for the caller
    /// to set.
    /// </summary>
    public CampaignFriend(int campaignId, int[] defeatCount) => (campaignId_, defeatCount_) = (campaignId, defeatCount);

    /// <summary>Whether it counts for a campaign: old reports don't.</summary>
    public bool CheckCampain(CampaignData campaign) =>
        campaignId_ == campaign.id && defeatCount_?.Length == campaign.clearTerm.Length && Math.Abs(dayNum_ - AppData.GetDayNumber()) <= 2 * campaign.periodOfTime;

    public void DownloadDeserialize(byte[]? bytes)
    {
        // Missing bytes count as a failed read. friendId_ keeps its value, as this layout doesn't
        // contain it.
        var stream = new ByteArrayInputStream(bytes ?? throw new EOFException("No report."));
        dayNum_ = StreamUtil.ReadInt(stream);
        campaignId_ = StreamUtil.ReadInt(stream);
        ReadDefeats(stream);
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, dayNum_);
        StreamUtil.WriteInt(stream, friendId_);
        StreamUtil.WriteInt(stream, campaignId_);
        StreamUtil.WriteShort(stream, defeatCount_!.Length);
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
        // A negative length gives an empty array instead of an exception.
        defeatCount_ = new int[Math.Max((int)StreamUtil.ReadShort(stream), 0)];
        for (int i = 0; i < defeatCount_.Length; i++) defeatCount_[i] = StreamUtil.ReadInt(stream);
    }
}
