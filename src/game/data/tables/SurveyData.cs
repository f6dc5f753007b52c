/*
 * Tracks a survey place through its cycle and works out the price, time and chance of the next
 * survey. DecideResult draws the outcome and ResetResult clears it, but neither touches the state,
 * the success count or the cooldown; callers set those through ChangeSubState, AddSuccessCount and
 * cooldownFinishTimeMillis. The success count drives the easing of cost, time and needed hearts,
 * so raising it changes all three at once.
 */
namespace data;

/// <summary>A place that residents survey for a reward. Each success makes the next survey dearer and longer.</summary>
public sealed partial class SurveyData : BaseData
{
    private const int JobGroupBonusRate = 20;

    [Bytes(1)] private SubState subState_;
    private int successCount_;
    private int successRateLately_;
    private bool succeededLately_;
    private long cooldownFinishTimeMillis_;
    [NotSerialized] private string name_ = "";

    public enum SubState
    {
        Idling = 0,
        Running = 1,
    }

    public SubState subState => subState_;

    /// <summary>The chance of success of the survey that's under way, in percent; 0 when there's none.</summary>
    public int successRateLately => successRateLately_;

    public bool succeededLately => succeededLately_;

    public string name => name_;

    public long cooldownFinishTimeMillis { get => cooldownFinishTimeMillis_; set => cooldownFinishTimeMillis_ = value; }

    public bool isInfiniteEarnableRewardCount => maxEarnableRewardCount == -1;

    /// <summary>
    /// With a limit of 3, this holds for 0 to 2 successes and turns false at the third.
    /// </summary>
    public bool isRemainingEarnableRewardCount => isInfiniteEarnableRewardCount || maxEarnableRewardCount - successCount_ > 0;

    /// <summary>
    /// Stops at 0 once the finish time has passed, so isCoolingdown is already false at the exact
    /// finish moment.
    /// </summary>
    public long remainingCooldownTimeMillis => Math.Max(cooldownFinishTimeMillis_ - AppData.GetTimeMillis(), 0);

    public bool isCoolingdown => remainingCooldownTimeMillis > 0;

    public bool canSurvey => subState_ == SubState.Idling && !isCoolingdown;

    public void ChangeSubState(SubState state) => subState_ = state;

    public int GetEasingLength() => isInfiniteEarnableRewardCount ? Define.INFINITE_SURVEY_MAX_COUNT : maxEarnableRewardCount;

    /// <summary>
    /// The success count is the step and the reward limit the length: 3 successes with a limit of
    /// 10 are step 3 of 10. Places without a limit use a fixed length instead, as -1 can't serve as
    /// one.
    /// </summary>
    public int EasingBySuccessCount(int min, int max) => Graph.Easing(min, max, GetEasingLength(), successCount_);

    /// <summary>
    /// Turns the -1 marker into 0 so that the easing never starts from a negative cost.
    /// </summary>
    public int GetMinCost() => minCost == -1 ? 0 : minCost;

    public int GetMaxCost() => maxCost == -1 ? 0 : maxCost;

    public int GetSilverCoinCost() => EasingBySuccessCount(GetMinCost(), GetMaxCost());

    public int GetAdditionTimeSeconds() => EasingBySuccessCount(minAdditionTimeSeconds, maxAdditionTimeSeconds);

    /// <summary>The surveyor's hearts (Param.Love), in percent of those that the next survey needs.</summary>
    public int GetHeartRate(int hearts) => EasingBySuccessCount(minHearts, maxHearts) is var needed and not 0 ? hearts * 100 / needed : 0;

    /// <summary>
    /// A null job group gives a null id, which equals no number, so it never earns the bonus.
    /// </summary>
    public bool IsJobGroupBonus(JobGroupData? jobGroup) => jobGroup?.id == jobGroupId;

    public int GetSuccessRate(int hearts, JobGroupData? jobGroup)
    {
        // The heart rate is the step out of 100: 30 hearts where 60 are needed give 50. If no
        // hearts are needed the rate is 0, which selects the minSuccessRate end.
        int rate = Graph.Easing(minSuccessRate, maxSuccessRate, 100, GetHeartRate(hearts));
        // The bonus adds percentage points and stops at 100, so 70 becomes 90 and 90 becomes 100.
        return IsJobGroupBonus(jobGroup) ? Math.Min(rate + JobGroupBonusRate, 100) : rate;
    }

    /// <summary>The outcome is drawn at the start and kept until the surveyor is back.</summary>
    public void DecideResult(int hearts, JobGroupData? jobGroup)
    {
        // Stored before the draw so that the chance reported during the survey is the one that was
        // used, even if hearts change meanwhile.
        successRateLately_ = GetSuccessRate(hearts, jobGroup);
        succeededLately_ = Random.Hits(successRateLately_);
    }

    public void ResetResult()
    {
        successRateLately_ = 0;
        succeededLately_ = false;
    }

    public void AddSuccessCount() => successCount_++;

    public override void OnCreate()
    {
        // Progress is cleared here and not in NewGame, which only builds the name and marks places
        // found from the start.
        base.OnCreate();
        subState_ = SubState.Idling;
        successCount_ = 0;
        cooldownFinishTimeMillis_ = 0;
        ResetResult();
    }

    public override void NewGame()
    {
        name_ = nameArg.Length == 0 ? nameText : Language.LT(nameText, nameArg);
        if (Check(FLAG_INIT_FIND)) Find(true);
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        // The state takes one byte and the finish time a long. Deserialize must read the same
        // widths in the same order, or every later value in the save is misread.
        StreamUtil.WriteByte(stream, (int)subState_);
        StreamUtil.WriteInt(stream, successCount_);
        StreamUtil.WriteInt(stream, successRateLately_);
        StreamUtil.WriteBoolean(stream, succeededLately_);
        StreamUtil.WriteLong(stream, cooldownFinishTimeMillis_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        subState_ = (SubState)StreamUtil.ReadByte(stream);
        successCount_ = StreamUtil.ReadInt(stream);
        successRateLately_ = StreamUtil.ReadInt(stream);
        succeededLately_ = StreamUtil.ReadBoolean(stream);
        cooldownFinishTimeMillis_ = StreamUtil.ReadLong(stream);
    }
}
