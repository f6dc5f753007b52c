/*
 * Checks drawing into pictures that are then drawn on the screen. An Offscreen is given its render
 * methods when it is created, and they run when DrawFrame calls the static UpdateTargets and
 * RenderTargets; Offscreen.Render paints an image with a method used just once. Pictures and
 * targets are made before Scene.Check sets up the host, so each test begins with Scene.Prepare. A
 * target has to be painted before Scene.Check draws it on the screen.
 */
using lumet.tarn.graphics;
using lumet.tarn.ui;

namespace tests.drawing;

public class OffscreenTests
{
    private static void Layout(out int width, out int height, out Image.Format format, out Image.Filter filter) =>
        (width, height, format, filter) = (90, 60, Image.Format.ARGB32, Image.Filter.Point);

    private static void Draw(Graphics g, Image image, float x, float y, int depth)
    {
        // Set anew before each picture, because the depth and not the order of calls decides what
        // covers what.
        g.GetMeshManager().SetDepth(depth, back: false);
        g.DrawImage(image, x, y);
    }

    private static void DrawFrame(Offscreen target)
    {
        Offscreen.UpdateTargets();
        Offscreen.RenderTargets();
    }

    /// <summary>The static wall is moved without being drawn again; the balls lie before and behind it by their depth.</summary>
    [Fact]
    public void Layers()
    {
        int statics = 0;
        Scene.Prepare(240, 320);
        Image arrow = Pictures.Arrow(), ball = Pictures.Ball();
        var target = Offscreen.CreateOffscreen(
            (g, o) =>
            {
                g.FillRect(0, 0, 90, 60, Graphics.TEAL);
                Draw(g, ball, 28, 6, 500);
                // The wall's arrow has depth 1000, so the balls at 500 and 1500 lie on either side
                // of it.
                Draw(g, ball, 16, 12, 1500);
                g.GetMeshManager().CurrentDepthLayer = 1;
                g.FillRect(30, 12, 4, 4, Graphics.YELLOW);
                return true;
            },
            (g, o) =>
            {
                statics++;
                Draw(g, arrow, 0, 0, 1000);
                g.GetMeshManager().SetDepth(900, back: false);
                g.FillRect(4, 4, 20, 20, Graphics.MAROON);
                return true;
            },
            Layout, 0, 1);
        DrawFrame(target);
        // Moves the finished wall by 20 and 6 dots; the second frame has to show this while
        // statics stays at 1.
        target.SetStaticsTransform(20, 6, 0, 1, 1);
        DrawFrame(target);
        Scene.Check("offscreen-layers", g =>
        {
            g.DrawImage(target.Image, 2, 2, 0, 0, 90, 60);
        });
        Assert.Equal(1, statics);
        target.Dispose();
    }

    /// <summary>Twice the dots: the picture is drawn in its size, lines are half as wide.</summary>
    [Fact]
    public void Density_and_blur()
    {
        // The same window that Scene.Check makes of 240 by 320 at scale 2.
        Scene.Prepare(480, 640);
        Image arrow = Pictures.Arrow();
        Offscreen.RenderMethod draw = (g, o) =>
        {
            g.FillRect(0, 0, 90, 60, Graphics.NAVY);
            g.DrawImage(arrow, 4, 4);
            g.DrawScaledImage(arrow, 18, 4, 5, 5, 0, 0, 10, sheight: 10);
            g.DrawString("Sharp", 30, 4, 17, Graphics.WHITE);
            return true;
        };
        Offscreen sharp = Offscreen.CreateOffscreen(draw, staticRender: null, Layout, 0, 2),
            blurred = Offscreen.CreateOffscreen(draw, staticRender: null, Layout, 0, 1);
        blurred.Blur = true;
        DrawFrame(sharp);
        // 90 dots at density 2 are 180 pixels, and the next power of two is 256; counted in dots
        // that is 256 / 2 = 128.
        Assert.Equal(256, sharp.Width);
        Assert.Equal(128, sharp.Image.standardWidth_);
        Scene.Check("offscreen-density", g =>
        {
            g.DrawImage(sharp.Image, 0, 0, 0, 0, 90, 30);
            g.DrawImage(blurred.Image, 0, 32, 0, 0, 90, 30);
        }, scale: 2);
        sharp.Dispose();
        blurred.Dispose();
    }

    [Fact]
    public void Drawn_once()
    {
        Scene.Prepare(240, 320);
        var image = Image.CreateImage(40, 30, Image.Format.ARGB32, Image.Filter.Point);
        Offscreen.Render(image, (g, o) =>
        {
            Shape.DrawBox(g, 0, 0, 40, 30, [Graphics.BLACK, Graphics.YELLOW, Graphics.OLIVE]);
            Shape.FillGradationRectV(g, 4, 4, 12, 22, Graphics.RED, Graphics.BLUE, 3);
            g.SetClipEnable(true);
            // The arrow covers 18 to 28 across and 2 to 12 down, so its first two columns and rows
            // are cut off.
            g.SetClip(20, 4, 10, 10);
            g.DrawImage(Pictures.Arrow(), 18, 2);
            return true;
        });
        Scene.Check("offscreen-once", g => g.DrawImage(image, 3, 3));
        image.Dispose();
    }
}
