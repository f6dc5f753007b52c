namespace form;

// The picture of the battlefield, which is as wide as the screen, and its camera. On an upright screen the picture is a band in the middle; on a wide one it
// fills the height between the prizes and the commands.
public sealed partial class BattleForm
{
    /// <summary>The height of the battlefield's picture on an upright screen, and those of the bars above and below it.</summary>
    private const int Band = 196, PrizesHeight = 35, CommandsHeight = 42;
    /// <summary>An upright screen leaves out so many rows at the top and the bottom of a background. All backgrounds are equally wide.</summary>
    private const int RowsAbove = 58, RowsBelow = 50, FieldWidth = 480;
    /// <summary>The width of an upright screen, for which the battle places its camera.</summary>
    private const int UprightWidth = 240;
    private const int BackPvp = 99, BackGuerrilla = 100;

    /// <summary>How far the player can drag the picture to either side, in dots.</summary>
    private const int Reach = 100;

    private bool touchDragCamera_, dragged_;
    private int? restX_;
    private int downX_, downY_;
    /// <summary>How much more of the battlefield is seen at the left and at the top than on an upright screen.</summary>
    private (int X, int Y) beyond_;

    /// <summary>The height of the battlefield's picture on this screen.</summary>
    public static int FieldHeight
    {
        get
        {
            var view = GameView.GetInstance();
            int room = view.GetGameHeight() - PrizesHeight - CommandsHeight;
            return view.GetGameWidth() <= view.GetGameHeight() ? Band : Math.Clamp(room, Band, Band + RowsAbove + RowsBelow);
        }
    }

    public static bool IsBand => FieldHeight == Band;

    private static int Above => (FieldHeight - Band) * RowsAbove / (RowsAbove + RowsBelow);

    public static int FieldTop
    {
        get
        {
            int rest = GameView.GetInstance().GetGameHeight() - FieldHeight;
            return IsBand ? rest / 2 : PrizesHeight + (rest - PrizesHeight - CommandsHeight) / 2;
        }
    }

    public override int GetGameWidth() => GameView.GetInstance().GetGameWidth();
    public override int GetGameHeight() => FieldHeight;

    public void GetLayoutMethod(out int width, out int height, out Image.Format format, out Image.Filter filterMode) =>
        (width, height, format, filterMode) = (GetGameWidth() + 1, GetGameHeight() + 1, Image.Format.ARGB32, 0);

    /// <summary>The fighters stand in the middle, also after the window has changed.</summary>
    private void FitCamera()
    {
        (int x, int y) = ((GetGameWidth() - UprightWidth) / 2, Above);
        if ((x, y) == beyond_) return;
        PositionComponent camera = world_.camera.position;
        restX_ += beyond_.X - x;
        SetCameraPosition((int)camera.x + beyond_.X - x, (int)camera.y + beyond_.Y - y);
        beyond_ = (x, y);
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (formMan_.GetTopForm() != this) return;
        RegisterCamera(g);
        g.BeginGLRender(true);
        DrawOffscreen(g, 0, FieldTop);
        world_.Draw(g);
        g.EndGLRender(false);
    }

    private static void RegisterCamera(Graphics g)
    {
        const int flags = TouchOption.FLAG_THROUGH | TouchOption.FLAG_TOP_PRIORITY;
        var view = GameView.GetInstance();
        GameView.AddTouch(g, GameView.ID_CAMERA, 0, 0, view.GetGameWidth(), view.GetGameHeight(), 0, TouchOption.Drag(1, 1, flags));
    }

    public void DrawOffscreen(Graphics g, int x, int y)
    {
        if (offscreen_ is { IsEmpty: false }) g.DrawImage(offscreen_.Image, x, y, 0, 0, GetGameWidth(), GetGameHeight());
    }

    public bool DynamicRender(Graphics g, Offscreen offscreen)
    {
        if (isCapturing_ && formMan_.IsCapturing)
        {
            world_.GetSystem<CellCullingSystem>()?.LateUpdate();
            world_.GetSystem<RenderSystem>()?.LateUpdate();
        }
        else if (!shouldDraw_ && !offscreen.IsEmpty && !Active()) return false;
        g.ClearClip();
        offscreen.SetStaticsTransform(0, 0, 0, 1, 1);
        (int viewWidth, int viewHeight) = (GameForm.VIEW_W, GameForm.VIEW_H);
        (GameForm.VIEW_W, GameForm.VIEW_H) = (GetGameWidth(), GetGameHeight());
        try
        {
            Lib.DrawAcross(g, apdat_.resBattle_?.GetImage(GetBackground()), (GetGameWidth() - FieldWidth) / 2, 0, 0, RowsAbove - Above, FieldWidth,
                GetGameHeight());
            apdat_.DrawZSortObjects(g, AppData.ZSOP_TYPE_DYNAMIC, 0);
            g.GetMeshManager().SetDepthLayer(apdat_.maxDepthLayer_ + 1);
            world_.DynamicDraw(g);
        }
        finally
        {
            (GameForm.VIEW_W, GameForm.VIEW_H) = (viewWidth, viewHeight);
            apdat_.ClearZSortObjects();
        }
        return true;
    }

    private int GetBackground() =>
        isGuerrilla_ ? BackGuerrilla : isPvP_ ? BackPvp : conquest_ is { areaDataId: not -1 } ? Data.areaData[conquest_.areaDataId].terrain - 1 : 0;

    /// <summary>Moves only the camera of the battle: the cursor stays with the realm, whose map lies behind.</summary>
    public void SetCameraPosition(int x, int y) => world_.GetSystem<CameraSystem>()?.SetCameraPosition(x, y);

    public override bool OnTouchEvent(TouchEvent e)
    {
        world_.eventManager.Send(EventType.TouchEvent, e);
        if (e.component?.id != GameView.ID_CAMERA) return true;
        OnTouchCamera(e.type, 0, e);
        return false;
    }

    /// <summary>The picture can be moved, but not zoomed.</summary>
    public void OnTouchCamera(int type, int arg, TouchEvent e)
    {
        PositionComponent camera = world_.camera.position;
        switch (type)
        {
            case TouchEvent.TYPE_DOWN:
                (touchDragCamera_, dragged_, downX_, downY_) = (true, false, e.x, e.y);
                break;
            case TouchEvent.TYPE_GRID_DRAG when touchDragCamera_ && view_.Last.GetPointerCount() <= 1:
                // A tapping finger always moves a little: that's no drag yet.
                if (!dragged_ && Math.Abs(e.x - downX_) <= GameForm.ShakeDots && Math.Abs(e.y - downY_) <= GameForm.ShakeDots) break;
                dragged_ = true;
                // The view only moves to the sides: further up or down, the fighters would stand in the sky.
                int rest = restX_ ??= (int)camera.x;
                SetCameraPosition(Math.Clamp((int)camera.x - e.dx, rest - Reach, rest + Reach), (int)camera.y);
                break;
            case TouchEvent.TYPE_UP:
                touchDragCamera_ = false;
                break;
            case TouchEvent.TYPE_CLICK when !dragged_:
                canvas_.KeyClick(Canvas.KEY_SELECT);
                break;
        }
    }

    // Offered, but not used by this game.

    /// <summary>Moves the battle's camera, but not beyond its map.</summary>
    public void SetCursor(int x, int y)
    {
        MapComponent map = world_.map;
        int width = map.width * map.stepX + GetGameWidth() / 2;
        SetCameraPosition(Math.Clamp(x, -width, width), Math.Clamp(y, -GetGameHeight() / 2, map.height * map.stepZ));
    }

    public int GetScaleMin() => 100;
    public int GetScaleMax() => 100;
    public int[] GetScaleRange() => [GetScaleMin(), GetScaleMax()];
}
