/*
 * Presents a found job and grants it, with extra recruit chances, when the player presses on.
 * OnUpdate calls Give before it closes the screen, and the same object can supply a line of news
 * with an icon.
 */
namespace form;

/// <summary>A job has been found.</summary>
[Menu(SubForm.TYPE_NEW_JOB_FIND, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class NewJobFind(int jobId, int extraRights) : SubForm, IGift, INews
{
    private readonly int jobId_ = jobId, extraRights_ = extraRights;

    /// <summary>Whether a letter has just told the player of the job.</summary>
    internal bool IsAnnounced { get; init; }

    // A line of news

    public bool IsNews => IsAnnounced;

    public string Line => Data.jobData[jobId_].name + " " + LT("発見!");

    public void DrawIcon(Graphics g, int x, int y)
    {
        // The box ends at y + 10 while the figure is placed at y + 19, so what hangs lower is cut
        // off.
        g.ClipRect(x - 10, y - 10, 20, 20);
        DrawHuman(g, Data.jobData[jobId_], JobData.Man, x, y + 19, 0, ResChara.Wait, Direction.RIGHT, frame: 0);
        g.PopClip();
    }

    // The screen

    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(GiftSe);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        Give();
        Pop();
    }

    public void Give()
    {
        JobData job = Data.jobData[jobId_];
        // A job that's already found skips this step but still gains the rights.
        if (!job.isFound) job.Find(true);
        job.AddRecruitChance(extraRights_);
    }

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 240, 64);
        DrawFindingJob(g, Data.jobData[jobId_], 0, 0, loopCounter_);
        AddScreenTouch(g);
    }
}
