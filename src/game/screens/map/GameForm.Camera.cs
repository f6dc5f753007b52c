using System.Numerics;

namespace form;

// The camera and the zoom.
public partial class GameForm
{
    public const int PINCH_SACLE_PADDING = 40;
    public const int PINCH_SCALE_MIN_PRIORITY_DRAWING = 45;
    public const int PINCH_SCALE_MIN_PRIORITY_PERFORMANCE = 85;
    public const int PinchScaleHideFrame = 40;
    public const int CURSOR_HIDE_WAIT = 40;

    private const int ScaleMax = 200, PinchMax = 240;
    private const int Edge = 24, EdgeBottom = 46;
    private const float FlingSlowdown = 1.2f, FlingStop = 100, FlingMinLength = 3, FlingMinStep = 0.5f;

    /// <summary>Where the map is shown on the screen.</summary>
    public static int VIEW_X, VIEW_Y, VIEW_W = 240, VIEW_H = 240;

    private readonly int[] getScaleRange_tmp = new int[2];

    /// <summary>The zoom of the map, in percent.</summary>
    public int scale_;
    public int scaleMin_;
    public int zoomOutScale_;
    public int pinchScaleValue_;
    public int pinchScaleFrame_;
    public bool isPinch_;
    public int cursorPressCnt_;
    /// <summary>How fast the map goes on after a drag.</summary>
    public Vector2 touchCameraSpeed_;
    private Vector2 touchCameraDecimal_;

    /// <summary>Where the view's upper left corner is on the map.</summary>
    public int camX_ { get; set; }
    public int camY_ { get; set; }

    /// <summary>The smallest zoom. Where speed matters more than the picture, less of the map can be seen at once.</summary>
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

    /// <summary>Zooms around a point of the view: the same spot of the map stays there, unless the map ends before.</summary>
    private void ZoomAt(int x, int y, int scale)
    {
        (int cameraX, int cameraY, float before) = (camX_, camY_, 100f / scale_);
        SetScale(scale);
        float way = before - 100f / scale_;
        if (way == 0) return;
        SetCameraPosition(cameraX + (int)MathF.Round((x - VIEW_X) * way), cameraY + (int)MathF.Round((y - VIEW_Y) * way));
        isToolLeft_ = IsCursorState && !IsCursorInView;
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

    /// <summary>Puts the camera somewhere. A tool keeps its place on the map; without one, the cursor comes to the middle of the view.</summary>
    public void SetCameraPosition(int x, int y)
    {
        MoveCamera(x, y);
        if (!IsCursorState) (CursorX, CursorY) = Middle;
    }

    /// <summary>Moves the view. The cursor stays where it is on the map.</summary>
    public void SlideView(int dx, int dy) => MoveCamera(camX_ + dx, camY_ + dy);

    private void MoveCamera(int x, int y)
    {
        (camX_, camY_) = KeepOnMap(x, y);
        world_.GetSystem<CameraSystem>()?.SetCameraPosition(camX_, camY_);
        UpdateStaticRender();
    }

    private (int X, int Y) KeepOnMap(int x, int y)
    {
        int gw = GetGameWidth(), gh = GetGameHeight();
        (int width, int height) = GetMapExtent(gw);
        return (AppData.Clamp(x, -width, width - gw), AppData.ClampMax(AppData.ClampMin(y, -gh / 2), height - gh));
    }

    /// <summary>The middle of the view, as a place on the map.</summary>
    private (int X, int Y) Middle => (camX_ + GetGameWidth() / 2, camY_ + GetGameHeight() / 2);

    /// <summary>Null before the map has been shown, and while a tool is in hand.</summary>
    internal (int X, int Y)? ViewMiddle => loopCounter_ > 0 && state_ == STATE_MAIN ? Middle : null;

    /// <summary>
    /// Moves the cursor or the view for one update: by arrow keys, while a building is dragged to an edge of the view, or while the map slides on after a drag.
    /// </summary>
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
            // A held key moves the door along its fence: to the next piece at once, and after a short wait on from piece to piece.
            if (cursorPressCnt_ == 0 || cursorPressCnt_ > 8 && cursorPressCnt_ % 4 == 0) door.GoAlongFence(Math.Sign(dx), Math.Sign(dy));
            cursorPressCnt_++;
            return true;
        }
        if ((dx, dy) != (0, 0))
        {
            if (isKey && IsCursorState) LeadOn(Math.Sign(dx), Math.Sign(dy));
            cursorPressCnt_++;
            if (isKey)
            {
                world_.GetSystem<CursorRenderSystem>()?.EndCatch();
                (int x, int y) = IsCursorState ? (CursorX, CursorY) : Middle;
                SetCursor(x + dx, y + dy);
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

    private bool IsDraggingBuilding() =>
        IsCursorState && !isBuildTrack_ && touchBuildDrag_ && view_.CheckFirstTouch(GameView.ID_CAMERA);

    /// <summary>
    /// How far one update of held arrow keys moves the cursor or the view: along the cells' edges when two directions are held, and farther after a while. The
    /// view moves about as far on the screen at each zoom.
    /// </summary>
    private (int X, int Y) GetStep(bool up, bool down, bool left, bool right)
    {
        (int diagonal, int straight) = cursorPressCnt_ switch { <= 3 => (4, 3), <= 20 => (8, 6), _ => (10, 12) };
        // Zoomed out, the view moves farther still, as the player wants to cross the map.
        if (!IsCursorState && scale_ < 100 && cursorPressCnt_ > 3) (diagonal, straight) = (diagonal * 3 / 2, straight * 3 / 2);
        // Zoomed out, a tool still moves by small steps at first, so that the player can place a building exactly.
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
