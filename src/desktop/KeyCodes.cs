/*
 * Turns an SDL key event into the engine's KeyCode, in an order that matters. Get first looks up
 * the scancode, which is the key's place on the keyboard, in the table, then tries the runs of
 * function, keypad and digit keys by arithmetic. Only what is left goes by the SDL key code, the
 * character that the player's layout puts on that key.
 */
using lumet.host;
using SDL;

namespace desktop;

/// <summary>From SDL's keys to the engine's key codes. What prints a character has its ASCII code in both.</summary>
internal static class KeyCodes
{
    /// <summary>
    /// These keys print no character of their own or sit on the keypad, and SDL numbers them far
    /// above 127. Without an entry here, they would fall through to the last line of Get and become
    /// None.
    /// </summary>
    private static readonly Dictionary<SDL_Scancode, KeyCode> table_ = new()
    {
        [SDL_Scancode.SDL_SCANCODE_PAUSE] = KeyCode.Pause,
        [SDL_Scancode.SDL_SCANCODE_KP_PERIOD] = KeyCode.KeypadPeriod,
        [SDL_Scancode.SDL_SCANCODE_KP_DIVIDE] = KeyCode.KeypadDivide,
        [SDL_Scancode.SDL_SCANCODE_KP_MULTIPLY] = KeyCode.KeypadMultiply,
        [SDL_Scancode.SDL_SCANCODE_KP_MINUS] = KeyCode.KeypadMinus,
        [SDL_Scancode.SDL_SCANCODE_KP_PLUS] = KeyCode.KeypadPlus,
        [SDL_Scancode.SDL_SCANCODE_KP_ENTER] = KeyCode.KeypadEnter,
        [SDL_Scancode.SDL_SCANCODE_KP_EQUALS] = KeyCode.KeypadEquals,
        [SDL_Scancode.SDL_SCANCODE_UP] = KeyCode.UpArrow,
        [SDL_Scancode.SDL_SCANCODE_DOWN] = KeyCode.DownArrow,
        [SDL_Scancode.SDL_SCANCODE_RIGHT] = KeyCode.RightArrow,
        [SDL_Scancode.SDL_SCANCODE_LEFT] = KeyCode.LeftArrow,
        [SDL_Scancode.SDL_SCANCODE_INSERT] = KeyCode.Insert,
        [SDL_Scancode.SDL_SCANCODE_HOME] = KeyCode.Home,
        [SDL_Scancode.SDL_SCANCODE_END] = KeyCode.End,
        [SDL_Scancode.SDL_SCANCODE_PAGEUP] = KeyCode.PageUp,
        [SDL_Scancode.SDL_SCANCODE_PAGEDOWN] = KeyCode.PageDown,
        [SDL_Scancode.SDL_SCANCODE_NUMLOCKCLEAR] = KeyCode.NumLock,
        [SDL_Scancode.SDL_SCANCODE_CAPSLOCK] = KeyCode.CapsLock,
        [SDL_Scancode.SDL_SCANCODE_SCROLLLOCK] = KeyCode.ScrollLock,
        [SDL_Scancode.SDL_SCANCODE_RSHIFT] = KeyCode.RightShift,
        [SDL_Scancode.SDL_SCANCODE_LSHIFT] = KeyCode.LeftShift,
        [SDL_Scancode.SDL_SCANCODE_RCTRL] = KeyCode.RightControl,
        [SDL_Scancode.SDL_SCANCODE_LCTRL] = KeyCode.LeftControl,
        [SDL_Scancode.SDL_SCANCODE_RALT] = KeyCode.RightAlt,
        [SDL_Scancode.SDL_SCANCODE_LALT] = KeyCode.LeftAlt,
        [SDL_Scancode.SDL_SCANCODE_RGUI] = OperatingSystem.IsMacOS() ? KeyCode.RightCommand : KeyCode.RightWindows,
        [SDL_Scancode.SDL_SCANCODE_LGUI] = OperatingSystem.IsMacOS() ? KeyCode.LeftCommand : KeyCode.LeftWindows,
        [SDL_Scancode.SDL_SCANCODE_MODE] = KeyCode.AltGr,
        [SDL_Scancode.SDL_SCANCODE_HELP] = KeyCode.Help,
        [SDL_Scancode.SDL_SCANCODE_PRINTSCREEN] = KeyCode.Print,
        [SDL_Scancode.SDL_SCANCODE_SYSREQ] = KeyCode.SysReq,
        [SDL_Scancode.SDL_SCANCODE_MENU] = KeyCode.Menu,
        [SDL_Scancode.SDL_SCANCODE_APPLICATION] = KeyCode.Menu,
    };

    /// <summary>None for keys that the engine doesn't know.</summary>
    public static KeyCode Get(SDL_Keycode key, SDL_Scancode scancode)
    {
        if (table_.TryGetValue(scancode, out KeyCode code)) return code;
        // Relies on both enums numbering these keys without a gap: F5 is 4 after F1 in SDL, so it
        // becomes KeyCode.F1 + 4.
        if (scancode is >= SDL_Scancode.SDL_SCANCODE_F1 and <= SDL_Scancode.SDL_SCANCODE_F12) return KeyCode.F1 + (scancode - SDL_Scancode.SDL_SCANCODE_F1);
        // F13 needs its own range, since SDL's scancodes for F12 and F13 aren't neighbours.
        if (scancode is >= SDL_Scancode.SDL_SCANCODE_F13 and <= SDL_Scancode.SDL_SCANCODE_F15) return KeyCode.F13 + (scancode - SDL_Scancode.SDL_SCANCODE_F13);
        if (scancode is >= SDL_Scancode.SDL_SCANCODE_KP_1 and <= SDL_Scancode.SDL_SCANCODE_KP_9)
            return KeyCode.Keypad1 + (scancode - SDL_Scancode.SDL_SCANCODE_KP_1);
        // In the row of digits, the keys 1 to 9 are digits also on keyboards where they print something else.
        if (scancode is >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9) return KeyCode.Alpha1 + (scancode - SDL_Scancode.SDL_SCANCODE_1);
        // SDL puts the keypad's 0 after its 9, not before the 1, so the range above can't include
        // it.
        if (scancode == SDL_Scancode.SDL_SCANCODE_KP_0) return KeyCode.Keypad0;
        // The key that prints "a" has code 97 and becomes (KeyCode)97. Zero, letters beyond ASCII
        // such as "ö" (246) and SDL's large codes for other keys give None.
        return (int)key is > 0 and < 128 and var character ? (KeyCode)character : KeyCode.None;
    }
}
