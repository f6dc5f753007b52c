/*
 * Holds one trophy's table row and answers questions about its state and reward. Load fills the
 * columns, NewGame then builds the shown name from them and marks a trophy with FLAG_INIT_FIND as
 * found. The reward properties only compare the inherited state_, which nothing here advances to
 * completed or received.
 */
using System.Globalization;

namespace data;

/// <summary>A trophy. It's listed once its find conditions hold, and won once its terms hold.</summary>
public sealed class TrophyData : BaseData
{
    public const int STATE_COMPLETED = 2;
    public const int STATE_REWARD_RECEIVED = 3;

    public const int REWARD_TYPE_NONE = 0;
    public const int REWARD_TYPE_COIN = 1;
    public const int REWARD_TYPE_END = 2;

    public const int FLAG_INIT_FIND = 1;

    [NotSerialized] private string name_ = "";
    /// <summary>
    /// Progress for display only: it isn't saved, and OnCreate drops it, so it has to be set again
    /// afterwards.
    /// </summary>
    [NotSerialized] private long[]? tmpProgress_;

    public int iconU { get; set; }
    public int iconV { get; set; }
    public int[][]? findScript { get; set; }
    public int[][]? termScript { get; set; }
    public int rewardType { get; set; }
    /// <summary>An item of which one piece comes with the reward; -1 none.</summary>
    public int rewardId { get; set; }
    /// <summary>The glints that come as a reward.</summary>
    public int num { get; set; }
    /// <summary>Text key of the name; it takes <see cref="nameArg"/>.</summary>
    public string nameText { get; set; } = "";
    public int nameArg { get; set; }

    public string name => name_;

    /// <summary>
    /// A received reward counts as completed too, so state 2 and state 3 both give true.
    /// </summary>
    public bool isCompleted => state_ is STATE_COMPLETED or STATE_REWARD_RECEIVED;

    /// <summary>
    /// False for a trophy with REWARD_TYPE_NONE even when completed, and false again once the state
    /// moves on to 3.
    /// </summary>
    public bool canReceiveReward => rewardType != REWARD_TYPE_NONE && state_ == STATE_COMPLETED;

    public bool isRewardReceived => state_ == STATE_REWARD_RECEIVED;

    /// <summary>
    /// Shows just the first element, so an array that is set must not be empty.
    /// </summary>
    public string dispProgress => tmpProgress_ == null ? "" : AppData.Comma(tmpProgress_[0]);

    public void SetDispProgress(long[] progress) => tmpProgress_ = progress;

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        // The second column isn't kept, but must be stepped over, or each later column would land
        // one property too early.
        row.skip();
        iconU = row.GetInt();
        iconV = row.GetInt();
        findScript = row.GetIntDoubleArray();
        termScript = row.GetIntDoubleArray();
        rewardType = row.GetInt();
        rewardId = row.GetInt();
        num = row.GetInt();
        nameText = row.GetString();
        nameArg = row.GetInt();
        flag = row.GetInt();
    }

    public override void OnCreate()
    {
        base.OnCreate();
        tmpProgress_ = null;
    }

    public override void NewGame()
    {
        name_ = Language.LT(nameText, nameArg.ToString(CultureInfo.InvariantCulture));
        if (Check(FLAG_INIT_FIND)) Find(true);
    }
}
