/*
 * Plays a found study in two phases over one counter: a card spins in while it grows for 32
 * frames, then lies still with its words while a glow fades and an enlarging copy of it spreads
 * and vanishes. OnUpdate alone moves frame_ and OnDraw works everything out from it, so a key
 * press can skip ahead just by raising the number. DrawFoundCard puts the card down once plainly
 * and again as added light.
 */
using model.research;

namespace form;

/// <summary>There's something new to study.</summary>
[Menu(SubForm.TYPE_RESEARCH_FIND, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class ResearchFind(Research research) : ResearchNews(research)
{
    public const int RESEARCH_FIND_FRAME_WIDTH = 220;
    public const int RESEARCH_FIND_FRAME_HEIGHT = 100;
    public const int RESEARCH_FIND_FRAME_ROTATION_LENGTH = 32;
    public const int RESEARCH_FIND_FRAME_HOWAN_LENGTH = 30;
    /// <summary>
    /// 32 + 30 = 62. From here on a press closes the scene instead of skipping ahead.
    /// </summary>
    public const int RESEARCH_FIND_FRAME_LENGTH = RESEARCH_FIND_FRAME_ROTATION_LENGTH + RESEARCH_FIND_FRAME_HOWAN_LENGTH;

    /// <summary>How many studies were found at once: the menu of studies marks them all as new.</summary>
    internal int Together { get; set; } = 1;

    public override string Line => Together > 1 ? LT("New studies: <0>", Together) : LT("New: <0>", research_.data.name);

    protected override void OnInit() => SetFrameRate(30, updateFrameRate: -1, frameSkip: false);

    protected override void OnUpdate()
    {
        // Counted before the press is looked at: with frame_ at 31, a press finds 32 and skips the
        // second phase, not the first. A press at 10 jumps to 32, one at 40 to 62.
        frame_++;
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (frame_ < RESEARCH_FIND_FRAME_ROTATION_LENGTH) frame_ = RESEARCH_FIND_FRAME_ROTATION_LENGTH;
        else if (frame_ < RESEARCH_FIND_FRAME_LENGTH) frame_ = RESEARCH_FIND_FRAME_LENGTH;
        else Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, RESEARCH_FIND_FRAME_WIDTH, RESEARCH_FIND_FRAME_HEIGHT);
        if (frame_ < RESEARCH_FIND_FRAME_ROTATION_LENGTH)
        {
            // Easing gives whole numbers, so the scale is eased in thousandths; from 0 to 1 it
            // would have no steps between.
            float scale = Graph.Easing(0, 1000, RESEARCH_FIND_FRAME_ROTATION_LENGTH, frame_, -100) / 1000f;
            // 45 degrees a frame make a turn in 8 frames and four in 32, so the card ends at angle
            // 0, just where the next phase draws it.
            DrawFoundCard(g, frame_ * 45 % 360, scale, light: -1);
            DrawFoundCard(g, frame_ * 45 % 360, scale, Graph.Easing(0, 255, RESEARCH_FIND_FRAME_ROTATION_LENGTH, frame_, -100));
        }
        else
        {
            int frame = frame_ - RESEARCH_FIND_FRAME_ROTATION_LENGTH;
            DrawFoundCard(g, 0, 1, light: -1);
            // Takes over at 255, where the light of the first phase ends, so the brightness
            // doesn't jump.
            DrawFoundCard(g, 0, 1, Graph.Easing(255, 0, 10, frame, 80));
            DrawFoundText(g, research_.data);
            if (frame < RESEARCH_FIND_FRAME_HOWAN_LENGTH)
                DrawFoundCard(g, 0, Graph.Easing(100, 150, RESEARCH_FIND_FRAME_HOWAN_LENGTH, frame, 100) / 100f,
                    Graph.Easing(255, 0, RESEARCH_FIND_FRAME_HOWAN_LENGTH, frame, 100));
        }
        AddScreenTouch(g);
    }

    /// <param name="light">How strongly the card shines over the picture below it, up to 255; −1 draws it without shining.</param>
    private void DrawFoundCard(Graphics g, int angle, float scale, int light)
    {
        if (scale <= 0 || light == 0) return;
        var matrix = new Matrix();
        // Turned and scaled about the card's middle (110, 50); otherwise it would swing around its
        // top left corner.
        matrix.PostRotate(angle, RESEARCH_FIND_FRAME_WIDTH / 2, RESEARCH_FIND_FRAME_HEIGHT / 2);
        matrix.PostScale(scale, scale, RESEARCH_FIND_FRAME_WIDTH / 2, RESEARCH_FIND_FRAME_HEIGHT / 2);
        g.PushMatrixOfPlace(matrix);
        if (light >= 0) g.PushRenderMode(Graphics.OP_ADD, light, 255);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.ResearchFoundCard);
        if (light >= 0) g.PopRenderMode();
        g.PopMatrixOfPlace();
    }

    private void DrawFoundText(Graphics g, ResearchData row)
    {
        DrawResearchIcon(g, 26, 43, row, Centre);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("新しい研究を発見!"), 110, 5, Lib.BLACK, Graphics.ANCHOR_CENTER);
        // In Latin script the name stands 10 pixels above the level, so a long one can pass over
        // it; otherwise both share a line at 43.
        g.DrawString2(row.name, 54, Latin() ? 38 : 43, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, Lib.BLACK);
        g.DrawString2(LT("Lv.<0>", row.level), 211, Latin() ? 48 : 43, RightMiddle, Lib.BLACK);
        g.DrawString2(ResearchSelect.DescribeGain(row) is { Length: > 0 } gain ? LT("It brings: <0>", gain) : row.findTermText, 110, 81, Centre, Lib.BLACK);
    }
}
