/*
 * Gives the text or picture that stands for a key on the player's keyboard. The names are built
 * once, as the class is initialised, partly from a list and partly from loops over neighbouring
 * key codes. GetKeyName picks among the variants of a name at each call, from the current layout
 * and size, so a change of keyboard shows up without rebuilding anything. Picture paths and
 * side-by-side caps are returned as they are stored, and the caller has to take them apart.
 */
using lumet.host;

namespace lumet.tarn.ui;

// What stands on the keys. Four variants separated by tabs: 104 keys, 109 keys, AZERTY, QWERTZ. "seb/layer/frame/scale/cap"
// is a picture, "<&>" separates caps that stand side by side.
public static partial class KeyConfig
{
    /// <summary>
    /// The names below spell both markers out, so a change here has to be made there as well.
    /// </summary>
    private const string SideBySide = "<&>", Picture = "seb/";

    private static readonly Dictionary<KeyCode, string> keycodeNames_ = MakeNames();

    /// <summary>
    /// The indexer syntax lets a later entry replace an earlier one with the same key code, where
    /// Add would throw. The loops at the end could therefore overwrite listed names, too.
    /// </summary>
    private static Dictionary<KeyCode, string> MakeNames()
    {
        var names = new Dictionary<KeyCode, string>
        {
            [KeyCode.None] = "( 未設定 )",
            [KeyCode.Tab] = "Tab",
            [KeyCode.Pause] = "Pause",
            [KeyCode.Escape] = "Esc",
            [KeyCode.KeypadPeriod] = ".",
            [KeyCode.KeypadDivide] = "/",
            [KeyCode.KeypadMultiply] = "*",
            [KeyCode.KeypadMinus] = "-",
            [KeyCode.KeypadPlus] = "+",
            [KeyCode.KeypadEnter] = "⏎",
            [KeyCode.KeypadEquals] = "=",
            [KeyCode.UpArrow] = "↑",
            [KeyCode.DownArrow] = "↓",
            [KeyCode.LeftArrow] = "←",
            [KeyCode.RightArrow] = "→",
            [KeyCode.Exclaim] = "!",
            [KeyCode.DoubleQuote] = "\"",
            [KeyCode.Hash] = "#",
            [KeyCode.Dollar] = "$",
            [KeyCode.Ampersand] = "&",
            [KeyCode.LeftParen] = "(",
            [KeyCode.RightParen] = ")",
            [KeyCode.Asterisk] = "*",
            [KeyCode.Plus] = "+",
            [KeyCode.Comma] = ",",
            [KeyCode.Minus] = "-",
            [KeyCode.Colon] = ":",
            [KeyCode.Less] = "<",
            [KeyCode.Greater] = ">",
            [KeyCode.Question] = "?",
            [KeyCode.At] = "@",
            [KeyCode.Underscore] = "_",
            [KeyCode.NumLock] = "Num Lock",
            [KeyCode.RightShift] = "Shift(R)",
            [KeyCode.LeftShift] = "Shift(L)",
            [KeyCode.RightAlt] = "Alt(R)",
            [KeyCode.LeftAlt] = "Alt(L)",
            [KeyCode.LeftCommand] = "Command(L)",
            [KeyCode.LeftWindows] = "Windows(L)",
            [KeyCode.RightCommand] = "Command(R)",
            [KeyCode.RightWindows] = "Windows(R)",
            [KeyCode.AltGr] = "AltGr",
            [KeyCode.Help] = "Help",
            [KeyCode.SysReq] = "SysReq",
            [KeyCode.Break] = "Break",
            [KeyCode.Menu] = "Menu",

            [KeyCode.Delete] = "Delete\tDelete\tSuppr\tEntf",
            [KeyCode.Insert] = "Insert\tInsert\tInser\tEinfg",
            [KeyCode.Home] = "Home\tHome\t↖\tPos 1",
            [KeyCode.End] = "End\tEnd\tFin\tEnde",
            [KeyCode.PageUp] = "PageUp\tPageUp\tPage▲\tBild↑",
            [KeyCode.PageDown] = "PageDown\tPageDown\tPage▼\tBild↓",
            [KeyCode.Quote] = "'\t^\t²\tä",
            [KeyCode.Period] = ".\t.\t;\t.",
            [KeyCode.Slash] = "/\t/\t:\t#",
            [KeyCode.Semicolon] = ";\t:\t$\tü",
            [KeyCode.Equals] = ";\t=\t=\t+",
            [KeyCode.LeftBracket] = "[\t[\t)\tß",
            [KeyCode.Backslash] = "＼\t￥<&>＼\t<<&>*\t<<&>^",
            [KeyCode.RightBracket] = "]\t]\t^\t´",
            [KeyCode.Caret] = "^\t^\t²\t^",
            [KeyCode.BackQuote] = "`\t@\tù<&>!\tö",
            [KeyCode.ScrollLock] = "Scroll Lock\tScroll Lock\tdéfil\tRollen",
            [KeyCode.RightControl] = "Ctrl(R)\tCtrl(R)\tCtrl(R)\tStrg(R)",
            [KeyCode.LeftControl] = "Ctrl(L)\tCtrl(L)\tCtrl(L)\tStrg(L)",
            [KeyCode.Print] = "Print\tPrint\tImpr\tDruck",

            [KeyCode.Backspace] = "seb/0/4/0.4/1",
            [KeyCode.Return] = "seb/0/3/0.4/1",
            [KeyCode.Space] = "seb/0/5/0.4/1",
            [KeyCode.CapsLock] = "seb/0/6/0.4/1",
        };
        // Relies on the digits having consecutive codes in both blocks: for i = 7, Alpha7 becomes
        // "7" and Keypad7 becomes "Num.7".
        for (int i = 0; i < 10; i++)
        {
            names[KeyCode.Alpha0 + i] = i.ToString();
            names[KeyCode.Keypad0 + i] = "Num." + i;
        }
        // Runs from 'A' + 0 to 'A' + 25, which is 'Z'.
        for (int i = 0; i < 26; i++) names[KeyCode.A + i] = ((char)('A' + i)).ToString();
        // The name is one ahead of the offset: F1 + 0 is "F1", F1 + 14 is "F15".
        for (int i = 0; i < 15; i++) names[KeyCode.F1 + i] = "F" + (i + 1);
        // The mouse button is the frame of the picture: Mouse0 + 2 gives "seb/1/2/0.4/0".
        for (int i = 0; i < 7; i++) names[KeyCode.Mouse0 + i] = $"seb/1/{i}/0.4/0";
        return names;
    }

    /// <summary>
    /// Also true for KeyCode.None, which has a name of its own.
    /// </summary>
    public static bool CheckKeyName(KeyCode key) => keycodeNames_.ContainsKey(key);

    /// <summary>The name on the player's keyboard.</summary>
    public static string GetKeyName(KeyCode key)
    {
        // A key without a name still yields a text, with its number in it, so callers needn't
        // expect null.
        if (!keycodeNames_.TryGetValue(key, out string? name)) return "Unknown(code:" + (int)key + ")";
        // A name without a tab is the same on all keyboards.
        if (!name.Contains('\t')) return name;
        string[] variants = StringUtil.Split(name, "\t");
        // Two variants differ only by the number of keys, so the layout isn't asked. A name with
        // tabs needs two or four variants, because the switch below reaches up to index 3.
        if (variants.Length == 2) return variants[GetKeyboardNumber()];
        // Semicolon is ";", ":", "$" and "ü": AZERTY gives "$", QWERTZ gives "ü", and QWERTY with
        // 109 keys gives ":". Dvorak has no variant of its own and takes the one for 104 or 109
        // keys.
        return keyboardType_ switch
        {
            KEYBOARD_TYPE_AZERTY => variants[2],
            KEYBOARD_TYPE_QWERTZ => variants[3],
            _ => variants[GetKeyboardNumber()],
        };
    }
}
