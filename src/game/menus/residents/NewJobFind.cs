namespace form;

/// <summary>A job has been found.</summary>
[Menu(SubForm.TYPE_NEW_JOB_FIND, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class NewJobFind : SubForm
{
    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(SeClick);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        GiveFoundJob();
        Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 240, 64);
        DrawFindingJob(g, Data.jobData[foundJobId_], 0, 0, loopCounter_);
        AddScreenTouch(g);
    }
}
