/*
 * Answers whether a command's keys are pressed, which command a key or gamepad button belongs to,
 * and which key to show for a command. All of it reads configTable_, the shared state, in which
 * only the settable key of a row changes. A command's number is also the index of its row, and
 * Find turns numbers outside the table into null, so that the queries answer false, None or an
 * empty result. Until a layout is applied the rows hold the keys written in the table;
 * SetKeySetting changes them later and can store them.
 */
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>
/// The keyboard's commands and their keys: each command has one key that the player can set, and some that always act.
/// </summary>
public static partial class KeyConfig
{
    /// <summary>
    /// These numbers are also row indexes in configTable_, positions in the layouts' tables and
    /// values in convertButton2CommandKey. Renumbering or inserting a command means changing all of
    /// them together.
    /// </summary>
    public const int COMMAND_UP = 0;
    public const int COMMAND_LEFT = 1;
    public const int COMMAND_DOWN = 2;
    public const int COMMAND_RIGHT = 3;
    public const int COMMAND_SELECT = 4;
    public const int COMMAND_CANSEL = 5;
    public const int COMMAND_SOFT1 = 6;
    public const int COMMAND_SOFT2 = 7;
    public const int COMMAND_SOFT3 = 8;
    public const int COMMAND_SOFT4 = 9;
    public const int COMMAND_ZOOMIN = 10;
    public const int COMMAND_ZOOMOUT = 11;
    public const int COMMAND_X = 12;
    public const int COMMAND_Y = 13;
    public const int COMMAND_MENU = 14;
    public const int COMMAND_CURSOR = 15;
    /// <summary>
    /// Ends the ordinary commands: it has no fixed key, no preference and no place in the layouts'
    /// tables, and a search by key passes over it.
    /// </summary>
    public const int COMMAND_RESET = 16;

    public const int KEY_TRIGGER_PRESS = 0;
    public const int KEY_TRIGGER_DOWN = 1;
    public const int KEY_TRIGGER_UP = 2;

    /// <summary>Which of a command's keys are shown: the one that can be set (without it the first fixed one), the first fixed one, or both.</summary>
    public const int DRAWKEY_LAYER_SINGLE = 0;
    public const int DRAWKEY_LAYER_IMMUTABLE = 1;
    public const int DRAWKEY_LAYER_ALL = 2;

    /// <summary>
    /// The settable key and the fixed ones of a command. A null preference means that the key is
    /// neither stored nor loaded.
    /// </summary>
    private sealed class Row(int command, string name, KeyCode key, KeyCode[] immutable, string? preference)
    {
        public readonly int Command = command;
        public readonly string Name = name;
        public readonly KeyCode Default = key;
        /// <summary>
        /// Starts as the default and is the only field that changes afterwards. KeyCode.None means
        /// that just the fixed keys act.
        /// </summary>
        public KeyCode Key = key;
        public readonly KeyCode[] Immutable = immutable;
        public readonly string? Preference = preference;
    }

    /// <summary>
    /// A row has to stand at the index of its command, since Find and IsDpadKey don't search. The
    /// order of the fixed keys counts as well: the first is the one that is shown.
    /// </summary>
    private static Row[] configTable_ =
    [
        new(COMMAND_UP, "LIBKC_カーソル上", KeyCode.W, [KeyCode.UpArrow], "_keyconfig_key_up"),
        new(COMMAND_LEFT, "LIBKC_カーソル左", KeyCode.A, [KeyCode.LeftArrow], "_keyconfig_key_left"),
        new(COMMAND_DOWN, "LIBKC_カーソル下", KeyCode.S, [KeyCode.DownArrow], "_keyconfig_key_down"),
        new(COMMAND_RIGHT, "LIBKC_カーソル右", KeyCode.D, [KeyCode.RightArrow], "_keyconfig_key_right"),
        new(COMMAND_SELECT, "LIBKC_決定", KeyCode.None, [KeyCode.Return, KeyCode.Space], "_keyconfig_key_select"),
        new(COMMAND_CANSEL, "LIBKC_キャンセル", KeyCode.None, [KeyCode.Backspace], "_keyconfig_key_cancel"),
        new(COMMAND_SOFT1, "LIBKC_左ソフトキー", KeyCode.Q, [KeyCode.F1, KeyCode.LeftShift], "_keyconfig_key_soft1"),
        new(COMMAND_SOFT2, "LIBKC_右ソフトキー", KeyCode.E, [KeyCode.F2, KeyCode.RightShift], "_keyconfig_key_soft2"),
        new(COMMAND_SOFT3, "LIBKC_左ソフトキー2", KeyCode.Z, [KeyCode.F3], "_keyconfig_key_soft3"),
        new(COMMAND_SOFT4, "LIBKC_右ソフトキー2", KeyCode.C, [KeyCode.F4], "_keyconfig_key_soft4"),
        new(COMMAND_ZOOMIN, "LIBKC_拡大", KeyCode.None, [KeyCode.KeypadPlus], "_keyconfig_key_zoomin"),
        new(COMMAND_ZOOMOUT, "LIBKC_縮小", KeyCode.None, [KeyCode.KeypadMinus], "_keyconfig_key_zoomout"),
        new(COMMAND_X, "LIBKC_サブ操作1", KeyCode.X, [KeyCode.F5], "_keyconfig_key_x"),
        new(COMMAND_Y, "LIBKC_サブ操作2", KeyCode.Y, [KeyCode.F6], "_keyconfig_key_y"),
        new(COMMAND_MENU, "LIBKC_メニュー", KeyCode.M, [KeyCode.F7], "_keyconfig_key_menu"),
        new(COMMAND_CURSOR, "LIBKC_カーソルモード切替", KeyCode.P, [KeyCode.F8], "_keyconfig_key_cursor"),
        new(COMMAND_RESET, "ﾘｾｯﾄ", KeyCode.None, [], null),
    ];

    /// <summary>The command of each gamepad button, −1 for none.</summary>
    private static readonly int[] convertButton2CommandKey = [4, 5, 12, 13, -1, -1, 6, 7, 8, 9, 15, -1, 1, 0, 3, 2, 1, 0, 3, 2, 1, 0, 3, 2];

    /// <summary>The rows stand in the order of their commands.</summary>
    private static Row? Find(int command) => (uint)command < (uint)configTable_.Length ? configTable_[command] : null;

    /// <summary>Gives a command a new key. With autoSwap, another command that had the new key gets the old one.</summary>
    public static void SetKeySetting(int command, KeyCode key, bool save, bool autoSwap)
    {
        if (Find(command) is { } row)
        {
            // Has to be read before the loop, which hands it on. If up has W and left has A,
            // setting up to A with autoSwap gives left W; without autoSwap both would have A.
            KeyCode old = row.Key;
            if (autoSwap)
                foreach (Row other in configTable_)
                    if (other.Key == key) other.Key = old;
            row.Key = key;
        }
        // Saves even when the command is unknown and nothing changed, and stores all rows, so a
        // swapped key is kept, too.
        if (save) SaveKeyConfig();
    }

    /// <summary>
    /// None stands both for a command without a settable key and for an unknown command.
    /// </summary>
    public static KeyCode GetKeySetting(int command) => Find(command)?.Key ?? KeyCode.None;

    public static int GetKeycode2Command(KeyCode key)
    {
        // Rows without a settable key hold None, so without this test None would find such a row,
        // for instance COMMAND_SELECT.
        if (key == KeyCode.None) return -1;
        // The rows are searched in order, so when two commands share a key, the lower number wins.
        // Fixed keys count as much as the settable one: Q and F1 both give COMMAND_SOFT1 by the
        // table's own keys.
        foreach (Row row in configTable_)
            if (row.Command < COMMAND_RESET && (row.Key == key || Array.IndexOf(row.Immutable, key) >= 0))
                return row.Command;
        return -1;
    }

    /// <summary>
    /// Outside the table the answer is −1, the same as for a button without a command. Button 0
    /// gives 4 (select), button 4 gives −1, button 12 gives 1 (left).
    /// </summary>
    public static int GetButton2CommandKey(int buttonNum) =>
        buttonNum >= 0 && buttonNum < convertButton2CommandKey.Length ? convertButton2CommandKey[buttonNum] : -1;

    /// <summary>Whether the player may set this key: those that always act and the system's own are taken.</summary>
    public static bool IsAvailableKey(KeyCode key) => key is not (
        KeyCode.Backspace or KeyCode.Return or KeyCode.Escape or KeyCode.Space or KeyCode.Hash or KeyCode.Asterisk or KeyCode.Equals
        or KeyCode.Backslash or KeyCode.BackQuote or >= KeyCode.Keypad0 and <= KeyCode.LeftArrow or KeyCode.Home
        or >= KeyCode.F1 and <= KeyCode.F15 or >= KeyCode.NumLock and <= KeyCode.AltGr or >= KeyCode.Help and <= KeyCode.Menu
        or KeyCode.Mouse0 or KeyCode.Mouse1 or KeyCode.Mouse5 or KeyCode.Mouse6 or >= KeyCode.JoystickButton0);

    public static bool IsDpadKey(KeyCode key, bool includeConfigKey)
    {
        // The range covers the four arrows because their codes are neighbours, from UpArrow to
        // LeftArrow.
        if (key is >= KeyCode.UpArrow and <= KeyCode.LeftArrow) return true;
        if (!includeConfigKey) return false;
        // Counts on the directions being commands 0 to 3. Only their settable keys need a look, as
        // their fixed ones are the arrows handled above.
        for (int command = COMMAND_UP; command <= COMMAND_RIGHT; command++)
            if (configTable_[command].Key == key) return true;
        return false;
    }

    /// <summary>
    /// One matching key is enough. The keys are tested separately, so with KEY_TRIGGER_UP letting
    /// go of one counts even while another is held.
    /// </summary>
    public static bool IsPressKeys(int command, int keyTrigger)
    {
        if (Find(command) is not { } row) return false;
        // An unset key is passed over, so that KInput is never asked about KeyCode.None for it.
        if (row.Key != KeyCode.None && Test(row.Key, keyTrigger)) return true;
        foreach (KeyCode key in row.Immutable)
            if (Test(key, keyTrigger)) return true;
        return false;
    }

    /// <summary>
    /// Any trigger other than up or down is treated as a press, which holds for as long as the key
    /// is down.
    /// </summary>
    private static bool Test(KeyCode key, int trigger) => trigger switch
    {
        KEY_TRIGGER_UP => KInput.GetKeyUp(key),
        KEY_TRIGGER_DOWN => KInput.GetKeyDown(key),
        _ => KInput.GetKey(key),
    };

    public static bool IsPressKeyZoomin() => IsPressKeys(COMMAND_ZOOMIN, KEY_TRIGGER_PRESS);
    public static bool IsPressKeyZoomout() => IsPressKeys(COMMAND_ZOOMOUT, KEY_TRIGGER_PRESS);

    /// <summary>One key to show for a command.</summary>
    public static KeyCode GetCommandKeyCode(int commandKey, int layer)
    {
        if (Find(commandKey) is not { } row) return KeyCode.None;
        // DRAWKEY_LAYER_ALL acts like DRAWKEY_LAYER_SINGLE here. With the table's keys, up gives
        // W, or UpArrow for the fixed layer; select has no settable key and gives Return for all
        // layers.
        if (layer != DRAWKEY_LAYER_IMMUTABLE && row.Key != KeyCode.None) return row.Key;
        return row.Immutable.Length > 0 ? row.Immutable[0] : KeyCode.None;
    }

    /// <summary>The keys to show for a command: the one that the player can set, and the first of those that always act.</summary>
    public static KeyCode[]? GetCommandKeyCodes(int commandKey, int layer)
    {
        // −1 is the answer of the lookups for no command and gives null; any other unknown number
        // gives an empty array.
        if (commandKey == -1) return null;
        var keys = new List<KeyCode>();
        if (Find(commandKey) is { } row)
        {
            // The settable key comes first in the result. Soft key 1 gives Q and F1, or F1 alone
            // for DRAWKEY_LAYER_IMMUTABLE; its second fixed key, LeftShift, is left out.
            if (layer != DRAWKEY_LAYER_IMMUTABLE && row.Key != KeyCode.None) keys.Add(row.Key);
            if (row.Immutable.Length > 0) keys.Add(row.Immutable[0]);
        }
        return [.. keys];
    }

    public static string GetCommandKeyName(int commandKey) => Find(commandKey)?.Name ?? "None";
}
