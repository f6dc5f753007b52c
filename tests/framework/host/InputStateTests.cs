/*
 * Sends hand-made events to an InputState and reads back its keys and pointer, then checks the
 * area ScreenArea.Of picks for several window sizes. The input test is one running sequence in
 * which Begin starts a frame, so each expected value depends on the calls before it.
 */
using lumet.host;

namespace tests.host;

public class InputStateTests
{
    [Fact]
    public void QuickTapsAreSeen()
    {
        var input = new InputState();
        input.Begin();
        input.Add(new InputEvent(InputKind.KeyDown, 'a'));
        input.Add(new InputEvent(InputKind.KeyUp, 'a'));
        input.Add(new InputEvent(InputKind.MouseDown, 0, 5, 6));
        Assert.Equal((true, true, false), (input.IsDown('a'), input.IsPressed('a'), input.IsReleased('a')));
        Assert.True(input.IsDown(InputState.Mouse0));
        // Key 'a' went down and up within one frame. That frame reports it as down and pressed,
        // and its release only shows after this Begin.
        input.Begin();
        Assert.Equal((false, false, true), (input.IsDown('a'), input.IsPressed('a'), input.IsReleased('a')));
        Assert.Equal((5f, 6f, true), (input.PointerX, input.PointerY, input.AnyKey));
        input.Add(new InputEvent(InputKind.FocusLost));
        Assert.Equal((false, true), (input.IsDown(InputState.Mouse0), input.IsReleased(InputState.Mouse0)));
        // With the focus lost and a new frame begun, nothing is held any more.
        input.Begin();
        Assert.False(input.AnyKey);
    }

    [Theory]
    [InlineData(240, 320, 0, 0, 240, 320, 1)]
    [InlineData(720, 1200, 0, 0, 720, 1200, 3)]
    [InlineData(1920, 1080, 600, 0, 720, 1080, 3)]
    [InlineData(1000, 4000, 20, 920, 960, 2160, 4)]
    [InlineData(100, 100, -70, -110, 240, 320, 1)]
    public void ScreenAreas(int width, int height, int x, int y, int w, int h, int scale) =>
        Assert.Equal(new ScreenArea(x, y, w, h, scale), ScreenArea.Of(width, height));
}
