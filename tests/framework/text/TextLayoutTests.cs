/*
 * Lays texts out in boxes and measures lines, sizes and drawn edges. Each test goes through Lay,
 * which sets up a TextLayout and flushes it so that its measures can be read. The constructor
 * needs the drawing context first, then a fixed font scale and English, since the expected numbers
 * rest on letters of 6 and 12 dots. Dispose puts the static settings back.
 */
using lumet.common.cfg;
using lumet.tarn.ui;
using lumet.tarn.util;
using tests.graphics;

namespace tests.text;

/// <summary>The digits of the 12 dots font are six dots wide, its Japanese letters twelve.</summary>
public class TextLayoutTests : IDisposable
{
    public TextLayoutTests()
    {
        DrawingContext.Screen();
        // With a scale of its own for the language the 12 dots font would have other widths, and
        // the numbers below would no longer fit.
        Config.LOCALIZE_FONT_SCALE = false;
        SetLanguage(Language.ENGLISH);
    }

    public void Dispose()
    {
        Config.LOCALIZE_FONT_SCALE = true;
        SetLanguage(-1);
    }

    private static void SetLanguage(int language)
    {
        Config.LANGUAGE = language;
        // Setting the number alone isn't enough: the fields that depend on the language are set up
        // again here.
        Language.InitStaticFields();
    }

    /// <summary>
    /// A width or height of -1 sets no limit. Size, line space and anchor are set before the text,
    /// and Flush comes last, before anything is measured.
    /// </summary>
    private static TextLayout Lay(string text, float width, float height = -1, bool shrinks = false, int anchor = 17)
    {
        var layout = new TextLayout(shrinks, localizeFontEnable: true);
        layout.SetSize(width, height);
        layout.SetLineSpace(3);
        layout.SetAnchor(anchor);
        layout.SetText(text);
        layout.Flush();
        return layout;
    }

    /// <summary>Eight letters a line, and two lines. The second text needs all of them.</summary>
    [Theory]
    [InlineData("この町の書類の旗です", "この町の書類の")]
    [InlineData("この町の書類の旗です。町の旗です", "この町の書類の旗")]
    [InlineData("木の倉庫がいっぱい", "木の倉庫が")]
    public void Japanese_lines_end_between_phrases(string text, string first)
    {
        SetLanguage(Language.JAPANESE);
        // The text is as wide as its longest line. The first one breaks after 7 letters, 84 dots,
        // though 8 would fit. The second has 16 letters for two lines of 8, so it has to break
        // inside a phrase.
        Assert.Equal(12 * first.Length, Lay(text, 96, height: 27).GetTextWidth());
    }

    /// <summary>Lines of 12 dots with 3 between them.</summary>
    [Theory]
    [InlineData("111 222 333", -1, 1)]
    [InlineData("111 222 333", 44, 2)]
    [InlineData("111 222 333", 30, 3)]
    [InlineData("1111111111", 30, 2)]
    [InlineData("11 1111111111", 30, 3)]
    [InlineData("11<br>22\n33", 100, 3)]
    [InlineData("<co=d94646>111 2</co>22 333", 44, 2)]
    [InlineData("", 100, 0)]
    public void Words_stay_whole(string text, float width, int lines) => Assert.Equal(lines == 0 ? 0 : lines * 15 - 3, Lay(text, width).GetHeight());

    /// <summary>Names of other players are drawn as they come.</summary>
    [Theory]
    [InlineData("<si=99999>한")]
    [InlineData("<si=-9>한")]
    [InlineData("<kbd=99999>")]
    [InlineData("<btn=-7>")]
    [InlineData("<btn=99999>")]
    [InlineData("<pic=x,y>")]
    [InlineData("<ruby=>한</ruby>")]
    [InlineData("<st=-1>한<bl=-1>한")]
    public void No_tag_does_harm(string text)
    {
        Graphics g = DrawingContext.Screen();
        // The letter behind the tag makes sure that something is left to draw when the tag itself
        // gives nothing.
        TextLayout layout = Lay(text + "A", width: -1);
        Assert.Null(Record.Exception(() => DrawingContext.Drawn(g, () => layout.Draw(g, 10, 20))));
    }

    [Theory]
    [InlineData("町町町町。")]
    [InlineData("町町町町ー")]
    public void Japanese_lines_begin_with_no_punctuation(string text)
    {
        SetLanguage(Language.JAPANESE);
        TextLayout layout = Lay(text, 48);
        // Four letters fit into 48 dots, but the mark may not stand alone on the next line. It
        // takes the last letter along, which leaves 3 letters, 36 dots, and two lines: 12 + 3 +
        // 12.
        Assert.Equal((27, 36), (layout.GetHeight(), layout.GetTextWidth()));
    }

    /// <summary>
    /// At full size the first text needs three lines, 42 dots high, for a box of 27, so it shrinks
    /// to about 9. The second fits and stays at 12.
    /// </summary>
    [Theory]
    [InlineData("111 222 333 444 555 666", 60, 27, 9)]
    [InlineData("111", 60, 27, 12)]
    public void Texts_shrink_into_their_box(string text, float width, float height, int size)
    {
        TextLayout layout = Lay(text, width, height, shrinks: true);
        Assert.True(layout.GetHeight() <= height + 1, $"height {layout.GetHeight()}");
        Assert.InRange(layout.GetRenderingFontSize(), size - 2, size);
        // The font itself remains the 12 dots one, as shrinking only changes the size it is drawn
        // with.
        Assert.Equal(12, layout.GetFont().GetHeight());
    }

    [Theory]
    [InlineData("العربية")]
    [InlineData("हिन्दी")]
    [InlineData("1 town")]
    public void Joined_letters_take_the_room_they_need(string text)
    {
        TextLayout layout = Lay(text, 100);
        // Joined letters are narrower or wider than their single ones, so the layout has to agree
        // with the font's measure of the whole string.
        Assert.Equal(layout.GetFont().StringWidth(text), layout.GetTextWidth());
    }

    /// <summary>What is drawn in several colours grows as one.</summary>
    [Fact]
    public void A_scaled_text_stays_together()
    {
        Graphics g = DrawingContext.Screen();
        TextLayout layout = Lay("11<co=d94646>22</co>33<br>4", 100);
        var plain = DrawingContext.Drawn(g, () => layout.Draw(g, 10, 20));
        g.PushMatrix(Matrix.ScaleTemporary(2, 2, 0, 0));
        var twice = DrawingContext.Drawn(g, () => layout.Draw(g, 10, 20));
        g.PopMatrix();
        // The edges move to twice their distance from the drawing point: a left edge at 12 comes
        // to 14, as 10 is where the text begins. Pieces scaled each by itself would miss this.
        Assert.Equal((10 + 2 * (plain.Left - 10), 10 + 2 * (plain.Right - 10)), (twice.Left, twice.Right));
        Assert.Equal((20 + 2 * (plain.Top - 20), 20 + 2 * (plain.Bottom - 20)), (twice.Top, twice.Bottom));
    }

    /// <summary>
    /// Three lines take 42 dots where 20 are given, and without shrinking the layout can only mark
    /// that it is too large.
    /// </summary>
    [Fact]
    public void A_text_larger_than_a_fixed_box_is_cut() => Assert.True(Lay("111 222 333", 30, 20).overArea_);

    /// <summary>
    /// A button counts as one unit. An unknown tag is shown letter by letter, 7 and the digit. A
    /// known tag with a bad value shows nothing.
    /// </summary>
    [Theory]
    [InlineData("11<btn=3>1", 4)]
    [InlineData("<bogus>1", 8)]
    [InlineData("a<b", 3)]
    [InlineData("<si=x>1<co=1,x>1", 2)]
    public void Tags_and_text(string text, int units)
    {
        TextLayout layout = Lay(text, width: -1);
        int shown = 0;
        // The limit of 50 ends the loop if the layout never reaches its end, and the test then
        // fails by its count.
        for (layout.Reset(); !layout.IsEnd() && shown < 50; shown++) layout.Frame();
        Assert.Equal(units, shown);
    }

    /// <summary>
    /// The particle depends on whether the word before it ends in a consonant. Digits go by how
    /// they are read aloud, so 3 and 2 get different ones.
    /// </summary>
    [Theory]
    [InlineData("차<kr=1>", "차가")]
    [InlineData("창<kr=1>", "창이")]
    [InlineData("3<kr=0>", "3은")]
    [InlineData("2<kr=0>", "2는")]
    public void Korean_particles_follow_the_sound(string text, string plain) =>
    Assert.Equal(Lay(plain, width: -1).GetTextWidth(), Lay(text, width: -1).GetTextWidth());

    /// <summary>
    /// The fields are font, x, y and anchor. A sign adds or subtracts, * and / scale, and an empty
    /// field keeps what was there, with -1 for no font. So "*1.5" makes 150 of 100.
    /// </summary>
    [Theory]
    [InlineData(",-20", 80, 50, -1, 17)]
    [InlineData("10, , +1", 100, 51, 10, 17)]
    [InlineData(",*1.5,/2,4", 150, 25, -1, 20)]
    public void Formats_move_texts(string format, float x, float y, int font, int anchor)
    {
        var f = TextFormat.Create(format);
        Assert.Equal((x, y, font, anchor), (f.GetX(100), f.GetY(50), f.GetFont(), f.GetAnchor(17)));
    }
}
