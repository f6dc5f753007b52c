using game.friend;
using system.friend.ui;

namespace ecs;

/// <summary>
/// Hunts for certain monsters in which friends' defeats count with the player's own. The campaigns of the table follow one
/// another by the day alone, so everybody has the same.
/// </summary>
[NotSerialized]
public sealed class FriendCampaignSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    private const int None = -1;
    private const int CheckInterval = 30;
    /// <summary>The type of the conditions that count defeats. Such a condition is an array: this type, the monster, the number, the comparison.</summary>
    private const int DefeatTerm = 85;

    [NotSerialized] private static bool clearAnnounce_;

    [NotSerialized] private int eventId_ = None;
    [NotSerialized] private int startDay_;
    [NotSerialized] private int endDay_;
    [NotSerialized] private int loopCounter_;

    /// <summary>Whether a reward waits.</summary>
    public static bool clearAnnounce => clearAnnounce_;

    private static bool IsOpen => apdat_.CheckStartFlag(AppData.StartFlag.Campaign);

    public void Init(World world)
    {
        eventId_ = None;
        endDay_ = 0;
        SetEventData();
    }

    private void SetEventData()
    {
        int today = AppData.GetDayNumber();
        if (today == -1) return;
        int cycle = Data.campaignData.Sum(row => row.periodOfTime);
        int day = cycle == 0 ? today : today % cycle;
        foreach (CampaignData row in Data.campaignData)
        {
            if (day >= row.periodOfTime)
            {
                day -= row.periodOfTime;
                continue;
            }
            Enter(row);
            (eventId_, startDay_, endDay_) = (row.id, today - day, today - day + row.periodOfTime);
            return;
        }
    }

    /// <summary>A new campaign begins without defeats. One to which the player only comes back by setting the clock keeps what was counted.</summary>
    private static void Enter(CampaignData row)
    {
        ref int current = ref apdat_.save.ints![AppData.SAVEI_ENTRY_CAMPAIGN_ID];
        ref int last = ref apdat_.save.ints[AppData.SAVEI_ENTRY_CAMPAIGN_ID_BACKUP];
        if (row.id != current && row.id != last)
        {
            row.ResetData();
            last = current;
        }
        current = row.id;
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_ && IsOpen;

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        int today = AppData.GetDayNumber();
        if (today >= endDay_ || today < startDay_) SetEventData();
        if (loopCounter_ % CheckInterval == 0)
            clearAnnounce_ = GetCurrentCampaignData() is { IsRewardGet: false } && CheckClear();
    }

    public CampaignData? GetCurrentCampaignData() => eventId_ == None ? null : Data.campaignData[eventId_];

    private CampaignData? OpenCampaign => IsOpen ? GetCurrentCampaignData() : null;

    private static bool IsDefeatTerm(int[] term, int monsterId) => term[0] == DefeatTerm && term[1] == monsterId;

    public bool IsCampaignTargetMonster(int monsterId)
    {
        if (OpenCampaign is { } campaign)
            foreach (int[] term in campaign.clearTerm)
                if (IsDefeatTerm(term, monsterId)) return true;
        return false;
    }

    public void AddDefeat(int monsterId, int count)
    {
        if (OpenCampaign is not { } campaign) return;
        for (int i = 0; i < campaign.clearTerm.Length; i++)
            if (IsDefeatTerm(campaign.clearTerm[i], monsterId)) campaign.AddDefeatCount(i, count);
    }

    /// <summary>For each of the campaign's conditions, how many monsters all friends together have defeated.</summary>
    public int[] GetFriendToatlDefeat(int campaignId)
    {
        CampaignData campaign = Data.campaignData[campaignId];
        int[] total = new int[campaign.clearTerm.Length];
        foreach (FriendData.Friend friend in FriendData.GetInstance().friendList_)
            if (GameFriendManager.GetInstance().GetCampaignFriend(friend.friendIdInt_) is { } report && report.CheckCampain(campaign))
                for (int i = 0; i < total.Length; i++) total[i] += report.defeatCount_![i];
        return total;
    }

    /// <summary>How often the player and all friends together have defeated a monster in this campaign. 0 for monsters that don't count in it.</summary>
    public int GetDefeatForMonsterId(int monsterId)
    {
        if (OpenCampaign is not { } campaign) return 0;
        int index = Array.FindIndex(campaign.clearTerm, term => IsDefeatTerm(term, monsterId));
        return index < 0 ? 0 : campaign.defeateCount[index] + GetFriendToatlDefeat(campaign.id)[index];
    }

    public bool CheckClear() => OpenCampaign is { } campaign && apdat_.CheckTerm(campaign.clearTerm, allowNoTerm: true);

    /// <summary>How long the campaign still lasts, in seconds.</summary>
    public int GetRestCampaignTime() => endDay_ == 0
        ? 0
        : (int)Math.Max(AppData.GetDateForDayNumber(endDay_) - AppData.GetTimeSeconds() - 1, 0);
}
