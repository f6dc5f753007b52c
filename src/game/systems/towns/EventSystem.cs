namespace ecs;

/// <summary>Finds the events whose conditions hold while the player looks at the realm; the realm's screen runs them.</summary>
[NotSerialized]
public sealed class EventSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public const int EVENT_CHECK_EVERY_FRAME = 0;
    public const int EVENT_CHECK_END = 1;

    /// <summary>How many updates a loaded world gets to settle before events are looked for.</summary>
    private const int QuietUpdates = 5;

    /// <summary>The conditions of events are checked once in so many updates, not more often, as some conditions count all that a realm has.</summary>
    private const int CheckInterval = 4;

    /// <summary>
    /// How many updates pass between two letters about ranks or districts that the realm has passed already. The pause is shorter if many such letters wait,
    /// so that all come within an evening.
    /// </summary>
    internal const int LateInterval = 3600;
    private const int Evening = 90 * 60 * Define.UPDATES_PER_SECOND;

    private readonly int[][] checkingEventIds_ = [[]];
    private readonly List<int> executable_ = [];
    private int loopCounter_, nextLate_;
    private EventData? late_;

    /// <summary>The events whose conditions hold, by the kind of check: one of EVENT_CHECK_…. Empty between two checks.</summary>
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
        if (late_ is { isExecuted: true }) (late_, nextLate_) = (null, loopCounter_ + LatePause);
        foreach (int id in checkingEventIds_[checkType])
            if (CheckEvent(id) && IsItsTurn(Data.eventData[id]!)) executable_.Add(id);
        executableEventIds[checkType] = [.. executable_];
    }

    public bool CheckEvent(int id) => (uint)id < (uint)Data.eventData.Length && Data.eventData[id] != null && apdat_.CheckTerm(id);

    /// <summary>Whether the realm has passed the rank, or the number of districts, for which a letter was written.</summary>
    private static bool IsLate(int[][]? terms) => terms switch
    {
        [[(int)Script.Type.Rank, var rank, ..]] => rank < apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK],
        [[(int)Script.Type.AreaOpenNum, var districts, ..]] => districts < Worlds.Instance.Main.GetSystem<AreaSystem>().CountExploredArea(),
        _ => false,
    };

    /// <summary>Whether a talk belongs to a letter for a rank, or a number of districts, that the realm has passed already.</summary>
    internal static bool IsLate(int talk) => IsLate(Array.Find(Data.eventData, row => row?.execScript is { } script
        && Array.Exists(script, line => line is [(int)Script.Type.Talk, var said, ..] && said == talk))?.termScript);

    private int LatePause => Math.Min(LateInterval, Evening / Math.Max(1, checkingEventIds_[EVENT_CHECK_EVERY_FRAME]
        .Count(id => Data.eventData[id] is { isExecuted: false } row && IsLate(row.termScript))));

    /// <summary>
    /// The script of a letter. If the letter comes so late that the player knows its house already, the script leaves out everything known, and also its first
    /// words if nothing new comes with them.
    /// </summary>
    internal static int[][]? GetScript(EventData row)
    {
        if (row.execScript is not { } script || !IsLate(row.termScript) || !Array.Exists(script, IsKnownHouse)) return row.execScript;
        int[][] rest = Array.FindAll(script, line => !IsKnown(line));
        int end = Array.FindIndex(rest, line => line is [(int)Script.Type.Delay, >= DelayEvent.LongPause]);
        if (end < 0) end = rest.Length;
        return Array.Exists(rest[..end], line => line is not [(int)Script.Type.Talk or (int)Script.Type.Delay, ..]) ? rest : rest[end..];
    }

    private static bool IsKnownHouse(int[] line) => line is [(int)Script.Type.House, var house, ..] && Data.houseData[house].isFound;

    private static bool IsKnown(int[] line) => IsKnownHouse(line) || line is [(int)Script.Type.Building, var chip, ..] && Data.mapChipData[chip].isFound
        || line is [(int)Script.Type.Job, var job, ..] && !Data.jobData[job].isUnfound;

    /// <summary>Whether a letter can come now. Letters for a rank or a number of districts that the realm has already passed come one at a time.</summary>
    private bool IsItsTurn(EventData row)
    {
        if (row.isExecuted || !IsLate(row.termScript)) return true;
        if (late_ == null && loopCounter_ >= nextLate_) late_ = row;
        return row == late_;
    }
}
