using lumet.host;

namespace lumet.tarn.ui;

// Gamepads: the buttons have key codes of their own, sticks, triggers and the cross are axes. All gamepads count as one.
public static partial class KInput
{
    private const int Back = 4, Start = 6, LeftStick = 7, LeftShoulder = 9, Cross = 11, PadButtons = 16, PadAxes = 6;
    /// <summary>A stick that nobody touches hardly ever stands at 0.</summary>
    private const float DeadZone = 0.19f;

    /// <summary>The host's button of each gamepad key: the four face buttons and the two shoulders.</summary>
    private static readonly int[] padButtons_ = [0, 1, 2, 3, LeftShoulder, LeftShoulder + 1];

    /// <summary>
    /// All pads in this frame, taken together: a bit for each button that is held, as the host counts them, and the strongest deflection of each axis.
    /// </summary>
    private static PadState pad_;
    private static int padCount_, padBefore_;

    private static bool IsStickHeld
    {
        get
        {
            for (int axis = 0; axis < PadAxes; axis++)
                if (pad_.Axes[axis] != 0) return true;
            return false;
        }
    }

    [System.Runtime.CompilerServices.InlineArray(PadAxes)]
    internal struct PadSticks
    {
        private float first_;
    }

    internal struct PadState
    {
        public bool IsThere;
        public int Buttons;
        public PadSticks Axes;
    }

    private static void UpdatePads()
    {
        padBefore_ = pad_.Buttons;
        pad_ = default;
        if (!Platform.HasHost) return;
        IInput input = Platform.Host.Input;
        if (input.PadCount != padCount_)
        {
            padCount_ = input.PadCount;
            if (padCount_ > 0) Config.JOYSTICK_BUTTON_TYPE = GetMake(input.PadName(padCount_ - 1));
        }
        for (int pad = 0; pad < input.PadCount; pad++)
        {
            pad_.IsThere = true;
            for (int button = 0; button < PadButtons; button++)
                if (input.PadButton(pad, button)) pad_.Buttons |= 1 << button;
            for (int axis = 0; axis < PadAxes; axis++)
                if (Math.Abs(input.PadAxis(pad, axis)) is var strength and >= DeadZone && strength > Math.Abs(pad_.Axes[axis]))
                    pad_.Axes[axis] = input.PadAxis(pad, axis);
        }
    }

    /// <summary>The make of a gamepad with this name, which tells what the pictures of its buttons look like.</summary>
    private static int GetMake(string name)
    {
        if (Has("Nintendo", "Switch", "Joy-Con")) return Config.JOYSTICK_BUTTON_SWITCH;
        return Has("PlayStation", "DualS", "PS3", "PS4", "PS5", "Sony") ? Config.JOYSTICK_BUTTON_PS4 : Config.JOYSTICK_BUTTON_XBOX;

        bool Has(params ReadOnlySpan<string> words)
        {
            foreach (string word in words)
                if (name.Contains(word, StringComparison.OrdinalIgnoreCase)) return true;
            return false;
        }
    }

    private static bool IsPadKey(KeyCode key) => key >= KeyCode.JoystickButton0;

    private static bool IsPadButton(KeyCode key)
    {
        int index = key - KeyCode.JoystickButton0;
        return index < padButtons_.Length && IsPadButton(padButtons_[index]);
    }

    private static bool IsPadButton(int button) => (pad_.Buttons & 1 << button) != 0;

    /// <summary>The cross: 0 up, 1 down, 2 left, 3 right.</summary>
    internal static bool IsPadCross(int direction) => IsPadButton(Cross + direction);

    /// <summary>Whether a stick is pressed in: 0 the left, 1 the right one.</summary>
    internal static bool IsPadStick(int stick) => IsPadButton(LeftStick + stick);

    /// <summary>The small buttons in the middle: the right or the left one.</summary>
    internal static bool IsPadMenu(bool right) => IsPadButton(right ? Start : Back);

    /// <summary>Axes 0 to 3 are the sticks, right and down positive; 4 and 5 the triggers.</summary>
    internal static float GetPadAxis(int axis) => pad_.Axes[axis];
}
