namespace form;

// A frame's picture: the map's layer, the systems on top of it, notices and marks.
public partial class GameForm
{
    protected const int Far = 1000;
    private const int FramesToAppear = 2, FramesOfCard = 8;
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private readonly ButtonNames names_ = new();

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        // Notes that the player has left the map. ActiveForm notes when they're back, and greets them.
        oldActive_ &= Active();
        if (!apdat_.IsTopForm(this)) world_.GetSystem<TutorialSystem>()?.LookAgain();
        if (apdat_.IsTopForm(AppData.FORMID_EXPEDITION_BATTLE) || apdat_.IsFullScreenForm(formMan_.GetTopForm())) return;
        RegisterCamera(g);
        VIEW_W = view_.GetGameWidth() - VIEW_X;
        VIEW_H = view_.GetGameHeight() - VIEW_Y;
        // Before its first updates the map would show only the open sea, so the sign of loading is shown instead. Not behind a menu: the map has no updates
        // there, so the sign would stay.
        bool isNew = loopCounter_ < FramesToAppear + FramesOfCard && GetId() == AppData.FORMID_GAME && formMan_.GetTopForm() == this;
        if (isNew && loopCounter_ < FramesToAppear)
        {
            DrawLoading(g);
            return;
        }
        (errFunc_, errLine_) = (2, 0);
        if (scale_ < GetScaleMin() || scale_ > PinchMax) SetScale(AppData.Clamp(scale_, GetScaleMin(), PinchMax));
        try
        {
            _draw(g);
        }
        catch (Exception) when (Config.DEBUG)
        {
            Log.Println("errLine = " + errLine_);
            throw;
        }
        Shortcut.RegisterTouches();
        g.SetOrigin(0, 0);
        errFunc_ = -1;
        if (!isNew) return;
        // The sign that told of the loading fades out over the map.
        int seen = (FramesToAppear + FramesOfCard - loopCounter_) * 255 / (FramesOfCard + 1);
        g.PushRenderMode(Graphics.OP_ADD, seen, 255 - seen);
        DrawLoading(g);
        g.PopRenderMode();
    }

    private static void DrawLoading(Graphics g) => system.form.ConnectForm.DrawLoading(g, system.form.ConnectForm.DISP_TYPE_MAP, rate: -1);

    /// <summary>The area in which the map can be dragged. Once a drag has begun, it goes on beyond the view.</summary>
    protected virtual void RegisterCamera(Graphics g)
    {
        if (formMan_.GetTopForm() != this) return;
        const int flags = TouchOption.FLAG_THROUGH | TouchOption.FLAG_TOP_PRIORITY;
        if (view_.CheckFirstTouch(GameView.ID_CAMERA))
            GameView.AddTouch(
                g, GameView.ID_CAMERA, -Far, -Far, 2 * Far, 2 * Far, 0, TouchOption.Drag(1, 1, flags | TouchOption.FLAG_CANCEL_SCREEN_LIMIT));
        else GameView.AddTouch(g, GameView.ID_CAMERA, VIEW_X, VIEW_Y, VIEW_W, VIEW_H, 0, TouchOption.Drag(1, 1, flags));
    }

    public virtual void _draw(Graphics g)
    {
        g.BeginGLRender(true);
        DrawOffscreen(g);
        if (wasMoving_ && apdat_.IsPriorityDrawing()) DrawOverlayTopAlpha(g);
        world_.Draw(g);
        if (IsCaptureState()) DrawCaptureScreen(g);
        GameView.AddDelayTouches(g);
        DrawPointer(g);
        if (state_ == STATE_MAIN && apdat_.IsTopFormGame()) names_.Draw(g);
        DrawReturnTownPopup(g);
        if (autoSaveDispTime_ > 0 || apdat_.IsAutoSaving()) DrawAutoSave(g);
        DrawDebugInfo(g);
        g.EndGLRender(false);
    }

    public void DrawOffscreen(Graphics g)
    {
        if (offscreen_ is not { } layer) return;
        layer.Image.Enlarging = lumet.host.Enlarging.Even;
        // The layer has no transparent places, as the sea lies below everything.
        layer.Image.SetAlphaType(Image.ALPHATYPE_OPAQUE);
        // Pictures are usually drawn a fraction larger than they are. The map's layer isn't: a whole number of pixels to a dot is drawn fastest.
        g.PushImageExpand(0);
        float width = GetGameWidth(), height = GetGameHeight();
        // The bar at the foot goes when a menu opens: the picture then reaches down to the window's end.
        float length = Math.Max(drawn_.Height, height - drawn_.Y);
        if (IsMoving) Graphics.MoveGround(findShift_ ??= FindShift, grows: from_.Zoom != to_.Zoom);
        g.BeginGround();
        g.DrawScaledImage(layer.Image, VIEW_X + drawn_.X * VIEW_W / width, VIEW_Y + drawn_.Y * VIEW_H / height, drawn_.Width * VIEW_W / width,
            length * VIEW_H / height, VIEW_X, VIEW_Y, drawn_.Width, length);
        g.LeaveGround();
        g.PopImageExpand();
    }

    /// <summary>A soft light over the whole window. It also lies where the bar at the map's foot is, as that bar goes when a menu opens.</summary>
    public void DrawOverlayTopAlpha(Graphics g) =>
        apdat_.DrawSebScale(g, 0, 0, apdat_.resGame2.seb[ResGame2.SoftLight], 0, VIEW_W, VIEW_H * view_.FullHeight / view_.GetGameHeight());

    public void DrawReturnTownPopup(Graphics g)
    {
        if (state_ == STATE_MAIN && formMan_.GetTopForm() == this) apdat_.DrawReturnTownPopup(g);
    }

    public void DrawAutoSave(Graphics g)
    {
        if (formMan_.GetTopForm() == this)
            apdat_.resCom.DrawSebEx(g, view_.GetGameWidth() / 2, view_.GetGameHeight() / 2, ResCom.SaveMark, 0, anchor: Centred);
    }

    // While the player takes a picture of the map

    private void DrawCaptureScreen(Graphics g)
    {
        // A picture that's to be shared also shows how far the town has come. Other pictures only show the town.
        if (isSharing_) world_.GetSystem<StatusRenderSystem>().Draw(g);
        if (state_ != STATE_CAPTURE) return;
        bool isScore = captureMode_ == CAPTURE_MODE_HIGHSCORE;
        string text = "<bo=171717>" + LT(Define.SCREENSHOT_DRAW_TEXT) + "</bo>";
        TextLayout.Draw(g, text, 0, isScore ? 95 : 64, view_.GetGameWidth(), 28, Color(220, 236, 242, 255), 2, anchor: 2);
        if (isScore) SubForm.DrawHighscoreBox(g, 16, 66);
        DrawCaptureButton(g);
    }

    public void DrawCaptureButton(Graphics g)
    {
        int x = view_.GetGameWidth() / 2, bottom = view_.GetGameHeight(), top = bottom - 32;
        ResourceManager res = apdat_.resCom;
        res.DrawSeb(g, x - 50, top, ResCom.BarButton, 0);
        apdat_.DrawSebScale(g, x - 48, top, res.seb[ResCom.BarButton], 1, 96, 24);
        res.DrawSeb(g, x + 48, top, ResCom.BarButton, 2);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(LF("10"), LT("撮影"), x, bottom - 20, Color(0, 0, 0, 255), Centred);
        GameView.AddTouch(
            g, GameView.ID_KEYCLICK, x - 50, top, 100, 24, GameView.VALUE_KEY | GameView.KEYID_SELECT, TouchOption.Create().Margin(10, 10, 10, 10));
    }

    // For developers

    public void DrawDebugInfo(Graphics g)
    {
        if (Config.DEBUG && !Config.PTW) DrawPinchScaleForDebug(g);
    }

    private void DrawPinchScaleForDebug(Graphics g)
    {
        if (formMan_.IsPause() || !pad_.IsVisible || (!isPinch_ && pinchScaleFrame_ >= PinchScaleHideFrame)) return;
        isPinch_ = false;
        ext.util.Lib.FillRectAlpha(g, 0, 14, 25, 14);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(scale_ + "%", 25, 15, Graphics.ANCHOR_RIGHT);
    }
}
