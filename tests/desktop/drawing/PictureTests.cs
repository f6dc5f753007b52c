/*
 * Paints the basic drawing calls of Graphics, one subject to a test, as scenes that Scene.Check
 * compares with stored pictures. The test pictures are made inside the scene, when Scene.Check has
 * already prepared the host, so no test here calls Scene.Prepare. Clips, matrices and modes that
 * are pushed are popped before the next part, or they would change what follows. Only the upper
 * left 96 by 64 pixels are compared, which is why the parts lie so close together.
 */
using lumet.tarn.ui;

namespace tests.drawing;

public class PictureTests
{
    /// <summary>
    /// Cells are 14 dots apart, enough for the 11 by 11 arrow and a gap: column 5, row 1 starts at
    /// 72, 16.
    /// </summary>
    private static void At(Graphics g, int column, int row) => g.SetOrigin(column * 14 + 2, row * 14 + 2);

    [Fact]
    public void Flips() => Scene.Check("flips", g =>
    {
        Image arrow = Pictures.Arrow();
        for (int i = 0; i <= 5; i++)
        {
            At(g, i, 0);
            g.flipmode_ = i;
            g.DrawImage(arrow, 0, 0);
            At(g, i, 1);
            // Only the 5 by 5 dots from (5, 0), the upper right of the arrow's frame: a flip has
            // to turn this part without taking in its neighbours.
            g.DrawImage(arrow, 0, 0, 5, 0, 5, 5);
            // Twice as wide: mirrored in its own place.
            g.SetOrigin(i % 3 * 28 + 2, i / 3 * 14 + 30);
            g.DrawScaledImage(arrow, 0, 0, 20, 10, 0, 0, 10, sheight: 10);
        }
    });

    /// <summary>All dots are of one size, also where they take a broken number of pixels; smaller ones are mixed.</summary>
    [Fact]
    public void Even_dots() => Scene.Check("even-dots", g =>
    {
        Image arrow = Pictures.Arrow();
        arrow.Enlarging = lumet.host.Enlarging.Even;
        int x = 2;
        foreach (float scale in new[] { 2.7f, 2, 1.4f, 0.9f })
        {
            // x runs through 2, 31, 53 and 69, so the last two arrows are mirrored.
            g.flipmode_ = x > 50 ? Graphics.FLIP_HORIZONTAL : Graphics.FLIP_NONE;
            g.DrawScaledImage(arrow, x, 2, 10 * scale, 10 * scale, 0, 0, 10, sheight: 10);
            x += (int)(10 * scale) + 2;
        }
        g.flipmode_ = Graphics.FLIP_NONE;
        // Over the edge, and half clear.
        g.PushRenderMode(Graphics.OP_REPL, 128, 0);
        g.DrawScaledImage(arrow, -9, 40, 33, 33, 0, 0, 10, sheight: 10);
        g.PopRenderMode();
    });

    [Fact]
    public void Render_modes() => Scene.Check("render-modes", g =>
    {
        Image arrow = Pictures.Arrow(), ball = Pictures.Ball();
        // Ends at 28, above the third row of cells at 30: pictures and squares are mixed with
        // teal, letters with the cleared background.
        g.FillRect(0, 0, 96, 28, Graphics.TEAL);
        (int Op, int Src, int Dst)[] modes =
        [
            (Graphics.OP_REPL, 255, 0), (Graphics.OP_REPL, 128, 0), (Graphics.OP_ADD, 128, 127), (Graphics.OP_ADD, 200, 255),
            (Graphics.OP_ADD, 100, 100), (Graphics.OP_SUB, 255, 255), (Graphics.OP_SUB, 0, 100),
        ];
        for (int i = 0; i < modes.Length; i++)
        {
            At(g, i, 0);
            g.PushRenderMode(modes[i].Op, modes[i].Src, modes[i].Dst);
            g.DrawImage(i % 2 == 0 ? arrow : ball, 0, 0);
            At(g, i, 1);
            g.FillRect(0, 0, 10, 10, 0xFF << 24 | 0xE0A040);
            At(g, i, 2);
            g.DrawString("A", 0, 0, 17, Graphics.WHITE);
            g.PopRenderMode();
        }
    });

    [Fact]
    public void Blend_modes() => Scene.Check("blend-modes", g =>
    {
        Image arrow = Pictures.Arrow();
        (int Mode, int Color)[] modes =
        [
            (Graphics.BLEND_NONE, 0), (Graphics.BLEND_COLOR, 0x40 << 24 | 0x00FF00), (Graphics.BLEND_COLOR, unchecked((int)0xC000FF00)),
            (Graphics.BLEND_LIGHT, unchecked((int)0xFF8080FF)), (Graphics.BLEND_GRAYSCALE, 0),
        ];
        // Two of the entries share a green and differ in the high byte, 0x40 and 0xC0, so the pair
        // shows what that byte does.
        for (int i = 0; i < modes.Length; i++)
        {
            g.PushBlendMode(modes[i].Mode, modes[i].Color);
            At(g, i, 0);
            g.DrawImage(arrow, 0, 0);
            At(g, i, 1);
            g.FillRect(0, 0, 10, 10, Graphics.RED);
            g.PopBlendMode();
        }
    });

    [Fact]
    public void Clips() => Scene.Check("clips", g =>
    {
        Image arrow = Pictures.Arrow();
        g.PushClip(4, 4, 6, 6);
        g.FillRect(0, 0, 20, 20, Graphics.MAROON);
        g.DrawImage(arrow, 0, 0);
        g.PopClip();

        // A turned picture is cut by an upright clip.
        g.ClipRect(20, 2, 12, 12);
        // The clip is set before the matrix, so it stays upright while the arrow turns.
        g.PushMatrix(Matrix.RotateTemporary(30, 5, 5));
        g.DrawImage(arrow, 18, 2);
        g.PopMatrix();
        g.PopClip();

        g.PushClip(40, 2, 20, 6);
        g.DrawString("Clip", 40, 2, 17, Graphics.WHITE);
        g.PopClip();

        g.PushImageClip(70, 2, 8, float.NaN);
        g.DrawImage(arrow, 66, 2);
        g.PopImageClip();

        // A round clip, and one with a hole.
        g.SetFigureClipBegin(true);
        // What is drawn between Begin and End becomes the shape of the clip; the lime square then
        // shows only inside this disc.
        g.FillArc(2, 24, 24, 24, 0, 360);
        g.SetFigureClipEnd();
        g.FillRect(0, 20, 40, 40, Graphics.LIME);
        g.ClearFigureClip();
        g.PushClip(40, 22, 30, 30);
        g.SetFigureClipBegin(false);
        g.SetFigureClipMode(false);
        g.FillArc(44, 26, 16, 16, 0, 360);
        g.SetFigureClipEnd();
        // Larger than the clip of 40 to 70 across and 22 to 52 down, so it fills that square
        // except for the disc.
        g.FillRect(30, 20, 60, 60, Graphics.AQUA);
        g.ClearFigureClip();
        g.PopClip();
    });

    [Fact]
    public void Local_matrices() => Scene.Check("matrices", g =>
    {
        Image arrow = Pictures.Arrow();
        g.PushMatrix(Matrix.ScaleTemporary(2, 2, 0, 0));
        g.DrawImage(arrow, 2, 2);
        g.FillRect(30, 2, 5, 5, Graphics.YELLOW);
        g.PopMatrix();
        g.PushMatrix(Matrix.RotateTemporary(45, 5, 5));
        g.DrawImage(arrow, 50, 5);
        g.FillRect(70, 5, 10, 10, Graphics.YELLOW);
        g.PopMatrix();
        // Both squeezed about the same corner.
        float x = 4, y = 40;
        g.PushMatrix(Matrix.ScaleTemporary(0.5f, 1, 0, 0));
        // Takes x and y by reference and may change them, so both drawings use the variables and
        // not 4 and 40.
        g.BeginLocalCoordination(ref x, ref y);
        g.DrawImage(arrow, x, y);
        g.DrawImage(arrow, x + 20, y);
        g.EndLocalCoordination();
        g.PopMatrix();
    });

    [Fact]
    public void Polygons() => Scene.Check("polygons", g =>
    {
        Image arrow = Pictures.Arrow();
        // Each corner is x, y, z with a colour of its own; the indexes make two triangles, 0 1 2
        // and 0 2 3, that share a side.
        g.DrawPolygons(null, [2, 2, 0, 30, 2, 0, 30, 20, 0, 2, 20, 0], null, [Graphics.RED, Graphics.LIME, Graphics.BLUE, Graphics.WHITE], [0, 1, 2, 0, 2, 3],
            null);
        // The picture's corners are given in its dots: 0 to 10 leaves out the last row and column,
        // where only shadow lies.
        g.DrawPolygons(arrow, [34, 2, 0, 60, 6, 0, 56, 20, 0, 36, 16, 0], [0, 0, 10, 0, 10, 10, 0, 10], colors: null, [0, 1, 2, 0, 2, 3], pivot: null);
        g.DrawImageArc(arrow, 66, 2, 0, 90);
        g.DrawImageArc(arrow, 80, 2, 30, 300);
        g.DrawImageArc(arrow, 66, 16, 0, 360);
        g.SetOrigin(2, 30);
        g.DrawImageRepeat(Pictures.Ball(), 0, 0, 4, 4, 60, 20);
    });
}
