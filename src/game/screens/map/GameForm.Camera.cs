using System.Numerics;

namespace form;

// The camera, the cursor that it follows, and the zoom. The cursor is kept in the game's save.
public partial class GameForm
{
    public const int PINCH_SACLE_PADDING = 40;
    public const int PINCH_SCALE_MIN_PRIORITY_DRAWING = 45;
    public const int PINCH_SCALE_MIN_PRIORITY_PERFORMANCE = 85;
    public const int PinchScaleHideFrame = 40;
    public const int CURSOR_HIDE_WAIT = 40;

    private const int ScaleMax = 200, PinchMax = 240;
    private const int Edge = 24, EdgeBottom = 46;
    /// <summary>In dots of the screen: what lies over the map at the top and the sides, and below a tool's plan.</summary>
    private const int PanelHeight = 66, SideMargin = 8, ToolHeight = 70;
    /// <summary>In updates: a tool goes to the next cell for a press that is no longer.</summary>
    private const int ShortPress = 5;
    private const float FlingSlowdown = 1.2f, FlingStop = 100, FlingMinLength = 3, FlingMinStep = 0.5f;

    /// <summary>Where the map is shown on the screen.</summary>
    public static int VIEW_X, VIEW_Y, VIEW_W = 240, VIEW_H = 240;

    private readonly int[] getScaleRange_tmp = new int[2];

    /// <summary>In percent.</summary>
    public int scale_;
    public int scaleMin_;
    public int zoomOutScale_;
    public int pinchScaleValue_;
    public int pinchScaleFrame_;
    public bool isPinch_;
    public int cursorPressCnt_;
    /// <summary>The cell that a tool was on when the keys went down that lead it now, and where they lead it on the screen.</summary>
    private (Vector2D<int> From, int Right, int Down)? tap_;
    /// <summary>0 hides the cursor.</summary>
    public int cursorHideWait_;
    /// <summary>How fast the map goes on after a drag.</summary>
    public Vector2 touchCameraSpeed_;
    private Vector2 touchCameraDecimal_;

    /// <summary>The place in the world of the view's corner.</summary>
    public int camX_ { get; set; }
    public int camY_ { get; set; }

    private ref int CursorX => ref apdat_.save.ints![AppData.SAVEI_CURSOR_X];
    private ref int CursorY => ref apdat_.save.ints![AppData.SAVEI_CURSOR_Y];

    // Who presses twice in the menu sees first where the tool would build or tear down.

    public override bool IsAsking => IsCursorState;

    public override int Face => state_;

    /// <summary>Where the mode's cursor moves and the view follows; elsewhere the view itself is moved.</summary>
    protected internal virtual bool IsCursorState => state_ is >= STATE_BUILD and <= STATE_DISPATCH;

    /// <summary>A fast picture shows less of the map.</summary>
    private int OrdinaryScaleMin => apdat_.IsPriorityDrawing() ? PINCH_SCALE_MIN_PRIORITY_DRAWING : PINCH_SCALE_MIN_PRIORITY_PERFORMANCE;

    protected void InitZoom()
    {
        scale_ = 100;
        scaleMin_ = OrdinaryScaleMin;
        zoomOutScale_ = apdat_.sysSave.ints![AppData.SYSSAVEI_ZOOM_OUT] == 0 ? ZoomOut : 0;
        pinchScaleValue_ = 120;
    }

    // The view's size in the world

    public override int GetGameWidth() => scale_ == 0 ? base.GetGameWidth() : (GameView.GetInstance().GetGameWidth() - VIEW_X) * 100 / scale_;
    public override int GetGameHeight() => scale_ == 0 ? base.GetGameHeight() : (GameView.GetInstance().GetGameHeight() - VIEW_Y) * 100 / scale_;

    public int GetScaleMin() => scaleMin_ - zoomOutScale_;

    public void SetScaleMin(int scaleMin) => scaleMin_ = scaleMin;
    public void SetZoomOutScale(int zoomOutScale) => zoomOutScale_ = zoomOutScale;

    /// <summary>The middle of the view stays where it is.</summary>
    public void SetScale(int scale)
    {
        scale = AppData.Clamp(scale, GetScaleMin(), ScaleMax);
        if (scale == scale_) return;
        int width = GetGameWidth(), height = GetGameHeight();
        scale_ = scale;
        SetCameraPosition(camX_ - (GetGameWidth() - width) / 2, camY_ - (GetGameHeight() - height) / 2);
        UpdateStaticRender();
    }

    /// <summary>What lies at this place of the view stays there, as far as the map goes. A tool stays where it is, even out of sight.</summary>
    private void ZoomAt(int x, int y, int scale)
    {
        float before = 100f / scale_;
        (int cameraX, int cameraY, int cursorX, int cursorY) = (camX_, camY_, CursorX, CursorY);
        SetScale(scale);
        float way = before - 100f / scale_;
        if (way == 0) return;
        int dx = cameraX + (int)MathF.Round((x - VIEW_X) * way) - camX_, dy = cameraY + (int)MathF.Round((y - VIEW_Y) * way) - camY_;
        if (!IsCursorState)
        {
            MoveView(dx, dy);
            return;
        }
        (CursorX, CursorY) = (cursorX, cursorY);
        SlideView(dx, dy);
    }

    protected virtual (int Width, int Height) GetMapExtent(int viewWidth)
    {
        MapComponent map = world_.map;
        return (map.width * map.stepX + viewWidth / 2, map.height * map.stepZ);
    }

    /// <summary>Puts the cursor somewhere, and the camera above it.</summary>
    public void SetCursor(int x, int y)
    {
        int gw = GetGameWidth(), gh = GetGameHeight();
        (int width, int height) = GetMapExtent(gw);
        CursorX = AppData.Clamp(x, -width, width);
        CursorY = AppData.Clamp(y, -gh / 2, height);
        camX_ = AppData.Clamp(CursorX - gw / 2, -width - gw, width - gw);
        camY_ = AppData.ClampMax(AppData.ClampMin(CursorY - gh / 2, 0), height - gh);
        world_.GetSystem<CameraSystem>()?.SetCameraPosition(camX_, camY_);
        UpdateStaticRender();
    }

    /// <summary>Puts the camera somewhere, and the cursor into the middle of the view.</summary>
    public void SetCameraPosition(int x, int y)
    {
        (camX_, camY_) = KeepOnMap(x, y);
        CenterCursor();
        world_.GetSystem<CameraSystem>()?.SetCameraPosition(camX_, camY_);
        UpdateStaticRender();
    }

    private (int X, int Y) KeepOnMap(int x, int y)
    {
        int gw = GetGameWidth(), gh = GetGameHeight();
        (int width, int height) = GetMapExtent(gw);
        return (AppData.Clamp(x, -width, width - gw), AppData.ClampMax(AppData.ClampMin(y, -gh / 2), height - gh));
    }

    /// <summary>Null before the map has been shown, and while a tool's cursor is somewhere else.</summary>
    internal (int X, int Y)? ViewMiddle =>
        loopCounter_ > 0 && state_ == STATE_MAIN ? (camX_ + GetGameWidth() / 2, camY_ + GetGameHeight() / 2) : null;

    private void CenterCursor()
    {
        CursorX = camX_ + GetGameWidth() / 2;
        CursorY = camY_ + GetGameHeight() / 2;
    }

    /// <summary>One pass of moving by keys, at the edges of the view, or after a drag.</summary>
    public bool MoveCursor(bool key)
    {
        int oldX = CursorX, oldY = CursorY;
        bool up = false, down = false, left = false, right = false;
        if (key && !view_.HoldsArrowKeys)
        {
            up = canvas_.CheckKeyState(Canvas.KEY_UP);
            down = canvas_.CheckKeyState(Canvas.KEY_DOWN);
            left = canvas_.CheckKeyState(Canvas.KEY_LEFT);
            right = canvas_.CheckKeyState(Canvas.KEY_RIGHT);
        }
        bool isKey = up || down || left || right;
        if (!isKey && IsDraggingBuilding())
        {
            int x = view_.lastTouchX, y = view_.lastTouchY;
            up = y < VIEW_Y + Edge;
            down = y > VIEW_Y + VIEW_H - EdgeBottom;
            left = x < VIEW_X + Edge;
            right = x > VIEW_X + VIEW_W - Edge;
        }
        (int dx, int dy) = GetStep(up, down, left, right);
        if (isKey && state_ == STATE_BUILD && world_.GetSystem<ChipPlaceSystem>() is { FollowsFence: true } door)
        {
            // The first piece at once, the next ones as quickly as one can follow.
            if (cursorPressCnt_ == 0 || cursorPressCnt_ > 8 && cursorPressCnt_ % 4 == 0) door.GoAlongFence(Math.Sign(dx), Math.Sign(dy));
            cursorPressCnt_++;
            return true;
        }
        if ((dx, dy) != (0, 0))
        {
            if (isKey && IsCursorState)
            {
                LeaveQuestion();
                NoteTap(Math.Sign(dx), Math.Sign(dy));
            }
            cursorPressCnt_++;
            if (isKey)
            {
                world_.GetSystem<CursorRenderSystem>()?.EndCatch();
                if (!IsCursorState) ReviseCursor();
                touchCursorRevision_ = false;
                SetCursor(CursorX + dx, CursorY + dy);
            }
            else ShiftView(dx, dy);
            touchCameraSpeed_ = default;
            UpdateStaticRender();
        }
        else
        {
            if (cursorPressCnt_ <= ShortPress && IsCursorState) EndTap();
            tap_ = null;
            cursorPressCnt_ = 0;
            if (touchCameraSpeed_ != default)
            {
                Fling();
                return true;
            }
        }
        if ((CursorX, CursorY) == (oldX, oldY))
        {
            cursorHideWait_ = Math.Max(cursorHideWait_ - 1, 0);
            return false;
        }
        cursorHideWait_ = CURSOR_HIDE_WAIT;
        return true;
    }

    private void NoteTap(int right, int down)
    {
        if (cursorPressCnt_ == 0) tap_ = (MapCursor.GetCell(world_), right, down);
        // Two keys never go down, or up, at the same moment.
        else if (tap_ is { } tap) tap_ = (tap.From, right != 0 ? right : tap.Right, down != 0 ? down : tap.Down);
    }

    /// <summary>Each key has one side of the cell, the next one clockwise: right leads down to the right. Two keys together lead where they point.</summary>
    private void EndTap()
    {
        if (tap_ is not var (from, right, down)) return;
        (int x, int y) = right != 0 && down != 0 ? ((right + down) / 2, (down - right) / 2) : (right, down);
        Vector2D<int> point = Coordinate.CellLocationToIsometric(from.x + x, from.y + y, world_.map.stepX, world_.map.stepZ);
        SetCursor(point.x, point.y);
    }

    private bool IsDraggingBuilding() =>
        IsCursorState && !isBuildTrack_ && touchBuildDrag_ && view_.CheckFirstTouch(GameView.ID_CAMERA);

    /// <summary>Along the cells' edges when two directions are held; faster after a while. The map passes by as quickly at each zoom.</summary>
    private (int X, int Y) GetStep(bool up, bool down, bool left, bool right)
    {
        (int diagonal, int straight) = cursorPressCnt_ switch { <= 3 => (4, 3), <= 20 => (8, 6), _ => (10, 12) };
        // Who looks from afar wants to get far.
        if (!IsCursorState && scale_ < 100 && cursorPressCnt_ > 3) (diagonal, straight) = (diagonal * 3 / 2, straight * 3 / 2);
        // The first steps stay small: with them one places what one builds.
        if (!IsCursorState || scale_ < 100 && cursorPressCnt_ > 3) (diagonal, straight) = (diagonal * 50 / scale_ * 2, straight * 100 / scale_);
        if (up || down)
        {
            int sign = up ? -1 : 1;
            return right ? (diagonal, sign * diagonal / 2) : left ? (-diagonal, sign * diagonal / 2) : (0, sign * straight);
        }
        return right ? (straight, 0) : left ? (-straight, 0) : (0, 0);
    }

    private void ShiftView(int dx, int dy)
    {
        CursorX += dx;
        CursorY += dy;
        camX_ += dx;
        camY_ += dy;
        world_.GetSystem<CameraSystem>()?.SetCameraPosition(camX_, camY_);
        UpdateStaticRender();
    }

    /// <summary>Moves the map. A plan stays on its ground as long as that can be seen; what other tools hold keeps its place on the screen.
    /// Whatever a zoom has left out of sight isn't moved unseen: a plan waits there, others come to the middle.</summary>
    private void MoveView(int dx, int dy)
    {
        if (state_ is STATE_BUILD or STATE_LAND_PLACE)
        {
            if (IsCursorInView) MoveGround(dx, dy);
            else SlideView(dx, dy);
        }
        else if (!IsCursorState)
        {
            ReviseCursor();
            SetCameraPosition(camX_ + dx, camY_ + dy);
        }
        else if (!touchCursorRevision_) SetCursor(CursorX + dx, CursorY + dy);
        else
        {
            (int x, int y) = (CursorX - camX_, CursorY - camY_);
            SetCameraPosition(camX_ + dx, camY_ + dy);
            (CursorX, CursorY) = (camX_ + x, camY_ + y);
            BringCursorIntoView();
        }
    }

    /// <summary>Moves the map, and a tool with it as long as its place can be seen.</summary>
    private void MoveGround(int dx, int dy)
    {
        (int toolX, int toolY, int x, int y) = (CursorX, CursorY, CursorX - camX_, CursorY - camY_);
        SetCameraPosition(camX_ + dx, camY_ + dy);
        int side = GetGameWidth() / 5, top = (PanelHeight + ToolHeight / 2) * 100 / scale_, bottom = GetGameHeight() / 3;
        // Whoever has put it further out finds it there.
        (CursorX, CursorY) = (Math.Clamp(toolX, camX_ + Math.Min(side, x), camX_ + Math.Max(GetGameWidth() - side, x)),
            Math.Clamp(toolY, camY_ + Math.Min(top, y), camY_ + Math.Max(GetGameHeight() - bottom, y)));
        touchCursorRevision_ = true;
    }

    /// <summary>Offers a place to a tool. The view moves only when it can't be seen well.</summary>
    public void OfferPlace(int x, int y, bool keepsView)
    {
        int width = GetGameWidth(), height = GetGameHeight(), left = x - camX_, top = y - camY_;
        cursorHideWait_ = CURSOR_HIDE_WAIT;
        isOffered_ = true;
        UpdateStaticRender();
        // On the right the menu's buttons would cover the signs of a plot.
        if (!keepsView && (left < width / 4 || left > width * 5 / 8 || top < height / 4 || top > height * 3 / 4))
        {
            touchCursorRevision_ = false;
            SetCursor(x, y);
            return;
        }
        (CursorX, CursorY) = (x, y);
        touchCursorRevision_ = true;
    }

    /// <summary>Moves the view as little as it takes to see a place between the bars, and to the middle what was out of sight. What a tool holds stays where it
    /// is.</summary>
    public void ShowFully(int x, int y, int width, int height)
    {
        // The buttons keep their distance from the lowest cell's middle: the smaller it is drawn, the further they reach below it.
        int tool = ToolHeight + ChipHeight - ChipHeight * Math.Min(scale_, 100) / 100;
        int bars = view_.GetGameHeight() - world_.GetSystem<InfoSystem>().GetTopY();
        int dx = Reveal(x - camX_, width, Scaled(SideMargin), GetGameWidth() - Scaled(SideMargin)),
            dy = Reveal(y - camY_, height, Scaled(PanelHeight), Scaled(view_.MapHeight - bars - tool));
        if ((dx, dy) != (0, 0)) SlideView(dx, dy);

        int Scaled(int dots) => dots * 100 / scale_;

        static int Reveal(int from, int length, int start, int end) =>
            length > end - start || from >= end || from + length <= start ? from + length / 2 - (start + end) / 2
            : from < start ? from - start : Math.Max(from + length - end, 0);
    }

    /// <summary>What is low in the view has its buttons beside it.</summary>
    internal bool SeesCursor => CursorX - camX_ is var x && CursorY - camY_ is var y && x > ChipWidth && x < GetGameWidth() - ChipWidth
        && y > PanelHeight * 100 / scale_ && y < GetGameHeight() - 2 * ChipHeight;

    /// <summary>Leaves the cursor where it is.</summary>
    public void SlideView(int dx, int dy)
    {
        (int cursorX, int cursorY) = (CursorX, CursorY);
        SetCameraPosition(camX_ + dx, camY_ + dy);
        (CursorX, CursorY) = (cursorX, cursorY);
        touchCursorRevision_ = true;
    }

    /// <summary>After a drag the cursor is still where the map was touched.</summary>
    private void ReviseCursor()
    {
        if (!touchCursorRevision_) return;
        touchCursorRevision_ = false;
        CenterCursor();
    }

    private bool IsCursorInView =>
        CursorX - camX_ is var x && CursorY - camY_ is var y && x >= 0 && y >= 0 && x <= GetGameWidth() && y <= GetGameHeight();

    internal void BringCursorIntoView()
    {
        if (!IsCursorInView) CenterCursor();
    }

    private void Fling()
    {
        Vector2 speed = touchCameraSpeed_;
        touchCameraDecimal_ += speed;
        speed /= speed.Length() > FlingMinLength ? FlingSlowdown : FlingStop;
        if (Math.Abs(speed.X) < FlingMinStep) speed.X = 0;
        if (Math.Abs(speed.Y) < FlingMinStep) speed.Y = 0;
        touchCameraSpeed_ = speed;
        int x = (int)touchCameraDecimal_.X, y = (int)touchCameraDecimal_.Y;
        touchCameraDecimal_ -= new Vector2(x, y);
        MoveView(x, y);
        if (speed == default) cursorHideWait_ = CURSOR_HIDE_WAIT;
        else if (state_ == STATE_MAIN) cursorHideWait_ = 0;
        UpdateStaticRender();
    }
}
