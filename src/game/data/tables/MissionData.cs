/*
 * Tracks the goal, reward and progress of one mission through its life. StartMission fixes the
 * amounts and opens it, AddNowValue and SetNowValue move the progress, Complete marks it done, and
 * CloseMission resets it and leaves it closed. Reaching the goal completes nothing here by itself;
 * the caller has to call Complete. The table columns stay as loaded, while the private fields go
 * into the save.
 */
using System.Globalization;

namespace data;

/// <summary>A task of the day, such as to defeat so many monsters or to receive so many visitors. An item is the reward.</summary>
public sealed class MissionData : BaseData
{
    public const int TYPE_MONSTAER_DEFEAT = 0;
    public const int TYPE_FRIEND_CONQUEST = 1;
    public const int TYPE_CONQUEST_DUNGEON = 2;
    public const int TYPE_TOURIST = 3;
    public const int TYPE_MATERIAL_GET = 4;
    public const int TYPE_ITEM_GET = 5;

    private bool complete_;
    private int clearBorder_;
    private int rewardAmount_;
    private int nowValue_;
    private bool open_;
    private int clearCount_;

    /// <summary>Text key of the title.</summary>
    public string name { get; set; } = "";
    /// <summary>The mission is offered while these conditions hold; without any, always.</summary>
    public int[][]? challengeScr { get; set; }
    /// <summary>What the mission counts, by the TYPE constants.</summary>
    public int condType { get; set; }
    /// <summary>The id of the monster, material or item that the mission counts; -1 for any.</summary>
    public int condTarget { get; set; }
    public int condValueMin { get; set; }
    public int condValueMax { get; set; }
    /// <summary>The item given as reward.</summary>
    public int rewardId { get; set; }
    public int rewardValueMin { get; set; }
    public int rewardValueMax { get; set; }

    public bool IsOpen => open_;

    public bool IsComplete => complete_;

    /// <summary>The amount to reach.</summary>
    public int clearBorder => clearBorder_;

    public int rewardAmount => rewardAmount_;

    public int nowValue => nowValue_;

    public int clearCount => clearCount_;

    public int LotClearValue() => EaseByBestRank(condValueMin, condValueMax);

    public int LotRewardAmount() => EaseByBestRank(rewardValueMin, rewardValueMax);

    /// <summary>
    /// The goal and reward are stored rather than worked out on each read, so a town rank that
    /// rises during the mission doesn't move them.
    /// </summary>
    public void StartMission()
    {
        open_ = true;
        complete_ = false;
        clearBorder_ = LotClearValue();
        rewardAmount_ = LotRewardAmount();
        nowValue_ = 0;
    }

    /// <summary>
    /// StartMission also opens the mission, so open_ must be cleared after it. The closed mission
    /// is left with new amounts, no progress and no completion.
    /// </summary>
    public void CloseMission()
    {
        StartMission();
        open_ = false;
    }

    /// <summary>
    /// The sum is made as a long, so a large value can't overflow before SetNowValue limits it.
    /// </summary>
    public void AddNowValue(long value) => SetNowValue(nowValue_ + value);

    /// <summary>
    /// Keeps progress between 0 and the goal: with a goal of 10 and progress of 8, adding 5 gives
    /// 13, which is stored as 10.
    /// </summary>
    public void SetNowValue(long value) => nowValue_ = (int)Math.Max(Math.Min(value, clearBorder_), 0);

    public void Complete()
    {
        // Tested before the flag is set, so repeated calls count one clear until the mission is
        // started again.
        if (!complete_) clearCount_++;
        complete_ = true;
    }

    public string GetMissionTitle()
    {
        string args = clearBorder_.ToString(CultureInfo.InvariantCulture);
        // The tab separates the arguments of the title text: the amount comes first, then the
        // target for the types that name one.
        if (condType is TYPE_MONSTAER_DEFEAT or TYPE_MATERIAL_GET or TYPE_ITEM_GET) args += "\t" + GetTargetName();
        return Language.LT(name, args);
    }

    /// <summary>
    /// The arms for -1 must stay ahead of the others, which use condTarget as a table index. The
    /// last arm takes a defeat mission with a specific monster.
    /// </summary>
    private string GetTargetName() => (condType, condTarget) switch
    {
        (TYPE_MONSTAER_DEFEAT, -1) => Language.LT("モンスター", ""),
        (TYPE_MATERIAL_GET, -1) => Language.LT("資源", ""),
        (TYPE_ITEM_GET, -1) => Language.LT("ｱｲﾃﾑ", ""),
        (TYPE_MATERIAL_GET, _) => Data.materialData[condTarget].name,
        (TYPE_ITEM_GET, _) => Data.itemData[condTarget].name,
        _ => Data.monsterData[condTarget].name,
    };

    /// <summary>
    /// Eases from min to max over 99 steps by the best town rank in the save, so the save must be
    /// there when a mission starts.
    /// </summary>
    private static int EaseByBestRank(int min, int max) =>
        Graph.Easing(min, max, 99, apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK]);

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        challengeScr = row.GetIntDoubleArray();
        condType = row.GetInt();
        condTarget = row.GetInt();
        condValueMin = row.GetInt();
        condValueMax = row.GetInt();
        rewardId = row.GetInt();
        rewardValueMin = row.GetInt();
        rewardValueMax = row.GetInt();
    }

    public override void OnCreate()
    {
        base.OnCreate();
        clearCount_ = 0;
    }

    /// <summary>
    /// Takes the upper amounts straight from the row, without reading a rank. clearCount_ isn't
    /// reset here but in OnCreate.
    /// </summary>
    public override void NewGame()
    {
        open_ = false;
        complete_ = false;
        clearBorder_ = condValueMax;
        rewardAmount_ = rewardValueMax;
        nowValue_ = 0;
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteBoolean(stream, complete_);
        StreamUtil.WriteInt(stream, clearBorder_);
        StreamUtil.WriteInt(stream, rewardAmount_);
        StreamUtil.WriteInt(stream, nowValue_);
        StreamUtil.WriteBoolean(stream, open_);
        StreamUtil.WriteInt(stream, clearCount_);
    }

    /// <summary>
    /// Reads in exactly the order that Serialize writes; a field added to one must go to the same
    /// place in the other.
    /// </summary>
    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        complete_ = StreamUtil.ReadBoolean(stream);
        clearBorder_ = StreamUtil.ReadInt(stream);
        rewardAmount_ = StreamUtil.ReadInt(stream);
        nowValue_ = StreamUtil.ReadInt(stream);
        open_ = StreamUtil.ReadBoolean(stream);
        clearCount_ = StreamUtil.ReadInt(stream);
    }
}
