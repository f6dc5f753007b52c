/*
 * Offers three jobs side by side and closes with the kind that was picked. OnUpdate moves select_
 * with the arrow keys and accepts a job only if FamilySystem finds no hindrance to it. OnDraw
 * reads the same select_ for the preview: the figure in its job clothes, the parameter levels and
 * the pointing finger. The buttons show either the job or what stands in its way.
 */
using game.gacha;
using model.resident;

namespace form;

/// <summary>
/// Chooses the job of a grown child: the father's, the mother's, or the one that both parents' jobs make together. select_ is the index of the
/// button; the result is one of Child.JOB_GROUP_TYPE_….
/// </summary>
[Menu(SubForm.TYPE_CHILD_JOB_SELECT, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class ChildJob(Child child) : SubForm
{
    // In the order of the buttons.
    private static readonly int[] jobs_ = [Child.JOB_GROUP_TYPE_FATHER, Child.JOB_GROUP_TYPE_PAIR, Child.JOB_GROUP_TYPE_MOTHER];

    /// <summary>
    /// Runs parallel to jobs_: one index picks both the kind and its label, so a change of order
    /// has to be made in both arrays.
    /// </summary>
    private static readonly string[] jobNames_ = ["父の職業", "組合せ職業", "母の職業"];
    private static readonly int band_ = Graphics.GetColorOfRGB(75, 30, 10);

    private readonly Child child_ = child;

    /// <summary>
    /// Starts on the first job that can be taken. FindIndex gives -1 if there is none, and Max
    /// turns that into 0 so that select_ remains a valid index.
    /// </summary>
    protected override void OnInit() => select_ = Math.Max(Array.FindIndex(jobs_, CanBecome), 0);

    private bool CanBecome(int kind) => FindHindrance(kind) == null;

    /// <summary>
    /// Null means that the job can be taken; otherwise the text is what the button shows in place
    /// of the job.
    /// </summary>
    internal string? FindHindrance(int kind) => FamilySystem.FindHindrance(child_, kind);

    /// <summary>Arrow keys choose the job that's shown.</summary>
    public override bool ShowsChoice(int id) => id == GameView.ID_DLGSEL;

    protected override void OnUpdate()
    {
        // Both directions wrap around. With three jobs, right from 2 gives 3 % 3 = 0, and left
        // from 0 gives (0 + 2) % 3 = 2; without the added length it would be -1, which is no
        // index.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) select_ = (select_ + 1) % jobs_.Length;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) select_ = (select_ + jobs_.Length - 1) % jobs_.Length;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && CanBecome(jobs_[select_])) Pop(jobs_[select_]);
    }

    protected override void OnDraw(Graphics g)
    {
        Child child = child_;
        int kind = jobs_[select_];
        DrawWindow(g, LT("職業の選択"));
        g.FillRect(3, 28, 230, 8, band_);
        apdat_.resCom.DrawSeb(g, 3, 36, ResCom.MeetingGround);
        if (FamilySystem.GetJob(child, kind) is { } job) DrawHuman(g, job, child.Gender, 49, 98, 0, ResChara.ArmedWait, Direction.RIGHT, frame: loopCounter_);
        DrawMiniStars(g, 49, 62, child.JobRank - 1, Centre);
        apdat_.resCom.DrawSebEx(g, 49, 45, ResCom.GenderSign, child.Gender, anchor: Centre);
        // The kind of job is also the index into the levels. If the array is too short for it, the
        // columns stay empty instead of failing.
        int[][] levels = child.InitParamLevels.Length > kind ? child.InitParamLevels[kind] : [];
        for (int i = 0; i < 3; i++)
        {
            // Each of the three columns keeps only the rows whose parameter, the first number of
            // the row, belongs to the set for that column.
            int[] shown = Param.GetMatchsParams(Param.Param3 + i);
            DrawParameterLevelList(g, 100 + 44 * i, 32, Array.FindAll(levels, level => shown.Contains(level[0])));
        }
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("職業を選んで下さい"), winW_ / 2, 107, Lib.BLACK, Centre);
        g.PopFont();
        for (int i = 0; i < jobs_.Length; i++)
            DrawJobSelectButton(g, LT(jobNames_[i]), FamilySystem.GetJobGroup(child, jobs_[i]), child.JobRank, 9 + 73 * i, 122, i, CanBecome(jobs_[i]));
        // Moves by the same 73 dots as the buttons, so it stands at x = 67, 140 or 213 for buttons
        // at 9, 82 and 155. Change the two steps together.
        apdat_.resCom.DrawSeb(g, 67 + 73 * select_, 180, ResCom.FingerPen, loopCounter_);
        DrawAssistCaption(g, LT("強い親同士の子供ほど強くなるかも"), 9, 198);
    }

    public void DrawJobSelectButton(Graphics g, string text, JobGroupData? jobGroup, int rank, int x, int y, int index, bool selectable)
    {
        // The + binds tighter than ??, so a hindrance replaces the grade and the job name
        // together. The rank has to be a valid index into the alphabet of ranks.
        string job = FindHindrance(jobs_[index]) ?? LT("<0>級", GachaPrize.RANK_ALPHABETS[rank]) + "<br>" + jobGroup?.name;
        // The render mode covers only the picture of the button. The text comes after the pop and
        // turns white instead.
        if (!selectable) g.PushRenderMode(Graphics.OP_REPL, 128, 127);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.JobChoiceButton);
        if (!selectable) g.PopRenderMode();
        int color = selectable ? Lib.BLACK : Lib.WHITE;
        g.PushFont(10);
        g.DrawString2(text, x + 36, y + 10, Centre, color);
        TextLayout.Draw(g, job, x + 2, y + 20, 68, 36, color, 4, anchor: Centre);
        g.PopFont();
        // A button that can't be chosen gets no touch area, which matches the check of the select
        // key in OnUpdate.
        if (selectable) GameView.AddTouch(g, GameView.ID_DLGSEL, x, y, 72, 71, GameView.VALUE_SELECT | index, TouchOption.Create(TouchOption.FLAG_MARKER));
    }

    /// <param name="data">For each line a parameter, its level and the highest.</param>
    public void DrawParameterLevelList(Graphics g, int x, int y, int[][] data)
    {
        // Rows are 13 dots apart, so the third begins at y + 26. Each row needs at least three
        // numbers.
        for (int i = 0; i < data.Length; i++) DrawParameterLevelBox(g, x, y + 13 * i, data[i][0], data[i][1], data[i][2]);
    }

    public void DrawParameterLevelBox(Graphics g, int x, int y, int paramId, int level, int maxLevel)
    {
        DrawLevelBox(g, x, y, paramId, level, isSelected: false);
        // Reaching the highest level is enough for the mark, which shows only while Blinks is
        // true.
        if (level >= maxLevel && Blinks) apdat_.resCom.DrawSeb(g, x + 24, y + (ZhCN() ? 1 : 4), ResCom.MaxBlink);
    }
}
