/*
 * Runs the dates of couples from start to end. StartDate draws the result and the gain in
 * friendliness and stores both with an end time, so that nothing is left to chance later. Update
 * completes each date whose time is up, which pays out the gain and frees both residents, while
 * CancelDate frees them without it when the couple splits or a partner dies. A date refers to its
 * couple by id, so the couple is looked up anew through CoupleSystem and may be gone.
 */
using model.resident;

namespace ecs;

/// <summary>Couples on a date of three hours in real time. Chance decides its result at the start; the couple grows closer at the end.</summary>
public sealed partial class DateSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public const int REQUIRED_HOURS = 3;

    private const int Capacity = 3;
    private const int DatesSince = 172;

    /// <summary>What each result of a date adds to the friendliness, in percent: the least and the most.</summary>
    public static readonly int[][] ADDITIONAL_FRIENDLY_RATES =
    [
        Define.DATE_ADDITIONAL_FRIENDLY_RATE_ON_FAILURE,
        Define.DATE_ADDITIONAL_FRIENDLY_RATE_ON_NORMAL,
        Define.DATE_ADDITIONAL_FRIENDLY_RATE_ON_SUCCESS,
        Define.DATE_ADDITIONAL_FRIENDLY_RATE_ON_MEDIUM_SUCCESS,
        Define.DATE_ADDITIONAL_FRIENDLY_RATE_ON_BIG_SUCCESS,
    ];
    /// <summary>The lowest random number for each result of a date, the worst result first, in percent of the lowest number for a big success.</summary>
    private static readonly int[] ResultThresholds = [0, 33, 50, 75, 100];

    /// <summary>
    /// Kept out of the automatic serialization; SerializeExtra and DeserializeExtra carry it
    /// instead.
    /// </summary>
    [NotSerialized] private List<Date> dates_ = [];

    /// <summary>
    /// A live view, not a copy: starting or ending a date while looping over it breaks the loop,
    /// and loading puts a new list in its place.
    /// </summary>
    public IReadOnlyList<Date> dates => dates_;

    /// <summary>
    /// Clamped at 0 because neither StartDate nor loading enforces the capacity, and IsFull
    /// compares with exactly 0.
    /// </summary>
    public int RemainingCapacity => Math.Max(Capacity - dates_.Count, 0);

    public bool IsFull => RemainingCapacity == 0;

    public void Init(World world)
    {
        // Both events must end dates early: once the couple can't be found, CompleteDate returns
        // before it frees the residents, and they would stay in the dating state.
        world.AddEventHandler<DecouplingCoupleEventArgs>(EventType.DecouplingCouple, OnDecouplingCouple);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // The index moves on only past a running date, since CompleteDate removes its date and the
        // next one slides into the same place.
        for (int i = 0; i < dates_.Count;)
            if (dates_[i].RemainingTimeMillis < 1) CompleteDate(dates_[i]);
            else i++;
    }

    /// <summary>The caller has asked <see cref="IsFull"/> and <see cref="CanDate(Couple)"/>.</summary>
    public void StartDate(Couple couple)
    {
        Entity resident1 = couple.Resident1!, resident2 = couple.Resident2!;
        int rank = GetMatch(couple), rising = GetRise(couple);
        // Scales the thresholds so that the last one leaves just the big-success rate above it.
        // With a rate of 20 they become 0, 26, 40, 60 and 80; a draw of 45 then gives result 2,
        // the last threshold not above it.
        int[] thresholds = Array.ConvertAll(ResultThresholds, value => (100 - Define.DATE_BIG_SUCCESS_RATES[rank]) * value / 100);
        int drawn = Random.Rand(100);
        int result = Math.Max(Array.FindLastIndex(thresholds, threshold => threshold <= drawn), 0);
        int additional = Random.Rand(ADDITIONAL_FRIENDLY_RATES[result][0], ADDITIONAL_FRIENDLY_RATES[result][1]);
        if (Config.DEBUG)
            Log.Info($"[デート] rates: {{ {string.Join(", ", thresholds)} }}, rate: {drawn}, result: {result}"
                + $"({Define.DATE_RESULT_TEXTS[result]}), friendlyRisingRate: {rising}, additionalFriendlyRate: {additional}");
        // The end is a point in time, not a countdown, and the gain is fixed here, so later
        // changes of job or skill don't affect it.
        dates_.Add(new Date(couple.Id, result, rising, additional, AppData.GetTimeMillis() + Lib.ConvertHourToMillis(REQUIRED_HOURS)));
        StartResidentDatingState(resident1);
        StartResidentDatingState(resident2);
    }

    /// <summary>
    /// Affinity 50 to 69 gives rank 1, 85 gives 3 and 100 gives 5, so the tables indexed by rank
    /// need an entry 5. Both partners must be present.
    /// </summary>
    private static int GetMatch(Couple couple) => FamilySystem.ConvertAffinityToRank(
        FamilySystem.GetAffinity(FamilySystem.SearchJobPair(couple.Resident1!.human.job, couple.Resident2!.human.job)));

    /// <summary>The friendliness that each date of a couple brings, in percent; the date's result adds to it.</summary>
    private static int GetRise(Couple couple) => Define.DATE_FRIENDLY_RISING_VALUES[GetMatch(couple)]
        + (int)MathF.Round((GetFriendlySkillValue(couple.Resident1!) + GetFriendlySkillValue(couple.Resident2!)) / 10f);

    /// <summary>By how many percent a date can raise the couple's friendliness: after a bad one, and after the best that these two can have.</summary>
    internal static (int Least, int Most) GetGain(Couple couple)
    {
        // Where the big-success rate is 0, the last threshold in StartDate stays at 100, so the
        // medium success counts as the best result.
        int rise = GetRise(couple), best = Define.DATE_BIG_SUCCESS_RATES[GetMatch(couple)] > 0 ? Date.RESULT_BIG_SUCCESS : Date.RESULT_MEDIUM_SUCCESS;
        return (rise + ADDITIONAL_FRIENDLY_RATES[0][0], rise + ADDITIONAL_FRIENDLY_RATES[best][1]);
    }

    /// <summary>The friendliness stays as it is.</summary>
    public bool CancelDate(Date date)
    {
        // A couple that can't be found doesn't keep the date from being removed. The return value
        // tells whether the date was still in the list.
        if (SearchCouple(date) is { } couple) FinishDatingStates(couple);
        return dates_.Remove(date);
    }

    /// <summary>
    /// Doesn't check the time, so a call before the end finishes the date at once with the result
    /// drawn at its start.
    /// </summary>
    public void CompleteDate(Date date)
    {
        // Removed before the lookup, so that a date without a couple goes too; otherwise Update
        // would meet it again forever.
        dates_.Remove(date);
        if (SearchCouple(date) is not { } couple) return;
        CoupleSystem.ChangeFriendlyValue(couple, date.TotalFriendlyRate * Couple.FRIENDLY_RATE_SCALE);
        FinishDatingStates(couple);
        apdat_.Push(SubForm.CreateDateResult(date)!);
    }

    public static void StartResidentDatingState(Entity resident)
    {
        resident.ai.priorityState = resident.ai.nextState = HumanComponent.STATE_DATING;
        resident.human.FlagOn(HumanComponent.FLAG_DATE);
    }

    public static void FinishResidentDatingState(Entity? resident)
    {
        // A partner may have died or be missing, and the other one must still be freed.
        if (resident.IsNullOrDestroyed()) return;
        AISystem.ComeBack(resident, HumanComponent.STATE_DATING);
        resident.human.FlagOff(HumanComponent.FLAG_DATE);
    }

    public Date? SearchDate(Couple couple) => dates_.Find(date => date.CoupleId == couple.Id);

    public bool IsDating(Couple couple) => SearchDate(couple) != null;

    public bool IsDating(Entity resident) =>
        dates_.Exists(date => SearchCouple(date) is { } couple && (couple.Resident1 == resident || couple.Resident2 == resident));

    public bool CanDate(Couple couple) => !IsDating(couple) && CanDate(couple.Resident1!) && CanDate(couple.Resident2!);

    public static bool CanDate(Entity resident) =>
        !Occupation.HasPost(resident)
        && !resident.human.Check(HumanComponent.FLAG_DATE | HumanComponent.FLAG_SURVEY | HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_CONQUEST);

    /// <summary>
    /// Only works out the price, from whole seconds with the fraction dropped; it neither charges
    /// it nor ends the date.
    /// </summary>
    public static int CalcCostToCompleteDateImmediately(Date date) =>
        Lib.CalcTimeShorteningCost((int)date.RemainingTimeSeconds, Define.DATE_SKIP_COST_RATE);

    public void OnDecouplingCouple(DecouplingCoupleEventArgs args)
    {
        if (SearchDate(args.Couple) is { } date) CancelDate(date);
    }

    public void OnHumanDied(HumanDiedEventArgs args)
    {
        // Loops over a copy because CancelDate removes from the list. A partner who is missing or
        // already destroyed counts as gone too, whoever has died now.
        foreach (Date date in dates_.ToArray())
            if (SearchCouple(date) is { } couple && (IsGone(couple.Resident1) || IsGone(couple.Resident2)))
                CancelDate(date);

        bool IsGone(Entity? partner) => partner == args.Human || partner.IsNullOrDestroyed();
    }

    public override void SerializeExtra(OutputStream stream) => StreamUtil2.WriteList(stream, dates_);

    /// <summary>
    /// A save without dates must not be read from here, or the bytes of whatever follows would be
    /// taken for the list.
    /// </summary>
    public override void DeserializeExtra(InputStream stream) =>
        dates_ = apdat_.SaveHolds(DatesSince) ? StreamUtil2.ReadList<Date>(stream) ?? [] : [];

    /// <summary>
    /// 0 without a skill component or without this skill, so GetRise can add up both partners: 15
    /// and 10 give 2.5 percent, which MathF.Round takes to the even 2.
    /// </summary>
    internal static int GetFriendlySkillValue(Entity resident) =>
        resident.skill?.SearchSkillTypeOf(SkillData.TYPE_FRIENDLY_RATE_UP)?.value ?? 0;

    private Couple? SearchCouple(Date date) => world_.GetSystem<CoupleSystem>().SearchCoupleById(date.CoupleId);

    private static void FinishDatingStates(Couple couple)
    {
        FinishResidentDatingState(couple.Resident1);
        FinishResidentDatingState(couple.Resident2);
    }
}
