using java.lang;
using lumet.host;

namespace lumet.tarn.ui;

// The mouse and the fingers. Positions are pixels of the window from its upper left corner, also outside it.
public static partial class KInput
{
    private const float WheelStep = 0.1f;

    private static readonly List<Touch> touches_ = [];
    private static bool mouseChanged_, mouseWaits_;
    private static long pointerTime_;
    private static int pressWait_;

    public static float MouseX { get; private set; }
    public static float MouseY { get; private set; }

    public static IReadOnlyList<Touch> Touches => touches_;

    /// <summary>
    /// Called when the mouse or a finger presses something. Answers for how many updates the press has to wait, with all that mouse and fingers do after it.
    /// What the player meant to press may just have been covered or moved: the game brings it back first. Keys don't wait.
    /// </summary>
    public static Func<int>? PressDelay { get; set; }

    public static bool GetMouseButton(int button) => GetKey(KeyCode.Mouse0 + button);

    private static void BeginPointers()
    {
        mouseChanged_ = mouseWaits_ = false;
        if (pressWait_ > 0) pressWait_--;
        long now = JSystem.CurrentTimeMillis();
        float seconds = Math.Clamp(now - pointerTime_, 0, 1000) / 1000f;
        pointerTime_ = now;
        for (int i = touches_.Count - 1; i >= 0; i--)
        {
            Touch touch = touches_[i];
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                touches_.RemoveAt(i);
                continue;
            }
            touch.Phase = TouchPhase.Stationary;
            touch.DeltaX = touch.DeltaY = 0;
            touch.DeltaTime = seconds;
            touches_[i] = touch;
        }
    }

    private static bool TakePointer(in InputEvent e)
    {
        if (pressWait_ == 0 && e.Kind is InputKind.MouseDown or InputKind.TouchDown) pressWait_ = PressDelay?.Invoke() ?? 0;
        if (pressWait_ > 0) return false;
        switch (e.Kind)
        {
            case InputKind.MouseMove or InputKind.MouseDown or InputKind.MouseUp:
                // Once one event of the mouse has to wait for the next frame, all later ones wait as well.
                if (mouseWaits_ || !TakeMouse(e)) return !(mouseWaits_ = true);
                return true;
            case InputKind.TouchDown or InputKind.TouchMove or InputKind.TouchUp or InputKind.TouchCancel:
                return TakeTouch(e);
            default:
                return true;
        }
    }

    private static bool TakeMouse(in InputEvent e)
    {
        if (e.Kind == InputKind.MouseMove)
        {
            if (mouseChanged_) return false;
        }
        else if (!Change((int)KeyCode.Mouse0 + e.Code, e.Kind == InputKind.MouseDown)) return false;
        else mouseChanged_ = true;
        (MouseX, MouseY) = (e.X, e.Y);
        return true;
    }

    private static bool TakeTouch(in InputEvent e)
    {
        int source = e.Code, at = touches_.FindIndex(t => t.Source == source);
        if (e.Kind == InputKind.TouchDown)
        {
            if (at >= 0) return false;
            int finger = 0;
            while (touches_.Exists(t => t.FingerId == finger && t.Phase is not (TouchPhase.Ended or TouchPhase.Canceled))) finger++;
            touches_.Add(new Touch { FingerId = finger, Source = source, Phase = TouchPhase.Began, X = e.X, Y = e.Y });
            return true;
        }
        if (at < 0) return true;
        Touch touch = touches_[at];
        // A finger can move and be lifted in the same frame. If it has only just landed or left, its next event waits for the next frame.
        if (touch.Phase is not (TouchPhase.Stationary or TouchPhase.Moved)) return false;
        touch.DeltaX += e.X - touch.X;
        touch.DeltaY += e.Y - touch.Y;
        (touch.X, touch.Y) = (e.X, e.Y);
        touch.Phase = e.Kind switch
        {
            InputKind.TouchMove => TouchPhase.Moved,
            InputKind.TouchUp => TouchPhase.Ended,
            _ => TouchPhase.Canceled,
        };
        touches_[at] = touch;
        return true;
    }

    private static void CancelTouches()
    {
        for (int i = 0; i < touches_.Count; i++) touches_[i] = touches_[i] with { Phase = TouchPhase.Canceled };
    }

    private static void ResetPointers()
    {
        touches_.Clear();
        pressWait_ = 0;
        MouseX = MouseY = 0;
    }
}
