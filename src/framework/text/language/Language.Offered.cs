using lumet.tarn.io;

namespace lumet.tarn.util;

// Offered, but not used by this game.
public static partial class Language
{
    /// <summary>Sets the translation of a text until the language changes.</summary>
    public static void SetBuiltInText(string jaText, string toText)
    {
        (builtInMultiLangTable_ ??= [])[jaText] = toText;
        ClearCache();
    }

    /// <summary>For developers: shows the framework's Japanese messages in two columns, other ones for each value of <paramref name="frame"/>.</summary>
    public static void DrawDisplay_BUILTIN_TRANSLATE_TABLE(Graphics g, int viewW, int viewH, int frame)
    {
        const int Line = 12, Corner = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;
        if (!Japanese())
        {
            if (Config.PRINT) Log.Info("DrawDisplay_BUILTIN_TRANSLATE_TABLE    [not japanese]");
            return;
        }
        int count = BUILTIN_TRANSLATE_TABLE.Length, lines = viewH / Line, next = frame * lines * 2 % count;
        g.SetColor(Graphics.WHITE);
        for (int i = 0; i < lines; i++)
            for (int column = 0; column < 2; column++) g.DrawString(BUILTIN_TRANSLATE_TABLE[next++ % count][0], column * viewW / 2, i * Line, Corner);
    }

    public static void SetNewLanguageState(int state) => newState_ = state;

    public static void DeleteNewLanguage()
    {
        PlayerPrefs.DeleteKey(PREF_LANG_NEW);
        PlayerPrefs.Save();
    }

    public static bool CheckHindiOrigin() => AdjustTextCodeEnable && GetLanguageCode() == "hi";

    public static bool CheckHindi() => AdjustTextCodeEnable;

    public static bool IsAlphabetInHindi(string text) => CheckHindiOrigin() && text.AsSpan().ContainsAnyInRange('!', '~');

    /// <summary>Rewrites Hindi for a font that has the glyphs of a typewriter. The font needn't be given.</summary>
    public static string? UnicodeToChanakya(Font? font, string? text)
    {
        if (!AdjustTextCodeEnable || text == null || !CheckHindiText(text)) return text;
        string result = Devanagari.Convert(text, font?.GetGUIStyle()?.font?.Name != "default-hi");
        adjustTextCacheTable_[text] = (result, IApplication.TotalFrames);
        return result;
    }

    private static Dictionary<char, char>? hindiMap_;

    /// <summary>Turns the glyph codes of typewriter fonts for Hindi into those of the game's own Hindi font.</summary>
    public static Dictionary<char, char> GetHindiMap() => hindiMap_ ??= Devanagari.MapGlyphs(Devanagari.FirstGlyph);

    /// <summary>
    /// While a Hindi text is converted, characters that are also glyph codes are replaced by others. Gives these replacements, and those that undo them.
    /// </summary>
    public static void GetHindiEscapeEncode(out Dictionary<char, char> encode, out Dictionary<char, char> decode)
    {
        encode = Devanagari.MapGlyphs(Devanagari.FirstEscape);
        decode = encode.ToDictionary(pair => pair.Value, pair => pair.Key);
    }

    public static string conv(string str) => string.Concat(str.Select(c => c is >= '@' and <= '}' ? (char)(c + 0xC0) : c));

    public static string conv2(string str) => string.Concat(str.Select(c => GetHindiMap().GetValueOrDefault(c, c)));

    public static string ReplaceOnce(string source, int begin, string find, string replace) =>
        source.IndexOf(find, begin, StringComparison.Ordinal) is >= 0 and var at ? source[..at] + replace + source[(at + find.Length)..] : source;

    public static bool IsAlphabetOnly(string text) => !text.AsSpan().ContainsAnyExceptInRange(' ', '~');

    /// <summary>What a text has of Latin letters, digits and signs; null without any.</summary>
    public static string? ExtractAlphabet(string? text) =>
        text == null ? null : string.Concat(System.Linq.Enumerable.Where(text, c => c is >= '!' and <= '~')) is { Length: > 0 } rest ? rest : null;

    /// <summary>Has the tables read by a method, in place of <see cref="LoadTranslateTable"/>.</summary>
    public static void RegistTranslateTable(Action? method) => translateTableMethod_ = method;

    public static string LT(string text, Exception exception) => LT(text, exception.ToString());

    /// <summary>Dates are written year first.</summary>
    public static bool IsJapaneseStyleCalendar() => StartsWithAny(GetLanguageCode(), "ja", "zh", "ko");

    public static bool IsUSA() => !Japanese() && GetLanguageCode() == EnglishCode && TranslateEnable;

    public static bool IsKeyboardEmulation() => Emulates("keyboard");
}
