/*
 * Lets the player choose the job group of a grown child from three buttons and hands the chosen
 * kind back through Pop. select_ counts buttons, while the kinds in childJobs_ index the child's
 * own data, so one has to be turned into the other before use. GetJobGroup finds the group of a
 * kind, GetChildJob the job in it at the child's rank, and CanBecome decides from both what may be
 * taken. Updating and drawing ask the same CanBecome, so a button that looks closed is also
 * refused.
 */
using game.gacha;
using model.resident;

namespace form;

// What a grown child becomes: like the father, like the mother, or what both make together. select_ is the button; the result is the kind of job.
public sealed partial class SubForm
{
    // In the order of the buttons.
    private static readonly int[] childJobs_ = [Child.JOB_GROUP_TYPE_FATHER, Child.JOB_GROUP_TYPE_PAIR, Child.JOB_GROUP_TYPE_MOTHER];

    /// <summary>
    /// FindIndex answers -1 when no job can be taken; Math.Max turns that into 0, so that select_
    /// remains a usable index.
    /// </summary>
    private static readonly MenuMode childJob_ = new(TYPE_CHILD_JOB_SELECT)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_BASE,
        Init = form => form.select_ = Math.Max(Array.FindIndex(childJobs_, form.CanBecome), 0),
        Update = form => form.UpdateChildJobSelect(),
        Draw = (form, g) => form.DrawChildJobSelect(g),
    };

    /// <summary>
    /// In the same order as childJobs_, since one index reads both.
    /// </summary>
    private static readonly string[] childJobNames_ = ["父の職業", "組合せ職業", "母の職業"];
    private static readonly int childJobBand_ = Graphics.GetColorOfRGB(75, 30, 10);

    public static SubForm CreateChildJobSelect(Child child) => new(TYPE_CHILD_JOB_SELECT) { child_ = child };

    /// <summary>
    /// Null stands for no group: the child has no ids, or the id is negative or past the end of the
    /// table. The kind itself isn't checked and has to fit JobGroupIds.
    /// </summary>
    private static JobGroupData? GetJobGroup(Child child, int kind) =>
        child.JobGroupIds?[kind] is { } id and >= 0 && id < Data.jobGroupData.Length ? Data.jobGroupData[id] : null;

    /// <summary>
    /// A group alone isn't enough, it also needs a job for the child's rank.
    /// </summary>
    private static JobData? GetChildJob(Child child, int kind) =>
        GetJobGroup(child, kind) is { } jobs ? FamilySystem.SearchJob(jobs.id, child.JobRank) : null;

    /// <summary>Some jobs aren't passed on: then only the common one is left, if the parents have one.</summary>
    private bool CanBecome(int kind)
    {
        Child child = child_!;
        // One barred parent is enough to close the other parent's job as well, provided a common
        // job exists. If the father's is barred, only the middle button stays open; without a
        // common job each kind is judged by itself.
        bool isBarred = IsBarred(Child.JOB_GROUP_TYPE_FATHER) || IsBarred(Child.JOB_GROUP_TYPE_MOTHER);
        if (isBarred && GetChildJob(child, Child.JOB_GROUP_TYPE_PAIR) != null) return kind == Child.JOB_GROUP_TYPE_PAIR;
        return GetChildJob(child, kind) != null;

        bool IsBarred(int parent) => GetJobGroup(child, parent)?.Check(JobGroupData.FLAG_CANNOT_SELECT_PARENT_JOB) == true;
    }

    private void UpdateChildJobSelect()
    {
        // The cursor goes round and may rest on a closed button, as only the select key asks
        // CanBecome. Adding the length before taking 1 avoids a negative index: from 0 to the left
        // is (0 + 3 - 1) % 3 = 2.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) select_ = (select_ + 1) % childJobs_.Length;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) select_ = (select_ + childJobs_.Length - 1) % childJobs_.Length;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && CanBecome(childJobs_[select_])) Pop(childJobs_[select_]);
    }

    private void DrawChildJobSelect(Graphics g)
    {
        Child child = child_!;
        int kind = childJobs_[select_];
        DrawWindow(g, LT("職業の選択"));
        g.FillRect(3, 28, 230, 8, childJobBand_);
        apdat_.resCom.DrawSeb(g, 3, 36, ResCom.MeetingGround);
        if (GetChildJob(child, kind) is { } job) DrawHuman(g, job, child.Gender, 49, 98, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        DrawMiniStars(g, 49, 62, child.JobRank - 1, Centre);
        apdat_.resCom.DrawSebEx(g, 49, 45, ResCom.GenderSign, child.Gender, anchor: Centre);
        // A kind without starting levels gets an empty list, which leaves its three columns bare.
        int[][] levels = child.InitParamLevels.Length > kind ? child.InitParamLevels[kind] : [];
        for (int i = 0; i < 3; i++)
        {
            int[] shown = Param.GetMatchsParams(Param.Param3 + i);
            // The first number of a level entry is its parameter, and it decides which of the
            // three columns shows the entry.
            DrawParameterLevelList(g, 100 + 44 * i, 32, Array.FindAll(levels, level => shown.Contains(level[0])));
        }
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("職業を選んで下さい"), winW_ / 2, 107, Lib.BLACK, Centre);
        g.PopFont();
        for (int i = 0; i < childJobs_.Length; i++)
            DrawJobSelectButton(g, LT(childJobNames_[i]), GetJobGroup(child, childJobs_[i]), child.JobRank, 9 + 73 * i, 122, i, CanBecome(childJobs_[i]));
        // Moves by 73 pixels, the same step as the buttons below which it points.
        apdat_.resCom.DrawSeb(g, 67 + 73 * select_, 180, ResCom.FingerPen, loopCounter_);
        DrawAssistCaption(g, LT("強い親同士の子供ほど強くなるかも"), 9, 198);
    }

    public void DrawJobSelectButton(Graphics g, string text, JobGroupData? jobGroup, int rank, int x, int y, int index, bool selectable)
    {
        // A missing group is told before a closed one. The rank is used as an index only for a
        // button that can be chosen.
        string job = jobGroup == null ? LT("なし") : selectable ? LT("<0>級", GachaPrize.RANK_ALPHABETS[rank]) + (Latin() ? "<br>" : " ") + jobGroup.name : LT("選べません");
        if (!selectable) g.PushRenderMode(Graphics.OP_REPL, 128, 127);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.JobChoiceButton);
        if (!selectable) g.PopRenderMode();
        int color = selectable ? Lib.BLACK : Lib.WHITE;
        g.PushFont(10);
        g.DrawString2(text, x + 36, y + 10, Centre, color);
        TextLayout.Draw(g, job, x + 2, y + 20, 68, 36, color, 4, Centre);
        g.PopFont();
        // A closed button gets no touch area. The value carries the button's place, not the kind
        // of job.
        if (selectable) GameView.AddTouch(g, GameView.ID_DLGSEL, x, y, 72, 71, GameView.VALUE_SELECT | index, TouchOption.Create(TouchOption.FLAG_MARKER));
    }
}
