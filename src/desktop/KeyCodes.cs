using SDL;

namespace desktop;

/// <summary>From SDL's keys to the engine's key codes. What prints a character has its ASCII code in both.</summary>
internal static class KeyCodes
{
    private const int ScancodeMask = 1 << 30;

    private static readonly Dictionary<SDL_Scancode, int> table_ = new()
    {
        [SDL_Scancode.SDL_SCANCODE_PAUSE] = 19,
        [SDL_Scancode.SDL_SCANCODE_KP_PERIOD] = 266,
        [SDL_Scancode.SDL_SCANCODE_KP_DIVIDE] = 267,
        [SDL_Scancode.SDL_SCANCODE_KP_MULTIPLY] = 268,
        [SDL_Scancode.SDL_SCANCODE_KP_MINUS] = 269,
        [SDL_Scancode.SDL_SCANCODE_KP_PLUS] = 270,
        [SDL_Scancode.SDL_SCANCODE_KP_ENTER] = 271,
        [SDL_Scancode.SDL_SCANCODE_KP_EQUALS] = 272,
        [SDL_Scancode.SDL_SCANCODE_UP] = 273,
        [SDL_Scancode.SDL_SCANCODE_DOWN] = 274,
        [SDL_Scancode.SDL_SCANCODE_RIGHT] = 275,
        [SDL_Scancode.SDL_SCANCODE_LEFT] = 276,
        [SDL_Scancode.SDL_SCANCODE_INSERT] = 277,
        [SDL_Scancode.SDL_SCANCODE_HOME] = 278,
        [SDL_Scancode.SDL_SCANCODE_END] = 279,
        [SDL_Scancode.SDL_SCANCODE_PAGEUP] = 280,
        [SDL_Scancode.SDL_SCANCODE_PAGEDOWN] = 281,
        [SDL_Scancode.SDL_SCANCODE_NUMLOCKCLEAR] = 300,
        [SDL_Scancode.SDL_SCANCODE_CAPSLOCK] = 301,
        [SDL_Scancode.SDL_SCANCODE_SCROLLLOCK] = 302,
        [SDL_Scancode.SDL_SCANCODE_RSHIFT] = 303,
        [SDL_Scancode.SDL_SCANCODE_LSHIFT] = 304,
        [SDL_Scancode.SDL_SCANCODE_RCTRL] = 305,
        [SDL_Scancode.SDL_SCANCODE_LCTRL] = 306,
        [SDL_Scancode.SDL_SCANCODE_RALT] = 307,
        [SDL_Scancode.SDL_SCANCODE_LALT] = 308,
        [SDL_Scancode.SDL_SCANCODE_RGUI] = OperatingSystem.IsMacOS() ? 309 : 312,
        [SDL_Scancode.SDL_SCANCODE_LGUI] = OperatingSystem.IsMacOS() ? 310 : 311,
        [SDL_Scancode.SDL_SCANCODE_MODE] = 313,
        [SDL_Scancode.SDL_SCANCODE_HELP] = 315,
        [SDL_Scancode.SDL_SCANCODE_PRINTSCREEN] = 316,
        [SDL_Scancode.SDL_SCANCODE_SYSREQ] = 317,
        [SDL_Scancode.SDL_SCANCODE_MENU] = 319,
        [SDL_Scancode.SDL_SCANCODE_APPLICATION] = 319,
    };

    /// <summary>0 for keys that the engine doesn't know.</summary>
    public static int Get(SDL_Keycode key, SDL_Scancode scancode)
    {
        if (table_.TryGetValue(scancode, out int code)) return code;
        if (scancode is >= SDL_Scancode.SDL_SCANCODE_F1 and <= SDL_Scancode.SDL_SCANCODE_F12) return 282 + (scancode - SDL_Scancode.SDL_SCANCODE_F1);
        if (scancode is >= SDL_Scancode.SDL_SCANCODE_F13 and <= SDL_Scancode.SDL_SCANCODE_F15) return 294 + (scancode - SDL_Scancode.SDL_SCANCODE_F13);
        if (scancode is >= SDL_Scancode.SDL_SCANCODE_KP_1 and <= SDL_Scancode.SDL_SCANCODE_KP_9) return 257 + (scancode - SDL_Scancode.SDL_SCANCODE_KP_1);
        if (scancode == SDL_Scancode.SDL_SCANCODE_KP_0) return 256;
        int character = (int)key;
        return character is > 0 and < 128 && (character & ScancodeMask) == 0 ? character : 0;
    }
}
