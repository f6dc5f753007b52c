namespace form;

/// <summary>Shows by how much a new area has made the world more peaceful.</summary>
[Menu(SubForm.TYPE_PEACE_RATE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class PeaceRate(int rise) : SubForm
{
    private const int PEACE_RATE_STEP_FADE_IN = 0, PEACE_RATE_STEP_WAIT = 1, PEACE_RATE_STEP_KING_ENTER = 2, PEACE_RATE_STEP_KING_WALK = 3,
        PEACE_RATE_STEP_KING_EXIT = 4,
        PEACE_RATE_STEP_FADE_OUT = 5;

    private readonly int rise_ = rise;
    private int now_;
    /// <summary>When the whole world is at peace, the ruler walks in, the percentage moves out of its box to the left, and the ruler walks on.</summary>
    private int rulerX_, textX_;
    private int step_;

    // The map isn't blurred: one sees where the fog lifts.
    protected override void OnInit() => (blur_, now_, rulerX_, textX_) = (false, world_.realmEntity.realm.peaceRate, -30, 0);

    protected override void OnUpdate()
    {
        switch (step_)
        {
            case PEACE_RATE_STEP_FADE_IN when ++frame_ >= 36:
                (frame_, step_) = (0, PEACE_RATE_STEP_WAIT);
                break;
            case PEACE_RATE_STEP_WAIT when ++frame_ >= 46:
                (frame_, step_) = (0, now_ < RealmComponent.FullPeace ? PEACE_RATE_STEP_FADE_OUT : PEACE_RATE_STEP_KING_ENTER);
                break;
            case PEACE_RATE_STEP_KING_ENTER when ++rulerX_ > 45:
                step_ = PEACE_RATE_STEP_KING_WALK;
                break;
            case PEACE_RATE_STEP_KING_WALK when --textX_ <= -90:
                step_ = PEACE_RATE_STEP_KING_EXIT;
                break;
            case PEACE_RATE_STEP_KING_EXIT when ++rulerX_ >= 108:
                step_ = PEACE_RATE_STEP_FADE_OUT;
                break;
            case PEACE_RATE_STEP_FADE_OUT when ++frame_ > 20:
                // The feast begins on the map, once all news has been told.
                Pop();
                break;
        }
    }

    protected override void OnDraw(Graphics g)
    {
        bool isComing = step_ == PEACE_RATE_STEP_FADE_IN;
        int x = step_ == PEACE_RATE_STEP_FADE_OUT ? Graph.Easing(1, -98, 20, frame_, -80) : 1, y = isComing ? Graph.Easing(-60, 24, 35, frame_, 80) : 24;
        g.PushOrigin(0, 0, concat: false);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.PeacePanel);
        g.PushFont(10);
        g.DrawString2(LT("世界の平和度"), x + 48, y + 13, Centre, Lib.WHITE);
        g.PopFont();
        g.PushClip(x + 3, y + 29, 93, 29);
        if (step_ is PEACE_RATE_STEP_KING_ENTER or PEACE_RATE_STEP_KING_WALK or PEACE_RATE_STEP_KING_EXIT
            && RealmSystem.GetKing(world_) is { isDestroyed: false } king)
            DrawHuman(g, king, x + rulerX_, y + 57, 0, ResChara.ArmedWalk, Direction.RIGHT, loopCounter_);
        int rate = isComing ? Graph.Easing(now_ - rise_, now_, 30, frame_ - 10, 100) : now_;
        g.PushFont(16);
        g.DrawString2(FormatRate(rate), x + textX_ + 48, y + 39, Centre, Lib.WHITE);
        g.PopFont();
        g.PushFont(10);
        g.DrawString2("+" + FormatRate(rise_), x + textX_ + 57, y + 47, TopLeft, Lib.WHITE);
        g.PopFont();
        g.PopClip();
        g.PopOrigin();
    }
}
