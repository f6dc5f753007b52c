/*
 * Slides a card in from the right, and then lets the researcher speak until a key closes it.
 * OnUpdate raises frame_ to 10 and leaves it there; OnDraw takes the card's offset from it and
 * shows the speech bubble once it's reached.
 */
using model.research;

namespace form;

/// <summary>A piece of research is done. The player has already got what it brings.</summary>
/// <param name="gain">What the research brings, in words.</param>
/// <param name="news">Draws the picture of what the research brings; null for none.</param>
[Menu(SubForm.TYPE_RESEARCH_NOTICE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class ResearchNotice(Research research, string? gain, GetEvent? news) : ResearchNews(research)
{
    public const int RESEARCH_NOTICE_SLIDE_FRAME_LENGTH = 10;

    private const int NoticeWidth = 214;

    private readonly GetEvent? news_ = news;

    /// <summary>
    /// Worked out once, when the scene is made. Only a null gain falls back to the study's name.
    /// </summary>
    public override string Line { get; } = gain ?? LT("<0>: done", research.data.name);

    protected override void OnInit() => apdat_.PlaySe(Sounds.SeDecide);

    protected override void OnUpdate()
    {
        bool isPressed = canvas_.CheckKeyPulse(Canvas.KEY_SELECT);
        // A press during the slide only ends it, so closing takes another press.
        if (frame_ < RESEARCH_NOTICE_SLIDE_FRAME_LENGTH) frame_ = isPressed ? RESEARCH_NOTICE_SLIDE_FRAME_LENGTH : frame_ + 1;
        else if (isPressed) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        Research research = research_;
        int x = apdat_.SetOffsetPosCenter(g, NoticeWidth, 96)[0];
        // The way is the screen's width less the card's left edge, so the card starts just
        // outside. On a screen 240 wide, x is 13 and the first offset 227.
        g.PushMatrixOfPlace(Moved(Graph.Easing(GetGameWidth() - x, 0, RESEARCH_NOTICE_SLIDE_FRAME_LENGTH, frame_, 80)));
        apdat_.resGame.DrawSeb(g, 0, 0, ResGame.ResearchNotice);
        TextLayout.Draw(g, research.data.name, 38, 2, 138, 22, Lib.WHITE, 0, anchor: Centre);
        DrawHuman(g, research.researcher, 107, 72, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        news_?.DrawIcon(g, 166, 54);
        if (frame_ >= RESEARCH_NOTICE_SLIDE_FRAME_LENGTH) FukidashiSystem.DrawFukidashi(g, 107, 50 + loopCounter_ / 10 % 2, LT("お、できた!"), Lib.BLACK, 9);
        g.SetColor(Lib.WHITE);
        g.DrawText(Line, 5, 82, 204, Graphics.ANCHOR_CENTER);
        g.PopMatrixOfPlace();
        AddScreenTouch(g);
    }

    private static Matrix Moved(int x)
    {
        var matrix = new Matrix();
        matrix.PostTranslate(x, 0);
        return matrix;
    }
}
