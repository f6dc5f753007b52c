/*
 * Draws basic shapes, each on a spot of its own so that none covers another, and has Scene.Check
 * judge the picture.
 */
using lumet.tarn.ui;

namespace tests.drawing;

public class ShapeTests
{
    [Fact]
    public void Shapes() => Scene.Check("shapes", g =>
    {
        g.FillRect(2, 2, 10, 8, Graphics.RED);
        g.DrawRect(14, 2, 9, 7, Graphics.YELLOW);
        g.DrawRect2(26, 2, 10, 8, Graphics.LIME);
        g.FillArc(40, 2, 16, 16, 0, 270, Graphics.AQUA);
        // The DrawArc call names no colour, so it depends on this one.
        g.SetColor(Graphics.WHITE);
        g.DrawArc(60, 2, 16, 16, 30, 200, 2);
        g.FillTriangle(80, 2, 92, 10, 80, 18, Graphics.FUCHSIA);
        g.DrawLine(2, 24, 22, 24, 1, Graphics.WHITE);
        g.DrawLine(2, 28, 22, 38, 3, Graphics.WHITE);
        g.FillRoundRect(26, 22, 24, 18, 6, Graphics.SILVER);
    });
}
