/*
 * Gives Thai and Hindi text the form a typeface needs, while AdjustTextCodeEnable is on.
 * AdjustTextCode sends a text through the Thai step and then the Hindi one; each returns it
 * unchanged if its script is absent or the style has no font. Results are remembered by source
 * text, so a text drawn in every frame is converted once.
 */
namespace lumet.tarn.util;

// For typefaces that can't shape Thai and Hindi themselves. The program's own can, so this is off.
public static partial class Language
{
    private static readonly Dictionary<string, (string Text, int Frame)> adjustTextCacheTable_ = [];
    private static int adjustTextCacheCheckFrame_;

    public static bool AdjustTextCodeEnable { get; set; }

    public static string AdjustTextCode(Font font, string text)
    {
        if (!AdjustTextCodeEnable || string.IsNullOrEmpty(text)) return text;
        int frame = IApplication.TotalFrames;
        if (adjustTextCacheTable_.TryGetValue(text, out var known))
        {
            adjustTextCacheTable_[text] = (known.Text, frame);
            return known.Text;
        }
        // Old entries are cleared only on a miss, at most once per frame. In frame 100, one last
        // used in frame 79 goes and one from frame 80 stays.
        if (adjustTextCacheCheckFrame_ != frame)
        {
            adjustTextCacheCheckFrame_ = frame;
            foreach ((string key, var entry) in adjustTextCacheTable_)
                if (entry.Frame < frame - CacheFrames) adjustTextCacheTable_.Remove(key);
        }
        string result = AdjustTextCodeHindi(font, AdjustTextCodeThai(font, text));
        adjustTextCacheTable_[text] = (result, frame);
        return result;
    }

    public static string AdjustTextCodeThai(Font font, string text) =>
        AdjustTextCodeEnable && font.GetGUIStyle()?.font != null && CheckThaiText(text) ? ThaiMarks.Place(text) : text;

    public static string AdjustTextCodeHindi(Font font, string text) =>
        AdjustTextCodeEnable && font.GetGUIStyle()?.font != null && CheckHindiText(text) ? Devanagari.Convert(text, fontCodes: true) : text;

    public static bool CheckThaiText(string text) => ThaiMarks.IsIn(text);

    public static bool CheckHindiText(string text) => Devanagari.IsIn(text);
}
