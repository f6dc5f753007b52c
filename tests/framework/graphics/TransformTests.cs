/*
 * Checks where drawing ends up: matrices, origin, scale, stretching, clips, saved states and the
 * cutting of pictures. Most tests get a Graphics from DrawingContext.Screen, change its state and
 * pass a draw to DrawingContext.Drawn, whose result is compared as left, top, right and bottom.
 * Pushes and pops pair up on stacks in the Graphics, so the order of the steps within a test
 * matters.
 */
using lumet.tarn.ui;

namespace tests.graphics;

public class TransformTests
{
    [Fact]
    public void Matrix_order()
    {
        var m = new Matrix();
        // Post adds a step behind those already there. (1, 0) is first turned to (0, 1) and then
        // moved to (5, 1); the other order would give (0, 6).
        m.PostRotate(90, 0, 0).PostTranslate(5, 0);
        float x = 1, y = 0;
        m.MapPoints(ref x, ref y);
        Assert.Equal((5f, 1f), (MathF.Round(x, 4), MathF.Round(y, 4)));

        // The point lies on the pivot in x and 1 below it in y, so x stays 10 and y becomes 10 + 1
        // × 3 = 13.
        m.Reset().PreScale(2, 3, 10, 10);
        (x, y) = (10, 11);
        m.MapPoints(ref x, ref y);
        Assert.Equal((10f, 13f), (x, y));

        // The copy is the yardstick: a refused NaN has to leave the matrix as it was.
        var turned = new Matrix(m);
        Assert.Throws<ArgumentException>(() => m.PostTranslate(float.NaN, 0));
        Assert.Equal(turned.mtx_, m.mtx_);
    }

    [Fact]
    public void Origin_scale_and_render_rectangle()
    {
        Graphics g = DrawingContext.Screen();
        g.Scale(200);
        g.SetRenderRect(2, 3, 100, 100);
        g.SetOrigin(10, 20);
        // The point, the origin and the corner of the render rectangle are added before scaling:
        // (1 + 10 + 2) × 2 = 26 and (1 + 20 + 3) × 2 = 48.
        Assert.Equal([26, 48], g.GetTransPoint(1, 1, null));
        g.Scale(150);
        g.SetRenderRect(10, 20, 100, 50);
        Assert.Equal([15f, 30, 150, 75], g.GetRenderRect());
    }

    /// <summary>A primitive is turned and scaled around its own place, not around the screen's corner.</summary>
    [Fact]
    public void Local_matrix_pivots()
    {
        Graphics g = DrawingContext.Screen();
        g.PushMatrix(Matrix.ScaleTemporary(2, 2, 0, 0));
        // The upper left corner stays at 100 and only the size doubles. Scaled around the screen's
        // corner the rectangle would start at 200.
        Assert.Equal((100, 100, 120, 120), DrawingContext.Drawn(g, () => g.FillRect(100, 100, 10, 10)));
        g.PushMatrix(Matrix.TranslateTemporary(3, 0));
        // The matrix that was pushed last acts first.
        Assert.Equal((106, 100, 126, 120), DrawingContext.Drawn(g, () => g.FillRect(100, 100, 10, 10)));
        // The 3 of the inner matrix passes through the outer scale, so the combined matrix moves
        // by 6.
        Assert.Equal(6, g.GetLocalMatrix(null).mtx_[6]);
        g.PopMatrix();

        // Inside a local place the same matrix acts around that place.
        float x = 50, y = 60;
        g.BeginLocalCoordination(ref x, ref y);
        Assert.Equal((0, 0), (x, y));
        // Only the scale is left here. The offset of 10 is doubled as well, 50 + 10 × 2 = 70,
        // because the pivot is now the local place and not the rectangle's own corner.
        Assert.Equal((70, 60, 90, 80), DrawingContext.Drawn(g, () => g.FillRect(10, 0, 10, 10)));
        g.EndLocalCoordination();
        g.PopMatrix();
        // This is one pop more than the test has pushed. Drawing must be back to normal after it.
        g.PopMatrix();
        Assert.Equal((100, 100, 110, 110), DrawingContext.Drawn(g, () => g.FillRect(100, 100, 10, 10)));
    }

    [Fact]
    public void Stretch_area_squeezes()
    {
        Graphics g = DrawingContext.Screen();
        int x = 20, width = 100;
        // The caller goes on with x = 0 and a width of 200, and what it draws is squeezed by 100 /
        // 200 and moved to 20. Heights don't change.
        g.BeginStretchArea(ref x, ref width, 200);
        Assert.Equal((0, 200), (x, width));
        Assert.Equal((20, 0, 120, 5), DrawingContext.Drawn(g, () => g.FillRect(0, 0, 200, 5)));
        g.EndStretchArea();
        Assert.False(Graphics.IsStretchArea());
        Assert.Equal((0, 0, 200, 5), DrawingContext.Drawn(g, () => g.FillRect(0, 0, 200, 5)));
    }

    [Fact]
    public void Clip()
    {
        Graphics g = DrawingContext.Screen();
        g.SetClip(20, 20, 100, 100);
        // The new area is cut with the old one: 20 to 120 and 0 to 50 leave 20 to 50, which is a
        // width of 30.
        g.ClipRect(0, 0, 50, 50);
        Assert.Equal([20, 20, 30, 30], g.GetClip());
        Assert.Equal((20, 20, 50, 50), DrawingContext.Drawn(g, () => g.FillRect(0, 0, 200, 200)));
        // The two areas don't meet, so the width is 0 and the fill below is dropped before it
        // reaches the batch.
        g.ClipRect(100, 100, 10, 10);
        Assert.Equal(0, g.GetClip()[2]);
        g.FillRect(0, 0, 200, 200);
        Assert.True(Batcher.IsEmpty);
        // Each ClipRect has put the former area on the stack, so two pops lead back to the one
        // from SetClip.
        g.PopClip();
        g.PopClip();
        Assert.Equal([20, 20, 100, 100], g.GetClip());
        g.SetClipEnable(false);
        Assert.Equal((0, 0, 200, 200), DrawingContext.Drawn(g, () => g.FillRect(0, 0, 200, 200)));
        // Whatever is asked for, nothing is drawn beside the game's screen.
        Assert.Equal((0, 0, 240, 320), DrawingContext.Drawn(g, () => g.FillRect(-50, -50, 500, 500)));
    }

    [Fact]
    public void States_are_nested()
    {
        Graphics g = DrawingContext.Screen();
        g.SetOrigin(1, 2);
        // A copy is kept, so the expected values hold even if the array from GetClip changes
        // later.
        int[] clip = [.. g.GetClip()];
        g.BeginState();
        for (int i = 0; i < 3; i++) g.PushClip(i, i, 5, 5);
        g.PushOrigin(5, 5, concat: true);
        g.PushOrigin(7, 7, concat: false);
        g.PushMatrix(null);
        g.PushRenderMode(Graphics.OP_ADD, 1, 2);
        g.PushFont(30);
        // This one call closes all that was left open since BeginState: three clips, two origins,
        // a matrix, a render mode and a font.
        g.EndState();
        Assert.Equal(clip, g.GetClip());
        Assert.Equal((1, 2), (g.GetOriginX(), g.GetOriginY()));
        Assert.False(g.CheckLocalMatrix());
        Assert.Equal(255, g.GetRenderModeSrcRatio());
        Assert.Equal(12, g.GetFont(null).GetHeight());
        // Nothing is open any more, so this EndState and the pop after it have to leave the state
        // alone.
        g.EndState();
        g.PopRenderMode();
        Assert.Equal(255, g.GetRenderModeSrcRatio());
    }

    [Fact]
    public void Image_clip_and_flip()
    {
        Graphics g = DrawingContext.Screen();
        var image = Image.CreateImage(32, 32, Image.Format.ARGB32, Image.Filter.Point);
        g.PushImageExpand(0);
        // NaN as the height means no limit in that direction, and the drawn height stays 10.
        g.SetImageClip(0, 0, 50, float.NaN);
        foreach ((int flip, float from) in new[] { (Graphics.FLIP_NONE, 0f), (Graphics.FLIP_HORIZONTAL, 20f) })
        {
            g.flipmode_ = flip;
            Assert.Equal((40, 0, 50, 10), DrawingContext.Drawn(g, () => g.DrawImage(image, 40, 0, 0, 0, 20, 10)));
            lumet.host.Vertex upperLeft = DrawingContext.Host.Log[0].Vertices[0];
            // The clip cuts the drawn width from 20 to 10. Unflipped, the left edge shows column
            // 0. Mirrored, it shows column 20, so the cut has to take its texture from the other
            // end.
            Assert.Equal(from, MathF.Round(upperLeft.U * 32, 1));
        }
        g.flipmode_ = Graphics.FLIP_NONE;
        // The area starts at 100 and the picture ends at 32, so nothing is queued. The culling
        // area further down tests the same for a picture drawn beside it.
        g.SetImageClip(100, 0, 10, 10);
        g.DrawImage(image, 0, 0);
        Assert.True(Batcher.IsEmpty);
        g.ClearImageClip();
        Assert.Null(g.GetImageClip());
        g.SetCulling(100, 100, 20, 20);
        g.DrawImage(image, 0, 0);
        Assert.True(Batcher.IsEmpty);
    }
}
