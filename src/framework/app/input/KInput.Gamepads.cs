using lumet.host;

namespace lumet.tarn.ui;

// Gamepads: the buttons have key codes of their own, sticks, triggers and the cross are axes. All pads play as one.
public static partial class KInput
{
    private const int LEFT_SHOULDER = 9, CROSS = 11;

    /// <summary>The host's button of each gamepad key: the four face buttons and the two shoulders.</summary>
    private static readonly int[] padButtons_ = [0, 1, 2, 3, LEFT_SHOULDER, LEFT_SHOULDER + 1];

    private static bool IsPadKey(KeyCode key) => key >= KeyCode.JoystickButton0;

    private static bool IsPadButton(KeyCode key)
    {
        int index = key - KeyCode.JoystickButton0;
        return index < padButtons_.Length && IsPadButton(padButtons_[index]);
    }

    private static bool IsPadButton(int button)
    {
        if (!Platform.HasHost) return false;
        IInput input = Platform.Host.Input;
        for (int pad = 0; pad < input.PadCount; pad++)
            if (input.PadButton(pad, button))
                return true;
        return false;
    }

    /// <summary>The cross: 0 up, 1 down, 2 left, 3 right.</summary>
    internal static bool IsPadCross(int direction) => IsPadButton(CROSS + direction);

    /// <summary>The strongest answer of all pads. Axes 0 to 3 are the sticks, right and down positive; 4 and 5 the triggers.</summary>
    internal static float GetPadAxis(int axis)
    {
        float strongest = 0;
        if (!Platform.HasHost) return 0;
        IInput input = Platform.Host.Input;
        for (int pad = 0; pad < input.PadCount; pad++)
        {
            float value = input.PadAxis(pad, axis);
            if (Math.Abs(value) > Math.Abs(strongest)) strongest = value;
        }
        return strongest;
    }
}
