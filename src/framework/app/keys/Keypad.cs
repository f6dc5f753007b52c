using lumet.tarn.component;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>
/// The keys as one receiver sees them. A receiver is the screen as a whole, or a component that takes keys for itself. Keys that come in take effect once a
/// frame. The states of the last 60 frames show which keys repeat or were pressed twice.
/// </summary>
public sealed class Keypad
{
    public const int KEYBUFFER_SIZE = 60;

    private readonly FormBase? form_;
    private readonly UIComponent? component_;
    private readonly int[] keyBuffer_ = new int[KEYBUFFER_SIZE];
    private int keyBufIndex_;
    private int keyState_;
    private bool keyBack_;

    // The canvas writes these as keys come in.
    internal int keyStateWork_, keyPulse_, keyPulseInvalid_, keyEventState_;
    internal bool keyBackWork_, physicalInputWork_, physicalInput_;

    public Keypad() { }

    public Keypad(FormBase form) => form_ = form;

    public Keypad(UIComponent component) => component_ = component;

    /// <summary>Set while the mouse wheel presses arrow keys: these then repeat in every frame.</summary>
    public static bool InvalidKeyRepeat { get; set; }

    public void DecideKeyState()
    {
        keyBack_ = keyBackWork_;
        keyBackWork_ = false;
        int state = keyStateWork_ | keyEventState_;
        keyPulse_ = state & ~keyState_ & ~keyPulseInvalid_;
        keyState_ = state;
        // The soft keys act once, however long they are held.
        keyStateWork_ &= ~(Canvas.KEY_SOFT1 | Canvas.KEY_SOFT2);
        keyPulseInvalid_ = keyEventState_ = 0;
        keyBuffer_[keyBufIndex_] = state;
        keyBufIndex_ = (keyBufIndex_ + 1) % KEYBUFFER_SIZE;
        physicalInput_ = physicalInputWork_;
        physicalInputWork_ = false;
    }

    /// <summary>The keys that were held some frames ago; 0 is now.</summary>
    private int GetPast(int frames) => keyBuffer_[(keyBufIndex_ + KEYBUFFER_SIZE - 1 - frames) % KEYBUFFER_SIZE];

    public bool CheckKeyState(int key) => (key & keyState_) != 0;

    /// <summary>All keys that are held.</summary>
    public int GetKeyState() => keyState_;

    /// <summary>A press counts once: the next question in the same frame gets no.</summary>
    public bool CheckKeyPulse(int key)
    {
        if (key == Canvas.KEY_BACK) return TakeBack();
        bool pressed = (keyPulse_ & key) != 0;
        keyPulse_ &= ~key;
        return pressed;
    }

    public bool GetKeyPulse(int key) => key == Canvas.KEY_BACK ? TakeBack() : (keyPulse_ & key) != 0;

    private bool TakeBack()
    {
        bool back = keyBack_;
        keyBack_ = false;
        return back;
    }

    /// <summary>True on the press and, once held alone for the interval, in every frame.</summary>
    public bool CheckKeyRepeat(int key, int interval)
    {
        if (InvalidKeyRepeat) return CheckKeyState(key);
        if ((GetPast(0) & key) == 0) return false;
        if ((GetPast(1) & key) == 0) return true;
        for (int i = 2; i <= interval; i++)
        {
            int past = GetPast(i);
            if (past == 0 || (past & ~key) != 0) return false;
        }
        return true;
    }

    public void ClearKeyBuffer()
    {
        Array.Clear(keyBuffer_);
        keyBufIndex_ = keyPulse_ = keyEventState_ = keyStateWork_ = keyState_ = 0;
    }

    public override string ToString() => $"[{form_?.ToString() ?? component_?.ToString() ?? "default"}] {keyPulse_}";

    // Offered, but not used by this game.

    /// <summary>True on the second of two presses with no other key between.</summary>
    public bool CheckKeyDouble(int key, int interval)
    {
        if ((GetPast(0) & key) == 0 || (GetPast(1) & key) != 0 || interval < 1) return false;
        for (int i = 2; i <= interval + 1; i++)
        {
            int past = GetPast(i);
            if ((past & ~key) != 0) return false;
            if (past != 0) return true;
        }
        return false;
    }

    /// <summary>The keys that have come in so far: they count as held from the next update on.</summary>
    public int GetKeypadState() => keyStateWork_;

    public bool GetJoystickPress(int index) => Canvas.GetInstance().GetJoystickPress(index);

    public bool GetJoystickDown(int index) => Canvas.GetInstance().GetJoystickDown(index);
}
