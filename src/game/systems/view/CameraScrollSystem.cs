namespace ecs;

/// <summary>Flies the camera to a place where something has happened. The world stands still until it has arrived.</summary>
[NotSerialized]
public sealed class CameraScrollSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem
{
    public delegate void CameraScrollCallBack();

    public const int BASE_CAMERA_SCROLL_FRAME = 10;
    /// <summary>Draws bars above and below the view.</summary>
    public const int FLAG_BOSS = 2;

    private const int BossBarWidth = 560;
    private const int Edging = 50;
    /// <summary>How long the view stays at a place that the player should see, before the view flies back.</summary>
    private const int GlanceFrames = 24;

    /// <summary>Whether the camera is flying somewhere. Only one flight runs at a time.</summary>
    internal static bool duringCamera_;

    private (int X, int Y) oldCameraPos_, targetPos_;
    private int scrollLength_, scrollFrame_;
    private int cameraFlag_;
    private CameraScrollCallBack? onArrived_;
    /// <summary>While the camera flies back to where it was before: the view's corner at that place.</summary>
    private (int X, int Y)? back_;
    /// <summary>While the camera glances at something new on the map: what to call once it has been seen, and where the view's corner was before.</summary>
    private (CameraScrollCallBack Seen, int X, int Y)? glance_;

    /// <summary>What was found while the player was busy on the map. It's shown later: a flight of the camera would take the player's next press.</summary>
    private readonly Queue<(int Xi, int Yi, CameraScrollCallBack Seen)> finds_ = [];

    public static bool duringCamera => duringCamera_;

    public void Init(World world)
    {
        finds_.Clear();
        ResetScrollCamera();
    }

    public void ResetScrollCamera()
    {
        duringCamera_ = false;
        oldCameraPos_ = targetPos_ = default;
        scrollLength_ = scrollFrame_ = cameraFlag_ = 0;
        onArrived_ = null;
        back_ = null;
        glance_ = null;
    }

    /// <summary>Shows something that was found, and comes back to where the player works. What's in view needs no flight, and nobody who builds has time for
    /// one.</summary>
    public void Glance(int xi, int yi, CameraScrollCallBack seen)
    {
        GameForm screen = apdat_.frmGame;
        (int X, int Y) home = (screen.camX_, screen.camY_);
        if (screen.state_ != GameForm.STATE_MAIN || IsInSight(xi, yi))
        {
            seen();
            return;
        }
        if (screen.HoldsNews())
        {
            finds_.Enqueue((xi, yi, seen));
            return;
        }
        StartScrollCamera(xi, yi, () =>
        {
            seen();
            // Other finds that are in sight from here need no flight of their own.
            while (finds_.TryPeek(out var next) && IsInSight(next.Xi, next.Yi)) finds_.Dequeue().Seen();
            if (apdat_.IsTopFormGame()) GoBack(home.X, home.Y);
        });
        glance_ = (seen, home.X, home.Y);
    }

    /// <summary>Ends the camera's glance at something new on the map, and takes it back to where it was.</summary>
    /// <returns>Whether the camera has only just set out: then the player's press was meant for what was in view before.</returns>
    internal bool EndGlance()
    {
        if ((back_ ?? (glance_ is var (_, x, y) ? (x, y) : null)) is not var (homeX, homeY)) return false;
        bool hasSetOut = glance_ != null && scrollFrame_ <= PressJudge.ReadingUpdates;
        onArrived_ = glance_?.Seen;
        apdat_.frmGame.SetCameraPosition(homeX, homeY);
        Arrive();
        return hasSetOut;
    }

    /// <summary>Rests a moment on what is in view, and flies to where the view's corner was before.</summary>
    internal void GoBack(int x, int y)
    {
        StartScrollCamera(0, 0, scrLen: BASE_CAMERA_SCROLL_FRAME);
        (back_, scrollFrame_) = ((x, y), -GlanceFrames);
    }

    /// <summary>Whether a cell lies so well within the view that the camera needn't go there.</summary>
    internal bool IsInSight(int xi, int yi)
    {
        GameForm screen = apdat_.frmGame;
        Vector2D<int> place = GetIsometric(xi, yi);
        int width = screen.GetGameWidth(), height = screen.GetGameHeight(), x = place.x - screen.camX_, y = place.y - screen.camY_;
        return x > width / 8 && x < width * 7 / 8 && y > height / 5 && y < height * 4 / 5;
    }

    /// <param name="scrLen">Frames; −1 for a length that suits the way.</param>
    public void StartScrollCamera(int targetXi, int targetYi, CameraScrollCallBack? arrivedMethod = null, int cameraFlag = 0, int scrLen = -1)
    {
        ResetScrollCamera();
        GameForm screen = apdat_.frmGame;
        oldCameraPos_ = (screen.camX_, screen.camY_);
        targetPos_ = (targetXi, targetYi);
        duringCamera_ = true;
        if (scrLen == -1)
        {
            Vector2D<int> target = GetIsometric(targetXi, targetYi);
            double dx = target.x - screen.camX_, dy = target.y - screen.camY_;
            scrLen = (int)Math.Sqrt(dx * dx + dy * dy) / Define.CAMERA_SCROLL_FRAME_ADD_LENGTH + BASE_CAMERA_SCROLL_FRAME;
        }
        (scrollLength_, cameraFlag_, onArrived_) = (scrLen, cameraFlag, arrivedMethod);
        world_.systemManager.PauseSystems(true);
        world_.DisableSystem<ButtonSystem>();
        GameForm.SetTouchEnable(false);
        screen.ChangeState(GameForm.STATE_CAMERA_SCROLL);
    }

    private Vector2D<int> GetIsometric(int xi, int yi) => Coordinate.CellLocationToIsometric(xi, yi, world_.map.stepX, world_.map.stepZ);

    /// <summary>Where the camera must be for a cell to be in the middle of the view.</summary>
    private Vector2D<int> GetCentered(int xi, int yi)
    {
        Vector2D<int> cell = GetIsometric(xi, yi);
        return new Vector2D<int>(cell.x - apdat_.frmGame.GetGameWidth() / 2, cell.y - apdat_.frmGame.GetGameHeight() / 2);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        if (!duringCamera_)
        {
            if (finds_.Count > 0 && !apdat_.frmGame.HoldsNews() && finds_.Dequeue() is var find) Glance(find.Xi, find.Yi, find.Seen);
            return;
        }
        if (++scrollFrame_ < 0) return;
        Vector2D<int> target = back_ is var (backX, backY) ? new Vector2D<int>(backX, backY) : GetCentered(targetPos_.X, targetPos_.Y);
        apdat_.frmGame.SetCameraPosition(Graph.Easing(oldCameraPos_.X, target.x, scrollLength_, scrollFrame_, Edging),
            Graph.Easing(oldCameraPos_.Y, target.y, scrollLength_, scrollFrame_, Edging));
        world_.GetSystem<MapChipColorSystem>()?.ForceUpdate(1);
        if (scrollFrame_ >= scrollLength_) Arrive();
    }

    private void Arrive()
    {
        world_.systemManager.PauseSystems(false);
        world_.EnableSystem<ButtonSystem>();
        GameForm.SetTouchEnable(true);
        apdat_.frmGame.UpdateStaticRender();
        CameraScrollCallBack? arrived = onArrived_;
        ResetScrollCamera();
        // Called last, as it may start the camera's next flight.
        arrived?.Invoke();
    }

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g)
    {
        if (!duringCamera_ || (cameraFlag_ & FLAG_BOSS) == 0) return;
        int alpha = Graph.Easing(0, 255, 15, scrollFrame_, 100);
        if (alpha != 255) g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        g.PushOrigin(0, 0, concat: false);
        for (int x = 0, width = view_.GetGameWidth(); x < width; x += BossBarWidth)
        {
            apdat_.resGame2.DrawSeb(g, x, 0, ResGame2.BossBarTop, scrollFrame_);
            apdat_.resGame2.DrawSeb(g, x, view_.GetGameHeight() - 70, ResGame2.BossBarBottom, scrollFrame_);
        }
        g.PopOrigin();
        if (alpha != 255) g.PopRenderMode();
    }

    // Offered, but not used by this game.

    /// <summary>Moves the camera a step towards a cell.</summary>
    /// <returns>Whether it's there.</returns>
    public bool ScrollCamera(int xi, int yi, int speed)
    {
        GameForm screen = apdat_.frmGame;
        Vector2D<int> target = GetCentered(xi, yi);
        (int dx, int dy) = (target.x - screen.camX_, target.y - screen.camY_);
        if (dx == 0 && dy == 0) return true;
        int step = Math.Clamp((Math.Abs(dx) + Math.Abs(dy)) / speed, speed / 3, speed);
        float length = MathF.Sqrt((float)dx * dx + (float)dy * dy);
        screen.SetCameraPosition(
            Math.Abs(dx) < step ? target.x : (int)(screen.camX_ + dx / length * step + 0.5f), Math.Abs(dy) < step ? target.y
            : (int)(screen.camY_ + dy / length * step + 0.5f));
        return false;
    }

    public static bool IsScrollingCamera() => duringCamera_;
}
