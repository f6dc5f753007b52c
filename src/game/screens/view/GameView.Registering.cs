using lumet.tarn.surface;
using lumet.tarn.ui;

namespace surface;

// How an area gets its place.
public sealed partial class GameView
{
    private TouchComponent? Register(Graphics? g, int id, int x, int y, int w, int h, int value, TouchOption? opt) =>
        registTouch && CanRegistComponent()
            ? AddTouchComponent(id, x + (g?.GetOriginX() ?? 0), y + (g?.GetOriginY() ?? 0), w, h, value, opt)
            : null;
}
