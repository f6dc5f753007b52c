using lumet.host;
using lumet.tarn.form;
using lumet.tarn.surface;

namespace lumet.tarn.ui;

/// <summary>The mouse acts as a finger; its wheel, the right stick and the zoom keys act as two fingers that pinch.</summary>
public partial class Canvas
{
    private const int PinchEndsMs = 500;
    private const int PinchStep = 20, PinchDistance = 500, PinchScreen = 1920;
    private const int MouseShake = 4, ClickShake = 16;

    private bool isReplayInput_;
    private bool dragging_;
    private float onMouseX_, onMouseY_;
    private (float X, float Y) restingMouse_;
    private bool onMouseRight_;
    /// <summary>Where the right button went down, and on which screen. Null when that screen had only just come.</summary>
    private (FormBase? Form, float X, float Y)? rightPress_;
    private long onMouseLeftTime_;
    private bool onMousePinch_;
    private readonly float[] onMousePinchPointer_ = new float[4];
    private long onMousePinchTime_;
    private bool cpatureStart_;

    /// <summary>Whether the last step of the emulated pinch was a turn of the wheel, not a key or a stick that's held.</summary>
    public bool IsWheelPinch { get; private set; }

    /// <summary>The next frame takes a picture of the screen.</summary>
    public void CaptureStart() => cpatureStart_ = true;

    private void UpdateZoom(int mode)
    {
        float zoom = Config.JOYSTICK_ENABLE ? GetJoystickAxis(JOYSTICK_INDEX_StickRUp) : 0;
        if (zoom == 0) zoom = KInput.WheelAxis * -10;
        if (KeyConfig.IsPressKeyZoomin()) zoom = -1;
        if (KeyConfig.IsPressKeyZoomout()) zoom = 1;
        if (zoom == 0 && (KInput.GetKey(KeyCode.Colon) || KInput.GetKey(KeyCode.Equals))) zoom = -1;
        if (zoom == 0 && KInput.GetKey(KeyCode.Minus)) zoom = 1;
        if (mode != WHEEL_ZOOMS) zoom = 0;
        if (Math.Abs(zoom) >= 0.5f)
        {
            IsWheelPinch = KInput.WheelAxis != 0;
            Pinch(zoom * -PinchStep * GetWidth() / PinchScreen);
        }
        else if (onMousePinch_ && Now() - onMousePinchTime_ >= PinchEndsMs) EndPinch();
    }

    /// <summary>Moves the second finger of the emulated pinch; a negative step starts with the fingers wide apart.</summary>
    private void Pinch(float step)
    {
        float[] fingers = onMousePinchPointer_;
        if (!onMousePinch_)
        {
            int middle = GetWidth() / 2, distance = GetWidth() * PinchDistance / PinchScreen;
            onMousePinch_ = true;
            fingers[0] = step < 0 ? middle - distance : middle;
            fingers[2] = middle + distance;
            fingers[1] = fingers[3] = GetHeight() / 2;
            OnTouchEvent(new MotionEvent(MotionEvent.ACTION_DOWN, [0], [fingers[0], fingers[1]], null, isMousePointer: true));
            SendPinch(MotionEvent.ACTION_POINTER_2_DOWN);
        }
        fingers[2] = Math.Max(fingers[2] + step, fingers[0]);
        SendPinch(MotionEvent.ACTION_MOVE);
        onMousePinchTime_ = Now();
    }

    private void EndPinch()
    {
        SendPinch(MotionEvent.ACTION_POINTER_2_UP);
        onMousePinch_ = false;
    }

    private void SendPinch(int action) => OnTouchEvent(new MotionEvent(action, [0, 1], (float[])onMousePinchPointer_.Clone(), null, isMousePointer: true));

    private void UpdatePointer()
    {
        if (!Config.MOUSE_ENABLE || invalidTouch_ || KInput.Touches.Count > 0) return;
        if (cpatureStart_) Capture();
        bool left = KInput.GetMouseButton(0), right = KInput.GetMouseButton(1);
        float x = KInput.MouseX, y = KInput.MouseY;
        isReplayInput_ = ActionReplay.IsPlaying() && (left || right);
        if (!left) onMouseLeftTime_ = 0;
        else if (onMouseLeftTime_ == 0) onMouseLeftTime_ = Now();
        NoteMouse(left || right, x, y);
        bool rightClick = surfaceManager?.CheckTouchRightComponent((int)x, (int)y) == true;
        if (onMousePinch_ && (left || right))
        {
            onMousePinch_ = false;
            for (int i = 0; i < (surfaceManager?.GetSurfaceList().Size() ?? 0); i++) surfaceManager!.GetSurfaceList().ElementAt(i).ClearTouchPoints();
        }
        Drag(left || right && rightClick, x, y, right && rightClick);
        PressRightButton(right, x, y);
    }

    /// <summary>Notes that the player uses the mouse, as the hints on the screen depend on that.</summary>
    private void NoteMouse(bool isPressed, float x, float y)
    {
        if (isPressed)
        {
            if (CheckInGameView(x, y)) lastInputDeviceWork_ = InputDevices.Mouse;
            else if (lastInputDeviceWork_ == InputDevices.Unknown) lastInputDeviceWork_ = InputDevices.Keyboard;
        }
        else if (IsMouseMoved(x, y) && lastInputDeviceWork_ is InputDevices.Keyboard or InputDevices.Joystick) lastInputDeviceWork_ = InputDevices.Mouse;
    }

    /// <summary>Whether the player has moved the mouse on purpose. The few pixels that it moves when somebody pushes against the table don't count.</summary>
    private bool IsMouseMoved(float x, float y)
    {
        bool moved = Math.Abs(x - restingMouse_.X) + Math.Abs(y - restingMouse_.Y) > MouseShake;
        if (moved) restingMouse_ = (x, y);
        return moved;
    }

    private void Drag(bool held, float x, float y, bool isRightClick)
    {
        if (held && !dragging_) AddTouchEffect(x, y);
        else if (held)
        {
            int dx = (int)(x - onMouseX_), dy = (int)(y - onMouseY_);
            if (dx == 0 && dy == 0) return;
        }
        else if (!dragging_) return;
        int action = !held ? MotionEvent.ACTION_UP : dragging_ ? MotionEvent.ACTION_MOVE : MotionEvent.ACTION_DOWN;
        (dragging_, onMouseX_, onMouseY_) = (held, x, y);
        OnTouchEvent(new MotionEvent(action, [0], [x, y], null, isMousePointer: true) { isRightClick = isRightClick });
    }

    /// <summary>A click with the right button goes back, as Escape does, but opens no menu on the map. To drag with this button does nothing.</summary>
    private void PressRightButton(bool right, float x, float y)
    {
        if (right == onMouseRight_) return;
        onMouseRight_ = right;
        if (right) rightPress_ = surfaceManager?.Presses?.HasJustCome == true ? null : (TopForm, x, y);
        else if (rightPress_ is var (form, fromX, fromY) && form == TopForm && Math.Abs(x - fromX) + Math.Abs(y - fromY) <= ClickShake)
        {
            OnKeyDown(KeyCode.Backspace, new KeyEvent(KeyEvent.ACTION_DOWN, KeyCode.Backspace), null);
            OnKeyUp(KeyCode.Backspace, new KeyEvent(KeyEvent.ACTION_UP, KeyCode.Backspace), null);
        }
    }

    private void Capture()
    {
        cpatureStart_ = false;
        if (Forms is not { } forms) return;
        forms.SetPause(false);
        if (!forms.IsCapturing) forms.Capture(FirstSurface, null, null);
    }
}
