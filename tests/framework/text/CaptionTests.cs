/*
 * Turns small hand-made captions into pixels and keys. The first test sends a picture in key
 * colours through GraphicsFontForm.Convert and reads the bytes that come out; the second builds
 * caption data from strings and compares file name, hash and parsed colours.
 */
using System.Numerics;
using lumet.tarn.form;
using lumet.tarn.ui;

namespace tests.text;

public class CaptionTests
{
    private static readonly Vector4 ground_ = new(0, 0, 1, 1), letter_ = new(1, 0, 0, 1), outline_ = new(0, 0, 0, 1);

    /// <summary>Letters run from the first colour to the last, outlines get theirs, and the ground is cut off.</summary>
    [Fact]
    public void Key_colours_become_the_wanted_ones()
    {
        Vector4[] column = [ground_, ground_, outline_, letter_, letter_, outline_, ground_];
        // Puts ground to the left and right of each pixel, so the picture is 3 wide and 7 high.
        Vector4[] pixels = [.. column.SelectMany(pixel => new[] { ground_, pixel, ground_ })];
        var data = new GraphicsFont.Data { FontColors = [new(1, 1, 0, 1), new(0, 1, 0, 1)], OutlineColors = [new(0, 0, 1, 1)] };
        byte[] picture = GraphicsFontForm.Convert(data, pixels, 3, out int width, out int height);
        // Without the ground one column of outline, letter, letter, outline is left: 1 by 4
        // pixels, four bytes each.
        Assert.Equal((1, 4), (width, height));
        Assert.Equal([0, 0, 255, 255, 255, 255, 0, 255], picture[..8]);
        Assert.Equal((byte)255, picture[9]);
        // The second letter pixel, bytes 8 to 11, has left yellow on the way to green, so its red
        // has sunk.
        Assert.True(picture[8] < 255);
        Assert.Equal([0, 0, 255, 255], picture[12..]);
    }

    [Fact]
    public void A_changed_caption_has_another_hash_and_the_same_one_in_every_run()
    {
        GraphicsFont.Data Make(string colors) => new("title.png", "Welcome", 12, 0, colors, "0", "", "255,0,0|0,0,0,128");
        Assert.Equal("title", Make("0,0,0").File);
        Assert.Equal(Make("0,0,0").GetHashCode(), Make("0, 0, 0").GetHashCode());
        Assert.NotEqual(Make("0,0,0").GetHashCode(), Make("0,0,1").GetHashCode());
        // Colours are parted by a bar, and a fourth number is the alpha out of 255.
        Assert.Equal(128 / 255f, Make("0,0,0").OutlineColors[1].W);
    }
}
