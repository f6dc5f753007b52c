/*
 * Maps four controller buttons to key codes for each form. A key is held back shortly after
 * SetAutoCancelJoystick notes that its button was drawn, unless the form has assigned that key
 * itself.
 */
using lumet.host;

namespace lumet.tarn.form;

/// <summary>The keys that the controller's face buttons press on this form.</summary>
public partial class FormBase
{
    public const int JOYIDX_A = 0;
    public const int JOYIDX_B = 1;
    public const int JOYIDX_X = 2;
    public const int JOYIDX_Y = 3;
    public const int JOYIDX_END = 4;

    /// <summary>
    /// If <see cref="Joystick.AutoDisplayAssign"/> is true, a gamepad's button presses no key for so many frames after the form has drawn the button's picture.
    /// </summary>
    private const int CancelFrames = 5;

    private static readonly KeyCode[] joystickKeycodeBase_ = [KeyCode.KeypadEnter, KeyCode.Backspace, KeyCode.F7, KeyCode.KeypadEnter];

    /// <summary>
    /// A copy for each form, since writing to the shared array would change the keys of the others.
    /// </summary>
    private readonly KeyCode[] joystickKeycode_ = (KeyCode[])joystickKeycodeBase_.Clone();
    /// <summary>
    /// The frame of the last noted drawing; 0 means none.
    /// </summary>
    private readonly int[] joystickCancelFrame_ = new int[JOYIDX_END];
    private readonly bool[] joystickAssigned_ = new bool[JOYIDX_END];

    public KeyCode JoystickAKeycode { get => GetJoystickKeycode(JOYIDX_A); set => AssignJoystick(JOYIDX_A, value); }
    public KeyCode JoystickBKeycode { get => GetJoystickKeycode(JOYIDX_B); set => AssignJoystick(JOYIDX_B, value); }
    public KeyCode JoystickXKeycode { get => GetJoystickKeycode(JOYIDX_X); set => AssignJoystick(JOYIDX_X, value); }
    public KeyCode JoystickYKeycode { get => GetJoystickKeycode(JOYIDX_Y); set => AssignJoystick(JOYIDX_Y, value); }

    /// <summary>
    /// Noted in frame 100, a button gives None in frames 100 to 104 and its key again from 105.
    /// Noting it anew restarts the wait.
    /// </summary>
    public KeyCode GetJoystickKeycode(int index)
    {
        bool cancelled = Joystick.AutoDisplayAssign && !joystickAssigned_[index] && joystickCancelFrame_[index] > 0
            && IApplication.TotalFrames - joystickCancelFrame_[index] < CancelFrames;
        return cancelled ? KeyCode.None : joystickKeycode_[index];
    }

    /// <summary>
    /// An assigned button is exempt from the wait from then on, even if it gets its default key.
    /// </summary>
    private void AssignJoystick(int index, KeyCode keycode)
    {
        joystickKeycode_[index] = keycode;
        joystickAssigned_[index] = true;
    }

    public void SetAutoCancelJoystick(int button)
    {
        if (Joystick.AutoDisplayAssign && button is >= 0 and < JOYIDX_END && !joystickAssigned_[button])
            joystickCancelFrame_[button] = IApplication.TotalFrames;
    }
}
