/*
 * Numbers the game's keys in two ways, as masks that can be combined in one int and as the index
 * of each key's bit, and translates gamepad masks into button indexes. Keyboard code shifts 1 by
 * an index to get the mask, while queries such as CheckKeyState use GetJoystickIndex to choose
 * between gamepad and keypad. Gamepad masks reuse the low bits of the digits, so they mean a
 * button only together with their gamepad bit.
 */
namespace lumet.tarn.ui;

// Forms ask for keys as bits of one int. A button or stick of a gamepad is KEY_GAMEPAD1 or KEY_GAMEPAD2 together with the bit of another key.
public partial class Canvas
{
    /// <summary>
    /// KEY_B_BACK is the sign bit, so a mask that holds it is negative: compare masks with != 0,
    /// not &gt; 0.
    /// </summary>
    public const int KEY_0 = 1, KEY_1 = 1 << 1, KEY_2 = 1 << 2, KEY_3 = 1 << 3, KEY_4 = 1 << 4,
        KEY_5 = 1 << 5, KEY_6 = 1 << 6, KEY_7 = 1 << 7, KEY_8 = 1 << 8, KEY_9 = 1 << 9,
        KEY_ASTERISK = 1 << 10, KEY_POUND = 1 << 11, KEY_GAMEPAD1 = 1 << 12, KEY_GAMEPAD2 = 1 << 13,
        KEY_LEFT = 1 << 16, KEY_UP = 1 << 17, KEY_RIGHT = 1 << 18, KEY_DOWN = 1 << 19, KEY_SELECT = 1 << 20,
        KEY_SOFT1 = 1 << 21, KEY_SOFT2 = 1 << 22, KEY_SOFT3 = 1 << 23, KEY_SOFT4 = 1 << 24,
        KEY_USER1 = 1 << 25, KEY_USER2 = 1 << 26, KEY_USER3 = 1 << 27, KEY_USER4 = 1 << 28, KEY_USER5 = 1 << 29, KEY_USER6 = 1 << 30,
        KEY_B_BACK = 1 << 31;

    /// <summary>
    /// GetKeyID finds a digit's index by subtracting KeyCode.Keypad0, so the indexes 0 to 9 must
    /// stay in a row, and each must match the shift of its mask above.
    /// </summary>
    public const int KEYID_0 = 0, KEYID_1 = 1, KEYID_2 = 2, KEYID_3 = 3, KEYID_4 = 4,
        KEYID_5 = 5, KEYID_6 = 6, KEYID_7 = 7, KEYID_8 = 8, KEYID_9 = 9,
        KEYID_ASTERISK = 10, KEYID_POUND = 11, KEYID_GAMEPAD1 = 12, KEYID_GAMEPAD2 = 13,
        KEYID_LEFT = 16, KEYID_UP = 17, KEYID_RIGHT = 18, KEYID_DOWN = 19, KEYID_SELECT = 20,
        KEYID_SOFT1 = 21, KEYID_SOFT2 = 22, KEYID_SOFT3 = 23, KEYID_SOFT4 = 24,
        KEYID_USER1 = 25, KEYID_USER2 = 26, KEYID_USER3 = 27, KEYID_USER4 = 28, KEYID_USER5 = 29, KEYID_USER6 = 30,
        KEYID_B_BACK = 31;

    /// <summary>Stands for no key: CheckKeyPulse(KEY_BACK) tells whether the player wants to go back.</summary>
    public const int KEY_BACK = 0x8001;

    public const int KEY_GAMEPAD = KEY_GAMEPAD1 | KEY_GAMEPAD2;
    /// <summary>
    /// KEY_A is 0x1001; without the gamepad bit, the 1 that is left would be KEY_0.
    /// </summary>
    public const int KEY_A = KEY_GAMEPAD1 | 1, KEY_B = KEY_GAMEPAD1 | 2, KEY_X = KEY_GAMEPAD1 | 4, KEY_Y = KEY_GAMEPAD1 | 8,
        KEY_L = KEY_GAMEPAD1 | 0x10, KEY_R = KEY_GAMEPAD1 | 0x20, KEY_ZL = KEY_GAMEPAD1 | 0x40, KEY_ZR = KEY_GAMEPAD1 | 0x80,
        KEY_PLUS = KEY_GAMEPAD1 | 0x100, KEY_MINUS = KEY_GAMEPAD1 | 0x200;
    public const int KEY_LSTICK_LEFT = KEY_GAMEPAD2 | 1, KEY_LSTICK_RIGHT = KEY_GAMEPAD2 | 2, KEY_LSTICK_UP = KEY_GAMEPAD2 | 4,
        KEY_LSTICK_DOWN = KEY_GAMEPAD2 | 8, KEY_RSTICK_LEFT = KEY_GAMEPAD2 | 0x10, KEY_RSTICK_RIGHT = KEY_GAMEPAD2 | 0x20,
        KEY_RSTICK_UP = KEY_GAMEPAD2 | 0x40, KEY_RSTICK_DOWN = KEY_GAMEPAD2 | 0x80;

    private static readonly (int Key, int Button)[] KEY_TO_JOYSTICK =
    [
        (KEY_A, JOYSTICK_INDEX_A), (KEY_B, JOYSTICK_INDEX_B), (KEY_X, JOYSTICK_INDEX_X), (KEY_Y, JOYSTICK_INDEX_Y),
        (KEY_L, JOYSTICK_INDEX_L), (KEY_R, JOYSTICK_INDEX_R), (KEY_ZL, JOYSTICK_INDEX_ZL), (KEY_ZR, JOYSTICK_INDEX_ZR),
        (KEY_PLUS, JOYSTICK_INDEX_Plus), (KEY_MINUS, JOYSTICK_INDEX_Minus),
        (KEY_LEFT, JOYSTICK_INDEX_Left), (KEY_UP, JOYSTICK_INDEX_Up), (KEY_RIGHT, JOYSTICK_INDEX_Right), (KEY_DOWN, JOYSTICK_INDEX_Down),
        (KEY_LSTICK_LEFT, JOYSTICK_INDEX_StickLLeft), (KEY_LSTICK_UP, JOYSTICK_INDEX_StickLUp),
        (KEY_LSTICK_RIGHT, JOYSTICK_INDEX_StickLRight), (KEY_LSTICK_DOWN, JOYSTICK_INDEX_StickLDown),
        (KEY_RSTICK_LEFT, JOYSTICK_INDEX_StickRLeft), (KEY_RSTICK_UP, JOYSTICK_INDEX_StickRUp),
        (KEY_RSTICK_RIGHT, JOYSTICK_INDEX_StickRRight), (KEY_RSTICK_DOWN, JOYSTICK_INDEX_StickRDown),
    ];

    /// <summary>The gamepad button that a key mask with <see cref="KEY_GAMEPAD"/> stands for, −1 for any other key.</summary>
    public static int GetJoystickIndex(int key)
    {
        // Plain arrows end here although the table lists them: KEY_LEFT gives −1, but KEY_LEFT |
        // KEY_GAMEPAD1 finds the button.
        if ((key & KEY_GAMEPAD) == 0) return -1;
        // An entry matches when all its bits are set, and the first match wins: 0x1003, which
        // holds both KEY_A and KEY_B, gives the button of KEY_A.
        foreach ((int mask, int button) in KEY_TO_JOYSTICK)
            if ((key & mask) == mask) return button;
        return -1;
    }
}
