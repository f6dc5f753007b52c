using lumet.host;

namespace tests.host;

public class ScreenAreaTests
{
    /// <summary>The sizes of windows, and of the screen in dots.</summary>
    [Theory]
    [InlineData(240, 400, 240, 400, 1)]
    [InlineData(480, 800, 240, 400, 2)]
    [InlineData(800, 600, 400, 300, 2)]
    [InlineData(1280, 720, 640, 360, 2)]
    [InlineData(1366, 768, 683, 384, 2)]
    [InlineData(1920, 1080, 640, 360, 3)]
    [InlineData(2560, 1440, 640, 360, 4)]
    [InlineData(3440, 1440, 860, 360, 4)]
    // Half a dot at the edge, and a window that's too small.
    [InlineData(1001, 1000, 501, 500, 2)]
    // Dots only grow where enough rows of the town remain.
    [InlineData(1600, 900, 800, 450, 2)]
    [InlineData(100, 100, 240, 300, 1)]
    public void The_screen_is_the_window_in_whole_dots(int width, int height, int dotsWidth, int dotsHeight, int scale) =>
        Assert.Equal(new ScreenArea(dotsWidth * scale, dotsHeight * scale, scale), ScreenArea.Of(width, height));
}
