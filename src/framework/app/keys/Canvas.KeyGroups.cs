using lumet.host;

namespace lumet.tarn.ui;

// Which keys of the keyboard act as which key of the game. All keys of a group act as one.
public partial class Canvas
{
    /// <summary>The first key of each group tells what the group is; the second may be set by the player.</summary>
    private KeyCode[][] VALID_KEYS = [];
    /// <summary>For each group whether one of its keys was held in the last update.</summary>
    private bool[] onValidKeys_ = [];

    private void InitValidKeys()
    {
        var groups = new List<KeyCode[]>();
        for (int i = 0; i < 10; i++) groups.Add([KeyCode.Keypad0 + i, KeyCode.Alpha0 + i]);
        groups.AddRange(
        [
            [KeyCode.Asterisk],
            [KeyCode.Hash],
            [KeyCode.KeypadMultiply],
            [KeyCode.KeypadDivide],
            [KeyCode.UpArrow, KeyCode.W],
            [KeyCode.RightArrow, KeyCode.D],
            [KeyCode.DownArrow, KeyCode.S],
            [KeyCode.LeftArrow, KeyCode.A],
            [KeyCode.Escape],
            [KeyCode.Home],
            [KeyCode.Backspace, KeyCode.None],
            [KeyCode.F7, KeyCode.M],
            [KeyCode.F1, KeyCode.Q, KeyCode.LeftShift],
            [KeyCode.F2, KeyCode.E, KeyCode.RightShift],
            [KeyCode.F3, KeyCode.Z],
            [KeyCode.F4, KeyCode.C],
            [KeyCode.KeypadEnter, KeyCode.None, KeyCode.Return, KeyCode.Space],
        ]);
        if (!Config.JOYSTICK_ENABLE && Config.TARN_EDITOR && IsMetaPainting()) groups.AddRange([[KeyCode.LeftControl], [KeyCode.RightControl]]);
        VALID_KEYS = [.. groups];
        onValidKeys_ = new bool[VALID_KEYS.Length];
    }

    private static bool IsMetaPainting() => IApplication.IsPaintModeEnable() && IApplication.IsMetaKeyEnable();

    /// <summary>
    /// The command that a group of keys stands for, −1 for none. Players may choose a key of their own for it. The group is given by its first key.
    /// </summary>
    private static int GetCommand(KeyCode identity) => identity switch
    {
        KeyCode.UpArrow => KeyConfig.COMMAND_UP,
        KeyCode.RightArrow => KeyConfig.COMMAND_RIGHT,
        KeyCode.DownArrow => KeyConfig.COMMAND_DOWN,
        KeyCode.LeftArrow => KeyConfig.COMMAND_LEFT,
        KeyCode.Backspace => KeyConfig.COMMAND_CANSEL,
        KeyCode.F7 => KeyConfig.COMMAND_MENU,
        KeyCode.F1 => KeyConfig.COMMAND_SOFT1,
        KeyCode.F2 => KeyConfig.COMMAND_SOFT2,
        KeyCode.F3 => KeyConfig.COMMAND_SOFT3,
        KeyCode.F4 => KeyConfig.COMMAND_SOFT4,
        KeyCode.KeypadEnter => KeyConfig.COMMAND_SELECT,
        _ => -1,
    };

    /// <summary>The number of the key's bit, −1 for keys without one.</summary>
    public static int GetKeyID(KeyCode keyCode)
    {
        switch (keyCode)
        {
            case KeyCode.Backspace: return Config.USE_FORMEDITOR ? -1 : KEYID_B_BACK;
            case KeyCode.Return or KeyCode.Space or KeyCode.KeypadEnter: return KEYID_SELECT;
            case KeyCode.Hash or KeyCode.KeypadDivide: return KEYID_POUND;
            case KeyCode.Asterisk or KeyCode.KeypadMultiply: return KEYID_ASTERISK;
            case >= KeyCode.Keypad0 and <= KeyCode.Keypad9: return keyCode - KeyCode.Keypad0;
            case KeyCode.UpArrow: return KEYID_UP;
            case KeyCode.DownArrow: return KEYID_DOWN;
            case KeyCode.RightArrow: return KEYID_RIGHT;
            case KeyCode.LeftArrow: return KEYID_LEFT;
            case KeyCode.F3: return KEYID_SOFT3;
            case KeyCode.F4: return KEYID_SOFT4;
            case KeyCode.F1 or KeyCode.LeftShift: return Config.JOYSTICK_ENABLE || IApplication.IsMetaKeyEnable() ? KEYID_SOFT1 : -1;
            case KeyCode.F2 or KeyCode.RightShift: return Config.JOYSTICK_ENABLE || IApplication.IsMetaKeyEnable() ? KEYID_SOFT2 : -1;
            case KeyCode.LeftControl: return !Config.JOYSTICK_ENABLE && IsMetaPainting() ? KEYID_SOFT1 : -1;
            case KeyCode.RightControl: return !Config.JOYSTICK_ENABLE && IsMetaPainting() ? KEYID_SOFT2 : -1;
            default: return -1;
        }
    }
}
