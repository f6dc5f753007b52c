/*
 * Plays the founding as one timeline: the ruler grows into view up to frame 40, people walk in
 * from 50, the title opens at 70, the cheer comes at 80 and the marker for going on at 100.
 * OnUpdate counts frame_, and the drawing methods derive places, sizes and poses from it. What
 * OnDraw draws later covers what came before. A press closes the scene at any frame, even before
 * the marker shows.
 */
namespace form;

/// <summary>The ruler lands and begins the realm. frame_ counts the scene's updates.</summary>
[Menu(SubForm.TYPE_START_REALM, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class StartRealm : SubForm
{
    internal const int SceneWidth = 240, SceneHeight = 180, TitleFrame = 70, CheerFrame = 80, LeaveFrame = 100, SquareWidth = 960;
    private const int TowerHeight = 120;

    protected override void OnInit() => InitPaperStorm(28 - SceneHeight / 2, 140);

    protected override void OnUpdate()
    {
        if (frame_ >= 40) UpdatePaperStorm(true);
        // Compared for equality, so the sound comes once, in the update that reaches 80.
        if (++frame_ == CheerFrame) apdat_.PlaySe(NewsSe);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, SceneWidth, SceneHeight);
        // If the towers behind the square don't fit above it, the whole picture is moved down.
        int above = (int)g.GetOriginY();
        // On a screen 320 high the scene has 70 above it and the towers want 120, so it moves down
        // by 50. At a height of 240 only 60 are to spare, which gives 30. Max keeps it from moving
        // up.
        Lib.AddOriginY(g, Math.Max(Math.Min(TowerHeight, GetGameHeight() - SceneHeight) - above, 0));
        DrawAroundSquare(g, 0, SceneHeight);
        Lib.DrawAcross(g, apdat_.resCom.GetImage(ResCom.Images.FoundingSquare), (SceneWidth - SquareWidth) / 2, 0, 0, 0, SquareWidth, SceneHeight);
        // Matches the first town; without one the square is drawn with no town hall.
        if (Worlds.Instance.Main.GetSystem<TownSystem>().townsCache is [var town, ..]) DrawScaledChipModel(g, town.town.townhall.mapChip.data, 120, 134);
        if (frame_ >= TitleFrame) DrawRealmTitle(g);
        DrawStartingKing(g);
        if (frame_ >= 50) DrawStartingPeople(g);
        DrawPaperStorm(g, origin: false);
        if (frame_ < LeaveFrame) return;
        DrawNextMarker(g, SceneWidth - 14, SceneHeight - 12);
        AddScreenTouch(g);
    }

    private void DrawRealmTitle(Graphics g)
    {
        g.PushFont(20);
        string title = LT("建国開始!");
        // The clip widens evenly to both sides of x 120, so the title opens from its middle within
        // 20 frames. Until it's fully open at frame 90, the flow below gets 0 instead of the
        // running counter.
        int width = Graph.Easing(0, g.StringWidth(title) + (Latin() ? 14 : 10), 20, frame_ - TitleFrame, 100);
        g.PushClip(120 - width / 2, 4, width, 40);
        DrawFlowString(g, title, 120, 20, frame_ < 90 ? 0 : loopCounter_, Lib.WHITE, Lib.BLACK);
        g.PopClip();
        g.PopFont();
    }

    private void DrawStartingKing(Graphics g)
    {
        // Although it's called rise, it's added to y: the ruler moves down the screen from 125 to
        // 160 while growing from 10 to 100 percent.
        int rise = Graph.Easing(0, 35, 40, frame_, -20), scale = Graph.Easing(10, 100, 40, frame_, -20), alpha = Graph.Easing(10, 255, 30, frame_);
        int pose = frame_ switch { <= 40 => ResChara.Run, < CheerFrame => ResChara.Wait, _ => ResChara.Cheer };
        g.PushRenderMode(Graphics.OP_REPL, alpha, 255);
        DrawHuman(g, DataCache.kingData!, apdat_.save.ints![AppData.SAVEI_GENDER], 120, 125 + rise, 0, pose,
            frame_ is >= 50 and < 60 ? Direction.DOWN : Direction.RIGHT, frame: loopCounter_, scale: scale);
        g.PopRenderMode();
        if (frame_ >= CheerFrame) FukidashiSystem.DrawFukidashi(g, 120, 87 + rise, LT("がんばります!"), AppData.ColorBlue, 9);
    }

    /// <summary>Two people come from each side to greet the ruler.</summary>
    private void DrawStartingPeople(Graphics g)
    {
        // Counted from frame 50, the walk takes 20 frames and so ends at TitleFrame, just as the
        // pose changes.
        int frame = frame_ - 50, left = Graph.Easing(0, 55, 20, frame), right = Graph.Easing(240, 195, 20, frame), pose = frame_ < TitleFrame ? 38 : 43;
        int alpha = Graph.Easing(0, 255, 20, frame, -100);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.DrawChara(g, left, 152, pose, loopCounter_, ResCom2.Images.GuideCourtier);
        apdat_.DrawChara(g, left - 16, 168, pose, loopCounter_, ResCom2.Images.GuideAssistant);
        apdat_.DrawChara(g, right, 152, pose + 1, loopCounter_, ResCom2.Images.GuideTownsman);
        apdat_.DrawChara(g, right + 16, 168, pose + 1, loopCounter_, ResCom2.Images.GuideTownswoman);
        g.PopRenderMode();
    }
}
