/*
 * Paints text in sizes, anchors, outlines, boxes and on images, and judges it in two ways. Most
 * methods hand a named scene to Scene.Check; the two about labels of a picture take the bytes from
 * Scene.Paint and draw their conclusions from the colours. Font, colour and matrix are state of g,
 * so what is pushed or begun has to be popped or ended within the same scene.
 */
using lumet.tarn.ui;

namespace tests.drawing;

public class TextTests
{
    [Fact]
    public void Sizes() => Scene.Check("text-sizes", g =>
    {
        g.SetColor(Graphics.WHITE);
        Font.PushLocalizeSetting(false);
        int y = 2;
        foreach (int size in new[] { 6, 8, 10, 12, 16, 20, 24 })
        {
            g.PushFont(size);
            g.DrawString(size + " Mind the queue, Bürger! 町づくり ｷｬﾝｾﾙ 1,250", 2, y);
            g.PopFont();
            // The step grows with the size: y runs through 2, 10, 20, 32, 46, 64 and 86, so the
            // last line ends at 110, within the cut height of 116.
            y += size + 2;
        }
    }, cutWidth: 240, cutHeight: 116);

    [Fact]
    public void Anchors() => Scene.Check("text-anchors", g =>
    {
        // The red line stands just left of x = 48, which the next three texts share as their
        // anchor, so a wrong horizontal anchor shows against it.
        g.FillRect(47, 0, 1, 64, Graphics.RED);
        g.SetColor(Graphics.WHITE);
        g.PushFont(10);
        g.DrawString("Left", 48, 2);
        g.DrawString("Centre", 48, 14, Graphics.ANCHOR_CENTER);
        g.DrawString("Right", 48, 26, Graphics.ANCHOR_RIGHT);
        // This line lies at y = 44, the anchor height of the three texts below.
        g.FillRect(0, 44, 96, 1, Graphics.RED);
        g.DrawString("Mid", 2, 44, Graphics.ANCHOR_MIDDLE);
        g.DrawString("Low", 28, 44, Graphics.ANCHOR_BOTTOM);
        g.DrawString("Top\nTwo", 60, 44, Graphics.ANCHOR_TOP);
        g.PopFont();
    });

    [Fact]
    public void Outlines() => Scene.Check("text-outlines", g =>
    {
        g.SetColor(Graphics.WHITE);
        g.DrawStringBold("Outline", 4, 4, Graphics.BLACK);
        g.DrawStringShadow("Shadow", 4, 20, Graphics.MAROON);
        new TextContents("Styled", Graphics.YELLOW, TextContents.Styles.Bold, Graphics.BLUE, 12).Draw(g, 90, 36, Graphics.ANCHOR_RIGHT);
        g.SetColor(Graphics.LIME);
        g.DrawString("In front", 4, 50);
    });

    /// <summary>Labels inside a bracket lie over its pictures, at three pixels to a dot.</summary>
    [Fact]
    public void Brackets() => Scene.Check("text-brackets", g =>
    {
        // In both halves the box is drawn after its text. Only the bracket lets the first text
        // come out on top, so moving a call across EndGLRender changes the picture.
        g.BeginGLRender(true);
        g.DrawString("Over the box", 4, 4, 17, Graphics.WHITE);
        g.FillRect(0, 0, 40, 20, Graphics.NAVY);
        g.EndGLRender(false);
        g.DrawString("Under the box", 4, 24, 17, Graphics.WHITE);
        g.FillRect(0, 22, 40, 20, Graphics.NAVY);
    }, height: 340, scale: 3);

    /// <summary>English becomes as small as its box wants it, and a scaled text stays together.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Boxes(int scale) => Scene.Check("text-boxes-" + scale, g =>
    {
        const string text = "The <co=ffd040>guild</co> of tea makers invites you to its yearly race of trays, rain or shine.";
        foreach ((int x, int y, int width, int height) in new[] { (2, 2, 140, 44), (148, 2, 90, 44), (2, 52, 100, 26), (108, 52, 40, 10) })
        {
            // The frame keeps one unit outside the box: 2, 2, 140, 44 is framed from 1, 1 with 142
            // by 46, which leaves the box itself to the text.
            g.DrawRect(x - 1, y - 1, width + 2, height + 2, Graphics.NAVY);
            TextLayout.Draw(g, height == 10 ? "Tea and toast" : text, x, y, width, height, Graphics.WHITE, 2,
                anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        }
        g.PushMatrix(Matrix.ScaleTemporary(1.5f, 1.5f, 0, 0));
        TextLayout.Draw(g, "To<co=ffd040>get</co>her<br>stay", 156, 50, 60, 24, Graphics.WHITE, 2, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        g.PopMatrix();
    }, scale: scale, cutWidth: 240, cutHeight: 90);

    /// <summary>Names on the map are covered by the panels above it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Labels_of_a_picture_lie_no_higher_than_it(bool covered)
    {
        byte[] pixels = Scene.Paint(g =>
        {
            var map = Image.CreateImage(60, 20, Image.Format.ARGB32, Image.Filter.Point);
            map.Clear(Graphics.GREEN);
            // The name is only handed to the image here; it has to be there before DrawImage puts
            // the map on the screen.
            map.AddTextRenderTask(new Image.TextRenderTask("Town Hall", 2, 2, 0, Graphics.WHITE, g.GetFont(null)));
            g.BeginGLRender(true);
            g.DrawImage(map, 0, 0);
            if (covered) g.FillRect(0, 0, 60, 20, Graphics.NAVY);
            g.EndGLRender(false);
        }, 240, 320, 60, 20);
        // A covering panel leaves a single colour. With the name visible there are at least two,
        // the map's green and the letters' white.
        var colours = new HashSet<int>();
        for (int i = 0; i < pixels.Length; i += 4) colours.Add(BitConverter.ToInt32(pixels, i));
        Assert.Equal(covered, colours.Count == 1);
    }

    /// <summary>When the map is shown smaller, its names are, too, though no letters have so few dots.</summary>
    [Theory]
    [InlineData(100)]
    [InlineData(60)]
    [InlineData(45)]
    public void Labels_of_a_picture_shrink_with_it(int percent)
    {
        const int width = 160, height = 40;
        int length = 0;
        byte[] pixels = Scene.Paint(g =>
        {
            var map = Image.CreateImage(80, 20, Image.Format.ARGB32, Image.Filter.Point);
            map.Clear(Graphics.GREEN);
            g.PushFont(10);
            // Measured inside the scene because only g knows the font. The factor 2 fits the
            // picture of 160 pixels for a map 80 wide: a text of 50 at 45 percent should reach 50
            // * 2 * 45 / 100 = 45 pixels.
            length = g.StringWidth("Town Hall") * 2 * percent / 100;
            map.AddTextRenderTask(new Image.TextRenderTask("Town Hall", 0, 2, 0, Graphics.WHITE, g.GetFont(null)));
            g.PopFont();
            g.DrawScaledImage(map, 0, 0, 80 * percent / 100, 20 * percent / 100, 0, 0, 80, sheight: 20);
        }, 480, 640, width, height);
        // The rightmost column with a first byte of 255, which the letters have and the green must
        // not have. For i = 330 the column is 330 % 160 = 10.
        int right = 0;
        for (int i = 0; i < width * height; i++)
            if (pixels[i * 4] == 255) right = Math.Max(right, i % width);
        // A quarter either way is allowed, as letters don't scale evenly: an expected 45 accepts
        // 33 to 56.
        Assert.InRange(right, length * 3 / 4, length * 5 / 4);
    }
}
