/*
 * Plays a short timed scene around one figure and then waits for a key. OnUpdate moves frame_
 * forward and holds it at SceneFrames, while OnDraw derives each effect from that number.
 * DrawAwake and DrawLimitUp get the frame less their own starting point, so their movements begin
 * near zero.
 */
namespace form;

/// <summary>The scene of an awakening, after which all of a resident's parameters can grow further.</summary>
[Menu(SubForm.TYPE_POTENTIAL_UP, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class PotentialUp(int jobId, int gender, int awakenings) : SubForm
{
    private const int SceneFrames = 40;

    private readonly int awakenedJobId_ = jobId, awakenedGender_ = gender, awakenings_ = awakenings;

    protected override void OnInit() => InitPaperStorm(null);

    protected override void OnUpdate()
    {
        // Holding the key runs several steps in one update, which speeds up the paper storm and
        // the scene alike.
        for (int i = canvas_.CheckKeyState(Canvas.KEY_SELECT) ? HeldSteps : 1; i > 0; i--)
        {
            UpdatePaperStorm(true);
            if (++frame_ <= SceneFrames) continue;
            // Steps up to frame 40 skip this part. The next step is held at 40, and from then on a
            // key press closes the scene.
            frame_ = SceneFrames;
            if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) continue;
            Pop();
            // Leaves the loop too, or the remaining steps could pop a second time.
            return;
        }
    }

    protected override void OnDraw(Graphics g)
    {
        // The screen's lower edge, measured from the window's origin. It has to be read before the
        // origin is replaced for the curtain.
        int centre = winW_ / 2, frame = frame_, bottom = GetGameHeight() - (int)g.GetOriginY();
        g.PushOrigin(0, 0, concat: false);
        DrawCurtain(g);
        g.PopOrigin();
        g.SetColor(Lib.WHITE);
        if (frame > 15) DrawAwake(g, centre, frame - 15);
        int scale = Easing.BackOut(10, 200, 15, frame);
        PushFade(g, Graph.Easing(0, 255, 15, frame));
        DrawHuman(g, Data.jobData[awakenedJobId_], awakenedGender_, centre, 126, 0, ResChara.ArmedWait, Direction.RIGHT, frame: 0, scale: scale);
        g.PopRenderMode();
        if (frame > 25) DrawLimitUp(g, centre, frame - 25);
        // The flash covers the end of the figure's entrance. Easing of this kind overshoots its
        // range, hence the clamp to a valid opacity.
        if (frame is >= 9 and <= 15) Lib.DrawScreenFilter(g, Lib.WHITE, Math.Clamp(Easing.BackIn(0, 255, 6, frame - 9), 0, 255));
        apdat_.DrawChara(g, 28, bottom, ResCom2.GuideJump, loopCounter_, ResCom2.Images.GuideCourtier, 200);
        apdat_.DrawChara(g, 210, bottom, ResCom2.GuideJump, loopCounter_, ResCom2.Images.GuideAssistant, 200);
        DrawPaperStorm(g, origin: false);
        AddScreenTouch(g, frame < SceneFrames ? GameView.ID_KEYPRESS : GameView.ID_DLGCMD);
    }

    private void DrawAwake(Graphics g, int centre, int frame)
    {
        string text = LT("覚醒!!");
        int y = 35 + Graph.Easing(0, 8, 10, frame, 100);
        PushSceneFont(g, frame == 10);
        // Measured while the scene font is set, since the smaller count is placed against the
        // right end of this text.
        int right = centre + g.StringWidth(text) / 2;
        PushFade(g, Graph.Easing(0, 255, 10, frame, -50));
        g.DrawStringBold(text, right - 1, y, Lib.BLACK, RightMiddle);
        g.PopFont();
        g.PushFont(8);
        g.DrawStringBold(LT("<0>回目", awakenings_), right + 1, y + 2, Lib.BLACK, LeftMiddle);
        g.PopFont();
        g.PopRenderMode();
        DrawFlash(g, centre, 110, loopCounter_, 250, 96);
    }

    private static void DrawLimitUp(Graphics g, int centre, int frame)
    {
        PushSceneFont(g, frame == 10);
        PushFade(g, Graph.Easing(0, 255, 10, frame, -50));
        g.SetColor(Lib.WHITE);
        // Moves up by 8 pixels, from 185 to 177, whereas the title in DrawAwake moves down by 8.
        g.DrawStringBold(LT("レベルの上限 <0>UP!", Define.POTENTIAL_UP_LEVEL_LIMIT), centre, 185 - Graph.Easing(0, 8, 10, frame, 100), Lib.BLACK, Centre);
        g.PopRenderMode();
        g.PopFont();
    }
}
