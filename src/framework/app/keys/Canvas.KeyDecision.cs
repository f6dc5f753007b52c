/*
 * Compares each group of VALID_KEYS with the state that onValidKeys_ holds from before and sends
 * only the changes on as key events. DecideKeyState has Decide run on the UI thread; Decide picks
 * the keypad and the wheel's mode, lets DecideGroup call OnKeyDown and OnKeyUp, and then has the
 * current keypad work out its state. The wheel acts as arrow keys, chosen by what the forms asked
 * for since the previous call, which askedArrows_ collects.
 */
using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>
/// Once a frame, before the forms update, the devices' keys become the keys of the game: the keypad in focus is told which key
/// groups went down or up, then the keypad decides what is held and what was pressed.
/// </summary>
public partial class Canvas
{
    public const int WHEEL_SCROLLS = 1, WHEEL_ZOOMS = 2;
    private const float StickPressed = 0.5f;

    private readonly List<Keypad> DecideKeyState_keypads = [];

    internal readonly Keypad keypad_ = new();
    internal Keypad? currentKeypad_;
    private int disableKeyBits_;
    private const int Arrows = KEY_UP | KEY_DOWN | KEY_LEFT | KEY_RIGHT;
    private int askedArrows_;
    private bool verticalWheelScrollLock_;
    private FormBase? verticalWheelScrollDialog_;
    private int pressKeyboardCount_;
    private bool hasJoystick_;
    private bool beginPhysicalInput_;
    /// <summary>Whether a developer skips ahead by holding a gamepad's button.</summary>
    private bool joystickSkip_;

    /// <summary>
    /// Null while there is no app; GetFocusKeypad then falls back to the common keypad and
    /// GetMouseWheelMode to scrolling, unless the surface decides.
    /// </summary>
    private static FormManagerBase? Forms => IApplication.GetCurrentApp()?.GetFormManager();

    private static FormBase? TopForm => Forms?.GetTopForm();

    public void DecideKeyState()
    {
        if (Config.JOYSTICK_ENABLE)
        {
            updateJoystickStateEnded();
            updateJoystickStateBegin();
        }
        lastInputDevice_ = lastInputDeviceWork_;
        // Waiting matters: Decide still reads askedArrows_ for the wheel, and it is cleared right
        // afterwards so that the forms' next queries fill it anew.
        if (IApplication.GetCurrentApp() is { } app && !app.CheckUiThread()) app.RunOnUiThread(Decide, wait: true);
        else Decide();
        askedArrows_ = 0;
    }

    private void Decide()
    {
        Keypad.InvalidKeyRepeat = false;
        isReplayInput_ = false;
        var app = IApplication.GetCurrentApp();
        if (app is { IsGuiOpen: true })
        {
            // DropInput notes held keys as already down, so a key still held when the GUI closes
            // causes no key-down until it is released and pressed again.
            DropInput();
            return;
        }
        // The wheel stays sideways until another form is on top or a key or gamepad is used.
        if (verticalWheelScrollLock_ && (TopForm != verticalWheelScrollDialog_ || KInput.anyJoystick || KInput.anyKey))
        {
            verticalWheelScrollLock_ = false;
            verticalWheelScrollDialog_ = null;
        }
        if (KInput.Touches.Count == 0 && !KInput.GetMouseButton(0)) invalidTouch_ = false;
        DecideKeyState_keypads.Clear();
        DecideKeyState_keypads.Add(GetFocusKeypad());
        int mode = GetMouseWheelMode();
        for (int group = 0; group < VALID_KEYS.Length; group++) DecideGroup(group, mode);
        SwitchDebugPage();
        if (Config.JOYSTICK_ENABLE && IsJoystick()) UpdateJoystickPointer();
        UpdateZoom(mode);
        if (Config.JOYSTICK_ENABLE) DecideJoystickButtons();
        UpdatePointer();
        // Must come after the groups: a released key wears out only hints still marked as shown,
        // and this call removes those marks.
        KeyConfig.UpdateDispCommandKey();
        // Comes after the groups because their events only write the keypad's work fields, such as
        // keyStateWork_.
        CurrentKeypad.DecideKeyState();
        if (KInput.anyKeyboard || KInput.anyJoystick || KInput.Touches.Count > 0) app?.SetMouseCursor(type.Point.Null);
    }

    private void DecideGroup(int group, int mode)
    {
        KeyCode[] keys = VALID_KEYS[group];
        KeyCode identity = keys[0];
        // The player's key goes into the table itself, where DropInput sees it too. Each group
        // with a command therefore needs a second place, if only KeyCode.None, and the first must
        // stay, as it identifies the group.
        if (KeyConfig.IsChangeKeyboardType() && GetCommand(identity) is var command and >= 0) keys[1] = KeyConfig.GetKeySetting(command);
        bool pressed = false;
        // Stops at the first pressed key, so pressKeyboardCount_ grows at most once for a group in
        // a frame.
        for (int i = 0; i < keys.Length && !pressed; i++) pressed = IsPressed(keys[i], mode);
        if (!pressed && Config.JOYSTICK_ENABLE) pressed = IsPressedByJoystick(identity);
        // With W held, pressing the up arrow too changes nothing, and the group goes up only when
        // both are released.
        if (pressed == onValidKeys_[group]) return;

        // While this is set, SetHeld and KeyClick mark the keypad's input as physical, even for a
        // soft key that the back key presses.
        beginPhysicalInput_ = true;
        onValidKeys_[group] = pressed;
        if (pressed)
        {
            OnKeyDown(identity, new KeyEvent(KeyEvent.ACTION_DOWN, identity), DecideKeyState_keypads);
        }
        else
        {
            OnKeyUp(identity, new KeyEvent(KeyEvent.ACTION_UP, identity), DecideKeyState_keypads);
            KeyConfig.UpdateLifeCommandKey(KeyConfig.GetKeycode2Command(identity));
        }
        beginPhysicalInput_ = false;
    }

    private bool IsPressed(KeyCode key, int mode)
    {
        if (key == KeyCode.None) return false;
        if (IsScreenCursor() && (key is KeyCode.Return or KeyCode.KeypadEnter || KeyConfig.IsDpadKey(key, includeConfigKey: true))) return false;
        if (key is KeyCode.Return or KeyCode.KeypadEnter or KeyCode.Space && FirstSurface is { TakesSelectKey: true }) return false;
        bool isShift = key is KeyCode.LeftShift or KeyCode.RightShift;
        // Shift goes through IsTapped because it is also a modifier, which IsPressedByWheel reads
        // together with Control.
        if (isShift ? KInput.IsTapped(key) : KInput.GetKey(key))
        {
            KInput.anyKeyboard = true;
            lastInputDeviceWork_ = InputDevices.Keyboard;
            pressKeyboardCount_++;
            return true;
        }
        else if (joystickSkip_ && key == KeyCode.Alpha4)
        {
            // Skipping acts as a held digit 4, but leaves anyKeyboard and the last input device
            // alone, since no keyboard was used.
            pressKeyboardCount_++;
            return true;
        }
        if (mode == WHEEL_ZOOMS || !IsPressedByWheel(key)) return false;
        Keypad.InvalidKeyRepeat = true;
        pressKeyboardCount_++;
        return true;
    }

    /// <summary>The wheel presses the arrows that the form looks at: up and down if it has asked for them, else left and right.</summary>
    private bool IsPressedByWheel(KeyCode key)
    {
        float wheel = KInput.GetMouseWheel();
        if (wheel == 0) return false;
        bool vertical = wheel < 0 ? key == KeyCode.DownArrow : key == KeyCode.UpArrow;
        bool horizontal = wheel < 0 ? key == KeyCode.RightArrow : key == KeyCode.LeftArrow;
        // 1 always gives up and down, 0 lets the arrows that the form asked for decide, and other
        // values give left and right.
        int orientation = FirstSurface?.GetMouseWheelOrientation() ?? 0;
        if (orientation == 1) return vertical;
        bool modifier = KInput.GetKey(KeyCode.LeftShift) && KInput.GetKey(KeyCode.LeftControl)
            || KInput.GetKey(KeyCode.RightShift) && KInput.GetKey(KeyCode.RightControl);
        if (orientation == 0 && IsArrowUsed(KEY_UP | KEY_DOWN) && !modifier && !verticalWheelScrollLock_) return vertical;
        if (!horizontal) return false;
        if (!modifier)
        {
            // Keeps later turns sideways even if the form begins to ask for up and down. A turn
            // with Shift and Control held doesn't set the lock.
            verticalWheelScrollLock_ = true;
            verticalWheelScrollDialog_ = TopForm;
        }
        return true;
    }

    internal void SkipByJoystick(bool on)
    {
        // Only the change from on to off notes the frame; calling this again with false leaves the
        // note as it is.
        if (joystickSkip_ && !on) inputGuardJoystickAppFrame_ = IApplication.TotalFrames;
        joystickSkip_ = on;
    }

    private static void SwitchPage(ref int page, int step) => page = (page + step) % DEBUG_PAGE_MAX;

    private void SwitchDebugPage()
    {
        if (!Config.DEBUG) return;
        if (KInput.GetKeyUp(KeyCode.PageUp)) SwitchPage(ref debugPage_, 1);
        else if (KInput.GetKeyUp(KeyCode.PageDown)) SwitchPage(ref debugPage_, DEBUG_PAGE_MAX + 1);
    }

    /// <summary>The keypad of the control that takes all keys, else the common one.</summary>
    public Keypad GetFocusKeypad()
    {
        Keypad focus = keypad_;
        int best = int.MinValue;
        if (Forms is not { } forms) return focus;
        for (int i = 0; i < forms.GetFormsNum(); i++)
        {
            bool top = i == forms.GetFormsNum() - 1;
            foreach (component.UIComponent control in forms.GetForm(i).Components)
            {
                bool floats = control.DisplayMode == component.UIComponent.DisplayModes.Float;
                // Below the top form only floating controls can take the keys.
                if (!control.Visible || !control.Enable || control.Keypad is not { } keypad || !top && !floats) continue;
                // A floating control on layer 0 counts 1000 and beats a fixed one on layer 5. On a
                // tie the later control wins, thus the one in the higher form.
                int priority = control.Layer + (floats ? 1000 : 0);
                if (priority < best) continue;
                best = priority;
                focus = keypad;
            }
        }
        return focus;
    }

    /// <summary>What the wheel does on the screen as it is: scroll or zoom.</summary>
    public int GetMouseWheelMode()
    {
        if (FirstSurface?.GetMouseWheelMode() is { } own and (WHEEL_SCROLLS or WHEEL_ZOOMS)) return own;
        return Forms is { } forms && forms.GetFormsNum() == 1 && IsZooming(forms.GetForm(0)) ? WHEEL_ZOOMS : WHEEL_SCROLLS;
    }

    /// <summary>
    /// Compares the bare class name, so renaming that class would silently turn zooming off, and
    /// classes derived from it don't count.
    /// </summary>
    private static bool IsZooming(FormBase form) =>
        Offscreen.IsLaidOutBy(form) || form.Components.Exists(c => c.GetType().Name == "WorldComponent");
}
