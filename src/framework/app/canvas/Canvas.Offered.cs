using lumet.host;
using lumet.tarn.form;
using lumet.tarn.graph;
using lumet.tarn.native;
using lumet.tarn.surface;
using R.Library;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public partial class Canvas
{
    /// <summary>Opens the page where players write what they think of the game.</summary>
    public static bool JumpReview() => Deployment.PortalHost != ""
        && OpenBrowser($"https://{Deployment.PortalHost}/?gid={Config.PID}&lh={(Language.Japanese() ? "ja" : "en")}&action=write-review");

    // Only phones have a store: these do nothing.

    public static bool JumpStore(long ID) => false;

    public static bool JumpStore(string ID) => false;

    public static bool JumpStoreQuorvane() => false;

    public static void VersionUp(string url) { }

    /// <summary>Lists the open forms with their soft keys.</summary>
    public void DrawDebugForm(Graphics g)
    {
        if (!Config.DEBUG || Forms is not { } forms) return;
        int size = (int)(IApplication.GetCurrentApp()!.GetScaleRatio(false) * 12 / 100);
        g.PushFont(size);
        for (int i = 0; i < forms.GetFormsNum(); i++)
        {
            form.FormBase form = forms.GetForm(i);
            DrawStringBG(g, $"{form}    SoftKey({form.GetLeftSoftLabel()},{form.GetRightSoftLabel()})", 8, 112 + i * (size + 2), size,
                Graphics.WHITE, HalfBlack, Graphics.ANCHOR_LEFT);
        }
        g.PopFont();
    }

    public void DrawScreenCursor(Graphics g)
    {
        screenCursorDrawFrame_ = (screenCursorDrawFrame_ + 1) % CursorFrames;
        if (!Config.JOYSTICK_ENABLE || IsJoystick()) return;
        int x = (int)screenCursor_[0], y = (int)screenCursor_[1];
        bool pressed = GetDecideButtons().Decide is var decide and not -1 && GetJoystickButton(decide, ignoreKeyCode: false)
            || GetJoystickButton(JOYSTICK_INDEX_Y, ignoreKeyCode: false) && TopForm?.JoystickYKeycode == host.KeyCode.KeypadEnter;
        int frame = pressed ? 1 : 0;
        Duzarezu.ScreenCursor.Draw(g, x, y, frame);
        if (screenCursorResumptionFrame_ < 1) return;
        float scale = Graph.Easing(1f, 12f, 12f, screenCursorResumptionFrame_, -80f);
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        g.SetRenderMode(Graphics.OP_ADD, Graph.Easing(0, 160, 12, screenCursorResumptionFrame_, -80));
        Duzarezu.ScreenCursor.Draw(g, x, y, frame);
        g.SetRenderMode();
        g.PopMatrix();
    }

    public void SetSoftLabel(int type, string? label)
    {
        softLabel_[type] = label;
        UpdateSoftLabel();
    }

    public void RegistBackSoftLabel(string label) => Regist(backSoftLabels_, label);

    public void RegistMenuSoftLabel(string label) => Regist(menuSoftLabels_, label);

    private static void Regist(List<string> labels, string label)
    {
        label = label.ToLowerInvariant();
        if (!labels.Contains(label)) labels.Add(label);
    }

    public void UnregistBackSoftLabel(string label) => backSoftLabels_.Remove(label.ToLowerInvariant());

    public void UnregistMenuSoftLabel(string label) => menuSoftLabels_.Remove(label.ToLowerInvariant());

    public Graphics? GetGraphicsInstance() => graphics_;

    public int GetWidth2() => GetWidth();

    public int GetHeight2() => GetHeight();

    public void SetBackColor(int c) => background_ = c;

    public int GetBackColor() => background_;

    /// <summary>GetCurrentInputDevice answers this device as soon as the keys of the next update have been decided.</summary>
    public void SetCurrentInputDevice(InputDevices device) => lastInputDeviceWork_ = device;

    public bool IsPointingDevice() => lastInputDevice_ is InputDevices.Touch or InputDevices.Mouse || IsScreenCursor();

    /// <summary>Whether a key was pressed since the program began.</summary>
    public bool HasKeyboard() => pressKeyboardCount_ > 0;

    public static bool IsJoystickEnable() => Config.JOYSTICK_ENABLE;

    public bool IsAnyInput() => KInput.anyKey || KInput.anyJoystick || KInput.Touches.Count > 0 || isReplayInput_;

    public static void Vibrator(bool flag)
    {
        if (flag) Vibrator(100);
    }

    public string ImeOnBlock(string text, int displayMode, int inputMode) => LumetPlugin.ImeOnBlock(text, displayMode, inputMode);

    /// <summary>Whether the player skips ahead by holding the right mouse button or a control key, which only the maker's editor allows.</summary>
    public bool IsGameSkip() => Config.TARN_EDITOR
        && (onMouseRight_ || (KInput.GetKey(host.KeyCode.LeftControl) || KInput.GetKey(host.KeyCode.RightControl)) && IApplication.IsMetaKeyEnable());

    public bool IsMessageSkip() => Config.TARN_EDITOR && onMouseRight_ && onMouseLeftTime_ > 0 && Now() - onMouseLeftTime_ > 499;

    public bool IsTimeSkip() => false;

    public void SetSteamOffsetEnable(bool enable) => steamOffsetEnable_ = enable;

    public bool IsSteamOffsetEnable() => steamOffsetEnable_;

    /// <summary>Shows a guide, the small picture of a gamepad's button, in this frame. Calls with the same button and id move the same guide.</summary>
    public void SetJoystickButtonDraw(int button, int x, int y, int registerID, int scale, int dispMode)
    {
        if (joystickButtonDraw_ == null) return;
        ButtonGuide? guide = joystickButtonDraw_.Find(g => g.Button == button && g.RegisterID == registerID);
        bool isNew = guide == null;
        if (guide == null) joystickButtonDraw_.Add(guide = new ButtonGuide(button, registerID, scale, dispMode));
        (guide.X, guide.Y, guide.Shown) = (x, y, true);
        if (isNew) TopForm?.SetAutoCancelJoystick(button);
    }

    /// <summary>Goes on to the next sheet of button pictures: each make of gamepad has one.</summary>
    public void ChangeJoystickButtonType() => Config.JOYSTICK_BUTTON_TYPE = (Config.JOYSTICK_BUTTON_TYPE + 1) % Config.JOYSTICK_BUTTON_MAX;

    public int GetJoystickButtonType() => Config.JOYSTICK_BUTTON_TYPE;

    /// <summary>For how many frames the button has been held.</summary>
    public int GetJoystickPressCount(int index) => Config.JOYSTICK_ENABLE ? joystickPress[index % JOYSTICK_INDEX_MAX] : 0;

    public bool GetJoystickHoldDown(int index, int frame) => CanAskJoystick() && GetJoystickPressCount(index) >= frame;

    public float GetJoystickAnalog(int index, bool asobi)
    {
        if (!Config.JOYSTICK_ENABLE) return 0;
        float value = GetJoystickAxis(index);
        return asobi && Math.Abs(value) < JOYSTICK_AXIS_ASOBI ? 0 : value;
    }

    public bool GetJoystickAnalogPress(int index, bool asobi) => CanAskJoystick() && GetJoystickAnalog(index, asobi) != 0;

    public void SetJoystickKeyCode(KeyCode ZL, KeyCode ZR) => (assignedKeyCodeZL_, assignedKeyCodeZR_) = (ZL, ZR);

    /// <summary>Swaps the buttons that decide and cancel.</summary>
    public void SetJoystickKeyReverse(bool r) => joystickKeyReverse_ = r;

    /// <summary>The left stick's x, y and length. With enableAsobi it's null while the stick rests.</summary>
    public float[]? GetJoystickPointer(bool enableAsobi) => enableAsobi && joystickPointer_[2] < joystickPointerAsobi_ ? null : joystickPointer_;

    public void SetJoystickAsobi(float asobi) => joystickPointerAsobi_ = asobi;

    public bool IsPointingMode() => !IsJoystick();
    public bool IsJcMouse() => false;

    public void ChangeControllerType() => SetController((controllerIndex_ + 1) % CONTROLLER_TABLE.Length);

    public void SetControllerType(int controllerType)
    {
        if (Array.IndexOf(CONTROLLER_TABLE, controllerType) is var index and >= 0) SetController(index);
    }

    private void SetController(int index)
    {
        controllerIndex_ = index;
        Array.Clear(joystickPointer_);
    }

    /// <summary>Puts the gamepads' cursor back into the upper left corner, and ends the large picture of <see cref="JumpScreenCursor"/>.</summary>
    public void InitScreenCursor()
    {
        SetScreenPointer(0, 0);
        screenCursorResumptionFrame_ = 0;
    }

    /// <summary>Removes all ripples that show where the player has touched the screen.</summary>
    public void InitTouchEffect() => touchEffects_.Clear();

    /// <summary>Moves the gamepads' cursor. From then on a large, pale picture of it is drawn as well, until <see cref="InitScreenCursor"/>.</summary>
    public void JumpScreenCursor(float cursorX, float cursorY)
    {
        SetScreenCursor(cursorX, cursorY);
        screenCursorResumptionFrame_ = SCREENCURSOR_RESUME_MAX;
    }

    public float[]? GetScreenCursor() => IsJoystick() ? null : screenCursor_;

    public bool OnTrackballEvent(MotionEvent evt)
    {
        for (int i = (surfaceManager?.GetSurfaceList().Size() ?? 0) - 1; i >= 0; i--)
            surfaceManager!.GetSurfaceList().ElementAt(i).OnReceiveTrackballEvent(evt);
        return true;
    }

    /// <summary>Mutes all keys until none is held.</summary>
    public void SetInputGuardKey() => inputGuardAnyKey_ = true;

    /// <summary>Mutes all keys while this form is on top.</summary>
    public void SetInputGuard(FormBase form, bool guard)
    {
        if (!guard) inputGuardForms_.Remove(form);
        else if (!inputGuardForms_.Contains(form)) inputGuardForms_.Add(form);
    }

    public void KeyDown(Keys key, bool pulse) => KeyDown((int)key, pulse);

    public void KeyUp(Keys key) => KeyUp((int)key);

    public void KeyClick(Keys key) => KeyClick((int)key);

    /// <summary>Presses a key in this very frame.</summary>
    public void KeyClickImmediate(int key)
    {
        if (key == -1) return;
        Keypad keypad = GetFocusKeypad();
        keypad.keyPulse_ |= key;
        keypad.physicalInput_ = beginPhysicalInput_;
        Notify(key);
    }

    public void KeyClickImmediate(Keys key) => KeyClickImmediate((int)key);

    /// <summary>Keys that the program presses between this and <see cref="EndPhysicalInput"/> count as pressed by the player.</summary>
    public void BeginPhysicalInput() => beginPhysicalInput_ = true;

    public void EndPhysicalInput() => beginPhysicalInput_ = false;

    public void SetDisableKeyBits(int keyBits) => disableKeyBits_ = keyBits;

    public bool CheckKeyState(Keys key) => CheckKeyState((int)key);

    public bool CheckKeyPulse(Keys key) => CheckKeyPulse((int)key);

    public bool GetKeyPulse(Keys key) => GetKeyPulse((int)key);

    public bool CheckKeyRepeat(Keys key) => CheckKeyRepeat((int)key);

    public bool CheckKeyRepeat(Keys key, int interval) => CheckKeyRepeat((int)key, interval);

    public bool CheckKeyDouble(int key) => CheckKeyDouble(key, defaultKeyDoubleInterval_);

    /// <summary>True on the second of two quick presses.</summary>
    public bool CheckKeyDouble(int key, int interval)
    {
        askedArrows_ |= key & Arrows;
        return !CheckInputGuard() && CurrentKeypad.CheckKeyDouble(key, interval);
    }

    public bool CheckKeyDouble(Keys key) => CheckKeyDouble((int)key);

    public bool CheckKeyDouble(Keys key, int interval) => CheckKeyDouble((int)key, interval);

    public int GetKeyState() => CurrentKeypad.GetKeyState();

    public int GetKeypadState() => CurrentKeypad.GetKeypadState();

    public int GetKeyRepeatInterval() => defaultKeyRepeatInterval_;

    public int GetKeyDoubleInterval() => defaultKeyDoubleInterval_;
}
