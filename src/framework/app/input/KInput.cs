using lumet.host;

namespace lumet.tarn.ui;

/// <summary>
/// The player's devices as this frame sees them. Each key, button and finger changes at most once a frame, and a pointer that was pressed stays in its place
/// until the next frame. So the quickest tap or click is held for one frame and is never lost.
/// </summary>
public static partial class KInput
{
    public const int STATE_NONE = 0;
    public const int STATE_DOWN = 1;
    public const int STATE_PRESS = 2;
    public const int STATE_UP = -1;

    private const int Keys = 512;

    private static readonly bool[] held_ = new bool[Keys], before_ = new bool[Keys], changed_ = new bool[Keys];
    private static readonly List<InputEvent> waiting_ = [], rest_ = [];

    public static float wheel_;
    private static float wheelRest_;
    /// <summary>Whether another key has been held together with the one that's held now.</summary>
    private static bool isJoined_;

    private static (float X, float Y) mouseBefore_;

    /// <summary>Whether any key, mouse button or gamepad button is held.</summary>
    public static bool anyKey { get; set; }
    public static bool anyJoystick { get; set; }
    /// <summary>For so many updates the player has touched nothing: no key, button, finger, stick or wheel. Moving the mouse is only looking.</summary>
    public static int RestUpdates { get; private set; }
    /// <summary>For so many updates the player has touched nothing and not even moved the mouse, so they aren't about to press something.</summary>
    public static int StillUpdates { get; private set; }

    /// <summary>Whether a key that the game knows is held on the keyboard.</summary>
    public static bool anyKeyboard { get; set; }

    /// <summary>The wheel's way in this frame, a tenth for each notch, up positive.</summary>
    public static float WheelAxis { get; private set; }

    /// <summary>What was typed in this frame.</summary>
    public static string InputString { get; private set; } = "";

    public static bool GetKey(KeyCode key) => IsPadKey(key) ? IsPadButton(key) : held_[(int)key];

    /// <summary>Whether any key, button or finger has gone down in this update.</summary>
    public static bool IsPressed
    {
        get
        {
            for (int key = 0; key < Keys; key++)
                if (held_[key] && !before_[key]) return true;
            return (pad_.Buttons & ~padBefore_) != 0 || touches_.Exists(touch => touch.Phase == TouchPhase.Began);
        }
    }

    public static bool GetKeyDown(KeyCode key) => held_[(int)key] && !before_[(int)key];

    public static bool GetKeyUp(KeyCode key) => !held_[(int)key] && before_[(int)key];

    /// <summary>
    /// Whether a key was let go that had been held alone. Shift counts as pressed only then: held together with other keys, it changes what those do.
    /// </summary>
    public static bool IsTapped(KeyCode key) => GetKeyUp(key) && !isJoined_;

    private static void UpdateJoined()
    {
        int held = held_.AsSpan().Count(true);
        isJoined_ = held > 1 || isJoined_ && (held > 0 || before_.AsSpan().Contains(true));
    }

    public static float GetMouseWheel() => wheel_;

    /// <summary>Takes in what has happened since the last frame.</summary>
    public static void Update()
    {
        held_.CopyTo(before_, 0);
        Array.Clear(changed_);
        BeginPointers();
        UpdatePads();
        InputString = "";
        anyKeyboard = false;
        replayed_ = null;
        if (Platform.HasHost) waiting_.AddRange(Platform.Host.Input.Events);
        rest_.Clear();
        foreach (InputEvent e in waiting_)
            if (!Take(e)) rest_.Add(e);
        waiting_.Clear();
        waiting_.AddRange(rest_);
        TurnWheel();
        ActionReplay.Update();
        UpdateJoined();
        anyKey = Array.IndexOf(held_, value: true) >= 0 || pad_.Buttons != 0;
        RestUpdates = anyKey || pressWait_ > 0 || touches_.Count > 0 || WheelAxis != 0 || IsStickHeld ? 0 : RestUpdates + 1;
        StillUpdates = RestUpdates == 0 || (MouseX, MouseY) != mouseBefore_ ? 0 : StillUpdates + 1;
        mouseBefore_ = (MouseX, MouseY);
        UpdateDevice();
    }

    /// <summary>Touchpads and fine wheels tell of parts of a notch: they count once they make a whole one.</summary>
    private static void TurnWheel()
    {
        int notches = (int)wheelRest_;
        wheelRest_ -= notches;
        WheelAxis = notches * WheelStep;
    }

    /// <summary>Returns false if the event must wait for the next frame.</summary>
    private static bool Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.KeyDown or InputKind.KeyUp:
                return Change(e.Code, e.Kind == InputKind.KeyDown);
            case InputKind.Text:
                InputString += e.Text;
                return true;
            case InputKind.Composition:
                IApplication.ImeComposition = !string.IsNullOrEmpty(e.Text);
                return true;
            case InputKind.Wheel:
                wheelRest_ += e.Y;
                return true;
            case InputKind.FocusLost:
                ReleaseAll();
                return true;
            default:
                return TakePointer(e);
        }
    }

    /// <summary>Return with Alt switches to full screen and back, as in other games, and presses nothing in the game.</summary>
    internal static bool IsForWindow(KeyCode key) => key is KeyCode.Return or KeyCode.KeypadEnter && (GetKey(KeyCode.LeftAlt) || GetKey(KeyCode.RightAlt));

    private static bool Change(int key, bool down)
    {
        if (key is <= 0 or >= Keys || down && IsForWindow((KeyCode)key)) return true;
        // A key changes once in a frame: its further events wait for the next one. Even a release that changes nothing waits, as a press may wait before it.
        if (changed_[key]) return false;
        if (held_[key] == down) return true;
        changed_[key] = true;
        held_[key] = down;
        return true;
    }

    /// <summary>Called when the window loses the focus: from then on the system doesn't tell the game when a key or a finger is lifted.</summary>
    private static void ReleaseAll()
    {
        Array.Clear(held_);
        rest_.Clear();
        CancelTouches();
    }

    /// <summary>Which device the player used last: the screen shows its hints for it.</summary>
    private static void UpdateDevice()
    {
        var canvas = Canvas.GetInstance();
        if (pad_.IsThere) Config.JOYSTICK_ENABLE = true;
        // The wheel scrolls or zooms, never both.
        wheel_ = canvas.GetMouseWheelMode() == Canvas.WHEEL_SCROLLS ? WheelAxis : 0;
        anyJoystick = canvas.IsAnyJoystick();
        if (anyJoystick) canvas.lastInputDeviceWork_ = Canvas.InputDevices.Joystick;
        // When the gamepad is pulled out, nobody needs hints for its buttons any longer.
        else if (!pad_.IsThere && canvas.lastInputDeviceWork_ == Canvas.InputDevices.Joystick) canvas.lastInputDeviceWork_ = Canvas.InputDevices.Mouse;
        // Tab goes from button to button on the screen, Return and Space press the chosen one. Then they don't become keys of the game, so it's noted here
        // that the player uses the keyboard.
        else if (GetKeyDown(KeyCode.Tab) && !GetKey(KeyCode.LeftAlt) || GetKeyDown(KeyCode.Return) || GetKeyDown(KeyCode.Space))
            canvas.lastInputDeviceWork_ = Canvas.InputDevices.Keyboard;
        if (!canvas.IsFingerTouch() || Touches.Count == 0) return;
        if (canvas.CheckInGameView(Touches[0].X, Touches[0].Y)) canvas.lastInputDeviceWork_ = Canvas.InputDevices.Touch;
        else if (canvas.lastInputDeviceWork_ == Canvas.InputDevices.Unknown) canvas.lastInputDeviceWork_ = Canvas.InputDevices.Keyboard;
    }

    /// <summary>Forgets every key, finger and button, as at the start.</summary>
    public static void Reset()
    {
        Array.Clear(held_);
        Array.Clear(before_);
        waiting_.Clear();
        pad_ = default;
        padCount_ = 0;
        wheelRest_ = 0;
        ResetPointers();
    }

    // Offered, but not used by this game.

    public static bool IsMouseWheelMove() => false;

    /// <summary>Does nothing, as players choose their keys themselves.</summary>
    public static void UpdateKeyTable() { }
}
