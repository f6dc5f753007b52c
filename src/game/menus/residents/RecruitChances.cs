/*
 * Lists the recruitment rights for each resident job found so far, grouped by rank. OnInit
 * flattens the groups into one array in which a heading and a job each take a row, and the drawing
 * method tells them apart by whether the row has a job.
 */
using game.gacha;

namespace form;

/// <summary>The list of all rights to call people of a job.</summary>
[Menu(SubForm.TYPE_JOB_RECRUIT_CHANCE_LIST, Window = AppData.WINDOW_BASE)]
public sealed class RecruitChances : SubForm
{
    private static readonly int rightsPage_ = Graphics.GetColorOfRGB(255, 247, 232), rankBorder_ = Graphics.GetColorOfRGB(153, 96, 53),
        rankFill_ = Graphics.GetColorOfRGB(77, 49, 27);

    /// <summary>A line of the list; without a job it's the heading of a rank.</summary>
    private readonly record struct RightsRow(int Rank, JobData? Job);

    /// <summary>
    /// The list's length and the index given to the drawing method both refer to this array,
    /// headings included.
    /// </summary>
    private RightsRow[] rightsRows_ = [];

    protected override void OnInit()
    {
        // Sorting comes before grouping, because the groups keep the order in which their ranks
        // and jobs arrive. Two jobs of one rank and one of the next give five rows: heading, job,
        // job, heading, job. A rank without found jobs gets no heading, while a job with no rights
        // is still listed.
        rightsRows_ =
        [
            .. Data.jobData.Where(job => job is { isFound: true, type: JobData.TYPE_RESIDENT }).OrderBy(job => job.jobRank)
            .ThenByDescending(job => job.recruitChancesNum)
                .ThenBy(job => job.id).GroupBy(job => job.jobRank)
                .SelectMany(jobs => jobs.Select(job => new RightsRow(jobs.Key, job)).Prepend(new RightsRow(jobs.Key, null))),
        ];
        ShowList(DrawJobRecruitChanceListScrollListElement, rightsRows_.Length, width: 211, height: 17, area: 164);
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("職業権利数"), WINDOW_FLAG_CLOSE);
        g.DrawString2(LT("街の住民が呼べる時に使用できます"), winW_ / 2, 31, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        Lib.FillBox2(g, 11, 47, 213, 166, cardFrame_, rightsPage_);
        DrawScrollList(g, 12, 48);
    }

    private void DrawJobRecruitChanceListScrollListElement(Graphics g, int index, int x, int y)
    {
        (int rank, JobData? job) = rightsRows_[index];
        if (job == null)
        {
            Lib.FillBox2(g, x + 1, y + 1, 209, 15, rankBorder_, rankFill_);
            // The rank is used as an index, so each listed job's rank needs a letter in this
            // table.
            g.DrawString2(LT("<0> ランク", GachaPrize.RANK_ALPHABETS[rank]), x + 105, y + 9, Centre, Lib.WHITE);
            return;
        }
        g.DrawString2(job.name, x + 9, y + 9, LeftMiddle, AppData.ColorBlack);
        g.DrawString2(LT("所持x"), x + 186, y + 9, RightMiddle, AppData.ColorBlue);
        g.DrawString2(job.recruitChancesNum.ToString(), x + 206, y + 9, RightMiddle, AppData.ColorBlack);
    }
}
