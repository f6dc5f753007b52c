namespace lumet.tarn.util;

/// <summary>
/// Puts the marks above Thai letters in their places, for fonts that can't do it themselves. Such fonts have seven more variants of each mark, raised or moved
/// left, with codes from U+0E60 on.
/// </summary>
public static class ThaiMarks
{
    private const string Over = "\u0E31\u0E34\u0E35\u0E36\u0E37\u0E47\u0E48\u0E49\u0E4A\u0E4B\u0E4C\u0E4D\u0E4E";
    private const char Trailing = '\u0E33', FirstVariant = '\u0E60';

    public static bool IsIn(string text) => text.AsSpan().ContainsAnyInRange('\u0E01', '\u0E5B');

    private static bool IsThai(char c) => c is (>= '\u0E01' and <= '\u0E39') or (>= '\u0E40' and <= '\u0E4E');

    private static bool IsConsonant(char c) => c is >= '\u0E01' and <= '\u0E2E' and not ('\u0E24' or '\u0E26');

    public static string Place(string text) => string.Create(text.Length, text, static (to, from) =>
    {
        for (int i = 0; i < to.Length; i++) to[i] = Place(from, i);
    });

    private static char Place(string text, int index)
    {
        char mark = text[index];
        bool over = Over.Contains(mark);
        if (!over && mark != Trailing) return mark;
        int up = 0, slide = 0;
        for (int i = index - 1; i >= 0 && IsThai(text[i]); i--)
        {
            char c = text[i];
            if (c is '\u0E1B' or '\u0E1D' or '\u0E1F') slide = 1;
            if (c == '\u0E2C') up++;
            if (over && Over.Contains(c)) up += 2;
            if (IsConsonant(c)) break;
        }
        for (int i = index + 1; over && i < text.Length && IsThai(text[i]) && !IsConsonant(text[i]); i++)
        {
            if (text[i] != Trailing) continue;
            up += 2;
            break;
        }
        if (up == 0 && slide == 0) return mark;
        int variant = Math.Min(up, 3) + 4 * slide - 1, order = over ? Over.IndexOf(mark) : Over.Length;
        return (char)(FirstVariant + order + 16 * variant);
    }
}
