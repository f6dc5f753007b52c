/*
 * Tests text from measuring to drawing: font sizes and widths, the reduction for translated texts,
 * shaping into glyph runs, the dot letters with accents, and format strings. Font keeps its scale
 * and its localize setting in static state, so each push, lock or scale change is undone within
 * its test. Typesetter.Get turns a text, a FontAsset and a size into a TextRun, whose glyphs carry
 * a Face number and an Id; a negative Face means the glyph comes from no outline face.
 */
using lumet.common.cfg;
using lumet.tarn.ui;

namespace tests.graphics;

public class FontTests
{
    private static Font Make(int size, bool preset = true)
    {
        DrawingContext.Screen();
        var font = new Font();
        font.SetSize(size, preset);
        return font;
    }

    /// <summary>M+ letters take their ink and one column, digits six; our small letters four on average. Widths are the same in every window.</summary>
    [Theory]
    [InlineData("il", 12, 8)]
    [InlineData("1111", 12, 24)]
    [InlineData("a b", 10, 16)]
    [InlineData("町", 12, 12)]
    [InlineData("ｷｬ", 10, 10)]
    [InlineData("ii", 8, 4)]
    [InlineData("町", 8, 8)]
    [InlineData("1111", 24, 48)]
    [InlineData("", 12, 0)]
    [InlineData(null, 12, 0)]
    public void Widths(string? text, int size, int width)
    {
        Font font = Make(size);
        // Switches the reduction off, so that the widths don't depend on the localize setting. The
        // push has to be matched by a pop, because the setting outlives this font.
        Font.PushLocalizeSetting(false);
        Assert.Equal(width, font.StringWidth(text));
        Font.PopLocalizeSetting();
    }

    [Fact]
    public void Sizes()
    {
        // With the preset flag 1 is a number in a list of sizes and gives 24 dots; without it, 1
        // is one dot.
        Font font = Make(1);
        Assert.Equal(24, font.GetHeight());
        font.SetSize(1, usePreset: false);
        Assert.Equal(1, font.GetHeight());
        font.SetSize(0, usePreset: true);
        // The scale is a percentage shared by all fonts, and a font follows it only after
        // UpdateFontScale. Preset 0 is 12 dots, so 50 gives 6. It goes back to 100 for the other
        // tests.
        Font.SetScale(50);
        font.UpdateFontScale();
        Assert.Equal(6, font.GetHeight());
        Font.SetScale(100);
        font.UpdateFontScale();
        font.Dispose();
        // A disposed font measures zero instead of throwing.
        Assert.Equal(0, font.StringWidth("gone"));
    }

    [Fact]
    public void Localised_reduction()
    {
        Config.LOCALIZE_FONT_SCALE = true;
        Font font = Make(12);
        Assert.True(font.IsNeedLocalizeScale());
        // Size 12 shrinks to 10 and size 8 to 7, while size 5 is left as it is.
        Assert.Equal(10, font.GetLocalizeScale());
        Font.PushLocalizeSetting(false);
        Assert.False(font.IsNeedLocalizeScale());
        Font.PopLocalizeSetting();
        // The lock turns the reduction off without touching the pushed settings.
        Font.LockLocalizeSetting();
        Assert.False(font.IsNeedLocalizeScale());
        Font.UnlockLocalizeSetting();
        font.SetSize(8, usePreset: true);
        Assert.Equal(7, font.GetLocalizeScale());
        font.SetSize(5, usePreset: true);
        Assert.False(font.IsNeedLocalizeScale());
    }

    /// <summary>Outlines for the languages that have no dots, shaped as their script wants it.</summary>
    [Fact]
    public void Outlines()
    {
        DrawingContext.Screen();
        TextRun thai = Typesetter.Get("น้ำ", FontAsset.Load("Fonts/default-th")!, 12, bold: false);
        Assert.True(thai.Glyphs.Length >= 3);
        // The tone mark stands over its letter.
        Assert.True(thai.Width < 24);
        TextRun mixed = Typesetter.Get("居民ｷ", FontAsset.Load("Fonts/default-zh")!, 12, bold: false);
        // The two Chinese characters come from an outline face, the half-width katakana doesn't.
        Assert.Equal([true, true, false], Array.ConvertAll(mixed.Glyphs, g => g.Face >= 0));
        Assert.Null(FontAsset.Load("Fonts/default-xx"));
    }

    /// <summary>The shaper keeps reading the font, however memory is tidied meanwhile.</summary>
    [Theory]
    [InlineData("hi", "हिन्दी")]
    [InlineData("tr", "Ğış")]
    [InlineData("ru", "Ёжик")]
    [InlineData("ko", "한국어")]
    [InlineData("ar", "العربية")]
    public void Letters_of_all_languages(string language, string text)
    {
        DrawingContext.Screen();
        // Load returns null for a language without a font of its own, and the general font takes
        // over.
        FontAsset font = FontAsset.Load("Fonts/default-" + language) ?? FontAsset.Load("Fonts/default")!;
        // Each size asks for a run that isn't stored yet, so the font is read again after the
        // collection below.
        for (int size = 10; size < 14; size++)
        {
            TextRun run = Typesetter.Get(text, font, size, bold: false);
            Assert.NotEmpty(run.Glyphs);
            // Id 0 is the missing glyph of an outline font, so a letter the font lacks would fail
            // here.
            Assert.All(run.Glyphs, glyph => Assert.True(glyph is { Face: >= 0, Id: > 0 }));
            // A forced, compacting collection moves managed memory. Font data that isn't held in
            // place would be lost to the shaper at the next size.
            GC.Collect(2, GCCollectionMode.Aggressive, true, true);
        }
    }

    /// <summary>A translator of western Europe finds them at every size, each unlike the letter without its accent.</summary>
    [Theory]
    [InlineData(6)]
    [InlineData(8)]
    [InlineData(10)]
    [InlineData(12)]
    public void Accents(int size)
    {
        // The two strings are paired by position, so a letter added to one needs its partner in
        // the other. Characters without a plain form stand for themselves and skip the comparison.
        const string Letters = "àâäáãåæçéèêëíìîïñóòôöõœøßúùûüýÿÀÂÄÁÃÅÆÇÉÈÊËÍÌÎÏÑÓÒÔÖÕŒØÚÙÛÜÝŸ«»¿¡„“”’–", Plain = "aaaaaaæceeeeiiiinoooooœøßuuuuyyAAAAAAÆCEEEEIIIINOOOOOŒØUUUUYY«»¿¡„“”’–";
        foreach (bool bold in (ReadOnlySpan<bool>)[false, true])
            foreach ((char c, char plain) in Letters.Zip(Plain))
            {
                DotFont font = DotFont.Pick(size, bold, fine: true).Font;
                Assert.True(font.Find(c) is { Width: > 0 and < 12 }, $"{c} is missing or as wide as a kanji.");
                // Equal rows would mean that the accent was lost when the letter was made for this
                // size.
                if (plain != c) Assert.False(font.Find(c)!.Rows.SequenceEqual(font.Find(plain)!.Rows), $"{c} looks like {plain}.");
            }
    }

    /// <summary>Windows and macOS have readers of their own, which know no packed fonts.</summary>
    [Fact]
    public void Outlines_are_in_a_form_that_every_system_reads()
    {
        System.Reflection.Assembly fonts = typeof(FontAsset).Assembly;
        foreach (string name in fonts.GetManifestResourceNames().Where(name => name.StartsWith("fonts/noto", StringComparison.Ordinal)))
        {
            byte[] mark = new byte[4];
            fonts.GetManifestResourceStream(name)!.ReadExactly(mark);
            // These four bytes open a plain TrueType file; packed web fonts start with other
            // marks.
            Assert.Equal([0, 1, 0, 0], mark);
        }
    }

    /// <summary>
    /// A file without outlines must yield a face that finds no letters, not an exception. In the
    /// box's glyph the Id is the character itself, which is why it can be cast to char.
    /// </summary>
    [Fact]
    public void A_font_that_cant_be_read_costs_its_letters_not_the_game()
    {
        // A font of dots has no outlines, and so none of its letters is found there.
        Assert.False(new OutlineFace("latin8.txt").Has('Ł'));
        DrawingContext.Screen();
        // A letter that no font has is a box.
        Assert.Equal(['□'], Typesetter.Get("ꀀ", FontAsset.Load("Fonts/default-en")!, 12, bold: false).Glyphs.Select(glyph => (char)glyph.Id));
    }

    /// <summary>Only texts that were made smaller become smaller than 8 dots.</summary>
    [Fact]
    public void Small_letters()
    {
        float eight = Measure(8, preset: true);
        // As a preset, 6 is drawn no smaller than 8. Without the preset it is really smaller,
        // which the next line bounds between half and four fifths of the width.
        Assert.Equal(eight, Measure(6, preset: true));
        Assert.InRange(Measure(6, preset: false), eight / 2, eight * 0.8f);

        static float Measure(int size, bool preset)
        {
            Font font = Make(size, preset);
            Font.PushLocalizeSetting(false);
            float width = font.StringWidthF("Settings of the town");
            Font.PopLocalizeSetting();
            return width;
        }
    }

    [Fact]
    public void Runs_are_limited()
    {
        DrawingContext.Screen();
        FontAsset font = FontAsset.Load("Fonts/default-en")!;
        TextRun kept = Typesetter.Get("kept", font, 12, bold: false);
        for (int i = 0; i < 10000; i++)
        {
            Typesetter.Get("text " + i, font, 12, bold: false);
            // Asking for the run every 1000 texts keeps it in use. Clearing out old runs must
            // spare it, and the same object must come back although far more texts pass than the
            // limit of 4096.
            if (i % 1000 == 0) Assert.Same(kept, Typesetter.Get("kept", font, 12, bold: false));
        }
        Assert.InRange(Typesetter.Count, 1, 4096);
    }

    [Fact]
    public void Formats()
    {
        // The fields are font, x, y and anchor. A signed number is added to the caller's value,
        // 100 - 20 = 80, and a star multiplies it, 10 * 1.5 = 15. Anchor 2 over 17 gives 18, so it
        // is neither added nor merged bit by bit, which would both give 19.
        var format = new TextFormat("10, -20, *1.5, 2");
        Assert.Equal((10, 80f, 15f, 18), (format.GetFont(), format.GetX(100), format.GetY(10), format.GetAnchor(17)));
        // Init must forget the earlier fields: empty ones fall back to -1 or the caller's value,
        // and the bare 7 replaces y.
        format.Init(",,7");
        Assert.Equal((-1, 100f, 7f, 17), (format.GetFont(), format.GetX(100), format.GetY(10), format.GetAnchor(17)));
    }

    /// <summary>The font is the same again after a string that brought its own size, whatever happens.</summary>
    [Fact]
    public void Drawing_keeps_the_font()
    {
        Graphics g = DrawingContext.Screen();
        g.DrawString(new TextFormat("24"), "Large", 0, 0);
        Assert.Equal(12, g.GetFont(null).GetHeight());
        // -1 is the answer where the texts fit as they are; a text too wide for 10 dots gets a
        // number from 0 to 5.
        Assert.Equal(-1, g.GetFontSize(200, ["a", "b"]));
        Assert.InRange(g.GetFontSize(10, ["Much too long to fit"]), 0, 5);
        // Given a limit of 60, TextWidth reports less than the text's full width.
        Assert.True(g.TextWidth("Much too long to fit", 60) < g.StringWidthF("Much too long to fit"));
    }
}
