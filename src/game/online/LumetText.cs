namespace system;

/// <summary>Texts of the online screens in the player's language.</summary>
public static class LumetText
{
    /// <summary>Japanese and English, for texts that the language's own tables lack. A build may provide rows.</summary>
    public static readonly string[][] TRANSLATE_TABLE = [];

    public static string LT(string text)
    {
        string translated = Language.TranslateText(text, tabCheck: true);
        if (translated != text || Language.Japanese()) return translated;
        string marked = ToMarks(text);
        foreach (string[] row in TRANSLATE_TABLE)
            if (row.Length >= 2 && ToMarks(row[0]) == marked) return ToMarks(row[1]);
        return text;
    }

    private static string ToMarks(string text) => text.Replace("\n", "<br>");

    public static string LT(string text, string arg) => StringUtil.Replace(LT(text), arg);

    // Offered, but not used by this game.

    public static string LT(string text, int arg) => LT(text, arg.ToString());
}
