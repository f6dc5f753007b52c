/*
 * Holds two cards about research, both built on research_ and frame_. The notice slides in from
 * the right and waits; the find spins in, lands with a flash and then shows its words. In both,
 * Update moves frame_ and Draw derives the picture from it, so a press skips ahead by setting the
 * counter and closes the card only when the movement is over. DrawFoundCard does the turning,
 * scaling and shining for the find.
 */
using model.research;

namespace form;

// Cards about research that's done, and about something new to study.
public sealed partial class SubForm
{
    public const int RESEARCH_NOTICE_SLIDE_FRAME_LENGTH = 10;
    public const int RESEARCH_FIND_FRAME_WIDTH = 220;
    public const int RESEARCH_FIND_FRAME_HEIGHT = 100;
    public const int RESEARCH_FIND_FRAME_ROTATION_LENGTH = 32;
    public const int RESEARCH_FIND_FRAME_HOWAN_LENGTH = 30;
    /// <summary>
    /// 62 frames in all: up to 32 the card spins, up to 62 its enlarged copy fades.
    /// </summary>
    public const int RESEARCH_FIND_FRAME_LENGTH = RESEARCH_FIND_FRAME_ROTATION_LENGTH + RESEARCH_FIND_FRAME_HOWAN_LENGTH;

    private const int NoticeWidth = 214;

    /// <summary>
    /// frame_ stops at 10, when the card is in its place. A press before that puts it there at
    /// once, and only a later one closes the notice.
    /// </summary>
    private static readonly MenuMode researchNotice_ = new(TYPE_RESEARCH_NOTICE)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.apdat_.PlaySe(Sounds.SeDecide),
        Update = form =>
        {
            bool isPressed = form.canvas_.CheckKeyPulse(Canvas.KEY_SELECT);
            if (form.frame_ < RESEARCH_NOTICE_SLIDE_FRAME_LENGTH) form.frame_ = isPressed ? RESEARCH_NOTICE_SLIDE_FRAME_LENGTH : form.frame_ + 1;
            else if (isPressed) form.Pop();
        },
        Draw = (form, g) => form.DrawResearchNotice(g),
    };

    private static readonly MenuMode researchFind_ = new(TYPE_RESEARCH_FIND)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.SetFrameRate(30, -1, false),
        Update = form => form.UpdateResearchFind(),
        Draw = (form, g) => form.DrawResearchFind(g),
    };

    /// <summary>
    /// Set by the two Create methods below, and null in a form made without it. The drawing here
    /// relies on it, while DrawNewsIcon tests it to choose its picture.
    /// </summary>
    private Research? research_;

    public static SubForm CreateResearchNotice(Research research) => new(TYPE_RESEARCH_NOTICE) { research_ = research };

    public static SubForm CreateResearchFind(Research research) => new(TYPE_RESEARCH_FIND) { research_ = research };

    private void DrawResearchNotice(Graphics g)
    {
        Research research = research_!;
        int x = apdat_.SetOffsetPosCenter(g, NoticeWidth, 96)[0];
        // Begins just outside the right edge: with a screen 240 wide, the card's left edge is at
        // 13 and the offset runs from 227 to 0. The matrix moves all that's drawn up to the pop.
        g.PushMatrixOfPlace(Moved(Graph.Easing(GetGameWidth() - x, 0, RESEARCH_NOTICE_SLIDE_FRAME_LENGTH, frame_, 80)));
        apdat_.resGame.DrawSeb(g, 0, 0, ResGame.ResearchNotice);
        TextLayout.Draw(g, LT("研究室からのお知らせ"), 38, 2, 138, 22, Lib.WHITE, 0, Centre);
        DrawHuman(g, research.researcher, 107, 72, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        // The bubble waits for the card to arrive, then bobs by one pixel every ten counts.
        if (frame_ >= RESEARCH_NOTICE_SLIDE_FRAME_LENGTH) FukidashiSystem.DrawFukidashi(g, 107, 50 + loopCounter_ / 10 % 2, LT("お、できた!"), Lib.BLACK, 9);
        // Either part may be missing: without a town only the researcher is named, without a
        // researcher only the town, and without both the line is empty.
        string town = research.town is { } home ? LT(home.town.name) + "  " : "";
        g.SetColor(Lib.WHITE);
        g.DrawText(town + (research.researcher is { } researcher ? LT("<0>さん", researcher.human.name) : ""), 5, 82, 204, Graphics.ANCHOR_CENTER);
        g.PopMatrixOfPlace();
        AddScreenTouch(g);
    }

    private static Matrix Moved(int x)
    {
        var matrix = new Matrix();
        matrix.PostTranslate(x, 0);
        return matrix;
    }

    private void UpdateResearchFind()
    {
        // Goes on counting past 62, which is harmless as only the two bounds are compared. A press
        // at 5 jumps to 32, a press at 50 to 62, and the next one closes.
        frame_++;
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (frame_ < RESEARCH_FIND_FRAME_ROTATION_LENGTH) frame_ = RESEARCH_FIND_FRAME_ROTATION_LENGTH;
        else if (frame_ < RESEARCH_FIND_FRAME_LENGTH) frame_ = RESEARCH_FIND_FRAME_LENGTH;
        else Pop();
    }

    private void DrawResearchFind(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, RESEARCH_FIND_FRAME_WIDTH, RESEARCH_FIND_FRAME_HEIGHT);
        if (frame_ < RESEARCH_FIND_FRAME_ROTATION_LENGTH)
        {
            // Eased as 0 to 1000 and divided afterwards, because whole numbers from 0 to 1 would
            // give no growth in between.
            float scale = Graph.Easing(0, 1000, RESEARCH_FIND_FRAME_ROTATION_LENGTH, frame_, -100) / 1000f;
            // Eight frames to a turn, thus four turns by frame 32, and the card comes to rest
            // upright without a jerk.
            DrawFoundCard(g, frame_ * 45 % 360, scale, -1);
            // The same card once more as light, growing to 255 as it lands; the next phase fades
            // it from there.
            DrawFoundCard(g, frame_ * 45 % 360, scale, Graph.Easing(0, 255, RESEARCH_FIND_FRAME_ROTATION_LENGTH, frame_, -100));
        }
        else
        {
            int frame = frame_ - RESEARCH_FIND_FRAME_ROTATION_LENGTH;
            DrawFoundCard(g, 0, 1, -1);
            DrawFoundCard(g, 0, 1, Graph.Easing(255, 0, 10, frame, 80));
            DrawFoundText(g, research_!.data);
            // A copy swells from 100 to 150 percent as its light falls from 255 to 0. After 30
            // frames it's no longer drawn, and the plain card and its words remain.
            if (frame < RESEARCH_FIND_FRAME_HOWAN_LENGTH)
                DrawFoundCard(g, 0, Graph.Easing(100, 150, RESEARCH_FIND_FRAME_HOWAN_LENGTH, frame, 100) / 100f,
                    Graph.Easing(255, 0, RESEARCH_FIND_FRAME_HOWAN_LENGTH, frame, 100));
        }
        AddScreenTouch(g);
    }

    /// <param name="light">How much of the card is added to what's there; −1 draws it plainly.</param>
    private void DrawFoundCard(Graphics g, int angle, float scale, int light)
    {
        // Nothing would be seen at a size of 0 or with no light to add, so the matrix and render
        // mode are left alone.
        if (scale <= 0 || light == 0) return;
        var matrix = new Matrix();
        // Both steps use the middle of the card, (110, 50), as their fixed point, so it turns and
        // grows on the spot.
        matrix.PostRotate(angle, RESEARCH_FIND_FRAME_WIDTH / 2, RESEARCH_FIND_FRAME_HEIGHT / 2);
        matrix.PostScale(scale, scale, RESEARCH_FIND_FRAME_WIDTH / 2, RESEARCH_FIND_FRAME_HEIGHT / 2);
        g.PushMatrixOfPlace(matrix);
        if (light >= 0) g.PushRenderMode(Graphics.OP_ADD, light, 255);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.ResearchFoundCard);
        // Tested as at the push, so that a plainly drawn card doesn't pop a render mode of the
        // caller.
        if (light >= 0) g.PopRenderMode();
        g.PopMatrixOfPlace();
    }

    private void DrawFoundText(Graphics g, ResearchData row)
    {
        DrawResearchIcon(g, 26, 43, row, Centre);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("新しい研究を発見!"), 110, 5, Lib.BLACK, Graphics.ANCHOR_CENTER);
        // Latin names stand at 38 and the level at 48, so that a long name doesn't run into it;
        // otherwise both are at 43.
        g.DrawString2(row.name, 50, Latin() ? 38 : 43, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, Lib.BLACK);
        g.DrawString2(LT("Lv.<0>", row.level), 211, Latin() ? 48 : 43, RightMiddle, Lib.BLACK);
        // When no gain can be told, null or empty, the row's findTermText takes its place.
        g.DrawString2(DescribeGain(row) is { Length: > 0 } gain ? LT("It brings: <0>", gain) : row.findTermText, 110, 81, Centre, Lib.BLACK);
    }
}
