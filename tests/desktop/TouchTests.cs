/*
 * Pushes finger events into SDL's queue and checks which of them SdlInput turns into touches.
 */
using desktop;
using lumet.host;
using SDL;
using static SDL.SDL3;

namespace tests;

public class TouchTests
{
    /// <summary>A Mac tells of fingers on its trackpad as well; there they only move the mouse.</summary>
    [Fact]
    public unsafe void Only_a_screen_is_touched()
    {
        SdlInput input = drawing.DrawingHost.Get().ListenToWindow();
        // Empties the queue, so that events from before this test aren't counted.
        input.Poll();
        foreach (SDL_TouchID touched in (SDL_TouchID[])[SDL_MOUSE_TOUCHID, (SDL_TouchID)5])
            foreach (SDL_EventType type in (SDL_EventType[])[SDL_EventType.SDL_EVENT_FINGER_DOWN, SDL_EventType.SDL_EVENT_FINGER_UP])
            {
                SDL_Event e = default;
                e.tfinger.type = type;
                e.tfinger.touchID = touched;
                // The place tells the two devices apart: 0.5 of the window's 960 pixels is 480,
                // while 0.1 would give 96 and fail the comparison.
                e.tfinger.x = touched == SDL_MOUSE_TOUCHID ? 0.1f : 0.5f;
                Assert.True(SDL_PushEvent(&e));
            }
        InputEvent[] touches = [.. input.Poll().Where(e => e.Kind is InputKind.TouchDown or InputKind.TouchUp)];
        Assert.Equal([(InputKind.TouchDown, 480), (InputKind.TouchUp, 480)], touches.Select(e => (e.Kind, (int)e.X)));
    }
}
