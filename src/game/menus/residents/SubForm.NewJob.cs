/*
 * Runs two menus: the notice that a job has been found, and the list of the rights to recruit for
 * the jobs found so far. The notice keeps a job id and a number of extra rights from its creation,
 * and hands both over only when the player confirms. The list is built once in its Init as flat
 * rows, headings included, and the scroll list then asks for them by index while drawing.
 */
using game.gacha;

namespace form;

// A job has been found, and the list of all rights to call people of a job.
public sealed partial class SubForm
{
    private static readonly MenuMode newJobFind_ = new(TYPE_NEW_JOB_FIND)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Update = form => form.UpdateNewJobFind(),
        Draw = (form, g) => form.DrawNewJobFind(g),
    };

    private static readonly MenuMode recruitChances_ = new(TYPE_JOB_RECRUIT_CHANCE_LIST)
    {
        Window = AppData.WINDOW_BASE,
        Init = form => form.InitJobRecruitChanceList(),
        Update = form => form.UpdateJobRecruitChanceList(),
        Draw = (form, g) => form.DrawJobRecruitChanceList(g),
    };

    private static readonly int rightsPage_ = Graphics.GetColorOfRGB(255, 247, 232), rankBorder_ = Graphics.GetColorOfRGB(153, 96, 53), rankFill_ = Graphics.GetColorOfRGB(77, 49, 27);

    /// <summary>A line of the list; without a job it's the heading of a rank.</summary>
    private readonly record struct RightsRow(int Rank, JobData? Job);

    private RightsRow[] rightsRows_ = [];
    private int foundJobId_, extraRights_;

    /// <summary>
    /// Nothing is granted here. The job id is used as an index into Data.jobData, so it must be a
    /// valid one.
    /// </summary>
    public static SubForm CreateNewJobFind(int jobId, int extraRecruitChance) => new(TYPE_NEW_JOB_FIND) { foundJobId_ = jobId, extraRights_ = extraRecruitChance };

    private void UpdateNewJobFind()
    {
        // Tied to a single count of the loop, so the sound isn't started again on later updates.
        if (loopCounter_ == 1) apdat_.PlaySe(SeClick);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        GiveFoundJob();
        Pop();
    }

    /// <summary>
    /// A job that is known already isn't found a second time, but its extra rights are added all
    /// the same.
    /// </summary>
    private void GiveFoundJob()
    {
        JobData job = Data.jobData[foundJobId_];
        if (!job.isFound) job.Find(true);
        job.AddRecruitChance(extraRights_);
    }

    private void DrawNewJobFind(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 240, 64);
        DrawFindingJob(g, Data.jobData[foundJobId_], 0, 0, loopCounter_);
        AddScreenTouch(g);
    }

    public void DrawFindingJob(Graphics g, JobData job, int x, int y, int frame)
    {
        string found = LT("発見!");
        int nameWidth = g.StringWidth(job.name), foundWidth = g.StringWidth(found);
        // The fade pushed here covers all that follows, so PopRenderMode must come last, after the
        // font is popped.
        PushFade(g, Graph.Easing(0, 255, 5, frame, 80));
        apdat_.resCom.DrawSebAcross(g, x, y, ResCom.MessageBand);
        DrawHuman(g, job, JobData.Man, x + 120, y + 31, 0, ResChara.ArmedWait, Direction.RIGHT, frame);
        // The name and the word after it are centred together on x + 120 with a gap of 4. With
        // widths of 60 and 40 the name starts at 68 and ends at 128, and the word runs from 132 to
        // 172.
        DrawInk(g, job.name, x + (236 - nameWidth - foundWidth) / 2, y + 33, TopLeft);
        g.DrawString2(found, x + (nameWidth + foundWidth + 244) / 2, y + 33, TopRight, AppData.ColorBlack);
        g.PushFont(10);
        g.DrawString2(LT("次回から募集できます。"), x + 120, y + 48, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        DrawFukidashiMini(g, LT("新しい職業"), x + 120, y + 7 + frame / 10 % 2);
        g.PopFont();
        g.PopRenderMode();
    }

    // The list of rights

    public static SubForm CreateJobRecruitChanceList() => new(TYPE_JOB_RECRUIT_CHANCE_LIST);

    private void InitJobRecruitChanceList()
    {
        // GroupBy keeps the sorted order, so headings come by rising rank and the jobs under them
        // by falling number of rights, then by id. Two jobs of rank 0 and one of rank 2 give five
        // rows. A rank without a found job gets no heading, while a job with no rights left is
        // still listed.
        rightsRows_ =
        [
            .. Data.jobData.Where(job => job is { isFound: true, type: JobData.TYPE_RESIDENT }).OrderBy(job => job.jobRank).ThenByDescending(job => job.recruitChancesNum)
                .ThenBy(job => job.id).GroupBy(job => job.jobRank)
                .SelectMany(jobs => jobs.Select(job => new RightsRow(jobs.Key, job)).Prepend(new RightsRow(jobs.Key, null))),
        ];
        scrollList_ = new ScrollList(1, 10, rightsRows_.Length, rightsRows_.Length, 17, 0, GameView.VALUE_SELECT, 0, true).SetElementSize(211, 17).SetListAreaHeightMax(164);
        ScrollListElementRender = DrawJobRecruitChanceListScrollListElement;
    }

    private void UpdateJobRecruitChanceList()
    {
        scrollList_!.Update(true);
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void DrawJobRecruitChanceList(Graphics g)
    {
        DrawWindow(g, LT("職業権利数"), WINDOW_FLAG_CLOSE);
        g.DrawString2(LT("街の住民が呼べる時に使用できます"), winW_ / 2, 31, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        // One pixel larger on each side than the list, which starts at 12, 48 and is at most 211
        // by 164.
        Lib.FillBox2(g, 11, 47, 213, 166, cardFrame_, rightsPage_);
        DrawScrollList(g, 12, 48);
    }

    private void DrawJobRecruitChanceListScrollListElement(Graphics g, int index, int x, int y)
    {
        (int rank, JobData? job) = rightsRows_[index];
        // The rank of a heading is an index into RANK_ALPHABETS, so a job's rank must lie within
        // that table.
        if (job == null)
        {
            Lib.FillBox2(g, x + 1, y + 1, 209, 15, rankBorder_, rankFill_);
            g.DrawString2(LT("<0> ランク", GachaPrize.RANK_ALPHABETS[rank]), x + 105, y + 9, Centre, Lib.WHITE);
            return;
        }
        g.DrawString2(job.name, x + 9, y + 9, LeftMiddle, AppData.ColorBlack);
        g.DrawString2(LT("所持x"), x + 186, y + 9, RightMiddle, AppData.ColorBlue);
        g.DrawString2(job.recruitChancesNum.ToString(), x + 206, y + 9, RightMiddle, AppData.ColorBlack);
    }
}
