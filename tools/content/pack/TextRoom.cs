using System.Text.RegularExpressions;
using lumet.tarn.ui;

namespace content.pack;

/// <summary>Finds translations that are longer than every English text of their column, which had to fit there.</summary>
internal static partial class TextRoom
{
    private const int Size = 10, SpareDots = 12;

    private static readonly FontAsset font_ = FontAsset.Load("Fonts/default-ja")!;

    public static IEnumerable<string> Check(LanguagePacker texts, Translation translation)
    {
        // The texts of the code are left out: the tests look at those by opening every menu.
        foreach (IGrouping<(string,
            int), LanguagePacker.Text> column in texts.Texts.Where(text => text.Japanese == null).GroupBy(text => (text.File, text.Places[0].Cell)))
        {
            int width = column.Max(text => GetWidth(text.English)) + SpareDots, lines = column.Max(text => GetLines(text.English));
            foreach (LanguagePacker.Text text in column)
                if (LanguagePacker.Find(translation, text) is { } found && (GetWidth(found) > width || GetLines(found) > lines))
                    yield return $"[{text.File}] {found}";
        }
    }

    private static int GetLines(string text) => text.Split("<br>").Length;

    private static int GetWidth(string text) => text.Replace(LanguagePacker.Break, "").Split("<br>")
        .SelectMany(line => Tag().Replace(line, "00").Split('|')).Max(line => (int)Typesetter.Get(line, font_, Size, bold: false).Width);

    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Tag();
}
