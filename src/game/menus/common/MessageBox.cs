namespace form;

/// <summary>A short notice that drops in.</summary>
[Menu(SubForm.TYPE_MESSAGE_BOX, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class MessageBox(int sound) : SubForm
{
    /// <summary>The result when the player closed the box with the back key: the menu that led to the box then closes, too.</summary>
    internal const int WentBack = 1;

    private const int BoxSlide = 3, RoomBelow = 104;
    private const int BoxComes = 0, BoxWaits = 1, BoxLeaves = 2;

    private string[] lines_ = [];
    private readonly int sound_ = sound;
    private int step_;
    private bool goesBack_;

    /// <summary>
    /// How far below the screen's upper edge the box stands; 0 for the middle. Used where a box in the middle would cover what the message is about.
    /// </summary>
    internal int Top { get; init; }

    protected override void OnInit() => lines_ = text_.Replace("<br>", "\n").Split('\n');

    protected override void OnUpdate()
    {
        if (step_ == BoxWaits)
        {
            if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) step_ = BoxLeaves;
            return;
        }
        if (++frame_ <= BoxSlide) return;
        frame_ = 0;
        if (step_++ == BoxLeaves) Pop(goesBack_ ? WentBack : 0);
        else if (sound_ != -1) apdat_.PlaySe(sound_);
    }

    public override bool ProcessBackKey()
    {
        goesBack_ |= IsOnTop && step_ == BoxWaits;
        return base.ProcessBackKey();
    }

    protected override void OnDraw(Graphics g)
    {
        bool waits = step_ == BoxWaits, comes = step_ == BoxComes;
        int slide = waits ? 0 : Graph.Easing(comes ? -10 : 0, comes ? 0 : 10, BoxSlide, frame_, -100);
        int alpha = waits ? 255 : Graph.Easing(comes ? 0 : 255, comes ? 255 : 0, BoxSlide, frame_, -100);
        apdat_.SetOffsetPosCenter(g, 225, 48);
        if (Top > 0) Lib.AddOriginY(g, Math.Min(Top, GetGameHeight() - RoomBelow) - (GetGameHeight() - 48) / 2);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        DrawNoteBox(g, 0, slide, 225, 48);
        for (int i = 0; i < lines_.Length; i++) DrawInk(g, lines_[i], 112, slide + 31 - 7 * lines_.Length + 15 * i, Centre);
        g.PopRenderMode();
        AddScreenTouch(g);
    }
}
