using java.util;
using lumet.host;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public static partial class KeyConfig
{
    /// <summary>Draws one key of the list at a time, each for a while.</summary>
    public static void DrawKeysSwitching(Graphics g, KeyCode[] keys, float dx, float dy, int frame, int maxFrame)
    {
        int half = maxFrame / 2;
        DrawKey(g, keys[keys.Length < 2 || half < 1 ? 0 : frame / half % keys.Length], dx, dy);
    }

    public static bool LoadKeyboard(JLocale locale) => LoadKeyboard(locale.GetLanguage(), locale.GetCountry());

    /// <summary>Uses the type of keyboard and the keys that are stored in the player's settings, or each command's usual key when none is stored.</summary>
    public static void InitKeyboard(JLocale locale)
    {
        if (!LoadKeyboard(locale)) DefaultKeyConfig();
    }

    public static string GetKeyboardNumberName() => keyboadNumberNames_[GetKeyboardNumber()];
    public static string GetKeyboardNumberNames(int type) => keyboadNumberNames_[type];

    public static bool IsPressUp() => IsPressKeys(COMMAND_UP, KEY_TRIGGER_PRESS);
    public static bool IsPressLeft() => IsPressKeys(COMMAND_LEFT, KEY_TRIGGER_PRESS);
    public static bool IsPressDown() => IsPressKeys(COMMAND_DOWN, KEY_TRIGGER_PRESS);
    public static bool IsPressRight() => IsPressKeys(COMMAND_RIGHT, KEY_TRIGGER_PRESS);
    public static bool IsPressX() => IsPressKeys(COMMAND_X, KEY_TRIGGER_PRESS);
    public static bool IsPressY() => IsPressKeys(COMMAND_Y, KEY_TRIGGER_PRESS);
    public static bool IsPressDownCursormode() => IsPressKeys(COMMAND_CURSOR, KEY_TRIGGER_DOWN);
}
