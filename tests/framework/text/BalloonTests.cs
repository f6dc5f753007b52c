/*
 * Gives a balloon one mask at a time and compares what is left of its clip. A mask across a whole
 * side moves that edge of the clip, and otherwise GiveWay returns false.
 */
using lumet.tarn.type;
using lumet.tarn.ui;

namespace tests.text;

public class BalloonTests
{
    /// <summary>The balloon takes 100 to 200 both ways, and may be drawn 200 further on each side.</summary>
    [Theory]
    [InlineData("below it", 100, 220, 100, 50, "-100 -100 400 220")]
    [InlineData("far beside and below it", 300, 300, 50, 50, "-100 -100 400 400")]
    [InlineData("over its left side", 50, 50, 80, 200, "130 -100 400 400")]
    [InlineData("over its upper side", 90, 90, 200, 20, "-100 110 400 400")]
    [InlineData("over a corner", 50, 50, 80, 80, null)]
    [InlineData("over its middle", 140, 140, 10, 10, null)]
    [InlineData("over all of it", 50, 50, 200, 200, null)]
    public void A_mask_cuts_off_whole_sides_and_hides_what_it_covers_otherwise(string mask, float x, float y, float width, float height, string? seen)
    {
        // The four numbers are edges, while the mask's are a corner and a size: a mask at x 50
        // that is 80 wide moves the left edge to 130.
        var view = new Balloon.View(100, 100, 200, 200);
        bool shows = view.GiveWay(new RectF(x, y, width, height));
        RectF clip = view.Clip;
        Assert.True(seen == (shows ? $"{clip.X} {clip.Y} {clip.Right} {clip.Bottom}" : null), mask);
    }
}
