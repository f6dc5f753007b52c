namespace form;

// The parts that several scenes are drawn with, such as the festive ribbon.
public abstract partial class SubForm
{
    protected const int EventTextWipeLength = 40, HeldSteps = 4, WalkSceneWidth = 240, WalkSceneHeight = 202, StripWidth = 232,
        GarlandHeight = 32, RibbonSide = 80;

    private static readonly int walkText_ = Graphics.GetColorOfRGB(215, 204, 79), sky_ = Graphics.GetColorOfRGB(87, 171, 227),
        squareLawn_ = Graphics.GetColorOfRGB(147, 203, 87);

    /// <summary>A picture with people in it between a title and a text.</summary>
    protected void DrawWalkScene(Graphics g, string title, string text, Action drawPeople)
    {
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80);
        apdat_.SetOffsetPosCenter(g, WalkSceneWidth, WalkSceneHeight);
        Lib.AddOriginY(g, Graph.Easing(15, 0, 5, loopCounter_, 80));
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.resCom.DrawSeb(g, 16, 0, ResCom.TitlePlate);
        g.DrawString2(title, 120, 15, Centre, walkText_);
        apdat_.resCom.DrawSebAcross(g, 0, 34, ResCom.RoadStrip);
        drawPeople();
        apdat_.resCom.DrawSeb(g, 16, 102, ResCom.TextPanel);
        if (text != "") TextLayout.Draw(g, text, 16, 102, 208, 99, walkText_, 17, anchor: Centre);
        g.PopRenderMode();
        AddScreenTouch(g);
    }

    protected static void DrawWalkerBalloon(Graphics g, string text, int x, int y, int frame)
    {
        g.PushFont(8);
        g.SetColor(AppData.ColorBlack);
        DrawFukidashiMini(g, text, x, y + frame / 10 % 2);
        g.PopFont();
    }

    /// <summary>A green field below a blue sky, over the whole screen.</summary>
    protected void DrawMeadow(Graphics g)
    {
        int width = GetGameWidth(), height = GetGameHeight(), left = (width - AreaSize) / 2;
        // The picture of the hills is see-through above the hills, so the sky is painted first. The next picture adds the clouds.
        g.FillRect(0, 0, width, height, sky_);
        Lib.DrawAcross(g, apdat_.resEvent.GetImage(ResEvent.Images.StripNormalPicture), left, height - 204, 0, 0, StripWidth, 118);
        apdat_.resEvent.DrawSebAcross(g, left, height, ResEvent.WelcomeBack);
        apdat_.resEvent.DrawSebAcross(g, left, height, ResEvent.WelcomeFront);
    }

    /// <summary>The sky and the hills behind the square where the realm celebrates, and the lawn before it. The origin is the corner of the menu.</summary>
    protected void DrawAroundSquare(Graphics g, int top, int bottom)
    {
        // In dots: how far the hills reach down behind the picture of the town square, and how much of the flowers' picture is drawn. The upper edge of the
        // flowers would be a line across the lawn.
        const int behind = 82, flowers = 78;
        int beside = (GetGameWidth() - AreaSize) / 2, above = (int)g.GetOriginY();
        g.FillRect(-beside, -above, GetGameWidth(), above + top, sky_);
        Lib.DrawAcross(g, apdat_.resEvent.GetImage(ResEvent.Images.StripNormalPicture), 0, top + behind - 204, 0, 0, StripWidth, 118);
        apdat_.resEvent.DrawSebAcross(g, 0, top + behind, ResEvent.WelcomeBack);
        g.FillRect(-beside, bottom, GetGameWidth(), GetGameHeight(), squareLawn_);
        g.ClipRect(-beside, GetGameHeight() - above - flowers, GetGameWidth(), flowers);
        apdat_.resEvent.DrawSebAcross(g, 0, GetGameHeight() - above, ResEvent.WelcomeFront);
        g.PopClip();
    }

    /// <summary>Light that falls from the edges, however tall the screen is.</summary>
    protected void DrawSparkle(Graphics g)
    {
        g.PushRenderMode(Graphics.OP_ADD, 255, 255);
        apdat_.DrawSebScale(g, 0, 0, apdat_.resGame2.seb[ResGame2.SoftLight], 0, GetGameWidth(), GetGameHeight());
        g.PopRenderMode();
    }

    /// <summary>The festive ribbon, with a plate for a text of its own.</summary>
    protected void DrawBanner(Graphics g, int y)
    {
        DrawGarland(g, -2, y);
        DrawEventImage(g, ResEvent.Images.BannerPicture, -2, y, 0, 0, 240, 96);
        apdat_.resCom.DrawSeb(g, 14, y + 42, ResCom.TitlePlate);
    }

    /// <summary>The banner's garland, which hangs from edge to edge.</summary>
    protected void DrawGarland(Graphics g, int x, int y) =>
        Lib.DrawAcross(g, apdat_.resEvent.GetImage(ResEvent.Images.BannerPicture), x, y, 0, 0, 240, GarlandHeight);

    /// <summary>Uncovers the text step by step. True when the player presses on after all of it is shown.</summary>
    protected bool UpdateWipe(Action? step = null)
    {
        // The first press of the back key shows the whole text.
        if (frame_ < EventTextWipeLength && apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) frame_ = EventTextWipeLength - 1;
        for (int i = canvas_.CheckKeyState(Canvas.KEY_SELECT) ? HeldSteps : 1; i > 0; i--)
        {
            step?.Invoke();
            if (++frame_ <= EventTextWipeLength) continue;
            frame_ = EventTextWipeLength;
            return apdat_.IsPushSoftLabel(AppData.SOFT_MODORU, Canvas.KEY_SELECT);
        }
        return false;
    }

    /// <summary>Tells that a scene waits for the player.</summary>
    protected void DrawNextMarker(Graphics g, int x, int y) => apdat_.resCom.DrawSebEx(g, x, y, ResCom.NextMarker, loopCounter_);

    /// <summary>While the text is being uncovered, holding a touch makes that faster. Afterwards a touch ends the scene.</summary>
    protected void AddWipeTouch(Graphics g) => AddScreenTouch(g, frame_ < EventTextWipeLength ? GameView.ID_KEYPRESS : GameView.ID_DLGCMD);

    /// <summary>Texts of other languages than Japanese come out smaller than asked for.</summary>
    protected static void PushSceneFont(Graphics g, bool isBeat) => g.PushFont((Jp() ? 20 : 25) + (isBeat ? 1 : 0));
}
