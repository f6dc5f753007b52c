using lumet.host;

namespace tests.host;

public class ScreenAreaTests
{
    [Theory]
    [InlineData(240, 320, 0, 0, 240, 320, 1)]
    [InlineData(720, 1200, 0, 0, 720, 1200, 3)]
    [InlineData(1920, 1080, 600, 0, 720, 1080, 3)]
    [InlineData(1000, 4000, 20, 920, 960, 2160, 4)]
    [InlineData(100, 100, -70, -110, 240, 320, 1)]
    public void Screen_areas(int width, int height, int x, int y, int w, int h, int scale) =>
        Assert.Equal(new ScreenArea(x, y, w, h, scale), ScreenArea.Of(width, height));
}
