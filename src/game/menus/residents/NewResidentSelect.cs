/*
 * Lets the player pick a job and one of two drafted people for it, then hands that person to the
 * hiring screen. OnInit builds two draft entities for each recruitable job, and the list, the
 * figures and the hiring all find them by position in candidates_. OnUpdate first offers other
 * ways of finding somebody, if there are any, then deals with the list and the keys. After a visit
 * to the job shop or the lottery OnInit runs again, so it has to clear what an earlier run left.
 * OnFinish destroys the drafts.
 */
using game.gacha;

namespace form;

/// <summary>Who shall come to a town: a man or a woman of each job. select_ is the job.</summary>
[Menu(SubForm.TYPE_NEW_RESIDENT_SELECT, Window = AppData.WINDOW_BASE)]
public sealed class NewResidentSelect(Entity town) : SubForm
{
    private const int FirstFrames = 7;

    private static readonly int candidateFrame_ = Graphics.GetColorOfRGB(180, 125, 100), countBorder_ = Graphics.GetColorOfRGB(255, 163, 125),
        countFill_ = Graphics.GetColorOfRGB(61, 25, 9), rightsBorder_ = Graphics.GetColorOfRGB(160, 119, 40),
        rightsFill_ = Graphics.GetColorOfRGB(248, 255, 209);

    /// <summary>
    /// Two entries for each row, gender 0 and then gender 1. The drafts belong to this menu, which
    /// has to destroy them.
    /// </summary>
    internal List<Entity> candidates_ = [];
    private readonly Entity town_ = town;
    /// <summary>
    /// Whether grown-up children or people who have left another town wait to move in. If so, the player is first asked whether to take one of them.
    /// </summary>
    private bool hasOtherWays_;
    private int realmPopulation_;
    /// <summary>Whom the guide asks for. A hand points at that row.</summary>
    private JobData? wantedJob_;
    /// <summary>
    /// Residents of this town by job, with the job's id as the index.
    /// </summary>
    private int[] townJobCounts_ = [];

    /// <summary>
    /// The choice is kept in the inherited value1_, so other uses of that field here would change
    /// who is shown.
    /// </summary>
    private int ShownGender { get => value1_; set => value1_ = value; }
    /// <summary>
    /// Row 3 with gender 1 gives entry 7. This needs a filled list and a gender of 0 or 1.
    /// </summary>
    private Entity Candidate => candidates_[ShownGender + 2 * select_];

    /// <summary>
    /// Sets up the screen from nothing, also on a return from the shop or the lottery: the choice
    /// goes back to the first row, and the question about other ways can come up again.
    /// </summary>
    protected override void OnInit()
    {
        Entity town = town_;
        (select_, ShownGender) = (0, 0);
        hasOtherWays_ = TownSystem.IsAnybodyWaiting(world_);
        realmPopulation_ = RealmSystem.GetResidents(world_, includeFriend: false).Count;
        // The guide's wish comes before a job that's merely new. With neither this is null, which
        // matches no job, so the first sort key below changes nothing.
        wantedJob_ = world_.GetSystem<TutorialSystem>().wantedJob ?? FindNewJob();
        // Destroys the drafts of an earlier run before new ones are added. On the first run the
        // list is empty and nothing happens.
        OnFinish();
        // True sorts before false here, so the wanted job leads, then found jobs, then those with
        // rights left. The sort is stable, and equal jobs keep the order of the table.
        foreach (JobData job in Data.jobData.Where(job => job is { isRecruitable: true }).OrderByDescending(job => job == wantedJob_)
                     .ThenByDescending(job => job.isFound).ThenByDescending(job => job.recruitChancesNum > 0))
            for (int gender = 0; gender < 2; gender++)
                candidates_.Add(world_.CreateHuman(0, 0, 0, Direction.RIGHT, job.id, gender, townEntity: town, isDraft: true).AddInvisible());
        townJobCounts_ = new int[Data.jobData.Length];
        foreach (Entity resident in TownSystem.GetResidents(world_, town, inFrined: false)) townJobCounts_[resident.human.jobId]++;
        int count = candidates_.Count / 2;
        ShowList(NewResidentSelect_DrawScrollListElement, count, width: 103, height: 26, area: 78, lines: 3, columns: 2);
    }

    /// <summary>The last job in the table that's still marked as new and of which somebody can be called. Null for none, and before rank 2.</summary>
    private JobData? FindNewJob() => apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] < 2 ? null
        : Array.FindLast(Data.jobData, job => job is { isRecruitable: true, isFound: true, new_: true, recruitChancesNum: > 0 });

    /// <summary>
    /// Leaves an empty list behind, so a second call doesn't destroy the same entities twice.
    /// </summary>
    protected override void OnFinish()
    {
        foreach (Entity candidate in candidates_) candidate.Destroy();
        candidates_ = [];
    }

    protected override void OnUpdate()
    {
        // Input is ignored during the first frames, and the question about other ways waits as
        // well.
        if (loopCounter_ < FirstFrames) return;
        if (hasOtherWays_)
        {
            // Cleared before the push, or the question would come up again on the next update
            // after the player returns.
            hasOtherWays_ = false;
            apdat_.Push(CreateNewResidentFindingWaySelect(town_), result =>
            {
                if (result == OtherMenu) Pop();
            });
            return;
        }
        // The row and the gender are settled before the hiring key is read, so Candidate is the
        // person chosen in this same frame.
        UpdateList(ref select_);
        if (canvas_.CheckKeyRepeat(Canvas.KEY_USER1)) ShownGender = 0;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_USER2)) ShownGender = 1;
        // KEY_USER4 leads to the shop if a job is on offer, otherwise to the lottery. Whatever the
        // result, OnInit then rebuilds the list, since the order of rows depends on found jobs and
        // rights.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) Welcome(Candidate);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER4))
            apdat_.Push(JobData.FindOffer(world_) != null ? CreateJobShopList() : CreateGachaCountSelect((int)GachaType.Job), _ => OnInit());
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>
    /// Checks that the job is found before it looks at the rights, so a job with neither brings up
    /// the event for an unfound job.
    /// </summary>
    private void Welcome(Entity candidate)
    {
        JobData job = candidate.human.job;
        if (!job.isFound) apdat_.ExecEvent(AppData.EVENT_JOB_UNFOUND);
        else if (job.recruitChancesNum < 1) apdat_.ExecEvent(AppData.EVENT_NO_RECRUIT_CHANCE);
        else
            apdat_.Push(CreateNewResident(candidate, town_, NEW_RESIDENT_MODE_NORMAL), result =>
            {
                // NewResident answers 0 after a successful hire. It hires a clone, so the draft
                // stays here for OnFinish to destroy.
                if (result != 0) return;
                job.new_ = false;
                Pop();
            });
    }

    // Drawing

    /// <summary>One of two people to choose from.</summary>
    public void DrawNewResidentSelectChara(Graphics g, int x, int y, int gender, bool selected, Action<int, int> drawChara)
    {
        // The person who isn't chosen is blended into the background. The mode covers the sign and
        // the figure, and has to be popped under the same condition.
        if (!selected) g.PushRenderMode(Graphics.OP_ADD, 128, 127);
        apdat_.resCom.DrawSeb(g, x + 3, y - 48, ResCom.GenderSign, gender);
        drawChara(x, y);
        if (!selected) g.PopRenderMode();
        GameView.AddTouch(g, GameView.ID_DLGSEL, x - 12, y - 30, 24, 30, GameView.VALUE_1 | gender, TouchOption.Create().Margin(35, 35, 20, 0));
    }

    public void DrawNewResidentSelectChara(Graphics g, JobData job, int x, int y, int gender, bool selected) =>
        DrawNewResidentSelectChara(g, x, y, gender, selected,
        (cx, cy) => DrawHuman(g, job, gender, cx, cy, 0, selected ? ResChara.ArmedWalk : ResChara.ArmedWait, Direction.RIGHT, frame: loopCounter_));

    protected override void OnDraw(Graphics g)
    {
        JobData job = Candidate.human.job;
        DrawWindow(g, LT("誰を仲間にしますか"), WINDOW_FLAG_CLOSE);
        g.FillRect(2, 27, 232, 80, candidateFrame_);
        apdat_.resCom.DrawSeb(g, 3, 28, ResCom.MeetingGround);
        Lib.FillBox2(g, 4, 29, 60, 14, countBorder_, countFill_);
        g.PushFont(10);
        // Counts the newcomer in: with 12 residents it shows 13.
        g.DrawString2(LT("<0>人目", realmPopulation_ + 1), 34, 36, Centre, Lib.WHITE);
        g.PopFont();
        if (apdat_.CheckStartFlag(AppData.StartFlag.GachaStart)) DrawJobSearch(g);
        Lib.FillBox2(g, 192, 27, 42, 12, rightsBorder_, rightsFill_);
        g.PushFont(SmallFont);
        g.DrawString2(LT("権利"), 194, 33, LeftMiddle, AppData.ColorBlack);
        g.DrawString2(LT("<0>回", job.recruitChancesNum), 232, 33, RightMiddle, AppData.ColorBlack);
        g.PopFont();
        g.PushFont(Math.Max(9, SmallFont));
        g.SetColor(Lib.WHITE);
        // An unfound job shows neither its name nor its people; the text further down says that it
        // hasn't been found.
        if (job.isFound)
        {
            g.DrawStringBold(Candidate.human.jobName, 148, 31, AppData.ColorBlack, Graphics.ANCHOR_CENTER);
            // The two stand at x 124 and 172, on either side of the name centred at 148.
            for (int gender = 0; gender < 2; gender++) DrawNewResidentSelectChara(g, job, 124 + 48 * gender, 90, gender, ShownGender == gender);
            DrawArrowLR(g, 75, 100, 88, Graphics.ANCHOR_MIDDLE, 0, 0, offsetX: 30, touch: false);
        }
        g.DrawStringBold(job.isFound ? Language.JoinLines(job.explain) : LT("まだ発見されていません"), 118, 99, AppData.ColorBlack, Centre);
        g.PopFont();
        DrawScrollList(g, 14, 109);
        // This button stands at the side: in the middle it would appear under the player's finger or pointer, and be pressed by mistake.
        DrawKeyButton(g, LT("仲間にする"), 17, 190, Canvas.KEY_USER3);
    }

    protected override bool OnTouch(TouchEvent e)
    {
        // A touch on another job shows its man or its woman, by chance. With keys the player has already chosen which.
        if (!view_.IsTouchedByKey && e is { type: TouchEvent.TYPE_DOWN, component.id: GameView.ID_LIST }) ShownGender = Random.Rand(2);
        return true;
    }

    private void DrawJobSearch(Graphics g)
    {
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 4, 45, ResCom.JobLotteryButton, 0, GameView.VALUE_KEY | KEY_BIT_USER4, TopLeft);
        g.PushFont(SmallFont);
        DrawInk(g, LT("職業を探す"), 34, 58, Centre);
        g.PopFont();
    }

    private void NewResidentSelect_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        // Both people of a pair have the same job, so the first of them is enough.
        JobData job = candidates_[2 * index].human.job;
        bool hasChance = job.recruitChancesNum > 0;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.JobRow, index == select_ ? 1 : 0);
        g.PushFont(6);
        g.DrawString2(LT("#<0>", index + 1), x + 5, y + 6, TopLeft, hasChance ? AppData.ColorBrown : Lib.WHITE);
        g.PopFont();
        DrawMiniStars(g, x + 4, y + 15, job.jobRank - 1, TopLeft);
        if (job.isFound)
        {
            // Latin names are set against the right edge, the others start at the left, Korean
            // ones 4 pixels earlier.
            int left = Latin() ? x + 96 : Ko() ? x + 20 : x + 24, anchor = Latin() ? TopRight : TopLeft;
            g.PushFont(10);
            g.SetColor(hasChance ? Lib.WHITE : Lib.BLACK);
            if (hasChance) DrawInk(g, job.name, left, y + 4, anchor);
            else g.DrawString2(job.name, left, y + 4, anchor);
            g.PopFont();
            g.PushFont(9);
            g.DrawString2(LT("街に<0>人", townJobCounts_[job.id]), x + 95, y + 16, TopRight, hasChance ? AppData.ColorSilver : Lib.BLACK);
            g.PopFont();
        }
        else apdat_.resCom.DrawSebEx(g, x + 51, y + 13 + Bob, ResCom.Padlock, frame: -1, anchor: Centre);
        if (job == wantedJob_) apdat_.resCom.DrawSeb(g, x + 24, y + 10, ResCom.TutorialHand, loopCounter_);
        // Drawn last, so that it darkens the whole row, with the padlock and the guide's hand.
        if (!hasChance) Lib.FillAlpha(g, Lib.BLACK, x, y, 102, 27);
    }
}
