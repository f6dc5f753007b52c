namespace lumet.tarn.ui;

/// <summary>
/// What forms ask: is a key held, was it pressed, does it repeat. For a key that stands for a button of the gamepad, the answer is that of the button.
/// </summary>
public partial class Canvas
{
    private int defaultKeyRepeatInterval_ = 10, defaultKeyDoubleInterval_ = 4;
    private readonly bool keyStateSelectToAButton_ = Config.USE_FORMEDITOR || Config.FRAMEWORK;

    /// <summary>The keypad that is asked for keys. A modal control puts its own keypad here while it updates.</summary>
    public Keypad CurrentKeypad
    {
        get => currentKeypad_ ?? keypad_;
        set => currentKeypad_ = value;
    }

    /// <summary>Whether the form has asked for an arrow key in its last update. Those that it doesn't ask for lead from button to button.</summary>
    public bool IsArrowUsed(int key) => (askedArrows_ & key) != 0;

    private bool IsArrowTaken(int key) => (key & Arrows) != 0 && FirstSurface is { TakesArrowKeys: true };

    /// <summary>The soft key that the shoulder triggers stand for, 0 for other keys.</summary>
    private static int GetTriggerSoftKey(int key) => key switch { KEY_ZL => KEY_SOFT3, KEY_ZR => KEY_SOFT4, _ => 0 };

    public bool CheckKeyState(int key)
    {
        if (CheckInputGuard()) return false;
        if (GetTriggerSoftKey(key) is var soft and not 0) return CurrentKeypad.CheckKeyState(soft) || CurrentKeypad.CheckKeyState(key);
        if (GetJoystickIndex(key) is var button and not -1) return GetJoystickPress(button);
        if (key == KEY_SELECT && keyStateSelectToAButton_ && CheckKeyState(joystickKeyReverse_ ? KEY_B : KEY_A)) return true;
        return CurrentKeypad.CheckKeyState(key);
    }

    /// <summary>True once in the frame of the press.</summary>
    public bool CheckKeyPulse(int key)
    {
        askedArrows_ |= key & Arrows;
        if (CheckInputGuard() || IsArrowTaken(key)) return false;
        if (GetTriggerSoftKey(key) is var soft and not 0) return CurrentKeypad.CheckKeyPulse(soft) || CurrentKeypad.CheckKeyPulse(key);
        return GetJoystickIndex(key) is var button and not -1 ? GetJoystickUp(button) : CurrentKeypad.CheckKeyPulse(key);
    }

    /// <summary>Whether the key was pressed. Others who ask in this frame are told so, too.</summary>
    public bool GetKeyPulse(int key)
    {
        askedArrows_ |= key & Arrows;
        return !CheckInputGuard() && !IsArrowTaken(key) && CurrentKeypad.GetKeyPulse(key);
    }

    public bool CheckKeyRepeat(int key) => CheckKeyRepeat(key, defaultKeyRepeatInterval_);

    /// <summary>True on the press and again while it's held long enough.</summary>
    public bool CheckKeyRepeat(int key, int interval)
    {
        askedArrows_ |= key & Arrows;
        if (CheckInputGuard() || IsArrowTaken(key)) return false;
        if (GetTriggerSoftKey(key) is var soft and not 0)
            return CurrentKeypad.CheckKeyRepeat(soft, interval) || CurrentKeypad.CheckKeyRepeat(key, interval);
        return GetJoystickIndex(key) is var button and not -1 ? GetJoystickDown(button) : CurrentKeypad.CheckKeyRepeat(key, interval);
    }

    /// <summary>Whether this frame's keys came from a device, not from the game.</summary>
    public bool CheckPhysicalKey() => CurrentKeypad.physicalInput_;

    public void SetKeyRepeatInterval(int frame) => defaultKeyRepeatInterval_ = frame;

    public void SetKeyDoubleInterval(int frame) => defaultKeyDoubleInterval_ = frame;
}
