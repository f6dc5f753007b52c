using lumet.host;

namespace lumet.tarn.ui;

// What a key does as it goes down or up, whoever pressed it: device, gamepad or the game itself.
public partial class Canvas
{
    /// <summary>Where no keypads are given, the common keypad gets the key.</summary>
    public bool OnKeyDown(KeyCode keyCode, KeyEvent evt, List<Keypad>? keypads)
    {
        if (IsSwallowed(keyCode)) return true;
        surfaceManager?.OnKeyDown(keyCode, evt);
        if (evt.GetRepeatCount() != 0) return true;
        int id = GetKeyID(keyCode);
        if (id != -1 && (disableKeyBits_ & 1 << id) == 0)
        {
            bool decides = IsDecision(id), counts = !decides || surfaceManager?.Presses?.CountsKey() != false;
            if (!decides) surfaceManager?.Presses?.NoteChoice();
            if (keypads == null) SetHeld(keypad_, id, counts);
            else for (int i = 0; i < keypads.Count; i++) SetHeld(keypads[i], id, counts);
            surfaceManager?.OnKeyDown(id);
        }
        if (keyCode is KeyCode.Backspace or KeyCode.Escape or KeyCode.F7 && IApplication.GetCurrentApp() is not { termination_: true })
            PressSoftKey(keyCode);
        return true;
    }

    /// <summary>Whether a key confirms something. All other keys only move the choice, which the player can take back.</summary>
    private static bool IsDecision(int id) => id is KEYID_SELECT or KEYID_SOFT1 or KEYID_SOFT2 or KEYID_SOFT3 or KEYID_SOFT4;

    /// <param name="counts">Whether forms see the press. If not, the key is only held.</param>
    private void SetHeld(Keypad keypad, int id, bool counts)
    {
        keypad.keyStateWork_ |= 1 << id;
        if (!counts) keypad.keyPulseInvalid_ |= 1 << id;
        keypad.physicalInputWork_ = beginPhysicalInput_;
    }

    /// <summary>
    /// The back and the menu key press the soft key whose label means the same. Where no label means "back", the back key asks the forms to go back.
    /// </summary>
    private void PressSoftKey(KeyCode keyCode)
    {
        bool back = keyCode != KeyCode.F7;
        int soft = FindSoftKey(back ? backSoftLabels_ : menuSoftLabels_, 4);
        if (back && surfaceManager?.Presses?.CountsBack() == false) return;
        if (back) GetFocusKeypad().keyBackWork_ = true;
        if (soft != -1) KeyClick(soft);
        else if (back && !CheckInputGuard()) Forms?.ProcessBackKey(keyCode == KeyCode.Escape);
    }

    public bool OnKeyUp(KeyCode keyCode, KeyEvent evt, List<Keypad>? keypads)
    {
        if (IsSwallowed(keyCode) || evt.GetRepeatCount() != 0) return true;
        int id = GetKeyID(keyCode);
        if (id == -1 || (disableKeyBits_ & 1 << id) != 0) return true;
        if (keypads == null) keypad_.keyStateWork_ &= ~(1 << id);
        else for (int i = 0; i < keypads.Count; i++) keypads[i].keyStateWork_ &= ~(1 << id);
        surfaceManager?.OnKeyUp(id);
        return true;
    }

    /// <summary>Whether a key writes a digit or sign in the form editor: there it's no key of the game.</summary>
    private static bool IsSwallowed(KeyCode keyCode) =>
        Config.USE_FORMEDITOR && !Config.TARN_EDITOR && TopForm?.IsSubFormEx() == true
        && keyCode is KeyCode.Hash or KeyCode.Asterisk or >= KeyCode.Alpha0 and <= KeyCode.Alpha9
            or >= KeyCode.Keypad0 and <= KeyCode.Keypad9 or KeyCode.KeypadDivide or KeyCode.KeypadMultiply;

    // Keys that the game presses itself

    /// <summary>Holds a key until <see cref="KeyUp(int)"/>; without pulse nobody sees the press, only that it's held.</summary>
    public void KeyDown(int key, bool pulse)
    {
        if (key == -1) return;
        Keypad keypad = GetFocusKeypad();
        keypad.keyStateWork_ |= key;
        if (pulse) keypad.keyPulseInvalid_ &= ~key;
        else keypad.keyPulseInvalid_ |= key;
        keypad.keyEventState_ |= key;
        keypad.physicalInputWork_ = beginPhysicalInput_;
        surfaceManager?.OnKeyDown(key);
    }

    public void KeyUp(int key)
    {
        if (key == -1) return;
        Keypad keypad = GetFocusKeypad();
        keypad.keyStateWork_ &= ~key;
        keypad.physicalInputWork_ = beginPhysicalInput_;
        surfaceManager?.OnKeyUp(key);
    }

    /// <summary>Presses a key for the next update only.</summary>
    public void KeyClick(int key)
    {
        if (key == -1) return;
        Keypad keypad = GetFocusKeypad();
        keypad.keyEventState_ |= key;
        keypad.physicalInputWork_ = beginPhysicalInput_;
        Notify(key);
    }

    private void Notify(int key)
    {
        surfaceManager?.OnKeyDown(key);
        surfaceManager?.OnKeyUp(key);
    }

    /// <summary>Keys and buttons that are held now don't count as pressed in the game: they were meant for something else, such as a text box.</summary>
    internal void DropInput()
    {
        for (int group = 0; group < VALID_KEYS.Length; group++)
        {
            onValidKeys_[group] = false;
            foreach (KeyCode key in VALID_KEYS[group]) onValidKeys_[group] |= KInput.GetKey(key);
        }
        dragging_ = onMousePinch_ = false;
        (onMouseRight_, rightPress_) = (KInput.GetMouseButton(1), null);
        ClearKeyBuffer();
    }

    /// <summary>Forgets keys and touches, so that what answered a dialog doesn't reach the game.</summary>
    public void ClearKeyBuffer()
    {
        if (IApplication.GetCurrentApp() is { } app && !app.CheckUiThread()) app.RunOnUiThread(ClearKeyBuffer, wait: true);
        else
        {
            CurrentKeypad.ClearKeyBuffer();
            ResetTouches();
        }
    }
}
