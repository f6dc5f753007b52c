/*
 * Plays the fall of a town hall once, then lets select close it. The animation belongs to
 * apdat_.resCom2 rather than to this menu, so OnInit winds it back; otherwise a second defeat
 * would begin on its last frame. OnDraw only shows the frame that OnUpdate has reached.
 */
namespace form;

/// <summary>A town hall has fallen.</summary>
[Menu(SubForm.TYPE_LOSE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class Lose(string townName) : SubForm
{
    private readonly string townName_ = townName;

    protected override void OnInit() => apdat_.resCom2.seb[ResCom2.Defeat].SetCurFrame(0);

    protected override void OnUpdate()
    {
        Seb fall = apdat_.resCom2.seb[ResCom2.Defeat];
        // Stops on the last frame: with 20 frames it holds at 19, and select is ignored until
        // then.
        if (fall.GetCurFrame() < fall.GetMaxFrame() - 1) fall.Frame();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80);
        g.PushOrigin(0, 0, concat: false);
        // Darkens the whole screen, to 127 at most, so it is drawn from the screen's own origin
        // and before the plates.
        Lib.DrawScreenFilter(g, Lib.BLACK, alpha / 2);
        g.PopOrigin();
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.SetOffsetPosCenter(g, 208, 133);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.TitlePlate);
        g.DrawString2(townName_, 104, 15, Centre, Lib.WHITE);
        g.DrawImage(apdat_.resCom2.GetImage(ResCom2.Images.GuideAssistant), 7, 0, 120, 60, 30, 30);
        g.DrawImage(apdat_.resCom2.GetImage(ResCom2.Images.GuideTownsman), 173, dy: -1, 120, 60, 30, 30);
        apdat_.resCom2.DrawSeb(g, 8, 30, ResCom2.Defeat);
        apdat_.resCom.DrawSeb(g, 0, 103, ResCom.TitlePlate);
        g.DrawString2(LT("蓄えていた資源が半減した…"), 104, 118, Centre, Lib.WHITE);
        g.PopRenderMode();
        AddScreenTouch(g);
    }
}
