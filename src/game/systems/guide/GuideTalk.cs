namespace ecs;

/// <summary>What the guide says now, of the step that runs or else of her advice, and where a touch on it leads.</summary>
internal sealed partial class GuideTalk : GuideEyes
{
    /// <summary>The id of the guide's words when they are advice. Words that explain a step have the step's id.</summary>
    public const int AdviceId = 0xFFFF;

    private const int ComfortFrames = 600, ComfortPauseFrames = 12000, QuietFrames = 6000;
    /// <summary>
    /// After ReadFrames frames her advice shrinks to three dots, so that it no longer covers a piece of the town. If the same advice comes again within
    /// ToldFrames frames after that, it appears as three dots at once.
    /// </summary>
    private const int ReadFrames = 600, ToldFrames = 12000;
    /// <summary>Up to this rank of the best town she comforts players when somebody has fallen. Later only a notice tells of it.</summary>
    private const int ComfortedRanks = 10;
    /// <summary>Somebody who has fallen was alone if no other explorer or fighter was within so many cells.</summary>
    private const int Companions = 12;

    /// <param name="Id">Of the step, or <see cref="AdviceId"/>.</param>
    internal readonly record struct Speech(string Text, int Id, bool CanClose);

    private readonly GuideSteps steps_;
    private readonly GuideWay way_;
    /// <summary>The step that runs.</summary>
    private TutorialData? step_;
    private Advice? advice_;
    /// <summary>Whether what the step asks for is placed, and waits for its builders.</summary>
    private bool isBeingBuilt_;
    private bool isShort_;
    /// <summary>Frames for which new advice still appears as three dots.</summary>
    private int quietFrames_;
    private int frames_, shownSince_;
    /// <summary>For each subject of her advice that the player has had time to read: the frame until which it appears as three dots.</summary>
    private readonly Dictionary<string, int> told_ = [];
    /// <summary>A touch on a step's short reminder brings its full words back.</summary>
    private bool isExplainedAgain_;
    /// <summary>The last step that the player has closed before it was done.</summary>
    private TutorialData? closedStep_;
    /// <summary>
    /// What the guide said when a touch on her words last opened a menu or pointed out a building. A second touch on the same words does neither.
    /// </summary>
    private string? opened_;
    /// <summary>For how long she speaks of somebody who fell.</summary>
    private int comfortFrames_;
    private string hurtName_ = "";
    private bool wasAlone_;
    /// <summary>Frames until she may comfort the player again: people fall often, and what she wants the player to do matters more.</summary>
    private int comfortPause_;

    public GuideTalk(World world) : base(world)
    {
        steps_ = new GuideSteps(world);
        way_ = new GuideWay(world);
        Advisor = new GuideAdvice(world, steps_);
        world.AddEventHandler<Entity>(EventType.Wound, OnWound);
    }

    public GuideAdvice Advisor { get; }

    public bool IsSpeaking => step_ != null || comfortFrames_ > 0 || advice_ != null || ClosedStep != null;

    private bool IsUrgent => Advisor.IsUrgent;

    public void Begin(TutorialData? step)
    {
        step_ = step;
        if (step != null) (advice_, isExplainedAgain_) = (null, false);
    }

    /// <summary>The step of which she speaks.</summary>
    public TutorialData? SpokenStep => step_ == null || IsUrgent ? null : steps_.GetSpoken(step_);

    // What the step or the advice is about

    public MapChipData? WantedChip => SpokenStep is { } step ? steps_.GetChip(step) : advice_?.Chip;

    /// <summary>The building that is pointed out in the list of buildings. Null once it has been placed, as it only waits for its builders then.</summary>
    public MapChipData? PointedChip => WantedChip is { } chip && !steps_.IsBeingBuilt(SpokenStep, chip) ? chip : null;

    public JobData? WantedJob => step_ != null ? steps_.GetJob(step_) : null;

    /// <summary>The kind of sign on the map that she speaks of: its touch value, or the upper half of it.</summary>
    public int? WantedSign => advice_ != null ? advice_.Sign : SpokenStep is { } step ? steps_.GetSign(step) : null;

    /// <summary>The open menu that the step is about.</summary>
    public int? WantedMenu => SpokenStep is { } step && steps_.GetMenu(step) is { } menu && apdat_.IsMenuOpen(menu) ? menu : null;

    /// <summary>
    /// The menu at whose button she points. Null once the building that the step asks for has been placed, as it only waits for its builders then.
    /// </summary>
    public int? PointedMenu => isBeingBuilt_ ? null : WantedMenu;

    /// <summary>Whether the place that the guide speaks of lies outside the view. A touch on her words then leads there.</summary>
    /// <param name="touchable">Also true if the place is in the view, but hidden or at the view's edge.</param>
    public bool IsPlaceAway(bool touchable)
    {
        if (comfortFrames_ > 0 || isBeingBuilt_ && !IsUrgent) return false;
        if (SpokenPlace is var (xi, yi)) return !IsSeen(xi, yi);
        return advice_ == null && SpokenStep?.everyTouchScript is [[(int)Script.Type.CameraMoveFacility, var id, ..], ..]
            && !world_.GetSystem<FacilitySystem>().GetFacilityList().Any(e => e.facility.data.id == id && IsSeen(e.cell.xi, e.cell.yi));

        bool IsSeen(int xi, int yi) => touchable ? way_.CanBeTouched(xi, yi) : way_.IsInView(xi, yi);
    }

    private (int Xi, int Yi)? SpokenPlace => advice_ != null ? advice_.Place : SpokenStep is { } step ? steps_.FindPlace(step) : null;

    // What she says

    public void Frame()
    {
        Advisor.Frame();
        frames_++;
        if (comfortFrames_ > 0) comfortFrames_--;
        if (comfortPause_ > 0) comfortPause_--;
        if (quietFrames_ > 0) quietFrames_--;
    }

    /// <param name="isSaid">Whether all of the guide's present words have appeared.</param>
    public void LookAround(bool isSaid)
    {
        if (!isSaid) shownSince_ = frames_;
        string? last = GetSubject(advice_);
        advice_ = FindAdvice();
        isBeingBuilt_ = steps_.IsBeingBuilt(SpokenStep, WantedChip);
        // Advice counts as new only when its subject changes, not whenever its words do.
        if (GetSubject(advice_) is var subject && subject != last)
            (isShort_, shownSince_) = (!IsUrgent && (quietFrames_ > 0 || subject != null && told_.GetValueOrDefault(subject) > frames_), frames_);
        else if (subject != null && !isShort_ && !IsUrgent && frames_ - shownSince_ >= ReadFrames)
            (isShort_, told_[subject]) = (true, frames_ + ToldFrames);
    }

    /// <summary>What she would advise now.</summary>
    public Advice? FindAdvice() => Advisor.Find(step_);

    /// <summary>What tells whether advice is new: its sign, else its first line. The same sign in another town is nothing new.</summary>
    private static string? GetSubject(Advice? advice) => advice?.Sign?.ToString() ?? advice?.Text.Split("<br>")[0];

    private string Comfort => Language.LT(wasAlone_ ? "<0> fell.<br>Train, or go two by two." : "<0> fell.<br>Food and better gear help.", hurtName_);

    public Speech GetSpeech()
    {
        if (comfortFrames_ > 0) return Tell(Comfort);
        if (IsUrgent && advice_ != null) return Tell(isShort_ ? "..." : advice_.Text);
        if (isBeingBuilt_) return Tell(Language.LT(apdat_.IsNight() ? "That's the place! Builders<br>come when they're awake."
            : "That's the place! The<br>builders see to it."));
        if (step_ != null && steps_.GetNews(step_) is { } news) return Tell(news);
        if (advice_ == null && SpokenStep is { } step)
        {
            bool isFull = step.isFirstTouch || isExplainedAgain_;
            return new(Language.LT(isFull ? step.firstExplain : step.everyExplain) + steps_.GetProgress(step) + (isFull ? GetWayToSeeMore() : "")
                + GetWayToButtons(), step.id, CanClose: !step.isFirstTouch);
        }
        if (advice_ == null && ClosedStep is { } closed) return new("...", closed.id, CanClose: false);
        return new(isShort_ ? "..." : advice_?.Text ?? "", AdviceId, CanClose: !isShort_);

        static Speech Tell(string text) => new(text, AdviceId, CanClose: false);
    }

    /// <summary>Somebody has fallen: she comforts players who are new to that, and not each time.</summary>
    private void OnWound(Entity e)
    {
        bool isLate = apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] > ComfortedRanks;
        if (!e.hasHuman || comfortPause_ > 0 || isLate && !e.human.Check(HumanComponent.FLAG_DISPATCH)) return;
        comfortPause_ = ComfortPauseFrames;
        hurtName_ = e.human.name;
        wasAlone_ = !People.Any(other => other != e && IsOutWith(e, other));
        // In a grown realm explorers fall often, and the player doesn't look for them: a short notice is enough.
        if (isLate) InfoSystem.AddPopup(e.world, Comfort);
        else comfortFrames_ = ComfortFrames;
    }

    private static bool IsOutWith(Entity e, Entity other) =>
        other is { hasHuman: true, hasCell: true } && other.human.Check(HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_CONQUEST)
        && CellUtil.MeasureManhattanDistance(e.cell.xi, e.cell.yi, other.cell.xi, other.cell.yi) <= Companions;

    // What the player does with her words

    /// <summary>A touch on the words of a step turns them from short to full and back.</summary>
    public void TouchStep(TutorialData step)
    {
        isExplainedAgain_ = !step.isFirstTouch && !isExplainedAgain_;
        if (steps_.FindPlace(step) is { } place) way_.Show(place);
        else if (steps_.GetPadButton(step) == GachaSystem.ButtonValue) apdat_.Push(SubForm.CreateGachaTypeSelect());
    }

    public void TouchAdvice()
    {
        if (comfortFrames_ > 0) comfortFrames_ = 0;
        else if (isShort_) (isShort_, quietFrames_, shownSince_) = (false, 0, frames_);
        else if (ShowPlace() || OpenMenu()) return;
        else if (Advisor.CanBePassed) Advisor.PassOver();
        else isShort_ = true;
    }

    private bool ShowPlace()
    {
        if (SpokenPlace is not { } place) return false;
        string words = GetSpeech().Text;
        bool isPointedOut = opened_ != words && world_.GetSystem<FacilitySystem>().PointOut(place.Xi, place.Yi);
        if (isPointedOut) opened_ = words;
        return way_.Show(place) || isPointedOut;
    }

    /// <summary>
    /// Opens the menu that the guide's advice needs, but only once for each advice: if the player closes the menu without following the advice, the next
    /// touch on her words puts them away.
    /// </summary>
    private bool OpenMenu()
    {
        if (advice_ == null || opened_ == advice_.Text || advice_.OpenMenu() is not { } menu) return false;
        opened_ = advice_.Text;
        apdat_.Push(menu);
        return true;
    }

    /// <summary>Who closes her words doesn't want the next ones at once. They come as three dots.</summary>
    public void Close() => (isShort_, quietFrames_) = (true, QuietFrames);

    /// <summary>The player has closed the step before it was done.</summary>
    public void CloseStep(TutorialData step) => (closedStep_, quietFrames_) = (step, QuietFrames);

    /// <summary>
    /// The step that the player can take up again while no other step runs: the one that was closed, or the very first step as long as there's no town.
    /// </summary>
    public TutorialData? ClosedStep => step_ != null ? null
        : closedStep_ != null && !apdat_.CheckTerm(closedStep_.endTermScript, allowNoTerm: true) ? closedStep_
        : Towns.Length == 0 && !TutorialSystem.IsBeforeFirstStep ? Data.tutorialData[0] : null;

    /// <summary>Begins a step again, with its full words.</summary>
    public void Resume(TutorialData step)
    {
        Begin(step);
        isExplainedAgain_ = true;
    }
}
