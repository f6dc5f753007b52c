using System.Text;
using lumet.host;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>A gamepad for developers who have none at hand: the keyboard presses its buttons. Insert pulls it out and plugs it in again.</summary>
internal sealed unsafe class KeyPad
{
    private const int Axes = 6, Buttons = 15, RightX = 2, RightY = 3;

    private static readonly Dictionary<KeyCode, SDL_GamepadButton> buttons_ = new()
    {
        [KeyCode.Return] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH,
        [KeyCode.Escape] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST,
        [KeyCode.X] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST,
        [KeyCode.Y] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH,
        [KeyCode.Q] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER,
        [KeyCode.E] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER,
        [KeyCode.UpArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP,
        [KeyCode.DownArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN,
        [KeyCode.LeftArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT,
        [KeyCode.RightArrow] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT,
        [KeyCode.F1] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK,
        [KeyCode.F2] = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START,
    };

    /// <summary>The keys that tilt the right stick and pull the triggers.</summary>
    private static readonly Dictionary<KeyCode, (int Axis, short Tilt)> axes_ = new()
    {
        [KeyCode.J] = (RightX, short.MinValue),
        [KeyCode.L] = (RightX, short.MaxValue),
        [KeyCode.I] = (RightY, short.MinValue),
        [KeyCode.K] = (RightY, short.MaxValue),
        [KeyCode.Z] = ((int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, short.MaxValue),
        [KeyCode.C] = ((int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, short.MaxValue),
    };

    private SDL_JoystickID id_;
    private SDL_Joystick* pad_;

    public KeyPad() => Plug();

    private void Plug()
    {
        fixed (byte* name = Encoding.UTF8.GetBytes("Keyboard as Gamepad\0"))
        {
            var form = new SDL_VirtualJoystickDesc
            {
                version = (uint)sizeof(SDL_VirtualJoystickDesc),
                type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
                naxes = Axes,
                nbuttons = Buttons,
                name = name
            };
            id_ = SDL_AttachVirtualJoystick(&form);
        }
        pad_ = SDL_OpenJoystick(id_);
        if (pad_ == null) throw new InvalidOperationException("There is no gamepad: " + SDL_GetError());
        foreach ((int axis, _) in axes_.Values) Tilt(axis, 0);
    }

    private void Pull()
    {
        SDL_CloseJoystick(pad_);
        SDL_DetachVirtualJoystick(id_);
        pad_ = null;
    }

    /// <summary>A trigger at rest stands at the lower end of its axis, a stick in the middle.</summary>
    private void Tilt(int axis, short tilt) => SDL_SetJoystickVirtualAxis(pad_, axis, tilt == 0 && axis > RightY ? short.MinValue : tilt);

    /// <summary>Presses or releases what the key stands for on the gamepad; false when it stands for nothing there.</summary>
    public bool Take(KeyCode key, bool isDown)
    {
        if (key == KeyCode.Insert)
        {
            if (isDown && pad_ == null) Plug();
            else if (isDown) Pull();
            return true;
        }
        if (buttons_.TryGetValue(key, out SDL_GamepadButton button))
        {
            if (pad_ != null) SDL_SetJoystickVirtualButton(pad_, (int)button, isDown);
            return true;
        }
        if (!axes_.TryGetValue(key, out (int Axis, short Tilt) axis)) return false;
        if (pad_ != null) Tilt(axis.Axis, isDown ? axis.Tilt : (short)0);
        return true;
    }
}
