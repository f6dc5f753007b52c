using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>Samples the gamepad's buttons and sticks once a frame and answers from that.</summary>
public partial class Canvas
{
    public const int JOYSTICK_INDEX_A = 0, JOYSTICK_INDEX_B = 1, JOYSTICK_INDEX_X = 2, JOYSTICK_INDEX_Y = 3,
        JOYSTICK_INDEX_StickL = 4, JOYSTICK_INDEX_StickR = 5, JOYSTICK_INDEX_L = 6, JOYSTICK_INDEX_R = 7,
        JOYSTICK_INDEX_ZL = 8, JOYSTICK_INDEX_ZR = 9, JOYSTICK_INDEX_Plus = 10, JOYSTICK_INDEX_Minus = 11,
        JOYSTICK_INDEX_Left = 12, JOYSTICK_INDEX_Up = 13, JOYSTICK_INDEX_Right = 14, JOYSTICK_INDEX_Down = 15,
        JOYSTICK_INDEX_StickLLeft = 16, JOYSTICK_INDEX_StickLUp = 17, JOYSTICK_INDEX_StickLRight = 18, JOYSTICK_INDEX_StickLDown = 19,
        JOYSTICK_INDEX_StickRLeft = 20, JOYSTICK_INDEX_StickRUp = 21, JOYSTICK_INDEX_StickRRight = 22, JOYSTICK_INDEX_StickRDown = 23,
        JOYSTICK_INDEX_MAX = 24;

    /// <summary>Further frames of the button sheets, which show something else than one of the buttons above.</summary>
    public const int JOYSTICK_INDEX_LeftSL = 24, JOYSTICK_INDEX_LeftSR = 25, JOYSTICK_INDEX_RightSL = 26, JOYSTICK_INDEX_RightSR = 27,
        JOYSTICK_INDEX_Dpad = 28, JOYSTICK_INDEX_Lanalog = 29, JOYSTICK_INDEX_Ranalog = 30, JOYSTICK_INDEX_Home = 31,
        JOYSTICK_INDEX_DpadN = 32, JOYSTICK_INDEX_DpadALL = 33, JOYSTICK_INDEX_DpadUD = 34, JOYSTICK_INDEX_DpadLR = 35,
        JOYSTICK_INDEX_LanalogN = 36, JOYSTICK_INDEX_LanalogALL = 37, JOYSTICK_INDEX_LanalogUD = 38, JOYSTICK_INDEX_LanalogLR = 39,
        JOYSTICK_INDEX_RanalogN = 40, JOYSTICK_INDEX_RanalogALL = 41, JOYSTICK_INDEX_RanalogUD = 42, JOYSTICK_INDEX_RanalogLR = 43;

    public const float JOYSTICK_AXIS_ASOBI = 0.5f;

    private static readonly KeyCode[] JOYSTICK_CODE = MakeJoystickCodes();

    public readonly int[] joystickPress = new int[JOYSTICK_INDEX_MAX];
    public readonly bool[] joystickDown = new bool[JOYSTICK_INDEX_MAX], joystickUp = new bool[JOYSTICK_INDEX_MAX];
    private readonly float[] joystickPointer_ = new float[3];
    private float joystickPointerAsobi_ = 0.1f;
    private bool joystickKeyReverse_;
    private KeyCode assignedKeyCodeZL_ = KeyCode.Keypad0, assignedKeyCodeZR_ = KeyCode.Keypad4;
    private FormBase? pressedYButtonForm_, pressedXButtonForm_;

    /// <summary>Whether the program began in the developers' mode: then the gamepad's Minus switches that off and on.</summary>
    internal static bool BOOT_FIRST_DEBUG { get; set; }

    /// <summary>While set, every gamepad query answers no.</summary>
    public bool InvalidJoystick { get; set; }

    private static KeyCode[] MakeJoystickCodes()
    {
        var codes = new KeyCode[JOYSTICK_INDEX_MAX];
        codes[JOYSTICK_INDEX_A] = KeyCode.JoystickButton0;
        codes[JOYSTICK_INDEX_B] = KeyCode.JoystickButton0 + 1;
        codes[JOYSTICK_INDEX_Y] = KeyCode.JoystickButton0 + 2;
        codes[JOYSTICK_INDEX_X] = KeyCode.JoystickButton0 + 3;
        codes[JOYSTICK_INDEX_L] = KeyCode.JoystickButton0 + 4;
        codes[JOYSTICK_INDEX_R] = KeyCode.JoystickButton0 + 5;
        return codes;
    }

    private void InitJoystick()
    {
        Config.JOYSTICK_BUTTON_TYPE = Config.JOYSTICK_BUTTON_SWITCH;
        joystickButtonDraw_ = [];
    }

    /// <summary>Whether the button is down right now, also while presses are kept from the game.</summary>
    public bool GetJoystickButton(int index, bool ignoreKeyCode)
    {
        index %= JOYSTICK_INDEX_MAX;
        if (index is JOYSTICK_INDEX_StickL or JOYSTICK_INDEX_StickR) return KInput.IsPadStick(index - JOYSTICK_INDEX_StickL);
        if (index is JOYSTICK_INDEX_Plus or JOYSTICK_INDEX_Minus) return KInput.IsPadMenu(index == JOYSTICK_INDEX_Plus);
        if (JOYSTICK_CODE[index] != KeyCode.None) return KInput.GetKey(JOYSTICK_CODE[index]);
        return index is JOYSTICK_INDEX_ZL or JOYSTICK_INDEX_ZR or >= JOYSTICK_INDEX_Left and <= JOYSTICK_INDEX_Down
            && GetJoystickAxis(index) > StickPressed;
    }

    /// <summary>
    /// How far something is tilted or pressed. Triggers and the cross give 0 to 1. A stick gives −1 to 1: its index for "left" stands for the horizontal axis,
    /// where right is positive, and its index for "up" for the vertical one, where down is positive.
    /// </summary>
    public float GetJoystickAxis(int index) => (index % JOYSTICK_INDEX_MAX) switch
    {
        JOYSTICK_INDEX_ZL => KInput.GetPadAxis(4),
        JOYSTICK_INDEX_ZR => KInput.GetPadAxis(5),
        JOYSTICK_INDEX_Up => KInput.IsPadCross(0) ? 1 : 0,
        JOYSTICK_INDEX_Down => KInput.IsPadCross(1) ? 1 : 0,
        JOYSTICK_INDEX_Left => KInput.IsPadCross(2) ? 1 : 0,
        JOYSTICK_INDEX_Right => KInput.IsPadCross(3) ? 1 : 0,
        JOYSTICK_INDEX_StickLLeft => KInput.GetPadAxis(0),
        JOYSTICK_INDEX_StickLUp => KInput.GetPadAxis(1),
        JOYSTICK_INDEX_StickRLeft => KInput.GetPadAxis(2),
        JOYSTICK_INDEX_StickRUp => KInput.GetPadAxis(3),
        _ => 0,
    };

    internal bool IsAnyJoystick()
    {
        for (int i = 0; i <= JOYSTICK_INDEX_Down; i++)
            if (i is not (JOYSTICK_INDEX_StickL or JOYSTICK_INDEX_StickR) && GetJoystickButton(i, ignoreKeyCode: false)) return true;
        return GetJoystickAxis(JOYSTICK_INDEX_StickLLeft) != 0 || GetJoystickAxis(JOYSTICK_INDEX_StickLUp) != 0
            || GetJoystickAxis(JOYSTICK_INDEX_StickRLeft) != 0 || GetJoystickAxis(JOYSTICK_INDEX_StickRUp) != 0;
    }

    public void resetJoystickState()
    {
        Array.Clear(joystickPress);
        updateJoystickStateEnded();
    }

    public void updateJoystickStateEnded()
    {
        Array.Clear(joystickDown);
        Array.Clear(joystickUp);
    }

    public void updateJoystickStateBegin()
    {
        for (int i = 0; i < JOYSTICK_INDEX_MAX; i++)
        {
            bool pressed = GetJoystickButton(i, ignoreKeyCode: false) || Config.USE_FORMEDITOR
                && (i == JOYSTICK_INDEX_ZR && KInput.GetKey(KeyCode.C) || i == JOYSTICK_INDEX_ZL && KInput.GetKey(KeyCode.Z));
            if (!pressed)
            {
                joystickUp[i] |= joystickPress[i] > 0;
                joystickPress[i] = 0;
                continue;
            }
            hasJoystick_ = true;
            // A button counts as going down with the press, and again in every frame once it's held for the repeat interval.
            if (joystickPress[i] == 0 || joystickPress[i] >= defaultKeyRepeatInterval_) joystickDown[i] = true;
            if (joystickPress[i]++ > 0) continue;
            if (i == JOYSTICK_INDEX_Y) pressedYButtonForm_ = TopForm;
            else if (i == JOYSTICK_INDEX_X) pressedXButtonForm_ = TopForm;
        }
    }

    private bool CanAskJoystick() => !InvalidJoystick && Config.JOYSTICK_ENABLE && !CheckInputGuard() && !CheckJoystickGuard();

    public bool GetJoystickPress(int index) => CanAskJoystick() && joystickPress[index % JOYSTICK_INDEX_MAX] > 0;

    public bool GetJoystickDown(int index) => CanAskJoystick() && joystickDown[index % JOYSTICK_INDEX_MAX];

    public bool GetJoystickUp(int index) => CanAskJoystick() && joystickUp[index % JOYSTICK_INDEX_MAX];

    /// <summary>The keyboard key that counts as pressed together with a trigger; None for all other buttons.</summary>
    public KeyCode GetJoystick2Keycode(int index) => index switch
    {
        JOYSTICK_INDEX_ZL => assignedKeyCodeZL_,
        JOYSTICK_INDEX_ZR => assignedKeyCodeZR_,
        _ => KeyCode.None,
    };

    public bool GetJoystickKeyOK() => joystickKeyReverse_;

    public bool GetJoystickKeyCancel() => !joystickKeyReverse_;

    private void UpdateJoystickPointer()
    {
        float x = GetJoystickAxis(JOYSTICK_INDEX_StickLLeft), y = GetJoystickAxis(JOYSTICK_INDEX_StickLUp);
        joystickPointer_[0] = x;
        joystickPointer_[1] = y;
        joystickPointer_[2] = MathF.Sqrt(x * x + y * y);
    }

    /// <summary>The buttons that decide and cancel on the top form, −1 where the form uses the button for something else.</summary>
    private (int Decide, int Cancel) GetDecideButtons()
    {
        int a = TopForm?.JoystickAKeycode == KeyCode.KeypadEnter ? JOYSTICK_INDEX_A : -1;
        int b = TopForm?.JoystickBKeycode == KeyCode.Backspace ? JOYSTICK_INDEX_B : -1;
        return joystickKeyReverse_ ? (b, a) : (a, b);
    }

    /// <summary>Whether a button is held that selects on the top form.</summary>
    public bool IsSelectButtonHeld() =>
        GetDecideButtons().Decide is var decide and not -1 && GetJoystickPress(decide) || TopForm is { JoystickYKeycode: KeyCode.KeypadEnter }
            && GetJoystickPress(JOYSTICK_INDEX_Y);

    /// <summary>Whether the left stick or the cross points somewhere.</summary>
    public bool IsJoystickSteering() => JoystickSteering != default;

    /// <summary>Whether the cross is pressed, not the left stick.</summary>
    public bool IsCrossHeld => GetJoystickButton(JOYSTICK_INDEX_Up, ignoreKeyCode: false) || GetJoystickButton(JOYSTICK_INDEX_Down, ignoreKeyCode: false)
        || GetJoystickButton(JOYSTICK_INDEX_Left, ignoreKeyCode: false) || GetJoystickButton(JOYSTICK_INDEX_Right, ignoreKeyCode: false);

    /// <summary>Where the left stick or the cross points: right and down are positive.</summary>
    public (int X, int Y) JoystickSteering =>
        IsTilted(JOYSTICK_INDEX_StickLUp, direction: -1, JOYSTICK_INDEX_Up) ? (0, -1)
        : IsTilted(JOYSTICK_INDEX_StickLUp, 1, JOYSTICK_INDEX_Down) ? (0, 1)
        : IsTilted(JOYSTICK_INDEX_StickLLeft, direction: -1, JOYSTICK_INDEX_Left) ? (-1, 0)
        : IsTilted(JOYSTICK_INDEX_StickLLeft, 1, JOYSTICK_INDEX_Right) ? (1, 0) : default;

    private bool IsPressedByJoystick(KeyCode identity)
    {
        switch (identity)
        {
            case KeyCode.Backspace: return GetDecideButtons().Cancel is var cancel and not -1 && GetJoystickUp(cancel);
            case KeyCode.F1: return GetJoystickUp(JOYSTICK_INDEX_L);
            case KeyCode.F2: return GetJoystickUp(JOYSTICK_INDEX_R);
            case KeyCode.F3: return GetJoystickUp(JOYSTICK_INDEX_ZL);
            case KeyCode.F4: return GetJoystickUp(JOYSTICK_INDEX_ZR);
            case KeyCode.F7:
                return !IsRemocon() && GetJoystickUp(JOYSTICK_INDEX_X) && TopForm is { JoystickXKeycode: KeyCode.F7 } xForm && pressedXButtonForm_ == xForm;
        }
        if (!IsJoystick()) return false;
        switch (identity)
        {
            case KeyCode.KeypadEnter:
                if (FirstSurface is { TakesSelectKey: true }) return false;
                return GetDecideButtons().Decide is var decide and not -1 && GetJoystickUp(decide)
                    || GetJoystickUp(JOYSTICK_INDEX_Y) && TopForm is { JoystickYKeycode: KeyCode.KeypadEnter } yForm && pressedYButtonForm_ == yForm;
            case KeyCode.UpArrow: return IsTilted(JOYSTICK_INDEX_StickLUp, direction: -1, JOYSTICK_INDEX_Up);
            case KeyCode.DownArrow: return IsTilted(JOYSTICK_INDEX_StickLUp, 1, JOYSTICK_INDEX_Down);
            case KeyCode.LeftArrow: return IsTilted(JOYSTICK_INDEX_StickLLeft, direction: -1, JOYSTICK_INDEX_Left);
            case KeyCode.RightArrow: return IsTilted(JOYSTICK_INDEX_StickLLeft, 1, JOYSTICK_INDEX_Right);
            default: return false;
        }
    }

    private bool IsTilted(int axis, int direction, int button) =>
        GetJoystickAxis(axis) * direction > StickPressed || GetJoystickButton(button, ignoreKeyCode: false);

    /// <summary>Presses the keys that the triggers stand for. Each time a button is released, its hints on the screen get a little paler.</summary>
    private void DecideJoystickButtons()
    {
        if (BOOT_FIRST_DEBUG && GetJoystickUp(JOYSTICK_INDEX_Minus))
        {
            Config.SHOW_FPS = Config.DEBUG = !Config.DEBUG;
            if (Config.DEBUG) RaiseJoystickButtonDraw();
        }
        beginPhysicalInput_ = true;
        for (int i = 0; i < JOYSTICK_INDEX_MAX; i++)
        {
            KeyCode key = GetJoystick2Keycode(i);
            if (key != KeyCode.None && GetJoystickDown(i)) OnKeyDown(key, new KeyEvent(KeyEvent.ACTION_DOWN, key), DecideKeyState_keypads);
            if (!GetJoystickUp(i)) continue;
            if (key != KeyCode.None) OnKeyUp(key, new KeyEvent(KeyEvent.ACTION_UP, key), DecideKeyState_keypads);
            WearJoystickButtonDraw(i);
        }
        beginPhysicalInput_ = false;
    }
}
