namespace form;

/// <summary>A belt across the screen, whose content the caller draws.</summary>
/// <param name="lasts">For how many updates the belt stays at most: then it closes by itself.</param>
[Menu(SubForm.TYPE_MESSAGE_BELT, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class MessageBelt(Action<Graphics, int, int, int> drawContent, int lasts = int.MaxValue) : SubForm
{
    private const int Wait = 10;

    private readonly Action<Graphics, int, int, int> drawBelt_ = drawContent;

    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(SeClick);
        if (++frame_ > Wait && canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || frame_ > lasts) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        BeginBelt(g);
        try
        {
            drawBelt_?.Invoke(g, 0, 0, loopCounter_);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        EndBelt(g);
    }
}
