using System.Text;

namespace lumet.tarn.util;

/// <summary>
/// Rewrites Hindi for fonts that hold the glyphs of a typewriter one by one: signs stand in the order in which they're seen, and
/// joined letters have codes of their own.
/// </summary>
public static partial class Devanagari
{
    internal const char FirstGlyph = '\uA000', FirstEscape = '\uA100';

    private const int GlyphCount = 0xC1;
    private const char Virama = '\u094D', ShortI = '\u093F', ShortIGlyph = '\u00E7', RephGlyph = '\u00FC', BlankGlyph = '\uA0C2';
    private const string Reph = "\u0930\u094D", VowelSigns = "\u093E\u093F\u0940\u0941\u0942\u0943\u0947\u0948\u094B\u094C\u0902:\u0901\u0945";
    // Glyph codes beyond the run from U+00A0 to U+0144.
    private const string FurtherGlyphs =
        "\u0152\u0153\u0160\u0161\u0178\u0192\u02C6\u02C9\u02DC\u03BC\u2013\u2014\u2018\u2019\u201A\u201C\u201D\u201E\u2020\u2021\u2022"
        + "\u2026\u2030\u2039\u203A\u2122\u2212\u2219";

    private static readonly (string Pair, char Half)[] halves_ =
        [("\u0915\u094D", '\u0136'), ("\u092E\u094D", '\u013B'), ("\u0916\u094D", '\u0137'), ("\u092C\u094D", '\u0139')];

    public static bool IsIn(string text) => text.AsSpan().ContainsAnyInRange('\u0901', '\u0972');

    /// <summary>Turns Hindi letters into glyph codes. With <paramref name="fontCodes"/> these lie in a private block, away from other letters.</summary>
    public static string Convert(string text, bool fontCodes)
    {
        // Characters of the text that are also glyph codes are replaced meanwhile, and put back at the end.
        text = Map(text, c => GetGlyph(c) is >= 0 and var glyph ? (char)(FirstEscape + glyph) : c);
        text = MoveShortI(Replace(text, letters_));
        text = MakeHalves(Replace(text, clusters_));
        text = (text + "  ").Replace("\u0936\u094D\u0930\u094D", "\u0178").Replace("\u0924\u094D\u0930\u094D\u092F", "\u02DC\u00D8");
        text = MoveReph(text)[..^2];
        text = Replace(Replace(text, glyphs_), marks_);
        if (fontCodes) text = Map(text, c => GetGlyph(c) is >= 0 and var glyph ? (char)(FirstGlyph + glyph) : c == ' ' ? BlankGlyph : c);
        return Map(text, c => c is >= FirstEscape and < (char)(FirstEscape + GlyphCount) ? GetCode(c - FirstEscape) : c);
    }

    private static int GetGlyph(char c) => c is >= '\u00A0' and <= '\u0144' ? c - 0xA0 : FurtherGlyphs.IndexOf(c) is >= 0 and var i ? 0xA5 + i : -1;

    private static char GetCode(int glyph) => glyph < 0xA5 ? (char)(0xA0 + glyph) : FurtherGlyphs[glyph - 0xA5];

    /// <summary>Gives each glyph code its place in a block of codes that begins with <paramref name="first"/>.</summary>
    internal static Dictionary<char, char> MapGlyphs(char first) =>
        System.Linq.Enumerable.Range(0, GlyphCount).ToDictionary(GetCode, glyph => (char)(first + glyph));

    private static string Map(string text, Func<char, char> map) => string.Create(text.Length, (text, map), static (to, from) =>
    {
        for (int i = 0; i < to.Length; i++) to[i] = from.map(from.text[i]);
    });

    private static string Replace(string text, (string From, string To)[] rules)
    {
        foreach ((string from, string to) in rules) text = text.Replace(from, to, StringComparison.Ordinal);
        return text;
    }

    /// <summary>The short i is written before its letter and all half letters that are joined to it.</summary>
    private static string MoveShortI(string text)
    {
        var result = new StringBuilder(text);
        for (int i = 1; i < result.Length; i++)
        {
            if (result[i] != ShortI) continue;
            int to = i - 1;
            while (to >= 2 && result[to - 1] == Virama) to -= 2;
            result.Remove(i, 1).Insert(to, ShortIGlyph);
        }
        return result.ToString();
    }

    private static string MakeHalves(string text)
    {
        foreach ((string pair, char half) in halves_)
            for (int i = text.IndexOf(pair, StringComparison.Ordinal); i >= 0; i = text.IndexOf(pair, i + 1, StringComparison.Ordinal))
            {
                char next = i + 2 < text.Length ? text[i + 2] : '\0';
                bool joined = pair[0] == '\u0915' && next is '\u0930' or '\u0935' or '\u0937';
                if (!joined && next is (>= '\u0915' and <= '\u0939') or (>= '\u0958' and <= '\u095F')) text = text[..i] + half + text[(i + 2)..];
            }
        return text;
    }

    /// <summary>An r before other letters becomes a hook above them. The code of the hook stands behind the codes of these letters.</summary>
    private static string MoveReph(string text)
    {
        for (int i = text.IndexOf(Reph, StringComparison.Ordinal); i > 0; i = text.IndexOf(Reph, StringComparison.Ordinal))
        {
            int start = i + 2, end = start;
            while (end < text.Length - 1 && VowelSigns.Contains(text[end])) end++;
            while (end + 2 < text.Length && text[end + 1] == Virama) end += 2;
            string cluster = text[start..(end + 1)];
            text = text.Replace(Reph + cluster, cluster + RephGlyph, StringComparison.Ordinal);
        }
        return text;
    }
}
