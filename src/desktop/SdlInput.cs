using lumet.host;
using SDL;
using static SDL.SDL3;

namespace desktop;

internal sealed unsafe class SdlInput(SdlWindow window, SdlSpeaker? speaker = null) : IInput
{
    private readonly List<InputEvent> events_ = [];
    private readonly List<(SDL_JoystickID Id, nint Pad, PadButtons Buttons)> pads_ = [];

    /// <summary>The key code that each key had when it went down.</summary>
    private readonly Dictionary<SDL_Scancode, KeyCode> held_ = [];

    /// <summary>Whether the player has closed the window. SDL's quit event, which follows at once, then asks whether the game may end.</summary>
    private bool isClosing_;

    private readonly KeyPad? keyPad_ = main.Developer.HasKeyPad ? new KeyPad() : null;

    public IReadOnlyList<InputEvent> Events => events_;

    public IReadOnlyList<InputEvent> Poll()
    {
        events_.Clear();
        speaker?.Look();
        SDL_Event e;
        while (SDL_PollEvent(&e)) Take(e);
        foreach ((_, _, PadButtons buttons) in pads_) buttons.Update();
        return events_;
    }

    // Adds an event of the mouse. SDL gives its place in the window's units, the game wants pixels.
    private void AddPointer(InputKind kind, int code, float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(window.Handle);
        events_.Add(new InputEvent(kind, code, x * density, y * density));
    }

    /// <summary>The screen that was touched last.</summary>
    private SDL_TouchID touched_;

    private void AddFinger(InputKind kind, in SDL_TouchFingerEvent e)
    {
        touched_ = e.touchID;
        events_.Add(new InputEvent(kind, (int)e.fingerID, e.x * window.Width, e.y * window.Height));
    }

    private static int GetButton(byte button) => button switch { SDL_BUTTON_LEFT => 0, SDL_BUTTON_RIGHT => 1, SDL_BUTTON_MIDDLE => 2, _ => button - 1 };

    /// <summary>
    /// The key that a press means. Its repeats and its release mean the same key even after a change of the keyboard layout: otherwise the key would stay held.
    /// </summary>
    private KeyCode GetKey(in SDL_KeyboardEvent e)
    {
        if ((e.repeat || !e.down) && held_.TryGetValue(e.scancode, out KeyCode held)) return held;
        return held_[e.scancode] = KeyCodes.Get(e.key, e.scancode);
    }

    private void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                isClosing_ = true;
                break;
            // Wayland also sends this event when the whole desktop closes. By then there's no window left in which to ask whether the game should end.
            case SDL_EventType.SDL_EVENT_QUIT:
                events_.Add(new InputEvent(isClosing_ || SDL_GetCurrentVideoDriver() != "wayland" ? InputKind.Quit : InputKind.ScreenLost));
                isClosing_ = false;
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                KeyCode key = GetKey(e.key);
                if (keyPad_?.Take(key, e.key.down) == true) break;
                // A held key repeats only while text is written.
                if (!e.key.repeat || SDL_TextInputActive(window.Handle))
                    events_.Add(new InputEvent(e.key.down ? InputKind.KeyDown : InputKind.KeyUp, (int)key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                events_.Add(new InputEvent(InputKind.Text, Text: e.text.GetText()));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                events_.Add(new InputEvent(InputKind.Composition, e.edit.start, Text: e.edit.GetText()));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                AddPointer(e.button.down ? InputKind.MouseDown : InputKind.MouseUp, GetButton(e.button.button), e.button.x, e.button.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                AddPointer(InputKind.MouseMove, 0, e.motion.x, e.motion.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                events_.Add(new InputEvent(InputKind.Wheel, 0, e.wheel.x, e.wheel.y));
                break;
            // A Mac's trackpad moves the mouse. SDL also reports its fingers as if they touched the screen: that is ignored.
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION or SDL_EventType.SDL_EVENT_FINGER_UP
                or SDL_EventType.SDL_EVENT_FINGER_CANCELED when e.tfinger.touchID == SDL_MOUSE_TOUCHID:
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                AddFinger(InputKind.TouchDown, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                AddFinger(InputKind.TouchMove, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                AddFinger(InputKind.TouchUp, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                AddFinger(InputKind.TouchCancel, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                SDL_Gamepad* pad = SDL_OpenGamepad(e.gdevice.which);
                if (pad == null) break;
                pads_.Add((e.gdevice.which, (nint)pad, new PadButtons()));
                events_.Add(new InputEvent(InputKind.PadAdded, pads_.Count - 1));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                SDL_JoystickID gone = e.gdevice.which;
                int index = pads_.FindIndex(p => p.Id == gone);
                if (index < 0) break;
                SDL_CloseGamepad((SDL_Gamepad*)pads_[index].Pad);
                pads_.RemoveAt(index);
                events_.Add(new InputEvent(InputKind.PadRemoved, index));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                SDL_JoystickID pressed = e.gbutton.which;
                pads_.Find(p => p.Id == pressed).Buttons?.Take(e.gbutton.button, e.gbutton.down);
                break;
            // For the game, a window keeps the focus while another one lies over it, and loses it only when it's minimised or hidden.
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                events_.Add(new InputEvent(InputKind.FocusLost));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                events_.Add(new InputEvent(InputKind.FocusGained));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                window.RememberPlace();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                events_.Add(new InputEvent(InputKind.Resized, 0, e.window.data1, e.window.data2));
                break;
        }
    }

    public (float X, float Y)? Dragging
    {
        get
        {
            // Only brings the places of mouse and fingers up to date: the events wait for the next poll.
            SDL_PumpEvents();
            int count = 0;
            SDL_Finger** fingers = touched_ == 0 ? null : SDL_GetTouchFingers(touched_, &count);
            (float X, float Y)? finger = fingers != null && count == 1 ? (fingers[0]->x * window.Width, fingers[0]->y * window.Height) : null;
            SDL_free((nint)fingers);
            if (count > 0) return finger;
            float x, y, density = SDL_GetWindowPixelDensity(window.Handle);
            return (SDL_GetMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0 ? (x * density, y * density) : null;
        }
    }

    public int PadCount => pads_.Count;

    public string PadName(int pad) => pad < pads_.Count ? SDL_GetGamepadName((SDL_Gamepad*)pads_[pad].Pad) ?? "" : "";

    public bool PadButton(int pad, int button) => pad < pads_.Count && pads_[pad].Buttons[button];

    public float PadAxis(int pad, int axis) =>
        pad < pads_.Count ? Math.Max(-1, SDL_GetGamepadAxis((SDL_Gamepad*)pads_[pad].Pad, (SDL_GamepadAxis)axis) / 32767f) : 0;

    public void BeginText(int x, int y, int width, int height)
    {
        float density = SDL_GetWindowPixelDensity(window.Handle);
        var box = new SDL_Rect
        {
            x = (int)(x / density),
            y = (int)(y / density),
            w = (int)(width / density),
            h = (int)(height / density),
        };
        SDL_SetTextInputArea(window.Handle, &box, 0);
        SDL_StartTextInput(window.Handle);
    }

    public void EndText() => SDL_StopTextInput(window.Handle);
}
