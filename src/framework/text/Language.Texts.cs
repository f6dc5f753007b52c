/*
 * Hands texts back unchanged, except that the LT overload with an argument passes both to
 * StringUtil.Replace. Init and SetTranslateEnable do nothing, so no other call depends on them;
 * IsShortWords follows the language that Get chooses.
 */
using lumet.tarn.ui;

namespace lumet.tarn.util;

// Until the text tables are there, texts only take their arguments.
public static partial class Language
{
    public static string TranslateText(string text) => text;

    public static string TranslateText(string text, bool tabCheck) => text;

    public static string TranslateSoftLabel(string text) => text;

    public static void Init() { }

    public static void SetTranslateEnable(bool enable) { }

    public static bool IsJoystickEmulation() => false;

    public static string LT(string text) => text;

    public static string LT(string text, string argument) => StringUtil.Replace(text, argument);

    public static string AdjustTextCode(Font font, string text) => text;

    public static bool IsShortWords() => Japanese();
}
