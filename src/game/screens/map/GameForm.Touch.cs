using System.Numerics;
using java.lang;

namespace form;

// Touches on the map: dragging, tapping, pinching.
public partial class GameForm
{
    private const int DragSteps = 5;
    /// <summary>How far a finger may move and still tap.</summary>
    internal const int ShakeDots = 3;
    private const int FastDrag = 25;
    private const int FlingMs = 500;
    /// <summary>By how much a notch of the wheel changes the zoom, in percent, whatever the window's size.</summary>
    private const int Notch = 20;
    /// <summary>A notch of the wheel arrives as a pinch: two fingers that move apart by the view's width divided by this number.</summary>
    private const float NotchesAcross = 96;
    private const int ScaleMinEnlarged = 95;

    /// <summary>The last steps of a drag, newest first.</summary>
    protected readonly List<(int X, int Y)> touchCameraPoint_ = new(DragSteps);
    private long dragStartTimeMillis_;
    private bool dragged_;
    private bool buildLock_;
    private int buildDownX_, buildDownY_;
    /// <summary>
    /// What the last step of a drag has lost by rounding, in hundredths of a dot of the screen. The next step adds it, so that the map stays under the finger.
    /// </summary>
    private (int X, int Y) dragRest_;

    /// <summary>The touch moves the map.</summary>
    public bool touchDragCamera_;
    /// <summary>The touch moves what is being built; set by the system of the tool.</summary>
    public bool touchBuildDrag_;
    /// <summary>A tap on what is being built builds it where it is; set by the system of the tool.</summary>
    public bool canPutDown_;
    /// <summary>The touch began on a button, or on what else hides the map: what lies behind isn't meant.</summary>
    public bool touchButton_;
    /// <summary>The touch began on the current town's panel in the corner.</summary>
    private bool touchPanel_;
    /// <summary>In which frame a button was last touched.</summary>
    private int buttonFrame_;
    /// <summary>The touch began on a button that presses a key, such as a tool's button with the tick. Such a touch doesn't move the cursor.</summary>
    private bool touchKey_;
    private int keyFrame_;
    public bool isBuildTrack_;

    /// <summary>
    /// Whether the touch is meant for the place of the map on which it lies. That's not so on a button or a panel, nor while a tool builds where its cursor is.
    /// </summary>
    public bool MeansPlace => !touchButton_ && !touchKey_ && state_ is not (STATE_BUILD or STATE_LAND_PLACE);

    /// <summary>Whether the player is dragging the building that's being placed, and has moved it already.</summary>
    internal bool IsDraggingPlan => touchBuildDrag_ && !buildLock_;

    public int touchBuildDragFrame_;
    public bool touchSkip_;

    protected void ResetTouch()
    {
        isBuildTrack_ = touchSkip_ = buildLock_ = false;
        touchBuildDragFrame_ = buildDownX_ = buildDownY_ = 0;
        pinchScaleFrame_ = PinchScaleHideFrame;
    }

    public override bool OnTouchEvent(TouchEvent e)
    {
        if (!enableTouchEvent_) return false;
        world_.eventManager.Send(EventType.TouchEvent, e);
        if (e.component?.id == GameView.ID_CAMERA) OnTouchCamera(e.type, 0, e);
        if (e.component?.id == GameView.ID_KEYCLICK) (touchKey_, keyFrame_) = (true, loopCounter_);
        if (e.component?.id != GameView.ID_BUTTON) return true;
        touchButton_ = true;
        buttonFrame_ = loopCounter_;
        return false;
    }

    public virtual void OnTouchCamera(int type, int arg, TouchEvent e)
    {
        if (state_ == STATE_CAPTURE_EXE) return;
        var point = new Vector2D<int>(camX_ + (int)e.x * 100 / scale_, camY_ + ((int)e.y - VIEW_Y) * 100 / scale_);
        int dx = (int)e.dx * 100 / scale_, dy = (int)e.dy * 100 / scale_;
        switch (type)
        {
            case TouchEvent.TYPE_DOWN:
                BeginTouch(e, point);
                break;
            case TouchEvent.TYPE_GRID_DRAG:
                Drag(e, point);
                break;
            case TouchEvent.TYPE_ON:
                UpdateStaticRender();
                if (!dragged_ && touchCameraPoint_.Count > 0) AddDragStep(0, 0, touchCameraPoint_.Count);
                dragged_ = false;
                break;
            case TouchEvent.TYPE_UP:
                Release(dx, dy);
                break;
            case TouchEvent.TYPE_CLICK:
                Tap(point);
                if (touchPanel_) world_.GetSystem<StatusRenderSystem>().Touch((int)e.x, (int)e.y);
                touchButton_ = false;
                break;
            case TouchEvent.TYPE_PINCH:
                Pinch(e);
                break;
        }
    }

    private void BeginTouch(TouchEvent e, Vector2D<int> point)
    {
        touchCameraPoint_.Clear();
        touchCameraSpeed_ = default;
        held_ = null;
        bool isOnButton = buttonFrame_ == loopCounter_;
        if (!isOnButton) touchButton_ = IsCovered((int)e.x, (int)e.y);
        touchPanel_ = !isOnButton && state_ == STATE_MAIN && world_.GetSystem<StatusRenderSystem>()?.Covers((int)e.x, (int)e.y) == true;
        if (keyFrame_ != loopCounter_) touchKey_ = false;
        touchDragCamera_ = true;
        touchBuildDrag_ = isBuildTrack_ = false;
        cursorHideWait_ = CURSOR_HIDE_WAIT;
        buildLock_ = true;
        touchBuildDragFrame_ = 0;
        (buildDownX_, buildDownY_) = ((int)e.x, (int)e.y);
        dragRest_ = default;
        world_.eventManager.Send(EventType.CameraTouchDown, point);
        if (state_ == STATE_MAIN) (CursorX, CursorY) = (point.x, point.y);
    }

    private void Drag(TouchEvent e, Vector2D<int> point)
    {
        if (view_.Last.GetPointerCount() > 1) return;
        if (buildLock_ && Math.Abs(e.x - buildDownX_) <= ShakeDots && Math.Abs(e.y - buildDownY_) <= ShakeDots) return;
        buildLock_ = false;
        (int x, int y) = (dragRest_.X + (int)e.dx * 100, dragRest_.Y + (int)e.dy * 100);
        (int dx, int dy) = (x / scale_, y / scale_);
        dragRest_ = (x - dx * scale_, y - dy * scale_);
        world_.eventManager.Send(EventType.CameraTouchDrag, point);
        UpdateStaticRender();
        if (touchDragCamera_)
        {
            world_.GetSystem<CursorRenderSystem>()?.EndCatch();
            if (dx * dx + dy * dy > FastDrag * FastDrag) touchSkip_ = true;
            cursorHideWait_ = 0;
            MoveView(-dx, -dy);
            BringTo(e.x - dragRest_.X / 100f, e.y - dragRest_.Y / 100f);
        }
        if (touchBuildDrag_) pointedAt_ = (CursorX, CursorY) = (point.x, point.y);
        if (IsCursorState) cursorHideWait_ = CURSOR_HIDE_WAIT;
        if (touchCameraPoint_.Count == 0) dragStartTimeMillis_ = JSystem.CurrentTimeMillis();
        AddDragStep(dx, dy, DragSteps);
        dragged_ = true;
    }

    private void AddDragStep(int dx, int dy, int max)
    {
        if (touchCameraPoint_.Count >= max) touchCameraPoint_.RemoveAt(touchCameraPoint_.Count - 1);
        touchCameraPoint_.Insert(0, (dx, dy));
    }

    /// <summary>A quick flick lets the map run on.</summary>
    private void Release(int dx, int dy)
    {
        if (touchCameraPoint_ is [var newest, ..] && touchDragCamera_)
        {
            touchCameraSpeed_ = GetFling(dx - newest.X, dy - newest.Y);
            touchCameraDecimal_ = default;
        }
        touchDragCamera_ = isPinch_ = false;
        held_ = null;
    }

    /// <summary>The longer the drag has taken, the less the map runs on.</summary>
    protected virtual Vector2 GetFling(int dx, int dy)
    {
        int force = Graph.Easing(100, 0, FlingMs, (int)Math.Min(JSystem.CurrentTimeMillis() - dragStartTimeMillis_, FlingMs), 100);
        return new Vector2(dx * force / 100, dy * force / 100);
    }

    private void Tap(Vector2D<int> point)
    {
        if (touchCameraPoint_.Count == 0 && !touchButton_ && !(state_ == STATE_MAIN && world_.GetSystem<TutorialSystem>()?.HearsTouch(point) == true))
        {
            world_.eventManager.Send(EventType.CameraTouchClick, point);
            if (state_ == STATE_MAIN) canvas_.KeyClick(Canvas.KEY_SELECT);
            if (touchBuildDrag_ && canPutDown_) canvas_.KeyClick(Canvas.KEY_SELECT);
            else if (IsCursorState && !touchKey_ && !MeansLostButton()) PointAt(point);
        }
    }

    /// <summary>
    /// The place on the map below the mouse. Null during a click or a drag, over buttons, signs and menus, and while the player uses no mouse.
    /// </summary>
    internal Vector2D<int>? HoveredPlace
    {
        get
        {
            if (canvas_.GetCurrentInputDevice() != Canvas.InputDevices.Mouse || formMan_.GetTopForm() != this || view_.IsTouch()) return null;
            (int x, int y) = view_.MousePoint;
            if (x < 0 || y < 0 || x >= view_.GetGameWidth() || y >= view_.GetGameHeight()) return null;
            for (int i = 0; i < view_.GetComponentLength(); i++)
                if (view_.GetComponent(i) is var area && area.id != GameView.ID_CAMERA && area.Contains(x, y)) return null;
            (x, y) = ToMap(x, y);
            return new Vector2D<int>(x, y);
        }
    }

    /// <summary>Whether the current town's panel, the counter of raiders or a bar hides this point of the view.</summary>
    private bool IsCovered(int x, int y) =>
        state_ == STATE_MAIN && (world_.GetSystem<StatusRenderSystem>()?.Covers(x, y) == true || world_.GetSystem<EnemyBaseSystem>()?.Covers(x, y) == true
            || world_.GetSystem<InfoSystem>()?.Covers(x, y) == true);

    /// <summary>At 50 and at 100 percent the zoom stops until the fingers have moved some way further.</summary>
    private int SpreadFingers(int step)
    {
        int value = pinchScaleValue_ = AppData.Clamp(pinchScaleValue_ + step, GetScaleMin() - PINCH_SACLE_PADDING, PinchMax);
        return value switch
        {
            < 50 => Math.Min(value + PINCH_SACLE_PADDING, 50),
            <= 100 => value,
            _ => Math.Max(value - PINCH_SACLE_PADDING, 100),
        };
    }

    /// <summary>Each notch of the wheel changes the zoom. A notch that would pass 50 or 100 percent stops there, and the next one goes on.</summary>
    private int TurnWheel(int step)
    {
        int zoom = scale_ + step;
        foreach (int rest in (ReadOnlySpan<int>)[50, 100])
            if (scale_ < rest && zoom > rest || scale_ > rest && zoom < rest) zoom = rest;
        pinchScaleValue_ = zoom switch
        {
            < 50 => zoom - PINCH_SACLE_PADDING,
            50 => 50 - PINCH_SACLE_PADDING / 2,
            < 100 => zoom,
            100 => 100 + PINCH_SACLE_PADDING / 2,
            _ => zoom + PINCH_SACLE_PADDING,
        };
        return zoom;
    }

    /// <summary>
    /// The point of the view that stays in place while it's zoomed: the mouse if its wheel turns, or the middle of two fingers. For keys and sticks it's the
    /// tool's cursor, or without a tool the middle of the view.
    /// </summary>
    private (int X, int Y) FindPinched(TouchEvent e, bool isMouse, bool isWheel)
    {
        (int width, int height) = (view_.GetGameWidth(), view_.GetGameHeight());
        (int x, int y) = isWheel ? view_.MousePoint
            : !isMouse && e.pinchPointNow_ is [[var x1, var y1], [var x2, var y2]] ? view_.FindPoint((x1 + x2) / 2f, (y1 + y2) / 2f)
            : isMouse && IsCursorState ? ToView(CursorX, CursorY) : (width / 2, height / 2);
        return x >= 0 && y >= 0 && x < width && y < height ? (x, y) : (width / 2, height / 2);
    }

    private void Pinch(TouchEvent e)
    {
        touchBuildDrag_ = false;
        bool isMouse = view_.Last.IsMousePointer(), isWheel = isMouse && canvas_.IsWheelPinch;
        float notches = e.pinch * NotchesAcross / view_.GetGameWidth();
        int zoom = isWheel ? TurnWheel((int)MathF.Round(notches) * Notch) : SpreadFingers(isMouse ? (int)(notches * Notch) : e.pinch);
        if (zoom > 100) scaleMin_ = ScaleMinEnlarged;
        else if (zoom < 100) scaleMin_ = apdat_.frmGame.scaleMin_ = OrdinaryScaleMin;
        (int x, int y) = FindPinched(e, isMouse, isWheel);
        ZoomAt(x, y, zoom);
        touchDragCamera_ = false;
        held_ = null;
        isPinch_ = true;
        isWheelTurned_ = isWheel;
        pinchScaleFrame_ = 0;
        world_.eventManager.Send(EventType.CameraTouchPinch, zoom);
    }
}
