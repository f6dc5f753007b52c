/*
 * Keeps a list of running surveys, each tied to a map cell and a finish time, and carries them
 * from departure to return. StartSurvey decides the results and adds the entry; Update and
 * DrawDynamic then only show it as a tent and a button with a countdown. Nothing ends by itself:
 * OnButtonTouch finds the survey by its cell and either offers to shorten the wait or calls
 * CompleteSurvey and drops the entry. End, which frees the surveyor and the survey rows, runs only
 * in the callback of the result form.
 */
using model.survey;
using resource;

namespace ecs;

/// <summary>Residents who survey places. What they'll find is decided at random when they set out, and shown when the player takes down their tent.</summary>
public sealed class SurveySystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    /// <summary>Older saves hold no surveys.</summary>
    private const int SurveysSince = 140;

    /// <summary>
    /// Left out of the normal serialization because SerializeExtra and DeserializeExtra write and
    /// read the list themselves.
    /// </summary>
    [NotSerialized] private readonly List<Survey> runningSurveys_ = [];
    [NotSerialized] private int loopCounter_;

    /// <summary>
    /// Hands out the list itself, not a copy, so a caller that loops over it must not start or
    /// complete a survey meanwhile.
    /// </summary>
    public IReadOnlyList<Survey> runningSurveys => runningSurveys_;

    public int runningSurveysCount => runningSurveys_.Count;

    public void Init(World world) => world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public void StartSurvey(SurveyData[] surveyDatas, Entity surveyor, Location location)
    {
        long now = AppData.GetTimeMillis();
        // The durations add up, since one surveyor does all the surveys in a row: 600 s and 900 s
        // end 1500 s from now, which is now + 1,500,000 ms. Summing as long keeps the later
        // multiplication by 1000 from overflowing.
        long seconds = surveyDatas.Sum(data => (long)data.GetAdditionTimeSeconds());
        // Only the ids of the rows are handed over; CompleteSurvey looks the rows up again in
        // Data.surveyData.
        runningSurveys_.Add(new Survey(Array.ConvertAll(surveyDatas, data => data.id), surveyor, now + seconds * 1000, location));
        foreach (SurveyData data in surveyDatas)
        {
            // Uses the surveyor's values at departure, so what changes about them during the
            // survey no longer affects the outcome.
            data.DecideResult(Param.GetValue(surveyor, Param.Love), surveyor.human.jobGroup);
            data.ChangeSubState(SurveyData.SubState.Running);
            // The cooldown counts from the departure, not from the end of the survey.
            data.cooldownFinishTimeMillis = now + data.cooldownTimeSeconds * 1000L;
        }
        surveyor.ai.priorityState = surveyor.ai.nextState = HumanComponent.STATE_SURVEYING;
        surveyor.human.FlagOn(HumanComponent.FLAG_SURVEY);
        apdat_.frmGame_?.ChangeState(GameForm.STATE_MAIN);
        apdat_.Show(SubForm.CreateDeparture(SubForm.DEPARTURE_MODE_SURVEY, [surveyor], null));
    }

    /// <summary>Shows what came of a survey; the surveyor is free once the player has seen it.</summary>
    public void CompleteSurvey(Survey survey)
    {
        // Does not take the survey off the running list; the caller has to do that, as
        // OnButtonTouch does.
        SurveyData[] datas = Array.ConvertAll(survey.DataIds ?? [], id => Data.surveyData[id]);
        Entity? surveyor = survey.Surveyor is { isDestroyed: false } alive ? alive : null;
        var result = new SurveyResult(survey);
        apdat_.Push(SubForm.CreateSurveyResult(result), _ =>
        {
            // Must come after the SurveyResult has been built, because it resets the rows'
            // results.
            End(datas, surveyor);
            // After a survey without rewards the report has said enough: no scene of the return follows.
            if (surveyor.IsAlive() && Array.Exists(result.Details, detail => detail.CanEarnReward)) apdat_.Show(SubForm.CreateReturnFromSurvey(surveyor!));
        });
    }

    /// <summary>The rewards fly out of the cell; the surveyor fetches the last one.</summary>
    public void GiveRewards(SurveyResult result)
    {
        Entity? surveyor = result.Surveyor is { isDestroyed: false } alive ? alive : null, last = null;
        foreach (SurveyResult.Detail detail in result.Details)
        {
            if (!detail.CanEarnReward) continue;
            SurveyData row = Data.surveyData[detail.DataId];
            row.AddSuccessCount();
            // Each reward is thrown, but only the last is remembered: if the first and third of
            // three details earn one, the surveyor reserves the third's.
            last = ThrowReward(row.rewardTreasureId, result.Location, surveyor);
        }
        if (last is not { hasGatherable: true } || surveyor == null) return;
        surveyor.ai.bl.Set(BKL.GATHERABLE_ENTITY_ID, last.id);
        last.gatherable.Reserve(surveyor);
    }

    /// <summary>
    /// Turns the cell into world coordinates, throws the treasure from there and, if the surveyor
    /// lives in an existing town, assigns it to that town.
    /// </summary>
    private Entity ThrowReward(int treasureId, Location location, Entity? surveyor)
    {
        Entity treasure = world_.CreateTreasure(location.x * world_.map.stepX, 0, location.y * world_.map.stepZ, treasureId);
        ConquestParty.Throw(treasure);
        if (treasure.hasGatherable && surveyor is { hasResident: true } && surveyor.resident.town is { isDestroyed: false } town)
            treasure.gatherable.town = town;
        return treasure;
    }

    public Survey? SearchSurvey(int xi, int yi) => runningSurveys_.Find(survey => survey.Location.x == xi && survey.Location.y == yi);

    public Survey? SearchSurvey(Entity surveyor) => runningSurveys_.Find(survey => survey.SurveyorEntityId == surveyor.id);

    /// <summary>
    /// The cast to uint covers both bounds in one comparison: -1 becomes 4294967295 and gives null,
    /// just like an index past the end.
    /// </summary>
    public Survey? GetRunningSurvey(int index) => (uint)index < (uint)runningSurveys_.Count ? runningSurveys_[index] : null;

    public bool AnySurveyCompleted() => runningSurveys_.Exists(IsComplete);

    /// <summary>In glints.</summary>
    public static int CalcCostToCompleteImmediately(Survey survey) =>
        Lib.CalcTimeShorteningCost(survey.RemainingTimeSeconds, Define.SURVEY_SKIP_COST_RATE);

    /// <summary>
    /// The check for a houseowner has to come first, as the land is read without a null check
    /// afterwards. Find stops at the first surveyable piece of furniture, so that one alone
    /// decides.
    /// </summary>
    public static bool IsLivingInAvailableSurveyRoom(Entity resident) =>
        LandSystem.IsHouseowner(resident)
        // Who is in a party fights first: the others wait for them.
        && !resident.human.Check(HumanComponent.FLAG_CONQUEST)
        && resident.resident.land!.land.furnitures.Find(e => e.facility?.data.Check(FacilityData.FLAG_SURVEYABLE) ?? false) is { isDestroyed: false } room
        && !room.facility.isUseCountLocked;

    public bool NeedsUpdate(int frameCount) => enabled_ || IsChoosingPlace();

    /// <summary>Only shows the tents: a survey that's over waits for the player.</summary>
    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        MapComponent map = world_.map;
        foreach (Survey survey in runningSurveys_)
        {
            (int x, int z) = (survey.Location.x * map.stepX, survey.Location.y * map.stepZ);
            Pos pos = AppData.ToScreenPos(world_, x, 0, z);
            if (!apdat_.IsInOffscreen(pos.x, pos.y - 30, 60, 30)) continue;
            int depth = world_.GetSystem<RenderSystem>().calcDepth(x, 0, z, survey.Location.x, survey.Location.y, map.width, 20, 0);
            // Frame 1 is shown from hour 6 up to and including hour 18, frame 0 in the other
            // hours.
            apdat_.InsertZSortObject(
                AppData.RSRES_GAME, depth, ResGame.SurveyTent, apdat_.GetHour() is >= 6 and <= 18 ? 1 : 0, pos.x, pos.y);
        }
    }

    public bool NeedsDrawDynamic() => enabled_ || IsChoosingPlace();

    public void DrawDynamic(Graphics g)
    {
        MapComponent map = world_.map;
        foreach (Survey survey in runningSurveys_)
        {
            Pos pos = AppData.ToScreenPos(world_, survey.Location.x, survey.Location.y, map.stepX, map.stepZ);
            if (!apdat_.IsInOffscreen(pos.x - 25, pos.y - 20, 50, 46)) continue;
            // Moves the button by one pixel every ten updates: counts 0 to 9 add 0, 10 to 19 add
            // 1.
            int y = pos.y - 20 + loopCounter_ / 10 % 2;
            // The last two of the six option values are the survey's cell. OnButtonTouch reads
            // them at indexes 4 and 5, so their places must match.
            apdat_.resGame.DrawTouchButton(
                g, GameView.ID_BUTTON, pos.x, y, ResGame.SurveyButton, IsComplete(survey) ? 1 : 0, ButtonIds.Survey,
                Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM, dynamic: true,
                option: TouchOption.Create([AppData.RSRES_GAME, ResGame.SurveyButton, 0, 0, survey.Location.x, survey.Location.y]).Margin(5, 5, 5, 5),
                alignment: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
            if (!IsComplete(survey))
                apdat_.resCom.DrawNum(
                    g, Lib.TimeToString((int)survey.RemainingTimeSeconds), pos.x + 3, y - 25, ResCom.DigitsClock,
                    Graphics.ANCHOR_CENTER | Graphics.ANCHOR_TOP);
        }
    }

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, runningSurveys_.Count);
        foreach (Survey survey in runningSurveys_) StreamUtil.WriteObject(stream, survey);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        runningSurveys_.Clear();
        // Returns before reading anything, since an older save has no count here and the read
        // would eat bytes that belong to other data. The list is already cleared by then, so no
        // survey of a previous game remains.
        if (!apdat_.SaveHolds(SurveysSince)) return;
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
            if (StreamUtil.ReadObject<Survey>(stream) is { } survey) runningSurveys_.Add(survey);
    }

    private static bool IsComplete(Survey survey) => survey.RemainingTimeMillis < 1;

    /// <summary>The tents stay in sight while the player picks a place for another expedition.</summary>
    private static bool IsChoosingPlace() => apdat_.frmGame_?.state_ == GameForm.STATE_DISPATCH;

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: ButtonIds.Survey, option.args: { Length: >= 6 } args } }
            || SearchSurvey(args[4], args[5]) is not { } survey)
            return;
        if (IsComplete(survey))
        {
            CompleteSurvey(survey);
            // Removed right away rather than in the callback, so the tent vanishes and the same
            // survey can't be completed twice.
            runningSurveys_.Remove(survey);
            return;
        }
        apdat_.Show(SubForm.MakeTimeShorteningDialog(
            Language.LT("<0>を<br>すぐに完了します", Language.LT("調査")), CalcCostToCompleteImmediately(survey), () => (int)survey.RemainingTimeSeconds, () =>
            {
                // Puts the finish far in the past, so IsComplete becomes true. The survey stays on
                // the list, and the next touch of its button opens the result.
                survey.FinishTimeMillis = 1;
                apdat_.ReserveAutoSave();
            }));
    }

    private void End(SurveyData[] datas, Entity? surveyor)
    {
        // The rows are released even when the surveyor no longer exists; otherwise they would stay
        // in the Running state.
        foreach (SurveyData data in datas)
        {
            data.ResetResult();
            data.ChangeSubState(SurveyData.SubState.Idling);
        }
        if (!surveyor.IsAlive()) return;
        InfoSystem.AddPopup(world_, Language.LT("<0>さん 調査完了", surveyor.human.name));
        AISystem.ComeBack(surveyor, HumanComponent.STATE_SURVEYING);
        surveyor.human.FlagOff(HumanComponent.FLAG_SURVEY);
    }
}
