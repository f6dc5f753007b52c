/*
 * Keeps the player's keyboard layout and size and moves the settable keys between the rows of
 * configTable_ and PlayerPrefs. At a start LoadKeyboard sets the stored layout first, then fills
 * the rows with that layout's usual keys, then lays the stored keys over them; that order matters,
 * as a key that isn't stored keeps the usual one. Without a stored layout nothing is applied and
 * the caller has to fall back on DefaultKeyConfig. Saving writes keys, type and number together,
 * while ResetKeyboard goes back to the usual keys and deletes the stored ones.
 */
using lumet.host;
using lumet.tarn.io;

namespace lumet.tarn.ui;

// Keyboard layouts and sizes, and what's stored of the player's keys.
public static partial class KeyConfig
{
    /// <summary>
    /// The type is an index into keyboadTypeNames_ and defaultTable_, so a new layout needs an
    /// entry in both, and KEYBOARD_TYPE_END has to stay one above the last.
    /// </summary>
    public const int KEYBOARD_TYPE_QWERTY = 0;
    public const int KEYBOARD_TYPE_AZERTY = 1;
    public const int KEYBOARD_TYPE_QWERTZ = 2;
    public const int KEYBOARD_TYPE_DVORAK = 3;
    public const int KEYBOARD_TYPE_END = 4;
    public const int KEYBOARD_NUMBER_104 = 0;
    public const int KEYBOARD_NUMBER_109 = 1;
    public const int KEYBOARD_NUMBER_END = 2;
    public const string PREF_KEYCONFIG_KEYBOARD_TYPE = "_keyconfig_keyboard_type";
    public const string PREF_KEYCONFIG_KEYBOARD_NUMBER = "_keyconfig_keyboard_number";

    /// <summary>
    /// Lies outside both ranges of choices, so it can serve as the value for a missing preference
    /// and as the answer for an invalid one.
    /// </summary>
    private const int Absent = -1;

    private static readonly string[] keyboadTypeNames_ = ["QWERTY", "AZERTY", "QWERTZ", "DVORAK"], keyboadNumberNames_ = ["104", "109"];

    /// <summary>The keys of the commands 0 to 15 for each layout.</summary>
    private static readonly KeyCode[][] defaultTable_ =
    [
        MakeDefaults(KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.Q, KeyCode.E, KeyCode.Z, KeyCode.C),
        MakeDefaults(KeyCode.Z, KeyCode.Q, KeyCode.S, KeyCode.D, KeyCode.A, KeyCode.E, KeyCode.W, KeyCode.C),
        MakeDefaults(KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.Q, KeyCode.E, KeyCode.Z, KeyCode.C),
        MakeDefaults(KeyCode.Comma, KeyCode.A, KeyCode.O, KeyCode.E, KeyCode.Quote, KeyCode.Period, KeyCode.Semicolon, KeyCode.J),
    ];

    /// <summary>
    /// Both start at 0, which is QWERTY with 104 keys, until something is loaded or set.
    /// </summary>
    private static int keyboardType_, keyboardNumber_;

    /// <summary>
    /// The position in the array is the command number. Commands 4, 5, 10 and 11 get 0 here and act
    /// through their fixed keys in configTable_; the last four keys are the same for all layouts.
    /// </summary>
    private static KeyCode[] MakeDefaults(KeyCode up, KeyCode left, KeyCode down, KeyCode right, KeyCode soft1, KeyCode soft2, KeyCode soft3, KeyCode soft4) =>
        [up, left, down, right, 0, 0, soft1, soft2, soft3, soft4, 0, 0, KeyCode.X, KeyCode.Y, KeyCode.M, KeyCode.P];

    /// <summary>Whether the player may change layouts and keys.</summary>
    public static bool IsChangeKeyboardType() => true;

    public static int GetKeyboardType() => keyboardType_;
    public static string GetKeyboardName() => keyboadTypeNames_[keyboardType_];
    public static string GetKeyboardNames(int type) => keyboadTypeNames_[type];
    public static int GetKeyboardNumber() => keyboardNumber_ % KEYBOARD_NUMBER_END;

    /// <summary>
    /// The type isn't checked here: it has to be 0 to 3, or the next lookup of a name or a usual
    /// key throws. The rows keep their keys until DefaultKeyConfig runs.
    /// </summary>
    public static void SetKeyboardType(int keyboardType, bool save)
    {
        if (!IsChangeKeyboardType()) return;
        keyboardType_ = keyboardType;
        if (save) SaveKeyboardType();
    }

    public static void SetKeyboardNumber(int keyboardNumber, bool save)
    {
        keyboardNumber_ = keyboardNumber % KEYBOARD_NUMBER_END;
        if (save) SaveKeyboardNumber();
    }

    /// <summary>
    /// Turns 0 into 1 and 1 into 0, and stores the result at once.
    /// </summary>
    public static void ChangeKeyboardNumber() => SetKeyboardNumber(1 - keyboardNumber_, save: true);

    public static void SaveKeyboardType() => Save(PREF_KEYCONFIG_KEYBOARD_TYPE, keyboardType_);

    public static void SaveKeyboardNumber() => Save(PREF_KEYCONFIG_KEYBOARD_NUMBER, keyboardNumber_);

    private static void Save(string key, int value)
    {
        if (!IsChangeKeyboardType()) return;
        PlayerPrefs.SetInt(key, value);
        PlayerPrefs.Save();
    }

    public static int LoadKeyboardType() => LoadChoice(PREF_KEYCONFIG_KEYBOARD_TYPE, KEYBOARD_TYPE_END);

    public static int LoadKeyboardNumber() => LoadChoice(PREF_KEYCONFIG_KEYBOARD_NUMBER, KEYBOARD_NUMBER_END);

    /// <summary>The settings can be edited by hand: a number that names no keyboard counts as none.</summary>
    private static int LoadChoice(string preference, int end) =>
        PlayerPrefs.GetInt(preference, Absent) is var choice && (uint)choice < (uint)end ? choice : Absent;

    /// <summary>Uses the type of keyboard and the keys that are stored in the player's settings; false when no type is stored.</summary>
    public static bool LoadKeyboard(string language, string country)
    {
        int type = LoadKeyboardType();
        if (type == Absent) return false;
        int number = LoadKeyboardNumber();
        // Without a stored number the locale decides: "ja" with any country, or any language with
        // "JP", gives 109 keys; "en" with "US" gives 104.
        if (number == Absent) number = language.Equals("ja", StringComparison.OrdinalIgnoreCase) || country.Equals("jp", StringComparison.OrdinalIgnoreCase)
            ? 1 : 0;
        SetKeyboardType(type, save: false);
        SetKeyboardNumber(number, save: false);
        DefaultKeyConfig();
        LoadKeyConfig();
        return true;
    }

    /// <summary>
    /// Keeps the current layout and size, and only puts the keys back.
    /// </summary>
    public static void ResetKeyboard() => ResetKeyboard(keyboardType_, keyboardNumber_);

    public static void ResetKeyboard(int keyboardType, int keyboardNumber)
    {
        SetKeyboardType(keyboardType, save: false);
        SetKeyboardNumber(keyboardNumber, save: false);
        DefaultKeyConfig();
        DeleteKeyConfig();
    }

    public static void DefaultKeyConfig()
    {
        // The table of a layout ends at command 15, so COMMAND_RESET would index past it and takes
        // its own default.
        foreach (Row row in configTable_) row.Key = row.Command < COMMAND_RESET ? defaultTable_[keyboardType_][row.Command] : row.Default;
    }

    public static void LoadKeyConfig()
    {
        foreach (Row row in configTable_) LoadKey(row);
    }

    /// <summary>The settings can be edited by hand: a number that names no key changes nothing.</summary>
    private static void LoadKey(Row row)
    {
        // The row's present key is the fallback, so a missing preference leaves it unchanged. Rows
        // without a preference are skipped.
        if (row.Preference is { } preference && (KeyCode)PlayerPrefs.GetInt(preference, (int)row.Key) is var key and >= 0 and < KeyCode.JoystickButton0)
            row.Key = key;
    }

    public static void SaveKeyConfig()
    {
        if (!IsChangeKeyboardType()) return;
        // SetInt alone doesn't flush; the Save calls behind SaveKeyboardType and
        // SaveKeyboardNumber below write these keys out, too.
        foreach (Row row in configTable_)
            if (row.Preference is { } key) PlayerPrefs.SetInt(key, (int)row.Key);
        // The next start reads the stored keys only if the type of the keyboard is stored, too.
        SaveKeyboardType();
        SaveKeyboardNumber();
    }

    /// <summary>
    /// Removes only the stored keys. The rows in memory and the stored type and number stay as they
    /// are.
    /// </summary>
    public static void DeleteKeyConfig()
    {
        foreach (Row row in configTable_)
            if (row.Preference is { } key && PlayerPrefs.HasKey(key)) PlayerPrefs.DeleteKey(key);
        PlayerPrefs.Save();
    }
}
