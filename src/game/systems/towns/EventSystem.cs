namespace ecs;

/// <summary>Finds the events whose conditions hold while the player looks at the realm; the realm's screen runs them.</summary>
[NotSerialized]
public sealed class EventSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public const int EVENT_CHECK_EVERY_FRAME = 0;
    public const int EVENT_CHECK_END = 1;

    /// <summary>A loaded world settles first.</summary>
    private const int QuietUpdates = 5;

    /// <summary>In updates: some conditions count all that a realm has.</summary>
    private const int CheckInterval = 4;

    /// <summary>In updates: between two letters of ranks and districts that were reached before the letters were written.</summary>
    internal const int LateInterval = 3600;

    private readonly int[][] checkingEventIds_ = [[]];
    private readonly List<int> executable_ = [];
    private int loopCounter_, nextLate_;
    private EventData? late_;

    /// <summary>By kind of check, the events whose conditions hold; none between two checks.</summary>
    public int[][] executableEventIds { get; } = [[]];

    public void Init(World world) => checkingEventIds_[EVENT_CHECK_EVERY_FRAME] =
    [
        .. Data.eventData.Where(row => row is { termScript.Length: > 0 } && !(row.onceLimit && row.isExecuted)).Select(row => row.id),
    ];

    public bool NeedsUpdate(int frameCount) => enabled_ && frameCount == 0 && apdat_.IsTopFormGame();

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (apdat_.frmGame_?.state_ != GameForm.STATE_MAIN || loopCounter_ <= QuietUpdates) return;
        if (loopCounter_ % CheckInterval == 0) CheckEvents(EVENT_CHECK_EVERY_FRAME);
        else executableEventIds[EVENT_CHECK_EVERY_FRAME] = [];
    }

    public void CheckEvents(int checkType)
    {
        executable_.Clear();
        if (late_ is { isExecuted: true }) (late_, nextLate_) = (null, loopCounter_ + LateInterval);
        foreach (int id in checkingEventIds_[checkType])
            if (CheckEvent(id) && IsItsTurn(Data.eventData[id]!)) executable_.Add(id);
        executableEventIds[checkType] = [.. executable_];
    }

    public bool CheckEvent(int id) => (uint)id < (uint)Data.eventData.Length && Data.eventData[id] != null && apdat_.CheckTerm(id);

    /// <summary>Whether its rank, or its number of districts, has been passed already.</summary>
    private bool IsLate(int[][]? terms) => terms switch
    {
        [[(int)Script.Type.Rank, var rank, ..]] => rank < apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK],
        [[(int)Script.Type.AreaOpenNum, var districts, ..]] => districts < world_.GetSystem<AreaSystem>().CountExploredArea(),
        _ => false,
    };

    /// <summary>A game that has come far may get letters that are newer than its ranks. They come one by one, without those that bring a house that it has.
    /// </summary>
    private bool IsItsTurn(EventData row)
    {
        if (row.isExecuted || !IsLate(row.termScript)) return true;
        if (Array.Exists(row.execScript!, line => line is [(int)Script.Type.House, var house, ..] && Data.houseData[house].isFound))
        {
            row.AddExeCount(1);
            return false;
        }
        if (late_ == null && loopCounter_ >= nextLate_) late_ = row;
        return row == late_;
    }
}
