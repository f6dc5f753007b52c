using lumet.tarn.ui;

namespace lumet.tarn.util;

// Until the text tables are there, texts stay as they are.
public static partial class Language
{
    public static string TranslateText(string text, bool tabCheck) => text;

    public static string LT(string text, string argument) => text;

    public static string AdjustTextCode(Font font, string text) => text;

    public static bool IsShortWords() => Japanese();
}
